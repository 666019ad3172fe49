/*
 * Checks everything that waits for time: Scheduler, tweens, coroutine groups, the clock of the
 * server and Scope.At. The constructor starts the app with a test backend and an empty scene, and
 * time passes only when a test calls App.Step, mostly through Steps with 0.1 seconds a frame.
 * Timers belong to _host and write into _ticks. Dispose quits the app before it clears the shared
 * setup and the folder.
 */
namespace Tests;

public sealed class TimerTests : IDisposable
{
    private readonly Folder _folder = new();
    private readonly List<double> _ticks = [];
    private Component _host;

    public TimerTests()
    {
        Setup.Register();
        // The scene has to be defined before App.Start opens it by its number.
        Scenes.Define(90, () => { });
        App.Start(new TestBackend(), 90);
        _host = new Node("host").Add<AdditionalParameter>();
    }

    public void Dispose()
    {
        App.Quit();
        Setup.Clear();
        _folder.Dispose();
    }

    [Fact]
    public void TicksAfterTheFirstFrameThenApart()
    {
        double? done = null;
        // Three ticks, a second apart. The first comes after one frame of 0.1, and completion
        // follows a full interval after the last, at 3.1. Rounding hides the error of adding up
        // 0.1.
        Scheduler.Get(_host, 3, 1, () => _ticks.Add(Math.Round(Clock.Time, 1)))
            .SetComplate(() => done = Math.Round(Clock.Time, 1)).StartScheduler();
        Assert.Empty(_ticks);
        Steps(40);

        Assert.Equal([0.1, 1.1, 2.1], _ticks);
        Assert.Equal(3.1, done);
    }

    /// <summary>
    /// -1 means without end, here one tick in each of 20 frames. Zero and other negative counts
    /// complete without a tick.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(-2, 0)]
    [InlineData(-1, 20)]
    public void TicksNotAtAllOrForEver(int time, int ticks)
    {
        var isDone = false;
        Scheduler.Get(_host, time, 0, () => _ticks.Add(0)).SetComplate(() => isDone = true).StartScheduler();
        Steps(20);
        Assert.Equal((ticks, ticks == 0), (_ticks.Count, isDone));
    }

    [Fact]
    public void AHiddenHostStartsNothing()
    {
        _host.Node.Active = false;
        // A start under a hidden host is dropped with a warning and isn't made up for when the
        // host appears. The timer itself can be started again.
        var timer = Scheduler.Get(_host, 1, 0, () => _ticks.Add(0)).StartScheduler();
        Assert.Contains("Warning: Scheduler go is not active", _folder.Lines);
        _host.Node.Active = true;
        Steps(2);
        Assert.Empty(_ticks);
        timer.StartScheduler();
        Steps(2);
        Assert.Single(_ticks);
    }

    [Fact]
    public void AStoppedTimerBeginsAnew()
    {
        var timer = Scheduler.Get(_host, 2, 0, () => _ticks.Add(0)).StartScheduler();
        Steps(1);
        timer.StopScheduler();
        Steps(5);
        Assert.Single(_ticks);
        timer.StartScheduler();
        // The second start changes nothing. One tick came before the stop, and the new start
        // counts from the beginning and gives two more.
        timer.StartScheduler();
        Steps(5);
        Assert.Equal(3, _ticks.Count);
    }

    /// <summary>Tips go, and windows slide away, also in a replay that stands still.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(3, true)]
    public void OnlyTheBattleGoesAtTheSpeedOfItsReplay(float speed, bool isPlayed)
    {
        var hasCome = false;
        // The canvas is Steady, so the tween below it takes a second at whatever Clock.Scale says.
        var window = new Node("window", new Node("canvas") { Steady = true });
        Clock.Scale = speed;
        Steps(1);
        Scheduler.Get(_host, -1, 0.5f, () => _ticks.Add(0)).StartScheduler();
        Scheduler.InBattle(2, () => hasCome = true);
        new Sequence().Append(Tween.MoveLocal(window, new(1, 0, 0), 1));
        Steps(9);
        Assert.True(window.LocalPosition.X is > 0.9f and < 1);
        Steps(1);
        // In one second of ten frames the plain timer ticks at 0.1 and 0.6. The battle timer needs
        // two seconds of the battle: at speed 3 three have passed, at 1 only one, at 0 none.
        Assert.Equal((2, isPlayed, 1), (_ticks.Count, hasCome, window.LocalPosition.X));
    }

    [Fact]
    public void AGroupOfTasksCanEndItselfFromInside()
    {
        var tasks = CoroutineMgr.Instance;
        tasks.StartCoroutine(EWorkType.Battle, Forever());
        tasks.StartCoroutine(EWorkType.Battle, EndsAll());
        Steps(5);
        // Forever has its turn before EndsAll in the second frame, which gives the last 1. Then
        // the group is cleared while it is being run, and nothing more is added.
        Assert.Equal([1, 2, 1], _ticks);
        tasks.StartCoroutine(EWorkType.Battle, Forever());
        // The ended tasks are gone from the list, and the group can be used again.
        Assert.Single(tasks.GetCoroutineList(EWorkType.Battle));

        IEnumerator Forever()
        {
            while (true)
            {
                _ticks.Add(1);
                yield return null;
            }
        }

        IEnumerator EndsAll()
        {
            _ticks.Add(2);
            yield return null;
            tasks.ClearCoroutines(EWorkType.Battle);
        }
    }

    [Fact]
    public void AComponentManagerSurvivesAChangeOfScene()
    {
        var first = CoroutineMgr.Instance;
        Assert.Equal("CoroutineMgr", first.Node.Name);
        var second = new Node("stray").Add<CoroutineMgr>();
        Assert.Equal("stray", second.Node.Name);
        Scenes.Load(90);
        Steps(3);
        // The manager that came first stays through the change of scene, and the stray one is
        // gone.
        Assert.Same(first, CoroutineMgr.Instance);
        Assert.True(second.Gone);
        CoroutineMgr.DestroyInstance();
        Assert.False(CoroutineMgr.InstanceExsit());
    }

    [Fact]
    public void TheServersClockGainsOneSecondAFrameAtMost()
    {
        Role.serverTime = 100;
        var clock = TimeUtil.Instance;
        clock.FlowTime();
        App.Step(3.5);
        clock.FlowTime();
        // 3.5 seconds have passed, but one call adds at most 1, and another call in the same frame
        // adds nothing.
        clock.FlowTime();
        Assert.Equal((101, 101), (Role.serverTime, clock.UnifiedStandardTimeSeconds));
    }

    /// <summary>Whatever runs down is over when the server says so.</summary>
    [Fact]
    public void SecondsAreNoLongerThanTheServers()
    {
        const int seconds = 60;
        Role.serverTime = 0;
        var clock = TimeUtil.Instance;
        Scheduler.Get(_host, -1, 1, () => _ticks.Add(0)).StartScheduler();
        for (var end = Clock.Now + seconds; Clock.Now < end;)
        {
            // Frames of 0.07 don't fill a second evenly. A timer that dropped the rest would need
            // 15 frames, or 1.05 seconds, for each tick and reach 57 instead of 60.
            App.Step(0.07);
            clock.FlowTime();
        }

        Assert.Equal((seconds, seconds), (_ticks.Count, Role.serverTime));
    }

    [Fact]
    public void WhatIsDueAtATimeWaitsForAClockThatIsSetBack()
    {
        var window = new Scope();
        Role.serverTime = 100;
        window.At(102, () => _ticks.Add(Role.serverTime));
        Role.serverTime = 101;
        Steps(25);
        // 2.5 seconds have gone by, but only Role.serverTime counts, and it still says 101.
        Assert.Empty(_ticks);
        Role.serverTime = 102;
        Steps(25);
        Assert.Equal([102], _ticks);
        window.End();
    }

    private static void Steps(int count)
    {
        for (var i = 0; i < count; i++)
            App.Step(0.1);
    }
}
