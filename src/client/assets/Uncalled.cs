/*
 * Extends several managers with lookups and clean-up that work directly on the managers' own
 * collections, so what is removed here is also gone for their other methods.
 */
namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class AssetBundleMgr
{
    /// <summary>No icons come this way any more.</summary>
    public Sprite? GetUISprite(string name)
    {
        Log.Info("GetUISprite:" + name);
        return null;
    }
}

public partial class DownloadManager
{
    public int DowningLoaderCount => mWorkingLoader.Count;
}

public partial class GameObjectPool
{
    public int Count => pool.Count;
}

public partial class MapAtlasManager
{
    public byte[]? GetMapDataByTool(int map)
    {
        var path = Common.GetAssetBundleRealPath($"{map}.txt");
        return File.Exists(path) ? File.ReadAllBytes(path) : null;
    }

    public Node? GetMapTileGo()
    {
        const int parked = 99999;
        // A tile parked at exactly this X counts as free; the comparison has no tolerance, so a
        // tile at any other X is taken to be in use.
        if (m_mapTileGoList.Find(t => t.Alive() && t.LocalPosition.X == parked) is { } free)
        {
            // Moving the tile to the origin also marks it as taken; left at 99999, it would be
            // handed out again by the next call.
            free.LocalPosition = default;
            return free;
        }

        if (Common.m_AssetBundleMgr.GetPrefabAssetBundle(AssetBundleEnum.MAP_TILE_PREFAB) is not { } template)
            return null;
        Log.Info("get");
        var made = Node.Copy(template);
        m_mapTileGoList.Add(made);
        return made;
    }
}

public partial class MaterialManager
{
    public void RemoveMaterial(string name)
    {
        if (!matDic.Remove(name))
            Log.Warning($"没有找到材质{name}");
    }
}

public partial class PoolManager
{
    public void UnRegisterGoPool(string key)
    {
        if (GoPool.Remove(key, out var pool))
            pool.Clear(clearDaley: true);
    }

    /// <summary>
    /// Pools are kept by the short type name. If the entry belongs to another type of the same
    /// name, the cast fails and the result is null.
    /// </summary>
    public PoolObject<T>? RegisterObjectPool<T>() where T : IReference, new()
    {
        if (!ObjPool.TryGetValue(typeof(T).Name, out var pool))
            ObjPool[typeof(T).Name] = pool = new PoolObject<T>();
        return pool as PoolObject<T>;
    }

    /// <summary>
    /// Empties the pool but leaves its entry, so RegisterObjectPool gives the same pool again.
    /// </summary>
    public void UnRegisterObjectPool<T>()
        where T : IReference, new() => (ObjPool.GetValueOrDefault(typeof(T).Name) as PoolObject<T>)?.Clear();

    public void ClearObjPool() => ObjPool.Clear();
}

public partial class UIAtlasManager
{
    public AudioClip? LoadUIAudioClipFromAbAssetBundle(string bundle, string name) =>
        LoadUISpriteAssetBundle(bundle, out _)?.Load<AudioClip>(name);
    public Texture? LoadUIRdFromAbAssetBundle(string bundle, string name) => LoadUISpriteAssetBundle(bundle, out _)?.Load<Texture>(name);

    public void RecycleAllUIAssetBundle()
    {
        foreach (var open in m_abSave.Values)
            open.Close(dropLoaded: true);
        m_abSave.Clear();
        // The sprites go together with their bundles, since the cache would otherwise still hand
        // out pictures whose bundle was closed with all it had loaded.
        m_UiSpriteList.Clear();
    }
}
