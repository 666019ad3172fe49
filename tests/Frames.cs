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

    public static void Until(params Pending[] pending)
    {
        var watch = Stopwatch.StartNew();
        while (pending.Any(p => !p.Done))
        {
            Assert.True(watch.Elapsed.TotalSeconds < 10, "no end");
            System.Threading.Thread.Sleep(1);
            App.Step(0.02);
        }
    }
}
