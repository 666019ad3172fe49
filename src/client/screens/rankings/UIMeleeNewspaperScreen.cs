/*
 * Shows the result of one melee, picked by date. Opening it, or the end of a melee, asks for the
 * list of dates; the date choice then calls Choose, which requests the paper of that date, and
 * Show draws the answer. Each fighter is kept with his place, which is both the row key and the
 * number shown.
 */
using Date = SprotoType.RandomPkRec_GetRandomPkNewspaperDateList.response.timesInfo;
using FightInfo = SprotoType.RandomPkRec_RandomPkPaper.response.roleFightInfo;

namespace Client;

public class UIMeleeNewspaperCtrl : UISubCtrlBase
{
    public RawImage raw;
    public Label txtName, txtNum;
    public ReuseLayout reuseLayout;
    public Node txtMe;
    public Label txtMeTop;
    public CommonDropDown dropdown;
}

/// <summary>How a melee went: its best fighter, and all the others behind.</summary>
public class UIMeleeNewspaperScreen : Page<UIMeleeNewspaperCtrl>
{
    private RankFigure _mvp;
    private Rows<(FightInfo Fighter, int Place)> _rows;
    private DateChoice<Date> _dates;

    protected override void Open()
    {
        _mvp = new(Now, "LuanDouMVP", m_Ctrl.raw, m_Ctrl.txtName);
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIMeleeNewspaperItemScreen), key: row => row.Place);
        _dates = new(Now, m_Ctrl.dropdown, "MeleeNews", Choose);
        Show(new());
        // A reader at the first date moves on to the newest when the list comes again; one who has
        // gone to another date stays there.
        Now.Answer<RandomPkRec_GetRandomPkNewspaperDateList.response>(answer =>
            _dates.OfferLatest(answer.timeList.OrEmpty(), date => date.beginDate, stay: !_dates.IsAtFirst));
        Now.Answer<RandomPkRec_RandomPkPaper.response>(Show);
        MeleeDoor.WhenOver(Now, AskForDates);
        AskForDates();

        void AskForDates() => ClientSendProtocolMsg.SendGetRandomPkNewspaperDateList(ShownRid);
    }

    /// <summary>
    /// Hides the old rows while the new paper is on its way; Show brings the list back.
    /// </summary>
    private void Choose(Date date)
    {
        m_Ctrl.reuseLayout.SetActiveEx(false);
        ClientSendProtocolMsg.SendRandomPkPaper(date.beginDate, ShownRid);
    }

    /// <summary>A paper without a best fighter is an empty one.</summary>
    private void Show(RandomPkRec_RandomPkPaper.response paper)
    {
        // An image id below 1 counts as no best fighter, and then the fighters in the paper are
        // left out as well.
        var mvp = paper.mvpInfo is { mvpImageId: >= 1 } best ? best : null;
        _mvp.Show(mvp?.mvpImageId ?? 0, mvp?.mvpRideImageId ?? 0, mvp?.mvpName);
        m_Ctrl.txtNum.Text = mvp == null ? "" : $"{mvp.mvpWinNum}";
        List<(FightInfo Fighter, int Place)> rows =
            mvp == null ? [] : [.. paper.roleFightInfoList.OrEmpty().Select((fighter, i) => (fighter, i + 1))];
        m_Ctrl.reuseLayout.SetActiveEx(true);
        _rows.Show(rows);
        // Find gives the default tuple when the role did not fight. Its Place is 0, while real
        // places start at 1, so Place tells whether he was found.
        var me = rows.Find(row => row.Fighter.rid == ShownRid);
        m_Ctrl.txtMe.SetActiveEx(me.Place > 0);
        if (me.Place > 0)
            m_Ctrl.txtMeTop.Text = $"{StringUtil.TypedName(me.Fighter.roleName)}   {me.Place}";
    }
}

public class UIMeleeNewspaperItemCtrl : UISubCtrlBase { public List<Label> texts = []; }

public class UIMeleeNewspaperItemScreen : Cell<UIMeleeNewspaperItemCtrl, (FightInfo Fighter, int Place)>
{
    protected override void Fill()
    {
        var (fighter, place) = Row;
        // Pairs labels with values by position, so the order of texts in the layout must match.
        // Label 1 is the name, which is also tied to the role below.
        foreach (var (text, value) in m_Ctrl.texts.Zip([$"{place}", StringUtil.TypedName(fighter.roleName),
            StringUtil.TypedName(fighter.roleGuildName), $"{fighter.roleWinNum}", $"{fighter.damage}"]))
            text.Text = value;
        Now.TellsOfRole(m_Ctrl.texts[1], fighter.rid);
    }
}
