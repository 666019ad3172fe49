namespace Server;

// What was bought and sold on the market, and for how much.
public sealed partial class Market
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> ListDays(Player player, Other_NewShopGetRecordDate.request q)
    {
        const long pets = 2;
        var days = Sales.Where(sale => sale.IsPet == (q.type == pets) && player.Role.rid is var rid
            && (sale.Buyer == rid || sale.Seller == rid)).Select(DayOf).Distinct();
        yield return new Other_NewShopGetRecordDate.response { type = q.type, dateList = [.. days] };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> OfDay(Player player, Other_NewShopGetRecord.request q)
    {
        const long itemsBought = 1, itemsSold = 2, petsBought = 3, petsSold = 4;
        var rid = player.Role.rid;
        var sales = Sales.Where(sale => DayOf(sale) == q.dateStr && q.type switch
        {
            itemsBought => !sale.IsPet && sale.Buyer == rid,
            itemsSold => !sale.IsPet && sale.Seller == rid,
            petsBought => sale.IsPet && sale.Buyer == rid,
            petsSold => sale.IsPet && sale.Seller == rid,
            _ => false,
        });
        yield return new Other_NewShopGetRecord.response
        {
            type = q.type,
            dateStr = q.dateStr,
            newshopRecordInfoList = [.. sales.Reverse()
                .Select(sale =>
                    new newshopRecordInfo
                    {
                        time = sale.Time,
                        currency = sale.Currency,
                        price = sale.Price,
                        goodNum = sale.Number,
                        goodId = sale.Kind,
                        mark = sale.Mark ?? "",
                    })],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Prices(Player player, Other_NewShopGetItemPriceRecord.request q)
    {
        var (sum, number, low, high) = PriceOf(isPet: false, q.itemId, q.currecy);
        yield return new Other_NewShopGetItemPriceRecord.response
        {
            itemId = q.itemId,
            currecy = q.currecy,
            allPrice = sum,
            allNum = number,
            lowPrice = low,
            highPrice = high,
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Prices(Player player, Other_NewShopGetPetPriceRecord.request q)
    {
        var worth = q.score > 0 ? WorthOf(new PetInfo { petId = q.petId, score = q.score, trans = q.trans }) : 0;
        var (sum, number, low, high) = PriceOf(isPet: true, q.petId, q.currecy);
        var alike = PriceOf(isPet: true, q.petId, q.currecy, worth);
        yield return new Other_NewShopGetPetPriceRecord.response
        {
            petId = q.petId,
            currecy = q.currecy,
            allPrice = sum,
            allNum = number,
            lowPrice = low,
            highPrice = high,
            usualPrice = alike.Number > 0 ? alike.Sum / alike.Number : 0,
        };
    }

    /// <summary>For single pieces, as sellers name their prices, and only for such as are like all others of the kind.</summary>
    private (long Sum, long Number, long Low, long High) PriceOf(bool isPet, long kind, long currency, double worth = 0)
    {
        var sales = Sales.Where(sale => sale.IsPet == isPet && sale.Kind == kind && sale.Currency == currency
            && sale.Mark == null).Select(sale => (Price: PriceFor(sale, worth), sale.Number))
            .Where(sale => sale.Price >= Terms.LeastPrice).ToList();       // a weak pet finds nobody who pays that in dear money
        return sales.Count == 0 ? default
            : (sales.Sum(s => s.Price), sales.Sum(s => s.Number), sales.Min(s => s.Price / s.Number), sales.Max(s => s.Price / s.Number));
    }

    /// <summary>What a pet would have gone for if it had been worth as much as another one; 0 asks for the price as it was. Who has paid
    /// less than it was worth did so by a share, or a weak pet would go for nothing; who has paid more added a sum.</summary>
    private static long PriceFor(Sale sale, double worth)
    {
        if (worth <= 0)
            return sale.Price;
        var money = (ECurrecyType)sale.Currency;
        var (paid, then) = (Worth.Of(money, sale.Price), sale.WorthThen);
        return (long)((paid < then ? worth * paid / then : worth + paid - then) / Worth.Of(money, 1));
    }

    /// <summary>The calendar of the game, whatever zone the machine is in.</summary>
    private static string DayOf(Sale sale) => $"{DateTimeOffset.FromUnixTimeSeconds(sale.Time).ToOffset(TimeSpan.FromHours(8)):yyyy-MM-dd}";
}
