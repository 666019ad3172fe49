namespace Server;

// Wars whose hour came while the server didn't run, or the machine slept.
internal sealed partial class Wars
{
    private const long LongestGap = 120;

    /// <summary>The hours of all wars before it have been kept.</summary>
    [Kept("WarsFoughtUntil")] private long _foughtUntil;

    private void MakeUp()
    {
        var (from, now) = (_foughtUntil, Now);
        _foughtUntil = now;
        if (from == 0 || now - from < LongestGap)
            return;
        // Players go on with a war of theirs that was cut short.
        if (Current == null && _underWay is { Record: var cut } && !cut.Sides.Exists(side => IsOfPlayers(side.Family)))
        {
            _underWay = null;
            FightOut(cut.Manor, cut.Begins);
        }

        foreach (var manor in Tables.ManorSet.Select(manor => (long)manor.ID))
        {
            if (World.Manors.LastFight(manor) is var begins && begins > from && begins != Current?.Begins)
                FightOut(manor, begins);
        }
    }

    /// <summary>People of the town have fought it among themselves. Players keep what they hold: nobody of them could come.</summary>
    private void FightOut(long manor, long begins)
    {
        var holder = World.Manors.HolderOf(manor);
        if (holder != null && IsOfPlayers(holder.Id))
            return;
        var war = new War(manor, begins, Fighters().Union(holder == null ? [] : [holder])
            .Where(family => !Players.ContainsKey(family.Leader) && family.Founded < begins), isTraining: false);
        FightOut(war, duels: 5);
        if (war.Winner?.Family is not { } winner)
            return;
        Remember(war);
        World.Manors.Hand(manor, winner, begins);
        winner.Fame += FameOfVictory;
    }

    /// <summary>At once, between people of the town.</summary>
    private void FightOut(War war, int duels, WarSide? champion = null)
    {
        const long minute = 60;
        // One that has just begun is over at once, too.
        var apart = Math.Min(minute, (Now - war.Begins) / duels);
        for (var duel = 1; duel <= duels && PairPeople(war, champion); duel++)
        {
            var fight = war.Duels[^1].Fight;
            Battles.SeeOut(fight);
            fight.Record.Info.time = war.Begins + duel * apart;
        }
    }

    private bool IsOfPlayers(long family) =>
        World.Families.All.GetValueOrDefault(family)?.Members.Keys.Any(Players.ContainsKey) == true;
}
