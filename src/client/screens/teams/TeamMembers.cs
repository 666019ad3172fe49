/*
 * Turns team members into rows and fills the narrow cells that show them. TeamRow.Of pairs each
 * member with the first of the team, and TeamMemberScreen.Fill draws a companion or a role from
 * that pair. A click first announces the cell through Chosen, then opens the companion page or the
 * role's menu. The two subclasses choose the head picture, the event and the window that shows
 * companions.
 */
namespace Client;

/// <summary>A member of a team, and the first of that team: companions are as far as their owner.</summary>
public sealed record TeamRow(TeamInfo Member, TeamInfo First)
{
    /// <summary>
    /// For an owner A with a companion P this gives (A, A) and (P, A). An empty team gives no rows,
    /// as team[0] is read only when there is a member.
    /// </summary>
    public static List<TeamRow> Of(List<TeamInfo> team) => [.. team.Select(member => new TeamRow(member, team[0]))];
}

public abstract class TeamMemberCtrl : UISubCtrlBase
{
    public Image imgIcon, ImgLeader, ImgAfk;
    public Label txtName, txtLv;
    public ButtonBase btn;
    public Node menuPos;
}

public class TeamItemCtrl : TeamMemberCtrl;
public class TeamPanelItemCtrl : TeamMemberCtrl;

/// <summary>A member in one of the narrow lists of the main screen. A click opens the menu beside it.</summary>
public abstract class TeamMemberScreen<C> : Cell<C, TeamRow> where C : TeamMemberCtrl
{
    public TeamInfo teamInfo => Row.Member;

    protected long Companion => teamInfo.partnerInfo?.partnerId ?? 0;

    protected abstract Sprite? HeadOf(PartnerDefine partner);
    protected abstract void Chosen();
    protected abstract void ShowCompanions();

    protected override void Fill()
    {
        var (role, isNpc) = (teamInfo.roleAttr, teamInfo.roleAttr?.roleType == (long)RoleType.NPC);
        if (teamInfo.partnerInfo is { } info)
        {
            // A companion's name and head come from the configs and stay empty for an unknown ID;
            // its level is that of the team's first member.
            var partner = Common.m_Configs.GetPartnerByID(info.partnerId);
            (m_Ctrl.imgIcon.Sprite, m_Ctrl.txtName.Text) = partner == null ? (null, "") : (HeadOf(partner), Text(partner.name));
            m_Ctrl.txtLv.Text = Row.First.roleAttr is { } owner ? StringUtil.GetRoleLevel(owner) : "";
        }
        else if (role != null)
        {
            // NPCs have their picture from imageId instead of headId, and no level.
            m_Ctrl.imgIcon.Sprite = UITool.GetHeadSprite(isNpc ? role.imageId : role.headId);
            m_Ctrl.txtName.Text = isNpc ? DataManager.Instance.GetNpcNameById(role.rid) : StringUtil.TypedName(role.name);
            m_Ctrl.txtLv.Text = isNpc ? "" : StringUtil.GetRoleLevel(role);
        }

        m_Ctrl.ImgLeader.SetActiveEx(role?.teamStatus == (long)TeamStatus.LEADER);
        // Whoever drives them is there, though he doesn't walk along.
        m_Ctrl.ImgAfk.SetActiveEx(!isNpc && role?.teamStatus is (long)TeamStatus.AFK or (long)TeamStatus.LOGOUT);
        Now.On(m_Ctrl.btn.Clicked, OnClickBtn);
    }

    private void OnClickBtn()
    {
        Chosen();
        // A companion opens its page just for the role that heads the team; for others a click on
        // it ends with the announcement. Members with neither companion nor role open nothing
        // either.
        if (teamInfo.partnerInfo != null && Row.First.roleAttr?.rid == ShownRid)
            ShowCompanions();
        else if (teamInfo is { partnerInfo: null, roleAttr: { } role })
            GameUIManager.Instance.OpenUI<UITeamMenuScreen>(new UITeamMenuScreenParam(role, m_Ctrl.menuPos.Position), isAsycLoad: true);
    }
}

public class TeamItemScreen : TeamMemberScreen<TeamItemCtrl>
{
    protected override Sprite? HeadOf(PartnerDefine partner) => UITool.GetHeadSprite(partner.imageId);
    protected override void Chosen() => EventManager.OnSelectTeamItem.BroadcastMessage(this);
    protected override void ShowCompanions() => Now.Open<UINewTeamScreen>(new UINewTeamParam(ETeamMode.Friend, Companion));
}

public class TeamPanelItemScreen : TeamMemberScreen<TeamPanelItemCtrl>
{
    protected override Sprite? HeadOf(PartnerDefine partner) => UITool.GetPartnerSprite(partner.headId);
    protected override void Chosen() => EventManager.OnSelectMember.BroadcastMessage(this);
    protected override void ShowCompanions() => Now.Open<UITeamScreen>(new UITeamScreenParam(ETeamMode.Friend, Companion));
}
