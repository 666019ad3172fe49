namespace Server;

/// <summary>Wars of families: sign-up, and the fight itself.</summary>
internal sealed partial class Wars(World world) : Topic(world)
{
    private const int MostPerSide = 3;
    private const long Level = 30, FameOfVictory = 300;
    private const int ScriptedRivals = 3, DuelsAtOnce = 3;
    private const double GatheringSeconds = 60, Seconds = 300, BetweenDuels = 6, ShortestDuel = 60;

    /// <summary>Enough for a meal and a look at how the war stands.</summary>
    private const long Breath = 20;

    /// <summary>Families of players that want to take part in a war and have not yet fought one to its end.</summary>
    [Kept("SignedUpForWar")] private readonly List<long> _signedUp = [];

    /// <summary>The war as it stood a moment ago. What is found when the server begins anew goes on from there.</summary>
    [Kept("WarUnderWay")] private WarUnderWay? _underWay;

    internal War? Current;
    private long _next;
    private readonly Pause _pause = new(1);

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListSignedUp(Player player, NewGuild_GetNewManorFightInfo.request q)
    {
        var fighters = Fighters();
        yield return new NewGuild_GetNewManorFightInfo.response
        {
            isOK = true,
            isReg = World.Families.Of(player) is { } own
                && (TakesPart(own) || !own.IsGovernedBy(player.Role.rid) && fighters.Contains(own)),
            list = [.. fighters.Select(family =>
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
    internal IEnumerable<SprotoTypeBase> SignUp(Player player, Talk talk) => SignUp(player) is { } refusal ? [refusal] : [];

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
            return [Tell(TextId.YouHaveNoFamily)];
        if (player.Team != null && !Teams.Leads(player))
            return [Tell(TextId.OnlyTheTeamLeader)];
        if (player.Team?.Count >= Teams.Largest)
            return [Tell(TextId.TeamIsFull)];
        var (called, asked) = (0, 0);
        foreach (var rid in family.Members.Keys.Where(rid => rid != player.Role.rid && World.Families.HasTime(rid)).ToList())
        {
            if ((player.Team?.Count ?? 1) >= Teams.Largest || World.People.Someone(rid) is not { } member)
                continue;
            switch (World.Teams.Invite(player, member, out _))
            {
                case true: called++; break;
                case null: asked++; break;
            }
        }

        return called > 0 ? [Tell(TextId.KinsmenCame, $"{called}")] : asked > 0 ? [] : [Tell(TextId.NoKinsmanCanCome)];
    }

    [Rule(Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> Warp(Player player, NewGuild_NewGuildWarp.request q) =>
        Current?.Manor != q.manorId ? [Tell(TextId.NoManorWar)] : GoThere(player) is { } refusal ? [refusal] : [];

    private bool TakesPart(Family family) => _signedUp.Contains(family.Id) || OfPlayers(family) != null;

    /// <summary>The side of a family that fights for a manor, which those who only practise don't.</summary>
    internal WarSide? OfPlayers(Family? family) => Current is { IsTraining: false } war ? war.SideOf(family) : null;

    /// <summary>The strongest families always fight, and those that people of the town lead as soon as players belong to them.</summary>
    private List<Family> Fighters()
    {
        var ofTown = World.Families.All.Values.Where(family => !Players.ContainsKey(family.Leader))
            .OrderByDescending(family => family.Fame).ToList();
        return [.. ofTown.Take(ScriptedRivals).Union(ofTown.Where(family => IsOfPlayers(family.Id)))
            .Union(World.Families.All.Values.Where(TakesPart))];
    }

    /// <summary>The first family of players that signs up needs not wait for the day in the
    /// calendar. Says what is in the way, if anything is.</summary>
    private Other_SystemTip.request? SignUp(Player player)
    {
        if (World.Families.Of(player) is not { } family)
            return Tell(TextId.YouHaveNoFamily);
        if (TakesPart(family))
            return Tell(Current is { IsTraining: false } && OfPlayers(family) == null
                ? TextId.FamilyInNextManorWar : TextId.FamilyInManorWar);
        if (!family.IsGovernedBy(player.Role.rid))
            return Tell(Fighters().Contains(family) ? TextId.FamilySignedUp : TextId.OnlyElders);
        _signedUp.Add(family.Id);
        if (Current is { IsTraining: false, Stage: War.Gathering } war)
        {
            war.Sides.Add(new(family));
            TellWar(family);
        }
        else if (Current is { IsTraining: false })
            Player.Send(World.Families.Online(family), Tell(TextId.FamilyInNextManorWar));
        BeginForPlayers();
        return null;
    }

    /// <summary>As soon as one of them is there.</summary>
    private void BeginForPlayers()
    {
        if (Current is { IsTraining: false })
            return;
        if (_underWay is { } left && IsAnyThere([.. left.Record.Sides.Select(side => side.Family)]))
        {
            Current = left.GoOn(World.Families.All);
            TellWar();
        }
        else if (_signedUp.Count > 0 && IsAnyThere(_signedUp)
            && Tables.ManorSet.Select(manor => (long)manor.ID).Where(manor => World.Manors.NextFight(manor) > 0)
                .OrderBy(World.Manors.NextFight).FirstOrDefault() is > 0 and var next)
            Begin(next, [.. World.Families.All.Values.Where(TakesPart)], isTraining: false);

        bool IsAnyThere(List<long> families) =>
            Players.Values.Any(p => p.Online && families.Contains(World.Families.Of(p)?.Id ?? 0));
    }

    private void Begin(long manor, List<Family> players, bool isTraining, double gathering = GatheringSeconds)
    {
        var families = Fighters().Union(players).Union(World.Manors.HolderOf(manor) is { } holder ? [holder] : []);
        Current = new(manor, Now + (long)gathering, families, isTraining) { SecondsLeft = gathering };
        TellWar();
        if (isTraining)
            Pass(0);
    }

    /// <summary>Lets a war for a manor begin, go on to a stage, or end. There is one war at a time.</summary>
    internal bool Set(long manor, long stage)
    {
        if (Tables.ManorSet.Exists(row => row.ID == manor) != true || stage is not (War.Over or War.Gathering or War.Fighting))
            return false;
        if (stage == War.Over)
        {
            if (Current?.Manor == manor)
                End(Current);
            return true;
        }

        if (Current is not { IsTraining: false })
        {
            Begin(manor, [.. World.Families.All.Values.Where(TakesPart)], isTraining: false);
            if (stage == War.Gathering)
                return true;
        }

        if (Current!.Manor != manor)
            return false;
        (Current.Stage, Current.SecondsLeft) = (stage, stage == War.Gathering ? GatheringSeconds : Seconds);
        TellWar();
        return true;
    }

    internal override void Pass(double seconds)
    {
        BeginForPlayers();
        if (_pause.Ends(seconds))
        {
            ClearField();
            MakeUp();
            if (Current is { IsTraining: false } fought)
                _underWay = new(fought, RecordOf(fought));
        }

        // Who wants to fight by the calendar is asked once in a while only.
        const long apart = (long)GatheringSeconds / 2;
        if (Current is null or { IsTraining: true } && IsPast(_next - apart, apart))
        {
            var (due, at) = Tables.ManorSet.Select(manor => (manor.ID, At: World.Manors.NextFight(manor.ID)))
                .FirstOrDefault(fight => fight.At > 0 && fight.At - Now <= GatheringSeconds + apart);
            _next = Now + apart;
            if (due > 0)
                Begin(due, [], isTraining: false, gathering: at - Now);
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
        if (war.SecondsLeft <= 0 || war.Sides.Count < 2)
            End(war);
        else if (war.UntilDuel <= 0)
        {
            war.UntilDuel = BetweenDuels;
            PairPlayers(war);
            // Nobody wants to see one of which only the beginning is left.
            while (war.Duels.Count < DuelsAtOnce && (war.IsTraining || war.SecondsLeft > ShortestDuel) && PairPeople(war))
            {
            }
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
        // Whoever is slower than the clock still gets what he has fought for.
        foreach (var duel in war.Duels.FindAll(duel => !duel.Fight.IsOver))
        {
            Player.Send(duel.Fight.Players, Tell(TextId.ManorWarTimeUp));
            duel.Fight.Decide();
        }

        (Current, war.Stage) = (null, War.Over);
        if (!war.IsTraining)
        {
            _underWay = null;
            _signedUp.RemoveAll(family => war.Sides.Exists(side => side.Family.Id == family));
            Reward(war);
        }

        foreach (var player in Players.Values.Where(p => p.Online && IsField(p.Role.map)).ToList())
        {
            player.Send(new NewManor_SendManorFightStatus.request { status = War.Over });
            if (!IsFree(player) || player.IsFollowing)
                continue;
            if (World.Families.Of(player) is { } family && World.Manors.HolderOf(war.Manor) == family
                && Tables.GetManorSetByID((int)war.Manor)?.warpPoint is { map: > 0 } manor)
            {
                World.Walking.Travel(player, manor.map, manor.x, manor.y);
                player.Send(Tell(TextId.BackAtOwnManor, World.Manors.NameOf(war.Manor)));
            }
            else
                SendHome(player);
        }
    }

    /// <summary>Everybody hears who has the manor now, and those who fought for it how it came to that. Who has lost the line on the
    /// field, or is left alone there, finds it when he is back.</summary>
    private void Reward(War war)
    {
        var winner = war.Winner;
        foreach (var side in war.Sides)
        {
            (TextId Text, string[] Values) news = winner == null ? (TextId.ManorWarWithoutWinner, [])
                : side == winner ? (TextId.OwnManorWarWon, [$"{winner.Won}"])
                : (side.Won < winner.Won ? TextId.ManorWarDecided : TextId.ManorWarDecidedByTime,
                    [winner.Family.Name, $"{winner.Won}", $"{side.Won}", World.Manors.NameOf(war.Manor)]);
            foreach (var member in side.Family.Members.Keys.Select(Players.GetValueOrDefault).OfType<Player>())
            {
                if (IsField(member.Role.map))
                    World.News.Report(member, news.Text, news.Values);
                else
                    member.Send(Tell(news.Text, news.Values));
            }
        }

        var online = Players.Values.Where(p => p.Online).ToList();
        Player.Send(online, new Other_SendManorFightIsOpen.request());
        if (winner == null)
            return;
        Remember(war);
        World.Manors.Hand(war.Manor, winner.Family);
        winner.Family.Fame += FameOfVictory;
        Player.Send(online, new Other_SendManorFightNewspaper.request { manorId = war.Manor, beginDate = war.Begins });
        World.Chat.Proclaim(TextId.ManorWarWon, (SystemPara.None, winner.Family.Name));
    }

    /// <summary>Nobody is left on the field whose family has nothing to fight for there, whoever has slept or been away.</summary>
    private void ClearField()
    {
        foreach (var player in Players.Values.Where(p => p.Online && IsFree(p) && !p.IsFollowing && IsField(p.Role.map)
            && OfPlayers(World.Families.Of(p)) == null).ToList())
        {
            player.Send(Tell(Current is { IsTraining: false } ? TextId.FamilyNotInManorWar : TextId.NoManorWar));
            SendHome(player);
        }
    }

    /// <summary>How many fight beside each other for a manor: as many as every family has there, once all have had time to come.</summary>
    internal int PerSide(long manor) => Current is { Stage: War.Fighting } war && war.Manor == manor ? PerSide(war) : MostPerSide;

    private int PerSide(War war) =>
        Math.Clamp(war.Sides.Select(side => PresentOf(side.Family)).Where(number => number > 0).DefaultIfEmpty(1).Min(), 1, MostPerSide);

    /// <summary>People of the sample world, for two families; false if too few of them are free. A champion takes part and is
    /// stronger. Otherwise one of them is by chance: equals would still fight when the war is over.</summary>
    private bool PairPeople(War war, WarSide? champion = null)
    {
        const long lead = 30;
        var busy = war.Duels.Where(duel => !duel.Fight.IsOver).SelectMany(duel => duel.Fighters).ToHashSet();
        var perSide = PerSide(war);
        // Families with more squads left come first, so that the last ones still find somebody to fight.
        var squads = war.Sides.OrderBy(side => side != champion)
            .ThenByDescending(side => PeopleOf(side).Count(kin => !busy.Contains(kin.rid)) / perSide).ThenBy(_ => Dice.Next())
            .Select(side => SquadOf(war, side, [], Level)).OfType<Squad>()
            .Where(squad => !squad.Fighters.Any(busy.Contains)).Take(2).ToList();
        if (squads is not [var above, var below])
            return false;
        var stronger = champion != null || Dice.Next(2) == 0 ? above : below;
        stronger.People.ForEach(kin => kin.level += lead);
        Pair(war, above, below);
        return true;
    }

    /// <summary>Those who stand on the field meet other players, of other families, and who has waited longest comes first.
    /// Only while none of them is there, or all fight, people of the town step in.</summary>
    private void PairPlayers(War war)
    {
        var present = Players.Values.Where(p => p.Online && IsFree(p) && IsField(p.Role.map) && SideOf(p) != null)
            .OrderBy(p => war.Rest.GetValueOrDefault(p.Role.rid)).ThenBy(_ => Dice.Next()).ToList();
        foreach (var player in present.FindAll(IsRested))
        {
            var rivals = present.FindAll(other => IsFree(other) && SideOf(other) != SideOf(player) && !IsOwn(player, other));
            if (!IsFree(player) || rivals.Count > 0 && !rivals.Exists(IsRested)
                || SquadOf(war, SideOf(player)!, Ready(SideOf(player)!), player.Role.level) is not { } below)
                continue;
            var above = war.Sides.Where(side => side != below.Side)
                .Select(side => (Side: side, Ready: Ready(side).FindAll(other => !below.Players.Exists(one => IsOwn(one, other)))))
                .OrderByDescending(rival => rival.Ready.Count > 0).ThenBy(_ => Dice.Next())
                .Select(rival => SquadOf(war, rival.Side, rival.Ready, player.Role.level)).OfType<Squad>().FirstOrDefault();
            if (above != null)
                Pair(war, above, below);
        }

        WarSide? SideOf(Player player) => war.SideOf(World.Families.Of(player));
        bool IsOwn(Player player, Player other) => World.Friends.UidOf(player) == World.Friends.UidOf(other);
        bool IsRested(Player player) => war.Rest.GetValueOrDefault(player.Role.rid) <= Now;
        List<Player> Ready(WarSide side) => present.FindAll(player => IsFree(player) && IsRested(player) && SideOf(player) == side);
    }

    /// <summary>As many as fight beside each other: players who are ready, and people of the town for those who are missing.
    /// Nobody where both are too few.</summary>
    private Squad? SquadOf(War war, WarSide side, List<Player> ready, long level)
    {
        var number = PerSide(war);
        var players = ready.Take(number).ToList();
        // Each another one, and first those who have nobody to fight yet.
        var people = PeopleOf(side)
            .OrderBy(kin => war.Duels.Exists(duel => duel.Fighters.Contains(kin.rid)))
            .ThenBy(_ => Dice.Next()).Take(number - players.Count).ToList();
        people.ForEach(kin => kin.level = Math.Max(1, level));
        var squad = new Squad(side, players, people);
        return squad.Count == number ? squad : null;
    }

    /// <summary>People of the town who have time.</summary>
    private List<RoleAttr> PeopleOf(WarSide side) =>
        [.. side.Family.Members.Keys.Where(World.Families.HasTime).Select(World.Families.Kin).OfType<RoleAttr>()];

    private void Pair(War war, Squad above, Squad below)
    {
        var fight = new Fight(World, FieldOf(war.Manor)?.map ?? World.StartMap, Fight.Duel);
        foreach (var (squad, first) in new[] { (below, 0L), (above, Battles.FirstLeaderPlace) })
        {
            var place = first;
            foreach (var player in squad.Players)
                World.Battles.Join(fight, player, place++, withTeam: false);
            foreach (var kin in squad.People)
                World.Battles.Line(fight, kin, kin.level, place++).Attr.guildName = squad.Side.Family.Name;
        }

        fight.Record.Manor = war.Manor;
        fight.Record.LeftFamily = above.Side.Family.Name;
        fight.Record.RightFamily = below.Side.Family.Name;
        var duel = new WarDuel(fight, above, below);
        fight.Ended = isRightWinner =>
        {
            var isOfPlayers = above.Players.Count + below.Players.Count > 0;
            // Replays show what the newspaper counts.
            if (isOfPlayers && !war.IsOfPlayers)
                Records.RemoveAll(record => record.Manor == war.Manor && record.Info.time >= war.Begins);
            war.Count(duel, isRightWinner, isOfPlayers);
            fight.Record.IsForgotten = war.IsTraining || isOfPlayers != war.IsOfPlayers;
            foreach (var squad in new[] { above, below })
            {
                foreach (var player in squad.Players.Where(player => World.Families.Of(player) == squad.Side.Family))
                {
                    war.Rest[player.Role.rid] = Now + Breath;
                    player.Send(Tell(squad == below == isRightWinner ? TextId.ManorDuelWon : TextId.ManorDuelLost, $"{squad.Side.Won}"));
                }
            }
        };
        war.Duels.Add(duel);
        World.Battles.Begin(fight);
    }

    /// <summary>Who of a family is on the field: players who stand there or fight, and people of the town who have time.
    /// Those who watch a battle or a recording aren't waited for.</summary>
    private int PresentOf(Family family) => family.Members.Keys.Count(rid => World.Families.HasTime(rid)
        && (!Players.TryGetValue(rid, out var player) || IsField(player.Role.map) && (IsFree(player) || player.Fight != null)));

    private manorFightMap? FieldOf(long manor) => Tables.GetConfig().manorFightMap.Find(row => row.manorId == manor);
    internal bool IsField(long map) => Tables.GetConfig().manorFightMap.Exists(row => row.map == map);

    private Other_SystemTip.request? GoThere(Player player)
    {
        if (Current is not { IsTraining: false } war || FieldOf(war.Manor) is not { } field)
            return Tell(TextId.NoManorWar);
        if (war.SideOf(World.Families.Of(player)) == null)
            return Tell(TextId.FamilyNotInManorWar);
        if (!IsFree(player))
            return Tell(TextId.ForbiddenInBattle);
        World.Walking.Travel(player, field.map, field.x, field.y);
        return null;
    }

    /// <summary>Why somebody can't follow a leader to the field; nothing if he can.</summary>
    internal Other_SystemTip.request? Bars(Player member, Player leader) =>
        IsField(leader.Role.map) && World.Families.Of(member) != World.Families.Of(leader)
            ? Tell(TextId.FightsForAnotherFamily, member.Role.name ?? "") : null;

    private void SendHome(Player player)
    {
        if (Tables.GetConfig().manorFightMap.Find(row => row.map == player.Role.map) is { } field)
            World.Walking.Travel(player, field.outmap, field.outx, field.outy);
    }

    /// <summary>Those who have been called already aren't called again for a family that comes later.</summary>
    private void TellWar(Family? newcomer = null)
    {
        foreach (var player in Players.Values.Where(p => p.Online))
        {
            if (Current is { IsTraining: false, Stage: War.Gathering })
            {
                player.Send(new Other_SendManorFightIsOpen.request { manorId = Current.Manor });
                if (World.Families.Of(player) is { } family && OfPlayers(family) != null && (newcomer ?? family) == family)
                    player.Send(Tell(World.Manors.HolderOf(Current.Manor) == family ? TextId.OwnManorWarSoon : TextId.ManorWarSoon));
            }

            TellWar(player);
        }
    }

    /// <summary>Whoever stands on the field sees how long it lasts, also if his leader has brought him.</summary>
    internal void TellWar(Player player)
    {
        if (Current is not { IsTraining: false } war || !IsField(player.Role.map))
            return;
        var left = (long)Math.Ceiling(Math.Max(0, war.SecondsLeft));
        player.Send(new NewManor_SendManorFightStatus.request { status = war.Stage, leftTime = left });
        TellSides(player, war);
    }
}
