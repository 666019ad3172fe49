/*
 * Lets the player pick what to offer: things from the bag, or pets at hand and in a depot. Both
 * pages take their recipe from OnClickSacrificeItem and mark what it accepts. A click on a thing
 * broadcasts OnClickItemCombin, and the bag page notes the choice when it hears that event itself,
 * so its marks follow choices made elsewhere too. The pet page copies its chosen pets from
 * OnSacrificeInfo. Each page keeps one collection of chosen ones that its rows share, so it is
 * emptied and refilled but not replaced.
 */
namespace Client;

public class UIItemCombinRightRightItemPetCtrl : UISubCtrlBase { public ReuseLayout reuseLayout; public Label txtNone; }

/// <summary>A place of the bag, with what may be offered up for the chosen thing.</summary>
public sealed record SacrificeItem(int Place, ItemSet? Held, KillItemDefine? Recipe, HashSet<ItemInfo> Chosen)
{
    /// <summary>
    /// False for an empty place, and for everything while no recipe for things is chosen, since
    /// null is not equal to true.
    /// </summary>
    public bool IsTaken => Held != null && Recipe?.killInfo.Exists(given => given.itemId == Held.itemId) == true;
}

/// <summary>The bag, to choose what is offered up.</summary>
public class UIItemCombinRightRightItemPetScreen : Page<UIItemCombinRightRightItemPetCtrl>
{
    private readonly HashSet<ItemInfo> _chosen = [];
    private KillItemDefine? _recipe;
    private Rows<SacrificeItem> _rows;

    protected override void Open()
    {
        _recipe = null;
        _chosen.Clear();
        // Rows are told apart by their place in the bag, which stays the same when the order
        // changes.
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIItemCombinRightRightItemPetItemScreen), row => row.Place);
        Now.On(EventManager.OnClickSacrificeItem, (item, _, _) =>
        {
            _recipe = item;
            _chosen.Clear();
            // Another recipe brings other things to the top, so the list doesn't keep its position
            // as it does on the other refills.
            Refill(stay: false);
        });
        Now.On(EventManager.OnClickItemCombin, (item, num) =>
        {
            // Follows the same rule as the slots of the offering: fewer than 1 takes the thing
            // out, and a new one is added only below the limit. If one side changes, the other
            // must too, or the marks will differ from the slots.
            if (num < 1)
                _chosen.Remove(item);
            else if (_chosen.Count < SacrificePet.Most)
                _chosen.Add(item);
            Refill();
        });
        Now.OnShown(EventManager.OnItemInfo, () => Refill());
        Refill();
    }

    /// <summary>What may be offered comes first. In a full bag it would lie out of sight.</summary>
    private void Refill(bool stay = true)
    {
        var bag = DataManager.Instance.GetBagAllItem(ShownRid, ItemStorge.BAG);
        // True sorts before false, and the sort keeps the order of equals. If places 2 and 5 of
        // five hold fitting things, the list reads 2, 5, 1, 3, 4.
        List<SacrificeItem> places = [.. Enumerable.Range(1, Shown.BagPlaces)
            .Select(place => new SacrificeItem(place, bag.GetValueOrDefault(place), _recipe, _chosen))
            .OrderByDescending(row => row.IsTaken)];
        _rows.Show(places, stay);
        // Before a recipe is chosen nothing fits either, but then the text would mislead, so it
        // stays hidden.
        m_Ctrl.txtNone.SetActiveEx(_recipe != null && !places.Exists(row => row.IsTaken));
        m_Ctrl.txtNone.Text = Text(TextId.NothingToOfferHere);
    }
}

public class UIItemCombinRightRightItemPetItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public Node gou, disable, suo;
    public ButtonBase btn;
}

public class UIItemCombinRightRightItemPetItemScreen : Cell<UIItemCombinRightRightItemPetItemCtrl, SacrificeItem>
{
    protected override void Fill()
    {
        // Grey is for things the recipe doesn't take; an empty place is not grey.
        var (item, isGrey) = (Row.Held?.itemInfo, Row.Held != null && !Row.IsTaken);
        m_Ctrl.itemCtrl.SetActiveEx(item != null);
        if (item != null)
            m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByInfo(item, item.itemIndex);
        m_Ctrl.itemCtrl.imgIcon.Node.SetGrey(isGrey);
        m_Ctrl.itemCtrl.btnBg.Node.SetGrey(isGrey);
        m_Ctrl.suo.Active = isGrey;
        // Marks a locked thing that would otherwise fit. As it requires that the thing isn't grey,
        // it can't appear together with suo.
        m_Ctrl.disable.Active = !isGrey && item?.itemLock == true;
        m_Ctrl.gou.Active = item != null && Row.Chosen.Contains(item);
        Now.On(m_Ctrl.btn.Clicked, OnClick);
    }

    private void OnClick()
    {
        if (Row.Held?.itemInfo is not { } item)
            return;
        // The reasons go from the lasting to the passing. A thing already chosen gets past the
        // limit, so that its number can still be changed when all slots are full.
        if (!Row.IsTaken)
            Tip(TextId.IsNotOfferedHere);
        else if (item.itemLock)
            Tip(TextId.ItemIsLocked);
        else if (!Row.Chosen.Contains(item) && Row.Chosen.Count >= SacrificePet.Most)
            Tip(TextId.AtMostThreeThings);
        else if (item.overlay == 1)
            EventManager.OnClickItemCombin.BroadcastMessage(item, 1);
        else
        {
            GameUIManager.Instance.OpenUI<UITradingInputScreen>(new UITradingInputScreenParam(item, number =>
            {
                // A 0 is dropped here, because broadcast it would take the thing out of the
                // offering.
                if (number > 0)
                    EventManager.OnClickItemCombin.BroadcastMessage(item, number);
            }, false), true);
        }
    }
}

public class UIItemCombinRightRightPetCtrl : UISubCtrlBase
{
    public ReuseLayout bagLayout, reuseLayout;
    public CommonDropDown dropDown;
    public Label txtNone;
}

/// <summary>The pets at hand and those of a depot page that may be offered up.</summary>
public class UIItemCombinRightRightPetScreen : Page<UIItemCombinRightRightPetCtrl>
{
    /// <summary>
    /// Drop-downs share one event, and this mark tells the page which choices are its own.
    /// </summary>
    private const string Sign = "sacrifice";

    private readonly List<ItemCombinRightDownPet> _chosen = [];
    private KillPetDefine? killPet;
    /// <summary>
    /// Counts from 0 as the drop-down does, while depot pages count from 1; hence the 1 added
    /// wherever a page is asked for.
    /// </summary>
    private int respotiPetDepotIndex;
    private Rows<SacrificePet> _carried, _stored;

    protected override void Open()
    {
        (killPet, respotiPetDepotIndex) = (null, 0);
        _chosen.Clear();
        // Registered ahead of the lists, whose cells hear the same event and read _chosen. If
        // handlers run in the order they were added, the cells find the new choice there.
        Now.On(EventManager.OnSacrificeInfo, (chosen, _) =>
        {
            _chosen.Clear();
            _chosen.AddRange(chosen.Values);
        });
        _carried = new(Now, m_Ctrl.bagLayout, typeof(UIItemCombinRightPetRightItemScreen), row => row.Key);
        _stored = new(Now, m_Ctrl.reuseLayout, typeof(UIItemCombinRightPetRightItemScreen), row => row.Key);
        Now.On(EventManager.OnClickSacrificeItem, (_, pet, _) =>
        {
            killPet = pet;
            ShowPets();
        });
        // Pets at hand may have changed, so they are judged again with the present recipe.
        Now.Answer<Pet_PetInfo.request>(_ => ShowPets());
        Now.OnStoredPets(isAll: false, ShowDepot);
        Now.On(EventManager.OnClickDropDownItem, (_, index, isLocked, sign) =>
        {
            if (isLocked || sign != Sign)
                return;
            respotiPetDepotIndex = index;
            // Index 2 stands for page 3, both in what the role remembers and in what is asked for.
            Shown.curPetDepotPage = index + 1;
            Now.Asks(() => ClientSendProtocolMsg.SendGetPetDepotByPage(index + 1, ShownRid, false));
        });
        // Fills the drop-down and draws empty places, so the page looks complete before any depot
        // page has come.
        ShowDepot([]);
        _carried.Show(SacrificePet.Fill([], isStored: false, _chosen));
    }

    private void ShowPets()
    {
        // The stored pets aren't drawn here but in ShowDepot, when they arrive. Without a recipe
        // for pets there is nothing to ask for.
        if (killPet != null)
            StoredPets.Ask(ShownRid, respotiPetDepotIndex + 1);
        // Whether there is none can be told only when the depot page is known, so the text is
        // hidden until ShowDepot decides.
        m_Ctrl.txtNone.SetActiveEx(false);
        _carried.Show(SacrificePet.Fill([.. Shown.petInfos.Values.Where(Eligibility)], isStored: false, _chosen), stay: true);
    }

    /// <summary>
    /// Asks only whether the recipe takes such a pet. A locked or bound one still passes, and is
    /// shown grey with its reason.
    /// </summary>
    private bool Eligibility(PetInfo? pet) => pet != null && killPet != null && SacrificePets.Judge(pet, killPet.Takes);

    private void ShowDepot(IEnumerable<PetInfo> pets)
    {
        // At least one page is listed, even if the role's number is 0.
        var pages = Enumerable.Range(1, (int)Math.Max(1, Shown.roleAttr.petDepotPlace))
            .Select(page => $"{Text(TextId.PrivateDepotPage)}{page}").ToList();
        m_Ctrl.dropDown.Use<CommonDropDownScreen>(new CommonDropDownScreenParam(pages, respotiPetDepotIndex, false, Sign));
        List<PetInfo> offered = [.. pets.Where(Eligibility)];
        _stored.Show(SacrificePet.Fill(offered, isStored: true, _chosen));
        // The text appears only if neither this depot page nor the pets at hand offer one; other
        // depot pages aren't looked at.
        m_Ctrl.txtNone.SetActiveEx(killPet != null && offered.Count == 0 && !Shown.petInfos.Values.Any(Eligibility));
        m_Ctrl.txtNone.Text = Text(SacrificePets.WhyNone(killPet));
    }
}
