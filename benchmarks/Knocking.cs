/*
 * Compares the longest of fifty logins at a quiet server with the longest of fifty while 2500
 * tasks keep knocking. The server runs as a process of its own, ends on a line at its standard
 * input, and must have ended before its folder is deleted. The knockers share accounts 0 to 4,
 * while the two measurements take 5 to 54 and 55 to 104, so no account is measured twice or
 * knocked at.
 */
using System.Diagnostics;

namespace Benchmarks;

/// <summary>Players come in while thousands of connections stand that have shown a right password and say no more. Whoever is sent away
/// comes again a second later.</summary>
public sealed class Knocking : IBenchmark
{
    private const int Knockers = 2500, Accounts = 5, Players = 50, TooLong = 5;

    public IEnumerable<Figure> Measure()
    {
        TownStage.Ship();
        var folder = Directory.CreateTempSubdirectory("quorvane-knocking").FullName;
        using var server = FullWorld.StartServer(FullWorld.Option, folder);
        var port = FullWorld.PortOf(server);
        using var end = new CancellationTokenSource();
        var quiet = Enter(port, Accounts);
        List<Task> knocking = [.. Enumerable.Range(0, Knockers).Select(i => Task.Run(() => Knock(port, $"{i % Accounts}", end.Token)))];
        // Gives the knockers a second to get their connections up before the second measurement.
        Thread.Sleep(TimeSpan.FromSeconds(1));
        var beside = Enter(port, Accounts + Players);
        // Without this the loops in Knock never end and WaitAll hangs. A task may still sleep out
        // its last second, since that delay doesn't watch the token.
        end.Cancel();
        Task.WaitAll([.. knocking]);
        server.StandardInput.WriteLine();
        server.WaitForExit();
        Directory.Delete(folder, recursive: true);

        yield return new($"the longest of {Players} logins", quiet, 500, "ms");
        yield return new($"the same beside {Knockers} connections that prove half", beside, 1000, "ms");
    }

    /// <summary>One after the other, in milliseconds; without end as soon as one isn't let in.</summary>
    private static double Enter(int port, int first)
    {
        var longest = 0.0;
        for (var i = first; i < first + Players; i++)
        {
            using var peer = new ScriptedPeer();
            var watch = Stopwatch.StartNew();
            try
            {
                peer.Enter(port, $"{i}", FullWorld.Password, i + 2).WaitAsync(TimeSpan.FromSeconds(TooLong)).GetAwaiter().GetResult();
            }
            catch (Exception e) when (ScriptedPeer.IsEnd(e) || e is TimeoutException)
            {
                // One refused or overlong login spoils the whole figure, so that a fast average
                // can't hide it.
                return double.PositiveInfinity;
            }

            longest = Math.Max(longest, watch.Elapsed.TotalMilliseconds);
        }

        return longest;
    }

    private static async Task Knock(int port, string account, CancellationToken end)
    {
        while (!end.IsCancellationRequested)
        {
            using var peer = new ScriptedPeer();
            try
            {
                await peer.Knock(port, account, FullWorld.Password).WaitAsync(end).ConfigureAwait(false);
                // Holds the connection until the server ends it or the token is cancelled; only
                // then is the peer disposed.
                await peer.Hear(listens: false).WaitAsync(end).ConfigureAwait(false);
            }
            catch (Exception e) when (ScriptedPeer.IsEnd(e) || e is OperationCanceledException)
            {
                // Sent away.
            }

            await Task.Delay(TimeSpan.FromSeconds(1)).ConfigureAwait(false);
        }
    }
}
