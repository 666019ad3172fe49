/*
 * Judges what a request did to its player and the company. Look notes beforehand which kinds of
 * things and pets the request may touch, what is locked and how the player stands; Miss,
 * HasPaidForNothing and Worse compare that with what is left. Look must run before each request,
 * as it replaces the last notes, while Search needs none and looks for states that shouldn't
 * occur. A kind is an id plus an offset from Holdings, so that things, pets, skills and money
 * share one range of numbers.
 */
using System.Collections;
using System.Reflection;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>Says what is gone after a request though neither the request nor a row that it
/// names speaks of it, and what lies where no window shows it.</summary>
internal sealed class Witness(World world)
{
    private const int PlacesOfWarehouse = 20, PetsOfWarehouse = 5;

    private readonly HashSet<long> _spokenOf = [], _named = [];
    private readonly List<(Player Owner, ItemInfo Item, long Number)> _lockedItems = [];
    private readonly List<(Player Owner, PetInfo Pet)> _lockedPets = [];
    /// <summary>
    /// The numbers found in a row, kept across requests, so rows mustn't change during a run. The
    /// type is part of the key, since two tables can use the same ID.
    /// </summary>
    private readonly Dictionary<(Type, long), long[]> _mentions = [];
    private readonly List<(PetInfo Pet, long Level, long Stars, int Skills)> _pets = [];
    private string _state = "";
    /// <summary>
    /// Look doesn't clear this, so a fault once told for a role stays told.
    /// </summary>
    private readonly HashSet<string> _hidden = [];

    /// <summary>
    /// Gathers by reflection the rows of those tables that are lists and whose ID isn't text. One
    /// ID can lead to rows of several tables, hence the list. The tables must be loaded before a
    /// Witness is made.
    /// </summary>
    private readonly Dictionary<long, List<object>> _rows = typeof(Data.Configs).GetFields()
        .Select(table => table.GetValue(world.Tables)).OfType<IList>().SelectMany(rows => rows.Cast<object>())
        .Select(row => (Row: row, Id: row.GetType().GetField("ID"))).Where(row => row.Id != null && row.Id.FieldType != typeof(string))
        .GroupBy(row => Convert.ToInt64(row.Id!.GetValue(row.Row)), row => row.Row).ToDictionary(rows => rows.Key, rows => rows.ToList());

    /// <summary>Before a request is heard.</summary>
    public void Look(Player player, SprotoTypeBase request, List<Player> company)
    {
        _spokenOf.Clear();
        _named.Clear();
        _lockedItems.Clear();
        _lockedPets.Clear();
        // A number may be an index or an id, so it is tried as a place in six collections. Texts
        // count too: "2018,3x5" gives 2018, 3 and 5.
        foreach (var (name, number) in NumbersOf(request, ""))
        {
            _named.Add(number);
            foreach (var items in new[] { player.Items, player.Depot.Items, world.Depots.Of(player, isPublic: true).Items })
            {
                if (items.TryGetValue(number, out var item))
                    Mention(Holdings.Things + item.itemId, RowOf(item.itemId));
            }

            foreach (var pets in new[] { player.Pets, player.Depot.Pets, world.Depots.Of(player, isPublic: true).Pets })
            {
                if (pets.TryGetValue(number, out var pet))
                    Mention(Holdings.Pets + pet.petId, world.Tables.GetMonsterByID(pet.petId));
            }

            // Numbers in fields with "index" in their name aren't tried as row ids; otherwise
            // place 5 would excuse whatever row 5 of any table speaks of.
            if (!name.Contains("index", StringComparison.OrdinalIgnoreCase))
                _rows.GetValueOrDefault(number)?.ForEach(row => Mention(0, row));
        }

        _pets.Clear();
        _pets.AddRange(player.Pets.Values.Select(pet => (pet, pet.level, pet.petStar, pet.skills.OrEmpty().Count)));
        _state = StateOf(player);

        // The moment up to which things may run out: six seconds from now for Wait(6), and now for
        // a request without a wait.
        var until = world.Now() + Ways.WaitOf(request);
        bool IsOver(ItemInfo item) => item.limitTime > 0 && item.limitTime <= until;
        _spokenOf.UnionWith(world.Possessions().Select(owned => owned.Item).OfType<ItemInfo>().Where(IsOver)
            .Select(item => Holdings.Things + item.itemId));
        _spokenOf.UnionWith(world.Friends.Posts.Values.SelectMany(post => post.News).Where(news => news.thingDate <= until)
            .SelectMany(news => new[] { Holdings.Things + news.thingId, Holdings.Pets + news.thingId }));

        // While time goes by people buy, eat and drink, and letters run out.
        foreach (var good in world.Market.Goods.Where(_ => Ways.WaitOf(request) > 0))
            _spokenOf.Add(good.Pet == null ? Holdings.Things + good.Item!.itemId : Holdings.Pets + good.Pet.petId);
        // People of the town take out what they are sent.
        foreach (var (_, letter) in world.Letters.Unopened.Where(sent => Ways.WaitOf(request) > 0 && world.Friends.IsScripted(sent.Reader)))
            _spokenOf.UnionWith([.. letter.Items.Values.Select(item => Holdings.Things + item.itemId),
                .. letter.Pets.Values.Select(pet => Holdings.Pets + pet.petId)]);
        foreach (var owner in company)
        {
            if (Ways.WaitOf(request) > 0)
                _spokenOf.UnionWith(owner.Items.Values.Where(item => world.Tables.GetItemByID(item.itemId)?.skillBattleId > 0)
                    .Select(item => Holdings.Things + item.itemId));
            foreach (var gift in owner.Mails.Where(mail => mail.emailExpire <= until).SelectMany(mail => mail.emailAttach.OrEmpty()))
                _spokenOf.UnionWith([Holdings.Things + gift.itemId, Holdings.Pets + gift.petId]);
            // Left out are things about to run out, and the player's own that the request names by
            // index or treasure number: naming a locked thing counts as meaning it.
            _lockedItems.AddRange(owner.Items.Values.Where(item => item.itemLock && !IsOver(item)
                && !(owner == player && (_named.Contains(item.itemIndex) || _named.Contains(item.digTreasure))))
                .Select(item => (owner, item, item.overlay)));
            _lockedPets.AddRange(owner.Pets.Values.Where(pet => pet.petLock != 0).Select(pet => (owner, pet)));
        }

        object? RowOf(long item) => world.Tables.GetItemByID(item);
    }

    /// <summary>Afterwards, with what has become less.</summary>
    public IEnumerable<string> Miss(IEnumerable<long> less)
    {
        // Kinds between Things and Skills are things and pets; money and skills aren't reported.
        // The results are made while they are read, so read them before the next Look empties the
        // lists.
        foreach (var kind in less.Where(kind => kind is > Holdings.Things and < Holdings.Skills && !_spokenOf.Contains(kind)))
            yield return $"gone: {NameOf(kind)}";
        foreach (var (owner, item, number) in _lockedItems)
        {
            // The lock is read again, so a thing that has been unlocked since isn't reported. Less
            // of it counts as gone: 5 locked before and 3 now is told.
            if (item.itemLock && (item.overlay < number || !StillHas(owner, item)))
                yield return $"locked thing gone: {NameOf(Holdings.Things + item.itemId)}";
        }

        foreach (var (owner, pet) in _lockedPets)
        {
            if (pet.petLock != 0 && !StillHas(owner, pet))
                yield return $"locked pet gone: {NameOf(Holdings.Pets + pet.petId)}";
        }
    }

    /// <summary>Whether a role has less money, and nothing else has changed about it.</summary>
    public bool HasPaidForNothing(Player player) => StateOf(player) == _state;

    /// <summary>Pets that have forgotten what they were.</summary>
    public IEnumerable<string> Worse(Player player) =>
        from was in _pets
        where player.Pets.ContainsValue(was.Pet)
            && (was.Pet.level < was.Level || was.Pet.petStar < was.Stars || was.Pet.skills.OrEmpty().Count < was.Skills)
        select $"a pet of level {was.Level} with {was.Stars} stars and {was.Skills} skills "
            + $"has level {was.Pet.level}, {was.Pet.petStar} stars and {was.Pet.skills.OrEmpty().Count} skills";

    /// <summary>
    /// Five kinds of money are set to 0 in a decoded copy, so the role itself stays as it is and
    /// paying alone leaves the text the same. Whether money went is for the caller to check.
    /// </summary>
    private string StateOf(Player player)
    {
        var role = new RoleAttr(player.Role.encode()) { denar = 0, gold = 0, stone = 0, lockDenar = 0, cashPoint = 0 };
        // Pets and things go in whole, while tasks and tickets are counted. Without an account the
        // first sum is null and leaves an empty part.
        return string.Join('|',
            player.Pets.Values.Select(pet => pet.encode()).Concat(player.Items.Values.Select(item => item.encode())).Prepend(role.encode())
                .Select(Convert.ToHexString))
            + string.Join('|', player.Had.Count + world.Accounts.Of(player)?.Had.Count, player.PointPlans.Sum(), player.ElementPlans.Sum(),
                player.Tasks.Count, player.DayTasks.Count, player.Tickets.Count, world.Families.Of(player)?.Declaration);
    }

    private bool StillHas(Player owner, ItemInfo item) =>
        new[] { owner.Items, owner.Depot.Items, world.Depots.Of(owner, isPublic: true).Items }.Any(items => items.ContainsValue(item));

    private bool StillHas(Player owner, PetInfo pet) =>
        new[] { owner.Pets, owner.Depot.Pets, world.Depots.Of(owner, isPublic: true).Pets }.Any(pets => pets.ContainsValue(pet));

    /// <summary>Things and pets that their owner can't reach, and pets that can't be so. Each is told once.</summary>
    public IEnumerable<string> Search(Player player) => FaultsOf(player).Where(fault => _hidden.Add($"{player.Role.rid} {fault}"));

    private IEnumerable<string> FaultsOf(Player player)
    {
        var bag = player.Items.Values.Where(item => item.itemStorge == (long)ItemStorge.BAG).ToList();
        // Places run from 1 to bagNum, and no two things may share one: two at place 4 leave fewer
        // distinct places than things.
        if (bag.Exists(item => item.itemPos < 1 || item.itemPos > player.Role.bagNum)
            || bag.DistinctBy(item => item.itemPos).Count() < bag.Count)
            yield return "a thing has no place in the bag";
        if (player.Pets.Keys.Any(place => place is < 1 or > Pets.Most))
            yield return "a pet has no place";
        if (player.SavedItems.Count > PlacesOfWarehouse || player.SavedPets.Count > PetsOfWarehouse)
            yield return "the trade warehouse holds more than it shows";
        foreach (var isPublic in new[] { false, true })
        {
            // A place tells its page through PageOf, and a page beyond those that PagesOf allows
            // is out of reach.
            var depot = world.Depots.Of(player, isPublic);
            if (depot.Items.Keys.Any(place => Depot.PageOf(place) > Depots.PagesOf(player, isPublic, ofPets: false))
                || depot.Pets.Keys.Any(place => Depot.PageOf(place) > Depots.PagesOf(player, isPublic, ofPets: true)))
                yield return "a depot holds more than its pages";
        }

        foreach (var pet in player.Pets.Values.Where(pet =>
            Math.Min(Math.Min(pet.hpMax, pet.physicalAttack), Math.Min(pet.physicalDefense, pet.agile)) < 1))
            yield return $"{NameOf(Holdings.Pets + pet.petId)} of level {pet.level} has no strength left";
        var uid = world.Friends.UidOf(player);
        var post = world.Friends.PostOf(uid);
        // Keys are split at the dash and compared part by part, so uid 12 doesn't match a letter
        // of uid 123.
        foreach (var letter in world.Letters.All.Where(pair => pair.Key.Split('-').Contains($"{uid}")).SelectMany(pair => pair.Value))
        {
            // Letters without contents, and those the player sent himself, aren't reported even
            // when the sender is no friend.
            if (letter.Items.Count + letter.Pets.Count > 0 && letter.Text.senderRid != uid && !post.Friends.Contains(letter.Text.senderRid))
                yield return "a parcel can't be reached";
        }
    }

    /// <summary>
    /// A kind of 0 stands for a row without a thing or pet of its own; then just the numbers in the
    /// row count.
    /// </summary>
    private void Mention(long kind, object? row)
    {
        if (kind > 0)
            _spokenOf.Add(kind);
        if (row == null)
            return;
        var id = Convert.ToInt64(row.GetType().GetField("ID")!.GetValue(row));
        if (!_mentions.TryGetValue((row.GetType(), id), out var numbers))
            _mentions[(row.GetType(), id)] = numbers = [.. NumbersOf(row, "").Select(one => one.Number).Distinct()];
        // A bare number may mean a thing or a pet, so both are excused: 1546 gives Things + 1546
        // and Pets + 1546.
        foreach (var number in numbers)
        {
            _spokenOf.Add(Holdings.Things + number);
            _spokenOf.Add(Holdings.Pets + number);
        }
    }

    /// <summary>All numbers in a record, also those in its lists and texts.</summary>
    private static IEnumerable<(string Name, long Number)> NumbersOf(object? value, string name) => value switch
    {
        null => [],
        int or long => [(name, Convert.ToInt64(value))],
        string text => text.Split(',', '-', 'x').Where(part => long.TryParse(part, out _)).Select(part => (name, long.Parse(part))),
        IDictionary map => map.Values.Cast<object>().SelectMany(one => NumbersOf(one, name)),
        IEnumerable list => list.Cast<object>().SelectMany(one => NumbersOf(one, name)),
        SprotoTypeBase record => record.GetType().GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(field => field.CanWrite).SelectMany(field => NumbersOf(field.GetValue(record), field.Name)),
        _ when value.GetType().IsClass => value.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public)
            .SelectMany(field => NumbersOf(field.GetValue(value), field.Name)),
        _ => [],
    };

    /// <summary>
    /// The first arm that fits wins, so the offsets must rise from Things through Pets to Skills. A
    /// thing or pet without a name in the tables is shown by its id.
    /// </summary>
    public string NameOf(long kind) => kind switch
    {
        > Holdings.Skills => $"skill {kind - Holdings.Skills}",
        > Holdings.Pets => world.Tables.GetMonsterByID(kind - Holdings.Pets)?.nameTn ?? $"pet {kind - Holdings.Pets}",
        > Holdings.Things => world.Tables.GetItemByID(kind - Holdings.Things)?.nameTn ?? $"thing {kind - Holdings.Things}",
        _ => $"money {kind}",
    };
}
