namespace Client;

/// <summary>An exchange that somebody offers, at its place in the list.</summary>
public sealed record Recipe(int Index, ExchangeItemDefine Row)
{
    public static List<Recipe> Of(long npcId)
    {
        var recipes = new List<Recipe>();
        foreach (var (index, id) in (Common.m_Configs.GetNpcByID(npcId)?.composeArg).OrEmpty().Index())
        {
            if (Common.m_Configs.GetExchangeItemByID(id) is not { } row)
                Log.Error($"exchangeItemDefine = null index:{index} id:{id}");
            else
                recipes.Add(new(index, row));
        }

        return recipes;
    }

    /// <summary>Whether a role has the things and the money for an exchange. Whose hasn't hears what is missing, after these words.
    /// </summary>
    internal static bool CanPay(ExchangeItemDefine recipe, Role role, IEnumerable<requireInfo>? boosters = null,
        TextId words = TextId.MaterialsLacking)
    {
        var (rid, needs, begin) = (role.roleAttr.rid, role.Belongings.NeedsOf(recipe), Begin(words));
        return needs.Concat(boosters ?? []).Where(need => need.itemId >= 1).GroupBy(need => need.itemId, need => Math.Max(1L, need.itemNum))
                .All(thing => WhyNotGive(rid, thing.Key, thing.Sum()) is not { } lack || IsFine(begin + lack))
            && (Told(role.Belongings.WhyNot(recipe, boosters)) is not { } fault || IsFine(begin + fault))
            && Affords(rid, begin, [.. needs.Where(need => need.currencyType != currencyEnum.none)
                .Select(need => ((ECurrecyType)need.currencyType, (long)need.currencyValue))]);
    }

    /// <summary>Some words, and room for what follows them.</summary>
    internal static string Begin(TextId words) => Told(words) + (words == TextId.MaterialMissing ? "：" : "");

    internal static Color ColorOfPrice(requireInfo need, long rid) =>
        DataManager.Instance.GetCurrency((ECurrecyType)need.currencyType, need.currencyValue, rid) ? ColorConst.Enough : ColorConst.Short;

    /// <summary>Names the pets that go, and how likely it is to succeed.</summary>
    internal static void AskToGive(List<PetInfo> pets, ExchangeItemDefine recipe, Role role, Action yes, Func<int> chance,
        IEnumerable<requireInfo>? boosters = null) =>
        Ask(() => UITool.OwnedBefore(recipe.targetId, role) + Text(TextId.AskToGivePetsFor,
            DataManager.Instance.GetItemNameById(recipe.targetId), Singleton<PetLogic>.Instance.GetNamesAndLevels(pets), chance()),
            () => IsFine(role.Belongings.WhyNot(pets, Aim.Exchange)) && CanPay(recipe, role, boosters), yes);

    /// <summary>Why nothing has been made. A pet with too few points costs more money. Another recipe may be chosen by now.</summary>
    internal static void TellFault(Item_NewExchangeItem.response answer, ExchangeItemDefine? recipe, Role role,
        IEnumerable<requireInfo>? boosters = null)
    {
        if (Common.dispatchRequest is Item_NewExchangeItem.request asked && asked.ID != recipe?.ID)
            (recipe, boosters) = (Common.m_Configs.GetExchangeItemByID(asked.ID), null);
        const long lacking = 3;
        if (answer.result == lacking && recipe != null && !CanPay(recipe, role, boosters))
            return;
        TextId? fault = answer.result switch
        {
            0 => TextId.MakingFailedMaterialsUsed,
            2 => TextId.ConditionsNotMet,
            lacking when recipe != null => TextId.MaterialsLacking,
            4 => TextId.BagIsFull,
            5 => TextId.NoMoreToday,
            _ => null,
        };
        // What a pet lacks in points costs money.
        if (fault is { } told)
            IsFine(Told(told) + (told == TextId.MaterialsLacking && recipe!.petScoreInfo.Count > 0 ? Told(TextId.TooPoor) : ""));
    }
}

public class RecipeItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl commonItemCtrl;
    public ButtonBase togSelect;
    public Label txtName;
    public Image imgSelect;
}

/// <summary>What one gets for it.</summary>
public class RecipeItemScreen : Cell<RecipeItemCtrl, Recipe>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.togSelect.Clicked, Pick);
        var target = Common.m_Configs.GetItemByID(Row.Row.targetId);
        if (target == null)
            Log.Error($"exchange.targetId：{Row.Row.targetId}不存在");
        UITool.ShowItemName(m_Ctrl.txtName, target);
        m_Ctrl.commonItemCtrl.Use<UICommonItemScreen>().UpdateItemByItemDefine(target, 0, -1, true);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnSelectNpcCompose.BroadcastMessage(Row.Row, Row.Index);
}
