/*
 * Shows the days that have recorded fights and, for the chosen day, the fights themselves.
 * MeleeReplays drives both lists and knows nothing of the protocol: its owner passes in how to
 * fetch a day and hands it the answers. PagedReplays does so with pages, UIMeleeRerunScreen
 * without. One kind of answer carries either the days or the fights of one day, and isGetTimeList
 * tells which. A picked day hides the fights until the answer for that same day arrives.
 */
using VideoInfo = SprotoType.Other_GetVideos.response.videosInfo;

namespace Client;

/// <summary>Days with recorded fights, and those of the chosen day. Both melees keep the same records under names of their own.</summary>
internal sealed class MeleeReplays
{
    private readonly ReuseLayout _list;
    private readonly Rows<ReplayDay> _days;
    private readonly Rows<VideoInfo> _videos;
    private readonly Action<ReplayDay> _fetch;

    /// <param name="scope">Ends it.</param>
    /// <param name="days">The list of days.</param>
    /// <param name="videos">The list of fights.</param>
    /// <param name="fetch">Asks for the fights of a day.</param>
    /// <param name="page">Where a day has several pages: another day begins with its first.</param>
    public MeleeReplays(Scope scope, ReuseLayout days, ReuseLayout videos, Action<ReplayDay> fetch, PageTurner? page = null)
    {
        _list = videos;
        _fetch = fetch;
        _days = new(scope, days, typeof(UIMeleeRerunLeftItemScreen), key: day => day);
        _videos = new(scope, videos, typeof(UIMeleeRerunRightItemScreen), key: video => video.fname);
        // The order matters: the old fights go out of sight, the page returns to its beginning,
        // and only then is the day fetched, because PagedReplays.Fetch reads the range to ask for
        // from the page turner.
        _days.Picked += (day, _) =>
        {
            _list.SetActiveEx(false);
            page?.Begin();
            fetch(day);
        };
        // Hands over a way to read the current page and day, with page 0 where there is no turner,
        // and gets back a remembered place if there is one. Without a day in it nothing is chosen
        // here and ShowDays picks the latest; with one, ShowDays finds it chosen and fetches its
        // fights.
        if (BattleVideo.PlaceOf(videos, () => new(page?.Page ?? 0, Chosen)) is not { Day: { } left } place)
            return;
        _days.Choose(left);
        page?.Open(place.Page);
    }

    public ReplayDay? Chosen => _days.Chosen.FirstOrDefault();

    /// <summary>Begins with the latest, or stays with the one that is chosen.</summary>
    public void ShowDays(IEnumerable<ReplayDay> days)
    {
        // The tuple compares the year first, then the month, then the day, so (2, 1, 1) comes
        // before (1, 12, 31).
        List<ReplayDay> newest = [.. days.OrderByDescending(day => (day.Year, day.Month, day.Day))];
        // Read before the list is replaced, since Show may change what is chosen. A day still
        // chosen afterwards is fetched again, as its fights may have grown. The first day is
        // picked only if none was chosen before; if the chosen one is gone after Show, nothing is
        // picked in its place.
        var isOpen = Chosen != null;
        _days.Show(newest, stay: isOpen);
        if (Chosen is { } day)
            _fetch(day);
        else if (!isOpen && newest.Count > 0)
            _days.PickFirst();
    }

    /// <summary>False for an answer about a day that has been left.</summary>
    public bool Show(ReplayDay day, IEnumerable<SprotoTypeBase>? videos)
    {
        if (day != Chosen)
            return false;
        _list.SetActiveEx(true);
        List<VideoInfo> latest = [.. (videos ?? []).Select(Common).OrderByDescending(video => video.time)];
        // The list is told to stay when at least one of the new file names is already in it, as
        // when the same day is fetched again. With no name in common, or no fights at all, stay is
        // false.
        _videos.Show(latest, stay: latest.Exists(video => _videos.All.Any(shown => shown.fname == video.fname)));
        return true;
    }

    /// <summary>The fields have the same names, but other numbers.</summary>
    private static VideoInfo Common(SprotoTypeBase record) => SprotoJson.Read<VideoInfo>(SprotoJson.Write<object>(record));
}

/// <summary>The replays of the newer melee, four to a page.</summary>
internal sealed class PagedReplays
{
    /// <summary>
    /// Serves both the page turner and the range in the request for days, so the two agree.
    /// </summary>
    private const int PerPage = 4;

    private readonly Scope _scope;
    private readonly MeleeReplays _replays;
    private readonly PageTurner _page;

    public PagedReplays(Scope scope, ReuseLayout days, ReuseLayout videos, ButtonBase left, ButtonBase right, Label shown)
    {
        _scope = scope;
        // The turner is made first because MeleeReplays takes it in its constructor. The callback
        // looks up _replays when it runs, not when it is made.
        _page = new(scope, left, right, shown, PerPage, () => Fetch(_replays!.Chosen));
        _replays = new(scope, days, videos, Fetch, _page);
        scope.Answer<NewRandomPkRec_GetRandomPkVideos.response>(answer =>
        {
            // The number of fights is passed to the turner only if Show accepted the answer.
            // Otherwise a late answer about a day that was left would change the page count of the
            // day now shown.
            if (answer.isGetTimeList)
                _replays.ShowDays(answer.timeList.OrEmpty().Select(day => new ReplayDay(day.year, day.month, day.day)));
            else if (_replays.Show(new(answer.year, answer.month, answer.day), answer.videosInfos))
                _page.Count(answer.allNum, fewest: 0);
        });
        MeleeDoor.WhenOver(scope, AskForDays);
        AskForDays();

        // A date of three zeros together with true asks for the days; Fetch sends a real date with
        // false to get fights.
        void AskForDays() => ClientSendProtocolMsg.SendNewGetRandomPkVideos(0, 0, 0, 1, PerPage, true, _scope.ShownRid);
    }

    /// <summary>
    /// Runs for a picked day and for a turned page. Without a chosen day there is nothing to ask
    /// for, so no request is sent.
    /// </summary>
    private void Fetch(ReplayDay? day)
    {
        if (day != null)
            ClientSendProtocolMsg.SendNewGetRandomPkVideos(day.Year, day.Month, day.Day, _page.First, _page.Last, false, _scope.ShownRid);
    }
}

public class UIMeleeRerunLeftItemCtrl : UISubCtrlBase { public Label txtTime; public ButtonBase btn; public Image select; }

public class UIMeleeRerunLeftItemScreen : Cell<UIMeleeRerunLeftItemCtrl, ReplayDay>
{
    protected override void Fill()
    {
        m_Ctrl.txtTime.Text = $"{Row}";
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);
}

public class UIMeleeRerunRightItemCtrl : VideoCellCtrl;

public class UIMeleeRerunRightItemScreen : VideoCell<UIMeleeRerunRightItemCtrl, VideoInfo>
{
    protected override void Fill() => ShowVideo(Row, Row.leftRoleName);
}

public class UIMeleeRerunCtrl : UISubCtrlBase { public ReuseLayout reuseTime, reuseLayout; }

/// <summary>The replays of the older melee, all of a day at once.</summary>
public class UIMeleeRerunScreen : Page<UIMeleeRerunCtrl>
{
    protected override void Open()
    {
        // No page turner is passed: the request has no range, and the result of Show is not needed
        // because there is no page count to keep.
        var replays = new MeleeReplays(Now, m_Ctrl.reuseTime, m_Ctrl.reuseLayout,
            day => ClientSendProtocolMsg.SendGetRandomPkVideos(day.Year, day.Month, day.Day, false, ShownRid));
        Now.Answer<RandomPkRec_GetRandomPkVideos.response>(answer =>
        {
            if (answer.isGetTimeList)
                replays.ShowDays(answer.timeList.OrEmpty().Select(day => new ReplayDay(day.year, day.month, day.day)));
            else
                replays.Show(new(answer.year, answer.month, answer.day), answer.videosInfos);
        });
        MeleeDoor.WhenOver(Now, AskForDays);
        AskForDays();

        void AskForDays() => ClientSendProtocolMsg.SendGetRandomPkVideos(0, 0, 0, true, ShownRid);
    }
}

public class UIBuLuoShuiJiRerunCtrl : UICtrlBase
{
    public ButtonBase btnLeft, btnRight;
    public ReuseLayout reuseTime, reuseVideo;
    public Label txtPage;
}

public class UIBuLuoShuiJiRerunScreen() : Screen<UIBuLuoShuiJiRerunCtrl>(UIConst.UIBuLuoShuiJiRerun)
{
    protected override void Open()
    {
        // The object needs no field of its own. It registers its handlers with the scope it is
        // given, and these keep using it while the window is open.
        _ = new PagedReplays(Now, m_Ctrl.reuseTime, m_Ctrl.reuseVideo, m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.txtPage);
    }
}

public class UILuanDouHuiFangCtrl : UICtrlBase { public UINewLuanDouRerunCtrl rerunCtrl; }

public class UILuanDouHuiFangScreen() : Screen<UILuanDouHuiFangCtrl>(UIConst.UILuanDouHuiFang)
{
    protected override void Open()
    {
        // This window is just the frame; the sub-screen inside it loads and shows the replays.
        CreateSubScreen<UINewLuanDouRerunScreen>(m_Ctrl.rerunCtrl, null);
    }
}

public class UINewLuanDouRerunCtrl : UISubCtrlBase
{
    public ReuseLayout reuseTime, reuseLayout;
    public ButtonBase btnLeft, btnRight;
    public Label txtPage;
}

public class UINewLuanDouRerunScreen : Page<UINewLuanDouRerunCtrl>
{
    protected override void Open() =>
        _ = new PagedReplays(Now, m_Ctrl.reuseTime, m_Ctrl.reuseLayout, m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.txtPage);
}
