/*
 * Lists the recorded battles of one manor, a page at a time, with tabs for the manors and a
 * dropdown for the days. A tab that goes on sets `manor` and asks the server for its days; the
 * answer fills the dropdown, and the day chosen there is what the videos are asked for. Both
 * answers have the same type, and OnVideos tells them apart by getTimeList. The steps share
 * `manor`, `page`, `MaxPage` and `videosInfos`, and a manor of 0 means that no tab has been taken
 * yet.
 */
using DayInfo = SprotoType.Other_GetManorFightVideos.response.timesInfo;
using VideoInfo = SprotoType.Other_GetManorFightVideos.response.videosInfo;

namespace Client;

public class UIFamilyVideoRerunCtrl : UISubCtrlBase
{
    /// <summary>One for each manor, in the order of their numbers.</summary>
    public List<ToggleBase> togs = [];

    public ReuseLayout reuseLayout;
    public CommonDropDown dropdown;
    public Label txtPage;
    public ButtonBase btnLeft, btnRight, btnNewspaper;
    public Node empty;
}

/// <summary>Recorded battles of a manor's wars, by days.</summary>
public class UIFamilyVideoRerunScreen : Page<UIFamilyVideoRerunCtrl>
{
    private const int PerPage = 4;

    private Rows<VideoInfo> _rows;
    private DateChoice<DayInfo> _days;
    private List<VideoInfo> videosInfos = [];
    /// <summary>
    /// The place to go back to after a replay, or null once OnVideos has used it or another manor
    /// was taken. Its page counts from 0 while `page` counts from 1, so page 3 is kept as 2 and
    /// comes back as 2 + 1. Its day is null if the first choice of the dropdown stood.
    /// </summary>
    private ReplayPlace? _left;

    public int MaxPage = 1, page = 1, manor;

    protected override void Open()
    {
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIFamilyVideoRerunItemScreen), video => video.fname);
        _rows.Show([]);
        // Whoever was at the latest war goes on to one that has ended meanwhile.
        _left = BattleVideo.PlaceOf(m_Ctrl, () =>
            new(page - 1, _days is { IsAtFirst: false, Chosen: { } day } ? DayOf(day) : null, manor));
        WritePage();
        Now.Answer<Other_GetManorFightVideos.response>(OnVideos);
        Now.Answer<Other_GetManorFightNewspaperManorList.response>(OnNews);
        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Turn(1));
        Now.Opens<UINewspaperScreen>(m_Ctrl.btnNewspaper);
        foreach (var (i, tab) in m_Ctrl.togs.Index())
            Now.WhenOn(tab.Changed, () => SetMode(i + 1));
        m_Ctrl.btnNewspaper.SetActiveEx(false);
        _days = new(Now, m_Ctrl.dropdown, "familyVedio", day =>
            ClientSendProtocolMsg.SendGetManorFightVideos(manor, day.year, day.month, day.day, false, ShownRid));
        Now.On(EventManager.SendManorFightIsOpen, _ => AskForDays());
        // The last battles of a war outlast it.
        Now.LookAgain(m_Ctrl, AskForDays);
        // The answer leads to OnNews, which turns on a tab if the player hasn't taken one. Until a
        // tab is on, AskForDays sends nothing.
        ClientSendProtocolMsg.SendGetManorFightNewspaperManorList(ShownRid);
    }

    private static ReplayDay DayOf(DayInfo day) => new(day.year, day.month, day.day);

    private void AskForDays()
    {
        if (manor > 0)
            ClientSendProtocolMsg.SendGetManorFightVideos(manor, 0, 0, 0, true, ShownRid);
    }

    private void OnNews(Other_GetManorFightNewspaperManorList.response news)
    {
        m_Ctrl.btnNewspaper.SetActiveEx(news.manorIdList is { Count: > 0 } && (parentScreen as UIFamilyVideoScreen)?.IsPlain == true);
        // Manors count from 1 and tabs from 0, so manor 3 turns on togs[2]. Numbers outside the
        // tabs go to the nearest one: 0 gives the first tab. A tab that the player took before the
        // answer came is left alone.
        if (manor == 0)
            m_Ctrl.togs[(int)Math.Clamp((_left?.Manor ?? news.newManorId) - 1, 0, m_Ctrl.togs.Count - 1)].NewIsOn = true;
    }

    private void SetMode(int number)
    {
        // The page and day of the kept place mean nothing for another manor.
        if (number != _left?.Manor)
            _left = null;
        m_Ctrl.reuseLayout.SetActiveEx(false);
        m_Ctrl.empty.Active = false;
        (manor, videosInfos) = (number, []);
        (page, MaxPage) = (1, 1);
        WritePage();
        AskForDays();
    }

    private void OnVideos(Other_GetManorFightVideos.response answer)
    {
        if (answer.getTimeList)
        {
            var days = answer.timeList.OrEmpty().OrderByDescending(day => (day.year, day.month, day.day)).ToList();
            m_Ctrl.empty.Active = days.Count == 0;
            _days.Offer(days, day => $"{DayOf(day)}", stay: videosInfos.Count > 0 && !_days.IsAtFirst, first: $"{_left?.Day}");
        }
        else if (answer.manorId == manor && _days.Chosen is { } day
            && (answer.year, answer.month, answer.day) == (day.year, day.month, day.day))
        {
            // Reached only if manor and day are still the chosen ones, so a late answer for a tab
            // that was left changes nothing. The old names must be taken before the list is
            // replaced; one name in both lists is enough to count as the same war.
            var before = videosInfos.Select(video => video.fname).ToHashSet();
            videosInfos = [.. answer.videosInfos.OrEmpty().OrderByDescending(video => video.time)];
            // Rounds up: 9 videos give (9 + 3) / 4 = 3 pages. No videos give 0, which is raised to
            // 1 because Turn divides by it.
            MaxPage = Math.Max(1, (videosInfos.Count + PerPage - 1) / PerPage);
            var isSameWar = videosInfos.Exists(video => before.Contains(video.fname));
            // The kept place goes first, then the page that was open, then page 1. The first two
            // are limited to MaxPage, as the list may be shorter now.
            page = _left != null ? Math.Min(_left.Page + 1, MaxPage) : isSameWar ? Math.Min(page, MaxPage) : 1;
            _left = null;
            m_Ctrl.reuseLayout.SetActiveEx(true);
            LayOut(stay: isSameWar);
        }
    }

    private void Turn(int by)
    {
        // Goes round in a ring. With 3 pages, back from page 1 is (0 - 1 + 3) % 3 + 1 = 3, and on
        // from page 3 is (2 + 1 + 3) % 3 + 1 = 1. Without the added MaxPage the remainder could be
        // negative.
        page = (page - 1 + by + MaxPage) % MaxPage + 1;
        LayOut(stay: false);
    }

    /// <summary>Figures that stay don't begin anew.</summary>
    private void LayOut(bool stay)
    {
        _rows.Show([.. videosInfos.Skip((page - 1) * PerPage).Take(PerPage)], stay);
        WritePage();
    }

    private void WritePage() => PageArrows.Show(m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.txtPage, page, MaxPage, isRing: true);
}

public class UIFamilyVideoRerunItemCtrl : DuelCtrl { public Label txtTime, txtRound, txtLeftNum, txtRightNum, txtBtn; }

public class UIFamilyVideoRerunItemScreen : DuelCell<UIFamilyVideoRerunItemCtrl, VideoInfo>
{
    protected override void Fill()
    {
        Show((Row.leftRoleName, Row.leftRoleGuildName, Row.leftRoleImage, Row.leftRoleRideImage),
            (Row.rightRoleName, Row.rightRoleGuildName, Row.rightRoleImage, Row.rightRoleRideImage));
        (m_Ctrl.txtTime.Text, m_Ctrl.txtRound.Text) = (TimeUtil.ConvertUnixTimeToString(Row.time), Text(TextId.Rounds, Row.turn));
        (m_Ctrl.txtLeftNum.Text, m_Ctrl.txtRightNum.Text) = ($"{Row.leftRoleNum}", $"{Row.rightRoleNum}");
        BattleVideo.Offer(Now, m_Ctrl.btn, m_Ctrl.txtBtn, Row.fname);
    }
}
