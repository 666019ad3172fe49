using System.Reflection;
using System.Text.Json;

namespace Server;

/// <summary>A field of a player or of a topic that outlasts the server, under its own name or another one. Records, numbers, texts, lists and dictionaries can be kept.</summary>
[AttributeUsage(AttributeTargets.Field)]
internal sealed class KeptAttribute(string? name = null) : Attribute
{
    public string NameOf(FieldInfo field) => name ?? field.Name;
}

public sealed partial class World
{
    /// <summary>Accounts, roles and whatever else is marked as kept, as one text.</summary>
    public string Write()
    {
        lock (this)
        {
            return SprotoJson.Write(new Dictionary<string, object?>
            {
                ["accounts"] = Accounts.All,
                ["roles"] = Players.Values.Select(player => new Dictionary<string, object?>(ValuesOf(player)) { ["role"] = player.Role }),
                ["world"] = new Dictionary<string, object?>(_topics.SelectMany(ValuesOf)),
            });
        }
    }

    /// <summary>Takes the place of all accounts and roles that there are.</summary>
    public void Read(string text)
    {
        var kept = SprotoJson.Read<Dictionary<string, JsonElement>>(text);
        var accounts = SprotoJson.Read<List<Account>>(kept["accounts"].GetRawText()).FindAll(account => !string.IsNullOrEmpty(account.Name));
        var players = new List<Player>();
        foreach (var values in kept["roles"].EnumerateArray())
        {
            var player = new Player(this, SprotoJson.Read<RoleAttr>(values.GetProperty("role").GetRawText()));
            ValuesFor(player, values).ForEach(value => value.Field.SetValue(player, value.Value));
            players.Add(player);
        }

        var topics = _topics.SelectMany(topic => ValuesFor(topic, kept["world"]).Select(value => (Topic: topic, value.Field, value.Value))).ToList();

        lock (this)
        {
            topics.ForEach(value => value.Field.SetValue(value.Topic, value.Value));
            Players.Clear();
            foreach (var player in players)
                Players[player.Role.rid] = player;
            accounts.ForEach(account => account.Roles.RemoveAll(rid => !Players.ContainsKey(rid)));
            Accounts.Replace(accounts);
            foreach (var role in players.Select(player => player.Role))
            {
                (role.status, role.isAfk, role.teamIndex, role.teamStatus, role.teamRids) = ((long)RoleStatus.NORMAL, false, 0, (long)TeamStatus.NONE, []);
                // The map may have changed since.
                if (role.nowPos == null || Tables != null && GroundOf(role.map)?.IsOpen(role.nowPos.x, role.nowPos.y) != true)
                    (role.map, role.nowPos) = (StartMap, Cell(StartX, StartY));
                role.targetPos = role.nowPos;
            }
        }
    }

    private static IEnumerable<(string Name, FieldInfo Field)> FieldsOf(object owner) =>
        from field in owner.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        let kept = field.GetCustomAttribute<KeptAttribute>()
        where kept != null
        select (kept.NameOf(field), field);

    private static Dictionary<string, object?> ValuesOf(object owner) => FieldsOf(owner).ToDictionary(kept => kept.Name, kept => kept.Field.GetValue(owner));

    private static List<(FieldInfo Field, object Value)> ValuesFor(object owner, JsonElement values) =>
    [
        .. from kept in FieldsOf(owner)
           where values.TryGetProperty(kept.Name, out var value) && value.ValueKind != JsonValueKind.Null
           select (kept.Field, SprotoJson.Read(values.GetProperty(kept.Name).GetRawText(), kept.Field.FieldType)),
    ];
}
