/*
 * Runs the market from putting up to paying out. A Stall rule checks an offer and moves the thing
 * or pet out of the player's hands into a Listing in Goods. The Browse rules and Buy see it
 * through OnSale, which first lets Stock refill the merchants' stalls. Close records a sale in
 * Sales and, for a player's good, leaves the listing marked as sold until Collect pays the seller.
 * An unsold good comes back through Collect as well. Mend sorts out listings with missing terms
 * before they can be traded.
 */
namespace Server;

/// <summary>The market: whoever puts something up gives it away at once, and gets it back or its price.</summary>
public sealed partial class Market(World world) : Topic(world)
{
    private const int KindsOnPage = 15, OffersOnPage = 8;
    private const long DaysOnMarket = 2, PutUp = 2, TakeBack = 3;

    [Kept("Market")] public List<Listing> Goods = [];
    [Kept] private List<Sale> Sales = [];
    /// <summary>
    /// Add raises it before use, so a count that starts at 0 gives 1 to the first listing. Goods
    /// are looked up by this number, so it must not be set back while listings remain.
    /// </summary>
    [Kept(IsLast = true)] private long _lastListing;

    [Rule]
    internal IEnumerable<SprotoTypeBase> Stall(Player player, Other_MyItemShopGoods.request q)
    {
        // An action other than these two changes nothing, and the player just gets the list.
        var fault = q.action switch
        {
            PutUp => Offer(player, q.itemIndex, q.itemNum, q.currency, q.price, q.canCallPrice),
            TakeBack => Collect(player, q.itemIndex, isPet: false),
            _ => TextId.None,
        };
        if (fault != 0)
            yield return Tell(fault);
        // Built after the action, so the list already shows its result. The action is tested as
        // well, because taking something back also ends without a fault.
        yield return new Other_MyItemShopGoods.response
        {
            itemList = GoodsOf(player, isPet: false),
            isUploadOk = fault == 0 && q.action == PutUp,
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Stall(Player player, Other_MyPetShopGoods.request q)
    {
        var fault = q.action switch
        {
            PutUp => Offer(player, player.Pets.GetValueOrDefault(q.petIndex), q.currency, q.price, q.canCallPrice,
                pet => World.Pets.Release(player, pet)),
            TakeBack => Collect(player, q.petIndex, isPet: true),
            _ => TextId.None,
        };
        if (fault != 0)
            yield return Tell(fault);
        yield return new Other_MyPetShopGoods.response
        {
            petList = GoodsOf(player, isPet: true),
            isUploadOk = fault == 0 && q.action == PutUp,
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Stall(Player player, Other_NewUploadPetDepotToAh.request q)
    {
        // A pet from a depot is looked up in and removed from this same collection, whereas the
        // rule above releases one that the player has along.
        var pets = World.Depots.Of(player, q.isPublic).Pets;
        var fault = Offer(player, pets.GetValueOrDefault(q.depotIndex), q.currency, q.price, q.canCallPrice,
            pet => pets.Remove(pet.uniqueIndex));
        if (fault != 0)
            yield return Tell(fault);
        yield return new Other_NewUploadPetDepotToAh.response { isOK = fault == 0, isPublic = q.isPublic };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Browse(Player player, Other_GetNewShopBoothGoodType.request q)
    {
        var booth = Tables.GetShopBoothNameByID((int)q.shopBoothNameId);
        // Each kind is listed once, however many offers there are. For a role of level 50,
        // equipment of level 50 comes before 40, and 60 comes last: the keys are (false, 0),
        // (false, 10) and (true, 10). Pets and other things share the default key and so go by
        // number. Without a booth nothing passes the filter, so the sorting never touches the
        // null.
        var kinds = OnSale(q.priceType).Where(good => booth != null && IsIn(good, booth, q.groupIndex, q.petImage))
            .Select(good => good.Kind)
            .Distinct().OrderBy(kind => Reach(booth!.groupType == 1 ? Tables.GetItemByID(kind) : null, player.Role.level))
            .ThenBy(kind => kind).ToList();
        var (page, pages) = PageOf(kinds, q.page, KindsOnPage, out var shown);
        yield return new Other_GetNewShopBoothGoodType.response
        {
            type = booth?.groupType ?? 0,
            goodId = shown,
            page = page,
            maxPage = pages,
            groupIndex = q.groupIndex,
            petImage = q.petImage,
            priceType = q.priceType,
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Browse(Player player, Other_GetNewShopBoothGoodInfo.request q)
    {
        // The currency comes as text; what can't be parsed counts as 0, which means any. Within a
        // currency the price of a single piece decides: ten for 200 come before one for 30.
        var offers = OnSale(long.TryParse(q.extra, out var currency) ? currency : 0)
            .Where(good => good.IsPet == (q.type != 1) && good.Kind == q.goodId).OrderBy(good => good.Currency).ThenBy(good => good.Each)
            .ThenBy(good => good.Index).ToList();
        var (page, pages) = PageOf(offers, q.page, OffersOnPage, out var shown);
        yield return new Other_GetNewShopBoothGoodInfo.response
        {
            type = q.type,
            page = page,
            maxPage = pages,
            newshopGoodInfo = [.. shown.Select(good => good.Offer(ContentOf(good)))],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Look(Player player, Other_GetNewShopGoodByIndex.request q)
    {
        // Searches Goods and not OnSale, so a listing whose time is up can still be looked at, and
        // no stalls are refilled for it.
        var good = Goods.Find(good => good.Index == q.uniqueIndex && !good.IsSold);
        if (good == null)
            yield return Tell(TextId.GoodGone);
        // This goes out even when the good is gone, with type 0 after the notice.
        var answer = new Other_GetNewShopGoodByIndex.response
        {
            type = good == null ? 0 : good.IsPet ? 2 : 1,
            currency = good?.Currency ?? 0,
            price = good?.Price ?? 0,
        };
        if (good?.Item != null)
            answer.itemInfo = good.Item;
        if (good?.Pet != null)
            answer.petInfo = good.Pet;
        yield return answer;
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Buy(Player player, Other_NewShopBuyGood.request q)
    {
        // A listing that is sold, expired or unknown arrives as null, and the other Buy refuses
        // it.
        var isBought = Buy(player, OnSale(0).FirstOrDefault(good => good.Index == q.uniqueIndex));
        yield return new Other_NewShopBuyGood.response { buyOk = isBought };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TellSold(Player player, Other_NewShopGetRedTip.request q) =>
        [HasSold(player), new Other_NewShopGetRedTip.response()];

    /// <summary>Goods are sold also while the line is lost.</summary>
    internal void TellStanding(Player player) => player.Send(HasSold(player));

    /// <summary>Why it can't be put up, or 0.</summary>
    private TextId Offer(Player player, long index, long number, long currency, long price, bool canBargain)
    {
        // All checks come before Add and TakePart, so a refused offer leaves both the bag and the
        // market as they were.
        var item = player.Items.GetValueOrDefault(index);
        if (Needs.FreeItem.FaultOf(player, item) is not 0 and var lack)
            return lack;
        if (!player.Belongings.MayGive(item, number))
            return TextId.NotForSaleNow;
        if (FaultOf(player, currency, price, isPet: false) is not 0 and var fault)
            return fault;
        // Until the next line has run, the listing holds neither item nor pet, and reading its
        // Kind would fail. Nothing that goes through Goods may come in between.
        var good = Add(player.Role.rid, currency, price, canBargain);
        good.Item = World.Bag.TakePart(player, item, number);
        // A limit of 0 means none. A thing that expires in five hours is offered for five hours,
        // not for two days.
        if (good.Item.limitTime > 0)
            good.Until = Math.Min(good.Until, good.Item.limitTime);
        return 0;
    }

    private TextId Offer(Player player, PetInfo? pet, long currency, long price, bool canBargain, Action<PetInfo> release)
    {
        if (Needs.FreePet.FaultOf(player, pet) is not 0 and var lack)
            return lack;
        // Relies on the check above to have turned down a missing pet.
        if (pet!.bind != 0)
            return TextId.NotForSaleNow;
        if (FaultOf(player, currency, price, isPet: true) is not 0 and var fault)
            return fault;
        // The caller says how the pet leaves its place, since it may be with the player or in a
        // depot. It runs only after the last check, so that a refused pet stays where it was.
        release(pet);
        Add(player.Role.rid, currency, price, canBargain).Pet = pet;
        return 0;
    }

    /// <summary>
    /// Rules for items and pets alike: the currency must have a market tax, the price must lie
    /// between the least price and int.MaxValue, both included, and a place must be free.
    /// </summary>
    private TextId FaultOf(Player player, long currency, long price, bool isPet)
    {
        var config = Tables.GetConfig();
        if (config.MarketTax((ECurrecyType)currency) == null)
            return TextId.NotOpenYet;
        if (price is < Terms.LeastPrice or > int.MaxValue)
            return price < Terms.LeastPrice ? TextId.PriceTooLow : TextId.NumberOutOfBounds;
        // Counts what is there before the new good, with a limit of its own for items and for
        // pets. Sold and expired goods take up places until they are collected.
        return GoodsOf(player, isPet).Count >= (isPet ? config.newShopBoothUpPetMaxNum : config.newShopBoothUpItemMaxNum)
            ? TextId.TooManyGoods : 0;
    }

    /// <summary>
    /// Serves players and merchants. The caller still has to fill in Item or Pet, and may bring
    /// Until forward from the two days set here.
    /// </summary>
    private Listing Add(long seller, long currency, long price, bool canBargain)
    {
        var good = new Listing
        {
            Index = ++_lastListing,
            Seller = seller,
            Until = Now + DaysOnMarket * 86400,
            Currency = currency,
            Price = price,
            CanBargain = canBargain,
        };
        Goods.Add(good);
        return good;
    }

    /// <summary>Gives the seller the price of a good, or the good itself if nobody has bought it.</summary>
    private TextId Collect(Player player, long index, bool isPet)
    {
        // The number alone isn't enough: the seller must match, so nobody collects for others, and
        // so must the sort of good, as each stall handles only its own.
        if (Goods.Find(good => good.Index == index && good.Seller == player.Role.rid && good.IsPet == isPet) is not { } good)
            return TextId.GoodGone;
        // A sold good brings its price less the tax. An unsold one may be taken back at any time,
        // not only after it has expired.
        if (good.IsSold)
        {
            var money = (ECurrecyType)good.Currency;
            World.Bag.Earn(player, (money, Tables.GetConfig().AfterTax(money, good.Price)));
        }
        else if (World.Gifts.Receive(player, good.Item, good.Pet) is not 0 and var lack)
            return lack;
        // Reached only once the money or the good has been handed over. If the seller can't
        // receive the good, the listing stays for another try.
        Goods.Remove(good);
        // Must follow the removal, or the tip would still count this listing.
        player.Send(HasSold(player));
        return 0;
    }

    private bool Buy(Player player, Listing? good)
    {
        if (good == null || good.Seller == player.Role.rid)
            return Refuse(player, good == null ? TextId.GoodGone : TextId.OwnGood);
        // Only looks at the money; it is taken further down, after the good has been received, so
        // a buyer without room pays nothing.
        if (!Bag.Affords(player, ((ECurrecyType)good.Currency, good.Price)))
            return false;
        // The buyer's pet is rebuilt from its encoded form. The listing keeps its own, which Close
        // still reads and the seller still sees until the money is collected.
        if (World.Gifts.Receive(player, good.Item == null ? null : Trades.Part(good.Item, good.Number),
            good.Pet == null ? null : new(good.Pet.encode())) is not 0 and var lack)
            return Refuse(player, lack);
        World.Bag.Pay(player, ((ECurrecyType)good.Currency, good.Price));
        Close(good, player.Role.rid);
        return true;
    }

    /// <summary>Of a stored world. Nothing is sold on terms that nobody knows: where something is missing, goods go back to their sellers,
    /// and what was paid for them, too.</summary>
    internal void Mend()
    {
        // Works on a copied list, because the loop removes from Goods.
        foreach (var good in Goods.Where(good => good.LacksTerms).ToList())
        {
            Goods.Remove(good);
            var isThere = good is { Item.itemId: > 0 } or { Pet.petId: > 0 };
            // Looks for the latest sale that fits this listing, and none from before it was put
            // up: with Until on day 10, only sales from day 8 on count. An unsold listing must
            // also match in price and currency. Without an item or pet the search is skipped, as
            // Kind can't be read then.
            var sale = isThere ? Sales.FindLast(sale => sale.Seller == good.Seller && (sale.IsPet, sale.Kind, sale.Number)
                == (good.IsPet, good.Kind, good.Number) && (good.IsSold || sale.Price == good.Price && sale.Currency == good.Currency)
                && sale.Time >= good.Until - DaysOnMarket * Days.SecondsOfDay) : null;
            // What the listing itself still knows goes first, and the sale only fills the gaps.
            var currency = good.Currency > 0 ? good.Currency : sale?.Currency ?? 0;
            var price = good.Price > 0 ? good.Price : sale?.Price ?? 0;
            // Money is returned if the good was sold and both terms are known; otherwise the good
            // itself, if it is there. When neither can be told, the listing is just dropped.
            if ((good.IsSold || sale != null) && currency > 0 && price > 0)
                World.Gifts.Return(good.Seller, null, null, currency, Tables.GetConfig().AfterTax((ECurrecyType)currency, price));
            else if (isThere)
                World.Gifts.Return(good.Seller, good.Item, good.Pet);
        }
    }

    /// <summary>
    /// Ends an offer for players who buy as well as for merchants, who call it from Pass. Payment
    /// and delivery to the buyer are the caller's business.
    /// </summary>
    private void Close(Listing good, long buyer)
    {
        const int remembered = 3000;
        Sales.Add(new()
        {
            Seller = good.Seller,
            Buyer = buyer,
            Time = Now,
            Currency = good.Currency,
            Price = good.Price,
            IsPet = good.IsPet,
            Kind = good.Kind,
            Number = good.Number,
            Worth = good.Pet == null ? 0 : WorthOf(good.Pet),
            Mark = MarkOf(good) is { Length: > 0 } mark ? mark : null,
        });
        // The 3001st record makes 300 go at once, leaving 2701, so the sorting isn't repeated at
        // every sale.
        if (Sales.Count > remembered)
        {
            // What merchants only name as their prices goes first: the rest is the players' own record.
            var oldest = Sales.OrderBy(sale => sale.Buyer > 0).ThenBy(sale => sale.Time).Take(remembered / 10).ToHashSet();
            // Sales are compared by reference, so an equal record that isn't among the oldest
            // stays.
            Sales.RemoveAll(oldest.Contains);
        }

        // With a seller who isn't among the players, such as a merchant, nobody would come for the
        // money, so the listing goes at once.
        if (!Players.TryGetValue(good.Seller, out var seller))
        {
            Goods.Remove(good);
            return;
        }

        // From here on OnSale leaves it out, while Collect pays for it. It has to be set before
        // HasSold is asked below.
        good.IsSold = true;
        World.News.Report(seller, TextId.GoodIsSold, (KindOf(good), good.Number));
        seller.Send(HasSold(seller));
        seller.Send(new ShopBooth_GoodsSelledNotify.request
        {
            shopBoothId = good.Kind,
            shopBoothNum = good.Number,
            currencyType = good.Currency,
            currencyValue = good.Price,
            buyerName = Players.GetValueOrDefault(buyer)?.Role.name ?? MerchantOf(buyer)?.Name ?? "",
            goodsType = good.IsPet ? 2 : 1,
        });
    }

    /// <summary>Whoever waits for money learns that nobody came.</summary>
    private void TellRunOut(IEnumerable<Listing> offered)
    {
        // Pass hands over only goods of players that are unsold and not yet reported. They stay in
        // Goods, so that their sellers can take them back.
        foreach (var good in offered.Where(good => good.Until <= Now))
        {
            if (!Players.TryGetValue(good.Seller, out var seller))
                continue;
            // Keeps Pass from picking the good again, so the news comes once and merchants no
            // longer buy it.
            good.HasRunOut = true;
            World.News.Report(seller, TextId.GoodIsLeft, (KindOf(good), good.Number));
            seller.Send(HasSold(seller));
        }
    }

    private string NameOf(Listing good) => KindOf(good) + (good.Number > 1 ? $" × {good.Number}" : "");

    /// <summary>
    /// A pet or item that the tables don't know gives no name; for an item its mark may still be
    /// shown.
    /// </summary>
    private string KindOf(Listing good) =>
        (good.IsPet ? Tables.GetMonsterByID(good.Kind)?.Name : Tables.GetItemByID(good.Kind)?.Name + MarkOf(good)) ?? "";

    /// <summary>
    /// Also ends up in the mark of a sale through MarkOf. Any text here therefore keeps that sale
    /// out of the usual prices, which count only sales without a mark.
    /// </summary>
    private string ContentOf(Listing good) => (Tables.ContentOf(good.Item) ?? "")
        + (good.Item?.inslaySave.OrEmpty() is { Count: > 0 and var gems } ? Tables.Both(TextId.WithGems, gems) : "");

    /// <summary>What tells a good from others of its kind.</summary>
    private string MarkOf(Listing good) => (good.Item is { itemUpLevel: > 0 and var level } ? $" +{level}" : "") + ContentOf(good);

    /// <summary>Whether money waits for a seller, or a good that nobody wanted.</summary>
    private Other_NewShopSendRedTip.request HasSold(Player player) =>
        new() { hasTip = Goods.Exists(good => (good.IsSold || good.HasRunOut) && good.Seller == player.Role.rid) };

    /// <summary>
    /// Sold and expired goods are included on purpose of collecting them, and FaultOf counts this
    /// list against the limit.
    /// </summary>
    private List<newshopGoodList> GoodsOf(Player player, bool isPet) =>
        [.. Goods.Where(good => good.Seller == player.Role.rid && good.IsPet == isPet).Select(good => good.Own(ContentOf(good)))];

    /// <summary>
    /// A currency of 0 means any. The stalls are filled at the call, but the filter runs over the
    /// live Goods only when it is read, so callers must finish reading before they change Goods.
    /// </summary>
    private IEnumerable<Listing> OnSale(long currency)
    {
        Stock();
        return Goods.Where(good => !good.IsSold && good.Until > Now && (currency == 0 || good.Currency == currency));
    }

    /// <summary>
    /// Booths of group type 1 hold items, the others pets. A pet group of 0 takes in every pet.
    /// </summary>
    private bool IsIn(Listing good, ShopBoothNameDefine booth, long group, long petGroup)
    {
        if (good.IsPet != (booth.groupType != 1))
            return false;
        if (good.IsPet)
            return petGroup == 0 || Tables.GetPetDataByID((int)petGroup)?.PetId.Contains((int)good.Kind) == true;
        var type = Tables.GetItemByID(good.Kind)?.type ?? -1;
        var groups = booth.showGroupInfo.OrEmpty();
        // A booth without groups of its own collects the items that no group of any booth claims.
        if (groups.Count == 0)
            return !Tables.ShopBoothName.SelectMany(other => other.showGroupInfo.OrEmpty()).Any(Holds);
        // Groups count from 1, and 0 asks for all of the booth; a number beyond them finds
        // nothing. In the lists below, "3" is a range from 3 to 3, type 7 falls within "6-7", and
        // a part that can't be parsed holds nothing.
        return group == 0 ? groups.Exists(Holds) : groups.ElementAtOrDefault((int)group - 1) is { } chosen && Holds(chosen);

        // "3,6-7"
        bool Holds(groupInfo kinds) =>
            kinds.idList.Split(',').Select(part => part.Split('-'))
                .Any(range => int.TryParse(range[0], out var first) && int.TryParse(range[^1], out var last)
                    && type >= first && type <= last);
    }

    /// <summary>Equipment lies in the order in which it matters to a role: the best that it can wear, the lesser, and then what is
    /// still too good for it.</summary>
    private static (bool IsTooGood, long Levels) Reach(ItemDefine? kind, long level) =>
        kind == null || ((ItemType)kind.type).Place() <= ItemStorge.ITEM_DEPOT ? default
            : (kind.level > level, Math.Abs(kind.level - level));

    /// <summary>
    /// Rounds the pages up and pulls the wanted page into range: 31 rows at 15 a page make 3 pages,
    /// and asking for page 9 shows page 3 with the last row. No rows still make one empty page.
    /// </summary>
    private static (long Page, long Pages) PageOf<T>(List<T> rows, long wanted, int size, out List<T> shown)
    {
        var pages = Math.Max(1, (rows.Count + size - 1) / size);
        var page = Math.Clamp(wanted, 1, pages);
        shown = [.. rows.Skip((int)(page - 1) * size).Take(size)];
        return (page, pages);
    }
}
