namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendNewGetActivityRank(long action, long petIndex) =>
        AskServer(new Other_GetActivityRank.request { action = action, petIndex = petIndex });
    public static void SendGetRandomPkInfo() => AskServer(new RandomPkRec_GetRandomPkInfo.request());
    public static void SendNewGetRandomPkInfo() => AskServer(new NewRandomPkRec_GetRandomPkInfo.request());
    public static void SendJoinorLeaveRandomPk(long action) => AskServer(new RandomPkRec_JoinorLeaveRandomPk.request { action = action });
    public static void SendNewJoinorLeaveRandomPk(long action) =>
        AskServer(new NewRandomPkRec_JoinorLeaveRandomPk.request { action = action });
    public static void SendGetRandomPkNewspaperDateList() => AskServer(new RandomPkRec_GetRandomPkNewspaperDateList.request());
    public static void SendRandomPkPaper(long beginDate) => AskServer(new RandomPkRec_RandomPkPaper.request { beginDate = beginDate });

    public static void SendGetRandomPkVideos(long year, long month, long day, bool isGetTimeList) =>
        AskServer(new RandomPkRec_GetRandomPkVideos.request { month = month, day = day, year = year, isGetTimeList = isGetTimeList });

    public static void SendNewGetRandomPkVideos(long year, long month, long day, long beginIndex, long lastIndex, bool isGetTimeList) =>
        AskServer(new NewRandomPkRec_GetRandomPkVideos.request
        {
            month = month,
            day = day,
            year = year,
            beginIndex = beginIndex,
            lastIndex = lastIndex,
            isGetTimeList = isGetTimeList,
        });

    public static void SendGetRandomPkRoleStatus() => AskServer(new RandomPkRec_GetRandomPkRoleStatus.request());
    public static void SendNewGetRandomPkRoleStatus() => AskServer(new NewRandomPkRec_GetRandomPkRoleStatus.request());
    public static void SendGetRankDetailInfo(long rankType, long imageId) =>
        AskServer(new NewRank_GetNewRankInfo.request { rankType = rankType, imageId = imageId });

    public static void SendPetInfo(long showRid, long showPetUniqueIndex, long imageID, long trans) =>
        AskServer(new Rank_GetRankDetailInfo.request
        {
            showRid = showRid,
            showItemUniqueIndex = 0,
            showPetUniqueIndex = showPetUniqueIndex,
            imageId = imageID,
            trans = trans,
        });

    public static void SendGetRandPkMvpRankDateInfo() => AskServer(new NewRank_GetRandPkMvpRankDateInfo.request());
    public static void SendGetRandPkMvpRankInfo(string dateStr) =>
        AskServer(new NewRank_GetRandPkMvpRankInfo.request { dateStr = dateStr });
    public static void SendPeakPKAllData() => AskServer(new PeakPK_GetPeakPKData.request());
    public static void SendGetPeakPKVideos() => AskServer(new Other_GetPeakPKVideos.request());
    public static void SendGetVideos(long type, long page) => AskServer(new Other_GetVideos.request { type = type, page = page });
    public static void SendGetRank(long petIndex, long uploadType) =>
        AskServer(new NewRank_NewRankUploadPet.request { petIndex = petIndex, uploadType = uploadType });

    public static void SendPeakPKJCInfo(long stage, List<peakPKJCInfo>? jcInfoList) =>
        AskServer(new PeakPK_SubmitMyResJC.request { stage = stage, jcResList = jcInfoList });

    public static void SendPeakPKReceiveJCReward(long stage, long rewardID) =>
        AskServer(new PeakPK_ReceiveJCReward.request { stage = stage, rewardID = rewardID });
}
