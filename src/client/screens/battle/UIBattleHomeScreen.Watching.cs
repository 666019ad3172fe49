/*
 * Open runs OpenWatching once to choose from Mode which of the pause, play, speed and leave
 * buttons show, and to wire the replay ones in Watch mode alone. Replay is looked up afresh at
 * each use, so outside a WatchBattle state the calls on it do nothing.
 */
namespace Client;

// The controls of a replay, and the way out of a battle that is watched.
public partial class UIBattleHomeScreen
{
    private void OpenWatching()
    {
        var isReplay = Mode == EUIBattleMode.Watch;
        foreach (var button in new[] { m_Ctrl.btnPause, m_Ctrl.btnSpeed })
            button.SetActiveEx(isReplay);
        m_Ctrl.btnPlay.SetActiveEx(false);
        m_Ctrl.btnEndWatch.SetActiveEx(Mode != EUIBattleMode.Battle);
        Now.On(m_Ctrl.btnEndWatch.Clicked, EndWatching);
        if (!isReplay)
            return;

        ShowSpeed();
        Now.On(m_Ctrl.btnPause.Clicked, () => Pause(true));
        Now.On(m_Ctrl.btnPlay.Clicked, () => Pause(false));
        Now.On(m_Ctrl.btnSpeed.Clicked, () =>
        {
            // ShowSpeed comes after PlayFast to read the level that call leaves, and Pause(false)
            // brings the pause button back if the replay was halted.
            Replay?.PlayFast();
            Pause(false);
            ShowSpeed();
        });
    }

    private static WatchBattle? Replay => StateMachine.Instance.CurrentState as WatchBattle;

    private void ShowSpeed() => m_Ctrl.txtSpeed.Text = Text(TextId.BattleSpeed, Replay?.fastLevel ?? 1);

    private void Pause(bool pause)
    {
        if (pause)
            Replay?.Stop();
        else
            Replay?.rePlay();
        m_Ctrl.btnPause.SetActiveEx(!pause);
        m_Ctrl.btnPlay.SetActiveEx(pause);
    }

    private void EndWatching()
    {
        // Leaving depends on the current state, not on Mode.
        if (Mode == EUIBattleMode.OnLineWatch)
            ClientSendProtocolMsg.SendBattleBattleWatchEnd(ShownRid);
        if (Replay is { } replay)
            replay.Leave();
        else
            StateMachine.Instance.ChangeState<Gaming>();
    }
}
