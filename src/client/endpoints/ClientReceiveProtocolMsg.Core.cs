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
    public static MessageRouteArg? OnRoleLoginCompleteResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.OnRoleLoginCompleteResponse(msg, rid);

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
    public static MessageRouteArg? OnRequestNavigateResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.OnRequestNavigateResponse(msg, rid);

    [Handles<Role_SyncSliceChat.request>]
    public static MessageRouteArg? OnSyncSliceChatRequest(SprotoTypeBase msg, long rid) => m_RoleLogic.OnSyncSliceChatRequest(msg, rid);

    [Handles<Role_GetRoleDetail.response>]
    public static MessageRouteArg? OnGetRoleDetailResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.OnGetRoleDetailResponse(msg, rid);

    [Handles<Role_Exit.response>]
    public static MessageRouteArg? RoleExitResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.RoleExitResponse(msg, rid);

    [Handles<Role_NomalHandle.response>]
    public static MessageRouteArg? RoleSwitchInfo(SprotoTypeBase msg, long rid) => m_RoleLogic.RoleSwitchInfo(msg, rid);

    [Handles<Role_RoleWarp.response>]
    public static MessageRouteArg? OnRoleWarpResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.OnRoleWarpResponse(msg, rid);

    [Handles<Role_SwitchRoleInfo.request>]
    public static MessageRouteArg? RoleSwitchInfoRequest(SprotoTypeBase msg, long rid) => m_RoleLogic.RoleSwitchInfoRequest(msg, rid);

    [Handles<Role_RolePointSave.response>]
    public static MessageRouteArg? OnRolePointSaveResponse(SprotoTypeBase msg, long rid) => RaiseIfOK<Role_RolePointSave.response>(msg, m => m.isOK, failTip: TextId.SavingPlanFailed);

    [Handles<Role_NewChangeRoleName.response>]
    public static MessageRouteArg? OnChangeRoleNameResponse(SprotoTypeBase msg, long rid) => RaiseIfOK<Role_NewChangeRoleName.response>(msg, m => m.isOK, failTip: TextId.ActionFailed);

    [Handles<Role_GetRolePointSave.response>]
    public static MessageRouteArg? OnGetRolePointSaveResponse(SprotoTypeBase msg, long rid) => Raise<Role_GetRolePointSave.response>(msg);

    [Handles<Role_RoleAttributePlanSave.response>]
    public static MessageRouteArg? OnRoleAttributePlanSaveResponse(SprotoTypeBase msg, long rid) => Raise<Role_RoleAttributePlanSave.response>(msg);

    [Handles<Role_GetRoleAttributePlan.response>]
    public static MessageRouteArg? OnGetRoleAttributePlanResponse(SprotoTypeBase msg, long rid) => Raise<Role_GetRoleAttributePlan.response>(msg);

    [Handles<Role_SwitchRoleMange.response>]
    public static MessageRouteArg? OnSwitchRoleMangeResponse(SprotoTypeBase msg, long rid) => RaiseIfOK<Role_SwitchRoleMange.response>(msg, m => m.isOK, failTip: TextId.SwitchingRoleFailed);

    [Handles<Role_SwitchRoleGetInfo.response>]
    public static MessageRouteArg? OnSwitchRoleGetInfoResponse(SprotoTypeBase msg, long rid) => RaiseIfOK<Role_SwitchRoleGetInfo.response>(msg, m => m.isOK, failTip: TextId.GettingRoleFailed);

    [Handles<Role_changeRoleAttribute.response>]
    public static MessageRouteArg? OnChangeRoleAttributeResponse(SprotoTypeBase msg, long rid) => RaiseIfOK<Role_changeRoleAttribute.response>(msg, m => m.isOK, failTip: TextId.ResetFailed);

    [Handles<Role_DigTreasure.response>]
    public static MessageRouteArg? OnDigTreasureResponse(SprotoTypeBase msg, long rid) => null;

    [Handles<Role_SwitchSkin.response>]
    public static MessageRouteArg? OnSwitchSkinResponse(SprotoTypeBase msg, long rid) => RaiseIfOK<Role_SwitchSkin.response>(msg, m => m.isOK, failTip: TextId.ActionFailed);

    [Handles<NewRole_NewSwitchArua.response>]
    public static MessageRouteArg? OnNewSwitchAruaResponse(SprotoTypeBase msg, long rid) => RaiseIfOK<NewRole_NewSwitchArua.response>(msg, m => m.isOK, failTip: TextId.ActionFailed);

    [Handles<NewRole_NewSwitchWing.response>]
    public static MessageRouteArg? OnNewSwitchWingResponse(SprotoTypeBase msg, long rid) => RaiseIfOK<NewRole_NewSwitchWing.response>(msg, m => m.isOK, failTip: TextId.ActionFailed);

    [Handles<NewRole_NewSwitchTile.response>]
    public static MessageRouteArg? OnNewSwitchTileResponse(SprotoTypeBase msg, long rid) => RaiseIfOK<NewRole_NewSwitchTile.response>(msg, m => m.isOK, failTip: TextId.ActionFailed);

    [Handles<NewRole_NewSwitchTrail.response>]
    public static MessageRouteArg? OnNewSwitchTrailResponse(SprotoTypeBase msg, long rid) => RaiseIfOK<NewRole_NewSwitchTrail.response>(msg, m => m.isOK, failTip: TextId.ActionFailed);

    [Handles<NewRole_UnlockCreateRoleNum.response>]
    public static MessageRouteArg? OnUnlockCreateRoleNumResponse(SprotoTypeBase msg, long rid) => Raise<NewRole_UnlockCreateRoleNum.response>(msg);

    [Handles<Task_TaskInfo.request>]
    public static MessageRouteArg? OnTaskInfoResponse(SprotoTypeBase msg, long rid) => m_TaskLogic.OnTaskInfoResponse(msg, rid);

    [Handles<System_Heart.response>]
    public static MessageRouteArg? OnSystemHeartResponse(SprotoTypeBase msg, long rid) => m_SystemLogic.OnSystemHeartResponse(msg, rid);

    [Handles<System_KickConnect.request>]
    public static MessageRouteArg? OnSystemKickConnectResponse(SprotoTypeBase msg, long rid) => m_SystemLogic.OnSystemKickConnectResponse(msg, rid);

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
        if (IsCurrent(rid))
            Tip((TextId)tip.lanID, [.. tip.paraList.OrEmpty()]);
        return null;
    }

    [Handles<Other_SystemSpecilTip.request>]
    public static MessageRouteArg? OnSystemSpecilTipResponse(SprotoTypeBase msg, long rid)
    {
        var tip = (Other_SystemSpecilTip.request)msg;
        if (IsCurrent(rid))
            UITool.ShowRollTipMsgBox(StringUtil.PareSystemTip((TextId)tip.lanID, tip.paraList.OrEmpty()), isSendToChat: true);
        return null;
    }

    [Handles<Other_GmCommand.response>]
    public static MessageRouteArg? OnGMCMDResponse(SprotoTypeBase msg, long rid) => IsCurrent(rid) ? Raise<Other_GmCommand.response>(msg) : null;

    [Handles<NewRole_CreatMap.request>]
    public static MessageRouteArg? OnCreateMap(SprotoTypeBase msg, long rid) => Raise<NewRole_CreatMap.request>(msg);

    [Handles<Transfer_TransferTo.response>]
    public static MessageRouteArg? SendTransferTo(SprotoTypeBase msg, long rid) => IsCurrent(rid) ? Raise<Transfer_TransferTo.response>(msg) : null;

    [Handles<User_RoleInfo.request>]
    public static MessageRouteArg? OnGetUserRoleInfo(SprotoTypeBase msg, long rid) => null;

    [Handles<Role_RandTask.response>]
    public static MessageRouteArg? SendRandTask(SprotoTypeBase msg, long rid) => IsCurrent(rid) ? Raise<Role_RandTask.response>(msg) : null;

    [Handles<NewRole_HealBySkill.response>]
    public static MessageRouteArg? SendHealBySkill(SprotoTypeBase msg, long rid) => RaiseIfOK<NewRole_HealBySkill.response>(msg, m => m.isOK);

    [Handles<NewRole_RealHideMode.response>]
    public static MessageRouteArg? SendRealHideMode(SprotoTypeBase msg, long rid) => RaiseIfOK<NewRole_RealHideMode.response>(msg, m => m.isOK);

    [Handles<NewRole_RoleAfk.response>]
    public static MessageRouteArg? SendOnRoleAfk(SprotoTypeBase msg, long rid)
    {
        if (((NewRole_RoleAfk.response)msg).isOK)
        {
            StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(isLoginOutAll: true));
            Tip(TextId.RoleWentIdle);
        }

        return null;
    }

    [Handles<NewRole_GetRoleMagicInfo.response>]
    public static MessageRouteArg? GetRoleMagicInfo(SprotoTypeBase msg, long rid)
    {
        if (msg is NewRole_GetRoleMagicInfo.response { isOK: true } magic)
            EventManager.OnGetRoleMagicInfo.BroadcastMessage(rid, magic.magicKx.OrEmpty(), magic.magicSl.OrEmpty());
        return null;
    }
}
