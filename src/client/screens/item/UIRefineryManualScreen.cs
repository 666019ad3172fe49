/*
 * Shows the products of a recipe, one grade per tab. Turning a tab on calls SetMode, which passes
 * that grade's list to _rows, and the cells draw themselves from the tuples. A help button opens
 * the recipe's explanation in the player's language.
 */
namespace Client;

public enum RefineryManualType { A = 1, B, C }
public record UIRefineryManualScreenParameter(NewItemMakeDefine newItemMakeDefine) : ScreenParameter;
public class UIRefineryManualCtrl : UICtrlBase
{
    public Tab tabA, tabB, tabC;
    public ButtonBase tips;
    public ReuseLayout reuseLayout;
}
public class UIRefineryManualItemCtrl : UISubCtrlBase { public Image bg1, bg2, bg3; public UICommonItemCtrl itemCtrl; }

/// <summary>What refining by a recipe may give, in three grades.</summary>
public class UIRefineryManualScreen() : Screen<UIRefineryManualCtrl, UIRefineryManualScreenParameter>(UIConst.UIRefineryManual)
{
    /// <summary>
    /// Carries the place in the list as the key, because the same id may occur twice in a grade.
    /// The grade travels along for the cell's background.
    /// </summary>
    private Rows<(long Id, int Place, RefineryManualType Grade)> _rows;

    protected override void Loaded() => Life.Atlas("uispr_uirefinerymanual");

    protected override void Open()
    {
        Now.Opens<UIRefineryManualTipsScreen>(m_Ctrl.tips, () => new UIRefineryManualTipsScreenParameter(Explanation()));
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIRefineryManualItemScreen), row => row.Place);
        foreach (var (tab, grade) in new[]
        {
            (m_Ctrl.tabA, RefineryManualType.A), (m_Ctrl.tabB, RefineryManualType.B), (m_Ctrl.tabC, RefineryManualType.C),
        })
            Now.WhenOn(tab.onValueChanged, () => SetMode(grade));
        // Comes after _rows and the tab handlers exist, since turning the tab on is what fills the
        // list.
        m_Ctrl.tabA.isOn = true;
    }

    private void SetMode(RefineryManualType grade)
    {
        var recipe = m_Param?.newItemMakeDefine;
        // C is the default branch. A missing recipe or list gives null, which OrEmpty turns into
        // no rows.
        var products = grade switch { RefineryManualType.A => recipe?.aList, RefineryManualType.B => recipe?.bList, _ => recipe?.cList };
        _rows.Show([.. products.OrEmpty().Select((id, place) => (id, place, grade))]);
    }

    /// <summary>
    /// The texts hold a backslash followed by n where a line should break, so the two characters
    /// are replaced by a real newline. Any language but "scn" and "tcn", or a missing text, gives
    /// an empty string.
    /// </summary>
    private string Explanation() => LocalStore.GetStringValue(LocalName.Language) switch
    {
        "scn" => m_Param?.newItemMakeDefine.smCn,
        "tcn" => m_Param?.newItemMakeDefine.smTn,
        _ => null,
    } is { } text ? text.Replace("\\n", "\n", StringComparison.Ordinal) : "";
}

public class UIRefineryManualItemScreen : Cell<UIRefineryManualItemCtrl, (long Id, int Place, RefineryManualType Grade)>
{
    protected override void Fill() => UpdataItem(Row.Id, Row.Grade);

    /// <summary>
    /// Switches all three backgrounds, not just the fitting one, so a cell that showed another
    /// grade before is left with one.
    /// </summary>
    public void UpdataItem(long id, RefineryManualType grade)
    {
        m_Ctrl.bg1.SetActiveEx(grade == RefineryManualType.A);
        m_Ctrl.bg2.SetActiveEx(grade == RefineryManualType.B);
        m_Ctrl.bg3.SetActiveEx(grade == RefineryManualType.C);
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(id, 0, 0);
    }
}

public class UIRefineryManual_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
