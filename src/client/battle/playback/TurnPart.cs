using static Client.Fighters;

namespace Client;

/// <summary>One kind of what happens in a turn, with the state that belongs to it. It acts for the step that is being played.</summary>
public abstract class TurnPart(BattleSeqEvent turn)
{
    /// <summary>How far the places of a side's pets lie behind those of their owners.</summary>
    protected const int PetPlaces = 5;

    protected const float HomeSpeed = 1.5f;

    protected BattleSeqEvent Turn => turn;
    protected AttackSeqInfo? Step => turn.Step;

    /// <summary>The damage still to be dealt in this step, at each defender once.</summary>
    protected List<AttackDamageInfo> Hits => Step?.m_AttackDamageInfo ?? [];

    protected SkillDefine? StepSkill =>
        Step?.m_SkillInfo.skillId is >= 1 and var id ? Common.m_Configs.GetSkillByID(id) : null;

    protected static SkillBattleDefine? SkillRow(Battle_BattleCmdSeq.request.BattleSeqSkillInfo info) =>
        Common.m_Configs.GetSkillBattleByID(info.skillId * 1000 + info.skillLevel);

    protected static RoleBattleEvent? DefenderOf(AttackSeqInfo step) =>
        step.m_AttackDamageInfo.FirstOrDefault() is { } hit ? Figure(hit.m_DefenseDamageInfo.m_DefenseBattleNo) : null;

    protected bool Is(BattleFlag flag, long position) => turn.IsExistFlagByDamageInfo(flag, position, null);

    protected void NextSeq() => turn.NextSeq();

    protected static Routine Run(IEnumerator task) => BattleSeqEvent.Run(task);

    // A callback that leads on belongs to the step that handed it out: it counts once, and no longer when that step is over.
    protected Action Lead(Action cb)
    {
        var isValid = turn.Ticket();
        return () => { if (isValid()) cb(); };
    }

    protected Action<A> Lead<A>(Action<A> cb)
    {
        var isValid = turn.Ticket();
        return a => { if (isValid()) cb(a); };
    }

    protected Action<A, B> Lead<A, B>(Action<A, B> cb)
    {
        var isValid = turn.Ticket();
        return (a, b) => { if (isValid()) cb(a, b); };
    }

    protected AttackBattleRoleCallBack Lead(AttackBattleRoleCallBack cb)
    {
        var isValid = turn.Ticket();
        return (a, b, hit) => { if (isValid()) cb(a, b, hit); };
    }

    protected HurtBackBattleRoleCallBack Lead(HurtBackBattleRoleCallBack cb)
    {
        var isValid = turn.Ticket();
        return (a, b, hit) => { if (isValid()) cb(a, b, hit); };
    }

    protected MoveBattleRoleCallBack Lead(MoveBattleRoleCallBack cb)
    {
        var isValid = turn.Ticket();
        return (a, b) => isValid() ? cb(a, b) : Nothing();
    }

    private static IEnumerator Nothing()
    {
        yield break;
    }
}
