/*
 * Shows the newest chat lines in a corner of the main screen and opens the windows for chat,
 * friends, mail and settings. Loaded makes what the handlers rely on, the bell and the red points;
 * Open then makes the message list, fills it and ties buttons and events to Now. Refill copies the
 * lines that are heard from NetDataManager's list, and OnGetChatMsg adds each new one to that
 * copy. Stretch alone changes the height, and isLonger remembers which form the panel has.
 */
using TipInfo = SprotoType.Other_GetRoleMessageTip.response.roleMessageTipInfo;

namespace Client;

public class ChatPanelCtrl : UICtrlBase
{
    public ButtonBase btnSound, btnFirend, btnExpression, btnEmail, btnUp, btnSetting, btnMessage, btnNewEmail;
    public Node simpleChatRectTrans;
    public Node mailPoint;
    [Optional] public Node? friendPoint;
    public ChatItemCtrl listItemTemplate;
    public ScrollView scrollRect;
    public Image imgTouXiang, imgYoujian;
    public UIChatPanelWeiToCtrl panelWeiToCtrl;
}

/// <summary>What is being said, in a corner of the main screen, and the ways to chat, friends and mail.</summary>
public partial class ChatPanelScreen() : Screen<ChatPanelCtrl>(UIConst.UIChatPanel)
{
    public const int MaxMessages = 300;

    private const int Cells = 12;
    private const float longerHeight = 101;

    /// <summary>
    /// A filtered copy, so clearing or trimming it leaves NetDataManager's m_ChatList as it was.
    /// </summary>
    private readonly List<ChatMsgInfo> chatNewMsgInfos = [];
    /// <summary>
    /// Made anew by each Open; Missed and Stretch can't be used before the first one.
    /// </summary>
    private MessageList<ChatItemCtrlScreen> _lines;
    private Dictionary<long, TipInfo>? roleMessageTips;
    private RedPoint redPoint;
    private Node? _bell;
    private Tween? _ringing;
    private Scheduler? newMailSch;
    private bool isLonger;
    private Other_SendRoleMessageToClient.request? _latestNotice;

    private static PanelHabits Habits => Singleton<PanelHabits>.Instance;

    /// <summary>A line that was begun to the team isn't meant for the world.</summary>
    private static ChatMode ChatTab => NetDataManager.Instance.Begun.Length > 0 ? Habits.ChatTab : ChatMode.World;

    internal int Missed => _lines.Missed;

    public void SetBoolMessage(bool b) { }

    /// <summary>Without it private words wait in the friends' window and nothing tells of them.</summary>
    private static bool HearsFriends => LocalStore.GetIntValue(LocalName.PrivateChannel) == 1;

    protected override void Loaded()
    {
        m_Ctrl.simpleChatRectTrans.Add<SeeThrough>();
        ShowMailHead(false);
        // Ring works on this sign, so it is made before the red point that is given Ring.
        _bell = SpriteSlots.Decorate(m_Ctrl.btnMessage.Node, "uispr_xiaoxitongzhi");
        if (_bell != null)
            _bell.Index = 0;
        redPoint = RedPointManager.Instance.CreateRedPoint("Message", Ring);
        RedPointManager.Instance.CreateRedPoint("Mail", new RedPoint(m_Ctrl.mailPoint, null));
        m_Ctrl.mailPoint.SetActiveEx(false);
        ShowFriendPoint();
        // Both lambdas read their field when they run, so they end whichever blinking or throbbing
        // was started last, not the one of this moment.
        Life.Own(() => newMailSch?.StopScheduler());
        Life.Own(() => _ringing?.Kill());
    }

    protected override void Open()
    {
        m_Ctrl.panelWeiToCtrl.Use<UIChatPanelWeiToScreen>();
        _lines = new(Now, m_Ctrl.scrollRect, m_Ctrl.listItemTemplate, Cells,
            line => ChatItemCtrlScreen.HeightOf(m_Ctrl.listItemTemplate, line), (cell, line) => cell.SetShowData(line));
        Refill();
        // Comes after _lines was made, since Stretch asks it for its place. IsChatTall is null
        // until the button is first used, which counts as short here but as tall in
        // StretchUnlessInBattle.
        Stretch(Habits.IsChatTall == true);

        Now.On(m_Ctrl.btnUp.Clicked, () =>
        {
            Stretch(!isLonger);
            // Only the button writes the habit. A battle shortens the panel without touching it,
            // so the player's choice can return afterwards.
            Habits.IsChatTall = isLonger;
            // In so few lines nobody reads what has been: he would miss all that is new.
            if (!isLonger)
                _lines.ScrollToBottom();
        });
        Now.Opens<ChatDetailsPanelScreen>(m_Ctrl.btnSound, () => new ChatDetailsPanelScreenParameter(ChatTab) { isTyping = true });
        Now.Opens<UISettingScreen>(m_Ctrl.btnSetting, () => new UISettingScreenParam(ESettingMode.Sound));
        Now.Opens<UIMailScreen>(m_Ctrl.btnEmail);
        Now.Opens<UIBigFaceScreen>(m_Ctrl.btnExpression);
        Now.Opens<UIGoodFriendScreen>(m_Ctrl.btnFirend);
        Now.On(EventManager.OnSelectGoodFriend, (_, _) => ShowFriendPoint());
        Now.On(EventManager.OnCloseUI, closed =>
        {
            if (closed is UIGoodFriendScreen)
                ShowFriendPoint();
            else if (closed is UINewMailScreen)
                OnLettersClosed();
        });
        Now.On(m_Ctrl.btnMessage.Clicked, OpenMessages);
        Now.On(m_Ctrl.btnNewEmail.Clicked, () => Now.Open<UINewMailScreen>(_writer));
        Now.On(EventManager.OnOpenUI, OnOpenUI);

        Now.On(EventManager.OnGetChatMsg, OnGetChatMsg);
        Now.On(EventManager.OnGetPrivateChatMsg, OnGetPrivateChatMsg);
        Now.On(EventManager.OnChatCtrl, _ => EventManager.OnChatCount.BroadcastMessage(_lines.Missed));
        // This binds to the list that exists now. Replacing _lines later in the same opening would
        // leave the handler on the old one.
        Now.On(EventManager.OnChatCount, _lines.OnChatCount);
        Now.On(EventManager.onCloseRz, _ => Refill());
        Now.On(EventManager.OnHeardChannels, Refill);
        Now.On(EventManager.OnAnnounceRand, ChatLogic.Announce);
        HearNotices();
    }

    private void Refill()
    {
        chatNewMsgInfos.Clear();
        chatNewMsgInfos.AddRange(NetDataManager.Instance.m_ChatList.Where(ChatLogic.IsHeard));
        _lines.Show(chatNewMsgInfos);
    }

    private void OnGetChatMsg(ChatMsgInfo line)
    {
        if (line.channelType == ChannelType.Local && ChatLogic.IsLogHidden)
            return;
        // From 300 lines on, each new one pushes out the oldest.
        if (chatNewMsgInfos.Count >= MaxMessages)
            chatNewMsgInfos.RemoveAt(0);
        chatNewMsgInfos.Add(line);
        _lines.Show(chatNewMsgInfos, toBottom: UIChatDetailsItemScreen.IsOwn(line));
        // Asked after Show, which may have moved the list to its end for an own line. For a reader
        // further up, 2 missed lines become 3.
        if (!_lines.isAutoBottom)
            _lines.Miss(_lines.Missed + 1);
    }

    /// <summary>What friends say in private stands in their window, which may be closed or show another friend.</summary>
    private void OnGetPrivateChatMsg(ChatMsgInfo line)
    {
        // A closed window gives null, which isn't true, so the line is told; the player's own
        // words and those of the friend being talked to are not.
        if (!HearsFriends || line.roleAttr is not { } friend || friend.rid == ShownRid
            || GameUIManager.Instance.GetUI<UIGoodFriendScreen>()?.IsTalkingTo(friend.rid) == true)
            return;
        ShowFriendPoint();
        ChatLogic.SendToChatMsg(TextId.SaysInPrivate, Role.LinkTo(friend), line.msg ?? "");
    }

    private void ShowFriendPoint() => m_Ctrl.friendPoint.SetActiveEx(HearsFriends && Shown.UnreadFriends.Count > 0);

    /// <summary>In an edition that begins with the tall form, but leaves the fighters of a battle in view.</summary>
    internal void StretchUnlessInBattle(bool isInBattle) => Stretch(!isInBattle && Habits.IsChatTall != false);

    private void Stretch(bool isTall)
    {
        // The height is changed by a difference, so asking twice for the same form must do
        // nothing: 150 becomes 251 once, not 352, and goes back to 150.
        if (isTall == isLonger)
            return;
        isLonger = isTall;
        // Read before the area changes its height, as the answer must tell where the reader was
        // until now.
        var follows = _lines.isAutoBottom;
        var area = m_Ctrl.simpleChatRectTrans.Box!;
        area.SizeDelta += new Vector2(0, isLonger ? longerHeight : -longerHeight);
        m_Ctrl.btnUp.Node.LocalAngles = new(0, 0, isLonger ? 180 : 0);
        if (follows)
            _lines.ScrollToBottom();
    }
}
