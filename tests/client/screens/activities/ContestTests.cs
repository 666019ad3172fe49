/*
 * Runs a whole server world in memory and plays wars, melees, duels, teams and payments in it, by
 * handing it the requests a client would send. Enter puts strong roles into the world, Pass moves
 * the clock and the world on second by second, and Told reads which tips a role was sent. The
 * world reads its time from the field _now, so a test can also jump hours by adding to it; the
 * next Pass then meets the whole jump at once. BeginAnew writes the world out and reads it into a
 * second one, which the test has to step itself. Results are read from the world's own state or
 * from the packets of a role.
 */
using Server;

namespace Tests;

/// <summary>Wars, melees, journeys and challenges between roles, as the server sees to them.</summary>
public sealed class ContestTests : IDisposable
{
    /// <summary>
    /// Town and Meadow are ids of maps, Fox is the id of a monster in the shipped tables.
    /// </summary>
    private const long Town = 101, Meadow = 102, Fox = 1001;

    private readonly World _world = Worlds.Shipped();
    private readonly Folder _folder = new();
    /// <summary>
    /// Unix seconds from a fixed moment with a fixed offset, so that whatever hangs on the calendar
    /// falls the same way in each run and on machines of any time zone.
    /// </summary>
    private long _now = new DateTimeOffset(2027, 3, 9, 4, 5, 0, TimeSpan.Zero).ToUnixTimeSeconds();

    public ContestTests()
    {
        _world.MapFile = SampleWorld.Map;
        // The lambda holds the field and not its value, so each later change of _now is the
        // world's time at once.
        _world.Now = () => _now;
        _world.Wild.IsOn = false;
    }

    public void Dispose() => _folder.Dispose();

    /// <summary>Strong enough to win whatever it is asked to, and fighting by itself.</summary>
    private Player Enter(string name)
    {
        var player = _world.Create(new() { name = name, imageId = 100000, level = 30, isAuto = 1, pvpInviteFlag = true });
        // Set by hand, as no connection does it here. It matters to wars: one that was read from a
        // save doesn't go on until a role is online.
        player.Online = true;
        player.Role.hp = 90_000;
        player.Role.hpMax = 90_000;
        player.Role.physicalAttack = 9000;
        return player;
    }

    /// <summary>
    /// Steps one second at a time, because duels, pauses and stages of a war begin and end between
    /// two calls. The clock moves before the world does, and then each role reports its battle as
    /// played to the end, which is the part a client has after showing it.
    /// </summary>
    private void Pass(int seconds)
    {
        for (var i = 0; i < seconds; i++)
        {
            _now++;
            _world.Pass(1);
            foreach (var player in _world.Players.Values)
                _world.Receive(player, new Battle_BattlePlayOver.request(), null);
        }
    }

    /// <summary>The world as the next start of the server finds it.</summary>
    private World BeginAnew()
    {
        // Tables, map and clock are handed over first, so that they are there when Read takes in
        // the save. The roles in the new world are other objects: look them up by rid in its
        // Players, and set them online again. Pass of this class doesn't step that world, and the
        // world's own Pass doesn't move _now.
        var next = Worlds.New();
        (next.Tables, next.MapFile) = (_world.Tables, _world.MapFile);
        next.Now = _world.Now;
        next.Read(_world.Write());
        return next;
    }

    /// <summary>
    /// Reading takes nothing away, so tips pile up over a test. Clear the role's Packets first
    /// where just the later ones shall count.
    /// </summary>
    private static List<long> Told(Player player) =>
        [.. RuleTests.Heard<Other_SystemTip.request>(player).Select(tip => tip.lanID)];

    /// <summary>The player stands below in the duels of a war, and has time for a meal between them.</summary>
    [Fact]
    public void WhoFightsForAFamilyHearsHowItWentAndMayBreathe()
    {
        var me = Enter("Ann");
        _world.Families.Enrol(me, 1, GuildJob.LEADER);
        Assert.True(_world.Wars.Set(1, 3));
        _world.Walking.Travel(me, _world.Tables.GetConfig().manorFightMap[0].map, 10, 10);
        // Counts the duels, the seconds since the last one ended, and the shortest such pause. The
        // shortest starts at the highest int, so the first real pause replaces it.
        var (duels, free, least) = (0, 0, int.MaxValue);
        for (var second = 0; second < 280; second++)
        {
            var before = me.Fight;
            Pass(1);
            // A duel begins in the second in which Fight turns from null to something. The time
            // before the first duel is no pause and is left out: after 39 free seconds the first
            // sets duels to 1 and leaves least alone; 18 free seconds later the second sets least
            // to 18.
            if (before == null && me.Fight != null)
                (least, duels) = (duels > 0 ? Math.Min(least, free) : least, duels + 1);
            free = me.Fight == null ? free + 1 : 0;
        }

        Assert.InRange(duels, 3, 20);
        // The upper end is the length of the loop; it would also catch a shortest pause that was
        // never set.
        Assert.InRange(least, 15, 280);
        Assert.Contains((long)TextId.ManorDuelWon, Told(me));
    }

    [Fact]
    public void AFamilyThatIsNoMoreLeavesItsWarAndItsNumberBehind()
    {
        var (me, next) = (Enter("Ann"), Enter("Bob"));
        // One above the highest number, so that a count taken from the families that are left
        // would hand out the same number again once this one is gone.
        var number = _world.Families.All.Keys.Max() + 1;
        _world.Families.All[number] = new() { Id = number, Name = "Oak" };
        _world.Families.Enrol(me, number, GuildJob.LEADER);
        _world.Receive(me, new NewGuild_NewManorFightReg.request(), 1);
        var war = _world.Wars.Current!;
        Assert.Contains(war.Sides, side => side.Family.Id == number);
        // Puts the family far in front, so that it would get the manor if its side still counted
        // at the end.
        war.Sides.Find(side => side.Family.Id == number)!.Won = 9;

        // The sole member leaves, and with her the family ends while its war goes on. The 900
        // seconds after that reach well past the end of a war, which takes about 360.
        _world.Receive(me, new NewGuild_NewGuildExitGuild.request(), 1);
        Pass(900);
        Assert.NotEqual(number, _world.Manors.Holdings[war.Manor].Family);
        // Means enough for founding a family by the ordinary request, since the number it is given
        // is what the test is after.
        next.Role.stone = 1_000_000;
        next.Role.denar = 1_000_000;
        next.Role.gold = 1_000_000;
        _world.Receive(next, new Guild_CreateGuild.request { guildName = "Elm", guildSprite = 1, guildDeclar = "Grow." }, 1);
        // The new family must have a number above the one that was given up, so the highest number
        // ever used has to outlast its family.
        Assert.InRange(_world.Families.Of(next)!.Id, number + 1, long.MaxValue);
    }

    [Fact]
    public void AWarOutlastsTheServer()
    {
        var me = Enter("Ann");
        _world.Families.Enrol(me, 1, GuildJob.LEADER);
        _world.Receive(me, new NewGuild_NewManorFightReg.request(), 1);
        var manor = _world.Wars.Current!.Manor;
        var next = BeginAnew();
        next.Pass(1);
        // Nobody is online in a world that has just been read, and so the war waits. As soon as
        // one role is online, the next step brings it back with its sides.
        Assert.Null(next.Wars.Current);
        next.Players[me.Role.rid].Online = true;
        next.Pass(1);
        Assert.Contains(next.Wars.Current!.Sides, side => side.Family.Id == 1);

        // Nine wins for the side and nine for Ann herself: the second number is what makes her the
        // best fighter in the newspaper further down.
        var own = next.Wars.Current.Sides.Find(side => side.Family.Id == 1)!;
        (own.Won, own.Wins[me.Role.rid]) = (9, 9);
        next.Wars.Set(manor, War.Over);
        // A third world, read from the save of the second, shows that the newspaper is kept too
        // and not merely the war. Date and manor from the first answer are the key for the second
        // request.
        var last = Worlds.New();
        (last.Tables, last.Now) = (_world.Tables, _world.Now);
        last.Read(next.Write());
        var reader = last.Players[me.Role.rid];
        reader.Online = true;
        var news = RuleTests.Ask<Other_GetManorFightNewspaperManorList.response>(reader,
            new Other_GetManorFightNewspaperManorList.request());
        Assert.Equal(manor, news.newManorId);
        var paper = RuleTests.Ask<Other_GetManorFightNewspaper.response>(reader,
            new Other_GetManorFightNewspaper.request { manorId = manor, beginDate = news.newBeginDate });
        Assert.Equal("Ann", paper.mvpInfo!.mvpName);
    }

    /// <summary>With the wins of all, and with the time that was left. Who isn't there at its end finds how it went.</summary>
    [Fact]
    public void AWarThatTheServerInterruptsGoesOn()
    {
        var (ann, bob) = LeadersOfTwoFamilies();
        // With an attack of 1 he can't beat Ann, so wins between the two fall to her side.
        bob.Role.physicalAttack = 1;
        foreach (var leader in new[] { ann, bob })
        {
            // The order counts: signing up opens the war, and the warp needs the manor of that
            // war.
            _world.Receive(leader, new NewGuild_NewManorFightReg.request(), null);
            _world.Receive(leader, new NewGuild_NewGuildWarp.request { manorId = _world.Wars.Current!.Manor }, null);
        }

        // Stops with at most 100 seconds left to fight. The second condition carries the loop
        // through the gathering, whatever SecondsLeft says then, as nobody has won anything before
        // the fighting.
        while (_world.Wars.Current!.SecondsLeft > 100 || _world.Wars.Current.Stage == War.Gathering)
            Pass(1);
        var before = _world.Wars.Current;
        var won = before.SideOf(_world.Families.Of(ann))!.Won;
        // At least one win is needed here, or comparing the wins after the restart would be no
        // more than 0 against 0.
        Assert.InRange(won, 1, 20);

        var next = BeginAnew();
        next.Pass(1);
        Assert.Null(next.Wars.Current);
        // Ann alone comes online. Bob stays away, which is why the outcome has to reach him by
        // mail below.
        next.Players[ann.Role.rid].Online = true;
        next.Pass(1);
        var war = next.Wars.Current!;
        Assert.Equal((before.Manor, before.Begins, before.Stage, won),
            (war.Manor, war.Begins, war.Stage, war.SideOf(next.Families.Of(next.Players[ann.Role.rid]))!.Won));
        // The new world has made two steps since it was read, and _now hasn't moved; three seconds
        // of leeway cover that. A war that started over would have far more time left.
        Assert.InRange(war.SecondsLeft, before.SecondsLeft - 3, before.SecondsLeft);

        // Set puts the war into its last stage, and the step after it hands over the manor, writes
        // the mail and clears Current. Single also makes sure that Bob gets one mail and not
        // several.
        next.Wars.Set(war.Manor, War.Over);
        next.Pass(1);
        Assert.Equal(next.Players[ann.Role.rid].Role.guildId, next.Manors.Holdings[war.Manor].Family);
        Assert.Equal((long)TextId.ManorWarDecided, Assert.Single(next.Players[bob.Role.rid].Mails).systemMsgInfo!.languageId);
        Assert.Null(next.Wars.Current);
    }

    /// <summary>Each leads a family of its own, and both are strong enough for anybody of the town.</summary>
    private (Player Ann, Player Bob) LeadersOfTwoFamilies()
    {
        var (ann, bob) = (Enter("Ann"), Enter("Bob"));
        foreach (var leader in new[] { ann, bob })
        {
            // Taken anew for each leader, because the first family has already been added by then:
            // if 8 is the highest, Ann's becomes 9 and Bob's 10. Enrol also sets the guildId of
            // the role, on which other tests rely.
            var number = _world.Families.All.Keys.Max() + 1;
            _world.Families.All[number] = new() { Id = number, Name = "Family of " + leader.Role.name };
            _world.Families.Enrol(leader, number, GuildJob.LEADER);
        }

        return (ann, bob);
    }

    /// <summary>Who meet only each other have fought equally long.</summary>
    [Fact]
    public void OfTwoWithAsManyWinsTheFasterOneHasTheManor()
    {
        // Both sides end with one win and with 90 + 30 = 120 seconds in the ring, so neither
        // number can tell them apart. What differs is the time of the fight each has won: 90
        // seconds for the first side, 30 for the second.
        var war = new War(1, 0, [new() { Id = 1 }, new() { Id = 2 }], isTraining: false);
        foreach (var (isRightWinner, seconds) in new[] { (false, 90), (true, 30) })
        {
            // Nothing is fought out here. The duel is broken off, Pass then gives it its length,
            // and Count is told who won.
            var fight = new Fight(_world, 101, Fight.Duel);
            fight.BreakOff();
            fight.Pass(seconds);
            war.Count(new(fight, new(war.Sides[0], [], []), new(war.Sides[1], [], [])), isRightWinner, isOfPlayers: true);
        }

        Assert.Equal(war.Sides[1], war.Winner);
    }

    [Fact]
    public void RivalsWhoSignUpMeetInTheWarAndTheirWinsDecideIt()
    {
        var (ann, bob) = LeadersOfTwoFamilies();
        bob.Role.physicalAttack = 1;
        var field = _world.Tables.GetConfig().manorFightMap[0].map;
        foreach (var leader in new[] { ann, bob })
        {
            _world.Receive(leader, new NewGuild_NewManorFightReg.request(), null);
            _world.Receive(leader, new NewGuild_NewGuildWarp.request { manorId = _world.Wars.Current!.Manor }, null);
            Assert.Equal(field, leader.Role.map);
        }

        Assert.Contains((long)TextId.ManorWarSoon, Told(bob));
        // The war is held in a variable because Current turns to null or to another war at its
        // end, which is what stops the loop below.
        var (war, manor, met) = (_world.Wars.Current!, _world.Wars.Current!.Manor, 0);
        var counts = RuleTests.Ask<Other_getFamilyBattleInfo.response>(ann, new Other_getFamilyBattleInfo.request()).familyBattleInfo!;
        // A side that isn't in the answer gives (0, 0), so the comparison fails with readable
        // numbers instead of an exception.
        Assert.Equal((1, 1), (counts.Find(side => side.fmName == "Family of Bob") is { } side ? (side.pNum, side.allNum) : default));
        // From here on Ann's packets come from the war itself and not from signing up.
        ann.Packets.Clear();
        var seconds = 0;
        for (Fight? last = null; _world.Wars.Current == war; seconds++)
        {
            Pass(1);
            // A duel lasts several seconds; remembering the last one counts it once. Duels against
            // people of the town are left out, as Bob isn't in them.
            if (ann.Fight is { } fight && fight == bob.Fight && fight != last)
                (last, met) = (fight, met + 1);
        }

        Assert.InRange(met, 3, 20);
        // Gathering and fighting together take about six minutes from the sign-up.
        Assert.InRange(seconds, 355, 362);
        Assert.Same(_world.Families.Of(ann), _world.Manors.HolderOf(manor));
        Assert.Contains((long)TextId.OwnManorWarWon, Told(ann));
        Assert.Contains((long)TextId.ManorWarDecided, Told(bob));
        Assert.NotEqual(field, ann.Role.map);
        Assert.NotEqual(field, bob.Role.map);
    }

    /// <summary>Each meets people of the town instead.</summary>
    [Fact]
    public void NobodyFightsAgainstHisOwnRolesForAManor()
    {
        var (ann, bob) = LeadersOfTwoFamilies();
        // One account with both roles is what makes them roles of the same player. In the test
        // above they have no account in common and do meet.
        _world.Accounts.Add(new() { Name = "ann", Roles = [ann.Role.rid, bob.Role.rid] });
        foreach (var leader in new[] { ann, bob })
        {
            _world.Receive(leader, new NewGuild_NewManorFightReg.request(), null);
            _world.Receive(leader, new NewGuild_NewGuildWarp.request { manorId = _world.Wars.Current!.Manor }, null);
        }

        var met = new HashSet<Fight>();
        for (var second = 0; second < 200; second++)
        {
            Pass(1);
            // The check for null comes first because both may be without a duel, and null equals
            // null.
            Assert.True(ann.Fight == null || ann.Fight != bob.Fight);
            // The set keeps each duel once, however many seconds it lasts, and OfType drops the
            // nulls. The count at the end shows that both were given opponents and not just kept
            // apart.
            met.UnionWith(new[] { ann.Fight, bob.Fight }.OfType<Fight>());
        }

        Assert.InRange(met.Count, 4, 40);
    }

    [Fact]
    public void PlainMembersHearThatTheirFamilyIsSignedUp()
    {
        var (ann, bob) = LeadersOfTwoFamilies();
        // Enrolled without a rank, Bob becomes a plain member of Ann's family.
        _world.Families.Enrol(bob, ann.Role.guildId);
        bob.Packets.Clear();
        // Bob asks twice with Ann's sign-up in between: first his rank is the answer, then that
        // the family is in the war already. Her second request at the end of the loop has no
        // bearing on the outcome.
        foreach (var answer in new[] { TextId.OnlyElders, TextId.FamilyInManorWar })
        {
            _world.Receive(bob, new NewGuild_NewManorFightReg.request(), null);
            Assert.Contains((long)answer, Told(bob));
            _world.Receive(ann, new NewGuild_NewManorFightReg.request(), null);
        }
    }

    /// <summary>And who comes back to a field without a war is brought home.</summary>
    [Fact]
    public void WhoSignsUpForAWarThatIsFoughtHearsThatItIsTheNextOne()
    {
        const int SignUp = 300012;
        var (ann, bob) = LeadersOfTwoFamilies();
        _world.Receive(ann, new NewGuild_NewManorFightReg.request(), null);
        // Long enough for the gathering to be over, so that Bob comes while the war is being
        // fought.
        Pass(70);
        var envoy = _world.Tables.Npc.First(npc => npc.script.Contains(SignUp));
        // He has to stand beside the envoy, whose script then signs him up in place of the plain
        // request.
        _world.Walking.Travel(bob, envoy.map, envoy.x, envoy.y);
        _world.Receive(bob, new Npc_NpcInteract.request { npcId = envoy.ID, npcArg = new() { scriptId = SignUp } }, null);
        Assert.Contains((long)TextId.FamilyInNextManorWar, Told(bob));
        Assert.DoesNotContain((long)TextId.FamilyInManorWar, Told(bob));
        Assert.Null(_world.Wars.Current!.SideOf(_world.Families.Of(bob)));

        // He goes to the field while his family has no side in the war, and within two seconds is
        // back in town with the reason.
        _world.Walking.Travel(bob, _world.Tables.GetConfig().manorFightMap[0].map, 10, 10);
        Pass(2);
        Assert.Equal(Town, bob.Role.map);
        Assert.Contains((long)TextId.FamilyNotInManorWar, Told(bob));
        // 70 + 2 + 300 = 372 seconds since Ann signed up, more than the 362 a war takes at most.
        // Current is therefore the next war, in which Bob's family has its side.
        Pass(300);
        Assert.NotNull(_world.Wars.Current!.SideOf(_world.Families.Of(bob)));
    }

    /// <summary>And leaves everybody at least a minute to get there.</summary>
    [Fact]
    public void AWarOfTheCalendarBeginsOnTime()
    {
        var at = _world.Manors.NextFight(4);
        // Starts well before the war appears. It has to show up with 60 to 90 seconds to go, so
        // after 127 to 157 of these 217 seconds; if it doesn't, the loop ends at the hour and the
        // comparison with null fails.
        _now = at - 217;
        while (_world.Wars.Current == null && _now < at)
            Pass(1);
        Assert.Equal(at, _world.Wars.Current?.Begins);
        Assert.InRange(at - _now, 60, 90);
    }

    /// <summary>Families that people of the town lead would never ask for a war, however weak they are.</summary>
    [Fact]
    public void WhoBelongsToAWeakFamilyOfTheTownFightsByTheCalendar()
    {
        var weakest = _world.Families.All.Values.MinBy(family => family.Fame)!;
        _now = _world.Manors.NextFight(4) - 217;
        var ann = Enter("Ann");
        _world.Families.Enrol(ann, weakest.Id);
        // Ann has no rank, like Bob above who hears OnlyElders, yet the answer is FamilySignedUp.
        // No war opens at once either, as it does for a sign-up far from the calendar's hour; it
        // is there when the 217 seconds are over.
        _world.Receive(ann, new NewGuild_NewManorFightReg.request(), null);
        Assert.Contains((long)TextId.FamilySignedUp, Told(ann));
        Assert.Null(_world.Wars.Current);
        Pass(217);
        Assert.NotNull(_world.Wars.Current!.SideOf(weakest));
    }

    [Fact]
    public void AFamilyOutlivesTheRoleThatLedIt()
    {
        var (ann, bob) = (Enter("Ann"), Enter("Bob"));
        _world.Families.Enrol(ann, 1, GuildJob.LEADER);
        _world.Families.Enrol(bob, 1);
        // The lead passes to the player who is left. When he is removed as well, nobody is left to
        // lead, and the family goes too.
        _world.Remove(ann.Role.rid);
        Assert.Equal(bob.Role.rid, _world.Families.Of(bob)?.Leader);
        _world.Remove(bob.Role.rid);
        Assert.DoesNotContain(1, _world.Families.All.Keys);
    }

    /// <summary>Two doors lead into the melee, each to a map of its own, and many out of it.</summary>
    [Fact]
    public void EverybodyInTheMeleeFightsEachRoundUntilHeLeaves()
    {
        var (one, other, gone) = (Enter("Ann"), Enter("Bob"), Enter("Cid"));
        _world.Receive(one, new RandomPkRec_JoinorLeaveRandomPk.request { action = 1 }, 1);
        _world.Receive(other, new NewRandomPkRec_JoinorLeaveRandomPk.request { action = 1 }, 1);
        _world.Receive(gone, new RandomPkRec_JoinorLeaveRandomPk.request { action = 1 }, 1);
        // Cid walks out by travelling and sends no request to leave; that has to take him out of
        // the rounds just the same.
        _world.Walking.Travel(gone, Town, 14, 30);
        Pass(16);
        Assert.Equal((true, true, false), (one.Fight != null, other.Fight != null, gone.Fight != null));
        // They came in by different doors and so stand on different maps, where they can't be
        // drawn against each other.
        Assert.NotEqual(one.Fight, other.Fight);

        // The next server knows who is in the arena, and brings them home at the end.
        var later = BeginAnew();
        var again = later.Players[one.Role.rid];
        Assert.Equal(one.Role.map, again.Role.map);
        _now += 3600;
        later.Pass(1);
        // All three came from the same place, so the map noted for Cid before the melee is also
        // the one to which Ann must return.
        Assert.Equal(_world.Players[gone.Role.rid].BeforeMelee.Map, again.Role.map);
        Assert.Single(later.Melees.Over);
    }

    [Fact]
    public void WhoLooksAtARecordingInTheMeleeKeepsNobodyThere()
    {
        const long lookAtRecording = 25;
        var (one, other) = (Enter("Ann"), Enter("Bob"));
        foreach (var player in new[] { one, other })
            _world.Receive(player, new RandomPkRec_JoinorLeaveRandomPk.request { action = 1 }, 1);
        // The extra names the status he takes on while watching; the same request without it ends
        // the watching.
        _world.Receive(other, new Role_NomalHandle.request { type = lookAtRecording, extra = (long)RoleStatus.WATCHV }, 1);
        // Half an hour on, the melee is over. Ann is to be home at once although Bob still
        // watches, and Bob follows when he has finished.
        _now += 1800;
        Pass(2);
        Assert.Equal(Town, one.Role.map);
        _world.Receive(other, new Role_NomalHandle.request { type = lookAtRecording }, 1);
        Pass(2);
        Assert.Equal(Town, other.Role.map);
    }

    /// <summary>It begins and ends by the clock, whether or not anybody has come; and whoever leaves stands on no list.</summary>
    [Fact]
    public void EverybodyHearsWhenTheMeleeBeginsAndEnds()
    {
        var (one, other) = (Enter("Ann"), Enter("Bob"));
        // Bob never joins, so what he hears goes to everybody: 1 when a melee begins, 0 when it
        // ends.
        List<long> Statuses() => [.. RuleTests.Heard<RandomPkRec_RandomPkSendStatus.request>(other).Select(melee => melee.status)];
        Pass(2);
        Assert.Equal([1], Statuses());
        _now += 1800;
        Pass(2);
        Assert.Equal([1, 0], Statuses());

        _now += 1800;
        // Action 1 joins and 2 leaves, so Ann has been on the list for a moment and must be off it
        // again.
        foreach (var action in new[] { 1, 2 })
            _world.Receive(one, new RandomPkRec_JoinorLeaveRandomPk.request { action = action }, 1);
        Assert.DoesNotContain("Ann", RuleTests.Ask<RandomPkRec_GetRandomPkInfo.response>(other,
            new RandomPkRec_GetRandomPkInfo.request()).nameList!);
    }

    /// <summary>A window that lists them asks again each time; the others have nothing to show.</summary>
    [Fact]
    public void WhoLooksAtTheMeleeHearsWhoComes()
    {
        var (one, looking, busy) = (Enter("Ann"), Enter("Bob"), Enter("Cid"));
        Pass(2);
        // Asking for the list marks Bob as one who is looking at the window.
        _world.Receive(looking, new RandomPkRec_GetRandomPkInfo.request(), null);
        foreach (var action in new[] { 1, 2 })
            _world.Receive(one, new RandomPkRec_JoinorLeaveRandomPk.request { action = action }, 1);
        // Both hear that the melee begins. Bob hears of Ann's coming too, but not of her leaving,
        // since he hasn't asked again in between: 1 + 1 = 2, not 3.
        Assert.Equal((2, 1), (Told(looking), Told(busy)));

        static int Told(Player player) => RuleTests.Heard<RandomPkRec_RandomPkSendStatus.request>(player).Count;
    }

    [Fact]
    public void WhoTravelsAloneNoLongerFollows()
    {
        var (leader, member) = (Enter("Ann"), Enter("Bob"));
        _world.Teams.Form([leader, member]);
        _world.Walking.Travel(member, Meadow, 44, 40);
        // One step of the leader would draw along a member who follows; Bob has to stay at 44, 40
        // on his own map.
        leader.Walk.Set([(leader.Role.nowPos.x + 1, leader.Role.nowPos.y)]);
        Pass(3);
        Assert.Equal((44, 40, (long)TeamStatus.AFK), (member.Role.nowPos.x, member.Role.nowPos.y, member.Role.teamStatus));

        // Once he has returned to the team, the leader's next journey is his as well.
        _world.Receive(member, new Team_ReturnTeam.request(), 1);
        _world.Walking.Travel(leader, Meadow, 44, 40);
        Assert.Equal((Meadow, true), (member.Role.map, member.IsFollowing));
    }

    /// <summary>Asked again, the coachman leaves at once: one fare, one journey.</summary>
    [Fact]
    public void ACoachTakesItsFareOnce()
    {
        var me = Enter("Ann");
        // Takes a coachman who both waits and charges, as the test would prove nothing without
        // either.
        var coachman = _world.Tables.Npc.Find(npc => npc is { airBusWay.Count: > 0, airBusArg: { waittime: > 0, needstone: > 0 } })!;
        me.Role.stone = 100_000;
        _world.Walking.Travel(me, coachman.map, coachman.x, coachman.y);
        var ride = _world.Tables.NpcScript.Find(line => line.script?.func == "joinBus")!.ID;
        for (var i = 0; i < 2; i++)
            _world.Receive(me, new Npc_NpcInteract.request { npcId = coachman.ID, npcArg = new() { scriptId = ride } }, null);
        var (map, paid) = (me.Role.map, 100_000 - me.Role.stone);
        Assert.Equal((coachman.airBusWay[^1].map, coachman.airBusArg.needstone), (map, paid));
        _world.Walking.Travel(me, Town, 14, 30);
        // Waits past the time of departure. If the first request were still running, it would now
        // carry him off from the town or charge him again.
        Pass((int)coachman.airBusArg.waittime + 5);
        Assert.Equal((Town, 100_000 - paid, true), (me.Role.map, me.Role.stone, me.Team == null));
        Assert.Empty(RuleTests.Heard<Team_TeamNotify.request>(me));        // to him it was no team
    }

    [Fact]
    public void WhoIsChallengedInABattleHasNotRefused()
    {
        var (me, other) = (Enter("Ann"), Enter("Bob"));
        _world.Wild.Start(other, [_world.Tables.GetMonsterByID(Fox)!]);
        _world.Receive(me, new Battle_BattleCreatePvP.request { targetRid = other.Role.rid }, null);
        // Compares the whole list, so a further tip that he had refused would fail here.
        Assert.Equal([(long)TextId.IsInAnotherBattle], Told(me));
    }

    [Fact]
    public void WhoAgreesInABattleCanSayItAgainAfterwards()
    {
        var (me, other) = (Enter("Ann"), Enter("Bob"));
        other.Role.teamInviteFlag = true;
        _world.Accounts.Add(new() { Name = "ann", Roles = [me.Role.rid] });
        _world.Accounts.Add(new() { Name = "bob", Roles = [other.Role.rid] });
        _world.Receive(me, new Team_TeamInvite.request { memberRid = other.Role.rid }, null);
        // The invitation comes before the battle, so it is open when he answers from within the
        // fight.
        _world.Wild.Start(other, [_world.Tables.GetMonsterByID(Fox)!]);
        var yes = new Team_InviteResponse.request { inviteRid = me.Role.rid, result = true };
        _world.Receive(other, yes, 1);
        // The answer given in battle brings him into no team, but it must not count as a refusal
        // or use up the invitation: the same request works once the fight is broken off.
        Assert.Null(other.Team);
        Assert.DoesNotContain(RuleTests.Heard<Team_TeamNotify.request>(me), news => !news.result);

        other.Fight!.BreakOff();
        _world.Receive(other, yes, 1);
        Assert.Same(me.Team, other.Team);
    }

    /// <summary>What has carried a role into a battle can't be called into it as well, and the one that stands there stays.</summary>
    [Fact]
    public void AMountStaysAMount()
    {
        var me = Enter("Ann");
        (me.Role.isAuto, me.Role.ridePetImage) = (0, 103001);
        // Gives two pets, numbered from 1. The second is made the mount by hand, while the first
        // is the one that stands in battle.
        foreach (var _ in new[] { PetStatus.BATTLE, PetStatus.RIDE })
            _world.Pets.Give(me, _world.Tables.GetMonsterByID(Fox)!, 10);
        me.Pets[2].status = (long)PetStatus.RIDE;
        _world.Wild.Start(me, [_world.Tables.GetMonsterByID(Fox)!]);
        // The role calls pet number 2, its own mount, and the pet defends, so that both have their
        // command for the round.
        foreach (var (who, what, arg) in new[] { (RoleType.ROLE, BattleCmd.CALL, "2"), (RoleType.PET, BattleCmd.DEFENSE, "") })
            _world.Receive(me, new Battle_BattleRoleCmd.request { roleType = (long)who, cmdType = (long)what, cmdArg = arg }, null);
        Assert.Equal(((long)PetStatus.BATTLE, (long)PetStatus.RIDE), (me.Pets[1].status, me.Pets[2].status));
        Assert.Contains((long)TextId.PetCarriesYou, Told(me));
    }

    /// <summary>Each month has a list of its own, and keeps it. Whoever is in it looks as he does now.</summary>
    [Fact]
    public void TopUpsCountForTheMonthInWhichTheyWerePaid()
    {
        var me = Enter("Ann");
        _world.Rankings.CountPayment(me.Role, 500_000);
        Assert.Equal(me.Role.rid, PayersOf(monthsAgo: 0)[0].rid);
        // Copied into a list before the clock moves, as the yardstick for last month's list.
        var then = PayersOf(monthsAgo: 0).Select(payer => (payer.rid, payer.price)).ToList();
        // 31 days are at least as long as any month, so the clock now stands in a later one.
        _now += 31 * 86400;
        Assert.DoesNotContain(PayersOf(monthsAgo: 0), payer => payer.rid == me.Role.rid);
        _world.Rankings.CountPayment(me.Role, 1);
        Assert.Equal(me.Role.rid, PayersOf(monthsAgo: 0)[0].rid);
        Assert.Equal(then, PayersOf(monthsAgo: 1).Select(payer => (payer.rid, payer.price)));
        // A new look has to show in both months, though ranks and sums of the old one stay as they
        // were.
        me.Role.rawImageId = 100005;
        _world.Looks.ShowBody(me);
        Assert.All([0, 1], month => Assert.Equal(100005, PayersOf(month)[0].imageId));

        List<RechargeRankProtocl_GetRechargeRankInfo.response.rechargeRankInfo> PayersOf(int monthsAgo)
        {
            // The dates come newest first: index 0 is the current month, 1 the one before. The
            // chosen overDate then asks for that month's payers.
            var months = RuleTests.Ask<RechargeRankProtocl_GetRankDateList.response>(me,
                new RechargeRankProtocl_GetRankDateList.request()).list!;
            return RuleTests.Ask<RechargeRankProtocl_GetRechargeRankInfo.response>(me,
                new RechargeRankProtocl_GetRechargeRankInfo.request { overDate = months[monthsAgo].overDate }).list!;
        }
    }
}
