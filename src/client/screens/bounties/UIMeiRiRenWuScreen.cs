/*
 * Shows the tasks of the day one to a page, and lets the player hand in what a task needs or leave
 * it to others. Ask sends the request, and its answer goes to OnGetTaskInfo, which replaces
 * wtLists, may choose the page and then calls GetPage to draw it. GetPage is also the callback of
 * the PageTurner and works only on the list already held, so turning a page sends no request. Task
 * ties the two together, as it reads the entry of wtLists that stands at the number of the page.
 */
namespace Client;

public class UIMeiRiRenWuCtrl : UICtrlBase
{
    public UIMeiRiRenWuLeftCtrl wuLeftCtrl;
    public UIMeiRiRenWuRightCtrl wuRightCtrl;
}

public class UIMeiRiRenWuLeftCtrl : UISubCtrlBase
{
    public Label txtTitlle, txtBring, txtNone;
    public BountyNeedsCtrl needs;
    public ButtonBase btnLeft, btnRight;
    public Label txtPage;
}

public class UIMeiRiRenWuRightCtrl : UISubCtrlBase
{
    public Label txtJDu;
    public UICommonItemCtrl itemCtrl;
    public Label txtJli;
    public ButtonBase btnTJ, btnXuanShang;
    public Node txtXuanshang;
    public ButtonBase btnChakanXS;
    public Image imgWC;
    public Label txtTomorrow;
}

/// <summary>The tasks of the day, one on each page. What the player can't do may be left to others.</summary>
public class UIMeiRiRenWuScreen() : Screen<UIMeiRiRenWuCtrl>(UIConst.UIMeiRiRenWu, "uispr_entrust")
{
    /// <summary>
    /// Row is the ID under which ShowReward looks up the activity, and ShowsOwn is passed on to the
    /// window that btnChakanXS opens.
    /// </summary>
    private const int Row = 3, ShowsOwn = 1;

    private PageTurner _page;
    private Dictionary<long, newWtTaskInfo> wtLists = [];
    /// <summary>
    /// While true, the next answer may move to the first open task. Opening the window and a
    /// successful hand-in set it; other requests leave the player on the current page.
    /// </summary>
    private bool first;

    /// <summary>
    /// Null while there are no tasks or when the page lies past the last one, so callers have to
    /// check it.
    /// </summary>
    private newWtTaskInfo? Task => wtLists.Values.ElementAtOrDefault(_page.Page);

    protected override void Open()
    {
        var (left, right) = (m_Ctrl.wuLeftCtrl, m_Ctrl.wuRightCtrl);
        (first, wtLists) = (true, []);
        _page = new(Now, left.btnLeft, left.btnRight, left.txtPage, 1, GetPage);
        Now.Answer<NewRoleWTask_GetTaskInfo.response>(answer => OnGetTaskInfo(answer.wtList.OrEmpty()));
        Now.Answer<NewRoleWTask_UploadWTask.response>(_ =>
        {
            first = true;
            Ask();
        });
        Now.OnNewDay(Ask);
        Now.LookAgain(m_Ctrl, Ask);
        Now.LookOnceTold(Ask);
        // There the player may have taken a task back.
        Now.On(EventManager.OnCloseUI, closed =>
        {
            if (closed is UIXuanShangScreen)
                Ask();
        });
        Now.On(right.btnTJ.Clicked, () =>
        {
            // The task is held in a local that the callback captures, so the pet is sent for the
            // task that was pressed even if the page has changed meanwhile.
            if (Task is { } task)
                BountyNeed.HandIn(Shown, task.needList, pet => ClientSendProtocolMsg.SendUploadWTask(task.uniqueIndex, pet, ShownRid));
        });
        Now.Opens<UIFaBuXuanShangScreen>(right.btnXuanShang,
            () => new UIFaBuXuanShangScreenParameter(wtLists) { Task = Task?.uniqueIndex ?? 0 });
        Now.Opens<UIXuanShangScreen>(right.btnChakanXS, () => new UIXuanShangScreenParameter(ShowsOwn));
        ShowReward();
        Now.OnOwned(ShowReward);                                           // it grows with the level
        GetPage();
        Ask();
    }

    private void Ask() => ClientSendProtocolMsg.SendGetTaskInfo(ShownRid);

    private void ShowReward()
    {
        // Needs at least three rewards, of which the second is the thing and the third the money.
        // With fewer, the item and the label stay as they are.
        if (Common.m_Configs.GetActivityByID(Row)?.reward is not [_, var thing, var money, ..])
            return;
        m_Ctrl.wuRightCtrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(thing.extraItemId, thing.extraItemNum, -1);
        m_Ctrl.wuRightCtrl.txtJli.Text = Text(TextId.Reward, BountyNeed.Money((long)money.currencyType,
            money.PaidAt(Shown.roleAttr.level)));
    }

    private void OnGetTaskInfo(Dictionary<long, newWtTaskInfo> tasks)
    {
        wtLists = tasks;
        // What is left to others has to wait for them.
        var open = tasks.Values.Index().Where(task => !task.Item.isDone).OrderBy(task => task.Item.isMarketing).ToList();
        // False sorts before true, so an open task comes before one on the market. With task 0
        // done, 1 on the market and 2 open, the order is 2, 1 and page 2 opens.
        if (first && open.Count > 0)
            _page.Open(open[0].Index);
        first = false;
        // Whoever is made in the place of a role that had the day's tasks gets none before tomorrow.
        m_Ctrl.wuLeftCtrl.txtNone.SetActiveEx(tasks.Count == 0);
        // The count is checked because All is true for an empty list, which has txtNone instead.
        m_Ctrl.wuRightCtrl.txtTomorrow.SetActiveEx(tasks.Count > 0 && tasks.Values.All(task => task.isDone));
        m_Ctrl.wuRightCtrl.txtJDu.Text = $"{tasks.Values.Count(task => task.isDone)}/{tasks.Count}";
        // The tasks may have changed although the page has not, so it is drawn in any case.
        GetPage();
    }

    /// <summary>The task of the page with what may be done about it.</summary>
    private void GetPage()
    {
        if (wtLists.Count > 0)
            _page.Count(wtLists.Count);
        var (left, right, task) = (m_Ctrl.wuLeftCtrl, m_Ctrl.wuRightCtrl, Task);
        left.txtTitlle.Text = task == null ? "" : Text(TextId.BountyNumber, StringUtil.NumberToChinese(_page.Page + 1));
        left.txtBring.SetActiveEx(task is { isDone: false });
        left.needs.Use<BountyNeedsScreen>().Show(task?.needList, task?.isDone == true);
        right.btnTJ.Node.Subject = task?.uniqueIndex;
        // An open task shows both buttons, one on the market shows the note and btnChakanXS, a
        // done one shows only imgWC, and a missing one shows none of them.
        right.btnTJ.SetActiveEx(task is { isDone: false, isMarketing: false });
        right.btnXuanShang.SetActiveEx(task is { isDone: false, isMarketing: false });
        right.imgWC.SetActiveEx(task is { isDone: true });
        right.txtXuanshang.SetActiveEx(task is { isDone: false, isMarketing: true });
        right.btnChakanXS.SetActiveEx(task is { isDone: false, isMarketing: true });
        EventManager.OnXuanShang.BroadcastMessage(_page.Page);
    }
}
