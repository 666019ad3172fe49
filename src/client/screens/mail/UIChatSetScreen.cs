/*
 * Lets the player choose the head and the name that his letters carry. Opening asks the server for
 * his card, and the answer fills the window. Save sends at once if the name is unchanged; a new
 * name is checked first and then needs his consent, with payment where a price applies. The window
 * closes when a change is confirmed that matches what it shows.
 */
namespace Client;

public class UIChatSetCtrl : UICtrlBase
{
    public Image imgIcon;
    public ButtonBase btnXiuGai, btnSave;
    public TextField inputField;
}

/// <summary>How the player shows in letters. A new name may cost something.</summary>
public class UIChatSetScreen() : Screen<UIChatSetCtrl>(UIConst.UIChatSet)
{
    private int index;
    private string txtName = "";
    private bool isFristName;

    protected override void Open()
    {
        txtName = m_Ctrl.inputField.Text = "";
        Now.Answer<NewEmail_GetNewFriendRoleInfo.response>(OnGetNewFriendRoleInfo);
        // If the player has gone on editing since he saved, the values differ and the window stays
        // open.
        Now.Done<NewEmail_ChangeNewFriendRoleInfo.request, NewEmail_ChangeNewFriendRoleInfo.response>(
            asked => asked.headId == index && asked.name == m_Ctrl.inputField.Text.Trim(), _ => CloseSelf());
        Now.Opens<UIModifyIconScreen>(m_Ctrl.btnXiuGai, () => new UIModifyIconScreenParameter(ShowHead, index));
        Now.On(m_Ctrl.btnSave.Clicked, Save);
        Now.Answer<Role_SwitchRoleInfo.request>(_ => AskForCard());
        AskForCard();

        void AskForCard() => ClientSendProtocolMsg.SendGetNewFriendRoleInfo(ShownRid, ShownRid);
    }

    private void OnGetNewFriendRoleInfo(NewEmail_GetNewFriendRoleInfo.response card)
    {
        if (card.tarGetRid != 0 && card.tarGetRid != ShownRid)
            return;
        // What the player has chosen or typed meanwhile stays.
        if (txtName.Length == 0)
            ShowHead((int)card.headId);
        // A field that still equals the last name from the server is untouched and may be
        // replaced. This must come before txtName is set, or the old name would be lost for the
        // comparison.
        if (m_Ctrl.inputField.Text == txtName)
            m_Ctrl.inputField.Text = card.name;
        txtName = card.name;
        isFristName = card.isFristName;
    }

    private void ShowHead(int head)
    {
        index = head;
        // The icon window gets this method as a callback, so it can run when the controls are
        // gone.
        if (m_Ctrl.Alive())
            m_Ctrl.imgIcon.Sprite = UITool.GetMail(head);
    }

    private void Save()
    {
        // Both are fixed here, so what is sent is what the question named, even if the field
        // changes meanwhile.
        var (name, head) = (m_Ctrl.inputField.Text.Trim(), index);
        if (name.Length == 0)
        {
            Tip(TextId.EnterTextFirst);
            return;
        }

        if (name == txtName)
        {
            Change();
            return;
        }

        if (!Spelling.IsName(name))
        {
            Tip(TextId.LetterNameRules);
            return;
        }

        // No price, by the flag or by the configuration, leads to the plain question without
        // payment.
        var price = isFristName ? Common.m_Configs.GetConfig().changeChatNameFeed : null;
        var shown = StringUtil.TypedName(name);
        var question = price == null ? Text(TextId.AskToRename, shown)
            : Text(TextId.AskToRenameForItems, shown, StringUtil.GetCurrecySymbol((int)price.currencyType) ?? "", price.currencyValue);
        if (price == null)
            Ask(question, Change);
        else
            AskToPay(question, (ECurrecyType)price.currencyType, price.currencyValue, ShownRid, Change);

        void Change() => ClientSendProtocolMsg.SendChangeNewFriendRoleInfo(head, name, ShownRid);
    }
}
