using Content;

namespace Tests;

/// <summary>The sample world's tables, layouts and maps, built once for all tests.</summary>
public static class SampleWorld
{
    private static Configs? _configs;

    private static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "shipped");

    /// <summary>The file of a map.</summary>
    public static byte[]? Map(long map)
    {
        if (Bundle.Open(Path.Combine(Folder, "AssetBundles", "mapdata.assetbundle"), AssetBundleMgr.offsetValue) is not { } bundle)
            return null;
        var file = bundle.Load<TextAsset>($"{map}.txt")?.Bytes;
        bundle.Close(dropLoaded: true);
        return file;
    }

    /// <summary>Makes it the content that the client ships.</summary>
    public static void Ship()
    {
        if (_configs == null)
            Build();
        Device.ProgramFolder = Folder;
        if (_configs == null)
            Common.InitConfigsData(shipped: true);
        Common.m_Configs = _configs ??= Common.m_Configs;
    }

    /// <summary>Other processes with tests may come to it at the same moment.</summary>
    private static void Build()
    {
        Directory.CreateDirectory(Folder);
        using var turn = Turn(Path.Combine(Folder, "turn"));
        ContentBuild.Run(Path.Combine(Stage.Source, "content"), Path.Combine(Folder, "AssetBundles"), set: ContentSet.Data);
    }

    private static FileStream Turn(string file)
    {
        while (true)
        {
            try
            {
                return new(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException)
            {
                System.Threading.Thread.Sleep(20);
            }
        }
    }
}
