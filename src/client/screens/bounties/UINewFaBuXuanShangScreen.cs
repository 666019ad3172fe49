/*
 * Lets the player choose a kind of bounty and publish tasks of that kind. OnClick marks the kind,
 * gets or creates the page that belongs to its taskType and shows that page's area. On the page
 * for stories, publishing takes several steps: AskForFairPrice stores the ticks and the bid in
 * _pressed and asks the server, the matching answer leads to AskToPublish, and a yes there sends
 * one upload for each task. The page for tasks of the day hands its terms and its list to
 * BountyTerms and OpenTasks.
 */
namespace Client;

/// <summary>Of which kind the player wants to publish something.</summary>
public record UINewFaBuXuanShangScreenParameter(long kind) : ScreenParameter;

public class UINewFaBuXuanShangCtrl : UICtrlBase
{
    public ButtonBase btn;
    public Node trans;
    public UINewFaBuXuanShangXSCtrl shangXSCtrl;
    public UINewFaBuXuanShangRWCtrl shangRWCtrl;
}

/// <summary>Publishes tasks of the day, or offers tasks of stories to those who have done them.</summary>
public class UINewFaBuXuanShangScreen() : Screen<UINewFaBuXuanShangCtrl, UINewFaBuXuanShangScreenParameter>(UIConst.UINewFaBuXuanShang)
{
    private readonly List<WtaskMarketSetDefine> wtasks = Common.m_Configs.WtaskMarketSet;
    private BountyKinds _kinds;

    protected override void Open()
    {
        _kinds = new(Now, m_Ctrl.btn, m_Ctrl.trans, wtasks, OnClick);
        m_Ctrl.shangXSCtrl.SetActiveEx(false);
        m_Ctrl.shangRWCtrl.SetActiveEx(false);
        // A missing parameter or an unknown ID falls back to the first kind. With no kinds at all
        // both areas stay hidden.
        if ((wtasks.Find(kind => kind.ID == m_Param?.kind) ?? wtasks.FirstOrDefault()) is { } shown)
            OnClick(shown);
    }

    public void OnClick(WtaskMarketSetDefine kind)
    {
        _kinds.Mark(kind);
        // A page that exists already is used again. The one for stories is given the kind on each
        // click, because several kinds may share it.
        if (kind.taskType == UINewXuanShangScreen.Bounties)
            _ = GetSubScreen<UINewFaBuXuanShangXSScreen>() ?? CreateSubScreen<UINewFaBuXuanShangXSScreen>(m_Ctrl.shangXSCtrl, null);
        else
            (GetSubScreen<UINewFaBuXuanShangRWScreen>()
                ?? CreateSubScreen<UINewFaBuXuanShangRWScreen>(m_Ctrl.shangRWCtrl, null))?.SetWtaskMarketSet(kind);
        m_Ctrl.shangXSCtrl.SetActiveEx(kind.taskType == UINewXuanShangScreen.Bounties);
        m_Ctrl.shangRWCtrl.SetActiveEx(kind.taskType == UINewXuanShangScreen.Quests);
    }
}

public class UINewFaBuXuanShangXSCtrl : UIFaBuXuanShangRightCtrl { public ReuseLayout reuse; }

/// <summary>Tasks of the day and the terms on which others may do them.</summary>
public class UINewFaBuXuanShangXSScreen : Page<UINewFaBuXuanShangXSCtrl>
{
    protected override void Open()
    {
        // BountyTerms begins with an empty list here, as this page gets no tasks handed to it and
        // has to ask the server for them.
        _ = new BountyTerms(Now, m_Ctrl, new(Now, m_Ctrl.reuse, m_Ctrl.btnFB), []);
        ClientSendProtocolMsg.SendGetTaskInfo(ShownRid);
    }
}

public class UINewFaBuXuanShangRWCtrl : BountyPriceCtrl { public ReuseLayout reuse; }

/// <summary>Tasks of stories that the role has or may begin.</summary>
public class UINewFaBuXuanShangRWScreen : Page<UINewFaBuXuanShangRWCtrl>
{
    /// <summary>
    /// A task's number is its group times StepsOfGroup plus its step: group 12 begins with 1200001,
    /// and 1200007 / 100000 gives 12 again. FinishTime goes out with each upload.
    /// </summary>
    private const int StepsOfGroup = 100_000, FinishTime = 1800;

    private BountyPrice _price;
    private Rows<long> _rows;
    /// <summary>
    /// Remembered so that the answer to an upload can list the tasks again for the kind that is
    /// shown by then.
    /// </summary>
    private WtaskMarketSetDefine _kind;

    /// <summary>What the last press was made on: other tasks may be ticked before the server has answered.</summary>
    private (List<long> Tasks, Bid Bid) _pressed = ([], default);

    protected override void Open()
    {
        _rows = new(Now, m_Ctrl.reuse, typeof(UINewFaBuXuanShangRWItemScreen), key: task => task)
        {
            Many = true,
            Buttons = [m_Ctrl.btnFB],
        };
        _price = new(Now, m_Ctrl);
        Now.On(m_Ctrl.btnFB.Clicked, AskForFairPrice);
        // Accepts only the answer whose request had the currency and the same tasks, in the same
        // order, as the latest press. Otherwise the fair price of an earlier choice could appear
        // beside the new bid. The amount offered is not part of the request and so isn't compared.
        Now.Answer<RoleTaskWTask_GetFairPrice.request, RoleTaskWTask_GetFairPrice.response>(
            asked => asked.currency == (long)_pressed.Bid.Kind && asked.taskIds.OrEmpty().SequenceEqual(_pressed.Tasks),
            answer => AskToPublish(answer.price));
        Now.Answer<RoleTaskWTask_UploadWTRoleTaskToMarket.response>(_ => _rows.Follow(() => Offered(_kind)));
        _price.Begin();
        Now.Keeps(nameof(UINewFaBuXuanShangRWScreen), () => _price.Begun, _price.GoOn);
    }

    public void SetWtaskMarketSet(WtaskMarketSetDefine kind)
    {
        _kind = kind;
        _rows.Forget();
        _rows.Follow(() => Offered(kind));
    }

    /// <summary>
    /// Gives at most one task for each group. A group that the role holds gives its current task,
    /// unless isMarketingIndex is above 1; a group not held gives its first task, if it is
    /// unfinished and may be accepted. For group 12 that is 1200007 when this step is held,
    /// otherwise 1200001.
    /// </summary>
    private IEnumerable<long> Offered(WtaskMarketSetDefine kind)
    {
        var role = Shown;
        // A role without any taskInfos is offered nothing, not even first tasks. Distinct keeps a
        // group that is configured twice from giving two rows with the same key.
        foreach (var group in role.taskInfos.Count > 0 ? kind.taskList.Distinct() : [])
        {
            var first = (long)group * StepsOfGroup + 1;
            if (role.taskInfos.Values.FirstOrDefault(task => task.taskId / StepsOfGroup == group) is { } held)
            {
                if (held.isMarketingIndex <= 1)
                    yield return held.taskId;
            }
            else if (!role.roleAttr.finishTasks.OrEmpty().Contains(group) && Singleton<TaskLogic>.Instance.CheckTaskAcceptCondition(first))
            {
                yield return first;
            }
        }
    }

    /// <summary>Whoever offers too little for it hears it before he pays.</summary>
    private void AskForFairPrice()
    {
        // The ticks are copied into a new list, so later ticking changes neither the comparison
        // with the answer nor what is sent.
        _pressed = ([.. _rows.Chosen], _price.Bid);
        if (_pressed.Tasks.Count > 0)
            ClientSendProtocolMsg.SendGetFairPrice(_pressed.Tasks, _price.Kind, ShownRid);
        else
            Tip(TextId.ChooseTaskFirst);
    }

    private void AskToPublish(long fair)
    {
        // Taken into locals because another press replaces _pressed while the question is still
        // open. What is sent is thus what the question named.
        var (tasks, bid) = _pressed;
        Ask(Text(TextId.AskToPostErrands, bid.Money(bid.Price)) + bid.Remarks(tasks.Count, fair), () => bid.IsCovered(tasks.Count), () =>
        {
            tasks.ForEach(task =>
                ClientSendProtocolMsg.SendUploadWTRoleTaskToMarket(task, bid.Price, (long)bid.Kind, FinishTime, bid.Rid));
            // Sent once for the whole batch, right after the requests and without waiting for
            // their answers.
            EventManager.OnFuBuRW.BroadcastMessage(bid.Price, (int)bid.Kind);
        });
    }
}

public class UINewFaBuXuanShangRWItemCtrl : UISubCtrlBase { public Image imgSelect, imgZuZhi; public Label txtName; public ButtonBase btn; }

public class UINewFaBuXuanShangRWItemScreen : Cell<UINewFaBuXuanShangRWItemCtrl, long>
{
    protected override void Fill()
    {
        var group = Singleton<TaskLogic>.Instance.GetTaskGroup(Row);
        m_Ctrl.imgZuZhi.Sprite =
            UITool.FromAtlas("uispr_entrust", Singleton<TaskLogic>.Instance.IsMainTask(group) ? "img_renwu-zhu" : "img_renwu-zhixian");
        // The row may hold a later step, but its name comes from the first configured task of the
        // group. If there is none, the label is left alone.
        if (Common.m_Configs.Task.Find(task => task.group == group) is { } first)
            m_Ctrl.txtName.Text = DataManager.Instance.GetTaskName(first.ID);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);
}
