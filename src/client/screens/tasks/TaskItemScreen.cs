namespace Client;

public class TaskItemCtrl : UISubCtrlBase { public Label txtTaskName, txtTaskInfo; public Node effect; public ButtonBase btn; }

/// <summary>A task in the narrow list of tasks and team.</summary>
public class TaskItemScreen(UISubCtrlBase control, ScreenParameter? p) : Cell<TaskItemCtrl, TaskInfo>(control, p)
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, OnClick);
        m_Ctrl.txtTaskName.Text = DataManager.Instance.GetTaskName(Row.taskId) + TaskSteps.Wins(Row);
        var next = TaskSteps.NextStep(Row);
        m_Ctrl.txtTaskInfo.Text = next.Length > 0 ? $"<color=#ffb43a>{next}</color>" : DataManager.Instance.GetTaskDes(Row.taskId);
    }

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
