/*
 * Runs the wars between families, one at a time, from sign-up to the change of a manor's holder.
 * SignUp or the calendar check in PassWar calls BeginWar, which turns families into sides and
 * stores the war in _war. PassWar must then be called repeatedly with the seconds passed: it moves
 * the war from gathering to fighting, starts duels through AttackPlayers and Pair, and calls
 * EndWar when time or opponents run out. Both kinds of duel go through Settle, whose callback
 * takes a loss off the beaten side.
 */
namespace Server;

// Wars of families: sign-up, and the fight itself.
public sealed partial class World
{
    internal const long FightersPerSide = 3, WarLevel = 30;
    internal const int ScriptedRivals = 3, DuelsAtOnce = 3;
    internal const double GatheringSeconds = 60, WarSeconds = 300, BetweenDuels = 6;
    internal const long NoWar = 910000770, NotSignedUp = 910000771, SignedUp = 910000772, NoFamily = 910000773, NobodyComes = 910000774, Called = 910000775, WarSoon = 910000776, WarWon = 910000777;

    /// <summary>Families of players that want to take part in the next war.</summary>
    internal readonly HashSet<long> _signedUp = [];

    /// <summary>
    /// Null while there is no war. A training war also sits here, but does not stop a real one from
    /// replacing it.
    /// </summary>
    internal War? _war;
    /// <summary>
    /// Earliest time of the next look at the calendar, in the same seconds as Now().
    /// </summary>
    private long _nextWar;

    internal static IEnumerable<SprotoTypeBase> ListSignedUp(Player player, NewGuild_GetNewManorFightInfo.request q)
    {
        var world = player.World;
        yield return new NewGuild_GetNewManorFightInfo.response
        {
            isOK = true,
            isReg = world.FamilyOf(player) is { } own && world.TakesPart(own),
            list = [.. world.Fighters().Select(family => new newManorFightInfo { guildId = family.Id, guildName = family.Name, name = world.RoleOf(family.Leader)?.name ?? "", roleNum = family.Members.Count, fame = family.Fame })],
        };
    }

    internal static IEnumerable<SprotoTypeBase> SignUp(Player player, NewGuild_NewManorFightReg.request q)
    {
        yield return new NewGuild_NewManorFightReg.response { isOK = player.World.SignUp(player) is null };
    }

    /// <summary>
    /// Success and having signed up before show the same tip; only a player who governs no family
    /// sees another.
    /// </summary>
    [Word("joinFamilyBattle")]
    internal static IEnumerable<SprotoTypeBase> SignUp(Player player, Talk talk) => [player.World.SignUp(player) ?? Tell(SignedUp)];

    [Word("warpToFamilyBattleMap")]
    internal static IEnumerable<SprotoTypeBase> GoToWar(Player player, Talk talk) => player.World.GoToWar(player) is { } refusal ? [refusal] : [];

    [Word("outFamilyBattleMap")]
    internal static IEnumerable<SprotoTypeBase> LeaveWar(Player player, Talk talk)
    {
        player.World.SendHome(player);
        return [];
    }

    /// <summary>Whoever of the family is there comes and joins the team.</summary>
    [Word("callFamilyMember")]
    internal static IEnumerable<SprotoTypeBase> Call(Player player, Talk talk)
    {
        var world = player.World;
        if (world.FamilyOf(player) is not { } family)
            return [Tell(NoFamily)];
        // Only the leader of a team, or someone without one, may call.
        if (player.Team != null && !Leads(player))
            return [Tell(NobodyComes)];
        var called = 0;
        foreach (var rid in family.Members.Keys.Where(rid => rid != player.Role.rid && world.IsAround(rid)).ToList())
        {
            // The team is counted anew for each member, so calling stops at LargestTeam; a player
            // without a team counts as 1. Members who already have a team or refuse invitations
            // are passed over.
            if ((player.Team?.Count ?? 1) < LargestTeam && world.Someone(rid) is { Team: null, Role.teamInviteFlag: true } member && world.Admit(player, member))
                called++;
        }

        return [called == 0 ? Tell(NobodyComes) : Tell(Called, $"{called}")];
    }

    internal static IEnumerable<SprotoTypeBase> Warp(Player player, NewGuild_NewGuildWarp.request q)
    {
        var world = player.World;
        // Without a war the left side is null, which differs from any number, so this also covers
        // that case.
        return world._war?.Manor != q.manorId ? [Tell(NoWar)] : world.GoToWar(player) is { } refusal ? [refusal] : [];
    }

    /// <summary>
    /// The first half holds before a war and the second during it, because BeginWar empties
    /// _signedUp.
    /// </summary>
    internal bool TakesPart(Family family) => _signedUp.Contains(family.Id) || _war is { IsTraining: false } war && war.Concerns(family);

    /// <summary>The strongest families always fight.</summary>
    internal List<Family> Fighters() => [.. Families.Values.Where(family => !Players.ContainsKey(family.Leader)).OrderByDescending(family => family.Fame).Take(ScriptedRivals), .. Families.Values.Where(TakesPart).Where(family => Players.ContainsKey(family.Leader))];

    /// <summary>The first family of players that signs up needs not wait for the day in the calendar. Says what is in the way, if anything is.</summary>
    internal Other_SystemTip.request? SignUp(Player player)
    {
        if (GovernedBy(player) is not { } family)
            return Tell(NoFamily);
        if (TakesPart(family))
            return Tell(SignedUp);
        // Must come before BeginWar, whose list is filtered by TakesPart. If a real war is
        // running, the entry stays for the next one.
        _signedUp.Add(family.Id);
        // Picks the manor whose next fight is soonest and starts at once, however far off that is.
        // With no tables or no planned fight, FirstOrDefault gives 0 and the family just waits.
        if (_war is null or { IsTraining: true } && Tables?.ManorSet.Select(manor => (long)manor.ID).Where(manor => NextManorFight(manor) > 0).OrderBy(NextManorFight).FirstOrDefault() is > 0 and var next)
            BeginWar(next, [.. Families.Values.Where(TakesPart)], isTraining: false);
        return null;
    }

    internal void BeginWar(long manor, List<Family> players, bool isTraining)
    {
        // Fighters() yields the three most famous families whose leader is not in Players, plus
        // the player-led ones that take part. Union keeps a family found in several lists to one
        // side. Fighters() reads _signedUp and the previous _war, so this must come before both
        // are overwritten.
        var sides = Fighters().Union(players).Union(HolderOf(manor) is { } holder ? [holder] : []).Select(family => new WarSide(family));
        _war = new(manor, Now() + (isTraining ? 0 : (long)GatheringSeconds), sides, isTraining) { Left = isTraining ? 0 : GatheringSeconds };
        _signedUp.Clear();
        TellWar();
        // A training war has no time left to gather, so this call takes it straight on to
        // fighting.
        if (isTraining)
            PassWar(0);
    }

    internal void PassWar(double seconds)
    {
        // Who wants to fight by the calendar is asked once in a while only.
        if (_war is null or { IsTraining: true } && Now() >= _nextWar)
        {
            // A fight at time 1000 is found from 940 on. The first match in table order wins, and
            // 0 means none is due.
            var due = (Tables?.ManorSet ?? []).Select(manor => (long)manor.ID).Where(manor => NextManorFight(manor) is > 0 and var at && at - Now() <= GatheringSeconds).FirstOrDefault();
            // Looks again after 60 / 2 = 30 seconds, half the notice above, so that a fight is
            // noticed before its time.
            _nextWar = Now() + (long)GatheringSeconds / 2;
            if (due > 0)
                BeginWar(due, [], isTraining: false);
        }

        if (_war is not { } war)
            return;
        war.Left -= seconds;
        war.UntilDuel -= seconds;
        // Done before new duels are made: it frees places under DuelsAtOnce and lets the fighters
        // count as rested again.
        war.Duels.RemoveAll(duel => duel.Fight.IsOver);
        if (war.Stage == War.Gathering && war.Left <= 0)
        {
            (war.Stage, war.Left) = (War.Fighting, WarSeconds);
            TellWar();
        }

        if (war.Stage != War.Fighting)
            return;
        if (war.Left <= 0 || war.Standing.Count() < 2)
            EndWar(war);
        else if (war.UntilDuel <= 0)
        {
            // Players are challenged first, and their duels use up places: with one running and
            // one new, Pair adds just one more. The loop ends because each Pair adds a duel
            // through Settle.
            war.UntilDuel = BetweenDuels;
            AttackPlayers(war);
            while (war.Duels.Count < DuelsAtOnce && war.Standing.Count() >= 2)
                Pair(war);
        }
    }

    /// <summary>
    /// The war leaves _war first, so whatever runs below already finds none. Training wars change
    /// neither holdings nor fame, but their end still clears the war maps.
    /// </summary>
    internal void EndWar(War war)
    {
        (_war, war.Stage) = (null, War.Over);
        var winner = war.Winner.Family;
        if (!war.IsTraining)
        {
            _formerWars.Add(war);
            // A holder who wins again keeps the old entry, and with it the Since date.
            Holdings[war.Manor] = HolderOf(war.Manor) == winner ? Holdings[war.Manor] : new() { Family = winner.Id, Since = Now() };
            winner.Fame += 300;
            foreach (var player in Players.Values.Where(p => p.Online))
            {
                player.Send(new Other_SendManorFightIsOpen.request());
                player.Send(new Other_SendManorFightNewspaper.request { manorId = war.Manor, beginDate = war.Begins });
                player.Send(Tell(WarWon, winner.Name));
            }
        }

        foreach (var player in Players.Values.Where(p => p.Online && IsWarMap(p.Role.map)).ToList())
        {
            player.Send(new NewManor_SendManorFightStatus.request { status = War.Over });
            // Those who are busy stay on the map and can leave later through LeaveWar.
            if (IsFree(player))
                SendHome(player);
        }
    }

    /// <summary>Two people of the sample world, each for another family.</summary>
    internal void Pair(War war)
    {
        // Needs two standing sides, which PassWar checks before each call; otherwise sides[1]
        // would throw.
        var sides = war.Standing.OrderBy(_ => _dice.Next()).Take(2).ToList();
        var (left, right) = (FighterOf(war, sides[0]), FighterOf(war, sides[1]));
        var fight = new Fight(this, war.Manor > 0 ? WarMapOf(war.Manor)?.map ?? StartMap : StartMap, Fight.Duel);
        // The first on each side is the one the duel is recorded for. Left fighters stand at
        // places 0 to 2, right ones from FirstLeaderPlace on.
        for (var i = 0; i < FightersPerSide; i++)
        {
            Line(fight, i == 0 ? left : FighterOf(war, sides[0]), sides[0], i);
            Line(fight, i == 0 ? right : FighterOf(war, sides[1]), sides[1], FirstLeaderPlace + i);
        }

        Settle(war, fight, new(fight, sides[1], right, sides[0], left));
    }

    /// <summary>Players of the families who stand on the field are challenged there.</summary>
    internal void AttackPlayers(War war)
    {
        foreach (var player in Players.Values.Where(p => p.Online && IsFree(p) && IsWarMap(p.Role.map) && _dice.Next(2) == 0).ToList())
        {
            // Skips players whose family is not in the war or has no lives left, those without a
            // rival, and team members other than the first, so that a team is challenged once.
            if (war.Sides.Find(side => side.Family == FamilyOf(player)) is not { Left: > 0 } own || war.Standing.Where(side => side != own).OrderBy(_ => _dice.Next()).FirstOrDefault() is not { } rival || player.Team is { } team && team[0] != player)
                continue;
            var fight = Gather(player, Fight.Duel);
            var enemy = FighterOf(war, rival);
            // Must follow FighterOf, which sets WarLevel, and precede Line, which reads the level:
            // a player of level 12 meets a rival of level 12, not 30.
            enemy.level = Math.Max(1, player.Role.level);
            Line(fight, enemy, rival, FirstLeaderPlace);
            Settle(war, fight, new(fight, rival, enemy, own, player.Role));
        }
    }

    /// <summary>
    /// The callback and the entry in Duels must be in place before Begin, so that the result is
    /// counted and FighterOf sees who is busy.
    /// </summary>
    internal void Settle(War war, Fight fight, WarDuel duel)
    {
        (fight.Record.Manor, fight.Record.LeftFamily, fight.Record.RightFamily) = (war.Manor, duel.LeftSide.Family.Name, duel.RightSide.Family.Name);
        fight.Ended = isRightWinner =>
        {
            var (winner, loser) = isRightWinner ? (duel.RightSide, duel.LeftSide) : (duel.LeftSide, duel.RightSide);
            // A side can be in several duels at once: with 1 left and two defeats it goes to 0 and
            // stays there.
            loser.Left = Math.Max(0, loser.Left - 1);
            var best = isRightWinner ? duel.Right.rid : duel.Left.rid;
            winner.Wins[best] = winner.Wins.GetValueOrDefault(best) + 1;
        };
        war.Duels.Add(duel);
        Begin(fight);
    }

    internal void Line(Fight fight, RoleAttr who, WarSide side, long place)
    {
        var fighter = Fighter.Of(who.name, who.imageId, who.level, place);
        fighter.Attr.guildName = side.Family.Name;
        fight.Add(fighter);
        // The companion fights at its owner's level, five places on: an owner at 1 has it at 6.
        if (Companion(who.rid) is { } pet)
            fight.Add(Fighter.Of(pet, who.level, place + 5));
    }

    /// <summary>Families of players may have nobody of the sample world: then somebody helps them out.</summary>
    internal RoleAttr FighterOf(War war, WarSide side)
    {
        var people = side.Family.Members.Keys.Select(Kin).OfType<RoleAttr>().ToList();
        // Only the two people a duel is recorded for count as busy. If all are, any of them may be
        // drawn again.
        var rested = people.FindAll(kin => !war.Duels.Exists(duel => duel.Left.rid == kin.rid || duel.Right.rid == kin.rid));
        var fighter = (rested.Count > 0 ? rested : people) is { Count: > 0 } ready ? ready[_dice.Next(ready.Count)] : Kin(FirstKin + Kinsfolk - 1)!;
        fighter.level = WarLevel;
        return fighter;
    }

    internal manorFightMap? WarMapOf(long manor) => (Tables?.GetConfig().manorFightMap).OrEmpty().Find(row => row.manorId == manor);
    internal bool IsWarMap(long map) => (Tables?.GetConfig().manorFightMap).OrEmpty().Exists(row => row.map == map);

    /// <summary>
    /// Returns null on success, otherwise the tip that says why not. Training wars cannot be
    /// visited.
    /// </summary>
    internal Other_SystemTip.request? GoToWar(Player player)
    {
        if (_war is not { IsTraining: false } war || WarMapOf(war.Manor) is not { } field)
            return Tell(NoWar);
        if (FamilyOf(player) is not { } family || !war.Concerns(family))
            return Tell(NotSignedUp);
        if (!IsFree(player))
            return Tell(Fighting);
        Travel(player, field.map, field.x, field.y);
        // Comes after Travel, because TellWar stays silent for players who are not on a war map.
        TellWar(player);
        return null;
    }

    /// <summary>
    /// Does nothing off the war maps, so callers need not check first.
    /// </summary>
    internal void SendHome(Player player)
    {
        if ((Tables?.GetConfig().manorFightMap).OrEmpty().Find(row => row.map == player.Role.map) is { } field)
            Travel(player, field.outmap, field.outx, field.outy);
    }

    internal void TellWar()
    {
        foreach (var player in Players.Values.Where(p => p.Online))
        {
            // Only the call from BeginWar gets in here; when PassWar calls, the stage is already
            // Fighting.
            if (_war is { IsTraining: false, Stage: War.Gathering })
            {
                player.Send(new Other_SendManorFightIsOpen.request { manorId = _war.Manor });
                if (FamilyOf(player) is { } family && _war.Concerns(family))
                    player.Send(Tell(WarSoon));
            }

            TellWar(player);
        }
    }

    internal void TellWar(Player player)
    {
        // Rounded up and never negative: 0.2 seconds are sent as 1, and an overrun as 0.
        if (_war is { IsTraining: false } war && IsWarMap(player.Role.map))
            player.Send(new NewManor_SendManorFightStatus.request { status = war.Stage, leftTime = (long)Math.Ceiling(Math.Max(0, war.Left)) });
    }
}
