/*
 * Makes effects from loaded templates, updates them after each frame and ends them. The Show
 * methods pass through Make, which copies the template, and Add, which lists the effect and starts
 * it. An effect ends through DestroyBattleEffect, called by its own timer or from outside, or
 * through ClearAll.
 */
namespace Client;

/// <summary>Keeps the effects that stick to something, on the map as in battle, moves them along and ends them.</summary>
public partial class BattleEffectMgr : SingletonMono<BattleEffectMgr>
{
    public static readonly float OutLineAuraEffectParam = 1;

    private readonly List<BattleEffectObject> m_effectObjList = [];
    private readonly HashSet<string> UnLoadAssetsList = [];

    public RoleTileEffect? ShowRoleTile(string name, Vector3 position, float duration, Node? follower, ERenderLayer layer, Vector3 size) =>
        Make(EAssetsType.RoleTile, name, position, layer, size) is { } go ? Add(new RoleTileEffect(go, duration, follower)) : null;

    /// <summary>
    /// T needs a public constructor that takes node, duration, follower and param, as
    /// OutLineAuraEffect has. The compiler doesn't check this; without one, the call throws.
    /// </summary>
    public T? ShowBattleEffect<T>(string name, Vector3 position, float duration, Node? follower, ERenderLayer layer,
        BattleEffectParam param) where T : BattleEffectObject =>
        Make(EAssetsType.BattleEffect, name, position, layer, default) is { } go
            ? Add((T)Activator.CreateInstance(typeof(T), go, duration, follower, param)!) : null;

    public void DestroyBattleEffect(BattleEffectObject? effect)
    {
        // Only an effect still in the list is destroyed, so a timer that fires after an earlier
        // end does nothing.
        if (effect != null && m_effectObjList.Remove(effect))
            effect.Destroy();
    }

    public void ClearAll()
    {
        // The copies are destroyed before the assets they were made from are unloaded.
        m_effectObjList.ForEach(effect => effect.Destroy());
        m_effectObjList.Clear();
        foreach (var name in UnLoadAssetsList)
            AssetsBundleManager.Instance.UnLoadAssets(name, true);
        UnLoadAssetsList.Clear();
    }

    public override void UnInit() => ClearAll();

    protected override void OnAfterFrame()
    {
        // Counting by index allows an effect to be added or removed during an update; a foreach
        // would throw.
        for (var i = 0; i < m_effectObjList.Count; i++)
            m_effectObjList[i].Update();
    }

    private Node? Make(EAssetsType type, string name, Vector3 position, ERenderLayer layer, Vector3 size)
    {
        UnLoadAssetsList.Add(name);
        if (AssetsBundleManager.Instance.LoadAssets<Node>(type, name) is not { } template)
        {
            Log.Error($"there is no effect {name}");
            return null;
        }

        var go = Node.Copy(template, Node);
        go.Name = name;
        go.SetLayer(layer);
        go.Position = position;
        // A size of zero, which ShowBattleEffect passes, keeps the scale of the template.
        if (size.LengthSquared() >= 1e-10)
            go.LocalScale = size;
        return go;
    }

    private T Add<T>(T effect) where T : BattleEffectObject
    {
        // Listed before it starts, because its timer can end only an effect that is in the list.
        m_effectObjList.Add(effect);
        effect.Start();
        return effect;
    }
}
