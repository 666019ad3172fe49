/*
 * Runs the mail page: a list of friends, a list of strangers, and a system entry with uid 0 that
 * stands outside both. Open registers its handlers and then asks for both lists. Each list answer
 * replaces its list, redraws it, closes a conversation whose partner has gone, and may pick the
 * person wanted in SelectUid. A pick ends in Choose, which clears the other choices and has
 * UINewMailRightScreen show the letters. Unread counts live in the rows themselves, so they must
 * be changed before ShowFriends or ShowStrangers draws the rows and the points on the tabs.
 */
using MailFriend = SprotoType.NewEmail_GetNewEmailFriendList.response.friendInfo;
using MailStranger = SprotoType.StrangerEmail_GetStangerList.response.friendInfo;

namespace Client;

/// <summary>Page 1 are the friends, the other the strangers. Who has that number is chosen as soon as either lists him.</summary>
public record UINewMailScreenParameter(int tab, long uid) : ScreenParameter;

public class UINewMailCtrl : UICtrlBase
{
    /// <summary>
    /// toggle1 goes with fObj, HaoYouPoint and noFriend for the friends; toggle2 with sObj,
    /// MoShengRPoint and noStranger for the strangers.
    /// </summary>
    public ToggleBase toggle1, toggle2;
    public ReuseLayout reuseLayout, reuseStranger;
    public Node fObj, sObj;
    public Node HaoYouPoint, MoShengRPoint;
    public UINewMailRightCtrl rightCtrl;
    public ButtonBase btnBlack, btnChatSet;
    public UINewMailItemCtrl mailItemXTCtrl;
    public Label txtName;
    public Image imgIcon;
    public Node noFriend, noStranger;
}

/// <summary>Letters with friends and strangers, and the news of the game.</summary>
public class UINewMailScreen() : Screen<UINewMailCtrl, UINewMailScreenParameter>(UIConst.UINewMail, "uispr_friend")
{
    private UINewMailRightScreen mailRightScreen;
    private UINewMailItemScreen mailItemScreen;
    private Rows<MailFriend> _friends;
    private Rows<MailStranger> _strangers;
    /// <summary>
    /// Both lists are replaced whole by each answer and start empty, so ShowFriends, ShowStrangers
    /// and LeaveFormer can run before the first answer has come.
    /// </summary>
    private List<MailFriend> friendInfos = [];
    private List<MailStranger> strangerInfos = [];
    /// <summary>
    /// SelectUid above 0 is somebody still to be picked, 0 means that nobody was wanted, and -1
    /// that a choice has been made. _dropped holds the uid of the latest deletion answer, for which
    /// LeaveFormer gives no tip.
    /// </summary>
    private long SelectUid, _dropped;

    /// <summary>What has been begun to a stranger is finished as to a friend, should he become one.</summary>
    public Drafts Drafts { get; } = new(NetDataManager.Instance.BegunLetters);

    /// <summary>It leads back into the letter.</summary>
    public override bool OnEnter() => mailRightScreen.Line is { } line ? line.Focused = true : base.OnEnter();

    protected override void Open()
    {
        SelectUid = m_Param?.uid ?? 0;
        m_Ctrl.rightCtrl.SetActiveEx(false);
        mailRightScreen = m_Ctrl.rightCtrl.Use<UINewMailRightScreen>();
        mailItemScreen = m_Ctrl.mailItemXTCtrl.Use<UINewMailItemScreen>();
        // Gives mailItemScreen its Row, which ShowFriends reads for the point on the tab, so this
        // has to come before the first ShowFriends.
        ShowSystemEntry(0);
        _friends = new(Now, m_Ctrl.reuseLayout, typeof(UINewMailItemScreen), key: friend => friend.uid);
        _friends.Picked += (friend, _) =>
        {
            // Zeroed before ShowFriends, or the row and the tab would still count these letters.
            // Choose redraws only lists that were not picked, so this handler has to redraw its
            // own.
            friend.unReadMsgNum = 0;
            ShowFriends();
            Choose(() => mailRightScreen.Updata(friend), _friends);
        };
        _strangers = new(Now, m_Ctrl.reuseStranger, typeof(UINewMailStrangerItemScreen), key: stranger => stranger.uid);
        _strangers.Picked += (stranger, _) =>
        {
            stranger.unReadMsgNum = 0;
            ShowStrangers();
            Choose(() => mailRightScreen.UpdataStanger(stranger), _strangers);
        };

        Now.Opens<UIChatSetScreen>(m_Ctrl.btnChatSet);
        Now.Opens<UIGoodFriendBlacklistScreen>(m_Ctrl.btnBlack);
        Now.Answer<NewEmail_GetNewEmailFriendList.response>(OnGetNewEmailFriendList);
        Now.Answer<StrangerEmail_GetStangerList.response>(OnGetStangerList);
        Now.Answer<NewEmail_SendNewEmailMsgToClient.request>(letter =>
        {
            // Whoever is being read gets no unread mark. With 5 being read, a letter from 7 raises
            // the count of 7 from 0 to 1, while one from 5 changes nothing here.
            if (letter.senderRid == mailRightScreen.Reads)
                return;
            if (friendInfos.Find(friend => friend.uid == letter.senderRid) is { } writer)
                writer.unReadMsgNum++;
            ShowFriends();
        });
        Now.Answer<StrangerEmail_SendStrangerEmailMsgToRole.request>(letter =>
        {
            // Unlike with friends, nothing is counted here: the list is asked for anew, and its
            // answer brings the counts along with any stranger not listed before.
            if (letter.senderRid != mailRightScreen.Reads)
                ClientSendProtocolMsg.SendGetStangerList(ShownRid);
        });
        Now.Answer<NewEmail_GetNewFriendRoleInfo.response>(card =>
        {
            // The card of another role must not replace the player's own head and name; a target
            // of 0 is taken for the shown role.
            if (card.tarGetRid == 0 || card.tarGetRid == ShownRid)
                ShowMe(card.headId, card.name);
        });
        Now.Answer<NewEmail_ChangeNewFriendRoleInfo.response>(card => ShowMe(card.headId, card.name));
        Now.Answer<Role_SwitchRoleInfo.request>(_ => ClientSendProtocolMsg.SendGetNewFriendRoleInfo(ShownRid, ShownRid));
        Now.Answer<NewEmail_DelFriendByProtocal.response>(answer =>
        {
            // Kept before the list is asked for, because the answer to that request runs
            // LeaveFormer, which compares with it.
            _dropped = answer.fuid;
            ClientSendProtocolMsg.SendGetNewEmailFriendList(ShownRid);
        });
        Now.Answer<StrangerEmail_DelStanger.response>(_ => ClientSendProtocolMsg.SendGetStangerList(ShownRid));
        Now.Answer<Role_SendBlackList.request>(_ => ClientSendProtocolMsg.SendGetStangerList(ShownRid));
        Now.Answer<Friend_FriendInfo.request>(_ =>
        {
            ClientSendProtocolMsg.SendGetNewEmailFriendList(ShownRid);
            ClientSendProtocolMsg.SendGetStangerList(ShownRid);
        });
        foreach (var part in new[] { m_Ctrl.fObj, m_Ctrl.sObj, m_Ctrl.HaoYouPoint, m_Ctrl.MoShengRPoint })
            part.Active = false;
        // Both tabs are wired before one is switched on below, since the handler is what shows the
        // page and asks for its list.
        Page(m_Ctrl.toggle1, m_Ctrl.fObj, () => ClientSendProtocolMsg.SendGetNewEmailFriendList(ShownRid));
        Page(m_Ctrl.toggle2, m_Ctrl.sObj, () => ClientSendProtocolMsg.SendGetStangerList(ShownRid));
        ClientSendProtocolMsg.SendGetNewFriendRoleInfo(ShownRid, ShownRid);
        // Without a parameter this is false, as it is for tab 1; tab 2, or any other number, makes
        // it true.
        var startsWithStrangers = m_Param is { tab: not 1 };
        (startsWithStrangers ? m_Ctrl.toggle2 : m_Ctrl.toggle1).NewIsOn = true;
        // The other tab tells of unread letters, too.
        if (startsWithStrangers)
            ClientSendProtocolMsg.SendGetNewEmailFriendList(ShownRid);
        else
            ClientSendProtocolMsg.SendGetStangerList(ShownRid);
    }

    /// <summary>
    /// The request goes out whenever the tab is switched on, so coming back to a page also
    /// refreshes its list.
    /// </summary>
    private void Page(ToggleBase tab, Node page, Action request) => Now.On(tab.Changed, on =>
    {
        page.SetActiveEx(on);
        if (on)
            request();
    });

    /// <summary>Only who is being read is lit, whichever list he stands in; the system's entry is in none.</summary>
    private void Choose(Action show, object? list)
    {
        // A null list stands for the system's entry, and then both blocks below run. For a picked
        // stranger only the friends' choice is cleared, and the other way round.
        mailItemScreen.Mark(list == null);
        if (list != _friends)
        {
            _friends.Forget();
            ShowFriends();
        }

        if (list != _strangers)
        {
            _strangers.Forget();
            ShowStrangers();
        }

        // A choice also ends a wish that is still open, so that a later list answer can't lead the
        // player away to somebody else.
        SelectUid = -1;
        m_Ctrl.rightCtrl.SetActiveEx(true);
        show();
    }

    private void ShowSystemEntry(long unread)
    {
        mailItemScreen.Fill(new() { uid = 0, unReadMsgNum = unread }, 0, () =>
        {
            // Choose calls ShowFriends, which counts this row too, so it is zeroed first. With 2
            // letters here and none unread among the friends, the point on the tab goes out.
            mailItemScreen.Row.unReadMsgNum = 0;
            mailItemScreen.SetReadPoint(0);
            Choose(mailRightScreen.UpdataXT, null);
        });
        // The entry is filled anew with each friend list, so its light is worked out again: on
        // only while the right side is open at the system's letters.
        mailItemScreen.Mark(m_Ctrl.rightCtrl.GetActiveEx() && mailRightScreen.IsSystem);
    }

    private void ShowMe(long head, string name)
    {
        mailRightScreen.SetHeadName((int)head, name);
        m_Ctrl.txtName.Text = StringUtil.TypedName(name);
        m_Ctrl.imgIcon.Sprite = UITool.GetMail((int)head);
    }

    private void OnGetNewEmailFriendList(NewEmail_GetNewEmailFriendList.response answer)
    {
        var all = answer.friendList.OrEmpty().Values;
        // The server lists the system among the friends under uid 0. Its count is taken out here,
        // 0 if there is no such entry, and the line below keeps it out of the rows.
        ShowSystemEntry(all.FirstOrDefault(friend => friend.uid == 0)?.unReadMsgNum ?? 0);
        // True sorts above false when descending, so unread letters come first and being online
        // decides only among equals: an offline friend with 1 unread letter stands above an online
        // one with none.
        friendInfos = [.. all.Where(friend => friend.uid != 0).OrderByDescending(friend => friend.unReadMsgNum > 0)
            .ThenByDescending(friend => friend.isOnline)];
        m_Ctrl.noFriend.SetActiveEx(friendInfos.Count == 0);
        ShowFriends();
        LeaveFormer();
        if (friendInfos.Find(friend => friend.uid == mailRightScreen.Reads) is { } partner)
        {
            // A stranger who has become a friend writes among the friends.
            if (mailRightScreen.IsOfStranger)
                SelectUid = partner.uid;
            else
                mailRightScreen.SetPartner((int)partner.headId, partner.name);
        }

        // The index is looked up in the list as it was just sorted and shown; it is -1 if nobody
        // matches.
        PickWanted(_friends, friendInfos.FindIndex(friend => friend.uid == SelectUid), m_Ctrl.toggle1);
    }

    private void OnGetStangerList(StrangerEmail_GetStangerList.response answer)
    {
        strangerInfos = [.. answer.friendList.OrEmpty().Values.OrderByDescending(stranger => stranger.unReadMsgNum > 0)];
        m_Ctrl.noStranger.SetActiveEx(strangerInfos.Count == 0);
        ShowStrangers();
        LeaveFormer();
        // The check for a stranger's page matters because the friends' answer names the partner on
        // a friend's page.
        if (mailRightScreen.IsOfStranger && strangerInfos.Find(stranger => stranger.uid == mailRightScreen.Reads) is { } partner)
            mailRightScreen.SetPartner(UINewMailStangerScreen.Head, partner.name);
        PickWanted(_strangers, strangerInfos.FindIndex(stranger => stranger.uid == SelectUid), m_Ctrl.toggle2);
    }

    /// <summary>The letters of those who have parted can't be answered, nor what was in them be taken.</summary>
    private void LeaveFormer()
    {
        // A partner stays as long as either list has him, so a stranger who turns up among the
        // friends isn't closed. With 0 or less in Reads there is nobody to leave.
        if (mailRightScreen.Reads is not (> 0 and var other) || friendInfos.Exists(friend => friend.uid == other)
            || strangerInfos.Exists(stranger => stranger.uid == other))
            return;
        // He may have been in the middle of a letter.
        if (!mailRightScreen.IsOfStranger && other != _dropped)
            Tip(TextId.NoFriendsAnyMore, mailRightScreen.PartnerName);
        // Comes after the tip, which still needs PartnerName.
        mailRightScreen.Leave();
        m_Ctrl.rightCtrl.SetActiveEx(false);
    }

    /// <summary>The tabs tell of letters on the page that is not shown.</summary>
    private void ShowFriends()
    {
        _friends.Show(friendInfos, stay: true);
        // The system's row isn't in friendInfos and is appended only for this count: with no
        // friends at all and 1 system letter, the tab still shows its point.
        m_Ctrl.HaoYouPoint.SetActiveEx(friendInfos.Append(mailItemScreen.Row).Any(writer => writer.unReadMsgNum > 0));
    }

    private void ShowStrangers()
    {
        _strangers.Show(strangerInfos, stay: true);
        m_Ctrl.MoShengRPoint.SetActiveEx(strangerInfos.Exists(stranger => stranger.unReadMsgNum > 0));
    }

    private void PickWanted<T>(Rows<T> rows, int found, ToggleBase page)
    {
        // If this list lacks the wanted person, SelectUid stays as it is, and the answer with the
        // other list can still find him.
        if (SelectUid <= 0 || found < 0)
            return;
        // Cleared before the tab is switched, since that can ask for the list again, and its
        // answer would pick the same person a second time.
        SelectUid = -1;
        page.NewIsOn = true;
        rows.PickSoon(found);
    }
}

public class UINewMailStrangerItemCtrl : UISubCtrlBase
{
    public Image bg, imgIcon;
    public Label txtName;
    public Node line, notLine;
    public ButtonBase btn, btnDel, btnAdd;
    public Node imgPoint;
    public Label txtPoint;
}

public class UINewMailStrangerItemScreen : Cell<UINewMailStrangerItemCtrl, MailStranger>
{
    public override void Mark(bool chosen) => m_Ctrl.bg.SetActiveEx(chosen);

    protected override void Fill()
    {
        m_Ctrl.imgIcon.Sprite = UITool.GetMail(UINewMailStangerScreen.Head);
        m_Ctrl.txtName.Text = StringUtil.TypedName(Row.name);
        m_Ctrl.line.SetActiveEx(Row.isOnline);
        m_Ctrl.notLine.SetActiveEx(!Row.isOnline);
        m_Ctrl.imgPoint.SetActiveEx(Row.unReadMsgNum > 0);
        m_Ctrl.txtPoint.Text = UINewMailItemScreen.Count(Row.unReadMsgNum);
        Now.On(m_Ctrl.btn.Clicked, Pick);
        Now.On(m_Ctrl.btnDel.Clicked, Delete);
        // A friend request names the stranger by rid, while deleting names him by uid.
        Now.On(m_Ctrl.btnAdd.Clicked, () => ClientSendProtocolMsg.SendNewFrendRequest(Row.rid, true, ShownRid));
    }

    private void Delete()
    {
        // Copied before the question is put, so that a later yes concerns the stranger who was
        // asked about, even if the cell shows another row by then.
        var stranger = Row.uid;
        Ask(Text(TextId.AskToForgetStranger, StringUtil.TypedName(Row.name)),
            () => ClientSendProtocolMsg.SendDelStanger(stranger, ShownRid));
    }

    public override void Announce() => EventManager.OnStranger.BroadcastMessage(Row);
}
