using System.Globalization;

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public static partial class ClientSendProtocolMsg
{
    public static void SendItemUnLockDepot(long clean, long rid) => AskServer(new Item_UnLockDepot.request { clean = clean }, rid);

    /// <summary>The data is what the question's box has carried along: the role id of who invites.</summary>
    public static void SendGuildInviteGuild(bool result, object data) =>
        Tell(new Guild_InviteGuildResponse.request { result = result, inviteRid = (long)data });

    public static void SendCreateGuild(string declar, string name, long sprite, long icon) =>
        AskServer(new Guild_CreateGuild.request { guildDeclar = declar, guildName = name, guildSprite = sprite, guildIcon = icon });

    public static void SendGuildLevelUpBuild(long type) => AskServer(new Guild_LevelUpBuild.request { buildType = type });
    public static void SendGuildDeleteBuild(long type) => AskServer(new Guild_DeleteBuild.request { buildType = type });
    public static void SendGuildGetBuildTask(long type) => AskServer(new Guild_GetBuildTask.request { buildType = type });
    public static void SendGuildRefreshApplyList(long id) => Tell(new Guild_RefreshApplyList.request { guildId = id });
    public static void SendGuildList(long page) => AskServer(new Guild_GuildList.request { page = page });
    public static void SendGetGuildInfo() => Tell(new Guild_GetGuildInfo.request());
    public static void SendGuildApplyGuild(long id) => AskServer(new Guild_ApplyGuild.request { guildId = id });
    public static void SendGuildDisbandGuild() => Tell(new Guild_DisbandGuild.request());
    public static void SendGuildExit() => Tell(new Guild_GuildExit.request());

    public static void SendGuildAutoReciveModify(long id, bool autoFlag) =>
        Tell(new Guild_AutoReciveModify.request { guildId = id, autoFlag = autoFlag });

    public static void SendGuildCleanApplyList(long id) => Tell(new Guild_CleanApplyList.request { guildId = id });
    public static void SendGuildMakeRideInvite(long type) => AskServer(new Guild_MakeRideInvite.request { type = type });
    public static void SendGuildModifyDeclare(string declare) => AskServer(new Guild_ModifyDeclare.request { declare = declare });
    public static void SendGuildWarpGuildMap() => Tell(new Guild_WarpGuildMap.request());
    public static void SendGuildKick(long rid) => Tell(new Guild_GuildKick.request { guildMemberRid = rid });

    public static void SendGuildPromotion(long rid, bool promotion, bool changeZz) =>
        Tell(new Guild_GuildPromotion.request { guildMemberRid = rid, isPromotion = promotion, isChangeZz = changeZz });

    public static void SendBuyGuildShop(long itemId, long num) =>
        AskServer(new Guild_BuyGuildShop.request { itemId = itemId, itemNum = num });

    public static void SendGuildExitManorFight() =>
        AskServer(new Guild_ExitManorFight.request { manorId = Singleton<GuildInfo>.Instance.manorId });

    public static void SendGuildGetAllManorGuild() => AskServer(new Guild_GetAllManorGuild.request());
    public static void SendGuildAgreeApplyGuild(long rid) => Tell(new Guild_AgreeApplyGuild.request { applyRid = rid });
    public static void SendGuildRefuseApplyGuild(long rid) => Tell(new Guild_RefuseApplyGuild.request { applyRid = rid });

    public static void SendGuildPlaceBuild(long type, long x, long y) =>
        AskServer(new Guild_PlaceBuild.request { buildType = type, x = x, y = y });

    public static void SendGuildMoveBuild(long type, long x, long y, long npcIndex) =>
        AskServer(new Guild_MoveBuild.request { buildType = type, x = x, y = y, npcIndex = npcIndex });

    public static void SendGuildGetFamilyBattleInfo(long id) => AskServer(new Guild_GetFamilyBattleInfo.request { manorId = id });
    public static void SendInviteGuild(long rid) => Tell(new Guild_InviteGuild.request { inviteRid = rid });
    public static void SendActivityPK() => Common.SendProtocolMsg(new Guild_PkGameList.request { status = 3 }, session: true);

    public static void SendWatchPK(long Rid, int status) =>
        Common.SendProtocolMsg(new Guild_PkGameList.request { status = status, type = Me.rid, num = Rid }, session: true);

    public static void SendPutOutPK(long m_PkGame_PkType, long m_PkGame_HbType, long m_PkGame_HbNum) => Common.SendProtocolMsg(
        new Guild_PkGameList.request { rid = Me.rid, pkType = m_PkGame_PkType, status = 1, type = m_PkGame_HbType, num = m_PkGame_HbNum },
        session: true);

    public static void SendItemLuckDraw(long id, long extra) => AskServer(new Item_LuckDraw.request { ID = id, extra = extra });
    public static void SendSimReCharge(int rechargeId) => AskServer(new Other_simRecharge.request { rechargeId = rechargeId });
    public static void SendSetPayPalPay(long tradeId) => AskServer(new ReCharge_SetPayPalPay.request { id = tradeId });

    public static void SendSetXollaPay(string invoicId, string code, string token, long tradeId) =>
        AskServer(new ReCharge_SetXollaPay.request { invoicId = invoicId, code = code, token = token, tradeId = tradeId });

    public static void SendEmailFetchAttach(long index) => Tell(new Email_FetchAttach.request { emailIndex = index });
    public static void SendDeleteFriend(long rid) => Tell(new Friend_DeleteFriend.request { deleteRid = rid });
    public static void SendAutoBattle() => SwitchAutoBattle("S");
    public static void SendUnAutoBattle() => SwitchAutoBattle("NC");

    private static void SwitchAutoBattle(string changeCmd) =>
        SendBattleBattleRoleCmd(RoleType.ROLE, BattleCmd.ESCAPE, 0, "", "", null, changeCmd, BattleCmd.ATTACK, "", "", 0, 99999, 0);

    public static void SendSystemServerList(long language, string? token, string? pcId, string? phone, string? passWord,
        string? tRid, string? cdKey) =>
        AskServerAtOnce(ServerList(language, token, pcId, phone, passWord, tRid, cdKey));

    public static void SendSystemServerList(long language, string? tRid, string? cdKey) =>
        AskServerAtOnce(ServerList(language, Role.account, Role.pcId, Role.phone, Role.password, tRid, cdKey));

    public static void SendSystemServerListByPhoneCode(long language, string? tRid, string? cdKey)
    {
        var q = ServerList(language, Role.account, Role.pcId, Role.phone, Role.password, tRid, cdKey);
        if (!string.IsNullOrEmpty(Role.qnum)) q.qnum = int.Parse(Role.qnum, CultureInfo.InvariantCulture);
        AskServerAtOnce(q);
    }

    private static System_ServerList.request ServerList(long language, string? token, string? pcId, string? phone, string? passWord,
        string? tRid, string? cdKey)
    {
        var q = new System_ServerList.request
        {
            language = language,
            token = token,
            pcId = pcId,
            phone = phone,
            passWord = passWord,
            clientVer = GameFrame.AppVersion,
        };
        if (!string.IsNullOrEmpty(tRid)) q.tRid = tRid;
        if (!string.IsNullOrEmpty(cdKey)) q.cdKey = cdKey;
        return q;
    }

    public static void SendSystemLoginAuth(string state) =>
        SendProtocolMsg(new System_LoginAuth.request { state = state }, session: true, send: true);

    public static void SendSystemDeleteRole(long rid) =>
        SendProtocolMsg(new System_DeleteRole.request { rid = rid, account = Role.account, gameNode = Role.gameServerNode },
            session: true, send: true);

    public static void SendPMCmd(string[] args) => Tell(new PM_Cmd.request { cmdArgs = [.. args] });
    public static void SendRoleDirChange(long dir) => Tell(new Role_RoleDirChange.request { dir = dir });

    public static void SendCreateRole(RoleEditData roleEditData) => AskServer(new Role_RoleCreate.request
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
    });

    public static void SendTaskGiveUp(long taskId) => AskServer(new Task_TaskGiveUp.request { taskId = taskId });
    public static void SendDungeoRequestReward() => AskServer(new Dungeo_RequestReward.request());
    public static void SendDungeoRequestFinishFlag() => Tell(new Dungeo_RequestFinishFlag.request());

    public static void SendRoleChangeSkin(long skinId, int action, long rid) =>
        AskServer(new Role_SwitchSkin.request { skinId = skinId, action = action }, rid);

    public static void SendRoleChangeArua(long aruaId, long other, long rid) =>
        Tell(new Role_SwitchArua.request { aruaId = aruaId, other = other }, rid);

    public static void ForgetRoleSkill(long skillId, long rid) => Tell(new Role_ForgetRoleSkill.request { skillId = skillId }, rid);

    public static void SendTeamAfkTeam(TeamStatus teamStatus)
    {
        const int inBattle = 1;
        if (Me.teamStatus == (long)TeamStatus.MEMBER && Me.status != inBattle)
            Tell(new Team_AfkTeam.request());
    }

    public static void SendRecallTeam(long rid, TeamStatus teamStatus)
    {
        if (teamStatus == TeamStatus.AFK && Me.teamStatus == (long)TeamStatus.LEADER)
            Tell(new Team_RecallTeam.request { callRid = rid });
    }

    public static void SendTeamRequestLeader()
    {
        if (Me.teamStatus == (long)TeamStatus.MEMBER)
            Common.SendProtocolMsg(new Team_RequestLeader.request(), session: false);
    }

    public static void SendTeamInviteResponse(bool result, long rid) =>
        Tell(new Team_InviteResponse.request { result = result, inviteRid = rid });

    /// <summary>Written before the builder returns: the account's questions come before the connection has a thread.</summary>
    private static void AskServerAtOnce(SprotoTypeBase req) => SendProtocolMsg(req, session: true, send: true);

    public static void SendRoleGetPetBoxInfo(int action, string? extra, bool isReturn)
    {
        var q = new Role_PetBoxInfoHandle.request { action = action };
        if (!string.IsNullOrEmpty(extra)) q.extra = extra;
        Common.SendProtocolMsg(q, session: isReturn);
    }

    public static void SendPetCaptureTrans(long id) => AskServer(new Pet_CaptureTrans.request { petBabyId = id });

    public static void ChangePetName(long petIndex, string petName, long rid) =>
        AskServer(new Pet_ChangePetName.request { petIndex = petIndex, petName = petName }, rid);

    public static void SendSaveToPetDepot(long petIndex, bool isPublic, long toPage, long rid) =>
        Tell(new Pet_SaveToPetDepot.request { petIndex = petIndex, isPublic = isPublic, curPetDepotPage = toPage }, rid);

    public static void SendGetFromPetDepot(long petDepotIndex, bool isPublic, long rid) =>
        Tell(new Pet_GetFromPetDepot.request { petDepotIndex = petDepotIndex, isPublic = isPublic }, rid);

    public static void SendPetReHeating(long petIndex, long times, long rid) =>
        AskServer(new Pet_PetReHeating.request { petIndex = petIndex, times = times }, rid);

    public static void SendPetUnLockDepot(long clean, long rid) => Tell(new Pet_UnLockDepot.request { clean = clean }, rid);
    public static void SendPetDelTranInfo(long petIndex, long rid) => Tell(new Pet_DelTranInfo.request { petIndex = petIndex }, rid);

    public static void SendUpPetStar(long petIndexA, long petIndexB, long bfType, long rid) =>
        AskServer(new Pet_UpPetStar.request { petIndexA = petIndexA, petIndexB = petIndexB, bfType = bfType }, rid);

    public static void SendGetActivityRank(long type, long petId) =>
        AskServer(new Rank_GetActivityRank.request { rankType = type, petId = petId });

    public static void SendActivityRandFb(long type, string? extra)
    {
        var q = new Activity_RandFb.request { type = type };
        if (!string.IsNullOrEmpty(extra)) q.extra = extra;
        AskServer(q);
    }

    public static void SendActivityVideosMgr(long type, long page) =>
        AskServer(new Activity_VideosMgr.request { type = type, page = page });

    public static void SendPeakPKMyData() => AskServer(new PeakPK_GetMyPeakPKInfo.request());
    public static void SendRoleCancleTrans() => Tell(new Role_CancleTrans.request());

    public static void SendRoleTransRequest(long rid) =>
        Common.SendProtocolMsg(new Role_TransRequest.request { targetRid = rid }, session: false);

    public static void SendRolePostTransItemPet(long count, long selectUpItemIndex, long selectUpPetIndex)
    {
        var q = new Role_PostTransItemPet.request { itemCount = count };
        if (selectUpItemIndex > 0) q.itemIndex = selectUpItemIndex;
        if (selectUpPetIndex > 0) q.petIndex = selectUpPetIndex;
        AskServer(q);
    }

    public static void SendRolePullTransItemPet(long m_selectDownItemIndex, long m_selectDownPetIndex)
    {
        var q = new Role_PullTransItemPet.request();
        if (m_selectDownItemIndex > 0) q.itemIndex = m_selectDownItemIndex;
        if (m_selectDownPetIndex > 0) q.petIndex = m_selectDownPetIndex;
        Common.SendProtocolMsg(q, session: true);
    }

    public static void SendRoleUnSureTrans() => Tell(new Role_UnSureTrans.request());
    public static void SendRoleSureTrans() => Tell(new Role_SureTrans.request());
    public static void SendTransRequest(long rid) => Tell(new Role_TransRequest.request { targetRid = rid });

    public static void SendReCharge(int m_payMode, int m_tradeId, int m_discount, int m_bigDis)
    {
        // From 1000 on the payment needs to know who buys.
        string[] buyer = [LocalName.BuyName, LocalName.Buymobile, LocalName.Buyemail];
        if (m_payMode == 0 || (m_payMode >= 1000 && buyer.Any(name => LocalStore.GetStringValue(name).Length == 0)))
            return;
        AskServer(new Role_NomalHandle.request { type = 3, str = $"{m_discount}|{m_bigDis}|{m_payMode}|{m_tradeId}" });
    }

    public static void SendGetBankInfo(int page, int type, string extra, bool isResponse) =>
        SendProtocolMsg(new Other_Bank.request { page = page, type = type, extra = extra }, session: isResponse);
}
