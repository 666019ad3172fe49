/*
 * Lists the days on which the role traded pets or things, narrowed down to one month. A toggle
 * sets the kind and asks for its days; ShowMonths groups the answer by month for the drop-down,
 * whose choice calls ShowDays. Picking a day opens the record window for that kind and day. On
 * opening, pets are tried first, and an empty answer moves on to things.
 */
namespace Client;

public class UIBourseRecordCtrl : UISubCtrlBase
{
    public ToggleBase togPet, togItem;
    public ReuseLayout reuseLayout;
    public CommonDropDown dropDown;
}

/// <summary>On which days the role has traded, month by month.</summary>
public class UIBourseRecordScreen : Page<UIBourseRecordCtrl>
{
    private Rows<string> _days;
    private DateChoice<IGrouping<string, string>> _months;
    private int type;
    /// <summary>
    /// Set by the last AskDays and read when the answer comes: true keeps the chosen month where
    /// possible, false starts afresh.
    /// </summary>
    private bool _stays;

    /// <summary>Until a kind is chosen, things are shown to whoever has traded no pet.</summary>
    private bool _isUnchosen;

    protected override void Open()
    {
        _days = new(Now, m_Ctrl.reuseLayout, typeof(UIBourseRecordItemScreen), day => day);
        _days.Picked += (day, _) => GameUIManager.Instance.OpenUI<UIRecordScreen>(new UIRecordScreenParameter(type, day), isAsycLoad: true);
        _months = new(Now, m_Ctrl.dropDown, "BourseRecord", ShowDays);
        Now.Answer<Other_NewShopGetRecordDate.response>(ShowMonths);
        // Days are added while other pages are shown, or an earlier month.
        Now.Answer<Other_NewShopBuyGood.response>(_ => AskDays(stay: true));
        Now.Answer<Other_NewShopSendRedTip.request>(_ => AskDays(stay: true));
        Now.WhenOn(m_Ctrl.togPet.Changed, () => Choose(BourseGoods.Pets));
        Now.WhenOn(m_Ctrl.togItem.Changed, () => Choose(BourseGoods.Items));
        m_Ctrl.togPet.NewIsOn = true;
        // Has to follow the switch above, because Choose, which the switch sets off, clears it.
        _isUnchosen = true;
    }

    private void Choose(int kind)
    {
        type = kind;
        _isUnchosen = false;
        // Hidden until ShowDays runs, so days of the former kind are not seen under the new one.
        m_Ctrl.reuseLayout.SetActiveEx(false);
        AskDays(stay: false);
    }

    private void AskDays(bool stay)
    {
        _stays = stay;
        ClientSendProtocolMsg.SendNewShopGetRecordDate(type, ShownRid);
    }

    private void ShowMonths(Other_NewShopGetRecordDate.response answer)
    {
        var days = answer.type == type ? answer.dateList.OrEmpty() : [];
        // Switching the toggle runs Choose, which asks for things and clears _isUnchosen. An empty
        // answer for things therefore does not switch again.
        if (_isUnchosen && answer.type == type && days.Count == 0)
        {
            m_Ctrl.togItem.NewIsOn = true;
            return;
        }

        // Days of fewer than three parts are dropped. The rest are sorted by number and not as
        // text, so month 10 counts as later than month 9: parts 31, 4 and 9 give 310409. A part
        // that is no number counts as 0. Grouping keeps the order, so the newest month comes
        // first.
        _months.Offer(days.Select(day => (Day: day, Parts: day.Split('-'))).Where(day => day.Parts.Length >= 3)
            .OrderByDescending(day => day.Parts.Aggregate(0L, (sum, part) => sum * 100 + (int.TryParse(part, out var number) ? number : 0)))
            .GroupBy(day => $"{day.Parts[0]}-{day.Parts[1]}", day => day.Day), month => month.Key, _stays);
        // With no month to choose, the drop-down has nothing to show, so the list that Choose hid
        // is brought back here, empty.
        if (_months.Chosen == null && answer.type == type)
            ShowDays([]);
    }

    private void ShowDays(IEnumerable<string> month)
    {
        m_Ctrl.reuseLayout.SetActiveEx(true);
        _days.Forget();
        _days.Show([.. month]);
    }
}

public class UIBourseRecordItemCtrl : UISubCtrlBase { public Label txt; public ButtonBase btn; }

public class UIBourseRecordItemScreen : Cell<UIBourseRecordItemCtrl, string>
{
    protected override void Fill()
    {
        m_Ctrl.txt.Text = Row;
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }
}
