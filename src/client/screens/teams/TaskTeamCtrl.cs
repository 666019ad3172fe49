/*
 * Lists the shown role's tasks and its team in a panel that a button slides out of the view and
 * back. Begin ties the listeners, makes both row lists, fills them through InitScreen and then
 * restores page and position from TaskPanelHabits. Later events lead back to ShowTasks and
 * ShowTeam, which fill the lists anew. Page, scroll place and put-away state are written to the
 * habits as they change, so a panel made later begins as this one was left. The two classes at the
 * end differ in the side they leave by.
 */
namespace Client;

/// <summary>The role's tasks and its team at the edge of the main screen, as other editions
/// have them: the panel slides out of the view and back.</summary>
public abstract class TaskTeamPanel : HomeEdition
{
    /// <summary>
    /// Distances along x, counted from _home towards Side. With Side -1 the panel runs out to _home
    /// - 254 and settles at _home - 240; on its way in it passes to _home + 10 before it comes to
    /// rest.
    /// </summary>
    private const float Out = 240, Beyond = 14, Overshoot = 10;
    private const int Tasks = 1, Team = 2;

    public Node trans, trans1;
    public ButtonBase btnShouChu, btnInfo;
    public ToggleBase togTask, togTeam;
    public Node TaskObj, TeamObj;
    public ReuseLayout reuseTask, reuseTeam;
    public ButtonBase btnCreate, btnJoin;
    public Node up, down;

    public List<TeamInfo> teamInfos = [];
    public bool showHide = true;
    public int mode;

    /// <summary>Where the panel lies while it is out; the layout decides.</summary>
    private float _home;
    private Sequence? sequence;
    private Rows<TaskInfo> _tasks;
    private Rows<TeamRow> _team;

    /// <summary>Those of the role whose tasks are listed.</summary>
    private TaskPanelHabits? _habits;

    /// <summary>Which way is out of the view.</summary>
    protected abstract int Side { get; }

    /// <summary>
    /// Asked for afresh at each use; ShowTasks compares it with _habits to notice that another
    /// instance has taken its place.
    /// </summary>
    private static TaskPanelHabits Habits => Singleton<TaskPanelHabits>.Instance;

    protected override void Begin()
    {
        foreach (var (end, turned) in new[] { (up, -1), (down, 1) })
        {
            if (SpriteSlots.Decorate(end, "uispr_jiantou1") is { } arrow)
                arrow.LocalScale = new(1, turned, 1);
        }

        Heard.OnOwned(ShowTasks);
        Heard.Route<Role_RoleInfo.request>(arg => TeamInfoResponse(arg.rid));
        Heard.On(reuseTask.Node.Up<ScrollView>()!.Moved, _ => NotePlace());
        Heard.On(EventManager.OnMapDrawOk, OnMapDrawOk);
        Heard.On(EventManager.OnUpdateTeamInfo, TeamInfoResponse);
        Heard.On(Own(btnShouChu).Clicked, OnShouChu);
        Heard.On(Own(btnInfo).Clicked, OnInfoShow);
        Heard.WhenOn(togTask.Changed, () => SetMode(Tasks));
        Heard.WhenOn(togTeam.Changed, () => SetMode(Team));
        Heard.On(Own(btnCreate).Clicked, () => ClientSendProtocolMsg.SendTeamCreate(Heard.ShownRid));
        Heard.Opens<UITeamScreen>(Own(btnJoin), () => new UITeamScreenParam(ETeamMode.Find));
        // Both lists must exist before InitScreen, which shows rows in them.
        _tasks = new(Heard, reuseTask, typeof(TaskItemScreen), task => task.taskId);
        _team = new(Heard, reuseTeam, typeof(TeamItemScreen), row => row.Member);
        InitScreen();
        // Read before the shift below; afterwards it would be 240 off and later slides would miss
        // their mark.
        _home = trans.LocalPosition.X;
        (Habits.ShowsTeam ? togTeam : togTask).NewIsOn = true;
        showHide = !Habits.IsPutAway;
        btnShouChu.Turn(away: !showHide, isLeft: Side < 0);
        if (showHide)
            return;
        // A panel that was put away starts at the place where OnShouChu would leave it, without
        // the slide.
        trans.LocalPosition += new Vector3(Out * Side, 0, 0);
        trans1.Active = false;
    }

    private void InitScreen()
    {
        ShowTasks();
        ShowTeam(Shown.roleAttr.teamIndex > 0);
    }

    private void TeamInfoResponse(long rid)
    {
        if (rid == Shown.roleAttr.rid)
            ShowTeam(true);
    }

    private void ShowTasks()
    {
        // Also true on the first call, when _habits is still null; from here on NotePlace can rely
        // on it.
        if (_habits != Habits)
            reuseTask.Node.Box!.Position = (_habits = Habits).Place;
        List<TaskInfo> tasks = [.. Shown.taskInfos.Values];
        var first = TaskSteps.First(Shown);
        // What has come to the top is what the player has just taken, or what the story wants next. Beside the story he may take others.
        _tasks.Show(tasks, stay: first == _habits.First);
        _habits.First = first;
        // A new panel has no rows yet, but is told again once the map is there.
        if (reuseTask.initOk && TaskSteps.ToBeSeen(Shown, ref _habits.Taken) is { } news
            && tasks.FindIndex(task => task.taskId == news) is >= 0 and var at)
            reuseTask.Reveal(at);
        NotePlace();
    }

    private void NotePlace() => _habits!.Place = reuseTask.Node.Box!.Position;

    private void ShowTeam(bool hasTeam)
    {
        teamInfos = hasTeam ? [.. Shown.teamInfos.OrEmpty().Values] : [];
        btnCreate.SetActiveEx(teamInfos.Count == 0);
        btnJoin.SetActiveEx(teamInfos.Count == 0);
        _team.Show(TeamRow.Of(teamInfos));
    }

    private void SetMode(int num)
    {
        mode = num;
        Habits.ShowsTeam = num == Team;
        TaskObj.Active = num == Tasks;
        TeamObj.Active = num == Team;
    }

    private void OnShouChu()
    {
        showHide = !showHide;
        Habits.IsPutAway = !showHide;
        btnShouChu.Turn(away: !showHide, isLeft: Side < 0);
        // Two slides would pull at the same node, so the running one goes first. Targets count
        // from _home and not from the present place, so a slide broken off halfway shifts nothing
        // for the next.
        sequence?.Kill();
        Tween To(float x, float seconds) => Tween.MoveAxis(trans, 'x', _home + x * Side, seconds, local: true);
        if (showHide)
        {
            // Shown before it slides in, but hidden only once it has slid out, so that the
            // movement is seen both ways.
            trans1.Active = true;
            sequence = new Sequence().Append(To(-Overshoot, 0.5f)).Append(To(0, 0.2f));
        }
        else
        {
            sequence = new Sequence().Append(To(Out + Beyond, 0.5f)).Append(To(Out, 0.2f)).Call(() => trans1.Active = false);
        }
    }

    private void OnInfoShow()
    {
        if (mode == Tasks)
            GameUIManager.Instance.OpenUI<UITaskInfoScreen>(null, isAsycLoad: true);
        else
            GameUIManager.Instance.OpenUI<UINewTeamScreen>(new UINewTeamParam(ETeamMode.Team), isAsycLoad: true);
    }

    private void OnMapDrawOk(long map)
    {
        InitScreen();
        TaskSteps.Greet(Shown);
    }
}

public class TaskTeamCtrl : TaskTeamPanel { protected override int Side => 1; }
public class TaskTeamDLMCtrl : TaskTeamPanel { protected override int Side => -1; }
