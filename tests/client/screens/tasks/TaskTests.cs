/*
 * Drives client and server together through one Rig and checks how tasks are listed, followed,
 * explained, taken and handed in. A test puts state into the server's player, hands it to the
 * client with Send, lets some frames pass, then clicks or calls the client's logic. Results are
 * read from widgets, the client's Role, the log, the recorded requests or the server's player. The
 * server's player and the client's Role are filled separately, so a test that changes just one of
 * them leaves the other as it was. Hold, Listed, Sent and Say carry the steps that many tests
 * share.
 */
using Server;

namespace Tests;

/// <summary>What becomes of a click on a task, in the list and in the journals, and what the server takes and gives.</summary>
public sealed class TaskTests : IDisposable
{
    private const long Rope = 100800001, Raising = 100500001, Sparring = 100900001, FromLevel13 = 3700001, FromLevel60 = 1200001;

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so each case has its own rig,
    /// which Dispose takes down again.
    /// </summary>
    private readonly Rig _game = new();

    /// <summary>
    /// The client's view of the player. What the server holds is _game.Player.Role, and a change to
    /// one shows in the other only after a message.
    /// </summary>
    private static Role Me => Singleton<Role>.Instance;

    /// <summary>
    /// With wild pets off, no battle of theirs cuts into the frames that a test runs. Tests that
    /// need one call Wild.Start themselves.
    /// </summary>
    public TaskTests() => _game.World.Wild.IsOn = false;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Makes the task the single one held, on both sides, with the given lines finished. Whatever
    /// was held or finished before is gone, so a test that needs more tasks sends them afterwards,
    /// and a second call moves the player on to another task.
    /// </summary>
    private void Hold(long task, params long[] finished)
    {
        // A task message adds to what the client has and doesn't replace it, so tasks from before
        // would stay in the list if they weren't cleared here.
        Me.taskInfos.Clear();
        _game.Player.Role.finishTasks = [.. finished];
        _game.Player.Tasks.Clear();
        // Status 1 is a task that was taken; -1, used further down, is one that is merely on
        // offer.
        _game.Player.Tasks[task] = new() { taskId = task, taskStatus = 1 };
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, finishTasks = _game.Player.Role.finishTasks } });
        _game.Player.Send(new Task_TaskInfo.request { taskInfo = _game.Player.Tasks });
        // The client takes in the messages and lays out its list during these frames. A look at
        // the rows right after Send would find the old ones.
        _game.Frames(5);
    }

    /// <summary>
    /// Rows are named after their task id. Single makes the test fail when the task has no visible
    /// row, and also when it has two.
    /// </summary>
    private TaskPanelItemCtrl Listed(long task) => _game.Find("taskPanelTaskCtrl").AllDown<TaskPanelItemCtrl>(hidden: false)
        .Single(one => one.Node.Name == $"{task}");

    /// <summary>
    /// Gives the ids in the order in which the rows stand in the tree, which the tests on sorting
    /// rely on.
    /// </summary>
    private IEnumerable<long> Listed() => _game.Find("taskPanelTaskCtrl").AllDown<TaskPanelItemCtrl>(hidden: false)
        .Select(row => long.Parse(row.Node.Name));

    /// <summary>
    /// Gives what the client has asked since the rig began, not just since the last click, so a
    /// request sent early in a test is counted too.
    /// </summary>
    private Q[] Sent<Q>() => [.. _game.Player.Requests.OfType<Q>()];

    /// <summary>
    /// Speaks a line of an NPC's dialog directly to the server, past the client's windows. It
    /// returns the task's status afterwards, where 0 means that the player no longer holds it, as
    /// after handing it in; a task that he never had gives 0 as well.
    /// </summary>
    private long Say(long npc, long line, long task)
    {
        // The player is put on the NPC's own map and place first, so that distance can't be why
        // the server refuses the line.
        var row = _game.World.Tables.GetNpcByID(npc)!;
        (_game.Player.Role.map, _game.Player.Role.nowPos) = (row.map, new() { x = row.x, y = row.y });
        _game.World.Receive(_game.Player, new Npc_NpcInteract.request { npcId = npc, npcArg = new() { scriptId = line, taskId = task } },
            null);
        return _game.Player.Tasks.GetValueOrDefault(task)?.taskStatus ?? 0;
    }

    [Fact]
    public void ReportsWhatIsAwaitedAndSetsOut()
    {
        Hold(Rope);
        _game.Click($"taskPanelTaskCtrl/{Rope}/goTitle");

        // Exactly one request is expected, and it names 3014, the wool that this task still lacks.
        Assert.Equal([3014], Sent<Task_TaskwaitThingCheck.request>().Select(q => q.taskwaitThing));
        Assert.True(Me.isNavigate);
        // New items change what the row has to say, so this checks that the mark of the chosen
        // task outlives that change.
        _game.World.Bag.Give(_game.Player, 3014, 1);
        _game.Frames(5);
        Assert.True(Listed(Rope).imgSelect.GetActiveEx());                  // also in the list as it is now
    }

    /// <summary>Also what the steps on the way bring.</summary>
    [Fact]
    public void JournalsNameAllThatALineBrings()
    {
        var tables = Common.m_Configs;
        // Compares what the journal promises with what the server really gives, for each line in
        // the table. A fresh player per line keeps the sums apart.
        foreach (var line in tables.TaskExplan)
        {
            var player = _game.World.Create(new() { name = $"Ann{line.ID}" });
            player.Online = true;
            // A new level may end others by itself.
            player.Role.finishTasks = [.. tables.TaskExplan.Select(other => other.ID).Where(other => other != line.ID)];
            // Steps are ended in table order. TryAdd leaves a step alone that is already there,
            // for instance because ending the one before has brought it.
            foreach (var step in tables.Task.Where(step => step.ID / 100_000 == line.ID))
            {
                player.Tasks.TryAdd(step.ID, new() { taskId = step.ID });
                Assert.True(_game.World.Tasks.Finish(player, step.ID));
            }

            // Money is compared as sums over the whole line. For items, ToDictionary throws on a
            // repeated key, so RewardsOf has to name each item once with its full number, while
            // the bag may hold it in several stacks. Things of type TASK are left out, as the
            // journal doesn't list them as rewards.
            var (told, role) = (TaskJournal.RewardsOf(line.ID), player.Role);
            Assert.Equal((told.Sum(part => part.stone), told.Sum(part => part.denar)), (role.stone, role.denar));
            Assert.Equal(told.Where(part => part.itemId > 0).ToDictionary(part => (long)part.itemId, part => (long)part.itemNum),
                player.Items.Values.Where(item => tables.GetItemByID(item.itemId)!.type != (int)ItemType.TASK)
                    .GroupBy(item => item.itemId).ToDictionary(same => same.Key, same => same.Sum(item => item.overlay)));
        }
    }

    /// <summary>It comes behind the story, where the player who has scrolled down to it wouldn't see it.</summary>
    [Fact]
    public void ShowsATaskThatWasJustTaken()
    {
        Hold(Rope);
        // With Rope, which is held, these make seven rows, enough for the list to scroll.
        long[] others = [700001, 800001, 900001, 1000001, 1100001, FromLevel60];
        _game.Player.Send(new Task_TaskInfo.request
        {
            taskInfo = others.ToDictionary(id => id, id => new TaskInfo { taskId = id, taskStatus = -1 }),
        });
        _game.Frames(5);
        var tasks = _game.Find("taskPanelTaskCtrl").Down<ScrollView>()!;
        // Scroll positions run from 0 at the bottom to 1 at the top, so the default puts the list
        // at its end, away from where the new task will appear.
        tasks.Position = default;
        _game.Frames(2);

        // Just the changed task is sent; the other six stay in the list. Now that it is taken it
        // moves up to second place, behind Rope, and the list has to scroll there.
        _game.Player.Send(new Task_TaskInfo.request
        {
            taskInfo = new() { [FromLevel60] = new() { taskId = FromLevel60, taskStatus = 1, acceptTime = 40 } },
        });
        _game.Frames(5);
        Assert.InRange(tasks.Position.Y, 0.5f, 0.999f);                    // the second of seven
        _game.Click($"taskPanelTaskCtrl/{FromLevel60}/goTitle");

        // The end of the task that the player was following is what sends the list back to the
        // top.
        _game.Player.Send(new Task_TaskInfo.request
        {
            taskInfo = new() { [FromLevel60] = new() { taskId = FromLevel60, taskStatus = (long)TaskStatus.FINISH } },
        });
        _game.Frames(5);
        Assert.Equal(1, tasks.Position.Y, 2);                              // where the story goes on
    }

    /// <summary>It has stood on top for long, but waited for the level.</summary>
    [Fact]
    public void ShowsAChapterThatANewLevelHasOpened()
    {
        const long snowmen = 104400001;
        // One level short of the 30 that the chapter asks for. Hold then finishes the lines that
        // it builds on, so that the level is the single thing it waits for.
        _game.World.Levels.Set(_game.Player, 29);
        Hold(700001, [.. Common.m_Configs.GetTaskByID(snowmen)!.finishTasks]);
        _game.Player.Send(new Task_TaskInfo.request
        {
            taskInfo = new[] { snowmen, 800001, 900001, 1000001 }
                .ToDictionary(id => id, id => new TaskInfo { taskId = id, taskStatus = -1 }),
        });
        _game.Frames(5);
        var tasks = _game.Find("taskPanelTaskCtrl").Down<ScrollView>()!;
        tasks.Position = default;
        _game.Frames(5);
        // The chapter is already the first row, yet the list stays at the bottom, because nothing
        // about it has changed for the player so far.
        Assert.Equal((snowmen, 0), (Listed().First(), tasks.Position.Y));
        _game.World.Levels.Set(_game.Player, 30);
        _game.Frames(5);
        Assert.Equal(1, tasks.Position.Y, 2);
    }

    /// <summary>Side stories wait beside it all the time.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(12)]
    [InlineData(60)]
    public void EachChapterOfTheStoryIsFollowedByTheNextOnTop(long level)
    {
        // Set on the client alone: the order of the story must come out the same at level 1, 12
        // and 60.
        Me.roleAttr.level = level;
        var (tasks, chapters) = (Singleton<TaskLogic>.Instance, new List<long>());
        // Finishes the chapters found so far, fetches the server's tasks for such a player and
        // gives the group of the one that the client sorts to the top. It gives null once that is
        // no chapter of the main story, which ends the loop below.
        long? Next()
        {
            _game.Player.Role.finishTasks = [.. chapters];
            _game.Player.Tasks.Clear();
            Me.taskInfos.Clear();
            // The server's answer goes straight into the client's logic, so no frames are needed.
            // Sorting happens in there, and the first key of taskInfos is then the top row.
            tasks.OnTaskInfoResponse(_game.World.Tasks.Of(_game.Player), Role.realCurLoginRid);
            var top = Me.taskInfos.Keys.First();
            return tasks.IsOfTheStory(top) && tasks.IsMainTask(tasks.GetTaskGroup(top)) ? tasks.GetTaskGroup(top) : null;
        }

        while (Next() is { } chapter)
            chapters.Add(chapter);
        // The journal has them in the same order.
        Assert.Equal(Common.m_Configs.TaskExplan.Select(row => (long)row.ID).Where(tasks.IsMainTask), chapters);
    }

    /// <summary>
    /// Rope leads though it is just on offer, since it belongs to the story. Tasks that were taken
    /// follow, the latest first, so acceptTime 30, 20, 10 gives 1000001, 900001, 700001. Offers
    /// come last, and FromLevel13 passes 800001 among them once the player has reached level 13.
    /// </summary>
    [Theory]
    [InlineData(12, new[] { Rope, 1000001, 900001, 700001, 800001, FromLevel13, FromLevel60 })]
    [InlineData(13, new[] { Rope, 1000001, 900001, 700001, FromLevel13, 800001, FromLevel60 })]
    public void ListsTheStoryFirstAndThenWhatWasTakenLast(long level, long[] order)
    {
        Hold(700001);
        Me.roleAttr.level = level;
        // The entries are given in another order than either expected one, so the list can't be
        // right just by keeping the order of the message.
        var news = new Dictionary<long, TaskInfo>
        {
            [FromLevel60] = new() { taskId = FromLevel60, taskStatus = -1 },
            [FromLevel13] = new() { taskId = FromLevel13, taskStatus = -1 },
            [700001] = new() { taskId = 700001, taskStatus = 1, acceptTime = 10 },
            [800001] = new() { taskId = 800001, taskStatus = -1 },
            [900001] = new() { taskId = 900001, taskStatus = 1, acceptTime = 20 },
            [1000001] = new() { taskId = 1000001, taskStatus = 1, acceptTime = 30 },
            [Rope] = new() { taskId = Rope, taskStatus = -1 },
        };
        _game.Player.Send(new Task_TaskInfo.request { taskInfo = news });
        _game.Frames(5);

        Assert.Equal(order, Listed());

        var tasks = _game.Find("taskPanelTaskCtrl").Down<ScrollView>()!;
        tasks.Position = default;
        _game.Frames(2);
        Assert.Equal(0, tasks.Position.Y, 2);
        // A chapter of the story that has just been taken brings the list to the top, even though
        // the player had scrolled to the bottom.
        _game.Player.Send(new Task_TaskInfo.request
        {
            taskInfo = new() { [Sparring] = new() { taskId = Sparring, taskStatus = 1, acceptTime = 40 } },
        });
        _game.Frames(5);
        Assert.Equal(1, tasks.Position.Y, 2);
    }

    /// <summary>
    /// At level 12 the offer without a level to wait for, 900001, stands first. Reaching 13 lifts
    /// FromLevel13 above it, while FromLevel60 stays last. The task from Hold is filtered out, as
    /// it is taken and not an offer.
    /// </summary>
    [Fact]
    public void WhatANewLevelBringsComesBeforeWhatWaitsForLong()
    {
        _game.World.Levels.Set(_game.Player, 12);
        Hold(800001);
        _game.Player.Send(new Task_TaskInfo.request
        {
            taskInfo = new[] { FromLevel13, FromLevel60, 900001L }
                .ToDictionary(id => id, id => new TaskInfo { taskId = id, taskStatus = -1 }),
        });
        _game.Frames(5);
        Assert.Equal([900001, FromLevel13, FromLevel60], Listed().Where(id => id != 800001));
        _game.World.Levels.Set(_game.Player, 13);
        _game.Frames(5);
        Assert.Equal([FromLevel13, 900001, FromLevel60], Listed().Where(id => id != 800001));
    }

    [Theory]
    [InlineData(12, true)]
    [InlineData(13, false)]
    public void JournalsNameTheLevelThatATaskWaitsFor(long level, bool waits)
    {
        Me.taskInfos.Clear();
        Me.roleAttr.level = level;
        // The lines that the task builds on count as finished, so the level alone decides whether
        // it waits: 12 is one short, 13 is enough.
        Me.roleAttr.finishTasks = [.. Common.m_Configs.GetTaskByID(FromLevel13)!.finishTasks];
        Me.taskInfos[FromLevel13] = new() { taskId = FromLevel13, taskStatus = -1 };
        _game.Open<UITaskDetailsScreen>();
        _game.Open<UITaskInfoScreen>();
        _game.Frames(5);
        Assert.Equal(waits, _game.Find("UITaskDetails/taskReuseLayout").AllDown<Label>(hidden: false).Exists(Names));
        Assert.Equal(waits, _game.Find("UITaskInfo/leftCtrl/reuse").AllDown<Label>(hidden: false).Exists(Names));

        // Compares the whole text of a label, so a label that merely contains the level doesn't
        // count.
        static bool Names(Label label) => label.Text == Text(TextId.Needs, StringUtil.GetLevel(0, 13));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void StaysWhereThePlayerHasScrolledToAfterABattle(bool hasStoryGoneOn)
    {
        Hold(Rope);
        _game.Player.Send(new Task_TaskInfo.request
        {
            taskInfo = new[] { 700001L, 800001, 900001, 1000001 }
                .ToDictionary(id => id, id => new TaskInfo { taskId = id, taskStatus = 1 }),
        });
        _game.Frames(5);
        _game.Click($"taskPanelTaskCtrl/{Rope}/goTitle");
        // Looks the list up anew at each call, so that what is read after the battle doesn't come
        // from a view kept from before it.
        ScrollView View() => _game.Find("taskPanelTaskCtrl").Down<ScrollView>()!;
        View().Position = new(0, 0.3f);
        _game.Frames(2);

        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        // Until runs the game until its function gives something other than null. Here the cast
        // gives null as long as the current state isn't a battle.
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        _game.Frames(10);
        // News that comes during the battle has to take effect afterwards: a new chapter brings
        // the list to the top, and without one it is back at 0.3, where the player had left it.
        if (hasStoryGoneOn)
            _game.Player.Send(new Task_TaskInfo.request
            {
                taskInfo = new() { [Sparring] = new() { taskId = Sparring, taskStatus = 1, acceptTime = 40 } },
            });
        _game.Frames(5);
        _game.Player.Fight!.BreakOff();
        _game.Until(() => StateMachine.Instance.CurrentState as Gaming);
        _game.Frames(20);
        Assert.Equal(hasStoryGoneOn ? 1 : 0.3f, View().Position.Y, 2);
        Assert.True(Listed(Rope).imgSelect.GetActiveEx());
    }

    /// <summary>
    /// Level 0 stands for no pet at all. The task wants a rabbit of level 4, so 3 is the last level
    /// that keeps the player from setting out.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(3, false)]
    [InlineData(4, true)]
    public void SetsOutOnlyWithTheRightPet(int level, bool setsOut)
    {
        if (level > 0)
            _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1003)!, level);
        Hold(Raising);
        _game.Click($"taskPanelTaskCtrl/{Raising}/goTitle");

        Assert.Equal(setsOut, Me.isNavigate);
    }

    [Fact]
    public void SaysOfATaskOnOfferThatNobodyHasTakenIt()
    {
        // All lines are finished, so nothing but level and rebirths can differ between the three
        // rounds.
        Hold(Rope, [.. _game.World.Tables.TaskExplan.Select(group => (long)group.ID)]);
        var news = new TaskInfo { taskId = FromLevel60, taskStatus = -1 };
        _game.Player.Send(new Task_TaskInfo.request { taskInfo = new() { [FromLevel60] = news } });
        // The invitation to take the task stands there whether or not the level is reached. The
        // condition names the player's own rebirths, so whoever has lived again reads 1 轉 60 級 and
        // not 0.
        foreach (var (rebirths, level) in new[] { (0, 1), (0, 60), (1, 1) })
        {
            _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, trans = rebirths, level = level } });
            _game.Frames(5);
            var row = Listed(FromLevel60);
            Assert.Equal((true, Text(TextId.TapToTakeTask), $"{rebirths} 轉 60 級"),
                (row.txtWait.GetActiveEx(), row.txtWait.Text, row.txtConditions.Text));
        }
    }

    [Fact]
    public void SaysThatATaskIsDoneAsLongAsThereIsMoneyForIt()
    {
        Hold(Rope);
        // The task takes two of 3014, one of 3011 and 100 stones. The things are there from here
        // on, so the three checks below turn on money alone.
        _game.World.Bag.Give(_game.Player, 3014, 2);
        _game.World.Bag.Give(_game.Player, 3011, 1);
        _game.Frames(5);
        Assert.Contains(Text(TextId.TapToSetOut), Listed(Rope).txtDetail.Text);
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 100));
        _game.Frames(5);
        Assert.Contains(Text(TextId.TapToHandInTask), Listed(Rope).txtDetail.Text);
        // One stone less leaves 99, and the row has to go back from handing in to setting out.
        _game.World.Bag.Pay(_game.Player, (ECurrecyType.Stone, 1));
        _game.Frames(5);
        Assert.Contains(Text(TextId.TapToSetOut), Listed(Rope).txtDetail.Text);
    }

    [Fact]
    public void SaysWhereThingsAreThatWildPetsHave()
    {
        const long shells = 103300001;
        Hold(shells);
        RoleNavigate.Instance.TaskNavigate(shells);
        _game.Frames(5);
        // Waits for the end of the walk; the rig is returned merely as something that isn't null.
        // The frames before it let the walk begin, as otherwise isNavigate could still be false
        // and the wait would end at once.
        _game.Until(() => Me.isNavigate ? null : _game);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.FindsAreNear)));
    }

    /// <summary>Nobody waits where the pets are that a task asks for, and nobody calls whoever is done with them.</summary>
    [Fact]
    public void SaysWhatToDoWhereThePetsAreAndOnceTheyAreBeaten()
    {
        const long feather = 100300001;
        Hold(feather, 1001, 1002);
        Assert.Contains(Text(TextId.TapToSetOut), Listed(feather).txtDetail.Text);
        RoleNavigate.Instance.TaskNavigate(feather);
        _game.Frames(5);
        _game.Until(() => Me.isNavigate ? null : _game);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.PetsAreNear)));

        // Two fights are what this task asks for, so a taskSchedule of 2 makes it ready to hand in
        // while its status is still that of a taken task.
        var beaten = new TaskInfo { taskId = feather, taskStatus = 1, taskSchedule = 2 };
        _game.Player.Send(new Task_TaskInfo.request { taskInfo = new() { [feather] = beaten } });
        _game.Frames(5);
        Assert.Contains(Text(TextId.TapToHandInTask), Listed(feather).txtDetail.Text);
        Assert.False(Listed(feather).txtWait.GetActiveEx());
    }

    /// <summary>The net, the ticket and the wool are to be had from somebody else than the one who waits for them.</summary>
    [Theory]
    [InlineData(100800001, 0, 14, 21)]
    [InlineData(900001, 0, 3, 11)]
    [InlineData(900001, 70653, 18, 16)]
    [InlineData(1600001, 0, 14, 18)]
    [InlineData(1600001, 5005, 14, 11)]
    public void LeadsFirstToWhatIsMissing(long story, long held, long x, long y)
    {
        // A held of 0 means that the player starts with nothing. With the thing in his bag, the
        // same task has to lead him to another place.
        if (held > 0)
            _game.World.Bag.Give(_game.Player, held, 1);
        Hold(story);
        RoleNavigate.Instance.TaskNavigate(story);
        _game.Frames(5);
        _game.Until(() => Me.isNavigate ? null : _game);

        // Walk.At is where the server has the player once the walk is over. Task 900001, for
        // example, ends at 3, 11 without the thing and at 18, 16 with it.
        Assert.Equal((x, y), _game.Player.Walk.At);
    }

    /// <summary>
    /// The values behind the text id fill its placeholders. In the first case a rabbit of level 1
    /// falls short of level 4; in the last one a rabbit of level 80 lacks a single level to begin
    /// anew.
    /// </summary>
    [Theory]
    [InlineData(Raising, 1, TextId.PetLevelNeeded, 0, 4, "雪絨兔")]
    [InlineData(1100001, 1, TextId.PetScoreNeeded, "雪絨兔", 70)]
    [InlineData(FromLevel60, 80, TextId.PetMayBeginAnewAt, "雪絨兔", 81)]
    public void SaysWhichPetLacksWhat(long task, int level, TextId why, params object[] values)
    {
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1003)!, level);
        Hold(task);
        _game.Click($"taskPanelTaskCtrl/{task}/goTitle");

        Assert.Contains(_game.Log, line => line.Contains(Text(why, values)));
    }

    [Fact]
    public void LeadsAGrownPetToWhoLetsItBeginAnew()
    {
        // Level 81 is the first at which the pet may begin anew. With 80 the same click just gives
        // a message.
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1003)!, 81);
        Hold(FromLevel60);
        _game.Click($"taskPanelTaskCtrl/{FromLevel60}/goTitle");

        Assert.True(Me.isNavigate);
    }

    /// <summary>What it takes is sold in the town; with it, the pet window is the place.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ShowsWhereToHeatAPetAgain(bool hasCoal)
    {
        const long warmth = 1300001, sheep = 1015, coal = 3002;
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(sheep)!, 1);
        if (hasCoal)
            _game.World.Bag.Give(_game.Player, coal, 1);
        Hold(warmth);
        _game.Click($"taskPanelTaskCtrl/{warmth}/goTitle");

        // With coal the click opens the pet window. Without it, the player ends up in a dialog
        // with the NPC whose name is compared here.
        if (hasCoal)
            _game.Until(GameUIManager.Instance.GetUI<UIPetPanelScreen>);
        else
            Assert.Equal("寵物保母", _game.Find("UINPCDialog/txtName").Get<Label>()!.Text);
    }

    /// <summary>
    /// The task is on offer but the lines before it aren't finished, so a click opens a box that
    /// explains this and doesn't set out for the giver.
    /// </summary>
    [Fact]
    public void TellsWhyATaskCantBeTakenYet()
    {
        _game.Player.Tasks.Clear();
        _game.Player.Send(new Task_TaskInfo.request { taskInfo = new() { [Sparring] = new() { taskId = Sparring, taskStatus = -1 } } });
        _game.Frames(5);
        _game.Click($"taskPanelTaskCtrl/{Sparring}/goTitle");

        // What is found isn't used: that the box with its button is there is the check.
        _game.Find("UIConfirmMsgBox/mBtn");
        Assert.Empty(Sent<Task_Transfer.request>());
    }

    /// <summary>Errands that others have for him come before a cave that he doesn't know, and that before wild pets.</summary>
    [Theory]
    [InlineData(13, 0, FromLevel13, 7202, 104)]
    [InlineData(20, 0, 0, 7104, 103)]
    [InlineData(20, 1, 0, 0, 105)]
    [InlineData(12, 0, 0, 0, 104)]
    public void WhoeverIsTooYoungForATaskIsLedToWhatBringsHimOn(long level, long mastered, long errand, long who, long map)
    {
        var (role, lines) = (_game.Player.Role, Singleton<TaskLogic>.Instance);
        Me.taskInfos.Clear();
        _game.Player.Tasks.Clear();
        // Two lines stay open: the one of the errand that he should be sent on, and the one that
        // he is too young for. An errand of 0 means that there is none, so just the latter is
        // left.
        role.finishTasks = [.. Common.m_Configs.TaskExplan.Select(line => (long)line.ID)
            .Except([lines.GetTaskGroup(errand), lines.GetTaskGroup(FromLevel60)])];
        // Holds the masters of caves that he has beaten. At level 20 the guard of a cave is
        // proposed with 0 here, and wild pets with 1.
        role.dareBarrierPass = [mastered];
        _game.World.Levels.Set(_game.Player, level);
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = role });
        _game.Player.Send(_game.World.Tasks.Of(_game.Player));
        _game.Frames(5);
        TaskSteps.Go(Me, Me.taskInfos[FromLevel60]);

        var said = _game.Find("UIConfirmMsgBox/mTxtContent").Get<Label>()!;
        Assert.StartsWith(Text(TextId.TaskComesAtLevel, "60 級"), said.Text);
        Follow(said);
        // The box has to be closed as well as the map reached, since a player may start on the
        // right map already.
        _game.Until(() => role.map == map && !GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>() ? role : null);
        // A who of 0 stands for wild pets: nobody is met then, and it is enough that the player
        // stands in one of the map's areas for them.
        if (who > 0)
            _game.Until(() => UITool.Met == who ? role : null);
        else
            Assert.NotNull(_game.World.Tables.AreaAt(map, role.nowPos.x, role.nowPos.y));
    }

    /// <summary>Though he may enter them all.</summary>
    [Fact]
    public void WhoeverLivesAgainIsLedToNoCaveThatIsTooHard() =>
        Assert.Equal(ModuleManager.NewCaves(new() { level = 20 }), ModuleManager.NewCaves(new() { level = 20, trans = 1 }));

    /// <summary>He would be greeted when he comes by some day.</summary>
    [Fact]
    public void NobodyWaitsForWhoeverFollowsALinkInABattle()
    {
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        EventManager.OnClickRichTextLink.BroadcastMessage(WayTo(7104));
        _game.Frames(5);
        // waitRid holds whom the player is on his way to speak with; below 1 it is nobody. Were it
        // set here, the talk would start after the battle when he happened to pass.
        Assert.True(Me.waitRid < 1);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.ForbiddenInBattle)));
    }

    /// <summary>Nor by links that he has typed himself.</summary>
    [Fact]
    public void NobodyIsSentAwayByWhatAnotherPlayerSays()
    {
        _game.World.Levels.Set(_game.Player, 30);
        var (link, map) = (WayTo(7104), _game.Player.Role.map);
        // The same link, but with the id of a player as its speaker. That is the one difference
        // from the link below, which does move him, so the speaker must be why this one is
        // ignored.
        EventManager.OnClickRichTextLink.BroadcastMessage(new(_game.Player.Role.rid, link.type, link.index, link.id, link.name));
        _game.Frames(30);
        Assert.Equal(map, _game.Player.Role.map);
        EventManager.OnClickRichTextLink.BroadcastMessage(link);
        _game.Until(() => _game.Player.Role.map != map ? link : null);
    }

    /// <summary>Though the link stood in what somebody else has said, and that was still open.</summary>
    [Fact]
    public void WhoeverALinkLeadsToSpeaks()
    {
        const long first = 100100001, keeper = 7006;
        Hold(first);
        // A dialog with another NPC is already open, so the test fails if that one stays in place
        // of the person that the link leads to.
        _game.Open<UINPCDialogScreen>(new UINPCDialogScreenParam(new() { rid = keeper, roleType = (long)RoleType.NPC }));
        EventManager.OnClickRichTextLink.BroadcastMessage(WayTo(first, RichTextLinkSet.Errand));
        _game.Until(() => UITool.Met == Common.m_Configs.GetTaskByID(first)!.endNpc ? Me : null);
    }

    /// <summary>The window with the only way out of an arena stays there.</summary>
    [Fact]
    public void WhoeverIsNotLedAwayKeepsHisWindows()
    {
        const long arena = 1007;
        Me.roleAttr.map = arena;
        _game.Open<UITaskInfoScreen>();
        // There is no way from this map to the goal, so the link gives a message and must leave
        // the open window alone.
        EventManager.OnClickRichTextLink.BroadcastMessage(WayTo(7104));
        _game.Frames(5);
        Assert.NotNull(GameUIManager.Instance.GetUI<UITaskInfoScreen>());
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.NoWayFromThisMap)));
    }

    /// <summary>
    /// LinkTo writes a link as markup with its id in quotes. Split takes what stands between the
    /// first two quotes, and PareLinkID turns that into the set that a click would broadcast.
    /// </summary>
    private static RichTextLinkSet WayTo(long goal, int kind = RichTextLinkSet.Person) =>
        RichTextUtils.PareLinkID(RichTextUtils.LinkTo(kind, goal).Split('"')[1])!;

    /// <summary>In a world that was stored before that.</summary>
    [Theory]
    [InlineData(TaskStatus.WAIT, new long[] { 1054 })]
    [InlineData(TaskStatus.ACCEPT, new long[] { 1047, 1054 })]
    public void AChapterThatWasOfferedWaitsForOneThatCameInBeforeIt(TaskStatus status, long[] told)
    {
        const long offered = 104700001;
        var (player, tasks) = (_game.Player, _game.World.Tasks);
        player.Role.finishTasks = [.. Common.m_Configs.TaskExplan.Select(line => (long)line.ID).Except([1047, 1048, 1054])];
        player.Tasks.Clear();
        player.Tasks[offered] = new() { taskId = offered, taskStatus = (long)status };
        // An offer of 1047 isn't told while 1054 is unfinished, but a task that was already taken
        // stays beside it. Groups up to 1000 are left out, as they aren't what is tested here.
        Assert.Equal(told, tasks.Of(player).taskInfo!.Keys.Select(task => task / 100_000).Where(group => group > 1000).Order());
        // Once 1054 is finished, 1047 is there in both cases.
        Assert.True(tasks.Finish(player, 105400001));
        Assert.Contains(offered, player.Tasks);
    }

    /// <summary>Somebody has won a fight of two, or beaten seven of ten pets, where there is one fight now, or three pets.</summary>
    [Theory]
    [InlineData(Sparring, 1, 0)]
    [InlineData(104000001, 7, 0)]
    [InlineData(103900001, 7, 3)]
    [InlineData(103900001, 2, 2)]
    public void WhatATaskAsksForMayHaveChanged(long task, long done, long counts)
    {
        var held = _game.Player.Tasks[task] = new() { taskId = task, taskStatus = (long)TaskStatus.ACCEPT, taskSchedule = done };
        // Called for what it does to the stored task and not for its answer. Seven beaten pets
        // become 3 where three are asked for, and 2 stay 2; where a single fight is left to win,
        // progress from before becomes 0.
        _game.World.Tasks.Of(_game.Player);
        Assert.Equal(counts, held.taskSchedule);
    }

    /// <summary>And one whose pet has yet to grow leads nowhere.</summary>
    [Fact]
    public void OfTheErrandsOneThatIsDoneComesFirstAndThenOneThatIsBegun()
    {
        const long offered = 700001, done = 8800002;
        // Raising is taken, but the player has no pet for it, so it isn't proposed, and the offer
        // added next wins over it.
        Hold(Raising, 1007);
        Me.taskInfos[offered] = new() { taskId = offered, taskStatus = (long)TaskStatus.WAIT };
        Assert.Contains(LinkTo(offered), WhyNotYet());
        Me.taskInfos[Rope] = new() { taskId = Rope, taskStatus = (long)TaskStatus.ACCEPT };
        Assert.Contains(LinkTo(Rope), WhyNotYet());
        Me.taskInfos[done] = new() { taskId = done, taskStatus = (long)TaskStatus.ACCEPT };
        Assert.Contains(LinkTo(done), WhyNotYet());
        // With this value the task is no longer one for the player himself, so the link falls back
        // to Rope, the next best.
        Me.taskInfos[done].isMarketingIndex = 2;                           // others do it for him
        Assert.Contains(LinkTo(Rope), WhyNotYet());

        static string LinkTo(long task) => RichTextUtils.LinkTo(RichTextLinkSet.Errand, task);
        static string WhyNotYet() => Singleton<TaskLogic>.Instance.WhyNotYet(Common.m_Configs.GetTaskByID(FromLevel60)!);
    }

    /// <summary>Presses the link in a text.</summary>
    private void Follow(Label text)
    {
        // The label is searched for its link in a grid of 50 by 50 points, since where the link
        // lies depends on how the text is laid out.
        const int finely = 50;
        _game.Frames(60);
        var (low, high) = text.Node.Box!.Corners;
        // Each number stands for one point, counted row by row: 127 gives column 27 and row 2,
        // which is 0.54 of the width and 0.04 of the height. The point is then turned from the
        // label's corners into screen coordinates, as the window expects them.
        var places = from i in Enumerable.Range(0, finely * finely)
                     let part = new Vector2(i % finely, i / finely) / finely
                     let at = GameUIManager.Instance.uiCamera.ToScreen(new(low + (high - low) * part, 0))
                     select new Vector2(at.X, at.Y);
        // Takes the first point over the link with index 0. If none hits it, First throws and the
        // test fails here.
        _game.Window.Press(places.First(at => text.LinkAt(at) == 0));
        _game.Window.Release();
    }

    [Fact]
    public void WhoeverGuardsACaveBearsAMarkUntilItsMasterIsBeaten()
    {
        _game.World.Walking.BringTo(_game.Player, Common.m_Configs.GetNpcByID(7104)!);
        // Others nearby may bear marks too, so this count, taken one level too early, is the base
        // that the next two are compared with.
        var few = MarksAt(level: 19, mastered: 0);
        Assert.Equal(few + 1, MarksAt(level: 20, mastered: 0));
        Assert.Equal(few, MarksAt(level: 20, mastered: 1));

        int MarksAt(long level, long mastered)
        {
            _game.World.Levels.Set(_game.Player, level);
            _game.Player.Role.dareBarrierPass = [mastered];
            return Marks();
        }
    }

    [Fact]
    public void WhoeverHoldsTheGiftForNewcomersBearsAMarkUntilItIsTaken()
    {
        // With all lines finished no mark comes from a task, and the gift is what makes the
        // difference.
        _game.Player.Role.finishTasks = [.. Common.m_Configs.TaskExplan.Select(line => (long)line.ID)];
        _game.World.Walking.BringTo(_game.Player, Common.m_Configs.GetNpcByID(7041)!);
        var marks = Marks();
        ClientSendProtocolMsg.SendRoleLevelActivityGetReward(1, 0);
        // The state of the gift is asked for again after it was taken, before the marks are
        // counted anew.
        ClientSendProtocolMsg.SendRoleLevelActivityInfo(0);
        Assert.Equal(marks - 1, Marks());
    }

    /// <summary>How many of those around have something for the player.</summary>
    private int Marks()
    {
        // The role goes to the client first, so that marks follow what the test has just changed
        // on the server's player. The many frames give them time to appear or vanish.
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = _game.Player.Role });
        _game.Frames(90);
        return RoleUIMgr.Instance.m_Canvas.Node.AllDown<Image>(hidden: false).Count(mark => mark.Node.Name == "Icon");
    }

    /// <summary>Whoever stands beside the giver isn't brought there.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(9, true)]
    public void ATapOnAnOfferedTaskLeadsToItsGiver(int away, bool isBrought)
    {
        // Takes whichever task comes first that can be accepted and whose giver is on the player's
        // map, so the test doesn't hang on one row. A task without a giver has null there and is
        // passed over.
        var (task, giver) = Common.m_Configs.Task.Select(row => (row, Common.m_Configs.GetNpcByID(row.startNpc)))
            .First(offer => offer.Item2?.map == Me.roleAttr.map && Singleton<TaskLogic>.Instance.CheckTaskAcceptCondition(offer.row.ID));
        // Moves him along x alone: one step away counts as beside the giver, nine steps don't.
        Me.roleAttr.nowPos = new() { x = giver!.x + away, y = giver.y };
        TaskSteps.Accept(Me, task);
        _game.Frames(5);
        Assert.Equal(isBrought, Sent<Task_Transfer.request>().Length > 0);
        if (isBrought)
            return;
        // Standing beside him, the player gets the giver's dialog without being moved.
        _game.Until(GameUIManager.Instance.GetUI<UINPCDialogScreen>);
        _game.Until(GameUIManager.Instance.GetUI<UICurrencyScreen>);
    }

    /// <summary>Else the giver would speak to him by himself as soon as the team comes by.</summary>
    [Fact]
    public void WhoeverFollowsATeamWaitsForNoGiver()
    {
        Me.roleAttr.teamStatus = (long)TeamStatus.MEMBER;
        TaskSteps.Accept(Me, Common.m_Configs.Task.Find(row => Singleton<TaskLogic>.Instance.CheckTaskAcceptCondition(row.ID))!);
        Assert.Empty(Sent<Task_Transfer.request>());
        Assert.True(Me.waitRid < 1);
    }

    [Fact]
    public void WhoeverGoesOnWithATaskHearsThatItsPetLiesInADepot()
    {
        const int rabbit = 1003;
        // The rabbit has level 20, more than the 4 that are asked, so what is missing is just that
        // it lies in the depot and not with the player.
        _game.Player.Depot.Pets[1] = PetMaker.Make(_game.World.Tables.GetMonsterByID(rabbit)!, 20);
        Hold(Raising);
        _game.Click($"taskPanelTaskCtrl/{Raising}/goTitle");
        _game.Frames(5);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.LiesInDepot, "雪絨兔")));
    }

    [Fact]
    public void TellsWhoTakesATaskWhatHeHasPutAway()
    {
        const long wool = 3014, rabbit = 1003;
        var (me, world) = (_game.Player, _game.World);
        // Level 60 is what the second task needs. Set on the server's player, as Say goes past the
        // client.
        me.Role.level = 60;
        me.Depot.Items[1] = world.Bag.Make(wool, 5).Single();
        me.Depot.Pets[1] = PetMaker.Make(world.Tables.GetMonsterByID(rabbit)!, 20);
        me.Tasks[Rope] = new() { taskId = Rope, taskStatus = (long)SprotoType.TaskStatus.WAIT };
        me.Tasks[FromLevel60] = new() { taskId = FromLevel60, taskStatus = (long)SprotoType.TaskStatus.WAIT };

        // A status of 1 shows that the server let him take the task. Things in the depot don't
        // hinder that; he is merely told of them.
        Assert.Equal(1, Say(7003, 6308, Rope));
        Assert.Equal(1, Say(7007, 6346, FromLevel60));
        _game.Frames(5);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.LiesInDepot, "羊毛")));
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.LiesInDepot, "雪絨兔")));
    }

    /// <summary>
    /// The first case has exactly what is asked. Each other one lacks a single piece of wool, oak
    /// or stone, so a check that forgets one of the three is caught.
    /// </summary>
    [Theory]
    [InlineData(2, 1, 100, true)]
    [InlineData(1, 1, 100, false)]
    [InlineData(2, 0, 100, false)]
    [InlineData(2, 1, 99, false)]
    public void TakesAllThatATaskAsksForOrNothing(int wool, int oak, int stones, bool isDone)
    {
        Hold(Rope);
        var me = _game.Player;
        me.Items.Clear();
        foreach (var (item, number) in new[] { (3014, wool), (3011, oak) }.Where(i => i.Item2 > 0))
            _game.World.Bag.Give(me, item, number);
        me.Role.stone = stones;

        Assert.Equal(isDone, Say(7003, 6328, Rope) == 0);
        // A refused task must leave all things and stones where they were, even those that there
        // were enough of. A finished one uses them up entirely.
        Assert.Equal(isDone ? 0 : wool, me.Items.Values.Where(item => item.itemId == 3014).Sum(item => item.overlay));
        Assert.Equal(isDone ? 0 : stones, me.Role.stone);
        Assert.Equal(isDone, me.Role.finishTasks.OrEmpty().Contains(1008));
    }

    [Theory]
    [InlineData(1100001, 7007, 6355, 1003, 110, 0, 0)]
    [InlineData(1200001, 7007, 6356, 1003, 0, 1, 0)]
    [InlineData(1300001, 7102, 6357, 1015, 0, 0, 1)]
    [InlineData(1300001, 7102, 6357, 1031, 0, 0, 1)]
    public void WaitsUntilAPetHasBecomeWhatIsAsked(long task, long npc, long line, long kind, long points, long rebirths, long heated)
    {
        _game.Player.Role.level = 60;
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(kind)!, 1);
        Hold(task);
        // The client judges by its own data and the server by its own, so both are asked before
        // the pet changes and again after.
        Assert.False(Singleton<TaskLogic>.Instance.CheckTaskFinishCondition(task));
        Assert.Equal(1, Say(npc, line, task));

        // These values are changed on the server's pet directly, so the client learns of them just
        // through the message below.
        var pet = _game.Player.Pets.Values.Single();
        pet.score = points;
        pet.trans = rebirths;
        pet.reheatTimes = heated;
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, level = 60 } });
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        _game.Frames(2);
        Assert.True(Singleton<TaskLogic>.Instance.CheckTaskFinishCondition(task));
        Assert.Equal(0, Say(npc, line, task));
    }

    /// <summary>Any pet of a family will do, and a rabbit with too few points won't.</summary>
    [Theory]
    [InlineData(700001, 1031, 0, 1)]
    [InlineData(1100001, 1003, 10, 0)]
    [InlineData(1100001, 1003, 70, 1)]
    public void CountsThePetsThatItsEndTakes(long task, long kind, long points, int counted)
    {
        var pet = _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(kind)!, 1);
        pet.score = points;
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        Hold(task);
        // Single also requires that the task asks for one kind of pet. CountOf is what the client
        // shows, and it has to agree with whether the task can be ended: 10 points count as 0
        // rabbits, 70 points as 1.
        Assert.Equal(counted, DataManager.Instance.GetTaskPetList(task).Single().CountOf(Me));
        Assert.Equal(counted == 1, Singleton<TaskLogic>.Instance.CheckTaskFinishCondition(task));
    }

    [Fact]
    public void WhoeverLivesAgainHandsInWhatHeHasDone()
    {
        const long iron = 3024, fromLevel44 = 105100001;
        Hold(fromLevel44);
        _game.World.Bag.Give(_game.Player, iron, 10);
        // The rebirth comes after the task was taken and its iron gathered. The level that the
        // task once asked for must not be checked again when it is handed in.
        _game.World.Character.Renew(_game.Player);
        _game.Frames(5);
        Assert.Equal(Text(TextId.TapToHandInTask), TaskSteps.NextStep(Me.taskInfos[fromLevel44]));
        Assert.Equal(0, Say(7234, 6474, fromLevel44));
    }

    [Fact]
    public void TakesARabbitThatWasHeatedAgain()
    {
        var rabbit = _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1003)!, 4);
        // The task asks for a level of 4, and having been heated again must not make the rabbit
        // count as another kind of pet, on the client or the server.
        rabbit.reheatTimes = 2;
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        Hold(Raising);

        Assert.True(Singleton<TaskLogic>.Instance.CheckTaskFinishCondition(Raising));
        Assert.Equal(0, Say(7101, 6325, Raising));
    }

    [Fact]
    public void LetsRebornPetsGrowStrongerThanBefore()
    {
        const long task = FromLevel60, teacher = 7007;
        var (me, kind) = (_game.Player, _game.World.Tables.GetMonsterByID(1003)!);
        me.Role.level = 60;
        _game.World.Pets.Give(me, kind, 81);
        Hold(task);
        // A rabbit of level 81 isn't enough by itself; it has to begin anew first, which the next
        // request does.
        Assert.Equal(1, Say(teacher, 6356, task));
        _game.World.Receive(me, new Npc_NpcInteract.request { npcId = teacher, npcArg = new() { scriptId = 100021, petIndex = 1 } }, null);
        Assert.Equal(0, Say(teacher, 6356, task));

        var pet = me.Pets[1];
        Assert.InRange(pet.level, 2, 80);
        // Compared with a newly made pet of the same kind and level, so the gain comes from the
        // rebirth and not from the level.
        Assert.True(pet.physicalAttack > PetMaker.Make(kind, pet.level).physicalAttack);
    }

    [Fact]
    public void GivesALineUpForItsPriceAndOffersItAnew()
    {
        Hold(Sparring, 1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008);
        _game.Open<UITaskInfoScreen>();
        _game.Frames(10);
        // The first click is made without any stones, so it ends in a message and the task stays.
        _game.Click("UITaskInfo/btnChongZhi");
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.TooPoor)));

        // The client is told as well, because it decides by its own number of stones whether to
        // ask for confirmation.
        _game.Player.Role.stone = 150;
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, stone = 150 } });
        _game.Frames(5);
        _game.Click("UITaskInfo/btnChongZhi");
        _game.Click("UIConfirmMsgBox/mBtn");
        _game.Frames(5);

        // Giving up costs 100 of the 150 stones, and the line is back at once as an offer, with
        // status -1.
        Assert.Equal((50, -1), (_game.Player.Role.stone, Me.taskInfos[Sparring].taskStatus));
    }

    /// <summary>Whoever begins again is given the clapper and the clock again, but only lives once more for another old ticket.</summary>
    [Theory]
    [InlineData(101000002, 5003, false, 0)]
    [InlineData(1500001, 5004, true, 0)]
    [InlineData(1600001, 5005, false, 1)]
    public void WhatIsOnlyThereForALineGoesWithIt(long task, long thing, bool isStored, int kept)
    {
        Hold(task);
        var (player, world) = (_game.Player, _game.World);
        player.Role.stone = 1000;
        world.Bag.Give(player, thing, 1);
        // The thing is locked, and has to go with its line all the same.
        player.Items.Values.Single(item => item.itemId == thing).itemLock = true;
        // Moves the thing from the bag to the depot, to check that it is taken from there too.
        if (isStored)
        {
            player.Items.Clear();
            world.Depots.Leave(player, thing, 1);
        }

        // Ends the task by giving its line up. The clapper and the clock go with it, while kept is
        // 1 for the ticket, which stays until the line is ended below.
        world.Receive(player, new Task_NewTaskGiveUp.request { taskGroup = task / 100_000 }, null);
        Assert.Equal((false, kept), (player.Tasks.ContainsKey(task), Left()));

        world.Tasks.EndLine(player, task / 100_000);                        // as when others have done it for him
        Assert.Equal(0, Left());

        // Counts entries and not how many lie in one. An entry without an item is passed over.
        int Left() => world.PossessionsOf(player).Count(owned => owned.Item?.itemId == thing);
    }

    [Fact]
    public void SaysWhereATaskThatNobodyGivesComesFrom()
    {
        var goal = Common.m_Configs.GetTaskByID(203500001)!;
        TaskSteps.Accept(Me, goal);
        _game.Frames(5);

        Assert.Equal(Text(goal.taskPrompt), _game.Find("UIConfirmMsgBox/mTxtContent").Get<Label>()!.Text);
    }

    /// <summary>Some name none themselves, but come after one that does.</summary>
    [Theory]
    [InlineData(1038, 18)]
    [InlineData(13, 60)]
    [InlineData(16, 60)]
    public void JournalsNameTheLevelOfALaterLine(long group, long level)
    {
        Assert.Equal(Text(TextId.Needs, StringUtil.GetLevel(0, level)), TaskJournal.LevelAwaited(Me, group));
        // Exactly the level named is enough, and the text for it is then empty.
        Me.roleAttr.level = level;
        Assert.Empty(TaskJournal.LevelAwaited(Me, group));
    }

    /// <summary>The bell is rung in two steps.</summary>
    [Fact]
    public void JournalsFollowALineToItsNextStep()
    {
        const long first = 101000001, second = 101000002;
        Hold(first);
        _game.Open<UITaskInfoScreen>();
        _game.Frames(10);
        Assert.Equal(DataManager.Instance.GetTaskDes(first), Shown());

        // The window stays open while the first step is replaced by the second, so it has to turn
        // to the new one by itself.
        Hold(second);
        Assert.Equal(DataManager.Instance.GetTaskDes(second), Shown());

        string Shown() => _game.Find("UITaskInfo/rightCtrl/txtInfo").Get<Label>()!.Text;
    }

    [Theory]
    [InlineData(Sparring, 1, "隊長的考驗 1/2")]
    [InlineData(100300001, 1, "羽毛的主人 1/2")]
    [InlineData(101000001, 0, "洞窟裡的叮噹聲")]
    public void TellsHowManyFightsAreWon(long task, long won, string told)
    {
        // The table has to ask for two fights for the first case to read 1/2, so the number is
        // filled in for this test. The using disposes of the change when the test ends.
        using var columns = new Columns();
        columns.Fill(Common.m_Configs.GetTaskByID(Sparring)!.condition[0], "fightCount", 2);
        Hold(task);
        // Hold has already sent the task without progress, so it is changed and sent once more. A
        // task without fights to count shows its bare name, as in the last case.
        _game.Player.Tasks[task].taskSchedule = won;
        _game.Player.Send(new Task_TaskInfo.request { taskInfo = _game.Player.Tasks });
        _game.Open<UITaskInfoScreen>();
        _game.Frames(10);

        Assert.Equal(told, _game.Find("UITaskInfo/rightCtrl/txtName").Get<Label>()!.Text);
    }

    /// <summary>Only two of four ask the server: who has the magic for it, for a role or a pet.</summary>
    [Theory]
    [InlineData(20, "reuseRole", 1, 0)]
    [InlineData(20, "reusePet", 0, 1)]
    [InlineData(9, "reuseRole", -1, -1)]
    public void HealsWhoIsClicked(int magic, string list, long rid, long pet)
    {
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1003)!, 2);
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, mp = magic } });
        _game.Frames(5);
        // The window is opened with 10 as its last number. Magic of 20 lets a click through, and 9
        // doesn't.
        _game.Open<UIBuJiScreen>(new UIBuJiScreenParameter(31, 1, Me, 10));
        _game.Frames(5);
        _game.Click($"UIBuJi/{list}/btn");

        // A rid of -1 stands for no request at all. A pet index of 0 means the role himself, 1 his
        // first pet.
        Assert.Equal(rid < 0 ? [] : [(rid, pet)], Sent<NewRole_HealBySkill.request>().Select(q => (q.targetRid, q.targetRidPetIndex)));
    }

    [Theory]
    [InlineData(31, 1, true)]
    [InlineData(31, 99, false)]
    [InlineData(2, 1, false)]
    public void HealsOnlyWithHealingMagicAndWhomItReaches(long skill, long target, bool isHealed)
    {
        var role = _game.Player.Role;
        (role.hp, role.mp) = (10, 100);
        _game.World.Receive(_game.Player, new NewRole_HealBySkill.request { skillId = skill, skillLevel = 1, targetRid = target }, null);

        // Health and magic have to change together or not at all: a refused spell costs nothing.
        Assert.Equal((isHealed, isHealed), (role.hp > 10, role.mp < 100));
    }
}
