/*
 * Shows the chat and takes what the player writes. Open builds one list for bubbles and one for
 * lines, binds tabs and events, and then switches a tab on. SwicthMode sets curChatMode, by which
 * Show chooses both the messages and the list; each event that changes the messages runs Show
 * again, which reads them anew from NetDataManager. A line begun but not sent is kept there too,
 * so it outlasts the panel. Leaving goes through OnHideAnim, which closes the panel after its
 * slide.
 */
namespace Client;

public record ChatDetailsPanelScreenParameter(ChatMode chatMode) : ScreenParameter
{
    public bool isTyping;
}

public class ChatDetailsPanelCtrl : UICtrlBase
{
    public ButtonBase btnMic, btnEmjoi, btnSend, btnHide;
    public TextField inputField;
    public Node channelGo, systemGo;
    public ToggleBase toggleSystem, toggleWorld, toggleFamily, toggleTeam, toggleLocal, toggleAll;
    public Node hidePos;
    public Image inputPreview;
    public Label txtPreview;
    public UIChatDetailsItemCtrl listItemTemplate;
    public ScrollView scrollRect;
    public ChatItemCtrl allListItemTemplate;
    public ScrollView allScrollRect;
    public Label noInfo;
}

/// <summary>One channel of the chat as bubbles, or all of them line by line.</summary>
public class ChatDetailsPanelScreen() : Screen<ChatDetailsPanelCtrl, ChatDetailsPanelScreenParameter>(UIConst.ChatDetailsPanel)
{
    private const int Bubbles = 16, Lines = 26;
    private const float LineGap = 6, HideSeconds = 1;

    private MessageList<UIChatDetailsItemScreen> _channel;
    private MessageList<ChatItemCtrlScreen> _all;
    private ChannelLine _line;
    private ChatMode curChatMode;
    private bool _isHiding;

    internal int Missed => _channel.Missed;

    /// <summary>
    /// The Local tab has no case of its own and reads MAP. All would end there too, so callers deal
    /// with it before they ask.
    /// </summary>
    private static ChannelType ChannelOf(ChatMode tab) => tab switch
    {
        ChatMode.System => ChannelType.SYSTEM,
        ChatMode.World => ChannelType.WORLD,
        ChatMode.Family => ChannelType.GUILD,
        ChatMode.Team => ChannelType.TEAM,
        _ => ChannelType.MAP,
    };

    protected override void Loaded() => Life.Atlas("uispr_chatbox");

    public override bool OnEscape()
    {
        OnHideAnim();
        return true;
    }

    /// <summary>It leads back into the line.</summary>
    public override bool OnEnter() => Line.Focused = true;

    /// <summary>Other editions have one of their own.</summary>
    private TextField Line => m_Ctrl.Node.Get<ChatDetailsPanel_qe>()?.inputField ?? m_Ctrl.inputField;

    private ButtonBase Sender => m_Ctrl.Node.Get<ChatDetailsPanel_qe>()?.btnFaSong ?? m_Ctrl.btnSend;

    protected override void Open()
    {
        // Left over from an earlier closing, it would keep OnHideAnim from ever running again.
        _isHiding = false;
        // The gap is added only to lines that have a height: two rows of 22.5 and a gap of 6 make
        // 51, while a message without text stays at 0 and takes no room.
        _all = new(Now, m_Ctrl.allScrollRect, m_Ctrl.allListItemTemplate, Lines,
            line => ChatItemCtrlScreen.HeightOf(m_Ctrl.allListItemTemplate, line) is > 0 and var height ? height + LineGap : 0,
            (cell, line) => cell.SetShowData(line));
        _channel = new(Now, m_Ctrl.scrollRect, m_Ctrl.listItemTemplate, Bubbles,
            line => UIChatDetailsItemScreen.HeightOf(m_Ctrl.listItemTemplate, line), (cell, line) => cell.OnUpdateItem(line));

        foreach (var (toggle, tab) in Tabs)
            Now.WhenOn(toggle.Changed, () => SwicthMode(tab));

        Now.On(m_Ctrl.btnHide.Clicked, OnHideAnim);
        _line = new(Now, m_Ctrl.inputField);
        Now.OnLine(m_Ctrl.inputField, m_Ctrl.btnSend, Send);
        // Put back before the handler below is bound, so that restoring the text doesn't count as
        // typing.
        ChatInput.Write(Line, NetDataManager.Instance.Begun);
        Now.On(Line.Changed, text => NetDataManager.Instance.Begun = text);
        Now.On(m_Ctrl.inputField.Changed, text => ChatInput.Preview(m_Ctrl.inputPreview, m_Ctrl.txtPreview, text));
        Now.Opens<UIChatMicInputScreen>(m_Ctrl.btnMic);
        Now.Opens<UIChatInputScreen>(m_Ctrl.btnEmjoi);
        Now.On(EventManager.OnGetChatMsg, OnGetChatMsg);
        Now.On(EventManager.OnGetChatRecyle, OnGetChatRecyle);
        Now.On(EventManager.OnHeardChannels, () => Show(toBottom: false));
        Now.On(EventManager.OnClickChatInputItem, (mode, id, mark) =>
        {
            // Other windows have marks of their own, and may lie over this one.
            if (mark == null && Line == m_Ctrl.inputField)
                ChatInput.Add(Shown, Line, mode, id);
        });
        Now.On(EventManager.OnSendVoice, voice => ChatInput.Add(m_Ctrl.inputField, voice));
        Now.On(EventManager.OnChatCount, _channel.OnChatCount);
        // The handler above hears only later changes, so the text that was just put back needs
        // this first call.
        ChatInput.Preview(m_Ctrl.inputPreview, m_Ctrl.txtPreview, m_Ctrl.inputField.Text);
        // Comes after the lists and the tab handlers, because switching a tab on leads to
        // SwicthMode, which uses them. Without a parameter the World tab opens.
        Tabs.First(tab => tab.Mode == (m_Param?.chatMode ?? ChatMode.World)).Toggle.NewIsOn = true;
        // Settles the focus last, since SwicthMode may already have begun the line. Opened just
        // for reading, the panel gives the focus up again.
        if (m_Param?.isTyping == true)
            Line.Begin();
        else
            Line.Focused = false;
    }

    private IEnumerable<(ToggleBase Toggle, ChatMode Mode)> Tabs =>
    [
        (m_Ctrl.toggleSystem, ChatMode.System), (m_Ctrl.toggleWorld, ChatMode.World), (m_Ctrl.toggleFamily, ChatMode.Family),
        (m_Ctrl.toggleTeam, ChatMode.Team), (m_Ctrl.toggleLocal, ChatMode.Local), (m_Ctrl.toggleAll, ChatMode.All),
    ];

    private void SwicthMode(ChatMode mode)
    {
        // The tab is also remembered outside this screen, in PanelHabits.
        curChatMode = Singleton<PanelHabits>.Instance.ChatTab = mode;
        m_Ctrl.channelGo.SetActiveEx(mode != ChatMode.All);
        m_Ctrl.systemGo.SetActiveEx(mode == ChatMode.All);
        // These two tabs have no channel to speak in, so the button is greyed and the line isn't
        // begun.
        var isOnlyRead = mode is ChatMode.System or ChatMode.All;
        Sender.Node.SetGrey(isOnlyRead);
        // The count of missed messages belongs to the tab that was left.
        _channel.Miss(0);
        Show(toBottom: true);
        EventManager.onLiaoTian.BroadcastMessage(mode);
        if (!isOnlyRead)
            Line.Begin();                                                  // chosen to speak there
    }

    private void Show(bool toBottom)
    {
        var net = NetDataManager.Instance;
        // Makes a new list each time, so the stored ones aren't altered by showing them. A channel
        // that has no entry yet gives an empty list.
        List<ChatMsgInfo> lines = curChatMode == ChatMode.All ? [.. net.m_ChatList.Where(ChatLogic.IsHeard)]
            : [.. net.m_ChatListData.GetValueOrDefault(ChannelOf(curChatMode)).OrEmpty().Where(ChatLogic.IsAmongOwn)];
        m_Ctrl.noInfo.SetActiveEx(lines.Count == 0);
        // An empty list has two reasons, and the text tells them apart: nobody has spoken, or the
        // player has the channel switched off.
        m_Ctrl.noInfo.Text = Text(curChatMode == ChatMode.All || ChatLogic.Hears(ChannelOf(curChatMode)) ? TextId.NobodyHasSpoken
            : TextId.ChannelIsOff);
        if (curChatMode == ChatMode.All)
            _all.Show(lines, toBottom);
        else
            _channel.Show(lines, toBottom);
    }

    private void OnGetChatMsg(ChatMsgInfo line)
    {
        // The player's own message brings the list down to it; one from somebody else doesn't ask
        // for that.
        Show(toBottom: UIChatDetailsItemScreen.IsOwn(line));
        // Counted only for a world message on the World tab while the list isn't following the
        // bottom: with 2 missed, the next makes 3.
        if (line.channelType == ChannelType.WORLD && curChatMode == ChatMode.World && !_channel.isAutoBottom)
            _channel.Miss(_channel.Missed + 1);
    }

    /// <summary>The oldest messages of a channel have gone, or of all together, which is 0.</summary>
    private void OnGetChatRecyle(int channel)
    {
        // Redraws only if the tab on show is affected: a loss in GUILD concerns the Family tab,
        // and the number 0 the All tab.
        if (channel == (curChatMode == ChatMode.All ? 0 : (int)ChannelOf(curChatMode)))
            Show(toBottom: false);
    }

    private bool Send() => _line.Send(Shown, curChatMode, m_Ctrl.inputField.Text);

    private void OnHideAnim()
    {
        // A second request during the slide would start another one and take a place halfway for
        // the panel's home.
        if (_isHiding)
            return;
        _isHiding = true;
        var place = m_Ctrl.Node.LocalPosition;
        var leaving = Tween.MoveAxis(m_Ctrl.Node, 'x', m_Ctrl.hidePos.Position.X, HideSeconds).OnDone(CloseSelf);
        // Who asks for it on its way out has it back.
        Now.Own(() =>
        {
            // The slide has to stop first, or it would go on moving the panel after it was put
            // back.
            leaving.Kill();
            m_Ctrl.Node.LocalPosition = place;
        });
    }
}
