namespace Client;

public abstract class ChatLineCtrl : UISubCtrlBase
{
    public Label tmpTag, tmp;
    public Image imgTag;

    /// <summary>The badges of the channels, found by the screen.</summary>
    public List<Sprite?> sprs { get; set; } = [];
}

public class ChatItemCtrl : ChatLineCtrl;
public class ChatSimpleCtrl : ChatLineCtrl;

/// <summary>One line of the chat: the badge of its channel, who says it, and what.</summary>
public abstract class ChatLineScreen<C> : Sub<C> where C : ChatLineCtrl
{
    /// <summary>Keeps room for the badge, which lies over these signs.</summary>
    private const string Begin = "<size=10><nobr>.·；·）</size>";

    private const float LineHeight = 22.5f;

    private static readonly (ChannelType Channel, string Badge, TextId Name)[] _badges =
    [
        (ChannelType.MAP, "img_biaozhu_ditu", TextId.BadgeNearby), (ChannelType.TEAM, "img_biaozhu_duiwu", TextId.BadgeTeam),
        (ChannelType.GUILD, "img_biaozhu_jiazhu", TextId.BadgeFamily),
        (ChannelType.WORLD, "img_biaozhu_shijie", TextId.BadgeWorld), (ChannelType.SYSTEM, "img_biaozhu_xitong", TextId.BadgeSystem),
        (ChannelType.Local, "img_biaozhu_rizhi", TextId.BadgeLocal),
    ];

    public List<string> chatColors = Common.m_Configs.GetConfig().chatColors;
    public ChatMsgInfo? chatMsg;

    public override void OnInit()
    {
        m_Ctrl.sprs = [.. _badges.Select(b =>
            UIAtlasManager.Instance.LoadUISpriteFromAbAssetBundle(UIAtlasManager.GetABName("uispr_chatpanel"), b.Badge))];
    }

    /// <summary>The height of a line that is drawn like this one; 0 without a text.</summary>
    public static float HeightOf(ChatLineCtrl like, ChatMsgInfo line) => GetChatSimpleFinalMsg(line) is { Length: > 0 } text
        ? Texts.Measure(Begin + text, Bubbles.StyleOf(like.tmp), like.tmp.Node.Box!.SizeDelta.X).Lines * LineHeight : 0;

    /// <summary>Texts of other players, with blanks that don't break the line.</summary>
    public static string GetChatSimpleFinalMsg(ChatMsgInfo line)
    {
        var isSaid = line.channelType is ChannelType.MAP or ChannelType.TEAM or ChannelType.GUILD or ChannelType.WORLD;
        var text = isSaid && line.roleAttr is { rid: > 0 } speaker ? $"{Role.LinkTo(speaker)}:{line.msg}" : ChatLogic.GetFinalMsg(line);
        return text == null ? "" : DataManager.Instance.changeBreakString(text);
    }

    protected void Fill(ChatMsgInfo line)
    {
        chatMsg = line;

        m_Ctrl.tmp.Text = Begin + GetChatSimpleFinalMsg(line);
        m_Ctrl.tmp.Color = line.colorIndex >= 1 && line.colorIndex <= chatColors.Count
            ? ColorConst.Get(chatColors[line.colorIndex - 1]) : ColorConst.white;
        m_Ctrl.tmp.Repaint();

        if (Array.FindIndex(_badges, b => b.Channel == line.channelType) is >= 0 and var badge)
        {
            m_Ctrl.imgTag.Sprite = m_Ctrl.sprs[badge];
            m_Ctrl.tmpTag.Text = LanguageUtil.InBothScripts(_badges[badge].Name);
        }

        var box = m_Ctrl.tmp.Node.Box!;
        box.SizeDelta = box.SizeDelta with { Y = m_Ctrl.tmp.Laid.Lines * LineHeight };
    }
}

public class ChatItemCtrlScreen : ChatLineScreen<ChatItemCtrl>
{
    public void SetShowData(ChatMsgInfo line) => Fill(line);
}

/// <summary>The same in a list whose rows differ in height.</summary>
public class ChatSimpleScreen : ChatLineScreen<ChatSimpleCtrl>
{
    public void UpdateScreen(ChatMsgInfo line) => Fill(line);
    public Vector2 CalculateSize() => m_Ctrl.Node.Box!.Rect is var rect ? new(rect.Width, rect.Height) : default;
}
