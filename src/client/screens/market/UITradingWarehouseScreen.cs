/*
 * Shows the things and pets that the server has saved for the role from trades, and takes out the
 * chosen one on request. The two lists share a single choice, so a tap in one clears the other.
 * The answer to a removal only notes which place was emptied; the next full list uses that note to
 * move the choice along with its thing. Each cell draws one place and passes on taps only where
 * something lies.
 */
namespace Client;

public class UITradingWarehouseCtrl : UICtrlBase
{
    public ButtonBase btn;
    public ReuseLayout reuseItem, reusePet;
}

/// <summary>What was traded and found no room. It is taken out one by one.</summary>
public class UITradingWarehouseScreen() : Screen<UITradingWarehouseCtrl>(UIConst.UITradingWarehouse, "uispr_uitradingwarehouse")
{
    private const int MaxItem = 20, MaxPet = 5, Item = 1, Pet = 2;

    private Rows<SavedThing> _items, _pets;
    /// <summary>
    /// Kind and place emptied last, set by the server's answer and cleared once Show has refilled
    /// both lists, so that a later list doesn't move the choice again. The default matches neither
    /// list, as kinds start at 1.
    /// </summary>
    private (long Kind, long Place) _taken;

    protected override void Open()
    {
        Now.On(m_Ctrl.btn.Clicked, TakeOut);
        _items = List(m_Ctrl.reuseItem);
        _pets = List(m_Ctrl.reusePet);
        Show([], []);
        Now.Answer<RoleTrade_GetTradeSaveList.response>(saved => Show(saved.itemSaveList.OrEmpty(), saved.petSaveList.OrEmpty()));
        Now.Answer<RoleTrade_GetTradeSaveItemPet.response>(_ =>
        {
            // The answer's own content isn't used: the kind and place come from the request that
            // it belongs to.
            if (Common.dispatchRequest is RoleTrade_GetTradeSaveItemPet.request asked)
                _taken = (asked.type, asked.index);
        });
        // After something has been taken out, and when a trade ends above this window.
        Now.OnShown(EventManager.OnTradeDepotFlgChange, _ => ClientSendProtocolMsg.SendGetTradeSaveList(ShownRid));
        ClientSendProtocolMsg.SendGetTradeSaveList(ShownRid);
    }

    /// <summary>One thing is chosen at most; a second tap tells more about it and lets it go.</summary>
    private Rows<SavedThing> List(ReuseLayout list)
    {
        var rows = new Rows<SavedThing>(Now, list, typeof(UITradingWarehouseItemItemScreen), thing => thing.Place) { Many = true };
        rows.Picked += (picked, _) =>
        {
            // The tap has already changed Chosen when this runs. With Many set, a second tap
            // removes the row, so a picked row that is missing there had been chosen before.
            var isAgain = !rows.Chosen.Contains(picked);
            foreach (var each in new[] { _items, _pets })
            {
                // Both lists let go first, which also drops a choice in the other one. Only a
                // first tap is then put back.
                each.Forget();
                if (each == rows && !isAgain)
                    each.Choose(picked);
                each.Show(each.All, stay: true);
            }

            if (isAgain && picked.Item is { } item)
                UITool.OpenUIItemDetailsScreen(item.itemId, item, EUIItemMode.Look, ShownRid);
            else if (isAgain && picked.Pet is { } pet)
                UITool.OpenUIPetDetailsScreen(pet.petId, pet);
        };
        return rows;
    }

    /// <summary>Where one has been taken out, the next ones move up, and the chosen one with them. Nobody has chosen what lies in its
    /// place then.</summary>
    private void Show(List<ItemInfo> items, List<PetInfo> pets)
    {
        m_Ctrl.btn.Node.SetGrey(items.Count + pets.Count == 0);
        Refill(_items, Item, MaxItem, i => new(i + 1, items.ElementAtOrDefault(i), null));
        Refill(_pets, Pet, MaxPet, i => new(i + 1, null, pets.ElementAtOrDefault(i)));
        _taken = default;

        void Refill(Rows<SavedThing> rows, int kind, int most, Func<int, SavedThing> place)
        {
            // The number of places is fixed: empty ones follow the things, and whatever goes
            // beyond most is not shown.
            List<SavedThing> places = [.. Enumerable.Range(0, most).Select(place)];
            // In a list that lost nothing, taken is the largest long, so no place lies behind it
            // and the choice keeps its place.
            var (chosen, taken) = (rows.Chosen.FirstOrDefault()?.Place, _taken.Kind == kind ? _taken.Place : long.MaxValue);
            rows.Forget();
            // Places count from 1 and the list from 0, so at - 1 is the same place and at - 2 the
            // one before. With 5 chosen and 3 taken, the choice moves to index 3, which is place
            // 4; with 2 chosen it stays at index 1. A choice that was itself taken, or that would
            // land on an empty place, is dropped.
            if (chosen is { } at && at != taken && places[at > taken ? at - 2 : at - 1] is { IsEmpty: false } same)
                rows.Choose(same);
            rows.Show(places, stay: true);
        }
    }

    private void TakeOut()
    {
        // At most one of the lists has a choice, so the order in which they are joined doesn't
        // matter.
        if (_items.Chosen.Concat(_pets.Chosen).FirstOrDefault() is { } thing)
            ClientSendProtocolMsg.SendGetTradeSaveItemPet(thing.Item != null ? Item : Pet, thing.Place, ShownRid);
        else
            Tip(TextId.ChooseItemOrPetFirst);
    }
}

/// <summary>
/// Place counts from 1 and goes to the server as it is. At most one of Item and Pet is set.
/// </summary>
public sealed record SavedThing(int Place, ItemInfo? Item, PetInfo? Pet)
{
    public bool IsEmpty => (Item, Pet) is (null, null);
}

public class UITradingWarehouseItemItemCtrl : UISubCtrlBase { public ButtonBase btn; public Image frame, icon, gou; public Label txt; }

public class UITradingWarehouseItemItemScreen : Cell<UITradingWarehouseItemItemCtrl, SavedThing>
{
    private const int HeadSize = 74;

    protected override void Fill()
    {
        var isEmpty = Row.IsEmpty;
        m_Ctrl.icon.SetActiveEx(!isEmpty);
        m_Ctrl.txt.SetActiveEx(!isEmpty);
        // Pets and empty places look up item 0; wherever no item is found, the plain frame is
        // used.
        m_Ctrl.frame.Sprite = Common.m_Configs.GetItemByID(Row.Item?.itemId ?? 0) is { } thing
            ? UITool.GetItemFrame(thing) : UITool.Public("img_beibao-wuping");
        // An upgraded item shows its level, such as +3, in place of its number of pieces.
        if (Row.Item is { } item)
            (m_Ctrl.icon.Sprite, m_Ctrl.txt.Text) =
                (UITool.GetItemSprite(Common.m_Configs.GetItemByID(item.itemId)?.imageId ?? 0),
                    item.itemUpLevel > 0 ? $"+{item.itemUpLevel}" : $"{item.overlay}");
        else if (Row.Pet is { } pet)
        {
            (m_Ctrl.icon.Sprite, m_Ctrl.txt.Text) = (UITool.GetHeadSprite(pet.ShownImage),
                Text(TextId.RebirthsAndLevel, pet.trans, pet.level));
            UITool.SetImageSize(m_Ctrl.icon, EImageSizeType.MatchWidthAdaptive, new(HeadSize));
        }

        // Taps on empty places end here, so an empty row can't become the choice that TakeOut
        // sends.
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            if (!isEmpty)
                Pick();
        });
    }

    public override void Mark(bool chosen) => m_Ctrl.gou.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnClickTradingWarehouse.BroadcastMessage(Row.Item, Row.Pet, m_Ctrl.gou.Node);
}
