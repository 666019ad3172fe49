/*
 * Shows the recorded battles of an npc page by page. Request hides the list and asks for the
 * current page; the answer handler fills the list and shows it again. Open sets up the pager and
 * the handler before the first Request, which reads its page number from the pager.
 */
using VideoInfo = SprotoType.Other_GetVideos.response.videosInfo;

namespace Client;

public record UINpcVideoScreenParameter(long npcId) : ScreenParameter;
public class UINpcVideoCtrl : UICtrlBase
{
    public ButtonBase btnLeft, btnRight;
    public ReuseLayout reuseLayout;
    public Label page;
}

/// <summary>Recorded battles of somebody who can be challenged.</summary>
public class UINpcVideoScreen() : Screen<UINpcVideoCtrl, UINpcVideoScreenParameter>(UIConst.UINpcVideo, "uispr_uinpcvideo")
{
    private PageTurner _page;
    private int _list;

    protected override void Open()
    {
        var npcId = m_Param?.npcId ?? 0;
        // The npc's first script number says which list to ask for; without an npc or a script it
        // is 0.
        _list = Common.m_Configs.GetNpcByID(npcId)?.script is [var first, ..] ? first : 0;
        var rows = new Rows<NpcVideo>(Now, m_Ctrl.reuseLayout, typeof(UINpcVideoItemScreen), row => row.Info.fname);
        _page = new(Now, m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.page, 1, Request, of: " / ") { IsRing = true };
        Now.Answer<Other_GetVideos.request, Other_GetVideos.response>(asked => asked.type == _list, answer =>
        {
            // An answer for a page that has since been turned is dropped, and the list stays
            // hidden until the right one comes.
            if (answer.page != _page.First)
                return;
            _page.Count(answer.maxPage);
            m_Ctrl.reuseLayout.SetActiveEx(true);
            rows.Show([.. answer.videosInfos.OrEmpty().Select(video => new NpcVideo(video, npcId))]);
        });
        Request();
    }

    private void Request()
    {
        m_Ctrl.reuseLayout.SetActiveEx(false);
        ClientSendProtocolMsg.SendGetVideos(_list, _page.First, ShownRid);
    }
}

public record NpcVideo(VideoInfo Info, long NpcId);
public class UINpcVideoItemCtrl : VideoCellCtrl;

public class UINpcVideoItemScreen : VideoCell<UINpcVideoItemCtrl, NpcVideo>
{
    protected override void Fill() => ShowVideo(Row.Info, DataManager.Instance.GetNpcNameById(Row.NpcId));
}
