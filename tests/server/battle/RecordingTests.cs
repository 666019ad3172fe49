/*
 * Checks how battles are kept to be watched again: the lists that clients ask for, the newspaper
 * of the manor wars, and the wars and duels that fill both. A shipped world starts without
 * recordings, and asking for a list or a newspaper is what makes them up, so the order of
 * questions matters in several tests. Questions go through Names or RuleTests.Ask, and what they
 * leave behind is read from the world's Recordings and Wars. Tests that need a certain hour
 * replace the world's clock with a local variable, which they move by hand, and let the world live
 * on with Pass.
 */
using Server;

namespace Tests;

/// <summary>Battles to be watched again, as the lists of clients ask for them.</summary>
public sealed class RecordingTests : IDisposable
{
    /// <summary>
    /// These go out as the type of Other_GetVideos. The last is also left out of the script numbers
    /// of NPCs in WhoeverTellsOfNoBattlesHasNone, as that one does have battles to tell.
    /// </summary>
    private const long OfFamilies = 1, OfMelees = 2, OfTheStoryteller = 5020;

    /// <summary>
    /// xUnit makes a new instance of the class for each case, so no case sees recordings that
    /// another has made.
    /// </summary>
    private readonly World _world = Worlds.Shipped();
    private readonly Folder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void EachListHasBattlesOfItsOwnKind()
    {
        var (families, melees, his) = (Names(OfFamilies), Names(OfMelees), Names(OfTheStoryteller));
        Assert.All([families, melees, his], Assert.NotEmpty);
        // Union drops doubles, so the counts agree only if no name comes twice, be it within a
        // list or in two of them. With 3, 4 and 2 names and one shared, it would be 9 against 8.
        Assert.Equal(families.Count + melees.Count + his.Count, families.Union(melees).Union(his).Count());
        Assert.All(his, name => Assert.Contains("說書人", _world.Recordings.All.Find(r => r.Name == name)!.Info.leftRoleName));
        Assert.All(families, name => Assert.NotNull(_world.Recordings.Video("videos/" + name)));
    }

    /// <summary>Lists, the newspaper and the tables of the peak go on telling of them.</summary>
    [Fact]
    public void BattlesOfEachKindOutlastTheServer()
    {
        var now = _world.Now();
        // The lambda holds the variable, not its value, so adding to now later moves the clock of
        // the world too.
        _world.Now = () => now;
        // The answer is not looked at. ToList walks it to its end, because a lazy sequence does
        // its work only while it is read.
        _world.Peak.TellSeason(_world.Players[1], new()).ToList();
        now += Peak.SecondsToGuess;
        _world.Pass(1);
        // Names makes up the lists while it asks, so this has to come before Write, or the new
        // world would read a state without them. Single also proves that the season has left one
        // record.
        List<string> names = [.. Names(OfFamilies), .. Names(OfMelees), .. Names(OfTheStoryteller), _world.Peak.Records.Single().Name];
        var next = Worlds.New();
        next.Tables = _world.Tables;
        next.Read(_world.Write());
        Assert.All(names, name => Assert.Equal(_world.Recordings.Video("videos/" + name)!, next.Recordings.Video("videos/" + name)));
    }

    /// <summary>Each battle that is made up for a list pushes out one that somebody has fought.</summary>
    [Fact]
    public void WhoeverTellsOfNoBattlesHasNone()
    {
        // An NPC without a script yields 0, which is then asked for like any other number. Except
        // also drops repeated numbers.
        Assert.All(_world.Tables.Npc.Select(npc => (long)npc.script.FirstOrDefault()).Except([OfTheStoryteller]),
            line => Assert.Empty(Names(line)));
        // Comes last, since an empty answer alone wouldn't show whether asking had made up battles
        // behind it.
        Assert.Empty(_world.Recordings.All);
    }

    /// <summary>Whoever hunts all day keeps the duels in their list, and nobody sees his hunt.</summary>
    [Fact]
    public void WildBattlesTakeNoPlaceOfDuels()
    {
        var duels = Names(OfMelees);
        for (var i = 0; i < 40; i++)
        {
            // Neither IsDuel nor Manor is set, which tells this recording from the duel of a war
            // that is kept further below.
            var hunt = new Recording { Info = { leftRoleName = "狐狸" } };
            hunt.Add(new(), []);
            _world.Recordings.Keep(hunt);
        }

        Assert.Equal(duels, Names(OfMelees));
        // The lists could be right while hunts still take up room, so the whole store is counted:
        // the melees are all there is in it.
        Assert.Equal(duels.Count, _world.Recordings.All.Count);
    }

    /// <summary>What has no replays left is fought out anew, by others than its newspaper names.</summary>
    [Fact]
    public void ManyBattlesForOneManorTakeNoPlaceOfThoseForAnother()
    {
        // Asked before the flood, so that manor 1 has recordings that could be pushed out.
        var before = NamesFor(1);
        for (var i = 0; i < 100; i++)
        {
            var battle = new Recording { Manor = 4, IsDuel = true, Info = { leftRoleName = "狐狸" } };
            battle.Add(new(), []);
            _world.Recordings.Keep(battle);
        }

        Assert.NotEmpty(before);
        // Asking again would fight out anew what had been lost, under other names, so equal names
        // mean that the first recordings are still there.
        Assert.Equal(before, NamesFor(1));

        List<string> NamesFor(long manor)
        {
            // Called for what it leaves in Wars.Records, which is read next. ToList makes sure
            // that it runs to its end.
            _world.Wars.ListVideos(_world.Players[1], new() { manorId = manor, isGetTimeList = true }).ToList();
            return [.. _world.Wars.Records.Where(record => record.Manor == manor).Select(record => record.Name)];
        }
    }

    /// <summary>Friendly duels are fought at any hour, melees aren't.</summary>
    [Fact]
    public void MeleesDontTellOfFriendlyDuels()
    {
        var me = Enter();
        _world.Battles.Spar(me, "小草", 100000);
        Battles.SeeOut(me.Fight!);
        // The tuple is evaluated from left to right, and that is needed: Names adds melees to the
        // recordings, after which Single would throw.
        var (friendly, duels) = (_world.Recordings.All.Single().Name, Names(OfMelees));
        Assert.Equal(friendly, duels[0]);
        var melees = RuleTests.Ask<RandomPkRec_GetRandomPkNewspaperDateList.response>(me,
            new RandomPkRec_GetRandomPkNewspaperDateList.request()).timeList!;
        var told = melees.SelectMany(day => RuleTests.Ask<RandomPkRec_GetRandomPkVideos.response>(me,
            new RandomPkRec_GetRandomPkVideos.request { year = day.year, month = day.month, day = day.day }).videosInfos!).ToList();
        // The friendly duel is the latest and stands first in the list, so Skip(1) takes it off.
        // The newspaper tells the rest from the oldest to the latest, hence Reverse.
        Assert.Equal(duels.Skip(1), told.Select(video => video.fname).Reverse());
    }

    /// <summary>Whoever looks at families that practise still finds the wars of the calendar, and nothing else.</summary>
    [Fact]
    public void PracticeIsToldByNoList()
    {
        var (me, begin) = (Enter(), _world.Now());
        var now = begin;
        _world.Now = () => now;
        Assert.NotEmpty(_world.Wars.Duels(0));
        // Time and world go on together, second by second, until what was being fought is over.
        for (; _world.Wars.Current != null; now++)
            _world.Pass(1);
        Assert.NotEmpty(RuleTests.Ask<Other_GetManorFightNewspaperDateList.response>(me,
            new Other_GetManorFightNewspaperDateList.request { manorId = 1 }).timeList!);
        Assert.NotEmpty(_world.Wars.Records);
        // Whatever was fought while the loop ran would bear a time of begin or later, so these
        // records can't come from it.
        Assert.All(_world.Wars.Records, record => Assert.True(record.Info.time < begin));
    }

    [Fact]
    public void TheNewspaperBeginsWithTheLatestWarAndNamesWhoHoldsTheManor()
    {
        var me = Enter();
        var manors = RuleTests.Ask<Other_GetManorFightNewspaperManorList.response>(me, new Other_GetManorFightNewspaperManorList.request());
        Assert.NotEmpty(manors.manorIdList!);
        foreach (var manor in manors.manorIdList!)
        {
            var days = RuleTests.Ask<Other_GetManorFightNewspaperDateList.response>(me,
                new Other_GetManorFightNewspaperDateList.request { manorId = manor }).timeList!;
            // The date in the list of manors has to be an upper bound for the days of all of them,
            // not just of one.
            Assert.All(days, day => Assert.True(day.beginDate <= manors.newBeginDate));
            var paper = RuleTests.Ask<Other_GetManorFightNewspaper.response>(me,
                new Other_GetManorFightNewspaper.request { manorId = manor, beginDate = days.Max(day => day.beginDate) });
            Assert.Equal(_world.Manors.HolderOf(manor)!.Name, paper.winGuildInfo!.winGuildName);
            Assert.Contains(paper.roleFightInfoList!, loser => loser.roleGuildName != paper.winGuildInfo.winGuildName);
        }
    }

    [Theory]
    [InlineData(5)]                                                        // while one is being fought
    [InlineData(65)]
    public void FormerWarsWereFoughtByTheCalendar(int minutesAfterOne)
    {
        // NextFight is asked while the world still has its own clock. From the next line on, the
        // time stands still.
        var now = _world.Manors.NextFight(1) + 60 * minutesAfterOne;
        _world.Now = () => now;
        var me = Enter();
        foreach (var manor in new long[] { 1, 2, 3, 4 })
        {
            var days = RuleTests.Ask<Other_GetManorFightNewspaperDateList.response>(me,
                new Other_GetManorFightNewspaperDateList.request { manorId = manor }).timeList!;
            Assert.Equal(3, days.Count);
            Assert.Contains(days, day => day.beginDate == _world.Manors.Holdings[manor].Since);
            Assert.All(days, day =>
            {
                // The calendar in the tables is compared in the time of UTC+8, whatever the zone
                // of the machine that runs the test.
                var at = DateTimeOffset.FromUnixTimeSeconds(day.beginDate).ToOffset(TimeSpan.FromHours(8));
                Assert.True(day.beginDate < _world.Now());
                // DayOfWeek counts Sunday as 0, and the remainder turns a 7 in the table into that
                // 0, while 1 to 6 stay Monday to Saturday.
                Assert.Contains(_world.Tables.GetConfig().manorFight!, fight => fight.manorId == manor
                    && fight.week % 7 == (int)at.DayOfWeek && (fight.hour, fight.min) == (at.Hour, at.Minute));
            });
        }
    }

    /// <summary>Nobody ran the server, or the machine slept. Players could not defend what they hold.</summary>
    [Theory]
    [InlineData(false, 7200)]
    [InlineData(false, 150)]
    [InlineData(true, 7200)]
    public void AMissedWarHasBeenFoughtByPeopleOfTheTown(bool isHeldByPlayers, long after)
    {
        var (me, now) = (Enter(), _world.Manors.NextFight(1) - 3600);
        var (begins, holder) = (_world.Manors.NextFight(1), _world.Families.All[5]);
        _world.Now = () => now;
        if (isHeldByPlayers)
            holder.Members[me.Role.rid] = new();
        _world.Manors.Hand(1, holder);
        _world.Pass(2);
        var next = Worlds.New();
        next.Tables = _world.Tables;
        next.Read(_world.Write());
        // The old world was written an hour before the war and the new one wakes after its
        // beginning, so neither has lived through that moment.
        now = begins + after;
        next.Now = () => now;
        next.Pass(2);
        // The new world has read its own players, so being online in the old one doesn't count
        // here.
        next.Players[1].Online = true;

        var fought = RuleTests.Ask<Other_GetManorFightNewspaperDateList.response>(next.Players[1],
            new Other_GetManorFightNewspaperDateList.request { manorId = 1 }).timeList!.Exists(day => day.beginDate == begins);
        if (isHeldByPlayers)
            Assert.Equal(holder.Id, next.Manors.HolderOf(1)!.Id);
        else
            Assert.True(fought);
        // Matters most for the 150 seconds, when a war told as if it had been fought to its end
        // could bear times still to come.
        Assert.All(next.Recordings.All, fight => Assert.True(fight.Info.time <= now));
    }

    [Fact]
    public void NoFamilyFoughtBeforeItWasFounded()
    {
        var me = Enter();
        var family = new Family { Id = 900, Name = "橡樹", Founded = _world.Now(), Members = _world.Families.All[5].Members };
        _world.Families.All[family.Id] = family;
        _world.Manors.Hand(1, family);
        RuleTests.Ask<Other_GetManorFightVideos.response>(me, new Other_GetManorFightVideos.request { manorId = 1, isGetTimeList = true });
        // Without records, the next check would pass without having looked at anything.
        Assert.NotEmpty(_world.Wars.Records);
        Assert.DoesNotContain(family.Name, _world.Wars.Records.SelectMany(record => new[] { record.LeftFamily, record.RightFamily }));
    }

    /// <summary>Windows show it as going on until they are told otherwise.</summary>
    [Fact]
    public void AWarThatNobodyWinsIsOverForEverybody()
    {
        var me = Enter();
        _world.Wars.Set(1, War.Gathering);
        // Drops what the gathering has sent, so that Single below counts just what the end of the
        // war sends.
        me.Packets.Clear();
        _world.Wars.Set(1, War.Over);
        Assert.Equal(0, Assert.Single(RuleTests.Heard<Other_SendManorFightIsOpen.request>(me)).manorId);
    }

    /// <summary>The leader has chosen to go; who follows him sees the same countdown. How many will fight beside each other is open
    /// until all have come.</summary>
    [Fact]
    public void WhoeverIsLedToTheFieldSeesHowLongTheWarLasts()
    {
        var me = Enter();
        var kinsman = _world.Create(new() { rid = 800, name = "Kinsman", imageId = 100000 });
        kinsman.Online = true;
        _world.Families.All[900] = new() { Id = 900, Name = "橡樹" };
        _world.Families.Enrol(me, 900);
        _world.Families.Enrol(kinsman, 900);
        _world.Teams.Form([me, kinsman]);
        _world.Wars.Set(1, War.Gathering);
        // The leader alone asks to go, yet both have to hear the status.
        _world.Receive(me, new NewGuild_NewGuildWarp.request { manorId = 1 }, null);
        Assert.All([me, kinsman],
            player => Assert.Equal(War.Gathering, Assert.Single(RuleTests.Heard<NewManor_SendManorFightStatus.request>(player)).status));
        Assert.Equal(3, RuleTests.Ask<Other_GetManorFightGuildInfoList.response>(me,
            new Other_GetManorFightGuildInfoList.request()).vsMode);
    }

    /// <summary>The list of families says how many fight beside each other: as many as the smallest of them has there.</summary>
    [Theory]
    [InlineData(0, 3)]
    [InlineData(3, 3)]
    [InlineData(2, 2)]
    [InlineData(1, 1)]
    public void AsManyFightAsTheWarIsNamedFor(int present, int perSide)
    {
        var me = Enter();
        var field = _world.Tables.GetConfig().manorFightMap[0].map;
        _world.Families.All[900] = new() { Id = 900, Name = "橡樹" };
        foreach (var rid in Enumerable.Range(800, 4))
        {
            var kinsman = _world.Create(new() { rid = rid, name = $"Kin{rid}", imageId = 100000, level = 30 });
            kinsman.Online = true;
            _world.Families.Enrol(kinsman, 900);
            // One more than present goes to the field: with present = 2 these are 800, 801 and
            // 802. The last of them, 802, is then set to watch a recording, which leaves two to
            // fight. With 0, only 800 is there and he watches, so the war stays at three a side.
            kinsman.Role.map = rid <= 800 + present ? field : kinsman.Role.map;
        }

        // Whoever looks at a recording keeps nobody waiting.
        _world.Players[800 + present].Role.status = (long)RoleStatus.WATCHV;

        _world.Wars.Set(1, War.Fighting);
        _world.Pass(1);
        Assert.Equal(perSide, RuleTests.Ask<Other_GetManorFightGuildInfoList.response>(me,
            new Other_GetManorFightGuildInfoList.request()).vsMode);
        var duels = _world.Wars.Duels(0).ToList();
        // Comparing the distinct fighters with the same number shows that nobody fills two places:
        // with two a side, both are 4.
        Assert.All(duels, duel => Assert.Equal((2 * perSide, 2 * perSide),
            (duel.Fight.People, duel.Fighters.Distinct().Count())));
        Assert.Equal(present, duels.Sum(duel => duel.Fight.Players.Count));
    }

    /// <summary>Those who watch see all duels beside each other.</summary>
    [Fact]
    public void NobodyFightsTwoDuelsAtOnce()
    {
        var now = _world.Now();
        _world.Now = () => now;
        for (var hour = 0; hour < 6; hour++, now += 3600)
        {
            var duels = _world.Wars.Duels(0).ToList();
            // With a single duel, the next check could not find anybody who fights in two.
            Assert.True(duels.Count > 1);
            Assert.Distinct(duels.SelectMany(duel => duel.Fighters));
            // Ends this war, so that the next hour is not answered with the same duels.
            _world.Wars.Set(_world.Wars.Current!.Manor, War.Over);
        }
    }

    /// <summary>Whoever watches, or asks for the recordings, sees somebody win.</summary>
    [Fact]
    public void PeopleDecideDuelsBeforeTheWarIsOver()
    {
        var me = Enter();
        _world.Wars.Set(1, War.Fighting);
        _world.Pass(1);
        var duel = _world.Wars.Duels(0).First();
        // This player belongs to no side and just watches, so the tip he hears below has reached
        // him as an onlooker.
        _world.Receive(me, new Battle_BattleWatch.request { targetRid = duel.Fight.NumberToWatch }, null);
        for (var second = 0; second < 250; second++)
            _world.Pass(1);
        Assert.Contains(_world.Wars.Current!.Sides, side => side.Won > 0);
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(me), tip => tip.lanID == (long)TextId.DuelIsWonBy
            && duel.Left.People.Concat(duel.Right.People).Any(one => one.name == tip.paraList![0]));
    }

    private Player Enter()
    {
        _world.Players[1].Online = true;
        return _world.Players[1];
    }

    /// <summary>
    /// Reads the first page only, and asks the recordings directly instead of sending a packet.
    /// Single throws unless there is exactly one answer of this type, and a missing list of videos
    /// counts as an empty one.
    /// </summary>
    private List<string> Names(long kind) =>
    [
        .. _world.Recordings.Videos(_world.Players[1], new Other_GetVideos.request { type = kind, page = 1 })
            .OfType<Other_GetVideos.response>().Single().videosInfos.OrEmpty().Select(video => video.fname),
    ];
}
