using System.Diagnostics;

namespace Tests;

/// <summary>Frames of a started program whose work beside the main thread takes real time.</summary>
public static class Frames
{
    private const int Empty = 90;

    public static TestBackend Start()
    {
        var window = new TestBackend();
        Scenes.Define(Empty, () => { });
        App.Start(window, Empty);
        return window;
    }

    public static void Until(params Pending[] pending) => Until(() => pending.All(p => p.Done));

    /// <summary>For what servers and other threads do: it may take as long as a busy machine needs.</summary>
    public static void Until(Func<bool> holds, Func<List<string>>? log = null, Action? each = null)
    {
        for (var watch = Stopwatch.StartNew(); !holds(); System.Threading.Thread.Sleep(1))
        {
            Assert.True(watch.Elapsed.TotalSeconds < 60,
                "no end; the last lines of the log:\n" + string.Join('\n', (log?.Invoke()).OrEmpty().TakeLast(12)));
            each?.Invoke();
            App.Step(1 / 60.0);
        }
    }
}
