/*
 * Saves a well-filled world as JSON rows, spoils one value at a time in them, loads the result and
 * compares what two accounts own before and after. Rich builds the world, RowsOf turns it into
 * rows, Load reads rows into a new world, and Count adds up possessions and money under keys such
 * as "ann stone". The sums go by account, so a thing that moves from the market to its owner's
 * mail leaves them as they were. The undamaged world goes through Load as well, so both sides of a
 * comparison have been saved and read once.
 */
using System.Text.Json.Nodes;
using Server;

namespace Tests;

/// <summary>Whatever can't be read in a stored world, nobody loses or gains anything else by it.</summary>
public sealed class DamageTests
{
    /// <summary>
    /// Honey is used as an item number and Fox as a monster number; the test looks for them again
    /// in Count's keys, "item 2002" and "pet 1001".
    /// </summary>
    private const long Honey = 2002, Fox = 1001;
    private const string Secret = "secret";

    /// <summary>Two accounts, which have something everywhere where something can lie.</summary>
    private static World Rich()
    {
        var world = Worlds.Shipped();
        world.MapFile = SampleWorld.Map;
        var stone = (long)ECurrecyType.Stone;
        var now = world.Now();
        Player[] roles = [Make("ann", "安一"), Make("ann", "安二"), Make("ben", "小本")];
        foreach (var player in roles)
        {
            var rid = player.Role.rid;
            (player.Role.level, player.Role.exp) = (88, 123);
            world.Bag.Earn(player, (ECurrecyType.Stone, 10_000), (ECurrecyType.Diamond, 500), (ECurrecyType.OnLine, 300));
            world.Bag.Give(player, Honey, 5);
            world.Pets.Give(player, PetOf(player));
            player.Depot.Items[1] = Item(player);
            player.Depot.Pets[1] = PetOf(player);
            player.SavedItems.Add(Item(player));
            player.SavedPets.Add(PetOf(player));
            player.SetFree.Add(PetOf(player));
            player.Given[1] = new() { [1] = PetOf(player) };
            world.Gifts.Keep(player, [Item(player)], [PetOf(player)]);
            world.Gifts.Send(player, new Gift(Honey, 4), new Gift(Currency: stone, Amount: 70));
            // Each role puts up three goods; the one numbered 300 + rid is bought further down, so
            // the saved market holds sold and unsold goods of every seller.
            world.Market.Goods.AddRange(
            [
                new() { Index = 100 + rid, Seller = rid, Until = now + 9999, Currency = stone, Price = 4000, Item = Item(player) },
                new() { Index = 200 + rid, Seller = rid, Until = now + 9999, Currency = stone, Price = 5000, Pet = PetOf(player) },
                new() { Index = 300 + rid, Seller = rid, Until = now + 9999, Currency = stone, Price = 6000, Item = Item(player) },
            ]);
            // One bounty in each state for every role. A listed one has no taker, hence 0; the
            // others are taken by a role of the other account (ben's by roles[0], ann's by
            // roles[2]), so a margin that reaches the wrong side shows up in the sums.
            foreach (var state in new[] { BountyState.Listed, BountyState.Taken, BountyState.GivenUp, BountyState.Done })
                world.Bounties.All.Add(new()
                {
                    State = state,
                    HasGivenUp = state == BountyState.GivenUp,
                    Since = now,
                    Taker = state == BountyState.Listed ? 0 : roles[rid == roles[2].Role.rid ? 0 : 2].Role.rid,
                    Info = new()
                    {
                        uniqueIndex = ++world.Bounties.LastNumber,
                        rid = rid,
                        realPrice = 900,
                        taxReward = 800,
                        rewardCurrency = stone,
                        MarginCurrecy = stone,
                        MarginValue = 200,
                        needList = [new() { type = 1, id = Honey, num = 1 }],
                        selfDate = now + 3600,
                        overDate = now + 3600,
                        ddDate = now,
                    },
                });
            world.Errands.Offer(rid, 1001001, ECurrecyType.Stone, 1500);
        }

        // Ben's role buys from both of ann's, and ann's first role buys from ben's. Every buyer
        // first gets 6000 stone, just the price of the third good.
        foreach (var (seller, buyer) in new[] { (0, 2), (1, 2), (2, 0) })
        {
            world.Bag.Earn(roles[buyer], (ECurrecyType.Stone, 6000));
            world.Receive(roles[buyer], new Other_NewShopBuyGood.request { uniqueIndex = 300 + roles[seller].Role.rid }, 1);
        }

        // Refused purchases would otherwise go unnoticed here, and the market would be saved
        // without sold goods.
        Assert.Equal(3, world.Market.Goods.Count(good => good.IsSold));
        var (ann, ben) = (world.Accounts.Find("ann")!, world.Accounts.Find("ben")!);
        foreach (var account in new[] { ann, ben })
        {
            account.Depot.Items[1] = Item(roles[0]);
            account.Depot.Pets[1] = PetOf(roles[0]);
            account.Places = 4;
        }

        world.Friends.Befriend(ann.Uid, ben.Uid);
        world.Letters.Write(ann.Uid, ben.Uid, "給你", items: new() { [1] = Item(roles[0]) }, pets: new() { [2] = PetOf(roles[0]) });
        world.Letters.Write(ben.Uid, ann.Uid, "謝謝", items: new() { [1] = Item(roles[2]) });
        return world;

        // Runs twice for ann, so Register is called again with a name that exists. Its result
        // isn't looked at: the role goes to whichever account Find returns, and thus both roles
        // end up on one account.
        Player Make(string account, string name)
        {
            world.Accounts.Register(account, Secret, device: account + " device");
            return world.Players[world.Accounts.CreateRole(world.Accounts.Find(account)!, new() { name = name, imageId = 100000 }).Rid];
        }

        // Makes a new object at every call, so that no two places hold the same instance. Count
        // takes overlay as the number of pieces, here 3.
        ItemInfo Item(Player player) => new() { itemId = Honey, overlay = 3 };
        PetInfo PetOf(Player player) => PetMaker.Make(world.Tables.GetMonsterByID(Fox)!, 5);
    }

    /// <summary>What each of them has in all, wherever it lies, and what is owed to him. That they log in takes longer than all the
    /// rest.</summary>
    private static SortedDictionary<string, long> Count(World world, bool knocks = true)
    {
        var all = new SortedDictionary<string, long>(StringComparer.Ordinal);
        void Add(string what, long number) => all[what] = all.GetValueOrDefault(what) + number;
        // An owner may be an account's Uid or the rid of one of its roles; both lead to the
        // account's name, so passing things between roles of one account changes no sum. Owners
        // without an account, such as merchants, are kept apart as "role" and their number.
        string Who(long owner) =>
            world.Accounts.All.FirstOrDefault(a => a.Uid == owner || a.Roles.Contains(owner))?.Name ?? $"role {owner}";
        foreach (var name in new[] { "ann", "ben" })
        {
            // Without knocks the account is found by name alone, and "login" then tells no more
            // than that it exists.
            var account = knocks ? world.Accounts.Find(name, Secret) : world.Accounts.Find(name);
            Add($"{name} login", account == null ? 0 : 1);
            Add($"{name} roles", account?.Roles.Count ?? 0);
            Add($"{name} places", account?.Places ?? 0);
        }

        foreach (var player in world.Players.Values)
        {
            var (role, who) = (player.Role, Who(player.Role.rid));
            if (role.rid == 1)
                continue;
            Add($"{who} level", role.level);
            Add($"{who} exp", role.exp);
            Add($"{who} stone", role.stone);
            Add($"{who} denar", role.denar);
            Add($"{who} gold", role.gold);
            foreach (var mail in player.Mails)
            {
                var enclosed = player.Enclosed.GetValueOrDefault(mail.emailIndex) ?? new();
                // Gifts that are still to be taken. Places that hold a real item or pet in
                // Enclosed are passed over, because Possessions brings those below and they would
                // count twice.
                foreach (var (at, gift) in mail.emailAttach.OrEmpty().Index().Where(gift => !gift.Item.attachFlag
                    && !enclosed.Items.ContainsKey(gift.Index) && !enclosed.Pets.ContainsKey(gift.Index)))
                {
                    Add($"{who} stone", gift.currencyNum);
                    // A gift of an item counts as one piece at least, so itemNum 0 gives 1. A gift
                    // of money alone adds 0 under "item 0" and "pet 0", which the end of the
                    // method removes.
                    Add($"{who} item {gift.itemId}", gift.itemId > 0 ? Math.Max(1, gift.itemNum) : 0);
                    Add($"{who} pet {gift.petId}", gift.petId > 0 ? 1 : 0);
                }
            }
        }

        foreach (var owned in world.Possessions())
        {
            // Things in the box of a mail that the reader no longer has can't be reached by him,
            // so they count as lost. First throws if no box of the owner holds the thing. The "is
            // var" parts always match and merely name values for the rest of the condition.
            if (owned.Where == Lies.InMail && world.Players[owned.Owner] is var reader && reader.Enclosed.First(box =>
                    box.Value.Items.ContainsValue(owned.Item!) || box.Value.Pets.ContainsValue(owned.Pet!)).Key is var mailOf
                && !reader.Mails.Exists(mail => mail.emailIndex == mailOf))
                continue;
            if (owned.Item is { } item)
                Add($"{Who(owned.Owner)} item {item.itemId}", item.overlay);
            if (owned.Pet is { } pet)
                Add($"{Who(owned.Owner)} pet {pet.petId}", 1);
        }

        // The price of a sold good is still owed to its seller, so it counts as his in full.
        foreach (var good in world.Market.Goods.Where(good => good.IsSold))
            Add($"{Who(good.Seller)} stone", good.Price);
        foreach (var good in world.Market.Goods.Where(good => !good.IsSold))
            Add($"{Who(good.Seller)} asks", good.Price);
        foreach (var bounty in world.Bounties.All)
        {
            var (owner, taker) = (Who(bounty.Info.rid), Who(bounty.Taker));
            if (bounty.IsLive)
                Add($"{owner} stone", bounty.Info.realPrice);
            // The margin belongs to the taker while he is at work and to the owner once the taker
            // has given up: of ben's taken bounty 200 count for ann, of his given-up one 200 for
            // ben himself.
            if (bounty.State is BountyState.Taken or BountyState.GivenUp)
                Add($"{(bounty.State == BountyState.Taken ? taker : owner)} stone", bounty.Info.MarginValue);
        }

        foreach (var errand in world.Errands.All)
            Add($"{Who(errand.Info.rid)} stone", errand.Info.realPrice);
        // Sums of zero go, so that nothing left and never had look alike. ToList finishes the
        // search before the first removal, since a dictionary mustn't lose entries to a loop that
        // is still reading it.
        foreach (var gone in all.Where(one => one.Value == 0).Select(one => one.Key).ToList())
            all.Remove(gone);
        return all;
    }

    private static World Load(World of, List<(Place Place, string Text)> rows)
    {
        var world = Worlds.New();
        (world.Tables, world.MapFile) = (of.Tables, of.MapFile);
        // Both worlds go by the same clock, and it is set before Read, so deadlines are judged by
        // the same time in every load.
        world.Now = of.Now;
        world.Read(rows, _ => { });
        return world;
    }

    private static List<(Place Place, string Text)> RowsOf(World world)
    {
        var kept = new List<(Place Place, object Value)>();
        world.Copy(kept);
        return kept.ConvertAll(one => (one.Place, SprotoJson.Write(one.Value)));
    }

    /// <summary>What nobody can sell or fulfil as it was meant goes back, what was earned is paid, and nothing twice.</summary>
    [Theory]
    [InlineData("Market", "Price")]
    [InlineData("Market", "Currency")]
    [InlineData("Market", "Until")]
    [InlineData("Market", "IsSold")]
    [InlineData("Bounties", "State")]
    [InlineData("Bounties", "Info", "realPrice")]
    [InlineData("Bounties", "Info", "MarginValue")]
    [InlineData("Bounties", "Info", "MarginCurrecy")]
    [InlineData("Bounties", "Info", "overDate")]
    [InlineData("Errands", "Info", "realPrice")]
    public void WhatIsOfferedOnUnknownTermsGoesBack(string list, params string[] value)
    {
        // An account's stone may fall by this much at most after damage, and may not rise at all.
        const int tax = 150;
        var rich = Rich();
        var rows = RowsOf(rich);
        var before = Count(Load(rich, rows), knocks: false);
        var at = rows.FindIndex(row => row.Place.Name == list);
        var (place, whole) = rows[at];
        // Of these nothing tells that they should be there.
        var canBeGone = value[^1] is not ("IsSold" or "Until" or "overDate" or "MarginValue" or "MarginCurrecy");
        // Merchants have nothing to lose: their goods are damaged by the dozen.
        var ones = JsonNode.Parse(whole)!.AsArray().Index()
            .GroupBy(one => one.Item!["Seller"] is { } seller && !rich.Players.ContainsKey((long)seller) ? -1 - one.Index / 12 : one.Index,
                one => one.Index)
            .ToList();
        // The first round over the groups writes "?" into the value, a second one removes it where
        // that is allowed. With 12 groups, i = 3 spoils the value in group 3 and i = 15 removes it
        // there.
        foreach (var i in Enumerable.Range(0, ones.Count * (canBeGone ? 2 : 1)))
        {
            // Parsed anew each time, so that the damage of one round doesn't last into the next.
            var harmed = JsonNode.Parse(whole)!;
            foreach (var one in ones[i % ones.Count].Select(number => harmed[number]!.AsObject()))
            {
                // Two names lead into a nested object, as "Info" and "realPrice" do; a single one
                // is a value of the record itself.
                var record = value.Length > 1 ? one[value[0]]!.AsObject() : one;
                if (i < ones.Count)
                    record[value[^1]] = "?";
                else
                    record.Remove(value[^1]);
            }

            rows[at] = (place, harmed.ToJsonString());
            var after = Count(Load(rich, rows), knocks: false);
            foreach (var who in new[] { "ann", "ben" })
            {
                // The number i stands on both sides so that a failure tells which round it was. A
                // sum that fell to zero has no key, and reading it throws, which fails the test
                // too.
                Assert.Equal((i, before[$"{who} item {Honey}"]), (i, after[$"{who} item {Honey}"]));
                Assert.Equal((i, before[$"{who} pet {Fox}"]), (i, after[$"{who} pet {Fox}"]));
                Assert.InRange(after[$"{who} stone"], before[$"{who} stone"] - tax, before[$"{who} stone"]);
            }
        }
    }
}
