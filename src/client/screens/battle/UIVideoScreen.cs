using VideoInfo = SprotoType.Other_GetVideos.response.videosInfo;
using LiveInfo = SprotoType.Guild_GetFamilyBattleList.response.FamilyBattleList;

namespace Client;

public enum EVideoMode { Famly = 1, Turbulence, Live }
public partial class UIVideoScreenParam(EVideoMode videoMode) : ScreenParameter { public EVideoMode videoMode = videoMode; }

public partial class UIVideoCtrl : UICtrlBase
{
    public UIImgHuanPi huanPi;
    public ButtonBase btnClose, btnLeft, btnRight;
    public ToggleBase togFamly, togTurbulence, togLive;
    public ReuseLayout reuseLayout;
    public Label page;
}

/// <summary>Recorded battles by pages, and battles that are going on now.</summary>
public partial class UIVideoScreen(ScreenParameter? p) : Screen<UIVideoCtrl, UIVideoScreenParam>(UIConst.UIVideo, p)
{
    private Rows<VideoRow> _rows;
    private EVideoMode _mode;
    private int _page, _pages;

    protected override void Open()
    {
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIVideoItemScreen), row => row);
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Turn(1));
        Now.Answer<Other_GetVideos.response>(ShowRecorded);
        Now.Route<Guild_GetFamilyBattleList.response>(ShowLive);

        (ToggleBase Tab, EVideoMode Mode)[] tabs = [(m_Ctrl.togFamly, EVideoMode.Famly), (m_Ctrl.togTurbulence, EVideoMode.Turbulence), (m_Ctrl.togLive, EVideoMode.Live)];
        foreach (var (tab, mode) in tabs)
            Now.On(tab.Changed, on => { if (on) Choose(mode); });
        tabs.First(t => t.Mode == (m_Param?.videoMode ?? EVideoMode.Famly)).Tab.NewIsOn = true;
    }

    private void Choose(EVideoMode mode)
    {
        (_mode, _page, _pages) = (mode, 1, 1);
        Request();
    }

    private void Turn(int by)
    {
        if (_pages == 1)
            return;
        _page = (_page - 1 + by + _pages) % _pages + 1;
        Request();
    }

    private void Request()
    {
        m_Ctrl.reuseLayout.SetActiveEx(false);
        m_Ctrl.page.Text = $"{_page} / {_pages}";
        if (_mode == EVideoMode.Live)
            ClientSendProtocolMsg.SendGuildGetFamilyBattleList(0);
        else
            ClientSendProtocolMsg.SendGetVideos((long)_mode, _page);
    }

    private void ShowRecorded(Other_GetVideos.response answer)
    {
        if (_mode == EVideoMode.Live || answer.page != _page)
            return;
        _pages = (int)Math.Max(1, answer.maxPage);
        _page = Math.Min(_page, _pages);
        Show([.. answer.videosInfos.OrEmpty().Select(video => new VideoRow(video, null))]);
    }

    private void ShowLive(MessageRouteArg arg)
    {
        if (_mode == EVideoMode.Live)
            Show([.. arg.familyBattleLists.OrEmpty().Select(live => new VideoRow(null, live))]);
    }

    private void Show(List<VideoRow> rows)
    {
        m_Ctrl.page.Text = $"{_page} / {_pages}";
        m_Ctrl.reuseLayout.SetActiveEx(true);
        _rows.Show(rows);
    }
}

public record VideoRow(VideoInfo? Video, LiveInfo? Live);

public partial class UIVideoItemCtrl : UISubCtrlBase
{
    public ButtonBase btnOpen;
    public Label txtTime, txtLeftName, txtLeftNum, txtRightName, txtRightNum, txtContent;
    public RawImage rawLeft, rawRight;
    public Image imgLeftWin, imgRightWin, imgLeftHead, imgRightHead;
}

public partial class UIVideoItemScreen(UISubCtrlBase control, ScreenParameter? p) : Cell<UIVideoItemCtrl, VideoRow>(control, p)
{
    private const float FigureScale = 1.3f;

    protected override void Fill()
    {
        var (video, live) = (Row.Video, Row.Live);
        foreach (var part in new Component[] { m_Ctrl.rawLeft, m_Ctrl.rawRight, m_Ctrl.txtTime, m_Ctrl.txtLeftNum, m_Ctrl.txtRightNum })
            part.SetActiveEx(video != null);
        foreach (var head in new[] { m_Ctrl.imgLeftHead, m_Ctrl.imgRightHead })
            head.SetActiveEx(live != null);
        m_Ctrl.imgLeftWin.SetActiveEx(video?.isLeftWin == true);
        m_Ctrl.imgRightWin.SetActiveEx(video?.isLeftWin == false);

        if (video != null)
            FillRecorded(video);
        else if (live != null)
            FillLive(live);
    }

    private void FillLive(LiveInfo live)
    {
        (m_Ctrl.imgLeftHead.Sprite, m_Ctrl.imgRightHead.Sprite) = (UITool.GetHeadSprite(live.leftHeadId), UITool.GetHeadSprite(live.rightHeadId));
        (m_Ctrl.txtLeftName.Text, m_Ctrl.txtRightName.Text, m_Ctrl.txtContent.Text) = (live.leftName, live.rightName, Text(33462));
        Now.On(m_Ctrl.btnOpen.Clicked, () => ClientSendProtocolMsg.SendBattleWatch(live.leftRid));
    }

    private void FillRecorded(VideoInfo video)
    {
        m_Ctrl.txtTime.Text = $"{Timer.ConvertUnixTimeToString(video.time)}({Text(70295, video.turn)})";
        (m_Ctrl.txtLeftName.Text, m_Ctrl.txtRightName.Text) = (video.leftRoleName, video.rightRoleName);
        (m_Ctrl.txtLeftNum.Text, m_Ctrl.txtRightNum.Text) = (Text(70294, video.leftRoleNum), Text(70294, video.rightRoleNum));
        Figure(m_Ctrl.rawLeft, "left" + video.fname, video.leftRoleImage, video.leftRoleRideImage);
        Figure(m_Ctrl.rawRight, "right" + video.fname, video.rightRoleImage, video.rightRoleRideImage);
        m_Ctrl.txtContent.Text = Text(BattleVideo.IsHere(video.fname) ? 70291 : 70292);
        Now.On(m_Ctrl.btnOpen.Clicked, () => Open(video.fname));
    }

    private void Open(string name)
    {
        if (BattleVideo.IsHere(name))
        {
            BattleVideo.Play(name);
            return;
        }

        // The cell may show another record by the time the file comes.
        void Tell(string text)
        {
            if (ctrl.Alive() && Row.Video?.fname == name)
                m_Ctrl.txtContent.Text = text;
        }

        BattleVideo.Fetch(name, progress => Tell($"{progress:P1}"), ok => Tell(Text(ok ? 70291 : 70293)));
    }

    private static void Figure(RawImage into, string key, long image, long ride) =>
        UIRoleAgenter.Instance.ShowUIRoleToRawImage(key, into, new() { imageId = image, ridePetImage = ride, dir = 1, action = (long)ActionEnum.STAND }, FigureScale, ERenderLayer.NewUiRole);
}
