namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendNewGuildWarp(int manorId) => Tell(new NewGuild_NewGuildWarp.request { manorId = manorId });

    public static void SendGetManorFightIsOpent() => Tell(new Other_GendManorFightIsOpen.request());
    public static void SendGetGuildApplyRoleNum() => Tell(new NewGuild_GetGuildApplyRoleNum.request());
    public static void SendGuildMemberInfo(long id, long page) =>
        AskServer(new Guild_GuildMemberInfo.request { guildId = id, page = page });

    public static void SendGuildGetFamilyBattleList(long id) => AskServer(new Guild_GetFamilyBattleList.request { manorId = id });
    public static void SendGetFamilyBattleInfoList() => AskServer(new Other_getFamilyBattleInfo.request());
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
}
