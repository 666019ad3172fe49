/*
 * Shows gained items in a grid, each in a copy of a hidden template cell, until the button is
 * clicked. Only the first MaxCells items get a cell, and without a parameter the grid stays empty.
 */
namespace Client;

public record UIGetMultItemScreenParam(List<ItemAddInfo> items) : ScreenParameter;
public class UIGetMultItemCtrl : UICtrlBase
{
    public ButtonBase btn;
    public UICommonItemCtrl itemCtrl;
    public Node gridRoot;
}

public class UIGetMultItemScreen() : Screen<UIGetMultItemCtrl, UIGetMultItemScreenParam>(UIConst.UIGetMultItem, "uispr_getmultitem")
{
    private const int MaxCells = 10;

    protected override void Open()
    {
        Now.On(m_Ctrl.btn.Clicked, CloseSelf);
        m_Ctrl.itemCtrl.SetActiveEx(false);
        foreach (var (i, item) in (m_Param?.items.Take(MaxCells) ?? []).Index())
        {
            var cell = Now.Copy(m_Ctrl.itemCtrl, m_Ctrl.gridRoot);
            cell.Use<UICommonItemScreen>().UpdateItemById(item.itemId, (int)item.itemNum, -1);
            cell.SetActiveEx(true);
            cell.Node.LocalScale = new(0.5f, 0.5f, 1);                     // one after the other comes forward
            // Each cell starts 0.08 seconds after the one before: the tenth waits 0.72 and is full
            // size after 0.97.
            Tween.Scale(cell.Node, Vector3.One, 0.25f).Delay(0.08f * i);
        }
    }
}
