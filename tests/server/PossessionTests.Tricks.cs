/*
 * Tests that nobody gains by cutting his line, fighting friends or timing his return, and that an
 * honest player loses nothing by it. Fights are started directly in the world, moved on by Pass
 * and left with Leave; a login then brings the role back, and its packets show what it is told.
 * Where a server restart matters, Write and Read stand for it, and players must then be taken from
 * _world.Players again. FightTogether, Order and ComeBack set up and play shared battles,
 * TeamOfOnePlayer puts both roles under one account, and OutlastPatience lets time run.
 */
using Server;

namespace Tests;

// What somebody tries who wants something for nothing.
public sealed partial class PossessionTests
{
    [Fact]
    public void DuelsBringNothingAndTakeNothing()
    {
        (_ann.Role.hp, _bob.Role.hp) = (7, 9);
        // Three duels in a row, so that a gain from repeating them would show as well.
        for (var i = 0; i < 3; i++)
        {
            _world.Battles.StartDuel(_ann, _bob);
            // Nobody gives an order, so the duel has to come to its end by time alone.
            while (_ann.Fight != null)
                _world.Pass(1);
            (_ann.Role.status, _bob.Role.status) = (0, 0);
        }

        // Unequal health, 7 and 9, would betray an exchange between the two as well as a loss.
        Assert.Equal((7, 9, 0), (_ann.Role.hp, _bob.Role.hp, _ann.Victories + _bob.Victories));
        // The feat must not even be entered, so the keys are checked and not the values.
        Assert.DoesNotContain((long)Feat.Battles, _ann.Feats.Keys.Concat(_bob.Feats.Keys));
    }

    /// <summary>Whoever is alone in a battle has the end of it at once, and hears of it when he is back.</summary>
    [Theory]
    [InlineData(1, false, TextId.BattleLostStones)]
    [InlineData(9000, true, TextId.BattleWonAway)]
    public void ACutLineSavesNothing(long strength, bool isWon, TextId told)
    {
        // One number sets health and attack alike and so decides the battle: 1 loses it, 9000 wins
        // it.
        _ann.Role.hp = _ann.Role.hpMax = _ann.Role.physicalAttack = strength;
        _ann.Role.level = 3;
        _ann.Role.stone = 100;
        _world.Wild.Start(_ann, [Common.m_Configs.GetMonsterByID(1001)!, Common.m_Configs.GetMonsterByID(1003)!]);
        _ann.Fight!.Pass(1);
        _ann.Leave();
        // No time passes after Leave, so the battle must have been decided within that call.
        Assert.Equal(((long)RoleStatus.NORMAL, null), (_ann.Role.status, _ann.Fight));
        // Defeat costs 6 of the 100 stones; victory must bring some.
        Assert.True(isWon ? _ann.Role.stone > 100 : _ann.Role.stone == 94);
        _world.Receive(_ann, new Role_RoleLogin.request { loginRid = _ann.Role.rid }, null);
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(_ann), tip => tip.lanID == (long)told);
    }

    [Fact]
    public void WhoeverIsCutOffInADuelHasLostIt()
    {
        _world.Battles.StartDuel(_ann, _bob);
        _ann.Leave();
        Assert.Equal(((long)RoleStatus.NORMAL, null), (_ann.Role.status, _ann.Fight));
        // Ann is out at once, but the duel is not taken away from Bob, who is still there.
        Assert.NotNull(_bob.Fight);
        ComeBack(_ann);
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(_ann), tip => tip.lanID == (long)TextId.DuelLostWithLine);
    }

    /// <summary>Whether he leads, is back in time, or is the last of them to go.</summary>
    [Theory]
    [InlineData(true, false, false)]
    [InlineData(false, false, false)]
    [InlineData(true, true, false)]
    [InlineData(true, false, true)]
    public void ALostLineCostsNobodyHisShare(bool isLeader, bool isBack, bool goBoth)
    {
        // Ann leads the team that FightTogether forms, so whoever is cut off is the leader exactly
        // when Ann is chosen.
        var (cut, other) = isLeader ? (_ann, _bob) : (_bob, _ann);
        var fight = FightTogether();
        cut.Leave();
        // Unlike a lone fighter, he stays in the battle while somebody of his team is still there.
        Assert.Equal((fight, (long)RoleStatus.BATTLE), (cut.Fight, cut.Role.status));
        // One order starts the turn, so the others don't wait for a command from the lost line.
        Order(other);
        Assert.True(fight.IsPlaying);
        if (isBack)
            ComeBack(cut);
        if (goBoth)
            other.Leave();
        Say(other, new Battle_BattlePlayOver.request());
        // Ten seconds leave time for the battle to close. Whoever is back sends his heartbeat in
        // each of them, as a living client does.
        for (var second = 0; second < 10; second++)
        {
            _world.Pass(1);
            if (isBack)
                Say(cut, new System_Heart.request());
        }

        // Both get the same share, one victory and some stones, whichever of them was cut off.
        Assert.All([cut, other], player => Assert.Equal((null, 1, true), (player.Fight, player.Victories, player.Role.stone > 0)));
        // Only somebody who was still away at the end is told of it at login. Whoever came back in
        // time has seen it himself.
        ComeBack(cut);
        Assert.Equal(!isBack,
            RuleTests.Heard<Other_SystemTip.request>(cut).Exists(tip => tip.lanID == (long)TextId.BattleWonAway));
    }

    [Fact]
    public void WhoeverComesBackIntoABattleCommandsInItAgain()
    {
        var fight = FightTogether();
        _ann.Leave();
        ComeBack(_ann);
        // Before her return Bob's order alone would have been enough. Now the turn waits for Ann's
        // too.
        Order(_bob);
        Assert.False(fight.IsPlaying);
        // ComeBack empties the packets, so this one was sent after her return. It is still turn 1,
        // as none has been played.
        var begin = RuleTests.Heard<Battle_BattleCmdBegin.request>(_ann).Last();
        Assert.Equal((true, 1), (begin.canRoleSend, begin.turn));
        Order(_ann);
        Assert.True(fight.IsPlaying);
    }

    /// <summary>It has shown all that the others wait for.</summary>
    [Fact]
    public void NobodyWaitsForWhoeverIsCutOffWhileATurnIsShown()
    {
        _ann.Role.fastBattleFlg = true;
        var fight = FightTogether();
        Order(_bob);
        Assert.True(fight.IsPlaying);
        _bob.Leave();
        // Neither player reports that he has seen the turn, yet two seconds are enough once Bob's
        // line is gone.
        _world.Pass(2);
        Assert.True(fight.IsOver);
    }

    /// <summary>
    /// Forms the team with Ann at its head, and her start draws Bob in as well. With health and
    /// attack of 9000 against one monster, a single turn is meant to settle it.
    /// </summary>
    private Fight FightTogether()
    {
        foreach (var role in new[] { _ann.Role, _bob.Role })
            role.hp = role.hpMax = role.physicalAttack = 9000;
        _world.Teams.Form([_ann, _bob]);
        _world.Wild.Start(_ann, [Common.m_Configs.GetMonsterByID(1001)!]);
        return _ann.Fight!;
    }

    /// <summary>
    /// A plain attack by the role itself on any target, so that tests need not know who stands
    /// where.
    /// </summary>
    private void Order(Player player) => Say(player, new Battle_BattleRoleCmd.request
    {
        roleType = (long)RoleType.ROLE,
        cmdType = (long)BattleCmd.ATTACK,
        cmdTarget = Battles.AnyTarget,
    });

    /// <summary>As the client does: whoever fights asks for his battle.</summary>
    private void ComeBack(Player player)
    {
        // Whatever a test reads afterwards has been sent since the return.
        player.Packets.Clear();
        Say(player, new Role_RoleLogin.request { loginRid = player.Role.rid });
        // Asked after the login, because the status only then shows whether the battle still waits
        // for him.
        if (player.Role.status == (long)RoleStatus.BATTLE)
            Say(player, new Battle_BattleAllInfo.request());
    }

    /// <summary>Their lines break one after the other when his window closes.</summary>
    [Fact]
    public void TheRolesOfOnePlayerSeeTheirBattleThroughTogether()
    {
        var own = TeamOfOnePlayer();
        foreach (var role in own.Select(role => role.Role))
            role.hp = role.hpMax = role.physicalAttack = 9000;
        _world.Wild.Start(_ann, [Common.m_Configs.GetMonsterByID(1001)!]);
        // Bob's line still holds, so the battle must go on with Ann in it. It is decided only when
        // the second line breaks.
        _ann.Leave();
        Assert.Equal(((long)RoleStatus.BATTLE, _bob.Fight), (_ann.Role.status, _ann.Fight));
        _bob.Leave();
        Assert.All(own, role => Assert.Equal(((long)RoleStatus.NORMAL, null), (role.Role.status, role.Fight)));
        // Nobody has come back yet, so the news is looked for among what is untold, not among the
        // packets.
        Assert.All(own, role => Assert.Contains(role.Untold, news => news.Tip?.lanID == (long)TextId.BattleWonAway));
    }

    /// <summary>While he looks at a third one.</summary>
    [Fact]
    public void TheRolesOfOnePlayerFightByThemselvesUntilHeLooksAtOneOfThem()
    {
        TeamOfOnePlayer();
        _world.Wild.Start(_ann, [Common.m_Configs.GetMonsterByID(1001)!]);
        // Only Ann reports this, yet both roles must get orders without their player.
        _world.Receive(_ann, new Battle_Unwatched.request(), null);
        Assert.Equal([true, true], HaveOrders());
        // A look through Bob's eyes takes the orders back from both, so the player commands the
        // whole team again.
        _world.Receive(_bob, new Battle_BattleAllInfo.request(), null);
        Assert.Equal([false, false], HaveOrders());

        // Counts characters alone; monsters among the fighters would spoil the comparison.
        List<bool> HaveOrders() => [.. _ann.Fight!.Fighters.Where(fighter => fighter.IsCharacter).Select(fighter => fighter.Order != null)];
    }

    /// <summary>And has had the time to bring them all in again.</summary>
    [Fact]
    public void TheRolesOfOnePlayerStayTogetherUntilHeIsBack()
    {
        var own = TeamOfOnePlayer();
        // A scripted companion sits in the team as well, so the check below takes just the first
        // two members.
        _world.Teams.Seat(_ann, new(_world, new()) { IsScripted = true });
        own.ForEach(role => role.Leave());
        OutlastPatience();
        Assert.Equal(own, _ann.Team!.Take(own.Count));
        // Ann's return must not cost Bob his place straight away: he stays through another forty
        // seconds.
        _world.Receive(_ann, new Role_RoleLogin.request { loginRid = _ann.Role.rid }, null);
        OutlastPatience();
        Assert.Same(_ann.Team, _bob.Team);
        // Two minutes more, 160 seconds since the login in all, and a role that is still not back
        // has lost its place.
        for (var more = 0; more < 3; more++)
            OutlastPatience();
        Assert.Null(_bob.Team);
    }

    [Fact]
    public void WhoeverSleepsOnGoesOnByHimselfOnceHisLeaderIsAwake()
    {
        var own = TeamOfOnePlayer();
        own.ForEach(role => role.Role.offLineTime = 600);
        // Only the leader asks to go on while away, but both roles then leave.
        Say(_ann, new NewRole_RoleAfk.request());
        own.ForEach(role => role.Leave());
        _world.Read(_world.Write());
        // Reading the saved world builds its players anew, so _ann and _bob no longer stand for
        // those that live in it.
        var (ann, bob) = (_world.Players[_ann.Role.rid], _world.Players[_bob.Role.rid]);
        OutlastPatience();
        Assert.True(bob.IsFollowing);
        _world.Receive(ann, new Role_RoleLogin.request { loginRid = ann.Role.rid }, null);
        // The login alone changes nothing yet. Bob stops following only after the wait, and even
        // then stays in the team.
        Assert.True(bob.IsFollowing);
        OutlastPatience();
        Assert.Equal([ann, bob], bob.Team);
        Assert.False(bob.IsFollowing);
    }

    /// <summary>
    /// Forty steps of one second, so that whatever is checked at each pass is checked as it would
    /// be in play.
    /// </summary>
    private void OutlastPatience()
    {
        for (var second = 0; second < 40; second++)
            _world.Pass(1);
    }

    /// <summary>
    /// Both roles are entered under one account, which is what makes them one player's. Ann comes
    /// first and so leads the team.
    /// </summary>
    private List<Player> TeamOfOnePlayer()
    {
        _world.Accounts.Register("ann", "secret");
        List<Player> own = [_ann, _bob];
        _world.Accounts.Find("ann")!.Roles.AddRange(own.Select(role => role.Role.rid));
        _world.Teams.Form([.. own]);
        return own;
    }

    [Fact]
    public void WhoeverPlaysOnIsNotAway()
    {
        (_ann.Role.hp, _ann.Role.offLineTime) = (1, 600);
        // Ann has asked to go on while away but is still online, so a minute neither heals her nor
        // uses up her time. That begins with Leave.
        Say(_ann, new NewRole_RoleAfk.request());
        _world.Pass(60);
        Assert.Equal((1, 600), (_ann.Role.hp, _ann.Role.offLineTime));
        _ann.Leave();
        _world.Pass(60);
        Assert.True(_ann.Role.hp > 1 && _ann.Role.offLineTime < 600);
    }

    /// <summary>Each day brings its own time; what an hourglass has added stays until it is used.</summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(3, 1)]
    [InlineData(4, 0)]
    public void TheTimeOfAnHourglassDoesntEndWithTheDay(long usedHours, long left)
    {
        const long hourglass = 2027, hour = 3600;
        // From zero, so that the two hours found afterwards can only be the day's own.
        _ann.Role.offLineTime = 0;
        _world.Away.BeginDay(_ann);
        Assert.Equal(2 * hour, _ann.Role.offLineTime);
        _world.Bag.Give(_ann, hourglass, 1);
        var item = _ann.Items.Values.Single(item => item.itemId == hourglass);
        Say(_ann, new Item_ItemUse.request { itemIndex = item.itemIndex, itemNum = 1, itemScriptId = Away.Hourglass });
        Assert.Equal(4 * hour, _ann.Role.offLineTime);
        // The day's two hours are used before those of the hourglass. After 3 of 4 hours one hour
        // of the hourglass is left, and the new day makes it 2 + 1 = 3.
        _ann.Role.offLineTime -= usedHours * hour;
        _world.Away.BeginDay(_ann);
        Assert.Equal((2 + left) * hour, _ann.Role.offLineTime);
    }

    /// <summary>Also where its player has never let it seek any. He hears of its last battle with all others.</summary>
    [Fact]
    public void ARoleThatIsLeftInTheWildFights()
    {
        var area = Common.m_Configs.Encount[0];
        _world.Levels.Set(_ann, 20);
        _ann.Packets.Clear();                                              // what she has learnt with that
        (_ann.Role.map, _ann.Role.nowPos) = (area.mapId, new() { x = area.beginX, y = area.beginY });
        _ann.Role.offLineTime = 600;
        Say(_ann, new NewRole_RoleAfk.request());
        _ann.Leave();
        // Six seconds must be enough for her to be found in a battle.
        _world.Pass(6);
        Assert.NotNull(_ann.Fight);
        _ann.Wire = null;
        _world.Receive(_ann, new Role_RoleLogin.request { loginRid = _ann.Role.rid }, null);
        // Exactly one tip: the battle that her return cuts short is counted with the others and
        // not told separately.
        Assert.Equal([(long)TextId.WonWhileAway], RuleTests.Heard<Other_SystemTip.request>(_ann).Select(tip => tip.lanID));
    }

    [Fact]
    public void WhoeverComesBackHearsWhatHisRoleHasWonAlone()
    {
        _ann.Role.offLineTime = 600;
        Say(_ann, new NewRole_RoleAfk.request());
        _ann.Leave();
        // Enough for the next level and 7 more, so a report made from what is left after rising
        // would fall short.
        var exp = _world.Levels.NextLevel(_ann.Role.level) + 7;
        _world.Levels.Learn(_ann, exp, []);
        _ann.Victories += 3;
        _ann.Wire = null;                                                  // he comes by another line
        _world.Receive(_ann, new Role_RoleLogin.request { loginRid = _ann.Role.rid }, null);
        // Victories come first, then all the experience gained.
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(_ann), tip =>
            tip.lanID == (long)TextId.WonWhileAway && tip.paraList!.SequenceEqual(["3", $"{exp}"]));
    }

    /// <summary>Whoever plays on his own machine ends the server with the game, and comes back the next day.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ARoleThatSleepsFightsForTheTimeInWhichTheServerDidNotRun(bool isOver)
    {
        var area = Common.m_Configs.Encount[0];
        // Noon, so that an hour later is still the same day and no new day's time gets into the
        // reckoning.
        var now = new DateTimeOffset(2026, 12, 5, 12, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
        // The clock reads the variable itself, so adding to now later moves the world's time.
        _world.Now = () => now;
        _world.Days.Begin(_ann);
        _world.Levels.Set(_ann, 20);
        (_ann.Role.map, _ann.Role.nowPos) = (area.mapId, new() { x = area.beginX, y = area.beginY });
        _ann.Role.offLineTime = 1200;
        Say(_ann, new NewRole_RoleAfk.request());
        _ann.Leave();
        _world.Pass(1);
        _world.Read(_world.Write());
        // One case outlasts the 1200 seconds of the role and must leave 0. The other uses 600 and
        // leaves 600, with up to 20 less allowed.
        now += isOver ? 3600 : 600;

        var again = _world.Players[_ann.Role.rid];
        again.Wire = null;
        _world.Receive(again, new Role_RoleLogin.request { loginRid = again.Role.rid }, null);
        // More than ten victories within one login show that the lost time was fought through at
        // once.
        Assert.Equal((false, true), (again.Role.isAfk, again.Victories > 10));
        Assert.InRange(again.Role.offLineTime, isOver ? 0 : 580, isOver ? 0 : 600);
        Assert.Single(RuleTests.Heard<Other_SystemTip.request>(again), tip => tip.lanID == (long)TextId.WonWhileAway);
        Assert.Empty(RuleTests.Heard<Battle_BattleEnd.request>(again));    // hours of battles would choke his line
        Say(again, new Role_RoleLogin.request { loginRid = again.Role.rid });
        _world.Pass(1);
        // The report must fit through the new line with nothing missed.
        Assert.Equal(0, again.Missed);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void RolesThatSleepAsATeamFightTogetherWhoeverComesBackFirst(bool isLeader)
    {
        var area = Common.m_Configs.Encount[0];
        var now = new DateTimeOffset(2026, 12, 5, 12, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
        _world.Now = () => now;
        // Bob leads here, so isLeader means that he is the one who returns.
        _world.Teams.Form([_bob, _ann]);
        foreach (var one in new[] { _ann, _bob })
        {
            _world.Days.Begin(one);
            _world.Levels.Set(one, 20);
            (one.Role.map, one.Role.nowPos) = (area.mapId, new() { x = area.beginX, y = area.beginY });
            (one.Role.offLineTime, one.Role.isAfk) = (1200, true);
            one.Leave();
        }

        _world.Pass(1);
        // The clock jumps without any passes between, as if the server had stood still. Of 1200
        // seconds 900 are used, which leaves 300 at most.
        now += 900;
        var back = isLeader ? _bob : _ann;
        back.Wire = null;
        _world.Receive(back, new Role_RoleLogin.request { loginRid = back.Role.rid }, null);
        // One login settles the time for the whole team, including the role whose player is still
        // away.
        Assert.All([_ann, _bob], one => Assert.True(one.Victories > 10, $"{one.Role.name} has won {one.Victories} times"));
        Assert.All([_ann, _bob], one => Assert.InRange(one.Role.offLineTime, 270, 300));
    }

    [Fact]
    public void WhatABattleThatWasLeftHasCostIsToldAfterTheServerHasStartedAgain()
    {
        _ann.Role.hp = 1;
        // Ten monsters against one point of health make defeat certain.
        _world.Wild.Start(_ann, [.. Enumerable.Repeat(Common.m_Configs.GetMonsterByID(1001)!, 10)]);
        _ann.Leave();
        // The result is known but not yet told, so it has to survive being written and read.
        _world.Read(_world.Write());
        var again = _world.Players[_ann.Role.rid];
        _world.Receive(again, new Role_RoleLogin.request { loginRid = again.Role.rid }, null);
        // Either wording of a defeat will do, with stones lost or without, but it must be told
        // just once.
        Assert.Single(RuleTests.Heard<Other_SystemTip.request>(again),
            tip => tip.lanID is (long)TextId.BattleLost or (long)TextId.BattleLostStones);
    }

    [Fact]
    public void TravellersComeToWhoeverJoinsThem()
    {
        const int place = 17;
        var teams = Ask<NewRole_GetFarTeam.response>(_ann, new NewRole_GetFarTeam.request { mapId = place, beginIndex = 1, lastIndex = 9 });
        var before = _ann.Role.map;
        Assert.True(Ask<NewRole_JoinFarTeam.response>(_ann,
            new NewRole_JoinFarTeam.request { mapId = place, learderRid = teams.teamsInfo![0].learderRid }).isOK);
        // Ann's map before joining is the measure: she has not moved, and each member is found
        // there.
        Assert.All(_ann.Team!, member => Assert.Equal(before, member.Role.map));
    }

    /// <summary>Whoever joins a team elsewhere stays where he is, and pays for the way once he sets out.</summary>
    [Fact]
    public void TheWayToAFarTeamHasItsPrice()
    {
        const int place = 17, price = 800;
        var to = Common.m_Configs.GetTransferByID(place)!.point;
        _world.Teams.Form([_bob]);
        // Bob stands at the very point to which the transfer leads, so that the way to his team is
        // the one with the price.
        _world.Walking.Travel(_bob, to.map, to.x, to.y);
        // Sets her stones anew before each try, so a refusal can't influence the next one.
        bool Asks(long stones)
        {
            _ann.Role.stone = stones;
            return Ask<NewRole_JoinFarTeam.response>(_ann,
                new NewRole_JoinFarTeam.request { mapId = place, learderRid = _bob.Role.rid }).isOK;
        }

        // One stone short is refused, and the exact price is enough.
        Assert.False(Asks(price - 1));
        Assert.True(Asks(price));
        Assert.True(_world.Teams.Answer(_bob, _ann, News.JoinsTeam, says: true, _bob));
        // Joining has only checked her stones: she still has all 800 and is still on her first
        // map.
        Assert.Equal((World.StartMap, price), (_ann.Role.map, _ann.Role.stone));
        Say(_ann, new Team_ReturnTeam.request());
        // Setting out takes the 800 and brings her to Bob's map, where she follows him.
        Assert.Equal((to.map, 0, true), (_ann.Role.map, _ann.Role.stone, _ann.IsFollowing));
    }

    /// <summary>Less than a line of tasks brings is not enough for those who would do it.</summary>
    [Theory]
    [InlineData(100, false)]
    [InlineData(90_000, true)]
    public void NobodySellsALineOfTasksForLessThanItBrings(long price, bool isDone)
    {
        var now = _world.Now();
        _world.Now = () => now;
        _world.Bag.Earn(_ann, (ECurrecyType.Stone, price));
        // The first line whose reward is worth more than 100, so the lower price is sure to lie
        // below it.
        var line = Common.m_Configs.WtaskMarketSet.SelectMany(set => set.taskList)
            .First(group => _world.Market.WorthOfAll(Common.m_Configs.GetTaskExplanByID(group)!.reward) > 100);
        // The errand names a single task, the first step of the line, while finishTasks below
        // holds the number of the line itself.
        _world.Errands.Offer(_ann.Role.rid, line * Tasks.StepsOfGroup + 1L, ECurrecyType.Stone, price);
        now += 3600;
        _world.Pass(1);
        // A role without any finished tasks has null here, which counts as not done.
        Assert.Equal(isDone, _ann.Role.finishTasks?.Contains(line) == true);
    }

    [Fact]
    public void NobodyPaysForALookThatHeWouldNotSee()
    {
        _ann.Role.denar = 100_000;
        var (own, other) = (_ann.Role.rawImageId, Characters.Images[1][0]);
        void Change(long image) => Say(_ann, new Role_NomalHandle.request { type = 49, extra = image, str = "1" });
        // The look that she already has must cost nothing.
        Change(own);
        _ann.Role.imageId = 1;                                             // what it wears
        Change(other);
        // Neither request may take money or change the look, the second because something else is
        // worn over it.
        Assert.Equal((100_000, own), (_ann.Role.denar, _ann.Role.rawImageId));
        // Worn and own look agree again, so the same request now goes through and is paid for.
        _ann.Role.imageId = own;
        Change(other);
        Assert.True(_ann.Role.denar < 100_000 && _ann.Role.rawImageId == other);
    }
}
