namespace Client;

public class NewUIModifyCtrl : UICtrlBase
{
    public TextField inputAccount, inputOld, inputNew, inputPhone;
    public ButtonBase btnOk, btnClose;
    public UIImgHuanPi huanPi;
}

/// <summary>Changes an account's password.</summary>
public class NewUIModifyScreen(ScreenParameter? p) : Screen<NewUIModifyCtrl>(UIConst.NewUIModify, p)
{
    protected override void Open()
    {
        m_Ctrl.inputAccount.Text = LocalStore.GetStringValue(LocalName.LastCdkey);
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnOk.Clicked, OnSendChangeAccount);
    }

    private void OnSendChangeAccount()
    {
        if (m_Ctrl.inputAccount.Text.Length == 0 || m_Ctrl.inputOld.Text.Length == 0 || m_Ctrl.inputNew.Text.Length == 0)
        {
            Tip(910010001);
            return;
        }

        (Role.account, Role.password) = (m_Ctrl.inputAccount.Text, m_Ctrl.inputOld.Text);
        (Role.newPassword, Role.phone) = (m_Ctrl.inputNew.Text, m_Ctrl.inputPhone.Text);
        AccountNetManager.Instance.SendChangeAccount((_, answer) =>
        {
            if (answer.result switch { 1 => 71083, 2 => 71085, 3 => 71086, 4 => 71087, 6 => 71084, _ => 0 } is > 0 and var tip)
                Tip(tip);
            if (answer.result != 1)
                return;
            Role.password = Role.newPassword;
            EventManager.OnAccountPasswdChange.BroadcastMessage();
            CloseSelf();
        });
    }
}
