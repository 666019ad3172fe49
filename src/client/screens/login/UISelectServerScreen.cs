/*
 * Lets the player choose a server by area or from two fixed offers. Picking an area fills the
 * server list with that area's servers; picking a server, in the list or in an offer, ends in
 * Choose. Choose writes the node to Role.gameServerNode, calls the opener's callback and closes
 * the window, so the opener is handed no result and has to read the choice anew.
 */
namespace Client;

public record UISelectServerScreenParam(Action? chosen) : ScreenParameter;

public class UISelectServerCtrl : UICtrlBase
{
    public ReuseLayout areas, servers;
    public UISelectServerItemCtrl lastServer, newServer;
}

public class UISelectServerAreaCtrl : UISubCtrlBase { public Label txtName; public ButtonBase btn; public Image imgChosen; }
public class UISelectServerItemCtrl : UISubCtrlBase { public Label txtName, txtRoles; public ButtonBase btn; public Image imgState; }

/// <summary>All servers by area; the one played last and the newest stand apart.</summary>
public class UISelectServerScreen() : Screen<UISelectServerCtrl, UISelectServerScreenParam>(UIConst.UISelectServer)
{
    protected override void Open()
    {
        Offer(m_Ctrl.lastServer, LoginWay.Last);
        Offer(m_Ctrl.newServer, LoginWay.Newest);

        var servers = new Rows<AreaList.ServreInfo>(Now, m_Ctrl.servers, typeof(UISelectServerItemScreen), server => server);
        servers.Picked += (server, _) => Choose(server);
        var areas = new Rows<AreaList.AreaInfo>(Now, m_Ctrl.areas, typeof(UISelectServerAreaScreen), area => area);
        areas.Picked += (area, _) => servers.Show(area.m_serverList);
        // Shown only after both Picked handlers are attached, so that PickFirst below already
        // fills the server list; without areas that list stays unfilled.
        areas.Show(Singleton<AreaList>.Instance.m_areaList);
        if (Singleton<AreaList>.Instance.m_areaList.Count > 0)
            areas.PickFirst();
    }

    private void Offer(UISelectServerItemCtrl control, AreaList.ServreInfo? server)
    {
        // An absent server hides its slot, and no cell is set up for it.
        control.SetActiveEx(server != null);
        if (server != null)
            control.Use<UISelectServerItemScreen>().Fill(server, 0, () => Choose(server));
    }

    private void Choose(AreaList.ServreInfo server)
    {
        // Has to come before the callback, in which the server panel draws the chosen server
        // again.
        Role.gameServerNode = server.m_serverNode;
        m_Param?.chosen?.Invoke();
        CloseSelf();
    }
}

public class UISelectServerAreaScreen : Cell<UISelectServerAreaCtrl, AreaList.AreaInfo>
{
    protected override void Fill()
    {
        m_Ctrl.txtName.Text = Row.m_areaName;
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgChosen.SetActiveEx(chosen);
}

public class UISelectServerItemScreen : Cell<UISelectServerItemCtrl, AreaList.ServreInfo>
{
    protected override void Fill()
    {
        m_Ctrl.txtName.Text = Row.m_serverName;
        m_Ctrl.txtRoles.Text = Row.m_roleList.Count > 0 ? Text(TextId.RolesOnServer, Row.m_roleList.Count) : "";
        m_Ctrl.imgState.Sprite = LoginWay.Lamp(Row);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }
}
