/*
 * Shows the title, story and rewards of the line to which a task belongs, with a button to give
 * that line up. UpdateSubScreen is handed a task id, not a group, and keeps it in taskId;
 * ShowReset and OnClickReset work out the group from it again, so they act on the line shown last.
 */
namespace Client;

public class UITaskDetailsShowCtrl : UISubCtrlBase
{
    public ReuseLayout itemReuseLayout;
    public Label txtTitle, txtDetails;
    public ButtonBase btnReset;
}

public class UITaskDetailsRightItemCtrl : TaskRewardCtrl;
public class UITaskDetailsRightItemScreen : TaskRewardScreen<UITaskDetailsRightItemCtrl>;

/// <summary>The story and the rewards of one line, and the way out of it.</summary>
public class UITaskDetailsShowScreen : Page<UITaskDetailsShowCtrl>
{
    public long taskId;
    public List<taskexinfo> reward = [];

    private Rows<taskexinfo> _gifts;

    protected override void Open()
    {
        Now.On(m_Ctrl.btnReset.Clicked, OnClickReset);
        Now.Answer<Task_TaskInfo.request>(_ => ShowReset());
        _gifts = new(Now, m_Ctrl.itemReuseLayout, typeof(UITaskDetailsRightItemScreen), gift => gift);
    }

    public void UpdateSubScreen(long task)
    {
        taskId = task;
        var group = Singleton<TaskLogic>.Instance.GetTaskGroup(task);
        m_Ctrl.txtTitle.Text = TaskJournal.NameOf(group);
        if (Common.m_Configs.GetTaskByID(task) == null)
            return;
        m_Ctrl.txtDetails.Text = TaskJournal.StoryOf(group);
        reward = TaskJournal.RewardsOf(group);
        _gifts.Show(reward);
        ShowReset();
    }

    /// <summary>
    /// Runs for each task message too, since the state of the line may change while the same line
    /// stays on show; title, story and rewards aren't drawn again for that.
    /// </summary>
    private void ShowReset()
    {
        var (logic, group) = (Singleton<TaskLogic>.Instance, Singleton<TaskLogic>.Instance.GetTaskGroup(taskId));
        m_Ctrl.btnReset.SetActiveEx(logic.CheckTaskDoing(group) && logic.isCanResetTask(group));
    }

    public void OnClickReset() =>
        TaskJournal.GiveUp(Singleton<TaskLogic>.Instance.GetTaskGroup(taskId), ShownRid, TextId.CurrencyLacking);
}
