/*
 * Fills a chat cell that has two halves, the right one for the player's own lines and the left one
 * for everybody else's. OnUpdateItem keeps the message and CalculateSize measures that same
 * message, so a cell must be filled before it is measured; until then it has the size the base
 * class gives.
 */
namespace Client;

public class ChatDetailsCell : ChatCell
{
    public Node leftGo, rightGo;
    public ChatCtrl leftCtrl, rightCtrl;
}

/// <summary>A narrow bubble without colours of its own, for lists that keep only the cells in view.</summary>
public class ChatDetailsScreen(ChatCell ctrl, int index) : ChatCellScreen(ctrl, index)
{
    public const float txtWidth = 208;

    private ChatMsgInfo? _chatMsgInfo;

    private ChatDetailsCell? m_Ctrl => chatCell as ChatDetailsCell;

    public void OnUpdateItem(ChatMsgInfo message)
    {
        _chatMsgInfo = message;
        if (m_Ctrl == null)
            return;
        m_Ctrl.rightGo.SetActiveEx(IsOwn);
        m_Ctrl.leftGo.SetActiveEx(!IsOwn);
        var (side, speaker) = (IsOwn ? m_Ctrl.rightCtrl : m_Ctrl.leftCtrl, message.roleAttr ?? new());
        side.imgHead.Use<UICommonHeadScreen>(new UICommonHeadScreenParam(speaker));
        if (side.txtLv != null)
            side.txtLv.Text = $"{speaker.level}";
        side.txtName.Text = StringUtil.TypedName(speaker.name);
        Bubbles.Write(side.txtContent, ChatLogic.GetFinalMsg(message) ?? "", txtWidth);
    }

    /// <summary>Fits the cell to its message.</summary>
    public override Vector2 CalculateSize()
    {
        if (m_Ctrl?.Node.Box is not { } box || _chatMsgInfo == null)
            return base.CalculateSize();
        var like = (IsOwn ? m_Ctrl.rightCtrl : m_Ctrl.leftCtrl).txtContent;
        var text = ChatLogic.GetFinalMsg(_chatMsgInfo) ?? "";
        // Only the height changes, and the box takes it at once: the text's height at a width of
        // 208, plus Around.
        return box.SizeDelta = box.SizeDelta with { Y = Bubbles.HeightOf(like, text, txtWidth) + UIChatDetailsItemScreen.Around };
    }

    /// <summary>
    /// A line without a role, or with a rid of 0, doesn't count as own, even while realCurLoginRid
    /// is 0 too.
    /// </summary>
    private bool IsOwn => _chatMsgInfo?.roleAttr is { rid: > 0 } speaker && speaker.rid == Role.realCurLoginRid;
}
