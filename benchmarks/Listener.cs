/*
 * Keeps a second picture of a role's things, pets and attributes, built from the packets on the
 * player's Wire alone, and holds it against what the server has. Ask comes before each request: it
 * resets what is known of the last one and gives the session number under which the answer can be
 * decoded. Hear then merges whatever arrives. Differences lists what doesn't match and corrects
 * the picture, so that one omission isn't reported again after every later request.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>What the client of a role believes that it owns, from all that it was told.</summary>
internal sealed class Listener
{
    /// <summary>
    /// The isOK property of each answer type, looked up once. Null stands for a type without one,
    /// whose answers never count as refused.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, PropertyInfo?> _verdicts = [];

    private readonly Player _player;
    private readonly RpcEnd _line = new();
    private readonly RoleAttr _role = new();
    private long _asked;
    private readonly Dictionary<long, ItemInfo> _items = [];
    private readonly Dictionary<long, PetInfo> _pets = [];

    /// <summary>
    /// Takes over the player's Wire. What was sent before isn't in the picture and shows up in the
    /// first Differences.
    /// </summary>
    public Listener(Player player) => (_player, player.Wire) = (player, (packet, _) => Hear(packet));

    /// <summary>Changes with everything that is heard.</summary>
    public int Heard { get; private set; }

    /// <summary>Whether the last request was refused, and nothing else told.</summary>
    public bool IsLeftInTheDark => _isRefused && !_isTold;
    private bool _isRefused, _isTold;

    /// <summary>Answers can only be read by whoever knows what was asked.</summary>
    public long Ask(SprotoTypeBase request)
    {
        Heard = 0;
        _isRefused = false;
        _isTold = false;
        // The encoded bytes aren't needed. Encoding is done so that _line knows the session and
        // can decode its answer later.
        _line.Encode(request, ++_asked);
        return _asked;
    }

    private void Hear(byte[]? packet)
    {
        if (packet == null)
            return;
        // Depends on the lengths and their order: packets of 10 and 20 bytes give 31 * 10 + 20 =
        // 330, the other way round 630.
        Heard = 31 * Heard + packet.Length;
        // A packet is an envelope: each entry of its content is an encoded message of its own,
        // decoded by the same _line.
        foreach (var entry in ((GateMessage.request)_line.Decode(packet).Message!).content!)
        {
            var message = _line.Decode(entry.networkMessage).Message;
            if (message?.IsAnswer == true)
                _isRefused = _verdicts.GetOrAdd(message.GetType(), answer => answer.GetProperty("isOK"))?.GetValue(message) is false;
            else
                _isTold = true;
            switch (message)
            {
                case Item_ItemInfo.request told:
                    // A record may carry only some fields. An overlay of 0 means gone only if it
                    // was really sent; when it is missing, the record is merged.
                    Take(told.itemInfo, _items, item => item.HasOverlay && item.overlay == 0, (held, item) => held.MergeFrom(item));
                    break;
                case Pet_PetInfo.request told:
                    Take(told.petInfo, _pets, pet => pet.petId == -1, (held, pet) => held.MergeFrom(pet));
                    break;
                // Attributes of other roles come over the same line and must not get into this
                // picture.
                case Role_RoleInfo.request { roleAttr: { } told } when told.rid == _player.Role.rid:
                    _role.MergeFrom(told);
                    break;
            }
        }
    }

    private static void Take<T>(Dictionary<long, T>? told, Dictionary<long, T> known, Func<T, bool> isGone, Action<T, T> merge)
        where T : SprotoTypeBase
    {
        foreach (var (index, record) in told ?? [])
        {
            if (isGone(record))
                known.Remove(index);
            else if (known.TryGetValue(index, out var held))
                merge(held, record);
            else
                known[index] = record;
            // Runs after a merge as well as after a new entry; an index just removed isn't found
            // here.
            if (known.TryGetValue(index, out var now))
                Emptied.Clear(now);
        }
    }

    /// <summary>What the server holds otherwise. From here on the client knows it.</summary>
    public IEnumerable<string> Differences()
    {
        foreach (var name in new[]
        {
            "denar", "gold", "stone", "lockDenar", "cashPoint", "bagNum", "itemDepotPlace", "petDepotPlace", "pItemDepotPlace",
            "pPetDepotPlace", "level", "trans",
        })
        {
            var field = typeof(RoleAttr).GetProperty(name)!;
            if (Equals(field.GetValue(_role), field.GetValue(_player.Role)))
                continue;
            yield return $"the client doesn't know the role's {name}";
            // Runs only when the caller asks for the next difference. Whoever stops enumerating
            // early gets this one again next time.
            field.SetValue(_role, field.GetValue(_player.Role));
        }

        // The copies go through encode, so the picture never shares an object with the server and
        // can't change along with it.
        foreach (var difference in Compare(_items, _player.Items, item => new ItemInfo(item.encode()), "thing")
            .Concat(Compare(_pets, _player.Pets, pet => new PetInfo(pet.encode()), "pet")))
            yield return difference;
    }

    private static List<string> Compare<T>(Dictionary<long, T> known, Dictionary<long, T> held, Func<T, T> copy, string what)
        where T : SprotoTypeBase
    {
        var found = new List<string>();
        // The list is needed because known is changed inside the loop.
        foreach (var index in known.Keys.Except(held.Keys).ToList())
        {
            found.Add($"the client has a {what} that is gone");
            known.Remove(index);
        }

        foreach (var (index, record) in held)
        {
            // Equal bytes settle most records cheaply. If the bytes differ but no field does, as
            // with null against 0, nothing is reported, yet the record is still replaced.
            if (!known.TryGetValue(index, out var mine))
                found.Add($"the client doesn't know a {what}");
            else if (mine.encode().AsSpan().SequenceEqual(record.encode()))
                continue;
            else if (Fields(mine, Read(record)) is { Count: > 0 } fields)
                found.Add($"the client has another {string.Join(", ", fields)} of a {what}");
            known[index] = Read(record);
        }

        return found;

        T Read(T record)
        {
            var heard = copy(record);
            Emptied.Clear(heard);
            return heard;
        }
    }

    /// <summary>Nothing and zero are the same to whoever reads a record. How fit somebody is shows in battles, which tell it.</summary>
    private static List<string> Fields(object mine, object other) =>
    [
        .. mine.GetType().GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(field => field.CanWrite && field.Name is not ("hp" or "mp" or "battleHp")
                && Text(field.GetValue(mine)) != Text(field.GetValue(other)))
            .Select(field => field.Name),
    ];

    /// <summary>
    /// Null, 0, false, an empty text and an empty collection all become "", so a field never sent
    /// equals one sent as zero. Anything else is compared by its JSON, which also covers nested
    /// records.
    /// </summary>
    private static string Text(object? value) => value switch
    {
        null or 0L or false or "" or ICollection { Count: 0 } => "",
        _ => SprotoJson.Write(value),
    };
}
