namespace Client;

// Where bundle files lie: a downloaded copy wins over the shipped one.
public static partial class Common
{
    public static string GetAssetBundlePath(string name) => Path.Combine(Device.ProgramFolder, "AssetBundles", name);
    public static string GetAssetBundleUpdatePath(string name) => Path.Combine(Device.UserFolder, "AssetBundles", name);

    public static string GetAssetBundleRealPath(string name)
    {
        var downloaded = GetAssetBundleUpdatePath(name);
        return File.Exists(downloaded) ? downloaded : GetAssetBundlePath(name);
    }

    /// <summary>Opens the file of a bundle, or gives none.</summary>
    public static Bundle? OpenBundle(string name) => Bundle.Open(GetAssetBundleRealPath(name + ".assetbundle"), AssetBundleMgr.offsetValue);
}
