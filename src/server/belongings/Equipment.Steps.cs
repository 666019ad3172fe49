namespace Server;

// Equipment that is strengthened step by step.
internal sealed partial class Equipment
{
    private const string WithLuck = "1";

    [Rule(Needs.OwnItem)]
    internal IEnumerable<SprotoTypeBase> StrengthenItem(Player player, Item_itemUpAndRand.request q)
    {
        var item = player.Items[q.itemIndex];
        var steps = Tables?.GetItemUpByID(item.itemId, null);
        var step = steps?.upNeedInfo.Find(s => s.upLevel == item.itemUpLevel + 1);
        var fault = item.itemStorge != (long)ItemStorge.BAG ? TextId.TakeItOffFirst
            : step == null ? TextId.NothingToStrengthen
            : step.needItemId >= 1 && Bag.CountOf(player, step.needItemId) < step.needItemNum ? TextId.ItemsMissing : 0;
        var isOK = fault == 0
            ? World.Bag.Pay(player, (ECurrecyType.Diamond, step!.denar), (ECurrecyType.OnLine, step.gold),
                (ECurrecyType.Medal, step.lockdenar), (ECurrecyType.Stone, step.stone), (ECurrecyType.Active, step.active))
            : Refuse(player, fault);
        var isDone = isOK && Try(player, item, steps!, step!, q.extra == WithLuck);
        yield return new Item_itemUpAndRand.response { isOK = isOK, action = q.action, success = isDone };
    }

    /// <summary>A failure may cost a level, unless luck is paid for.</summary>
    private bool Try(Player player, ItemInfo item, ItemUpDefine steps, itemUpInfo step, bool wantsLuck)
    {
        World.Bag.Take(player, step.needItemId, step.needItemNum);
        var luck = wantsLuck
            ? steps.delInfo.Find(l => l.upLevel == step.upLevel && l.needItemId >= 1 && Bag.CountOf(player, l.needItemId) >= l.needItemNum)
            : null;
        if (luck != null)
            World.Bag.Take(player, luck.needItemId, luck.needItemNum);

        var roll = Dice.Next(AllRates);
        if (roll < step.rate)
            SetLevel(item, steps, step.upLevel);
        else if (luck == null && roll < step.rate + steps.LossChance(step))
            SetLevel(item, steps, item.itemUpLevel - 1);
        TellChanged(player, item);
        return roll < step.rate;
    }

    internal static void SetLevel(ItemInfo item, ItemUpDefine steps, long level)
    {
        var reached = steps.upNeedInfo.Where(s => s.upLevel <= level).ToList();
        item.itemUpLevel = Math.Max(0, level);
        item.itemUpPvPAttr = Sum(reached.Select(s => s.PvP));
        item.itemUpPvEAttr = Sum(reached.Select(s => s.PvE));
    }

    private static List<long> Sum(IEnumerable<long[]> gains) =>
        [.. gains.Aggregate(new long[4], (sum, one) => [.. sum.Zip(one, (a, b) => a + b)])];

    /// <summary>Life, attack, defence and agility that the strengthened things of a role add in a battle.</summary>
    internal static List<long> StrengthOf(Player player, bool isDuel) =>
        Sum(player.Items.Values.Where(i => i.itemStorge >= (long)ItemStorge.WEAPON)
            .Select(i => (isDuel ? i.itemUpPvPAttr : i.itemUpPvEAttr).OrEmpty()).Where(values => values.Count == 4)
            .Select(values => values.ToArray()));
}
