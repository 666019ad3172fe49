using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Server;

/// <summary>All who ask from one address. Nobody there is shut out for what another one does. But after many wrong passwords
/// they are looked at one after the other, the latest first: guessing takes long, and who knows his own is in soon.</summary>
public sealed class Guest(Limits limits)
{
    /// <summary>Counts for a part of a slip: a right password takes its time as well.</summary>
    internal const double Trouble = 0.2;

    private static readonly TimeSpan _glance = TimeSpan.FromMilliseconds(50);

    private readonly SortedSet<long> _waiting = [];
    private long _last, _next, _sliptAt, _day;
    private double _slips;
    private int _accounts;

    internal Lobby Strangers { get; } = new(limits.Strangers);

    /// <summary>A wrong password or code, or a part of one.</summary>
    internal void Slip(double part = 1)
    {
        lock (_waiting)
            _slips = Math.Min(2 * limits.FreeSlips, Slips() + part);
    }

    /// <summary>Until it is his turn to try a password.</summary>
    internal async Task Turn(CancellationToken end)
    {
        long own;
        lock (_waiting)
        {
            if (Slips() < limits.FreeSlips)
                return;
            _waiting.Add(own = ++_last);
        }

        try
        {
            while (!IsNext(own))
                await Task.Delay(_glance, end).ConfigureAwait(false);
        }
        finally
        {
            lock (_waiting)
                _waiting.Remove(own);
        }
    }

    /// <summary>Counts a new account, if there may be one more today.</summary>
    internal bool MayRegister(long now)
    {
        lock (_waiting)
        {
            if (now / Days.SecondsOfDay is var day && day != _day)
                (_day, _accounts) = (day, 0);
            return _accounts < limits.AccountsPerDay && ++_accounts > 0;
        }
    }

    /// <summary>Whether forgetting him would make no difference.</summary>
    internal bool IsForgotten(long now)
    {
        lock (_waiting)
            return _waiting.Count == 0 && Slips() == 0 && (_accounts == 0 || now / Days.SecondsOfDay != _day);
    }

    private bool IsNext(long own)
    {
        lock (_waiting)
        {
            if (_waiting.Max != own || Environment.TickCount64 < _next)
                return false;
            _next = Environment.TickCount64 + (long)(1000 * limits.SecondsPerGuess);
            return _waiting.Remove(own);
        }
    }

    private double Slips()
    {
        var since = _sliptAt;
        _sliptAt = Environment.TickCount64;
        return _slips = Math.Max(0, _slips - (_sliptAt - since) / 1000.0 / limits.SecondsPerSlip);
    }
}

/// <summary>By their addresses.</summary>
internal sealed class Guests(World world)
{
    private const int Many = 10_000;

    private readonly ConcurrentDictionary<IPAddress, Guest> _all = [];

    public Guest Of(Socket socket)
    {
        if (_all.Count > Many)
        {
            foreach (var (address, _) in _all.Where(guest => guest.Value.IsForgotten(world.Now())))
                _all.TryRemove(address, out _);
        }

        return _all.GetOrAdd(((IPEndPoint)socket.RemoteEndPoint!).Address, _ => new(world.Limits));
    }
}
