/*
 * Looks an asset kind up in a fixed table and runs the factory entered there, so a call to Make
 * for a known kind invokes that factory anew.
 */
namespace Client;

/// <summary>Templates that consist of parts rather than pictures, for content that brings none of its own.</summary>
public static class PoolTemplates
{
    /// <summary>
    /// Holds the methods themselves, so nothing is built until Make asks for it.
    /// </summary>
    private static readonly Dictionary<AssetBundleEnum, Func<Node>> _made = new()
    {
        [AssetBundleEnum.MAP_TILE_PREFAB] = MapTilePrefab.MakeTemplate,
        [AssetBundleEnum.MAP_BUILDING_PREFAB] = MapBuildingPrefab.MakeTemplate,
        [AssetBundleEnum.ROLE_NORMAL_PREFAB] = RoleNormalEvent.MakeTemplate,
        [AssetBundleEnum.UI_ROLE_NORMAL_PREFAB] = UIRoleNormalEvent.MakeTemplate,
        [AssetBundleEnum.ROLE_BATTLE_PREFAB] = RoleBattleEvent.MakeTemplate,
        [AssetBundleEnum.BATTLE_MAGIC_EFFECT] = BattleMagicEffect.MakeTemplate,
        [AssetBundleEnum.NEW_BATTLE_DAMAGE_HEAL] = PiaoXue.MakeTemplate,
        [AssetBundleEnum.BATTLE_DAMAGE_HEAL] = BattleDamageHealEvent.MakeTemplate,
        [AssetBundleEnum.EnchantmentEffect] = EnchantmentCtrl.MakeTemplate,
    };

    /// <summary>
    /// A kind without an entry gives null instead of an exception, so callers must check.
    /// </summary>
    public static Node? Make(AssetBundleEnum type) => _made.GetValueOrDefault(type)?.Invoke();
}
