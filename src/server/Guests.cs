using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Server;

/// <summary>All who ask from one address. Nobody there is shut out for what another one does: wrong passwords are counted for each
/// account that they are tried on, and by itself for a device that has been let in there. After a handful they are looked at one after the
/// other: first those from devices that have tried least, then for the least tried account, and of these the latest. Guessing takes long,
/// and who knows his own is in soon, from a new device as well.</summary>
public sealed class Guest(Limits limits)
{
    /// <summary>Counts for a part of a slip: a right password takes its time as well.</summary>
    internal const double Trouble = 0.2;

    private const int MostSlips = 4, MostAtDesk = 2, MostDevices = 1000;

    private static readonly TimeSpan _glance = TimeSpan.FromMilliseconds(50);

    private readonly SemaphoreSlim _desk = new(MostAtDesk);
    private readonly Dictionary<string, (double Number, long At)> _slips = [];
    private readonly Dictionary<Seeker, double> _byDevice = [];
    private readonly SortedSet<(double OfDevice, double Slips, long Turn)> _waiting = [];
    private long _last, _next, _day;
    private int _accounts;

    internal Lobby Strangers { get; } = new(limits.Strangers);

    /// <summary>Those who have said who they are, and are yet to prove it.</summary>
    internal Lobby Callers { get; } = new(limits.Strangers);

    /// <summary>Whether others here may have to wait for somebody who takes up more than his share.</summary>
    internal bool IsBesieged
    {
        get
        {
            lock (_slips)
                return _waiting.Count > 0 || Strangers.IsCrowded || Callers.IsCrowded;
        }
    }

    /// <summary>A wrong password or code, or a part of one.</summary>
    internal void Slip(Seeker who, double part = 1)
    {
        lock (_slips)
        {
            if (who.Name is not { } name)
                return;
            _slips[name] = (Math.Min(MostSlips * limits.FreeSlips, Slips(name) + part), Environment.TickCount64);
            // Whoever takes another one each time is known by none of them.
            if (_byDevice.Count >= MostDevices)
                _byDevice.Clear();
            _byDevice[who] = _byDevice.GetValueOrDefault(who) + part;
        }
    }

    /// <summary>However many ask there at once, for accounts say, no more than a few of them keep the server busy.</summary>
    internal async Task<T> AtDesk<T>(Func<T> work, CancellationToken end)
    {
        await _desk.WaitAsync(end).ConfigureAwait(false);
        try
        {
            return work();
        }
        finally
        {
            _desk.Release();
        }
    }

    /// <summary>Until it is his turn to try a password. None where there is nothing to guess.</summary>
    internal async Task Turn(Seeker who, CancellationToken end)
    {
        (double, double, long) own;
        lock (_slips)
        {
            if (who.Name is not { } name || Slips(name) is var slips && slips < limits.FreeSlips)
                return;
            _waiting.Add(own = (_byDevice.GetValueOrDefault(who), slips, --_last));
        }

        try
        {
            while (!IsNext(own))
                await Task.Delay(_glance, end).ConfigureAwait(false);
        }
        finally
        {
            lock (_slips)
                _waiting.Remove(own);
        }
    }

    /// <summary>Counts a new account, if there may be one more today.</summary>
    internal bool MayRegister(long now)
    {
        lock (_slips)
        {
            if (now / Days.SecondsOfDay is var day && day != _day)
                (_day, _accounts) = (day, 0);
            return _accounts < limits.AccountsPerDay && ++_accounts > 0;
        }
    }

    /// <summary>Whether forgetting him would make no difference.</summary>
    internal bool IsForgotten(long now)
    {
        lock (_slips)
        {
            foreach (var whose in _slips.Keys.Where(whose => Slips(whose) == 0).ToList())
                _slips.Remove(whose);
            return _waiting.Count + _slips.Count == 0 && (_accounts == 0 || now / Days.SecondsOfDay != _day);
        }
    }

    private bool IsNext((double, double, long) own)
    {
        lock (_slips)
        {
            if (_waiting.Min != own || Environment.TickCount64 < _next)
                return false;
            _next = Environment.TickCount64 + (long)(1000 * limits.SecondsPerGuess);
            return _waiting.Remove(own);
        }
    }

    private double Slips(string whose) => _slips.TryGetValue(whose, out var last)
        ? Math.Max(0, last.Number - (Environment.TickCount64 - last.At) / 1000.0 / limits.SecondsPerSlip) : 0;
}

/// <summary>By their addresses.</summary>
internal sealed class Guests(World world)
{
    private const int Many = 10_000;

    private int _most = Many;

    private readonly ConcurrentDictionary<IPAddress, Guest> _all = [];

    /// <summary>The player whose machine this is, while another user of it keeps everybody waiting there.</summary>
    private readonly Guest _own = new(world.Limits);

    public Guest Of(Socket socket)
    {
        if (_all.Count > _most)
        {
            foreach (var (forgotten, _) in _all.Where(guest => guest.Value.IsForgotten(world.Now())))
                _all.TryRemove(forgotten, out _);
            // Not each time where all have to stay.
            _most = Math.Max(Many, 2 * _all.Count);
        }

        var address = ((IPEndPoint)socket.RemoteEndPoint!).Address;
        var guest = _all.GetOrAdd(address, _ => new(world.Limits));
        return guest.IsBesieged && IPAddress.IsLoopback(address) && Ports.IsOurs(socket) == true ? _own : guest;
    }
}
