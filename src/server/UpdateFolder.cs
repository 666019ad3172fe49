using System.Security.Cryptography;

namespace Server;

/// <summary>The folder that clients take updates from: whatever bundle lies in it is offered.</summary>
public static class UpdateFolder
{
    private const string Bundles = "AssetBundle/Android", Versions = "Version/Android";

    public static string PathOf(string folder, string bundle) => Path.Combine(folder, Bundles, bundle);

    /// <summary>Writes the list of the bundles, with a number that grows at every change, and the version of the program.</summary>
    public static void List(string folder, string version)
    {
        var bundles = Directory.CreateDirectory(Path.Combine(folder, Bundles)).FullName;
        var list = Path.Combine(bundles, "MD5");
        var files = new DirectoryInfo(bundles).EnumerateFiles("*.assetbundle").OrderBy(f => f.Name, StringComparer.Ordinal)
            .Select(f => $"{f.Name},{Digest(f)},{f.Length},{new DateTimeOffset(f.LastWriteTimeUtc).ToUnixTimeMilliseconds()}").ToList();

        var old = File.Exists(list) ? File.ReadAllLines(list) : [];
        if (old.Length == 0 || !files.SequenceEqual(old.Skip(1)))
            Write(list, string.Join('\n', files.Prepend($"{(long.TryParse(old.FirstOrDefault(), out var number) ? number : 0) + 1}")));
        Write(Path.Combine(Directory.CreateDirectory(Path.Combine(folder, Versions)).FullName, "app.ver"), version);
    }

    /// <summary>A full disk leaves the old file as it is, and so does another server that writes it at the same time.</summary>
    private static void Write(string path, string text)
    {
        var coming = $"{path}.{Environment.ProcessId}.new";
        File.WriteAllText(coming, text);
        File.Move(coming, path, overwrite: true);
    }

    private static string Digest(FileInfo file)
    {
        using var content = file.OpenRead();
        return Convert.ToHexStringLower(MD5.HashData(content));
    }
}
