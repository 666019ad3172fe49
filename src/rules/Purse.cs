namespace Rules;

/// <summary>What a role owns of each money. Prices name it by one of several types with the same numbers.</summary>
public static class Purse
{
    extension(ECurrecyType money)
    {
        /// <summary>Its picture between words; none for what is no money.</summary>
        public string? Picture => money switch
        {
            ECurrecyType.Diamond => "denar",
            ECurrecyType.OnLine => "gold",
            ECurrecyType.Stone => "stone",
            ECurrecyType.Medal => "lockDenar",
            ECurrecyType.Active => "active",
            ECurrecyType.Score => "score",
            _ => null,
        };

        /// <summary>What a sum of it reads; nothing for what isn't paid with.</summary>
        public TextId Sum => money switch
        {
            ECurrecyType.Diamond => TextId.Diamonds,
            ECurrecyType.OnLine => TextId.GoldCoins,
            ECurrecyType.Stone => TextId.Stones,
            ECurrecyType.Medal => TextId.BoundDiamonds,
            _ => TextId.None,
        };

        /// <summary>How a role comes by it.</summary>
        public TextId Source => money switch
        {
            ECurrecyType.Diamond => TextId.DiamondsAreBought,
            ECurrecyType.OnLine => TextId.GoldIsForGoods,
            ECurrecyType.Stone => TextId.StonesAreWon,
            ECurrecyType.Medal => TextId.BoundDiamondsAreGifts,
            _ => TextId.None,
        };
    }

    extension(Configs tables)
    {
        public string InWords(ECurrecyType money, long amount) => tables.Both(money.Sum, amount);
    }

    extension(RoleAttr role)
    {
        /// <summary>None for what is no money.</summary>
        public long? Owned(ECurrecyType money) => money switch
        {
            ECurrecyType.Diamond => role.denar,
            ECurrecyType.OnLine => role.gold,
            ECurrecyType.Stone => role.stone,
            ECurrecyType.Medal => role.lockDenar,
            ECurrecyType.Active => role.active?.times ?? 0,
            ECurrecyType.Score => role.springCount,
            _ => null,
        };

        public bool CanPay(params (ECurrecyType Kind, long Amount)[] price) =>
            price.All(part => part.Amount >= 0) && role.Lacking(price) == null;

        /// <summary>The first money that the role has less of than is asked for, and how much that is. Several sums of one money
        /// add up.</summary>
        public (ECurrecyType Kind, long Amount)? Lacking(params (ECurrecyType Kind, long Amount)[] price) =>
            price.GroupBy(part => part.Kind).Select(sums => ((ECurrecyType, long Amount)?)(sums.Key, sums.Sum(part => part.Amount)))
                .FirstOrDefault(sum => sum is var (kind, amount) && (role.Owned(kind) ?? 0) < amount);
    }
}
