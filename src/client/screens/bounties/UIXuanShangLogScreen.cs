/*
 * Shows the records of bounties that the player has published or taken, on two tabs with a shared
 * list. Look requests the records of the current tab, Take stores the answer in wtaskMarkets, and
 * SetPage cuts the visible part out of it. The paging thus happens here and turning a page needs
 * no request. Each row gets its stage as a number from DataManager and picks colour, wording and
 * sum by it, with separate tables for published and taken bounties.
 */
namespace Client;

/// <summary>One tab for what the player has published, one for what the player has taken.</summary>
public abstract class OwnBountiesCtrl : UISubCtrlBase
{
    public ToggleBase tog1, tog2;
    public List<Node> txts = [];
    public ReuseLayout reuseLayout;
    public ButtonBase btnLeft, btnRight;
    public Label txtPage;
    public ButtonBase btnFabu;

    /// <summary>
    /// The first node is the header for published bounties and the second the one for taken ones,
    /// so txts needs both.
    /// </summary>
    internal void ShowHeader(bool isTaken)
    {
        txts[0].SetActiveEx(!isTaken);
        txts[1].SetActiveEx(isTaken);
    }
}

public class UIXuanShangLogCtrl : OwnBountiesCtrl;

/// <summary>What became of the bounties that the player has published and taken.</summary>
public class UIXuanShangLogScreen : Page<UIXuanShangLogCtrl>
{
    private const int Published = 1, Taken = 2, pageCount = 5;

    private PageTurner _page;
    private Rows<(WtaskMarketInfo Record, bool IsTaken)> _rows;
    private List<WtaskMarketInfo> wtaskMarkets = [];
    /// <summary>
    /// The tab that is shown, as Published or Taken. It decides which request is sent, which answer
    /// is accepted and how the rows are read.
    /// </summary>
    private int type;

    protected override void Open()
    {
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIXuanShangLogItemScreen), key: row => row.Record);
        _page = new(Now, m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.txtPage, pageCount, SetPage);
        Now.Answer<NewRoleWTask_GetMyHelpWtaskUpRecord.response>(answer => Take(Published, answer.list));
        Now.Answer<NewRoleWTask_GetMyHelpWtaskDoRecord.response>(answer => Take(Taken, answer.list));
        Now.Answer<NewRoleWTask_UploadWtaskMarket.response>(_ => Look());
        Now.LookAgain(m_Ctrl, Look);
        Now.WhenOn(m_Ctrl.tog1.Changed, () => SetMode(Published));
        Now.WhenOn(m_Ctrl.tog2.Changed, () => SetMode(Taken));
        m_Ctrl.tog1.NewIsOn = true;
    }

    private void SetMode(int mode)
    {
        // Set first, because Look and SetPage both read it.
        type = mode;
        _page.Begin();
        m_Ctrl.ShowHeader(mode == Taken);
        Look();
    }

    /// <summary>Asks for the records again, and stays on their page.</summary>
    public void Look()
    {
        if (type == Published)
            ClientSendProtocolMsg.SendGetMyHelpWtaskUpRecord(ShownRid);
        else
            ClientSendProtocolMsg.SendGetMyHelpWtaskDoRecord(ShownRid);
    }

    private void Take(int mode, List<WtaskMarketInfo>? list)
    {
        // Drops an answer for the tab that the player has left. If he goes from published to taken
        // before the first answer arrives, mode 1 meets type 2; without this check the published
        // records would be read with the stages of taken ones.
        if (mode != type)
            return;
        wtaskMarkets = list.OrEmpty();
        SetPage();
    }

    /// <summary>
    /// The tab is stored in each row, since a record alone doesn't tell the cell which of the two
    /// tables to use.
    /// </summary>
    private void SetPage() => _rows.Show([.. _page.Of(wtaskMarkets).Select(record => (record, type == Taken))]);
}

public class UIXuanShangLogItemCtrl : UISubCtrlBase { public BountyNeedsCtrl needs; public Label txtBC, txtBZJ, txtSJ, txtZT, txtAll; }

public class UIXuanShangLogItemScreen : Cell<UIXuanShangLogItemCtrl, (WtaskMarketInfo Record, bool IsTaken)>
{
    protected override void Fill()
    {
        var (record, isTaken) = Row;
        m_Ctrl.needs.Use<BountyNeedsScreen>().Show(record.needList, isDone: true);
        m_Ctrl.txtBC.Text = BountyNeed.Money(record.rewardCurrency, record.taxReward);
        m_Ctrl.txtBZJ.Text = BountyNeed.Money(record.MarginCurrecy, record.MarginValue);
        m_Ctrl.txtSJ.Text = TimeUtil.ConvertUnixTimeToString(record.ddDate);
        // The colour is given without its #, which is added when the tag is put together.
        var (colour, stage) = isTaken ? StageOfTaken(record) : StageOfPublished(record);
        m_Ctrl.txtZT.Text = $"<color=#{colour}>{Text(stage)}</color>";
        m_Ctrl.txtAll.Text = isTaken ? SumOfTaken(record) : SumOfPublished(record);
    }

    /// <summary>
    /// Any stage other than 1 to 6 counts as posted and waiting.
    /// </summary>
    private static (string Colour, TextId Text) StageOfPublished(WtaskMarketInfo record) =>
        DataManager.Instance.GetMyUpRecordStage(record) switch
        {
            1 => ("0AF000", TextId.BountyDone),
            2 => ("FF0000", TextId.BountyCancelled),
            3 => ("FFFFFF", TextId.TimeIsUp),
            4 => ("FF0000", TextId.BountyExpired),
            5 => ("00FCFF", TextId.BountyOfferOver),
            6 => ("FFDA0B", TextId.BountyRunning),
            _ => ("DDBA00", TextId.BountyPosted),
        };

    /// <summary>
    /// The numbers don't mean the same as for published bounties: 4 is a bounty that ran out of
    /// time here, but an expired one there. Any stage other than 1 to 4 counts as running.
    /// </summary>
    private static (string Colour, TextId Text) StageOfTaken(WtaskMarketInfo record) =>
        DataManager.Instance.GetMyDoRecordStage(record) switch
        {
            1 => ("0AF000", TextId.BountyDone),
            2 => ("FF0000", TextId.BountyGivenUp),
            3 => ("FFFFFF", TextId.TimeIsUp),
            4 => ("FF0000", TextId.BountyTimedOut),
            _ => ("FFDA0B", TextId.BountyRunning),
        };

    /// <summary>
    /// A finished bounty shows what it cost, so a realPrice of 110 becomes -110. In stage 3 the
    /// sign depends on lastGetPrice: 20 gets a plus, while -5 gets nothing in front because the
    /// number brings its own minus. Other stages have no sum.
    /// </summary>
    private static string SumOfPublished(WtaskMarketInfo record) => DataManager.Instance.GetMyUpRecordStage(record) switch
    {
        1 => CurrecyToString(record.rewardCurrency, "-", record.realPrice),
        3 => CurrecyToString(record.rewardCurrency, record.lastGetPrice >= 0 ? "+" : "", record.lastGetPrice),
        _ => Text(TextId.NoBounty),
    };

    /// <summary>
    /// In stages 2 and 4 the player loses the deposit, so a MarginValue of 30 is shown as -30 in
    /// the currency of the deposit. Stage 3 handles its sign as for published bounties, and a
    /// running bounty has no sum yet.
    /// </summary>
    private static string SumOfTaken(WtaskMarketInfo record) => DataManager.Instance.GetMyDoRecordStage(record) switch
    {
        1 => CurrecyToString(record.rewardCurrency, "+", record.taxReward + record.MarginValue),
        2 or 4 => CurrecyToString(record.MarginCurrecy, "-", record.MarginValue),
        3 => CurrecyToString(record.rewardCurrency, record.lastGetPrice >= 0 ? "+" : "", record.lastGetPrice),
        _ => Text(TextId.NoBounty),
    };

    /// <summary>An amount with its sign behind the picture of the currency.</summary>
    public static string CurrecyToString(long currency, string sign, long number) =>
        StringUtil.CurrecyToString((ECurrecyType)currency, $"{sign}{number}") ?? "";
}
