/*
 * Lets the player make things at an npc out of items, pets and money. Open fills one list with the
 * npc's recipes and a second with what the picked recipe needs. The pick is kept in _recipe, from
 * which ShowNeeds works out the second list anew after a pick, a compose answer or a change of
 * items. The button checks the conditions first and then either explains what is missing or sends
 * the request.
 */
namespace Client;

public record UINPCCommonCombinScreenParam(long npcId, TextId title = TextId.MakeThings) : ScreenParameter
{
    /// <summary>What is done here, also on the button.</summary>
    public TextId title = title;
}

public class UINPCCommonCombinCtr : UICtrlBase
{
    public ButtonBase btnCombin;
    public Label txtTitle, txtCombin;
    public ReuseLayout itemReuseLayout, desReuseLayout;
    [Optional] public Node? up, down;
}

/// <summary>What somebody makes out of things and money.</summary>
public class UINPCCommonCombinScreen() : Screen<UINPCCommonCombinCtr, UINPCCommonCombinScreenParam>(UIConst.UINpcCommonCombin)
{
    /// <summary>
    /// The one result of CheckCondition that lets the request go out; any other is explained to the
    /// player.
    /// </summary>
    private const int Met = 1;

    private Rows<requireInfo> _needs;
    private Recipe? _recipe;

    protected override void Loaded() => Life.Atlas("uispr_uinpccommoncombin");

    protected override void Open()
    {
        ClientSendProtocolMsg.SendRoleNomalHandle(6, 0, null, true, ShownRid);
        _recipe = null;
        m_Ctrl.txtTitle.Text = m_Ctrl.txtCombin.Text = Text(m_Param?.title ?? TextId.MakeThings);
        Now.On(m_Ctrl.btnCombin.Clicked, OnClickBtnCombin);
        Now.Answer<Item_Compose.response>(_ => ShowNeeds());
        Now.Answer<Item_NewExchangeItem.response>(answer => Recipe.TellFault(answer, _recipe?.Row, Shown));
        Now.OnShown(EventManager.OnItemInfo, ShowNeeds);

        // Made before the recipes, because picking one calls ShowNeeds, which uses this list.
        // Shown once without a recipe, it is empty and stays so if the npc has nothing to pick.
        _needs = new(Now, m_Ctrl.desReuseLayout, typeof(UINPCCommonCombinItemItemScreen), need => need);
        ShowNeeds();
        var recipes = new Rows<Recipe>(Now, m_Ctrl.itemReuseLayout, typeof(UINPCCommonCombinItemScreen), recipe => recipe);
        // Attached before PickFirst, so that the first recipe also fills the needs.
        recipes.Picked += (recipe, _) =>
        {
            _recipe = recipe;
            ShowNeeds();
        };
        recipes.Show(Recipe.Of(m_Param?.npcId ?? 0));
        recipes.PickFirst();
    }

    private void ShowNeeds() => _needs.Show(_recipe == null ? [] : Shown.Belongings.NeedsOf(_recipe.Row));

    private void OnClickBtnCombin()
    {
        if (_recipe == null)
            return;
        // The pattern matches whatever is not 1 and binds it as result in the same step, so
        // Explain gets the very value that the check returned.
        if (NetDataManager.Instance.CheckCondition(m_Param!.npcId, _recipe.Index) is not Met and var result)
            UIPetSynthesisScreen.Explain(result, _recipe.Row, Shown, TextId.MaterialMissing);
        else
            ClientSendProtocolMsg.SendItemCompose(_recipe.Row.ID, ShownRid);
    }
}

public class UINPCCommonCombinItemCtrl : RecipeItemCtrl;
public class UINPCCommonCombinItemScreen : RecipeItemScreen;

public class UINPCCommonCombinItemItemCtrl : UISubCtrlBase
{
    public Image imgIcon;
    public Label txtNum, txtCompose, txtQiangHua;
    public ButtonBase btn;
}

public class UINPCCommonCombinItemItemScreen : Cell<UINPCCommonCombinItemItemCtrl, requireInfo>
{
    /// <summary>
    /// A row is taken as money, item or pet, tested in that order by currencyValue, itemId and
    /// petId; the first above 0 decides. A petNum of 0 counts as one pet, so somebody with two
    /// fitting pets sees 2 owned of 1 needed.
    /// </summary>
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, () => UITool.OpenDetails(Row, ShownRid));
        var isMoney = Row.currencyValue > 0;
        var name = isMoney ? StringUtil.CurrecyToName((ECurrecyType)Row.currencyType) ?? ""
            : Row.itemId > 0 ? DataManager.Instance.GetItemNameById(Row.itemId)
            : Row.petId > 0 ? DataManager.Instance.GetPetNameById(Row.petId) : "";
        // The chance is a constant 100 and doesn't come from the row.
        m_Ctrl.txtCompose.Text = $"{Text(TextId.ChanceOfSuccess, 100)}\n{name}";
        m_Ctrl.txtQiangHua.SetActiveEx(!isMoney && Row.itemLevel >= 1);
        m_Ctrl.txtQiangHua.Text = $"+{Row.itemLevel}";
        (m_Ctrl.imgIcon.Sprite, m_Ctrl.txtNum.Text) = isMoney
            ? (UITool.GetCurrencyImage((int)Row.currencyType), $"{Row.currencyValue}")
            : Row.itemId > 0 && Common.m_Configs.GetItemByID(Row.itemId) is { } item
            ? (UITool.GetItemSprite(item.imageId), StringUtil.GetItemCountAndNum(Row.itemId, Row.itemNum, Row.itemLevel, ShownRid))
            : Row.petId > 0 && Common.m_Configs.GetMonsterByID(Row.petId) is { } pet
            ? (UITool.GetHeadSprite(pet.imageId), StringUtil.OwnedOfNeeded(Shown.Belongings.PetsFor(Row).Count, Math.Max(1, Row.petNum)))
            : (null, "");
        m_Ctrl.txtNum.Color = isMoney ? Recipe.ColorOfPrice(Row, ShownRid) : new(1, 1, 1);
        // An item or pet that the tables don't know ends in the last case above, with no sprite
        // and no number, and its icon is hidden.
        m_Ctrl.imgIcon.SetActiveEx(m_Ctrl.imgIcon.Sprite != null);
    }
}
