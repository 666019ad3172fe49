/*
 * Answers the requests by which players browse, post, withdraw and do errands, story tasks that
 * one role pays another to complete. The static handlers reach the shared Errands list through
 * player.World and yield their messages with the response last; as iterators, they do nothing
 * until the caller enumerates them. OfferErrand takes the price before it posts. From there
 * WithdrawErrand pays it back, or DoErrand pays the doer and has Complete finish the owner's line.
 */
namespace Server;

// Tasks of stories that players leave to those who have done them before.
public sealed partial class World
{
    [Kept] public readonly List<Errand> Errands = [];

    internal static IEnumerable<SprotoTypeBase> ListErrands(Player player, RoleTaskWTask_GetTaskFromMarket.request q)
    {
        player.World.TendMarket();
        // Missing tables or an unknown set leave no groups, and so an empty list.
        var groups = player.World.Tables?.GetWtaskMarketSetByID(q.setId, null)?.taskList ?? [];
        // A player doesn't see his own errands here; rewardCurrency 0 stands for every currency.
        var all = player.World.Errands.FindAll(e => e.Info.rid != player.Role.rid && groups.Contains((int)e.Info.taskGroupId) && (q.rewardCurrency == 0 || e.Info.rewardCurrency == q.rewardCurrency));
        // Errands are appended as they are posted, so 3 shows the oldest first and the default the
        // newest first; 1 and 2 go by reward, falling and rising.
        all = q.sortType switch { 1 => [.. all.OrderByDescending(e => e.Info.taxReward)], 2 => [.. all.OrderBy(e => e.Info.taxReward)], 3 => all, _ => [.. all.AsEnumerable().Reverse()] };
        // allIndex is the number of matches on all pages together, while list holds the requested
        // page alone.
        yield return new RoleTaskWTask_GetTaskFromMarket.response
        {
            isOK = true,
            allIndex = all.Count,
            beginIndex = q.beginIndex,
            lastIndex = q.lastIndex,
            sortType = q.sortType,
            rewardCurrency = q.rewardCurrency,
            setId = q.setId,
            list = [.. PageOf(all, q.beginIndex, q.lastIndex).Select(e => e.Info)],
        };
    }

    internal static IEnumerable<SprotoTypeBase> ListErrands(Player player, RoleTaskWTask_GetTaskUploadInfo.request q)
    {
        player.World.TendMarket();
        yield return new RoleTaskWTask_GetTaskUploadInfo.response { list = [.. player.World.Errands.Where(e => e.Info.rid == player.Role.rid).Select(e => e.Info)] };
    }

    internal static IEnumerable<SprotoTypeBase> OfferErrand(Player player, RoleTaskWTask_UploadWTRoleTaskToMarket.request q)
    {
        var world = player.World;
        // The comparison with true also refuses the offer when Tables is null. The mark has to be
        // below 1, so a task already on the board can't be posted again.
        var isOK = player.Tasks.TryGetValue(q.taskId, out var task) && task.isMarketingIndex < 1 && world.IsFair(q.realPrice, q.rewardCurrency)
            && world.Tables?.WtaskMarketSet.Exists(set => set.taskList.Contains((int)GroupOf(q.taskId))) == true;
        if (!isOK)
            yield return Tell(BountyTerms);
        else if (!world.Pay(player, ((ECurrecyType)q.rewardCurrency, q.realPrice)))
        {
            isOK = false;
            yield return Tell(TooPoor);
        }
        else
        {
            // Reached only once Pay has succeeded, so the price is taken before the errand exists.
            // The mark keeps the errand's number until it is withdrawn.
            task!.isMarketingIndex = world.Offer(player.Role.rid, q.taskId, (ECurrecyType)q.rewardCurrency, q.realPrice).Info.uniqueIndex;
            yield return new Task_TaskInfo.request { taskInfo = new() { [task.taskId] = task } };
        }

        yield return new RoleTaskWTask_UploadWTRoleTaskToMarket.response { isOK = isOK, taskId = q.taskId };
    }

    internal static IEnumerable<SprotoTypeBase> WithdrawErrand(Player player, RoleTaskWTask_downloadWTRoleTaskToMarket.request q)
    {
        var world = player.World;
        var errand = world.Errands.Find(e => e.Info.rid == player.Role.rid && e.Info.taskId == q.taskId);
        if (errand != null)
        {
            world.Errands.Remove(errand);
            world.Earn(player, ((ECurrecyType)errand.Info.rewardCurrency, errand.Info.realPrice));
            // The refund above doesn't depend on this: the owner may no longer hold the task, and
            // then there is no mark to clear.
            if (player.Tasks.TryGetValue(q.taskId, out var task))
            {
                task.isMarketingIndex = 0;
                yield return new Task_TaskInfo.request { taskInfo = new() { [task.taskId] = task } };
            }
        }

        yield return new RoleTaskWTask_downloadWTRoleTaskToMarket.response { isOK = errand != null, taskId = q.taskId };
    }

    internal static IEnumerable<SprotoTypeBase> DoErrand(Player player, RoleTaskWTask_finishWTRoleTaskToMarket.request q)
    {
        var world = player.World;
        // The doer must be someone else than the owner and have the line among his own finished
        // ones.
        var errand = world.Errands.Find(e => e.Info.uniqueIndex == q.uniqueIndex && e.Info.rid != player.Role.rid && player.Role.finishTasks.OrEmpty().Contains(e.Info.taskGroupId));
        // Without an errand nothing is taken from the doer, as the second half isn't evaluated.
        var isOK = errand != null && world.GiveForErrand(player, errand.Info.taskGroupId, q.petIndexList.OrEmpty());
        if (isOK)
        {
            world.Award(player, 0, 0, ((ECurrecyType)errand!.Info.rewardCurrency, errand.Info.taxReward));
            world.Complete(errand);
            world.Achieve(player, Feat.Bounties);
        }
        else
            yield return Tell(errand == null ? BountyGone : Lacking);
        yield return new RoleTaskWTask_finishWTRoleTaskToMarket.response { isOK = isOK, uniqueIndex = q.uniqueIndex };
    }

    /// <summary>
    /// Posts without checking or charging, which is left to the caller. Both amounts start out
    /// equal: realPrice is what a withdrawal returns, taxReward what the doer earns.
    /// </summary>
    internal Errand Offer(long owner, long taskId, ECurrecyType currency, long price)
    {
        var errand = new Errand
        {
            Since = Now(),
            Info = new() { uniqueIndex = ++_lastIndex, rid = owner, taskId = taskId, taskGroupId = GroupOf(taskId), realPrice = price, taxReward = price, rewardCurrency = (long)currency, ddDate = Now() },
        };
        Errands.Add(errand);
        return errand;
    }

    /// <summary>
    /// Collects all needs of the line on one bill and returns whether it could be settled.
    /// </summary>
    internal bool GiveForErrand(Player player, long group, List<long> pets)
    {
        var bill = new Bill(this, player);
        // Repeated indexes count once and unknown ones are dropped, so no pet can serve for two
        // needs.
        var given = pets.Distinct().Select(index => player.Pets.GetValueOrDefault(index)).OfType<PetInfo>().ToList();
        foreach (var need in Tables!.GetTaskExplanByID(group, null)?.marketNeed ?? [])
        {
            if (need.itemId >= 1)
                bill.Add(new requireInfo { itemId = need.itemId, itemNum = need.itemNum });
            else if (need.petId >= 1)
            {
                // A need for a pet fails at once when no given pet has the kind and level, or when
                // the bill won't take it; the bill is then left unsettled.
                if (given.Find(pet => Bill.Fits(pet, new() { petId = need.petId, petLevel = need.level })) is not { } pet || !bill.Add(pet))
                    return false;
                // Taken out so that the next need has to find a different pet.
                given.Remove(pet);
            }
            else
            {
                // A row that names neither item nor pet is a demand for money, with one amount for
                // each currency.
                bill.Add((currencyEnum)ECurrecyType.Stone, need.stone);
                bill.Add((currencyEnum)ECurrecyType.OnLine, need.gold);
                bill.Add((currencyEnum)ECurrecyType.Diamond, need.denar);
                bill.Add((currencyEnum)ECurrecyType.Medal, need.lockDenar);
            }
        }

        return bill.Settle();
    }

    /// <summary>The owner has the whole line behind him.</summary>
    internal void Complete(Errand errand)
    {
        // Off the board first, so the errand is gone even if its owner is unknown or has finished
        // the line himself.
        Errands.Remove(errand);
        if (!Players.TryGetValue(errand.Info.rid, out var owner))
            return;
        owner.Send(Tell(BountyDone));
        var group = errand.Info.taskGroupId;
        if (owner.Role.finishTasks.OrEmpty().Contains(group))
            return;
        // Needs its own copy, since the loop removes from owner.Tasks.
        foreach (var task in owner.Tasks.Values.Where(task => GroupOf(task.taskId) == group).ToList())
        {
            owner.Tasks.Remove(task.taskId);
            // Each removed task is reported as finished in a fresh record that carries just its
            // number and status.
            owner.Send(new Task_TaskInfo.request { taskInfo = new() { [task.taskId] = new() { taskId = task.taskId, taskStatus = (long)TaskStatus.FINISH } } });
        }

        EndLine(owner, group);
    }
}
