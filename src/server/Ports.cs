using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace Server;

/// <summary>Whose a port, a connection or a process on this machine is. Other users have programs here as well. Only Linux tells.</summary>
public static class Ports
{
    private const string Listens = "0A";

    private static readonly Lazy<string?> _self = new(() => UserOf("/proc/self"));

    private static string? UserOf(string process) => Lines($"{process}/status")
        .FirstOrDefault(line => line.StartsWith("Uid:", StringComparison.Ordinal))?.Split('\t')[1];

    /// <summary>By its folder among those of all processes.</summary>
    public static bool IsOurs(string process) => UserOf(process) is { } user && user == _self.Value;

    /// <summary>Whether a program of this user listens there; none if nobody can tell.</summary>
    public static bool? IsOurs(int port) =>
        AreOurs((local, _, state) => state == Listens && local.EndsWith(Hex(port), StringComparison.Ordinal));

    /// <summary>Whether a program of this user is at the other end.</summary>
    public static bool? IsOurs(Socket socket)
    {
        var (there, here) = (Hex(((IPEndPoint)socket.RemoteEndPoint!).Port), Hex(((IPEndPoint)socket.LocalEndPoint!).Port));
        return AreOurs((local, remote, state) => state != Listens && local.EndsWith(there, StringComparison.Ordinal)
            && remote.EndsWith(here, StringComparison.Ordinal));
    }

    private static string Hex(int port) => string.Create(CultureInfo.InvariantCulture, $":{port:X4}");

    private static bool? AreOurs(Func<string, string, string, bool> isMeant)
    {
        const int local = 1, remote = 2, state = 3, user = 7;
        // Some systems hide it, and show no more than the heads of the columns.
        if (_self.Value == null || Lines("/proc/net/tcp") is not { Length: > 1 } all)
            return null;
        var owners = all.Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            .Where(line => line.Length > user && isMeant(line[local], line[remote], line[state])).Select(line => line[user]).ToList();
        return owners.Count > 0 && owners.TrueForAll(owner => owner == _self.Value);
    }

    private static string[] Lines(string file)
    {
        try
        {
            return OperatingSystem.IsLinux() ? File.ReadAllLines(file) : [];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }
}
