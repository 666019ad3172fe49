/*
 * Holds two caches by name that work in opposite ways. SpriteFrameAssetsMgr keeps bundles open and
 * asks them for the atlas at each call, until Clear closes them along with what was loaded.
 * ParticleAssetsMgr closes the bundle after reading and keeps the template. Neither remembers a
 * failure to open, so the next call tries again.
 */
namespace Client;

/// <summary>Atlases of frame animations, kept until the map changes.</summary>
public class SpriteFrameAssetsMgr : SingletonTemplate<SpriteFrameAssetsMgr>
{
    private readonly Dictionary<string, Bundle> assetsDic = [];

    public Atlas? LoadSpriteAtlas(string name)
    {
        // The bundle is kept under its name for the current script, while the atlas inside is
        // asked for by the plain name.
        var own = Common.InOwnScript(name);
        if (!assetsDic.TryGetValue(own, out var bundle))
        {
            if (Common.OpenBundle(own.ToLowerInvariant()) is not { } opened)
                return null;
            bundle = assetsDic[own] = opened;
        }

        var atlas = bundle.Load<Atlas>(name);
        if (atlas != null)
            atlas.Name = name;
        return atlas;
    }

    public void Clear()
    {
        foreach (var bundle in assetsDic.Values)
            bundle.Close(dropLoaded: true);
        assetsDic.Clear();
    }
}

/// <summary>Templates of trails, kept for the whole run.</summary>
public class ParticleAssetsMgr : SingletonTemplate<ParticleAssetsMgr>
{
    private readonly Dictionary<string, Node> assetsDic = [];

    public Node? LoadPrefab(string name)
    {
        if (!assetsDic.TryGetValue(name, out var template))
        {
            var bundle =
                Bundle.Open(Common.GetAssetBundleRealPath($"particle{name.ToLowerInvariant()}.assetbundle"), AssetBundleMgr.offsetValue);
            var loaded = bundle?.Load<Node>(name);
            // dropLoaded is false because the template has to outlive its bundle.
            bundle?.Close(dropLoaded: false);
            if (loaded == null)
                return null;
            template = assetsDic[name] = loaded;
        }

        template.Name = name;
        template.Active = false;
        return template;
    }
}
