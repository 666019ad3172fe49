/*
 * Offers one pet for sale, picked from two lists: the pets the role carries and one page of its
 * depot. Both lists share the single choice in _chosen, so picking in one forgets the other. A
 * pick starts at the least price and asks for the usual one, which OnUsual fills in unless the
 * player has named his own. Depot pages are asked for by AskDepot and arrive in Store. An offer
 * left unfinished waits in _begun until TakeUp finds its pet in one of the lists.
 */
namespace Client;

public class UIBourseAddedPetCtrl : BourseOfferCtrl
{
    public ReuseLayout bagLayout;
    public ButtonBase btnLeft, btnRight, subtract, add;
    public Label txtDep, level;
    public CommonPetCtrl petCtrl;
}

/// <summary>Puts a pet up for sale that the role carries or keeps in its depot.</summary>
public class UIBourseAddedPetScreen : BourseOfferScreen<UIBourseAddedPetCtrl>
{
    /// <summary>
    /// sellMax limits only the stepping buttons. A typed price may go up to int.MaxValue, and the
    /// add button then leaves it as it is.
    /// </summary>
    private const int sellMax = 9999, PlacesInBag = 5, PlacesOnPage = 20;

    private Rows<PetPlace> _bag, _depot;
    /// <summary>
    /// Holds just the page that came last, not the whole depot.
    /// </summary>
    private List<PetInfo> _stored = [];
    private PetPlace? _chosen;

    /// <summary>Waits for the page of the depot on which its pet is.</summary>
    private BegunOffer? _begun;
    private int respotiPageIndex = 1;

    /// <summary>Whether the player has named a price himself.</summary>
    private bool _isPriced;

    private long Pages => Shown.roleAttr.petDepotPlace;

    protected override bool ArePets => true;
    protected override PetInfo? Pet => _chosen?.Pet;
    protected override long Kind => Pet?.petId ?? 0;

    protected override void Open()
    {
        _stored = [];
        respotiPageIndex = 1;
        Shown.curPetDepotPage = 1;
        // The lists must exist before anything calls Clear, ShowPets or TakeUp, which all use
        // them.
        _bag = new(Now, m_Ctrl.bagLayout, typeof(UIBourseAddedPetItemScreen), place => place.Key);
        _depot = new(Now, m_Ctrl.reuseLayout, typeof(UIBourseAddedPetItemScreen), place => place.Key);
        _bag.Picked += (place, _) => Choose(place, _depot);
        _depot.Picked += (place, _) => Choose(place, _bag);
        base.Open();

        OnChosen(m_Ctrl.subtract, () => Name(sell - 1));
        OnChosen(m_Ctrl.add, () => Name(sell < sellMax ? sell + 1 : sell));
        OnChosen(m_Ctrl.input, () => AskNumber(() => sell, Name));
        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Turn(1));
        Now.OnStoredPets(isAll: false, pets => Store([.. pets]));
        Now.Answer<Other_NewUploadPetDepotToAh.response>(_ => AskDepot());
        Now.Answer<Pet_PetInfo.request>(_ => OnPets());
        Now.OnOwned(ShowPage);
        // Number carries the depot page here, and the price is null unless the player named it.
        // With no pet chosen, a waiting _begun is handed on, so leaving again before the depot has
        // answered doesn't lose it. On return the page goes into respotiPageIndex, which the next
        // AskDepot asks for.
        Now.Keeps(UIConst.UIBourse + nameof(UIBourseAddedPetScreen), () => _chosen is { Pet: { } pet } place
            ? new BegunOffer(place.Key, pet.petId, respotiPageIndex, _isPriced ? sell : null, Curreny, yijia) : _begun, left =>
        {
            (_begun, respotiPageIndex) = (left, (int)left.Number);
            TakeUp();
        });
        AskDepot();
    }

    private void TakeUp()
    {
        // If the pet is in neither list yet, _begun stays, and Store tries again once the depot
        // page has come.
        if (_begun is not { } left || _bag.All.Concat(_depot.All).FirstOrDefault(IsMeant) is not { } pet)
            return;
        _begun = null;
        var (rows, others) = pet.IsInBag ? (_bag, _depot) : (_depot, _bag);
        rows.Choose((object)pet.Key);
        Choose(pet, others);
        GoOn(left);
        // This has to follow Choose, which sets the least price and clears _isPriced. Name sets
        // the flag again, so a late usual price can't replace the player's own.
        if (left.Price is { } price)
            Name(price);

        // An index alone isn't enough, as another pet may have taken it meanwhile; the petId must
        // match too.
        bool IsMeant(PetPlace place) => place.Key.Equals(left.Place) && place.Pet?.petId == left.Kind;
    }

    protected override void Clear()
    {
        // The choice goes first, for SetPrice shows a price and bounds the steppers only while a
        // pet is chosen. That is also why the steppers are made interactable by hand below.
        _chosen = null;
        _bag.Forget();
        _depot.Forget();
        ShowPets();
        (m_Ctrl.level.Text, m_Ctrl.sellNum.Text) = ("", "1");
        m_Ctrl.petCtrl.SetActiveEx(false);
        (m_Ctrl.subtract.Interactable, m_Ctrl.add.Interactable) = (true, true);
        base.Clear();
    }

    protected override void Sell()
    {
        if (MaxSell >= Common.m_Configs.GetConfig().newShopBoothUpPetMaxNum)
        {
            Tip(TextId.TooManyGoods);
            return;
        }

        if (_chosen is not { Pet: { } pet } place || Curreny == 0)
        {
            Tip(TextId.ChoosePetFirst);
            return;
        }

        // Copies keep the terms that the player was asked about, even if he changes the price or
        // currency before he agrees.
        var (role, currency, price, canBargain) = (Shown, Curreny, sell, yijia);
        // The check returns 0 or the text that refuses. A carried pet is looked up again: its
        // index must still hold the same petId, or it is NotForSaleNow. A pet of the depot passes
        // with 0.
        AskSure(Singleton<PetLogic>.Instance.GetNamesAndLevels([pet]), 1, price, () =>
            !place.IsInBag ? 0 : role.petInfos.GetValueOrDefault(place.Index) is { } now && now.petId == pet.petId
                ? ThingCells.WhyKept(role, now) : TextId.NotForSaleNow, () =>
        {
            if (place.IsInBag)
                ClientSendProtocolMsg.SendMyPetShopGoods(place.Index, currency, price, canBargain, ShownRid);
            else
                ClientSendProtocolMsg.SendNewUploadPetDepotToAh(place.Index, false, currency, price, canBargain, ShownRid);
        });
    }

    private void Choose(PetPlace place, Rows<PetPlace> others)
    {
        others.Forget();
        ShowPets();
        // Picking the chosen pet once more must not throw away the price named for it, and an
        // empty place changes nothing in the choice.
        if (_chosen?.Key == place.Key || place.Pet is not { } pet)
            return;
        _chosen = place;
        var cell = m_Ctrl.petCtrl.Use<CommonPetScreen>(new CommonPetScreenParameter((info, _) =>
            UITool.OpenUIPetDetailsScreen(info?.petId ?? 0, info)));
        cell.UpdatePet(pet);
        var grade = DataManager.Instance.isOpenPetUpStar ? $"[{Singleton<PetLogic>.Instance.GetPetStarText(pet.petStar, pet.petId)}]" : "";
        m_Ctrl.level.Text = grade + Text(TextId.RebirthsAndLevel, pet.trans, pet.level);
        m_Ctrl.petCtrl.SetActiveEx(true);
        // Cleared before AskPrice, so that the answer may replace the least price set here.
        _isPriced = false;
        SetPrice(Terms.LeastPrice);
        AskPrice();
        ShowBargaining();
    }

    protected override void OnUsual()
    {
        // The cast drops the fraction, so 150.9 becomes 150, and SetPrice then lifts the result to
        // the least price if it is lower.
        if (!_isPriced && Usual is { } usual)
            SetPrice((long)usual);
    }

    private void Name(long price)
    {
        _isPriced = true;
        SetPrice(price);
    }

    private void SetPrice(long price)
    {
        // The upper bound is that of an int, although sell is wider.
        sell = Math.Clamp(price, Terms.LeastPrice, int.MaxValue);
        m_Ctrl.currencyNum.Text = _chosen == null ? "" : $"{sell}";
        if (_chosen != null)
            Stepper.Bound(m_Ctrl.subtract, m_Ctrl.add, sell, Terms.LeastPrice, sellMax);
    }

    private void ShowPets()
    {
        // Sorted by key, so that the pets keep their order from one call to the next.
        var carried = Shown.petInfos.OrderBy(pet => pet.Key)
            .Select(pet => new PetPlace(pet.Key, pet.Value, true)).ToList();
        _bag.Show(Fill(carried, PlacesInBag, isInBag: true), stay: true);
        _depot.Show(Fill([.. _stored.Select(pet => new PetPlace(pet.uniqueIndex, pet, false))], PlacesOnPage, isInBag: false), stay: true);
        // Counts real pets only. The filled-up rows would never be empty.
        m_Ctrl.btnSell.Node.SetGrey(carried.Count + _stored.Count == 0);
    }

    /// <summary>
    /// Adds empty places up to the wanted number: 3 pets in 5 places get two more, with the indexes
    /// -1 and -2, so each has a key of its own. With more pets than places nothing is added or cut
    /// off.
    /// </summary>
    private static List<PetPlace> Fill(List<PetPlace> pets, int places, bool isInBag) =>
        [.. pets, .. Enumerable.Range(1, Math.Max(0, places - pets.Count)).Select(free => new PetPlace(-free, null, isInBag))];

    private void OnPets()
    {
        // A missing index gives null, which also differs from the petId, so a pet that is gone and
        // one that was replaced both drop the choice. Pet can't be null, as Choose stores no empty
        // place.
        if (_chosen is { IsInBag: true } chosen
            && Shown.petInfos.GetValueOrDefault(chosen.Index)?.petId != chosen.Pet!.petId)
            Clear();
        ShowPets();
    }

    private void Turn(int by)
    {
        if (Pages <= 1)
            return;
        // The pages form a ring. Of 3 pages, going back from 1 gives (0 - 1 + 3) % 3 + 1 = 3, and
        // going on from 3 gives (2 + 1 + 3) % 3 + 1 = 1. Without adding Pages, the first remainder
        // would be negative.
        respotiPageIndex = (int)((respotiPageIndex - 1 + by + Pages) % Pages) + 1;
        Now.Asks(AskDepot);
    }

    private void ShowPage()
    {
        m_Ctrl.txtDep.Text = $"{Text(TextId.PrivateDepotPage)}{respotiPageIndex}/{Math.Max(1, Pages)}";
        PageArrows.Show(m_Ctrl.btnLeft, m_Ctrl.btnRight, respotiPageIndex, (int)Pages, isRing: true);
    }

    private void AskDepot()
    {
        ShowPage();
        StoredPets.Ask(ShownRid, respotiPageIndex);
    }

    private void Store(List<PetInfo> pets)
    {
        _stored = pets;
        // A chosen depot pet has to be on the page that came, so turning the page drops it as
        // well.
        if (_chosen is { IsInBag: false } chosen && !pets.Exists(pet => pet.uniqueIndex == chosen.Index && pet.petId == chosen.Pet!.petId))
            Clear();
        ShowPets();
        // TakeUp searches the rows, so they must be shown first. Afterwards the offer is given up,
        // whether its pet was found or not.
        TakeUp();
        _begun = null;
    }
}

/// <summary>
/// A carried pet and a stored one may have the same index; (3, true) and (3, false) stay apart.
/// </summary>
public sealed record PetPlace(long Index, PetInfo? Pet, bool IsInBag) { public (long, bool) Key => (Index, IsInBag); }

public class UIBourseAddedPetItemCtrl : UISubCtrlBase { public CommonPetCtrl petCtrl; public Image select, stop; public ButtonBase btn; }

public class UIBourseAddedPetItemScreen : Cell<UIBourseAddedPetItemCtrl, PetPlace>
{
    protected override void Fill()
    {
        var pet = Row.Pet;
        var refusal = ThingCells.WhyKept(Shown, pet);
        m_Ctrl.petCtrl.SetActiveEx(pet != null);
        m_Ctrl.btn.SetActiveEx(pet != null);
        m_Ctrl.stop.SetActiveEx(refusal != 0);
        if (pet == null)
            return;
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(pet);
        // A pet that can't be sold gives its reason instead of being picked, so it never becomes
        // the choice by a click.
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            if (refusal != 0)
                Tip(refusal);
            else
                Pick();
        });
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen && Row.Pet != null);

    public override void Announce() =>
        (Row.IsInBag ? EventManager.OnClickBourseBag : EventManager.OnClickBourseItem)
            .BroadcastMessage(Row.Pet!, Row.Index, m_Ctrl.select.Node);
}
