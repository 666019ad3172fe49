namespace Client;

// How many of an item there are, and how much room.
public partial class ItemLogic
{
    public int GetItemCount(long itemId, long rid) => GetItemCount(itemId, rid, null);
    public int GetItemCount(long itemId, long rid, List<long>? isPcIndex) => Count(rid, isPcIndex, item => item.itemId == itemId);
    public int GetItemCount(long itemId, int level, long rid, List<long>? isPcIndex) =>
        Count(rid, isPcIndex, item => item.itemId == itemId && item.itemUpLevel >= level);
    public bool CheckItemNum(long itemId, int count, long rid) => GetItemCount(itemId, rid, null) >= count;

    /// <summary>-1 when that stack is no longer there.</summary>
    public long GetItemNum(long itemId, long itemIndex) =>
        Singleton<Role>.Instance.itemInfos.TryGetValue(itemIndex, out var item) && item.itemId == itemId ? item.overlay : -1;

    public bool CheckItemBind(int itemIndex) => Singleton<Role>.Instance.itemInfos.TryGetValue(itemIndex, out var item) && item.bind != 0;
    public int GetSelfItemCount() => InBag(0).Count();

    /// <summary>The free places.</summary>
    public int GetBagNum(long rid) => (int)MultiDataMgr<Role>.GetEx(rid).roleAttr.bagNum - InBag(rid).Count();

    /// <summary>Whether new stacks would find room; those that are begun don't count.</summary>
    public bool checkCanGetItemInBag(long itemId, int count)
    {
        var needed = Row(itemId) is { overlay: > 0 } ? MathF.Ceiling(count / (float)Singleton<Role>.Instance.roleAttr.weight) : count;
        return GetBagNum(0) >= needed;
    }

    public static long GetItemMaxOverlay(long itemId, long rid) =>
        Common.m_Configs?.GetItemOverlaySetByID(itemId) is { maxOverlay: > 0 } set ? set.maxOverlay
            : MultiDataMgr<Role>.GetEx(rid).roleAttr.weight;

    /// <summary>Two stacks become one when nothing tells them apart and neither is
    /// full; what expires may differ by hours, not days.</summary>
    public static bool TwoItemCanMerge(ItemInfo? a, ItemInfo? b, long rid)
    {
        if (a == null || b == null || a == b || a.itemId != b.itemId || Row(a.itemId) is not { overlay: > 0 } || a.bind != b.bind)
            return false;
        var most = GetItemMaxOverlay(b.itemId, rid);
        return a.overlay < most && b.overlay < most && Day(a) == Day(b);

        static string? Day(ItemInfo item) => item.limitTime > 0 ? TimeUtil.ConvertUnixTimeToString(item.limitTime, noHour: true) : null;
    }

    /// <summary>The depot's page with that place, counted from 1 like the places.</summary>
    public int getItemDepotPageFromIndex(int place, bool isPublic)
    {
        var settings = Common.m_Configs!.GetConfig();
        var perPage = Math.Max(1, isPublic ? settings.P_perItemDepotNum : settings.perItemDepotNum);
        return Math.Max(1, (place + perPage - 1) / perPage);
    }

    private static IEnumerable<ItemInfo> InBag(long rid) =>
        MultiDataMgr<Role>.GetEx(rid).itemInfos.Values.Where(item => item.itemStorge == (long)ItemStorge.BAG);

    private static int Count(long rid, List<long>? skipped, Func<ItemInfo, bool> isMeant) => MultiDataMgr<Role>.GetEx(rid).itemInfos
        .Where(i => i.Value.itemStorge == (long)ItemStorge.BAG && isMeant(i.Value) && skipped?.Contains(i.Key) != true)
        .Sum(i => (int)i.Value.overlay);
}
