/*
 * Lists the pets that can be offered up for a thing, either by species or by class, not both at
 * once. Open chooses one of the recipe's two lists and wraps its entries as PetOffering, which
 * carries the kind of list along, since both hold the same KillPetInfo type. The cell reads that
 * flag to decide which fields of the entry count.
 */
namespace Client;

public record UIItemCombinSacrificeManualScreenParameter(KillPetDefine petDefine, int id) : ScreenParameter;

public class UIItemCombinSacrificeManualCtrl : UICtrlBase
{
    public ButtonBase tips;
    public ReuseLayout reuseLayout;
}
public class UIItemCombinSacrificeManualItemCtrl : UISubCtrlBase
{
    public Image icon;
    public Label _name, condition;
    public UICommonItemCtrl itemCtrl;
}

/// <summary>Which pets may be offered up for a thing, and how many of it each gives.</summary>
public class UIItemCombinSacrificeManualScreen()
    : Screen<UIItemCombinSacrificeManualCtrl, UIItemCombinSacrificeManualScreenParameter>(UIConst.UIItemCombinSacrificeManual)
{
    protected override void Loaded() => Life.Atlas("uispr_itemcombinsacrificemanual");

    protected override void Open()
    {
        Now.Opens<UIRefineryManualTipsScreen>(m_Ctrl.tips, () => new UIRefineryManualTipsScreenParameter(TextId.PetSacrificeHelp));
        if (m_Param is not { petDefine: { } recipe } asked)
            return;
        // Any entry in killForAllInfo makes the screen use that list; killInfo is used only when
        // it is empty.
        var bySpecies = recipe.killForAllInfo.Count == 0;
        var rows = new Rows<PetOffering>(Now, m_Ctrl.reuseLayout, typeof(UIItemCombinSacrificeManualItemScreen), row => row.Info);
        rows.Show([.. (bySpecies ? recipe.killInfo : recipe.killForAllInfo).Select(info => new PetOffering(info, bySpecies, asked.id))]);
    }
}

/// <summary>A species or a class of pets, and the thing that it is offered up for.</summary>
public record PetOffering(KillPetInfo Info, bool IsSpecies, int Gained);

public class UIItemCombinSacrificeManualItemScreen : Cell<UIItemCombinSacrificeManualItemCtrl, PetOffering>
{
    protected override void Fill() => Updata(Row.Info, Row.IsSpecies, Row.Gained);

    /// <summary>
    /// For a species petId gives name and picture; for a class star does, and petId isn't read.
    /// Both take the least score from point and the number gained from targetNum.
    /// </summary>
    public void Updata(KillPetInfo info, bool isSpecies, int id)
    {
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(id, info.targetNum, -1);
        m_Ctrl._name.Text = isSpecies ? DataManager.Instance.GetPetNameById(info.petId) : PetClass.NameOf(info.star);
        m_Ctrl.condition.Text = Text(isSpecies ? TextId.SpeciesScoreReaches : TextId.PetScoreReaches, info.point);
        m_Ctrl.icon.Sprite = isSpecies
            ? UITool.GetHeadSprite(Common.m_Configs.GetMonsterByID(info.petId)?.imageId ?? 0)
            : PetClass.SpriteOf(info.star);
        UITool.SetImageSize(m_Ctrl.icon, EImageSizeType.MatchWidthAdaptive, new(50, 50));
        if (isSpecies)
            Now.TellsOfPet(m_Ctrl.icon, info.petId);
    }
}
