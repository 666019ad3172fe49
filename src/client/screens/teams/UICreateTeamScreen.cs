/*
 * Shows the role's team in five places and lets the player create, leave, dissolve or fill it.
 * Buttons send requests or open windows; they don't alter the list themselves. When news of the
 * team arrives, Refresh copies the members from the role's record, sets the buttons and rebuilds
 * the cells, and OnUpdateItem hands each cell its member, the first of the team and what a tap may
 * do. The cell draws a free place, a companion or a role, and decides on a tap between that action
 * and the member's menu.
 */
namespace Client;

public class UICreateTeamCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public ButtonBase btnCreate, btnDimoss, btnInvite;
    [Optional] public Label? txtDimoss;
    public ToggleEx togTeamIsOn;
}

/// <summary>The role's team: a place for each of five members.</summary>
public class UICreateTeamScreen : Page<UICreateTeamCtrl>
{
    /// <summary>
    /// The number of cells, whatever the size of the team. CanInvite counts players alone against
    /// it: 3 players and 2 companions fill the places, yet 3 &lt; 5 still lets the leader invite.
    /// </summary>
    private const int Places = 5;

    public List<TeamInfo> teamInfos = [];

    /// <summary>
    /// The join flag last taken from the record, not the player's click. If both are false and the
    /// player switches on, Refresh finds false == false and leaves the toggle as he set it.
    /// </summary>
    private bool _isOpen;
    private bool Leads => Shown.roleAttr.teamStatus == (long)TeamStatus.LEADER;

    /// <summary>Companions make room for whoever comes.</summary>
    private bool CanInvite => Leads && teamInfos.Count(member => member.partnerInfo == null) < Places;

    protected override void Open()
    {
        Now.On(m_Ctrl.togTeamIsOn.onValueChanged, on => ClientSendProtocolMsg.SendRoleTeamJoin(on, ShownRid));
        Now.On(m_Ctrl.btnCreate.Clicked, () => ClientSendProtocolMsg.SendTeamCreate(ShownRid));
        Now.On(m_Ctrl.btnDimoss.Clicked, () =>
        {
            if (Leads)
                UITeamMenuScreen.AskToDissolve(Shown);
            else
                ClientSendProtocolMsg.SendTeamLeave(ShownRid);
        });
        Now.On(m_Ctrl.btnInvite.Clicked, Invite);
        Now.Route<Role_RoleInfo.request>(arg => Refresh(arg.rid));
        // What was pressed without a line hasn't been heard.
        Now.Answer<Role_RoleLogin.response>(_ => m_Ctrl.togTeamIsOn.Show(_isOpen = Shown.roleAttr.teamJoinFlag));
        Now.On(EventManager.OnUpdateTeamInfo, Refresh);
        m_Ctrl.reuseLayout.cellScreenBase = typeof(CreateTeamItemScreen);
        m_Ctrl.reuseLayout.onUpdateCell = OnUpdateItem;
        m_Ctrl.reuseLayout.cellCount = Places;
        m_Ctrl.togTeamIsOn.Show(_isOpen = Shown.roleAttr.teamJoinFlag);
        Refresh(ShownRid);
    }

    private void Refresh(long rid)
    {
        if (rid != ShownRid)
            return;
        teamInfos = [.. Shown.teamInfos.OrEmpty().Values];
        m_Ctrl.btnDimoss.SetActiveEx(teamInfos.Count > 0);
        m_Ctrl.btnCreate.SetActiveEx(teamInfos.Count == 0);
        m_Ctrl.btnInvite.SetActiveEx(CanInvite);
        if (m_Ctrl.txtDimoss is { } text)
            text.Text = Text(Leads ? TextId.DissolveTeam : TextId.LeaveTeam);
        // What the player has just clicked isn't in the record yet.
        if (Shown.roleAttr.teamJoinFlag != _isOpen)
            m_Ctrl.togTeamIsOn.Show(_isOpen = !_isOpen);
        m_Ctrl.reuseLayout.Rebuild(isMandatory: false);
    }

    private void OnUpdateItem(SubScreenBase cell, int index)
    {
        // Null past the end: with 3 members, places 3 and 4, counted from 0, are free. A
        // companion's tap leads to the companion page for the leader alone; a free place invites
        // as long as CanInvite holds.
        var member = teamInfos.ElementAtOrDefault(index);
        ((CreateTeamItemScreen)cell).UpdateItem(member, teamInfos.FirstOrDefault(),
            member?.partnerInfo != null ? Leads ? ShowCompanions : null : CanInvite ? Invite : null);
    }

    /// <summary>
    /// Does nothing where the page doesn't sit in a team window.
    /// </summary>
    private void ShowCompanions()
    {
        if (m_Ctrl.parentScreen?.ctrl is TeamCtrl window)
            window.tabFriend.isOn = true;
    }

    private void Invite() => GameUIManager.Instance.OpenUI<UITeamInvitaScreen>(
        new UITeamInvitaScreenParam(ETeamInvitaMode.Friend, teamInfos), isAsycLoad: true);
}

public class CreateTeamItemCtrl : UISubCtrlBase
{
    public Label txtMembers;
    public CommonPetCtrl imgRide;
    public Image imgAdd, imgBg;
    public Label txtName, txtLv, txtCont;
    public Node rolePos;
    public RawImage raw;
    public ButtonBase btn;
    public Node menuPos;
}

public class CreateTeamItemScreen : Sub<CreateTeamItemCtrl>
{
    private const float FigureScale = 0.65f;

    /// <summary>
    /// Belongs to this cell and is cleared when the cell is unbound, destroyed or left without a
    /// member.
    /// </summary>
    private readonly FigurePicture _figure = new();

    public TeamInfo? teamInfo;

    private Action? _tapped;

    public override void UnBind()
    {
        _figure.Clear();
        base.UnBind();
    }

    public override void OnDestroy()
    {
        _figure.Clear();
        base.OnDestroy();
    }

    /// <param name="member">None for a free place.</param>
    /// <param name="first">The first of the team: a companion is as far as its owner.</param>
    /// <param name="tapped">What a tap does on a free place or a companion, if anything.</param>
    public void UpdateItem(TeamInfo? member, TeamInfo? first, Action? tapped)
    {
        teamInfo = member;
        _tapped = tapped;
        // Ends what the previous filling listened to; the cell is filled repeatedly, and a tap
        // would otherwise be answered more than once.
        Now.End();
        Now.On(m_Ctrl.btn.Clicked, OnClickBtn);
        // Others don't give way under the finger.
        m_Ctrl.btn.Node.Get<Image>()!.HitTarget = tapped != null || member is { partnerInfo: null };
        m_Ctrl.imgAdd.SetActiveEx(member == null && tapped != null);
        m_Ctrl.txtCont.SetActiveEx(false);
        m_Ctrl.imgBg.SetActiveEx(member == null);
        m_Ctrl.txtName.SetActiveEx(member != null);
        m_Ctrl.txtLv.SetActiveEx(member != null);
        // Leader is whoever stands first in the list, whatever his status says.
        m_Ctrl.txtMembers.Text = Text(member == null ? TextId.InTeam : member == first ? TextId.TeamLeader : TextId.TeamMember);
        // Without a role the comparison is null > 0 and so false, which keeps a missing member
        // from being read after it.
        m_Ctrl.imgRide.SetActiveEx(member?.roleAttr?.battlePetImage > 0 && member.partnerInfo == null);
        m_Ctrl.imgRide.Use<CommonPetScreen>().PetHeadImage((int)(member?.roleAttr?.battlePetImage ?? 0));
        if (member == null)
        {
            _figure.Clear();
            m_Ctrl.raw.SetActiveEx(false);
        }
        else if (member.partnerInfo is { } partner)
        {
            var row = Common.m_Configs.GetPartnerByID(partner.partnerId);
            (m_Ctrl.txtName.Text, m_Ctrl.txtLv.Text) = (row == null ? "" : Text(row.name),
                first?.roleAttr is { } owner ? StringUtil.GetRoleLevel(owner) : "");
            _figure.Show(m_Ctrl.raw, new() { imageId = row?.imageId ?? 0 }, FigureScale);
        }
        else if (member.roleAttr is { } role)
        {
            var isNpc = role.roleType == (long)RoleType.NPC;
            m_Ctrl.txtName.Text = isNpc ? DataManager.Instance.GetNpcNameById(role.rid) : StringUtil.TypedName(role.name);
            m_Ctrl.txtLv.Text = isNpc ? "" : StringUtil.GetRoleLevel(role);
            _figure.Show(m_Ctrl.raw, Latest(role), FigureScale);
        }
    }

    /// <summary>
    /// Prefers the attributes held in m_OtherRoleScriptMaps, then the shown role's own record, and
    /// takes the team's entry when neither applies.
    /// </summary>
    private RoleAttr Latest(RoleAttr member) =>
        Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(member.rid)?.m_Role?.roleAttr
        ?? (member.rid == ShownRid ? Shown.roleAttr : member);

    private void OnClickBtn()
    {
        // Matches a free place as well as a companion, since null fails the pattern too. Roles of
        // type PARTNER open no menu.
        if (teamInfo is not { partnerInfo: null })
            _tapped?.Invoke();
        else if (teamInfo.roleAttr is { } role && role.roleType != (long)RoleType.PARTNER)
            GameUIManager.Instance.OpenUI<UITeamMenuScreen>(new UITeamMenuScreenParam(role, m_Ctrl.menuPos.Position), isAsycLoad: true);
    }
}
