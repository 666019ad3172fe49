/*
 * Shows what an offering brings and gathers the things or pets that are offered for it. Both pages
 * follow OnClickSacrificeItem, which carries a recipe for things or one for pets. The lower page
 * keeps what is chosen in two dictionaries by slot number, changes them on OnClickItemCombin and
 * OnClickRightPetItem, and redraws through Refill. It reports chosen pets by OnSacrificeInfo,
 * while Sacrifice sends the request. When the answer comes, BeginAnew clears the offering by the
 * same events, so that the pages listening to them follow.
 */
namespace Client;

public class UIItemCombinRightItemPetPanelCtrl : UISubCtrlBase
{
    public Image icon;
    public ButtonBase manual, manual1, manual2, manual3;
    public Label _name, info;
}

/// <summary>What is gained for an offering, and the books that tell what may be given.</summary>
public class UIItemCombinRightItemPetPanelScreen : Page<UIItemCombinRightItemPetPanelCtrl>
{
    private KillItemDefine? itemDefine;
    private KillPetDefine? petDefine;

    protected override void Open()
    {
        Now.On(EventManager.OnClickSacrificeItem, (item, pet, _) => Show(item, pet));
        // The recipe is read inside the function, not when the page opens, since it is chosen
        // later. With no recipe for things the book gets an empty list and id 0.
        Now.Opens<UICybernetScreen>(m_Ctrl.manual, () => new UICybernetScreenParameter(itemDefine?.killInfo ?? [], itemDefine?.ID ?? 0));
        foreach (var book in new[] { m_Ctrl.manual1, m_Ctrl.manual2 })
            Now.Opens<UIItemCombinSacrificeManualScreen>(book,
                () => new UIItemCombinSacrificeManualScreenParameter(petDefine!, (int)petDefine!.ID));
        Now.Opens<UIRefineryManualTipsScreen>(m_Ctrl.manual3, () => new UIRefineryManualTipsScreenParameter(TextId.PetExchangeHelp));
    }

    private void Show(KillItemDefine? item, KillPetDefine? pet)
    {
        (itemDefine, petDefine) = (item, pet);
        m_Ctrl.manual.SetActiveEx(item != null);
        // The next three conditions exclude each other for a pet recipe: named pets in killInfo
        // show manual1, two empty lists show manual2, and entries in reheatForAllInfo alone show
        // manual3. Without a pet recipe the comparison with null is false and all three are
        // hidden.
        m_Ctrl.manual1.SetActiveEx(pet?.killInfo.Count > 0);
        m_Ctrl.manual2.SetActiveEx(pet is { killInfo.Count: 0, reheatForAllInfo.Count: 0 });
        m_Ctrl.manual3.SetActiveEx(pet is { killInfo.Count: 0, reheatForAllInfo.Count: > 0 });
        // The id of either recipe is also the id of the item gained. If no such item is found,
        // picture, name and text stay as they were.
        if (Common.m_Configs.GetItemByID(item?.ID ?? pet?.ID ?? 0) is not { } gained)
            return;
        m_Ctrl.icon.Sprite = UITool.GetItemSprite(gained.imageId);
        UITool.ShowItemName(m_Ctrl._name, gained);
        m_Ctrl.info.Text = DataManager.Instance.GetItemDescriptionById(gained.ID);
    }
}

public class UIItemCombinRightDownItemPetCtrl : UISubCtrlBase
{
    public UIItemCombinRightDownItemPetItemCtrl itemCtrl1, itemCtrl2, itemCtrl3;
    public Node inventory;
    public Image icon;
    public Label goodsNum;
    public ButtonBase sacrifice;
}

/// <summary>Gathers what is offered up, tells what it brings, and offers it.</summary>
public class UIItemCombinRightDownItemPetScreen : Page<UIItemCombinRightDownItemPetCtrl>
{
    /// <summary>
    /// Keys are slot numbers from 1 to SacrificePet.Most. Key 0 is never used, so a default key of
    /// 0 can mean that nothing was found.
    /// </summary>
    private readonly Dictionary<int, ItemCombinRightDownItem> itemPets = [];
    private readonly Dictionary<int, ItemCombinRightDownPet> petInfos = [];
    private KillItemDefine? itemDefine;
    private KillPetDefine? petDefine;

    /// <summary>
    /// Takes the screen already in use on a control, and puts one to use only where there is none.
    /// The order matters, as Refill matches the first control to key 1.
    /// </summary>
    private List<UIItemCombinRightDownItemPetItemScreen> Slots =>
        [.. new[]
        {
            m_Ctrl.itemCtrl1, m_Ctrl.itemCtrl2, m_Ctrl.itemCtrl3,
        }.Select(slot => slot.screenBase as UIItemCombinRightDownItemPetItemScreen ?? slot.Use<UIItemCombinRightDownItemPetItemScreen>())];

    protected override void Open()
    {
        foreach (var slot in new[] { m_Ctrl.itemCtrl1, m_Ctrl.itemCtrl2, m_Ctrl.itemCtrl3 })
            slot.Use<UIItemCombinRightDownItemPetItemScreen>();
        // Clears what an earlier opening may have left before any event is heard.
        Begin(null, null);
        Now.On(EventManager.OnClickSacrificeItem, (item, pet, _) => Begin(item, pet));
        Now.On(EventManager.OnClickItemCombin, OnClickItemCombin);
        Now.On(EventManager.OnClickRightPetItem, OnClickRightPetItem);
        Now.On(m_Ctrl.sacrifice.Clicked, Sacrifice);
        // What has been put in since stays.
        Now.Answer<Other_KillItem.response>(_ =>
        {
            // Acts only if the request was for the recipe still shown. Things are matched by
            // itemIndex: with 5 and 8 sent and 5, 8 and 9 in the slots, just 9 is put in again. A
            // stack that was offered in part is taken out whole.
            if (Common.dispatchRequest is Other_KillItem.request asked && asked.targetId == itemDefine?.ID)
                BeginAnew(itemPets.Values.Where(held =>
                    !asked.itemIndexList.OrEmpty().Exists(given => given.index == held.itemInfo.itemIndex)), []);
        });
        Now.Answer<Other_KillPet.response>(_ =>
        {
            // Pets are compared by index and origin together, because a pet at hand and a stored
            // one may bear the same number.
            if (Common.dispatchRequest is Other_KillPet.request asked && asked.targetId == petDefine?.ID)
                BeginAnew([], petInfos.Values.Where(held =>
                    !asked.petIndexList.OrEmpty().Exists(given => (given.index, given.isFromDepot) == held.Place)));
        });
    }

    private void Begin(KillItemDefine? item, KillPetDefine? pet)
    {
        (itemDefine, petDefine) = (item, pet);
        itemPets.Clear();
        petInfos.Clear();
        if (Common.m_Configs.GetItemByID(item?.ID ?? pet?.ID ?? 0) is { } gained)
        {
            m_Ctrl.icon.Sprite = UITool.GetItemSprite(gained.imageId);
            UITool.SetImageSize(m_Ctrl.icon, EImageSizeType.MatchWidthAdaptive, new(50, 50));
        }

        Refill();
        // Tells the list of pets that none is chosen any longer; without this its marks would
        // outlast the change of recipe.
        EventManager.OnSacrificeInfo.BroadcastMessage(petInfos, 0);
    }

    /// <summary>No pieces take the thing out again.</summary>
    private void OnClickItemCombin(ItemInfo item, int num)
    {
        // Gives 0 if the thing is in no slot. Removing key 0 then does nothing, and a thing that
        // is already in has its number replaced instead of taking a second slot. When all slots
        // are full, a new thing is ignored.
        var at = itemPets.FirstOrDefault(held => held.Value.itemInfo == item).Key;
        if (num < 1)
            itemPets.Remove(at);
        else if (at > 0)
            itemPets[at].num = num;
        else if (Free(itemPets) is > 0 and var free)
            itemPets[free] = new(item, num);
        Refill();
    }

    private void OnClickRightPetItem(PetInfo? carried, bool isPutIn, PetInfo? stored, long depotIndex)
    {
        // Gives 0 for a pet that isn't in yet. Putting in one that is already there changes
        // nothing, since a pet has no number of pieces.
        var at = petInfos.FirstOrDefault(held => held.Value.IsSame(carried, stored, depotIndex)).Key;
        if (!isPutIn)
            petInfos.Remove(at);
        else if (at == 0 && Free(petInfos) is > 0 and var free)
            petInfos[free] = new(carried, stored, depotIndex);
        // Sent even if nothing changed. Listeners get the live dictionary, so one that wants to
        // keep its contents must copy them.
        EventManager.OnSacrificeInfo.BroadcastMessage(petInfos, depotIndex);
        Refill();
    }

    /// <summary>
    /// The lowest empty slot, or 0 if none is left: with 1 and 3 taken it gives 2. Slots are not
    /// closed up when something is taken out.
    /// </summary>
    private static int Free<T>(Dictionary<int, T> slots) =>
        Enumerable.Range(1, SacrificePet.Most).FirstOrDefault(slot => !slots.ContainsKey(slot));

    private void Refill()
    {
        foreach (var (i, slot) in Slots.Index())
        {
            // Things and pets number their slots separately, and a thing would hide a pet with the
            // same number. Begin empties both dictionaries, so one recipe doesn't inherit the
            // offering of another.
            if (itemPets.GetValueOrDefault(i + 1) is { } thing)
                slot.Updata(thing.itemInfo, thing.num);
            else if (petInfos.GetValueOrDefault(i + 1) is not { } pet)
                slot.InitScreen();
            else if (pet.petInfo != null)
                slot.Updata(pet.petInfo);
            else
                slot.Updata(pet.depotInfo!, pet.petDepotIndex);
        }

        // Each thing counts by its kind and number of pieces, each pet by what the recipe makes of
        // it. Whichever recipe is missing adds 0.
        var units = itemPets.Values.Sum(thing => itemDefine?.Units(thing.itemInfo.itemId, thing.num) ?? 0)
            + petInfos.Values.Sum(pet => KillPetNum(pet.Pet!));
        var hasAny = itemPets.Count + petInfos.Count > 0;
        m_Ctrl.goodsNum.Text = $"{units}";
        m_Ctrl.inventory.Active = hasAny;
        m_Ctrl.sacrifice.SetActiveEx(hasAny);
    }

    private int KillPetNum(PetInfo pet) => petDefine == null ? 0 : SacrificePets.Judge(pet, petDefine.Units);

    private void Sacrifice()
    {
        if (petDefine != null && petInfos.Count > 0)
        {
            SacrificePets.AskToOffer(petDefine, petInfos.Values, ShownRid);
        }
        else if (itemDefine != null && itemPets.Count > 0)
        {
            var (recipe, rid) = (itemDefine.ID, ShownRid);
            // The list is built at the click, so later changes to the slots don't alter what is
            // sent.
            List<killIndexList> given =
                [.. itemPets.Values.Select(thing => new killIndexList { index = thing.itemInfo.itemIndex, count = thing.num })];
            GivenPieces.Offer([.. itemPets.Values.Select(thing => thing.itemInfo)], rid,
                () => ClientSendProtocolMsg.SendKillItem(recipe, given, rid));
        }
        else
            Tip(TextId.ChooseItemOrPetFirst);
    }

    /// <summary>All pages begin anew with the same recipe, and with these.</summary>
    private void BeginAnew(IEnumerable<ItemCombinRightDownItem> things, IEnumerable<ItemCombinRightDownPet> pets)
    {
        // Copied before the broadcast, because that leads to Begin, which clears the very
        // dictionaries these lazy sequences read from. Without the copies nothing would be left to
        // put in again.
        var (thingsLeft, petsLeft) = (things.ToList(), pets.ToList());
        EventManager.OnClickSacrificeItem.BroadcastMessage(itemDefine, petDefine, null);
        // Goes through the event instead of filling the slots directly, so that the bag page marks
        // the same things as chosen.
        thingsLeft.ForEach(thing => EventManager.OnClickItemCombin.BroadcastMessage(thing.itemInfo, thing.num));
        petsLeft.ForEach(pet => EventManager.OnClickRightPetItem.BroadcastMessage(pet.petInfo, true, pet.depotInfo, pet.petDepotIndex));
    }
}
