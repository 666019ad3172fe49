namespace Client;

// What message handlers forward to, until it is built.
public partial class BattleLogic
{
    public extern MessageRouteArg? OnBattleInitResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnBattleEndResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnBattleRoleInfoResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnBattleCmdSeqResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnBattleCmdBeginResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnBattleWatchInterruptRequest(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnBattleWatchCountRequest(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? BattleServerCloseRequest(SprotoTypeBase msg, long rid);
}
