/*
 * Supplies a selection window with the things a role may choose from several kinds. The base class
 * drives it, and the overrides here answer its questions: which candidates there are, which place
 * is chosen, what to say if none fits, and how one is to be shown.
 */
namespace Client;

public record UIRefinerySelecterScreenParam(EUISameItemSelecterScreenMode mode, List<long> listId, int selectIndex, Role role)
    : SelecterParameter(role)
{
    /// <summary>What lies in another place is offered only where nothing else fits: to take it would empty that place.</summary>
    public Func<ItemInfo, bool> isPlaced = _ => false;
}

public class UIRefinerySelecterCtrl : SelecterCtrl;

/// <summary>Chooses among a role's things of several kinds that are not promised elsewhere.</summary>
public class UIRefinerySelecterScreen() : SelecterScreen<UIRefinerySelecterCtrl, UIRefinerySelecterScreenParam>(UIConst.UIRefinerySelecter,
        typeof(UIRefinerySelecterItemScreen))
{
    protected override int PlaceOf(UIRefinerySelecterScreenParam asked) => asked.selectIndex;

    protected override string NoneFits(UIRefinerySelecterScreenParam asked) => NoneHeld(asked.listId);

    protected override IEnumerable<object> Candidates(UIRefinerySelecterScreenParam asked)
    {
        if (asked.mode == EUISameItemSelecterScreenMode.Pet)
            return [];
        // A stack counts if at least one of it is free: overlay 3 with transCount 2 stays, with
        // transCount 3 it drops out. Candidates follow the order of listId.
        var fitting = asked.listId.SelectMany(id => NetDataManager.Instance.GetBagItemsByItemId(id, asked.role.roleAttr.rid))
            .Where(item => item.overlay - item.transCount >= 1).ToList();
        // One unplaced thing is enough to leave out the placed ones; if all are placed, all are
        // offered.
        return fitting.Exists(item => !asked.isPlaced(item)) ? fitting.Where(item => !asked.isPlaced(item)) : fitting;
    }

    /// <summary>
    /// Whatever is not an ItemInfo is taken for a pet.
    /// </summary>
    protected override EUISameItemSelecterScreenMode? KindOf(UIRefinerySelecterScreenParam asked, object one) =>
        one is ItemInfo item ? GetItemType(Common.m_Configs.GetItemByID(item.itemId)) : EUISameItemSelecterScreenMode.Pet;

    /// <summary>
    /// Only type OTHER makes an Item; a missing row compares as unequal and so becomes Equip.
    /// </summary>
    public static EUISameItemSelecterScreenMode GetItemType(ItemDefine? row) =>
        row?.type == (int)ItemType.OTHER ? EUISameItemSelecterScreenMode.Item : EUISameItemSelecterScreenMode.Equip;
}

public class UIRefinerySelecterItemCtrl : UISameItemSelecterItemCtrl;
public class UIRefinerySelecterItemScreen : UISameItemSelecterItemScreen;
