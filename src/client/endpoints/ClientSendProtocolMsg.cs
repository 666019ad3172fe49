namespace Client;

/// <summary>
/// Every request of the client, one line each. Each takes the role whose connection it leaves by, as windows can show another one
/// than the current: they give their own, <see cref="ScreenBase.ShownRid"/>. Role 0 is the current one. Builders are named after
/// what the caller wants, which isn't always the name of the message.
/// </summary>
public static partial class ClientSendProtocolMsg
{
    public enum EGMType { GetItem = 1, GetPet, Transfer, SetRole, SetCurrency, FinishTask, PetTurn, RoleTurn, Family, ClanWars }
    public enum EPublicDepotSafeFlgType { Item = 1, Pet }
    public enum ERoleMakeupType { UseModel = 1, UseBonus, NotUseModel, NotUseBonus }
    public enum EPointSaveAction { Unlock = 1, Import, Export, Delete }
    public enum ERoleAction { Auto = 1, ChangeRole, ChangePet }

    public enum RoleModifyType
    {
        TeamJoinFlag, TeamInviteFlag, SystemPushFlag, PvpInviteFlag, GuildInviteFlag, EatMeatFlag, AutoEncountFlag, TaskwaitThing,
        TaskwaitType, TradeInviteFlag,
    }

    private static RoleAttr Of(long rid) => MultiDataMgr<Role>.GetEx(rid).roleAttr;

    /// <summary>A request with a session is answered; screens can wait until it has been.</summary>
    public static void SendProtocolMsg(SprotoTypeBase req, bool session, long rid, SocketDriver? socketDriver = null, bool send = false,
        bool isEachTime = false)
    {
        socketDriver ??= Common.m_ThreadPoolMgr.GetGameSocketDriver(rid);
        var isPressed = Pointer.Clicked != null;
        if (isPressed)
        {
            // Whoever presses something shouldn't have to guess why nothing comes of it, and pay for it twice.
            var isAsked = socketDriver.Open.IsAsked(req, out var isSlow, out var isLoggingIn);
            if (isSlow || Common.m_ThreadPoolMgr.IsLost(rid))
                ShowWait(Text(TextId.ServerUnreachable));
            if (!isEachTime && !OpenRequests.IsQuestion)
                Pointer.DoOnce();
            if (isLoggingIn || isAsked && !isEachTime)
                return;
        }

        socketDriver.SendMessage(socketDriver.Serializerobject(req, session), ProtocolTypeEnum.SPROTOMSG, send);
        if (session)
            NetHepler.RegisterSproto(Protocol.Instance[req.MessageTag].Name);
        if (isPressed && !isEachTime && !(session && OpenRequests.IsAnswered(req)) && socketDriver.Open.Tell(req))
            OpenRequests.Ask(() => false, () => SendSystemHeart(rid));
    }

    private static void AskServer(SprotoTypeBase req, long rid) => SendProtocolMsg(req, session: true, rid: rid);

    /// <summary>For steps and orders: each press counts, however fast it comes and whatever is still unanswered.</summary>
    private static void AskEachTime(SprotoTypeBase req, long rid) => SendProtocolMsg(req, session: true, rid: rid, isEachTime: true);

    /// <summary>What names its subject only by a place, or as the present one: these may put something else there, and whoever presses
    /// before they are answered means what he still sees.</summary>
    private static void AskAfter(string[] changes, SprotoTypeBase req, long rid)
    {
        if (IsAsSeen(changes, req, rid))
            AskServer(req, rid);
    }

    private static void TellAfter(string[] changes, SprotoTypeBase req, long rid)
    {
        if (IsAsSeen(changes, req, rid))
            Tell(req, rid);
    }

    /// <summary>The second press of a double click is no new deed, and nothing has to be said about it.</summary>
    private static bool IsAsSeen(string[] changes, SprotoTypeBase req, long rid)
    {
        if (Pointer.Clicked == null || !Array.Exists(changes, change => Common.m_ThreadPoolMgr.IsAwaited(rid, change))
            || Common.m_ThreadPoolMgr.GetGameSocketDriver(rid).Open.IsAsked(req, out _, out _))
            return true;
        Tip(TextId.HandlingData);
        return false;
    }

    private static void Tell(SprotoTypeBase req, long rid) => SendProtocolMsg(req, session: false, rid: rid);
}
