namespace Server;

/// <summary>Wars of families: sign-up, and the fight itself.</summary>
internal sealed partial class Wars(World world) : Topic(world)
{
    internal const long FightersPerSide = 3;
    private const long Level = 30;
    private const int ScriptedRivals = 3, DuelsAtOnce = 3;
    private const double GatheringSeconds = 60, Seconds = 300, BetweenDuels = 6;

    /// <summary>Enough for a meal and a look at how the war stands.</summary>
    private const long Breath = 20;

    /// <summary>Families of players that want to take part in a war and have not yet fought one to its end.</summary>
    [Kept("SignedUpForWar")] private readonly List<long> _signedUp = [];

    internal War? Current;
    private long _next;

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListSignedUp(Player player, NewGuild_GetNewManorFightInfo.request q)
    {
        yield return new NewGuild_GetNewManorFightInfo.response
        {
            isOK = true,
            isReg = World.Families.Of(player) is { } own && TakesPart(own),
            list = [.. Fighters().Select(family =>
                new newManorFightInfo
                {
                    guildId = family.Id,
                    guildName = family.Name,
                    name = World.Families.RoleOf(family.Leader)?.name ?? "",
                    roleNum = family.Members.Count,
                    fame = family.Fame,
                })],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> SignUp(Player player, NewGuild_NewManorFightReg.request q)
    {
        var refusal = SignUp(player);
        if (refusal != null)
            yield return refusal;
        yield return new NewGuild_NewManorFightReg.response { isOK = refusal == null };
    }

    [Word("joinFamilyBattle")]
    internal IEnumerable<SprotoTypeBase> SignUp(Player player, Talk talk) => [SignUp(player) ?? Tell(TextId.FamilyInManorWar)];

    [Word("warpToFamilyBattleMap", Needs = Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> GoThere(Player player, Talk talk) => GoThere(player) is { } refusal ? [refusal] : [];

    [Word("outFamilyBattleMap", Needs = Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> Leave(Player player, Talk talk)
    {
        SendHome(player);
        return [];
    }

    /// <summary>Whoever of the family is there comes and joins the team. Other players are asked.</summary>
    [Word("callFamilyMember")]
    internal IEnumerable<SprotoTypeBase> Call(Player player, Talk talk)
    {
        if (World.Families.Of(player) is not { } family)
            return [Tell(TextId.OnlyElders)];
        if (player.Team != null && !Teams.Leads(player))
            return [Tell(TextId.NoKinsmanCanCome)];
        var (called, asked) = (0, 0);
        foreach (var rid in family.Members.Keys.Where(rid => rid != player.Role.rid && World.Families.IsAround(rid)).ToList())
        {
            if ((player.Team?.Count ?? 1) >= Teams.Largest || World.People.Someone(rid) is not { } member)
                continue;
            switch (World.Teams.Invite(player, member))
            {
                case true: called++; break;
                case null: asked++; break;
            }
        }

        return called > 0 ? [Tell(TextId.KinsmenCame, $"{called}")] : asked > 0 ? [] : [Tell(TextId.NoKinsmanCanCome)];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Warp(Player player, NewGuild_NewGuildWarp.request q)
    {
        return Current?.Manor != q.manorId ? [Tell(TextId.NoManorWar)] : GoThere(player) is { } refusal ? [refusal] : [];
    }

    private bool TakesPart(Family family) => _signedUp.Contains(family.Id) || Current is { IsTraining: false } war && war.Concerns(family);

    /// <summary>The strongest families always fight.</summary>
    private List<Family> Fighters() =>
        [.. World.Families.All.Values.Where(family => !Players.ContainsKey(family.Leader)).OrderByDescending(family => family.Fame)
            .Take(ScriptedRivals), .. World.Families.All.Values.Where(TakesPart).Where(family => Players.ContainsKey(family.Leader))];

    /// <summary>The first family of players that signs up needs not wait for the day in the
    /// calendar. Says what is in the way, if anything is.</summary>
    private Other_SystemTip.request? SignUp(Player player)
    {
        if (World.Families.GovernedBy(player) is not { } family)
            return Tell(TextId.OnlyElders);
        if (TakesPart(family))
            return Tell(TextId.FamilyInManorWar);
        _signedUp.Add(family.Id);
        BeginForPlayers();
        return null;
    }

    /// <summary>As soon as one of them is there.</summary>
    private void BeginForPlayers()
    {
        if (_signedUp.Count > 0 && Current is null or { IsTraining: true }
            && Players.Values.Any(p => p.Online && _signedUp.Contains(World.Families.Of(p)?.Id ?? 0))
            && Tables?.ManorSet.Select(manor => (long)manor.ID).Where(manor => World.Manors.NextFight(manor) > 0)
                .OrderBy(World.Manors.NextFight).FirstOrDefault() is > 0 and var next)
            Begin(next, [.. World.Families.All.Values.Where(TakesPart)], isTraining: false);
    }

    private void Begin(long manor, List<Family> players, bool isTraining)
    {
        var sides = Fighters().Union(players).Union(World.Manors.HolderOf(manor) is { } holder ? [holder] : [])
            .Select(family => new WarSide(family));
        Current = new(manor, Now + (isTraining ? 0 : (long)GatheringSeconds), sides,
            isTraining)
        { SecondsLeft = isTraining ? 0 : GatheringSeconds };
        TellWar();
        if (isTraining)
            Pass(0);
    }

    /// <summary>Lets a war for a manor begin, go on to a stage, or end. There is one war at a time.</summary>
    internal bool Set(long manor, long stage)
    {
        if (Tables?.ManorSet.Exists(row => row.ID == manor) != true || stage is not (War.Over or War.Gathering or War.Fighting))
            return false;
        if (stage == War.Over)
        {
            if (Current?.Manor == manor)
                End(Current);
            return true;
        }

        if (Current is not { IsTraining: false })
            Begin(manor, [.. World.Families.All.Values.Where(TakesPart)], isTraining: false);
        if (Current!.Manor != manor)
            return false;
        (Current.Stage, Current.SecondsLeft) = (stage, stage == War.Gathering ? GatheringSeconds : Seconds);
        TellWar();
        return true;
    }

    internal override void Pass(double seconds)
    {
        BeginForPlayers();
        // Who wants to fight by the calendar is asked once in a while only.
        if (Current is null or { IsTraining: true } && Now >= _next)
        {
            var due = (Tables?.ManorSet ?? []).Select(manor => (long)manor.ID)
                .Where(manor => World.Manors.NextFight(manor) is > 0 and var at && at - Now <= GatheringSeconds).FirstOrDefault();
            _next = Now + (long)GatheringSeconds / 2;
            if (due > 0)
                Begin(due, [], isTraining: false);
        }

        if (Current is not { } war)
            return;
        war.SecondsLeft -= seconds;
        war.UntilDuel -= seconds;
        war.Duels.RemoveAll(duel => duel.Fight.IsOver);
        if (war.Stage == War.Gathering && war.SecondsLeft <= 0)
        {
            (war.Stage, war.SecondsLeft) = (War.Fighting, Seconds);
            TellWar();
        }

        if (war.Stage != War.Fighting)
            return;
        // What has begun when the time is over still counts, or slow fighters would never win anything.
        if (war.SecondsLeft <= 0 && war.Duels.Count == 0 || war.Standing.Count() < 2)
            End(war);
        else if (war.SecondsLeft > 0 && war.UntilDuel <= 0)
        {
            war.UntilDuel = BetweenDuels;
            AttackPlayers(war);
            while (war.Duels.Count < DuelsAtOnce && war.Standing.Count() >= 2)
                Pair(war);
        }
    }

    /// <summary>For a family that is dissolved.</summary>
    internal void Withdraw(Family family)
    {
        _signedUp.Remove(family.Id);
        Current?.Forget(family);
    }

    private void End(War war)
    {
        (Current, war.Stage) = (null, War.Over);
        if (!war.IsTraining)
            _signedUp.RemoveAll(family => war.Sides.Exists(side => side.Family.Id == family));
        if (war is { IsTraining: false, Winner.Family: var winner })
        {
            Remember(war);
            World.Manors.Hand(war.Manor, winner);
            winner.Fame += 300;
            foreach (var player in Players.Values.Where(p => p.Online))
            {
                player.Send(new Other_SendManorFightIsOpen.request());
                player.Send(new Other_SendManorFightNewspaper.request { manorId = war.Manor, beginDate = war.Begins });
            }

            World.Chat.Proclaim(TextId.ManorWarWon, (SystemPara.None, winner.Name));
        }

        foreach (var player in Players.Values.Where(p => p.Online && IsField(p.Role.map)).ToList())
        {
            player.Send(new NewManor_SendManorFightStatus.request { status = War.Over });
            if (!IsFree(player))
                continue;
            if (World.Families.Of(player) is { } family && World.Manors.HolderOf(war.Manor) == family
                && Tables?.GetManorSetByID((int)war.Manor, null)?.warpPoint is { map: > 0 } manor)
                World.Walking.Travel(player, manor.map, manor.x, manor.y);
            else
                SendHome(player);
        }
    }

    /// <summary>Two people of the sample world, each for another family.</summary>
    private void Pair(War war)
    {
        var sides = war.Standing.OrderBy(_ => Dice.Next()).Take(2).ToList();
        var (left, right) = (FighterOf(war, sides[0]), FighterOf(war, sides[1]));
        var fight = new Fight(World, war.Manor > 0 ? FieldOf(war.Manor)?.map ?? World.StartMap : World.StartMap, Fight.Duel);
        for (var i = 0; i < FightersPerSide; i++)
        {
            Line(fight, i == 0 ? left : FighterOf(war, sides[0]), sides[0], i);
            Line(fight, i == 0 ? right : FighterOf(war, sides[1]), sides[1], Battles.FirstLeaderPlace + i);
        }

        Settle(war, fight, new(fight, sides[1], right, sides[0], left));
    }

    /// <summary>Players of the families who stand on the field are challenged there.</summary>
    private void AttackPlayers(War war)
    {
        foreach (var player in Players.Values.Where(p => p.Online && IsFree(p) && IsField(p.Role.map)
            && war.Rest.GetValueOrDefault(p.Role.rid) <= Now && Dice.Next(2) == 0).ToList())
        {
            if (war.Sides.Find(side => side.Family == World.Families.Of(player)) is not { FightersLeft: > 0 } own
                || war.Standing.Where(side => side != own).OrderBy(_ => Dice.Next()).FirstOrDefault() is not { } rival
                || player.Team is { } team && team[0] != player)
                continue;
            var fight = World.Battles.Gather(player, Fight.Duel);
            var enemy = FighterOf(war, rival);
            enemy.level = Math.Max(1, player.Role.level);
            Line(fight, enemy, rival, Battles.FirstLeaderPlace);
            Settle(war, fight, new(fight, rival, enemy, own, player.Role));
        }
    }

    private void Settle(War war, Fight fight, WarDuel duel)
    {
        fight.Record.Manor = war.Manor;
        fight.Record.LeftFamily = duel.LeftSide.Family.Name;
        fight.Record.RightFamily = duel.RightSide.Family.Name;
        List<Player> players = [.. fight.Players];
        fight.Ended = isRightWinner =>
        {
            // The manor has been handed over by then.
            if (war.Stage == War.Over)
                return;
            var (winner, loser) = isRightWinner ? (duel.RightSide, duel.LeftSide) : (duel.LeftSide, duel.RightSide);
            loser.FightersLeft = Math.Max(0, loser.FightersLeft - 1);
            var best = isRightWinner ? duel.Right.rid : duel.Left.rid;
            winner.Wins[best] = winner.Wins.GetValueOrDefault(best) + 1;
            foreach (var (side, who) in new[] { (duel.LeftSide, duel.Left.rid), (duel.RightSide, duel.Right.rid) })
                side.Seconds[who] = side.Seconds.GetValueOrDefault(who) + fight.Lasted;
            foreach (var player in players)
            {
                war.Rest[player.Role.rid] = Now + Breath;
                player.Send(duel.RightSide.FightersLeft == 0 ? Tell(TextId.FamilyIsBeaten)
                    : Tell(isRightWinner ? TextId.ManorDuelWon : TextId.ManorDuelLost, $"{duel.RightSide.FightersLeft}"));
            }
        };
        war.Duels.Add(duel);
        World.Battles.Begin(fight);
    }

    private void Line(Fight fight, RoleAttr who, WarSide side, long place)
    {
        var fighter = Fighter.Of(who.name, who.imageId, who.level, place);
        fighter.Attr.guildName = side.Family.Name;
        fight.Add(fighter);
        if (World.Battles.Companion(who.rid) is { } pet)
            fight.Add(Fighter.Of(pet, who.level, place + 5));
    }

    /// <summary>Families of players may have nobody of the sample world: then somebody helps them out.</summary>
    private RoleAttr FighterOf(War war, WarSide side)
    {
        var people = side.Family.Members.Keys.Select(World.Families.Kin).OfType<RoleAttr>().ToList();
        var rested = people.FindAll(kin => !war.Duels.Exists(duel => duel.Left.rid == kin.rid || duel.Right.rid == kin.rid));
        var fighter = (rested.Count > 0 ? rested : people) is { Count: > 0 } ready ? ready[Dice.Next(ready.Count)]
            : World.Families.Kin(Families.FirstKin + Families.Kinsfolk - 1)!;
        fighter.level = Level;
        return fighter;
    }

    private manorFightMap? FieldOf(long manor) => (Tables?.GetConfig().manorFightMap).OrEmpty().Find(row => row.manorId == manor);
    private bool IsField(long map) => (Tables?.GetConfig().manorFightMap).OrEmpty().Exists(row => row.map == map);

    private Other_SystemTip.request? GoThere(Player player)
    {
        if (Current is not { IsTraining: false } war || FieldOf(war.Manor) is not { } field)
            return Tell(TextId.NoManorWar);
        if (World.Families.Of(player) is not { } family || !war.Concerns(family))
            return Tell(TextId.FamilyNotInManorWar);
        if (!IsFree(player))
            return Tell(TextId.ForbiddenInBattle);
        World.Walking.Travel(player, field.map, field.x, field.y);
        TellWar(player);
        return null;
    }

    private void SendHome(Player player)
    {
        if ((Tables?.GetConfig().manorFightMap).OrEmpty().Find(row => row.map == player.Role.map) is { } field)
            World.Walking.Travel(player, field.outmap, field.outx, field.outy);
    }

    private void TellWar()
    {
        foreach (var player in Players.Values.Where(p => p.Online))
        {
            if (Current is { IsTraining: false, Stage: War.Gathering })
            {
                player.Send(new Other_SendManorFightIsOpen.request { manorId = Current.Manor });
                if (World.Families.Of(player) is { } family && Current.Concerns(family))
                    player.Send(Tell(TextId.ManorWarSoon));
            }

            TellWar(player);
        }
    }

    private void TellWar(Player player)
    {
        if (Current is not { IsTraining: false } war || !IsField(player.Role.map))
            return;
        var left = (long)Math.Ceiling(Math.Max(0, war.SecondsLeft));
        player.Send(new NewManor_SendManorFightStatus.request { status = war.Stage, leftTime = left });
        TellSides(player, war);
    }
}
