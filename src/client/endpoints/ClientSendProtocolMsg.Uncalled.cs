/*
 * Builds requests for a wide mix of areas: guilds, payment, account and server list, role
 * creation, teams, pets and the transfer of items between roles. Account calls share
 * AskServerAtOnce, which sends with role id 0, and the three server list methods share the
 * ServerList builder. Some team and payment methods test local data first and return silently when
 * the test fails, so a call is no proof that a message went out. Optional text and indexes are
 * often left unassigned when empty or not above zero; the exceptions are noted where they matter.
 */
using System.Globalization;

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public static partial class ClientSendProtocolMsg
{
    public static void SendItemUnLockDepot(long clean, long rid) => AskServer(new Item_UnLockDepot.request { clean = clean }, rid);

    /// <summary>The data is what the question's box has carried along: the role id of who invites.</summary>
    public static void SendGuildInviteGuild(bool result, object data, long rid) =>
        Tell(new Guild_InviteGuildResponse.request { result = result, inviteRid = (long)data }, rid);

    /// <summary>
    /// The declaration comes before the name. Both are strings, so a swap would compile and found a
    /// guild with the two exchanged.
    /// </summary>
    public static void SendCreateGuild(string declar, string name, long sprite, long icon, long rid) =>
        AskServer(new Guild_CreateGuild.request { guildDeclar = declar, guildName = name, guildSprite = sprite, guildIcon = icon }, rid);

    public static void SendGuildLevelUpBuild(long type, long rid) => AskServer(new Guild_LevelUpBuild.request { buildType = type }, rid);
    public static void SendGuildDeleteBuild(long type, long rid) => AskServer(new Guild_DeleteBuild.request { buildType = type }, rid);
    public static void SendGuildGetBuildTask(long type, long rid) => AskServer(new Guild_GetBuildTask.request { buildType = type }, rid);
    public static void SendGuildRefreshApplyList(long id, long rid) => Tell(new Guild_RefreshApplyList.request { guildId = id }, rid);
    public static void SendGuildList(long page, long rid) => AskServer(new Guild_GuildList.request { page = page }, rid);
    public static void SendGetGuildInfo(long rid) => Tell(new Guild_GetGuildInfo.request(), rid);
    public static void SendGuildApplyGuild(long id, long rid) => AskServer(new Guild_ApplyGuild.request { guildId = id }, rid);
    public static void SendGuildDisbandGuild(long rid) => Tell(new Guild_DisbandGuild.request(), rid);
    public static void SendGuildExit(long rid) => Tell(new Guild_GuildExit.request(), rid);

    public static void SendGuildAutoReciveModify(long id, bool autoFlag, long rid) =>
        Tell(new Guild_AutoReciveModify.request { guildId = id, autoFlag = autoFlag }, rid);

    public static void SendGuildCleanApplyList(long id, long rid) => Tell(new Guild_CleanApplyList.request { guildId = id }, rid);
    public static void SendGuildMakeRideInvite(long type, long rid) => AskServer(new Guild_MakeRideInvite.request { type = type }, rid);
    public static void SendGuildModifyDeclare(string declare, long rid) =>
        AskServer(new Guild_ModifyDeclare.request { declare = declare }, rid);
    public static void SendGuildWarpGuildMap(long rid) => Tell(new Guild_WarpGuildMap.request(), rid);
    /// <summary>
    /// rid is the member who is removed and ownRid the role that gives the order.
    /// </summary>
    public static void SendGuildKick(long rid, long ownRid) => Tell(new Guild_GuildKick.request { guildMemberRid = rid }, ownRid);

    /// <summary>
    /// Both flags are always assigned, so changeZz goes out beside promotion whichever way that is
    /// set.
    /// </summary>
    public static void SendGuildPromotion(long rid, bool promotion, bool changeZz, long ownRid) =>
        Tell(new Guild_GuildPromotion.request { guildMemberRid = rid, isPromotion = promotion, isChangeZz = changeZz }, ownRid);

    public static void SendBuyGuildShop(long itemId, long num, long rid) =>
        AskServer(new Guild_BuyGuildShop.request { itemId = itemId, itemNum = num }, rid);

    /// <summary>
    /// The manor is not an argument: its id is read from the GuildInfo held for rid at the moment
    /// of the call, so that data must be up to date first.
    /// </summary>
    public static void SendGuildExitManorFight(long rid) =>
        AskServer(new Guild_ExitManorFight.request { manorId = MultiDataMgr<GuildInfo>.GetEx(rid).manorId }, rid);

    public static void SendGuildGetAllManorGuild(long rid) => AskServer(new Guild_GetAllManorGuild.request(), rid);
    public static void SendGuildAgreeApplyGuild(long rid, long ownRid) =>
        Tell(new Guild_AgreeApplyGuild.request { applyRid = rid }, ownRid);
    public static void SendGuildRefuseApplyGuild(long rid, long ownRid) =>
        Tell(new Guild_RefuseApplyGuild.request { applyRid = rid }, ownRid);

    public static void SendGuildPlaceBuild(long type, long x, long y, long rid) =>
        AskServer(new Guild_PlaceBuild.request { buildType = type, x = x, y = y }, rid);

    public static void SendGuildMoveBuild(long type, long x, long y, long npcIndex, long rid) =>
        AskServer(new Guild_MoveBuild.request { buildType = type, x = x, y = y, npcIndex = npcIndex }, rid);

    public static void SendGuildGetFamilyBattleInfo(long id, long rid) =>
        AskServer(new Guild_GetFamilyBattleInfo.request { manorId = id }, rid);
    public static void SendInviteGuild(long rid, long ownRid) => Tell(new Guild_InviteGuild.request { inviteRid = rid }, ownRid);
    /// <summary>
    /// One request type serves three methods, and status tells them apart: 3 here, 1 in
    /// SendPutOutPK, and the caller's number in SendWatchPK.
    /// </summary>
    public static void SendActivityPK(long rid) => AskServer(new Guild_PkGameList.request { status = 3 }, rid);

    /// <summary>
    /// Rid and rid differ only in their first letter. Rid goes out as num; rid is the sender, whose
    /// record supplies type. SendWatchPK(50, 2, 7) sends num 50, status 2, and as type the id in
    /// the record for 7.
    /// </summary>
    public static void SendWatchPK(long Rid, int status, long rid) =>
        AskServer(new Guild_PkGameList.request { status = status, type = Of(rid).rid, num = Rid }, rid);

    /// <summary>
    /// Here type and num hold the two Hb values, where SendWatchPK puts role ids in the same
    /// fields. The role's own id goes into the rid field, which the other two leave unassigned.
    /// </summary>
    public static void SendPutOutPK(long m_PkGame_PkType, long m_PkGame_HbType, long m_PkGame_HbNum, long rid) =>
        AskServer(new Guild_PkGameList.request
        {
            rid = Of(rid).rid,
            pkType = m_PkGame_PkType,
            status = 1,
            type = m_PkGame_HbType,
            num = m_PkGame_HbNum,
        }, rid);

    public static void SendItemLuckDraw(long id, long extra, long rid) =>
        AskServer(new Item_LuckDraw.request { ID = id, extra = extra }, rid);
    public static void SendSimReCharge(int rechargeId, long rid) =>
        AskServer(new Other_simRecharge.request { rechargeId = rechargeId }, rid);
    public static void SendSetPayPalPay(long tradeId, long rid) => AskServer(new ReCharge_SetPayPalPay.request { id = tradeId }, rid);

    public static void SendSetXollaPay(string invoicId, string code, string token, long tradeId, long rid) =>
        AskServer(new ReCharge_SetXollaPay.request { invoicId = invoicId, code = code, token = token, tradeId = tradeId }, rid);

    public static void SendEmailFetchAttach(long index, long rid) => Tell(new Email_FetchAttach.request { emailIndex = index }, rid);
    public static void SendDeleteFriend(long rid, long ownRid) => Tell(new Friend_DeleteFriend.request { deleteRid = rid }, ownRid);
    /// <summary>
    /// Switching on and off differ only in the command text given to SwitchAutoBattle.
    /// </summary>
    public static void SendAutoBattle() => SwitchAutoBattle("S");
    public static void SendUnAutoBattle() => SwitchAutoBattle("NC");

    /// <summary>
    /// Works through the ordinary battle command with all arguments but changeCmd fixed, so both
    /// switches stay alike. No role id is taken or passed.
    /// </summary>
    private static void SwitchAutoBattle(string changeCmd) =>
        SendBattleBattleRoleCmd(RoleType.ROLE, BattleCmd.ESCAPE, 0, "", "", null, changeCmd, BattleCmd.ATTACK, "", "", 0, 99999, 0);

    /// <summary>
    /// For a caller that holds the account details itself; the shorter overload takes them from
    /// Role.
    /// </summary>
    public static void SendSystemServerList(long language, string? token, string? pcId, string? phone, string? passWord,
        string? tRid, string? cdKey) =>
        AskServerAtOnce(ServerList(language, token, pcId, phone, passWord, tRid, cdKey));

    /// <summary>
    /// Reads the account, device, phone and password from Role when called, so those must be filled
    /// in before.
    /// </summary>
    public static void SendSystemServerList(long language, string? tRid, string? cdKey) =>
        AskServerAtOnce(ServerList(language, Role.account, Role.pcId, Role.phone, Role.password, tRid, cdKey));

    /// <summary>
    /// Does the same as the overload above and adds the numeric code from Role.qnum when there is
    /// one.
    /// </summary>
    public static void SendSystemServerListByPhoneCode(long language, string? tRid, string? cdKey)
    {
        var q = ServerList(language, Role.account, Role.pcId, Role.phone, Role.password, tRid, cdKey);
        // "1234" becomes 1234. Text that is not a whole number, or does not fit an int, throws
        // here, before anything is sent. The invariant culture keeps the result the same on every
        // machine.
        if (!string.IsNullOrEmpty(Role.qnum)) q.qnum = int.Parse(Role.qnum, CultureInfo.InvariantCulture);
        AskServerAtOnce(q);
    }

    /// <summary>
    /// The common base of the server list requests. It only builds and does not send, so that
    /// SendSystemServerListByPhoneCode can still add its code.
    /// </summary>
    private static System_ServerList.request ServerList(long language, string? token, string? pcId, string? phone, string? passWord,
        string? tRid, string? cdKey)
    {
        // These fields are assigned as given, null included, and the version always comes from
        // GameFrame and not from the caller.
        var q = new System_ServerList.request
        {
            language = language,
            token = token,
            pcId = pcId,
            phone = phone,
            passWord = passWord,
            clientVer = GameFrame.AppVersion,
        };
        // Unlike the fields above, tRid and cdKey are assigned only when they hold text.
        if (!string.IsNullOrEmpty(tRid)) q.tRid = tRid;
        if (!string.IsNullOrEmpty(cdKey)) q.cdKey = cdKey;
        return q;
    }

    public static void SendSystemLoginAuth(string state) => AskServerAtOnce(new System_LoginAuth.request { state = state });

    /// <summary>
    /// rid is the role to be deleted and travels inside the request; the message itself is sent
    /// under role id 0. The account and game node come from Role, so they must belong to the same
    /// login as that role.
    /// </summary>
    public static void SendSystemDeleteRole(long rid) =>
        AskServerAtOnce(new System_DeleteRole.request { rid = rid, account = Role.account, gameNode = Role.gameServerNode });

    /// <summary>
    /// The spread copies the arguments into a new collection, so the caller may reuse its array
    /// afterwards.
    /// </summary>
    public static void SendPMCmd(string[] args, long rid) => Tell(new PM_Cmd.request { cmdArgs = [.. args] }, rid);

    /// <summary>
    /// Copies the editor's data field by field, so a new choice in RoleEditData reaches the server
    /// only once it is added here. Nothing is checked: totals of points and the form of the name
    /// are up to the caller.
    /// </summary>
    public static void SendCreateRole(RoleEditData roleEditData, long rid) => AskServer(new Role_RoleCreate.request
    {
        name = roleEditData.name,
        imageId = roleEditData.imageId,
        headId = roleEditData.headId,
        earth = roleEditData.earth,
        water = roleEditData.water,
        fire = roleEditData.fire,
        wind = roleEditData.wind,
        vitality = roleEditData.vitality,
        strength = roleEditData.strength,
        stamina = roleEditData.stamina,
        speed = roleEditData.speed,
    }, rid);

    public static void SendTaskGiveUp(long taskId, long rid) => AskServer(new Task_TaskGiveUp.request { taskId = taskId }, rid);
    public static void SendDungeoRequestReward(long rid) => AskServer(new Dungeo_RequestReward.request(), rid);
    public static void SendDungeoRequestFinishFlag(long rid) => Tell(new Dungeo_RequestFinishFlag.request(), rid);

    /// <summary>
    /// Builds the same request as SendRoleSwitchSkin, but takes the action as a bare number, which
    /// has to match a value of ERoleMakeupType.
    /// </summary>
    public static void SendRoleChangeSkin(long skinId, int action, long rid) =>
        AskServer(new Role_SwitchSkin.request { skinId = skinId, action = action }, rid);

    /// <summary>
    /// Uses Role_SwitchArua, a different protocol from the one behind SendRoleSwitchArua, with
    /// other in place of an action.
    /// </summary>
    public static void SendRoleChangeArua(long aruaId, long other, long rid) =>
        Tell(new Role_SwitchArua.request { aruaId = aruaId, other = other }, rid);

    public static void ForgetRoleSkill(long skillId, long rid) => Tell(new Role_ForgetRoleSkill.request { skillId = skillId }, rid);

    /// <summary>
    /// The decision rests on the record held for rid: it must be a plain member, so a leader is
    /// turned away, and it must not be in battle.
    /// </summary>
    public static void SendTeamAfkTeam(TeamStatus teamStatus, long rid)
    {
        const int inBattle = 1;
        // A member with status 1 sends nothing; the same member with status 0 does.
        if (Of(rid).teamStatus == (long)TeamStatus.MEMBER && Of(rid).status != inBattle)
            Tell(new Team_AfkTeam.request(), rid);
    }

    /// <summary>
    /// Needs both sides to fit. The status of the role being called comes as an argument and must
    /// be AFK, while the caller's own is looked up and must be LEADER. Otherwise nothing is sent.
    /// </summary>
    public static void SendRecallTeam(long rid, TeamStatus teamStatus, long ownRid)
    {
        if (teamStatus == TeamStatus.AFK && Of(ownRid).teamStatus == (long)TeamStatus.LEADER)
            Tell(new Team_RecallTeam.request { callRid = rid }, ownRid);
    }

    /// <summary>
    /// Only a plain member can ask for the lead; for a leader, a role that is AFK or one without a
    /// team the call does nothing.
    /// </summary>
    public static void SendTeamRequestLeader(long rid)
    {
        if (Of(rid).teamStatus == (long)TeamStatus.MEMBER)
            Tell(new Team_RequestLeader.request(), rid);
    }

    /// <summary>
    /// A refusal is sent too, with result false, and rid is the role that made the invitation.
    /// </summary>
    public static void SendTeamInviteResponse(bool result, long rid, long ownRid) =>
        Tell(new Team_InviteResponse.request { result = result, inviteRid = rid }, ownRid);

    /// <summary>Written before the builder returns: the account's questions come before the connection has a thread.</summary>
    private static void AskServerAtOnce(SprotoTypeBase req) => SendProtocolMsg(req, session: true, rid: 0, send: true);

    /// <summary>
    /// isReturn decides whether the message has a session, so one method serves both calls that
    /// expect an answer and calls that do not.
    /// </summary>
    public static void SendRoleGetPetBoxInfo(int action, string? extra, bool isReturn, long rid)
    {
        var q = new Role_PetBoxInfoHandle.request { action = action };
        // Empty text leaves the field unassigned, where SendGetBankInfo below assigns its extra as
        // it comes.
        if (!string.IsNullOrEmpty(extra)) q.extra = extra;
        SendProtocolMsg(q, session: isReturn, rid: rid);
    }

    public static void SendPetCaptureTrans(long id, long rid) => AskServer(new Pet_CaptureTrans.request { petBabyId = id }, rid);

    public static void ChangePetName(long petIndex, string petName, long rid) =>
        AskServer(new Pet_ChangePetName.request { petIndex = petIndex, petName = petName }, rid);

    /// <summary>
    /// toPage goes out as curPetDepotPage, and isPublic selects which depot the page is in.
    /// </summary>
    public static void SendSaveToPetDepot(long petIndex, bool isPublic, long toPage, long rid) =>
        Tell(new Pet_SaveToPetDepot.request { petIndex = petIndex, isPublic = isPublic, curPetDepotPage = toPage }, rid);

    /// <summary>
    /// The way back from SendSaveToPetDepot: the pet is now named by its depot index and no longer
    /// by petIndex.
    /// </summary>
    public static void SendGetFromPetDepot(long petDepotIndex, bool isPublic, long rid) =>
        Tell(new Pet_GetFromPetDepot.request { petDepotIndex = petDepotIndex, isPublic = isPublic }, rid);

    public static void SendPetReHeating(long petIndex, long times, long rid) =>
        AskServer(new Pet_PetReHeating.request { petIndex = petIndex, times = times }, rid);

    public static void SendPetUnLockDepot(long clean, long rid) => Tell(new Pet_UnLockDepot.request { clean = clean }, rid);
    public static void SendPetDelTranInfo(long petIndex, long rid) => Tell(new Pet_DelTranInfo.request { petIndex = petIndex }, rid);

    public static void SendUpPetStar(long petIndexA, long petIndexB, long bfType, long rid) =>
        AskServer(new Pet_UpPetStar.request { petIndexA = petIndexA, petIndexB = petIndexB, bfType = bfType }, rid);

    public static void SendGetActivityRank(long type, long petId, long rid) =>
        AskServer(new Rank_GetActivityRank.request { rankType = type, petId = petId }, rid);

    public static void SendActivityRandFb(long type, string? extra, long rid)
    {
        var q = new Activity_RandFb.request { type = type };
        // Null and empty are treated alike, so the server cannot tell them apart.
        if (!string.IsNullOrEmpty(extra)) q.extra = extra;
        AskServer(q, rid);
    }

    public static void SendActivityVideosMgr(long type, long page, long rid) =>
        AskServer(new Activity_VideosMgr.request { type = type, page = page }, rid);

    public static void SendPeakPKMyData(long rid) => AskServer(new PeakPK_GetMyPeakPKInfo.request(), rid);
    public static void SendRoleCancleTrans(long rid) => Tell(new Role_CancleTrans.request(), rid);

    /// <summary>
    /// Builds exactly what SendTransRequest further down builds, so a change to one belongs in the
    /// other.
    /// </summary>
    public static void SendRoleTransRequest(long rid, long ownRid) => Tell(new Role_TransRequest.request { targetRid = rid }, ownRid);

    /// <summary>
    /// The count is always assigned, but an index only when it is above zero, so 0 means nothing is
    /// selected. With count 3, item index 12 and pet index 0, the request has itemCount 3 and
    /// itemIndex 12 and no petIndex. Both indexes can go in one request.
    /// </summary>
    public static void SendRolePostTransItemPet(long count, long selectUpItemIndex, long selectUpPetIndex, long rid)
    {
        var q = new Role_PostTransItemPet.request { itemCount = count };
        if (selectUpItemIndex > 0) q.itemIndex = selectUpItemIndex;
        if (selectUpPetIndex > 0) q.petIndex = selectUpPetIndex;
        AskServer(q, rid);
    }

    /// <summary>
    /// The counterpart that takes things back, by the same rule for indexes but without a count. An
    /// item index of 0 and a pet index of 4 assign petIndex alone; with both at 0 the request still
    /// goes out, naming neither.
    /// </summary>
    public static void SendRolePullTransItemPet(long m_selectDownItemIndex, long m_selectDownPetIndex, long rid)
    {
        var q = new Role_PullTransItemPet.request();
        if (m_selectDownItemIndex > 0) q.itemIndex = m_selectDownItemIndex;
        if (m_selectDownPetIndex > 0) q.petIndex = m_selectDownPetIndex;
        AskServer(q, rid);
    }

    public static void SendRoleUnSureTrans(long rid) => Tell(new Role_UnSureTrans.request(), rid);
    public static void SendRoleSureTrans(long rid) => Tell(new Role_SureTrans.request(), rid);
    public static void SendTransRequest(long rid, long ownRid) => Tell(new Role_TransRequest.request { targetRid = rid }, ownRid);

    /// <summary>
    /// Asks to start a payment, or returns without a word when no mode is chosen or the buyer's
    /// details are missing, so the caller must check those itself if the player is to be told.
    /// </summary>
    public static void SendReCharge(int m_payMode, int m_tradeId, int m_discount, int m_bigDis, long rid)
    {
        // From 1000 on the payment needs to know who buys.
        string[] buyer = [LocalName.BuyName, LocalName.Buymobile, LocalName.Buyemail];
        // Mode 0 always stops here. Mode 999 goes on without looking at the buyer, while mode 1000
        // goes on only if name, mobile and email are all stored; one empty value is enough to stop
        // it.
        if (m_payMode == 0 || (m_payMode >= 1000 && buyer.Any(name => LocalStore.GetStringValue(name).Length == 0)))
            return;
        // The server gets the four numbers as one text, in another order than the parameters:
        // discount, bigDis, mode, trade id. Mode 5, trade 20, discount 1 and bigDis 0 give
        // "1|0|5|20".
        AskServer(new Role_NomalHandle.request { type = 3, str = $"{m_discount}|{m_bigDis}|{m_payMode}|{m_tradeId}" }, rid);
    }

    /// <summary>
    /// isResponse decides whether the message is sent with a session, as isReturn does for the pet
    /// box. Page, type and extra are assigned whatever they hold.
    /// </summary>
    public static void SendGetBankInfo(int page, int type, string extra, bool isResponse, long rid) =>
        SendProtocolMsg(new Other_Bank.request { page = page, type = type, extra = extra }, session: isResponse, rid: rid);
}
