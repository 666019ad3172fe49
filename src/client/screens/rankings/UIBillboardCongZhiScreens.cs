/*
 * Ranks those who have paid the most, period by period. The page asks for the periods, picks the
 * newest once, and a picked period clears the ranking and requests its own. The answer is split by
 * position: the first three go to the podium figures, the rest to a list. The cells take the text
 * of a period and the amount from static helpers of the page.
 */
using Period = SprotoType.RechargeRankProtocl_GetRankDateList.response.RankDateInfo;
using Payer = SprotoType.RechargeRankProtocl_GetRechargeRankInfo.response.rechargeRankInfo;

namespace Client;

public class UIBillboardCongZhiDownCtrl : UISubCtrlBase
{
    public Label txtTilel;
    public ReuseLayout reuseTime;
    public RawImage img1, img2, img3;
    public Label txt1, txt2, txt3;
    public ReuseLayout reuseTop;
}

public class UIBillboardCongZhiRightCtrl : UISubCtrlBase { public Label txtTips; }

/// <summary>Who has topped up the most in each period: three on a podium, the others in a list.</summary>
public class UIBillboardCongZhiDownScreen : Page<UIBillboardCongZhiDownCtrl>
{
    private RankFigure[] _podium;
    private Rows<Period> _periods;
    private Rows<(Payer Payer, int Place)> _others;

    protected override void Open()
    {
        m_Ctrl.txtTilel.Text = "";
        // Each figure has a key of its own, since RankFigure shows and hides its role by that key.
        _podium = [new(Now, "Top1", m_Ctrl.img1, m_Ctrl.txt1), new(Now, "Top2", m_Ctrl.img2, m_Ctrl.txt2),
            new(Now, "Top3", m_Ctrl.img3, m_Ctrl.txt3)];
        // The end of a period identifies it, both as the key of its row and in the request for its
        // ranking.
        _periods = new(Now, m_Ctrl.reuseTime, typeof(UIBillboardCongZhiDownItemScreen), key: period => period.overDate);
        _periods.Picked += (period, _) => OnGetRankTime(period);
        _others = new(Now, m_Ctrl.reuseTop, typeof(UIBillboardCongZhiDownTopScreen), key: row => row.Place);
        Now.Answer<RechargeRankProtocl_GetRankDateList.response>(answer =>
        {
            // Must be read before Show fills the list. The newest period is picked at the first
            // answer that has any; an empty answer leaves the count at 0, so the next one still
            // counts as the first. Later answers, such as those after a new day, keep the choice.
            var isFirst = _periods.All.Count == 0;
            _periods.Show([.. answer.list.OrEmpty().OrderByDescending(period => period.beginDate)], stay: true);
            if (isFirst && _periods.All.Count > 0)
                _periods.PickFirst();
        });
        Now.Answer<RechargeRankProtocl_GetRechargeRankInfo.response>(answer => Show(answer.list.OrEmpty()));
        Now.OnNewDay(AskForPeriods);
        AskForPeriods();

        void AskForPeriods() => ClientSendProtocolMsg.SendGetRankDateList(ShownRid);
    }

    /// <summary>
    /// The dashes inside each date become slashes, so that the one dash left separates begin from
    /// end: days written 1-2-3 and 1-2-9 give 1/2/3-1/2/9.
    /// </summary>
    internal static string NameOf(Period period) =>
        string.Join('-', new[] { period.beginDate, period.overDate }
            .Select(day => TimeUtil.ConvertUnixTimeToString(day, noHour: true).Replace('-', '/')));

    /// <summary>Only those who look after the game see how much it was.</summary>
    internal static string AmountOf(Payer payer) =>
        Role.account is { Length: > 0 } account && Common.m_Configs.GetConfig().gmCdkey.Contains(account)
            ? $"({payer.price})" : "";

    private void OnGetRankTime(Period period)
    {
        m_Ctrl.txtTilel.Text = Text(TextId.PaymentRanking, NameOf(period));
        // Empties the podium and the list at once, so the payers of the former period do not stand
        // under the new title while the answer is on its way.
        Show([]);
        ClientSendProtocolMsg.SendGetRankDateList(period.overDate, ShownRid);
    }

    /// <summary>
    /// Relies on the order of the answer: the position in the list is the place.
    /// </summary>
    private void Show(List<Payer> payers)
    {
        foreach (var (i, place) in _podium.Index())
        {
            // With two payers the third position yields null, and that place is cleared instead of
            // keeping whoever stood there.
            if (payers.ElementAtOrDefault(i) is { } payer)
                place.Show(payer.imageId, payer.ridePetImage, payer.name, AmountOf(payer), payer.rid);
            else
                place.Show(0, 0, "");
        }

        // Places are given before the podium is skipped, so of five payers the list shows the last
        // two as 4 and 5.
        _others.Show([.. payers.Select((payer, i) => (payer, i + 1)).Skip(_podium.Length)]);
    }
}

public class UIBillboardCongZhiDownItemCtrl : UISubCtrlBase { public Image imgSelect; public Label txtTime; public ButtonBase btn; }

public class UIBillboardCongZhiDownItemScreen : Cell<UIBillboardCongZhiDownItemCtrl, Period>
{
    protected override void Fill()
    {
        m_Ctrl.txtTime.Text = UIBillboardCongZhiDownScreen.NameOf(Row);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnGetRankTime.BroadcastMessage(Row);
}

public class UIBillboardCongZhiDownTopCtrl : UISubCtrlBase { public Label txtTop, txtName; }

public class UIBillboardCongZhiDownTopScreen : Cell<UIBillboardCongZhiDownTopCtrl, (Payer Payer, int Place)>
{
    protected override void Fill()
    {
        (m_Ctrl.txtTop.Text, m_Ctrl.txtName.Text) = ($"{Row.Place}",
            StringUtil.TypedName(Row.Payer.name) + UIBillboardCongZhiDownScreen.AmountOf(Row.Payer));
        Now.TellsOfRole(m_Ctrl.txtName, Row.Payer.rid);
    }
}
