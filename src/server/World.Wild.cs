namespace Server;

// Wild pets that a role meets on its way.
public sealed partial class World
{
    internal const int FirstWildPlace = 25, MostWild = 10;

    /// <summary>Whether walking in the wild leads to battles.</summary>
    public bool IsWild = true;

    /// <summary>Each step raises the chance, until somebody jumps out of the grass.</summary>
    internal bool Meets(Player player, (long X, long Y) cell)
    {
        if (!IsWild || WildAt(player.Role.map, cell.X, cell.Y) is not { } area)
            return false;
        if (_dice.Next(100) >= Math.Min(area.rateMin + player.QuietSteps++, area.rateMax) || Pick(area, player) is not { Count: > 0 } pets)
            return false;
        player.QuietSteps = 0;
        StartBattle(player, pets);
        return true;
    }

    /// <summary>Puts a role and its pet against wild pets of about its level.</summary>
    public void StartBattle(Player player, List<MonsterDefine> pets)
    {
        var fight = Gather(player, Fight.Wild);
        foreach (var (i, pet) in pets.Index())
            fight.Add(Fighter.Of(pet, Math.Max(1, player.Role.level + _dice.Next(-2, 2)), FirstWildPlace + i - (i < 5 ? 0 : 10)));
        Begin(fight);
    }

    /// <summary>Beginners and those without a pet meet fewer at once, teams more.</summary>
    internal List<MonsterDefine> Pick(EncountDefine area, Player player)
    {
        long[][] groups = [[area.group1, area.groupRate1], [area.group2, area.groupRate2], [area.group3, area.groupRate3], [area.group4, area.groupRate4]];
        if (Tables!.GetGroupByID((int)Draw(groups), null) is not { } group)
            return [];
        (List<long>? Ids, int Rate)[] kinds = [(group.petId1, group.rate1), (group.petId2, group.rate2), (group.petId3, group.rate3), (group.petId4, group.rate4)];
        long[][] pets = [.. kinds.Where(k => k.Ids is { Count: > 0 }).Select(k => new[] { k.Ids![0], k.Rate })];
        MonsterDefine? Meet() => Wanted(player, area) ?? Tables.GetMonsterByID(Draw(pets), null);
        var most = Math.Min(area.countMax, (player.Pets.Values.Any(p => p.status == (long)PetStatus.BATTLE) ? 3 : 2) + (int)player.Role.level / 8 + 2 * Math.Max(0, (player.Team?.Count ?? 0) - 1));
        return [.. Enumerable.Range(0, _dice.Next(1, Math.Clamp(most, 1, MostWild) + 1)).Select(_ => Meet()).OfType<MonsterDefine>()];
    }

    /// <summary>One of several things, each with its weight behind it.</summary>
    internal long Draw(long[][] weighted)
    {
        var at = _dice.NextInt64(Math.Max(1, weighted.Sum(w => w[1])));
        foreach (var thing in weighted)
        {
            at -= thing[1];
            if (at < 0)
                return thing[0];
        }

        return 0;
    }
}
