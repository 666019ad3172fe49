/*
 * Checks the history of melees that players can look up: its order, how it grows as time goes by,
 * and where a fighter is put when his melee ends. Most tests replace world.Now with a clock of
 * their own and then call world.Pass, which lets the world catch up with it. Finished melees are
 * kept in world.Melees.Over, which the tests fill through the Melee helper or read directly.
 */
using Server;

namespace Tests;

public sealed class MeleeHeroTests
{
    /// <summary>The latest melee comes first, and in each of them its winner.</summary>
    [Fact]
    public void RanksThoseOfEachMeleeByTheirWins()
    {
        const long day = 86400;
        var world = Worlds.New();
        var me = world.Players[1];
        me.Online = true;
        var now = world.Now();
        // The older melee goes in first, and in it the loser stands before the winner, so an
        // answer that merely copies the list fails.
        world.Melees.Over.AddRange([Melee(now - 2 * day, (1, 3), (2, 9)), Melee(now - day, (1, 5), (2, 4))]);

        var melees = RuleTests.Ask<NewRank_GetRandPkMvpRankDateInfo.response>(me, new NewRank_GetRandPkMvpRankDateInfo.request()).dateList!;
        // Each tuple is rid, wins and damage. The helper makes damage ten times the wins, so 9
        // wins show as 90.
        Assert.Equal([[(1L, 5L, 50L), (2, 4, 40)], [(2, 9, 90), (1, 3, 30)]], melees.Select(melee =>
            RuleTests.Ask<NewRank_GetRandPkMvpRankInfo.response>(me, new NewRank_GetRandPkMvpRankInfo.request { dateStr = melee })
                .rankList!.Select(hero => (hero.rid, hero.mvpTimes, hero.allDamge))));
    }

    /// <summary>The one in which a player has fought stays in the list, too.</summary>
    [Fact]
    public void AMeleeThatNoPlayerJoinsIsReported()
    {
        const long hour = 3600;
        var world = Worlds.Shipped();
        var begin = world.Now() / hour * hour;
        var now = begin;
        world.Players[1].Online = true;
        // The lambda holds the variable and not its value, so each assignment to now in the loop
        // moves the world's clock.
        world.Now = () => now;
        world.Melees.Over.Add(Melee(begin - hour, (1, 3)));
        for (var i = 0; i < 30; i++)
        {
            foreach (var minute in new[] { 10, 40 })
            {
                now = begin + i * hour + minute * 60;
                world.Pass(1);
            }

            // Both passes of an hour lead to one newest report, dated to the full hour: for i = 2
            // that is begin + 7200.
            Assert.Equal(begin + i * hour, Reports().Max());
        }

        // Hours of newer melees have followed, yet the one with player 1 must still be listed as
        // the oldest.
        Assert.Equal(begin - hour, Reports().Min());

        List<long> Reports() => RuleTests.Ask<RandomPkRec_GetRandomPkNewspaperDateList.response>(world.Players[1],
            new RandomPkRec_GetRandomPkNewspaperDateList.request()).timeList!.ConvertAll(report => report.beginDate);
    }

    /// <summary>He is brought home when it ends, where nobody may meet him.</summary>
    [Fact]
    public void WhoeverLeavesTheGameInAMeleeIsNotSeenInTheTown()
    {
        var world = Worlds.Shipped();
        var (ann, bob) = (world.Players[1], world.Create(new() { name = "Bob" }));
        ann.Online = bob.Online = true;
        world.MapFile = SampleWorld.Map;
        world.Melees.Open(60);
        world.Receive(bob, new RandomPkRec_JoinorLeaveRandomPk.request { action = 1 }, null);
        Assert.NotEqual(ann.Role.map, bob.Role.map);
        bob.Leave();
        // Read before the clock is replaced: a lambda that asked world.Now itself would call
        // itself without end.
        var now = world.Now();
        // One more than the 60 given to Open, so the next pass finds the melee over.
        world.Now = () => now + 61;
        // What Ann heard earlier must not count, only what this pass tells her.
        ann.Packets.Clear();
        world.Pass(1);
        Assert.Equal(ann.Role.map, bob.Role.map);
        // Being told that he is gone (aoiDelete) is allowed; being shown him is not.
        Assert.DoesNotContain(RuleTests.Heard<Role_RoleInfoList.request>(ann).SelectMany(told => told.roleAttr!),
            seen => seen.rid == bob.Role.rid && !seen.aoiDelete);
    }

    /// <summary>Also those after one that a player had joined.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void MeleesAreReportedThatCameWhileTheServerStoodStill(bool isJoined)
    {
        const long hour = 3600;
        var world = Worlds.Shipped();
        world.MapFile = SampleWorld.Map;
        var now = world.Now() / hour * hour;
        if (!isJoined)
            world.Melees.Over.Add(Melee(now - 99 * hour, (1, 3)));
        now += hour / 4;
        world.Now = () => now - 99 * hour;
        world.Players[1].Online = true;
        world.Pass(1);
        if (isJoined)
            world.Receive(world.Players[1], new RandomPkRec_JoinorLeaveRandomPk.request { action = 1 }, null);
        world.Now = () => now;
        world.Pass(1);
        world.Pass(1);
        // Whole hours since each began, oldest first. The clock stands at a quarter past, so a
        // melee begun 3 hours before the full hour gives 3.25, cut to 3. Of the long gap only the
        // last three hours are filled in, once each in spite of two passes, and the running hour
        // is not in the list.
        Assert.Equal([99, 3, 2, 1], world.Melees.Over.Select(melee => (now - melee.Begin) / hour));
    }

    private static Melee Melee(long begin, params (long Rid, long Wins)[] fighters) => new()
    {
        Begin = begin,
        Fighters = [.. fighters.Select(fighter =>
            new MeleeFighter { Rid = fighter.Rid, Wins = fighter.Wins, Damage = 10 * fighter.Wins })],
    };
}
