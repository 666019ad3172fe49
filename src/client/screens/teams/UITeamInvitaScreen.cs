/*
 * Lists online friends or family members who can be asked into the team, and sends the invitations
 * one by one. Choosing a tab runs SetMode, which empties the list and requests fresh data; the
 * answers end in Show, each filtered by MayAsk. News about the team, the family or friends mostly
 * leads to another request rather than a change in place, since the list depends on what others
 * are doing now. The set _asked keeps whoever was invited since opening out of the list, and the
 * window closes once the team is full or an invitation leaves nobody to ask.
 */
using FriendRow = SprotoType.Friend_GetFriendList.response.friendInfo;

namespace Client;

public enum ETeamInvitaMode { Famly, Friend }

public record UITeamInvitaScreenParam(ETeamInvitaMode mode, List<TeamInfo> teamInfos) : ScreenParameter
{
    /// <summary>Who is in the team already.</summary>
    public List<TeamInfo> teamInfos = teamInfos;
}

public class UITeamInvitaCtrl : UICtrlBase
{
    public ButtonBase btnInvita;
    public Tab tabFriend, tabFamly;
    public Node goEmpty;
    public ReuseLayout reuseLayout;
}

/// <summary>Whom the role can ask into its team: friends, and members of its family who are there.</summary>
public class UITeamInvitaScreen() : Screen<UITeamInvitaCtrl, UITeamInvitaScreenParam>(UIConst.UITeamInvita)
{
    /// <summary>
    /// Rids invited since the window was opened. MayAsk leaves them out, so a refreshed list
    /// doesn't bring them back.
    /// </summary>
    private readonly HashSet<long> _asked = [];
    /// <summary>
    /// The rid invited last, the one a NoTeamNow tip is taken to be about. It needs no reset in
    /// Open: with _asked emptied, removing an old rid gives false and nothing happens.
    /// </summary>
    private long _last;
    private Rows<RoleAttr> _candidates;
    private ETeamInvitaMode _mode;

    /// <summary>Who is chosen in the list that is shown; 0 for nobody.</summary>
    public long selectRid => _candidates.Chosen.FirstOrDefault()?.rid ?? 0;

    protected override void Open()
    {
        _asked.Clear();
        _candidates = new(Now, m_Ctrl.reuseLayout, typeof(UITeamInvitaItemScreen), role => role.rid) { Buttons = [m_Ctrl.btnInvita] };
        _candidates.Picked += (role, _) => EventManager.OnSelectItem.BroadcastMessage(role.rid, -1);
        Now.On(m_Ctrl.btnInvita.Clicked, OnClickInvita);
        Now.Answer<Friend_GetFriendList.response>(GetFriendList);
        Now.Answer<Friend_FriendInfo.request>(_ => AskWhoIsThere());
        Now.Answer<Guild_GuildInfo.request>(_ => SetMode(_mode));
        // The answer itself isn't read here; ShowFamily takes the members from GuildMemberInfo.
        Now.Answer<Guild_GuildMemberInfo.response>(_ => ShowFamily());
        Now.Answer<Guild_UpdateGuildMember.request>(_ => AskWhoIsThere());
        Now.Answer<Team_TeamInfo.request>(team =>
        {
            // A sync tells only of wounds and the like. Who follows somebody invites nobody.
            if (team.syncFlag)
                return;
            if (IsFull)
                CloseSelf();
            else
                AskWhoIsThere();
        });
        // A fight is soon over: whoever hunts would otherwise be gone from the list after the first attempt.
        Now.Answer<Other_SystemTip.request>(tip =>
        {
            if (tip.lanID == (long)TextId.NoTeamNow && _asked.Remove(_last))
                AskWhoIsThere();
        });
        // Both handlers are in place before a tab is turned on at the end of Open, so that this
        // change can start the first request.
        Now.WhenOn(m_Ctrl.tabFriend.toggle.Changed, () => SetMode(ETeamInvitaMode.Friend));
        Now.WhenOn(m_Ctrl.tabFamly.toggle.Changed, () => SetMode(ETeamInvitaMode.Famly));
        (m_Param?.mode == ETeamInvitaMode.Famly ? m_Ctrl.tabFamly : m_Ctrl.tabFriend).isOn = true;
    }

    private bool IsFull => Shown.roleAttr.teamIndex > 0 && Shown.roleAttr.teamRids.OrEmpty().Count >= Company.LargestTeam;

    /// <summary>
    /// True for whoever isn't in the team list given to the window. Without a parameter the
    /// comparison is null != true, so everybody passes.
    /// </summary>
    public bool isInvita(long rid) => m_Param?.teamInfos.Exists(member => member.roleAttr?.rid == rid) != true;

    private void SetMode(ETeamInvitaMode mode)
    {
        _mode = mode;
        _candidates.Forget();
        // Show([]) turns the note about an empty list on, which is why goEmpty is switched off
        // only after it. In family mode the members already known fill the list until the answer
        // comes.
        Show([]);
        ShowFamily();
        // Until the answer comes nobody knows.
        m_Ctrl.goEmpty.Active = false;
        AskWhoIsThere();
    }

    /// <summary>News of a member of the family don't tell whether he has a team.</summary>
    private void AskWhoIsThere()
    {
        if (_mode == ETeamInvitaMode.Famly)
            ClientSendProtocolMsg.SendGuildMemberInfo(Shown.roleAttr.guildId, 1, ShownRid);
        else
            ClientSendProtocolMsg.SendGetFriendList(ShownRid);
    }

    private void ShowFamily()
    {
        // An answer may come after the player has changed tabs. Without this check it would put
        // family members into the list of friends; GetFriendList guards itself the same way.
        if (_mode == ETeamInvitaMode.Famly)
            Show(Singleton<GuildMemberInfo>.Instance.m_GuildMemberInfos.Values
                .Where(member => Shown.roleAttr.guildId > 0 && member.memberOnline).Select(member => member.memberAttr).Where(MayAsk));
    }

    private void GetFriendList(Friend_GetFriendList.response friends)
    {
        // The role kept by Friend is preferred; only if it is missing is one built from the few
        // fields of the row.
        if (_mode == ETeamInvitaMode.Friend)
            Show(friends.friendInfoList.OrEmpty().Values.Where(friend => friend.isOnLine)
                .Select(friend => Singleton<Friend>.Instance.m_FirendList.GetValueOrDefault(friend.rid) ?? RoleOf(friend)).Where(MayAsk));
    }

    private bool MayAsk(RoleAttr role) =>
        role.rid != ShownRid && !_asked.Contains(role.rid) && isInvita(role.rid) && Shown.roleAttr.WhyNotInvite(Shown.Latest(role)) == 0;

    /// <summary>
    /// The row gives no teamInviteFlag here, so it is set to true: a friend known only by his row
    /// isn't left out on account of that flag.
    /// </summary>
    private static RoleAttr RoleOf(FriendRow friend) => new()
    {
        rid = friend.rid,
        name = friend.name,
        headId = friend.headId,
        level = friend.level,
        trans = friend.trans,
        teamInviteFlag = true,
    };

    private void Show(IEnumerable<RoleAttr> roles)
    {
        // Copied first, because the query would otherwise run once for the count and again for the
        // list.
        List<RoleAttr> shown = [.. roles];
        m_Ctrl.goEmpty.Active = shown.Count == 0;
        _candidates.Show(shown, stay: true);
        if (selectRid == 0)
            _candidates.PickOnly();
    }

    /// <summary>
    /// The request goes out before the list changes, as Show may change selectRid. With 11, 12 and
    /// 13 listed and 12 chosen, 12 joins _asked and 11 and 13 remain; had 12 been alone, the list
    /// would be empty and the window would close.
    /// </summary>
    private void OnClickInvita()
    {
        if (selectRid == 0)
        {
            Tip(_candidates.All.Count == 0 ? TextId.NobodyToInvite : TextId.ChooseRoleFirst);
            return;
        }

        ClientSendProtocolMsg.SendTeamInvite(selectRid, ShownRid);
        // Without a line nobody has been asked.
        if (Common.m_ThreadPoolMgr.IsLost(ShownRid))
            return;
        // Whoever gathers a team asks one after the other.
        _asked.Add(_last = selectRid);
        Show([.. _candidates.All.Where(MayAsk)]);
        if (_candidates.All.Count == 0)
            CloseSelf();
    }
}

public class UITeamInvitaItemCtrl : UISubCtrlBase { public UICommonHeadCtrl headCtrl; public Label txtName, txtLev; public Toggle togBg; }

public class UITeamInvitaItemScreen : Cell<UITeamInvitaItemCtrl, RoleAttr>
{
    protected override void Fill()
    {
        (m_Ctrl.txtName.Text, m_Ctrl.txtLev.Text) = (StringUtil.TypedName(Row.name), StringUtil.GetRoleLevel(Row));
        m_Ctrl.headCtrl.Use<UICommonHeadScreen>(new UICommonHeadScreenParam(Row.rid, Row.headId, ""));
        Now.WhenOn(m_Ctrl.togBg.Changed, () => Pick());
    }

    public override void Mark(bool chosen)
    {
        // Turning the toggle on can lead back to Pick through Changed, so it is touched only when
        // it differs.
        if (m_Ctrl.togBg.IsOn != chosen)
            m_Ctrl.togBg.IsOn = chosen;
    }
}
