namespace Client;

// How many of an item there are, and how much room.
public partial class ItemLogic
{
    /// <summary>As many as could be used up now.</summary>
    public int GetItemCount(long itemId, long rid) => GetItemCount(itemId, rid, null);
    public int GetItemCount(long itemId, long rid, List<long>? isPcIndex) => GetItemCount(itemId, 0, rid, isPcIndex);
    public int GetItemCount(long itemId, int level, long rid, List<long>? isPcIndex) =>
        (int)MultiDataMgr<Role>.GetEx(rid).Belongings.CountOf(itemId, Aim.Use, level, isPcIndex);
    public bool CheckItemNum(long itemId, int count, long rid) => GetItemCount(itemId, rid, null) >= count;

    /// <summary>Why so many of a thing can't be used up now: there are too few, or some are locked. 0 if they can.</summary>
    public static TextId WhyNot(long itemId, long count, TextId tooFew, long rid) =>
        MultiDataMgr<Role>.GetEx(rid).Belongings.WhyNot(itemId, count, Aim.Use) switch { TextId.ItemsMissing => tooFew, var lack => lack };

    public static long GetItemMaxOverlay(long itemId, long rid) =>
        Common.m_Configs.GetItemOverlaySetByID(itemId) is { maxOverlay: > 0 } set ? set.maxOverlay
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
}
