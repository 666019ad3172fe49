/*
 * Loads a picture from the bundle of the same lower-case name and keeps it until
 * ClearAllSpriteAtlas.
 */
namespace Client;

/// <summary>Background pictures by name.</summary>
public class MapBgAtlasManager : SingletonTemplate<MapBgAtlasManager>
{
    private readonly Dictionary<string, Sprite?> m_spriteList = [];

    public override void Init() => Log.Info("MapBgAtlasManager init");

    public Sprite? GetMapBgSprite(string name)
    {
        name = name.ToLowerInvariant();
        // If no bundle opens, nothing is stored and the next call tries again; an open bundle
        // without the picture is stored as null and not asked again.
        if (!m_spriteList.TryGetValue(name, out var sprite) && GetMapBgAsset(name) is { } bundle)
        {
            m_spriteList[name] = sprite = bundle.Load<Sprite>(name);
            bundle.Close(dropLoaded: false);
        }

        return sprite;
    }

    /// <summary>The open bundle of a picture, for its asker to close.</summary>
    public Bundle? GetMapBgAsset(string name) => Common.OpenBundle(name.ToLowerInvariant());

    public void ClearAllSpriteAtlas() => m_spriteList.Clear();
    public override void UnInit() => ClearAllSpriteAtlas();
}
