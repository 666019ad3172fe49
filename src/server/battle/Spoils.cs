namespace Server;

/// <summary>What a role had at one moment, to say by the next what it has won and used up.</summary>
internal sealed class Spoils(Player player)
{
    private static readonly ECurrecyType[] _money = [ECurrecyType.OnLine, ECurrecyType.Diamond, ECurrecyType.Medal];

    private readonly Dictionary<string, long> _had = OwnedBy(player);
    private readonly long _level = player.Role.level;

    /// <summary>Of this pet something has been said.</summary>
    public void Know(PetInfo pet) => _had[pet.name] = _had.GetValueOrDefault(pet.name) + 1;

    /// <summary>For a winner who wasn't there to see it.</summary>
    public IEnumerable<LateNews> Tell()
    {
        var (now, level) = (OwnedBy(player), player.Role.level);
        IEnumerable<(string, long)> risen = level > _level ? [(player.World.Tables.Both(TextId.RoseToLevel, "{1}"), level)] : [];
        var changes = now.Keys.Union(_had.Keys).Select(name => (name, By: now.GetValueOrDefault(name) - _had.GetValueOrDefault(name)))
            .ToLookup(change => Math.Sign(change.By));
        if (changes.Contains(-1))
            yield return LateNews.Of(TextId.UsedUpMeanwhile, changes[-1].Select(change => (change.name, -change.By)));
        if (changes.Contains(1))
            yield return LateNews.Of(TextId.BattleWonAway, changes[1].Concat(risen));
    }

    private static Dictionary<string, long> OwnedBy(Player player)
    {
        var (role, tables) = (player.Role, player.World.Tables);
        List<(string Name, long Number)> all =
        [
            (tables.Both(TextId.Experience), player.World.Levels.Learned((1, 0), (role.level, role.exp))),
            (tables.Both(TextId.Stones), role.stone),
            .. player.Items.Values.Select(item => ($"{tables.GetItemByID(item.itemId)?.Name} × {{0}}", item.overlay)),
            .. player.Pets.Values.Select(pet => ($"{pet.name}", 1L)),              // one that was damaged has none
            .. _money.Select(money => (tables.Both(money.Sum), role.Owned(money) ?? 0)),
            (tables.Both(TextId.FamilyMerits), role.guildDedicationPoint),
        ];
        return all.GroupBy(owned => owned.Name, owned => owned.Number).ToDictionary(same => same.Key, same => same.Sum());
    }
}
