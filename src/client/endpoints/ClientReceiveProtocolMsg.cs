namespace Client;

/// <summary>
/// A handler for each message that the client keeps or acts upon; answers without one go straight to the windows.
/// Those that keep data act for every role, the others only for the one on the screen; while one runs,
/// <see cref="Common.dispatchRid"/> tells its role.
/// </summary>
public static partial class ClientReceiveProtocolMsg
{
    private static RoleLogic m_RoleLogic => Singleton<RoleLogic>.Instance;
    private static LoginLogic m_LoginLogic => Singleton<LoginLogic>.Instance;
    private static RankLogic m_RankLogic => Singleton<RankLogic>.Instance;
    private static TaskLogic m_TaskLogic => Singleton<TaskLogic>.Instance;
    private static ItemLogic m_ItemLogic => Singleton<ItemLogic>.Instance;
    private static PetLogic m_PetLogic => Singleton<PetLogic>.Instance;
    private static TeamLogic m_TeamLogic => Singleton<TeamLogic>.Instance;
    private static ChatLogic m_ChatLogic => Singleton<ChatLogic>.Instance;
    private static EmailLogic m_EmailLogic => Singleton<EmailLogic>.Instance;
    private static FriendLogic m_FriendLogic => Singleton<FriendLogic>.Instance;
    private static GuildLogic m_GuildLogic => Singleton<GuildLogic>.Instance;
    private static SystemLogic m_SystemLogic => Singleton<SystemLogic>.Instance;
    private static DungeoLogic m_DungeoLogic => Singleton<DungeoLogic>.Instance;
    private static ShopLogic m_ShopLogic => Singleton<ShopLogic>.Instance;
    private static PartnerLogic m_PartnerLogic => Singleton<PartnerLogic>.Instance;

    [Handles<System_CommonNotify.request>]
    public static MessageRouteArg? OnSystemCommonNotifyResponse(SprotoTypeBase msg, long rid) =>
        m_SystemLogic.OnSystemCommonNotifyResponse(msg, rid);

    private static bool IsCurrent(long rid) => rid == Role.realCurLoginRid;

    /// <summary>The current role, or one for which the player does something in a window.</summary>
    private static bool IsSeen(long rid) => IsCurrent(rid) || IsInWindow(rid);

    private static MessageRouteArg? Raise<T>(SprotoTypeBase msg) where T : SprotoTypeBase
    {
        EventManager.SprotoBroadcastMessage((T)msg);
        return null;
    }

    /// <summary>Answers that only fill a window name no tips.</summary>
    private static MessageRouteArg? RaiseIfOK<T>(SprotoTypeBase msg, Func<T, bool> isOK, TextId failTip = TextId.ActionFailed,
        TextId doneTip = TextId.None) where T : SprotoTypeBase
    {
        if (isOK((T)msg))
        {
            if (doneTip != TextId.None)
                Tip(doneTip);
            EventManager.SprotoBroadcastMessage((T)msg);
            return null;
        }

        if (failTip != TextId.None)
            TipFailure(failTip);
        EventManager.OnRefused.BroadcastMessage(typeof(T));
        return null;
    }

    private static MessageRouteArg? RaiseOrTip<T>(SprotoTypeBase msg, Func<T, bool> isOK, Func<T, long> error,
        params (long Error, TextId Tip)[] tips) where T : SprotoTypeBase =>
        isOK((T)msg) ? Raise<T>(msg) : TipOf(error((T)msg), tips);

    private static MessageRouteArg? TipOf(long error, params (long Error, TextId Tip)[] tips)
    {
        foreach (var tip in tips.Where(t => t.Error == error))
            Tip(tip.Tip);
        return null;
    }

    private static partial bool IsInWindow(long rid);

    // Windows that a message opens or closes by itself.
    private static partial void OfferAura(NewPet_SendRandAruaRequest.request offer, PetInfo pet);
    private static partial void OpenTrade(RoleTrade_TradeBegin.request trade);
    private static partial void CloseClanWar();
}
