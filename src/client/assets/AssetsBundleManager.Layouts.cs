namespace Client;

// Templates of screens. Each is read once; its bundle is not kept open.
public partial class AssetsBundleManager
{
    private readonly Dictionary<string, Node> uiAssetsGoList = [];
    private readonly HashSet<string> _reading = [];

    public Node? LoadUIPrefab(EAssetsType type, string name)
    {
        var key = Prefix(type) + name;
        if (uiAssetsGoList.TryGetValue(key, out var known))
            return known;

        var path = PathOf(key);
        var bundle = Bundle.Open(path, AssetBundleMgr.offsetValue);
        var template = bundle?.Load<Node>(name);
        var givesWay = BundleCopies.GivesWay(path, bundle);
        bundle?.Close(dropLoaded: false);
        if (givesWay)
            return LoadUIPrefab(type, name);
        if (template != null)
            uiAssetsGoList[key] = template;
        return template;
    }

    /// <summary>Whoever asks for the template now gets none: it is being read for somebody else, or isn't made yet.</summary>
    public bool IsPrefabComing(EAssetsType type, string name)
    {
        var key = Prefix(type) + name;
        return !uiAssetsGoList.ContainsKey(key) && (_reading.Contains(key) || Bundle.IsBeingMade(PathOf(key)));
    }

    public IEnumerator LoadUIPrefabAsyc(EAssetsType type, string name, Action<Node?>? loaded)
    {
        var key = Prefix(type) + name;
        // A window that went before it had come may be asked for again. Its bundle opens only once.
        while (_reading.Contains(key))
            yield return null;
        if (!uiAssetsGoList.ContainsKey(key))
            yield return Read(key, name);
        if (uiAssetsGoList.TryGetValue(key, out var template))
            loaded?.Invoke(template);
    }

    private IEnumerator Read(string key, string name)
    {
        _reading.Add(key);
        var (path, givesWay) = (PathOf(key), false);
        var opening = Bundle.OpenLater(path, AssetBundleMgr.offsetValue);
        try
        {
            yield return opening;
            var loading = opening.Bundle?.LoadLater<Node>(name);
            yield return loading;
            givesWay = BundleCopies.GivesWay(path, opening.Bundle);
            if (!givesWay && loading?.Asset is { } template)
                uiAssetsGoList[key] = template;
        }
        finally
        {
            opening.Bundle?.Close(dropLoaded: false);
            _reading.Remove(key);
        }

        if (givesWay)
            yield return Read(key, name);
    }

    private static string PathOf(string key) => Common.GetAssetBundleRealPath(key.ToLowerInvariant() + ".assetbundle");

    private void ReleaseLayouts()
    {
        foreach (var template in uiAssetsGoList.Values)
            template.Destroy();
        uiAssetsGoList.Clear();
    }
}
