namespace Server;

/// <summary>What a role had at one moment, to say by the next what it has won and used up.</summary>
internal sealed class Spoils(Player player)
{
    private static readonly ECurrecyType[] _money = [ECurrecyType.OnLine, ECurrecyType.Diamond, ECurrecyType.Medal];

    private readonly (long Level, long Exp, long Stones, long Merits) _had = StateOf(player);
    private readonly long[] _hadMoney = MoneyOf(player);
    private readonly Dictionary<long, long> _things = ThingsOf(player);
    private HashSet<long> _pets = PetsOf(player);

    /// <summary>Of those that are there now something has been said.</summary>
    public void KnowPets() => _pets = PetsOf(player);

    /// <summary>For a winner who wasn't there to see it.</summary>
    public IEnumerable<Other_SystemTip.request> Tell()
    {
        var (tables, now, things) = (player.World.Tables, StateOf(player), ThingsOf(player));
        var (exp, stones) = (player.World.Levels.Learned((_had.Level, _had.Exp), (now.Level, now.Exp)), now.Stones - _had.Stones);
        List<string> more =
        [
            .. Changes(+1), .. player.Pets.Values.Where(pet => !_pets.Contains(pet.uniqueIndex)).Select(pet => pet.name),
            .. _money.Zip(MoneyOf(player), _hadMoney).Where(sum => sum.Second > sum.Third)
                .Select(sum => tables.InWords(sum.First, sum.Second - sum.Third)),
            .. now.Merits > _had.Merits ? [tables.Both(TextId.FamilyMerits, now.Merits - _had.Merits)] : Array.Empty<string>(),
            .. now.Level > _had.Level ? [tables.Both(TextId.RoseToLevel, now.Level)] : Array.Empty<string>(),
        ];
        var rest = string.Concat(more.Select(gain => $"、{gain}"));
        if (Changes(-1).ToList() is { Count: > 0 } used)
            yield return Topic.Tell(TextId.UsedUpMeanwhile, string.Join('、', used));
        // Whoever has the highest level learns nothing more.
        yield return exp > 0 ? Topic.Tell(TextId.BattleWonAway, $"{exp}", $"{stones}", rest)
            : Topic.Tell(TextId.BattleWonAwayGrown, $"{stones}", rest);

        IEnumerable<string> Changes(int sign) => things.Keys.Union(_things.Keys)
            .Select(kind => (Kind: kind, By: sign * (things.GetValueOrDefault(kind) - _things.GetValueOrDefault(kind))))
            .Where(change => change.By > 0)
            .Select(change => $"{tables.GetItemByID(change.Kind)?.Name} × {change.By}");
    }

    private static (long Level, long Exp, long Stones, long Merits) StateOf(Player player) =>
        (player.Role.level, player.Role.exp, player.Role.stone, player.Role.guildDedicationPoint);

    private static HashSet<long> PetsOf(Player player) => [.. player.Pets.Values.Select(pet => pet.uniqueIndex)];
    private static long[] MoneyOf(Player player) => Array.ConvertAll(_money, money => player.Role.Owned(money) ?? 0);

    private static Dictionary<long, long> ThingsOf(Player player)
    {
        var things = new Dictionary<long, long>();
        foreach (var item in player.Items.Values)
            things[item.itemId] = things.GetValueOrDefault(item.itemId) + item.overlay;
        return things;
    }
}
