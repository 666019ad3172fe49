/*
 * Finds the picture for the id of a state in two steps: m_statusNameDic turns the id into a name,
 * and m_list holds the loaded nodes by name. The bundle is opened by the first request and stays
 * open until UnInit.
 */
namespace Client;

/// <summary>The little pictures over fighters that tell of their states.</summary>
public class BattleJinglingManager : SingletonTemplate<BattleJinglingManager>
{
    public const int Joy = 302;

    private const string BundleName = "battlejingling.assetbundle";

    private static readonly Dictionary<int, string> m_statusNameDic = new()
    {
        [4] = "zhongdu",
        [6] = "hunluan",
        [7] = "xuruo",
        [9] = "shuidi",
        [10] = "wuyu",
        [11] = "shuxingzhuanhuan",
        [19] = "leidian",
        [20] = "xuanyun",
        [22] = "zhizhuwang",
        [24] = "judu",
        [60] = "shuteng",
        [200] = "shuxingzhuanhuan1",
        [201] = "shuxingzhuanhuan2",
        [300] = "mubei",
        [301] = "mubei_qe",
        [Joy] = "shengli",
    };

    private readonly Dictionary<string, Node> m_list = [];
    private Bundle? m_asset;

    public override void Init() => Log.Info("BattleJinglingManager init");
    public override void UnInit() => UnloadAsset();

    /// <summary>
    /// Null if the id isn't in the table, or if the bundle holds no node of that name. The caller
    /// gets the loaded node itself, not a copy.
    /// </summary>
    public Node? GetBattleJingling(int id)
    {
        LoadAsset();
        return m_statusNameDic.TryGetValue(id, out var name) ? m_list.GetValueOrDefault(name) : null;
    }

    private void LoadAsset()
    {
        // After a failed opening m_asset is still null, so the next request tries again.
        if (m_asset != null)
            return;
        m_asset = Bundle.Open(Common.GetAssetBundleRealPath(BundleName), AssetBundleMgr.offsetValue);
        if (m_asset == null)
        {
            Log.Error("battlejingling ab is null");
            return;
        }

        foreach (var go in m_asset.LoadAll<Node>())
            m_list[go.Name] = go;
    }

    private void UnloadAsset()
    {
        m_asset?.Close(dropLoaded: true);
        m_asset = null;
        // The nodes came from the bundle just closed, so none may be handed out any more; the next
        // request loads them afresh.
        m_list.Clear();
    }
}
