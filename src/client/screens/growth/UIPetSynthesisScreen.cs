/*
 * Shows what one recipe needs and carries out the making. AskToMake is the entry: it checks the
 * recipe, then the room in the bag, and ends in a refusal, a choice of pets or a question. When
 * exactly enough pets fit, the plain compose request goes out with only recipe and role; when more
 * fit, the player picks and the exchange request carries the chosen pets. Both paths meet in Ask,
 * which names the pets to be given up. Each cell shows one need, with the amount held set against
 * the amount asked.
 */
namespace Client;

public record UIPetSynthesisParameter(int m_makeScId, Role role) : RoleParameter(role);
public class UIPetSynthesisCtrl : UICtrlBase
{
    public ButtonBase btnSynthesis;
    public ReuseLayout reuseLayout;
    public UICommonItemCtrl itemCtrl;
}

/// <summary>Makes something out of things, money and pets, by one recipe of the handbook.</summary>
public class UIPetSynthesisScreen() : Screen<UIPetSynthesisCtrl, UIPetSynthesisParameter>(UIConst.UIPetSynthesis, "uispr_uipetsynthesis")
{
    /// <summary>
    /// Outcomes of CheckExchange that this class tells apart: with the first the making can go
    /// ahead, with the second more pets fit than are needed. Any other outcome is a lack to be
    /// explained.
    /// </summary>
    private const int Met = 1, TooMany = 2;

    protected override void Open()
    {
        Now.On(m_Ctrl.btnSynthesis.Clicked, () =>
        {
            if (m_Param is { } asked)
                AskToMake(asked.m_makeScId, asked.role);
        });
        // Without a parameter or a known recipe the list stays empty, and the filters below match
        // no request, because an id never equals null.
        var recipe = Common.m_Configs.GetExchangeItemByID(m_Param?.m_makeScId ?? 0);
        List<requireInfo> needs = recipe == null ? [] : m_Param!.role.Belongings.NeedsOf(recipe);
        m_Ctrl.reuseLayout.Show<UIPetSynthesisItemScreen>(needs.Count, (cell, i) => cell.UpdataItem(needs[i]));
        // The needs stay the same while the amounts held change, so filling the cells again is
        // enough.
        Now.OnOwned(m_Ctrl.reuseLayout.FillAgain);
        Now.Own(() => m_Ctrl.reuseLayout.onUpdateCell = null);
        Now.Done<Item_Compose.request, Item_Compose.response>(asked => asked.ID == recipe?.ID, _ => CloseSelf());
        // The exchange request is the one sent after a choice of pets. Its answer may carry a
        // fault, so the screen closes only on result 0 or 1, while the compose answer above closes
        // it directly.
        Now.Done<Item_NewExchangeItem.request, Item_NewExchangeItem.response>(asked => asked.ID == recipe?.ID, answer =>
        {
            Recipe.TellFault(answer, recipe, m_Param!.role);
            if (answer.result is 0 or 1)
                CloseSelf();
        });
        if (recipe != null)
            m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(recipe.targetId, 0, -1);
    }

    /// <summary>The player hears which of his pets goes into it, or what stands against it. Where more would do than are needed,
    /// he chooses first.</summary>
    internal static void AskToMake(int recipe, Role role)
    {
        var rid = role.roleAttr.rid;
        if (Common.m_Configs.GetExchangeItemByID(recipe) is not { } row)
            return;
        var (result, needs, given) = (NetDataManager.Instance.CheckExchange(recipe, rid), role.Belongings.NeedsOf(row),
            new Dictionary<ItemInfo, long>());
        // Must come before HasRoom: the dictionary goes in empty here, and is then passed on so
        // that the room is judged with what the recipe takes.
        role.Belongings.Gather(needs, given);
        // The pattern covers both outcomes before the && applies, so a full bag is reported before
        // the player is sent to choose pets. Other outcomes skip this test and are explained
        // below.
        if (result is Met or TooMany && !role.Belongings.HasRoom([(row.targetId, 1)], given))
            Tip(TextId.BagIsFull);
        else if (result != Met)
            Explain(result, row, role, TextId.MaterialUnfit);
        else
            Ask(row, [.. needs.SelectMany(role.Belongings.PetsFor)], role, () => ClientSendProtocolMsg.SendItemCompose(recipe, rid));
    }

    /// <summary>Says what a check of the needs has found, beginning with some words. Where there are too many pets, the player
    /// chooses.</summary>
    internal static void Explain(int result, ExchangeItemDefine recipe, Role role, TextId words)
    {
        // Too many pets is no refusal: the tip is followed by the choice.
        if (result == TooMany)
        {
            Tip(TextId.TooManyFittingPets);
            Choose(recipe, role);
        }
        else if (Recipe.CanPay(recipe, role, words: words))
            IsFine(Recipe.Begin(words) + Told(role.Belongings.WhyNoPet(role.Belongings.NeedsOf(recipe))));
    }

    /// <summary>
    /// Puts the question, with the pets' names and levels when there are any. The check is handed
    /// over as a function, so it judges the belongings at the time it is called, the pets first and
    /// then the payment.
    /// </summary>
    private static void Ask(ExchangeItemDefine recipe, List<PetInfo> given, Role role, Action yes)
    {
        var names = Singleton<PetLogic>.Instance.GetNamesAndLevels(given);
        var question = Text(TextId.AskToMake, DataManager.Instance.GetItemNameById(recipe.targetId));
        Prompts.Ask(names.Length == 0 ? question : question + Text(TextId.TakesPets, names),
            () => IsFine(role.Belongings.WhyNot(given, Aim.Exchange)) && Recipe.CanPay(recipe, role), yes);
    }

    private static void Choose(ExchangeItemDefine recipe, Role role)
    {
        var (rid, needs) = (role.roleAttr.rid, role.Belongings.NeedsOf(recipe));
        // A pet can fit several needs of one recipe; the set holds it once and serves as the
        // filter of the selection screen.
        var fitting = needs.SelectMany(role.Belongings.PetsFor).ToHashSet();
        // Counts pets over all needs: two needs of one pet each make 2 and call for a multiple
        // choice.
        var isMany = needs.Sum(need => need.petNum) > 1;
        GameUIManager.Instance.OpenUI<UISelectPetMsgBoxScreen>(new UISelectPetMsgBoxScreenParam((_, one, _, many) =>
        {
            // A multiple choice arrives as text such as "3,7", a single one as a number. Either
            // way the indices are looked up again, and those that no longer hold a pet drop out.
            var given = (isMany ? many.Split(',').Select(long.Parse) : [one]).Select(role.petInfos.GetValueOrDefault).OfType<PetInfo>()
                .ToList();
            Ask(recipe, given, role, () => ClientSendProtocolMsg.SendNewExchangeItem(recipe.ID, null,
                [.. given.Select(pet => new petIndexListInfo { petIndex = pet.petIndex })], null, rid));
        }, null, TextId.ChoosePet, rid, isMany)
        { Fits = fitting.Contains });
    }
}

public class UIPetSynthesisItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl commonItemCtrl;
    public CommonPetCtrl CommonPetCtrl;
    [Optional] public Label? symbolNum, symbolName;
}

/// <summary>One thing, pet or sum that a recipe asks for, and how much of it there is.</summary>
public class UIPetSynthesisItemScreen : Sub<UIPetSynthesisItemCtrl>
{
    /// <summary>
    /// The first field that is set decides what the cell shows, in the order item, pet, image,
    /// currency, family, so a need with both an item and a pet id appears as the item.
    /// </summary>
    public void UpdataItem(requireInfo info)
    {
        if (info.itemId >= 1)
        {
            Show(isPet: false);
            m_Ctrl.commonItemCtrl.Use<UICommonItemScreen>().UpdateItemById(info.itemId, 0, -1);
            Write(Singleton<ItemLogic>.Instance.GetItemCount(info.itemId, ShownRid), info.itemNum,
                DataManager.Instance.GetItemNameById(info.itemId));
        }
        else if (info.petId >= 1)
        {
            ShowKind(info.petId);
            WritePets(info, DataManager.Instance.GetPetNameById(info.petId));
        }
        else if (info.petImage >= 1)
        {
            Show(isPet: true);
            m_Ctrl.CommonPetCtrl.Use<CommonPetScreen>().PetHeadImage(info.petImage);
            WritePets(info, Singleton<PetLogic>.Instance.GetMyPetNameByImage(info.petImage));
        }
        else if (info.currencyType >= currencyEnum.denar)
        {
            Show(isPet: false);
            m_Ctrl.commonItemCtrl.Use<UICommonItemScreen>().UpdateItemByType((int)info.currencyType, info.currencyValue);
            var (kind, sum) = ((ECurrecyType)info.currencyType, info.currencyValue);
            // Money shows only the sum asked for, coloured by whether the role has it, and not a
            // pair of held and needed like the other kinds. Both labels are optional, hence the
            // tests.
            if (m_Ctrl.symbolNum != null)
                m_Ctrl.symbolNum.Text = Weighed($"{sum}", DataManager.Instance.GetCurrency(kind, sum, ShownRid));
            if (m_Ctrl.symbolName != null)
                m_Ctrl.symbolName.Text = StringUtil.CurrecyToName(kind) ?? "";
        }
        else if (info.petDna >= 1 && Common.m_Configs.GetMonsterDNAByID(info.petDna) is { petID.Count: > 0 } family)
        {
            // One member stands for the whole family. The priority serves as a position and is
            // held within the list: with three members, 5 gives the last and -1 the first.
            ShowKind(family.petID[Math.Clamp(family.priority, 0, family.petID.Count - 1)]);
            WritePets(info);
        }
    }

    /// <summary>
    /// The terms and the name take a line each, and Trim removes the break when one of them is
    /// empty.
    /// </summary>
    private void WritePets(requireInfo info, string name = "") =>
        Write(Shown.Belongings.PetsFor(info).Count, info.petNum, $"{StringUtil.PetTerms(info, TextId.ScoreReaches)}\n{name}".Trim());

    private void Show(bool isPet)
    {
        m_Ctrl.commonItemCtrl.SetActiveEx(!isPet);
        m_Ctrl.CommonPetCtrl.SetActiveEx(isPet);
    }

    private void ShowKind(long petId)
    {
        Show(isPet: true);
        // A tap opens the details of the kind, as there is no particular pet behind this cell.
        var details = new CommonPetScreenParameter((int _) =>
            GameUIManager.Instance.OpenUI<CommonPetInfoScreen>(new CommonPetInfoScreenParameter((int)petId), isAsycLoad: true));
        m_Ctrl.CommonPetCtrl.Use<CommonPetScreen>(details).UpdatePet(petId, 0, 0, true, "");
    }

    private void Write(int have, int need, string name)
    {
        if (m_Ctrl.symbolName != null)
            m_Ctrl.symbolName.Text = name;
        if (m_Ctrl.symbolNum == null)
            return;
        // Only the amount held is coloured: 2 of 3 gives a red 2 followed by a plain "/3".
        m_Ctrl.symbolNum.Text = $"{Weighed($"{have}", have >= need)}/{need}";
        m_Ctrl.symbolNum.SetActiveEx(true);
    }

    private static string Weighed(string number, bool isEnough) => $"<color=#{(isEnough ? "01FF00" : "FF0800")}>{number}</color>";
}
