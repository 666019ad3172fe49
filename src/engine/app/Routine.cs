namespace Engine;

/// <summary>
/// A task that <see cref="Component.Run"/> started. Its iterator yields null for one frame, a <see cref="Wait"/>, anything
/// <see cref="Pending"/>, or another iterator that runs as part of it.
/// </summary>
public sealed class Routine : Pending
{
    private readonly Stack<IEnumerator> _steps = new(1);
    private object? _awaited;
    private double _until;
    private long _since;
    private bool _inStep;

    internal Routine(IEnumerator steps) => _steps.Push(steps);

    public bool Running => !Done;

    /// <summary>From inside the task itself the running step still finishes.</summary>
    public void Stop()
    {
        if (Done)
            return;
        Done = true;
        if (!_inStep)
            Dispose();
    }

    internal bool Due(Runtime run)
    {
        if (_awaited is Wait { AtEnd: true })
            return run.EndOfFrame && (run.FrameNumber > _since || _until == 0);
        if (run.EndOfFrame || run.FrameNumber <= _since)
            return false;
        return _awaited switch
        {
            Pending pending => pending.Done,
            Wait { Steady: true } => run.RealDelta > 0 && run.SteadyTime >= _until,
            Wait => run.Delta > 0 && run.Time >= _until,
            _ => true,
        };
    }

    internal void Advance()
    {
        _inStep = true;
        try
        {
            while (!Done)
            {
                var step = _steps.Peek();
                if (!step.MoveNext())
                {
                    (_steps.Pop() as IDisposable)?.Dispose();
                    Done |= _steps.Count == 0;
                }
                else if (!Done && step.Current is IEnumerator inner)
                    _steps.Push(inner);
                else
                {
                    Await(step.Current);
                    break;
                }
            }
        }
        catch (Exception e)
        {
            Done = true;
            Log.Exception(e);
        }
        _inStep = false;
        if (Done)
            Dispose();
    }

    private void Await(object? awaited)
    {
        var run = Runtime.Current;
        // Who waits for the same steady seconds again and again counts them: what a frame lasts beyond them isn't added.
        var isNext = awaited is Wait { Steady: true } same && same == _awaited && run.SteadyTime < _until + same.Length;
        _awaited = awaited;
        _since = run.FrameNumber;
        _until = awaited is not Wait wait ? 0 : wait.AtEnd ? run.EndOfFrame ? 1 : 0
            : isNext ? _until + wait.Length
            : (wait.Steady ? run.SteadyTime : run.Time) + wait.Length - 1e-5;
    }

    private void Dispose()
    {
        while (_steps.TryPop(out var step))
            try
            {
                (step as IDisposable)?.Dispose();
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
    }
}

/// <summary>Holds no state: one object may serve many tasks.</summary>
public sealed class Wait
{
    private Wait() { }

    internal float Length { get; private init; }
    internal bool AtEnd { get; private init; }
    internal bool Steady { get; private init; }

    /// <summary>The picture of this frame is complete but not yet shown.</summary>
    public static Wait EndOfFrame { get; } = new() { AtEnd = true };

    /// <summary>Scaled seconds, at least one frame.</summary>
    public static Wait Seconds(float seconds) => new() { Length = seconds };

    /// <summary>The same, whatever the game's time does.</summary>
    public static Wait SteadySeconds(float seconds) => new() { Length = seconds, Steady = true };
}

/// <summary>The running tasks in order of starting.</summary>
internal sealed class TaskList
{
    private readonly List<Routine> _tasks = [];

    public void Start(Routine task)
    {
        _tasks.Add(task);
        task.Advance();
    }

    public void Resume()
    {
        var run = Runtime.Current;
        var ended = false;
        for (var (i, count) = (0, _tasks.Count); i < count; i++)
        {
            var task = _tasks[i];
            if (task.Running && task.Due(run))
                task.Advance();
            ended |= !task.Running;
        }
        if (ended)
            _tasks.RemoveAll(static t => !t.Running);
    }
}
