namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendGetActivityRank(long type, long petId) => AskServer(new Rank_GetActivityRank.request { rankType = type, petId = petId });

    public static void SendActivityRandFb(long type, string? extra)
    {
        var q = new Activity_RandFb.request { type = type };
        if (!string.IsNullOrEmpty(extra)) q.extra = extra;
        AskServer(q);
    }

    public static void SendActivityPK() => Common.SendProtocolMsg(new Guild_PkGameList.request { status = 3 }, session: true);

    public static void SendWatchPK(long Rid, int status) =>
        Common.SendProtocolMsg(new Guild_PkGameList.request { status = status, type = Me.rid, num = Rid }, session: true);

    public static void SendPutOutPK(long m_PkGame_PkType, long m_PkGame_HbType, long m_PkGame_HbNum) => Common.SendProtocolMsg(
        new Guild_PkGameList.request { rid = Me.rid, pkType = m_PkGame_PkType, status = 1, type = m_PkGame_HbType, num = m_PkGame_HbNum }, session: true);

    public static void SendNewGetActivityRank(long action, long petIndex) => AskServer(new Other_GetActivityRank.request { action = action, petIndex = petIndex });
    public static void SendfinishWTRoleTaskToMarket() => AskServer(new Activity_EveryDayRewardGetInfo.request());
    public static void SendEveryDayRewardGet(long day) => AskServer(new Activity_EveryDayRewardGet.request { day = day });
    public static void SendEveryDayRewardGetExtra(long extra) => AskServer(new Activity_EveryDayRewardGetExtra.request { extra = extra });
    public static void SendActivityVideosMgr(long type, long page) => AskServer(new Activity_VideosMgr.request { type = type, page = page });
    public static void SendGetRandomPkInfo() => AskServer(new RandomPkRec_GetRandomPkInfo.request());
    public static void SendNewGetRandomPkInfo() => AskServer(new NewRandomPkRec_GetRandomPkInfo.request());
    public static void SendJoinorLeaveRandomPk(long action) => AskServer(new RandomPkRec_JoinorLeaveRandomPk.request { action = action });
    public static void SendNewJoinorLeaveRandomPk(long action) => AskServer(new NewRandomPkRec_JoinorLeaveRandomPk.request { action = action });
    public static void SendGetRandomPkNewspaperDateList() => AskServer(new RandomPkRec_GetRandomPkNewspaperDateList.request());
    public static void SendRandomPkPaper(long beginDate) => AskServer(new RandomPkRec_RandomPkPaper.request { beginDate = beginDate });

    public static void SendGetRandomPkVideos(long year, long month, long day, bool isGetTimeList) =>
        AskServer(new RandomPkRec_GetRandomPkVideos.request { month = month, day = day, year = year, isGetTimeList = isGetTimeList });

    public static void SendNewGetRandomPkVideos(long year, long month, long day, long beginIndex, long lastIndex, bool isGetTimeList) =>
        AskServer(new NewRandomPkRec_GetRandomPkVideos.request { month = month, day = day, year = year, beginIndex = beginIndex, lastIndex = lastIndex, isGetTimeList = isGetTimeList });

    public static void SendGetRandomPkRoleStatus() => AskServer(new RandomPkRec_GetRandomPkRoleStatus.request());
    public static void SendNewGetRandomPkRoleStatus() => AskServer(new NewRandomPkRec_GetRandomPkRoleStatus.request());
    public static void SendGetRank(long petIndex, long uploadType) => AskServer(new NewRank_NewRankUploadPet.request { petIndex = petIndex, uploadType = uploadType });
    public static void SendGetRankDetailInfo(long rankType, long imageId) => AskServer(new NewRank_GetNewRankInfo.request { rankType = rankType, imageId = imageId });

    public static void SendPetInfo(long showRid, long showPetUniqueIndex, long imageID, long trans) =>
        AskServer(new Rank_GetRankDetailInfo.request { showRid = showRid, showItemUniqueIndex = 0, showPetUniqueIndex = showPetUniqueIndex, imageId = imageID, trans = trans });

    public static void SendGetRandPkMvpRankDateInfo() => AskServer(new NewRank_GetRandPkMvpRankDateInfo.request());
    public static void SendGetRandPkMvpRankInfo(string dateStr) => AskServer(new NewRank_GetRandPkMvpRankInfo.request { dateStr = dateStr });
    public static void SendRoleActiveRefresh() => AskServer(new NewRole_RoleActiveRefresh.request());
    public static void SendGetTaskInfo() => AskServer(new NewRoleWTask_GetTaskInfo.request());

    public static void SendUploadWTask(long uniqueIndex, long petIndex) =>
        AskServer(new NewRoleWTask_UploadWTask.request { uniqueIndex = uniqueIndex, petIndex = petIndex });

    public static void SendUploadWtaskMarket(long uniqueIndex, long realPrice, long rewardCurrency, long finishTime) =>
        AskServer(new NewRoleWTask_UploadWtaskMarket.request { uniqueIndex = uniqueIndex, realPrice = realPrice, rewardCurrency = rewardCurrency, finishTime = finishTime });

    public static void SendGetWtaskMarketInfo(long beginIndex, long lastIndex, long rewardCurrency, long sortType)
    {
        var q = new NewRoleWTask_GetWtaskMarketInfo.request { beginIndex = beginIndex, lastIndex = lastIndex, rewardCurrency = rewardCurrency };
        if (sortType != -1) q.sortType = sortType;
        AskServer(q);
    }

    public static void SendGetWtaskMarketInfo(long uniqueIndex) => AskServer(new NewRoleWTask_GetWtaskMarket.request { uniqueIndex = uniqueIndex });
    public static void SendGetMyDoWtask() => AskServer(new NewRoleWTask_GetMyDoWtask.request());
    public static void SendGetMyHelpWtask() => AskServer(new NewRoleWTask_GetMyHelpWtask.request());

    public static void SendFinishMarketWtask(long uniqueIndex, long petIndex) =>
        AskServer(new NewRoleWTask_FinishMarketWtask.request { uniqueIndex = uniqueIndex, petIndex = petIndex });

    public static void SendGiveUpMarketWtask(long uniqueIndex) => AskServer(new NewRoleWTask_GiveUpMarketWtask.request { uniqueIndex = uniqueIndex });
    public static void SendGetGiveUpMarketWtask(long uniqueIndex) => AskServer(new NewRoleWTask_GetGiveUpMarketWtask.request { uniqueIndex = uniqueIndex });
    public static void SendRestoreMarketWtask(long uniqueIndex) => AskServer(new NewRoleWTask_RestoreMarketWtask.request { uniqueIndex = uniqueIndex });
    public static void SendGetMyHelpWtaskUpRecord() => AskServer(new NewRoleWTask_GetMyHelpWtaskUpRecord.request());
    public static void SendGetMyHelpWtaskDoRecord() => AskServer(new NewRoleWTask_GetMyHelpWtaskDoRecord.request());

    public static void SendUploadWTRoleTaskToMarket(long taskId, long realPrice, long rewardCurrency, long finishTime) =>
        AskServer(new RoleTaskWTask_UploadWTRoleTaskToMarket.request { taskId = taskId, realPrice = realPrice, rewardCurrency = rewardCurrency, finishTime = finishTime });

    public static void SendGetTaskFromMarket(long beginIndex, long lastIndex, long rewardCurrency, long sortType, long setId) =>
        AskServer(new RoleTaskWTask_GetTaskFromMarket.request { beginIndex = beginIndex, lastIndex = lastIndex, rewardCurrency = rewardCurrency, sortType = sortType, setId = setId });

    public static void SendfinishWTRoleTaskToMarket(long uniqueIndex, List<long>? petIndexList) =>
        AskServer(new RoleTaskWTask_finishWTRoleTaskToMarket.request { uniqueIndex = uniqueIndex, petIndexList = petIndexList });

    public static void SenddownloadWTRoleTaskToMarket(long taskId) => AskServer(new RoleTaskWTask_downloadWTRoleTaskToMarket.request { taskId = taskId });
    public static void SendGetTaskUploadInfo() => AskServer(new RoleTaskWTask_GetTaskUploadInfo.request());
    public static void SendRoleLevelActivityInfo() => AskServer(new Activity_RoleLevelActivityInfo.request());
    public static void SendRoleLevelActivityGetReward(long rewardId) => AskServer(new Activity_RoleLevelActivityGetReward.request { rewardId = rewardId });
    public static void SendRoleLevelActivityRecord() => AskServer(new Activity_RoleLevelActivityRecord.request());
    public static void SendGetRankDateList() => AskServer(new RechargeRankProtocl_GetRankDateList.request());
    public static void SendGetRankDateList(long overDate) => AskServer(new RechargeRankProtocl_GetRechargeRankInfo.request { overDate = overDate });

    public static void SendWarOrderHandle(int taskID, int nTypeEx, long ObjIndex, long pcRid) =>
        AskServer(new WarOrder_HandleWarOrderTask.request { nTaskIndex = taskID, nType = nTypeEx, ObjIndex = ObjIndex, pcRid = pcRid });

    public static void SendRemoteSweepNpc(long pcRid, long npcID, long dungeoId) =>
        AskServer(new WarOrder_RemoteSweepNpc.request { pcRid = pcRid, npcId = npcID, dungeoId = dungeoId });

    public static void SendRefreshWarOrderTask(long pcRid) => AskServer(new WarOrder_RefreshWarOrderTask.request { pcRid = pcRid });
    public static void SendPeakPKMyData() => AskServer(new PeakPK_GetMyPeakPKInfo.request());
    public static void SendPeakPKAllData() => AskServer(new PeakPK_GetPeakPKData.request());
    public static void SendReceiveWarOrderDayWages(long pcRid) => AskServer(new WarOrder_ReceiveWarOrderDayWages.request { pcRid = pcRid });
    public static void SendReceiveWarOrderLevelGift(int level, long pcRid) => AskServer(new WarOrder_ReceiveWarOrderLevelGift.request { levelID = level, pcRid = pcRid });

    public static void SendPeakPKJCInfo(long stage, List<peakPKJCInfo>? jcInfoList) =>
        AskServer(new PeakPK_SubmitMyResJC.request { stage = stage, jcResList = jcInfoList });

    public static void SendPeakPKReceiveJCReward(long stage, long rewardID) => AskServer(new PeakPK_ReceiveJCReward.request { stage = stage, rewardID = rewardID });
    public static void SendGetPeakPKVideos() => AskServer(new Other_GetPeakPKVideos.request());
}
