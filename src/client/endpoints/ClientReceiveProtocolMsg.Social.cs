namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles<Email_NewEmailInfo.response>]
    public static MessageRouteArg? NewEmailInfoResponse(SprotoTypeBase msg, long rid)
    {
        EventManager.OnMail.BroadcastMessage((Email_NewEmailInfo.response)msg, rid);
        return null;
    }

    [Handles<Role_SendBlackList.request>]
    public static MessageRouteArg? OnSendBlackListRequest(SprotoTypeBase msg, long rid) => m_RoleLogic.OnSendBlackListRequest(msg, rid);

    [Handles<NewRole_BlackListManage.response>]
    public static MessageRouteArg? OnNewBlackListManageResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRole_BlackListManage.response>(msg, m => m.isOK);

    [Handles<Chat_PushMsg.request>]
    public static MessageRouteArg? OnChatPushMessageResponse(SprotoTypeBase msg, long rid) =>
        m_ChatLogic.OnChatPushMessageResponse(msg, rid);

    [Handles<Chat_Heart.response>]
    public static MessageRouteArg? OnChatHeartResponse(SprotoTypeBase msg, long rid) => m_ChatLogic.OnChatHeartResponse(msg);

    [Handles<Email_EmailInfo.request>]
    public static MessageRouteArg? OnEmailInfoResponse(SprotoTypeBase msg, long rid) => m_EmailLogic.OnEmailInfoResponse(msg, rid);

    [Handles<Email_EmailDeleteAll.response>]
    public static MessageRouteArg? OnEmailDeleteAllResponse(SprotoTypeBase msg, long rid) =>
        m_EmailLogic.OnEmailDeleteAllResponse(msg, rid);

    [Handles<Email_ReadEmail.response>]
    public static MessageRouteArg? OnReadEmailResponse(SprotoTypeBase msg, long rid) => m_EmailLogic.OnReadEmailResponse(msg, rid);

    [Handles<Friend_FriendInfo.request>]
    public static MessageRouteArg? OnFriendInfoResponse(SprotoTypeBase msg, long rid) => m_FriendLogic.OnFriendInfoResponse(msg, rid);

    [Handles<Friend_FriendAddApply.request>]
    public static MessageRouteArg? OnFriendAddApplyResponse(SprotoTypeBase msg, long rid) =>
        m_FriendLogic.OnFriendAddApplyResponse(msg, rid);

    [Handles<Other_GetRoleMessage.response>]
    public static MessageRouteArg? OnGetRoleMessageResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Other_GetRoleMessage.response>(msg, m => m.isOK, failTip: TextId.GettingMessagesFailed);

    [Handles<Other_HandleRoleMessage.response>]
    public static MessageRouteArg? OnHandleRoleMessageResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Other_HandleRoleMessage.response>(msg, m => m.isOK, failTip: TextId.MessageMayBeExpired);

    [Handles<Other_SendRoleMessageToClient.request>]
    public static MessageRouteArg? OnSendRoleMessageToClientResponse(SprotoTypeBase msg, long rid) =>
        Raise<Other_SendRoleMessageToClient.request>(msg);

    [Handles<Other_GetRoleMessageTip.response>]
    public static MessageRouteArg? OnGetRoleMessageTipResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Other_GetRoleMessageTip.response>(msg, m => m.isOK, failTip: TextId.GettingMessagesFailed);

    [Handles<Friend_GetFriendList.response>]
    public static MessageRouteArg? OnGetFriendListResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<Friend_GetFriendList.response>(msg) : null;

    [Handles<NewEmail_SendNewFrendRequest.response>]
    public static MessageRouteArg? OnSendNewFrendRequestResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<NewEmail_SendNewFrendRequest.response>(msg, m => m.isOK) : null;

    [Handles<NewEmail_NewFriendRedTip.response>]
    public static MessageRouteArg? OnSendNewFrendRTipResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewEmail_NewFriendRedTip.response>(msg) : null;

    [Handles<NewEmail_SendNewEmailMsgIsOk.request>]
    public static MessageRouteArg? OnSendNewEmailMsgResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewEmail_SendNewEmailMsgIsOk.request>(msg) : null;

    [Handles<NewEmail_SendNewEmailMsgToClient.request>]
    public static MessageRouteArg? OnSendNewEmailMsgToClientResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewEmail_SendNewEmailMsgToClient.request>(msg) : null;

    [Handles<NewEmail_GetNewEmailFriendInfo.response>]
    public static MessageRouteArg? OnGetNewEmailFriendInfoResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewEmail_GetNewEmailFriendInfo.response>(msg) : null;

    [Handles<NewEmail_GetNewFrendThingsListByRid.response>]
    public static MessageRouteArg? OnGetNewFrendThingsListByRidResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewEmail_GetNewFrendThingsListByRid.response>(msg) : null;

    [Handles<NewEmail_GetNewFrendThingsInfo.response>]
    public static MessageRouteArg? OnGetNewFrendThingsInfoResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewEmail_GetNewFrendThingsInfo.response>(msg) : null;

    [Handles<NewEmail_GetNewFrendThings.response>]
    public static MessageRouteArg? OnGetNewFrendThingsResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<NewEmail_GetNewFrendThings.response>(msg, m => m.isOK) : null;

    [Handles<StrangerEmail_SendStrangerEmailMsg.response>]
    public static MessageRouteArg? OnSendStrangerEmailMsg(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<StrangerEmail_SendStrangerEmailMsg.response>(msg) : null;

    [Handles<StrangerEmail_GetStangerList.response>]
    public static MessageRouteArg? OnGetStangerList(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<StrangerEmail_GetStangerList.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<StrangerEmail_CreateStangerChat.response>]
    public static MessageRouteArg? OnCreateStangerChat(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<StrangerEmail_CreateStangerChat.response>(msg, m => m.isOK) : null;

    [Handles<StrangerEmail_SendStrangerEmailMsgToRole.request>]
    public static MessageRouteArg? OnSendStrangerEmailMsgToRole(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<StrangerEmail_SendStrangerEmailMsgToRole.request>(msg) : null;

    [Handles<StrangerEmail_SendStrangerEmailIsReaded.request>]
    public static MessageRouteArg? OnSendStrangerEmailIsReaded(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<StrangerEmail_SendStrangerEmailIsReaded.request>(msg) : null;

    [Handles<StrangerEmail_GetStangerMessageInfo.response>]
    public static MessageRouteArg? OnGetStangerMessageInfo(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<StrangerEmail_GetStangerMessageInfo.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<NewEmail_GetNewBlackList.response>]
    public static MessageRouteArg? OnGetNewBlackList(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<NewEmail_GetNewBlackList.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<NewEmail_NewBlackListManage.response>]
    public static MessageRouteArg? OnNewBlackListManage(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<NewEmail_NewBlackListManage.response>(msg, m => m.isOK) : null;

    [Handles<NewEmail_DelFriendByProtocal.response>]
    public static MessageRouteArg? OnDelFriendByProtocal(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<NewEmail_DelFriendByProtocal.response>(msg, m => m.isOK) : null;

    [Handles<StrangerEmail_DelStanger.response>]
    public static MessageRouteArg? OnDelStanger(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<StrangerEmail_DelStanger.response>(msg, m => m.isOK) : null;

    [Handles<NewEmail_GetRoleInfoListByUid.response>]
    public static MessageRouteArg? OnGetRoleInfoListByUid(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<NewEmail_GetRoleInfoListByUid.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<NewEmail_GetNewEmailFriendList.response>]
    public static MessageRouteArg? OnGetNewEmailFriendList(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<NewEmail_GetNewEmailFriendList.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<NewEmail_ChangeNewFriendRoleInfo.response>]
    public static MessageRouteArg? OnChangeNewFriendRoleInfo(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<NewEmail_ChangeNewFriendRoleInfo.response>(msg, m => m.isOK) : null;

    [Handles<NewEmail_GetNewFriendRoleInfo.response>]
    public static MessageRouteArg? OnGetNewFriendRoleInfo(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<NewEmail_GetNewFriendRoleInfo.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<NewEmail_GetNewFriendChatRecordUrl.response>]
    public static MessageRouteArg? OnGetNewFriendChatRecordUrl(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<NewEmail_GetNewFriendChatRecordUrl.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<NewEmail_SendNewEmailMsgIsReaded.request>]
    public static MessageRouteArg? OnSendNewEmailMsgIsReaded(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewEmail_SendNewEmailMsgIsReaded.request>(msg) : null;

    [Handles<NewEmail_GetNewSystemThingsList.response>]
    public static MessageRouteArg? OnGetNewSystemThingsList(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<NewEmail_GetNewSystemThingsList.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<NewRole_ChangeTalkColor.response>]
    public static MessageRouteArg? SendChangeTalkColor(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRole_ChangeTalkColor.response>(msg, m => m.isOK);
}
