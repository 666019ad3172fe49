namespace Client;

// Where bundle files lie.
public static partial class Common
{
    public const string TablesBundle = "configs.assetbundle";

    private static (Configs? Read, (string File, DateTime Written, string? Edition) Source) _tables;

    public static AssetBundleMgr m_AssetBundleMgr => Singleton<AssetBundleMgr>.Instance;
    public static GoManager m_GoManager => Singleton<GoManager>.Instance;

    public static string GetAssetBundlePath(string name) => Path.Combine(Device.ProgramFolder, "AssetBundles", name);
    public static string GetAssetBundleUpdatePath(string name) => Path.Combine(Device.UserFolder, "AssetBundles", name);

    public static string GetAssetBundleRealPath(string name) => BundleCopies.Newer(name, GetAssetBundleUpdatePath(name));

    /// <summary>Reads the tables, either the shipped ones or those that an update has brought.</summary>
    public static bool InitConfigsData(bool shipped) =>
        ReadTables(shipped ? GetAssetBundlePath(TablesBundle) : GetAssetBundleRealPath(TablesBundle));

    /// <summary>Client and server of one program share what they read from one file.</summary>
    public static bool ReadTables(string file)
    {
        var source = (Path.GetFullPath(file), File.GetLastWriteTimeUtc(file), Edition.Ending);
        if (_tables.Read == m_Configs && _tables.Source == source)
            return true;
        if (Bundle.Open(file, AssetBundleMgr.offsetValue) is not { } bundle)
            return false;

        var last = m_Configs;
        try
        {
            m_Configs = new();
            if (bundle.Load<TextAsset>("Configs.txt") is { } text)
            {
                var reader = new DataReader(new MemoryStream(text.Bytes));
                if (reader.ReadHeader(null))
                {
                    Configs.Deserialize(m_Configs, reader);
                    Edition.ChooseIn(m_Configs);
                    _tables = (m_Configs, source);
                    return true;
                }
            }

            Log.Error("Configs.txt can't be read");
        }
        catch (Exception e)
        {
            Log.Error($"Configs.txt can't be read: {e.Message}");
        }
        finally
        {
            bundle.Close(dropLoaded: true);
        }

        // A damaged file must not take away the tables that the game runs on.
        m_Configs = last;
        return false;
    }

    internal const string Simplified = "_cn";

    /// <summary>Painted words have a second bundle for the other script, where they differ.</summary>
    public static string InOwnScript(string bundle)
    {
        var simplified = bundle + Simplified;
        return !LanguageUtil.IsTraditional && Bundle.Exists(GetAssetBundleRealPath(simplified.ToLowerInvariant() + ".assetbundle"))
            ? simplified : bundle;
    }

    /// <summary>Opens the file of a bundle, or gives none.</summary>
    public static Bundle? OpenBundle(string name) => Bundle.Open(GetAssetBundleRealPath(name + ".assetbundle"), AssetBundleMgr.offsetValue);
}
