namespace Rules;

/// <summary>For how much people of the town do what a player's bounty asks for.</summary>
public static class BountyPrices
{
    private const int CheapUpTo = 300, PetIsWorth = 400;

    extension(ECurrecyType money)
    {
        /// <summary>How many coins of stone one of it is worth.</summary>
        public int InStones => money switch
        {
            ECurrecyType.Stone => 1,
            ECurrecyType.OnLine => 4,
            ECurrecyType.Medal => 5,
            ECurrecyType.Diamond => 10,
            _ => 0,
        };
    }

    extension(Configs tables)
    {
        /// <summary>What people sell by the pile for stones, with its price, in the lands that a role of some level can visit.</summary>
        public List<(long Id, long Price)> CheapThings(long level = long.MaxValue) =>
        [
            .. tables.Npc.Where(npc => tables.LevelOf(npc.map) <= level).SelectMany(npc => npc.npcArgs.OrEmpty())
                .Where(good => good.itemId > 0 && (ECurrecyType)good.currency == ECurrecyType.Stone && good.price <= CheapUpTo
                    && tables.GetItemByID(good.itemId)?.overlay > 0)
                .Select(good => ((long)good.itemId, (long)good.price)).DistinctBy(good => good.Item1),
        ];

        public long CostOf(List<newWtTaskInfothingInfo> needs)
        {
            var prices = tables.CheapThings();
            return needs.Sum(need => need.num * (prices.Find(good => good.Id == need.id) is { Price: > 0 } good ? good.Price : PetIsWorth));
        }

        /// <summary>What they want to have of it.</summary>
        public long WantedFor(List<newWtTaskInfothingInfo> needs, ECurrecyType money) =>
            (long)Math.Ceiling((double)tables.CostOf(needs) / money.InStones);

        /// <summary>The price that leaves them as much, once the fee is paid.</summary>
        public long FairPrice(List<newWtTaskInfothingInfo> needs, ECurrecyType money)
        {
            var wanted = tables.WantedFor(needs, money);
            var price = wanted;
            while (wanted - (price - tables.GetConfig().BountyFee(money, price)) is > 0 and var missing)
                price += missing;
            return price;
        }
    }
}
