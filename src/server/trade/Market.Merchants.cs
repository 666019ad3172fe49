namespace Server;

// People of the sample world who trade on the market: they put up goods of their own and buy what players offer at a fair price.
public sealed partial class Market
{
    internal const long FirstMerchant = 910_000_001;
    internal const int PointIsWorth = 6;
    private const int GoodsOfMerchants = 360, FirstPrice = 120, LifeIsWorth = 400;

    private List<FolkDefine> _merchants = [];
    private readonly Pause _betweenVisits = new(25);
    private (Configs? Of, Worth? Worth) _worth;

    private List<FolkDefine> Merchants =>
        _merchants.Count > 0 ? _merchants : _merchants = Tables.Folk.FindAll(someone => someone.isMerchant);

    /// <summary>Who a merchant is; null for anybody else.</summary>
    internal FolkDefine? MerchantOf(long rid) =>
        rid >= FirstMerchant && rid < FirstMerchant + Merchants.Count ? Merchants[(int)(rid - FirstMerchant)] : null;

    /// <summary>What things are worth in this world.</summary>
    private Worth Things
    {
        get
        {
            if (_worth.Of != Tables || _worth.Worth == null)
                _worth = (Tables, new(Tables ?? new()));
            return _worth.Worth;
        }
    }

    /// <summary>In coins of stone, no more than it would cost to get the same.</summary>
    internal double WorthOf(Listing good)
    {
        if (good.Pet is { } pet)
            return WorthOf(pet);
        var item = good.Item!;
        if (item.checktValue > 0)
            return Worth.Of((ECurrecyType)item.checktType, item.checktValue);
        var steps = Tables.GetItemUpByID(item.itemId)?.upNeedInfo.Where(step => step.upLevel <= item.itemUpLevel) ?? [];
        return good.Number * Things.Of(good.Kind) + steps.Sum(step => step.stone + Worth.Of(ECurrecyType.OnLine, step.gold)
            + Worth.Of(ECurrecyType.Diamond, step.denar) + Worth.Of(ECurrecyType.Medal, step.lockdenar)
            + step.needItemNum * Things.Of(step.needItemId)) + item.inslaySave.OrEmpty().Sum(gem => Things.Of(gem.itemId));
    }

    /// <summary>In stone coins, what a line of tasks asks for or brings.</summary>
    internal double WorthOfAll(IEnumerable<taskexinfo> parts) => parts.Sum(part =>
        part.stone + Worth.Of(ECurrecyType.OnLine, part.gold) + Worth.Of(ECurrecyType.Diamond, part.denar)
        + Worth.Of(ECurrecyType.Medal, part.lockDenar) + (part.itemId > 0 ? Math.Max(1, part.itemNum) * Things.Of(part.itemId) : 0)
        + (Tables.GetMonsterByID(part.petId) is { } kind ? WorthOf(PetMaker.Make(kind, Math.Max(1, part.level))) : 0));

    /// <summary>Strength that a pet has gained since its birth can be bought as well, and so can some kinds.</summary>
    private double WorthOf(PetInfo pet)
    {
        if (Tables.GetMonsterByID(pet.petId) is not { } kind)
            return FirstPrice;
        var born = PetMaker.Score(PetMaker.Make(kind, 1));
        var called = Tables.PetData.SelectMany(group => group.CatchInfo.OrEmpty())
            .FirstOrDefault(entry => entry.petId == pet.petId && entry.itemId > 0);
        var lift = Worth.Of(ECurrecyType.Diamond, Tables.GetConfig().petLevelUpFeed.DefaultIfEmpty().Min());
        return Math.Min(FirstPrice + PointIsWorth * born, called == null ? double.MaxValue : called.itemNum * Things.Of(called.itemId))
            + Math.Clamp(PointIsWorth * (pet.score - born) + LifeIsWorth * pet.trans, 0, lift);
    }

    internal override void Pass(double seconds)
    {
        if (!_betweenVisits.Ends(seconds))
            return;
        // What has expired itself goes away, and that is told elsewhere.
        var offered = Goods.Where(good => good is { IsSold: false, HasRunOut: false } && MerchantOf(good.Seller) == null
            && (good.Item is not { limitTime: > 0 and var end } || end > Now))
            .ToLookup(good => Merchants.Count > 0 && IsFair(good, (ECurrecyType)good.Currency));
        TellRunOut(offered[false]);
        if (offered[true].ToList() is not { Count: > 0 } fair)
            return;
        var next = fair[Dice.Next(fair.Count)];
        // Whose time ran out while the server stood still would have found buyers, too.
        foreach (var good in fair.Where(good => good == next || good.Until <= Now))
            Close(good, FirstMerchant + Dice.Next(Merchants.Count));
    }

    /// <summary>Nobody earns by it, as the market keeps its share.</summary>
    private bool IsFair(Listing good, ECurrecyType money) =>
        Worth.Of(money, Tables.GetConfig().AfterTax(money, good.Price)) <= WorthOf(good);

    /// <summary>Fills the stalls of the merchants when somebody looks.</summary>
    private void Stock()
    {
        Goods.RemoveAll(good => good.Until <= Now && MerchantOf(good.Seller) != null);
        var open = GoodsOfMerchants - Goods.Count(good => MerchantOf(good.Seller) != null);
        var things = Tables.Item.Where(row => row is { bind: 0, noLimitTrade: false, ID: not (Cheques.ChequeItem or Belongings.SkillBook) }
            && row.type != (int)ItemType.TASK).ToList();
        var pets = Tables.PetData.SelectMany(group => group.PetId).Select(id => Tables.GetMonsterByID(id))
            .OfType<MonsterDefine>().ToList();
        if (open < GoodsOfMerchants / 10 || things.Count == 0 || pets.Count == 0 || Merchants.Count == 0)
            return;

        // What is offered least comes first, so that everything can be found.
        var offered = Goods.Where(good => MerchantOf(good.Seller) != null).CountBy(good => (good.IsPet, good.Kind)).ToDictionary();
        things = [.. things.OrderBy(row => offered.GetValueOrDefault((false, row.ID)))];
        pets = [.. pets.OrderBy(kind => offered.GetValueOrDefault((true, kind.ID)))];
        for (var i = 0; i < open; i++)
        {
            var good = Add(FirstMerchant + Dice.Next(Merchants.Count), (long)Terms.OfMarket[Dice.Next(Terms.OfMarket.Length)], 0,
                canBargain: Dice.Next(3) == 0);
            if (i % 4 == 0)
                good.Pet = PetMaker.Make(pets[i / 4 % pets.Count], 1 + Dice.Next(40));
            else if (things[(i - i / 4 - 1) % things.Count] is var row)
                good.Item = World.Bag.Make(row.ID, row.overlay == 0 ? 1 : 1 + Dice.Next(20)).Single();
            good.Until -= Dice.Next(86400);
            good.Price = PriceOf(good, (ECurrecyType)good.Currency);

            // What the same went for yesterday, which is no more than people pay: whoever asks as much finds a buyer.
            foreach (var currency in Terms.OfMarket)
            {
                var (worth, least) = (WorthOf(good) / Worth.Of(currency, 1), Math.Max(Terms.LeastPrice, good.Number));
                if (worth < least)
                    continue;
                Sales.Add(new()
                {
                    Time = Now - 86400,
                    Currency = (long)currency,
                    Price = Math.Max(least, (long)(worth * (0.9 + 0.1 * Dice.NextDouble()))),
                    IsPet = good.IsPet,
                    Kind = good.Kind,
                    Number = good.Number,
                    Worth = good.Pet == null ? 0 : WorthOf(good.Pet),
                });
            }
        }
    }

    private long PriceOf(Listing good, ECurrecyType currency) =>
        Priced(good, AskedFor(good) / Worth.Of(currency, 1) * (1 + 0.4 * Dice.NextDouble()));

    /// <summary>No piece is sold for less than a coin, as on the stalls of players.</summary>
    private static long Priced(Listing good, double asked) =>
        Math.Max((long)Math.Ceiling(asked), Math.Max(Terms.LeastPrice, good.Number));

    /// <summary>What a merchant answers to a letter about one of his goods: he lets the price down once, as far as he can.</summary>
    internal string? Haggle(long merchant, string letter)
    {
        const double part = 0.9;
        var about = Links.GoodIn(letter);
        if (OnSale(0).FirstOrDefault(good => good.Index == about && good.Seller == merchant) is not { } good)
            return null;
        var price = Priced(good, Math.Max(AskedFor(good) / Worth.Of((ECurrecyType)good.Currency, 1), good.Price * part));
        if (!good.CanBargain || price >= good.Price)
            return Tables.Both(TextId.MerchantStaysFirm, NameOf(good));
        (good.Price, good.CanBargain) = (price, false);
        return Tables.Both(TextId.MerchantAgrees, NameOf(good), Tables.InWords((ECurrecyType)good.Currency, price));
    }

    /// <summary>What people of the sample world want for a good of their own.</summary>
    internal double AskedFor(Listing good) => Math.Max(WorthOf(good), good.Item is { } item ? good.Number * Things.Usual(item.itemId)
        : FirstPrice + PointIsWorth * good.Pet!.score + LifeIsWorth * good.Pet.trans);
}
