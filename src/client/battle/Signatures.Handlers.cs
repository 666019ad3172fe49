/*
 * Adds BattleLogic overloads that take the base message type and answer null; since C# prefers the
 * closest parameter type, a call with a concrete request goes to the handler declared for that
 * request, if there is one, and otherwise ends here.
 */
namespace Client;

// What message handlers forward to, until it is built.
public partial class BattleLogic
{
    public MessageRouteArg? OnBattleInitResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnBattleEndResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnBattleRoleInfoResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnBattleCmdSeqResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnBattleCmdBeginResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnBattleWatchInterruptRequest(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnBattleWatchCountRequest(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? BattleServerCloseRequest(SprotoTypeBase msg, long rid) => default;
}
