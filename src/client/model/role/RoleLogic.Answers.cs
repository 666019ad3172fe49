/*
 * Turns server messages into MessageRouteArg values that carry their content on, mostly without
 * changing any state. Two handlers also broadcast an event before they return, and some keep what
 * they received: NewcomersReward on the role concerned, roleSwitchInfos once for the whole
 * RoleLogic.
 */
namespace Client;

// Answers that are only handed on to the screens.
public partial class RoleLogic
{
    /// <summary>How the account's roles fight by themselves.</summary>
    public List<RoleSwitchInfo>? roleSwitchInfos;

    [Handles]
    public MessageRouteArg? OnRoleLoopBattleFlg(Role_LoopBattleFlg.request told, long rid)
    {
        var isLoop = told.isLoop;
        // Listeners run before the returned argument is passed on, and they get the rid because
        // the message may concern a role other than the current one.
        EventManager.OnRoleLoopBattleFlg.BroadcastMessage(isLoop, rid);
        return new() { result = isLoop };
    }

    /// <summary>
    /// Stored under the rid it came for, so each role keeps its own latest answer. Nothing is
    /// returned to route.
    /// </summary>
    [Handles]
    public void OnNewcomersReward(Activity_RoleLevelActivityInfo.response answer, long rid) =>
        MultiDataMgr<Role>.GetEx(rid).NewcomersReward = answer;

    [Handles]
    public MessageRouteArg? RoleSwitchInfo(Role_NomalHandle.response answer, long rid)
    {
        // Stored before the broadcast, so that listeners reading the field already find the new
        // list. It replaces the former list whichever role the answer came for.
        roleSwitchInfos = answer.cmdInfo;
        var arg = new MessageRouteArg { RoleSwitchInfo = answer.cmdInfo, ActivityFuBenType = answer.type, activityExtra = answer.extra };
        EventManager.roleNomalFb.BroadcastMessage(rid, arg);
        return arg;
    }

    /// <summary>
    /// The chained assignment keeps the list and routes the same one. Unlike the handler of
    /// Role_NomalHandle, this one raises no event.
    /// </summary>
    [Handles]
    public MessageRouteArg? RoleSwitchInfoRequest(Role_SwitchRoleInfo.request told, long rid) =>
        new() { RoleSwitchInfo = roleSwitchInfos = told.cmdInfo };

    [Handles]
    public MessageRouteArg? OnRolePetBoxResponse(Role_PetBoxInfoHandle.response boxes, long rid)
    {
        return new()
        {
            petBoxInfo = boxes.petBoxInfo,
            mmBoxInfo = boxes.mmBoxInfo,
            petBoxInfoIsMM = boxes.isMM,
            activityExtra = boxes.extra,
        };
    }

    [Handles]
    public MessageRouteArg? OnTransOverNotifyResponse(Role_TransOverNotify.request told, long rid) =>
        new() { name = told.name };

    [Handles]
    public MessageRouteArg? OnLockTransResponse(Role_LockTrans.request told, long rid) => new() { result = told.transLock };

    [Handles]
    public MessageRouteArg? OnGetAllTransInfoResponse(Role_GetAllTransInfo.response sides, long rid) =>
        new() { leftTransInfo = sides.leftInfo, rightTransInfo = sides.righInfo };

    /// <summary>
    /// The rid passed on is the uploader's from the message, not that of the role which received
    /// it; the download handler below likewise passes on downloadRid.
    /// </summary>
    [Handles]
    public MessageRouteArg? OnNewUploadResponse(Role_NewUpload.request offer, long rid) =>
        new() { rid = offer.uploadRid, itemInfo = offer.itemInfo, petInfo = offer.petInfo };

    [Handles]
    public MessageRouteArg? OnNewDownloadResponse(Role_NewDownload.request offer, long rid) =>
        new() { rid = offer.downloadRid, itemInfo = offer.itemInfo, petInfo = offer.petInfo };

    [Handles]
    public MessageRouteArg? OnSyncSliceChatRequest(Role_SyncSliceChat.request said, long rid) =>
        new() { rid = said.rid, sliceChatId = said.sliceChatId };

    /// <summary>
    /// The number and the ID are narrowed from long to int for the argument, while the item id
    /// stays as it came.
    /// </summary>
    [Handles]
    public MessageRouteArg? LuckDrawResponse(Item_LuckDraw.response drawn, long rid) =>
        new() { luckDrawItemId = drawn.itemId, luckDrawItemNum = (int)drawn.itemNum, luckDrawId = (int)drawn.ID };

    [Handles]
    public MessageRouteArg? QuestionEveryDayResponse(Role_EveryDayQuestion.response answer, long rid) =>
        new() { questionResult = answer.result, questionNo = answer.no, questionRight = answer.isRight };

    /// <summary>
    /// Only the page count is narrowed to int; the entries go on as received and are not kept here.
    /// </summary>
    [Handles]
    public MessageRouteArg? BankInfo(Other_Bank.response bank, long rid) =>
        new() { bankDatas = bank.bankDatas, maxPage = (int)bank.maxPage };
}
