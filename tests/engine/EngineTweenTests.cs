/*
 * Plays tweens and sequences on one node and checks where it stands at exact moments. The field
 * initialisers start the app with a test backend before the node is made, Run then moves time on
 * in hundredths of a second, and Dispose quits the app. Callbacks write to a shared list, so a
 * test can check both that they came and in which order.
 */
namespace Tests;

public sealed class EngineTweenTests : IDisposable
{
    private readonly TestBackend _window = Frames.Start();
    private readonly Node _node = new("node");
    private readonly List<string> _said = [];

    public void Dispose() => App.Quit();

    /// <summary>
    /// Rounding keeps the number of steps exact: 0.07 * 100 comes out slightly above 7 and would
    /// otherwise give an eighth step.
    /// </summary>
    private static void Run(double seconds)
    {
        for (var i = 0; i < Math.Round(seconds * 100); i++)
            App.Step(0.01);
    }

    [Fact]
    public void StartValuesAreReadWhenALegBegins()
    {
        var moves = new Sequence().Append(Tween.Move(_node, new(1, 0, 0), 0.1f)).Wait(0.1f)
            .Append(Tween.MoveLocal(_node, new(1, 5, 0), 0.1f).With(Ease.Linear)).Call(() => _said.Add("there"));
        // The node is moved after the sequence is built but before its first step. The leg thus
        // runs from -1 to 1, and 0.5 is three quarters of that way at half the time, as the
        // default ease slows towards its end.
        _node.Position = new(-1, 0, 0);
        Run(0.05);
        Assert.Equal(0.5f, _node.Position.X, 1e-3f);
        Run(0.1);
        // At 0.15 s the sequence is in its wait. The second leg begins at 0.2 s and reads y = 1,
        // so at 0.25 s it is halfway to 5, at 3.
        _node.Position = new(1, 1, 0);
        Run(0.1);
        Assert.Equal(3, _node.Position.Y, 0.01f);
        Assert.Empty(_said);
        Run(0.06);
        Assert.Equal(new(1, 5, 0), _node.Position);
        Assert.Equal(["there"], _said);
        Assert.False(moves.Running);
    }

    [Fact]
    public void APathHasOneSpeedAndTellsOfLegsAndPoints()
    {
        // The legs are 1 and 3 long and share one second, so the corner is reached after 0.25 s
        // and y = 1 after 0.5 s.
        Tween.Path(_node, [new(1, 0, 0), new(1, 3, 0)], 1).OnLeg(i => _said.Add($"to {i}")).OnReached(i => _said.Add($"at {i}"))
            .OnDone(() => _said.Add("done"));
        Run(0.01);
        Assert.Equal(["to 0"], _said);
        Run(0.24);
        Assert.Equal(1, _node.Position.X, 1e-3f);
        Run(0.25);
        Assert.Equal(1, _node.Position.Y, 1e-3f);
        Assert.Equal(["to 0", "at 0", "to 1"], _said);
        Run(0.51);
        Assert.Equal(["to 0", "at 0", "to 1", "at 1", "done"], _said);
        Assert.Equal(new(1, 3, 0), _node.Position);
    }

    [Fact]
    public void ACurvedPathGoesThroughAllPoints()
    {
        Vector3[] points = [new(1, 1, 0), new(2, 0, 0), new(3, 1, 0)];
        var reached = new List<float>();
        // The path is over 4.2 units long, so a step of 0.01 s covers more than 0.04. A point is
        // told of up to one step late, which the bound of 0.06 allows for.
        Tween.Path(_node, points, 1, curved: true).OnReached(i => reached.Add(Vector3.Distance(_node.Position, points[i])));
        Run(1.01);
        Assert.Equal(3, reached.Count);
        Assert.All(reached, d => Assert.True(d < 0.06f));
    }

    [Fact]
    public void KillingSparesWhatIsPaused()
    {
        var attack = Tween.Move(_node, new(10, 0, 0), 1).With(Ease.Linear);
        var fade = Tween.Value(_node.Add<Light>(), () => 1, _ => { }, 0, 2);
        Run(0.5);
        attack.Pause();
        var step = Tween.Move(_node, new(0, 1, 0), 1);
        var walk = new Sequence().Append(Tween.Scale(_node, new(2, 2, 2), 1)).OnDone(() => _said.Add("never"));
        Run(0.5);
        Tween.KillAll(_node);
        // A paused tween isn't running either, so only resuming it shows that it was spared. The
        // fade lives on because its owner is the light, not the node.
        Assert.Equal((false, false, false), (step.Running, walk.Running, attack.Running));
        Assert.True(fade.Running);
        attack.Resume();
        Run(0.25);
        Assert.Equal(7.5f, _node.Position.X, 0.01f);
        Run(1);
        Assert.Empty(_said);
    }

    [Fact]
    public void TheLatestTweenOnAPropertyHasTheSay()
    {
        Tween.Move(_node, new(10, 10, 0), 1).With(Ease.Linear).OnDone(() => _said.Add("done"));
        Run(0.1);
        // Only x is taken from the first tween. It goes on with y, which is 6 after 0.6 s, and
        // still reports its end.
        Tween.MoveAxis(_node, 'x', 0, 0.1f);
        Run(0.5);
        Assert.Equal(0, _node.Position.X);
        Assert.Equal(6, _node.Position.Y, 0.01f);
        Run(0.5);
        Assert.Equal(["done"], _said);
    }

    [Fact]
    public void OneOwnerMayChangeManyThingsAtOnce()
    {
        var (owner, values) = (_node.Add<Light>(), new float[3]);
        foreach (var i in Enumerable.Range(0, 3))
            Tween.Value(owner, () => values[i], v => values[i] = v, 1, 0.1f);
        Run(0.1);
        Assert.Equal([1, 1, 1], values);
    }

    [Fact]
    public void ALoopingTurnStartsFromTheReducedAngle()
    {
        // 3690 is reduced to 90, so halfway to 3600 is 1845; from the unreduced angle it would be
        // 3645.
        _node.LocalAngles = new(0, 0, 3690);
        Tween.Turn(_node, 3600, 1).With(Ease.Linear);
        Run(0.5);
        Assert.Equal(1845, _node.LocalAngles.Z, 1f);
        Run(0.6);
        Assert.Equal(3600, _node.LocalAngles.Z);
    }

    [Fact]
    public void AKeptTweenPlaysBackAndAgain()
    {
        var light = _node.Add<Light>();
        Tween close = null!;
        // The callback comes at the forward end only. Playing backwards adds no entry, or the
        // tween would turn round for ever.
        close = Tween.Value(light, () => light.Intensity, v => light.Intensity = v, 0, 0.1f).Keep().OnDone(() =>
        {
            _said.Add("closed");
            close.PlayBackwards();
        });
        Run(0.1);
        Assert.Equal(0, light.Intensity, 1e-3f);
        Run(0.11);
        Assert.Equal(1, light.Intensity, 1e-3f);
        Assert.False(close.Running);
        close.Restart();
        Run(0.05);
        Assert.Equal(0.25f, light.Intensity, 0.01f);
        Run(0.5);
        Assert.Equal(1, light.Intensity, 1e-3f);
        Assert.Equal(["closed", "closed"], _said);
    }

    [Fact]
    public void LoopsOfSequencesBeginAsTheFirst()
    {
        var wave = new Sequence().Append(Tween.MoveLocal(_node, new(0, 1, 0), 0.1f)).Append(Tween.MoveLocal(_node, new(0, 0, 0), 0.1f))
            .Call(() => _said.Add("wave")).Loops(3);
        // A round takes 0.2 s, so 0.3 s is the top of the second one.
        Run(0.3);
        Assert.Equal(1, _node.Position.Y, 0.05f);
        Run(0.31);
        Assert.Equal((3, false), (_said.Count, wave.Running));

        Tween.Scale(_node, new(3, 3, 3), 0.1f).With(Ease.Linear).Loops(-1, backAndForth: true);
        Run(0.15);
        Assert.Equal(2, _node.LocalScale.X, 0.01f);
        Run(0.05);
        Assert.Equal(1, _node.LocalScale.X, 0.01f);
    }

    [Fact]
    public void OnlyRealTimeGoesOnInAPause()
    {
        Clock.Scale = 0;
        var (still, pop) = (Tween.Move(_node, new(1, 1, 1), 0.1f), Tween.Scale(_node, new(2, 2, 2), 0.1f).RealTime());
        Run(0.2);
        Assert.Equal((default(Vector3), true, false), (_node.Position, still.Running, pop.Running));
        Assert.Equal(2, _node.LocalScale.X);
    }

    [Fact]
    public void AHiddenTargetMovesOnAndAGoneOneEndsSilently()
    {
        var other = new Node("other") { Active = false };
        var (hidden, gone) = (Tween.Move(other, new(1, 0, 0), 0.1f),
            Tween.Move(_node, new(1, 0, 0), 0.1f).OnDone(() => _said.Add("never")));
        Run(0.05);
        // Destroying the target ends its tween without calling OnDone.
        _node.Destroy();
        Run(0.1);
        Assert.Equal((1, false, false), (other.Position.X, hidden.Running, gone.Running));
        Assert.Empty(_said);
        Assert.NotNull(_window);
    }
}
