/*
 * Plays a whole line of quest steps through the client's windows, against the server's world held
 * by the same Rig. Play opens the Rig; Run readies the player with ComeTo, takes the first step
 * and passes the steps in order to Do, which meets a step's conditions before it ends the step.
 * Shortcuts are written on the server's side (game.Player, game.World), whereas Role and CountOf
 * read the client's side, so progress counts only once the client has heard of it.
 */
namespace Tests;

/// <summary>The errands of the lands beyond the meadow, run by clicks alone.</summary>
internal sealed class Errands(Rig game)
{
    /// <summary>Of many finds, the last few show as much as all: the others were made before.</summary>
    private const int FindsLeft = 3;

    /// <summary>
    /// Values of TaskDefine.type that Do ends in a way of their own; other types are simply handed
    /// in, unless a condition asks for a fight.
    /// </summary>
    private const int HandsInPet = 7, AsksQuestion = 9;

    private readonly StoryPlayer _me = new(game);

    private static Role Role => Singleton<Role>.Instance;
    /// <summary>
    /// How many finds are given for free: of 10 the first 7, of 2 none, since the result does not
    /// fall below 0.
    /// </summary>
    private static int Before(int finds) => Math.Max(0, finds - FindsLeft);

    public static void Play(long group)
    {
        using var game = new Rig();
        new Errands(game).Run(group);
    }

    private void Run(long group)
    {
        var steps = Common.m_Configs.Task.Where(task => task.group == group).OrderBy(task => task.step).ToList();
        ComeTo(steps);
        // Only the first step is taken here, so Do expects each later one to be under way when its
        // turn comes.
        _me.Take(steps[0].ID);
        steps.ForEach(Do);
        Assert.Contains(group, Role.roleAttr.finishTasks!);
    }

    private void Do(TaskDefine row)
    {
        var task = row.ID;
        foreach (var needs in row.condition)
        {
            // The order matters when a condition names several things: a pet goes before an item,
            // and an item already held in sufficient number lets the monster branch have its turn.
            if (needs.petId > 0)
                Catch(task, needs.petId);
            else if (needs.itemId > 0 && CountOf(needs.itemId) < needs.itemNum)
                Buy(task, needs.itemId, needs.itemNum);
            else if (needs.monsterId > 0)
            {
                // Set on the server only: for 10 monsters it starts at 7, and the wait below ends
                // when the client's own count reaches 10.
                game.Player.Tasks[task].taskSchedule = Before(needs.monsterNum);
                Action<long, Func<bool>> beat = TaskLogic.IsHunt(row) ? Hunt : Descend;
                beat(task, () => Role.taskInfos[task].taskSchedule >= needs.monsterNum);
            }
        }

        foreach (var find in row.waitItem)
        {
            game.World.Bag.Give(game.Player, find.itemId, Before(find.itemNum));
            Hunt(task, () => CountOf(find.itemId) >= find.itemNum);
        }

        if (row.condition.Exists(needs => needs.fightCount > 0))
            _me.Pursue(task, "開始戰鬥", () => StoryPlayer.IsOver(task));
        else if (row.type == HandsInPet)
            HandInPet(task, row.condition[0].petId);
        else if (row.type == AsksQuestion)
        {
            _me.Pursue(task, "【完成】", () => GameUIManager.Instance.GetUI<UINPCAnswerScreen>() != null);
            _me.Answer();
            _me.WaitFor(() => StoryPlayer.IsOver(task), $"to have done task {task}");
        }
        else
            _me.HandIn(task);
    }

    private void HandInPet(long task, long kind)
    {
        _me.Pursue(task, "完成任務", () => GameUIManager.Instance.GetUI<UIPutInPetScreen>() != null);
        _me.Click(_me.SeeText("UIPutInPet", DataManager.Instance.GetPetNameById(kind)));
        _me.Click("UIPutInPet/putIn");
        _me.Confirm();
        _me.WaitFor(() => StoryPlayer.IsOver(task), $"to have done task {task}");
    }

    /// <summary>Somebody who has just grown up to a task and done all that comes before it, with the gear and the pet of that
    /// level.</summary>
    private void ComeTo(List<TaskDefine> steps)
    {
        const long rabbit = 1003, attackFirst = 2;
        const int beginner = 7;                                            // who has just heard the bell
        var (me, world, tables) = (game.Player, game.World, game.World.Tables);
        // The highest level that the first step asks for, but at least 7; later steps do not raise
        // it.
        var level = steps[0].condition.Select(needs => needs.level).Append(beginner).Max();
        me.Role.autoSetPointType = attackFirst;
        me.Role.finishTasks = [.. tables.TaskExplan.Select(group => (long)group.ID).Except(From(steps[0].group))];
        world.Levels.Set(me, level);
        // For each place above the depot, the best thing among the NPCs' goods that the level
        // allows: level 10 beats level 5, and between equal levels the higher physicalAttackMin
        // wins.
        var gear = from good in tables.Npc.SelectMany(npc => npc.npcArgs)
                   let kind = tables.GetItemByID(good.itemId)
                   where kind != null && kind.level <= level && ((ItemType)kind.type).Place() > ItemStorge.ITEM_DEPOT
                   group kind by ((ItemType)kind.type).Place() into place
                   select place.MaxBy(kind => (kind.level, kind.physicalAttackMin));
        foreach (var kind in gear)
        {
            world.Bag.Give(me, kind.ID, 1);
            var piece = me.Items.Values.First(item => item.itemId == kind.ID);
            world.Receive(me, new ItemHandle_itemEquipOn.request { itemIndex = piece.itemIndex }, null);
        }

        foreach (var (item, number) in new[] { (2031, 20), (2007, 30) })
            world.Bag.Give(me, item, number);
        // Task items that the line asks for but none of its own steps rewards are handed out here.
        // Those that a step rewards are left out, to be earned on the way.
        var broughtAlong = steps.SelectMany(step => step.condition).DistinctBy(needs => needs.itemId)
            .ExceptBy(steps.SelectMany(step => step.reward).Select(reward => reward.itemId), needs => needs.itemId);
        foreach (var needs in broughtAlong.Where(needs => tables.GetItemByID(needs.itemId)?.type == (int)ItemType.TASK))
            world.Bag.Give(me, needs.itemId, needs.itemNum);
        world.Pets.Give(me, tables.GetMonsterByID(rabbit)!, level);
        // As the beaten are told.
        world.Receive(me, new NewPet_GetPartnerInfo.request(), null);
        foreach (var partner in me.Partners.Keys.ToList())
            world.Receive(me, new Partner_ChangePartnerStatus.request { partnerId = partner, isBattle = true }, null);
        me.Role.stone = 5000;
        me.Role.hp = me.Role.hpMax;
        me.Send(new Role_RoleInfo.request { roleAttr = me.Role });
        // Must be built before Tasks.Clear, as it lists the tasks still held. The client hears
        // that they are finished, then the server drops them and sends its list anew.
        me.Send(new Task_TaskInfo.request { taskInfo = me.Tasks.Keys.ToDictionary(id => id, id => Over(id)) });
        me.Tasks.Clear();
        me.Send(world.Tasks.Of(me));
        game.Frames(20, 0.1);
    }

    /// <summary>A line of tasks, and all that can only begin after it.</summary>
    private static HashSet<long> From(long group)
    {
        HashSet<long> later = [group];
        // Each round adds one group: Add is false for a group already in the set, so the search
        // goes on. With 6 after 5 and 7 after 6, From(5) adds 6, then 7, then finds nothing new
        // and stops.
        while (Common.m_Configs.Task.Exists(task => task.finishTasks.Exists(before => later.Contains(before)) && later.Add(task.group)))
        {
        }

        return later;
    }

    private static long CountOf(long item) => Singleton<ItemLogic>.Instance.GetItemCount(item, 0, null);

    private static TaskInfo Over(long task) => new() { taskId = task, taskStatus = (long)SprotoType.TaskStatus.FINISH };

    /// <summary>The way to a task leads to the pets that it is about, as long as it is under way. Whoever has strayed goes back.</summary>
    private void Hunt(long task, Func<bool> isDone)
    {
        for (var i = 0; !isDone(); i++)
        {
            Assert.True(i < 60, $"The player finds too little for {task}\n{_me.Situation()}");
            _me.ClickTask(task);
            _me.Travel("to be where the pets are");
            // Six checks without luck go by and the seventh ends the stroll, as strolls-- yields 6
            // down to 0. The loop then clicks the task anew.
            var strolls = 6;
            _me.Wander(() => isDone() || strolls-- <= 0, $"to hunt for {task}");
        }
    }

    /// <summary>The gatekeeper lets the party into the cave at whose end the wanted one is.</summary>
    private void Descend(long task, Func<bool> isDone)
    {
        var tables = Common.m_Configs;
        // The cave is found by its gatekeeper, who must be the NPC where the task ends; First
        // throws if no cave has that one.
        var gate = tables.MowangFuben.Select(cave => cave.actionNpc).First(gate => gate.npcId == tables.GetTaskByID(task)!.endNpc);
        _me.Pursue(task, tables.GetNpcScriptByID(gate.npcScId)!.nameTn, () => GameUIManager.Instance.GetUI<UIFuBenScreen>() != null);
        _me.Click("UIFuBen/btn");
        _me.WaitFor(isDone, $"to come to the end of the cave for {task}");
    }

    private void Catch(long task, long kind)
    {
        _me.Wanted = kind;
        Hunt(task, () => Role.petInfos.Values.Any(pet => pet.petId == kind));
    }

    /// <summary>The way to a task leads first to whoever sells what it asks for.</summary>
    private void Buy(long task, long item, int number)
    {
        _me.ClickTask(task);
        _me.EnterShop();
        _me.Buy(DataManager.Instance.GetItemNameById(item), number);
    }
}
