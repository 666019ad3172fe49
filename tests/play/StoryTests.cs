/*
 * Plays tasks of the sample world by clicks and checks that they end, and checks that the task
 * tables lead to places where the task can be done. Every test drives one Rig through _me, and
 * goes past the clicks to _game.Player and _game.World to prepare a state or look at the ground.
 * The main story runs as one long test, since each task builds on what earlier ones left behind.
 * Side stories start from Begin, which sets up a grown player with a single open task; then come
 * Take, the steps that Do reads from a small text language, and HandIn.
 */
using System.Globalization;

namespace Tests;

/// <summary>The sample world's story, played by clicks alone.</summary>
public sealed class StoryTests : IDisposable
{
    private readonly Rig _game = new();
    private readonly StoryPlayer _me;

    /// <summary>
    /// Field initialisers have run before this body, so the Rig exists when the player gets it; an
    /// initialiser of _me could not refer to _game. xUnit creates the class anew for each test
    /// case, so no case inherits another's Rig.
    /// </summary>
    public StoryTests() => _me = new(_game);

    public void Dispose() => _game.Dispose();

    private static Role Role => Singleton<Role>.Instance;

    [Fact]
    public void LeadsFromTheFirstMorningToTheRingingBell()
    {
        const long asRecommended = 2;
        _game.Player.Role.autoSetPointType = asRecommended;
        _me.Take(100100001);
        _me.HandIn(100100001);

        _me.Take(100200001);
        _me.ClickTask(100200001);
        _me.Say("商店");
        _me.Buy("捕獸網", 2);
        _me.HandIn(100200001);
        _me.HandIn(100200002);
        Assert.Contains(Role.itemInfos.Values, item => item.itemId == 1102);

        _me.Take(100300001);
        _me.Wander(() => Role.taskInfos[100300001].taskSchedule >= 2, "to beat two chicks");
        _me.HandIn(100300001);

        _me.Take(100400001);
        _me.Wanted = 1003;
        _me.Wander(() => Role.petInfos.Values.Any(pet => pet.petId == 1003), "to catch a rabbit");
        _me.HandIn(100400001);

        _me.Take(100500001);
        // Checked before the wandering: if the rabbit were already at level 4, the wait below
        // would end at once and show nothing about raising it.
        Assert.False(Singleton<TaskLogic>.Instance.CheckTaskFinishCondition(100500001), "The rabbit has already grown up");
        _me.Wander(() => Role.petInfos.Values.Any(pet => pet is { petId: 1003, level: >= 4 }), "to raise the rabbit");
        _me.HandIn(100500001);

        _me.Take(100600001);
        _me.ClickTask(100600001);
        _me.Say("【完成】");
        _me.Answer();
        // The answer given in the dialogue ends this task, so the test waits for the end instead
        // of calling HandIn.
        WaitForEnd(100600001);

        _me.Take(100700001);
        _me.ClickTask(100700001);
        _me.Say("完成任務");
        _me.Click(_me.SeeText("UIPutInPet", "莓果團子"));
        _me.Click("UIPutInPet/putIn");
        _me.Confirm();
        WaitForEnd(100700001);

        _me.Take(100800001);
        GoShopping();
        _me.HandIn(100800001);

        // Nobody beats a master in plain clothes, or without something to eat.
        _game.World.Bag.Give(_game.Player, 2002, 30);
        foreach (var piece in new long[] { 1106, 1107, 1108, 1109 })
        {
            // Wear wants the index of the very item in the bag, not its kind, so the piece is
            // given first and then looked up by its itemId.
            _game.World.Bag.Give(_game.Player, piece, 1);
            Assert.True(_game.World.Bag.Wear(_game.Player, _game.Player.Items.Values.First(item => item.itemId == piece).itemIndex));
        }

        _me.Take(100900001);
        // The fights end the first two tasks of this group, and only the third is handed in to
        // somebody.
        _me.Pursue(100900001, "開始戰鬥", () => StoryPlayer.IsOver(100900001));
        _me.Pursue(100900002, "開始戰鬥", () => StoryPlayer.IsOver(100900002));
        _me.HandIn(100900003);

        _me.Take(101000001);
        _me.Pursue(101000001, "開始戰鬥", () => StoryPlayer.IsOver(101000001));
        _me.HandIn(101000002);
        _me.HandIn(101000003);

        // finishTasks holds groups, not single tasks: a task's number divided by 100000, so
        // 100100001 counts as 1001 and 101000003 as 1010. Sorting makes the order of finishing
        // irrelevant, while a missing or doubled group between 1001 and 1999 still fails.
        Assert.Equal([.. Enumerable.Range(1001, 10)], Role.roleAttr.finishTasks!.Where(group => group is > 1000 and < 2000).Order());
    }

    /// <summary>A side story each: its task, the pet that the player has raised by then (kind,
    /// level, how often it was heated again), and what there is to do.</summary>
    [Theory]
    [InlineData(700001, 0, 0, 0, "catch 1015")]
    [InlineData(800001, 0, 0, 0, "")]
    [InlineData(900001, 0, 0, 0, "person 7008; click UIDuiHuan/btnCombin; click UIDuiHuan/btnClose")]
    [InlineData(1000001, 0, 0, 0, "person 7013; say 合成道具; click UINpcCommonCombin/btnCombin; click UINpcCommonCombin/btnClose")]
    [InlineData(1100001, 1003, 3, 0, "person 7007; say 學習寵物技能; click UIPetSkillStore/btnLearn; choose 雪絨兔; confirm; click UIPetSkillStore/btnClose")]
    [InlineData(1200001, 1003, 81, 0, "person 7007; say 寵物轉生; say 開始轉生; choose 雪絨兔; confirm")]
    [InlineData(1300001, 1015, 5, 0,
        "person 7071; say 商店; buy 爐心炭; click UIHome/btnPet; click UIPetPanel/petMelted; click UIPetNewHuiLu/btn1; confirm; click UIPetNewHuiLu/reuseLayout/btn; click UIPetPanel/btnClose")]
    [InlineData(1400001, 0, 0, 0,
        "person 7006; say 寵物倉庫; click UIPetPanel/petNewRespotiCtrl/cellClone0/btn; click UIPetPanel/takeOut; click UIPetPanel/btnClose")]
    [InlineData(1500001, 0, 0, 0, "person 7006; say 道具倉庫; fetch 5004; click UIBagPanel/btnClose")]
    [InlineData(103600001, 0, 0, 0, "catch 1010")]
    [InlineData(1600001, 0, 0, 0, "person 7034; say 我想再過一次第一天。; say 開始轉生")]
    public void TellsSideStories(long task, long pet, long level, long heated, string steps)
    {
        // Has to come before Take, because it empties the task list and puts this task in.
        Begin(task, pet, level, heated);
        _me.Take(task);
        // Without RemoveEmptyEntries an empty text would yield one empty step, which Do refuses
        // with an exception. So a story with no steps goes straight from Take to HandIn.
        foreach (var step in steps.Split("; ", StringSplitOptions.RemoveEmptyEntries))
            Do(step);
        _me.HandIn(task);

        Assert.Contains(task / 100000, Role.roleAttr.finishTasks!);
    }

    [Fact]
    public void OpensTheHandbookAtAMissingPet()
    {
        // The same task as in the side stories, but with pet 0, so Begin gives no rabbit and the
        // click on the task has to lead to the handbook's page about it.
        Begin(1100001, 0, 0, 0);
        _me.Take(1100001);
        _me.ClickTask(1100001);
        _me.SeeText("UIPetPanel/nameObj", "雪絨兔");
        _me.SeeText("UIPetPanel/txtJS", text => text.EndsWith("住在微風草原。", StringComparison.Ordinal));
    }

    [Fact]
    public void LeadsEachTaskToSomebodyWhoCanBeReached()
    {
        foreach (var task in Common.m_Configs.Task.Where(task => task.endNpc > 0))
        {
            // The last point of the way is where the task is handed in; endNpc names the person
            // who should be standing there.
            var (goal, person) = (task.taskNavigate[^1], Common.m_Configs.GetNpcByID(task.endNpc)!);
            Assert.True(_game.World.GroundOf(goal.map)!.IsOpen(goal.x, goal.y), $"The goal of task {task.ID} lies under something");
            // The larger of the two distances counts, so a step aslant is as short as a straight
            // one: 2 across and 2 down passes, 3 across and 0 down fails.
            Assert.True(goal.map == person.map
                && Math.Max(Math.Abs(goal.x - person.x), Math.Abs(goal.y - person.y)) <= 2, $"Task {task.ID} leads past {person.nameTn}");
        }
    }

    [Fact]
    public void LeadsHuntersToWhatTheyHunt()
    {
        var tables = Common.m_Configs;
        foreach (var task in tables.Task.Where(TaskLogic.IsHunt))
        {
            // The last point leads back to the person who ends the task, so the hunting ground is
            // the one before it.
            var place = task.taskNavigate[^2];
            if (TaskLogic.FetchedFrom(task) > 0 && tables.AreaAt(place.map, place.x, place.y) == null)
                continue;                                                  // somebody there has it
            // A condition may name a pet or a monster, and the larger number picks the one that is
            // set: petId 1003 with monsterId 0 gives 1003. Where neither is set the result is 0,
            // which is filtered out below, as is a missing waitPet.
            var wanted = task.condition.Select(c => Math.Max(c.petId, c.monsterId)).Append(task.waitPet?.petId ?? 0);
            var pets = tables.AreaAt(place.map, place.x, place.y)!.Groups
                .SelectMany(group => tables.GetGroupByID(group.Group)!.Pets).Select(pet => pet.Kind).ToHashSet();
            Assert.All(wanted.Where(kind => kind > 0), kind => Assert.True(pets.Contains(kind), $"{task.nameTn} leads where no {kind} lives"));
        }
    }

    [Fact]
    public void HelpsOverWaysThatAreTooLongToWalk()
    {
        _game.World.Wild.IsOn = false;
        // Written straight into the player's tasks with two chicks already beaten, the count that
        // the main story waits for. The client learns of it only through the Send that follows.
        _game.Player.Tasks[100300001] = new() { taskId = 100300001, taskStatus = 1, taskSchedule = 2 };
        _game.Player.Send(new Task_TaskInfo.request { taskInfo = _game.Player.Tasks });
        _game.World.Walking.Travel(_game.Player, 102, 28, 50);
        _game.Frames(20, 0.1);

        // No walking is asked for between this click and the dialogue, so the click alone has to
        // bring the player to the person from the place set above.
        _me.ClickTask(100300001);
        _me.Say("【完成】");
    }

    /// <summary>Somebody who has been through everything else, and now hears of this.</summary>
    private void Begin(long task, long pet, long level, long heated)
    {
        var (me, world) = (_game.Player, _game.World);
        var role = me.Role;
        role.level = 60;
        role.hp = 900;
        role.hpMax = 900;
        role.mp = 500;
        role.mpMax = 500;
        role.stone = 2000;
        role.physicalAttack = 265;
        role.physicalDefense = 130;
        role.agile = 132;
        // All groups count as done except the one under test. Otherwise the closing check of
        // TellsSideStories would hold before anything was played.
        role.finishTasks = [.. world.Tables.TaskExplan.Select(group => (long)group.ID).Where(group => group != task / 100000)];
        me.Send(new Role_RoleInfo.request { roleAttr = role });
        foreach (var (item, number) in new[] { (2031, 10), (2021, 3), (2002, 1), (2004, 1) })
            world.Bag.Give(me, item, number);
        if (pet > 0)
        {
            world.Pets.Give(me, world.Tables.GetMonsterByID(pet)!, level);
            // Give takes a kind and a level but no count of reheatings, so that is set on the pet
            // just added, before the Send carries it to the client.
            me.Pets.Values.Last().reheatTimes = heated;
            me.Send(new Pet_PetInfo.request { petInfo = me.Pets });
        }

        // Only the task under test remains, with status -1, so that Take has something to take up.
        me.Tasks.Clear();
        me.Tasks[task] = new() { taskId = task, taskStatus = -1 };
        me.Send(new Task_TaskInfo.request { taskInfo = me.Tasks });
        // Some frames have to pass before the first click, so that the client can work through
        // what was sent above.
        _game.Frames(20, 0.1);
    }

    private void Do(string step)
    {
        // Exactly two words become a verb and its argument; anything else is kept whole as the
        // verb. "confirm" thus gives ("confirm", ""), while an argument with a space in it would
        // make three words and end in the exception below.
        var (what, on) = step.Split(' ') is [var verb, var rest] ? (verb, rest) : (step, "");
        switch (what)
        {
            case "person":
                _me.ClickPerson(long.Parse(on, CultureInfo.InvariantCulture));
                break;
            case "say":
                _me.Say(on);
                break;
            case "click":
                _me.Click(on);
                break;
            case "choose":
                // The click on the row only marks the pet; btnSelect then closes the choice.
                _me.Click(_me.SeeText("UISelectPetMsgBox/reuseLayout", on));
                _me.Click("UISelectPetMsgBox/btnSelect");
                break;
            case "buy":
                _me.Buy(on, 1);
                break;
            case "fetch":
                Fetch(long.Parse(on, CultureInfo.InvariantCulture));
                break;
            case "confirm":
                _me.Confirm();
                break;
            case "catch":
                _me.Wanted = long.Parse(on, CultureInfo.InvariantCulture);
                // The condition looks at all pets the player has, so it would hold at once if one
                // of this kind were there beforehand.
                _me.Wander(() => Role.petInfos.Values.Any(pet => pet.petId == _me.Wanted), $"to catch {on}");
                break;
            default:
                throw new ArgumentException(step);
        }
    }

    /// <summary>Two quick clicks take a thing out of the depot.</summary>
    private void Fetch(long item)
    {
        // Searches the window again at each call instead of keeping a cell, and gives null while
        // the depot is not open or doesn't show the thing.
        UIBagBaseItemCtrl? Place() =>
            GameUIManager.Instance.uiRoot.AllDown<UIBagRespotiCtrl>().FirstOrDefault()?.Node.AllDown<UIBagBaseItemCtrl>()
            .FirstOrDefault(cell => cell.screenBase is UIBagBaseItemScreen { Row.Item: { } held } && held.itemId == item);
        _me.WaitFor(() => Place() != null, $"to see {item} in the depot");
        for (var i = 0; i < 2; i++)
        {
            _game.Window.Click(Place()!.btn.Node);
            // A single frame lets the first click be handled, yet keeps the second close enough to
            // count as quick.
            _game.Frames(1);
        }

        _game.Frames(10);
    }

    /// <summary>The smith wants wool and oak, and so does whoever sells them.</summary>
    private void GoShopping()
    {
        // The shop is opened from the person again for each of the two purchases.
        _me.ClickPerson(7002);
        _me.Say("商店");
        _me.Buy("橡木", 1);
        _me.ClickPerson(7002);
        _me.Say("商店");
        _me.Buy("羊毛", 2);
    }

    private void WaitForEnd(long task) => _me.WaitFor(() => StoryPlayer.IsOver(task), $"to have done task {task}");
}
