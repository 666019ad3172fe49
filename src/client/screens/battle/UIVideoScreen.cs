/*
 * Shows recorded battles page by page under two tabs and battles in progress under a third, all in
 * one reused list. Turning a tab on calls Choose, which sets mode and page and sends a request;
 * the answer arrives separately in ShowRecorded or ShowLive, and both end in Show. Since the
 * player may have changed tab or page meanwhile, answers that no longer match are dropped. Whether
 * the list is active also serves as state: hidden means that a new page is awaited, visible that
 * the same one is being refreshed.
 */
using VideoInfo = SprotoType.Other_GetVideos.response.videosInfo;
using LiveInfo = SprotoType.Guild_GetFamilyBattleList.response.FamilyBattleList;

namespace Client;

/// <summary>
/// The number is sent to the server as the type of recording, so Famly asks for 1 and Turbulence
/// for 2. Live has a request of its own.
/// </summary>
public enum EVideoMode { Famly = 1, Turbulence, Live }
public record UIVideoScreenParam(EVideoMode videoMode) : ScreenParameter;

public class UIVideoCtrl : UICtrlBase
{
    public ButtonBase btnLeft, btnRight;
    public ToggleBase togFamly, togTurbulence, togLive;
    public ReuseLayout reuseLayout;
    public Label page;
}

/// <summary>Recorded battles by pages, and battles that are going on now.</summary>
public class UIVideoScreen() : Screen<UIVideoCtrl, UIVideoScreenParam>(UIConst.UIVideo)
{
    private Rows<VideoRow> _rows;
    private PageTurner _page;
    private EVideoMode _mode;
    /// <summary>
    /// The page to come back to after a replay. The first Choose uses it up, so that tabs chosen
    /// later begin at page 0.
    /// </summary>
    private ReplayPlace? _left;

    internal override ScreenParameter ForReplays => new UIVideoScreenParam(_mode);

    protected override void Open()
    {
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIVideoItemScreen), row => row);
        _left = BattleVideo.PlaceOf(m_Ctrl, () => new(_page.Page));
        _page = new(Now, m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.page, 1, Request, of: " / ") { IsRing = true };
        // Compares the type that was asked for with the current tab, so a late answer for the tab
        // just left is not shown.
        Now.Answer<Other_GetVideos.request, Other_GetVideos.response>(asked => asked.type == (long)_mode, ShowRecorded);
        Now.Route<Guild_GetFamilyBattleList.response>(ShowLive);
        MeleeDoor.WhenOver(Now, Fetch);
        Now.On(EventManager.SendManorFightIsOpen, _ => Fetch());
        BattleVideo.LeadBack(Now, this);

        (ToggleBase Tab, EVideoMode Mode)[] tabs =
            [(m_Ctrl.togFamly, EVideoMode.Famly), (m_Ctrl.togTurbulence, EVideoMode.Turbulence), (m_Ctrl.togLive, EVideoMode.Live)];
        foreach (var (tab, mode) in tabs)
            Now.WhenOn(tab.Changed, () => Choose(mode));
        // Comes last, because turning the tab on is what starts the first Choose, which needs the
        // handlers, _page and _left. Without a parameter the first tab opens.
        tabs.First(t => t.Mode == (m_Param?.videoMode ?? EVideoMode.Famly)).Tab.NewIsOn = true;
    }

    private void Choose(EVideoMode mode)
    {
        _mode = mode;
        _page.Open(_left?.Page ?? 0);
        _left = null;
        Request();
    }

    /// <summary>
    /// For a new tab or page: the old rows are hidden until the answer comes. Refreshes call Fetch
    /// directly and leave the rows in sight.
    /// </summary>
    private void Request()
    {
        m_Ctrl.reuseLayout.SetActiveEx(false);
        Fetch();
    }

    private void Fetch()
    {
        if (_mode == EVideoMode.Live)
            ClientSendProtocolMsg.SendGuildGetFamilyBattleList(0, ShownRid);
        else
            ClientSendProtocolMsg.SendGetVideos((long)_mode, _page.First, ShownRid);
    }

    private void ShowRecorded(Other_GetVideos.response answer)
    {
        // With a page size of 1, First is the page number counted from 1: page 2 inside is 3 here.
        // Answers for a page turned away from are dropped.
        if (answer.page != _page.First)
            return;
        Show([.. answer.videosInfos.OrEmpty().Select(video => new VideoRow(video, null))], answer.maxPage);
    }

    private void ShowLive(MessageRouteArg arg)
    {
        if (_mode == EVideoMode.Live)
            Show([.. arg.familyBattleLists.OrEmpty().Select(live => new VideoRow(null, live))], pages: 1);
    }

    private void Show(List<VideoRow> rows, long pages)
    {
        // Must precede the look at Active: if the open page no longer exists, Count can turn back
        // and call Request, which hides the list.
        _page.Count(pages);
        var isSamePage = m_Ctrl.reuseLayout.Node.Active;
        m_Ctrl.reuseLayout.SetActiveEx(true);
        _rows.Show(rows, stay: isSamePage);
    }
}

/// <summary>
/// One of the two is set and the other null; Fill chooses the layout by that.
/// </summary>
public record VideoRow(VideoInfo? Video, LiveInfo? Live);

public class UIVideoItemCtrl : VideoCellCtrl { public Image imgLeftHead, imgRightHead; }

public class UIVideoItemScreen : VideoCell<UIVideoItemCtrl, VideoRow>
{
    protected override void Fill()
    {
        // Recordings and live battles share these cells, so each part is switched on or off
        // explicitly, or it would linger from the row shown before. Both win marks start hidden;
        // ShowVideo then shows one, while a live battle has no winner yet.
        var (video, live) = (Row.Video, Row.Live);
        foreach (var part in new Component[] { m_Ctrl.rawLeft, m_Ctrl.rawRight, m_Ctrl.txtTime, m_Ctrl.txtLeftNum, m_Ctrl.txtRightNum })
            part.SetActiveEx(video != null);
        foreach (var head in new[] { m_Ctrl.imgLeftHead, m_Ctrl.imgRightHead })
            head.SetActiveEx(live != null);
        m_Ctrl.imgLeftWin.SetActiveEx(false);
        m_Ctrl.imgRightWin.SetActiveEx(false);

        if (video != null)
            ShowVideo(video, video.leftRoleName);
        else if (live != null)
            FillLive(live);
    }

    private void FillLive(LiveInfo live)
    {
        (m_Ctrl.imgLeftHead.Sprite, m_Ctrl.imgRightHead.Sprite) = (UITool.GetHeadSprite(live.leftHeadId),
            UITool.GetHeadSprite(live.rightHeadId));
        m_Ctrl.txtLeftName.Text = live.leftName;
        m_Ctrl.txtRightName.Text = live.rightName;
        m_Ctrl.txtContent.Text = Text(TextId.Watch);
        Now.On(m_Ctrl.btnOpen.Clicked, () => ClientSendProtocolMsg.SendBattleWatch(live.leftRid, ShownRid));
    }
}
