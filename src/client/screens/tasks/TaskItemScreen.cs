namespace Client;

public class TaskItemCtrl : UISubCtrlBase { public Label txtTaskName, txtTaskInfo; public Node effect; public ButtonBase btn; }

/// <summary>A task in the narrow list of tasks and team.</summary>
public class TaskItemScreen : Cell<TaskItemCtrl, TaskInfo>
{
    private const int Lines = 4;                                           // that there is room for

    /// <summary>Left to others, who may do it for the role.</summary>
    private bool IsOnBoard => TaskLogic.IsOnBoard(Row);

    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, OnClick);
        m_Ctrl.txtTaskName.Text = DataManager.Instance.GetTaskName(Row.taskId) + TaskSteps.Wins(Row) + Things();
        var (what, next) = (DataManager.Instance.GetTaskDes(Row.taskId), IsOnBoard ? Text(TextId.TaskIsOnBoard) : TaskSteps.NextStep(Row));
        var hint = $"<color=#ffb43a>{(next.Length > 0 ? next : Hint())}</color>";
        m_Ctrl.txtTaskInfo.Text = $"{what}\n{hint}";
        if (m_Ctrl.txtTaskInfo.Laid.Lines > Lines)
            m_Ctrl.txtTaskInfo.Text = Row.taskStatus == (long)TaskStatus.ACCEPT && next.Length == 0 ? what : hint;
    }

    /// <summary>A task that can't be taken yet would look like one under way.</summary>
    private string Hint() => Row.taskStatus == (long)TaskStatus.WAIT && Common.m_Configs.GetTaskByID(Row.taskId) is { } task
        && TaskSteps.LevelText(Shown, task) is { Length: > 0 } level ? Text(TextId.Needs, level) : TaskSteps.ForBeginners(Shown, Row);

    /// <summary>How much the role has of what a task under way asks for, and what it costs: there is no room for pictures here.</summary>
    private string Things() => Row.taskStatus != (long)TaskStatus.ACCEPT ? ""
        : string.Concat(DataManager.Instance.GetTaskItemList(Row.taskId).Select(item => $" {item.Count(Shown)}")
            .Concat(DataManager.Instance.GetTaskPetList(Row.taskId).Select(pet => $" {pet.Count(Shown)}")))
            + (Common.m_Configs.GetTaskByID(Row.taskId) is { } task && TaskSteps.Cost(task) is { Length: > 0 } cost ? $" {cost}" : "");

    public override void Mark(bool chosen) => m_Ctrl.effect.Active = chosen;

    public void OnClick()
    {
        if (IsOnBoard)
        {
            Tip(TextId.TaskIsOnBoard);
            return;
        }

        Pick();
        TaskSteps.Go(Shown, Row);
    }
}
