/*
 * Shows a friend's head and name in letters together with a list of his roles. Head and name come
 * from the parameter at first, so opening asks the server only for the roles; later answers
 * replace either part. A tap on a role's name opens the card of that role and closes this window.
 */
using FriendRole = SprotoType.NewEmail_GetRoleInfoListByUid.response.friendInfo;
using MailFriend = SprotoType.NewEmail_GetNewEmailFriendList.response.friendInfo;

namespace Client;

public record UIFriendInfoScreenParameter(MailFriend friendInfo) : ScreenParameter;
public class UIFriendInfoCtrl : UICtrlBase
{
    public Image imgIcon;
    public Label txtName;
    public ReuseLayout reuseLayout;
}

/// <summary>A friend and his roles.</summary>
public class UIFriendInfoScreen() : Screen<UIFriendInfoCtrl, UIFriendInfoScreenParameter>(UIConst.UIFriendInfo)
{
    protected override void Open()
    {
        if (m_Param is not { friendInfo: var friend })
            return;
        var roles = new Rows<FriendRole>(Now, m_Ctrl.reuseLayout, typeof(UIFriendInfoItemScreen), key: role => role.rid);
        Now.Answer<NewEmail_GetRoleInfoListByUid.response>(answer =>
        {
            // An answer without an account number, that is 0, is taken as meant for this friend;
            // one for another account is dropped.
            if (answer.tuid == 0 || answer.tuid == friend.uid)
                roles.Show([.. answer.roleList.OrEmpty().Values]);
        });
        Now.Answer<NewEmail_GetNewFriendRoleInfo.response>(card =>
        {
            // The card is asked for with the account number as its target, so it is compared with
            // uid and not with the rid of a role.
            if (card.tarGetRid == friend.uid)
                Show(card.headId, card.name);
        });
        // A notice about friends may concern head, name or roles, so both are asked for again.
        Now.Answer<Friend_FriendInfo.request>(_ =>
        {
            ClientSendProtocolMsg.SendGetNewFriendRoleInfo(friend.uid, ShownRid);
            ClientSendProtocolMsg.SendGetRoleInfoListByUid(friend.uid, ShownRid);
        });
        Show(friend.headId, friend.name);
        ClientSendProtocolMsg.SendGetRoleInfoListByUid(friend.uid, ShownRid);
    }

    private void Show(long head, string name) =>
        (m_Ctrl.imgIcon.Sprite, m_Ctrl.txtName.Text) = (UITool.GetMail((int)head), StringUtil.TypedName(name));
}

public class UIFriendInfoItemCtrl : UISubCtrlBase { public Label txtName, txtId; }
public class UIFriendInfoItemScreen : Cell<UIFriendInfoItemCtrl, FriendRole>
{
    protected override void Fill()
    {
        (m_Ctrl.txtName.Text, m_Ctrl.txtId.Text) = (StringUtil.TypedName(Row.name), $"ID:{Row.rid}");
        // What can be done with him opens windows that this one would cover.
        Now.OnTap(m_Ctrl.txtName, () =>
        {
            UITool.OpenCard(Row.rid, ShownRid);
            GameUIManager.Instance.CloseUI<UIFriendInfoScreen>();
        });
    }
}
