namespace Rules;

/// <summary>What a role owns of each money. Prices name it by one of several types with the same numbers.</summary>
public static class Purse
{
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

        /// <summary>Several sums of one money add up.</summary>
        public bool CanPay(params (ECurrecyType Kind, long Amount)[] price) => price.All(part => part.Amount >= 0)
            && price.GroupBy(part => part.Kind).All(sums => (role.Owned(sums.Key) ?? 0) >= sums.Sum(part => part.Amount));
    }
}
