namespace Server;

// People of the sample world who trade on the market: they put up goods of their own and buy what players offer at a fair price.
public sealed partial class Market
{
    internal const long FirstMerchant = 910_000_001;
    private const int GoodsOfMerchants = 360;
    private const double SecondsBetweenVisits = 25;

    /// <summary>How much of each currency a stone coin is worth.</summary>
    private static readonly Dictionary<ECurrecyType, double> s_rates =
        new() { [ECurrecyType.Stone] = 1, [ECurrecyType.OnLine] = 0.25, [ECurrecyType.Diamond] = 0.1 };

    private List<FolkDefine> _merchants = [];
    private double _sinceVisit;

    private List<FolkDefine> Merchants =>
        _merchants.Count > 0 ? _merchants : _merchants = Tables?.Folk.FindAll(someone => someone.isMerchant) ?? [];

    /// <summary>Who a merchant is; null for anybody else.</summary>
    internal FolkDefine? MerchantOf(long rid) =>
        rid >= FirstMerchant && rid < FirstMerchant + Merchants.Count ? Merchants[(int)(rid - FirstMerchant)] : null;

    /// <summary>What a good should cost in stone coins.</summary>
    internal double WorthOf(Listing good)
    {
        if (good.Pet is { } pet)
            return 120 + 6 * pet.score + 400 * pet.trans;
        var item = good.Item!;
        return item.checktValue > 0 ? WorthOf((ECurrecyType)item.checktType, item.checktValue)
            : good.Number * WorthOf(good.Kind) * (1 + 0.5 * item.itemUpLevel);
    }

    private static double WorthOf(ECurrecyType money, long sum) => s_rates.TryGetValue(money, out var rate) ? sum / rate : 0;

    /// <summary>What is only a wrapping is worth what one finds in it.</summary>
    private double WorthOf(long thing, int depth = 0)
    {
        const int deepest = 3;
        double[] byQuality = [20, 30, 80, 250, 900, 3000];
        var row = Tables?.GetItemByID(thing, null);
        if (row != null && depth < deepest && Uses.ContentsOf(row) is var (isAll, contents) && contents.Count > 0)
            return contents.Sum(part => part.Money ? WorthOf((ECurrecyType)part.Id, part.Number)
                : part.Number * WorthOf(part.Id, depth + 1)) / (isAll ? 1 : contents.Count);
        return row?.price > 0 ? row.price : byQuality[Math.Clamp(row?.quality ?? 0, 0, byQuality.Length - 1)];
    }

    internal override void Pass(double seconds)
    {
        _sinceVisit += seconds;
        if (_sinceVisit < SecondsBetweenVisits)
            return;
        _sinceVisit = 0;
        var fair = Goods.Where(good => !good.IsSold && good.Until > Now && MerchantOf(good.Seller) == null
            && good.Price <= 1.3 * WorthOf(good) * s_rates.GetValueOrDefault((ECurrecyType)good.Currency)).ToList();
        if (fair.Count > 0 && Merchants.Count > 0)
            Close(fair[Dice.Next(fair.Count)], FirstMerchant + Dice.Next(Merchants.Count));
    }

    /// <summary>Fills the stalls of the merchants when somebody looks.</summary>
    private void Stock()
    {
        Goods.RemoveAll(good => good.Until <= Now && MerchantOf(good.Seller) != null);
        var open = GoodsOfMerchants - Goods.Count(good => MerchantOf(good.Seller) != null);
        var things = Tables?.Item.Where(row => row is { bind: 0, noLimitTrade: false, ID: not (Cheques.ChequeItem or Uses.SkillBook) }
            && row.type != (int)ItemType.TASK).ToList() ?? [];
        var pets = Tables?.PetData.SelectMany(group => group.PetId).Select(id => Tables.GetMonsterByID(id, null))
            .OfType<MonsterDefine>().ToList() ?? [];
        if (open < GoodsOfMerchants / 10 || things.Count == 0 || pets.Count == 0 || Merchants.Count == 0)
            return;
        for (var i = 0; i < open; i++)
        {
            var good = Add(FirstMerchant + Dice.Next(Merchants.Count), (long)s_rates.Keys.ElementAt(Dice.Next(s_rates.Count)), 0,
                canBargain: Dice.Next(3) == 0);
            if (i % 4 == 0)
                good.Pet = PetMaker.Make(pets[i / 4 % pets.Count], 1 + Dice.Next(40));
            else if (things[i % things.Count] is var row)
                good.Item = World.Bag.Make(row.ID, row.overlay == 0 ? 1 : 1 + Dice.Next(20)).Single();
            good.Until -= Dice.Next(86400);
            good.Price = PriceOf(good, (ECurrecyType)good.Currency);

            // What the same went for yesterday.
            foreach (var currency in s_rates.Keys)
                Sales.Add(new()
                {
                    Time = Now - 86400,
                    Currency = (long)currency,
                    Price = PriceOf(good, currency),
                    IsPet = good.IsPet,
                    Kind = good.Kind,
                    Number = good.Number,
                });
        }
    }

    private long PriceOf(Listing good, ECurrecyType currency) =>
        Math.Max(LeastPrice, (long)(WorthOf(good) * s_rates[currency] * (0.8 + 0.6 * Dice.NextDouble())));
}
