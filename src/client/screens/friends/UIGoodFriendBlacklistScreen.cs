/*
 * Shows the people whom the role has blocked and lets the player take them off the list. A press
 * on a row only sends the removal; its answer makes the screen ask for the whole list again, so
 * the row goes when the server's new list comes without it.
 */
using Blocked = SprotoType.NewEmail_GetNewBlackList.response.friendInfo;

namespace Client;

public class UIGoodFriendBlacklistCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public Node noInfo;
}

/// <summary>Those whom the player doesn't want to hear from.</summary>
public class UIGoodFriendBlacklistScreen() : Screen<UIGoodFriendBlacklistCtrl>(UIConst.UIGoodFriendBlackList, "uispr_goodfriendblacklist")
{
    protected override void Open()
    {
        var rows = new Rows<Blocked>(Now, m_Ctrl.reuseLayout, typeof(UIBlacklistItemScreen), key: person => person.uid);
        Now.Answer<NewEmail_GetNewBlackList.response>(answer =>
        {
            // An answer without a list counts as an empty one, which also brings up noInfo below.
            rows.Show([.. answer.blackList.OrEmpty().Values], stay: true);
            m_Ctrl.noInfo.SetActiveEx(answer.blackList.OrEmpty().Count == 0);
        });
        // The rows aren't changed here, so what is shown is what the server last sent.
        Now.Answer<NewEmail_NewBlackListManage.response>(_ => ClientSendProtocolMsg.SendGetNewBlackList(ShownRid));
        ClientSendProtocolMsg.SendGetNewBlackList(ShownRid);
    }
}

public class UIBlacklistItemCtrl : UISubCtrlBase { public UICommonHeadCtrl headCtrl; public Label txtName; public ButtonBase btnRemove; }
public class UIBlacklistItemScreen : Cell<UIBlacklistItemCtrl, Blocked>
{
    private const int Unblock = 2;

    protected override void Fill()
    {
        m_Ctrl.headCtrl.Use<UICommonHeadScreen>().UpdateScreen(Row.headId, "");
        m_Ctrl.txtName.Text = StringUtil.TypedName(Row.name);
        Now.On(m_Ctrl.btnRemove.Clicked, () => ClientSendProtocolMsg.SendNewBlackListManage(Row.uid, Unblock, ShownRid));
    }
}
