using System.Diagnostics;
using Client;
using Engine;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>
/// Three thousand players at once, each with a connection of its own to a server in another process, which keeps its world as always.
/// They walk and talk on seven maps; some on each map ask for signs of life. Some have changed clients,
/// which send whatever can be made up as fast as they may, and one sends more than that until it is thrown out, again and again.
/// In the end some come who only want to keep the server busy, and then as many more as one address has accounts. Honest players share it.
/// </summary>
public sealed class FullWorld : IBenchmark
{
    private const int Roles = 3000, Maps = 7, Town = 101, FirstMap = 801, Listeners = 10 * Maps;
    private const int Forgers = 30, Troublemakers = 25, Travellers = 40;
    private const int Settling = 15, Seconds = 30, BetweenWays = 8, BetweenLines = 60, Cells = 10;
    internal const string Option = "--full-world";
    internal const string Password = "secret";

    /// <summary>The first is the town, where everybody may go at any time.</summary>
    private static int MapOf(int role) => role % Maps is > 0 and var map ? FirstMap + map : Town;

    /// <summary>Whether this process was only started to be the server.</summary>
    public static bool IsServer(string[] options)
    {
        if (options is not [Option, var folder])
            return false;
        Device.UserFolder = folder;
        var town = TownStage.Ship();
        var world = new World(seed: 1) { Tables = Common.m_Configs, MapFile = _ => town, Wild = { IsOn = false }, MostOnline = 2 * Roles };
        // One password for all, since each new one takes its time.
        var first = new Account();
        first.SetPassword(Password);
        for (var i = 0; i <= Roles + Troublemakers + Travellers; i++)
        {
            var role = world.Create(new() { name = $"旅人{i}", imageId = 100000, headId = 1 }).Role;
            role.map = MapOf(i);
            world.Accounts.Add(new() { Name = i == Roles ? "flood" : $"{i}", Salt = first.Salt, Hash = first.Hash, Roles = [role.rid] });
        }

        using var archive = new Archive(world, Path.Combine(folder, "world.db"));
        using var server = new LoopbackServer(world);
        Console.WriteLine(server.GamePort);
        Console.In.ReadLine();
        return true;
    }

    /// <summary>With the settings of the game, which decide how much garbage may lie about.</summary>
    internal static Process StartServer(string option, string folder)
    {
        var settings = Path.Combine(AppContext.BaseDirectory, "QuorvaneArena.runtimeconfig.json");
        return Process.Start(new ProcessStartInfo("dotnet",
            ["exec", "--runtimeconfig", settings, typeof(FullWorld).Assembly.Location, option, folder])
        { RedirectStandardInput = true, RedirectStandardOutput = true })!;
    }

    internal static int PortOf(Process server) =>
        int.Parse(server.StandardOutput.ReadLine() ?? throw new InvalidOperationException("the server did not start"));

    public IEnumerable<Figure> Measure()
    {
        // What the server needs of the sample world is drawn here: drawing takes more memory than all its players.
        var town = new Ground(TownStage.Ship(), Common.m_Configs);
        var folder = Directory.CreateTempSubdirectory("quorvane-world").FullName;
        using var server = StartServer(Option, folder);
        var port = PortOf(server);
        var peers = Enumerable.Range(0, Roles).Select(_ => new ScriptedPeer()).ToList();
        var held = 0L;
        Parallel.ForEachAsync(peers.Index(), new ParallelOptions { MaxDegreeOfParallelism = 16 }, async (peer, stop) =>
        {
            // Role 1 is there from the beginning.
            await peer.Item.Enter(port, $"{peer.Index}", Password, peer.Index + 2).ConfigureAwait(false);
            var hearing = peer.Item.Hear(listens: peer.Index < Listeners);
        }).Wait();

        var world = new World(seed: 1) { Tables = Common.m_Configs };
        var forger = new Forger(world, [.. Enumerable.Range(0, Forgers).Select(_ => world.Create(new() { name = "旅人" }))]);
        List<Type> kinds = [.. typeof(Protocol).Assembly.GetTypes().Where(type => type.Name == "request" && world.Knows(type)
            && type != typeof(Role_RoleLogin.request))];
        using var end = new CancellationTokenSource();
        var flood = Flood(port, end.Token);

        Live(peers, town, () => forger.Make(forger.Any(kinds), forger.Any(forger.Company)), Settling);
        peers.ForEach(peer => peer.Hearts.Clear());
        var before = server.TotalProcessorTime;
        Live(peers, town, () => forger.Make(forger.Any(kinds), forger.Any(forger.Company)), Seconds, () =>
        {
            server.Refresh();
            held = Math.Max(held, server.WorkingSet64);
        });
        var busy = (server.TotalProcessorTime - before).TotalSeconds / Seconds;
        var hearts = HeartsOf(peers);
        List<byte[]> heaviest = [.. kinds.Select(forger.Heaviest).OfType<byte[]>()];
        var trouble = Enumerable.Range(0, Troublemakers + Travellers)
            .Select(i => new Troublemaker(i < Troublemakers ? i : Troublemaker.Traveller, heaviest)).ToList();
        List<Task> troubling = [];
        List<double> TroubledBy(Range some)
        {
            peers.ForEach(peer => peer.Hearts.Clear());
            troubling.AddRange(trouble.Index().Take(some).Select(one =>
                Task.Run(() => one.Item.Live(port, $"{Roles + 1 + one.Index}", Password, Roles + 3 + one.Index, end.Token))));
            Live(peers, town, () => forger.Make(forger.Any(kinds), forger.Any(forger.Company)), Seconds);
            return HeartsOf(peers);
        }

        var (troubled, crossed) = (TroubledBy(..Troublemakers), TroubledBy(Troublemakers..));
        var dropped = peers.Count(peer => !peer.IsOpen);
        // On a busy machine their turn may not have come before, and only who is heard is sent away.
        for (var left = Seconds; left > 0 && trouble.Exists(one => one.Ends == 0); left--)
            Thread.Sleep(1000);
        end.Cancel();
        Task.WaitAll([.. troubling]);
        var floods = flood.GetAwaiter().GetResult();
        peers.ForEach(peer => peer.Dispose());
        server.StandardInput.WriteLine();
        server.WaitForExit();
        Directory.Delete(folder, recursive: true);

        var name = $"{Roles} roles on {Maps} maps";
        yield return new($"{name}, dropped besides {floods} floods ({busy:0.0} processors for the server)", dropped, 0, "");
        yield return new($"{name}, 95 of 100 signs of life ({hearts.Count}) within", Most(hearts), 50, "ms");
        yield return new($"{name}, the same ({troubled.Count}) beside {Troublemakers} who make trouble", Most(troubled), 50, "ms");
        yield return new($"{name}, the same ({crossed.Count}) beside {Travellers} more who travel without end", Most(crossed), 50, "ms");
        yield return new($"{name}, of those who make trouble aren't cut off", trouble.Count(one => one.Ends == 0), 0, "");
        yield return new($"{name}, resident memory of the server", held / 1e6, 1000, "MB");
    }

    /// <summary>Without an answer it took for ever.</summary>
    private static double Most(List<double> hearts) => hearts.ElementAtOrDefault(hearts.Count * 95 / 100) is > 0 and var most ? most
        : double.PositiveInfinity;

    private static List<double> HeartsOf(List<ScriptedPeer> peers) => [.. peers.SelectMany(peer => peer.Hearts).Order()];

    /// <summary>Everybody does in turn what it does every few seconds.</summary>
    private static void Live(List<ScriptedPeer> peers, Ground town, Func<SprotoTypeBase> forge, int seconds, Action? eachSecond = null)
    {
        const int steps = 20, forgedPerStep = 4;
        var (dice, watch) = (new Random(1), Stopwatch.StartNew());
        for (var step = 0; step < seconds * steps; step++)
        {
            for (var i = 0; i < peers.Count; i++)
            {
                var (peer, turn) = (peers[i], step + i);
                if (turn % (BetweenWays * steps) == 0)
                    _ = peer.Send(new Role_RoleWalk.request
                    {
                        map = MapOf(i),
                        dir = dice.Next(8),
                        walkPath = Way(peer, town, dice),
                    });
                for (var n = 0; i >= peers.Count - Forgers && n < forgedPerStep; n++)
                    _ = peer.Send(forge(), asks: true);
                if (turn % (BetweenLines * steps) == 0)
                    _ = peer.Send(new Chat_SendMsg.request { type = (long)ChannelType.MAP, msg = "有人要一起去草原嗎？" });
                if (i < Listeners && turn % steps == 0)
                    _ = peer.Beat();
            }

            if (step % steps == 0)
                eachSecond?.Invoke();
            var early = TimeSpan.FromSeconds((step + 1) / (double)steps) - watch.Elapsed;
            if (early > TimeSpan.Zero)
                Thread.Sleep(early);
        }
    }

    /// <summary>On from where it has gone last.</summary>
    private static List<Role_RoleWalk.request.WalkPos> Way(ScriptedPeer peer, Ground town, Random dice)
    {
        var to = (peer.At.X + dice.Next(-Cells, Cells + 1), peer.At.Y + dice.Next(-Cells, Cells + 1));
        if (town.Way(peer.At, to, Cells) is not { Count: > 0 } way)
            return [];
        peer.At = way[^1];
        return [.. way.Select(cell => new Role_RoleWalk.request.WalkPos { x = cell.X, y = cell.Y })];
    }

    /// <summary>How often the server has thrown somebody out who sends without end.</summary>
    private static async Task<int> Flood(int port, CancellationToken end)
    {
        for (var times = 0; ; times++)
        {
            using var peer = new ScriptedPeer();
            try
            {
                await peer.Enter(port, "flood", Password, Roles + 2).ConfigureAwait(false);
                var hearing = peer.Hear(listens: false);
                while (!hearing.IsCompleted && !end.IsCancellationRequested)
                    await peer.Send(new Role_RoleDirChange.request()).ConfigureAwait(false);
            }
            catch (Exception e) when (ScriptedPeer.IsEnd(e))
            {
                // Thrown out, or not even let in.
            }

            if (end.IsCancellationRequested)
                return times;
        }
    }
}
