/*
 * Runs the exchange window, from the choice of a recipe to the answer of the server. Open hooks
 * the events and lists the NPC's recipes; picking one leads to OnSelectItem, which drops the
 * earlier choices and builds the places for boosters. Pets come in through PutIn and boosters
 * through their own places, and chance, needs and missing money are worked out from curExchange,
 * _pets and cGScreens each time. The button checks and sends, and OnNewExchangeItem starts the
 * recipe over when its things are used up.
 */
namespace Client;

public record UIDuiHuanScreenParam(long npcId) : ScreenParameter;

public class UIDuiHuanCtrl : UICtrlBase
{
    public ButtonBase btnCombin;
    public ReuseLayout itemReuseLayout, desReuseLayout;
    public Label txtBtn, txtCg, txtFH, txtBuFen;
    [Optional] public Label? txtTips;
    [Optional] public Node? up, down;
    public Node trans, transItem, transFH;
    public UIDuiHuanCGCtrl cGCtrl;
    public UIDuiHuanFHCtrl fHCtrl;
}

/// <summary>Things, money and pets for one thing. Some things added raise the chance that it works.</summary>
public class UIDuiHuanScreen() : Screen<UIDuiHuanCtrl, UIDuiHuanScreenParam>(UIConst.UIDuiHuan, "uispr_uinpccommoncombin")
{
    /// <summary>
    /// Owns the copies made for one recipe. It ends with each new choice and, through Now.Own, with
    /// the window.
    /// </summary>
    private readonly Scope _extras = new();
    /// <summary>
    /// The key is the position in Needs, and the sorting sends the pets in the order of the needs.
    /// </summary>
    private readonly SortedDictionary<int, PetInfo> _pets = [];            // those put in, by what asks for them
    private List<UIDuiHuanCGScreen> cGScreens = [];
    private Rows<ExchangeNeed> _needs;
    private ExchangeItemDefine? curExchange;

    /// <summary>
    /// Worked out anew at each use from curExchange, so a recipe must have been picked.
    /// </summary>
    private List<requireInfo> Needs => Shown.Belongings.NeedsOf(curExchange!);
    /// <summary>
    /// Filtered when read, so a confirmation holding it notices a place that has been emptied
    /// meanwhile.
    /// </summary>
    private IEnumerable<requireInfo> Boosters => cGScreens.Where(slot => slot.ok).Select(slot => slot.require);

    protected override void Open()
    {
        ClientSendProtocolMsg.SendRoleNomalHandle(6, 0, null, true, ShownRid);
        // Until a recipe is picked, PutIn, TakeOutWhatHasGone and the button do nothing.
        curExchange = null;
        Now.Own(_extras.End);
        Now.On(m_Ctrl.btnCombin.Clicked, OnClickBtnCombin);
        Now.On(EventManager.OnSelectItemInfo, PutIn);
        Now.On(EventManager.OnDuiHuan, ShowMissing);
        Now.On(EventManager.OnDuiHuanItem, OnDuiHuanItem);
        Now.Answer<Item_NewExchangeItem.response>(OnNewExchangeItem);
        Now.OnOwned(TakeOutWhatHasGone);

        var npcId = m_Param?.npcId ?? 0;
        m_Ctrl.txtBtn.Text = Common.m_Configs.GetNpcByID(npcId)?.script is [var first, ..]
            ? DataManager.Instance.GetNpcScriptNameById(first) : Text(TextId.ExchangeThem);
        _needs = new(Now, m_Ctrl.desReuseLayout, typeof(UIDuiHuanPetItemScreen), need => need.Index);
        _needs.Show([]);
        var offers = new Rows<Recipe>(Now, m_Ctrl.itemReuseLayout, typeof(UIDuiHuanItemScreen), recipe => recipe);
        // Hooked before PickFirst, or the first recipe would be marked without reaching
        // OnSelectItem.
        offers.Picked += (recipe, _) => OnSelectItem(recipe.Row);
        offers.Show(Recipe.Of(npcId));
        offers.PickFirst();
    }

    private void OnSelectItem(ExchangeItemDefine exchange)
    {
        // Set first, since Needs and Chance read it. The old pets and copies go before new ones
        // are made.
        curExchange = exchange;
        _pets.Clear();
        _extras.End();

        cGScreens = [.. exchange.petRateInfo.Select(entry =>
            Add<UIDuiHuanCGScreen>(m_Ctrl.cGCtrl, m_Ctrl.transItem, slot => slot.Updata(entry, TakenOf)))];
        m_Ctrl.trans.SetActiveEx(cGScreens.Count > 0);
        exchange.failItem.ForEach(entry => Add<UIDuiHuanFHScreen>(m_Ctrl.fHCtrl, m_Ctrl.transFH, icon => icon.Updata(entry)));
        m_Ctrl.txtFH.SetActiveEx(exchange.failItem.Count > 0);
        m_Ctrl.transFH.SetActiveEx(exchange.failItem.Count > 0);

        if (m_Ctrl.txtTips != null)
            m_Ctrl.txtTips.Text = $"{(exchange.tips <= 0 ? "" : Text(exchange.tips))}\n{TermsOfVip(exchange)}".Trim('\n');
        // Has to follow the new cGScreens and the cleared _pets, or boosters and pets of the last
        // recipe would still count.
        OnDuiHuanItem();
        ShowNeeds(stay: false);
        ShowMissing();
    }

    /// <summary>
    /// Only the first need is asked for its VIP terms. A limit of 5 with 2 used shows 3 left;
    /// without an entry for this exchange none count as used.
    /// </summary>
    private string TermsOfVip(ExchangeItemDefine exchange) => Needs is [{ vip: > 0 and var vip, limitCount: var most }, ..]
        ? Text(TextId.TermsOfVip, vip, most - (Shown.roleAttr.exchangeVipLimit.OrEmpty().Find(used => used.id == exchange.ID)?.count ?? 0))
        : "";

    /// <summary>How many of a thing the exchange takes anyway: they can't bring luck as well.</summary>
    private long TakenOf(long item) =>
        Needs.Concat(Boosters).Where(need => need.itemId == item).Sum(need => (long)Math.Max(1, need.itemNum));

    private S Add<S>(UISubCtrlBase template, Node parent, Action<S> fill) where S : SubScreenBase
    {
        var copy = _extras.Copy(template, parent);
        var part = copy.Use<S>();
        fill(part);
        copy.SetActiveEx(true);
        return part;
    }

    /// <summary>
    /// The position i ties a row to its key in _pets. Values is a live view, so a selector that is
    /// open sees pets put in later.
    /// </summary>
    private void ShowNeeds(bool stay) =>
        _needs.Show([.. Needs.Select((info, i) => new ExchangeNeed(i, info, _pets.GetValueOrDefault(i), _pets.Values))], stay);

    /// <summary>What is to be paid for pets that aren't good enough.</summary>
    private (ECurrecyType Money, long Amount)[] Missing =>
    [
        .. from chosen in _pets
           let need = Needs[chosen.Key]
           from price in curExchange!.petScoreInfo
           where price.petId == need.petId && chosen.Value.score < need.petPoint
           group (need.petPoint - chosen.Value.score) * price.currencyValue by price.currencyType into sums
           select ((ECurrecyType)sums.Key, sums.Sum()),
    ];

    /// <summary>
    /// A pet with 80 points where 100 are asked, at a price of 50 a point, adds 20 × 50 = 1000.
    /// Sums are kept apart by currency, and several prices for one kind of pet each count.
    /// </summary>
    private void ShowMissing() => m_Ctrl.txtBuFen.Text = Missing is not { Length: > 0 } missing ? ""
        : Text(TextId.Needs, StringUtil.CurrecyToString(missing, 24));

    /// <summary>A pet counts only where it was asked for, and only once.</summary>
    private void PutIn(object chosen, int index)
    {
        // Ignores what isn't a pet, and a position that is out of range or asks for none.
        if (curExchange == null || chosen is not PetInfo pet || Needs.ElementAtOrDefault(index) is not { petId: > 0 } need)
            return;
        // Fitness is judged before repetition. The place itself is left out of the second test, so
        // choosing the same pet again for it is allowed.
        if (Shown.Belongings.WhyNot(pet, need) is not 0 and var fault)
            Tip(fault);
        else if (_pets.Any(other => other.Key != index && other.Value.petIndex == pet.petIndex))
            Tip(TextId.PetChosenAlready);
        else
        {
            _pets[index] = pet;
            ShowNeeds(stay: true);
            // Brings ShowMissing up to date, which listens to this event.
            EventManager.OnDuiHuan.BroadcastMessage();
        }
    }

    private void TakeOutWhatHasGone()
    {
        if (curExchange == null)
            return;
        // Goes through a copy, because removing from _pets while walking through it would throw.
        foreach (var (place, pet) in _pets.ToList())
        {
            // The pet is looked up again by petIndex, so one that has left the role or no longer
            // meets the need is taken out.
            if (Needs.ElementAtOrDefault(place) is not { } need
                || Shown.Belongings.WhyNot(Shown.petInfos.GetValueOrDefault(pet.petIndex), need) != 0)
                _pets.Remove(place);
        }

        // TakenOf is counted afresh for each place. If the recipe needs 2, two places hold 1 each
        // and 3 are owned, the first place is emptied (3 < 4) and the second stays (3 < 3 is
        // false).
        foreach (var slot in cGScreens.Where(slot => slot.ok))
        {
            if (Shown.Belongings.CountOf(slot.require.itemId, Aim.Use) < TakenOf(slot.require.itemId))
                slot.TakeOut();
        }

        ShowNeeds(stay: true);
        ShowMissing();
        OnDuiHuanItem();
    }

    /// <summary>
    /// Added up in tenths before dividing, so two boosters of 5 raise the chance by 1, where each
    /// alone would round to 0. A rate of 600 with a booster of 55 gives 65.
    /// </summary>
    private int Chance => (curExchange!.rate + Boosters.Sum(booster => booster.addRate)) / 10;

    private void OnDuiHuanItem() => m_Ctrl.txtCg.Text = Text(TextId.ChanceOfSuccess, Chance);

    private void OnClickBtnCombin()
    {
        if (curExchange == null)
            return;
        if (Needs.FindAll(need => need is { itemId: < 1, petId: > 0 }).Count > _pets.Count)
        {
            Tip(TextId.SubmitPetFirst);
            return;
        }

        if (!Affords(ShownRid, Missing))
            return;
        // A copy of the list, so the pets sent are those named in the question, whatever is put in
        // while it is open. Without pets the request goes out unasked.
        var (pets, role) = (_pets.Values.ToList(), Shown);
        if (pets.Count == 0)
            Exchange(pets);
        else
            Recipe.AskToGive(pets, curExchange, role, () => Exchange(pets), () => Chance, Boosters);
    }

    private void Exchange(List<PetInfo> pets) => ClientSendProtocolMsg.SendNewExchangeItem(
        curExchange!.ID,
        null,
        [.. pets.Select(pet => new petIndexListInfo { petIndex = pet.petIndex })],
        [.. Boosters.Select(booster =>
            new Item_NewExchangeItem.request.UseAddRateInfo { itemId = booster.itemId, itemNum = booster.itemNum })],
        ShownRid);

    /// <summary>
    /// Results 0 and 1 both use things up; TellFault has no words for 1. The recipe starts over
    /// only if the answer belongs to a request for the recipe still shown and each pet now in its
    /// place was part of that request.
    /// </summary>
    private void OnNewExchangeItem(Item_NewExchangeItem.response answer)
    {
        if (answer.result == 0)
            Tip(TextId.ExchangeFailed);
        else
            Recipe.TellFault(answer, curExchange, Shown, Boosters);

        // What was given is gone, also when nothing came of it. What has been put in since stays.
        if (answer.result is 0 or 1 && curExchange != null && Common.IsAnswerTo<Item_NewExchangeItem.request>(asked =>
            asked.ID == curExchange.ID
            && _pets.Values.All(pet => asked.petIndexList.OrEmpty().Exists(given => given.petIndex == pet.petIndex))))
            OnSelectItem(curExchange);
    }
}

public class UIDuiHuanItemCtrl : RecipeItemCtrl;
public class UIDuiHuanItemScreen : RecipeItemScreen;
