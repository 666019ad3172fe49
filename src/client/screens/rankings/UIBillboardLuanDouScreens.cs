/*
 * Shows the best fighters of past melees: a list with a choice of dates on one page, the winner on
 * the other. The list page asks for the dates, and a chosen date requests its ranking. Both pages
 * handle that same answer, so the winner's page sends no request and follows the choice made
 * beside it. RankFigure, which draws one role with a name and opens its card, also serves other
 * rankings.
 */
using MvpInfo = SprotoType.NewRank_GetRandPkMvpRankInfo.response.getRandPkMvpRankInfo;

namespace Client;

public class UIBillboardLuanDouDownCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public Label txtStart, txtEnd;
    public CommonDropDown dropDown;
    public Node txtMe;
    public Label txtTop;
}

/// <summary>The best of each melee that has been.</summary>
public class UIBillboardLuanDouDownScreen : Page<UIBillboardLuanDouDownCtrl>
{
    /// <summary>
    /// Time is the server's text, sent back unchanged to ask for the ranking; Place counts from 1
    /// in the order of the answer and is used for the label.
    /// </summary>
    private DateChoice<(string Time, int Place)> _melees;
    private RankTable<MvpInfo> _table;

    protected override void Open()
    {
        _table = new(Now, m_Ctrl.reuseLayout, m_Ctrl.txtMe, m_Ctrl.txtTop,
            (cell, row, place) =>
            {
                cell.UpdateItem(place, StringUtil.TypedName(row.name), $"{row.mvpTimes}", $"{row.allDamge}", "", "", "");
                cell.LeadsTo(row.rid);
            });
        _melees = new(Now, m_Ctrl.dropDown, "LuandouTop", melee => Choose(melee.Time));
        Now.Answer<NewRank_GetRandPkMvpRankDateInfo.response>(answer =>
            _melees.Offer(answer.dateList.OrEmpty().Select((time, i) => (time, i + 1)),
                melee => Text(TextId.RecentMelee, StringUtil.NumberToChinese(melee.Place)), stay: true));
        Now.Answer<NewRank_GetRandPkMvpRankInfo.response>(answer => _table.Show(answer.rankList.OrEmpty(), row => (row.rid, row.name)));
        // A melee that has ended may add a date, so the dates are loaded again.
        MeleeDoor.WhenOver(Now, AskForDates);
        AskForDates();

        void AskForDates() => ClientSendProtocolMsg.SendGetRandPkMvpRankDateInfo(ShownRid);
    }

    /// <summary>A date is the begin and the end of the melee, joined by a line.</summary>
    private void Choose(string date)
    {
        // The old rows disappear first, so they are not seen below the times of another melee.
        _table.Hide();
        ClientSendProtocolMsg.SendGetRandPkMvpRankInfo(date, ShownRid);
        // A date of 100-200 puts time 100 in the start label and 200 in the end label. Zip stops
        // at the shorter side, so a date without a dash would leave the end label as it was.
        foreach (var (label, time) in new[] { m_Ctrl.txtStart, m_Ctrl.txtEnd }.Zip(date.Split('-')))
            label.Text = TimeUtil.ConvertUnixTimeToString(StringUtil.ToNumeric(time));
    }
}

public class UIBillboardLuanDouRightCtrl : UISubCtrlBase { public RawImage raw; public Label txtName, txtFamily; }

/// <summary>The first place of the shown melee.</summary>
public class UIBillboardLuanDouRightScreen : Page<UIBillboardLuanDouRightCtrl>
{
    protected override void Open()
    {
        var winner = new RankFigure(Now, "LuanDouTopMVP", m_Ctrl.raw, m_Ctrl.txtName);
        m_Ctrl.txtFamily.Text = "";
        Now.Answer<NewRank_GetRandPkMvpRankInfo.response>(answer =>
        {
            var first = answer.rankList.OrEmpty().FirstOrDefault();
            // An empty ranking gives zeros and a null name, which clears the figure instead of
            // leaving the previous winner there.
            winner.Show(first?.imageId ?? 0, first?.ridePetImage ?? 0, first?.name, rid: first?.rid ?? 0);
            m_Ctrl.txtFamily.Text = StringUtil.TypedName(first?.guildName);
        });
    }
}

/// <summary>Somebody on a podium, with the name below.</summary>
internal sealed class RankFigure
{
    private const float Scale = 1.3f;

    /// <summary>
    /// Names this figure in the shared UIRoleAgenter. Figures on screen together need different
    /// keys, or hiding one would hide the other.
    /// </summary>
    private readonly string _key;
    private readonly RawImage _raw;
    private readonly Label _name;
    /// <summary>
    /// Set by each Show and read at the moment of a tap, so the handlers registered once in the
    /// constructor open the card of whoever stands there now.
    /// </summary>
    private long _rid;

    public RankFigure(Scope scope, string key, RawImage raw, Label name)
    {
        _key = key;
        _raw = raw;
        _name = name;
        // The agent is shared and outlives this figure, so the role has to be taken down when the
        // scope ends.
        scope.Own(() => UIRoleAgenter.Instance.HideUIRole(key));
        // The picture itself reaches far over its frame, and over other buttons.
        scope.On(raw.Node.Down<ButtonBase>()?.Clicked, OpenCard);
        scope.OnTap(name, OpenCard);
        Show(0, 0, "");

        void OpenCard() => UITool.OpenCard(_rid, scope.ShownRid);
    }

    /// <summary>Without an image nobody stands there; without a number he has no card.</summary>
    public void Show(long image, long ride, string? name, string extra = "", long rid = 0)
    {
        _rid = rid;
        var figures = UIRoleAgenter.Instance;
        // The former role is taken down in either case; a new one is drawn only for an image above
        // 0. The name is set even without an image.
        figures.HideUIRole(_key);
        _raw.SetActiveEx(image > 0);
        _name.Text = StringUtil.TypedName(name) + extra;
        if (image > 0)
            figures.ShowUIRoleToRawImage(_key, _raw, image, ride, 1, (int)ActionEnum.STAND, 0, 0, 0, true, Scale, ERenderLayer.NewUiRole);
    }
}
