/*
 * Gives names to fixed row numbers, so that code can ask for a row without writing its number; the
 * values are keys of data and must change together with it.
 */
namespace Data;

/// <summary>Rows of NpcScript that the program knows by number.</summary>
public enum NpcConst
{
    NpcAnwserScript = 3098,
    NpcPkSystemScript = 3142,
    NpcItemReleaseScript = 3464,
    NpcStoreScript = 300000,
    NpcSavePointScript = 300001,
    NpcResetScript = 300002,
    /// <summary>
    /// The same number as the name above: both compare equal, and one switch can't have a case for
    /// each.
    /// </summary>
    NpcReserveHpMpScript = 300002,
    NpcOpenItemDepotScript = 300004,
    NpcOpenPetDepotScript = 300005,
    NpcPetSkillScript = 300006,
    NpcJoinBusScript = 300007,
    NpcJoinAirPlanScript = 300008,
    NpcAddBeautyBuffScript = 300010,
    NpcCallFamilyMemberScript = 300011,
    NpcJoinFamilyBattleScript = 300012,
    NpcWarpToFamilyBattleMapScript = 300013,
    NpcComposeScript = 300014,
    NpcAddLuckBuffScript = 300015,
    NpcWarpConditionScript = 300017,
    NpcPickupPetNpcScript = 300020,
    NpcOutFamilyBattleMapScript = 300023,
    NpcTransmigraPet = 999999994,
    NpcTransferScript = 999999995,
    NpcBattleScript = 999999996,
    NpcTaskAcceptScript = 999999997,
    NpcTaskFinishScript = 999999998,
    NpcDefaultMsgScript = 999999999,
    /// <summary>
    /// Another name for the value above.
    /// </summary>
    NpcDefaultTalkMsg = 999999999,
}
