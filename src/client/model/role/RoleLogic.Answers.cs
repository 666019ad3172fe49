namespace Client;

// Answers that are only handed on to the screens.
public partial class RoleLogic
{
    /// <summary>How the account's roles fight by themselves.</summary>
    public List<RoleSwitchInfo>? roleSwitchInfos;

    public MessageRouteArg? OnRoleLoopBattleFlg(SprotoTypeBase msg, long rid)
    {
        var isLoop = ((Role_LoopBattleFlg.request)msg).isLoop;
        EventManager.OnRoleLoopBattleFlg.BroadcastMessage(isLoop, rid);
        return new() { result = isLoop };
    }

    public MessageRouteArg? RoleSwitchInfo(SprotoTypeBase msg, long rid)
    {
        var answer = (Role_NomalHandle.response)msg;
        roleSwitchInfos = answer.cmdInfo;
        var arg = new MessageRouteArg { RoleSwitchInfo = answer.cmdInfo, ActivityFuBenType = answer.type, activityExtra = answer.extra };
        EventManager.roleNomalFb.BroadcastMessage(rid, arg);
        return arg;
    }

    public MessageRouteArg? RoleSwitchInfoRequest(SprotoTypeBase msg, long rid) =>
        new() { RoleSwitchInfo = roleSwitchInfos = ((Role_SwitchRoleInfo.request)msg).cmdInfo };

    public MessageRouteArg? OnRolePetBoxResponse(SprotoTypeBase msg, long rid)
    {
        var boxes = (Role_PetBoxInfoHandle.response)msg;
        return new()
        {
            petBoxInfo = boxes.petBoxInfo,
            mmBoxInfo = boxes.mmBoxInfo,
            petBoxInfoIsMM = boxes.isMM,
            activityExtra = boxes.extra,
        };
    }

    public MessageRouteArg? OnTransBeginNotifyResponse(SprotoTypeBase msg, long rid) => null;
    public MessageRouteArg? OnSuspendTransResponse(SprotoTypeBase msg, long rid) => null;
    public MessageRouteArg? OnTransOverNotifyResponse(SprotoTypeBase msg, long rid) =>
        new() { name = ((Role_TransOverNotify.request)msg).name };
    public MessageRouteArg? OnLockTransResponse(SprotoTypeBase msg, long rid) => new() { result = ((Role_LockTrans.request)msg).transLock };

    public MessageRouteArg? OnGetAllTransInfoResponse(SprotoTypeBase msg, long rid)
    {
        var sides = (Role_GetAllTransInfo.response)msg;
        return new() { leftTransInfo = sides.leftInfo, rightTransInfo = sides.righInfo };
    }

    public MessageRouteArg? OnNewUploadResponse(SprotoTypeBase msg, long rid)
    {
        var offer = (Role_NewUpload.request)msg;
        return new() { rid = offer.uploadRid, itemInfo = offer.itemInfo, petInfo = offer.petInfo };
    }

    public MessageRouteArg? OnNewDownloadResponse(SprotoTypeBase msg, long rid)
    {
        var offer = (Role_NewDownload.request)msg;
        return new() { rid = offer.downloadRid, itemInfo = offer.itemInfo, petInfo = offer.petInfo };
    }

    public MessageRouteArg? OnSyncSliceChatRequest(SprotoTypeBase msg, long rid)
    {
        var said = (Role_SyncSliceChat.request)msg;
        return new() { rid = said.rid, sliceChatId = said.sliceChatId };
    }

    public MessageRouteArg? LuckDrawResponse(SprotoTypeBase msg, long rid)
    {
        var drawn = (Item_LuckDraw.response)msg;
        return new() { luckDrawItemId = drawn.itemId, luckDrawItemNum = (int)drawn.itemNum, luckDrawId = (int)drawn.ID };
    }

    public MessageRouteArg? QuestionEveryDayResponse(SprotoTypeBase msg, long rid)
    {
        var answer = (Role_EveryDayQuestion.response)msg;
        return new() { questionResult = answer.result, questionNo = answer.no, questionRight = answer.isRight };
    }

    public MessageRouteArg? BankInfo(SprotoTypeBase msg, long rid)
    {
        var bank = (Other_Bank.response)msg;
        return new() { bankDatas = bank.bankDatas, maxPage = (int)bank.maxPage };
    }
}
