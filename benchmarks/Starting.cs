using System.Globalization;
using System.Text.RegularExpressions;

namespace Benchmarks;

/// <summary>The whole program in a window, from its start to the login, without the pauses that belong to the way there.</summary>
public sealed partial class Starting : IBenchmark
{
    private const double Most = 2.5;

    public IEnumerable<Figure> Measure()
    {
        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
            yield break;
        Content.ContentBuild.Run(Content.Source.Content, Path.Combine(AppContext.BaseDirectory, "AssetBundles"));
        Start();
        // In turn, so that a slow machine and whatever else runs on it count for both.
        var runs = Enumerable.Range(0, 5).Select(_ => (Login: Start(), Window: EmptyWindow.FirstFrame())).ToList();
        var (login, window) = (runs.Min(run => run.Login), runs.Min(run => run.Window));
        yield return new($"start to login, {login:0.00} s, against an empty window, {window:0.00} s", login / window, Most, "fold");
    }

    [GeneratedRegex(@"login after ([\d.]+) s")]
    private static partial Regex Told();

    private static double Start()
    {
        using var game = Program.Play("--alone", "--until-login");
        var told = Told().Match(game.StandardOutput.ReadToEnd());
        game.WaitForExit();
        return told.Success ? double.Parse(told.Groups[1].Value, CultureInfo.InvariantCulture)
            : throw new InvalidOperationException($"the game ended with {game.ExitCode} before its login");
    }
}

/// <summary>All pictures, sounds and tables of the sample world: into an empty folder, and again without a change.</summary>
public sealed class Building : IBenchmark
{
    public IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("bench-content").FullName;
        double Build() =>
            Program.Quickest(1, () => Content.ContentBuild.Run(Content.Source.Content, Path.Combine(folder, "bundles"))) / 1000;
        var before = Environment.GetEnvironmentVariable("QUORVANE_CONTENT");
        Environment.SetEnvironmentVariable("QUORVANE_CONTENT", Path.Combine(folder, "cache"));
        try
        {
            yield return new("first build of the content, with its packages fetched", Build(), 240, "s");
            yield return new("second build, without a change", Build(), 2, "s");
        }
        finally
        {
            Environment.SetEnvironmentVariable("QUORVANE_CONTENT", before);
            Directory.Delete(folder, recursive: true);
        }
    }
}
