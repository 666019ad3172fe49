using System.Globalization;
using System.Text.RegularExpressions;

namespace Benchmarks;

/// <summary>A newcomer's way from the registration to the first battles while the game still draws its pictures and the
/// machine has other things to do.</summary>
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
        string told;
        try
        {
            if (Directory.Exists(made))
                Directory.Move(made, kept);
            Environment.SetEnvironmentVariable(Cache, Path.Combine(folder, "cache"));
            for (var i = 0; i < Environment.ProcessorCount; i++)
                new Thread(() => Toil(end.Token)) { IsBackground = true }.Start();
            using var game = Program.Play("--tour", Path.Combine(folder, "pictures"));
            told = game.StandardOutput.ReadToEnd();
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

        var stations = Station().Matches(told).SkipWhile(match => match.Groups[1].Value != FirstAfterLogin).ToList();
        var (name, whole, own) = stations.Exists(match => match.Groups[1].Value == Last)
            ? stations.Select(match => (match.Groups[1].Value, Seconds(match, 2), Seconds(match, 3))).MaxBy(frame => frame.Item2)
            : ("the way broke off", double.PositiveInfinity, 0);
        yield return new($"first start on a busy machine, longest frame ({name}, {own:0.00} its own)", whole, 1, "s");
    }

    private static double Seconds(Match match, int group) => double.Parse(match.Groups[group].Value, CultureInfo.InvariantCulture);

    private static void Toil(CancellationToken end)
    {
        while (!end.IsCancellationRequested)
            Thread.SpinWait(1000);
    }

    [GeneratedRegex(@"s  ([a-z ]+), frames up to ([\d.]+) s, ([\d.]+) s")]
    private static partial Regex Station();
}
