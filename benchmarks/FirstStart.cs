/*
 * Starts the game on its tour with the bundles set aside, a fresh cache folder and one busy thread
 * per processor, and turns the lines that it prints into figures. Measure stamps each station with
 * the time at which its line arrives, and puts folders and environment back before it yields the
 * first figure. On Linux without a display there are no figures at all.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Benchmarks;

/// <summary>A newcomer's way from the registration over the first shop to the first battles, while the game still draws its
/// pictures and the machine has other things to do.</summary>
public sealed partial class FirstStart : IBenchmark
{
    private const string FirstAfterLogin = "town", Last = "catch", Cache = "QUORVANE_CONTENT";

    public IEnumerable<Figure> Measure()
    {
        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
            yield break;
        var folder = Directory.CreateTempSubdirectory("bench-first").FullName;
        var made = Path.Combine(AppContext.BaseDirectory, "AssetBundles");
        var kept = made + ".kept";
        var cache = Environment.GetEnvironmentVariable(Cache);
        using var end = new CancellationTokenSource();
        var stations = new List<(string Name, double Frame, double Own, double At)>();
        try
        {
            // The bundles wait under another name until the finally block. That block deletes
            // whatever has taken their place before it moves them back, because a folder can't be
            // moved onto one that exists.
            if (Directory.Exists(made))
                Directory.Move(made, kept);
            // Set before the game starts, since a process inherits the environment as it is at
            // that moment.
            Environment.SetEnvironmentVariable(Cache, Path.Combine(folder, "cache"));
            for (var i = 0; i < Environment.ProcessorCount; i++)
                new Thread(() => Toil(end.Token)) { IsBackground = true }.Start();
            using var game = Program.Play("--tour", Path.Combine(folder, "pictures"));
            var watch = Stopwatch.StartNew();
            while (game.StandardOutput.ReadLine() is { } line)
                if (Station().Match(line) is { Success: true } told)
                    stations.Add((told.Groups[1].Value, Seconds(told, 2), Seconds(told, 3), watch.Elapsed.TotalSeconds));
            game.WaitForExit();
        }
        finally
        {
            end.Cancel();
            Environment.SetEnvironmentVariable(Cache, cache);
            if (Directory.Exists(made))
                Directory.Delete(made, recursive: true);
            if (Directory.Exists(kept))
                Directory.Move(kept, made);
            Directory.Delete(folder, recursive: true);
        }

        // Without the last station the tour counts as broken off and the figure is infinite,
        // however short its frames were. Otherwise stations before the first one after the login
        // are left out.
        var (name, whole, own, _) = stations.Exists(station => station.Name == Last)
            ? stations.SkipWhile(station => station.Name != FirstAfterLogin).MaxBy(station => station.Frame)
            : ("the way broke off", double.PositiveInfinity, 0, 0);
        yield return new($"first start on a busy machine, longest frame ({name}, {own:0.00} its own)", whole, 1, "s");
        yield return new("first start on a busy machine, blank wares in the first shop", Between("shop", "wares"), 2, "s");
        yield return new("first start on a busy machine, blank things in the bag", Between("bag", "things"), 2, "s");

        // Only the difference counts, so it doesn't matter when the watch began: a shop at 20.5
        // and wares at 21.7 give 1.2 s. What was never seen counts as infinitely late.
        double Between(string opened, string seen) => stations.Exists(station => station.Name == seen)
            ? stations.Find(station => station.Name == seen).At - stations.Find(station => station.Name == opened).At
            : double.PositiveInfinity;
    }

    private static double Seconds(Match match, int group) => double.Parse(match.Groups[group].Value, CultureInfo.InvariantCulture);

    private static void Toil(CancellationToken end)
    {
        while (!end.IsCancellationRequested)
            Thread.SpinWait(1000);
    }

    /// <summary>
    /// From "3.1 s  town, frames up to 0.40 s, 0.25 s" it takes "town", 0.40 and 0.25.
    /// </summary>
    [GeneratedRegex(@"s  ([a-z ]+), frames up to ([\d.]+) s, ([\d.]+) s")]
    private static partial Regex Station();
}
