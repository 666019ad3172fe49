namespace Client;

/// <summary>Templates that consist of parts rather than pictures are put together in code; the others lie in bundles.</summary>
public static class PoolTemplates
{
    private static readonly Dictionary<AssetBundleEnum, Func<Node>> _made = new()
    {
        [AssetBundleEnum.MAP_TILE_PREFAB] = MapTilePrefab.MakeTemplate,
        [AssetBundleEnum.MAP_BUILDING_PREFAB] = MapBuildingPrefab.MakeTemplate,
        [AssetBundleEnum.ROLE_NORMAL_PREFAB] = RoleNormalEvent.MakeTemplate,
        [AssetBundleEnum.UI_ROLE_NORMAL_PREFAB] = UIRoleNormalEvent.MakeTemplate,
    };

    public static Node? Make(AssetBundleEnum type) => _made.GetValueOrDefault(type)?.Invoke();
}
