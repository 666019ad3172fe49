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

    /// <summary>Whether another game has run the server. Then a fault of the disk doesn't make this one begin a second.</summary>
    private bool _isTaken;

    /// <summary>Whether it is known whose lock there is. It takes its time, and from then on nobody else can come to it.</summary>
    private bool _isLookedAt;

    private string Ports => Path.Combine(_folder, "ports");

    /// <summary>Whether this game is to run the server. No other one is from then on, until this has ended in whatever way.</summary>
    public bool Claim()
    {
        try
        {
            Directory.CreateDirectory(_folder);
            _claim ??= Open();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Where the folder takes no files, nothing of a world is kept, and each game has its own.
            _isTaken |= Private.IsTaken(e);
            return !_isTaken;
        }

        Show(null);
        return true;
    }

    private FileStream Open()
    {
        var file = Path.Combine(_folder, "host");
        try
        {
            return Private.Open(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e) when (Private.IsTaken(e) && !_isLookedAt && Neighbours.Hold(file))
        {
            // Another user has locked it while he could still read here. A new one isn't his.
            File.Delete(file);
            return Private.Open(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        finally
        {
            _isLookedAt = true;
        }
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
            using var file = Private.Open(Ports, FileMode.Create, FileAccess.Write, FileShare.ReadWrite);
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
                var own = _claim == null ? null : Neighbours.PathOf(_claim);
                var file = Path.Combine(Path.GetDirectoryName(own) ?? _folder, Path.GetFileName(world));
                return own != null && Directory.EnumerateDirectories("/proc").Any(process => Neighbours.HasOpen(process, file));
            }

            using var all = new FileStream(world, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
            return false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return Private.IsTaken(e);
        }
    }
}
