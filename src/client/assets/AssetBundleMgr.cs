namespace Client;

/// <summary>The templates of pooled objects, map backgrounds, and what is cleaned at a change of map.</summary>
public partial class AssetBundleMgr
{
    /// <summary>Bytes before the bundle in every bundle file.</summary>
    public const ulong offsetValue = 783;

    public readonly Dictionary<AssetBundleEnum, PrefabNameInfo> m_PrefabNames = [];
    private readonly Dictionary<AssetBundleEnum, Bundle?> PrefabAssetBundle = [];
    private (long Map, Bundle? Bundle) _mapFightBg, _mapBg;

    public void Init(bool flag = false)
    {
        foreach (var (type, file) in new (AssetBundleEnum, string)[]
        {
            (AssetBundleEnum.MAP_TILE_PREFAB, "MapTile"), (AssetBundleEnum.MAP_BUILDING_PREFAB, "MapBuilding"),
            (AssetBundleEnum.ROLE_NORMAL_PREFAB, "RoleNormal"), (AssetBundleEnum.UI_ROLE_NORMAL_PREFAB, "RoleNormalUI"),
            (AssetBundleEnum.ROLE_BATTLE_BUFF_EFFECT, "RoleBattleBuffEffect"), (AssetBundleEnum.BATTLE_MAGIC_EFFECT, "BattleMagicEffect"),
            (AssetBundleEnum.BATTLE_DAMAGE_HEAL, "BattleDamageHeal"), (AssetBundleEnum.EnchantmentEffect, "EnchantmentEffect"),
            (AssetBundleEnum.ROLE_BATTLE_ARUA_EFFECT, "RoleBattleAruaEffect"),
            (AssetBundleEnum.NEW_BATTLE_DAMAGE_HEAL, "NewBattleDamageHeal"),
        })
        {
            m_PrefabNames[type] = new(file.ToLowerInvariant() + ".assetbundle", file + ".prefab");
        }

        m_PrefabNames[AssetBundleEnum.MAP_TILE_PREFAB] = new("mtile.assetbundle", "MapTile.prefab");
        m_PrefabNames[AssetBundleEnum.MAP_BUILDING_PREFAB] = new("mbuilding.assetbundle", "MapBuilding.prefab");

        var battleRole = "rolebattle" + Common.m_Configs.GetUiManagerByID("RoleBattleUI")?.abname;
        m_PrefabNames[AssetBundleEnum.ROLE_BATTLE_PREFAB] = new(battleRole + ".assetbundle", battleRole.ToUpperInvariant() + ".prefab");

        foreach (var particle in Common.m_Configs.Particle)
            m_PrefabNames[AssetBundleEnum.PARTICLE_BEGIN + particle.ID] = new(particle.prefabName, particle.resourceName);
    }

    public Bundle? GetAssetBundle(AssetBundleEnum type)
    {
        if (PrefabAssetBundle.TryGetValue(type, out var open))
            return open;
        if (!m_PrefabNames.TryGetValue(type, out var names))
            return null;
        return PrefabAssetBundle[type] = Bundle.Open(Common.GetAssetBundleRealPath(names.prefabName), offsetValue);
    }

    /// <summary>From its bundle, so that updates and editions can change it; where there is none, as the program makes it.</summary>
    public Node? GetPrefabAssetBundle(AssetBundleEnum type) =>
        GetAssetBundle(type)?.Load<Node>(m_PrefabNames[type].resourceName) ?? MakePrefab(type);

    /// <summary>Closes the template's bundle; a template already taken stays usable.</summary>
    public void UnAssetBundle(AssetBundleEnum type)
    {
        if (PrefabAssetBundle.Remove(type, out var open))
            open?.Close(dropLoaded: false);
    }

    public void LoadAtlasPrefab() => GetAssetBundle(AssetBundleEnum.UI_PREFAB);
    public void LoadNewAtlasPrefab() => UIAtlasManager.CreateInstance();

    public AudioClip? GetAudioClip(int id) => SoundBgmManager.Instance.GetGsound(id);
    public AudioClip? GetAudioBGMClip(int id) => SoundBgmManager.Instance.GetAudioBGMClip(id);

    public Sprite? GetMapFightBg(long map) => Background(map, ref _mapFightBg);

    /// <summary>The same place from afar, as it is seen while a battle begins.</summary>
    public Sprite? GetFarFightBg(long map) => GetMapFightBg(map) == null ? null : _mapFightBg.Bundle?.Load<Sprite>("far");

    public Sprite? GetMapBg(long map) => Background(map, ref _mapBg);

    /// <summary>What goes at a change of map, at logout and at the end.</summary>
    public void Clear()
    {
        SoundBgmManager.Instance.ClearGsound();
        AssetsBundleManager.Instance.WarpToRelease();
        SpriteFrameAssetsMgr.Instance.Clear();
        NpcAtlasManager.Instance.ClearAllSpriteAtlas();
        ItemAtlasManager.Instance.ClearAllItemSpriteAtlas();
        FreeNowAndThen();
    }

    public void Update() => DownloadManager.Instance.Update();

    /// <summary>A template that consists of parts rather than pictures.</summary>
    private static partial Node? MakePrefab(AssetBundleEnum type);

    private static partial void FreeNowAndThen();

    private static Sprite? Background(long map, ref (long Map, Bundle? Bundle) shown)
    {
        var name = $"mapbg{map}";
        if (map != shown.Map)
            shown.Bundle?.Close(dropLoaded: true);
        shown = (map, (map == shown.Map ? shown.Bundle : null) ?? MapBgAtlasManager.Instance.GetMapBgAsset(name));
        return shown.Bundle?.Load<Sprite>(name);
    }
}
