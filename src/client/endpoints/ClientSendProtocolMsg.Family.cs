namespace Client;

public static partial class ClientSendProtocolMsg
{
    /// <summary>The data is what the question's box has carried along: the role id of who invites.</summary>
    public static void SendGuildInviteGuild(bool result, object data) =>
        Tell(new Guild_InviteGuildResponse.request { result = result, inviteRid = (long)data });

    public static void SendNewGuildWarp(int manorId) => Tell(new NewGuild_NewGuildWarp.request { manorId = manorId });

    public static void SendCreateGuild(string declar, string name, long sprite, long icon) =>
        AskServer(new Guild_CreateGuild.request { guildDeclar = declar, guildName = name, guildSprite = sprite, guildIcon = icon });

    public static void SendGuildLevelUpBuild(long type) => AskServer(new Guild_LevelUpBuild.request { buildType = type });
    public static void SendGuildDeleteBuild(long type) => AskServer(new Guild_DeleteBuild.request { buildType = type });
    public static void SendGuildGetBuildTask(long type) => AskServer(new Guild_GetBuildTask.request { buildType = type });
    public static void SendGuildRefreshApplyList(long id) => Tell(new Guild_RefreshApplyList.request { guildId = id });
    public static void SendGuildList(long page) => AskServer(new Guild_GuildList.request { page = page });
    public static void SendGetManorFightIsOpent() => Tell(new Other_GendManorFightIsOpen.request());
    public static void SendGetGuildApplyRoleNum() => Tell(new NewGuild_GetGuildApplyRoleNum.request());
    public static void SendGetGuildInfo() => Tell(new Guild_GetGuildInfo.request());
    public static void SendGuildMemberInfo(long id, long page) =>
        AskServer(new Guild_GuildMemberInfo.request { guildId = id, page = page });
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

    public static void SendGuildGetFamilyBattleList(long id) => AskServer(new Guild_GetFamilyBattleList.request { manorId = id });
    public static void SendGetFamilyBattleInfoList() => AskServer(new Other_getFamilyBattleInfo.request());
    public static void SendGuildGetFamilyBattleInfo(long id) => AskServer(new Guild_GetFamilyBattleInfo.request { manorId = id });
    public static void SendInviteGuild(long rid) => Tell(new Guild_InviteGuild.request { inviteRid = rid });
    public static void SendNewGuildList(long page) => AskServer(new NewGuild_NewGuildList.request { page = page });

    public static void SendNewCreateGuild(string guildName, long guildSprite, string guildDeclar, string guildDiyIcon) =>
        AskServer(new NewGuild_NewCreateGuild.request
        {
            guildName = guildName,
            guildSprite = guildSprite,
            guildDeclar = guildDeclar,
            guildDiyIcon = guildDiyIcon,
        });

    public static void SendNewGuildMemberList(long beginIndex, long lastIndex) =>
        AskServer(new NewGuild_NewGuildMemberList.request { beginIndex = beginIndex, lastIndex = lastIndex });

    public static void SendNewGuildInfo() => AskServer(new NewGuild_NewGuildInfo.request());
    public static void SendNewGuildChangeDeclar(string newDecla) =>
        AskServer(new NewGuild_NewGuildChangeDeclar.request { newDecla = newDecla });
    public static void SendNewGuildExitGuild() => AskServer(new NewGuild_NewGuildExitGuild.request());
    public static void SendNewGuildApplyList() => AskServer(new NewGuild_NewGuildApplyList.request());
    public static void SendNewGuildApplyInGuild(long tRid, long type) =>
        AskServer(new NewGuild_NewGuildApplyInGuild.request { tRid = tRid, type = type });
    public static void SendNewGuildWarInfo() => AskServer(new NewGuild_NewGuildWarInfo.request());
    public static void SendNewGuildManorInfo() => AskServer(new NewGuild_NewGuildManorInfo.request());
    public static void SendNewGuildJoinGuild(long guildId) => AskServer(new NewGuild_NewGuildJoinGuild.request { guildId = guildId });
    public static void SendNewGuildGetOnlineCount() => AskServer(new NewGuild_NewGuildGetOnlineCount.request());
    public static void SendNewGuildChangePost(long tRid, long type) =>
        AskServer(new NewGuild_NewGuildChangePost.request { tRid = tRid, type = type });
    public static void SendNewGuildChangeBadge(string content) =>
        AskServer(new NewGuild_NewGuildChangeDiyIcon.request { newDiyIcon = content });
    public static void SendNewGuildSetAutoRecive(bool flg) => AskServer(new NewGuild_NewGuildSetAutoRecive.request { flg = flg });
    public static void SendNewGuildManorGift(long manorId, long itemId) =>
        AskServer(new NewGuild_NewGuildManorGift.request { manorId = manorId, itemId = itemId });

    public static void SendGetManorFightVideos(long manorId, long year, long month, long day, bool isGetTimeList) =>
        AskServer(new Other_GetManorFightVideos.request
        {
            manorId = manorId,
            month = month,
            day = day,
            year = year,
            isGetTimeList = isGetTimeList,
        });

    public static void SendGetManorFightGuildInfoList(int _manorId) =>
        AskServer(new Other_GetManorFightGuildInfoList.request { manorId = _manorId });
    public static void SendGetManorFightBattleList(int _manorId) =>
        AskServer(new Other_GetManorFightBattleList.request { manorId = _manorId });
    public static void SendGetManorFightNewspaperDateList(long manorId) =>
        AskServer(new Other_GetManorFightNewspaperDateList.request { manorId = manorId });

    public static void SendGetManorFightNewspaper(long beginDate, long manorId) =>
        AskServer(new Other_GetManorFightNewspaper.request { beginDate = beginDate, manorId = manorId });

    public static void SendGetManorFightNewspaperManorList() => AskServer(new Other_GetManorFightNewspaperManorList.request());
    public static void SendGetManorFightStatus() => Tell(new NewManor_GetManorFightStatus.request());
    public static void SendNewManorFightReg() => AskServer(new NewGuild_NewManorFightReg.request());
    public static void SendGetNewManorFightInfo() => AskServer(new NewGuild_GetNewManorFightInfo.request());
    public static void SendActivityPK() => Common.SendProtocolMsg(new Guild_PkGameList.request { status = 3 }, session: true);

    public static void SendWatchPK(long Rid, int status) =>
        Common.SendProtocolMsg(new Guild_PkGameList.request { status = status, type = Me.rid, num = Rid }, session: true);

    public static void SendPutOutPK(long m_PkGame_PkType, long m_PkGame_HbType, long m_PkGame_HbNum) => Common.SendProtocolMsg(
        new Guild_PkGameList.request { rid = Me.rid, pkType = m_PkGame_PkType, status = 1, type = m_PkGame_HbType, num = m_PkGame_HbNum },
        session: true);
}
