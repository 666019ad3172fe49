/*
 * Gives names to the numbers that records carry as plain integers, and maps kinds of items to the
 * place where they are worn. A member without a number takes the previous one plus one, so
 * inserting or reordering members changes the values behind them and breaks the agreement between
 * both ends. Casting an integer to an enum checks nothing: a number without a name passes through,
 * and a switch needs a default for it.
 */
namespace SprotoType;

// What the numbers in the fields of records mean; client and server share it.

/// <summary>The outcome of a battle.</summary>
public enum EBattleEnd { Win = 1, Lose, Escape }

/// <summary>What a hit did to its target, as bits.</summary>
[Flags]
public enum BattleFlag
{
    NONE = 0,
    /// <summary>
    /// Flags combine, so test them with &amp;: DIE and CRIT together are 2 + 16 = 18, which equals
    /// neither. Bit 0 has no name.
    /// </summary>
    DIE = 1 << 1,
    FLY = 1 << 2,
    DODGE = 1 << 3,
    CRIT = 1 << 4,
    AFK = 1 << 5,
    RELIVE = 1 << 6,
    PROTECT = 1 << 7,
    DEFENSE = 1 << 8,
    INVINCIBLE = 1 << 9,
    BLOCK = 1 << 10,
    SHIELD = 1 << 11,
    PARRY = 1 << 12,
    SOUL_LINK = 1 << 13,
    GEMINI = 1 << 14,
    ELEMENT = 1 << 15,
    SNEER = 1 << 16,
    FINALHIT = 1 << 17,
    ROLE_DIE = 1 << 18,
    ROLE_FLY = 1 << 19,
    ADD_ATTACK = 1 << 20,
    PHYSICAL_ABSORB = 1 << 21,
    MISS = 1 << 22,
    /// <summary>
    /// Bits 23 and 24 have no name; a value that contains one of them prints as a bare number.
    /// </summary>
    ASSAULT = 1 << 25,
    FALLHORSE = 1 << 26,
    NONO = 1 << 27,
    MAGIC_DODGE = 1 << 28,
    PHYSICAL_REFLEX = 1 << 29,
}

/// <summary>Why an action in battle failed.</summary>
public enum SkillResult
{
    /// <summary>
    /// Zero, and therefore also what an unset variable says. The rest count up to EQUIP_FAIL = 12.
    /// </summary>
    SUCCESS,
    HP_NOT_ENOUGH,
    MP_NOT_ENOUGH,
    SP_NOT_ENOUGH,
    SEALED,
    OTHER,
    CAPTURE_NOT_PVE,
    CAPTURE_NOT_ALLOW,
    CAPTURE_FAIL,
    CAPTURE_NOT_MONSTER,
    CAPTURE_PET_FULL,
    NO_TARGET,
    EQUIP_FAIL,
}

/// <summary>Whom a skill may be aimed at.</summary>
public enum BattleTarget
{
    /// <summary>
    /// Each member has its own number, in no strict order, and 0 has no name. Give new members a
    /// number, too.
    /// </summary>
    RANDOM = 99999, ANY_ENEMY = 101, ANY_ENEMY_LIVE = 102, ANY_SELF = 201, ONLY_SELF = 202, WITHOUT_SELF = 203,
    ANY_SELF_LIVE = 204, ANY_SELF_DIE = 208, WITHOUT_SELF_LIVE = 210, ANY_LIVE = 301, ANY_ENEMY_LIVE_PET = 503,
    EMEMY_ONE_ROW = 602, ENEMY_BEHIND_BACK = 603, ENEMY_LEFT_RIGHT = 604, ONLY_SELF_LIVE_PET = 606, ONLY_SELF_FOR_PET = 607,
    ANY_ENEMY_DIE_PET = 608, ANY_LIVE_NOT_SELF = 609, ANY_SELF_DIE_PET = 610, ANY_SELF_PET = 611, ANY_ENEMY_PET = 612,
    SELF_ONE_ROW = 613,
}

public enum BattleField { NONE, EARTH, WATER, FIRE, WIND }

public enum BattleBorder { NONE, PHYSICAL, MAGIC }

/// <summary>Whom a command of the automatic battle aims at.</summary>
public enum CmdArgTargetRule { NONE, SELF_ROLE, SELF_PET, RANDOM_ENEMY, RANDOM_TEAMER }

/// <summary>
/// WAIT lies below NONE, so a test for less than ACCEPT catches both. As a negative number it
/// doesn't fit into an entry, and SprotoWriter.Integer gives it a block of four bytes.
/// </summary>
public enum TaskStatus { WAIT = -1, NONE, ACCEPT, FINISH, GIVEUP, UPDATE, ACCEPT_CONDITON, NOFINISH = 100 }

public enum RoleStatus { NORMAL, BATTLE, WATCH, TRANS, WATCHV = 98, OFFLINE = 99 }

/// <summary>
/// MIN and MAX frame the real values 1 to 3; a member added before MAX moves it.
/// </summary>
public enum PetStatus { MIN, REST, BATTLE, RIDE, MAX }

public enum ItemBind { NO, YES }

/// <summary>The attributes that a gem adds to.</summary>
public enum GemAddType
{
    /// <summary>
    /// Counts from HP = 1 through DIZZINESS = 17 to ATTACKCOUNT = 21; 0 has no name.
    /// </summary>
    HP = 1, MP, SP, ATTACK, DEFENSE, AGILE, DODGE, HIT, CRIT, BLOCK, POSION, CHAOS, PARALYSIS, SLEEP, STONE, DRUNK, DIZZINESS,
    BARRIER, LUCK, CHARM, ATTACKCOUNT,
}

/// <summary>
/// LEADER is 1 and NORMAL is 3, so a smaller number isn't a lesser job, and a test for at most
/// ELDER also lets NONE through.
/// </summary>
public enum GuildJob { NONE, LEADER, ELDER, NORMAL }

public enum GuildSprite { LIGHT = 1, DARK }

public enum GuildNotify { GUILD_DISBAND = 1, ADD_GUILD, INVITE_GUILD, REFUSE_INVITE_GUILD, EXIT_GUILD }

/// <summary>
/// Not interchangeable with GuildNotify: joining is 1 here, while ADD_GUILD is 2 there.
/// </summary>
public enum GuildEventType { ADD_GUILD_EVENT = 1, EXIT_GUILD_EVENT, KICK_GUILD_EVENT, UP_GUILD_JOB, DOWN_GUILD_JOB }

public enum GuildUpdateApplyType { ADD = 1, DELETE }

public enum TeamNotify
{
    LEADER_DEAL_RESULT = 1,
    INVITED_DEAL_RESULT,
    MEMBER_KICK,
    MEMBER_LEAVE,
    DISBAND_TEAM,
    LEAVE_NEW_LEADER,
    NEW_LEADER,
    JOIN_TEAM,
    /// <summary>
    /// JOIN_TEAM is 8 and 9 stays free; from here the numbers run on to TRANSFER_LEADER_REFUSE =
    /// 25.
    /// </summary>
    APPLY_JOIN_REFUSE = 10,
    TEAM_FULL,
    APPLY_INVALID,
    APPLY_NOT_LEADER,
    INVITE_JOIN_TEAM,
    TRANSFER_LEADER,
    RECALL_MEMBER_BATTLE,
    RETURN_CALL,
    RECALL_REFUSE,
    OTHER_APPLY_LEADER,
    APPLY_LEADER,
    APPLY_LEADER_NOT_TEAM,
    APPLY_LEADER_REFUSE,
    MEMBER_RETURN,
    LEADER_CAN_NOT_AFK,
    TRANSFER_LEADER_REFUSE,
}

/// <summary>
/// The places where things are worn run from WEAPON = 41 to AMULET = 50, apart from the two
/// containers 0 and 1.
/// </summary>
public enum ItemStorge { NONE = -1, BAG, ITEM_DEPOT, WEAPON = 41, SHIELD, HEAD, ARMOR, SHOES, BELT, GLOVE, NECKLACE, RING, AMULET }

public enum ItemType
{
    /// <summary>
    /// FIST is 0, so an unset kind counts as a weapon. The numbers 5, 12 and 14 have no name.
    /// </summary>
    FIST, AXE, CLUB, SPEAR, BOW, HELM = 6, ARMOUR, BRACELET, INSTRU, NECKLACE, RING, EARRING = 13, AMULET = 15,
    OTHER, BOOMERANG, BREAKTHROW,
    STONETHROW, DRUG, MATER, GEM, BAGGAGE, BELT, SHIELD, SHOES, GLOVE, PET_HEAD = 31, PET_TOOTH, PET_GLOVE, PET_ARMOUR,
    PET_BACK, PET_WING, PET_SHOES,
    TASK = 100, RECHARGEDIS = 500, PETEQUIP = 600, PETZFDI, PETZFSHUI, PETZFHUO, PETZFFENG, EQUIP = 1000,
}

/// <summary>
/// Place compares numbers from FIST = 0 to BOW = 4, so a kind added within that range becomes a
/// weapon by itself. Bracelets and INSTRU share the place RING, earrings and amulets the place
/// AMULET. Pet gear, goods and unknown numbers end in NONE instead of an exception.
/// </summary>
public static class ItemPlaces
{
    /// <summary>Where things of a kind are worn. Rings of the kind RING have no place.</summary>
    public static ItemStorge Place(this ItemType type) => type switch
    {
        >= ItemType.FIST and <= ItemType.BOW or ItemType.BOOMERANG or ItemType.BREAKTHROW or ItemType.STONETHROW => ItemStorge.WEAPON,
        ItemType.HELM => ItemStorge.HEAD,
        ItemType.ARMOUR => ItemStorge.ARMOR,
        ItemType.BRACELET or ItemType.INSTRU => ItemStorge.RING,
        ItemType.NECKLACE => ItemStorge.NECKLACE,
        ItemType.EARRING or ItemType.AMULET => ItemStorge.AMULET,
        ItemType.BELT => ItemStorge.BELT,
        ItemType.SHIELD => ItemStorge.SHIELD,
        ItemType.SHOES => ItemStorge.SHOES,
        ItemType.GLOVE => ItemStorge.GLOVE,
        _ => ItemStorge.NONE,
    };
}

public enum TeamStatus { NONE, LEADER, MEMBER, AFK, PRE_RETURN, PRE_LEAVE, LOGOUT }

public enum ECurrecyType { Diamond = 1, OnLine = 2, Stone = 3, Medal = 8, Active = 10, Score = 11 }

public enum UIPayPlatformType { ATM = 2, OKMART, ELEVEN, FLAMY, MILIFE, HKPAY, TWPAY, WeiXin, ZFB }

/// <summary>
/// The first run ends with Local = 10; BOTTOM_TIP follows TOP_ROLL as 101.
/// </summary>
public enum ChannelType { MAP = 1, TEAM, GUILD, WORLD, JOB, SYSTEM, PRIVATE, ALL_WORLD, WORLD_TEAM, Local, TOP_ROLL = 100, BOTTOM_TIP }

public enum RoleType { NONE, ROLE, PET, PARTNER, MONSTER, NPC, NPC_PET, RIDE_PET, GUILD_BUILD, UIRole = 99, BATTLE }

public enum BattleCmd
{
    /// <summary>
    /// STANDBY is 0, so an unset command is STANDBY and not NONE. The first run ends with EQUIP =
    /// 11, the last with TRIP = 204.
    /// </summary>
    NONE = -2, CHANGECMD, STANDBY, ATTACK, DEFENSE, MAGIC, ITEM, TRICK, TRUMP, PROTECT, CALL, ESCAPE, CAPTURE, EQUIP,
    EVENT = 50, DOT_HOT = 101, NONOESCAPE = 150, TRANS_DEVIL = 200, SPURT, REFLEX, BEATBACK, TRIP,
}

public enum ItemQuality { GRAY, WHITE, GREEN, BLUE, PURPLE, ORANGE, RED }

public enum BattleDamage { NONE, PHYSICAL, MAGIC, HEAL_HP, HEAL_MP, HEAL_SP, MPDAMAGE, SPDAMAGE, DOT_PHYSICAL, DOT_MAGIC, REFLEX_DAMAGE }

/// <summary>
/// Runs clockwise from DOWN = 0 to RIGHT_DOWN = 7, which makes MAX the number of directions. The
/// opposite one is four steps on, modulo 8: LEFT = 2, RIGHT = 6.
/// </summary>
public enum DirEnum { NONE = -1, DOWN, LEFT_DOWN, LEFT, LEFT_UP, UP, RIGHT_UP, RIGHT, RIGHT_DOWN, MAX }

/// <summary>What a figure does, and the number of that animation.</summary>
public enum ActionEnum
{
    /// <summary>
    /// THROW is 12 and 13 has no name, so a loop from MIN to MAX = 21 meets a gap before the riding
    /// actions.
    /// </summary>
    MIN = -1, ATTACK, DAMAGE, DEAD, STAND, WALK, SIT, HAND, HAPPY, ANGRY, SAD, DEFENSE, NOD, THROW,
    RIDE_RIDE = 14, RIDE_SIT, RIDE_STAND, RIDE_RIDE_1, RIDE_RIDE_2, RIDE_RIDE_3, RIDE_RIDE_4, MAX,
}

/// <summary>What the arguments of a system tip stand for.</summary>
public enum SystemPara
{
    /// <summary>
    /// Numbered without a break from None = 0 to PetSkinName = 17; new kinds belong at the end.
    /// </summary>
    None, ItemName, PetName, NpcName, ManorName, CurrencyName, TaskName, MapName, AruaName, TileName, TrailName, SkinName, SkillName,
    PetNameByIndex, AttackCityMonseterName, TaskGroupName, DateA, PetSkinName,
}
