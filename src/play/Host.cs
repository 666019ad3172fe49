using System.Net.NetworkInformation;
using System.Net.Sockets;
using Client;
using Data;
using Engine;
using Server;

namespace Play;

/// <summary>
/// The server for all games on this machine. The first of them runs it, and goes on without a window while others play. Should it be
/// torn away, one of the others takes its place, and their connections find it again by themselves.
/// </summary>
internal sealed class Host : IDisposable
{
    private const int Looks = 2;

    private static readonly TimeSpan _betweenLooks = TimeSpan.FromSeconds(2);

    private readonly World _world;
    private readonly string _file, _updates;
    private readonly netRoadInfo? _road;
    private readonly PhoneCodes _codes;
    private readonly Lock _turn = new();
    private Archive? _archive;
    private bool _isClosing;

    /// <summary>Without a road it is for this game alone, on free ports.</summary>
    public Host(World world, string file, string updates, netRoadInfo? road)
    {
        (_world, _file) = (world, file);
        (_updates, _road) = (updates, road);
        _codes = new(Path.Combine(Path.GetDirectoryName(file)!, "codes"));
        NewAccountLoginInfoScreen.CodeOf = _codes.Find;
        if (Open())
            return;
        Console.WriteLine("The game's ports are in use: joining the server that runs.");
        Guests.Join(file);
        _ = Watch();
    }

    /// <summary>None while another game runs it.</summary>
    public LoopbackServer? Server { get; private set; }

    public void Dispose()
    {
        lock (_turn)
            _isClosing = true;
        if (Server != null && _road != null)
            Guests.Await(_file);
        Server?.Stop();
        _archive?.Dispose();                                               // with all that the server has promised
        Server?.Dispose();                                                 // the next one begins with what is written
    }

    private bool Open()
    {
        try
        {
            // The ports tell whether this is the only server. Whoever asks already waits until all accounts are there.
            lock (_world)
            {
                Server = _road == null ? new(_world, _updates) : new(_world, _updates, _road.netPort, _road.gamePort, _road.accountPort);
                _archive = new(_world, _file);
                _world.Accounts.Texted = _codes.Take;
                // Only now: another version that joins a server mustn't change what it offers.
                _ = ListUpdates();
            }

            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }

    private async Task Watch()
    {
        for (var missed = 0; Server == null; missed = IsServed ? 0 : missed + 1)
        {
            await Task.Delay(_betweenLooks).ConfigureAwait(false);
            lock (_turn)
            {
                if (_isClosing)
                    return;
                if (missed < Looks || !Open())
                    continue;
            }

            Guests.Leave();
            Console.WriteLine("The game that ran the server has gone: it goes on here.");
        }
    }

    private bool IsServed => IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Any(at => at.Port == _road!.netPort);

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
