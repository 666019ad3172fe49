namespace Client;

/// <summary>Templates that are pooled. Particles follow from <see cref="PARTICLE_BEGIN"/> on, by their id.</summary>
public enum AssetBundleEnum
{
    NONE = 0,
    MAP_TILE_PREFAB = 2,
    MAP_BUILDING_PREFAB = 3,
    ROLE_NORMAL_PREFAB = 4,
    UI_ROLE_NORMAL_PREFAB = 5,
    UI_PREFAB = 27,
    CHAT_MSG_NORMAL = 31,
    ROLE_BATTLE_PREFAB = 35,
    ROLE_BATTLE_BUFF_EFFECT = 44,
    BATTLE_MAGIC_EFFECT = 45,
    BATTLE_DAMAGE_HEAL = 104,
    EnchantmentEffect = 152,
    ROLE_BATTLE_ARUA_EFFECT = 153,
    NEW_BATTLE_DAMAGE_HEAL = 159,
    PARTICLE_BEGIN = 10000,
}

public enum EAssetsType
{
    SpriteAtlas, GameObject, Sprite, UI, Particle, Other, HUD, LOGIN, Lua, BattleEffect, RoleTile, NewUI, CharFx, TimeLine, RandomBadgeData,
    ChatIcon, NumberIcon, EmojiIcon, PetGroupIcon, UI_Icon, PetStaticPic, SkillIcon, lottery, lottery2,
}

/// <summary>The file that holds a pooled template, and the template's name in it.</summary>
public sealed record PrefabNameInfo(string prefabName, string resourceName);
