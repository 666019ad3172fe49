/*
 * Checks how several Host objects, each standing for one game, agree on a single server per world
 * file. Start makes a game for a user, whose name picks the path of the world; games with the same
 * path share a server, others get their own. The tests play the part of a rival or vanishing
 * server with a Signpost on the same path: Claim takes the world, Show publishes ports, Dispose
 * gives both up. The outcome is read from Host.Server, which is null for a game that runs no
 * server, and from Known, the port the client is led to.
 */
using System.Net;
using System.Net.Sockets;
using Play;
using Server;

namespace Tests;

/// <summary>All games of a user find the server that one of them runs, whatever else uses this machine.</summary>
public sealed class HostTests : IDisposable
{
    private readonly Folder _folder = new();
    private readonly TcpListener _program = new(IPAddress.Loopback, 0);
    private readonly netRoadInfo _usual;
    private readonly List<Host> _games = [];

    /// <summary>Another program accepts on one of the three ports, and says nothing.</summary>
    public HostTests()
    {
        _program.Start();
        // Disposed when the constructor ends, so its HTTP and account ports are most likely free
        // for the first host, while the game port is held by _program.
        using var free = new LoopbackServer(new());
        _usual = new() { ip = "127.0.0.1", netPort = free.HttpPort, gamePort = Taken, accountPort = free.AccountPort };
    }

    private int Taken => ((IPEndPoint)_program.LocalEndpoint).Port;

    private static int Known => NetDataManager.Detour!.Now.netPort;

    public void Dispose()
    {
        Seats.Leave();
        // The games go in reverse order of their start, the latest first.
        _games.AsEnumerable().Reverse().ToList().ForEach(game => game.Dispose());
        _program.Dispose();
        NetDataManager.Detour = null;
        UIUpdate.mainDomain = "";
        _folder.Dispose();
    }

    private Host Start(string user)
    {
        _games.Add(new(Worlds.New(), _folder[$"{user}/server/world.db"], _folder["update"], _usual));
        return _games[^1];
    }

    [Fact]
    public void EachUserHasAServerWhateverElseHoldsItsPorts()
    {
        // The usual game port is taken, so the server must have moved to another one instead of
        // failing.
        var first = Start("ann").Server!;
        Assert.NotEqual(Taken, first.GamePort);
        Assert.Equal(first.HttpPort, Known);
        var other = Start("ben").Server!;
        Assert.Equal(other.HttpPort, Known);
        // A second game of the same user starts no server, but leads the client back from ben's
        // port to that of the first.
        Assert.Null(Start("ann").Server);
        Assert.Equal(first.HttpPort, Known);
    }

    [Fact]
    public async System.Threading.Tasks.Task AServerIsFoundOnceItStandsAndAgainAfterItWasTornAway()
    {
        using var starting = new Signpost(_folder["ann/server/world.db"]);
        Assert.True(starting.Claim());
        // The world is claimed but no ports are shown yet, so Start has to wait; hence it runs on
        // another thread.
        var coming = System.Threading.Tasks.Task.Run(() => Start("ann"));
        System.Threading.Thread.Sleep(300);
        Assert.False(coming.IsCompleted);
        starting.Show((Taken, Taken, Taken));
        var game = await coming;
        Assert.Null(game.Server);
        Assert.Equal(Taken, Known);

        // Its ports belong to somebody else from now on.
        starting.Dispose();
        // With the claim released, the game must start a server itself and lead the client there.
        // That takes time, so the check repeats up to a limit.
        Assert.True(System.Threading.SpinWait.SpinUntil(() => game.Server?.HttpPort == Known, Frames.Lost));
    }

    /// <summary>Somebody else may listen there from the next moment on.</summary>
    [Fact]
    public void ALoginGoesNowhereElseOnceTheServerIsGone()
    {
        using var first = new Signpost(_folder["ann/server/world.db"]);
        Assert.True(first.Claim());
        first.Show((Taken, Taken, Taken));
        var game = Start("ann");
        Assert.Equal(Taken, Known);
        // Takes back the ports but keeps the claim: the client must no longer be led to them, yet
        // the game may not start a server of its own.
        first.Show(null);
        Assert.NotEqual(Taken, Known);
        Assert.Null(game.Server);
        first.Show((Taken, Taken, Taken));
        Assert.Equal(Taken, Known);
        first.Dispose();
        // Nothing waits after Dispose, so the game must have its own server by the time Known has
        // been read once.
        Assert.NotEqual(Taken, Known);
        Assert.Equal(game.Server!.HttpPort, Known);
    }

    [Fact]
    public void NobodyElseCanReadWhatIsThePlayersOwn()
    {
        if (OperatingSystem.IsWindows())
            return;
        System.IO.Directory.CreateDirectory(_folder["ann/server"]);
        // This file exists before Private.Keep, while Start and Seats.Take work after it, so both
        // older and newer entries are checked.
        System.IO.File.WriteAllText(_folder["ann/server/guests"], "");
        Private.Keep(_folder["ann"]);
        Start("ann");
        Seats.Take(_folder["ann/server/world.db"]);
        var folder = new System.IO.DirectoryInfo(_folder["ann"]);
        var all = folder.EnumerateFileSystemInfos("*", System.IO.SearchOption.AllDirectories).ToList();
        // Assert.All passes on an empty list, so this makes sure that there is something to check.
        Assert.True(all.Count > 3);
        Assert.Equal("700", Convert.ToString((int)folder.UnixFileMode, 8));
        Assert.All(all, entry =>
            Assert.Equal(entry is System.IO.DirectoryInfo ? "700" : "600", Convert.ToString((int)entry.UnixFileMode, 8)));
    }

    /// <summary>The name of a second player may be a path to it.</summary>
    [Fact]
    public void AFolderThatOthersUseStaysOpenToThem()
    {
        if (OperatingSystem.IsWindows())
            return;
        // In octal these are 755, which lets others read and enter, and 700, which shuts them out.
        const System.IO.UnixFileMode open = (System.IO.UnixFileMode)0b111_101_101, closed = (System.IO.UnixFileMode)0b111_000_000;
        var shared = _folder["shared"];
        System.IO.Directory.CreateDirectory(shared);
        System.IO.File.SetUnixFileMode(shared, open);
        // The tuple is filled from left to right, so the mode is read after FolderOf has had its
        // chance to change it.
        Assert.Equal((shared, open), (Game.FolderOf(shared), System.IO.File.GetUnixFileMode(shared)));
        Assert.Equal(closed, System.IO.File.GetUnixFileMode(Game.FolderOf("ben")));
    }

    /// <summary>Both would write the same world.</summary>
    [Fact]
    public void AFaultOfTheDiskMakesNoSecondServer()
    {
        var world = _folder["ann/server/world.db"];
        using var guest = new Signpost(world);
        using (var host = new Signpost(world))
        {
            Assert.True(host.Claim());
            Assert.False(guest.Claim());
        }

        System.IO.File.Delete(_folder["ann/server/host"]);
        System.IO.Directory.CreateDirectory(_folder["ann/server/host"]);   // can't be opened, though nobody holds it
        Assert.False(guest.Claim());
        // A Signpost made only now gets the world, though guest, which had met a living host
        // before the fault, is still refused.
        Assert.True(new Signpost(world).Claim());
    }
}
