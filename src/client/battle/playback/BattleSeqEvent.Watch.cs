using static Client.Fighters;

namespace Client;

// What keeps a turn going whatever happens to its figures.
public partial class BattleSeqEvent
{
    private const float LongestSilence = 10, LongestWithoutActor = 4, LongestFrame = 0.25f;

    private float _silence;

    internal static Routine Run(IEnumerator task) => CoroutineMgr.Instance.StartCoroutine(EWorkType.Battle, task);

    /// <summary>Says whether a callback still counts: once, and no longer when the step that handed it out is over.</summary>
    internal Func<bool> Ticket()
    {
        var (step, isUsed) = (m_CurAttackSeqInfo, false);
        return () =>
        {
            if (isUsed || step == null || step != m_CurAttackSeqInfo)
                return false;
            GiveSignOfLife();
            return isUsed = true;
        };
    }

    internal void GiveSignOfLife() => _silence = 0;

    /// <summary>Gives up a step of which nothing has been heard for long. The time of a paused replay doesn't count.</summary>
    private void WatchStep()
    {
        if (m_PlayFlag != false || Clock.Scale <= 0)
            return;
        _silence += Math.Min(Clock.RealDelta, LongestFrame);
        var isActorGone = Figure(m_CurAttackSeqInfo?.m_AttackBattleNos.FirstOrDefault() ?? 0) == null;
        if (_silence < (isActorGone ? LongestWithoutActor : LongestSilence))
            return;
        Log.Error($"a step of kind {m_CurAttackSeqInfo?.m_SkillInfo.skillType} does not end");
        GiveUpStep();
    }

    internal void GiveUpStep()
    {
        var rest = BattleScene.Instance.m_BattleAttackSeq;
        ForgetTurn();
        if (rest.Count == 0)
            BattleScene.Instance.m_DotHotList.Clear();
        CallEverybodyHome();
        EndStep();
    }
}
