namespace Client;

public class TaskItemCtrl : UISubCtrlBase { public Label txtTaskName, txtTaskInfo; public Node effect; public ButtonBase btn; }

/// <summary>A task in the narrow list of tasks and team.</summary>
public class TaskItemScreen(UISubCtrlBase control, ScreenParameter? p) : Cell<TaskItemCtrl, TaskInfo>(control, p)
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, OnClick);
        m_Ctrl.txtTaskName.Text = DataManager.Instance.GetTaskName(Row.taskId) + TaskSteps.Wins(Row) + Things();
        var next = TaskSteps.NextStep(Row);
        m_Ctrl.txtTaskInfo.Text = next.Length > 0 ? $"<color=#ffb43a>{next}</color>" : DataManager.Instance.GetTaskDes(Row.taskId);
    }

    /// <summary>How many the role has of what a task under way asks for: there is no room for pictures here.</summary>
    private string Things() => Row.taskStatus != (long)TaskStatus.ACCEPT ? ""
        : string.Concat(DataManager.Instance.GetTaskItemList(Row.taskId).Select(item => $" {item.Count(Shown)}"));

    public override void Mark(bool chosen) => m_Ctrl.effect.Active = chosen;

    public void OnClick()
    {
        if (Row.isMarketingIndex >= 2)
        {
            Tip(TextId.TaskIsOnBoard);
            return;
        }

        Pick();
        TaskSteps.Go(Shown, Row);
    }
}
