/*
 * Sends a role's requests about daily rewards, tasks on the two markets, level activity, war
 * orders and the daily question. Each method fills one request object from its arguments and hands
 * it to AskServer together with the id of the role it is for; only the question without an answer
 * goes through Tell. Nothing is checked, kept or returned here, so a wrong index or price travels
 * as it was given. Some names are overloaded with quite different requests behind them, and the
 * arguments alone decide which one is sent.
 */
namespace Client;

public static partial class ClientSendProtocolMsg
{
    /// <summary>
    /// With nothing but a role this asks for the state of the daily rewards. The overload that
    /// takes uniqueIndex and petIndexList is the one that finishes a market task, so dropping
    /// arguments from a call changes its meaning and still compiles.
    /// </summary>
    public static void SendfinishWTRoleTaskToMarket(long rid) => AskServer(new Activity_EveryDayRewardGetInfo.request(), rid);
    public static void SendEveryDayRewardGet(long day, long rid) => AskServer(new Activity_EveryDayRewardGet.request { day = day }, rid);
    public static void SendEveryDayRewardGetExtra(long extra, long rid) =>
        AskServer(new Activity_EveryDayRewardGetExtra.request { extra = extra }, rid);
    public static void SendRoleActiveRefresh(long rid) => AskServer(new NewRole_RoleActiveRefresh.request(), rid);
    public static void SendGetTaskInfo(long rid) => AskServer(new NewRoleWTask_GetTaskInfo.request(), rid);

    public static void SendUploadWTask(long uniqueIndex, long petIndex, long rid) =>
        AskServer(new NewRoleWTask_UploadWTask.request { uniqueIndex = uniqueIndex, petIndex = petIndex }, rid);

    /// <summary>
    /// All four values are named whatever they are, so the caller has to settle price, currency and
    /// time beforehand. They are all long, and the compiler won't notice two that are swapped.
    /// </summary>
    public static void SendUploadWtaskMarket(long uniqueIndex, long realPrice, long rewardCurrency, long finishTime, long rid) =>
        AskServer(new NewRoleWTask_UploadWtaskMarket.request
        {
            uniqueIndex = uniqueIndex,
            realPrice = realPrice,
            rewardCurrency = rewardCurrency,
            finishTime = finishTime,
        }, rid);

    /// <summary>
    /// Asks for the part of the market list from beginIndex to lastIndex in one currency. The
    /// overload with two arguments fetches a single entry instead.
    /// </summary>
    public static void SendGetWtaskMarketInfo(long beginIndex, long lastIndex, long rewardCurrency, long sortType, long rid)
    {
        var q = new NewRoleWTask_GetWtaskMarketInfo.request
        {
            beginIndex = beginIndex,
            lastIndex = lastIndex,
            rewardCurrency = rewardCurrency,
        };
        // A sortType of -1 leaves the field out of the request, while 0 is a value like any other
        // and is sent.
        if (sortType != -1) q.sortType = sortType;
        AskServer(q, rid);
    }

    /// <summary>
    /// Despite the shared name this is another request type, which picks one entry by its
    /// uniqueIndex and takes neither range nor currency.
    /// </summary>
    public static void SendGetWtaskMarketInfo(long uniqueIndex, long rid) =>
        AskServer(new NewRoleWTask_GetWtaskMarket.request { uniqueIndex = uniqueIndex }, rid);
    public static void SendGetMyDoWtask(long rid) => AskServer(new NewRoleWTask_GetMyDoWtask.request(), rid);
    public static void SendGetMyHelpWtask(long rid) => AskServer(new NewRoleWTask_GetMyHelpWtask.request(), rid);

    public static void SendFinishMarketWtask(long uniqueIndex, long petIndex, long rid) =>
        AskServer(new NewRoleWTask_FinishMarketWtask.request { uniqueIndex = uniqueIndex, petIndex = petIndex }, rid);

    public static void SendGiveUpMarketWtask(long uniqueIndex, long rid) =>
        AskServer(new NewRoleWTask_GiveUpMarketWtask.request { uniqueIndex = uniqueIndex }, rid);
    public static void SendGetGiveUpMarketWtask(long uniqueIndex, long rid) =>
        AskServer(new NewRoleWTask_GetGiveUpMarketWtask.request { uniqueIndex = uniqueIndex }, rid);
    public static void SendRestoreMarketWtask(long uniqueIndex, long rid) =>
        AskServer(new NewRoleWTask_RestoreMarketWtask.request { uniqueIndex = uniqueIndex }, rid);
    public static void SendGetMyHelpWtaskUpRecord(long rid) => AskServer(new NewRoleWTask_GetMyHelpWtaskUpRecord.request(), rid);
    public static void SendGetMyHelpWtaskDoRecord(long rid) => AskServer(new NewRoleWTask_GetMyHelpWtaskDoRecord.request(), rid);

    /// <summary>For how much people of the town do any of these tasks.</summary>
    public static void SendGetFairPrice(List<long> taskIds, ECurrecyType currency, long rid) =>
        AskServer(new RoleTaskWTask_GetFairPrice.request { taskIds = taskIds, currency = (long)currency }, rid);

    /// <summary>
    /// The task is known by its taskId here and when it is taken down again, but by a uniqueIndex
    /// when somebody finishes it from the market.
    /// </summary>
    public static void SendUploadWTRoleTaskToMarket(long taskId, long realPrice, long rewardCurrency, long finishTime, long rid) =>
        AskServer(new RoleTaskWTask_UploadWTRoleTaskToMarket.request
        {
            taskId = taskId,
            realPrice = realPrice,
            rewardCurrency = rewardCurrency,
            finishTime = finishTime,
        }, rid);

    /// <summary>
    /// All fields are assigned without a condition, so unlike in SendGetWtaskMarketInfo a sortType
    /// of -1 would be sent as a value.
    /// </summary>
    public static void SendGetTaskFromMarket(long beginIndex, long lastIndex, long rewardCurrency, long sortType, long setId, long rid) =>
        AskServer(new RoleTaskWTask_GetTaskFromMarket.request
        {
            beginIndex = beginIndex,
            lastIndex = lastIndex,
            rewardCurrency = rewardCurrency,
            sortType = sortType,
            setId = setId,
        }, rid);

    /// <summary>
    /// The list may be null and is then assigned as null; an empty list isn't treated differently
    /// here.
    /// </summary>
    public static void SendfinishWTRoleTaskToMarket(long uniqueIndex, List<long>? petIndexList, long rid) =>
        AskServer(new RoleTaskWTask_finishWTRoleTaskToMarket.request { uniqueIndex = uniqueIndex, petIndexList = petIndexList }, rid);

    public static void SenddownloadWTRoleTaskToMarket(long taskId, long rid) =>
        AskServer(new RoleTaskWTask_downloadWTRoleTaskToMarket.request { taskId = taskId }, rid);
    public static void SendGetTaskUploadInfo(long rid) => AskServer(new RoleTaskWTask_GetTaskUploadInfo.request(), rid);
    public static void SendRoleLevelActivityInfo(long rid) => AskServer(new Activity_RoleLevelActivityInfo.request(), rid);
    public static void SendRoleLevelActivityGetReward(long rewardId, long rid) =>
        AskServer(new Activity_RoleLevelActivityGetReward.request { rewardId = rewardId }, rid);
    public static void SendRoleLevelActivityRecord(long rid) => AskServer(new Activity_RoleLevelActivityRecord.request(), rid);

    /// <summary>
    /// The role appears twice, in the body as pcRid and as the role for which the request is sent;
    /// both come from the same argument and can't differ. taskID becomes nTaskIndex and nTypeEx
    /// becomes nType.
    /// </summary>
    public static void SendWarOrderHandle(int taskID, int nTypeEx, long ObjIndex, long pcRid) =>
        AskServer(new WarOrder_HandleWarOrderTask.request { nTaskIndex = taskID, nType = nTypeEx, ObjIndex = ObjIndex, pcRid = pcRid },
            pcRid);

    public static void SendRemoteSweepNpc(long pcRid, long npcID, long dungeoId) =>
        AskServer(new WarOrder_RemoteSweepNpc.request { pcRid = pcRid, npcId = npcID, dungeoId = dungeoId }, pcRid);

    public static void SendRefreshWarOrderTask(long pcRid) => AskServer(new WarOrder_RefreshWarOrderTask.request { pcRid = pcRid }, pcRid);
    public static void SendReceiveWarOrderDayWages(long pcRid) =>
        AskServer(new WarOrder_ReceiveWarOrderDayWages.request { pcRid = pcRid }, pcRid);
    public static void SendReceiveWarOrderLevelGift(int level, long pcRid) =>
        AskServer(new WarOrder_ReceiveWarOrderLevelGift.request { levelID = level, pcRid = pcRid }, pcRid);
    public static void SendRoleEveryDayQuestion(long id, long answer, long rid) =>
        AskServer(new Role_EveryDayQuestion.request { ID = id, answer = answer }, rid);
    /// <summary>
    /// The same request as above with the answer left unnamed, so whoever reads it can tell the two
    /// apart by that field. It goes through Tell rather than AskServer.
    /// </summary>
    public static void SendRoleEveryDayQuestion(long id, long rid) => Tell(new Role_EveryDayQuestion.request { ID = id }, rid);
}
