namespace Client;

public class NewAccountLoginInfoCtrl : UICtrlBase
{
    public TextField inputPhone, inputCode;
    public ButtonBase btnCode, btnLogin;
    public Label txtCode, txtHint, txtFree;
}

/// <summary>Logs in by phone: with a code from a text message, or without one while the server still trusts the device.</summary>
public class NewAccountLoginInfoScreen() : Screen<NewAccountLoginInfoCtrl>(UIConst.NewAccountLoginInfo)
{
    private const int SecondsOfDay = 86_400;

    /// <summary>Tells the code for a phone where the server is this machine's own, which sends no messages.</summary>
    public static Func<string, string?> CodeOf { get; set; } = _ => null;

    private Scheduler? _pause;
    private System_GetLoginPhoneCodeStatus.response? _trust;
    private string _asked;

    protected override void Open()
    {
        m_Ctrl.inputPhone.Text = _asked = LocalStore.GetStringValue(LocalName.LastAccount);
        _trust = null;
        m_Ctrl.inputCode.Text = "";
        m_Ctrl.txtHint.Text = "";
        Pause(0);
        Now.On(m_Ctrl.btnCode.Clicked, AskForCode);
        Now.On(m_Ctrl.btnLogin.Clicked, Login);
        Now.On(m_Ctrl.inputPhone.Changed, _ => ShowTrust());
        Now.Own(() => _pause?.StopScheduler());
        if (!Phones.IsMobile(m_Ctrl.inputPhone.Text))
            return;
        Role.account = m_Ctrl.inputPhone.Text;
        Keep(AccountNetManager.Instance.SendGetPhoneLoginCodeStatus((_, answer) =>
        {
            if (isClosing)
                return;
            _trust = answer;
            ShowTrust();
            Pause(answer?.coolTime ?? 0);
        }));
    }

    /// <summary>A question that is still under way ends with the window.</summary>
    private void Keep(SConnectScoket? question)
    {
        if (question != null)
            Now.Own(question.ShutdownConnect);
    }

    /// <summary>None where a code is needed, as for any other number than the one that was remembered.</summary>
    private System_GetLoginPhoneCodeStatus.response? Trust => m_Ctrl.inputPhone.Text == _asked && _trust is { result: 0 } ? _trust : null;

    private void ShowTrust()
    {
        m_Ctrl.inputCode.SetActiveEx(Trust == null);
        m_Ctrl.txtFree.SetActiveEx(Trust != null);
        m_Ctrl.txtHint.Text = Trust is not { } trust ? Text(TextId.EnterPhoneCode) : trust.phoneCodeTime > 0
            ? Text(TextId.DaysWithoutPhoneCode, (trust.phoneCodeTime + SecondsOfDay - 1) / SecondsOfDay) : "";
    }

    private void AskForCode()
    {
        if (!TakePhone())
            return;
        Keep(AccountNetManager.Instance.SendGetPhoneLoginCode((_, answer) =>
        {
            if (isClosing)
                return;
            // Whoever looks for the code elsewhere finds his number here when he comes back.
            if (answer?.result is 1 or 2)
                LocalStore.SetStringValue(LocalName.LastAccount, Role.account);
            if (answer == null)
            {
                Tip(TextId.ConnectingFailed);
            }
            else if (answer.result == 1)
            {
                Tip(TextId.PhoneCodeSent);
                Pause(answer.coolTime);
                // Whoever asks for a code wants to enter it, also where he needs none.
                _trust = null;
                ShowTrust();
                ShowCode();
            }
            else if (answer.result == 2)
            {
                Tip(TextId.PhoneCodeSentBefore);
                Pause(answer.coolTime);
                ShowCode();
            }
            else if (answer.result == 3)
            {
                Enter(answer.passWord, answer.areaList);
            }
        }));
    }

    private void ShowCode()
    {
        if (CodeOf(Role.account) is { } code)
            m_Ctrl.txtHint.Text = Text(TextId.PhoneCodeIs, code);
    }

    private void Login()
    {
        if (!TakePhone())
            return;
        Role.password = Trust?.passWord ?? m_Ctrl.inputCode.Text;
        if (Role.password.Length == 0)
        {
            Tip(TextId.EnterPhoneCode);
            return;
        }

        Keep(AccountNetManager.Instance.SendPhoneLogin((ok, answer) =>
        {
            if (isClosing)
                return;
            if (!ok || answer == null)
                Tip(TextId.ConnectingFailed);
            else if (answer.result == 1)
                Enter(answer.passWord, answer.areaList);
            else if (answer.result switch { 2 or 6 => TextId.LoginRefused, 8 => TextId.PhoneCodeWrong, _ => TextId.None }
                is > 0 and var tip)
                Tip(tip);
        }));
    }

    private bool TakePhone()
    {
        if (!Phones.IsMobile(m_Ctrl.inputPhone.Text))
        {
            Tip(TextId.PhoneNumberRules);
            return false;
        }

        Role.account = m_Ctrl.inputPhone.Text;
        return true;
    }

    private void Enter(string password, List<NewAreaList>? areas)
    {
        Role.password = password;
        LocalStore.SetStringValue(LocalName.LastAccount, Role.account);
        LoginWay.LoggedIn(LoginWay.Phone, areas);
        CloseSelf();
    }

    /// <summary>Counts down until another code may be asked for.</summary>
    private void Pause(long seconds)
    {
        _pause?.StopScheduler();
        var left = seconds;
        void Show()
        {
            m_Ctrl.btnCode.Interactable = left <= 0;
            m_Ctrl.txtCode.Text = left > 0 ? $"{left}" : Text(TextId.GetPhoneCode);
        }

        Show();
        if (left > 0)
        {
            _pause = Scheduler.Get(m_Ctrl, (int)left, 1, () =>
            {
                left--;
                Show();
            }).SetDaley(1).StartScheduler();
        }
    }
}
