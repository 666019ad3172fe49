/*
 * Plays a recorded battle turn by turn in the ordinary battle scene. OnEnter loads the record,
 * prepares the scene with the help of Battle.InitBattle and calls Play. From there
 * OnBattleSeqPlayOver keeps the loop going: it schedules a turn, the callback moves count on and
 * hands the turn to DoCmdSeq, and the event for a turn played to its end calls it again. When no
 * turn is left it opens a closing message, whose answer leads through Leave to the map. A null
 * battleData means that no replay is running, and the callbacks return early on it.
 */
namespace Client;

/// <summary>Shows a recorded battle on the spot where the role stands: each turn, then a pause.</summary>
public partial class WatchBattle() : GameState(EStateConst.WatchBattle)
{
    private const int SetWatching = 25, Fastest = 3;
    private const float BetweenTurns = 3;

    private readonly BattleLogic battleLogic = Singleton<BattleLogic>.Instance;
    private Scheduler? scheduler;
    private WatchBattleData? battleData;
    private float beforeTimeScale;
    /// <summary>
    /// The closing message, once it has been opened. While it is set no second one opens, and
    /// OnExit withdraws it.
    /// </summary>
    private UIConfirmMsgBoxScreenParam? _farewell;
    /// <summary>
    /// Index in seqList of the turn last started; -1 stands before the first.
    /// </summary>
    private int count = -1;
    private float _untilTurn;
    private Action? _back;

    public int fastLevel = 1;

    public override void OnEnter(StateEvent? data)
    {
        Log.Info("WatchBattle OnEnter");
        beforeTimeScale = Clock.Scale;
        _back = (data as WatchBattleStateData)?.Back;
        EventManager.OnBattleSeqPlayOver.AddEventListener(OnBattleSeqPlayOver);
        battleData = WatchBattleUtillty.Instance.LoadData((data as WatchBattleStateData)?.path ?? "");
        // Nothing of the scene has been set up yet, so OnExit, finding the same null, only removes
        // the listener and leaves clock, status and scene alone.
        if (battleData == null)
        {
            Leave();
            return;
        }

        count = 0;
        UIBattleAtcManager.Instance.InitBattleWeaponMgr();
        GameUIManager.Instance.OpenUI<UIBattleHomeScreen>(new UIBattleHomeScreenParam(EUIBattleMode.Watch));
        BattleUIMgr.Instance.SetBattleUICanvas(true);
        RoleUIMgr.Instance.SetRoleUICanvas(false);
        BattleHandler.CreateInstance();
        BattleHandler.Instance.IsPlayOver = true;
        DisableLoopBattle();
        Battle.InitBattle();
        JoystickEvent.StopMove();
        SetScene();
        BattleEnchantMgr.CreateInstance();
        SayItIsWatched();
        InitBattleRoleInfo();
        UITool.HideMainScene();
        EventManager.OnInitWatchBattle.BroadcastMessage(0);
        Play();
    }

    /// <summary>The countdown goes as fast as the replay, and stands still with it.</summary>
    public override void OnExecute(StateEvent? data)
    {
        _untilTurn -= Clock.Delta;
        // The timeout is a point in time, not a duration, so it is worked out anew on each pass;
        // otherwise it would run on during a pause. Rounding up makes 2.4 seconds left count as 3.
        BattleScene.Instance.m_cmdTimeOut = TimeUtil.Instance.UnifiedStandardTimeSeconds + (long)Math.Ceiling(_untilTurn);
        BattleSeqEvent.Instance.Update();
    }

    public override void OnExit(StateEvent? data)
    {
        Log.Info("watchbattle OnExit");
        EventManager.OnBattleSeqPlayOver.RemoveListener(OnBattleSeqPlayOver);
        if (battleData == null)
            return;

        ClientSendProtocolMsg.SendRoleNomalHandle(SetWatching, (long)RoleStatus.NORMAL, "", false, 0);
        scheduler?.StopScheduler();
        scheduler = null;
        Clock.Scale = beforeTimeScale;
        var role = Singleton<Role>.Instance.roleAttr;
        // Only the status of a watcher is taken back. If the role has meanwhile got another one,
        // such as BATTLE, that stays.
        if (role.status == (long)RoleStatus.WATCHV)
            role.status = (long)RoleStatus.NORMAL;
        // Cleared before the message is withdrawn: should an answer still come, OnConfirmResult
        // returns at once instead of changing the state a second time.
        battleData = null;
        _farewell?.Withdraw();
        Battle.BattleEnd(EventManager.OnEndWatchBattle);
        UIRegister.Instance.CloseUI(EUIType.Battle);
    }

    /// <summary>The server forgets it with the line.</summary>
    public void SayItIsWatched() => ClientSendProtocolMsg.SendRoleNomalHandle(SetWatching, (long)RoleStatus.WATCHV, "", false, 0);

    /// <summary>
    /// Leaves fastLevel untouched, so rePlay goes on at the speed chosen before the pause.
    /// </summary>
    public void Stop() => Clock.Scale = 0;
    public void rePlay() => Clock.Scale = fastLevel;

    public void PlayFast()
    {
        // Goes round from 1 to 2 to 3 and back to 1, since 3 % 3 + 1 is 1.
        fastLevel = fastLevel % Fastest + 1;
        rePlay();
    }

    public void Play()
    {
        rePlay();
        count = -1;
        OnBattleSeqPlayOver();
    }

    public void DisableLoopBattle() => ClientSendProtocolMsg.SendRoleUnLoopBattle(0);

    /// <summary>A turn has been shown; the next one follows after a countdown.</summary>
    public void OnBattleSeqPlayOver()
    {
        if (battleData == null)
            return;
        BattleScene.Instance.mode = BattleMode.CMD;
        EventManager.OnBattleCmdBegin.BroadcastMessage();
        // The next index is count + 1. After the last of four turns count is 3, and 4 >= 4 ends
        // the replay; a record without turns ends on the first call, as 0 >= 0.
        if (count + 1 >= battleData.seqList.Count)
        {
            if (_farewell != null)
                return;
            _farewell = new(Text(TextId.ReplayIsOver), OnConfirmResult, isCanClose: true);
            GameUIManager.Instance.OpenUI<UIConfirmMsgBoxScreen>(_farewell);
            return;
        }

        // Turns are numbered from 1: before the first, count is -1 and the number is 1.
        BattleScene.Instance.m_turn = count + 2;                           // as the battle itself has counted
        _untilTurn = BetweenTurns;
        // A countdown still pending is dropped, so two calls in a row don't lead to two turns.
        scheduler?.StopScheduler();
        scheduler = Scheduler.InBattle(BetweenTurns, () =>
        {
            count++;
            if (BattleScene.Instance.m_BattleAttackSeq.Count > 0)
                return;
            // Must come before the turn is dispatched, so that it starts from the recorded values
            // and not from what the display has arrived at.
            updateRoleTurnData();
            DoCmdSeq(battleData.seqList[count]);
        });
    }

    public void OnConfirmResult(EResult answer)
    {
        if (battleData == null)
            return;
        ClientSendProtocolMsg.SendRoleNomalHandle(SetWatching, (long)RoleStatus.NORMAL, "", false, 0);
        Leave();
    }

    /// <summary>The next one can be chosen at once.</summary>
    public void Leave()
    {
        StateMachine.Instance.ChangeState<Gaming>();
        // Comes after the change of state because OnExit closes the Battle windows, and one opened
        // by this callback earlier could go with them.
        _back?.Invoke();
    }

    private void SetScene()
    {
        var scene = BattleScene.Instance;
        scene.Init(new() { battleScene = new() { mode = (long)BattleMode.CMD, turn = 1, isWatch = true } });
        scene.isWatchVideo = true;
    }

    private void InitBattleRoleInfo()
    {
        var scene = BattleScene.Instance;
        scene.m_roleInfos.Clear();
        foreach (var (place, info) in BattleLogic.OwnFirst(battleData?.battleVideoRoleInfo, Role.realCurLoginRid))
        {
            // TryAdd keeps an entry that the place already has, whereas m_roleInfos below is
            // overwritten. The info stays here even when no role can be made from it.
            scene.m_callBattleRoleInfos.TryAdd(place, info);
            if (battleLogic.NewRoleFromBattleRoleInfo(info) is not { } role)
                continue;
            scene.m_roleInfos[role.roleBattlePos] = role;
            battleLogic.CreateBattleRole(role);
        }
    }

    private void DoCmdSeq(Battle_BattleCmdSeq.request turn)
    {
        var scene = BattleScene.Instance;
        // A turn without a sequence leaves the queue as it is, but the mode and the event below
        // still follow.
        if (turn.battleSeq != null)
        {
            scene.m_BattleAttackSeq.Clear();
            BattleSeqDispatch.Instance.Dispatch(turn.battleSeq);
        }

        if (turn.HasPlayTimeOut)
            scene.m_PlayTimeOut = turn.playTimeOut;
        BattleHandler.Instance.BattleSeqResponse();
        scene.mode = BattleMode.PLAY;
        EventManager.OnUpdateBattleCmdSeq.BroadcastMessage(turn, (int)scene.m_turn, true);
    }

    /// <summary>Brings everybody to where the record says they were after the turn before.</summary>
    private void updateRoleTurnData()
    {
        // The first turn has none before it. For count 3 entry 2 is read, so at least three
        // entries are needed; with two the figures stay as they are.
        if (count < 1 || (battleData?.battleVideoTurnRoleInfo?.Count ?? 0) < count)
            return;
        foreach (var (place, go) in BattleScene.Instance.m_battleRoleGo)
        {
            if (GetBattleRoleInfo(count - 1, place) is not { } info || go.Get<RoleBattleEvent>() is not { } figure)
                continue;
            figure.CacheRoleInfo(info);
            figure.UpdateCacheRoleInfo();
            figure.SubRoleBuffTurn(true);
        }

        Log.Remark("更新录像回合角色数据");
    }

    /// <summary>
    /// Gives null for a turn outside the record or a place that nobody holds in it; the caller then
    /// skips that figure.
    /// </summary>
    private BattleRoleInfo? GetBattleRoleInfo(int turn, long position) =>
        battleData?.battleVideoTurnRoleInfo?.ElementAtOrDefault(turn)?.Find(info => info.rolePos == position);
}
