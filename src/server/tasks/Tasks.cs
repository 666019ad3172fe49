namespace Server;

/// <summary>Tasks: what is offered to a role, what it has taken, and what it gives up again.</summary>
internal sealed partial class Tasks(World world) : Topic(world)
{
    internal const int StepsOfGroup = 100_000;

    internal static long GroupOf(long taskId) => taskId / StepsOfGroup;

    /// <summary>All tasks of a role as it comes in. What it is offered is found out anew, as the tables may have changed; only what others
    /// do for it stays. Of what is under way nobody has done more than it asks for now, nor won its last fight.</summary>
    internal Task_TaskInfo.request Of(Player player)
    {
        foreach (var offer in player.Tasks.Values.Where(held => !IsTaken(held) && held.isMarketingIndex < 1).ToList())
            player.Tasks.Remove(offer.taskId);
        foreach (var (task, row) in UnderWay(player))
            task.taskSchedule = Math.Min(task.taskSchedule, row.condition.Sum(c => c.monsterNum + Math.Max(0, c.fightCount - 1)));
        Offer(player);
        return new() { taskInfo = player.Tasks };
    }

    [Rule(Needs.Peace | Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> BringTo(Player player, Task_Transfer.request q)
    {
        if (Tables.GetTaskByID(q.taskId) is not { } task || !IsOffered(player, task)
            || Tables.GetNpcByID(task.startNpc) is not { } giver)
            return [Tell(TextId.TaskNotYet)];
        if (!World.Walking.MaySetOut(player))
            return [Tell(TextId.NoWayFromThisMap)];
        World.Walking.BringTo(player, giver);
        return [];
    }

    [Word("taskAccept")]
    internal IEnumerable<SprotoTypeBase> Take(Player player, Talk talk)
    {
        if (talk.Npc.beginTask.OrEmpty().Find(begin => begin.taskId == talk.Chosen.taskId) is not { } begin
            || Tables.GetTaskByID(begin.taskId) is not { } task || !IsOffered(player, task))
            return [Tell(TextId.TaskNotYet)];
        if (talk.Line.script is { petId: > 0 and var kind })
            World.Depots.Leave(player, kind);
        if (talk.Line.script is { itemId: > 0 and var thing })
            World.Depots.Leave(player, thing, 1);
        return [new Task_TaskInfo.request { taskInfo = new() { [task.ID] = Begin(player, task) } }, .. InDepots(player, task, talk.Line)];
    }

    /// <summary>Who has put something away weeks ago, and is asked for it now, would look for it everywhere else.</summary>
    private IEnumerable<SprotoTypeBase> InDepots(Player player, TaskDefine task, NpcScriptDefine line)
    {
        // Some tasks begin with something to be found there.
        if (line.script is { petId: > 0 } or { itemId: > 0 })
            return [];
        List<Depot> depots = [World.Depots.Of(player, isPublic: false), World.Depots.Of(player, isPublic: true)];
        var owned = player.Belongings;
        var asks = task.condition.Select(c => (c.itemId, c.itemNum)).Concat(task.waitItem.Select(i => (i.itemId, i.itemNum)));
        var things = from asked in asks
                     where asked.itemId > 0 && owned.CountOf(asked.itemId, Aim.Show) < Math.Max(1, asked.itemNum)
                         && depots.Exists(depot => depot.Items.Values.Any(item => item.itemId == asked.itemId))
                     select Tables.GetItemByID(asked.itemId)?.Name;
        // Who is still too young for it grows up beside the role.
        var pets = from asked in task.condition.Append(task.waitPet.AsCondition())
                   let kind = new taskCondition { petId = asked.petId, petImage = asked.petImage, petDna = asked.petDna }
                   where !owned.HasPetsForTask(kind)
                   let pet = depots.SelectMany(depot => (owned with { Pets = depot.Pets }).PetsForTask(kind)).MaxBy(pet => pet.score)
                   where pet != null
                   select pet.name;
        return things.Concat(pets).Distinct().Select(name => Tell(TextId.LiesInDepot, name));
    }

    /// <summary>Clients ask for a pet that the role hasn't with it. Of things they only tell that they are awaited.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Seek(Player player, Task_TaskwaitThingCheck.request q)
    {
        const long pet = 2;
        return new[] { false, true }.SelectMany(isPublic => World.Depots.Of(player, isPublic).Pets.Values)
            .Where(stored => q.taskwaitType == pet && stored.petId == q.taskwaitThing).Take(1)
            .Select(stored => Tell(TextId.LiesInDepot, stored.name ?? ""));
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> GiveUp(Player player, Task_TaskGiveUp.request q)
    {
        GiveUp(player, GroupOf(q.taskId));
        return [new Task_TaskGiveUp.response()];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> GiveUp(Player player, Task_NewTaskGiveUp.request q)
    {
        GiveUp(player, q.taskGroup);
        return [new Task_NewTaskGiveUp.response()];
    }

    /// <summary>The line goes back to its first step, for the price that the table names.</summary>
    private void GiveUp(Player player, long group)
    {
        if (player.Tasks.Values.FirstOrDefault(t => GroupOf(t.taskId) == group && IsTaken(t)) is not { } held
            || Tables.GetTaskExplanByID(group)?.needinfo is not [var price, ..])
        {
            Refuse(player, TextId.TaskCannotBeGivenUp);
            return;
        }

        if (!World.Bag.Pay(player, ((ECurrecyType)price.currencyType, price.currencyValue)))
            return;

        player.Tasks.Remove(held.taskId);
        held.taskStatus = (long)TaskStatus.GIVEUP;
        player.Send(new Task_TaskInfo.request { taskInfo = new() { [held.taskId] = held } });
        TakeBack(player, group);
        SendOffers(player);
    }

    /// <summary>Things that are only there for a line don't outlast it. Whoever begins it anew is given the same again, but keeps what
    /// other lines have brought for it.</summary>
    private void TakeBack(Player player, long group)
    {
        var isOver = player.Role.finishTasks?.Contains(group) == true;
        var steps = Tables.Task.Where(task => GroupOf(task.ID) == group).ToList();
        var given = steps.SelectMany(step => step.reward).Select(reward => (long)reward.itemId)
            .Concat(steps.Select(step => (long)(Tables.GetNpcScriptByID(step.startScript)?.script?.itemId ?? 0))).ToList();
        var useless = steps.SelectMany(step => step.condition).Select(needs => (long)needs.itemId)
            .Where(item => Tables.GetItemByID(item)?.type == (int)ItemType.TASK && (isOver || given.Contains(item))
                && !IsAwaited(player, item, except: group)).ToHashSet();
        foreach (var owned in World.OwnedBy(player).Where(owned => owned.Item is { } item && useless.Contains(item.itemId)).ToList())
            owned.Remove();
    }

    private TaskInfo Begin(Player player, TaskDefine task) =>
        Hold(player, new() { taskId = task.ID, taskStatus = (long)TaskStatus.ACCEPT, acceptTime = Now });

    /// <summary>What has been left to others stays on the board, however far its owner comes by himself.</summary>
    private TaskInfo Hold(Player player, TaskInfo task)
    {
        task.isMarketingIndex = World.Errands.NumberOf(player, GroupOf(task.taskId));
        return player.Tasks[task.taskId] = task;
    }

    private void SendOffers(Player player)
    {
        // Nobody gives or takes these: they are over as soon as what they name is.
        if (Tables.Task.Find(task => task.startNpc <= 0 && HasDoneBefore(player, task)) is { } reached)
        {
            Complete(player, reached);
            return;
        }

        if (Offer(player) is { Count: > 0 } news)
            player.Send(new Task_TaskInfo.request { taskInfo = news });
    }

    /// <summary>Puts the first step of each line that somebody could give now among the role's tasks.</summary>
    private Dictionary<long, TaskInfo> Offer(Player player)
    {
        var news = new Dictionary<long, TaskInfo>();
        foreach (var task in Tables.Task)
        {
            if (task.step == 1 && HasDoneBefore(player, task) && !player.Tasks.Keys.Any(id => GroupOf(id) == GroupOf(task.ID))
                && Tables.GetNpcByID(task.startNpc)?.beginTask.Exists(begin => begin.taskId == task.ID) == true)
                news[task.ID] = Hold(player, new() { taskId = task.ID, taskStatus = (long)TaskStatus.WAIT });
        }

        return news;
    }

    /// <summary>What is only there for a task can't be thrown away: once that is done, another one would lie about for ever.</summary>
    internal bool HasUseFor(Player player, long item) => Tables.GetItemByID(item)?.type != (int)ItemType.TASK
        || !player.Items.Values.Any(held => held.itemId == item) && IsAwaited(player, item);

    private bool IsAwaited(Player player, long item, long except = 0) =>
        Tables.Task.Exists(task => task.condition.Exists(needs => needs.itemId == item) && GroupOf(task.ID) != except
            && player.Role.finishTasks?.Contains(GroupOf(task.ID)) != true);

    private static bool IsTaken(TaskInfo task) => task.taskStatus != (long)TaskStatus.WAIT;

    private bool IsOffered(Player player, TaskDefine task) =>
        player.Tasks.TryGetValue(task.ID, out var offer) && !IsTaken(offer)
            && task.condition.TrueForAll(c => c.level <= player.Role.level && c.trans <= player.Role.trans);

    private static bool HasDoneBefore(Player player, TaskDefine task)
    {
        var over = player.Role.finishTasks.OrEmpty();
        return !over.Contains(GroupOf(task.ID)) && task.finishTasks.TrueForAll(group => over.Contains(group));
    }
}

public sealed partial class Player
{
    /// <summary>Those that are offered and those under way, by their number.</summary>
    [Kept] public readonly Dictionary<long, TaskInfo> Tasks = [];
}
