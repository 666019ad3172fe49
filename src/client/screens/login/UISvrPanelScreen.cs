/*
 * Shows the chosen server and leads on to its roles. ShowAll draws everything from LoginWay.Chosen
 * and runs at opening, after a choice in the server window and after a role is created or deleted.
 * Enter reads the same choice again at each press and picks the next window.
 */
namespace Client;

public class UISvrPanelCtrl : UICtrlBase
{
    public ButtonBase btnServer, btnEnter, btnBack;
    public Label txtServer, txtRoles;
    public Image imgState;
}

/// <summary>The chosen server, and the way into it.</summary>
public class UISvrPanelScreen() : Screen<UISvrPanelCtrl>(UIConst.UISvrPanel)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnServer.Clicked,
            () => GameUIManager.Instance.OpenUI<UISelectServerScreen>(new UISelectServerScreenParam(ShowAll), isAsycLoad: true));
        Now.On(m_Ctrl.btnEnter.Clicked, Enter);
        Now.On(m_Ctrl.btnBack.Clicked, CloseSelf);
        Now.On(EventManager.OnDeleteRole, _ => ShowAll());
        Now.On(EventManager.OnCreateRoleSuccess, _ =>
        {
            // Drawn first, then on to the roles, unless the window for selecting one is open
            // already.
            ShowAll();
            if (!GameUIManager.Instance.IsHasUI<UISelectRoleScreen>())
                Enter();
        });
        ShowAll();
    }

    private void ShowAll()
    {
        var server = LoginWay.Chosen;
        m_Ctrl.txtServer.Text = server?.m_serverName ?? Text(TextId.ChooseServer);
        m_Ctrl.txtRoles.Text = server == null ? "" : Text(TextId.RolesOnServer, server.m_roleList.Count);
        m_Ctrl.imgState.Sprite = server == null ? null : LoginWay.Lamp(server);
        m_Ctrl.imgState.SetActiveEx(server != null);
    }

    private void Enter()
    {
        // The order matters: no server, then maintenance, then the roles; an empty role list leads
        // to creating one, any other to selecting.
        if (LoginWay.Chosen is not { } server)
            Tip(TextId.ChooseServer);
        else if (server.m_isMaintain)
            Tip(TextId.ServerInMaintenance);
        else if (server.m_roleList.Count == 0)
            GameUIManager.Instance.OpenUI<UICreateRoleScreen>(isAsycLoad: true);
        else
            GameUIManager.Instance.OpenUI<UISelectRoleScreen>(isAsycLoad: true);
    }
}
