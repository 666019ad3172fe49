using System.Diagnostics;

namespace Benchmarks;

/// <summary>What somebody waits for who has just cloned the project: from ./play to the
/// first sight of the town, with nothing built or drawn before.</summary>
public sealed class Cloning : IBenchmark
{
    public IEnumerable<Figure> Measure()
    {
        if (!OperatingSystem.IsLinux()
            || !Directory.Exists(Path.Combine(Content.Source.Folder, ".git")) && !File.Exists(Path.Combine(Content.Source.Folder, ".git")))
            yield break;
        var folder = Directory.CreateTempSubdirectory("bench-clone").FullName;
        try
        {
            Run("git", "clone", "-q", Content.Source.Folder, folder);
            var watch = Stopwatch.StartNew();
            var picture = Path.Combine(folder, "town.png");
            Run(Path.Combine(folder, "play"), "--enter", "--shot", picture, "--after", "0");
            yield return new("from a fresh clone to the town", File.Exists(picture) ? watch.Elapsed.TotalSeconds : double.PositiveInfinity,
                30, "s");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static void Run(string program, params IEnumerable<string> arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true };
        start.Environment.Remove("QUORVANE_CONTENT");                      // what others have drawn
        using var running = Process.Start(start)!;
        running.StandardOutput.ReadToEnd();
        running.WaitForExit();
    }
}
