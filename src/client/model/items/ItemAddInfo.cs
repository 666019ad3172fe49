namespace Client;

/// <summary>Pieces of one item that a role has gained or lost.</summary>
public class ItemAddInfo
{
    public long itemId, itemNum, itemIndex, itemOverlay;
    public bool isAdd;
    public int delTip;

    /// <summary>It is gone because its time was over, and the server says so.</summary>
    public bool hasExpired;
}

/// <summary>An item under the key that its role keeps it by.</summary>
public class ItemSet(long itemId, long itemIndex, ItemInfo itemInfo)
{
    public long itemId = itemId, itemIndex = itemIndex;
    public ItemInfo itemInfo = itemInfo;
}
