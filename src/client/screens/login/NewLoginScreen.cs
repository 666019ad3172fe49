/*
 * Runs the login window, which logs in an account or a guest itself and opens other windows for
 * phone, registration, password change, line and notices. Both own logins put their credentials
 * into Role, send them through AccountNetManager and meet again in OnResult. That shows a tip for
 * the answer and, on success, hands over to LoginWay.LoggedIn. Broadcasts keep the open window
 * current: a changed password refills the fields, and another line renews its label.
 */
namespace Client;

/// <summary>
/// Regster and Change open the login window and go straight on to the window for that task.
/// </summary>
public enum EAccountLoginMode { Login, Regster, Change }
public record UIAccountLoginInfoParameter(EAccountLoginMode mode) : ScreenParameter;

public class NewLoginCtrl : UICtrlBase
{
    public TextField inputAccount, inputPassword;
    public ButtonBase btnLogin, btnGuest, btnPhone, btnRegister, btnChange, btnLine, btnNotice;
    public Label txtLine, txtVersion;
}

/// <summary>The first window of the game: logs an account in, or leads to the other ways of doing so.</summary>
public class NewLoginScreen() : Screen<NewLoginCtrl, UIAccountLoginInfoParameter>(UIConst.NewLogin)
{
    // Guests are known by their device; the server asks no secret of them.
    private const string GuestPassword = "guest";
    private const int Music = 1;

    protected override void Open()
    {
        GameMusicMgr.Instance.PlayMapBGM(true, Music);
        Fill();
        ShowLine();
        m_Ctrl.txtVersion.Text = GameFrame.AppVersion;
        Now.On(m_Ctrl.btnLogin.Clicked, OnClickLogin);
        Now.On(m_Ctrl.btnGuest.Clicked, OnClickOneLogin);
        Now.On(m_Ctrl.btnPhone.Clicked, () => GameUIManager.Instance.OpenUI<NewAccountLoginInfoScreen>(isAsycLoad: true));
        Now.On(m_Ctrl.btnRegister.Clicked, () => GameUIManager.Instance.OpenUI<NewUIRegisterScreen>(isAsycLoad: true));
        Now.On(m_Ctrl.btnChange.Clicked, () => GameUIManager.Instance.OpenUI<NewUIModifyScreen>(isAsycLoad: true));
        Now.On(m_Ctrl.btnLine.Clicked, () => GameUIManager.Instance.OpenUI<UINetSelectScreen>(isAsycLoad: true));
        Now.On(m_Ctrl.btnNotice.Clicked, () => GameUIManager.Instance.OpenUI<UIGameAnnouncementScreen>(isAsycLoad: true));
        Now.On(EventManager.OnIP, _ => ShowLine());
        Now.On(EventManager.OnAccountPasswdChange, Fill);
        Now.On(EventManager.OnREPLACE, CloseOthers);
        // Comes after the subscriptions, because raising the click reaches only handlers that are
        // already attached.
        if (m_Param?.mode == EAccountLoginMode.Regster)
            m_Ctrl.btnRegister.Clicked.Raise();
        else if (m_Param?.mode == EAccountLoginMode.Change)
            m_Ctrl.btnChange.Clicked.Raise();
    }

    /// <summary>
    /// Logs in with the device's id as the account. It goes through the same OnResult as an account
    /// but isn't remembered for the input fields.
    /// </summary>
    public void OnClickOneLogin()
    {
        (Role.account, Role.password) = (Device.Id, GuestPassword);
        AccountNetManager.Instance.SendAccountLogin((ok, answer) => OnResult(ok, answer, LoginWay.Guest), isVisitorLogin: true);
    }

    /// <summary>
    /// The request gets no credentials as arguments, so Role must be filled before it is sent. An
    /// empty field ends in a tip and sends nothing.
    /// </summary>
    private void OnClickLogin()
    {
        if (m_Ctrl.inputAccount.Text.Length == 0 || m_Ctrl.inputPassword.Text.Length == 0)
        {
            Tip(TextId.EnterAccountAndPassword);
            return;
        }

        (Role.account, Role.password) = (m_Ctrl.inputAccount.Text, m_Ctrl.inputPassword.Text);
        AccountNetManager.Instance.SendAccountLogin((ok, answer) => OnResult(ok, answer, LoginWay.Account), isVisitorLogin: false);
    }

    /// <summary>
    /// Only result 1 goes on to the servers. Codes without an entry, such as 9, map to None and
    /// show no tip.
    /// </summary>
    private static void OnResult(bool ok, System_LoginAcccount.response answer, int type)
    {
        if (answer.result switch
        {
            1 => TextId.LoginDone,
            2 => TextId.AccountUnknown,
            3 or 5 => TextId.LoginFailed,
            4 => TextId.PasswordWrong,
            6 => TextId.LoginRefused,
            7 => TextId.UpdateFirst,
            8 => TextId.AccountLocked,
            11 => TextId.TooManyRolesOfNetwork,
            _ => TextId.None,
        } is > 0 and var tip)
            Tip(tip);
        if (answer.result != 1)
            return;

        // Only a typed account is remembered for the next start; a guest login must not replace it
        // in the fields.
        if (type == LoginWay.Account)
        {
            LocalStore.SetStringValue(LocalName.LastCdkey, Role.account);
            LocalStore.SetStringValue(LocalName.LastPassword, Role.password);
        }

        // Stores the way of login, takes over the areas, preselects a server and opens the server
        // panel.
        LoginWay.LoggedIn(type, answer.areaList);
    }

    /// <summary>
    /// Prefers the account in Role, for instance one whose password was just changed, over the
    /// stored one. An empty account, the device's id or the last phone number falls back to what
    /// was stored at the last account login.
    /// </summary>
    private void Fill()
    {
        // Guests and phones have no password that their players know.
        var isNew = Role.account.Length > 0 && Role.account != Device.Id
            && Role.account != LocalStore.GetStringValue(LocalName.LastAccount);
        m_Ctrl.inputAccount.Text = isNew ? Role.account : LocalStore.GetStringValue(LocalName.LastCdkey);
        m_Ctrl.inputPassword.Text = isNew ? Role.password : LocalStore.GetStringValue(LocalName.LastPassword);
    }

    private void ShowLine()
    {
        // A negative stored id counts as 0. If there is no such line, the label stays empty.
        var chosen = Common.m_Configs.GetNetRoadByID(Math.Max(0, LocalStore.GetIntValue(LocalName.NetRoadID)));
        m_Ctrl.txtLine.Text = chosen == null ? "" : UINetSelectScreen.NameOf(chosen);
    }

    /// <summary>The account has been logged out: what it had opened is of no use any more.</summary>
    private void CloseOthers()
    {
        // ToList takes a copy of the names first, since closing a window may change the list that
        // is being walked. This window is left out, and a missing Login entry means there is
        // nothing to close.
        foreach (var name in UIRegister.Instance.list.GetValueOrDefault(EUIType.Login).OrEmpty()
            .Where(name => name != nameof(NewLoginScreen)).ToList())
            GameUIManager.Instance.CloseUI(name);
    }
}
