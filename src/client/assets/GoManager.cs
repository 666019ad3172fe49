namespace Client;

public delegate void PopGoCallback(Node go, object? data);
public delegate void PushGoCallback(Node go);

/// <summary>Idle nodes of each kind of template, handed out again.</summary>
public partial class GoManager
{
    private readonly OrderedDictionary<AssetBundleEnum, Pool> m_Pools = [];

    /// <summary>Where pooled nodes go whose parent is destroyed; none is the scene's root.</summary>
    public static Node? PoolParent;

    public Node? PopGameObject(AssetBundleEnum type, PopGoCallback? callback = null, object? data = null)
    {
        var go = Of(type).Pop();
        if (go != null)
            callback?.Invoke(go, data);
        return go;
    }

    public void PushGameObject(AssetBundleEnum type, Node? go, PushGoCallback? callback = null)
    {
        if (!go.Alive())
        {
            Log.Error(" 空对象压入对象池 ");
            return;
        }

        if (go.Parent != null)
            (go.Get<PoolData>() ?? go.Add<PoolData>()).DestroyMove = true;
        Of(type).Push(go);
        callback?.Invoke(go);
    }

    /// <summary>Puts a role just taken on the layer that is named.</summary>
    public void PopRoleCallback(Node go, object? data) => Common.ChangeLayer(go, Layers.Index((string)data!));

    /// <summary>Destroys what lies idle, except what belongs to the interface.</summary>
    public void Release()
    {
        foreach (var pool in m_Pools.Values.Where(p => p.prefab == null || Layers.Name(p.prefab.Layer) is not ("UI" or "TopUI")))
            pool.DestroyIdle();
        m_PaticleDic.Clear();
    }

    private Pool Of(AssetBundleEnum type) => m_Pools.TryGetValue(type, out var pool) ? pool : m_Pools[type] = new(Template(type));

    /// <summary>The template of a kind; its bundle is closed again.</summary>
    private static Node? Template(AssetBundleEnum type)
    {
        var template = Common.m_AssetBundleMgr.GetPrefabAssetBundle(type);
        Common.m_AssetBundleMgr.UnAssetBundle(type);
        return template;
    }

    private sealed class Pool(Node? prefab)
    {
        // A map has thousands of cells, so nothing here may walk through a list.
        private readonly Stack<Node> pools = [];
        private readonly HashSet<Node> usedPools = [];

        public readonly Node? prefab = prefab;

        public IEnumerable<Node> Used
        {
            get
            {
                usedPools.RemoveWhere(go => !go.Alive());
                return usedPools;
            }
        }

        public Node? Pop()
        {
            Node? go = null;
            while (go == null && pools.TryPop(out var idle))
            {
                if (idle.Alive())
                    go = idle;
                else
                    Log.Error("从对象池中取出空对象 : " + prefab?.Name);
            }

            go ??= prefab == null ? null : Node.Copy(prefab);
            if (go == null)
                return null;
            usedPools.Add(go);
            go.Active = true;
            return go;
        }

        public void Push(Node go)
        {
            go.Active = false;
            if (usedPools.Remove(go) || !pools.Contains(go))
                pools.Push(go);
        }

        public void DestroyIdle()
        {
            foreach (var go in pools)
                go.Destroy();
            pools.Clear();
        }

        public void DestroyAll()
        {
            DestroyIdle();
            foreach (var go in usedPools)
                go.Destroy();
            usedPools.Clear();
        }
    }
}
