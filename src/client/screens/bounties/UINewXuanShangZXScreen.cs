/*
 * Shows the market for tasks of stories, one page of offers at a time. FSXieYi is the single way
 * to ask for them: the window around it calls it with a kind, while page turns, refreshes and
 * answers to a finished task call it with the modeId stored last. The answer fills the rows and
 * gives the PageTurner its count.
 */
namespace Client;

public class UINewXuanShangZXCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public ButtonBase btnLeft, btnRight;
    public Label txtPage;
    public ButtonBase btnFaBu;
}

/// <summary>Tasks that players offer to whoever has done them already.</summary>
public class UINewXuanShangZXScreen : Page<UINewXuanShangZXCtrl>
{
    private const int countPage = 8, AllCurrencies = 0, NewestFirst = 4;

    private PageTurner _page;
    private Rows<roleTaskMarketInfo> _rows;
    /// <summary>
    /// The kind asked for last; 0 until FSXieYi has run for the first time.
    /// </summary>
    private long modeId;

    protected override void Open()
    {
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UINewXuanShangZXItemScreen), key: quest => quest.uniqueIndex);
        _page = new(Now, m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.txtPage, countPage, () => FSXieYi(modeId));
        Now.Opens<UINewFaBuXuanShangScreen>(m_Ctrl.btnFaBu, () => new UINewFaBuXuanShangScreenParameter(modeId));
        Now.Answer<RoleTaskWTask_GetTaskFromMarket.response>(answer =>
        {
            _rows.Show(answer.list.OrEmpty(), stay: true);
            _page.Count(answer.allIndex);
        });
        Now.Answer<RoleTaskWTask_finishWTRoleTaskToMarket.response>(_ => FSXieYi(modeId));
        // A refusal asks again just as a success does, since the offer may be gone from the market
        // in either case.
        Now.Refused<RoleTaskWTask_finishWTRoleTaskToMarket.response>(_ => FSXieYi(modeId));
        Now.LookAgain(m_Ctrl, () => FSXieYi(modeId));
    }

    public void FSXieYi(long kind)
    {
        // Another kind starts from its first page, and the rows of the old one go at once instead
        // of staying until the answer comes. This has to precede the request, which reads First
        // and Last. The same kind keeps page and rows.
        if (kind != modeId)
        {
            _page.Begin();
            _rows.Show([]);
        }

        modeId = kind;
        ClientSendProtocolMsg.SendGetTaskFromMarket(_page.First, _page.Last, AllCurrencies, NewestFirst, kind, ShownRid);
    }
}

public class UINewXuanShangZXItemCtrl : UISubCtrlBase { public ButtonBase btn; public Label txtName, txtBC; }

public class UINewXuanShangZXItemScreen : Cell<UINewXuanShangZXItemCtrl, roleTaskMarketInfo>
{
    protected override void Fill()
    {
        m_Ctrl.txtName.Text = DataManager.Instance.GetTaskName(Row.taskId);
        m_Ctrl.txtBC.Text = BountyNeed.Money(Row.rewardCurrency, Row.taxReward);
        Now.Opens<UIXuanShangTjScreen>(m_Ctrl.btn, () => new UIXuanShangTjScreenParameter(Row));
    }
}
