/*
 * Shows the role's friends and a chat with the one who is picked. The server's list fills the
 * rows, and picking one leads through InitChatScreen to the chat's UpdateScreen. Both screens
 * listen to OnGetPrivateChatMsg, the outer one for the unread points and the chat for its lines
 * and for the text that waits to be confirmed. The unread set belongs to `Shown` and is changed in
 * place by the list and its rows. A hidden chat keeps its last friend, so whether a talk is going
 * on depends on the pane being visible too.
 */
using RoleFriend = SprotoType.Friend_GetFriendList.response.friendInfo;

namespace Client;

public class UIGoodFriendCtrl : UICtrlBase
{
    public ButtonBase btnBlacklist;
    public Node goNoInfo, noFriend;
    public RawImage figure;
    public UIGoodFriendChatCtrl chatCtrl;
    public ReuseLayout reuseLayout;
}

/// <summary>The role's friends, and beside them what is said with the one that has been chosen.</summary>
public class UIGoodFriendScreen() : Screen<UIGoodFriendCtrl>(UIConst.UIGoodFriend)
{
    private HashSet<long> Unread => Shown.UnreadFriends;

    protected override void Open()
    {
        var friends = new Rows<RoleFriend>(Now, m_Ctrl.reuseLayout, typeof(UIGoodFriendItemScreen), key: friend => friend.rid);
        friends.Picked += (friend, _) =>
        {
            // Drawn again because the points are set in Fill, from the unread set that Announce
            // takes the picked friend out of.
            friends.Show(friends.All, stay: true);
            InitChatScreen(friend);
        };
        Now.On(EventManager.OnGetPrivateChatMsg, _ =>
        {
            // Words from the friend whose chat is open count as read. They are removed before the
            // rows are drawn, or the point would show.
            Unread.RemoveWhere(IsTalkingTo);
            friends.Show(friends.All, stay: true);
        });
        Now.Opens<UIGoodFriendBlacklistScreen>(m_Ctrl.btnBlacklist);
        Now.Answer<Friend_GetFriendList.response>(answer =>
        {
            // Takes out those who are friends no longer, as there is no row on which their words
            // could be marked as read.
            Unread.IntersectWith(answer.friendInfoList.OrEmpty().Keys);
            // Unread words go before being online: an offline friend who has written stands above
            // an online one who hasn't.
            friends.Show([.. answer.friendInfoList.OrEmpty().Values.OrderByDescending(friend => Unread.Contains(friend.rid))
                .ThenByDescending(friend => friend.isOnLine)], stay: true);
            m_Ctrl.noFriend.SetActiveEx(answer.friendInfoList.OrEmpty().Count == 0);
            if (Chat is not { Friend: { } partner } chat)
                return;
            // Only the data is replaced, without UpdateScreen, so the chat isn't built anew.
            // OnClickSend then goes by the friend's present online state.
            if (answer.friendInfoList.OrEmpty().TryGetValue(partner.rid, out var now))
                chat.Friend = now;
            else if (m_Ctrl.chatCtrl.GetActiveEx())
            {
                // Who has just been blocked isn't missed.
                if (!Role.blackRid.Contains(partner.rid))
                    Tip(TextId.NoFriendsAnyMore, StringUtil.TypedName(partner.name));
                InitChatScreen(null);
            }
        });
        Now.Answer<Friend_FriendInfo.request>(_ => ClientSendProtocolMsg.SendGetFriendList(ShownRid));
        InitChatScreen(null);
        ShowOwnFigure();
        ClientSendProtocolMsg.SendGetFriendList(ShownRid);
    }

    /// <summary>Until a friend is chosen, it is the role itself that asks for one.</summary>
    private void ShowOwnFigure()
    {
        var (figures, key) = (UIRoleAgenter.Instance, m_Ctrl.Node.Name);
        CloseUp.Of(figures.ShowUIRoleToRawImage(key, m_Ctrl.figure, Shown.roleAttr, 1, ERenderLayer.NewUiRole));
        // The figure is hidden under the same key that it was shown with, so both have to use this
        // one variable.
        Now.Own(() => figures.HideUIRole(key));
    }

    /// <summary>It leads back into the line.</summary>
    public override bool OnEnter() => m_Ctrl.chatCtrl.GetActiveEx() ? m_Ctrl.chatCtrl.input.Focused = true : base.OnEnter();

    private UIGoodFriendChatScreen? Chat => m_Ctrl.chatCtrl.screenBase as UIGoodFriendChatScreen;

    public bool IsTalkingTo(long rid) => m_Ctrl.chatCtrl.GetActiveEx() && Chat?.targetRid == rid;

    /// <summary>
    /// Null hides the chat and shows goNoInfo. The chat screen is made for the first friend and
    /// used again for later ones, so what OnInit binds stays while the friends change.
    /// </summary>
    private void InitChatScreen(RoleFriend? friend)
    {
        m_Ctrl.goNoInfo.SetActiveEx(friend == null);
        m_Ctrl.chatCtrl.SetActiveEx(friend != null);
        if (friend == null)
            return;
        (Chat ?? m_Ctrl.chatCtrl.Use<UIGoodFriendChatScreen>()).UpdateScreen(friend);
        m_Ctrl.chatCtrl.input.Begin();
    }
}

public class UIGoodFriendItemCtrl : UISubCtrlBase
{
    public UICommonHeadCtrl headCtrl;
    public ButtonBase btn;
    public Image select;
    public Label txtName, txtLev;
    public Node goOffLine, goOnLine, imgPoint;
}
public class UIGoodFriendItemScreen : Cell<UIGoodFriendItemCtrl, RoleFriend>
{
    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);

    protected override void Fill()
    {
        (m_Ctrl.txtName.Text, m_Ctrl.txtLev.Text) = (StringUtil.TypedName(Row.name), Text(TextId.RebirthsAndLevel, Row.trans, Row.level));
        m_Ctrl.goOnLine.SetActiveEx(Row.isOnLine);
        m_Ctrl.goOffLine.SetActiveEx(!Row.isOnLine);
        m_Ctrl.imgPoint.SetActiveEx(Shown.UnreadFriends.Contains(Row.rid));
        m_Ctrl.headCtrl.Use<UICommonHeadScreen>(new UICommonHeadScreenParam(Row.rid, Row.headId, ""));
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Announce()
    {
        // Changes the set that the whole list shares. The point on this row goes when the rows are
        // next drawn.
        Shown.UnreadFriends.Remove(Row.rid);
        EventManager.OnSelectGoodFriend.BroadcastMessage(Row, true);
    }
}

public class UIGoodFriendChatCtrl : UISubCtrlBase
{
    public Label txtName;
    public TextField input;
    public ButtonBase btnSend, btnMic, btnEmj;
    public ChatLayout reuseLayout;
    public Node noInfo;
    public Node emjPos;
}

/// <summary>Private words with a friend.</summary>
public class UIGoodFriendChatScreen : Sub<UIGoodFriendChatCtrl>
{
    /// <summary>
    /// Goes out with the input window's parameter and comes back with the picked item, so that the
    /// handler can pass over picks made for another input.
    /// </summary>
    private const string Mark = "";

    private List<ChatMsgInfo> msgInfos = [];
    private Drafts _drafts;

    /// <summary>Stays in its input until it is heard.</summary>
    private string _sent = "";

    /// <summary>Whose words are shown, as he is known now.</summary>
    public RoleFriend? Friend { get; set; }
    public long targetRid => Friend?.rid ?? 0;

    public override void OnInit()
    {
        Now.End();
        m_Ctrl.reuseLayout.cellScreenBase = typeof(UIChatDetailsItemScreen);
        m_Ctrl.reuseLayout.onUpdateCell = OnUpdateChatItem;
        m_Ctrl.reuseLayout.CellCount = 0;
        _drafts = new(Shown.BegunWords);
        _drafts.Watch(Now, m_Ctrl.input);
        // Nobody listens here any more for what has just been sent. Without a line nothing has been.
        Now.Own(() =>
        {
            if (!Common.m_ThreadPoolMgr.IsLost(ShownRid))
                _drafts.Drop(targetRid, _sent);
        });
        Now.Answer<Role_LoginComplete.request>(_ => _sent = "");
        Now.OnLine(m_Ctrl.input, m_Ctrl.btnSend, OnClickSend);
        Now.Opens<UIChatMicInputScreen>(m_Ctrl.btnMic);
        Now.Opens<UIChatInputScreen>(m_Ctrl.btnEmj, () => new UIChatInputParam(m_Ctrl.emjPos.Position, Mark));
        Now.On(EventManager.OnGetPrivateChatMsg, OnGetChatMsg);
        Now.On(EventManager.OnClickChatInputItem, (mode, id, mark) =>
        {
            if (mark == Mark)
                ChatInput.Add(Shown, m_Ctrl.input, mode, id);
        });
        Now.On(EventManager.OnSendVoice, voice => ChatInput.Add(m_Ctrl.input, voice));
        Now.On(EventManager.OnGetChatRecyle, channel =>
        {
            if (channel == (int)ChannelType.PRIVATE && Friend != null)
                UpdateScreen(Friend);
        });
    }

    public void UpdateScreen(RoleFriend friend)
    {
        // Must be first, because targetRid is read from it and decides both the draft and the
        // messages fetched below.
        Friend = friend;
        _drafts.TurnTo(targetRid, m_Ctrl.input);
        m_Ctrl.txtName.Text = StringUtil.TypedName(friend.name);
        msgInfos = NetDataManager.Instance.GetFriendMsgList(targetRid);
        m_Ctrl.noInfo.SetActiveEx(msgInfos.Count == 0);
        m_Ctrl.reuseLayout.CellCount = msgInfos.Count;
        m_Ctrl.reuseLayout.ReBuild(isRefush: true, isBottom: true);
    }

    private Vector2 OnUpdateChatItem(SubScreenBase cell, int index)
    {
        // A cell can be asked for when the list has no line for it. It then gets a size of one
        // instead of an index error.
        if (cell is not UIChatDetailsItemScreen bubble || index >= msgInfos.Count)
            return Vector2.One;
        bubble.OnUpdateItem(msgInfos[index]);
        return bubble.CalculateSize();
    }

    private void OnGetChatMsg(ChatMsgInfo line)
    {
        m_Ctrl.noInfo.SetActiveEx(msgInfos.Count == 0);
        // The first test finds lines sent to the friend, the second those that he wrote. The line
        // itself isn't added to msgInfos here; a cell is added, and it draws what that list holds
        // at its index. Only the role's own words ask for the bottom of the chat.
        if (line.targetRid == targetRid || line.roleAttr?.rid == targetRid)
            m_Ctrl.reuseLayout.AddCell(isBottom: line.roleAttr?.rid == ShownRid);
        if (line.roleAttr?.rid != ShownRid)
            return;
        // Dropped for the one the line went to, not for targetRid, since the player may have
        // turned to another friend before it came back.
        _drafts.Drop(line.targetRid, _sent);
        _sent = "";
    }

    private bool OnClickSend()
    {
        if (Friend is not { isOnLine: true })
        {
            Note(Text(TextId.NotOnline));
            return false;
        }

        var text = m_Ctrl.input.Text;
        // 0 stands for no refusal. Empty text is checked first, so that is what the player hears
        // about even when the line is lost.
        var refusal = string.IsNullOrWhiteSpace(text) ? TextId.EnterTextFirst
            : Common.m_ThreadPoolMgr.IsLost(ShownRid) ? TextId.ServerUnreachable : 0;
        if (refusal != 0)
            Tip(refusal);
        else
        {
            // The input isn't emptied here. OnGetChatMsg drops the text when the line comes back,
            // so words that don't get through aren't lost.
            _sent = text;
            ClientSendProtocolMsg.SendChatSendMsg(text, null, targetRid, null, ShownRid);
        }

        return refusal == 0;
    }
}
