using Content;
using Engine;

namespace Play;

/// <summary>The bundles that lie beside the program. Where the sources are, they are made from them; a package brings them all.</summary>
internal static class Shipped
{
    public static string Folder => Path.Combine(Device.ProgramFolder, "AssetBundles");

    public static void Make(ContentSet set = ContentSet.All)
    {
        if (Source.IsHere)
            ContentBuild.Run(Source.Content, Folder, Console.WriteLine, set);
    }

    /// <summary>Whose windows differ from those of the plain game.</summary>
    public static string[] Editions()
    {
        var (folder, kind) = Source.IsHere ? (Path.Combine(Source.Content, "layouts"), ".ui") : (Folder, ".assetbundle");
        var windows = Directory.EnumerateFiles(folder, "*" + kind).Select(file => Path.GetFileNameWithoutExtension(file)).ToHashSet();
        return [.. windows.Where(name => name.Contains('_') && windows.Contains(name[..name.LastIndexOf('_')]))
            .Select(name => name.Split('_')[^1]).Distinct().Order()];
    }
}
