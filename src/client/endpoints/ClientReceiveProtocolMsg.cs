namespace Client;

/// <summary>
/// What the client does about a message that no other room keeps; most only say why the server refuses. Tips are for the roles
/// that the player sees, what is kept is for every role.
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

    private static bool IsCurrent(long rid) => rid == Role.realCurLoginRid;

    /// <summary>The current role, or one for which the player does something in a window.</summary>
    internal static bool IsSeen(long rid) => IsCurrent(rid) || IsInWindow(rid);

    /// <summary>What became of a request, unless the server or a window has just said more.</summary>
    private static void Say(SprotoTypeBase answer, long rid, TextId failed = TextId.ActionFailed, TextId done = TextId.None)
    {
        if (!IsSeen(rid))
            return;
        if (answer.IsRefusal)
            TipFailure(failed);
        else if (done != TextId.None)
            Tip(done);
    }

    private static void Explain(long error, long rid, params (long Error, TextId Tip)[] tips)
    {
        foreach (var tip in tips.Where(t => t.Error == error && IsSeen(rid)))
            Tip(tip.Tip);
    }

    private static partial bool IsInWindow(long rid);

    /// <summary>Whether the player gives this role its orders in the battle that he sees, and has to read what keeps it from one.</summary>
    private static partial bool IsCommanded(long rid);

    /// <summary>Whether a window will show how the guess has ended. It may have closed or given up before the answer came.</summary>
    private static partial bool IsGuessAwaited(long rid);

    // Windows that a message opens or closes by itself.
    private static partial void OfferAura(NewPet_SendRandAruaRequest.request offer, PetInfo pet);
    private static partial void OpenTrade(RoleTrade_TradeBegin.request trade);
}
