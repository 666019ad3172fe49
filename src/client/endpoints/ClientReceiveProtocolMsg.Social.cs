/*
 * Handles answers about mail, friends, strangers, messages and blocked players. Mail is broadcast
 * through EventManager for listeners; the rest goes to Say, with a failure text for the role
 * messages only.
 */
namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    /// <summary>
    /// The whole answer goes out without a check for success, and with rid last, whereas the depot
    /// events put it first. Listeners have to take the arguments in this order.
    /// </summary>
    [Handles]
    public static void NewEmailInfoResponse(Email_NewEmailInfo.response letters, long rid) =>
        EventManager.OnMail.BroadcastMessage(letters, rid);

    [Handles]
    public static void OnNewBlackListManageResponse(NewRole_BlackListManage.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnGetRoleMessageResponse(Other_GetRoleMessage.response answer, long rid) =>
        Say(answer, rid, TextId.GettingMessagesFailed);

    /// <summary>
    /// The failure text speaks of expiry, as the message may be gone by the time it is handled.
    /// </summary>
    [Handles]
    public static void OnHandleRoleMessageResponse(Other_HandleRoleMessage.response answer, long rid) =>
        Say(answer, rid, TextId.MessageMayBeExpired);

    [Handles]
    public static void OnGetRoleMessageTipResponse(Other_GetRoleMessageTip.response answer, long rid) =>
        Say(answer, rid, TextId.GettingMessagesFailed);

    [Handles]
    public static void OnSendNewFrendRequestResponse(NewEmail_SendNewFrendRequest.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnGetNewFrendThingsResponse(NewEmail_GetNewFrendThings.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnCreateStangerChat(StrangerEmail_CreateStangerChat.response answer, long rid) => Say(answer, rid);

    /// <summary>
    /// A second answer about the block list, from NewEmail instead of NewRole; both are handled
    /// alike.
    /// </summary>
    [Handles]
    public static void OnNewBlackListManage(NewEmail_NewBlackListManage.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnDelFriendByProtocal(NewEmail_DelFriendByProtocal.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnDelStanger(StrangerEmail_DelStanger.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnChangeNewFriendRoleInfo(NewEmail_ChangeNewFriendRoleInfo.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendChangeTalkColor(NewRole_ChangeTalkColor.response answer, long rid) => Say(answer, rid);
}
