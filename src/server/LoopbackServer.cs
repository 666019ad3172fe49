using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Reflection;

namespace Server;

/// <summary>The game's server on this machine alone: accounts over HTTP and over
/// one-shot connections, the gateway, and files to download.</summary>
public sealed class LoopbackServer : IDisposable
{
    private readonly CancellationTokenSource _stop = new();
    private readonly List<TcpListener> _doors = [];
    private readonly Guests _guests;

    /// <summary>The same fault may end thousands of connections, but is told once.</summary>
    private readonly ConcurrentDictionary<(Type, MethodBase?), bool> _faults = [];

    /// <summary>Port 0 takes a free one. Whoever touches the world while the server runs locks it. A
    /// question that takes more seconds than the patience isn't awaited.</summary>
    public LoopbackServer(World world, string? files = null, int httpPort = 0, int gamePort = 0, int accountPort = 0, double patience = 10)
    {
        World = world;
        _guests = new(world);
        try
        {
            HttpPort = Open(httpPort, new HttpDesk(world, files, patience).Serve);
            world.Payments.Address = $"http://{IPAddress.Loopback}:{HttpPort}/pay";
            GamePort = Open(gamePort, new Gateway(world, new(world, _stop.Token), patience).Serve);
            AccountPort = Open(accountPort, new AccountDesk(world, patience).Serve);
        }
        catch (SocketException)
        {
            // Half a server would keep clients from a whole one.
            Dispose();
            throw;
        }

        world.Address = $"http://127.0.0.1:{HttpPort}/";
        _ = PassTime();
    }

    public World World { get; }
    public int HttpPort { get; }
    public int GamePort { get; }
    public int AccountPort { get; }
    public (int Net, int Game, int Account) At => (HttpPort, GamePort, AccountPort);

    /// <summary>Frees the ports: whoever takes them over goes on with what has been written.</summary>
    public void Dispose()
    {
        Stop();
        _doors.ForEach(door => door.Dispose());
    }

    /// <summary>From here on nobody is promised anything.</summary>
    public void Stop()
    {
        _stop.Cancel();
        // Before the world is written for the last time, and not whenever each connection notices it.
        lock (World)
        {
            foreach (var player in World.Players.Values.Where(player => player.Wire != null).ToList())
            {
                player.Wire = null;
                player.Leave();
            }
        }
    }

    private async Task PassTime()
    {
        const double step = 0.1;
        using var clock = new PeriodicTimer(TimeSpan.FromSeconds(step));
        try
        {
            while (await clock.WaitForNextTickAsync(_stop.Token).ConfigureAwait(false))
                Pass(step);
        }
        catch (OperationCanceledException)
        {
            // The server is to stop.
        }
    }

    private void Pass(double seconds)
    {
        lock (World)
            World.Pass(seconds);
    }

    private int Open(int port, Func<Socket, Guest, CancellationToken, Task> serve)
    {
        var door = new TcpListener(IPAddress.Loopback, port);
        door.Start();
        _doors.Add(door);
        _ = Accept(door, serve);
        return ((IPEndPoint)door.LocalEndpoint).Port;
    }

    private async Task Accept(TcpListener door, Func<Socket, Guest, CancellationToken, Task> serve)
    {
        while (!_stop.IsCancellationRequested)
        {
            try
            {
                var socket = await door.AcceptSocketAsync(_stop.Token).ConfigureAwait(false);
                // Beside this: whoever has already sent his password would have it looked at here, and the next ones wait.
                _ = Task.Run(() => Guard(socket, serve));
            }
            catch (Exception e) when (e is SocketException or OperationCanceledException or InvalidOperationException)
            {
                if (e is SocketException)
                    await Task.Delay(10).ConfigureAwait(false);
            }
        }
    }

    /// <summary>Whatever a client sends ends its own connection at worst.</summary>
    private async Task Guard(Socket socket, Func<Socket, Guest, CancellationToken, Task> serve)
    {
        using (socket)
        {
            try
            {
                socket.NoDelay = true;
                await serve(socket, _guests.Of(socket), _stop.Token).ConfigureAwait(false);
                socket.Shutdown(SocketShutdown.Both);
            }
            catch (Exception e) when (e is SocketException or OperationCanceledException or ObjectDisposedException)
            {
                // The client has gone, or the server is to stop.
            }
            catch (Exception e)
            {
                if (_faults.TryAdd((e.GetType(), e.TargetSite), true))
                    Console.Error.WriteLine($"connection ended: {e.GetType().Name}: {e.Message}");
            }
        }
    }
}
