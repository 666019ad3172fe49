using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json;

namespace Server;

/// <summary>A field of a player or of a topic that outlasts the server, under its own name or another
/// one. Records, numbers, texts, lists and dictionaries can be kept.</summary>
[AttributeUsage(AttributeTargets.Field)]
internal sealed class KeptAttribute(string? name = null) : Attribute
{
    public string NameOf(FieldInfo field) => name ?? field.Name;
}

/// <summary>Where a kept value belongs: an account by its name, a field of a role, or one of a topic.</summary>
internal readonly record struct Place(string Kind, long Role, string Name)
{
    public const string Account = "account", OfRole = "role", OfWorld = "world";
}

public sealed partial class World
{
    /// <summary>The field that holds the record of a role itself.</summary>
    private const string Itself = "role";

    private static readonly ConcurrentDictionary<Type, (string Name, FieldInfo Field)[]> _kept = [];

    /// <summary>Accounts, roles and whatever else is marked as kept, all of the same
    /// moment. Nobody changes these values any more.</summary>
    internal void Copy(List<(Place Place, object Value)> into)
    {
        into.Clear();
        lock (this)
        {
            foreach (var account in Accounts.All)
                into.Add((new(Place.Account, 0, account.Name), Copies.Of(account)));
            foreach (var player in Players.Values)
            {
                into.Add((new(Place.OfRole, player.Role.rid, Itself), Copies.Of(player.Role)));
                Copy(player, Place.OfRole, player.Role.rid, into);
            }

            foreach (var topic in _topics)
                Copy(topic, Place.OfWorld, 0, into);
        }
    }

    /// <summary>The same as one text.</summary>
    public string Write()
    {
        var kept = new List<(Place Place, object Value)>();
        Copy(kept);
        var kinds = kept.ToLookup(value => value.Place.Kind);
        return SprotoJson.Write(new Dictionary<string, object>
        {
            ["accounts"] = kinds[Place.Account].Select(value => value.Value),
            ["roles"] = kinds[Place.OfRole].GroupBy(value => value.Place.Role)
                .Select(role => role.ToDictionary(value => value.Place.Name, value => value.Value)),
            ["world"] = kinds[Place.OfWorld].ToDictionary(value => value.Place.Name, value => value.Value),
        });
    }

    /// <summary>Takes the place of all accounts and roles that there are.</summary>
    public void Read(string text)
    {
        var kept = SprotoJson.Read<Dictionary<string, JsonElement>>(text);
        Read(
        [
            .. kept["accounts"].EnumerateArray().Select((account, i) => (new Place(Place.Account, i, ""), account.GetRawText())),
            .. kept["roles"].EnumerateArray().SelectMany((role, i) => TextsOf(role, Place.OfRole, i)),
            .. TextsOf(kept["world"], Place.OfWorld, 0),
        ]);

        static IEnumerable<(Place, string)> TextsOf(JsonElement owner, string kind, long number) =>
            owner.EnumerateObject().Select(value => (new Place(kind, number, value.Name), value.Value.GetRawText()))
                .DefaultIfEmpty((new(kind, number, ""), ""));
    }

    internal void Read(List<(Place Place, string Text)> kept)
    {
        var kinds = kept.ToLookup(value => value.Place.Kind);
        var accounts = kinds[Place.Account].Select(value => SprotoJson.Read<Account>(value.Text))
            .Where(account => !string.IsNullOrEmpty(account.Name)).OrderBy(account => account.Uid).ToList();
        var (players, older) = (new List<Player>(), new List<Player>());
        foreach (var values in kinds[Place.OfRole].GroupBy(value => value.Place.Role, value => (value.Place.Name, value.Text)))
        {
            var texts = values.ToDictionary();
            var player = new Player(this, SprotoJson.Read<RoleAttr>(texts[Itself]));
            ValuesFor(player, texts).ForEach(value => value.Field.SetValue(player, value.Value));
            players.Add(player);
            if (!texts.ContainsKey(nameof(Player.Had)))
                older.Add(player);
        }

        var ofWorld = kinds[Place.OfWorld].ToDictionary(value => value.Place.Name, value => value.Text);
        var topics = _topics.SelectMany(topic => ValuesFor(topic, ofWorld).Select(value => (Topic: topic, value.Field, value.Value)))
            .ToList();

        lock (this)
        {
            topics.ForEach(value => value.Field.SetValue(value.Topic, value.Value));
            Players.Clear();
            foreach (var player in players)
                Players[player.Role.rid] = player;
            accounts.ForEach(account => account.Roles.RemoveAll(rid => !Players.ContainsKey(rid)));
            Accounts.Replace(accounts);
            accounts.ForEach(Ledger.TakeOver);
            older.ForEach(Ledger.TakeOver);
            foreach (var pet in Possessions().Select(owned => owned.Pet).Concat(Rankings.Entered).OfType<PetInfo>())
            {
                PetCare.TakeLookOff(pet);
                if (Tables.GetMonsterByID(pet.petId) is not { } kind)
                    continue;
                // Kinds may have got other pictures, and up to 2026 pets bore their name in one script.
                pet.imageId = kind.imageId;
                if (pet.name == kind.nameTn)
                    pet.name = kind.Name;
            }

            foreach (var player in players)
            {
                var role = player.Role;
                if (role.status == (long)RoleStatus.BATTLE && !player.IsAlone)
                    player.TellLater(Topic.Tell(TextId.BattleCutShort));
                role.status = (long)RoleStatus.NORMAL;
                role.isAfk = false;
                // Who comes back, perhaps days later, looks round first.
                role.autoEncountFlag &= Away.IsShortGap;
                // The map may have changed since.
                if (role.nowPos == null || Tables.IsRead && GroundOf(role.map)?.IsOpen(role.nowPos.x, role.nowPos.y) != true)
                    (role.map, role.nowPos) = (StartMap, Cell(StartX, StartY));
                role.targetPos = role.nowPos;
            }

            Teams.Restore();
            Away.Restore();
        }
    }

    private static (string Name, FieldInfo Field)[] FieldsOf(object owner) => _kept.GetOrAdd(owner.GetType(), type =>
    [
        .. from field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
           let kept = field.GetCustomAttribute<KeptAttribute>()
           where kept != null
           select (kept.NameOf(field), field),
    ]);

    private static void Copy(object owner, string kind, long role, List<(Place, object)> into)
    {
        foreach (var (name, field) in FieldsOf(owner))
        {
            if (field.GetValue(owner) is { } value)
                into.Add((new(kind, role, name), Copies.Of(value)));
        }
    }

    private static List<(FieldInfo Field, object Value)> ValuesFor(object owner, Dictionary<string, string> texts) =>
    [
        .. from kept in FieldsOf(owner)
           let text = texts.GetValueOrDefault(kept.Name, "null")
           where text != "null"
           select (kept.Field, SprotoJson.Read(text, kept.Field.FieldType)),
    ];
}
