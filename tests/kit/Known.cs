/*
 * Finds changes that the server made to a player without telling the client. It copies the role,
 * pets and items at construction, Hear applies messages to the copies, and Missed compares them
 * with the server's present state and names the fields that differ. It must be made before the
 * change under test and be given the messages sent since then, or changes that were told are
 * reported as missed.
 */
using System.Reflection;
using Server;

namespace Tests;

/// <summary>What the client of a role knows of it, its pets and its things: how they were, and what it has heard since.</summary>
internal sealed class Known(Player player)
{
    /// <summary>Clients show nothing of these, or learn them by themselves.</summary>
    private static readonly HashSet<string> _unseen =
    [
        nameof(RoleAttr.isWarp), nameof(RoleAttr.nowPos), nameof(RoleAttr.targetPos), nameof(RoleAttr.dir), nameof(RoleAttr.isAfk),
        nameof(RoleAttr.pointSave), nameof(RoleAttr.attributePlanList), nameof(RoleAttr.petAutoCmdArgEx),
        nameof(RoleAttr.everyDayRecharge), nameof(RoleAttr.everyDayRechargeTime), nameof(RoleAttr.everyDayRechargeList),
        nameof(PetInfo.levelUpLimit),
    ];

    /// <summary>
    /// Copied by encoding and decoding, so that later changes to the player's own objects do not
    /// reach what is known.
    /// </summary>
    private readonly RoleAttr _role = Copy(player.Role);
    private readonly Dictionary<long, PetInfo> _pets = player.Pets.ToDictionary(pet => pet.Key, pet => Copy(pet.Value));
    private readonly Dictionary<long, ItemInfo> _items = player.Items.ToDictionary(item => item.Key, item => Copy(item.Value));

    public void Hear(SprotoTypeBase message)
    {
        switch (message)
        {
            case Role_RoleInfo.request { roleAttr: { } role } when role.rid == player.Role.rid:
                Merge(_role, role);
                break;
            case Pet_PetInfo.request { petInfo: { } pets }:
                foreach (var (place, pet) in pets)
                    Note(_pets, place, pet, isGone: pet.petId == Strays.Gone);
                break;
            // HasOverlay tells a 0 that was sent from an overlay left out of a partial message,
            // which must not remove the item.
            case Item_ItemInfo.request { itemInfo: { } items }:
                foreach (var (place, item) in items)
                    Note(_items, place, item, isGone: item is { HasOverlay: true, overlay: 0 });
                break;
        }
    }

    /// <summary>What is otherwise now, and nobody has said so.</summary>
    public IEnumerable<string> Missed() =>
        [.. Missed(_role, player.Role), .. Missed(_pets, player.Pets), .. Missed(_items, player.Items)];

    private static IEnumerable<string> Missed<T>(Dictionary<long, T> known, Dictionary<long, T> real) where T : SprotoTypeBase, new() =>
        known.Keys.Union(real.Keys).SelectMany(place => Missed(known.GetValueOrDefault(place), real.GetValueOrDefault(place)));

    /// <summary>
    /// A place that only one side has is reported as a whole, without a look at its fields.
    /// </summary>
    private static IEnumerable<string> Missed<T>(T? known, T? real) where T : SprotoTypeBase, new() =>
        known == null || real == null ? [$"{typeof(T).Name} {(known == null ? "has come" : "has gone")}"]
        : typeof(T).GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(field => field.CanWrite && !_unseen.Contains(field.Name)
                && !Alone<T>(field, known).AsSpan().SequenceEqual(Alone<T>(field, real)))
            .Select(field => $"{typeof(T).Name}.{field.Name}");

    /// <summary>Whoever has none of something may have said so or not.</summary>
    private static byte[] Alone<T>(PropertyInfo field, T of) where T : SprotoTypeBase, new()
    {
        // Puts the one field into an otherwise empty message, so that nested values are compared
        // by content, as bytes. Null, 0, false, "" and empty collections stay unset: a known null
        // equals a real 0, but against a real 5 it is missed.
        var (one, value) = (new T(), field.GetValue(of));
        if (value is not (null or 0L or false or "" or ICollection { Count: 0 }))
            field.SetValue(one, value);
        return one.encode();
    }

    /// <summary>
    /// A place heard of for the first time starts from an empty object, so fields that the message
    /// leaves out are reported if the real one has them.
    /// </summary>
    private static void Note<T>(Dictionary<long, T> known, long place, T told, bool isGone) where T : SprotoTypeBase, new()
    {
        if (isGone)
            known.Remove(place);
        else
            Merge(known.TryGetValue(place, out var held) ? held : known[place] = new(), told);
    }

    private static void Merge<T>(T into, T told) where T : SprotoTypeBase
    {
        into.Take(told);
        Emptied.Clear(into);
    }

    private static T Copy<T>(T of) where T : SprotoTypeBase, new()
    {
        var copy = new T();
        copy.decode(of.encode());
        return copy;
    }
}
