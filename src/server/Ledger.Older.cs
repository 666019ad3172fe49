/*
 * Turns what older records say a role or an account has had into entries of the ledger. Both
 * TakeOver methods go through the private Note, which leaves out whatever's period is over by now
 * and adds to the times of an entry that is there already. A second run would therefore count
 * again whatever isn't emptied at the end.
 */
namespace Server;

// Worlds that were stored before there was a ledger.
internal sealed partial class Ledger
{
    /// <summary>What a role has had by its own record. Of things for one day, only today's matter.</summary>
    internal void TakeOver(Player player)
    {
        var (role, today) = (player.Role, player.Day == World.Days.Today);
        // The time decides in which period it was had: something monthly that was taken last month
        // ended with that month, and isn't noted. Without a time it counts as had now.
        void Add(bool had, Once what, long part = 0, long times = 1, long? time = null)
        {
            if (had)
                Note(Of(player, what.Each), what, part, times, time ?? Now);
        }

        // The argument is worked out even when HomageOn is null, hence the 0, which is then not
        // used.
        Add(player.HomageOn > 0, Rankings.Homage, time: Days.StartOf(player.HomageOn ?? 0));
        Add(player.SignedAt > 0, Days.Signed, time: player.SignedAt);
        Add(role.lastMonthCardGet > 0, Payments.MonthWage, time: role.lastMonthCardGet);
        Add(role.lastJiCardGet > 0, Payments.SeasonWage, time: role.lastJiCardGet);
        Add(role.firstReChargeReward, Payments.First);
        Add(player.HasContestPet == true, Contests.Pet, Tables.OpenActivity(Contests.Row)?.need.FirstOrDefault()?.petId ?? 0);
        Add(player.HasNewcomersGift == true, Contests.Newcomer, role.rid);
        player.Codes?.ForEach(code => Add(true, Cheques.CodeOf(code)));
        // Index counts from 0 and levels from 1: gifts of 1, 0, 1 become parts 1 and 3.
        foreach (var (at, taken) in (role.warOrder?.levelGiftReceive).OrEmpty().Index())
            Add(taken > 0, WarOrder.LevelGift, at + 1);

        foreach (var used in role.exchangeVipLimit.OrEmpty())
            Add(used.count > 0, Shops.ForSponsors, used.id, used.count);

        // The day of the month alone would also match the same day of an earlier month, so the
        // player's own day must be today's as well.
        Add(today && role.vip?.date == World.Days.DayOfMonth, Payments.Sponsor);
        Add(today && role.warOrder?.isDayReceive == true, WarOrder.Wage);
        Add(today && role.warOrderTaskList?.Count > 0, WarOrder.Task);
        Add(today && role.randTaskTimes > 0, Entrusts.Done, times: role.randTaskTimes);
        Add(today && World.Days.IsQuizOver(player), Days.QuizPrize);
        Add(player.DayTasks.Values.Any(task => task.overDate > Now), Bounties.DayTasks);
        (today ? player.Answered : null)?.ForEach(question => Add(true, Talks.Answered, question));
        (today ? role.active?.extra : null)?.ForEach(points => Add(true, Days.Effort, points));
        player.HomageOn = null;
        player.HasContestPet = player.HasNewcomersGift = null;
        player.Codes = null;
        player.Answered = null;
    }

    internal void TakeOver(Account account)
    {
        account.Codes?.ForEach(code => Note(account.Had, Cheques.CodeOf(code), 0, 1, Now));
        account.Codes = null;
    }
}

public sealed partial class Player
{
    /// <summary>
    /// Null once they have been taken over.
    /// </summary>
    [Kept] internal long? HomageOn;
    [Kept] internal bool? HasContestPet, HasNewcomersGift;
    [Kept] internal List<string>? Codes;
    [Kept] internal List<long>? Answered;
}
