/*
 * Keeps at most one title for each role node and hands it out again while its name stays the same.
 * Show does this for the map and for windows, parks the title out of the way, and leaves it to the
 * caller to move it with SetNewTilePos. InitNewTileForOther copies a template without recording
 * it, so its caller has to destroy that copy.
 */
namespace Client;

/// <summary>Titles over roles that are templates of their own: one for each role, which places it every frame.</summary>
public partial class RoleTileMgr : SingletonTemplate<RoleTileMgr>
{
    /// <summary>
    /// Where a title waits until its role has placed it, so that it does not flash up at a wrong
    /// spot.
    /// </summary>
    private static readonly Vector3 _parked = new(9999, 9999, 0);

    private readonly Dictionary<Node, (Node Tile, string Name)> m_TileList = [];
    private Bundle? m_TileImageAssetBundle;

    public Node? InitNewTile(Node roleGo, string abName, long rid) => Show(roleGo, abName, RoleUIMgr.Instance.m_Canvas.Node);
    public Node? InitNewTileForUI(Node roleGo, string abName, Node uiTransForm) => Show(roleGo, abName, uiTransForm);
    public Node? InitNewTileForOther(string abName, Node uiTransForm) =>
        LoadNewTileObjectAsset(abName) is { } template ? Node.Copy(template, uiTransForm) : null;

    public void SetNewTilePos(Node? tile, Vector3 pos)
    {
        if (tile.Alive())
            tile.Position = pos with { Z = 0 };
    }

    public void ClearNewTile(Node roleGo, Node? tile)
    {
        // The entry goes by role, whichever title is passed, and a null title still clears it.
        m_TileList.Remove(roleGo);
        tile?.Destroy();
    }

    public void ClearAllTile()
    {
        foreach (var (tile, _) in m_TileList.Values)
            tile.Destroy();
        m_TileList.Clear();
    }

    public void ClearTileAsset()
    {
        m_TileImageAssetBundle?.Close(dropLoaded: true);
        m_TileImageAssetBundle = null;
    }

    /// <summary>From the same open bundle as the titles on the map, for it opens only once.</summary>
    public Node? LoadNewTileObjectAsset(string abName)
    {
        if (AssetsBundleManager.Instance.LoadAssets<Node>(EAssetsType.RoleTile, abName) is not { } template)
        {
            Log.Error(abName + ".assetbundle not found");
            return null;
        }

        // Set on the template before it is copied, so that the copies come out active.
        template.Active = true;
        return template;
    }

    public override void UnInit()
    {
        ClearTileAsset();
        ClearAllTile();
    }

    private Node? Show(Node roleGo, string abName, Node parent)
    {
        if (m_TileList.TryGetValue(roleGo, out var shown))
        {
            // The same name alone is not enough: a title may have been destroyed along with its
            // parent, and then a new one has to be made.
            if (shown.Name == abName && shown.Tile.Alive())
            {
                (shown.Tile.Active, shown.Tile.Position) = (true, _parked);
                return shown.Tile;
            }

            // Drops the old title before the new one is loaded, so if loading fails the role has
            // no title and no entry.
            ClearNewTile(roleGo, shown.Tile);
        }

        if (InitNewTileForOther(abName, parent) is not { } tile)
            return null;
        tile.SetLayer(parent.Layer, children: true);
        tile.Position = _parked;
        m_TileList[roleGo] = (tile, abName);
        return tile;
    }
}
