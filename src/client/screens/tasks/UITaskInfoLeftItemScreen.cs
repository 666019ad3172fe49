/*
 * Draws one line of tasks as a row that can be picked: name, awaited level, sign and state. Fill
 * and task messages go through UpdateItem, while Mark only changes the highlight. The row itself
 * is what UITaskInfoLeftScreen broadcasts, and listeners read taskId and m_taskGroupId from it, so
 * both are set before anything is drawn.
 */
namespace Client;

public class UITaskInfoLeftItemCtrl : UISubCtrlBase
{
    public Image imgSelect, imgZhu, imgTuJX, imgTuWC;
    public Label txtName, txtLevel, txtStage;
    public ButtonBase btn;
}

/// <summary>A line of tasks with its state.</summary>
public class UITaskInfoLeftItemScreen : Cell<UITaskInfoLeftItemCtrl, long>
{
    private static readonly Color _running = Color.Rgb(0xFFEA00), _over = new(0, 1, 0), _notTaken = new(1, 1, 1);

    public long taskId, m_taskGroupId;
    public bool isSelect;

    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, OnClick);
        Now.Answer<Task_TaskInfo.request>(_ => UpdateItem(taskId, m_taskGroupId));
        UpdateItem(TaskJournal.FirstOf(Row), Row);
    }

    public void UpdateItem(long taskId, long group)
    {
        (this.taskId, m_taskGroupId) = (taskId, group);
        var tasks = Singleton<TaskLogic>.Instance;
        m_Ctrl.txtName.Text = TaskJournal.NameOf(group);
        m_Ctrl.txtLevel.Text = TaskJournal.LevelAwaited(Shown, group);
        m_Ctrl.txtLevel.SetActiveEx(m_Ctrl.txtLevel.Text.Length > 0);
        m_Ctrl.imgZhu.Sprite = TaskSteps.Badge(tasks.IsMainTask(group));
        // Over goes before running in the text, the colour and the icons alike. A line that is
        // neither reads as not taken and shows neither icon.
        var (isOver, isRunning) = (tasks.CheckTaskFinish(group), tasks.CheckTaskDoing(group));
        m_Ctrl.txtStage.Text = Text(isOver ? TextId.TaskDone : isRunning ? TextId.TaskRunning : TextId.TaskNotTaken);
        m_Ctrl.txtStage.Color = isOver ? _over : isRunning ? _running : _notTaken;
        m_Ctrl.imgTuWC.SetActiveEx(isOver);
        m_Ctrl.imgTuJX.SetActiveEx(!isOver && isRunning);
        // Puts the kept isSelect on the image, so a refresh by message leaves the highlight as
        // Mark last set it.
        OnSelect(isSelect);
    }

    public void OnClick() => Pick();

    public void OnSelect(bool isChosen)
    {
        isSelect = isChosen;
        m_Ctrl.imgSelect.SetActiveEx(isChosen);
    }

    public override void Mark(bool chosen) => OnSelect(chosen);
}
