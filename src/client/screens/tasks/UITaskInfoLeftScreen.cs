/*
 * Parts the lines of tasks into main and other ones behind two toggles, and shows story, rewards
 * and buttons for the chosen line. A pick goes through Choose, which finds the cell of the picked
 * group and broadcasts it by onCliCkTaskId; OnCliCkTaskId here and UITaskInfoRightScreen both
 * answer that event. leftItemScreen keeps the cell, and the message handler and both buttons work
 * from it.
 */
namespace Client;

public class UITaskInfoLeftCtrl : UISubCtrlBase
{
    public ToggleBase togZhu, togZhi;
    public ReuseLayout reuse, reuseGift;
    public Label txtName, txtInfo;
    public ButtonBase btnChongZhi, btnCS;
}

public class UITaskInfoLeftGiftCtrl : TaskRewardCtrl { public Image img; }

/// <summary>The lines of tasks behind two tabs, and the story and the rewards of the chosen one.</summary>
public class UITaskInfoLeftScreen : Page<UITaskInfoLeftCtrl>
{
    private const int LineHeight = 24;

    public List<long> taskZu = [], taskzi = [], tasks = [];
    public List<taskexinfo> reward = [];
    public UITaskInfoLeftItemScreen? leftItemScreen;

    private Rows<long> _lines;
    private Rows<taskexinfo> _gifts;

    private static TaskLogic Logic => Singleton<TaskLogic>.Instance;

    protected override void Open()
    {
        // Without a chosen cell the message handler and both buttons do nothing, so none of them
        // acts on a cell from an earlier opening.
        leftItemScreen = null;
        _lines = new(Now, m_Ctrl.reuse, typeof(UITaskInfoLeftItemScreen), group => group);
        _lines.Picked += (_, _) => Choose();
        _gifts = new(Now, m_Ctrl.reuseGift, typeof(UITaskInfoLeftGiftScreen), gift => gift);
        Now.On(EventManager.onCliCkTaskId, OnCliCkTaskId);
        Now.Route<Task_TaskInfo.request>(TaskInfoResponse);
        Now.WhenOn(m_Ctrl.togZhu.Changed, () => SetMode(1));
        Now.WhenOn(m_Ctrl.togZhi.Changed, () => SetMode(2));
        Now.On(m_Ctrl.btnChongZhi.Clicked, GiveUp);
        Now.On(m_Ctrl.btnCS.Clicked, GoThere);

        var groups = Common.m_Configs.TaskExplan.Select(row => row.ID).ToList();
        // Both lists must be ready before a toggle goes on below, because SetMode shows them. They
        // are sorted once per opening; a task message redraws the details but doesn't sort again.
        taskZu = InOrder(groups.Where(group => Logic.IsMainTask(group)));
        taskzi = InOrder(groups.Where(group => !Logic.IsMainTask(group)));
        // The other lines come first only if one of them is under way and no main line is. With
        // nothing under way the main story opens.
        var isSideFirst = !taskZu.Exists(group => TaskJournal.IsUnderWay(group)) && taskzi.Exists(group => TaskJournal.IsUnderWay(group));
        (isSideFirst ? m_Ctrl.togZhi : m_Ctrl.togZhu).NewIsOn = true;
    }

    /// <summary>1 shows the main story, anything else the rest.</summary>
    public void SetMode(int mode)
    {
        tasks = mode == 1 ? taskZu : taskzi;
        _lines.Show(tasks);
        if (tasks.Count > 0)
            _lines.PickFirst();
    }

    /// <summary>What is under way, then what could be, then what is over.</summary>
    private static List<long> InOrder(IEnumerable<long> groups) =>
        [.. groups.OrderBy(group => TaskJournal.IsUnderWay(group) ? 0 : Logic.CheckTaskFinish(group) ? 2 : 1)];

    /// <summary>
    /// The event carries a cell, while the rows know only the chosen group, so the cell is looked
    /// up by its Row. Cells without a ctrl are passed over, and where no cell matches nothing is
    /// broadcast.
    /// </summary>
    private void Choose()
    {
        var group = _lines.Chosen.FirstOrDefault();
        if (m_Ctrl.reuse.subScreenList.OfType<UITaskInfoLeftItemScreen>().FirstOrDefault(cell => cell.ctrl != null && cell.Row == group)
            is { } row)
            EventManager.onCliCkTaskId.BroadcastMessage(row);
    }

    private void OnCliCkTaskId(UITaskInfoLeftItemScreen row)
    {
        leftItemScreen = row;
        Show(row.m_taskGroupId);
    }

    private void TaskInfoResponse(MessageRouteArg arg)
    {
        if (leftItemScreen != null)
            Show(leftItemScreen.m_taskGroupId);
    }

    private void Show(long group)
    {
        // A line whose first task has no configuration row gets no rewards and neither button.
        var isKnown = Common.m_Configs.GetTaskByID(TaskJournal.FirstOf(group)) != null;
        reward = isKnown ? TaskJournal.RewardsOf(group) : [];
        _gifts.Show(reward);
        m_Ctrl.txtName.Text = TaskJournal.NameOf(group);
        m_Ctrl.btnChongZhi.SetActiveEx(isKnown && Logic.isCanResetTask(group) && Logic.CheckOnTask(group));
        // The two buttons exclude each other: giving up needs CheckOnTask to hold, going there
        // needs it not to, and a finished line offers no way there.
        m_Ctrl.btnCS.SetActiveEx(isKnown && !Logic.CheckOnTask(group) && !Logic.CheckTaskFinish(group));
        if (!isKnown)
            return;
        m_Ctrl.txtInfo.Text = TaskJournal.StoryOf(group);
        var box = m_Ctrl.txtInfo.Node.Box!;
        // Fits the height to the text just set, so it has to follow that line: 5 laid lines make 5
        // * 24 = 120. The width stays.
        box.SizeDelta = box.SizeDelta with { Y = m_Ctrl.txtInfo.Laid.Lines * LineHeight };
    }

    private void GiveUp()
    {
        if (leftItemScreen?.m_taskGroupId is { } group)
            TaskJournal.GiveUp(group, ShownRid, TextId.TooPoor);
    }

    private void GoThere()
    {
        // The cell's taskId is the first task of the line, so Accept leads to whoever gives that
        // one, or tells why it can't be taken yet.
        if (leftItemScreen != null && Common.m_Configs.GetTaskByID(leftItemScreen.taskId) is { } task)
            TaskSteps.Accept(Shown, task);
    }
}

public class UITaskInfoLeftGiftScreen : TaskRewardScreen<UITaskInfoLeftGiftCtrl>
{
    private const int Edge = 72;

    public override void Updata(taskexinfo reward)
    {
        base.Updata(reward);
        UITool.SetImageSize(m_Ctrl.img, EImageSizeType.MatchWidthAdaptive, new(Edge, Edge));
    }
}
