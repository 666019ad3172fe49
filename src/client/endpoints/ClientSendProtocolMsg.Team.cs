/*
 * Builds the requests for forming, joining and leaving teams, and for partners. Creating and
 * returning first compare the status held for the role and send nothing when it does not fit; the
 * other methods pass their arguments straight on. With two role ids, the last is the one the
 * message is sent for.
 */
namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendTeamApplyJoinTeam(long rid, long ownRid) =>
        AskServer(new Team_ApplyJoinTeam.request { targetRid = rid }, ownRid);
    public static void SendTeamInvite(long rid, long ownRid) => Tell(new Team_TeamInvite.request { memberRid = rid }, ownRid);

    /// <summary>
    /// Sent only while the role has no team; otherwise the call ends silently.
    /// </summary>
    public static void SendTeamCreate(long rid)
    {
        if (Of(rid).teamStatus == (long)TeamStatus.NONE)
            Tell(new Team_TeamCreate.request(), rid);
    }

    public static void SendTeamLeave(long rid) => Tell(new Team_TeamLeave.request(), rid);
    public static void SendTeamDismiss(long rid) => Tell(new Team_TeamDismiss.request(), rid);
    public static void SendTeamKick(long rid, long ownRid) => Tell(new Team_TeamKick.request { kickRid = rid }, ownRid);
    public static void SendTeamTransferLeader(long rid, long ownRid) =>
        Tell(new Team_TransferLeader.request { newLeaderRid = rid }, ownRid);

    /// <summary>
    /// Only a role that is AFK from its team can return to it.
    /// </summary>
    public static void SendReturnTeam(long rid)
    {
        if (Of(rid).teamStatus == (long)TeamStatus.AFK)
            Tell(new Team_ReturnTeam.request(), rid);
    }

    public static void SendTeamFarJoin(long map, long rid) => AskServer(new Team_TeamFarJoin.request { type = 0, map = map }, rid);
    /// <summary>
    /// Here type carries a role id in place of the 0 above. SendTeamFarJoin(5, 7) sends type 0 and
    /// map 5 for role 7, while SendTeamFarJoin(5, 7, 9) sends type 7 and map 5 for role 9.
    /// </summary>
    public static void SendTeamFarJoin(long map, long rid, long ownRid) =>
        AskServer(new Team_TeamFarJoin.request { type = rid, map = map }, ownRid);

    public static void SendChangePartnerStatus(long id, bool isBattle, long rid) =>
        AskServer(new Partner_ChangePartnerStatus.request { partnerId = id, isBattle = isBattle }, rid);
    public static void SendGetPartnerInfo(long rid) => AskServer(new NewPet_GetPartnerInfo.request(), rid);

    public static void SendGetFarTeam(long beginIndex, long lastIndex, long mapId, long rid) =>
        AskServer(new NewRole_GetFarTeam.request { beginIndex = beginIndex, lastIndex = lastIndex, mapId = mapId }, rid);

    public static void SendJoinFarTeam(long learderRid, long mapId, long rid) =>
        AskServer(new NewRole_JoinFarTeam.request { learderRid = learderRid, mapId = mapId }, rid);
}
