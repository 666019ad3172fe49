using System.Collections.Concurrent;
using System.Globalization;

namespace Client;

/// <summary>Decides which copy of a bundle counts: of the shipped one and one that came as an update, the newer.</summary>
public static class BundleCopies
{
    /// <summary>Stands beside the bundles of a package and says when it was made, since the times of unpacked files are off by
    /// their zone.</summary>
    private const string Packed = "packed.txt";

    /// <summary>Lists the bundles of a package, each with its length before its name.</summary>
    private const string PackedFiles = "packed-files.txt";

    /// <summary>A bundle of the package that is missing or isn't as long as it was, as when the unpacking broke off.</summary>
    public static string? Damaged()
    {
        var list = Common.GetAssetBundlePath(PackedFiles);
        if (!File.Exists(list))
            return null;
        var lengths = new DirectoryInfo(Path.GetDirectoryName(list)!).EnumerateFiles().ToDictionary(file => file.Name, file => file.Length);
        return File.ReadLines(list).Select(line => line.Split(' ', 2))
            .FirstOrDefault(packed => packed is [var length, var name]
                && lengths.GetValueOrDefault(name).ToString(CultureInfo.InvariantCulture) != length)?[1];
    }

    /// <summary>What has been looked at, as it was then.</summary>
    private static readonly ConcurrentDictionary<(string Path, DateTime Written), bool> _isWhole = [];

    /// <summary>The one to open, where an update would lie at the given path.</summary>
    public static string Newer(string name, string update) =>
        File.Exists(update) && !IsShippedAfter(name, File.GetLastWriteTimeUtc(update)) && !IsSpoilt(name, update)
            ? update : Common.GetAssetBundlePath(name);

    /// <summary>An update that can't be read gives way to what the game has brought.</summary>
    public static bool IsSpoilt(string name, string update) =>
        File.Exists(update) && Bundle.Exists(Common.GetAssetBundlePath(name))
            && !_isWhole.GetOrAdd((update, File.GetLastWriteTimeUtc(update)), file => Bundle.IsWhole(file.Path) || Regret(file.Path));

    /// <summary>So does one with a fault that only shows once it is read, as in a layout.</summary>
    public static bool GivesWay(string file, Bundle? read)
    {
        var name = Path.GetFileName(file);
        if (read?.HasFaults != true || file != Common.GetAssetBundleUpdatePath(name) || !Bundle.Exists(Common.GetAssetBundlePath(name)))
            return false;
        _isWhole[(file, File.GetLastWriteTimeUtc(file))] = Regret(file);
        return true;
    }

    private static bool Regret(string update)
    {
        Log.Error($"{update}: damaged bundle: the one that came with the game is shown instead");
        return false;
    }

    /// <summary>Whether the game has brought the bundle after that time. One that is being made right now is the newest.</summary>
    public static bool IsShippedAfter(string name, DateTime time)
    {
        var shipped = Common.GetAssetBundlePath(name);
        return Bundle.Exists(shipped) && (!File.Exists(shipped) || (PackedAt() ?? File.GetLastWriteTimeUtc(shipped)) > time);
    }

    /// <summary>Downloads that the server has taken back.</summary>
    public static List<string> Withdrawn(UpdateList offered)
    {
        var folder = Common.GetAssetBundleUpdatePath("");
        var names = offered.Names;
        return Directory.Exists(folder) ? [.. Directory.EnumerateFiles(folder, "*.assetbundle")
            .Where(file => Path.GetFileName(file) is var name && !names.Contains(name) && !UpdateFile.IsFetchedWhenSeen(name))] : [];
    }

    /// <summary>Downloads whose game has ended meanwhile. That of another game is written to all the time.</summary>
    public static List<string> BrokenOff()
    {
        var folder = Common.GetAssetBundleUpdatePath("");
        return Directory.Exists(folder) ? [.. Directory.EnumerateFiles(folder, "*.new")
            .Where(file => File.GetLastWriteTimeUtc(file) < DateTime.UtcNow.AddHours(-1))] : [];
    }

    private static DateTime? PackedAt()
    {
        var file = Common.GetAssetBundlePath(Packed);
        return File.Exists(file) ? Time(File.ReadAllText(file)) : null;
    }

    /// <summary>Milliseconds since 1970, as lists and packages write them.</summary>
    public static DateTime? Time(string text) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var passed)
            && passed >= 0 && passed < DateTimeOffset.MaxValue.ToUnixTimeMilliseconds()
            ? DateTimeOffset.FromUnixTimeMilliseconds(passed).UtcDateTime : null;
}
