namespace Tests;

/// <summary>Frames of a started program whose work beside the main thread takes real time.</summary>
public static class Frames
{
    /// <summary>Milliseconds after which something that others do is taken for lost: more than any busy machine needs.</summary>
    public const int Lost = 300_000;

    /// <summary>As often one looks for it.</summary>
    public const int Most = 40_000;

    private const int Empty = 90;

    public static TestBackend Start()
    {
        var window = new TestBackend();
        Scenes.Define(Empty, () => { });
        App.Start(window, Empty);
        while (App.IsPictureKept)
            App.Step(0.01);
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
