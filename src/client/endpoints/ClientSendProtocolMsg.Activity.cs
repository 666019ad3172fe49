namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendfinishWTRoleTaskToMarket() => AskServer(new Activity_EveryDayRewardGetInfo.request());
    public static void SendEveryDayRewardGet(long day) => AskServer(new Activity_EveryDayRewardGet.request { day = day });
    public static void SendEveryDayRewardGetExtra(long extra) => AskServer(new Activity_EveryDayRewardGetExtra.request { extra = extra });
    public static void SendRoleActiveRefresh() => AskServer(new NewRole_RoleActiveRefresh.request());
    public static void SendGetTaskInfo() => AskServer(new NewRoleWTask_GetTaskInfo.request());

    public static void SendUploadWTask(long uniqueIndex, long petIndex) =>
        AskServer(new NewRoleWTask_UploadWTask.request { uniqueIndex = uniqueIndex, petIndex = petIndex });

    public static void SendUploadWtaskMarket(long uniqueIndex, long realPrice, long rewardCurrency, long finishTime) =>
        AskServer(new NewRoleWTask_UploadWtaskMarket.request
        {
            uniqueIndex = uniqueIndex,
            realPrice = realPrice,
            rewardCurrency = rewardCurrency,
            finishTime = finishTime,
        });

    public static void SendGetWtaskMarketInfo(long beginIndex, long lastIndex, long rewardCurrency, long sortType)
    {
        var q = new NewRoleWTask_GetWtaskMarketInfo.request
        {
            beginIndex = beginIndex,
            lastIndex = lastIndex,
            rewardCurrency = rewardCurrency,
        };
        if (sortType != -1) q.sortType = sortType;
        AskServer(q);
    }

    public static void SendGetWtaskMarketInfo(long uniqueIndex) =>
        AskServer(new NewRoleWTask_GetWtaskMarket.request { uniqueIndex = uniqueIndex });
    public static void SendGetMyDoWtask() => AskServer(new NewRoleWTask_GetMyDoWtask.request());
    public static void SendGetMyHelpWtask() => AskServer(new NewRoleWTask_GetMyHelpWtask.request());

    public static void SendFinishMarketWtask(long uniqueIndex, long petIndex) =>
        AskServer(new NewRoleWTask_FinishMarketWtask.request { uniqueIndex = uniqueIndex, petIndex = petIndex });

    public static void SendGiveUpMarketWtask(long uniqueIndex) =>
        AskServer(new NewRoleWTask_GiveUpMarketWtask.request { uniqueIndex = uniqueIndex });
    public static void SendGetGiveUpMarketWtask(long uniqueIndex) =>
        AskServer(new NewRoleWTask_GetGiveUpMarketWtask.request { uniqueIndex = uniqueIndex });
    public static void SendRestoreMarketWtask(long uniqueIndex) =>
        AskServer(new NewRoleWTask_RestoreMarketWtask.request { uniqueIndex = uniqueIndex });
    public static void SendGetMyHelpWtaskUpRecord() => AskServer(new NewRoleWTask_GetMyHelpWtaskUpRecord.request());
    public static void SendGetMyHelpWtaskDoRecord() => AskServer(new NewRoleWTask_GetMyHelpWtaskDoRecord.request());

    public static void SendUploadWTRoleTaskToMarket(long taskId, long realPrice, long rewardCurrency, long finishTime) =>
        AskServer(new RoleTaskWTask_UploadWTRoleTaskToMarket.request
        {
            taskId = taskId,
            realPrice = realPrice,
            rewardCurrency = rewardCurrency,
            finishTime = finishTime,
        });

    public static void SendGetTaskFromMarket(long beginIndex, long lastIndex, long rewardCurrency, long sortType, long setId) =>
        AskServer(new RoleTaskWTask_GetTaskFromMarket.request
        {
            beginIndex = beginIndex,
            lastIndex = lastIndex,
            rewardCurrency = rewardCurrency,
            sortType = sortType,
            setId = setId,
        });

    public static void SendfinishWTRoleTaskToMarket(long uniqueIndex, List<long>? petIndexList) =>
        AskServer(new RoleTaskWTask_finishWTRoleTaskToMarket.request { uniqueIndex = uniqueIndex, petIndexList = petIndexList });

    public static void SenddownloadWTRoleTaskToMarket(long taskId) =>
        AskServer(new RoleTaskWTask_downloadWTRoleTaskToMarket.request { taskId = taskId });
    public static void SendGetTaskUploadInfo() => AskServer(new RoleTaskWTask_GetTaskUploadInfo.request());
    public static void SendRoleLevelActivityInfo() => AskServer(new Activity_RoleLevelActivityInfo.request());
    public static void SendRoleLevelActivityGetReward(long rewardId) =>
        AskServer(new Activity_RoleLevelActivityGetReward.request { rewardId = rewardId });
    public static void SendRoleLevelActivityRecord() => AskServer(new Activity_RoleLevelActivityRecord.request());

    public static void SendWarOrderHandle(int taskID, int nTypeEx, long ObjIndex, long pcRid) =>
        AskServer(new WarOrder_HandleWarOrderTask.request { nTaskIndex = taskID, nType = nTypeEx, ObjIndex = ObjIndex, pcRid = pcRid });

    public static void SendRemoteSweepNpc(long pcRid, long npcID, long dungeoId) =>
        AskServer(new WarOrder_RemoteSweepNpc.request { pcRid = pcRid, npcId = npcID, dungeoId = dungeoId });

    public static void SendRefreshWarOrderTask(long pcRid) => AskServer(new WarOrder_RefreshWarOrderTask.request { pcRid = pcRid });
    public static void SendReceiveWarOrderDayWages(long pcRid) => AskServer(new WarOrder_ReceiveWarOrderDayWages.request { pcRid = pcRid });
    public static void SendReceiveWarOrderLevelGift(int level, long pcRid) =>
        AskServer(new WarOrder_ReceiveWarOrderLevelGift.request { levelID = level, pcRid = pcRid });
    public static void SendRoleEveryDayQuestion(long id, long answer) =>
        AskServer(new Role_EveryDayQuestion.request { ID = id, answer = answer });
    public static void SendRoleEveryDayQuestion(long id) => Tell(new Role_EveryDayQuestion.request { ID = id });
}
