namespace Engine;

internal sealed partial class Runtime
{
    private const double Standstill = 5;                                   // a loop that was away for longer was asleep, not busy
    private const float LongestFrame = 0.1f;

    public readonly InputState Input = new();
    public long FrameNumber;
    public bool EndOfFrame;                                                // the picture is complete
    public double Time, SteadyTime;                                        // with and without the game's own speed
    public float Delta, RealDelta, Scale = 1;
    public float Waited;                                                   // as long as what is heard now may have

    private double _measured, _owed;
    private float _steadyDelta;
    private double? _held;
    private Action? _between;

    /// <summary>Real seconds; from any thread.</summary>
    public double Now => _held ?? Backend.Now;

    /// <summary>How much time has passed for a node.</summary>
    public float DeltaOf(Node? node) => Delta == _steadyDelta || node is not { IsSteady: true } ? Delta : _steadyDelta;

    /// <summary>Size of the window in this frame.</summary>
    public Vector2 Window { get; private set; }

    /// <summary>What a loop of its own took, as a blocking question does, does not count into the next frame.</summary>
    public void SkipTime() => _measured = Backend.Now;

    public void Begin(int scene)
    {
        MainThread = Environment.CurrentManagedThreadId;
        _measured = Backend.Now;
        ReadInput();
        Interface.Clear();
        Scenes.Begin(scene);
    }

    /// <summary>The order that the game's callbacks rely on. A failure that nothing
    /// inside a stage has caught ends only that stage.</summary>
    private static readonly Action<Runtime>[] _stages =
    [
        static r => r.ReadInput(),
        static r => r.Arrive(),
        static _ => Scenes.Change(),
        static r => Interface.Events(r.Input),
        static r => r.FixedSteps(),
        static r => r.StartAll(),
        static r => r._frames.Each(static p => p.Frame()),
        static r => r.Tasks.Resume(),
        static r => r.Tweens.Advance(r),
        static r => r.Animate(),
        static r => r._afterFrames.Each(static p => p.AfterFrame()),
        static r => r.Bury(),
        static r => r.Settle(),
    ];

    private static readonly Action<Runtime>[] _painting = [static r => r.Draw(), static r => r.Finish()];

    /// <summary>Whatever was done since the last picture is heard in its order, as if there had been a picture for each. What comes
    /// meanwhile waits for the next frame.</summary>
    public void Frame(double seconds)
    {
        Backend.Hear(_between ??= () => Frame(0));
        if (Quitting)
            return;
        EndOfFrame = false;
        GlyphPages.Turn();
        Measure(seconds);
        Uncover();
        Step();
        while (Input.HasMore && !Quitting)
        {
            Delta = RealDelta = _steadyDelta = 0;                          // the frame's time has passed in its first step
            Step();
        }
        RealDelta = Waited;
        foreach (var stage in LacksSomething ? [] : _painting)
            Guard.Run(stage, this);
        Guard.Run(static r => r.Backend.Show(), this);
    }

    private void Step()
    {
        FrameNumber++;
        foreach (var stage in _stages)
            Guard.Run(stage, this);
        Backend.Write(TextField.Spot);
    }

    /// <summary>Start callbacks and layout, until nothing is pending.</summary>
    public void Settle()
    {
        for (var round = 0; round < 100; round++)
        {
            StartAll();
            if (!Interface.Settle() && Starting.Count == 0)
                return;
        }
    }

    /// <summary>The last callbacks of what was destroyed.</summary>
    public void Bury()
    {
        for (var i = 0; i < DyingParts.Count; i++)
            DyingParts[i].End();
        DyingParts.Clear();
        for (var i = 0; i < Dying.Count; i++)
            Dying[i].End();
        Dying.Clear();
        if (DyingParts.Count > 0)
            Bury();
    }

    private void Measure(double seconds)
    {
        var before = _measured;
        Backend.Advance(seconds);
        _measured = Backend.Now;
        var length = seconds > 0 ? seconds : Math.Max(0, _measured - before);
        if (length > Standstill)
        {
            _held = before;
            App.Paused.Raise(true);
            _held = null;
            App.Paused.Raise(false);
        }
        Waited = RealDelta = (float)length;
        _steadyDelta = Math.Min((float)length, LongestFrame);
        Delta = _steadyDelta * Scale;
        Time += Delta;
        SteadyTime += _steadyDelta;
    }

    private void ReadInput()
    {
        Input.Clear();
        Backend.Poll(Input);
        Window = new(Math.Max(1, Backend.Width), Math.Max(1, Backend.Height));
        if (Input.Close)
            Quitting = true;
        Interface.Read(Input);
    }

    private void Arrive()
    {
        for (var left = Arrivals.Count; left > 0 && Arrivals.TryDequeue(out var work); left--)
            Guard.Run(work);
    }

    private void Draw()
    {
        if (Backend.IsWatched || Cameras.Exists(static camera => camera.Rendered.IsHeard))
            Drawing.Draw(this);
    }

    private void Animate()
    {
        foreach (var kind in _animated)
            kind.Each(static p => p.Animate());
    }

    /// <summary>For tasks that want the complete picture. One that isn't shown may lack what the next one adds.</summary>
    private void Finish()
    {
        if (IsPictureKept)
            return;
        EndOfFrame = true;
        Tasks.Resume();
    }

    private void FixedSteps()
    {
        StartAll();
        _owed += Delta;
        for (; _owed >= Clock.FixedStep - 1e-6; _owed -= Clock.FixedStep)
        {
            _fixedSteps.Each(static p => p.FixedStep());
            Engine.HitBoxes.Contacts(this);
        }
    }

    private void StartAll()
    {
        while (Starting.TryDequeue(out var part))
            part.Start();
    }
}
