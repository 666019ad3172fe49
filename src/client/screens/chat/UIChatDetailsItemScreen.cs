namespace Client;

/// <summary>One side of a conversation: who speaks, and the bubble with what is said or sent.</summary>
[Setting]
public class ChatCtrl
{
    public UICommonHeadCtrl imgHead;
    [Optional] public Label? txtLv;
    public Label txtName, txtContent;
    [Optional] public Node? fuJIan;
    [Optional] public ButtonBase? btnLook;
    [Optional] public Label? txtData, txtEvent;
    [Optional] public Image? OnShow;
}

public class UIChatDetailsItemCtrl : UISubCtrlBase { public Node leftGo, rightGo; public ChatCtrl leftCtrl, rightCtrl; }

/// <summary>A message as a bubble: the player's own on the right, those of others on the left.</summary>
public class UIChatDetailsItemScreen : Sub<UIChatDetailsItemCtrl>
{
    public const float txtWidth = 310, Around = 55;

    private const int SystemHead = 10143;
    private const string SystemLevel = "999";

    private readonly List<string> chatColors = Common.m_Configs.GetConfig().chatColors;

    public ChatMsgInfo? _chatMsgInfo { get; private set; }

    /// <summary>The height of a bubble that is drawn like this one.</summary>
    public static float HeightOf(UIChatDetailsItemCtrl like, ChatMsgInfo message) =>
        Bubbles.HeightOf((IsOwn(message) ? like.rightCtrl : like.leftCtrl).txtContent, ChatLogic.GetFinalMsg(message) ?? "", txtWidth)
            + Around;

    public void OnUpdateItem(ChatMsgInfo message)
    {
        _chatMsgInfo = message;
        var own = IsOwn(message);
        m_Ctrl.rightGo.SetActiveEx(own);
        m_Ctrl.leftGo.SetActiveEx(!own);
        var side = own ? m_Ctrl.rightCtrl : m_Ctrl.leftCtrl;
        SetData(side, message);
        var talk = own && (message.colorIndex < 1 || message.colorIndex > chatColors.Count)
            ? Shown.roleAttr.talkColor : message.colorIndex;
        side.txtContent.Color = talk >= 1 && talk <= chatColors.Count ? ColorConst.Get(chatColors[(int)talk - 1]) : ColorConst.white;
        side.txtContent.Repaint();
    }

    /// <summary>Fits the cell to its message.</summary>
    public Vector2 CalculateSize()
    {
        var box = m_Ctrl.Node.Box!;
        if (_chatMsgInfo != null)
            box.SizeDelta = box.SizeDelta with { Y = HeightOf(m_Ctrl, _chatMsgInfo) };
        return box.SizeDelta;
    }

    public static bool IsOwn(ChatMsgInfo message) => message.roleAttr is { rid: > 0 } speaker && speaker.rid == Role.realCurLoginRid;

    private static void SetData(ChatCtrl side, ChatMsgInfo message)
    {
        var speaker = message.roleAttr is { rid: > 0 } someone ? someone : null;
        side.imgHead.Use<UICommonHeadScreen>(speaker != null ? new UICommonHeadScreenParam(speaker) : new(0, SystemHead, ""));
        if (side.txtLv != null)
            side.txtLv.Text = speaker != null ? StringUtil.GetLevel(speaker.trans, speaker.level) : SystemLevel;
        side.txtName.Text = speaker != null ? StringUtil.TypedName(speaker.name) : Text(TextId.SystemSpeaker);
        side.txtName.Color = speaker != null ? ColorConst.GetRoleNameColor((int)speaker.trans) : ColorConst.white;
        Bubbles.Write(side.txtContent, ChatLogic.GetFinalMsg(message) ?? "", txtWidth);
    }
}

/// <summary>Texts in bubbles, which are as wide as their text up to a limit.</summary>
public static class Bubbles
{
    public static void Write(Label label, string text, float widest)
    {
        label.Text = text;
        var size = Texts.Measure(text, label.Style, widest);
        label.Node.Box!.SizeDelta = new(MathF.Ceiling(size.Width), size.Height);
    }

    public static float HeightOf(Label like, string text, float widest) => Texts.Measure(text, StyleOf(like), widest).Height;

    /// <summary>The style of a label that may never have been shown, and so may lack its pictures.</summary>
    public static TextStyle StyleOf(Label like)
    {
        like.Style.Sheet ??= RichTextSpriteAssetMgr.Emoji;
        return like.Style;
    }
}
