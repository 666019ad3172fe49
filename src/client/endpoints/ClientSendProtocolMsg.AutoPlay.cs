/*
 * Sends the player's settings for automatic play: battle commands, healing, reviving, catching
 * pets, experience items, repeated world chat and the spending of points. Most methods start from
 * an empty request, assign a field only if its argument holds a real value, and pass the result to
 * AskServer. Several methods share one request type and each names its own fields, so changing the
 * role's command leaves the pet's alone. What counts as no value depends on the argument: null for
 * flags and collections, -1 or anything not above 0 for numbers, and null or also empty for texts.
 */
namespace Client;

// Settings travel one by one: whatever a request doesn't name stays as it is, and -1 isn't named.
public static partial class ClientSendProtocolMsg
{
    /// <summary>
    /// There is no unchanged state here: flg is always named, and false is sent just as true is.
    /// </summary>
    public static void SendFastBattleHandle(bool flg, long rid) => AskServer(new WaiGua_FastBattleHandle.request { flg = flg }, rid);

    /// <summary>
    /// Sets the role's first command with its skill and target. Mind the order of the arguments:
    /// rid stands between the target rule and the target, and as it is a long like the rule,
    /// swapping the two compiles.
    /// </summary>
    public static void SendFastBattleRoleSettingChange(
        bool? firstRoleCmdFlg, long firstRoleCmd, string? skillID, string? skillLevel, long firstRoleCmdArgTargetRule, long rid,
        string? firstRoleCmdArgTarget,
        long roleCmdArgTargetRule, long petCmdArgTargetRule)
    {
        var q = new WaiGua_FastBattleSettingChange.request();
        // Null means that the flag wasn't touched. False is a choice of the player and has to be
        // named, which is why HasValue is tested and not the value.
        if (firstRoleCmdFlg.HasValue) q.firstRoleCmdFlg = firstRoleCmdFlg.Value;
        // Only a command above 0 is named, so 0 can't be used to reset it.
        if (firstRoleCmd > 0) q.firstRoleCmd = firstRoleCmd;
        // Empty counts as not given, as null does, so a skill that was set can be replaced through
        // this method but not cleared.
        if (!string.IsNullOrEmpty(skillID)) q.firstRoleCmdArg = skillID;
        if (!string.IsNullOrEmpty(skillLevel)) q.firstRoleCmdArgEx = skillLevel;
        if (!string.IsNullOrEmpty(firstRoleCmdArgTarget)) q.firstRoleCmdArgTarget = firstRoleCmdArgTarget;
        // Rule 0 passes this test and is sent; only -1 stands for unchanged.
        if (firstRoleCmdArgTargetRule != -1) q.firstRoleCmdArgTargetRule = firstRoleCmdArgTargetRule;
        if (roleCmdArgTargetRule != -1) q.roleCmdArgTargetRule = roleCmdArgTargetRule;
        if (petCmdArgTargetRule != -1) q.petCmdArgTargetRule = petCmdArgTargetRule;
        // The request goes out even if no field was named.
        AskServer(q, rid);
    }

    /// <summary>
    /// Names a single field of the request that also carries the first commands, so those stay as
    /// they are.
    /// </summary>
    public static void SendFastBattleRoleSettingTPChange(bool? isAutoEscape, long rid)
    {
        var q = new WaiGua_FastBattleSettingChange.request();
        if (isAutoEscape.HasValue) q.isAutoEscape = isAutoEscape.Value;
        AskServer(q, rid);
    }

    /// <summary>
    /// The pet's counterpart of SendFastBattleRoleSettingChange, with the same tests and the same
    /// request type but only firstPet fields. Here too rid comes before the target.
    /// </summary>
    public static void SendFastBattlePetSettingChange(
        bool? firstPetCmdFlg, long firstPetCmd, string? skillID, string? skillLevel, long firstPetCmdArgTargetRule, long rid,
        string? firstPetCmdArgTarget)
    {
        var q = new WaiGua_FastBattleSettingChange.request();
        if (firstPetCmdFlg.HasValue) q.firstPetCmdFlg = firstPetCmdFlg.Value;
        if (firstPetCmd > 0) q.firstPetCmd = firstPetCmd;
        if (!string.IsNullOrEmpty(skillID)) q.firstPetCmdArg = skillID;
        if (!string.IsNullOrEmpty(skillLevel)) q.firstPetCmdArgEx = skillLevel;
        if (!string.IsNullOrEmpty(firstPetCmdArgTarget)) q.firstPetCmdArgTarget = firstPetCmdArgTarget;
        if (firstPetCmdArgTargetRule != -1) q.firstPetCmdArgTargetRule = firstPetCmdArgTargetRule;
        AskServer(q, rid);
    }

    /// <summary>
    /// What the role does when health is low. Role, pet and item share this request type, and each
    /// of the three methods names only the fields with its own prefix. With 30, -1 and -1 as the
    /// three percentages only hpRoleHpRolePer is named and the other two limits stay.
    /// </summary>
    public static void SendFastBattleRoleSettingHpChange(
        bool? hpRoleCmdFlg, string? hpRoleCmdArg, string? hpRoleCmdArgEx, long hpRoleHpRolePer, long hpRoleHpPetPer,
        long hpRoleHpRidePer, long rid)
    {
        var q = new WaiGua_FastBattleSettingHpChange.request();
        if (hpRoleCmdFlg.HasValue) q.hpRoleCmdFlg = hpRoleCmdFlg.Value;
        // Only null is skipped here, so an empty text is assigned and sent, unlike the skill of
        // the first command.
        if (hpRoleCmdArg != null) q.hpRoleCmdArg = hpRoleCmdArg;
        if (hpRoleCmdArgEx != null) q.hpRoleCmdArgEx = hpRoleCmdArgEx;
        if (hpRoleHpRolePer != -1) q.hpRoleHpRolePer = hpRoleHpRolePer;
        if (hpRoleHpPetPer != -1) q.hpRoleHpPetPer = hpRoleHpPetPer;
        if (hpRoleHpRidePer != -1) q.hpRoleHpRidePer = hpRoleHpRidePer;
        AskServer(q, rid);
    }

    /// <summary>
    /// The pet's version, where the middle part of a name tells whose command it is and the end
    /// whose health is measured: hpPetHpRolePer belongs to the pet's command and looks at the role.
    /// </summary>
    public static void SendFastBattlePetSettingHpChange(
        bool? hpPetCmdFlg, string? hpPetCmdArg, string? hpPetCmdArgEx, long hpPetHpRolePer, long hpPetHpPetPer,
        long hpPetHpRidePer, long rid)
    {
        var q = new WaiGua_FastBattleSettingHpChange.request();
        if (hpPetCmdFlg.HasValue) q.hpPetCmdFlg = hpPetCmdFlg.Value;
        if (hpPetCmdArg != null) q.hpPetCmdArg = hpPetCmdArg;
        if (hpPetCmdArgEx != null) q.hpPetCmdArgEx = hpPetCmdArgEx;
        if (hpPetHpRolePer != -1) q.hpPetHpRolePer = hpPetHpRolePer;
        if (hpPetHpPetPer != -1) q.hpPetHpPetPer = hpPetHpPetPer;
        if (hpPetHpRidePer != -1) q.hpPetHpRidePer = hpPetHpRidePer;
        AskServer(q, rid);
    }

    /// <summary>
    /// The item has a flag and three limits but no command arguments, as the request is given none
    /// to choose an item by.
    /// </summary>
    public static void SendFastBattleWPSettingHpChange(bool? hpItemCmdFlg, long hpItemHpRolePer, long hpItemHpPetPer,
        long hpItemHpRidePer, long rid)
    {
        var q = new WaiGua_FastBattleSettingHpChange.request();
        if (hpItemCmdFlg.HasValue) q.hpItemCmdFlg = hpItemCmdFlg.Value;
        // A limit of 0 is named and so replaces the earlier one.
        if (hpItemHpRolePer != -1) q.hpItemHpRolePer = hpItemHpRolePer;
        if (hpItemHpPetPer != -1) q.hpItemHpPetPer = hpItemHpPetPer;
        if (hpItemHpRidePer != -1) q.hpItemHpRidePer = hpItemHpRidePer;
        AskServer(q, rid);
    }

    /// <summary>
    /// The item for mana has a request type of its own; the skills of role and pet for the same
    /// purpose travel in WaiGua_FastBattleSettingMpSkillChange.
    /// </summary>
    public static void SendFastBattleSettingMpChange(bool? MpRoleItemFlg, long MpRoleItemPer, long rid)
    {
        var q = new WaiGua_FastBattleSettingMpChange.request();
        if (MpRoleItemFlg.HasValue) q.MpRoleItemFlg = MpRoleItemFlg.Value;
        if (MpRoleItemPer != -1) q.MpRoleItemPer = MpRoleItemPer;
        AskServer(q, rid);
    }

    /// <summary>
    /// Shares its request type with the pet's version below, which fills the mpPet fields.
    /// </summary>
    public static void SendFastBattleSettingRoleMpChange(bool? mpRoleCmdFlg, string? mpRoleCmdArg, string? mpRoleCmdArgEx,
        long mpRoleMpRolePer, long rid)
    {
        var q = new WaiGua_FastBattleSettingMpSkillChange.request();
        if (mpRoleCmdFlg.HasValue) q.mpRoleCmdFlg = mpRoleCmdFlg.Value;
        // Skill and level are tested apart, so one can be changed without the other; a caller that
        // changes the skill has to pass the level too if it differs.
        if (!string.IsNullOrEmpty(mpRoleCmdArg)) q.mpRoleCmdArg = mpRoleCmdArg;
        if (!string.IsNullOrEmpty(mpRoleCmdArgEx)) q.mpRoleCmdArgEx = mpRoleCmdArgEx;
        if (mpRoleMpRolePer != -1) q.mpRoleMpRolePer = mpRoleMpRolePer;
        AskServer(q, rid);
    }

    public static void SendFastBattleSettingPetMpChange(bool? mpPetCmdFlg, string? mpPetCmdArg, string? mpPetCmdArgEx,
        long mpPetMpRolePer, long rid)
    {
        var q = new WaiGua_FastBattleSettingMpSkillChange.request();
        if (mpPetCmdFlg.HasValue) q.mpPetCmdFlg = mpPetCmdFlg.Value;
        if (!string.IsNullOrEmpty(mpPetCmdArg)) q.mpPetCmdArg = mpPetCmdArg;
        if (!string.IsNullOrEmpty(mpPetCmdArgEx)) q.mpPetCmdArgEx = mpPetCmdArgEx;
        if (mpPetMpRolePer != -1) q.mpPetMpRolePer = mpPetMpRolePer;
        AskServer(q, rid);
    }

    /// <summary>
    /// Reviving by skill. Reviving by item uses the same request type with reviveItem fields, so
    /// either can be changed without naming the other.
    /// </summary>
    public static void SendFastBattleSettingReviveSkillChange(bool? reviveRoleFlg, string? reviveRoleCmdArg, string? reviveRoleCmdArgEx,
        long reviveTargetRule, long rid)
    {
        var q = new WaiGua_FastBattleSettingReviveSkillChange.request();
        if (reviveRoleFlg.HasValue) q.reviveRoleFlg = reviveRoleFlg.Value;
        if (!string.IsNullOrEmpty(reviveRoleCmdArg)) q.reviveRoleCmdArg = reviveRoleCmdArg;
        if (!string.IsNullOrEmpty(reviveRoleCmdArgEx)) q.reviveRoleCmdArgEx = reviveRoleCmdArgEx;
        if (reviveTargetRule != -1) q.reviveTargetRule = reviveTargetRule;
        AskServer(q, rid);
    }

    public static void SendFastBattleSettingReviveWPlChange(bool? reviveItemFlg, long reviveItemTargetRule, long rid)
    {
        var q = new WaiGua_FastBattleSettingReviveSkillChange.request();
        if (reviveItemFlg.HasValue) q.reviveItemFlg = reviveItemFlg.Value;
        if (reviveItemTargetRule != -1) q.reviveItemTargetRule = reviveItemTargetRule;
        AskServer(q, rid);
    }

    /// <summary>
    /// Which pet to catch and at what health. SendCatchPetSettingDQ fills the remaining fields of
    /// the same request.
    /// </summary>
    public static void SendCatchPetSetting(bool? catchPetSettingFlg, long petId, long hp, bool? autoSaveDepot, long rid)
    {
        var q = new WaiGua_CatchPetSetting.request();
        if (catchPetSettingFlg.HasValue) q.catchPetSettingFlg = catchPetSettingFlg.Value;
        // A petId has to be above 0 to be named, whereas hp may be 0 and is left out only at -1.
        if (petId > 0) q.petId = petId;
        if (hp != -1) q.hp = hp;
        if (autoSaveDepot.HasValue) q.autoSaveDepot = autoSaveDepot.Value;
        AskServer(q, rid);
    }

    /// <summary>
    /// The three numbers are tested one by one, so any of them can change alone: with 5, -1 and 0
    /// gj and mj are named and fy is not.
    /// </summary>
    public static void SendCatchPetSettingDQ(bool? autoDelete, long gj, long fy, long mj, long rid)
    {
        var q = new WaiGua_CatchPetSetting.request();
        if (autoDelete.HasValue) q.autoDelete = autoDelete.Value;
        if (gj != -1) q.gj = gj;
        if (fy != -1) q.fy = fy;
        if (mj != -1) q.mj = mj;
        AskServer(q, rid);
    }

    public static void SendCatchPetSettingDelInfo(long petId, long beginIndex, long lastIndex, long rid) =>
        AskServer(new WaiGua_CatchPetSettingDelInfo.request { petId = petId, beginIndex = beginIndex, lastIndex = lastIndex }, rid);

    /// <summary>
    /// Pet indexes follow the rule of -1, so index 0 is sent as a choice.
    /// </summary>
    public static void SendNomalSettingHandlePet(
        long fightPetIndex, long ridePetIndex, bool? autoChangeFightPetFlg, Dictionary<long,
        WaiGua_NomalSettingHandlePet.request.autoChangeFightPetSetInfo>? autoChangeFightPetSet, long rid)
    {
        var q = new WaiGua_NomalSettingHandlePet.request();
        if (fightPetIndex != -1) q.fightPetIndex = fightPetIndex;
        if (ridePetIndex != -1) q.ridePetIndex = ridePetIndex;
        if (autoChangeFightPetFlg.HasValue) q.autoChangeFightPetFlg = autoChangeFightPetFlg.Value;
        // The caller's dictionary is assigned as a whole. There is no way here to name a single
        // entry, so it should hold all that the caller wants to send.
        if (autoChangeFightPetSet != null) q.autoChangeFightPetSet = autoChangeFightPetSet;
        AskServer(q, rid);
    }

    public static void SendNomalSettingEatExpItem(bool? autoEatExpItemFlg, List<long>? eatTypeList, long rid)
    {
        var q = new WaiGua_NomalSettingEatExpItem.request();
        if (autoEatExpItemFlg.HasValue) q.autoEatExpItemFlg = autoEatExpItemFlg.Value;
        // An empty list differs from null: it is assigned, and means that no type is chosen rather
        // than that the choice is unchanged.
        if (eatTypeList != null) q.eatTypeList = eatTypeList;
        // The request passes through Emptied.Mark before it is sent, which the other settings here
        // don't need or do; keep it when changing this method, as eatTypeList may be empty.
        AskServer(Emptied.Mark(q), rid);
    }

    public static void SendAutoEatOffLineItem(bool flg, long rid) => AskServer(new WaiGua_AutoEatOffLineItem.request { flg = flg }, rid);

    /// <summary>
    /// Healing by skill, the item for mana and its use when the bag is full are three independent
    /// settings in one request. Each has its own flag, and a flag can be switched without repeating
    /// its numbers.
    /// </summary>
    public static void SendNomalSettingHandleHeal(
        bool? autoRoleSkillHealFlg, long autoRoleSkillHealSkillId, long autoRoleSkillHealSkillLevel, long autoRoleSkillHealRolePer,
        long autoRoleSkillHealPetPer, bool? autoItemMpFlg, long autoItemMpPer, bool? autoUseMpItemBagFullFlg,
        long autoUseMpItemBagFullNum, long rid)
    {
        var q = new WaiGua_NomalSettingHandleHeal.request();
        if (autoRoleSkillHealFlg.HasValue) q.autoRoleSkillHealFlg = autoRoleSkillHealFlg.Value;
        // Id and level count only above 0, while the percentages below count from 0 on.
        if (autoRoleSkillHealSkillId > 0) q.autoRoleSkillHealSkillId = autoRoleSkillHealSkillId;
        if (autoRoleSkillHealSkillLevel > 0) q.autoRoleSkillHealSkillLevel = autoRoleSkillHealSkillLevel;
        if (autoRoleSkillHealRolePer != -1) q.autoRoleSkillHealRolePer = autoRoleSkillHealRolePer;
        if (autoRoleSkillHealPetPer != -1) q.autoRoleSkillHealPetPer = autoRoleSkillHealPetPer;
        if (autoItemMpFlg.HasValue) q.autoItemMpFlg = autoItemMpFlg.Value;
        if (autoItemMpPer != -1) q.autoItemMpPer = autoItemMpPer;
        if (autoUseMpItemBagFullFlg.HasValue) q.autoUseMpItemBagFullFlg = autoUseMpItemBagFullFlg.Value;
        if (autoUseMpItemBagFullNum != -1) q.autoUseMpItemBagFullNum = autoUseMpItemBagFullNum;
        AskServer(q, rid);
    }

    /// <summary>
    /// With a petId in place of flag and list this sends the request to clean the records of
    /// deleted pets, not the setting for experience items.
    /// </summary>
    public static void SendNomalSettingEatExpItem(long petId, long rid)
    {
        var q = new WaiGua_CatchPetSettingCleanDelInfo.request();
        // Without a petId above 0 the request still goes out, only with no pet named.
        if (petId > 0) q.petId = petId;
        AskServer(q, rid);
    }

    public static void SendGetAutoTalkToWorldInfo(long rid) => AskServer(new WaiGua_GetAutoTalkToWorldInfo.request(), rid);

    /// <summary>
    /// One request serves for adding a text, switching the two flags, setting the delay and
    /// deleting an entry. Callers leave out what they don't mean by passing null, or 0 for the last
    /// two numbers.
    /// </summary>
    public static void SendAddAutoTalkToWorldInfo(AutoTalkInfo? autoTalkInfo, bool? talkFlg, bool? colorTalkFlg, long delayTime,
        long delTalkIndex, long rid)
    {
        var q = new WaiGua_AddAutoTalkToWorldInfo.request();
        if (autoTalkInfo != null) q.autoTalkInfo = autoTalkInfo;
        if (talkFlg.HasValue) q.talkFlg = talkFlg.Value;
        if (colorTalkFlg.HasValue) q.colorTalkFlg = colorTalkFlg.Value;
        if (delayTime > 0) q.delayTime = delayTime;
        // Only an index above 0 is named, so 0 deletes nothing.
        if (delTalkIndex > 0) q.delTalkIndex = delTalkIndex;
        AskServer(q, rid);
    }

    public static void SendAutoTalkToWorldInfoChangeIndex(long beginIndex, long toIndex, long rid) =>
        AskServer(new WaiGua_AutoTalkToWorldInfoChangeIndex.request { beginIndex = beginIndex, toIndex = toIndex }, rid);

    /// <summary>
    /// Only the index is sent and not the wanted state, so the caller can't ask for open or for
    /// closed in particular.
    /// </summary>
    public static void SendAutoTalkToWorldInfoOpenOrClose(long index, long rid) =>
        AskServer(new WaiGua_AutoTalkToWorldInfoOpenOrClose.request { index = index }, rid);
    public static void SendAutoTalkToDelWorldInfo(long index, long rid) =>
        AskServer(new WaiGua_AutoTalkToDelWorldInfo.request { index = index }, rid);

    /// <summary>
    /// The lists of points, the kind of distribution and the flag for all roles can each be changed
    /// alone; a kind of 0 is named.
    /// </summary>
    public static void SendAutoRolePointSet(Dictionary<long, diyPointListInfo>? autoPointDiyList, long autoSetPointType,
        bool? allRoleSetFlg, long rid)
    {
        var q = new WaiGua_AutoRolePointSet.request();
        if (autoPointDiyList != null) q.autoPointDiyList = autoPointDiyList;
        if (autoSetPointType != -1) q.autoSetPointType = autoSetPointType;
        if (allRoleSetFlg.HasValue) q.allRoleSetFlg = allRoleSetFlg.Value;
        AskServer(q, rid);
    }
}
