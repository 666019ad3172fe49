using System.Globalization;

namespace Client;

/// <summary>A bundle that the update server offers. Not every server tells when it was made.</summary>
public sealed record UpdateFile(string Name, string Digest, long Size, DateTime? Made)
{
    internal const long Largest = 1L << 32;

    /// <summary>No more is taken of it than the list has announced, or of any file at all.</summary>
    public long Most => Size > 0 ? Size : Largest;

    public string Path => Common.GetAssetBundleUpdatePath(Name);

    /// <summary>Whether the game has brought a newer one.</summary>
    public bool IsOutdated => Made is { } made && BundleCopies.IsShippedAfter(Name, made);

    /// <summary>Fetching a spoilt one again would bring the same.</summary>
    public bool IsInUse => Matches(Common.GetAssetBundleRealPath(Name)) || BundleCopies.IsSpoilt(Name, Path) && Matches(Path);

    /// <summary>Figures that the game hasn't brought are fetched when they are first seen.</summary>
    public static bool IsFetchedWhenSeen(string name) =>
        name.StartsWith("char", StringComparison.Ordinal) && name.EndsWith(".assetbundle", StringComparison.Ordinal)
            && !name.Contains("chardata") && !Bundle.Exists(Common.GetAssetBundlePath(name));

    public bool Matches(string path)
    {
        try
        {
            return Digest.Length == 32 && File.Exists(path) && Common.GetMD5HashFromFile(path) == Digest;
        }
        catch (IOException e)
        {
            Log.Error(e.Message);
            return false;
        }
    }
}

/// <summary>The server's list: a version, then name, digest, size and time of each bundle, one a line.</summary>
public sealed class UpdateList
{
    public readonly long Version;
    public readonly List<string> Lines;

    /// <summary>Names that would have been written outside the download folder.</summary>
    public readonly List<string> Refused = [];

    public UpdateList(string text)
    {
        Lines = [.. text.Split('\n').Select(line => line.TrimEnd('\r'))];
        Version = Common.tonum64(Lines[0]);
    }

    public HashSet<string> Names => [.. Lines.Skip(1).Select(line => line.Split(',')[0])];

    public UpdateFile? this[int line]
    {
        get
        {
            if (Lines[line].Split(',') is not [var name, var digest, var size, .. var others])
                return null;
            if (SafePath.Under(Common.GetAssetBundleUpdatePath(""), name) == null)
            {
                Log.Error("update refused, leads out of the folder: " + name);
                Refused.Add(name);
                return null;
            }

            var isSize = long.TryParse(size, CultureInfo.InvariantCulture, out var bytes) && bytes is > 0 and < UpdateFile.Largest;
            return new(name, digest.Trim(), isSize ? bytes : 0, BundleCopies.Time(others.FirstOrDefault("")));
        }
    }
}
