/*
 * Starts the built game as a process of its own, gathers what it prints and takes exit code 0 and
 * a picture of the logout as proof that the tour went through. It is skipped where there is no
 * display or where the game reports missing fonts or icons.
 */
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
        // The path from tests down to the running build is used again under src/play, so the game
        // must have been built in the same configuration.
        var build = Path.GetRelativePath(Path.Combine(Stage.Source, "tests"), AppContext.BaseDirectory);
        var program = Path.Combine(Stage.Source, "src", "play", build, "QuorvaneArena.dll");
        using var game = Process.Start(new ProcessStartInfo("dotnet",
            [program, "--small", "--tour", folder["tour"]])
        { RedirectStandardOutput = true, RedirectStandardError = true })!;
        var said = new List<string>();
        void Hear(object sender, DataReceivedEventArgs line)
        {
            // Output and errors can arrive on different threads. Data is null when a stream ends.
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
        // Only the wait without a limit also waits for the last redirected lines, which are
        // searched next.
        game.WaitForExit();
        var lacking = said.Find(line => line.Contains("No Chinese font") || line.Contains("No icons"));
        Assert.SkipWhen(lacking != null, lacking ?? "");
        lock (said)
            Assert.True(game.ExitCode == 0, string.Join('\n', said.TakeLast(40)));
        Assert.NotEmpty(Directory.GetFiles(folder["tour"], "*-logout.png"));
    }
}
