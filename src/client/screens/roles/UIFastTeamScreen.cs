/*
 * Lets the player tap together a team from the account's logged-in roles and asks the server to
 * form it. The cells broadcast taps as events, the screen changes _team and shows the rows again,
 * and each cell then reads Holds and Leader to draw itself. Create checks the choice, keeps a copy
 * in _asked and sends it. Team messages are compared with that copy, and the window turns to the
 * leader once his team is the one asked for.
 */
namespace Client;

public class UIFastTeamCtrl : UICtrlBase
{
    public ButtonBase btnCreate;
    public ReuseLayout reuseLayout;
    public Label txtHint;
}
public class UIFastTeamItemCtrl : UISubCtrlBase
{
    public ButtonBase btn;
    public Image imgHead, imgTick;
    public Label txtName, txtLevel, txtLeader, txtTeam;
}

/// <summary>Puts roles of this account that are in the game into one team. The one chosen first leads it.</summary>
public class UIFastTeamScreen() : Screen<UIFastTeamCtrl>(UIConst.UIFastTeam)
{
    private const int Largest = 5;

    /// <summary>
    /// The order is that of the taps and carries meaning: the first is the leader. If he is taken
    /// out, the next one leads.
    /// </summary>
    private readonly List<long> _team = [];
    private Rows<RoleSwitchInfo> _roles;
    private List<RoleSwitchInfo> _offered = [];
    private List<long> _asked = [];

    /// <summary>
    /// It is 0 while nobody is chosen.
    /// </summary>
    public long Leader => _team.FirstOrDefault();

    protected override void Open()
    {
        _team.Clear();
        m_Ctrl.txtHint.Text = Text(TextId.FirstTappedLeads, Largest);
        Now.On(m_Ctrl.btnCreate.Clicked, Create);
        Now.On(EventManager.OnFastTeamSelectItem, (cell, _) => Choose(cell.Row.rid));
        // Both events end in the same toggle, which goes by _team and not by which event came.
        Now.On(EventManager.OnFastTeamCancelSelectItem, (cell, _) => Choose(cell.Row.rid));
        _roles = new(Now, m_Ctrl.reuseLayout, typeof(FastTeamItemScreen), role => role.rid) { Buttons = [m_Ctrl.btnCreate] };
        // Answers to requests for a single role are passed over, since they would shorten the
        // list.
        Now.Answer<Role_SwitchRoleGetInfo.request, Role_SwitchRoleGetInfo.response>(asked => asked.getAll, answer =>
        {
            _offered = [.. answer.cmdInfo.OrEmpty().Values.Where(role => Role.hadLoginRid.ContainsKey(role.rid)).OrderBy(role => role.pos)];
            _roles.Show(_offered, stay: true);
        });
        Now.AnswerOfAnyRole<Team_TeamInfo.request>(_ =>
        {
            // The leader's own record must name the same roles in the same order. Otherwise, or
            // when nothing was asked yet, the list is just fetched again.
            if (_asked is [var leader, ..] && MultiDataMgr<Role>.GetEx(leader).roleAttr.teamRids is { } team && team.SequenceEqual(_asked))
                TurnTo(leader);
            else
                Request();
        });
        Now.LookAgain(m_Ctrl.reuseLayout, Request);
        Request();

        void Request() => ClientSendProtocolMsg.SendSwitchRoleGetInfo(true, 0, ShownRid);
    }

    public bool Holds(long rid) => _team.Contains(rid);

    private void Choose(long rid)
    {
        // A member is removed and nothing more. Anybody else is added while there is room, so a
        // sixth tap changes nothing.
        if (!_team.Remove(rid) && _team.Count < Largest)
            _team.Add(rid);
        _roles.Show(_offered, stay: true);
    }

    private void Create()
    {
        if (_team.Count == 0)
        {
            Tip(TextId.ChooseRoleFirst);
            return;
        }

        // Find gives 0 when everybody is at peace, so any other value is the first role that can't
        // join now.
        if (_team.Find(rid => !MultiDataMgr<Role>.GetEx(rid).roleAttr.IsAtPeace) is not 0 and var busy)
        {
            Tip(TextId.NoTeamNow, Role.NameOf(busy));
            return;
        }

        const int create = 12;
        // A copy, because later taps change _team while the answer is compared with what was sent.
        _asked = [.. _team];
        // The ids go out joined with the leader first: 101 tapped before 205 gives 101-205.
        ClientSendProtocolMsg.SendProtocolMsg(new Role_NomalHandle.request { type = create, str = string.Join('-', _team) },
            session: false, ShownRid);
    }

    /// <summary>Only once the team stands: one of them may wait for a battle of which only the server knows.</summary>
    private void TurnTo(long leader)
    {
        CloseSelf();
        if (leader != Role.realCurLoginRid)
            SwitchRole.To(leader);
    }
}

public class FastTeamItemScreen : Cell<UIFastTeamItemCtrl, RoleSwitchInfo>
{
    protected override void Fill()
    {
        var team = (UIFastTeamScreen)m_Ctrl.parentScreen!;
        var (isMember, isLeader) = (team.Holds(Row.rid), team.Leader == Row.rid);
        m_Ctrl.imgHead.Sprite = UITool.GetHeadSprite(Row.headId);
        (m_Ctrl.txtName.Text, m_Ctrl.txtLevel.Text) = (StringUtil.TypedName(Row.name), $"Lv:{Row.level}");
        m_Ctrl.txtTeam.Text = Text(isMember ? TextId.TeamMember : UISwitchRoleItemScreen.PlaceInTeam(Row));
        m_Ctrl.imgTick.SetActiveEx(isMember);
        m_Ctrl.txtLeader.SetActiveEx(isLeader);
        m_Ctrl.txtTeam.SetActiveEx(!isLeader);
        // The handler keeps isMember as it was at this filling; the screen shows the rows again
        // after each tap, which brings it up to date.
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            if (isMember)
                EventManager.OnFastTeamCancelSelectItem.BroadcastMessage(this, isLeader);
            else
                EventManager.OnFastTeamSelectItem.BroadcastMessage(this, team.Leader == 0);
        });
    }
}
