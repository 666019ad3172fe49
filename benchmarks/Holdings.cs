using System.Runtime.InteropServices;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>Everything of worth that players have anywhere in a world: in bags and depots,
/// on the market, in letters, and what is owed to them.</summary>
internal sealed class Holdings(World world)
{
    /// <summary>Money has the numbers of its currencies, things and pets those of their kinds from here on.</summary>
    public const long Cash = 900_000, Things = 1_000_000, Pets = 1_000_000_000_000, Skills = 2_000_000_000_000;

    private const long Grown = 140;

    private Dictionary<long, long>? _sums;
    private long _mark;

    public Dictionary<long, long> Count(Dictionary<long, long> into)
    {
        into.Clear();
        _sums = into;
        AddAll();
        return into;
    }

    /// <summary>Another number as soon as anything has become more or less: much quicker than to count each kind.</summary>
    public long Mark()
    {
        (_sums, _mark) = (null, 0);
        AddAll();
        return _mark;
    }

    private void AddAll()
    {
        foreach (var player in world.Players.Values)
            Add(player);
        foreach (var owned in world.Possessions())
            Add(owned.Item, owned.Pet);
        foreach (var gift in world.Friends.Posts.Values.SelectMany(post => post.News)
            .Where(news => news is { hasThing: true, thingIsEmpty: false }))
            Add(gift.thingType == 2 ? Pets + gift.thingId : Things + gift.thingId, gift.thingCount);

        foreach (var good in world.Market.Goods.Where(good => good.IsSold && world.Players.ContainsKey(good.Seller)))
            Add(good.Currency, good.Price);
        foreach (var bounty in world.Bounties.All.Where(bounty => bounty.IsLive))
            Add(bounty.Info.rewardCurrency,
                (world.Players.ContainsKey(bounty.Info.rid) ? bounty.Info.realPrice : 0)
                    + (world.Players.ContainsKey(bounty.Taker) ? bounty.Info.MarginValue : 0));
        foreach (var errand in world.Errands.All.Where(errand => world.Players.ContainsKey(errand.Info.rid)))
            Add(errand.Info.rewardCurrency, errand.Info.realPrice);
    }

    private void Add(Player player)
    {
        var role = player.Role;
        Add((long)ECurrecyType.Diamond, role.denar);
        Add((long)ECurrecyType.OnLine, role.gold);
        Add((long)ECurrecyType.Stone, role.stone);
        Add((long)ECurrecyType.Medal, role.lockDenar);
        Add(Cash, role.cashPoint);
        foreach (var prize in player.Stake)
            Add(Things + prize.itemId, prize.itemNum);
        foreach (var prize in player.Won.Values)
            Add(Things + prize.itemId, prize.itemNum);
        foreach (var mail in player.Mails)
        {
            var enclosed = player.Enclosed.GetValueOrDefault(mail.emailIndex);
            for (var at = 0; at < mail.emailAttach?.Count; at++)
            {
                var gift = mail.emailAttach[at];
                if (gift.attachFlag || enclosed?.Items.ContainsKey(at) == true || enclosed?.Pets.ContainsKey(at) == true)
                    continue;
                if (gift.currencyType > 0)
                    Add(gift.currencyType, gift.currencyNum);
                else if (gift.itemId > 0)
                    Add(Things + gift.itemId, Math.Max(1, gift.itemNum));
                else if (gift.petId > 0)
                    Add(Pets + gift.petId, 1);
            }
        }
    }

    private void Add(ItemInfo? item, PetInfo? pet)
    {
        if (item != null)
        {
            // A cheque is worth what is written on it, each time it is there.
            Add(item.checktValue > 0 ? item.checktType : Things + item.itemId, Math.Max(1, item.checktValue) * item.overlay);
            foreach (var gem in item.inslaySave ?? [])
                Add(Things + gem.itemId, 1);
            foreach (var skill in item.skillSave ?? [])
                Add(Skills + skill.skillId, 1);
        }

        if (pet != null)
        {
            Add(Pets + pet.petId, 1);
            foreach (var skill in pet.skills ?? [])
            {
                if (skill.skillType == PetMaker.Taught)
                    Add(Skills + skill.skillId, 1);
            }

            foreach (var blessing in pet.petNewZfSave ?? [])
                Add(Things + blessing.Value.itemId, 1);
        }
    }

    /// <summary>In stone coins, roughly: what one gets for what has come, and what people ask for what has gone.</summary>
    public double WorthOf(long kind, long number) => number * kind switch
    {
        (long)ECurrecyType.Stone => 1,
        (long)ECurrecyType.OnLine => 4,
        (long)ECurrecyType.Medal => 5,
        (long)ECurrecyType.Diamond => 10,
        Cash => 20,
        > Skills => 300,
        // Those that come are young, and those that go may have grown up.
        > Pets => world.Market.WorthOf(new()
        {
            Pet = PetMaker.Make(world.Tables.GetMonsterByID(kind - Pets)!, number > 0 ? 1 : Grown),
        }),
        _ => PriceOf(new() { Item = new() { itemId = kind - Things, overlay = 1 } }, hasCome: number > 0),
    };

    private double PriceOf(Listing thing, bool hasCome) => hasCome ? world.Market.WorthOf(thing) : world.Market.AskedFor(thing);

    private void Add(long kind, long number)
    {
        if (_sums != null)
        {
            CollectionsMarshal.GetValueRefOrAddDefault(_sums, kind, out _) += number;
            return;
        }

        // Kinds are scattered, so that several changes don't make up for each other.
        const long scatter = -7046029254386353131;
        var mixed = kind * scatter;
        _mark += number * ((mixed ^ mixed >>> 32) * scatter);
    }
}
