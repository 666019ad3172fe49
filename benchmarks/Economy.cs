using System.Collections;
using System.Reflection;
using System.Runtime.InteropServices;
using Client;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>
/// A million requests of all kinds, filled with whatever a forger may think of, while the clock stands still. What roles own may grow
/// only at a price, or by gifts that everybody gets a few times at most.
/// </summary>
public sealed class Economy : IBenchmark
{
    private const int Roles = 12, Requests = 1_000_000, BetweenCares = 1000;
    private const long Thing = 1_000_000, Beast = 1_000_000_000;

    private readonly Random _dice = new(7);
    private readonly List<Player> _players = [];
    private readonly World _world;
    private readonly long[] _numbers;

    public Economy()
    {
        var town = TownStage.Ship();
        var (tables, now) = (Common.m_Configs!, DateTimeOffset.UtcNow.ToUnixTimeSeconds());
        _world = new() { Tables = tables, MapFile = map => map == World.StartMap ? town : null, Wild = { IsOn = false }, Now = () => now };
        _numbers = [.. tables.Item.Select(row => row.ID).Concat(tables.ExchangeItem.Select(row => row.ID)).Concat(tables.Npc.Select(row => row.ID)).Concat(tables.Monster.Select(row => row.ID)).Concat(tables.Skill.Select(row => row.ID)).Concat(tables.Task.Select(row => row.ID)).Select(id => (long)id)];
    }

    public IEnumerable<Figure> Measure()
    {
        for (var i = 0; i < Roles; i++)
            Settle($"旅人{i}");
        var kinds = typeof(Protocol).Assembly.GetTypes().Where(type => type.Name == "request" && _world.Knows(type) && !Refusals.Know(type)).ToList();
        var gifts = new Dictionary<(Type, long), int>();
        var (escapes, errors, before) = (0, Console.Error, Owned());
        Console.SetError(TextWriter.Null);                                 // numbers out of bounds are told there, one by one
        for (var n = 0; n < Requests; n++)
        {
            var (kind, player) = (Any(kinds), Any(_players));
            try
            {
                _world.Receive(player, Make(kind, player, 0), n);
            }
            catch (Exception e)
            {
                escapes++;
                errors.WriteLine($"{kind}: {e}");
            }

            var after = Owned();
            if (after.Any(thing => thing.Value > before.GetValueOrDefault(thing.Key)) && before.All(thing => after.GetValueOrDefault(thing.Key) >= thing.Value))
                CollectionsMarshal.GetValueRefOrAddDefault(gifts, (kind, player.Role.rid), out _)++;
            before = after;
            if (n % BetweenCares == 0)
            {
                _players.ForEach(Care);
                before = Owned();
            }
        }

        Console.SetError(errors);
        var most = gifts.MaxBy(gift => gift.Value);
        yield return new($"{Requests} forged requests of {kinds.Count} kinds, not answered", escapes, 0, "");
        yield return new($"the same, gifts for one role by one kind ({most.Key.Item1.DeclaringType!.Name})", most.Value, 3, "");
    }

    private void Settle(string name)
    {
        var player = _world.Create(new() { name = name, imageId = 100000, headId = 1 });
        _world.Accounts.Add(new() { Name = name, Roles = [player.Role.rid] });
        player.Wire = (_, _) => { };
        var role = player.Role;
        (role.level, role.denar, role.gold, role.stone, role.lockDenar) = (60, 100_000, 100_000, 100_000, 100_000);
        for (var i = 0; i < 30; i++)
            _world.Bag.Give(player, Any(_world.Tables!.Item).ID, 5);
        _players.Add(player);
        Care(player);
    }

    /// <summary>Nobody stays without a pet, or out of the game.</summary>
    private void Care(Player player)
    {
        (player.Online, player.Role.hp) = (true, 500);
        for (var i = 0; i < 8 && player.Pets.Count < 4; i++)
            _world.Pets.Give(player, Any(_world.Tables!.Monster), 10);
    }

    private Dictionary<long, long> Owned()
    {
        var sums = new Dictionary<long, long>();
        foreach (var player in _players)
        {
            var role = player.Role;
            Add((long)ECurrecyType.Diamond, role.denar);
            Add((long)ECurrecyType.OnLine, role.gold);
            Add((long)ECurrecyType.Stone, role.stone);
            Add((long)ECurrecyType.Medal, role.lockDenar);
            Count(player.Items.Values, player.Pets.Values);
            Count(player.Depot.Items.Values, player.Depot.Pets.Values);
            Count([], player.SetFree);
        }

        foreach (var account in _world.Accounts.All)
            Count(account.Depot.Items.Values, account.Depot.Pets.Values);
        return sums;

        void Add(long kind, long number) => CollectionsMarshal.GetValueRefOrAddDefault(sums, kind, out _) += number;

        void Count(IEnumerable<ItemInfo> items, IEnumerable<PetInfo> pets)
        {
            foreach (var item in items)
            {
                Add(item.checktValue > 0 ? item.checktType : Thing + item.itemId, Math.Max(item.checktValue, item.overlay));
                foreach (var gem in item.inslaySave.OrEmpty())
                    Add(Thing + gem.itemId, 1);
            }

            foreach (var pet in pets)
                Add(Beast + pet.petId, 1);
        }
    }

    private SprotoTypeBase Make(Type kind, Player player, int depth)
    {
        var made = (SprotoTypeBase)Activator.CreateInstance(kind)!;
        foreach (var field in kind.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly).Where(field => field.CanWrite && _dice.Next(12) > 0))
            field.SetValue(made, Value(field.PropertyType, field.Name, player, depth));
        return made;
    }

    private object? Value(Type type, string name, Player player, int depth)
    {
        if (type == typeof(long))
            return Number(name, player);
        if (type == typeof(bool))
            return _dice.Next(2) == 0;
        if (type == typeof(string))
            return _dice.Next(2) == 0 ? $"{Number(name, player)}" : Any(_players).Role.name;
        if (type.IsAssignableTo(typeof(SprotoTypeBase)))
            return depth > 3 ? null : Make(type, player, depth + 1);
        if (!type.IsGenericType || type.GetGenericTypeDefinition() != typeof(List<>))
            return null;
        var list = (IList)Activator.CreateInstance(type)!;
        for (var i = _dice.Next(4); i > 0; i--)
        {
            if (Value(type.GenericTypeArguments[0], name, player, depth + 1) is { } entry)
                list.Add(entry);
        }

        return list;
    }

    /// <summary>Mostly of something that there is, so that requests get past the first question.</summary>
    private long Number(string name, Player player)
    {
        var owner = _dice.Next(8) == 0 ? Any(_players) : player;
        bool Speaks(string of) => name.Contains(of, StringComparison.OrdinalIgnoreCase);
        return _dice.Next(10) switch
        {
            0 => Any<long>([-_dice.Next(1, 100), int.MaxValue - _dice.Next(3), -int.MaxValue]),
            1 => Any(_numbers),
            2 => _dice.Next(1000),
            < 7 when Speaks("rid") => Any(_players).Role.rid,
            < 7 when Speaks("pet") && owner.Pets.Count > 0 => Any([.. owner.Pets.Keys]),
            < 7 when Speaks("index") && owner.Items.Count > 0 => Any([.. owner.Items.Keys]),
            < 9 when name.EndsWith("id", StringComparison.OrdinalIgnoreCase) => Any(_numbers),
            _ => _dice.Next(12),
        };
    }

    private T Any<T>(IReadOnlyList<T> all) => all[_dice.Next(all.Count)];
}
