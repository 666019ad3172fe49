namespace Server;

// What a role carries.
public sealed partial class World
{
    private const int LargestPile = 99;

    /// <summary>Onto a pile of the same, or to a place of its own.</summary>
    public void Give(Player player, long itemId, long number)
    {
        var item = player.Items.Values.FirstOrDefault(i => i.itemId == itemId && i.itemStorge == (long)ItemStorge.BAG && i.overlay + number <= LargestPile);
        if (item == null)
        {
            item = new() { itemIndex = player.Items.Keys.DefaultIfEmpty().Max() + 1, itemId = itemId, overlay = 0, itemStorge = (long)ItemStorge.BAG };
            item.itemPos = player.Items.Count;
            player.Items[item.itemIndex] = item;
        }

        item.overlay += number;
        player.Send(new Item_ItemInfo.request { itemInfo = new() { [item.itemIndex] = item }, rid = player.Role.rid });
    }

    public void Take(Player player, ItemInfo item, long number)
    {
        item.overlay -= number;
        if (item.overlay <= 0)
            player.Items.Remove(item.itemIndex);
        player.Send(new Item_ItemInfo.request { itemInfo = new() { [item.itemIndex] = item }, rid = player.Role.rid });
    }
}

public sealed partial class Player
{
    public readonly Dictionary<long, ItemInfo> Items = [];
}
