/*
 * Raises a piece of equipment in the bag by one level for a price, and keeps the battle values its
 * levels bring. StrengthenItem finds the row of the next level, has PriceOf gather the costs in
 * one bill, and lets Try roll only once that is settled. SetLevel writes the level and its summed
 * gains onto the item, where StrengthOf reads them for worn things.
 */
namespace Server;

// Equipment that is strengthened step by step.
internal sealed partial class Equipment
{
    private const string WithLuck = "1";

    [Rule(Needs.OwnItem)]
    internal IEnumerable<SprotoTypeBase> StrengthenItem(Player player, Item_itemUpAndRand.request q)
    {
        var item = player.Items[q.itemIndex];
        var steps = Tables.GetItemUpByID(item.itemId);
        var step = steps?.upNeedInfo.Find(s => s.upLevel == item.itemUpLevel + 1);
        // Luck is the delInfo row for the same level that names an item. Without a next step
        // nothing matches, and luck stays null.
        var luck = q.extra == WithLuck ? steps?.delInfo.Find(loss => loss.upLevel == step?.upLevel && loss.needItemId >= 1) : null;
        // Asking for luck where no row offers it is refused only if a level could be lost;
        // otherwise the try goes on without it.
        var isOK = item.itemStorge != (long)ItemStorge.BAG ? Refuse(player, TextId.TakeItOffFirst)
            : step == null ? Refuse(player, TextId.NothingToStrengthen)
            : q.extra == WithLuck && luck == null && steps!.LossChance(step) > 0 ? Refuse(player, TextId.ItemUselessNow)
            : PriceOf(player, step, luck).Settle();
        var isDone = isOK && Try(player, item, steps!, step!, luck != null);
        yield return new Item_itemUpAndRand.response { isOK = isOK, action = q.action, success = isDone };
    }

    /// <summary>Who wants luck doesn't go on without it.</summary>
    private Bill PriceOf(Player player, itemUpInfo step, itemUpInfo? luck)
    {
        var bill = new Bill(World, player);
        foreach (var (thing, number) in new[] { (step.needItemId, step.needItemNum), (luck?.needItemId ?? 0, luck?.needItemNum ?? 0) })
        {
            if (thing >= 1 && number >= 1)
                bill.Add(new requireInfo { itemId = thing, itemNum = (int)number });
        }

        foreach (var (money, sum) in new[]
        {
            (ECurrecyType.Diamond, step.denar), (ECurrecyType.OnLine, step.gold), (ECurrecyType.Medal, step.lockdenar),
            (ECurrecyType.Stone, step.stone), (ECurrecyType.Active, step.active),
        })
            bill.Add((currencyEnum)money, sum);
        return bill;
    }

    /// <summary>A failure may cost a level, unless luck is paid for.</summary>
    private bool Try(Player player, ItemInfo item, ItemUpDefine steps, itemUpInfo step, bool hasLuck)
    {
        // One roll decides: with a rate of 60 and a loss chance of 20, 0 to 59 succeeds, 60 to 79
        // costs a level unless luck is paid, and 80 to 99 changes nothing.
        var roll = Dice.Next(AllRates);
        if (roll < step.rate)
            SetLevel(item, steps, step.upLevel);
        else if (!hasLuck && roll < step.rate + steps.LossChance(step))
            SetLevel(item, steps, item.itemUpLevel - 1);
        TellChanged(player, item);
        return roll < step.rate;
    }

    internal static void SetLevel(ItemInfo item, ItemUpDefine steps, long level)
    {
        // Gains are summed anew from the rows up to this level, so a step back takes its gain away
        // again.
        var reached = steps.upNeedInfo.Where(s => s.upLevel <= level).ToList();
        item.itemUpLevel = Math.Max(0, level);
        item.itemUpPvPAttr = Sum(reached.Select(s => s.PvP));
        item.itemUpPvEAttr = Sum(reached.Select(s => s.PvE));
    }

    /// <summary>
    /// Zip stops at the shorter side, so an array of fewer than four values would shorten the whole
    /// sum.
    /// </summary>
    private static List<long> Sum(IEnumerable<long[]> gains) =>
        [.. gains.Aggregate(new long[4], (sum, one) => [.. sum.Zip(one, (a, b) => a + b)])];

    /// <summary>Life, attack, defence and agility that the strengthened things of a role add in a battle.</summary>
    internal static List<long> StrengthOf(Player player, bool isDuel) =>
        Sum(player.Items.Values.Where(i => i.itemStorge >= (long)ItemStorge.WEAPON)
            .Select(i => (isDuel ? i.itemUpPvPAttr : i.itemUpPvEAttr).OrEmpty()).Where(values => values.Count == 4)
            .Select(values => values.ToArray()));
}
