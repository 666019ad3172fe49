/*
 * Lists roles to choose from, one cell for each. Open turns the given roles into rows, each with
 * the position of roleInfoPoint, and Fill hands both to the thumb of its cell. The window goes
 * away when a thumb is clicked or when an NPC dialogue opens.
 */
namespace Client;

public class UIRoleSelectorParam(List<RoleDetailInfo> roleList) : ScreenParameter { public List<RoleDetailInfo> roleList = roleList; }
public class UIRoleSelectorCtrl : UICtrlBase { public ReuseLayout reuseLayout; public Node roleInfoPoint; public UIImgHuanPi huanPi; }

/// <summary>Those who stand where the player has clicked: NPCs first.</summary>
public class UIRoleSelectorScreen(string template, ScreenParameter? p) : Screen<UIRoleSelectorCtrl, UIRoleSelectorParam>(template, p)
{
    public UIRoleSelectorScreen(ScreenParameter? p) : this("UIRoleSelector", p) { }

    protected override void Open()
    {
        var rows = new Rows<(RoleDetailInfo Who, Vector3 Place)>(Now, m_Ctrl.reuseLayout, typeof(UIRoleSelectorTwoItemScreen), key: r => r.Who);
        // Roles without roleAttr must go first, since the sorting reads roleType from it. OrderBy
        // keeps the order among equals: player, NPC A, NPC B becomes A, B, player. No parameter
        // gives an empty list.
        rows.Show([.. (m_Param?.roleList ?? [])
            .Where(r => r.role?.roleAttr != null)
            .OrderBy(r => r.role.roleAttr.roleType == (long)RoleType.NPC ? 0 : 1)
            .Select(r => (r, m_Ctrl.roleInfoPoint.Position))]);
        Now.On(EventManager.OnOpenUI, opened =>
        {
            if (opened is UINPCDialogScreen)
                CloseSelf();
        });
    }
}

public class UIRoleSelectorTwoItemCtrl : UISubCtrlBase { public UICommonThumbCtrl thumbCtrl; }

public class UIRoleSelectorTwoItemScreen(UISubCtrlBase control, ScreenParameter? p) : Cell<UIRoleSelectorTwoItemCtrl, (RoleDetailInfo Who, Vector3 Place)>(control, p)
{
    protected override void Fill()
    {
        m_Ctrl.thumbCtrl.Use<UICommonThumbScreen>().UpdateScreen(Row.Who, Row.Place);
        Now.On(m_Ctrl.thumbCtrl.btn.Clicked, GameUIManager.Instance.CloseUI<UIRoleSelectorScreen>);
    }
}
