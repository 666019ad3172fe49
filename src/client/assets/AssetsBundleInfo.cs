namespace Client;

/// <summary>An open bundle with the number of things taken from it.</summary>
public sealed class AssetsBundleInfo
{
    public int refCount;
    public string name;
    public Bundle? assetBundle;

    public AssetsBundleInfo(string name)
    {
        this.name = name;
        assetBundle = Common.OpenBundle(name.ToLowerInvariant());
        if (assetBundle == null)
            Log.Info($"没有{name}AB包");
    }

    public T? Load<T>(string asset) where T : class
    {
        if (assetBundle == null)
            return null;
        refCount++;
        return assetBundle.Load<T>(asset);
    }

    public IReadOnlyList<string>? GetAllAssetNames() => assetBundle?.Names;

    /// <summary>Takes one user away, or all of them; true when that closed the bundle.</summary>
    public bool UnLoad(bool isMandatory)
    {
        if (assetBundle == null)
            return false;
        refCount = isMandatory ? 0 : refCount - 1;
        if (refCount > 0)
            return false;

        assetBundle.Close(dropLoaded: true);
        assetBundle = null;
        return true;
    }
}
