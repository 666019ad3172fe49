using System.Net.Sockets;
using Client;
using Data;
using Engine;
using Server;

namespace Play;

/// <summary>
/// The server for all games of this user. The first of them runs it, and goes on without a window while others play. Should it be
/// torn away, one of the others takes its place, and their connections find it again by themselves.
/// </summary>
internal sealed class Host : IDisposable
{
    private const int Patience = 10_000;                                   // milliseconds

    private static readonly TimeSpan _betweenLooks = TimeSpan.FromSeconds(2), _glance = TimeSpan.FromMilliseconds(100);

    private readonly World _world;
    private readonly string _file, _updates;
    private readonly netRoadInfo? _usual;
    private readonly Signpost _sign;
    private readonly PhoneCodes _codes;
    private readonly Lock _turn = new();
    private Archive? _archive;
    private (int Net, int Game, int Account) _at;
    private bool _isClosing;

    /// <summary>Without a usual place it is for this game alone, on free ports.</summary>
    public Host(World world, string file, string updates, netRoadInfo? usual)
    {
        (_world, _usual) = (world, usual);
        (_file, _updates) = (file, updates);
        _sign = new(file);
        _codes = new(Path.Combine(Path.GetDirectoryName(file)!, "codes"));
        NewAccountLoginInfoScreen.CodeOf = _codes.Find;
        Lead(Usual);
        if (Open())
            return;
        Seats.Take(file);
        // The one that runs the server may only be starting, or closing.
        for (var end = Environment.TickCount64 + Patience; !Follow() && Environment.TickCount64 < end; Thread.Sleep(_glance))
        {
            if (!Open())
                continue;
            Seats.Leave();
            return;
        }

        Console.WriteLine("Another game runs the server: joining it.");
        _ = Watch();
    }

    /// <summary>None while another game runs it.</summary>
    public LoopbackServer? Server { get; private set; }

    private (int, int, int) Usual => _usual == null ? default : (_usual.netPort, _usual.gamePort, _usual.accountPort);

    public void Dispose()
    {
        lock (_turn)
            _isClosing = true;
        if (Server != null && _usual != null)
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

            Lead((Server.HttpPort, Server.GamePort, Server.AccountPort));
            _sign.Show(_at);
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

    /// <summary>False as long as nobody says where the server is.</summary>
    private bool Follow()
    {
        if (_sign.Read() is not { } at)
            return false;
        Lead(at);
        return true;
    }

    /// <summary>The client goes there in place of the line that the tables have for this machine.</summary>
    private void Lead((int Net, int Game, int Account) to)
    {
        var isNew = to != _at;
        _at = to;
        if (_usual == null || !isNew)
            return;
        NetDataManager.Detour = to == Usual ? null
            : new(_usual, new() { ip = _usual.ip, netPort = to.Net, gamePort = to.Game, accountPort = to.Account, downPort = to.Net });
        UIUpdate.mainDomain = $"http://{_usual.ip}:{to.Net}/";
    }

    private async Task Watch()
    {
        while (true)
        {
            await Task.Delay(_betweenLooks).ConfigureAwait(false);
            lock (_turn)
            {
                if (_isClosing)
                    return;
                if (!Open())
                {
                    Follow();
                    continue;
                }
            }

            Seats.Leave();
            Console.WriteLine("The game that ran the server has gone: it goes on here.");
            return;
        }
    }

    /// <summary>Where the folder takes no files, the window tells the player, who may change that.</summary>
    private async Task ListUpdates()
    {
        while (true)
            try
            {
                UpdateFolder.List(_updates, Device.Version);
                return;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Console.Error.WriteLine($"Updates can't be listed: {e.Message}");
                await Task.Delay(TimeSpan.FromSeconds(2)).ConfigureAwait(false);
            }
    }
}
