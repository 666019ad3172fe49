namespace Client;

/// <summary>The line in which other editions let players write: with the quick choice
/// of emoji and a count of what they haven't seen.</summary>
public abstract class ChatEdition : HomeEdition
{
    public UIImgHuanPi_qe huanPi_Qe;
    public TextField inputField;
    public Image inputPreview;
    public Label txtPreview, txtWeiDu;
    public ButtonBase btnBiaoQing, btnFaSong;
    public Node trans;

    protected ChatMode curChatMode = ChatMode.World;
    private ChannelLine _line;

    protected abstract string Mark { get; }
    protected abstract ButtonBase Unread { get; }

    /// <summary>What hasn't been seen in this window: the other one tells of its own by the same event.</summary>
    protected abstract int? Missed { get; }

    protected override void Begin()
    {
        Unread.SetActiveEx(false);
        inputPreview.SetActiveEx(false);
        Heard.Opens<UIChatEasyScreen>(Own(btnBiaoQing), () => new UIChatEasyScreenParameter(trans, Mark));
        _line = new(Heard, inputField);
        Heard.On(Own(Unread).Clicked, () => EventManager.OnChatCount.BroadcastMessage(-1));
        Heard.OnLine(inputField, Own(btnFaSong), Send);
        Heard.On(inputField.Changed, text =>
        {
            ChatInput.Preview(inputPreview, txtPreview, text);
            txtPreview.Text = DataManager.Instance.changeBreakString(text);
        });
        Heard.On(EventManager.OnClickChatInputItem, (mode, id, mark) =>
        {
            if (mark == Mark)
                ChatInput.Add(Shown, inputField, mode, id);
        });
        Heard.On(EventManager.OnChatCount, num =>
        {
            if (num >= 0)
                num = Missed ?? num;
            Unread.SetActiveEx(num >= 1);
            txtWeiDu.Text = Text(TextId.UnreadMessages, num);
        });
    }

    private bool Send() => _line.Send(Shown, curChatMode, txtPreview.Text);
}

/// <summary>Writing from the main screen itself, in a channel of the player's choice.</summary>
public class UIChatPanel_qe : ChatEdition
{
    public ButtonBase btnLiaoTian, btnJZ, btnDW, btnDT, btnXQ, imgWeidu;
    public Label txtPingDao;
    public Node transPD;

    /// <summary>The marks of the channels: family, team, local, world.</summary>
    public List<Image> imgs = [];

    private bool isOk = true;

    protected override string Mark => "UIHome";
    protected override ButtonBase Unread => imgWeidu;
    protected override int? Missed => Corner?.Missed;
    private ChatPanelScreen? Corner => Node.Get<ChatPanelCtrl>()?.screenBase as ChatPanelScreen;

    protected override void Begin()
    {
        base.Begin();
        (ButtonBase Button, TextId Name, ChatMode Mode)[] channels = [(btnJZ, TextId.ChannelFamily, ChatMode.Family),
            (btnDW, TextId.ChannelTeam, ChatMode.Team), (btnDT, TextId.ChannelNearby, ChatMode.Local),
            (btnXQ, TextId.ChannelWorld, ChatMode.World)];
        foreach (var (i, (button, _, _)) in channels.Index())
            Heard.On(Own(button).Clicked, () => SetMode(i));
        Heard.On(Own(btnLiaoTian).Clicked, () =>
        {
            var me = Shown;
            btnJZ.SetActiveEx(me.roleAttr.guildId > 0);
            btnDW.SetActiveEx(me.teamInfos is { Count: > 0 });
        });
        PopUpList.Bind(Heard, btnLiaoTian, transPD);
        SetMode(channels.Length - 1);
        Heard.On(EventManager.OnChangeStateMachine, (_, now) => Stretch(now));
        Heard.On(EventManager.OnChangeLanguage, () => SetMode(Array.FindIndex(channels, channel => channel.Mode == curChatMode)));

        void SetMode(int chosen)
        {
            (txtPingDao.Text, curChatMode) = (Text(channels[chosen].Name), channels[chosen].Mode);
            foreach (var (i, img) in imgs.Index())
                img.SetActiveEx(i == chosen);
            transPD.SetActiveEx(false);
        }
    }

    /// <summary>Here the panel begins in its tall form, but never stands over the fighters of a battle or a recording.</summary>
    protected override void OnFrame()
    {
        if (!isOk)
            return;
        isOk = false;
        Stretch(StateMachine.Instance.CurrentState);
    }

    private void Stretch(IState? state) => Corner?.StretchUnlessInBattle(state is Battle or WatchBattle);
}

/// <summary>The same line in the chat window, for the channel that it shows.</summary>
public class ChatDetailsPanel_qe : ChatEdition
{
    public ButtonBase btnWeiDu;

    protected override string Mark => "LiaoTian";
    protected override ButtonBase Unread => btnWeiDu;
    protected override int? Missed => (Node.Get<ChatDetailsPanelCtrl>()?.screenBase as ChatDetailsPanelScreen)?.Missed;

    protected override void Begin()
    {
        base.Begin();
        Heard.On(EventManager.onLiaoTian, mode =>
        {
            curChatMode = mode;
            btnWeiDu.SetActiveEx(false);
        });
    }
}
