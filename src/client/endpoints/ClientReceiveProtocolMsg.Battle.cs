/*
 * Hands messages about battles, teams, partners and dungeons to the logic object in charge of
 * each, and gives the MessageRouteArg that comes back, or null, to the caller. The handlers take
 * the base type SprotoTypeBase, so the type argument of Handles is what names the concrete
 * message. Two far-team answers at the end have no logic object and go through RaiseIfOK instead.
 * No handler here reads or keeps message data itself.
 */
namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    /// <summary>
    /// The challenge goes to the role logic, while the battle messages after it go to the battle
    /// logic.
    /// </summary>
    [Handles<Battle_BattlePvPRequest.request>]
    public static MessageRouteArg? OnBattlePvPRequest(SprotoTypeBase msg, long rid) => m_RoleLogic.OnBattlePvPRequest(msg, rid);

    /// <summary>
    /// The name says Response, but the message is the request of Battle_BattleInit. Go by the
    /// attribute when looking for a handler, since several others here are named the same way.
    /// </summary>
    [Handles<Battle_BattleInit.request>]
    public static MessageRouteArg? OnBattleInitResponse(SprotoTypeBase msg, long rid) => m_BattleLogic.OnBattleInitResponse(msg, rid);

    [Handles<Battle_BattleEnd.request>]
    public static MessageRouteArg? OnBattleEndResponse(SprotoTypeBase msg, long rid) => m_BattleLogic.OnBattleEndResponse(msg, rid);

    [Handles<Battle_BattleRoleInfo.request>]
    public static MessageRouteArg? OnBattleRoleInfoResponse(SprotoTypeBase msg, long rid) => m_BattleLogic.OnBattleRoleInfoResponse(msg, rid);

    [Handles<Battle_BattleCmdSeq.request>]
    public static MessageRouteArg? OnBattleCmdSeqResponse(SprotoTypeBase msg, long rid) => m_BattleLogic.OnBattleCmdSeqResponse(msg, rid);

    [Handles<Battle_BattleCmdBegin.request>]
    public static MessageRouteArg? OnBattleCmdBeginResponse(SprotoTypeBase msg, long rid) => m_BattleLogic.OnBattleCmdBeginResponse(msg, rid);

    [Handles<Battle_BattleWatchInterrupt.request>]
    public static MessageRouteArg? OnBattleWatchInterruptRequest(SprotoTypeBase msg, long rid) => m_BattleLogic.OnBattleWatchInterruptRequest(msg, rid);

    [Handles<Battle_BattleWatchCount.request>]
    public static MessageRouteArg? OnBattleWatchCountRequest(SprotoTypeBase msg, long rid) => m_BattleLogic.OnBattleWatchCountRequest(msg, rid);

    [Handles<Battle_ServerClose.request>]
    public static MessageRouteArg? BattleServerCloseRequest(SprotoTypeBase msg, long rid) => m_BattleLogic.BattleServerCloseRequest(msg, rid);

    /// <summary>
    /// Unlike the other team handlers this one has a body, because it returns null whatever the
    /// logic does.
    /// </summary>
    [Handles<Team_TeamInfo.request>]
    public static MessageRouteArg? OnTeamInfoResponse(SprotoTypeBase msg, long rid)
    {
        m_TeamLogic.OnTeamInfoResponse(msg, rid);
        // Null means that team info gives the caller no route argument.
        return null;
    }

    [Handles<Team_TeamNotify.request>]
    public static MessageRouteArg? OnTeamNotifyResponse(SprotoTypeBase msg, long rid) => m_TeamLogic.OnTeamNotifyResponse(msg, rid);

    [Handles<Team_ApplyListInfo.request>]
    public static MessageRouteArg? OnApplyListInfoRequest(SprotoTypeBase msg, long rid) => m_TeamLogic.OnApplyListInfoRequest(msg, rid);

    /// <summary>
    /// From here on, some team messages are responses, answering something this client asked; the
    /// attribute has to name that nested class, not request.
    /// </summary>
    [Handles<Team_ApplyJoinTeam.response>]
    public static MessageRouteArg? OnApplyJoinTeamResponse(SprotoTypeBase msg, long rid) => m_TeamLogic.OnApplyJoinTeamResponse(msg, rid);

    [Handles<Team_ModifyTarget.response>]
    public static MessageRouteArg? OnTeamModifyTargetResponse(SprotoTypeBase msg, long rid) => m_TeamLogic.OnTeamModifyTargetResponse(msg, rid);

    [Handles<Team_TeamFarJoin.response>]
    public static MessageRouteArg? OnTeamFarInfoResponse(SprotoTypeBase msg, long rid) => m_TeamLogic.OnTeamFarInfoResponse(msg, rid);

    [Handles<Partner_PartnerInfo.request>]
    public static MessageRouteArg? OnPartnerInfoResponse(SprotoTypeBase msg, long rid) => m_PartnerLogic.OnPartnerInfoResponse(msg, rid);

    [Handles<Dungeo_FinishDungeo.request>]
    public static MessageRouteArg? OnFinishDungeoResponse(SprotoTypeBase msg, long rid) => m_DungeoLogic.OnFinishDungeoResponse(msg, rid);

    [Handles<Dungeo_RequestReward.response>]
    public static MessageRouteArg? OnRequestRewardResponse(SprotoTypeBase msg, long rid) => m_DungeoLogic.OnRequestRewardResponse(msg, rid);

    /// <summary>
    /// The role is checked first: for any but the current one the result is null and RaiseIfOK is
    /// not called. The lambda tells the generic helper where this message type keeps its success
    /// flag.
    /// </summary>
    [Handles<NewRole_GetFarTeam.response>]
    public static MessageRouteArg? SendGetFarTeam(SprotoTypeBase msg, long rid) => IsCurrent(rid) ? RaiseIfOK<NewRole_GetFarTeam.response>(msg, m => m.isOK) : null;

    [Handles<NewRole_JoinFarTeam.response>]
    public static MessageRouteArg? SendJoinFarTeam(SprotoTypeBase msg, long rid) => IsCurrent(rid) ? RaiseIfOK<NewRole_JoinFarTeam.response>(msg, m => m.isOK) : null;
}
