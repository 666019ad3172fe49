namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles<Role_RoleInfoList.request>]
    public static MessageRouteArg? OnRoleInfoListResponse(SprotoTypeBase msg, long rid)
    {
        var list = (Role_RoleInfoList.request)msg;
        if (list.roleAttr == null)
            return null;

        var helper = new AOIHandleHelper(rid, list);
        AOIHandler.Instance.AddHandleHelper(helper);
        helper.HandleRoleData();
        EventManager.OnUpdateRoleInfo.BroadcastMessage(list.roleAttr);
        return null;
    }

    [Handles<Role_LoginComplete.request>]
    public static MessageRouteArg? OnRoleLoginCompleteResponse(SprotoTypeBase msg, long rid) =>
        m_RoleLogic.OnRoleLoginCompleteResponse(msg, rid);

    [Handles<Role_RoleCreate.response>]
    public static MessageRouteArg? OnRoleCreateResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.OnRoleCreateResponse(msg, rid);

    [Handles<Role_RoleLogin.response>]
    public static MessageRouteArg? OnRoleLoginResponse(SprotoTypeBase msg, long rid)
    {
        Log.Info("OnRoleLoginResponse");
        return m_RoleLogic.OnRoleLoginResponse(msg, rid);
    }

    [Handles<Role_RoleInfo.request>]
    public static MessageRouteArg? OnRoleInfoResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.OnRoleInfoResponse(msg, rid);

    [Handles<Role_LoopBattleFlg.request>]
    public static MessageRouteArg? OnRoleLoopBattleFlg(SprotoTypeBase msg, long rid) => m_RoleLogic.OnRoleLoopBattleFlg(msg, rid);

    [Handles<Role_HideMode.request>]
    public static MessageRouteArg? OnRoleHideMode(SprotoTypeBase msg, long rid) => m_RoleLogic.OnRoleHideMode(msg, rid);

    [Handles<System_ServerList.response>]
    public static MessageRouteArg? OnServerListResponse(SprotoTypeBase msg, long rid)
    {
        m_LoginLogic.OnServerListResponse(msg, rid);
        return null;
    }

    [Handles<Task_RequestNavigate.response>]
    public static MessageRouteArg? OnRequestNavigateResponse(SprotoTypeBase msg, long rid) =>
        m_RoleLogic.OnRequestNavigateResponse(msg, rid);

    [Handles<Role_SyncSliceChat.request>]
    public static MessageRouteArg? OnSyncSliceChatRequest(SprotoTypeBase msg, long rid) => m_RoleLogic.OnSyncSliceChatRequest(msg, rid);

    [Handles<Role_Exit.response>]
    public static MessageRouteArg? RoleExitResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.RoleExitResponse(msg, rid);

    [Handles<Role_RoleWarp.response>]
    public static MessageRouteArg? OnRoleWarpResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.OnRoleWarpResponse(msg, rid);

    [Handles<Role_SwitchRoleInfo.request>]
    public static MessageRouteArg? RoleSwitchInfoRequest(SprotoTypeBase msg, long rid) => m_RoleLogic.RoleSwitchInfoRequest(msg, rid);

    [Handles<NewRole_UnlockCreateRoleNum.response>]
    public static MessageRouteArg? OnUnlockCreateRoleNumResponse(SprotoTypeBase msg, long rid) =>
        Raise<NewRole_UnlockCreateRoleNum.response>(msg);

    [Handles<Task_TaskInfo.request>]
    public static MessageRouteArg? OnTaskInfoResponse(SprotoTypeBase msg, long rid) => m_TaskLogic.OnTaskInfoResponse(msg, rid);

    [Handles<System_Heart.response>]
    public static MessageRouteArg? OnSystemHeartResponse(SprotoTypeBase msg, long rid) => m_SystemLogic.OnSystemHeartResponse(msg, rid);

    [Handles<System_KickConnect.request>]
    public static MessageRouteArg? OnSystemKickConnectResponse(SprotoTypeBase msg, long rid) =>
        m_SystemLogic.OnSystemKickConnectResponse(msg, rid);

    [Handles<System_LoginAuth.response>]
    public static MessageRouteArg? OnLoginAuthResponse(SprotoTypeBase msg, long rid) => m_SystemLogic.OnLoginAuthResponse(msg, rid);

    [Handles<System_DeleteRole.response>]
    public static MessageRouteArg? OnDeleteRoleResponse(SprotoTypeBase msg, long rid) => m_SystemLogic.OnDeleteRoleResponse(msg, rid);

    [Handles<Other_Wheather.request>]
    public static MessageRouteArg? OnSystemWeatherResponse(SprotoTypeBase msg, long rid) => m_SystemLogic.OnSystemWeatherResponse(msg, rid);

    [Handles<Task_TaskwaitThingCheck.request>]
    public static MessageRouteArg? OnTaskwaitThingCheckResponse(SprotoTypeBase msg, long rid) => null;

    [Handles<Other_SystemTip.request>]
    public static MessageRouteArg? OnSystemTipResponse(SprotoTypeBase msg, long rid)
    {
        var tip = (Other_SystemTip.request)msg;
        if (IsSeen(rid))
            Tip((TextId)tip.lanID, [.. tip.paraList.OrEmpty()]);
        return null;
    }

    [Handles<Other_SystemSpecilTip.request>]
    public static MessageRouteArg? OnSystemSpecilTipResponse(SprotoTypeBase msg, long rid)
    {
        var tip = (Other_SystemSpecilTip.request)msg;
        if (IsSeen(rid))
            Tip(StringUtil.PareSystemTip((TextId)tip.lanID, tip.paraList.OrEmpty()), inChat: true);
        return null;
    }

    [Handles<Other_GmCommand.response>]
    public static MessageRouteArg? OnGMCMDResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<Other_GmCommand.response>(msg) : null;

    [Handles<NewRole_CreatMap.request>]
    public static MessageRouteArg? OnCreateMap(SprotoTypeBase msg, long rid) => Raise<NewRole_CreatMap.request>(msg);

    [Handles<Transfer_TransferTo.response>]
    public static MessageRouteArg? SendTransferTo(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<Transfer_TransferTo.response>(msg) : null;

    [Handles<User_RoleInfo.request>]
    public static MessageRouteArg? OnGetUserRoleInfo(SprotoTypeBase msg, long rid) => null;

    [Handles<Dungeo_RequestReward.response>]
    public static MessageRouteArg? OnRequestRewardResponse(SprotoTypeBase msg, long rid) => m_DungeoLogic.OnRequestRewardResponse(msg, rid);
}
