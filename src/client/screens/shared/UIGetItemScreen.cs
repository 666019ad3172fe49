/*
 * Shows icon and name of one item until its button is clicked. The button is wired before the row
 * is looked up, so the window can be closed even when the id, 0 without a parameter, has no row.
 */
namespace Client;

public record UIGetItemScreenParam(long itemId) : ScreenParameter;
public class UIGetItemCtrl : UICtrlBase
{
    public Node trans;
    public Image imgIcon;
    public Label txt;
    public ButtonBase btn;
}

public class UIGetItemScreen() : Screen<UIGetItemCtrl, UIGetItemScreenParam>(UIConst.UIGetItem, "uispr_getitem")
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btn.Clicked, CloseSelf);
        if (Common.m_Configs.GetItemByID(m_Param?.itemId ?? 0) is not { } row)
            return;
        m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(row.imageId);
        m_Ctrl.txt.Text = DataManager.Instance.GetItemNameById(row.ID);
        Now.TellsOfItem(m_Ctrl.imgIcon, row.ID);
    }
}
