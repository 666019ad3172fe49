namespace Client;

public class TaskItemCtrl : UISubCtrlBase { public Label txtTaskName, txtTaskInfo; public Node effect; public ButtonBase btn; }

/// <summary>A task in the narrow list of tasks and team.</summary>
public class TaskItemScreen(UISubCtrlBase control, ScreenParameter? p) : Sub<TaskItemCtrl>(control, p)
{
    public TaskInfo? taskInfo;
    public bool isSelect;

    public ScrollCellParameter? m_Param => param as ScrollCellParameter;

    public override void OnInit()
    {
        Now.End();
        base.OnInit();
        Now.On(m_Ctrl.btn.Clicked, OnClick);
    }

    public void Updata(TaskInfo task)
    {
        taskInfo = task;
        m_Ctrl.txtTaskName.Text = DataManager.Instance.GetTaskName(task.taskId);
        m_Ctrl.txtTaskInfo.Text = task.taskStatus == (long)TaskStatus.WAIT ? $"<color=#ffb43a>{Text(TextId.TapToTakeTask)}</color>"
            : DataManager.Instance.GetTaskDes(task.taskId);
        SetSelect(isSelect);
    }

    public void SetSelect(bool chosen)
    {
        isSelect = chosen;
        m_Ctrl.effect.Active = chosen;
    }

    public void OnClick()
    {
        if (taskInfo == null)
            return;
        if (taskInfo.isMarketingIndex >= 2)
        {
            Tip(TextId.TaskIsOnBoard);
            return;
        }

        foreach (var other in m_Param?.reuseLayout.subScreenList.OfType<TaskItemScreen>().Where(cell => cell.ctrl != null) ?? [])
            other.SetSelect(false);
        SetSelect(true);
        TaskSteps.Go(Shown, taskInfo);
    }
}
