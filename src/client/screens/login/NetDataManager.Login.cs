/*
 * Opens the login window in its plain mode, unless there is one already.
 */
namespace Client;

public partial class NetDataManager
{
    public void OnLogin()
    {
        Log.Info("OnLogin");
        if (GameUIManager.Instance.GetUI<NewLoginScreen>() == null)
            GameUIManager.Instance.OpenUI<NewLoginScreen>(new UIAccountLoginInfoParameter(EAccountLoginMode.Login), isAsycLoad: true);
    }
}
