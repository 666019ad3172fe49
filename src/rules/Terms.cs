namespace Rules;

/// <summary>What trade costs: for the windows that tell it and the server that takes it. Each table of rates has its own order
/// of currencies, and a rate of 0 means that one isn't taken.</summary>
public static class Terms
{
    /// <summary>What the market takes for anything at least.</summary>
    public const int LeastPrice = 10;

    /// <summary>In the order in which the market offers and taxes them.</summary>
    public static readonly ECurrecyType[] OfMarket = [ECurrecyType.Diamond, ECurrecyType.Medal, ECurrecyType.OnLine, ECurrecyType.Stone];
    public static readonly ECurrecyType[] OfCheques = [ECurrecyType.Diamond, ECurrecyType.OnLine, ECurrecyType.Stone, ECurrecyType.Medal];

    private static readonly ECurrecyType[] s_ofBounties =
        [ECurrecyType.Diamond, ECurrecyType.OnLine, ECurrecyType.Medal, ECurrecyType.Stone];

    extension(ConfigDefine settings)
    {
        /// <summary>Percent of what a seller gets; nothing for a currency that the market doesn't take.</summary>
        public int? MarketTax(ECurrecyType money) => Rate(settings.newShopTax, OfMarket, money);

        /// <summary>Percent on top of what a cheque is worth; nothing for a currency that none is made out in.</summary>
        public int? ChequeRate(ECurrecyType money) => Rate(settings.checkRate, OfCheques, money);

        /// <summary>What is kept of a bounty's price. Whoever takes it on pays in twice as much.</summary>
        public long BountyFee(ECurrecyType money, long price) =>
            (long)MathF.Ceiling((Rate(settings.checkRate, s_ofBounties, money) ?? 0) / 100f * price);
    }

    private static int? Rate(List<int>? rates, ECurrecyType[] order, ECurrecyType money) =>
        rates.OrEmpty().ElementAtOrDefault(Array.IndexOf(order, money)) is > 0 and var rate ? rate : null;
}
