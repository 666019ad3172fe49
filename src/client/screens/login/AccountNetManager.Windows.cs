namespace Client;

public sealed partial class AccountNetManager
{
    private static partial void EnterGame() => SceneSwitchMgr.Instance.SwitchGame();

    private partial void StayOut()
    {
        Tip(Refusal switch
        {
            LoginRefusal.UnknownAccount => TextId.LoginExpired,
            LoginRefusal.FullServer => TextId.ServerIsFull,
            _ => TextId.ConnectingFailed,
        });
        if (StateMachine.Instance.CurrentState is SwitchRole)
        {
            GameUIManager.Instance.CloseUI<UILoadingScreen>();
            GameUIManager.Instance.OpenUI<UISelectRoleScreen>();
        }
        else if (GameUIManager.Instance.IsHasUI<UICreateRoleScreen>())
        {
            // The new role stands in the list now, from where it can be logged in again.
            EventManager.OnCreateRoleSuccess.BroadcastMessage(true);
        }
    }
}
