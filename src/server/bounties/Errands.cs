/*
 * Runs a board on which a player pays others to do a line of story tasks for him. Offer takes the
 * price first and posts an Errand in All. Do then takes the goods that the line needs from a role
 * that has finished it, pays that role, and lets Complete close the line for the owner. Withdraw,
 * CallOff and Mend take the errand off the board and return the money instead. The errand's
 * uniqueIndex is also written into isMarketingIndex of the owner's task, which ties the two
 * together.
 */
namespace Server;

/// <summary>Tasks of stories that players leave to those who have done them before.</summary>
public sealed class Errands(World world) : Topic(world)
{
    /// <summary>
    /// Offer appends, so later offers stand further back; the sorting in List builds on that order.
    /// </summary>
    [Kept("Errands")] public readonly List<Errand> All = [];

    [Rule]
    internal IEnumerable<SprotoTypeBase> List(Player player, RoleTaskWTask_GetTaskFromMarket.request q)
    {
        World.Bounties.Tend();
        // An unknown set has no groups, so the answer is an empty list that still says isOK.
        var groups = Tables.GetWtaskMarketSetByID(q.setId)?.taskList ?? [];
        var all = All.FindAll(e => e.Info.rid != player.Role.rid && groups.Contains((int)e.Info.taskGroupId)
            && (q.rewardCurrency == 0 || e.Info.rewardCurrency == q.rewardCurrency));
        // With prices 5, 9, 7 in order of posting, 1 gives 9, 7, 5, 2 gives 5, 7, 9, 3 leaves them
        // as they are, and any other value gives 7, 9, 5. Equal prices keep their order of posting
        // under 1 and 2, because OrderBy is stable.
        all = q.sortType switch
        {
            1 => [.. all.OrderByDescending(e => e.Info.taxReward)],
            2 => [.. all.OrderBy(e => e.Info.taxReward)],
            3 => all,
            _ => [.. all.AsEnumerable().Reverse()],
        };
        // allIndex counts the matches before the page is cut out, so it can exceed the length of
        // list.
        yield return new RoleTaskWTask_GetTaskFromMarket.response
        {
            isOK = true,
            allIndex = all.Count,
            list = [.. PageOf(all, q.beginIndex, q.lastIndex).Select(e => e.Info)],
        }.Take(q);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> List(Player player, RoleTaskWTask_GetTaskUploadInfo.request q)
    {
        World.Bounties.Tend();
        yield return new RoleTaskWTask_GetTaskUploadInfo.response
        {
            list = [.. All.Where(e => e.Info.rid == player.Role.rid).Select(e => e.Info)],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Price(Player player, RoleTaskWTask_GetFairPrice.request q)
    {
        // Tasks of the same line count once, and lines without a row in the table drop out.
        var lines = q.taskIds.OrEmpty().Select(Tasks.GroupOf).Distinct().Where(line => Tables.GetTaskExplanByID(line) != null);
        // One price answers for all lines asked about, namely the highest: 300 and 500 give 500.
        // No line left, or a currency without a value in stones, gives 0.
        yield return new RoleTaskWTask_GetFairPrice.response
        {
            price = ((ECurrecyType)q.currency).InStones > 0
                ? lines.Select(line => World.Bounties.FairPrice(line, (ECurrecyType)q.currency)).DefaultIfEmpty().Max() : 0,
        };
    }

    /// <summary>
    /// The task must be open to the player, not marked as posted, fairly priced and part of a line
    /// that some market set names. The player may have no other errand for the line either, since
    /// errands are fulfilled by line and not by single task.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Offer(Player player, RoleTaskWTask_UploadWTRoleTaskToMarket.request q)
    {
        // Also one that has only just become possible.
        var isOK = World.Tasks.Of(player).taskInfo.OrEmpty().TryGetValue(q.taskId, out var task) && task.isMarketingIndex < 1
            && World.Bounties.IsFair(q.realPrice, q.rewardCurrency) && Of(player, Tasks.GroupOf(q.taskId)) == null
            && Tables.WtaskMarketSet.Exists(set => set.taskList.Contains((int)Tasks.GroupOf(q.taskId))) == true;
        if (!isOK)
            yield return Tell(TextId.BountyTermsRefused);
        // Paying comes after all other conditions, so refused terms cost nothing; a failed payment
        // turns isOK false and nothing is posted.
        isOK = isOK && World.Bag.Pay(player, ((ECurrecyType)q.rewardCurrency, q.realPrice));
        if (isOK)
        {
            var errand = Offer(player.Role.rid, q.taskId, (ECurrecyType)q.rewardCurrency, q.realPrice);
            // The mark blocks a second offer while it is 1 or more, and lets Mend find the owner
            // of an errand that has lost its rid.
            task!.isMarketingIndex = errand.Info.uniqueIndex;
            // This only warns: the errand is already posted and paid for, and stays so.
            if (!World.Bounties.IsFairToPeople(errand))
                yield return Tell(TextId.TooLittleForTask, Tables.GetTaskExplanByID(errand.Info.taskGroupId)?.Name ?? "",
                    Tables.InWords((ECurrecyType)q.rewardCurrency,
                        World.Bounties.FairPrice(errand.Info.taskGroupId, (ECurrecyType)q.rewardCurrency)));
            yield return new Task_TaskInfo.request { taskInfo = new() { [task.taskId] = task } };
        }

        yield return new RoleTaskWTask_UploadWTRoleTaskToMarket.response { isOK = isOK, taskId = q.taskId };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Withdraw(Player player, RoleTaskWTask_downloadWTRoleTaskToMarket.request q)
    {
        var errand = All.Find(e => e.Info.rid == player.Role.rid && e.Info.taskId == q.taskId);
        if (errand != null)
        {
            All.Remove(errand);
            // The owner gets back realPrice, what he paid; taxReward is what a doer would earn.
            World.Bag.Earn(player, ((ECurrecyType)errand.Info.rewardCurrency, errand.Info.realPrice));
            // Looks by line, not by q.taskId, because the task held now may be another one of the
            // same line.
            if (player.Tasks.Values.FirstOrDefault(held => Tasks.GroupOf(held.taskId) == errand.Info.taskGroupId) is { } task)
            {
                task.isMarketingIndex = 0;
                yield return new Task_TaskInfo.request { taskInfo = new() { [task.taskId] = task } };
            }
        }
        else
            yield return Tell(TextId.BountyGone);

        yield return new RoleTaskWTask_downloadWTRoleTaskToMarket.response { isOK = errand != null, taskId = q.taskId };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Do(Player player, RoleTaskWTask_finishWTRoleTaskToMarket.request q)
    {
        // Nobody can do his own errand, and the doer must have finished the same line himself.
        var errand = All.Find(e => e.Info.uniqueIndex == q.uniqueIndex && e.Info.rid != player.Role.rid
            && player.Role.finishTasks.OrEmpty().Contains(e.Info.taskGroupId));
        // Give has to succeed before anything is earned, so a doer who lacks something gets no
        // reward and the errand stays on the board.
        var isOK = errand != null ? Give(player, errand.Info.taskGroupId, q.petIndexList.OrEmpty()) : Refuse(player, TextId.BountyGone);
        if (isOK)
        {
            World.Bag.Earn(player, ((ECurrecyType)errand!.Info.rewardCurrency, errand.Info.taxReward));
            Complete(errand);
            World.Days.Achieve(player, Feat.Bounties);
        }

        yield return new RoleTaskWTask_finishWTRoleTaskToMarket.response { isOK = isOK, uniqueIndex = q.uniqueIndex };
    }

    /// <summary>The number under which a role has left a line of tasks to others; 0 if it hasn't.</summary>
    internal long NumberOf(Player player, long group) => Of(player, group)?.Info.uniqueIndex ?? 0;

    /// <summary>
    /// One errand at most is expected for each role and line, which the check in the Offer request
    /// upholds.
    /// </summary>
    private Errand? Of(Player player, long group) => All.Find(e => e.Info.rid == player.Role.rid && e.Info.taskGroupId == group);

    /// <summary>Who has done the task himself gets back what he had offered for it.</summary>
    internal void CallOff(Player player, long group)
    {
        // Only a call that really removes the errand goes on to the refund, so the money can't be
        // returned twice.
        if (Of(player, group) is not { } errand || !All.Remove(errand))
            return;
        World.Bag.Earn(player, ((ECurrecyType)errand.Info.rewardCurrency, errand.Info.realPrice));
        player.Send(Tell(TextId.BountyCalledOff));
    }

    /// <summary>Of a stored world: where something is missing, who has offered money for an errand gets it back.</summary>
    internal void Mend()
    {
        // Copied with ToList because the loop removes from All.
        foreach (var errand in All.Where(errand => errand.IsDamaged || errand.Info is { rid: > 0, HasRealPrice: false }).ToList())
        {
            All.Remove(errand);
            var info = errand.Info;
            // Without a rid the owner is sought by the mark on his tasks; if nobody carries it,
            // Return is called with role 0.
            var owner = info.rid > 0 ? Players.GetValueOrDefault(info.rid) : Players.Values.FirstOrDefault(player =>
                info.uniqueIndex > 0 && player.Tasks.Values.Any(task => task.isMarketingIndex == info.uniqueIndex));
            // Either amount may be missing, so the larger counts: a realPrice of 0 and a taxReward
            // of 500 return 500.
            World.Gifts.Return(owner?.Role.rid ?? 0, null, null, info.rewardCurrency, Math.Max(info.realPrice, info.taxReward));
            // Must follow the removal, or Of would still find the errand and the mark would stay.
            foreach (var task in owner?.Tasks.Values.Where(task => Of(owner, Tasks.GroupOf(task.taskId)) == null) ?? [])
                task.isMarketingIndex = 0;
        }
    }

    /// <summary>
    /// Neither checks nor charges anything: a caller acting for a player must have taken the price
    /// before. The number comes from a counter that contests also use for pets, so errand numbers
    /// can have gaps.
    /// </summary>
    internal Errand Offer(long owner, long taskId, ECurrecyType currency, long price)
    {
        var errand = new Errand
        {
            Since = Now,
            Info = new()
            {
                uniqueIndex = ++World.Bounties.LastNumber,
                rid = owner,
                taskId = taskId,
                taskGroupId = Tasks.GroupOf(taskId),
                realPrice = price,
                taxReward = price,
                rewardCurrency = (long)currency,
                ddDate = Now,
            },
        };
        All.Add(errand);
        return errand;
    }

    private bool Give(Player player, long group, List<long> pets)
    {
        var bill = new Bill(World, player);
        // A pet named twice counts once, and indexes that the player doesn't own drop out.
        var given = pets.Distinct().Select(index => player.Pets.GetValueOrDefault(index)).OfType<PetInfo>().ToList();
        foreach (var need in Tables.GetTaskExplanByID(group)?.marketNeed ?? [])
        {
            if (need.itemId >= 1)
                bill.Add(new requireInfo { itemId = need.itemId, itemNum = need.itemNum });
            else if (need.petId >= 1)
            {
                var asked = new requireInfo { petId = need.petId, petLevel = need.level };
                // A pet that meets the whole demand goes first; failing that, one of the right
                // kind or null is passed on, and Add decides.
                var pet = given.Find(pet => player.Belongings.WhyNot(pet, asked) == 0) ?? given.Find(pet => pet.petId == need.petId);
                if (!bill.Add(pet, asked))
                    return false;
                // Each pet covers one need, so two needs of the same kind take two pets.
                given.Remove(pet!);
            }
            else
            {
                bill.Add((currencyEnum)ECurrecyType.Stone, need.stone);
                bill.Add((currencyEnum)ECurrecyType.OnLine, need.gold);
                bill.Add((currencyEnum)ECurrecyType.Diamond, need.denar);
                bill.Add((currencyEnum)ECurrecyType.Medal, need.lockDenar);
                bill.Add((currencyEnum)ECurrecyType.Active, need.active);
            }
        }

        return bill.Settle();
    }

    /// <summary>The owner has the whole line behind him.</summary>
    internal void Complete(Errand errand)
    {
        All.Remove(errand);
        if (!Players.TryGetValue(errand.Info.rid, out var owner))
            return;
        World.News.Report(owner, TextId.ErrandFulfilled, Tables.GetTaskExplanByID(errand.Info.taskGroupId)?.Name ?? "");
        var group = errand.Info.taskGroupId;
        // If the owner has finished the line in the meantime, there are no tasks to close and no
        // rewards to give.
        if (owner.Role.finishTasks.OrEmpty().Contains(group))
            return;
        // Ends as the last task removed below, or stays 0 if the owner held none of the line.
        var reached = 0L;
        foreach (var task in owner.Tasks.Values.Where(task => Tasks.GroupOf(task.taskId) == group).ToList())
        {
            reached = task.taskId;
            owner.Tasks.Remove(task.taskId);
            owner.Send(new Task_TaskInfo.request
            {
                taskInfo = new() { [task.taskId] = new() { taskId = task.taskId, taskStatus = (long)TaskStatus.FINISH } },
            });
        }

        World.Tasks.RewardFrom(owner, group, reached);
        World.Tasks.EndLine(owner, group);
    }
}
