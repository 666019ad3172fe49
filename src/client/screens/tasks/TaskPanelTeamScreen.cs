namespace Client;

public partial class TaskPanelTeamCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public Node emptyGo;
    public ButtonBase btnCreate, btnFind;
}

public partial class TeamPanelItemCtrl : UISubCtrlBase
{
    public Image imgIcon, ImgLeader, ImgAfk;
    public Label txtName, txtLv;
    public ButtonBase btn;
    public Node menuPos;
}

/// <summary>The role's team, or the ways to one.</summary>
public partial class TaskPanelTeamScreen(UISubCtrlBase control, ScreenParameter? p) : Page<TaskPanelTeamCtrl, ScreenParameter>(control, p)
{
    public List<TeamInfo> teamInfos = [];

    private Rows<TeamInfo> _rows;

    private static Role Me => Singleton<Role>.Instance;

    protected override void Open()
    {
        Now.On(m_Ctrl.btnCreate.Clicked, OnClickCreate);
        Now.On(m_Ctrl.btnFind.Clicked, OnClickFind);
        Now.Route<Role_RoleInfo.request>(RoleInfoResponse);
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(TeamPanelItemScreen), member => member);
        Show(Me.roleAttr.teamIndex > 0);
    }

    public void OnClickCreate() => GameUIManager.Instance.OpenUI<UITeamScreen>(new UITeamScreenParam(ETeamMode.Team), true);
    public void OnClickFind() => GameUIManager.Instance.OpenUI<UITeamScreen>(new UITeamScreenParam(ETeamMode.Find), true);

    private void RoleInfoResponse(MessageRouteArg arg)
    {
        if (arg.rid == Role.realCurLoginRid)
            Show(true);
    }

    private void Show(bool hasTeam)
    {
        teamInfos = hasTeam ? [.. Me.teamInfos.OrEmpty().Values] : [];
        m_Ctrl.emptyGo.Active = teamInfos.Count == 0;
        _rows.Show(teamInfos);
    }
}

public partial class TeamPanelItemScreen(UISubCtrlBase control, ScreenParameter? p) : Cell<TeamPanelItemCtrl, TeamInfo>(control, p)
{
    protected override void Fill()
    {
        var role = Row.roleAttr;
        var partner = Row.partnerInfo is { } info ? Common.m_Configs?.GetPartnerByID((int)info.partnerId) : null;
        m_Ctrl.imgIcon.Sprite = UITool.GetHeadSprite(partner?.headId ?? (role.roleType == (long)RoleType.NPC ? role.imageId : role.headId));
        m_Ctrl.txtName.Text = partner != null ? Text(partner.name) : role.roleType == (long)RoleType.NPC ? DataManager.Instance.GetNpcNameById(role.rid) : StringUtil.TypedName(role.name);
        m_Ctrl.txtLv.Text = role.roleType == (long)RoleType.NPC ? "" : StringUtil.GetRoleLevel(role);
        m_Ctrl.ImgLeader.SetActiveEx(role.teamStatus == (long)TeamStatus.LEADER);
        m_Ctrl.ImgAfk.SetActiveEx(role.teamStatus == (long)TeamStatus.AFK);
    }
}
