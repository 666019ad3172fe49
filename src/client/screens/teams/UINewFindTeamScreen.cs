/*
 * Lists the waiting teams of a chosen place page by page. A picked place is broadcast and comes
 * back through OnSelectAddress, which starts at page 1; FS hides the old rows and asks, and
 * OnGetFarTeam works out the number of pages and shows the answer. mapId and page say what is
 * wanted now, and an answer asked for anything else is dropped. Turning a page, the refresh button
 * and the outcome of a join go through FS as well.
 */
using FarTeam = SprotoType.NewRole_GetFarTeam.response.teamsInfos;

namespace Client;

public class UINewFindTeamCtrl : UISubCtrlBase
{
    public ReuseLayout reuseMap, reuseTeam;
    public ButtonBase btnLeft, btnRight;
    public Label txtPage, hint;
    public ButtonBase btnShuax;
}

/// <summary>The teams that wait at a place, ten to a page.</summary>
public class UINewFindTeamScreen : Page<UINewFindTeamCtrl>
{
    private const int PerPage = 10;

    private Rows<(long Place, FarTeam Team)> _teams;

    /// <summary>
    /// mapId is 0 until a place is picked; page counts from 1.
    /// </summary>
    public int mapId, page = 1, maxPage = 1;

    /// <summary>
    /// Indices count from 1: page 3 begins at 3 * 10 - 10 + 1 = 21, and Ask requests up to 30.
    /// </summary>
    private int First => page * PerPage - PerPage + 1;

    protected override void Open()
    {
        Now.On(EventManager.OnUpdateTeamInfo, _ => m_Ctrl.reuseTeam.FillAgain());
        Now.On(EventManager.OnSelectAddress, OnSelectAddress);
        Now.Answer<NewRole_GetFarTeam.request, NewRole_GetFarTeam.response>(asked => asked.mapId == mapId && asked.beginIndex == First,
            OnGetFarTeam);
        Now.AnswerOrRefusal<NewRole_JoinFarTeam.response>(_ => FS());
        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Turn(1));
        Now.On(m_Ctrl.btnShuax.Clicked, FS);
        WritePage();
        var places = new Rows<int>(Now, m_Ctrl.reuseMap, typeof(UINewFindTeamMapScreen), place => place);
        places.Picked += (place, _) => EventManager.OnSelectAddress.BroadcastMessage(place);
        places.Show(UIFindTeamScreen.Places);
        _teams = new(Now, m_Ctrl.reuseTeam, typeof(UINewFindTeamItemScreen), row => row.Team.learderRid);
        _teams.Show([]);
        Now.LookAgain(m_Ctrl, () =>
        {
            if (mapId > 0)
                Ask();
        });
    }

    private void OnSelectAddress(int place)
    {
        mapId = place;
        page = 1;
        maxPage = 1;
        FS();
    }

    private void Turn(int by)
    {
        // Leaves page alone at either end, so no request goes out for a page that isn't there.
        if (page + by < 1 || page + by > maxPage)
            return;
        page += by;
        FS();
    }

    private void FS()
    {
        m_Ctrl.reuseTeam.SetActiveEx(false);
        m_Ctrl.hint.SetActiveEx(mapId == 0);
        WritePage();
        Now.Asks(Ask);
    }

    private void Ask() => ClientSendProtocolMsg.SendGetFarTeam(First, page * PerPage, mapId, ShownRid);

    private void OnGetFarTeam(NewRole_GetFarTeam.response teams)
    {
        // Rounds up and never goes below 1: 23 teams give 32 / 10 = 3 pages, none give 9 / 10 = 0
        // and so 1.
        maxPage = (int)Math.Max(1, (teams.maxIndex + PerPage - 1) / PerPage);
        // The list may have shrunk since: on page 3 with 20 teams left, it goes to page 2 and asks
        // again, and shows nothing of this answer.
        if (page > maxPage)
        {
            page = maxPage;
            FS();
            return;
        }

        WritePage();
        if (mapId > 0)
        {
            m_Ctrl.hint.Text = Text(TextId.NoTeamWaitsHere);
            m_Ctrl.hint.SetActiveEx(teams.maxIndex == 0);
        }

        // Read before the list is switched on. FS has hidden it after a change of page or place,
        // so stay is false then; the asking in LookAgain leaves it visible, and stay is true.
        var isSeen = m_Ctrl.reuseTeam.GetActiveEx();
        m_Ctrl.reuseTeam.SetActiveEx(true);
        _teams.Show([.. _teams.InPlace(teams.teamsInfo.OrEmpty().Select(team => ((long)mapId, team)))], stay: isSeen);
    }

    private void WritePage() => PageArrows.Show(m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.txtPage, page, maxPage);
}

public class UINewFindTeamMapCtrl : UISubCtrlBase { public Image imgSelect; public Label txtName; public ButtonBase btn; }

public class UINewFindTeamMapScreen : Cell<UINewFindTeamMapCtrl, int>
{
    protected override void Fill()
    {
        m_Ctrl.txtName.Text = UIFindTeamScreen.NameOf(Row);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);
}

public class UINewFindTeamItemCtrl : UISubCtrlBase
{
    public UICommonHeadCtrl headCtrl;
    public Label txtLevel, txtFast, txtNum;
    public ButtonBase btn;
}

public class UINewFindTeamItemScreen : Cell<UINewFindTeamItemCtrl, (long Place, FarTeam Team)>
{
    /// <summary>
    /// leftNum is taken off this for the text: 2 left is written as 3/5.
    /// </summary>
    private const int Places = 5;

    protected override void Fill()
    {
        var (place, team) = Row;
        m_Ctrl.headCtrl.Use<UICommonHeadScreen>(new UICommonHeadScreenParam(team.learderRid, team.headId, team.name));
        (m_Ctrl.txtLevel.Text, m_Ctrl.txtNum.Text) = (Text(TextId.FullLevel, team.trans, team.level), $"{Places - team.leftNum}/{Places}");
        m_Ctrl.txtFast.SetActiveEx(team.fastFlg);
        m_Ctrl.btn.Node.SetGrey(Shown.roleAttr.teamIndex > 0);
        Now.On(m_Ctrl.btn.Clicked, () => ClientSendProtocolMsg.SendJoinFarTeam(team.learderRid, place, ShownRid));
    }
}
