/*
 * Sends the requests for rankings, random fights, the peak contest and their recordings. Each
 * method fills one new request and gives it to AskServer with rid. Random fights have two sets of
 * messages, RandomPkRec and NewRandomPkRec, and the methods with New in their name use the second,
 * so a caller should stay within one set when joining, asking for status and listing videos.
 */
namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendNewGetActivityRank(long action, long petIndex, long rid) =>
        AskServer(new Other_GetActivityRank.request { action = action, petIndex = petIndex }, rid);
    public static void SendGetRandomPkInfo(long rid) => AskServer(new RandomPkRec_GetRandomPkInfo.request(), rid);
    public static void SendNewGetRandomPkInfo(long rid) => AskServer(new NewRandomPkRec_GetRandomPkInfo.request(), rid);
    /// <summary>
    /// Joining and leaving share one message, and action alone tells them apart. It is passed on as
    /// a plain number with no enum to guard it.
    /// </summary>
    public static void SendJoinorLeaveRandomPk(long action, long rid) =>
        AskServer(new RandomPkRec_JoinorLeaveRandomPk.request { action = action }, rid);
    public static void SendNewJoinorLeaveRandomPk(long action, long rid) =>
        AskServer(new NewRandomPkRec_JoinorLeaveRandomPk.request { action = action }, rid);
    public static void SendGetRandomPkNewspaperDateList(long rid) => AskServer(new RandomPkRec_GetRandomPkNewspaperDateList.request(), rid);
    public static void SendRandomPkPaper(long beginDate, long rid) =>
        AskServer(new RandomPkRec_RandomPkPaper.request { beginDate = beginDate }, rid);

    public static void SendGetRandomPkVideos(long year, long month, long day, bool isGetTimeList, long rid) =>
        AskServer(new RandomPkRec_GetRandomPkVideos.request { month = month, day = day, year = year, isGetTimeList = isGetTimeList }, rid);

    /// <summary>
    /// Adds an index range to what SendGetRandomPkVideos sends. The date still comes first as year,
    /// month, day; the initializer assigns by name, so its order does not matter.
    /// </summary>
    public static void SendNewGetRandomPkVideos(long year, long month, long day, long beginIndex, long lastIndex,
        bool isGetTimeList, long rid) =>
        AskServer(new NewRandomPkRec_GetRandomPkVideos.request
        {
            month = month,
            day = day,
            year = year,
            beginIndex = beginIndex,
            lastIndex = lastIndex,
            isGetTimeList = isGetTimeList,
        }, rid);

    public static void SendGetRandomPkRoleStatus(long rid) => AskServer(new RandomPkRec_GetRandomPkRoleStatus.request(), rid);
    public static void SendNewGetRandomPkRoleStatus(long rid) => AskServer(new NewRandomPkRec_GetRandomPkRoleStatus.request(), rid);
    /// <summary>
    /// Builds NewRank_GetNewRankInfo. The message called Rank_GetRankDetailInfo is the one
    /// SendPetInfo sends, so follow the request type rather than the method name.
    /// </summary>
    public static void SendGetRankDetailInfo(long rankType, long imageId, long rid) =>
        AskServer(new NewRank_GetNewRankInfo.request { rankType = rankType, imageId = imageId }, rid);

    /// <summary>
    /// The request has a field for an item and one for a pet. This method fills the pet's and sets
    /// the item's to 0, so it cannot be used to ask about an item.
    /// </summary>
    public static void SendPetInfo(long showRid, long showPetUniqueIndex, long imageID, long trans, long rid) =>
        AskServer(new Rank_GetRankDetailInfo.request
        {
            showRid = showRid,
            showItemUniqueIndex = 0,
            showPetUniqueIndex = showPetUniqueIndex,
            imageId = imageID,
            trans = trans,
        }, rid);

    public static void SendGetRandPkMvpRankDateInfo(long rid) => AskServer(new NewRank_GetRandPkMvpRankDateInfo.request(), rid);
    public static void SendGetRandPkMvpRankInfo(string dateStr, long rid) =>
        AskServer(new NewRank_GetRandPkMvpRankInfo.request { dateStr = dateStr }, rid);
    public static void SendPeakPKAllData(long rid) => AskServer(new PeakPK_GetPeakPKData.request(), rid);
    public static void SendGetPeakPKVideos(long rid) => AskServer(new Other_GetPeakPKVideos.request(), rid);
    public static void SendGetVideos(long type, long page, long rid) =>
        AskServer(new Other_GetVideos.request { type = type, page = page }, rid);
    /// <summary>
    /// Submits a pet rather than reading a ranking: petIndex and uploadType go out in a
    /// NewRankUploadPet request.
    /// </summary>
    public static void SendGetRank(long petIndex, long uploadType, long rid) =>
        AskServer(new NewRank_NewRankUploadPet.request { petIndex = petIndex, uploadType = uploadType }, rid);

    /// <summary>
    /// One request carries the whole list for a single stage, so entries for two stages need two
    /// calls. A null list is passed on as null.
    /// </summary>
    public static void SendPeakPKJCInfo(long stage, List<peakPKJCInfo>? jcInfoList, long rid) =>
        AskServer(new PeakPK_SubmitMyResJC.request { stage = stage, jcResList = jcInfoList }, rid);

    public static void SendPeakPKReceiveJCReward(long stage, long rewardID, long rid) =>
        AskServer(new PeakPK_ReceiveJCReward.request { stage = stage, rewardID = rewardID }, rid);
}
