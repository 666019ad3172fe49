/*
 * Checks tasks, which are iterators run by a component and continued by App.Step. Steps makes an
 * iterator that writes a numbered line before and after each wait, and the tests compare the order
 * of these lines in _said. A host that is hidden or told to stop ends its tasks, and one that
 * fails must not hold up others. The window is started before the host is made, since field
 * initialisers run in the order in which they stand.
 */
namespace Tests;

public sealed class EngineTaskTests : IDisposable
{
    private readonly TestBackend _window = Frames.Start();
    private readonly List<string> _said = [];
    private readonly Host _host = new Node("host").Add<Host>();

    public void Dispose() => App.Quit();

    private class Host : Component
    {
        public Action? frame;
        protected override void OnFrame() => frame?.Invoke();
    }

    /// <summary>
    /// Says name0 in its first step and the next number after each wait, so Steps("a", null) gives
    /// a0 and then a1. A single null has to be passed as [null], because a bare null would be taken
    /// for the array itself.
    /// </summary>
    private IEnumerator Steps(string name, params object?[] waits)
    {
        _said.Add($"{name}0");
        for (var i = 0; i < waits.Length; i++)
        {
            yield return waits[i];
            _said.Add($"{name}{i + 1}");
        }
    }

    [Fact]
    public void TheFirstStepRunsAtOnceAndWaitsEndInLaterFrames()
    {
        _host.frame = () => _said.Add("frame");
        var task = _host.Run(Steps("a", null, Wait.Seconds(0), Wait.EndOfFrame, Steps("b", [null])));
        Assert.Equal(["a0"], _said);
        for (var i = 0; i < 4; i++)
            App.Step(0.01);
        // Run itself says a0. The frames then bring a1; a2, a3 and b0; b1 and a4; and nothing
        // more. OnFrame comes before the tasks, waiting for the end of the frame ends in the same
        // frame, and an inner iterator starts and hands back without losing one.
        Assert.Equal(["a0", "frame", "a1", "frame", "a2", "a3", "b0", "frame", "b1", "a4", "frame"], _said);
        Assert.True(task.Done && !task.Running);
    }

    [Theory]
    [InlineData(1, 60)]
    [InlineData(0.1f, 6)]
    public void SecondsCountInGameTimeAndStandStillWithIt(float seconds, int frames)
    {
        var task = _host.Run(Steps("a", Wait.Seconds(seconds)));
        // A hundred steps at scale 0 must not count towards the wait.
        Clock.Scale = 0;
        for (var i = 0; i < 100; i++)
            App.Step(1 / 60.0);
        Clock.Scale = 1;
        // One step fewer than needed: 59 of 60 for a second, 5 of 6 for a tenth. The task ends
        // with the next step, neither earlier nor later.
        for (var i = 1; i < frames; i++)
            App.Step(1 / 60.0);
        Assert.True(task.Running);
        App.Step(1 / 60.0);
        Assert.False(task.Running);
    }

    [Fact]
    public void HidingEndsTasksForGood()
    {
        var parent = new Node("parent");
        _host.Node.SetParent(parent);
        var task = _host.Run(Steps("a", [null]));
        // Hiding the parent is enough to end the task, and showing it again doesn't bring it back.
        parent.Active = false;
        parent.Active = true;
        App.Step(0.01);
        Assert.Equal(["a0"], _said);
        Assert.True(task.Done);

        parent.Active = false;
        // On a hidden host not even the first step runs, and the task returned is already done.
        Assert.True(_host.Run(Steps("b")).Done);
        Assert.Equal(["a0"], _said);
    }

    [Fact]
    public void ATaskMayStopItselfAndTheRunningStepFinishes()
    {
        var cleaned = false;
        IEnumerator Stopping()
        {
            try
            {
                yield return null;
                // The step goes on to its next yield, so "finished" is still said. After that the
                // iterator is disposed, which runs its finally block. The other task is stopped
                // before its second step.
                _host.StopAll();
                _said.Add("finished");
                yield return null;
                _said.Add("never");
            }
            finally
            {
                cleaned = true;
            }
        }

        var (task, other) = (_host.Run(Stopping()), _host.Run(Steps("a", null, null)));
        for (var i = 0; i < 3; i++)
            App.Step(0.01);
        Assert.Equal(["a0", "finished"], _said);
        Assert.True(task.Done && other.Done && cleaned);
        // Stopping a task that has ended must do nothing.
        task.Stop();
    }

    [Fact]
    public void AFailingTaskEndsAloneAndWhoWaitsForItGoesOn()
    {
        IEnumerator Failing()
        {
            yield return null;
            throw new InvalidOperationException("on purpose");
        }

        // The failing task is started first, as an argument, and fails in a later step. The
        // waiting one then goes on as if the other had ended normally.
        _host.Run(Steps("a", _host.Run(Failing())));
        for (var i = 0; i < 3; i++)
            App.Step(0.01);
        Assert.Equal(["a0", "a1"], _said);
        Assert.NotNull(_window);
    }
}
