namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles<Npc_Answered.request>]
    public static MessageRouteArg? OnAnswered(SprotoTypeBase msg, long rid)
    {
        MultiDataMgr<Role>.GetEx(rid).answeredTopics = ((Npc_Answered.request)msg).topics.OrEmpty();
        return null;
    }

    [Handles<Role_GetRoleDetail.response>]
    public static MessageRouteArg? OnGetRoleDetailResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.OnGetRoleDetailResponse(msg, rid);

    [Handles<Role_NomalHandle.response>]
    public static MessageRouteArg? RoleSwitchInfo(SprotoTypeBase msg, long rid) => m_RoleLogic.RoleSwitchInfo(msg, rid);

    [Handles<Role_RolePointSave.response>]
    public static MessageRouteArg? OnRolePointSaveResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Role_RolePointSave.response>(msg, m => m.isOK, failTip: TextId.SavingPlanFailed);

    [Handles<Role_NewChangeRoleName.response>]
    public static MessageRouteArg? OnChangeRoleNameResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Role_NewChangeRoleName.response>(msg, m => m.isOK);

    [Handles<Role_GetRolePointSave.response>]
    public static MessageRouteArg? OnGetRolePointSaveResponse(SprotoTypeBase msg, long rid) => Raise<Role_GetRolePointSave.response>(msg);

    [Handles<Role_RoleAttributePlanSave.response>]
    public static MessageRouteArg? OnRoleAttributePlanSaveResponse(SprotoTypeBase msg, long rid) =>
        Raise<Role_RoleAttributePlanSave.response>(msg);

    [Handles<Role_GetRoleAttributePlan.response>]
    public static MessageRouteArg? OnGetRoleAttributePlanResponse(SprotoTypeBase msg, long rid) =>
        Raise<Role_GetRoleAttributePlan.response>(msg);

    [Handles<Role_SwitchRoleMange.response>]
    public static MessageRouteArg? OnSwitchRoleMangeResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Role_SwitchRoleMange.response>(msg, m => m.isOK, failTip: TextId.SwitchingRoleFailed);

    [Handles<Role_SwitchRoleGetInfo.response>]
    public static MessageRouteArg? OnSwitchRoleGetInfoResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Role_SwitchRoleGetInfo.response>(msg, m => m.isOK, failTip: TextId.GettingRoleFailed);

    [Handles<Role_changeRoleAttribute.response>]
    public static MessageRouteArg? OnChangeRoleAttributeResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Role_changeRoleAttribute.response>(msg, m => m.isOK, failTip: TextId.ResetFailed);

    [Handles<Role_DigTreasure.response>]
    public static MessageRouteArg? OnDigTreasureResponse(SprotoTypeBase msg, long rid) =>
        m_RoleLogic.OnRequestDigNavigateResponse(msg, rid);

    [Handles<Role_SwitchSkin.response>]
    public static MessageRouteArg? OnSwitchSkinResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Role_SwitchSkin.response>(msg, m => m.isOK);

    [Handles<NewRole_NewSwitchArua.response>]
    public static MessageRouteArg? OnNewSwitchAruaResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRole_NewSwitchArua.response>(msg, m => m.isOK);

    [Handles<NewRole_NewSwitchWing.response>]
    public static MessageRouteArg? OnNewSwitchWingResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRole_NewSwitchWing.response>(msg, m => m.isOK);

    [Handles<NewRole_NewSwitchTile.response>]
    public static MessageRouteArg? OnNewSwitchTileResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRole_NewSwitchTile.response>(msg, m => m.isOK);

    [Handles<NewRole_NewSwitchTrail.response>]
    public static MessageRouteArg? OnNewSwitchTrailResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRole_NewSwitchTrail.response>(msg, m => m.isOK);

    [Handles<Role_RandTask.response>]
    public static MessageRouteArg? SendRandTask(SprotoTypeBase msg, long rid) => IsCurrent(rid) ? Raise<Role_RandTask.response>(msg) : null;

    [Handles<NewRole_HealBySkill.response>]
    public static MessageRouteArg? SendHealBySkill(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRole_HealBySkill.response>(msg, m => m.isOK);

    [Handles<NewRole_RealHideMode.response>]
    public static MessageRouteArg? SendRealHideMode(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRole_RealHideMode.response>(msg, m => m.isOK);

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
