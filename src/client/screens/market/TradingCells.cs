/*
 * Draws the contents of a trade: BagEntry rows stand for places of the bag, ItemPet rows for what
 * has been laid in the trade. Each cell shows one of its two controls, for an item or for a pet,
 * and hands clicks on its button to Pick. Announce then broadcasts the item, pet or row together
 * with the select node, so that listeners know where the pick was made.
 */
namespace Client;

/// <summary>Something that lies in a trade: 1 pieces of a pile, 2 a pet. The index is its owner's.</summary>
public sealed record ItemPet(int type, long id, long count, long index, long level = 0, long trans = 0, long sum = 0)
{
    /// <summary>
    /// Items come first, then pets, and a missing dictionary adds nothing. Only items carry a sum
    /// and only pets carry trans; the other value stays 0.
    /// </summary>
    public static List<ItemPet> Of(Dictionary<long, RoleTradeUploadInfo>? items, Dictionary<long, RoleTradeUploadInfo>? pets) =>
    [
        .. items.OrEmpty().Values.Select(item => new ItemPet(1, item.id, item.count, item.index, item.level, sum: item.sum)),
        .. pets.OrEmpty().Values.Select(pet => new ItemPet(2, pet.id, pet.count, pet.index, pet.level, pet.trans)),
    ];
}

/// <summary>A place of the bag with what is still free to give.</summary>
public sealed record BagEntry(ItemInfo? Item, PetInfo? Pet, long Free, long Place, bool IsLocked = false)
{
    /// <summary>Why others can't have it, or 0.</summary>
    public TextId Refusal { get; init; }

    public bool IsEmpty => Item == null && Pet == null;
    public bool IsFree => !IsEmpty && Refusal == 0;
    /// <summary>
    /// The word in front keeps an item and a pet with the same index apart: item 7 is ("item", 7),
    /// pet 7 is ("pet", 7). An empty place has no index and goes by its place.
    /// </summary>
    public object Key => Item is { } item ? ("item", item.itemIndex) : Pet is { } pet ? ("pet", pet.petIndex) : ("free", Place);
}

public class UITradingBagItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl CommonItem;
    public CommonPetCtrl CommonPet;
    public Image select, imgLock;
    public ButtonBase btn;
}

public class UITradingBagItemScreen : Cell<UITradingBagItemCtrl, BagEntry>
{
    protected override void Fill()
    {
        m_Ctrl.imgLock.SetActiveEx(Row.IsLocked);
        m_Ctrl.CommonItem.SetActiveEx(Row.Item != null);
        m_Ctrl.CommonPet.SetActiveEx(Row.Pet != null);
        m_Ctrl.btn.SetActiveEx(!Row.IsEmpty);
        if (Row.Item is { } item)
            m_Ctrl.CommonItem.Use<UICommonItemScreen>().UpdateItemByInfo(item, Row.Free, item.itemIndex);
        else if (Row.Pet is { } pet)
            m_Ctrl.CommonPet.Use<CommonPetScreen>().UpdatePet(pet);
        // Grey is only a sign here. The button still calls Pick for a refused entry.
        foreach (var icon in new[] { m_Ctrl.CommonItem.imgIcon, m_Ctrl.CommonPet.imgIcon })
            icon.Node.SetGrey(Row.Refusal != 0);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen && !Row.IsEmpty);

    public override void Announce()
    {
        if (Row.Item is { } item)
            EventManager.OnClickTradingItem.BroadcastMessage(item, item.itemIndex, m_Ctrl.select.Node);
        else if (Row.Pet is { } pet)
            EventManager.OnClickTradingPet.BroadcastMessage(pet, pet.petIndex, m_Ctrl.select.Node);
    }
}

public class UITradingMySellItemCtrl : UISubCtrlBase
{
    public Image select;
    public UICommonItemCtrl commonItemCtrl;
    public CommonPetCtrl commonPetCtrl;
    [Optional] public ButtonBase? btn;
}

public class UITradingMySellItemScreen : Cell<UITradingMySellItemCtrl, ItemPet>
{
    protected override void Fill()
    {
        var isItem = Row.type == 1;
        m_Ctrl.commonItemCtrl.SetActiveEx(isItem);
        m_Ctrl.commonPetCtrl.SetActiveEx(!isItem);
        if (isItem)
        {
            var cell = m_Ctrl.commonItemCtrl.Use<UICommonItemScreen>();
            // The id brings no level or sum with it, so the two calls below add them from the row.
            cell.UpdateItemById(Row.id, (int)Row.count, Row.index);
            cell.ShowLevel(Row.level);
            cell.ShowSum(Row.sum);
        }
        else
            m_Ctrl.commonPetCtrl.Use<CommonPetScreen>().UpdatePet(Row.id, (int)Row.trans, (int)Row.level, true, "");
        Now.On(m_Ctrl.btn?.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnClickMySellItem.BroadcastMessage(Row, IsOwn, m_Ctrl.select.Node);

    /// <summary>
    /// The same cell class can lie in several layouts. It is the player's own side when the nearest
    /// ReuseLayout above it is the window's mySell; under any other parent control this is false.
    /// </summary>
    private bool IsOwn => m_Ctrl.parentCtrl is UITradingCtrl window && window.mySell == m_Ctrl.Node.Up<ReuseLayout>();
}
