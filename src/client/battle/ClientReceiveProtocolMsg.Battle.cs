namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    private static BattleLogic m_BattleLogic => Singleton<BattleLogic>.Instance;

    [Handles<Battle_BattlePvPRequest.request>]
    public static MessageRouteArg? OnBattlePvPRequest(SprotoTypeBase msg, long rid) => m_RoleLogic.OnBattlePvPRequest(msg, rid);

    [Handles<Battle_BattleInit.request>]
    public static MessageRouteArg? OnBattleInitResponse(SprotoTypeBase msg, long rid) => m_BattleLogic.OnBattleInitResponse(msg, rid);

    [Handles<Battle_BattleEnd.request>]
    public static MessageRouteArg? OnBattleEndResponse(SprotoTypeBase msg, long rid) => m_BattleLogic.OnBattleEndResponse(msg, rid);

    [Handles<Battle_BattleRoleInfo.request>]
    public static MessageRouteArg? OnBattleRoleInfoResponse(SprotoTypeBase msg, long rid) =>
        m_BattleLogic.OnBattleRoleInfoResponse(msg, rid);

    [Handles<Battle_BattleCmdSeq.request>]
    public static MessageRouteArg? OnBattleCmdSeqResponse(SprotoTypeBase msg, long rid) => m_BattleLogic.OnBattleCmdSeqResponse(msg, rid);

    [Handles<Battle_BattleCmdBegin.request>]
    public static MessageRouteArg? OnBattleCmdBeginResponse(SprotoTypeBase msg, long rid) =>
        m_BattleLogic.OnBattleCmdBeginResponse(msg, rid);

    [Handles<Battle_BattleWatchInterrupt.request>]
    public static MessageRouteArg? OnBattleWatchInterruptRequest(SprotoTypeBase msg, long rid) =>
        m_BattleLogic.OnBattleWatchInterruptRequest(msg, rid);

    [Handles<Battle_BattleWatchCount.request>]
    public static MessageRouteArg? OnBattleWatchCountRequest(SprotoTypeBase msg, long rid) =>
        m_BattleLogic.OnBattleWatchCountRequest(msg, rid);

    [Handles<Battle_ServerClose.request>]
    public static MessageRouteArg? BattleServerCloseRequest(SprotoTypeBase msg, long rid) =>
        m_BattleLogic.BattleServerCloseRequest(msg, rid);

    [Handles<Dungeo_FinishDungeo.request>]
    public static MessageRouteArg? OnFinishDungeoResponse(SprotoTypeBase msg, long rid) => m_DungeoLogic.OnFinishDungeoResponse(msg, rid);
}
