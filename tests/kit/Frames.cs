namespace Tests;

/// <summary>Frames of a started program whose work beside the main thread takes real time.</summary>
public static class Frames
{
    private const int Empty = 90, Most = 40_000;

    public static TestBackend Start()
    {
        var window = new TestBackend();
        Scenes.Define(Empty, () => { });
        App.Start(window, Empty);
        return window;
    }

    public static void Until(params Pending[] pending) => Until(() => pending.All(p => p.Done));

    /// <summary>For what servers and other threads do. Each round takes longer on a busy machine, as their work does.</summary>
    public static void Until(Func<bool> holds, Func<List<string>>? log = null, Action? each = null)
    {
        for (var round = 0; !holds(); round++)
        {
            Assert.True(round < Most, "no end; the last lines of the log:\n" + string.Join('\n', (log?.Invoke()).OrEmpty().TakeLast(12)));
            each?.Invoke();
            App.Step(1 / 60.0);
            System.Threading.Thread.Sleep(1);
        }
    }
}
