using System.Net.Sockets;
using Client;
using Data;
using Engine;
using Server;

namespace Play;

/// <summary>
/// The server for all games of this user. The first of them runs it, and goes on without a window while others play. The others follow
/// it. Should it be torn away, they look for it until one of them takes its place, and their connections find it again by themselves.
/// </summary>
internal sealed class Host : IDisposable
{
    private enum State { Looks, Follows, Runs }

    private const int Patience = 10_000;                                   // milliseconds

    /// <summary>For logins while it is looked for: only the system itself can listen there.</summary>
    private static readonly (int, int, int) _nowhere = (1, 1, 1);

    private static readonly TimeSpan _betweenLooks = TimeSpan.FromSeconds(2), _glance = TimeSpan.FromMilliseconds(100);

    private readonly World _world;
    private readonly string _file, _updates;
    private readonly netRoadInfo? _usual;
    private readonly Signpost _sign;
    private readonly PhoneCodes _codes;
    private readonly Lock _turn = new();
    private Archive? _archive;
    private State _state;

    /// <summary>Where the server was last.</summary>
    private (int Net, int Game, int Account) _at;

    /// <summary>Where the client goes in place of the line that the tables have for this machine.</summary>
    private netRoadInfo? _road;
    private bool _isClosing;

    /// <summary>Without a usual place it is for this game alone, on free ports.</summary>
    public Host(World world, string file, string updates, netRoadInfo? usual)
    {
        (_world, _usual) = (world, usual);
        (_file, _updates) = (file, updates);
        _sign = new(file);
        _codes = new(Path.Combine(Path.GetDirectoryName(file)!, "codes"));
        NewAccountLoginInfoScreen.CodeOf = _codes.Find;
        _at = Usual;
        // Who runs it may only be starting, or closing.
        for (var end = Environment.TickCount64 + Patience; Renew() == State.Looks && Environment.TickCount64 < end;)
            Thread.Sleep(_glance);
        if (_state != State.Runs)
        {
            Console.WriteLine("Another game runs the server: joining it.");
            _ = KeepUp();
        }

        if (_usual != null)
            NetDataManager.Detour = new(_usual, () =>
            {
                Renew();
                return _road!;
            });
    }

    /// <summary>None while another game runs it.</summary>
    public LoopbackServer? Server { get; private set; }

    private (int Net, int Game, int Account) Usual => _usual == null ? default : (_usual.netPort, _usual.gamePort, _usual.accountPort);

    public void Dispose()
    {
        lock (_turn)
            _isClosing = true;
        if (_state == State.Runs && _usual != null)
            do
            {
                _sign.Show(_at);
                Seats.AwaitFree(_file);
                _sign.Show(null);
            }
            while (!Seats.AreFree(_file));                                 // somebody may just have read where it is
        Server?.Stop();
        _archive?.Dispose();                                               // with all that the server has promised
        Server?.Dispose();                                                 // the next one begins with what is written
        _sign.Dispose();
    }

    private async Task KeepUp()
    {
        while (Renew() != State.Runs && !_isClosing)
            await Task.Delay(_betweenLooks).ConfigureAwait(false);
    }

    /// <summary>Also as a login is about to go there: the game that ran the server may be gone, and its ports somebody else's.</summary>
    private State Renew()
    {
        lock (_turn)
        {
            if (_state == State.Runs || _isClosing)
                return _state;
            _state = Open() ? State.Runs : Find() ? State.Follows : State.Looks;
            if (_state == State.Runs)
            {
                Seats.Leave();
                if (_road != null)
                    Console.WriteLine("The game that ran the server has gone: it goes on here.");
            }

            if (_usual != null)
                _road = RoadTo(_usual.ip, _state == State.Looks ? _nowhere : _at);
            return _state;
        }
    }

    /// <summary>Whether the server is where the game that runs it says. On a full disk none can: then it is looked for where it usually is,
    /// if the system says that it is no stranger's.</summary>
    private bool Find()
    {
        Seats.Take(_file);                                                 // first, or the server may close meanwhile
        var shown = _sign.Read();
        var at = shown ?? Usual;
        int[] ports = [at.Net, at.Game, at.Account];
        if (!Array.TrueForAll(ports, port => Ports.IsOurs(port) ?? shown != null))
            return false;
        _at = at;
        return true;
    }

    /// <summary>Whether this game runs the server from now on.</summary>
    private bool Open()
    {
        if (!_sign.Claim())
            return false;
        // Whoever asks already waits until all accounts are there.
        lock (_world)
        {
            Server = Listen();
            if (Server == null)
            {
                _sign.Dispose();
                return false;
            }

            _sign.Show(_at = Server.At);
            _archive = new(_world, _file);
            _world.Accounts.Texted = _codes.Take;
            // Only now: another version that joins a server mustn't change what it offers.
            _ = ListUpdates();
        }

        return true;
    }

    /// <summary>Where it was, so that those who play stay with it, else at the usual place, else on any ports.</summary>
    private LoopbackServer? Listen()
    {
        foreach (var (net, game, account) in new[] { _at, Usual, default })
        {
            try
            {
                return new(_world, _updates, net, game, account);
            }
            catch (SocketException)
            {
                if (!_sign.IsHeldByOlder())
                    continue;
                _sign.Show(Usual);
                return null;
            }
        }

        return null;
    }

    /// <summary>Updates come from the same server as the game.</summary>
    public static netRoadInfo RoadTo(string ip, (int Net, int Game, int Account) at)
    {
        UIUpdate.mainDomain = $"http://{ip}:{at.Net}/";
        return new() { ip = ip, netPort = at.Net, gamePort = at.Game, accountPort = at.Account, downPort = at.Net };
    }

    /// <summary>Where the folder takes no files, the window tells the player, who may change that.</summary>
    private async Task ListUpdates()
    {
        for (var isTold = false; ; isTold = true)
            try
            {
                UpdateFolder.List(_updates, Device.Version);
                return;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (!isTold)
                    Console.Error.WriteLine($"Updates can't be listed: {e.Message}");
                await Task.Delay(TimeSpan.FromSeconds(2)).ConfigureAwait(false);
            }
    }
}
