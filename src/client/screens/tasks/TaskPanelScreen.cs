namespace Client;

public enum ETaskMode { Task, Team }

public record TaskPanelScreenParam(ETaskMode taskMode) : ScreenParameter;

public class TaskPanelCtrl : UISubCtrlBase
{
    public ButtonBase btnShow;
    public ToggleBase btnTask, btnTeam;
    public Label txtTask, txtTeam;
    public TaskPanelTaskCtrl taskPanelTaskCtrl;
    public TaskPanelTeamCtrl taskPanelTeamCtrl;
    public Node detail, team, task;
}

/// <summary>How the player has left the panel. With the main screen it goes at each battle, and comes back as it was.</summary>
internal sealed class TaskPanelHabits : MultiSingleton
{
    public bool IsPutAway, ShowsTeam;

    /// <summary>What the list began with, which task was chosen, and when the last one was taken.</summary>
    public (long Task, bool IsOpen)? First;
    public long? Chosen, Taken;

    /// <summary>Where the list of tasks lies, scrolled as far as it is.</summary>
    public Vector2 Place;
}

/// <summary>The tasks and the team of the role shown, at the edge of the main screen.</summary>
public class TaskPanelScreen : Page<TaskPanelCtrl, TaskPanelScreenParam>
{
    private const int CaptionSize = 16;

    private static readonly Color _on = Color.Rgb(0xFCD000), _off = new(1, 1, 1);

    private static TaskPanelHabits Habits => Singleton<TaskPanelHabits>.Instance;

    public TaskPanelTaskScreen? taskPanelTaskScreen;
    public TaskPanelTeamScreen? taskPanelTeamScreen;

    protected override void Open()
    {
        Now.On(m_Ctrl.btnShow.Clicked, OnClickShow);
        Now.On(m_Ctrl.btnTask.Changed, on => Switch(on, m_Ctrl.txtTask, ETaskMode.Task));
        Now.On(m_Ctrl.btnTeam.Changed, on => Switch(on, m_Ctrl.txtTeam, ETaskMode.Team));
        (Habits.ShowsTeam ? m_Ctrl.btnTeam : m_Ctrl.btnTask).NewIsOn = true;
        m_Ctrl.btnShow.Fold(m_Ctrl.detail, Habits.IsPutAway);
        _ = m_Ctrl.detail.Get<SeeThrough>() ?? m_Ctrl.detail.Add<SeeThrough>();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        (taskPanelTaskScreen, taskPanelTeamScreen) = (null, null);
    }

    public void InitScreen(ETaskMode mode)
    {
        taskPanelTaskScreen ??= m_Ctrl.taskPanelTaskCtrl.Use<TaskPanelTaskScreen>();
        taskPanelTeamScreen ??= m_Ctrl.taskPanelTeamCtrl.Use<TaskPanelTeamScreen>();
        m_Ctrl.taskPanelTaskCtrl.SetActiveEx(mode == ETaskMode.Task);
        m_Ctrl.taskPanelTeamCtrl.SetActiveEx(mode == ETaskMode.Team);
        (mode == ETaskMode.Task ? m_Ctrl.task : m_Ctrl.team).Index = int.MaxValue;
    }

    public void OnClickShow() => m_Ctrl.btnShow.Fold(m_Ctrl.detail, Habits.IsPutAway = m_Ctrl.detail.Active);

    private void Switch(bool on, Label caption, ETaskMode mode)
    {
        caption.Node.Get<RichTextConfig>()?.SetConfig(on ? _on : _off, CaptionSize, null);
        if (!on)
            return;
        Habits.ShowsTeam = mode == ETaskMode.Team;
        InitScreen(mode);
    }
}
