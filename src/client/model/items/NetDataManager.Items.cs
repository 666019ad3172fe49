namespace Client;

// What a role holds; 0 stands for the current one.
public partial class NetDataManager
{
    /// <summary>Pages of the depots are not kept, so only the bag can be searched.</summary>
    public enum EItemForm { Bag, PublicWarehouse, PrivateWarehouse }

    private static Dictionary<long, ItemInfo> Items => Singleton<Role>.Instance.itemInfos;

    public List<ItemInfo> GetBagItemsByItemId(long itemId, long rid) =>
        [.. MultiDataMgr<Role>.GetEx(rid).itemInfos.Values.Where(item => item.itemStorge == (long)ItemStorge.BAG && item.itemId == itemId)];

    public long GetItemIndex(ItemInfo item) => IndexOf(Items, held => held == item);
    public List<ItemInfo> GetItemInfo(long itemId, EItemForm form) =>
        form == EItemForm.Bag ? [.. Items.Values.Where(item => item.itemId == itemId)] : [];

    public ItemInfo? GetItemInfo(long itemId, long index, EItemForm form, long rid) =>
        form == EItemForm.Bag
            ? MultiDataMgr<Role>.GetEx(rid).itemInfos.Values.FirstOrDefault(item => item.itemId == itemId && item.itemIndex == index)
            : null;

    public List<ItemInfo> GetItemInfosByType(int type, long rid) =>
        [.. MultiDataMgr<Role>.GetEx(rid).itemInfos.Values.Where(item => Common.m_Configs.GetItemByID(item.itemId)?.type == type)];

    /// <summary>The vouchers that a purchase of this price may be paid with.</summary>
    public List<ItemInfo> GetCouponInfos(int price, long rid) => GetItemInfosByType((int)ItemType.RECHARGEDIS, rid)
        .FindAll(coupon => MultiDataMgr<Role>.GetEx(rid).Belongings.TakenOff(coupon, price) > 0);

    private static long IndexOf<T>(Dictionary<long, T> held, Func<T, bool> isMeant)
    {
        foreach (var (index, one) in held)
        {
            if (isMeant(one))
                return index;
        }

        return -1;
    }
}
