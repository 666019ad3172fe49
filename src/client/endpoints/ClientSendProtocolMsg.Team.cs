namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendTeamApplyJoinTeam(long rid) => AskServer(new Team_ApplyJoinTeam.request { targetRid = rid });
    public static void SendTeamInvite(long rid) => Tell(new Team_TeamInvite.request { memberRid = rid });

    public static void SendTeamCreate()
    {
        if (Me.teamStatus == (long)TeamStatus.NONE)
            Tell(new Team_TeamCreate.request());
    }

    public static void SendTeamLeave() => Tell(new Team_TeamLeave.request());
    public static void SendTeamDismiss() => Tell(new Team_TeamDismiss.request());
    public static void SendTeamKick(long rid) => Tell(new Team_TeamKick.request { kickRid = rid });
    public static void SendTeamTransferLeader(long rid) => Tell(new Team_TransferLeader.request { newLeaderRid = rid });

    public static void SendReturnTeam()
    {
        if (Me.teamStatus == (long)TeamStatus.AFK)
            Tell(new Team_ReturnTeam.request());
    }

    public static void SendTeamFarJoin(long map) => AskServer(new Team_TeamFarJoin.request { type = 0, map = map });
    public static void SendTeamFarJoin(long map, long rid) => AskServer(new Team_TeamFarJoin.request { type = rid, map = map });

    public static void SendChangePartnerStatus(long id, bool isBattle) =>
        AskServer(new Partner_ChangePartnerStatus.request { partnerId = id, isBattle = isBattle });
    public static void SendGetPartnerInfo() => AskServer(new NewPet_GetPartnerInfo.request());

    public static void SendGetFarTeam(long beginIndex, long lastIndex, long mapId) =>
        AskServer(new NewRole_GetFarTeam.request { beginIndex = beginIndex, lastIndex = lastIndex, mapId = mapId });

    public static void SendJoinFarTeam(long learderRid, long mapId) =>
        AskServer(new NewRole_JoinFarTeam.request { learderRid = learderRid, mapId = mapId });
}
