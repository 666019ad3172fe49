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
        var template = bundle?.Load<Node>(name);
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
        if (loading?.Asset is { } template)
        {
            uiAssetsGoList[key] = template;
            loaded?.Invoke(template);
        }

        opening.Bundle?.Close(dropLoaded: false);
    }

    private void ReleaseLayouts()
    {
        foreach (var template in uiAssetsGoList.Values)
            template.Destroy();
        uiAssetsGoList.Clear();
    }
}
