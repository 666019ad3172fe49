/*
 * Turns calls about a player's role, such as appearance, flags, point plans and renaming, into
 * protocol request objects for the server. A method fills one request and passes it to a sending
 * helper with the id of the role it is sent for, as the last argument. The methods return nothing
 * and take no callback, so a caller cannot read an answer or a refusal from the call itself. Which
 * helper is used belongs to the message: switching between Tell and AskServer changes how it is
 * sent, not only how the line reads.
 */
namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendRoleMakeCheck(long checkType, long checkValue, long rid) =>
        Tell(new NewRole_MakeCheck.request { checktType = checkType, checktValue = checkValue }, rid);

    public static void SendRoleLoopBattle(long rid) => Tell(new Role_LoopBattle.request(), rid);
    public static void SendRoleUnLoopBattle(long _rid) => Tell(new Role_UnLoopBattle.request(), _rid);
    public static void SendRoleBackRecord(long rid) => AskServer(new Role_BackRecord.request(), rid);

    /// <summary>
    /// The caller chooses through isTrue whether the message is sent with a session, so this goes
    /// to SendProtocolMsg directly and not through a helper.
    /// </summary>
    public static void SendRoleNomalHandle(long type, long extra, string? str, bool isTrue, long _rid)
    {
        var q = new Role_NomalHandle.request { type = type, extra = extra };
        // Null and empty text leave q.str unassigned.
        if (!string.IsNullOrEmpty(str)) q.str = str;
        SendProtocolMsg(q, session: isTrue, rid: _rid);
    }

    /// <summary>
    /// The list names this request's own protocol; nameof keeps it in step if the type is renamed.
    /// </summary>
    public static void SendRoleRandTask(long type, long extra, long rid) =>
        AskAfter([nameof(Role_RandTask)], new Role_RandTask.request { type = type, extra = extra }, rid);
    public static void SendRoleEveryDayReward(long day, long extra, long rid) =>
        Tell(new Role_EveryDayReward.request { day = day, extra = extra }, rid);
    public static void SendRoleActive(long type, long rid) => AskServer(new Role_Active.request { type = type }, rid);
    /// <summary>
    /// Builds the same request as SendRoleModifyFlag does for RoleModifyType.TeamJoinFlag.
    /// </summary>
    public static void SendRoleTeamJoin(bool flag, long rid) => Tell(new Role_RoleModifyFlag.request { teamJoinFlag = flag }, rid);

    /// <summary>
    /// Assigns just the flag that type selects and leaves the others unset, so one call changes one
    /// setting whether flag is true or false.
    /// </summary>
    public static void SendRoleModifyFlag(RoleModifyType type, bool flag, long rid)
    {
        var q = new Role_RoleModifyFlag.request();
        // A new RoleModifyType member needs its own case, because a value without one still
        // reaches Tell, with no flag assigned.
        switch (type)
        {
            case RoleModifyType.TeamJoinFlag: q.teamJoinFlag = flag; break;
            case RoleModifyType.TeamInviteFlag: q.teamInviteFlag = flag; break;
            case RoleModifyType.SystemPushFlag: q.systemPushFlag = flag; break;
            case RoleModifyType.PvpInviteFlag: q.pvpInviteFlag = flag; break;
            case RoleModifyType.GuildInviteFlag: q.guildInviteFlag = flag; break;
            case RoleModifyType.EatMeatFlag: q.eatMeatFlag = flag; break;
            case RoleModifyType.AutoEncountFlag: q.autoEncountFlag = flag; break;
            case RoleModifyType.TradeInviteFlag: q.tradeInviteFlag = flag; break;
        }

        Tell(q, rid);
    }

    /// <summary>
    /// Uses the general request with type 49. The cast to int matters: interpolating the enum
    /// itself would write the member's name, while a member with value 3 must go out as "3".
    /// </summary>
    public static void SendRoleChangeImage(long img, RewardType rewardType, long rid) =>
        Tell(new Role_NomalHandle.request { type = 49, extra = img, str = $"{(int)rewardType}" }, rid);

    /// <summary>
    /// The enum travels as its number, so renumbering ERoleMakeupType changes what the server
    /// receives here and in the wing, arua, tile and trail methods below.
    /// </summary>
    public static void SendRoleSwitchSkin(long skinId, ERoleMakeupType action, long rid) =>
        AskServer(new Role_SwitchSkin.request { skinId = skinId, action = (long)action }, rid);

    public static void SendRoleSwitchWing(long wingId, ERoleMakeupType action, long rid) =>
        AskServer(new NewRole_NewSwitchWing.request { Id = wingId, action = (long)action }, rid);

    public static void SendRoleSwitchArua(long aruaId, ERoleMakeupType action, long rid) =>
        AskServer(new NewRole_NewSwitchArua.request { Id = aruaId, action = (long)action }, rid);

    /// <summary>
    /// The parameter is called aruaId, but it fills the Id of a tile request, so pass the id of a
    /// tile.
    /// </summary>
    public static void SendRoleSwitchTile(long aruaId, ERoleMakeupType action, long rid) =>
        AskServer(new NewRole_NewSwitchTile.request { Id = aruaId, action = (long)action }, rid);

    /// <summary>
    /// Here too aruaId is the id for the request named after the method, a trail.
    /// </summary>
    public static void SendRoleSwitchTrail(long aruaId, ERoleMakeupType action, long rid) =>
        AskServer(new NewRole_NewSwitchTrail.request { Id = aruaId, action = (long)action }, rid);

    /// <summary>
    /// A null or empty name sends nothing and raises no error, so the caller has to tell the
    /// player. A name of spaces alone passes this check.
    /// </summary>
    public static void SendChangeRoleName(string? name, long rid)
    {
        if (!string.IsNullOrEmpty(name))
            AskServer(new Role_NewChangeRoleName.request { newName = name }, rid);
    }

    /// <summary>
    /// Shares Role_NomalHandle with SendRoleChangeImage and others; type 10 is what marks the text
    /// as a key.
    /// </summary>
    public static void SendRoleCDKEY(string key, long rid) => Tell(new Role_NomalHandle.request { type = 10, str = key }, rid);

    public static void SendRoleAddBasePoint(long addVit, long addStam, long addStr, long addSpeed, long rid) =>
        TellAfter([nameof(Role_RoleAddBasePoint)],
            new Role_RoleAddBasePoint.request { addVit = addVit, addStam = addStam, addStr = addStr, addSpeed = addSpeed }, rid);

    /// <summary>
    /// EPointSaveAction is shared with SendRoleAttributePlanSave, so its numbers serve two
    /// protocols.
    /// </summary>
    public static void SendRolePointSave(EPointSaveAction action, long addIndex, long rid) =>
        AskServer(new Role_RolePointSave.request { action = (long)action, addIndex = addIndex }, rid);

    public static void SendGetRolePointSave(long rid) => AskServer(new Role_GetRolePointSave.request(), rid);

    /// <summary>
    /// Currency comes first, then the four elements. All are long, so swapped arguments would still
    /// compile.
    /// </summary>
    public static void SendChangeRoleAttribute(long currency, long earth, long water, long fire, long wind, long rid) =>
        AskServer(new Role_changeRoleAttribute.request { currency = currency, earth = earth, water = water, fire = fire, wind = wind },
            rid);

    public static void SendGetRoleAttributePlan(long rid) => AskServer(new Role_GetRoleAttributePlan.request(), rid);

    public static void SendRoleAttributePlanSave(EPointSaveAction action, long addIndex, long rid) =>
        AskServer(new Role_RoleAttributePlanSave.request { action = (long)action, addIndex = addIndex }, rid);

    /// <summary>
    /// Two role ids meet here: rid goes inside the request as changeRid, while protoclRid is the
    /// role the message is sent for. Both are long, so the compiler will not catch a swap.
    /// </summary>
    public static void SendSwitchRoleMange(long rid, ERoleAction action, long changeSkillId, long changeSkillLevel,
        long changeCmdType, long protoclRid) =>
        AskServer(new Role_SwitchRoleMange.request
        {
            changeRid = rid,
            action = (long)action,
            changeSkillId = changeSkillId,
            changeSkillLevel = changeSkillLevel,
            changeCmdType = changeCmdType,
        }, protoclRid);

    /// <summary>
    /// getRid is filled even when isGetAll is true.
    /// </summary>
    public static void SendSwitchRoleGetInfo(bool isGetAll, long rid, long ownRid) =>
        AskServer(new Role_SwitchRoleGetInfo.request { getAll = isGetAll, getRid = rid }, ownRid);
    public static void SendGetRoleDetail(long rid, long ownRid) => AskServer(new Role_GetRoleDetail.request { showRid = rid }, ownRid);
    public static void SendRoleDigTreasure(long id, long map, long x, long y, long rid) =>
        AskServer(new Role_DigTreasure.request { ID = id, map = map, x = x, y = y }, rid);
    public static void SendRealHideMode(long rid) => AskServer(new NewRole_RealHideMode.request(), rid);

    public static void SendHealBySkill(long skillId, long skillLevel, long targetRid, long targetRidPetIndex, long rid) =>
        AskServer(new NewRole_HealBySkill.request
        {
            skillId = skillId,
            skillLevel = skillLevel,
            targetRid = targetRid,
            targetRidPetIndex = targetRidPetIndex,
        }, rid);

    /// <summary>
    /// Despite the name, the message built is NewRole_RoleAfk.
    /// </summary>
    public static void SendRoleOffLine(long rid) => AskServer(new NewRole_RoleAfk.request(), rid);
    public static void SendGetRoleMagicInfo(long rid) => AskServer(new NewRole_GetRoleMagicInfo.request(), rid);
}
