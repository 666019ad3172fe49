/*
 * Shows the members of the role's team as rows, or emptyGo when there are none, and opens the team
 * window from two buttons. Open fills the rows once by teamIndex; later a role message or
 * OnUpdateTeamInfo leads to Refresh, which passes over a rid other than the shown one.
 */
namespace Client;

public class TaskPanelTeamCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public Node emptyGo;
    public ButtonBase btnCreate, btnFind;
}

/// <summary>The role's team, or the ways to one.</summary>
public class TaskPanelTeamScreen : Page<TaskPanelTeamCtrl>
{
    public List<TeamInfo> teamInfos = [];

    private Rows<TeamRow> _rows;

    protected override void Open()
    {
        Now.On(m_Ctrl.btnCreate.Clicked, OnClickCreate);
        Now.On(m_Ctrl.btnFind.Clicked, OnClickFind);
        Now.Route<Role_RoleInfo.request>(arg => Refresh(arg.rid));
        Now.On(EventManager.OnUpdateTeamInfo, Refresh);
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(TeamPanelItemScreen), row => row.Member);
        Show(Shown.roleAttr.teamIndex > 0);
    }

    public void OnClickCreate() => GameUIManager.Instance.OpenUI<UITeamScreen>(new UITeamScreenParam(ETeamMode.Team), true);
    public void OnClickFind() => GameUIManager.Instance.OpenUI<UITeamScreen>(new UITeamScreenParam(ETeamMode.Find), true);

    private void Refresh(long rid)
    {
        if (rid == ShownRid)
            Show(true);
    }

    private void Show(bool hasTeam)
    {
        teamInfos = hasTeam ? [.. Shown.teamInfos.OrEmpty().Values] : [];
        // The count decides, not hasTeam: Refresh passes true without a look at teamIndex, so an
        // empty team still brings up emptyGo.
        m_Ctrl.emptyGo.Active = teamInfos.Count == 0;
        _rows.Show(TeamRow.Of(teamInfos));
    }
}
