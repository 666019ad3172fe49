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

    private long? _taken;

    protected override void Open()
    {
        Now.OnOwned(InitScreen);
        Now.On(EventManager.OnMapDrawOk, OnMapDrawOk);
        Now.Own(_rows.End);
        InitScreen();
    }

    public void InitScreen()
    {
        var first = list.FirstOrDefault()?.taskInfo.taskId;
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
        SetSelect(list.Find(row => row.taskInfo.taskId == itemScreen?.taskInfo.taskId));
        // What has come to the top is what the player has just taken, or what the story wants next. Beside the story he may take others.
        var tasks = m_Ctrl.taskPanelItem.Node.Up<ScrollView>();
        if (list.FirstOrDefault()?.taskInfo.taskId != first)
            tasks?.Position = Vector2.One;
        if (TaskSteps.JustTaken(Shown, ref _taken) is { } id && list.Find(row => row.taskInfo.taskId == id) is { } taken)
            tasks?.Reveal(taken.ctrl!.Node);
    }

    public void SetSelect(TaskPanelItemScreen? row)
    {
        itemScreen = row;
        list.ForEach(other => other.SetSelect(other == row));
    }

    private void OnMapDrawOk(long map)
    {
        InitScreen();
        TaskSteps.Greet(Shown);
    }
}
