namespace Server;

// Things in piles, and money in purses.
public sealed partial class Bag
{
    /// <summary>What finds no room comes by letter.</summary>
    public void Give(Player player, long itemId, long number)
    {
        if (number > 0)
            World.Gifts.Give(player, new Gift(itemId, number));
    }

    /// <summary>Onto piles of the same, and then to places of its own. Answers how much finds none.</summary>
    internal long Fill(Player player, long itemId, long number)
    {
        var changed = new Dictionary<long, ItemInfo>();
        foreach (var pile in player.Belongings.OpenPiles(itemId))
            Add(pile);
        while (number > 0 && FreePlace(player) is > 0 and var place)
        {
            var pile = World.Equipment.Forge(new() { itemIndex = NextIndex(player), itemId = itemId, overlay = 0, itemPos = place });
            pile.itemStorge = (long)ItemStorge.BAG;
            player.Items[pile.itemIndex] = pile;
            Add(pile);
        }

        if (changed.Count > 0)
            player.Send(new Item_ItemInfo.request { itemInfo = changed, rid = player.Role.rid });
        World.Treasures.Remember(player, changed.Values);
        return number;

        void Add(ItemInfo pile)
        {
            var part = Math.Min(number, Tables.SizeOfPile(itemId) - pile.overlay);
            if (part <= 0)
                return;
            pile.overlay += part;
            number -= part;
            changed[pile.itemIndex] = pile;
        }
    }

    /// <summary>New things that belong to nobody yet, in as many piles as they need.</summary>
    internal IEnumerable<ItemInfo> Make(long itemId, long number)
    {
        for (var size = Tables.SizeOfPile(itemId); number > 0; number -= size)
            yield return World.Equipment.Forge(new()
            {
                itemId = itemId,
                overlay = Math.Min(size, number),
                itemStorge = (long)ItemStorge.BAG,
            });
    }

    /// <summary>An index that no thing of the player has, nor a gem in one.</summary>
    internal static long NextIndex(Player player) =>
        player.Items.Values.SelectMany(i => i.inslaySave.OrEmpty().Prepend(i)).Select(i => i.itemIndex).DefaultIfEmpty().Max() + 1;

    /// <summary>Gives a thing that comes from elsewhere its index, and the gems in it theirs.</summary>
    internal static void Number(Player player, ItemInfo item)
    {
        var next = NextIndex(player);
        foreach (var one in item.inslaySave.OrEmpty().Prepend(item))
            one.itemIndex = next++;
    }

    /// <summary>Puts a thing, with the gems in it, on the first free place of the bag; without
    /// one it comes by letter. Its old number may be taken here.</summary>
    internal void Put(Player player, ItemInfo item)
    {
        if (FreePlace(player) is not (> 0 and var place))
        {
            World.Gifts.Keep(player, [item], []);
            return;
        }

        Number(player, item);
        item.itemStorge = (long)ItemStorge.BAG;
        item.itemPos = place;
        item.uniqueIndex = 0;
        player.Items[item.itemIndex] = item;
        player.Send(new Item_ItemInfo.request { itemInfo = new() { [item.itemIndex] = item }, rid = player.Role.rid });
        World.Treasures.Remember(player, [item]);
    }

    /// <summary>How many a role could give: what it has locked stays with it.</summary>
    public static long CountOf(Player player, long itemId) => player.Belongings.CountOf(itemId, Aim.Use);

    /// <summary>What a role could eat, drink or use in a battle for this.</summary>
    internal IEnumerable<ItemInfo> Remedies(Player player, Func<Magic, bool> does) => player.Items.Values.Where(
        item => player.Belongings.WhyNot(item, Aim.Use) == 0 && Magic.Of(Tables, item) is { } magic && does(magic));

    /// <summary>From one pile after the other.</summary>
    public void Take(Player player, long itemId, long number)
    {
        foreach (var item in player.Belongings.PilesOf(itemId, Aim.Use))
        {
            var part = Math.Min(number, item.overlay);
            if (part > 0)
                UseUp(player, item, part);
            number -= part;
        }
    }

    /// <summary>All of it or nothing, and then the player hears why.</summary>
    internal bool Pay(Player player, params (ECurrecyType Kind, long Amount)[] price)
    {
        if (!Affords(player, price))
            return false;
        Earn(player, [.. price.Select(p => (p.Kind, -p.Amount))]);
        return true;
    }

    /// <summary>Things for their price: nothing is paid for that finds no room.</summary>
    internal bool Sell(Player player, long itemId, long number, params (ECurrecyType Kind, long Amount)[] price)
    {
        var isOK = (player.Belongings.HasRoom(itemId, number) || Refuse(player, TextId.BagIsFull)) && Pay(player, price);
        if (isOK)
            Give(player, itemId, number);
        return isOK;
    }

    internal static bool CanPay(Player player, params (ECurrecyType Kind, long Amount)[] price) =>
        player.Role.CanPay(price);

    /// <summary>Whoever hasn't the money hears how much it takes.</summary>
    internal static bool Affords(Player player, params (ECurrecyType Kind, long Amount)[] price)
    {
        if (CanPay(player, price))
            return true;
        var (money, amount) = player.Role.Lacking(price) ?? price[0];
        return Refuse(player, TextId.CurrencyLacking, money.Picture ?? "", $"{amount}");
    }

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
                case ECurrecyType.Score: role.springCount += amount; break;
                case ECurrecyType.Active: World.Days.SetActive(player, role.Owned(kind)!.Value + amount); break;
            }
        }

        player.TellSelf(new()
        {
            denar = role.denar,
            gold = role.gold,
            stone = role.stone,
            lockDenar = role.lockDenar,
            springCount = role.springCount,
        });
    }

    /// <summary>Takes pieces that become something else. Gems in the last of them come back.</summary>
    internal void UseUp(Player player, ItemInfo item, long number)
    {
        Take(player, item, number);
        if (item.overlay > 0 || item.inslaySave.OrEmpty() is not { Count: > 0 } gems)
            return;
        foreach (var gem in gems)
        {
            gem.overlay = 1;
            Put(player, gem);
        }
    }

    /// <summary>Some pieces of a pile that go elsewhere; the others stay.</summary>
    internal ItemInfo TakePart(Player player, ItemInfo pile, long number)
    {
        var part = Trades.Part(pile, number);
        Take(player, pile, number);
        return part;
    }

    internal void Take(Player player, ItemInfo item, long number)
    {
        item.overlay -= number;
        if (item.overlay <= 0)
            player.Items.Remove(item.itemIndex);
        player.Send(new Item_ItemInfo.request { itemInfo = new() { [item.itemIndex] = item }, rid = player.Role.rid });
        player.World.Treasures.Forget(player, item);
    }

    /// <summary>All of it or nothing.</summary>
    internal bool Pay(Player player, IEnumerable<familyBattleReward> price)
    {
        var bill = new Bill(World, player);
        foreach (var part in price)
        {
            if (part.itemId > 0)
                bill.Add(new requireInfo { itemId = part.itemId, itemNum = Math.Max(1, part.itemNum) });
            if (part.currencyType > 0)
                bill.Add((currencyEnum)part.currencyType, part.currencyValue);
        }

        return bill.Settle();
    }
}

public sealed partial class Player
{
    [Kept] public readonly Dictionary<long, ItemInfo> Items = [];
}
