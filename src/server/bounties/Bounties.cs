/*
 * Runs a market where a player offers a task of the day for a price paid in advance, and where a
 * player who takes it puts down a deposit until he has delivered. The bounties live in one list,
 * where requests find theirs by number, owner or taker, and state. List adds one as Listed, Take
 * starts the taker's time, and Complete, GiveUp or Return move it on. The state decides who may
 * still be paid. Mend returns what damaged bounties of a stored world owe.
 */
namespace Server;

/// <summary>The bounty market: tasks of the day are published for a price, others take them against a deposit.</summary>
public sealed partial class Bounties(World world) : Topic(world)
{
    /// <summary>
    /// MostKept holds only as far as ended bounties can be dropped: live ones stay, even beyond
    /// 300. MostListed cuts the two lists of records.
    /// </summary>
    private const int MostKept = 300, MostListed = 60;

    /// <summary>So many seconds a taker still sees what he has not finished in time.</summary>
    private const long FailureShown = 3600;

    /// <summary>
    /// In the order they were listed: trimming looks for the oldest from the front, and the records
    /// reverse it.
    /// </summary>
    [Kept("Bounties")] public readonly List<Bounty> All = [];
    /// <summary>
    /// Tasks of the day and bounties draw from the same count, which is raised before use.
    /// </summary>
    [Kept("_lastIndex", IsLast = true)] internal long LastNumber = 1;

    [Rule]
    internal IEnumerable<SprotoTypeBase> Publish(Player player, NewRoleWTask_UploadWtaskMarket.request q)
    {
        var now = Now;
        var task = player.DayTasks.GetValueOrDefault(q.uniqueIndex);
        // The offer has to end before the task does: with a finishTime of 60, more than 3600
        // seconds must be left.
        var isOK = task is { isDone: false, isMarketing: false } && IsFair(q.realPrice, q.rewardCurrency)
            && Tables.GetConfig().wtaskTimeList.Contains((int)q.finishTime)
            && now + q.finishTime * 60 < task.overDate;
        if (!isOK)
            yield return Tell(TextId.BountyTermsRefused);
        // Paid only once the terms hold, and before anything is listed, since Withdraw and
        // ClaimDeposit pay this price back.
        isOK = isOK && World.Bag.Pay(player, ((ECurrecyType)q.rewardCurrency, q.realPrice));
        if (isOK)
        {
            // HandIn refuses a task that is on the market, and so does the check above, so that it
            // can't be done or offered twice.
            task!.isMarketing = true;
            var (needs, currency) = (task.needList.OrEmpty(), (ECurrecyType)q.rewardCurrency);
            List(player.Role.rid, q.uniqueIndex, needs, currency, q.realPrice, q.finishTime);
            if (Tables.FairPrice(needs, currency) is var fair && q.realPrice < fair)
                yield return Tell(TextId.TooLittleForTownsfolk, Tables.InWords(currency, fair));
        }

        yield return new NewRoleWTask_UploadWtaskMarket.response { isOK = isOK, uniqueIndex = q.uniqueIndex };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListBounties(Player player, NewRoleWTask_GetWtaskMarketInfo.request q)
    {
        Tend();
        // A currency of 0 asks for all. IsOpen is needed even after Tend, as offers of players
        // stay Listed when their time is up.
        var all = All.Where(b => IsOpen(b) && b.Info.rid != player.Role.rid
            && (q.rewardCurrency == 0 || b.Info.rewardCurrency == q.rewardCurrency));
        all = q.sortType switch
        {
            1 => all.OrderByDescending(b => b.Info.taxReward),
            2 => all.OrderBy(b => b.Info.taxReward),
            3 => all.OrderBy(b => b.Since),
            _ => all.OrderByDescending(b => b.Since),
        };
        var rows = all.ToList();
        yield return new NewRoleWTask_GetWtaskMarketInfo.response
        {
            isOK = true,
            allIndex = rows.Count,
            beginIndex = q.beginIndex,
            lastIndex = q.lastIndex,
            wtaskMarketInfo = [.. PageOf(rows, q.beginIndex, q.lastIndex).Select(b => b.Current)],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Accept(Player player, NewRoleWTask_GetWtaskMarket.request q)
    {
        var bounty = All.Find(b => b.Info.uniqueIndex == q.uniqueIndex && IsOpen(b) && b.Info.rid != player.Role.rid);
        var isOK = bounty != null ? World.Bag.Pay(player, ((ECurrecyType)bounty.Info.MarginCurrecy, bounty.Info.MarginValue))
            : Refuse(player, TextId.BountyGone);
        if (isOK)
            Take(bounty!, player.Role.rid);
        yield return new NewRoleWTask_GetWtaskMarket.response { isOK = isOK, uniqueIndex = q.uniqueIndex };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Finish(Player player, NewRoleWTask_FinishMarketWtask.request q)
    {
        var bounty = TakenBy(player, q.uniqueIndex);
        var isOK = bounty != null ? GiveNeeded(player, bounty.Info.needList.OrEmpty(), q.petIndex)
            : Refuse(player, WhyNotTaker(player, q.uniqueIndex));
        if (isOK)
        {
            // Price and deposit were taken at Publish and Accept. Of a price of 1000 with a fee of
            // 50, the taker gets 950, and his deposit of 100 back.
            World.Bag.Earn(player, ((ECurrecyType)bounty!.Info.rewardCurrency, bounty.Info.taxReward));
            World.Bag.Earn(player, ((ECurrecyType)bounty.Info.MarginCurrecy, bounty.Info.MarginValue));
            Complete(bounty);
            // This counts for the taker; Complete does the same for an owner whose task isn't done
            // yet, by way of EndDayTask.
            World.Days.Achieve(player, Feat.Bounties);
        }

        yield return new NewRoleWTask_FinishMarketWtask.response { isOK = isOK, uniqueIndex = q.uniqueIndex };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> GiveUp(Player player, NewRoleWTask_GiveUpMarketWtask.request q)
    {
        var bounty = TakenBy(player, q.uniqueIndex);
        if (bounty != null)
            GiveUp(bounty);
        else
            yield return Tell(WhyNotTaker(player, q.uniqueIndex));
        yield return new NewRoleWTask_GiveUpMarketWtask.response { isOK = bounty != null, uniqueIndex = q.uniqueIndex };
    }

    private void GiveUp(Bounty bounty)
    {
        bounty.Become(BountyState.GivenUp, Now);
        // Set before TellOfFailure, which then spares the taker the news that he took too long.
        bounty.HasGivenUp = true;
        bounty.Info.overDate = Now;
        TellOfFailure(bounty);
    }

    private void TellOfFailure(Bounty bounty)
    {
        // Tend looks at this flag, so that it doesn't report the same failure again.
        bounty.IsFailureTold = true;
        bounty.Info.lastGetPrice = bounty.Info.MarginValue;                // the owner's, whenever he fetches it
        if (Players.TryGetValue(bounty.Info.rid, out var owner))
            World.News.Report(owner, TextId.BountyFailedForYou);
        if (!bounty.HasGivenUp && Players.TryGetValue(bounty.Taker, out var taker))
            World.News.Report(taker, TextId.BountyTookTooLong);
    }

    /// <summary>A bounty that its taker has failed brings the owner both the price and the deposit.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> ClaimDeposit(Player player, NewRoleWTask_GetGiveUpMarketWtask.request q)
    {
        // A bounty that ran out counts as failed by the clock alone, even before Tend has told of
        // it. Once Settled it no longer does, so a second claim finds nothing.
        var bounty = All.Find(b => b.Info.uniqueIndex == q.uniqueIndex && b.Info.rid == player.Role.rid && b.HasFailed(Now));
        if (bounty != null)
        {
            bounty.Info.lastGetPrice = bounty.Info.MarginValue;
            Return(player, bounty, BountyState.Settled, bounty.Info.realPrice + bounty.Info.MarginValue);
        }
        else
            yield return Tell(TextId.BountyGone);

        yield return new NewRoleWTask_GetGiveUpMarketWtask.response { isOK = bounty != null, uniqueIndex = q.uniqueIndex };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Withdraw(Player player, NewRoleWTask_RestoreMarketWtask.request q)
    {
        var bounty = All.Find(b => b.Info.uniqueIndex == q.uniqueIndex && b.Info.rid == player.Role.rid && b.IsLive);
        var isOK = bounty is { State: BountyState.Listed };
        if (isOK)
            Return(player, bounty!, BountyState.Withdrawn, bounty!.Info.realPrice);
        else
            yield return Tell(bounty == null ? TextId.BountyGone
                : bounty.HasFailed(Now) ? TextId.BountyFailedForYou : TextId.BountyIsTaken);
        yield return new NewRoleWTask_RestoreMarketWtask.response { isOK = isOK, uniqueIndex = q.uniqueIndex };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListPublished(Player player, NewRoleWTask_GetMyHelpWtask.request q)
    {
        Tend();
        yield return new NewRoleWTask_GetMyHelpWtask.response
        {
            isOK = true,
            list = [.. All.Where(b => b.Info.rid == player.Role.rid && b.IsLive).Select(b => b.Current)],
        };
    }

    /// <summary>What was not finished in time stays to be seen for a while.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> ListTaken(Player player, NewRoleWTask_GetMyDoWtask.request q)
    {
        var now = Now;
        yield return new NewRoleWTask_GetMyDoWtask.response
        {
            isOK = true,
            list = [.. All.Where(b => b.Taker == player.Role.rid && b.State == BountyState.Taken && now < b.Info.overDate + FailureShown)
                .Select(b => b.OfTaker)],
        };
    }

    /// <summary>
    /// The sort is stable, so after Reverse the bounty listed last comes first among those with
    /// equal dates.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> ListRecords(Player player, NewRoleWTask_GetMyHelpWtaskUpRecord.request q) =>
        [new NewRoleWTask_GetMyHelpWtaskUpRecord.response
        {
            isOK = true,
            list = [.. All.Where(b => b.Info.rid == player.Role.rid).Reverse().OrderByDescending(b => b.Info.ddDate).Take(MostListed)
                .Select(b => b.OfOwner)],
        }];

    /// <summary>
    /// Sorted after OfTaker, which may put the taker's own end in place of ddDate. By the date in
    /// Info, a record would move up when the owner fetches the deposit.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> ListRecords(Player player, NewRoleWTask_GetMyHelpWtaskDoRecord.request q) =>
        [new NewRoleWTask_GetMyHelpWtaskDoRecord.response
        {
            isOK = true,
            list = [.. All.Where(b => b.Taker == player.Role.rid).Reverse().Select(b => b.OfTaker)
                .OrderByDescending(record => record.ddDate).Take(MostListed)],
        }];

    /// <summary>Offers end by themselves; the owner still finds his among those that he can withdraw.</summary>
    private bool IsOpen(Bounty bounty) => bounty.State == BountyState.Listed && Now < bounty.Info.selfDate;

    /// <summary>
    /// The lowest price itself is allowed: with a limit of 100, 99 is refused and 100 passes. A
    /// currency without a limit needs only a price above 0.
    /// </summary>
    internal bool IsFair(long price, long currency)
    {
        const long highest = 9_999_999_999;
        return price is > 0 and <= highest
            && (ECurrecyType)currency is ECurrecyType.Diamond or ECurrecyType.OnLine or ECurrecyType.Stone or ECurrecyType.Medal
            && Tables.GetConfig().wtaskLowLimitValue.Exists(low => low.currencyType == currency && low.currencyValue > price) != true;
    }

    /// <summary>
    /// Takes no money itself: Publish has done that before. A fee of 50 on a price of 1000 leaves a
    /// reward of 950 and asks for a deposit of 100; Mend relies on these proportions.
    /// </summary>
    private void List(long owner, long task, List<newWtTaskInfothingInfo> needs, ECurrecyType currency, long price, long minutes)
    {
        var fee = Tables.GetConfig().BountyFee(currency, price);
        var now = Now;
        var bounty = new Bounty
        {
            Task = task,
            Since = now,
            Info = new()
            {
                uniqueIndex = ++LastNumber,
                rid = owner,
                realPrice = price,
                rewardCurrency = (long)currency,
                taxReward = price - fee,
                MarginCurrecy = (long)currency,
                MarginValue = 2 * fee,
                finishTime = minutes,
                needList = needs,
                selfDate = now + minutes * 60,
                ddDate = now,
            },
        };
        All.Add(bounty);
        // Drops ended bounties from the front until the list fits, and stops when only live ones
        // are left, as they may still be paid out.
        while (All.Count > MostKept && All.Find(b => !b.IsLive) is { } oldest)
            All.Remove(oldest);
    }

    private Bounty? TakenBy(Player player, long index) =>
        All.Find(b => b.Info.uniqueIndex == index && b.Taker == player.Role.rid && b.State == BountyState.Taken && !b.HasFailed(Now));

    private TextId WhyNotTaker(Player player, long index) =>
        All.Exists(b => b.Info.uniqueIndex == index && b.Taker == player.Role.rid && b.State == BountyState.Taken)
            ? TextId.BountyTookTooLong : TextId.BountyGone;

    /// <summary>
    /// Leaves the deposit to Accept; townsfolk sent by Tend put down none.
    /// </summary>
    private void Take(Bounty bounty, long taker)
    {
        bounty.Become(BountyState.Taken, Now);
        bounty.Taker = taker;
        bounty.Since = Now;
        // finishTime serves twice: it limited the offer, and now starts anew for the work. An
        // offer of 30 minutes, taken in the last of them, still leaves 1800 seconds.
        bounty.Info.overDate = Now + bounty.Info.finishTime * 60;
    }

    /// <summary>The owner's task counts as done, even if its day is over by now.</summary>
    private void Complete(Bounty bounty)
    {
        bounty.Become(BountyState.Done, Now);
        if (!Players.TryGetValue(bounty.Info.rid, out var owner))
            return;
        World.News.Report(owner, TextId.BountyFulfilled);
        // MakeDayTasks clears the tasks of past days, so a missing one is replaced by a blank that
        // EndDayTask can still reward.
        EndDayTask(owner, owner.DayTasks.GetValueOrDefault(bounty.Task) ?? new());
    }

    /// <summary>Of a stored world. Where something is missing, what is owed for a bounty goes back to those who have put it down: each sum
    /// follows from the other two.</summary>
    internal void Mend()
    {
        foreach (var bounty in All.Where(bounty => bounty.LacksTerms).ToList())
        {
            All.Remove(bounty);
            if (bounty is { WasLive: false } or { IsLive: false })
                continue;
            var info = bounty.Info;
            // An owner whose number is lost is found by the task he holds.
            var owner = info.rid > 0 ? Players.GetValueOrDefault(info.rid)
                : Players.Values.FirstOrDefault(player => player.DayTasks.ContainsKey(bounty.Task));
            // A price of 1000 and a reward of 950 give a deposit of 100; a reward of 950 and half
            // of that deposit give 1000 again. Max keeps a missing price from making the deposit
            // negative.
            var deposit = info.HasMarginValue ? info.MarginValue : 2 * Math.Max(0, info.realPrice - info.taxReward);
            var price = info.HasRealPrice ? info.realPrice : info.taxReward + deposit / 2;
            // List writes the same currency to both, so the greater one serves if the other is
            // missing and reads as 0.
            var currency = Math.Max(info.rewardCurrency, info.MarginCurrecy);
            // Without the check for an end date, a taken bounty that has lost it would look
            // overdue, and its taker would lose the deposit.
            var hasFailed = bounty.HasGivenUp || info.overDate > 0 && bounty.HasFailed(Now);
            World.Gifts.Return(owner?.Role.rid ?? 0, null, null, currency, hasFailed ? price + deposit : price);
            if (!hasFailed)
                World.Gifts.Return(bounty.Taker, null, null, currency, deposit);
            if (owner?.DayTasks.GetValueOrDefault(bounty.Task) is { } task)
                task.isMarketing = false;
        }
    }

    /// <summary>
    /// Ends a bounty with a payment to its owner. The sum may include the deposit, as both are in
    /// the same currency. The task is freed for HandIn or Publish, unless a new day has cleared it.
    /// </summary>
    private void Return(Player owner, Bounty bounty, BountyState state, long sum)
    {
        bounty.Become(state, Now);
        World.Bag.Earn(owner, ((ECurrecyType)bounty.Info.rewardCurrency, sum));
        if (owner.DayTasks.TryGetValue(bounty.Task, out var task))
            task.isMarketing = false;
    }
}
