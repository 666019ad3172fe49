namespace Client;

public class NewUIRegisterCtrl : UICtrlBase
{
    public TextField inputAccount, inputPassword, inputRepeat, inputPhone, inputInvitation;
    public ButtonBase btnOk, btnClose;
    public UIImgHuanPi huanPi;
}

/// <summary>Makes a new account.</summary>
public class NewUIRegisterScreen(ScreenParameter? p) : Screen<NewUIRegisterCtrl>(UIConst.NewUIRegister, p)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnOk.Clicked, OnSendRegAccount);
    }

    private void OnSendRegAccount()
    {
        if (m_Ctrl.inputAccount.Text.Length == 0 || m_Ctrl.inputPassword.Text.Length == 0)
        {
            Tip(910010001);
            return;
        }

        if (m_Ctrl.inputPassword.Text != m_Ctrl.inputRepeat.Text)
        {
            Tip(910010015);
            return;
        }

        (Role.account, Role.password) = (m_Ctrl.inputAccount.Text, m_Ctrl.inputPassword.Text);
        (Role.phone, Role.icode) = (m_Ctrl.inputPhone.Text, m_Ctrl.inputInvitation.Text);
        AccountNetManager.Instance.SendRegAccount((_, answer) =>
        {
            if (answer.result switch { 1 => 71094, 2 => 71095, 3 => 71097, 4 => 71099, 5 => 71098, 6 => 71096, 7 => 71100, 8 => 40000000059, _ => 0 } is > 0 and var tip)
                Tip(tip);
            if (answer.result != 1)
                return;
            GameUIManager.Instance.OpenUI<NewLoginScreen>(new UIAccountLoginInfoParameter(EAccountLoginMode.Login));
            CloseSelf();
        });
    }
}
