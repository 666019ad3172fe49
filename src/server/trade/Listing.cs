using System.Text.Json.Serialization;

namespace Server;

/// <summary>A thing or a pet that somebody has put up on the market, with the price for all of it.</summary>
public sealed class Listing
{
    public long Index { get; set; }
    public long Seller { get; set; }
    public long Until { get; set; }
    public long Currency { get; set; }
    public long Price { get; set; }
    public bool CanBargain { get; set; }
    public ItemInfo? Item { get; set; }
    public PetInfo? Pet { get; set; }

    /// <summary>The good is gone, and its money waits for the seller.</summary>
    public bool IsSold { get; set; }

    /// <summary>The seller has been told that nobody bought it in time.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public bool HasRunOut { get; set; }

    /// <summary>Whether something of it couldn't be read when the world was loaded.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public bool IsDamaged { get; set; }

    /// <summary>Whether nobody knows any more what is offered here, or for how much.</summary>
    internal bool LacksTerms =>
        IsDamaged || (Item == null && Pet == null ? Until > 0 : Price < Terms.LeastPrice || Currency < 1);

    internal bool IsPet => Pet != null;
    internal long Kind => Pet?.petId ?? Item!.itemId;
    internal long Number => Item?.overlay ?? 1;
    internal double Each => (double)Price / Number;

    public newshopTypeListInfo Offer(string content = "") => new()
    {
        uniqueIndex = Index,
        overTime = Until,
        currency = Currency,
        price = Price,
        goodId = Kind,
        goodNum = Number,
        level = Pet?.level ?? 0,
        trans = Pet?.trans ?? 0,
        petStar = Pet?.petStar ?? 0,
        petName = Pet?.name ?? "",
        itemLevel = Item?.itemUpLevel ?? 0,
        sellerRid = Seller,
        canCallPrice = CanBargain,
        content = content,
    };

    internal newshopGoodList Own(string content) => new()
    {
        uniqueIndex = Index,
        overTime = Until,
        currency = Currency,
        price = Price,
        type = Kind,
        itemNum = Number,
        itemLevel = Item?.itemUpLevel ?? 0,
        level = Pet?.level ?? 0,
        trans = Pet?.trans ?? 0,
        isBuyed = IsSold,
        content = content,
    };
}

/// <summary>What a good once went for.</summary>
public sealed class Sale
{
    public long Seller { get; set; }
    public long Buyer { get; set; }
    public long Time { get; set; }
    public long Currency { get; set; }
    public long Price { get; set; }
    public bool IsPet { get; set; }
    public long Kind { get; set; }
    public long Number { get; set; }

    /// <summary>What a pet was worth, in coins of stone: the weak and the strong of a kind go for other prices.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public double Worth { get; set; }

    /// <summary>Older sales don't tell: they were fair.</summary>
    internal double WorthThen => Worth > 0 ? Worth : Server.Worth.Of((ECurrecyType)Currency, Price);

    /// <summary>What told it from others of its kind, which go for other prices.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public string? Mark { get; set; }
}
