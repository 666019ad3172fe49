/*
 * Lists the materials that fit one place of a recipe, a cell for each. The caller passes the list
 * and the title; without a parameter both are empty. A click on a cell opens the details of that
 * kind of item in Look mode, for the role shown here.
 */
namespace Client;

public record UICaiLiaoTuJianScreenParameter(List<itemMakeForNewInfo> itemMake, string title) : ScreenParameter;

public class UICaiLiaoTuJianCtrl : UICtrlBase
{
    [Optional] public ButtonBase? btnTips;
    public Label txtTitle;
    public ReuseLayout reuse;
}

public class UICaiLiaoTuJianItemCtrl : UISubCtrlBase
{
    public Image imgIcon, imgHp, imgAtc, imgDef, imgAgi;
    public Label txtHp, txtAtc, txtDef, txtAgi, txtName;
    public ButtonBase btn;
}

/// <summary>What may go into one place of a recipe, with the least values that it needs.</summary>
public class UICaiLiaoTuJianScreen() : Screen<UICaiLiaoTuJianCtrl, UICaiLiaoTuJianScreenParameter>(UIConst.UICaiLiaoTuJian)
{
    protected override void Open()
    {
        m_Ctrl.txtTitle.Text = m_Param?.title ?? "";
        new Rows<itemMakeForNewInfo>(Now, m_Ctrl.reuse, typeof(UICaiLiaoTuJianItemScreen), row => row).Show(m_Param?.itemMake ?? []);
    }
}

public class UICaiLiaoTuJianItemScreen : Cell<UICaiLiaoTuJianItemCtrl, itemMakeForNewInfo>
{
    protected override void Fill() => Updata(Row);

    public void Updata(itemMakeForNewInfo need)
    {
        // An item id without a config row leaves icon and name untouched; the needs are still
        // shown.
        if (Common.m_Configs.GetItemByID(need.itemId) is { } row)
        {
            UITool.ShowInCell(m_Ctrl.imgIcon, row);
            UITool.ShowItemName(m_Ctrl.txtName, row);
        }

        // A need of 0 means no limit: the label shows a star and the icon is grey. A hpNeed of 30
        // shows ">=30" with the icon in colour.
        foreach (var (value, label, icon) in new[]
        {
            (need.hpNeed, m_Ctrl.txtHp, m_Ctrl.imgHp), (need.gjNeed, m_Ctrl.txtAtc, m_Ctrl.imgAtc),
            (need.fyNeed, m_Ctrl.txtDef, m_Ctrl.imgDef), (need.mjNeed, m_Ctrl.txtAgi, m_Ctrl.imgAgi),
        })
        {
            label.Text = value == 0 ? "  *" : $">={value}";
            icon.Node.SetGrey(value == 0);
        }

        Now.On(m_Ctrl.btn.Clicked, () => UITool.OpenUIItemDetailsScreen(need.itemId, null, EUIItemMode.Look, ShownRid));
    }
}
