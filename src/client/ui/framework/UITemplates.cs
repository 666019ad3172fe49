namespace Client;

/// <summary>
/// Finds the template of a window: a layout file from a developer's folder, read again when it has changed,
/// else the bundle, and only where there is neither a draft made from the window's controller.
/// </summary>
public class UITemplates : SingletonTemplate<UITemplates>
{
    private readonly Dictionary<string, (DateTime Changed, Node Template)> _read = [];

    /// <summary>None in a finished game.</summary>
    public static string? Folder { get; set; } = Environment.GetEnvironmentVariable("QUORVANE_LAYOUTS");

    public static Node? Load(ScreenBase screen) =>
        Instance.FromFolder(screen.prefabName) ?? AssetsBundleManager.Instance.LoadUIPrefab(EAssetsType.NewUI, screen.prefabName)
            ?? Instance.Draft(screen);

    public static IEnumerator LoadLater(ScreenBase screen, Action<Node?> loaded)
    {
        var template = Instance.FromFolder(screen.prefabName);
        if (template == null)
            yield return AssetsBundleManager.Instance.LoadUIPrefabAsyc(EAssetsType.NewUI, screen.prefabName,
                found => template = found);
        template ??= Instance.Draft(screen);
        var rows = template?.Get<SpriteRows>()?.Rows.Where(r => r.Parent == null && r.Bundle != UITool.LotteryAtlas);
        foreach (var atlas in rows?.DistinctBy(r => r.Bundle).ToList() ?? [])
            yield return UIAtlasManager.Instance.LoadUISpriteLater(UIAtlasManager.GetABName(atlas.Bundle), atlas.Name);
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

    private Node? FromFolder(string name)
    {
        if (Folder == null || !File.Exists(PathOf(name)))
            return null;
        var changed = Directory.EnumerateFiles(Folder).Max(File.GetLastWriteTimeUtc);
        if (!_read.TryGetValue(name, out var known) || known.Changed < changed)
            _read[name] = known = (changed, Layouts.Read(name, File.ReadAllText(PathOf(name)), other => File.ReadAllText(PathOf(other))));
        return known.Template;
    }

    private Node? Draft(ScreenBase screen)
    {
        if (ControllerOf(screen.GetType()) is not { } controller)
            return null;
        if (!_read.TryGetValue(screen.prefabName, out var known))
            _read[screen.prefabName] = known = (default, Layouts.Read(screen.prefabName, Layouts.Draft(controller, []), TextOf));
        return known.Template;
    }

    /// <summary>The layout of a shared cell.</summary>
    private static string TextOf(string name)
    {
        if (Folder != null)
            return File.ReadAllText(PathOf(name));
        var bundle = Common.OpenBundle("ui" + name.ToLowerInvariant());
        var text = bundle?.Load<TextAsset>(name)?.Text;
        bundle?.Close(dropLoaded: true);
        return text ?? throw new FileNotFoundException($"no layout of the cell {name}");
    }

    /// <summary>The file of a layout, or of key frames, which are named with their ending.</summary>
    public static string PathOf(string name) => Path.Combine(Folder ?? "", Path.HasExtension(name) ? name : name + ".ui");
}
