/*
 * Changes the password of an account from a form that starts with the account in the login window.
 * The request travels through Role, and on success the new password replaces the old one there
 * and, where it applies, in the local store. The login window then refills itself on a broadcast,
 * and this one closes.
 */
namespace Client;

public class NewUIModifyCtrl : UICtrlBase
{
    public TextField inputAccount, inputOld, inputNew, inputPhone;
    public ButtonBase btnOk;
}

/// <summary>Changes an account's password.</summary>
public class NewUIModifyScreen() : Screen<NewUIModifyCtrl>(UIConst.NewUIModify)
{
    protected override void Open()
    {
        // The one that has just been registered or typed in, or else the last.
        m_Ctrl.inputAccount.Text = (GameUIManager.Instance.GetUI<NewLoginScreen>()?.ctrl as NewLoginCtrl)?.inputAccount.Text ?? "";
        Now.On(m_Ctrl.btnOk.Clicked, OnSendChangeAccount);
    }

    private void OnSendChangeAccount()
    {
        // The phone number may stay empty here; a wrong one is reported by the server with result
        // 6.
        if (m_Ctrl.inputAccount.Text.Length == 0 || m_Ctrl.inputOld.Text.Length == 0 || m_Ctrl.inputNew.Text.Length == 0)
        {
            Tip(TextId.EnterAccountAndPassword);
            return;
        }

        (Role.account, Role.password) = (m_Ctrl.inputAccount.Text, m_Ctrl.inputOld.Text);
        (Role.newPassword, Role.phone) = (m_Ctrl.inputNew.Text, m_Ctrl.inputPhone.Text);
        AccountNetManager.Instance.SendChangeAccount((_, answer) =>
        {
            if (answer.result switch
            {
                1 => TextId.PasswordChanged,
                2 => TextId.AccountToChangeUnknown,
                3 => TextId.OldPasswordWrong,
                4 => TextId.NewPasswordRefused,
                6 => TextId.PhoneNumberWrong,
                _ => TextId.None,
            } is > 0 and var tip)
                Tip(tip);
            // After a refusal the form stays open, and Role.password remains the old one.
            if (answer.result != 1)
                return;
            Role.password = Role.newPassword;
            // The stored password belongs to the remembered account, so it changes only if that is
            // the account at hand.
            if (LocalStore.GetStringValue(LocalName.LastCdkey) == Role.account)
                LocalStore.SetStringValue(LocalName.LastPassword, Role.password);
            // Sent last, because NewLoginScreen.Fill reads both Role and the local store.
            EventManager.OnAccountPasswdChange.BroadcastMessage();
            CloseSelf();
        });
    }
}
