/*
 * Tells what kind of connection the machine has and how long a host takes to answer. Reach is
 * worked out from the network interfaces and kept until the system reports a changed address. A
 * Ping runs beside its caller and posts its result to Runtime.Current.Arrivals, where the
 * milliseconds and Done are set together.
 */
using System.Diagnostics;
using System.Net.NetworkInformation;

namespace Engine;

public enum Reach { None, Carrier, Local }

public static class Network
{
    /// <summary>
    /// False where changes can't be watched; Reach then ignores the kept answer.
    /// </summary>
    private static readonly bool _watched = Watch();
    /// <summary>
    /// None means that the next question looks at the interfaces again.
    /// </summary>
    private static Reach? _known;

    /// <summary>A machine that has nothing but its own loopback counts as local: a server may run on it.</summary>
    public static Reach Reach
    {
        get
        {
            if (_known is { } reach && _watched)
                return reach;
            // Interfaces whose state is unknown count as up, because only Down is left out.
            var up = NetworkInterface.GetAllNetworkInterfaces().Where(i => i.OperationalStatus != OperationalStatus.Down).ToList();
            // Mobile with loopback gives Carrier; an Ethernet interface beside them makes it
            // Local. Loopback alone passes All but not Any, so it is Local too.
            reach = up.Count == 0 ? Reach.None
                : up.All(i => Mobile(i) || i.NetworkInterfaceType == NetworkInterfaceType.Loopback) && up.Any(Mobile) ? Reach.Carrier
                : Reach.Local;
            _known = reach;
            return reach;
        }
    }

    private static bool Mobile(NetworkInterface i) => i.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2;

    private static bool Watch()
    {
        try
        {
            NetworkChange.NetworkAddressChanged += (_, _) => _known = null;
            return true;
        }
        catch (NetworkInformationException)
        {
            // closed sandboxes: asked anew each time
            return false;
        }
    }
}

/// <summary>Done with the answer; without one after <see cref="_patience"/>, with -1 milliseconds.</summary>
public sealed class Ping : Pending
{
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(3);

    private Ping() { }

    public int Milliseconds { get; private set; } = -1;

    public static Ping Start(string host)
    {
        var ping = new Ping();
        // The queue is fetched here, at the start, so the answer goes to the runtime that was
        // current then.
        _ = ping.Ask(host, Runtime.Current.Arrivals.Enqueue);
        return ping;
    }

    private async Task Ask(string host, Action<Action> post)
    {
        var watch = Stopwatch.StartNew();
        var answer = -1;
        try
        {
            using var ping = new System.Net.NetworkInformation.Ping();
            var reply = await ping.SendPingAsync(host, _patience).ConfigureAwait(false);
            if (reply.Status == IPStatus.Success)
                answer = (int)reply.RoundtripTime;
        }
        catch (Exception e) when (e is PingException or ArgumentException or InvalidOperationException or PlatformNotSupportedException)
        {
            Log.Warning($"no ping: {e.GetBaseException().Message}");
        }
        // A failure is held back until the patience is used up: a host refused after 0.2 seconds
        // is reported after about 3.
        if (answer < 0 && _patience > watch.Elapsed)
            await Task.Delay(_patience - watch.Elapsed).ConfigureAwait(false);
        // Assigned from left to right, so Milliseconds already holds the answer when Done is set.
        post(() => (Milliseconds, Done) = (answer, true));
    }
}
