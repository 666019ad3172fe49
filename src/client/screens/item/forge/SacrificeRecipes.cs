/*
 * Lists the recipes for offerings and announces the one picked. ListIn builds the rows and turns a
 * pick into OnClickSacrificeItem, with the thing recipe, the pet recipe or both as the row has
 * them.
 */
namespace Client;

/// <summary>What things or pets are offered up for.</summary>
public sealed record SacrificeRecipe(KillItemDefine? Item, KillPetDefine? Pet)
{
    /// <summary>
    /// The recipe for things goes first; 0 means that there is neither.
    /// </summary>
    public long Gained => Item?.ID ?? Pet?.ID ?? 0;
}

public class UIItemCombinLeftPetItemItemCtrl : UISubCtrlBase
{
    public Node select;
    public Image icon;
    public Label symbol;
    public ButtonBase btn;
}

/// <summary>One of these in a list. The choice is told to all pages that follow it.</summary>
public class UIItemCombinLeftPetItemItemScreen : Cell<UIItemCombinLeftPetItemItemCtrl, SacrificeRecipe>
{
    public static Rows<SacrificeRecipe> ListIn(Scope now, ReuseLayout list)
    {
        var recipes = new Rows<SacrificeRecipe>(now, list, typeof(UIItemCombinLeftPetItemItemScreen), recipe => recipe);
        recipes.Picked += (recipe, _) => EventManager.OnClickSacrificeItem.BroadcastMessage(recipe.Item, recipe.Pet, null);
        return recipes;
    }

    protected override void Fill()
    {
        // Comes before the early return, so a row can be picked even if its item isn't found.
        Now.On(m_Ctrl.btn.Clicked, Pick);
        if (Common.m_Configs.GetItemByID(Row.Gained) is not { } gained)
            return;
        m_Ctrl.icon.Sprite = UITool.GetItemSprite(gained.imageId);
        UITool.SetImageSize(m_Ctrl.icon, EImageSizeType.MatchWidthAdaptive, new(40, 40));
        UITool.ShowItemName(m_Ctrl.symbol, gained);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.Active = chosen;
}
