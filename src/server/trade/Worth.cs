namespace Server;

/// <summary>
/// What things are worth, in coins of stone: never more than the cheapest way to get them costs.
/// Whatever is bought, made, opened or exchanged is worth no more afterwards, so nobody can live from going in circles.
/// </summary>
internal sealed class Worth
{
    /// <summary>As much as a net: the handbook calls pets for one.</summary>
    private const double PetIsWorth = 50;

    private static readonly double[] _byQuality = [20, 30, 80, 250, 900, 3000];

    private readonly Dictionary<long, double> _things, _usual;

    /// <summary>The money that one finds in things.</summary>
    private readonly Dictionary<long, double> _money = [];

    /// <summary>What somebody gives, and what he has for it on the average.</summary>
    private sealed record Way(double Money, (long Thing, double Number)[] Takes, params (long Thing, double Number)[] Gives);

    public Worth(Configs rows)
    {
        _things = rows.Item.ToDictionary(row => row.ID,
            row => row.price > 0 ? row.price : _byQuality[Math.Clamp(row.quality, 0, _byQuality.Length - 1)]);
        List<Way> packs = [.. PacksIn(rows)], ways = [.. ShopsIn(rows), .. RecipesIn(rows)];
        // What shops have costs what they ask.
        foreach (var good in ShopsIn(rows).GroupBy(way => way.Gives[0].Thing, way => way.Money))
            _things[good.Key] = good.Min();
        // A wrapping is worth what one finds in it, which may be a wrapping, too.
        foreach (var way in packs.Concat(packs))
        {
            var pack = way.Takes[0].Thing;
            _things[pack] = Math.Max(Of(pack), SumOf(way.Gives) - way.Money);
            _money[pack] = Math.Max(MoneyIn(pack), MoneyIn(way));
        }

        _usual = new(_things);
        ways.ForEach(Limit);
        ways.ForEach(Limit);
        // Once only: things from packs go into packs again.
        Leaks = [.. packs.Where(way => MoneyIn(way) > Of(way.Takes[0].Thing) + 1).Select(way => way.Takes[0].Thing)];
        packs.ForEach(Limit);
        ways.ForEach(Limit);
    }

    /// <summary>What brings more money than it costs, again and again: a fault in the tables.</summary>
    public List<long> Leaks { get; }

    /// <summary>All that comes out is worth no more than what went in, but at least the money that is in it.</summary>
    private void Limit(Way way)
    {
        var money = way.Gives.Sum(part => part.Number * MoneyIn(part.Thing));
        var (given, rest) = (way.Money + SumOf(way.Takes) - money, SumOf(way.Gives) - money);
        if (rest <= given)
            return;
        // The dearest first: a loaf isn't worth less because there is a golden ring in the same pack.
        var (left, pieces) = (Math.Max(0, given), way.Gives.Sum(part => part.Number));
        foreach (var (thing, number) in way.Gives.OrderBy(part => Of(part.Thing) - MoneyIn(part.Thing)))
        {
            var worth = Math.Min(Of(thing) - MoneyIn(thing), left / pieces);
            _things[thing] = MoneyIn(thing) + worth;
            (left, pieces) = (left - number * worth, pieces - number);
        }
    }

    private double MoneyIn(long thing) => _money.GetValueOrDefault(thing);
    private double MoneyIn(Way pack) => pack.Gives.Sum(part => part.Number * MoneyIn(part.Thing)) - pack.Money;

    /// <summary>Of one piece.</summary>
    public double Of(long thing) => _things.GetValueOrDefault(thing);

    /// <summary>What people ask for it, however cheap it may be elsewhere.</summary>
    public double Usual(long thing) => _usual.GetValueOrDefault(thing);

    public static double Of(ECurrecyType money, double sum) => sum * money.InStones;

    private double SumOf((long Thing, double Number)[] things) => things.Sum(part => part.Number * Of(part.Thing));

    private static IEnumerable<Way> ShopsIn(Configs rows) =>
    [
        .. rows.Npc.SelectMany(npc => npc.npcArgs.OrEmpty()).Where(good => good is { itemId: > 0, price: > 0 })
            .Select(good => new Way(Of((ECurrecyType)good.currency, good.price), [], (good.itemId, 1))),
        .. rows.ShopMall.Select(good => new Way(Of((ECurrecyType)good.group, good.priceDefaultInit), [], (good.goodsId, 1))),
        .. rows.OneKeyBuy.Select(good => new Way(good.Info.Sum(price => price.stone + Of(ECurrecyType.Diamond, price.denar)
            + Of(ECurrecyType.Medal, price.lockdenar) + Of(ECurrecyType.OnLine, price.gold)), [], (good.ID, 1))),
    ];

    private static IEnumerable<Way> RecipesIn(Configs rows)
    {
        const double sure = 1000, hundred = 100;
        foreach (var book in rows.ItemBook.Where(book => book.itemId > 0))
        {
            yield return new(book.okprice.currencyValue, [], (book.itemId, 1));
            yield return new(book.needItem.Where(need => need.itemId < 1)
                .Sum(need => Of((ECurrecyType)need.currencyType, need.currencyValue)),
                [.. book.needItem.Where(need => need.itemId > 0).Select(need => (need.itemId, (double)need.itemNum))], (book.itemId, 1));
        }

        foreach (var offer in rows.ExchangeItem)
        {
            yield return new(offer.requireInfos.Sum(need => need.itemId > 0 ? 0 : need.petId > 0 || need.petDna > 0
                ? PetIsWorth * Math.Max(1, need.petNum)
                    : Of((ECurrecyType)need.currencyType, need.currencyValue)),
                [.. offer.requireInfos.Where(need => need.itemId > 0).Select(need => (need.itemId, (double)Math.Max(1, need.itemNum)))],
                (offer.targetId, offer.rate / sure));
        }

        // People take in pets that have only just been called, and for their points.
        foreach (var gift in rows.NpcScript.Where(line => line.script?.func == "petRecycle").SelectMany(line => line.anwserinfo.OrEmpty()))
        {
            if (gift is { itemId: > 0, petLevel: 1 })
                yield return new(PetIsWorth, [], (gift.itemId, Math.Max(1, gift.itemNum)));
        }

        // A teacher changes raw stones for spirit stones.
        for (var raw = Growth.FirstGem; raw < Growth.FirstStone; raw++)
            yield return new(0, [(raw, 1)], (raw - Growth.FirstGem + Growth.FirstStone, 1));

        foreach (var recipe in rows.KillPet)
        {
            foreach (var given in recipe.killInfo.Concat(recipe.killForAllInfo))
                yield return new(Market.PointIsWorth * given.point, [], (recipe.ID, given.targetNum));
        }

        foreach (var recipe in rows.ItemMakeForNew)
        {
            var parts = new[] { recipe.aList, recipe.bList, recipe.cList }.SelectMany(choice => choice.Take(1)).Concat(recipe.extraNeed)
                .ToList();
            yield return new(parts.Sum(part => Of((ECurrecyType)part.currencyType, part.currencyValue)),
                [.. parts.Where(part => part.itemId > 0).Select(part => ((long)part.itemId, (double)Math.Max(1, part.itemNum)))],
                (recipe.ID, recipe.okRate / hundred));
        }

        foreach (var recipe in rows.KillItem)
        {
            foreach (var given in recipe.killInfo)
                yield return new(0, [(given.itemId, 1)], (recipe.ID, given.targetNum));
        }

        foreach (var recipe in rows.NewItemMake)
        {
            var money = recipe.needInfo.Sum(cost => Of((ECurrecyType)cost.currencyType, cost.currencyValue));
            foreach (var first in recipe.aList)
            {
                foreach (var second in recipe.aList.Concat(recipe.bList).Concat(recipe.cList).Where(second => recipe.Chance(second, 0) > 0))
                    yield return new(money, [(first, 1), (second, 1)], (recipe.ID, recipe.Chance(second, 0) / hundred));
            }
        }
    }

    /// <summary>Things that become others when they are used, and tickets. Where the
    /// player may choose, each choice is a way of its own.</summary>
    private static IEnumerable<Way> PacksIn(Configs rows)
    {
        foreach (var row in rows.Item)
        {
            if (row.Inside is var (isAll, contents) && contents.Count > 0)
            {
                var share = isAll ? 1.0 : 1.0 / contents.Count;
                yield return new(-contents.Sum(part => part.Money ? share * Of((ECurrecyType)part.Id, part.Number) : 0), [(row.ID, 1)],
                    [.. contents.Where(part => !part.Money).Select(part => (part.Id, share * part.Number))]);
            }

            foreach (var choice in row.arg.Select(choice => choice.Split('-')))
            {
                if (choice is ["item", var id, var number] && long.TryParse(id, out var thing) && double.TryParse(number, out var pieces))
                    yield return new(0, [(row.ID, 1)], (thing, pieces));
            }
        }

        if (Lottery.PrizesOfTicket(rows).ToArray() is { Length: > 0 } prizes)
            yield return new(0, [(Lottery.Ticket, 1)], prizes);
    }
}
