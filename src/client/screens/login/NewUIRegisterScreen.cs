/*
 * Checks the registration form, stores its fields in static members of Role and has
 * AccountNetManager send the request. The answer reaches a callback, which turns the numeric
 * result into a tip. Result 1 alone opens the login screen and closes this one; after any other
 * the form stays open for another try.
 */
namespace Client;

public class NewUIRegisterCtrl : UICtrlBase
{
    public TextField inputAccount, inputPassword, inputRepeat, inputPhone, inputInvitation;
    public ButtonBase btnOk;
}

/// <summary>Makes a new account.</summary>
public class NewUIRegisterScreen() : Screen<NewUIRegisterCtrl>(UIConst.NewUIRegister)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnOk.Clicked, OnSendRegAccount);
    }

    private void OnSendRegAccount()
    {
        if (m_Ctrl.inputAccount.Text.Length == 0 || m_Ctrl.inputPassword.Text.Length == 0)
        {
            Tip(TextId.EnterAccountAndPassword);
            return;
        }

        if (m_Ctrl.inputPassword.Text != m_Ctrl.inputRepeat.Text)
        {
            Tip(TextId.PasswordsDiffer);
            return;
        }

        (Role.account, Role.password) = (m_Ctrl.inputAccount.Text, m_Ctrl.inputPassword.Text);
        (Role.phone, Role.icode) = (m_Ctrl.inputPhone.Text, m_Ctrl.inputInvitation.Text);
        // Only the callback is passed, so the fields of Role must be filled before this call.
        AccountNetManager.Instance.SendRegAccount((_, answer) =>
        {
            // An unlisted result gives TextId.None, and the pattern shows a tip only for an id
            // above 0.
            if (answer.result switch
            {
                1 => TextId.AccountCreated,
                2 => TextId.AccountNameTaken,
                3 => TextId.AccountNameRefused,
                4 => TextId.PasswordTooShort,
                5 => TextId.DeviceHasManyAccounts,
                6 => TextId.RegisteredPhoneWrong,
                7 => TextId.InvitationWrong,
                8 => TextId.RegistrationClosed,
                _ => TextId.None,
            } is > 0 and var tip)
                Tip(tip);
            if (answer.result != 1)
                return;
            GameUIManager.Instance.OpenUI<NewLoginScreen>(new UIAccountLoginInfoParameter(EAccountLoginMode.Login));
            CloseSelf();
        });
    }
}
