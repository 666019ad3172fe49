/*
 * Draws one row of the list of mail friends, with head, name, online state and unread count. A row
 * with uid 0 stands for the system's letters and gets a fixed head and title, without online state
 * or delete button. Clicks pick the row, open the friend's details or ask whether to remove him.
 */
using MailFriend = SprotoType.NewEmail_GetNewEmailFriendList.response.friendInfo;

namespace Client;

public class UINewMailItemCtrl : UISubCtrlBase
{
    public Image bg, imgIcon;
    public Label txtName;
    public Node line, notLine;
    public ButtonBase btnDel, btn, btnIcon;
    public Node imgPoint;
    public Label txtPoint;
}

/// <summary>A mail friend, or the entry of the system's news, which is nobody.</summary>
public class UINewMailItemScreen : Cell<UINewMailItemCtrl, MailFriend>
{
    private const int SystemHead = 100086;

    private bool IsSystem => Row.uid == 0;

    /// <summary>
    /// 99 gives "99", 100 gives "99+".
    /// </summary>
    public static string Count(long unread) => unread < 100 ? $"{unread}" : "99+";

    public override void Mark(bool chosen) => m_Ctrl.bg.SetActiveEx(chosen);

    /// <summary>
    /// Public so that the count can change without filling the whole row; at 0 the point is hidden.
    /// </summary>
    public void SetReadPoint(long unread)
    {
        m_Ctrl.imgPoint.SetActiveEx(unread > 0);
        m_Ctrl.txtPoint.Text = Count(unread);
    }

    protected override void Fill()
    {
        m_Ctrl.imgIcon.Sprite = UITool.GetMail(IsSystem ? SystemHead : (int)Row.headId);
        m_Ctrl.txtName.Text = IsSystem ? Text(TextId.SystemLetter) : StringUtil.TypedName(Row.name);
        m_Ctrl.line.SetActiveEx(Row.isOnline && !IsSystem);
        // Not simply the opposite of the line above: for the system both are hidden.
        m_Ctrl.notLine.SetActiveEx(!Row.isOnline && !IsSystem);
        m_Ctrl.btnDel.SetActiveEx(!IsSystem);
        SetReadPoint(Row.unReadMsgNum);
        Now.On(m_Ctrl.btn.Clicked, Pick);
        Now.On(m_Ctrl.btnDel.Clicked, Delete);
        Now.On(m_Ctrl.btnIcon.Clicked, () =>
        {
            // Nobody's details can be shown for the system, so its head acts like the rest of the
            // row.
            if (IsSystem)
                Pick();
            else
                GameUIManager.Instance.OpenUI<UIFriendInfoScreen>(new UIFriendInfoScreenParameter(Row), isAsycLoad: true);
        });
    }

    private void Delete()
    {
        // Kept because the cell may hold another row by the time the player agrees; question and
        // request must mean the same friend.
        var friend = Row;
        if (friend.uid > 0)
            Ask(Text(TextId.AskToRemoveFriend, StringUtil.TypedName(friend.name)),
                () => ClientSendProtocolMsg.SendDelFriendByProtocal(friend.uid, ShownRid));
    }

    /// <summary>
    /// Sends the cell along, so that a listener can reach SetReadPoint.
    /// </summary>
    public override void Announce() => EventManager.OnClickNewMailItem.BroadcastMessage(Row, this);
}
