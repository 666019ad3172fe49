namespace Client;

// What keeps a turn going whatever happens to its figures.
public partial class BattleSeqEvent
{
    private const float LongestSilence = 10, LongestWithoutActor = 4, LongestFrame = 0.25f;

    private float _silence;

    private static IEnumerable<RoleBattleEvent> Figures =>
        BattleScene.Instance.m_battleRoleGo.Values.ToList().Select(FigureOf).OfType<RoleBattleEvent>();

    private static Node? Go(long position) =>
        BattleScene.Instance.m_battleRoleGo.GetValueOrDefault(position) is { } go && go.Alive() ? go : null;
    private static RoleBattleEvent? Figure(long position) => FigureOf(Go(position));

    /// <summary>None for a figure that is gone, or back in its pool.</summary>
    private static RoleBattleEvent? FigureOf(Node? go) =>
        go.Alive() && go.Get<RoleBattleEvent>() is { m_Role: not null } figure ? figure : null;

    private static Routine Run(IEnumerator task) => CoroutineMgr.Instance.StartCoroutine(EWorkType.Battle, task);

    /// <summary>What goes wrong with one figure must not keep the others from being brought up to date.</summary>
    private static void ForEach(Action<RoleBattleEvent> act)
    {
        foreach (var figure in Figures)
        {
            try
            {
                act(figure);
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }

    // A callback that leads on belongs to the step that handed it out: it counts once, and no longer when that step is over.
    private Action Lead(Action cb)
    {
        var isValid = Ticket();
        return () => { if (isValid()) cb(); };
    }

    private Action<A> Lead<A>(Action<A> cb)
    {
        var isValid = Ticket();
        return a => { if (isValid()) cb(a); };
    }

    private Action<A, B> Lead<A, B>(Action<A, B> cb)
    {
        var isValid = Ticket();
        return (a, b) => { if (isValid()) cb(a, b); };
    }

    private AttackBattleRoleCallBack Lead(AttackBattleRoleCallBack cb)
    {
        var isValid = Ticket();
        return (a, b, hit) => { if (isValid()) cb(a, b, hit); };
    }

    private HurtBackBattleRoleCallBack Lead(HurtBackBattleRoleCallBack cb)
    {
        var isValid = Ticket();
        return (a, b, hit) => { if (isValid()) cb(a, b, hit); };
    }

    private MoveBattleRoleCallBack Lead(MoveBattleRoleCallBack cb)
    {
        var isValid = Ticket();
        return (a, b) => isValid() ? cb(a, b) : Nothing();
    }

    private Func<bool> Ticket()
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

    private static IEnumerator Nothing()
    {
        yield break;
    }

    private void GiveSignOfLife() => _silence = 0;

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

    private void GiveUpStep()
    {
        var rest = BattleScene.Instance.m_BattleAttackSeq;
        ForgetTurn();
        if (rest.Count == 0)
            BattleScene.Instance.m_DotHotList.Clear();
        CallEverybodyHome();
        EndStep();
    }

    private static void CallEverybodyHome() => ForEach(figure =>
    {
        if (!figure.CheckBackPos())
            figure.MoveBack(null, moveBackDie: false, speed: 1.5f, faceSelf: true);
    });
}
