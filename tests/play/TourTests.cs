using System.Diagnostics;

namespace Tests;

public sealed class TourTests
{
    /// <summary>The game as it is started by hand, in a window of its own and with real connections.</summary>
    [Fact]
    public void TheWholeGameCanBePlayedFromTheRegistrationToTheLogout()
    {
        Assert.SkipWhen(OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is null or "", "no display");
        using var folder = new Folder();
        if (Directory.Exists(Pictures))
            Directory.Delete(Pictures, recursive: true);
        var said = Play(Program, "--small", "--tour", Pictures);
        var lacking = said.Find(line => line.Contains("No Chinese font") || line.Contains("No icons"));
        Assert.SkipWhen(lacking != null, lacking ?? "");
        Assert.NotEmpty(Directory.GetFiles(Pictures, "*-logout.png"));

        // Windows name sprites of this bundle too, which once took the place of the signs on the main screen.
        var signs = File.ReadAllText(Path.Combine(Path.GetDirectoryName(Program)!, "AssetBundles", "uispr_animation.assetbundle"));
        Assert.Contains("uispr_pig.ui", signs);

        // Players have it without its sources.
        var moved = Directory.CreateDirectory(folder["moved"]).FullName;
        foreach (var file in Directory.GetFiles(Path.GetDirectoryName(Program)!))
            File.Copy(file, Path.Combine(moved, Path.GetFileName(file)));
        foreach (var part in Directory.GetDirectories(Path.GetDirectoryName(Program)!))
            Directory.CreateSymbolicLink(Path.Combine(moved, Path.GetFileName(part)), part);
        Assert.Contains(Play(Path.Combine(moved, Path.GetFileName(Program)), "--alone", "--until-login"),
            line => line.Contains("login after"));
    }

    /// <summary>They stay: whoever finds the test failed wants to see how far it came.</summary>
    private static string Pictures => Path.Combine(Stage.Source, "build", "tour");

    private static string Program => Path.Combine(Stage.Source, "src", "play",
        Path.GetRelativePath(Path.Combine(Stage.Source, "tests"), AppContext.BaseDirectory), "QuorvaneArena.dll");

    private static List<string> Play(string program, params string[] options)
    {
        var (said, begin, heard) = (new List<string>(), Stopwatch.StartNew(), Stopwatch.StartNew());
        using var game = Process.Start(new ProcessStartInfo("dotnet", [program, .. options])
        { RedirectStandardOutput = true, RedirectStandardError = true })!;
        void Hear(object sender, DataReceivedEventArgs line)
        {
            lock (said)
                said.Add($"{begin.Elapsed.TotalSeconds,5:0} {line.Data}");
            heard.Restart();
        }

        game.OutputDataReceived += Hear;
        game.ErrorDataReceived += Hear;
        game.BeginOutputReadLine();
        game.BeginErrorReadLine();
        // However long a busy machine takes, it goes on saying something.
        while (!game.WaitForExit(TimeSpan.FromSeconds(1)))
            if (heard.Elapsed > TimeSpan.FromMinutes(10))
                game.Kill(entireProcessTree: true);
        game.WaitForExit();
        if (!said.Exists(line => line.Contains("No Chinese font") || line.Contains("No icons")))
            Assert.True(game.ExitCode == 0, $"It ended with {game.ExitCode} after {begin.Elapsed.TotalSeconds:0} s. See {Pictures}\n"
                + string.Join('\n', said.Where(line => line.Contains(" s  ")).Concat(said.TakeLast(60))));
        return said;
    }
}
