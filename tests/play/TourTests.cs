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
        var said = Play(Program, "--small", "--tour", folder["tour"]);
        var lacking = said.Find(line => line.Contains("No Chinese font") || line.Contains("No icons"));
        Assert.SkipWhen(lacking != null, lacking ?? "");
        Assert.NotEmpty(Directory.GetFiles(folder["tour"], "*-logout.png"));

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
            line => line.StartsWith("login after", StringComparison.Ordinal));
    }

    private static string Program => Path.Combine(Stage.Source, "src", "play",
        Path.GetRelativePath(Path.Combine(Stage.Source, "tests"), AppContext.BaseDirectory), "QuorvaneArena.dll");

    private static List<string> Play(string program, params string[] options)
    {
        using var game = Process.Start(new ProcessStartInfo("dotnet", [program, .. options])
        { RedirectStandardOutput = true, RedirectStandardError = true })!;
        var said = new List<string>();
        void Hear(object sender, DataReceivedEventArgs line)
        {
            lock (said)
                said.Add(line.Data ?? "");
        }

        game.OutputDataReceived += Hear;
        game.ErrorDataReceived += Hear;
        game.BeginOutputReadLine();
        game.BeginErrorReadLine();
        // Drawing the sample world's pictures may take most of it.
        if (!game.WaitForExit(TimeSpan.FromMinutes(12)))
            game.Kill(entireProcessTree: true);
        game.WaitForExit();
        lock (said)
        {
            if (!said.Exists(line => line.Contains("No Chinese font") || line.Contains("No icons")))
                Assert.True(game.ExitCode == 0, string.Join('\n', said.TakeLast(40)));
            return [.. said];
        }
    }
}
