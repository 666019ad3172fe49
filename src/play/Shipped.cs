using Engine;

namespace Play;

/// <summary>The bundles that lie beside the program. Where the sources are, they are made from them; a package brings them all.</summary>
internal static class Shipped
{
    public static string Folder => Path.Combine(Device.ProgramFolder, "AssetBundles");

    /// <summary>What updates have replaced. A version that still runs somewhere waits for the next start.</summary>
    public static void RemoveOlder()
    {
        const string old = ".old";
        var own = new DirectoryInfo(Path.TrimEndingDirectorySeparator(Device.ProgramFolder));
        if (Sources.Own.Folder != null || own.Parent?.Parent is not { } game || !Version.TryParse(own.Name, out var version))
            return;
        try
        {
            foreach (var file in game.EnumerateFiles("*" + old))
                file.Delete();
            foreach (var other in own.Parent.EnumerateDirectories())
            {
                if (!Version.TryParse(other.Name.Replace(old, ""), out var older) || older >= version)
                    continue;
                if (!other.Name.EndsWith(old, StringComparison.Ordinal))
                    other.MoveTo(other.FullName + old);                    // as a whole or not at all
                other.Delete(recursive: true);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Info($"An older version stays for now: {e.Message}");
        }
    }

    /// <summary>Whose windows differ from those of the plain game.</summary>
    public static string[] Editions()
    {
        var (folder, kind) = Sources.Own.Folder is { } sources ? (Path.Combine(sources, "content", "layouts"), ".ui") : (Folder, ".assetbundle");
        if (!Directory.Exists(folder))
            return [];                                                     // the game says what it lacks once it has a window
        // Pictures have endings of their own, and lie among the windows in a package.
        var windows = Directory.EnumerateFiles(folder, "*" + kind).Select(file => Path.GetFileNameWithoutExtension(file))
            .Where(name => kind == ".ui" || name.StartsWith("ui", StringComparison.Ordinal) && !name.StartsWith("uispr", StringComparison.Ordinal))
            .ToHashSet();
        return [.. windows.Where(name => name.Contains('_') && windows.Contains(name[..name.LastIndexOf('_')]))
            .Select(name => name.Split('_')[^1]).Distinct().Order()];
    }
}
