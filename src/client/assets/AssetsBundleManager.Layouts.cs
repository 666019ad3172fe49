namespace Client;

// Templates of screens. Each is read once; its bundle is not kept open.
public partial class AssetsBundleManager
{
    private readonly Dictionary<string, Node> uiAssetsGoList = [];

    public Node? LoadUIPrefab(EAssetsType type, string name)
    {
        var key = Prefix(type) + name;
        if (uiAssetsGoList.TryGetValue(key, out var known))
            return known;

        var bundle = Common.OpenBundle(key.ToLowerInvariant());
        var template = bundle?.Load<Node>(name) ?? Draft(name);
        bundle?.Close(dropLoaded: false);
        if (template != null)
            uiAssetsGoList[key] = template;
        return template;
    }

    public IEnumerator LoadUIPrefabAsyc(EAssetsType type, string name, Action<Node?>? loaded)
    {
        var key = Prefix(type) + name;
        if (uiAssetsGoList.TryGetValue(key, out var known))
        {
            loaded?.Invoke(known);
            yield break;
        }

        var opening = Bundle.OpenLater(Common.GetAssetBundleRealPath(key.ToLowerInvariant() + ".assetbundle"), AssetBundleMgr.offsetValue);
        yield return opening;
        var loading = opening.Bundle?.LoadLater<Node>(name);
        yield return loading;
        if ((loading?.Asset ?? Draft(name)) is { } template)
        {
            uiAssetsGoList[key] = template;
            loaded?.Invoke(template);
        }

        opening.Bundle?.Close(dropLoaded: false);
    }

    /// <summary>A screen without a layout file gets one made from its controller's fields.</summary>
    private static Node? Draft(string name)
    {
        var controller = typeof(AssetsBundleManager).Assembly.GetType($"{nameof(Client)}.{name}Ctrl");
        return controller == null ? null : Layouts.Read(name + ".ui", Layouts.Draft(controller, []), _ => "");
    }

    private void ReleaseLayouts()
    {
        foreach (var template in uiAssetsGoList.Values)
            template.Destroy();
        uiAssetsGoList.Clear();
    }
}
