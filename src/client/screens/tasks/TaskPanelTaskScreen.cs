namespace Client;

public class TaskPanelTaskCtrl : UISubCtrlBase
{
    public TaskPanelItemCtrl taskPanelItem;
    public Node emptyGo;
}

/// <summary>One row for each task that the role has or is offered.</summary>
public class TaskPanelTaskScreen : Page<TaskPanelTaskCtrl>
{
    private readonly Scope _rows = new();

    public readonly List<TaskPanelItemScreen> list = [];
    public TaskPanelItemScreen? itemScreen;

    /// <summary>Those of the role whose tasks are listed.</summary>
    private TaskPanelHabits _habits;

    private ScrollView View => m_Ctrl.taskPanelItem.Node.Up<ScrollView>()!;

    protected override void Open()
    {
        Now.On(View.Moved, _ => NotePlace());
        Now.OnOwned(InitScreen);
        Now.On(EventManager.OnMapDrawOk, OnMapDrawOk);
        Now.Own(_rows.End);
        InitScreen();
    }

    public void InitScreen()
    {
        _habits = Singleton<TaskPanelHabits>.Instance;
        _rows.End();
        list.Clear();
        m_Ctrl.taskPanelItem.SetActiveEx(false);
        foreach (var task in Shown.taskInfos.Values)
        {
            if (Common.m_Configs.GetTaskByID(task.taskId) == null)
                continue;
            var control = _rows.Copy(m_Ctrl.taskPanelItem, m_Ctrl.taskPanelItem.Node.Parent!);
            control.SetActiveEx(true);
            var row = control.Use<TaskPanelItemScreen>();
            row.UpdateItem(task, this);
            Layout.Settle(control.Node);
            list.Add(row);
        }

        m_Ctrl.emptyGo.Active = list.Count == 0;
        SetSelect(list.Find(row => row.taskInfo.taskId == _habits.Chosen));
        // What has come to the top is what the player has just taken, or what the story wants next. Beside the story he may take others.
        var first = TaskSteps.First(Shown);
        if (first == _habits.First)
            View.MoveContent(_habits.Place);
        else
            View.Position = Vector2.One;
        _habits.First = first;
        if (TaskSteps.ToBeSeen(Shown, ref _habits.Taken) is { } id && list.Find(row => row.taskInfo.taskId == id) is { } news)
            View.Reveal(news.ctrl!.Node);
        NotePlace();
    }

    private void NotePlace() => _habits.Place = View.Content!.Box!.Position;

    public void SetSelect(TaskPanelItemScreen? row)
    {
        itemScreen = row;
        _habits.Chosen = row?.taskInfo.taskId;
        list.ForEach(other => other.SetSelect(other == row));
    }

    private void OnMapDrawOk(long map)
    {
        InitScreen();
        TaskSteps.Greet(Shown);
    }
}
