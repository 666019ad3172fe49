/*
 * Ends tasks and hands out what they bring. A talk comes in through HandIn or FightForTask; both
 * find the task with Held and let Lacks refuse it before anything changes. Complete then replaces
 * the step in player.Tasks by the next one and pays its rewards, or goes on to EndLine, which
 * notes the line in role.finishTasks, clears away its things and offers what is now open. Finish
 * gets to Complete without these checks. Gifts of steps and of whole lines both go through Reward.
 */
using System.Globalization;

namespace Server;

// What tasks ask for, and what they give.
internal sealed partial class Tasks
{
    private const int TaskIsOver = 42;
    private const int HandsInPet = 7, AsksQuestion = 9;

    [Word("taskFinish")]
    internal IEnumerable<SprotoTypeBase> HandIn(Player player, Talk talk)
    {
        if (Held(player, talk) is not var (task, row))
            return [Tell(TextId.TaskNotYet)];
        // The answer has to be among the task's own topics as well as right, or one to another
        // task's question would do.
        if (row.type == AsksQuestion && (!row.taskTopic.Contains(talk.Chosen.answerId) || !World.Talks.IsRight(talk.Chosen)))
            return [Tell(TextId.WrongAnswer)];
        if (Lacks(player, task, row, talk.Chosen) is { } refusal)
            return [refusal];
        // Only after Lacks has found nothing missing: what Take, Pay and Lose report is not looked
        // at.
        TakeWhatIsAsked(player, row, talk.Chosen);
        Complete(player, row);
        return [];
    }

    /// <summary>Fights that a task asks for. The last one that is won ends it.</summary>
    [Word("taskBattle")]
    internal IEnumerable<SprotoTypeBase> FightForTask(Player player, Talk talk)
    {
        if (Held(player, talk) is not var (task, row))
            return [Tell(TextId.TaskNotYet)];
        if (Lacks(player, task, row, talk.Chosen) is { } refusal)
            return [refusal];
        World.Battles.Challenge(player, talk.Npc, () =>
        {
            // Somebody else may have ended the task meanwhile, or its owner given it up.
            if (player.Tasks.GetValueOrDefault(task.taskId) != task)
                return;
            // The same counter that CountBeaten raises for beaten foes.
            task.taskSchedule++;
            // The condition with the most fights decides, and a count of zero means one: with 0
            // and 3, two wins only report progress and the third completes the task. Max throws on
            // an empty list, so such a task needs at least one condition.
            if (task.taskSchedule >= row.condition.Max(c => Math.Max(1, c.fightCount)))
                Complete(player, row);
            else
                player.Send(new Task_TaskInfo.request { taskInfo = new() { [task.taskId] = task } });
        }, adviser: Tables.GetNpcByID(row.startNpc) ?? talk.Npc);
        return [];
    }

    /// <summary>The task under way that ends with this person.</summary>
    private (TaskInfo, TaskDefine)? Held(Player player, Talk talk) =>
        player.Tasks.TryGetValue(talk.Chosen.taskId, out var task) && IsTaken(task) && Tables.GetTaskByID(task.taskId) is { } row
            && row.endNpc == talk.Npc.ID ? (task, row) : null;

    /// <summary>What keeps a task from its end; nothing if it can end.</summary>
    private SprotoTypeBase? Lacks(Player player, TaskInfo task, TaskDefine row, NpcInteractArgInfo chosen)
    {
        // The first lack that is found is the one the player hears of, so the order of these
        // checks decides the message.
        foreach (var c in row.condition)
        {
            // Names the higher of the two rebirth counts: a role with trans 2 that fails a
            // condition for trans 1 and level 50 is told of trans 2 and level 50.
            if (!player.Belongings.IsGrownFor(c))
                return Tell(TextId.TaskNeedsLevel, Tables.LevelInWords(
                    Math.Max(c.trans, player.Role.trans), Math.Max(c.level, c.roleLevel)));
            // Zero means that nothing is lacking. The general word for missing items gives way to
            // the one for tasks; other reasons are passed on as they are.
            if (player.Belongings.WhyNot(c) is not 0 and var lack)
                return Tell(lack == TextId.ItemsMissing ? TextId.TaskItemsMissing : lack);
            if (c.monsterId > 0 && task.taskSchedule < c.monsterNum)
                return Tell(TextId.TaskFoesNotBeaten);
            if (c.stone > 0 && player.Role.stone < c.stone)
                return Tell(TextId.TaskNeedsStones, $"{c.stone}");
            if (!player.Belongings.HasPetsForTask(c))
                return Tell(TextId.TaskPetMissing);
        }

        foreach (var waited in row.waitItem)
        {
            if (player.Belongings.WhyNot(waited) is not 0 and var lack)
                return Tell(lack == TextId.ItemsMissing ? TextId.TaskItemsMissing : lack);
        }

        if (!player.Belongings.HasPetsForTask(row.waitPet.AsCondition()))
            return Tell(TextId.TaskPetMissing);
        if (row.type != HandsInPet)
            return null;
        // Null if the chosen index is none of the player's pets.
        var given = player.Pets.GetValueOrDefault(chosen.petIndex);
        // The chosen pet must be free to go and fit at least one condition or the awaited pet.
        // That the player has a fitting pet, as checked above, is not enough, since it is the
        // chosen one that is lost.
        return Needs.FreePet.FaultOf(player, given) is not 0 and var fault ? Tell(fault)
            : row.condition.Append(row.waitPet.AsCondition()).Any(c => player.Belongings.PetsForTask(c).Contains(given!)) ? null
            : Tell(TextId.TaskPetMissing);
    }

    private void TakeWhatIsAsked(Player player, TaskDefine row, NpcInteractArgInfo chosen)
    {
        foreach (var c in row.condition)
        {
            // Things marked noDelItem only have to be shown. A number of zero takes one.
            if (c.itemId > 0 && !c.noDelItem)
                World.Bag.Take(player, c.itemId, Math.Max(1, c.itemNum));
            if (c.stone > 0)
                World.Bag.Pay(player, (ECurrecyType.Stone, c.stone));
        }

        row.waitItem.ForEach(i => World.Bag.Take(player, i.itemId, Math.Max(1, i.itemNum)));
        if (row.type == HandsInPet)
            World.Pets.Lose(player, chosen.petIndex);
    }

    /// <summary>Whatever it still asks for.</summary>
    internal bool Finish(Player player, long taskId)
    {
        // A task that is merely offered can be finished too, since its status isn't asked for.
        if (!player.Tasks.ContainsKey(taskId) || Tables.GetTaskByID(taskId) is not { } row)
            return false;
        Complete(player, row);
        return true;
    }

    /// <summary>On to the next step of the line; after the last one the line is over for good.</summary>
    private void Complete(Player player, TaskDefine row)
    {
        player.Tasks.Remove(row.ID);
        // The finished step is only told to the client; player.Tasks no longer has it.
        var changes = new Dictionary<long, TaskInfo> { [row.ID] = new() { taskId = row.ID, taskStatus = (long)TaskStatus.FINISH } };
        // The steps of a line have consecutive numbers: after 1700003 comes 1700004. A gap would
        // end the line there.
        var next = Tables.GetTaskByID(row.ID + 1);
        if (next != null)
            changes[next.ID] = Begin(player, next);
        player.Send(new Task_TaskInfo.request { taskInfo = changes });
        player.Send(new System_CommonNotify.request { notifyType = TaskIsOver, notifyArg = new() { itemId = row.ID } });
        row.reward.ForEach(reward => Reward(player, reward));
        // One entry from each list that has any, so a step may bring both a random item and a
        // random pet.
        foreach (var choice in new[] { row.randomItemReward, row.randomPetReward }.Where(choice => choice.Count > 0))
            Reward(player, choice[Dice.Next(choice.Count)]);
        // After the rewards, so that task items among them are there when EndLine clears the
        // line's things away.
        if (next == null)
            EndLine(player, GroupOf(row.ID));
    }

    /// <summary>
    /// An entry is kept or left out as a whole; one without an item stays, as there is no type to
    /// compare. The start is a full task number, not a step count, so 0 takes in the whole line.
    /// Random rewards are not included.
    /// </summary>
    private IEnumerable<taskReward> RewardsOf(long group, long from) =>
        Tables.Task.Where(step => GroupOf(step.ID) == group && step.ID >= from).SelectMany(step => step.reward)
            .Where(reward => Tables.GetItemByID(reward.itemId)?.type != (int)ItemType.TASK);

    /// <summary>What the steps of a line bring from one of them on, to a player for whom others have done them.</summary>
    internal void RewardFrom(Player player, long group, long step)
    {
        // Only hands things out: neither the player's tasks nor the list of finished lines changes
        // here.
        foreach (var reward in RewardsOf(group, step))
            Reward(player, reward);
    }

    /// <summary>The things, pets and money of a whole line, as its journal lists them.</summary>
    internal IEnumerable<taskexinfo> GainOf(TaskExplanDefine line) => RewardsOf(line.ID, 0).Select(reward => new taskexinfo
    {
        itemId = reward.itemId,
        itemNum = reward.itemNum,
        petId = reward.petId,
        stone = reward.stone,
        gold = reward.gold,
        denar = reward.denar,
        lockDenar = reward.lockDenar,
    }).Concat(line.reward);

    internal void EndLine(Player player, long group)
    {
        World.Errands.CallOff(player, group);
        var role = player.Role;
        // Has to come before TakeBack and SendOffers, which both read this list: the first to know
        // that the line is over, the second to find lines that wait for it and not to offer this
        // one again.
        role.finishTasks = [.. role.finishTasks.OrEmpty(), group];
        player.TellSelf(new() { finishTasks = role.finishTasks });
        TakeBack(player, group);
        // Given after TakeBack, which therefore can't remove any of it. Copied into a taskReward
        // so that Reward serves for both.
        foreach (var gift in Tables.GetTaskExplanByID(group)?.reward ?? [])
            Reward(player,
                new()
                {
                    itemId = gift.itemId,
                    itemNum = gift.itemNum,
                    petId = gift.petId,
                    stone = gift.stone,
                    gold = gift.gold,
                    denar = gift.denar,
                    lockDenar = gift.lockDenar,
                    active = gift.active,
                });
        World.Contests.InviteNewcomer(player, group);
        // Last, since this may complete a step that nobody gives and so lead back into EndLine for
        // another line.
        SendOffers(player);
    }

    /// <summary>
    /// Each field stands for itself, so one reward can bring several kinds of things at once.
    /// </summary>
    private void Reward(Player player, taskReward reward)
    {
        if (reward.itemId > 0)
            World.Gifts.Give(player, new Gift(reward.itemId, reward.itemNum));
        // A petNum of zero still gives one pet.
        if (reward.petId > 0)
            World.Gifts.Give(player, Enumerable.Repeat(new Gift(Pet: reward.petId), Math.Max(1, reward.petNum)));

        foreach (var (money, sum) in new[]
        {
            (ECurrecyType.Stone, reward.stone), (ECurrecyType.OnLine, reward.gold), (ECurrecyType.Diamond, reward.denar),
            (ECurrecyType.Medal, reward.lockDenar), (ECurrecyType.Active, reward.active),
        })
        {
            if (sum > 0)
                World.Bag.Earn(player, (money, sum));
        }

        // The pet that Battles names learns along with the role, if there is one.
        if (reward.exp > 0)
            World.Levels.Learn(player, reward.exp, Battles.PetOf(player) is { } pet ? [pet] : []);
        for (var i = 0; i < reward.transAdd; i++)
            World.Character.Renew(player);
        if (Tables.GetMonsterByID(reward.egg) is { } unborn)
            World.Eggs.Lay(player, unborn);
        // Join and Honour are called for every reward, even where the partner or the points are
        // zero.
        World.Partners.Join(player, reward.partnerId);
        World.Families.Honour(player, reward.guildBuildPoint + reward.guildActivePoint, reward.guildDedicationPoint);
        IdsIn(reward.aruaStr).ForEach(aura => World.Uses.GainAura(player, aura));
        IdsIn(reward.skinStr).ForEach(skin => World.Uses.GainSkin(player, skin));
        IdsIn(reward.tileStr).ForEach(title => World.Uses.GainTitle(player, title));
    }

    /// <summary>
    /// Empty parts are skipped, so "12,,15," gives 12 and 15; a part that is no number throws.
    /// </summary>
    private static List<long> IdsIn(string text) =>
        [.. text.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(id => long.Parse(id, CultureInfo.InvariantCulture))];
}
