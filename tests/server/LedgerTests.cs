/*
 * Checks that a gift, a wage or a code is had once in its period, also after the world was stored,
 * the role was made anew or the clock was set back. The tests own the time: the world asks _now,
 * which they move before they let the world pass or send requests. Enter makes a role of the
 * account and logs it in, Say sends what a client would, and Restart writes the world and reads it
 * again. A player that was fetched before a restart has to be fetched again from _world.Players.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Server;

namespace Tests;

/// <summary>What may be had once is had once, whoever asks again, and whenever.</summary>
public sealed class LedgerTests
{
    private const long Rounds = 5;

    private readonly World _world = Worlds.New();
    private readonly Account _account;
    /// <summary>
    /// Seconds since 1970. The world reads this field through a lambda, so an assignment moves its
    /// clock at once.
    /// </summary>
    private long _now = At(2026, 12, 24);

    public LedgerTests()
    {
        SampleWorld.Ship();
        (_world.Tables, _world.MapFile) = (Common.m_Configs, SampleWorld.Map);
        _world.Now = () => _now;
        _world.Accounts.Register("ann", "secret");
        _account = _world.Accounts.Find("ann")!;
    }

    /// <summary>An hour after midnight where the game is at home, which is the day before in Greenwich.</summary>
    private static long At(int year, int month, int day) =>
        new DateTimeOffset(year, month, day, 1, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();

    /// <summary>
    /// The dates are the first day of the next period. 24 December 2026 is a Thursday, so its week
    /// ends with Sunday the 27th, while month, season and year all end with the 31st.
    /// </summary>
    [Theory]
    [InlineData(Per.Day, "2026-12-25")]
    [InlineData(Per.Week, "2026-12-28")]
    [InlineData(Per.Month, "2027-01-01")]
    [InlineData(Per.Season, "2027-01-01")]
    [InlineData(Per.Year, "2027-01-01")]
    [InlineData(Per.Ever, null)]
    internal void PeriodsEndWithTheirLastDay(Per per, string? next)
    {
        var (player, what) = (Enter("安"), new Once("honey", Each.Role, per));
        _world.Ledger.Note(player, what);
        // What is had for ever has no next day. A day far in the future takes its place, and even
        // then it must still count as had.
        var day = DateTime.Parse(next ?? "2999-01-01", CultureInfo.InvariantCulture);
        // The parsed day carries no zone of its own, so it can be read as midnight eight hours
        // ahead of Greenwich, whatever the machine's zone is.
        var end = new DateTimeOffset(day, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
        // The last second of the period still counts, and the very next one begins the new period.
        _now = end - 1;
        Restart();
        Assert.True(_world.Ledger.Has(_world.Players[player.Role.rid], what));
        _now = end;
        Assert.Equal(next == null, _world.Ledger.Has(_world.Players[player.Role.rid], what));
    }

    /// <summary>Up to 2026 the chapters beyond the meadow were side stories with other numbers.</summary>
    [Fact]
    public void AnOlderRoleIsStillWhereItWasInTheStory()
    {
        var player = Enter("安");
        // Reading the world turns 17 and 18 into 1034 and 1035, which is 1017 more, and leaves
        // 1010 and 7 alone.
        player.Role.finishTasks = [1010, 7, 17, 18];
        player.Tasks.Clear();
        // A task's number is its chapter times 100000 plus a step. 19 becomes 1036, so 1900001
        // turns into 103600001, while 800001 of chapter 8 stays.
        player.Tasks[1900001] = new() { taskId = 1900001, taskStatus = 1, acceptTime = _now };
        player.Tasks[800001] = new() { taskId = 800001, taskStatus = 1, acceptTime = _now };
        Restart();
        player = _world.Players[player.Role.rid];
        Assert.Equal([1010, 7, 1034, 1035], player.Role.finishTasks!);
        Assert.Equal([800001, 103600001], player.Tasks.Values.Select(task => task.taskId).Order());
        // The key has to be renumbered along with the task.
        Assert.All(player.Tasks, held => Assert.Equal(held.Key, held.Value.taskId));
    }

    /// <summary>Whoever played meanwhile isn't kept from what each day brings until that day has come.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(366)]
    public void AClockThatWasAheadBlocksNothing(int days)
    {
        var player = Enter("安");
        // The role signs in, gets tasks and has an egg waiting while the clock is ahead. Only then
        // is the clock set back.
        _now += days * 86400L;
        _world.Pass(1);
        Say(player, new NewRoleWTask_GetTaskInfo.request());
        Say(player, new Role_EveryDayReward.request { day = 1 });
        var signed = player.Role.everyDayReward.times;
        player.Pets[1] = new() { petIndex = 1, isFusionEgg = true, fusionNextEatTime = _now + 60 };
        _now -= days * 86400L;
        // The world has to notice the earlier time before the role asks again.
        _world.Pass(1);
        // Signing in goes on with the next number, though the last one was signed on a later date.
        Say(player, new Role_EveryDayReward.request { day = signed + 1 });
        Assert.Equal(signed + 1, player.Role.everyDayReward.times);
        Assert.True(player.Pets[1].fusionNextEatTime <= _now);
        // With days = 1 this is the very day for which tasks were already given, and still new
        // ones must come.
        _now += 86400;
        _world.Pass(1);
        // Copied, because the live keys would change with the request and be compared with
        // themselves.
        var before = player.DayTasks.Keys.ToList();
        Say(player, new NewRoleWTask_GetTaskInfo.request());
        Assert.NotEmpty(player.DayTasks);
        Assert.Empty(player.DayTasks.Keys.Intersect(before));
    }

    private Player Enter(string name)
    {
        // Players are kept by the number that CreateRole returns. The login runs before the player
        // is handed out, so letters that it brings are already there.
        var player = _world.Players[_world.Accounts.CreateRole(_world.Accounts.Find("ann")!, new() { name = name }).Rid];
        Say(player, new Role_RoleLogin.request { loginRid = player.Role.rid });
        return player;
    }

    private void Restart() => _world.Read(_world.Write());

    private void Say(Player player, SprotoTypeBase request) => _world.Receive(player, request, null);

    [Fact]
    public void ARoleMadeAnewHasHadTheGiftsOfTheDay()
    {
        // Summed over all five roles, so that a gift which a second role gets again shows up in
        // the total.
        var (pets, things, stones) = (0, 0L, 0L);
        for (var i = 0; i < Rounds; i++)
        {
            var player = Enter($"第{i}");
            player.Mails.Clear();
            TakeAll(player);
            pets += player.Pets.Count;
            things += player.Items.Values.Sum(item => item.overlay);
            stones += player.Role.stone;
            // The day is marked for later roles too, although they get nothing for it.
            Assert.Equal(24, player.Role.everyDayReward.day);
            player.Online = false;
            _world.Accounts.DeleteRole(_account, player.Role.rid);
        }

        // A pet, the first day's prize, and what the statue and the war order give.
        Assert.Equal((1, 2, 700), (pets, things, stones));
    }

    /// <summary>
    /// Asks for the gifts without looking at the answers. A refusal shows only in what the player
    /// owns afterwards, so callers compare totals.
    /// </summary>
    private void TakeAll(Player player)
    {
        var statue = Common.m_Configs.GetNpcByID(7113)!;
        // The role is brought to the statue before it pays homage there.
        _world.Walking.Travel(player, statue.map, statue.x, statue.y);
        Say(player, new RechargeRankProtocl_MobaiRechargeNpc.request { trid = _world.Rankings.StatueFor(player).Single().npcExtraId });
        Say(player, new Role_EveryDayReward.request { day = 1 });
        Say(player, new Other_GetActivityRank.request { action = 2 });
        Say(player, new WarOrder_ReceiveWarOrderDayWages.request { pcRid = player.Role.rid });
        Say(player, new WarOrder_ReceiveWarOrderLevelGift.request { pcRid = player.Role.rid, levelID = 1 });
    }

    /// <summary>The same day of the next month is another one, also in windows that know the day alone.</summary>
    [Fact]
    public void SponsorsAreRewardedOnTheSameDayOfTheNextMonth()
    {
        var player = Enter("安");
        _world.Payments.AddExperience(player, 1500);
        // Both dates are the 24th. As vip.date holds the day of the month alone, it would look the
        // same in January unless a new day set it to 0.
        foreach (var now in new[] { At(2026, 12, 24), At(2027, 1, 24) })
        {
            _now = now;
            _world.Pass(1);
            Assert.Equal(0, player.Role.vip.date);
            var before = player.Items.Values.Sum(item => item.overlay) + player.Role.stone + player.Role.denar + player.Role.lockDenar;
            Say(player, new Role_Vip.request());
            var after = player.Items.Values.Sum(item => item.overlay) + player.Role.stone + player.Role.denar + player.Role.lockDenar;
            Say(player, new Role_Vip.request());
            // The first request must bring something, and the second must change nothing.
            Assert.True(after > before);
            Assert.Equal((24, after), (player.Role.vip.date,
                player.Items.Values.Sum(item => item.overlay) + player.Role.stone + player.Role.denar + player.Role.lockDenar));
        }
    }

    [Fact]
    public void ChestsThatNobodyOpenedComeByLetter()
    {
        var player = Enter("安");
        player.Mails.Clear();
        // The day before is the 23rd, so this round of 30 times is over when the role asks on the
        // 24th.
        player.Role.everyDayReward = new() { day = 23, times = 30, extra = [7, 22] };
        Say(player, new Role_EveryDayReward.request { day = -2 });
        Say(player, new Role_EveryDayReward.request { day = -2 });
        // Single also shows that the second request sent no further letter.
        Assert.Equal([(2013, 2), (2015, 1)], player.Mails.Single().emailAttach!.Select(gift => (gift.itemId, gift.itemNum)));
        Assert.Equal(0, player.Role.everyDayReward.times);
    }

    [Fact]
    public void WhoeverGuessesCodesWaitsBeforeTheNextOne()
    {
        var (player, code) = (Enter("安"), Common.m_Configs.GiftCode.Find(row => row.gifts.Count > 0)!.ID);
        TextId Try(string typed) => (TextId)_world.Cheques.Redeem(player, typed).lanID;
        // Wrong codes are answered as unknown only as long as free tries last.
        Assert.All(Enumerable.Range(0, _world.Limits.FreeSlips), guess => Assert.Equal(TextId.GiftCodeUnknown, Try($"{guess}")));
        // Even the right code is refused now. Three seconds later it is accepted.
        Assert.Equal(TextId.TooManyRequests, Try(code));
        _now += 3;
        Assert.Equal(TextId.GiftCodeTaken, Try(code));
    }

    /// <summary>Worlds that were stored before told it by the fields of each role.</summary>
    [Fact]
    public void WhatStoredRolesHadIsNotGivenAgain()
    {
        var (player, code) = (Enter("安"), Common.m_Configs.GiftCode.Find(row => row.gifts.Count > 0)!.ID);
        player.Mails.Clear();
        TakeAll(player);
        // As it was told then.
        (player.HomageOn, player.HasContestPet) = (_world.Days.Today, true);
        // The code is only noted here and never redeemed, so its gifts are missing from before.
        // Were it accepted below, the totals would differ.
        player.Codes = [code];
        var before = (player.Pets.Count, player.Items.Values.Sum(item => item.overlay), player.Role.stone);
        // Cuts each list of what was had out of the stored text, up to its first closing bracket.
        // The check below makes sure that none is left, otherwise that list alone could answer for
        // the old fields.
        var text = Regex.Replace(_world.Write(), @",""Had"":\[[^]]*]", "");
        Assert.DoesNotContain("\"Had\"", text);
        _world.Read(text);
        player = _world.Players[player.Role.rid];
        player.Online = true;
        TakeAll(player);
        Say(player, new Role_NomalHandle.request { type = 10, str = code });
        Assert.Equal(before, (player.Pets.Count, player.Items.Values.Sum(item => item.overlay), player.Role.stone));
    }
}
