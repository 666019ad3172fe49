/*
 * Shows the bounties on the market page by page, filtered by currency and sorted by reward or
 * time. The toggles and sort buttons only change fields; FSXieYi turns these into one request and
 * sets the arrows to match. Filtering and sorting are left to the server, whose answer goes into
 * the rows as it comes. Publishing a bounty, accepting one or being refused one asks for the
 * current page again.
 */
namespace Client;

public class UIXuanShangGuangChangCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public List<ToggleBase> togs = [];
    public ButtonBase btnLeft, btnRight;
    public Label txtPage;
    public ButtonBase btnFaBu, btnBC;
    public List<Image> imgBC = [];
    public ButtonBase btnSX;
    public List<Image> imgSX = [];
}

/// <summary>The bounties of all players, to be taken.</summary>
public class UIXuanShangGuangChangScreen : Page<UIXuanShangGuangChangCtrl>
{
    private const int countPage = 5;

    /// <summary>Behind the toggles: all, then one currency each.</summary>
    private static readonly ECurrecyType[] s_filters =
        [0, ECurrecyType.Diamond, ECurrecyType.Stone, ECurrecyType.OnLine, ECurrecyType.Medal];

    private PageTurner _page;
    private Rows<WtaskMarketInfo> _rows;
    private ECurrecyType type;
    /// <summary>
    /// btnBC and btnSX hold the direction of each order, and _isByReward tells which order applies.
    /// Each direction is kept while the other order is in use.
    /// </summary>
    private bool btnBC, btnSX, _isByReward;

    protected override void Open()
    {
        _page = new(Now, m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.txtPage, countPage, FSXieYi);
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIXuanShangGuangChangItemScreen), key: bounty => bounty.uniqueIndex);
        Now.Answer<NewRoleWTask_GetWtaskMarketInfo.response>(answer =>
        {
            _rows.Show(answer.wtaskMarketInfo.OrEmpty(), stay: true);
            _page.Count(answer.allIndex);
        });
        Now.Answer<NewRoleWTask_UploadWtaskMarket.response>(_ => FSXieYi());
        Now.Answer<NewRoleWTask_GetWtaskMarket.response>(_ =>
        {
            Tip(TextId.BountyAccepted);
            FSXieYi();
        });
        // A refused acceptance hints that the row is out of date, so the page is fetched again.
        Now.Refused<NewRoleWTask_GetWtaskMarket.response>(_ => FSXieYi());
        Now.LookAgain(m_Ctrl, FSXieYi);
        Now.On(m_Ctrl.btnBC.Clicked, SortByReward);
        Now.On(m_Ctrl.btnSX.Clicked, SortByTime);
        foreach (var (i, tog) in m_Ctrl.togs.Index())
            Now.WhenOn(tog.Changed, () => SetMode(i));

        // Comes after the handlers are in place, because SetMode needs both _page and _rows.
        m_Ctrl.togs[0].NewIsOn = true;
    }

    public void SetMode(int filter)
    {
        // A page number of the old filter means nothing for the new one, so the paging restarts
        // before the request reads it.
        _page.Begin();
        _rows.Show([]);
        // The place of the toggle is the place in s_filters. One beyond its end gives 0, which
        // stands for all currencies.
        type = s_filters.ElementAtOrDefault(filter);
        FSXieYi();
    }

    /// <summary>Asks for the page again.</summary>
    public void FSXieYi()
    {
        var hasRewardOrder = type != 0;                                    // amounts of different currencies can't be compared
        // Orders 1 and 2 are by reward, 3 and 4 by time. At first all flags are false, which gives
        // 4; a press on btnSX gives 3. With a currency chosen, the first press on btnBC gives 1
        // and the next one 2. Going back to all currencies falls back to 3 or 4, though
        // _isByReward stays set.
        ClientSendProtocolMsg.SendGetWtaskMarketInfo(_page.First, _page.Last, (long)type,
            _isByReward && hasRewardOrder ? btnBC ? 1 : 2 : btnSX ? 3 : 4, ShownRid);
        Mark(m_Ctrl.imgBC, hasRewardOrder, btnBC);
        Mark(m_Ctrl.imgSX, true, btnSX);
    }

    private void SortByReward()
    {
        // Returns before any flag changes, so the present order stays in force.
        if (type == 0)
        {
            Tip(TextId.ChooseCurrencyToSort);
            return;
        }

        (_isByReward, btnBC) = (true, !btnBC);
        Now.Asks(FSXieYi);
    }

    private void SortByTime()
    {
        (_isByReward, btnSX) = (false, !btnSX);
        Now.Asks(FSXieYi);
    }

    /// <summary>
    /// Needs two images in the list, of which one is lit, or none if the order isn't available.
    /// </summary>
    private static void Mark(List<Image> marks, bool isShown, bool isFirst)
    {
        marks[0].SetActiveEx(isShown && isFirst);
        marks[1].SetActiveEx(isShown && !isFirst);
    }
}

public class UIXuanShangGuangChangItemCtrl : UISubCtrlBase
{
    public BountyNeedsCtrl needs;
    public Label txtHuoBi, txtbZj, txtSj;
    public ButtonBase btn;
}

public class UIXuanShangGuangChangItemScreen : Cell<UIXuanShangGuangChangItemCtrl, WtaskMarketInfo>
{
    protected override void Fill()
    {
        Now.Opens<UIJieShouWeiTuoScreen>(m_Ctrl.btn, () => new UIJieShouWeiTuoScreenParameter(Row));
        m_Ctrl.needs.Use<BountyNeedsScreen>().Show(Row.needList);
        m_Ctrl.txtHuoBi.Text = BountyNeed.Money(Row.rewardCurrency, Row.taxReward);
        // The deposit has a currency of its own, which may differ from that of the reward.
        m_Ctrl.txtbZj.Text = BountyNeed.Money(Row.MarginCurrecy, Row.MarginValue);
        m_Ctrl.txtSj.Text = StringUtil.SetTime(Row.finishTime);
    }
}
