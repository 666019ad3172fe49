using Client;
using Engine;

namespace Benchmarks;

/// <summary>The real client on the sample town, with a crowd that never rests.</summary>
public sealed class Town : IBenchmark
{
    private static readonly (int People, double Limit)[] _crowds = [(100, 1000 / 60.0), (300, 1000 / 30.0), (1000, 1000 / 15.0)];

    private const int Warm = 900, Frames = 240, BetweenHeartbeats = 60;     // warm: by then the crowd has shown nearly all its pictures

    public IEnumerable<Figure> Measure()
    {
        var quads = new Dictionary<int, List<Quad>>();
        var plain = new TestBackend();
        using (var game = new TownStage(plain))
        {
            foreach (var (people, _) in _crowds)
            {
                game.Crowd(people);
                game.Run(Warm);
                quads[people] = [.. plain.Drawn];
                var frame = Enumerable.Range(0, 10).Min(_ => Program.Busy(() => game.Run(30))) / 30;
                yield return new($"town, {people} figures without a window, main thread per frame", frame, 1000 / 60.0, "ms");
                yield return new($"town, {people} figures without a window, for each", frame * 1000 / people, 20, "µs");
            }

            game.Halt();
            // Every five seconds the client gives a sign of life: some of these spans lie between two of them.
            yield return new("town, allocated in a frame in which nothing happens",
                Enumerable.Range(0, 6).Min(_ => game.Allocated(BetweenHeartbeats)), 0, "B");
        }

        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
            yield break;
        foreach (var (people, limit) in _crowds)
        {
            var (own, calls) = InWindow(people);
            var raylib = PlainRaylib.Measure(quads[people], Frames);
            yield return new($"town, {people} figures in a window, per frame (plain Raylib {raylib:0.0})", own,
                Math.Max(limit, raylib / 0.8), "ms");
            yield return new($"town, {people} figures in a window, draw calls", calls, 100, "");
        }
    }

    private static (double Frame, int Calls) InWindow(int people)
    {
        var window = new WindowBackend("Town");
        using var game = new TownStage(window);
        App.FrameRate = 10_000;
        game.Crowd(people);
        game.Run(Warm);
        return (Program.Quickest(Frames, () => game.Run(1)), window.DrawCalls);
    }
}

/// <summary>
/// What the system counts for the whole program in the town: its libraries and the pictures of a software driver too, and the
/// server of its own, which a player of a distant server doesn't have.
/// </summary>
public sealed class TownMemory : IBenchmark
{
    private const int Seconds = 60, Watched = 30, Pictured = 2;

    public IEnumerable<Figure> Measure()
    {
        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
            yield break;
        var picture = Path.GetTempFileName();
        var held = new List<long>();
        using (var game = Program.Play("--enter", "--shot", picture, "--after", $"{Seconds}"))
        {
            game.OutputDataReceived += (_, _) => { };
            game.BeginOutputReadLine();
            while (!game.WaitForExit(1000))
            {
                game.Refresh();
                held.Add(game.WorkingSet64);
            }

            if (game.ExitCode != 0 || held.Count < Seconds)
                throw new InvalidOperationException($"the game ended with {game.ExitCode} after {held.Count} seconds");
        }

        File.Delete(picture);
        yield return new("town, resident memory of client and server after a minute",
            held.SkipLast(Pictured).TakeLast(Watched).Max() / 1e6, 250, "MB");
    }
}

/// <summary>Steps and path searches of the player's figure on a map too large for the window of cells.</summary>
public sealed class Steps : IBenchmark
{
    private const int Side = 300, Middle = Side / 2;

    public IEnumerable<Figure> Measure()
    {
        using var game = new TownStage(new TestBackend(), Side);
        var (map, figure) = (Singleton<MapLogic>.Instance, Singleton<MainLogic>.Instance.m_MainRoleScript!);
        var (x, y) = (Middle, Middle);
        for (var i = 0; i < 40; i++)
            Move(1, 1);
        yield return new("a step of the main figure along an axis", Program.Quickest(40, () => Move(1, 0)), 1, "ms");
        yield return new("a step of the main figure across", Program.Quickest(40, () => Move(-1, -1)), 1, "ms");

        figure.m_curPos = new(x, y);
        List<double> times = [];
        for (var round = 0; round < 3; round++)                            // the runtime compiles what runs often once more
        {
            times.Clear();
            for (var dx = -29; dx <= 28; dx += 3)
                for (var dy = -28; dy <= 28; dy += 3)
                    times.Add(Program.Quickest(3, () => figure.GetSearchNodes(x + dx, y + dy)));
        }

        yield return new("path search over the whole window, on average", times.Average(), 0.5, "ms");
        yield return new("path search over the whole window, at worst", times.Max(), 3, "ms");

        void Move(int dx, int dy)
        {
            (x, y) = (x + dx, y + dy);
            map.MapMove(dx, dy, x, y);
        }
    }
}
