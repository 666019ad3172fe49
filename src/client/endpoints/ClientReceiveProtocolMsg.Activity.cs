/*
 * Passes replies about tasks, the task market, activity rewards and war orders to the class's
 * shared Say, which gets the reply and the id of the role it belongs to. Each method is a single
 * call that names neither a failure text nor a done text, and none of them reads a field of the
 * reply. The first parameter names the message class, so its type, not the method's name, tells
 * which reply arrives here. Nothing is stored, and the methods need no order among themselves.
 */
namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    /// <summary>
    /// Despite the Send prefix nothing goes out here: the parameter is a response, so this runs
    /// when the answer has come in.
    /// </summary>
    [Handles]
    public static void SendUploadWTask(NewRoleWTask_UploadWTask.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendUploadWtaskMarket(NewRoleWTask_UploadWtaskMarket.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendGetWtaskMarket(NewRoleWTask_GetWtaskMarket.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendFinishMarketWtask(NewRoleWTask_FinishMarketWtask.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendGiveUpMarketWtask(NewRoleWTask_GiveUpMarketWtask.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendGetGiveUpMarketWtask(NewRoleWTask_GetGiveUpMarketWtask.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendRestoreMarketWtask(NewRoleWTask_RestoreMarketWtask.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendGetTaskFromMarket(RoleTaskWTask_GetTaskFromMarket.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendUploadWTRoleTaskToMarket(RoleTaskWTask_UploadWTRoleTaskToMarket.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendfinishWTRoleTaskToMarket(RoleTaskWTask_finishWTRoleTaskToMarket.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SenddownloadWTRoleTaskToMarket(RoleTaskWTask_downloadWTRoleTaskToMarket.response answer, long rid) =>
        Say(answer, rid);

    [Handles]
    public static void SendRoleLevelActivityGetReward(Activity_RoleLevelActivityGetReward.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendEveryDayRewardGet(Activity_EveryDayRewardGet.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendEveryDayRewardGetExtra(Activity_EveryDayRewardGetExtra.response answer, long rid) => Say(answer, rid);

    /// <summary>
    /// The prefix changes from Send to On, but the handling is the same as above: a response goes
    /// to Say without any text of its own.
    /// </summary>
    [Handles]
    public static void OnHandleWarOrderTask(WarOrder_HandleWarOrderTask.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnRefreshWarOrderTask(WarOrder_RefreshWarOrderTask.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnReceiveWarOrderDayWages(WarOrder_ReceiveWarOrderDayWages.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnReceiveWarOrderLevelGift(WarOrder_ReceiveWarOrderLevelGift.response answer, long rid) => Say(answer, rid);
}
