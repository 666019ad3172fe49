namespace Engine;

internal sealed partial class Runtime
{
    private const double Standstill = 5;                                   // a loop that was away for longer was asleep, not busy
    private const float LongestFrame = 0.1f;

    public readonly InputState Input = new();
    public long FrameNumber;
    public bool EndOfFrame;                                                // the picture is complete
    public double Time;
    public float Delta, RealDelta, Scale = 1;

    private double _measured, _owed;
    private double? _held;

    /// <summary>Real seconds; from any thread.</summary>
    public double Now => _held ?? Backend.Now;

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

    /// <summary>One frame. The order of its stages is what the game's callbacks rely on.</summary>
    public void Frame(double seconds)
    {
        FrameNumber++;
        EndOfFrame = false;
        Measure(seconds);
        ReadInput();
        for (var left = Arrivals.Count; left > 0 && Arrivals.TryDequeue(out var work); left--)
            Guard.Run(work);
        Scenes.Change();
        Interface.Events(Input);
        FixedSteps();
        StartAll();
        _frames.Each(static p => p.Frame());
        Tasks.Resume();
        Tweens.Advance(this);
        foreach (var kind in _animated)
            kind.Each(static p => p.Animate());
        _afterFrames.Each(static p => p.AfterFrame());
        Bury();
        Settle();
        Drawing.Draw();
        EndOfFrame = true;
        Tasks.Resume();
        Backend.Show();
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
        RealDelta = (float)length;
        Delta = Math.Min((float)length, LongestFrame) * Scale;
        Time += Delta;
    }

    private void ReadInput()
    {
        Input.Touches.Clear();
        Input.Held.Clear();
        (Input.Typed, Input.Wheel) = ("", default);
        Backend.Poll(Input);
        Window = new(Math.Max(1, Backend.Width), Math.Max(1, Backend.Height));
        if (Input.Close)
            Quitting = true;
        Interface.Read(Input);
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
        for (var i = 0; i < Starting.Count; i++)
            Starting[i].Start();
        Starting.Clear();
    }
}
