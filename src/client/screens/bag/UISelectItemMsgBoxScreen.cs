/*
 * Lets the player choose one item of a role and hands its itemIndex to the caller's callback. The
 * overrides supply the base selecter with the candidates, the way to show a chosen one, the text
 * for an empty list and the handing over. Candidates drops items without a configuration row, and
 * KindOf relies on that.
 */
namespace Client;

public enum UISelectItemType { Item, Equip, All, Other }

public record UISelectItemMsgBoxScreenParameter(UISelectItemType mode, List<long>? itemIds, Action<int>? cb, long rid)
    : SelecterParameter(rid)
{
    /// <summary>With All: only these, if there are any.</summary>
    public List<long>? itemIds = itemIds;

    /// <summary>Whether it also fits what the role wears. That comes first.</summary>
    public bool TakesWorn;
}

public class UISelectItemMsgBoxCtrl : SelecterCtrl;

/// <summary>Lets the player choose one thing of a role's bag.</summary>
public class UISelectItemMsgBoxScreen()
    : SelecterScreen<UISelectItemMsgBoxCtrl, UISelectItemMsgBoxScreenParameter>(UIConst.UISelectItemMsgBox,
        typeof(UISelectItemMsgBoxItemScreen))
{
    protected override IEnumerable<object> Candidates(UISelectItemMsgBoxScreenParameter asked)
    {
        var held = DataManager.Instance.GetBagAllItem(ShownRid, ItemStorge.BAG).OrderBy(place => place.Key)
            .Select(place => place.Value.itemInfo);
        // Worn items go in front, sorted by their slot; Concat leaves the bag behind them in the
        // order of its places.
        if (asked.TakesWorn)
            held = Shown.itemInfos.Values.Where(UISelectItemMsgBoxItemScreen.IsWorn).OrderBy(item => item.itemStorge).Concat(held);
        // This must come before the filter by type, because GetItemType reads the row without a
        // null check.
        held = held.Where(item => Row(item) != null);
        // In the other modes the type alone decides, and itemIds doesn't narrow the list.
        if (asked.mode != UISelectItemType.All)
            return held.Where(item => GetItemType(Row(item)!) == asked.mode);
        // A null or empty list narrows nothing: [] offers everything held, [5] only items whose
        // itemId is 5.
        return asked.itemIds is { Count: > 0 } wanted ? held.Where(item => wanted.Contains(item.itemId)) : held;
    }

    protected override EUISameItemSelecterScreenMode? KindOf(UISelectItemMsgBoxScreenParameter asked, object one) =>
        GetItemType(Row((ItemInfo)one)!) == UISelectItemType.Equip ? EUISameItemSelecterScreenMode.Equip
            : EUISameItemSelecterScreenMode.Item;

    protected override string NoneFits(UISelectItemMsgBoxScreenParameter asked) => NoneHeld(asked.itemIds.OrEmpty());

    protected override void Give(UISelectItemMsgBoxScreenParameter asked, object chosen) =>
        asked.cb?.Invoke((int)((ItemInfo)chosen).itemIndex);

    /// <summary>
    /// The arms are tried from the top, so a type equal to OTHER is an Item even if a range below
    /// holds it too. Gaps between the plain ranges, such as 5 or 12, end as Other unless a named
    /// ItemType value covers them.
    /// </summary>
    public static UISelectItemType GetItemType(ItemDefine row) => row.type switch
    {
        (int)ItemType.OTHER => UISelectItemType.Item,
        (>= 0 and <= 4) or (>= 6 and <= 11) or 13 or 15 or (>= 17 and <= 19) or (>= 24 and <= 27)
            or (>= (int)ItemType.PETZFDI and <= (int)ItemType.PETZFFENG) => UISelectItemType.Equip,
        _ => UISelectItemType.Other,
    };

    private static ItemDefine? Row(ItemInfo item) => Common.m_Configs.GetItemByID(item.itemId);
}

public class UISelectItemMsgBoxItemCtrl : UISameItemSelecterItemCtrl;

public class UISelectItemMsgBoxItemScreen : UISameItemSelecterItemScreen
{
    /// <summary>
    /// This rests on the order of ItemStorge: WEAPON and all values above it count as worn, those
    /// below it don't.
    /// </summary>
    public static bool IsWorn(ItemInfo item) => item.itemStorge >= (long)ItemStorge.WEAPON;

    protected override void Fill()
    {
        base.Fill();
        if (IsWorn((ItemInfo)Row))
            AddMark(Text(TextId.IsWorn));
    }
}
