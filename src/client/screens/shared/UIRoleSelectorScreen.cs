/*
 * Lists the roles at a clicked spot in a panel that shrinks to fit them. Choosing a row closes the
 * list, and so does another window with a mask, unless it is a system window.
 */
namespace Client;

public record UIRoleSelectorParam(List<RoleDetailInfo> roleList) : ScreenParameter;
public class UIRoleSelectorCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public Node roleInfoPoint;
    [Optional] public Node? panel;
}

/// <summary>Those who stand where the player has clicked: NPCs first.</summary>
public class UIRoleSelectorScreen(string template) : Screen<UIRoleSelectorCtrl, UIRoleSelectorParam>(template)
{
    public UIRoleSelectorScreen() : this("UIRoleSelector") { }

    private const float Around = 30;

    private float _tallest;

    /// <summary>
    /// Measured once on loading, because FitPanel overwrites the height at each opening and could
    /// otherwise never grow back.
    /// </summary>
    protected override void Loaded() => _tallest = m_Ctrl.panel?.Box!.SizeDelta.Y ?? 0;

    protected override void Open()
    {
        FitPanel(m_Param?.roleList.Count ?? 0);
        var rows = new Rows<(RoleDetailInfo Who, Vector3 Place)>(Now, m_Ctrl.reuseLayout,
            typeof(UIRoleSelectorTwoItemScreen), key: r => r.Who);
        // The sort is stable, so within the NPCs and within the others the given order remains.
        // Entries without role attributes are dropped, since the sort reads them.
        rows.Show([.. (m_Param?.roleList ?? [])
            .Where(r => r.role?.roleAttr != null)
            .OrderBy(r => r.role.roleAttr.roleType == (long)RoleType.NPC ? 0 : 1)
            .Select(r => (r, m_Ctrl.roleInfoPoint.Position))]);
        // The buttons of the main screen lie above the list, and can be pressed beside it.
        Now.On(EventManager.OnOpenUI, opened =>
        {
            if (opened != this && opened.ctrl is { enableMask: true, uIType: not EUIType.System })
                CloseSelf();
        });
    }

    /// <summary>No taller than those who stand there need.</summary>
    private void FitPanel(int roles)
    {
        // The last row has no space after it, hence the subtraction: three cells of 50 with a
        // space of 5 need 30 + 165 - 5 = 190, cut off at the layout's own height.
        var list = m_Ctrl.reuseLayout;
        if (m_Ctrl.panel?.Box is { } box)
            box.SizeDelta = box.SizeDelta with { Y = Math.Min(_tallest, Around + roles * (list.cellSize.Y + list.space) - list.space) };
    }
}

public class UIRoleSelectorTwoItemCtrl : UISubCtrlBase { public UICommonThumbCtrl thumbCtrl; }

public class UIRoleSelectorTwoItemScreen : Cell<UIRoleSelectorTwoItemCtrl, (RoleDetailInfo Who, Vector3 Place)>
{
    protected override void Fill()
    {
        m_Ctrl.thumbCtrl.Use<UICommonThumbScreen>().UpdateScreen(Row.Who, Row.Place);
        Now.On(m_Ctrl.thumbCtrl.btn.Clicked, GameUIManager.Instance.CloseUI<UIRoleSelectorScreen>);
    }
}
