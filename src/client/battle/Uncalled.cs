/*
 * Adds small members to several partial battle classes: effects, questions about figures, placing
 * of HUD tips, a flat parabola and entry points for server messages. The entry points hold no
 * logic of their own. Each passes message and rid to a logic object and returns its answer
 * unchanged, null included.
 */
using static Client.Fighters;

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class BattleDamageHealEvent
{
    public void ShowMiss() { }
}

public partial class BattleEffectMgr
{
    /// <summary>Lives for some seconds, or with -1 until somebody destroys it. A size of zero leaves the effect's own.</summary>
    public BattleEffectObject? ShowBattleEffect(string name, Vector3 position, float duration, Node? follower,
        ERenderLayer layer, Vector3 size) =>
        Make(EAssetsType.BattleEffect, name, position, layer, size) is { } go ? Add(new BattleEffectObject(go, duration, follower)) : null;
}

public partial class BattleEffectObject
{
    /// <summary>
    /// Does nothing when the effect has no particle.
    /// </summary>
    public void RePlay() => particle?.Play();
}

public partial class BattleRolePoolMange
{
    public void recycleDamgeHealGo() { }
}

public partial class BattleSelectEffectMgr
{
    public bool getCanSelect() => m_canSelect;
}

public partial class BattleSeqEvent
{
    /// <summary>
    /// Also true when there are no figures at all, as Any finds nothing in an empty set.
    /// </summary>
    public bool isAllPlayFlyOver() => !Figures.Any(f => f.m_IsFlying);

    /// <summary>
    /// Turns the defender's living companions towards the attacker; the defender himself is left as
    /// he stands.
    /// </summary>
    public static void OtherFaceToDefense(List<long> actors, long defenseNo)
    {
        // Only the first actor counts. An empty list gives place 0, and if no figure is found
        // there, nobody turns.
        if (Figure(actors.FirstOrDefault()) is not { } attacker)
            return;
        // Those with hp 0 keep their direction.
        foreach (var figure in SideOf(defenseNo).Where(f => f.m_RoleBattlePos != defenseNo && f.m_Role.roleAttr.hp > 0))
            figure.FaceToPos(attacker.m_curPos);
    }

    /// <summary>
    /// An escape overrides the play flag: with both set, the answer is false.
    /// </summary>
    public bool IsPlaying() => m_PlayFlag == true && !m_EscapeFlag;
    /// <summary>
    /// Drops the attack info left from an earlier battle; the play and escape flags are not
    /// touched.
    /// </summary>
    public void BattleInit() => m_CurAttackSeqInfo = null;
}

public partial class BattleUIMgr
{
    /// <summary>
    /// Answers null for every name, so callers must allow for that.
    /// </summary>
    public Node? GetJinglingObj(string name) => null;
}

public partial class HUDBattleRoleScreen
{
    /// <summary>
    /// Changes only the height and keeps the other coordinates. Without live tips the call has no
    /// effect.
    /// </summary>
    public void SetPostion(float y)
    {
        // Position is read, copied with a new Y and assigned back as a whole.
        if (m_Ctrl.goCmdTips.Alive())
            m_Ctrl.goCmdTips.Position = m_Ctrl.goCmdTips.Position with { Y = y };
    }
}

public partial class PiaoXue
{
    /// <summary>
    /// Runs the three-dimensional version with both ends at Z 0 and drops the Z of the result, so
    /// both follow the same curve.
    /// </summary>
    public static Vector2 Parabola(Vector2 start, Vector2 end, float height, float t)
    {
        var at = Parabola(new Vector3(start, 0), new Vector3(end, 0), height, t);
        return new(at.X, at.Y);
    }
}

public static partial class ClientReceiveProtocolMsg
{
    /// <summary>
    /// Goes to the role logic, not to m_BattleLogic like the battle messages below.
    /// </summary>
    public static MessageRouteArg? OnBattlePvPRequest(Battle_BattlePvPRequest.request message, long rid) =>
        m_RoleLogic.OnBattlePvPRequest(message, rid);
    /// <summary>
    /// Keep the concrete message type: passed as SprotoTypeBase, the call would pick the overload
    /// that only answers null.
    /// </summary>
    public static MessageRouteArg? OnBattleInitResponse(Battle_BattleInit.request message, long rid) =>
        m_BattleLogic.OnBattleInitResponse(message, rid);
    /// <summary>
    /// The answer is null when rid is not the current role.
    /// </summary>
    public static MessageRouteArg? OnBattleEndResponse(Battle_BattleEnd.request message, long rid) =>
        m_BattleLogic.OnBattleEndResponse(message, rid);
    public static MessageRouteArg? OnBattleRoleInfoResponse(Battle_BattleRoleInfo.request message, long rid) =>
        m_BattleLogic.OnBattleRoleInfoResponse(message, rid);
    /// <summary>
    /// For a role that is not shown the answer is null, but the turn is still reported as over, at
    /// once or after a delay.
    /// </summary>
    public static MessageRouteArg? OnBattleCmdSeqResponse(Battle_BattleCmdSeq.request message, long rid) =>
        m_BattleLogic.OnBattleCmdSeqResponse(message, rid);
    public static MessageRouteArg? OnBattleCmdBeginResponse(Battle_BattleCmdBegin.request message, long rid) =>
        m_BattleLogic.OnBattleCmdBeginResponse(message, rid);
    public static MessageRouteArg? OnBattleWatchInterruptRequest(Battle_BattleWatchInterrupt.request message, long rid) =>
        m_BattleLogic.OnBattleWatchInterruptRequest(message, rid);
    /// <summary>
    /// Answers null even when the count was stored.
    /// </summary>
    public static MessageRouteArg? OnBattleWatchCountRequest(Battle_BattleWatchCount.request message, long rid) =>
        m_BattleLogic.OnBattleWatchCountRequest(message, rid);
    public static MessageRouteArg? BattleServerCloseRequest(Battle_ServerClose.request message, long rid) =>
        m_BattleLogic.BattleServerCloseRequest(message, rid);
    public static MessageRouteArg? OnFinishDungeoResponse(Dungeo_FinishDungeo.request message, long rid) =>
        m_DungeoLogic.OnFinishDungeoResponse(message, rid);
}
