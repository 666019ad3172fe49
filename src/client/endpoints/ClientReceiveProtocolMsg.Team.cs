namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles<Team_TeamInfo.request>]
    public static MessageRouteArg? OnTeamInfoResponse(SprotoTypeBase msg, long rid)
    {
        m_TeamLogic.OnTeamInfoResponse(msg, rid);
        return null;
    }

    [Handles<Team_TeamNotify.request>]
    public static MessageRouteArg? OnTeamNotifyResponse(SprotoTypeBase msg, long rid) => m_TeamLogic.OnTeamNotifyResponse(msg, rid);

    [Handles<Team_ApplyListInfo.request>]
    public static MessageRouteArg? OnApplyListInfoRequest(SprotoTypeBase msg, long rid) => m_TeamLogic.OnApplyListInfoRequest(msg, rid);

    [Handles<Team_ApplyJoinTeam.response>]
    public static MessageRouteArg? OnApplyJoinTeamResponse(SprotoTypeBase msg, long rid) => m_TeamLogic.OnApplyJoinTeamResponse(msg, rid);

    [Handles<Team_ModifyTarget.response>]
    public static MessageRouteArg? OnTeamModifyTargetResponse(SprotoTypeBase msg, long rid) =>
        m_TeamLogic.OnTeamModifyTargetResponse(msg, rid);

    [Handles<Team_TeamFarJoin.response>]
    public static MessageRouteArg? OnTeamFarInfoResponse(SprotoTypeBase msg, long rid) => m_TeamLogic.OnTeamFarInfoResponse(msg, rid);

    [Handles<Partner_PartnerInfo.request>]
    public static MessageRouteArg? OnPartnerInfoResponse(SprotoTypeBase msg, long rid) => m_PartnerLogic.OnPartnerInfoResponse(msg, rid);

    [Handles<NewRole_GetFarTeam.response>]
    public static MessageRouteArg? SendGetFarTeam(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<NewRole_GetFarTeam.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<NewRole_JoinFarTeam.response>]
    public static MessageRouteArg? SendJoinFarTeam(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<NewRole_JoinFarTeam.response>(msg, m => m.isOK) : null;
}
