using System.Globalization;

namespace Client;

/// <summary>A bundle that the update server offers.</summary>
public sealed record UpdateFile(string Name, string Digest, long Size)
{
    /// <summary>Figures of characters are fetched when they are first seen.</summary>
    public bool IsOnDemand =>
        Name.StartsWith("char", StringComparison.Ordinal) && Name.EndsWith(".assetbundle", StringComparison.Ordinal)
            && !Name.Contains("chardata");

    public string Path => Common.GetAssetBundleUpdatePath(Name);
    public bool IsCurrent => File.Exists(Path) && Matches(Path);

    public bool Matches(string path)
    {
        try
        {
            return Digest.Length == 32 && Common.GetMD5HashFromFile(path) == Digest;
        }
        catch (IOException e)
        {
            Log.Error(e.Message);
            return false;
        }
    }
}

/// <summary>The server's list: a version, then name, digest and size of each bundle, one a line.</summary>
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

    public UpdateFile? this[int line]
    {
        get
        {
            if (Lines[line].Split(',') is not [var name, var digest, var size, ..])
                return null;
            if (SafePath.Under(Common.GetAssetBundleUpdatePath(""), name) == null)
            {
                Log.Error("update refused, leads out of the folder: " + name);
                Refused.Add(name);
                return null;
            }

            return new(name, digest.Trim(),
                long.TryParse(size, NumberStyles.Integer, CultureInfo.InvariantCulture, out var bytes) ? bytes : 0);
        }
    }
}
