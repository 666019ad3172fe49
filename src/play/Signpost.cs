using System.Globalization;
using System.Text;
using Engine;

namespace Play;

/// <summary>
/// Tells the games of one user which of them runs his server, and on which ports. The ports by themselves wouldn't: another program may
/// hold them, or the game of another user.
/// </summary>
internal sealed class Signpost(string world) : IDisposable
{
    private readonly string _folder = Path.GetDirectoryName(world)!;
    private FileStream? _claim;

    private string Ports => Path.Combine(_folder, "ports");

    /// <summary>Whether this game is to run the server. No other one is from then on, until this has ended in whatever way.</summary>
    public bool Claim()
    {
        try
        {
            Directory.CreateDirectory(_folder);
            _claim ??= new(Path.Combine(_folder, "host"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Where the folder takes no files, nothing of a world is kept, and each game has its own.
            return !Private.IsTaken(e);
        }

        Show(null);
        return true;
    }

    public void Dispose()
    {
        _claim?.Dispose();
        _claim = null;
    }

    /// <summary>On which ports the server is; on none while it isn't to be found yet, or no more.</summary>
    public void Show((int Net, int Game, int Account)? at)
    {
        try
        {
            // In its place, since others may be reading it.
            using var file = new FileStream(Ports, FileMode.Create, FileAccess.Write, FileShare.ReadWrite);
            file.Write(at is var (net, game, account) ? Encoding.ASCII.GetBytes($"{net} {game} {account}\n") : []);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Info($"Other windows can't find the server of this one: {e.Message}");
        }
    }

    /// <summary>None as long as nobody shows any.</summary>
    public (int Net, int Game, int Account)? Read()
    {
        try
        {
            using var file = new StreamReader(new FileStream(Ports, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
            if (file.ReadToEnd() is [.. var line, '\n'] && line.Split(' ') is [var net, var game, var account])
                return (Number(net), Number(game), Number(account));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException)
        {
            // The one that runs the server is only starting.
        }

        return null;

        static int Number(string text) => int.Parse(text, NumberStyles.None, CultureInfo.InvariantCulture);
    }

    /// <summary>Earlier versions claim nothing, but have the world open. Two servers would each undo what the other keeps.</summary>
    public bool IsHeldByOlder()
    {
        try
        {
            if (!OperatingSystem.IsWindows())
            {
                // as the system spells it, without links on the way
                var own = new FileInfo($"/proc/self/fd/{_claim?.SafeFileHandle.DangerousGetHandle()}").LinkTarget;
                var file = Path.Combine(Path.GetDirectoryName(own) ?? _folder, Path.GetFileName(world));
                return own != null && Directory.EnumerateDirectories("/proc").Any(process => HasOpen(process, file));
            }

            using var all = new FileStream(world, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
            return false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return Private.IsTaken(e);
        }
    }

    private static bool HasOpen(string process, string wanted)
    {
        try
        {
            return Directory.EnumerateFiles(Path.Combine(process, "fd")).Any(file => new FileInfo(file).LinkTarget == wanted);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;                                                  // it is another user's, or has just ended
        }
    }
}
