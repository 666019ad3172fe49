/*
 * Plays the sample story from task to task through StoryPlayer, then checks that the goals of
 * tasks can be reached and that a long way back is helped over. Take and HandIn pursue a task with
 * the words to be chosen until the client's Role shows it as running or gone; what stands between
 * them fulfils it. The stretches build on each other, as the rabbit caught in one is raised in the
 * next.
 */
namespace Tests;

/// <summary>The sample world's story, played by clicks alone.</summary>
public sealed class StoryTests : IDisposable
{
    private readonly Rig _game = new();
    private readonly StoryPlayer _me;

    public StoryTests() => _me = new(_game);

    public void Dispose() => _game.Dispose();

    private static Role Role => Singleton<Role>.Instance;

    [Fact]
    public void LeadsFromTheFirstMorningToTheRingingBell()
    {
        Take(100100001);
        HandIn(100100001);

        Take(100200001);
        _me.ClickTask(100200001);
        _me.Say("商店");
        Buy("捕獸網", 2);
        HandIn(100200001);

        Take(100300001);
        _me.Wander(() => Role.taskInfos[100300001].taskSchedule >= 2, "to beat two chicks");
        HandIn(100300001);

        Take(100400001);
        // Has to be set before the wandering that is to catch this pet.
        _me.Wanted = 1003;
        _me.Wander(() => Role.petInfos.Values.Any(pet => pet.petId == 1003), "to catch a rabbit");
        HandIn(100400001);

        Take(100500001);
        _me.Wander(() => Role.petInfos.Values.Any(pet => pet is { petId: 1003, level: >= 3 }), "to raise the rabbit");
        HandIn(100500001);

        Take(100600001);
        _me.ClickTask(100600001);
        _me.Say("【完成】");
        Answer();
        // The right answer ends this task by itself, so there is nothing to hand in.
        WaitForEnd(100600001);

        Take(100700001);
        _me.ClickTask(100700001);
        _me.Click(_me.SeeText("UIPutInPet", "莓果團子"));
        _me.Click("UIPutInPet/putIn");
        WaitForEnd(100700001);

        Take(100800001);
        GoShopping();
        HandIn(100800001);

        Take(100900001);
        _me.Pursue(100900001, "開始戰鬥", () => IsOver(100900001));

        Take(101000001);
        _me.Pursue(101000001, "開始戰鬥", () => IsOver(101000001));
        // The fight ends 101000001; what is handed in afterwards is 101000002, which nobody has to
        // take first.
        HandIn(101000002);

        // Finished tasks are kept by group, the first four digits of the ids above: 100100001
        // belongs to 1001 and 101000001 to 1010.
        Assert.Equal([.. Enumerable.Range(1001, 10)], Role.roleAttr.finishTasks!.Where(group => group is > 1000 and < 2000).Order());
    }

    [Fact]
    public void LeadsEachTaskToSomebodyWhoCanBeReached()
    {
        foreach (var task in Common.m_Configs!.Task.Where(task => task.endNpc > 0))
        {
            // The last step of the way is the goal. A task with an endNpc but without any step
            // fails here with an exception.
            var (goal, person) = (task.taskNavigate[^1], Common.m_Configs.GetNpcByID(task.endNpc)!);
            Assert.True(_game.World.GroundOf(goal.map)!.IsOpen(goal.x, goal.y), $"The goal of task {task.ID} lies under something");
            // Two steps in each direction are near enough: from (10, 10) a person at (12, 12)
            // passes and one at (10, 13) does not.
            Assert.True(goal.map == person.map && Math.Max(Math.Abs(goal.x - person.x), Math.Abs(goal.y - person.y)) <= 2, $"Task {task.ID} leads past {person.nameTn}");
        }
    }

    [Fact]
    public void HelpsOverWaysThatAreTooLongToWalk()
    {
        _game.World.IsWild = false;
        // Puts the task on the server with the two chicks already beaten. The client knows of it
        // only through the message sent next, and must know before the task can be clicked.
        _game.Player.Tasks[100300001] = new() { taskId = 100300001, taskStatus = 1, taskSchedule = 2 };
        _game.Player.Send(new Task_TaskInfo.request { taskInfo = _game.Player.Tasks });
        _game.World.Travel(_game.Player, 102, 28, 50);
        _game.Frames(20, 0.1);

        _me.ClickTask(100300001);
        _me.Say("【完成】");
    }

    /// <summary>The smith wants wool and oak, and so does whoever sells them.</summary>
    private void GoShopping()
    {
        _me.ClickPerson(7002);
        _me.Say("商店");
        Buy("橡木", 1);
        // Buy closes the shop at its end, so the second good needs the whole way through the
        // dialogue again.
        _me.ClickPerson(7002);
        _me.Say("商店");
        Buy("羊毛", 2);
    }

    private void Answer()
    {
        // The first answer in the table is the right one. Any shown text from this set is clicked,
        // wherever it stands in the window.
        var right = Common.m_Configs!.Answer.Select(question => Prompts.Text(question.answerInfo[0].txt)).ToHashSet();
        _me.Click(_me.SeeText("UINPCAnswer/parent", right.Contains));
        _me.Click("UINPCAnswer/btn");
    }

    private void Buy(string good, int number)
    {
        // The number starts at 1, so for two goods btnAdd is pressed once.
        _me.Click(_me.SeeText("UINpcCommonStore/reuseLayout", good));
        for (var i = 1; i < number; i++)
            _me.Click("UINpcCommonStore/addSub/btnAdd");
        _me.Click("UINpcCommonStore/btnBuy");
        _me.Confirm();
        _me.Click("UINpcCommonStore/btnClose");
    }

    /// <summary>
    /// Also true for a task that was never taken, so it tells of an end only after Take.
    /// </summary>
    private static bool IsOver(long task) => !Role.taskInfos.ContainsKey(task);
    private void WaitForEnd(long task) => _me.WaitFor(() => IsOver(task), $"to have done task {task}");
    /// <summary>
    /// A task that is not in the list yet gives null, which is not 1, and the pursuit goes on.
    /// </summary>
    private void Take(long task) => _me.Pursue(task, "接受任務", () => Role.taskInfos.GetValueOrDefault(task)?.taskStatus == 1);
    private void HandIn(long task) => _me.Pursue(task, "完成任務", () => IsOver(task));
}
