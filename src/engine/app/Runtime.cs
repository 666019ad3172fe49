using System.Collections.Concurrent;
using System.Diagnostics;

namespace Engine;

/// <summary>
/// All state behind the static interface. <see cref="App.Start"/> makes it anew; a facility hangs its own part here, in a
/// partial of its own. Before a start there is one too, so that templates and layouts can be made by tools.
/// </summary>
internal sealed partial class Runtime(Backend backend)
{
    public static Runtime Current { get; set; } = new(new TestBackend());

    public readonly Backend Backend = backend;
    public readonly ConcurrentQueue<Action> Arrivals = new();
    public readonly TaskList Tasks = new();
    public readonly NodeList Roots = new();
    public readonly Queue<Component> Starting = new();
    public readonly List<Component> DyingParts = [];
    public readonly List<Node> Dying = [];
    public Random Random = new();
    public int MainThread, FrameRate = 60;
    public bool Quitting, InFrame;

    private readonly PartList _fixedSteps = new(), _frames = new(), _afterFrames = new();
    private readonly PartList[] _animated = [new(), new(), new()];
    private readonly Stack<List<Component>> _lists = new();
    private long _order;
    private int _reading;

    /// <summary>Debug builds find whoever touches nodes from another thread.</summary>
    [Conditional("DEBUG")]
    public static void OnMain()
    {
        if (Current.MainThread is not 0 and var main && main != Environment.CurrentManagedThreadId)
            throw new InvalidOperationException("nodes and pictures belong to the main thread; App.Post takes work there");
    }

    /// <summary>Whoever asks is the main thread, in the middle of a frame: nothing moves until it goes on.</summary>
    public bool IsInFrame => InFrame && MainThread == Environment.CurrentManagedThreadId;

    /// <summary>Files are being read, or what was in them has yet to arrive.</summary>
    public bool IsReading => Volatile.Read(ref _reading) > 0 || !Arrivals.IsEmpty;

    /// <summary>Reads files beside the main thread. Where frames are counted, not timed,
    /// they wait for it: the same frame always finds the same.</summary>
    public void Aside(Action reading) => Aside(() =>
    {
        reading();
        return true;
    });

    public Task<T> Aside<T>(Func<T> reading)
    {
        if (Backend.IsTimed)
        {
            Interlocked.Increment(ref _reading);
            return Task.Run(() =>
            {
                try
                {
                    return reading();
                }
                finally
                {
                    Interlocked.Decrement(ref _reading);
                }
            });
        }

        var task = new Task<T>(reading);
        task.RunSynchronously(TaskScheduler.Default);
        task.Wait();
        return task;
    }

    /// <summary>Gives a new component its place in the order of creation.</summary>
    public long Enrol(Component part)
    {
        var kind = ComponentKind.Of(part.GetType());
        if (kind.FixedStep)
            _fixedSteps.Add(part);
        if (kind.Frame)
            _frames.Add(part);
        if (kind.AfterFrame)
            _afterFrames.Add(part);
        if (part is IAnimated)
            _animated[part is Skeleton ? 1 : part is Particles ? 2 : 0].Add(part);
        return ++_order;
    }

    public List<Component> Lend() => _lists.TryPop(out var list) ? list : [];

    public void GiveBack(List<Component> list)
    {
        list.Clear();
        _lists.Push(list);
    }
}

/// <summary>Components in order of creation; those added during a pass wait for the next one.</summary>
internal sealed class PartList
{
    private readonly List<Component> _parts = [];
    private int _passes;

    public void Add(Component part) => _parts.Add(part);

    public void Each(Action<Component> call)
    {
        _passes++;
        var count = _parts.Count;
        var gone = false;
        for (var i = 0; i < count; i++)
            if (_parts[i].Gone)
                gone = true;
            else
                call(_parts[i]);
        if (--_passes == 0 && gone)
            _parts.RemoveAll(static p => p.Gone);
    }
}
