using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json;

namespace Server;

/// <summary>A field of a player or of a topic that outlasts the server, under its own name or another
/// one. Records, numbers, texts, lists and dictionaries can be kept.</summary>
[AttributeUsage(AttributeTargets.Field)]
internal sealed class KeptAttribute(string? name = null) : Attribute
{
    /// <summary>Each entry of a dictionary of lists lies by itself: all together would grow without end.</summary>
    public bool ByEntry { get; set; }

    /// <summary>A number that was given last. Should it be lost, the next ones must still be new.</summary>
    public bool IsLast { get; set; }

    public string NameOf(FieldInfo field) => name ?? field.Name;
}

/// <summary>Where a kept value belongs: an account by its name, a field of a role, or one of a topic.</summary>
internal readonly record struct Place(string Kind, long Role, string Name)
{
    public const string Account = "account", OfRole = "role", OfWorld = "world";

    /// <summary>For the log, which players send along with their questions: whoever knows a guest's account can play it.</summary>
    public override string ToString() => Kind == Account ? "an account" : $"{Name} of {Kind} {Role}";
}

public sealed partial class World
{
    /// <summary>The field that holds the record of a role itself.</summary>
    private const string Itself = "role";

    /// <summary>What each role knows of its account. Whoever logs in with it finds his roles even if the account itself is lost.</summary>
    private const string Owner = "owner";

    /// <summary>Between the name of a field and that of its entry.</summary>
    private const char OfEntry = '/';

    private static readonly ConcurrentDictionary<Type, (string Name, KeptAttribute How, FieldInfo Field)[]> _kept = [];

    /// <summary>Accounts, roles and whatever else is marked as kept, all of the same
    /// moment. Nobody changes these values any more.</summary>
    internal void Copy(List<(Place Place, object Value)> into)
    {
        into.Clear();
        lock (this)
        {
            foreach (var account in Accounts.All)
            {
                into.Add((new(Place.Account, 0, account.Name), CopyOf(account)));
                var owner = account.AsOwner();
                into.AddRange(account.Roles.Select(rid => (new Place(Place.OfRole, rid, Owner), (object)owner)));
            }

            foreach (var player in Players.Values)
            {
                into.Add((new(Place.OfRole, player.Role.rid, Itself), CopyOf(player.Role)));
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
            ["world"] = kinds[Place.OfWorld].GroupBy(value => value.Place.Name.Split(OfEntry)[0]).ToDictionary(field => field.Key,
                field => field.First().Place.Name == field.Key ? field.First().Value
                    : field.ToDictionary(entry => entry.Place.Name[(field.Key.Length + 1)..], entry => entry.Value)),
        });
    }

    /// <summary>Takes the place of all accounts and roles that there are. What can't be read is left out, and told of.</summary>
    public void Read(string text, Action<string>? lost = null)
    {
        lost ??= LeftOut;
        var kept = (Dictionary<string, JsonElement>?)Remains.Read(text, typeof(Dictionary<string, JsonElement>), lost) ?? [];
        Read(
        [
            .. PartsOf("accounts").Select((account, i) => (new Place(Place.Account, i, ""), account.GetRawText())),
            // Their own numbers stand inside.
            .. PartsOf("roles").SelectMany((role, i) => TextsOf(role, Place.OfRole, -1 - i)),
            .. kept.TryGetValue("world", out var world) ? TextsOf(world, Place.OfWorld, 0) : [],
        ], lost);

        IEnumerable<JsonElement> PartsOf(string kind)
        {
            if (kept.TryGetValue(kind, out var parts) && parts.ValueKind == JsonValueKind.Array)
                return parts.EnumerateArray();
            lost(kind);
            return [];
        }

        static IEnumerable<(Place, string)> TextsOf(JsonElement owner, string kind, long number) =>
            (owner.ValueKind == JsonValueKind.Object ? owner.EnumerateObject() : [])
                .Select(value => (new Place(kind, number, value.Name), value.Value.GetRawText()))
                .DefaultIfEmpty((new(kind, number, ""), ""));
    }

    private static void LeftOut(string what) => Console.Error.WriteLine($"Left out, as it can't be read: {what}");

    internal void Read(List<(Place Place, string Text)> kept, Action<string>? told = null)
    {
        var (losses, poorer) = (new List<string>(), new HashSet<long>());
        Action<string> lost = what =>
        {
            losses.Add(what);
            (told ?? LeftOut)(what);
        };
        var kinds = kept.ToLookup(value => value.Place.Kind);
        var accounts = new List<Account>();
        foreach (var (place, text) in kinds[Place.Account])
        {
            var before = losses.Count;
            if (Remains.Read(text, typeof(Account), at => lost($"{place}{at}")) is not Account account)
                continue;
            if (place.Name.Length > 0)
                account.Name = place.Name;
            if (!string.IsNullOrEmpty(account.Name))
                accounts.Add(account);
            if (losses.Count > before)
                poorer.UnionWith(account.Roles);
        }

        var (players, older) = (new List<Player>(), new List<Player>());
        var owned = accounts.SelectMany(account => account.Roles).ToHashSet();
        foreach (var values in kinds[Place.OfRole].GroupBy(value => value.Place.Role, value => (value.Place.Name, value.Text))
            .OrderBy(role => Math.Abs(role.Key)))
        {
            var before = losses.Count;
            var texts = values.ToDictionary();
            if (RoleIn(values.Key, texts.GetValueOrDefault(Itself, ""), lost) is not { } role)
                continue;
            var player = new Player(this, role);
            ValuesFor(player, $"role {role.rid}", texts, lost).ForEach(value => value.Field.SetValue(player, value.Value));
            if (!owned.Contains(role.rid) && texts.TryGetValue(Owner, out var text)
                && Remains.Read(text, typeof(Account), at => lost($"{Owner}{at} of role {role.rid}")) is Account owner)
            {
                lost($"the account of role {role.rid}");
                if (accounts.Find(account => account.Name == owner.Name) is not { } account)
                    accounts.Add(account = owner);
                account.Roles.Add(role.rid);
            }

            if (losses.Count > before)
                poorer.Add(role.rid);
            players.Add(player);
            if (!texts.ContainsKey(nameof(Player.Had)))
                older.Add(player);
        }

        var known = players.Select(player => player.Role.rid).ToHashSet();
        foreach (var account in accounts.Where(account => account.Roles.RemoveAll(rid => !known.Contains(rid)) > 0))
        {
            lost("a role of an account");
            poorer.UnionWith(account.Roles);
        }

        var ofPlayers = losses.Count;
        var ofWorld = kinds[Place.OfWorld].OrderBy(value => value.Place.Name, StringComparer.Ordinal)
            .ToDictionary(value => value.Place.Name, value => value.Text);
        var topics = _topics
            .SelectMany(topic => ValuesFor(topic, "the world", ofWorld, lost).Select(value => (Topic: topic, value.Field, value.Value)))
            .ToList();

        lock (this)
        {
            topics.ForEach(value => value.Field.SetValue(value.Topic, value.Value));
            Players.Clear();
            foreach (var player in players)
                Players[player.Role.rid] = player;
            Accounts.Replace(accounts.OrderBy(account => account.Uid == 0).ThenBy(account => account.Uid));
            // Whatever lies in one of them, the others go on.
            accounts.ForEach(account => Try("An account", () => Ledger.TakeOver(account)));
            older.ForEach(player => Try("An older role", () => Ledger.TakeOver(player)));
            if (losses.Count > 0)
                Mend(players.FindAll(player => poorer.Contains(player.Role.rid)
                    || losses.Skip(ofPlayers).Any(what => Concerns(what, player))));
            Try("Kept offers", Market.Mend);
            Try("Kept bounties", Bounties.Mend);
            Try("Kept errands", Errands.Mend);
            Try("Kept pets", Freshen);
            players.ForEach(player => Try("A kept role", () => Restore(player)));
            Try("Kept letters", Friends.Tidy);
            Try("Kept teams", Teams.Restore);
            Try("Kept caves", Dungeons.Restore);
            Try("Kept helpers", Away.Restore);
        }
    }

    /// <summary>What lies between two accounts has their numbers in its name. The rest of the world may be anybody's.</summary>
    private bool Concerns(string what, Player player) =>
        !what.Contains(OfEntry) || what.Contains($"{Friends.UidOf(player)}", StringComparison.Ordinal);

    /// <summary>Where something is missing, what is left still belongs to somebody.</summary>
    private void Mend(List<Player> poorer)
    {
        Try("Damaged things", Gifts.Mend);
        Players.Values.ToList().ForEach(player => Try("A damaged role", () => Gifts.Mend(player)));
        Try("Damaged letters", Letters.Mend);
        poorer.ForEach(player => News.Report(player, TextId.SomethingIsDamaged));
    }

    private void Freshen()
    {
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
    }

    private void Restore(Player player)
    {
        var role = player.Role;
        if (role.status == (long)RoleStatus.BATTLE && !player.IsAlone)
            player.TellLater(Topic.Tell(TextId.BattleCutShort));
        role.status = (long)RoleStatus.NORMAL;
        role.isAfk = false;
        // Up to 2026 nobody noted who had chosen what his role does by itself. Most had not.
        player.GoesOnAsTold |= !player.HasChosenCommand && role.autoCmd <= (long)BattleCmd.ATTACK;
        if (player.PetGoesOnAsTold && role.petAutoCmdType <= (long)BattleCmd.ATTACK)
            role.petAutoCmdType = (long)BattleCmd.MAGIC;
        // Who comes back, perhaps days later, looks round first.
        role.autoEncountFlag &= Away.IsShortGap;
        // The map may have changed since.
        if (role.nowPos == null || Tables.IsRead && GroundOf(role.map)?.IsOpen(role.nowPos.x, role.nowPos.y) != true)
            (role.map, role.nowPos) = (StartMap, Cell(StartX, StartY));
        role.targetPos = role.nowPos;
        Tasks.TakeOver(player);
    }

    /// <summary>What has been lost of it is as with a new one. None if it isn't even known which one it was.</summary>
    private RoleAttr? RoleIn(long rid, string text, Action<string> lost)
    {
        var isWhole = true;
        var role = (RoleAttr?)Remains.Read(text, typeof(RoleAttr), at =>
        {
            isWhole = false;
            lost($"role {rid}{at}");
        });
        if (role != null && rid > 0)
            role.rid = rid;
        if (isWhole && role is { HasRid: true })
            return role;
        rid = role?.HasRid == true ? role.rid : rid;
        if (rid <= 0)
        {
            lost("a role without a number");
            return null;
        }

        var begun = Begin(new() { rid = rid, name = $"{rid}", imageId = Characters.Images[0][0], headId = 1 });
        return role == null ? begun : begun.Take(role);
    }

    private static (string Name, KeptAttribute How, FieldInfo Field)[] FieldsOf(object owner) => _kept.GetOrAdd(owner.GetType(), type =>
    [
        .. from field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
           let kept = field.GetCustomAttribute<KeptAttribute>()
           where kept != null
           select (kept.NameOf(field), kept, field),
    ]);

    private static void Copy(object owner, string kind, long role, List<(Place, object)> into)
    {
        foreach (var (name, how, field) in FieldsOf(owner))
        {
            if (field.GetValue(owner) is not { } value)
                continue;
            if (!how.ByEntry)
            {
                into.Add((new(kind, role, name), CopyOf(value)));
                continue;
            }

            foreach (DictionaryEntry entry in (IDictionary)value)
                into.Add((new(kind, role, $"{name}{OfEntry}{entry.Key}"), CopyOf(entry.Value!)));
        }
    }

    /// <summary>In place of what can't be copied stands the reason.</summary>
    private static object CopyOf(object value)
    {
        try
        {
            return Copies.Of(value);
        }
        catch (Exception e)
        {
            return e;
        }
    }

    private List<(FieldInfo Field, object Value)> ValuesFor(object owner, string whose, Dictionary<string, string> texts,
        Action<string> lost)
    {
        var values = new List<(FieldInfo, object)>();
        foreach (var (name, how, field) in FieldsOf(owner))
        {
            object? value = null;
            if (texts.GetValueOrDefault(name, "null") is not "null" and var text)
                value = Remains.Read(text, field.FieldType, at => (how.IsLast ? LeftOut : lost)($"{name}{at} of {whose}"))
                    ?? (how.IsLast ? Now() : null);
            if (how.ByEntry)
            {
                var entries = (IDictionary)(value ??= Activator.CreateInstance(field.FieldType)!);
                foreach (var (entry, inside) in texts.Where(other => other.Key.StartsWith(name + OfEntry, StringComparison.Ordinal)))
                {
                    if (Remains.Read(inside, field.FieldType.GetGenericArguments()[1], at => lost($"{entry}{at} of {whose}")) is { } list)
                        entries[entry[(name.Length + 1)..]] = list;
                }
            }

            if (value != null)
                values.Add((field, value));
        }

        return values;
    }
}
