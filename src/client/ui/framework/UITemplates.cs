namespace Client;

/// <summary>
/// Finds the template of a window: a layout file from a developer's folder, read again when it has changed,
/// else the bundle. Only makers, who have such a folder, see a draft made from the window's controller where there is neither.
/// </summary>
public class UITemplates : SingletonTemplate<UITemplates>
{
    /// <summary>Each with the files that it was made from, as they were then.</summary>
    private readonly Dictionary<string, (List<(string Path, DateTime Changed)> Files, Node Template)> _read = [];

    /// <summary>None in a finished game.</summary>
    public static string? Folder { get; set; } = Environment.GetEnvironmentVariable("QUORVANE_LAYOUTS");

    public static Node? Load(ScreenBase screen) =>
        Instance.FromFolder(screen.prefabName) ?? AssetsBundleManager.Instance.LoadUIPrefab(EAssetsType.NewUI, screen.prefabName)
            ?? Instance.Draft(screen);

    /// <summary>The window can't open at once: its layout is being read already, or that or its pictures are still being made.</summary>
    public static bool IsComing(ScreenBase screen) => Instance.FromFolder(screen.prefabName) == null
        && (AssetsBundleManager.Instance.IsPrefabComing(EAssetsType.NewUI, screen.prefabName)
            || Pictures(AssetsBundleManager.Instance.LoadUIPrefab(EAssetsType.NewUI, screen.prefabName)).Exists(IsComing));

    public static IEnumerator LoadLater(ScreenBase screen, Action<Node?> loaded)
    {
        var template = Instance.FromFolder(screen.prefabName);
        if (template == null)
            yield return AssetsBundleManager.Instance.LoadUIPrefabAsyc(EAssetsType.NewUI, screen.prefabName,
                found => template = found);
        template ??= Instance.Draft(screen);
        var pictures = Pictures(template);
        screen.IsBeingDrawn = Device.BundleMaker != null && pictures.Exists(IsComing);
        foreach (var atlas in pictures)
        {
            if (atlas.Bundle != UITool.LotteryAtlas)
                yield return UIAtlasManager.Instance.LoadUISpriteLater(UIAtlasManager.GetABName(atlas.Bundle), atlas.Name);
            while (IsComing(atlas))
                yield return null;
        }

        screen.IsBeingDrawn = false;
        loaded(template);
    }

    /// <summary>The controller class that a window is written for.</summary>
    public static Type? ControllerOf(Type screen)
    {
        for (var type = screen; type != null; type = type.BaseType)
        {
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Screen<,>))
                return type.GetGenericArguments()[0];
        }

        return null;
    }

    /// <summary>One picture of each atlas that a template shows.</summary>
    private static List<SpriteRow> Pictures(Node? template) =>
        template?.Get<SpriteRows>()?.Rows.Where(row => row.Parent == null).DistinctBy(row => row.Bundle).ToList() ?? [];

    private static bool IsComing(SpriteRow row) => UITool.FromAtlas(row.Bundle, row.Name) is { IsComing: true };

    private Node? FromFolder(string name)
    {
        if (Folder == null || !File.Exists(PathOf(name)))
            return null;
        if (!_read.TryGetValue(name, out var known) || known.Files.Exists(file => File.GetLastWriteTimeUtc(file.Path) != file.Changed))
            _read[name] = known = Read(name);
        return known.Template;
    }

    private Node? Draft(ScreenBase screen)
    {
        if (Folder == null || ControllerOf(screen.GetType()) is not { } controller)
            return null;
        if (!_read.TryGetValue(screen.prefabName, out var known))
            _read[screen.prefabName] = known = Read(screen.prefabName, Layouts.Draft(controller, []));
        return known.Template;
    }

    private static (List<(string Path, DateTime Changed)> Files, Node Template) Read(string name, string? draft = null)
    {
        var files = new List<(string Path, DateTime Changed)>();
        return (files, Layouts.Read(name, draft ?? TextOf(name), TextOf));

        string TextOf(string file)
        {
            files.Add((PathOf(file), File.GetLastWriteTimeUtc(PathOf(file))));
            return File.ReadAllText(PathOf(file));
        }
    }

    /// <summary>The file of a layout, or of key frames, which are named with their ending.</summary>
    public static string PathOf(string name) => Path.Combine(Folder ?? "", Path.HasExtension(name) ? name : name + ".ui");
}
