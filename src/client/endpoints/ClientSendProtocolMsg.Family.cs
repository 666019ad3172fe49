/*
 * Turns guild, family battle and manor fight actions into request objects and hands them to the
 * sending helpers of this partial class. A call runs one way: the arguments are copied into a new
 * request, which goes to Tell or AskServer together with rid, and rid itself stays outside the
 * request. The warp, the two queries after it and the fight status use Tell, the others AskServer,
 * so the helper is chosen per message and should be kept when a method is edited. No state is held
 * between calls, and nothing is returned to the caller.
 */
namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendNewGuildWarp(int manorId, long rid) => Tell(new NewGuild_NewGuildWarp.request { manorId = manorId }, rid);

    public static void SendGetManorFightIsOpent(long rid) => Tell(new Other_GendManorFightIsOpen.request(), rid);
    public static void SendGetGuildApplyRoleNum(long rid) => Tell(new NewGuild_GetGuildApplyRoleNum.request(), rid);
    /// <summary>
    /// Paging is the caller's work: page goes out as given, with no first page assumed and no step
    /// to the next one.
    /// </summary>
    public static void SendGuildMemberInfo(long id, long page, long rid) =>
        AskServer(new Guild_GuildMemberInfo.request { guildId = id, page = page }, rid);

    /// <summary>
    /// The id fills manorId here, whereas the parameter of the same name in SendGuildMemberInfo
    /// fills guildId. An id of 3 therefore asks about manor 3, not guild 3.
    /// </summary>
    public static void SendGuildGetFamilyBattleList(long id, long rid) =>
        AskServer(new Guild_GetFamilyBattleList.request { manorId = id }, rid);
    public static void SendGetFamilyBattleInfoList(long rid) => AskServer(new Other_getFamilyBattleInfo.request(), rid);
    public static void SendNewGuildList(long page, long rid) => AskServer(new NewGuild_NewGuildList.request { page = page }, rid);

    public static void SendNewCreateGuild(string guildName, long guildSprite, string guildDeclar, string guildDiyIcon, long rid) =>
        AskServer(new NewGuild_NewCreateGuild.request
        {
            guildName = guildName,
            guildSprite = guildSprite,
            guildDeclar = guildDeclar,
            guildDiyIcon = guildDiyIcon,
        }, rid);

    /// <summary>
    /// Asks by index range where SendNewGuildList asks by page. Both ends go out unchanged, so a
    /// pair such as 20 and 10 is not put in order first.
    /// </summary>
    public static void SendNewGuildMemberList(long beginIndex, long lastIndex, long rid) =>
        AskServer(new NewGuild_NewGuildMemberList.request { beginIndex = beginIndex, lastIndex = lastIndex }, rid);

    public static void SendNewGuildInfo(long rid) => AskServer(new NewGuild_NewGuildInfo.request(), rid);
    public static void SendNewGuildChangeDeclar(string newDecla, long rid) =>
        AskServer(new NewGuild_NewGuildChangeDeclar.request { newDecla = newDecla }, rid);
    public static void SendNewGuildExitGuild(long rid) => AskServer(new NewGuild_NewGuildExitGuild.request(), rid);
    public static void SendNewGuildApplyList(long rid) => AskServer(new NewGuild_NewGuildApplyList.request(), rid);
    /// <summary>
    /// tRid travels inside the request, while rid only goes to AskServer. With type they make three
    /// longs in a row, so swapped arguments still compile; SendNewGuildChangePost has the same
    /// shape.
    /// </summary>
    public static void SendNewGuildApplyInGuild(long tRid, long type, long rid) =>
        AskServer(new NewGuild_NewGuildApplyInGuild.request { tRid = tRid, type = type }, rid);
    public static void SendNewGuildWarInfo(long rid) => AskServer(new NewGuild_NewGuildWarInfo.request(), rid);
    public static void SendNewGuildManorInfo(long rid) => AskServer(new NewGuild_NewGuildManorInfo.request(), rid);
    public static void SendNewGuildJoinGuild(long guildId, long rid) =>
        AskServer(new NewGuild_NewGuildJoinGuild.request { guildId = guildId }, rid);
    public static void SendNewGuildGetOnlineCount(long rid) => AskServer(new NewGuild_NewGuildGetOnlineCount.request(), rid);
    public static void SendNewGuildChangePost(long tRid, long type, long rid) =>
        AskServer(new NewGuild_NewGuildChangePost.request { tRid = tRid, type = type }, rid);
    /// <summary>
    /// The content ends up in newDiyIcon of the NewGuildChangeDiyIcon request, so search for that
    /// name when following the message.
    /// </summary>
    public static void SendNewGuildChangeBadge(string content, long rid) =>
        AskServer(new NewGuild_NewGuildChangeDiyIcon.request { newDiyIcon = content }, rid);
    public static void SendNewGuildSetAutoRecive(bool flg, long rid) =>
        AskServer(new NewGuild_NewGuildSetAutoRecive.request { flg = flg }, rid);
    public static void SendNewGuildManorGift(long manorId, long itemId, long rid) =>
        AskServer(new NewGuild_NewGuildManorGift.request { manorId = manorId, itemId = itemId }, rid);

    /// <summary>
    /// The parameters run year, month, day, but the initializer assigns by name, so its different
    /// order has no effect. The date is sent whatever isGetTimeList says.
    /// </summary>
    public static void SendGetManorFightVideos(long manorId, long year, long month, long day, bool isGetTimeList, long rid) =>
        AskServer(new Other_GetManorFightVideos.request
        {
            manorId = manorId,
            month = month,
            day = day,
            year = year,
            isGetTimeList = isGetTimeList,
        }, rid);

    /// <summary>
    /// Takes an int where the newspaper methods below take a long, so a caller holding a long manor
    /// id has to cast it for this method and the next.
    /// </summary>
    public static void SendGetManorFightGuildInfoList(int _manorId, long rid) =>
        AskServer(new Other_GetManorFightGuildInfoList.request { manorId = _manorId }, rid);
    public static void SendGetManorFightBattleList(int _manorId, long rid) =>
        AskServer(new Other_GetManorFightBattleList.request { manorId = _manorId }, rid);
    public static void SendGetManorFightNewspaperDateList(long manorId, long rid) =>
        AskServer(new Other_GetManorFightNewspaperDateList.request { manorId = manorId }, rid);

    /// <summary>
    /// The date comes before the manor, and both are longs, so the compiler will not notice if they
    /// change places.
    /// </summary>
    public static void SendGetManorFightNewspaper(long beginDate, long manorId, long rid) =>
        AskServer(new Other_GetManorFightNewspaper.request { beginDate = beginDate, manorId = manorId }, rid);

    public static void SendGetManorFightNewspaperManorList(long rid) => AskServer(new Other_GetManorFightNewspaperManorList.request(), rid);
    public static void SendGetManorFightStatus(long rid) => Tell(new NewManor_GetManorFightStatus.request(), rid);
    public static void SendNewManorFightReg(long rid) => AskServer(new NewGuild_NewManorFightReg.request(), rid);
    public static void SendGetNewManorFightInfo(long rid) => AskServer(new NewGuild_GetNewManorFightInfo.request(), rid);
}
