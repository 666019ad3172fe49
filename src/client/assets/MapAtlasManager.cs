/*
 * Looks up tile and building pictures in atlases that each cover a block of numbers, and hands out
 * the bytes of map files. Find serves both kinds: it asks the sprite cache, then the atlas cache,
 * then opens a bundle, and it stores the result even when that is null. Lights and wheels come
 * only from building atlases that GetMapBuild has already loaded. ClearAllSpriteAtlas empties
 * sprites, atlases and map data together.
 */
namespace Client;

/// <summary>Ground tiles, buildings and map files by number.</summary>
public partial class MapAtlasManager : SingletonTemplate<MapAtlasManager>
{
    private const string SpriteLight = "_light", SpriteWheel = "_wheel";

    // Tiles and buildings are numbered apart, so each has a cache of its own.
    private readonly Dictionary<long, Atlas> m_tileSpriteAtlasList = [], m_buildSpriteAtlasList = [];
    private readonly Dictionary<long, Sprite?> _tiles = [], _buildings = [];
    private readonly HashSet<string> _missing = [];
    private readonly List<Node> m_mapTileGoList = [];
    private bool m_IsUseNewMap;
    private Bundle? m_lastMapDataAb;

    public override void Init()
    {
        Log.Info("MapAtlasManager init");
        IsUseNewMap();
    }

    public bool IsUseNewMap()
    {
        var isOn = Common.m_Configs.GetUiManagerByID("MapBuildUseNew")?.showFlg == true;
        // Once on, the new names stay in use for Find even if the setting later goes off; the
        // return value tells the setting as it is now.
        m_IsUseNewMap |= isOn;
        return isOn;
    }

    /// <summary>
    /// Integer division gives the block: tile 12345 lies in maptile_12000, building 12345 in
    /// mapbuild_12300.
    /// </summary>
    public Sprite? GetMapTile(int id) => Find(id, id / 1000 * 1000, "maptile", m_tileSpriteAtlasList, _tiles);
    public Sprite? GetMapBuild(int id) => Find(id, id / 100 * 100, "mapbuild", m_buildSpriteAtlasList, _buildings);

    /// <summary>What of a building shines at night, from the same atlas.</summary>
    public Sprite? GetMapLight(int id) => GetMapPart(id, SpriteLight);

    /// <summary>What turns in front of it.</summary>
    public Sprite? GetMapWheel(int id) => GetMapPart(id, SpriteWheel);

    private Sprite? GetMapPart(int id, string part) =>
        m_buildSpriteAtlasList.TryGetValue(id / 100 * 100, out var atlas) ? atlas[$"{id}{part}"] : null;

    /// <summary>The file of a map. Its bundle stays open until <see cref="ClearMapData"/>.</summary>
    public byte[]? GetMapData(int map)
    {
        if (Common.OpenBundle("mapdata") is not { } bundle)
        {
            Log.Error($"mapdata ab is null:{map}");
            return null;
        }

        // Kept before the text is looked for, so ClearMapData closes the bundle also when the map
        // has no file.
        m_lastMapDataAb = bundle;
        if (bundle.Load<TextAsset>($"{map}.txt") is { } file)
            return file.Bytes;
        Log.Error($"mapdata bytes is null:{map}");
        return null;
    }

    public void ClearMapData()
    {
        m_lastMapDataAb?.Close(dropLoaded: true);
        m_lastMapDataAb = null;
    }

    public void ClearAllSpriteAtlas()
    {
        ClearSpriteList();
        ClearMapData();
        ClearMapBuild();
        ClearMapTile();
    }

    /// <summary>
    /// Misses are forgotten too, so the next request looks for the atlas again; _missing stays, and
    /// an error already logged is not repeated.
    /// </summary>
    public void ClearSpriteList()
    {
        _tiles.Clear();
        _buildings.Clear();
    }

    public void ClearMapBuild() => m_buildSpriteAtlasList.Clear();
    public void ClearMapTile() => m_tileSpriteAtlasList.Clear();

    public override void UnInit()
    {
        ClearAllSpriteAtlas();
        ClearAllMapTx();
    }

    private Sprite? Find(int id, long key, string kind, Dictionary<long, Atlas> atlases, Dictionary<long, Sprite?> sprites)
    {
        if (sprites.TryGetValue(id, out var sprite))
            return sprite;

        if (!atlases.TryGetValue(key, out var atlas))
        {
            var name = $"{(m_IsUseNewMap ? "new" : "")}{kind}_{key}";
            // Only buildings are checked for their file first; a tile goes straight to OpenBundle
            // and is logged if nothing opens.
            if (atlases == m_buildSpriteAtlasList && !Bundle.Exists(Common.GetAssetBundleRealPath(name + ".assetbundle")))
                return sprites[id] = Miss("mapbuild ab is not exsit");

            var bundle = Common.OpenBundle(name);
            if (bundle == null)
                Miss(kind + " ab is null");
            atlas = bundle?.Load<Atlas>(name);
            // The atlas must outlive its bundle, as later requests are served from it.
            bundle?.Close(dropLoaded: false);
            if (atlas != null)
                atlases[key] = atlas;

            // A map has thousands of cells: one line for each atlas is enough.
            Sprite? Miss(string what)
            {
                if (_missing.Add(name))
                    Log.Error($"{what}:{id} index:{key}");
                return null;
            }
        }

        // A number that the atlas lacks is stored as null without a log line.
        return sprites[id] = atlas?[$"{id}"];
    }
}
