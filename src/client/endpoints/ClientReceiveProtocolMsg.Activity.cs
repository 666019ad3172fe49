namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles<Role_EveryDayQuestion.response>]
    public static MessageRouteArg? QuestionEveryDayResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.QuestionEveryDayResponse(msg, rid);

    [Handles<NewRoleWTask_GetTaskInfo.response>]
    public static MessageRouteArg? SendGetTaskInfo(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRoleWTask_GetTaskInfo.response>(msg, m => m.isOK, failTip: TextId.None);

    [Handles<NewRoleWTask_UploadWTask.response>]
    public static MessageRouteArg? SendUploadWTask(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRoleWTask_UploadWTask.response>(msg, m => m.isOK);

    [Handles<NewRoleWTask_UploadWtaskMarket.response>]
    public static MessageRouteArg? SendUploadWtaskMarket(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRoleWTask_UploadWtaskMarket.response>(msg, m => m.isOK);

    [Handles<NewRoleWTask_GetWtaskMarketInfo.response>]
    public static MessageRouteArg? SendGetWtaskMarketInfo(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRoleWTask_GetWtaskMarketInfo.response>(msg, m => m.isOK, failTip: TextId.None);

    [Handles<NewRoleWTask_GetWtaskMarket.response>]
    public static MessageRouteArg? SendGetWtaskMarket(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRoleWTask_GetWtaskMarket.response>(msg, m => m.isOK);

    [Handles<NewRoleWTask_GetMyDoWtask.response>]
    public static MessageRouteArg? SendGetMyDoWtask(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRoleWTask_GetMyDoWtask.response>(msg, m => m.isOK, failTip: TextId.None);

    [Handles<NewRoleWTask_GetMyHelpWtask.response>]
    public static MessageRouteArg? SendGetMyHelpWtask(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRoleWTask_GetMyHelpWtask.response>(msg, m => m.isOK, failTip: TextId.None);

    [Handles<NewRoleWTask_FinishMarketWtask.response>]
    public static MessageRouteArg? SendFinishMarketWtask(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRoleWTask_FinishMarketWtask.response>(msg, m => m.isOK);

    [Handles<NewRoleWTask_GiveUpMarketWtask.response>]
    public static MessageRouteArg? SendGiveUpMarketWtask(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRoleWTask_GiveUpMarketWtask.response>(msg, m => m.isOK);

    [Handles<NewRoleWTask_GetGiveUpMarketWtask.response>]
    public static MessageRouteArg? SendGetGiveUpMarketWtask(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRoleWTask_GetGiveUpMarketWtask.response>(msg, m => m.isOK);

    [Handles<NewRoleWTask_RestoreMarketWtask.response>]
    public static MessageRouteArg? SendRestoreMarketWtask(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRoleWTask_RestoreMarketWtask.response>(msg, m => m.isOK);

    [Handles<NewRoleWTask_GetMyHelpWtaskUpRecord.response>]
    public static MessageRouteArg? SendGetMyHelpWtaskUpRecord(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRoleWTask_GetMyHelpWtaskUpRecord.response>(msg, m => m.isOK, failTip: TextId.None);

    [Handles<NewRoleWTask_GetMyHelpWtaskDoRecord.response>]
    public static MessageRouteArg? SendGetMyHelpWtaskDoRecord(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRoleWTask_GetMyHelpWtaskDoRecord.response>(msg, m => m.isOK, failTip: TextId.None);

    [Handles<RoleTaskWTask_GetTaskFromMarket.response>]
    public static MessageRouteArg? SendGetTaskFromMarket(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<RoleTaskWTask_GetTaskFromMarket.response>(msg, m => m.isOK) : null;

    [Handles<RoleTaskWTask_UploadWTRoleTaskToMarket.response>]
    public static MessageRouteArg? SendUploadWTRoleTaskToMarket(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<RoleTaskWTask_UploadWTRoleTaskToMarket.response>(msg, m => m.isOK) : null;

    [Handles<RoleTaskWTask_finishWTRoleTaskToMarket.response>]
    public static MessageRouteArg? SendfinishWTRoleTaskToMarket(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<RoleTaskWTask_finishWTRoleTaskToMarket.response>(msg, m => m.isOK) : null;

    [Handles<RoleTaskWTask_downloadWTRoleTaskToMarket.response>]
    public static MessageRouteArg? SenddownloadWTRoleTaskToMarket(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<RoleTaskWTask_downloadWTRoleTaskToMarket.response>(msg, m => m.isOK) : null;

    [Handles<RoleTaskWTask_GetTaskUploadInfo.response>]
    public static MessageRouteArg? SendGetTaskUploadInfo(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<RoleTaskWTask_GetTaskUploadInfo.response>(msg) : null;

    [Handles<Activity_RoleLevelActivityInfo.response>]
    public static MessageRouteArg? SendRoleLevelActivityInfo(SprotoTypeBase msg, long rid) =>
        // An activity that is over has its own look.
        IsCurrent(rid) ? Raise<Activity_RoleLevelActivityInfo.response>(msg) : null;

    [Handles<Activity_RoleLevelActivityGetReward.response>]
    public static MessageRouteArg? SendRoleLevelActivityGetReward(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<Activity_RoleLevelActivityGetReward.response>(msg, m => m.isOK) : null;

    [Handles<Activity_RoleLevelActivityRecord.response>]
    public static MessageRouteArg? SendRoleLevelActivityRecord(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<Activity_RoleLevelActivityRecord.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<Activity_EveryDayRewardGetInfo.response>]
    public static MessageRouteArg? SendEveryDayRewardGetInfo(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<Activity_EveryDayRewardGetInfo.response>(msg) : null;

    [Handles<Activity_EveryDayRewardGet.response>]
    public static MessageRouteArg? SendEveryDayRewardGet(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<Activity_EveryDayRewardGet.response>(msg, m => m.isOK) : null;

    [Handles<Activity_EveryDayRewardGetExtra.response>]
    public static MessageRouteArg? SendEveryDayRewardGetExtra(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<Activity_EveryDayRewardGetExtra.response>(msg, m => m.isOK) : null;

    [Handles<WarOrder_HandleWarOrderTask.response>]
    public static MessageRouteArg? OnHandleWarOrderTask(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<WarOrder_HandleWarOrderTask.response>(msg, m => m.isOK);

    [Handles<WarOrder_RefreshWarOrderTask.response>]
    public static MessageRouteArg? OnRefreshWarOrderTask(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<WarOrder_RefreshWarOrderTask.response>(msg, m => m.isOK);

    [Handles<WarOrder_ReceiveWarOrderDayWages.response>]
    public static MessageRouteArg? OnReceiveWarOrderDayWages(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<WarOrder_ReceiveWarOrderDayWages.response>(msg, m => m.isOK);

    [Handles<WarOrder_ReceiveWarOrderLevelGift.response>]
    public static MessageRouteArg? OnReceiveWarOrderLevelGift(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<WarOrder_ReceiveWarOrderLevelGift.response>(msg, m => m.isOK);
}
