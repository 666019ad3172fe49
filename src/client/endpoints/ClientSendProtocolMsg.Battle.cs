/*
 * Sends what a role does in and around battles: its commands, word that playback, watching or
 * escape is over, and wishes to fight or watch others. Most are plain notices through Tell, and
 * only the answer to a challenge uses AskServer. Commands call SendProtocolMsg directly, because
 * they may need a certain connection, and announce themselves to the client afterwards.
 */
namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendBattleBattlePlayOver(long _rid) => Tell(new Battle_BattlePlayOver.request(), _rid);
    public static void SendBattleBattleWatchEnd(long _rid) => Tell(new Battle_BattleWatchEnd.request(), _rid);
    public static void SendBattleBattleEscapeOver(long _rid) => Tell(new Battle_BattleEscapeOver.request(), _rid);

    /// <summary>The command of one fighter. "S" marks an automatic one, "A" a role's that brings its pet's with it.</summary>
    public static void SendBattleBattleRoleCmd(
        RoleType _roleType, BattleCmd _battleCmd, int _cmdTarget, string _cmdArg, string _cmdArgEx,
        SocketDriver? socketDriver, string _changeCmd,
        BattleCmd _petBattleCmd, string _petCmdArg, string _petCmdArgEx, long _rid, int _petcmdTarget, long protoclRid)
    {
        // The mark itself travels as changeCmd too; "S" gives isAuto 1 and anything else 0.
        var isAuto = _changeCmd == "S";
        var q = new Battle_BattleRoleCmd.request
        {
            cmdType = (long)_battleCmd,
            cmdTarget = _cmdTarget,
            cmdArg = _cmdArg,
            cmdArgEx = _cmdArgEx,
            roleType = (long)_roleType,
            changeCmd = _changeCmd,
            isAuto = isAuto ? 1 : 0,
            realRid = _rid,
        };
        // The pet's arguments count only if both conditions hold. In any other case they are
        // ignored, so a pet's command sent on its own goes into the main fields.
        if (_roleType == RoleType.ROLE && _changeCmd == "A")
        {
            q.petcmdType = (long)_petBattleCmd;
            q.petcmdArg = _petCmdArg;
            q.petcmdArgEx = _petCmdArgEx;
            q.petcmdTarget = _petcmdTarget;
        }

        // protoclRid is the role for which the message is sent, and realRid in the body the one
        // that the command is for; they may differ.
        SendProtocolMsg(q, session: false, protoclRid, socketDriver, isEachTime: true);
        // Listeners hear only of commands that weren't automatic, and only after the sending call
        // has returned.
        if (!isAuto)
            EventManager.OnSendBattleCmdComplate.BroadcastMessage(_battleCmd, _roleType);
    }

    public static void SendBattlePvPResponse(long targetRid, long rid) =>
        AskServer(new Battle_BattlePvPResponse.request { targetRid = targetRid }, rid);
    public static void SendBattleDeclinePvP(long targetRid, long rid) =>
        Tell(new Battle_DeclinePvP.request { targetRid = targetRid }, rid);
    public static void SendBattleUnwatched(long shownRid, long rid) => Tell(new Battle_Unwatched.request { shownRid = shownRid }, rid);
    /// <summary>
    /// The first id is the role asked about and the second the one that asks. Both are long, so a
    /// swap compiles.
    /// </summary>
    public static void SendBattleAllInfo(long rid, long ownRid) => Tell(new Battle_BattleAllInfo.request { Rid = rid }, ownRid);
    public static void SendMustExistBattle(long rid) => Tell(new Battle_MustExistBattle.request(), rid);
    public static void SendBattleCreatePvP(long rid, long ownRid) => Tell(new Battle_BattleCreatePvP.request { targetRid = rid }, ownRid);
    public static void SendBattleWatch(long rid, long ownRid) => Tell(new Battle_BattleWatch.request { targetRid = rid }, ownRid);
}
