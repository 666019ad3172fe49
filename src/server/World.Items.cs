/*
 * Keeps a role's things and money, and tells the player of each change. Things lie in piles in
 * player.Items, which Give fills and Take empties, while money lies in fields of the role. Pay
 * checks the whole price first and then books it through Earn as negative sums. Counting and
 * taking by itemId see only what is in the bag.
 */
namespace Server;

// What a role carries.
public sealed partial class World
{
    private const int LargestPile = 99;

    /// <summary>Onto a pile of the same, or to a place of its own.</summary>
    public void Give(Player player, long itemId, long number)
    {
        // A gift is never split: 5 more don't fit on a pile of 95, so they start a new one.
        var item = player.Items.Values.FirstOrDefault(i => i.itemId == itemId && i.itemStorge == (long)ItemStorge.BAG && i.overlay + number <= LargestPile);
        if (item == null)
        {
            // One above the highest index in use, and 1 for the first item, since DefaultIfEmpty
            // supplies a 0.
            item = new() { itemIndex = player.Items.Keys.DefaultIfEmpty().Max() + 1, itemId = itemId, overlay = 0, itemStorge = (long)ItemStorge.BAG };
            // Read before the item is added, so the first one gets position 0.
            item.itemPos = player.Items.Count;
            player.Items[item.itemIndex] = item;
        }

        item.overlay += number;
        player.Send(new Item_ItemInfo.request { itemInfo = new() { [item.itemIndex] = item }, rid = player.Role.rid });
    }

    internal static long CountOf(Player player, long itemId) => player.Items.Values.Where(i => i.itemId == itemId && i.itemStorge == (long)ItemStorge.BAG).Sum(i => i.overlay);

    /// <summary>From one pile after the other.</summary>
    public void Take(Player player, long itemId, long number)
    {
        // The list is a copy, because Take removes emptied piles from the dictionary it was drawn
        // from.
        foreach (var item in player.Items.Values.Where(i => i.itemId == itemId && i.itemStorge == (long)ItemStorge.BAG).ToList())
        {
            // 120 from piles of 99 and 30 takes 99, then 21, and leaves 9. If there is too little,
            // all of it goes without a word, so callers who need the full number ask CountOf
            // first.
            var part = Math.Min(number, item.overlay);
            if (part > 0)
                Take(player, item, part);
            number -= part;
        }
    }

    /// <summary>All of it or nothing.</summary>
    public bool Pay(Player player, params (ECurrecyType Kind, long Amount)[] price)
    {
        // Each entry is held against the full purse by itself, so a price should name a currency
        // only once. Negative amounts are refused, as they would turn into income.
        if (price.Any(p => p.Amount < 0 || PurseOf(player.Role, p.Kind) < p.Amount))
            return false;
        Earn(player, [.. price.Select(p => (p.Kind, -p.Amount))]);
        return true;
    }

    /// <summary>
    /// Doesn't check for cover: a negative sum lowers the purse whatever is in it, which is why
    /// spending goes through Pay.
    /// </summary>
    public void Earn(Player player, params (ECurrecyType Kind, long Amount)[] sums)
    {
        var role = player.Role;
        foreach (var (kind, amount) in sums)
        {
            switch (kind)
            {
                case ECurrecyType.Diamond: role.denar += amount; break;
                case ECurrecyType.OnLine: role.gold += amount; break;
                case ECurrecyType.Stone: role.stone += amount; break;
                case ECurrecyType.Medal: role.lockDenar += amount; break;
            }
        }

        player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = role.rid, denar = role.denar, gold = role.gold, stone = role.stone, lockDenar = role.lockDenar } });
    }

    /// <summary>
    /// Has to match the fields in Earn, or Pay would check one purse and charge another. An unknown
    /// kind counts as empty, so it can't pay anything above 0.
    /// </summary>
    private static long PurseOf(RoleAttr role, ECurrecyType kind) => kind switch
    {
        ECurrecyType.Diamond => role.denar,
        ECurrecyType.OnLine => role.gold,
        ECurrecyType.Stone => role.stone,
        ECurrecyType.Medal => role.lockDenar,
        _ => 0,
    };

    public void Take(Player player, ItemInfo item, long number)
    {
        item.overlay -= number;
        if (item.overlay <= 0)
            player.Items.Remove(item.itemIndex);
        // Sent even when the pile is gone, so that the player learns of the number that used it
        // up.
        player.Send(new Item_ItemInfo.request { itemInfo = new() { [item.itemIndex] = item }, rid = player.Role.rid });
    }
}

public sealed partial class Player
{
    /// <summary>
    /// By itemIndex. It also holds what lies outside the bag, hence the checks of itemStorge.
    /// </summary>
    public readonly Dictionary<long, ItemInfo> Items = [];
}
