using static Client.Fighters;

namespace Client;

/// <summary>
/// Plays a turn, one step after the other. A step goes on through the callbacks of the figures and is over with <see cref="NextSeq"/>;
/// one that no figure reports back to is given up, so that a battle never stands still.
/// </summary>
public partial class BattleSeqEvent : SingletonTemplate<BattleSeqEvent>
{
    private const float Pause = 0.5f, LongestFlight = 10, LongestEntry = 10, Joy = 1;

    private readonly Scope _heard = new();
    private bool? m_PlayFlag;                                              // ready for the next step, playing one, or no turn at all
    private AttackSeqInfo? m_CurAttackSeqInfo;
    internal bool m_EscapeFlag;
    private double m_waitNextSeqTime;
    private int _turn;

    public BattleSeqEvent()
    {
        Starts = new(this);
        Charges = new(this);
        Returns = new(this);
        Spells = new(this);
        Volleys = new(this);
        HitMarks = new(this);
        Deeds = new(this);
        Interjections = new(this);
        LastingHarm = new(this);
    }

    public bool IsPlayOver { get; set; } = true;

    /// <summary>Whether a turn has come and isn't over yet. Those who still walk in are waited for before it is played.</summary>
    internal bool IsUnderWay { get; private set; }

    internal AttackSeqInfo? Step => m_CurAttackSeqInfo;

    internal StepStarts Starts { get; }
    internal Charges Charges { get; }
    internal Returns Returns { get; }
    internal Spells Spells { get; }
    internal Volleys Volleys { get; }
    internal HitMarks HitMarks { get; }
    internal Deeds Deeds { get; }
    internal Interjections Interjections { get; }
    internal LastingHarm LastingHarm { get; }

    public override void Init()
    {
        _heard.Route<Battle_BattleWatchInterrupt.request>(BattleWatchInterrupt);
        _heard.Route<Battle_BattleWatchCount.request>(RefreshWatchCount);
        _heard.Route<Battle_BattleCmdSeq.request>(BattleSeqResponse);
        _heard.On(EventManager.OnEscapeTweenFinish, OnEscapeTweenFinish);
        _heard.On(EventManager.OnEndBattle, BattleEnd);
        _heard.On(EventManager.OnEndWatchBattle, BattleEnd);
        _heard.On(EventManager.OnUpdateBattleCmdSeq, OnUpdateBattleCmdSeq);
    }

    public override void UnInit()
    {
        _heard.End();
    }

    public void OnUpdateBattleCmdSeq(Battle_BattleCmdSeq.request request, int nowTurn, bool isWatchVideo) { }
    public void RefreshWatchCount(MessageRouteArg arg) { }

    public void BattleWatchInterrupt(MessageRouteArg arg)
    {
        if (BattleScene.Instance.isWatchBattle)
            StateMachine.Instance.ChangeState<Gaming>();
    }

    /// <summary>A turn has come. One that is still being played gives way to it.</summary>
    public void BattleSeqResponse(MessageRouteArg? arg)
    {
        if (arg != null && arg.rid != Role.realCurLoginRid)
            return;
        EventManager.HideBattleSelcetTip.BroadcastMessage(null!);
        EventManager.HideBattleCmdUI.BroadcastMessage(null!);
        if (m_PlayFlag == false)
            CallEverybodyHome();
        ForgetTurn();
        IsUnderWay = true;
        Run(BattleSeqWait(++_turn));
        Log.Info("BattleSeqResponse..");
    }

    public void Update()
    {
        WatchStep();
        if (m_PlayFlag != true || Clock.Scale <= 0)
            return;

        if (m_CurAttackSeqInfo == null && !BattleScene.Instance.m_BattleAttackSeq.TryDequeue(out m_CurAttackSeqInfo))
        {
            m_PlayFlag = null;
            Run(WaitPlayOver(_turn));
            return;
        }

        if (Clock.Now < m_waitNextSeqTime)
            return;
        (m_PlayFlag, IsPlayOver) = (false, false);
        Interjections.BeginStep();
        GiveSignOfLife();
        ForEach(f => f.Plate.EndSkill());
        Run(Starts.PlayBattleByStep(nonoFlag: false));
    }

    /// <summary>The step has ended, unless its fighters have something left to say or somebody is to be called in.</summary>
    public void NextSeq()
    {
        if (m_PlayFlag != false || Interjections.CheckMonsterEvent() || Interjections.CheckMonsterCall())
            return;

        var scene = BattleScene.Instance;
        if (scene.m_BattleAttackSeq.Count == 0 && scene.m_DotHotList.Count > 0)
            Run(LastingHarm.PlayAllDotHot());
        else
            EndStep();
    }

    /// <summary>A fighter who has fled leaves by itself. This is for when that was missed.</summary>
    public IEnumerator LeaveOnceFled()
    {
        while (IsUnderWay)
            yield return null;
        if (StateMachine.Instance.CurrentState is Battle)
            StateMachine.Instance.ChangeState<Gaming>();
    }

    public void BattleEnd(long rid)
    {
        ForgetTurn();
        (IsPlayOver, IsUnderWay) = (true, false);
        Spells.FreeSceneEffect();
        EventManager.HideBattleRoleCmdUI.BroadcastMessage(null!);
    }

    /// <summary>A pet carries its owner's number, but its flight alone is not the owner's. A recording of it goes on.</summary>
    public void OnEscapeTweenFinish(RoleBattleEvent roleBattleEvent)
    {
        if (roleBattleEvent.m_Role?.roleAttr is not { roleType: (long)RoleType.ROLE } attr || attr.rid != Role.realCurLoginRid
            || BattleScene.Instance.isWatchVideo)
            return;
        ClientSendProtocolMsg.SendBattleBattleEscapeOver(0);
        StateMachine.Instance.ChangeState<Gaming>();
    }

    private IEnumerator BattleSeqWait(int turn)
    {
        for (var end = Clock.Now + LongestEntry; !BattleScene.Instance.initFinishFlag;)
        {
            Singleton<BattleLogic>.Instance.CheckAllEntered();
            if (Clock.Now > end)
                EventManager.OnEnterBattleSceneComplate.BroadcastMessage(0);
            yield return null;
        }

        Common.m_GoManager.ReleaseParticle();
        Common.m_GoManager.recycleBattleMagicEffectGo(false);
        Common.m_GoManager.recycleBattleAruaEffectGo(false);
        Common.m_GoManager.recycleBattleBuffEffectGo(false);
        BattleRolePoolMange.Instance.hideDamgeHealGo();
        ForEach(f => f.ShowStateParticles());
        yield return null;

        if (turn != _turn)
            yield break;
        (m_EscapeFlag, m_PlayFlag) = (false, true);
        EventManager.HideBattleCountTime.BroadcastMessage(null!);
        ShowHp(false);
        SetReady(BattleReady.YES);
    }

    /// <summary>Everything has been shown: brings the fighters up to date and reports the turn for each of the player's roles.</summary>
    private IEnumerator WaitPlayOver(int turn)
    {
        for (var end = Clock.Now + LongestFlight; turn == _turn && Clock.Now < end
            && Figures.Any(f => f.isDieFlying() || f.Fate.IsFalling || f.IsAboutToFall);)
            yield return null;

        var scene = BattleScene.Instance;
        ForEach(f => f.UpdateCacheRoleInfo());
        scene.EndTurn();
        RefreshRoleBuffStatus(true);
        ForEach(f => f.checkDie());
        var winners = Winners;
        if (winners.Count > 0)
        {
            winners.ForEach(f => f.Pose.Rejoice(Joy));
            for (var end = Clock.Time + Joy; turn == _turn && Clock.Time < end && !IsClicked;)
                yield return null;
        }
        else
        {
            // Of those who are only watched the server tells whose command is awaited, and a recording awaits none.
            if (scene.isWatchVideo || !scene.isWatchBattle)
                SetReady(scene.isWatchVideo ? BattleReady.YES : BattleReady.NO);
            ShowHp(true);
        }

        IsPlayOver = true;
        IsUnderWay = IsUnderWay && turn != _turn;
        if (!m_EscapeFlag)
        {
            var present = Figures.Select(f => f.m_Role?.roleAttr.rid).ToHashSet();
            foreach (var rid in Role.hadLoginRid.Keys.Where(rid => present.Contains(rid)).ToList())
                Singleton<BattleLogic>.Instance.ReportShown(rid);
        }
        else if (scene.m_win == (long)EBattleEnd.Escape)
        {
            StateMachine.Instance.ChangeState<Gaming>();
        }

        EventManager.OnBattleSeqPlayOver.BroadcastMessage();
    }

    /// <summary>Who still stands when all others are beaten. Nobody rejoices before those who have lost, or have fled.</summary>
    private List<RoleBattleEvent> Winners
    {
        get
        {
            var (scene, logic) = (BattleScene.Instance, Singleton<BattleLogic>.Instance);
            var own = logic.GetBattleNoByRid(Role.realCurLoginRid, RoleType.ROLE);
            var standing = Figures.Where(f => !f.Fate.IsDown).ToLookup(f => logic.ThisSide(f.m_RoleBattlePos));
            var areOurs = scene.isWatchBattle || own >= 0 && standing.Contains(logic.ThisSide(own));
            return standing.Count == 1 && areOurs && !m_EscapeFlag ? [.. standing.First()] : [];
        }
    }

    private static bool IsClicked =>
        CameraMgr.Instance.ObjCamera is { } camera && camera.Alive() && !Mouse.IsNone(Mouse.IsLeftButtonDown(camera));

    private void EndStep()
    {
        m_PlayFlag = true;
        m_CurAttackSeqInfo = null;
        m_waitNextSeqTime = Clock.Now + Pause;
        Log.Info("NextSeq func");
        EventManager.RefreshBattleField.BroadcastMessage(null!);
    }

    private void ForgetTurn()
    {
        Charges.m_AttackBackDic.Clear();
        Spells.ForgetTurn();
        ForEach(f => f.Effects.TakeNet());
        m_CurAttackSeqInfo = null;
        m_PlayFlag = null;
        BattleScene.Instance.m_groupPhysicalOnce = false;
        Returns.StopFlightTimer();
    }

    private static void SetReady(BattleReady ready)
    {
        foreach (var (place, role) in BattleScene.Instance.m_roleInfos)
        {
            role.readyStatus = (long)ready;
            EventManager.BattleReadyStatusChange.BroadcastMessage((int)place);
        }
    }
}
