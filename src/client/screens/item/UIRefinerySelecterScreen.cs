namespace Client;

public class UIRefinerySelecterScreenParam(EUISameItemSelecterScreenMode mode, List<long> listId, int selectIndex, Role role)
    : SelecterParameter(role)
{
    public EUISameItemSelecterScreenMode mode = mode;
    public List<long> listId = listId;
    public int selectIndex = selectIndex;
}

public class UIRefinerySelecterCtrl : SelecterCtrl;

/// <summary>Chooses among a role's things of several kinds that are not promised elsewhere.</summary>
public class UIRefinerySelecterScreen(ScreenParameter? p)
    : SelecterScreen<UIRefinerySelecterCtrl, UIRefinerySelecterScreenParam>(UIConst.UIRefinerySelecter,
        typeof(UIRefinerySelecterItemScreen), p)
{
    protected override int PlaceOf(UIRefinerySelecterScreenParam asked) => asked.selectIndex;

    protected override string NoneFits(UIRefinerySelecterScreenParam asked) => NoneHeld(asked.listId);

    protected override IEnumerable<object> Candidates(UIRefinerySelecterScreenParam asked) =>
        asked.mode == EUISameItemSelecterScreenMode.Pet ? []
        : asked.listId.SelectMany(id => NetDataManager.Instance.GetBagItemsByItemId(id, asked.role.roleAttr.rid))
            .Where(item => item.overlay - item.transCount >= 1);

    protected override EUISameItemSelecterScreenMode? KindOf(UIRefinerySelecterScreenParam asked, object one) =>
        one is ItemInfo item ? GetItemType(Common.m_Configs?.GetItemByID(item.itemId)) : EUISameItemSelecterScreenMode.Pet;

    public static EUISameItemSelecterScreenMode GetItemType(ItemDefine? row) =>
        row?.type == (int)ItemType.OTHER ? EUISameItemSelecterScreenMode.Item : EUISameItemSelecterScreenMode.Equip;
}

public class UIRefinerySelecterItemCtrl : UISameItemSelecterItemCtrl;
public class UIRefinerySelecterItemScreen(UISubCtrlBase control, ScreenParameter? p) : UISameItemSelecterItemScreen(control, p);
