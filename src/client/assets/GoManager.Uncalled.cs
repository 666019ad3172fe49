/*
 * Lends out nodes by cell, by rid and by kind, and empties the stores behind them. Cell calls go
 * to Cells and effects go through Made, while m_roleNomalGoList keeps one node under each rid.
 * ReleasePool empties one pool, ReleaseFree destroys only the idle nodes of the pools, and
 * ReleaseAll takes those in use too.
 */
namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class GoManager
{
    public Node? getMapTiletGo(int x, int y) => _tiles.Get((x, y));
    public void recycleOneMapTiletGo(int x, int y) => _tiles.Recycle((x, y));
    public void recycleAllMapTiletGo() => _tiles.RecycleAll();
    public Node? getMapBuildtGo(int x, int y) => _buildings.Get((x, y));
    public void recycleOneMapBuildtGo(int x, int y) => _buildings.Recycle((x, y));
    public void recycleAllMapBuildtGo() => _buildings.RecycleAll();

    /// <summary>
    /// Cells in use keep their nodes; only the hidden spares go.
    /// </summary>
    public void recycleMapBuildRecyle()
    {
        DestroyAll(_buildings.Idle);
        DestroyAll(_tiles.Idle);
    }

    public Node? getBattleAruaEffectGo() => Made(Of(AssetBundleEnum.ROLE_BATTLE_ARUA_EFFECT).prefab, m_BattleAruaEffecGoList);
    public Node? getBattleBuffEffectGo() => Made(Of(AssetBundleEnum.ROLE_BATTLE_BUFF_EFFECT).prefab, m_BattleBuffEffecGoList);
    public void clearAllUiRoleNomal() => DestroyAll(m_uiRoleNomalGoList);

    public Node? getRoleNomalGo(long rid)
    {
        if (Of(AssetBundleEnum.ROLE_NORMAL_PREFAB).prefab is not { } template)
            return null;
        return m_roleNomalGoList[rid] = Node.Copy(template);
    }

    public void clearOneRoleNomal(long rid)
    {
        if (m_roleNomalGoList.Remove(rid, out var go))
            go.Destroy();
    }

    public void clearAllRoleNomal()
    {
        foreach (var rid in m_roleNomalGoList.Keys.ToList())
            clearOneRoleNomal(rid);
    }

    public List<Node> GetUseGameObjectsFromPool(AssetBundleEnum type) => [.. Of(type).Used];

    public void PopItemSubInfoCallback(Node go, object? data)
    {
        // A height counts only when data is a boxed float: 60f gives 480 by 60, while the int 60
        // or null gives 480 by 40.
        if (go.Box is { } box)
            box.SizeDelta = new(480, data as float? ?? 40);
    }

    public void ReleasePool(AssetBundleEnum type)
    {
        // Going through Of would make a pool and load its template just to empty it.
        if (m_Pools.TryGetValue(type, out var pool))
            pool.DestroyAll();
    }

    public void ReleaseFree()
    {
        foreach (var pool in m_Pools.Values)
            pool.DestroyIdle();
        // Nodes in use live on without their pool; when one is pushed later, Of makes a new pool,
        // which accepts it though it never handed it out.
        Clear();
    }

    public void ReleaseAll()
    {
        foreach (var pool in m_Pools.Values)
            pool.DestroyAll();
        ReleaseParticle();
        Clear();
    }

    public void Clear()
    {
        m_Pools.Clear();
        m_PaticleDic.Clear();
    }
}
