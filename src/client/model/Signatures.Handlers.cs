namespace Client;

// What message handlers forward to, until each class is built.
public partial class RoleLogic
{
    public extern MessageRouteArg? OnRoleLoginCompleteResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnRoleCreateResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnRoleInfoResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnRoleLoopBattleFlg(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnRoleHideMode(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnRequestNavigateResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnSyncSliceChatRequest(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGetRoleDetailResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? RoleExitResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? RoleSwitchInfo(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnRoleWarpResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? RoleSwitchInfoRequest(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? QuestionEveryDayResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnRolePetBoxResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnBattlePvPRequest(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnSendBlackListRequest(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnTransBeginNotifyResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnTransOverNotifyResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnSuspendTransResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnNewUploadResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnNewDownloadResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnLockTransResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGetAllTransInfoResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? BankInfo(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? LuckDrawResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnRoleLoginResponse(SprotoTypeBase msg, long rid);
}

public partial class TaskLogic
{
    public extern MessageRouteArg? OnTaskInfoResponse(SprotoTypeBase msg, long rid);
}

public partial class SystemLogic
{
    public extern MessageRouteArg? OnSystemHeartResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnSystemKickConnectResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnLoginAuthResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnDeleteRoleResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnSystemWeatherResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnSystemCommonNotifyResponse(SprotoTypeBase msg, long rid);
}

public partial class ItemLogic
{
    public extern MessageRouteArg? OnItemInfoResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGetItemDepotByPageResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnItemDepotInfoRequest(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGetItemPublicDepotByPageResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnItemPublicDepotInfoRequest(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnItemInslayGemResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnItemRemoveGemResponse(SprotoTypeBase msg, long rid);
}

public partial class PetLogic
{
    public extern MessageRouteArg? OnPetInfoResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGetPetDepotByPageResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGetPetPublicDepotByPageResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnPetReHeatingResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? UpPetStarResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? DropPetResponse(SprotoTypeBase msg, long rid);
}

public partial class TeamLogic
{
    public extern MessageRouteArg? OnTeamNotifyResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnApplyListInfoRequest(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnApplyJoinTeamResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnTeamModifyTargetResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnTeamFarInfoResponse(SprotoTypeBase msg, long rid);
    public extern void OnTeamInfoResponse(SprotoTypeBase msg, long rid);
}

public partial class PartnerLogic
{
    public extern MessageRouteArg? OnPartnerInfoResponse(SprotoTypeBase msg, long rid);
}

public partial class DungeoLogic
{
    public extern MessageRouteArg? OnFinishDungeoResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnRequestRewardResponse(SprotoTypeBase msg, long rid);
}

public partial class ChatLogic
{
    public extern MessageRouteArg? OnChatPushMessageResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnChatHeartResponse(SprotoTypeBase msg);
}

public partial class EmailLogic
{
    public extern MessageRouteArg? OnEmailInfoResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnEmailDeleteAllResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnReadEmailResponse(SprotoTypeBase msg, long rid);
}

public partial class FriendLogic
{
    public extern MessageRouteArg? OnFriendInfoResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnFriendAddApplyResponse(SprotoTypeBase msg, long rid);
}

public partial class GuildLogic
{
    public extern MessageRouteArg? OnGuildInfoResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGuildCreateResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGuildMemberInfoResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGuildListResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGuildUpdateEventResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGuildUpdateApplyListResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGuildNotifyResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGuildUpdateGuildMemberResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnManorFightGuildListResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnExitManorFightResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGetFamilyBattleListResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGetFamilyBattleInfoResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGetAllManorGuildResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnManorFightDetailRequest(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnPkGameInfoResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnSendGuildListResponse(SprotoTypeBase msg, long rid);
}

public partial class ShopLogic
{
    public extern MessageRouteArg? OnShopBoothGoodsUpDownResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnShopBoothGoodsSelfResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnShopBoothGetFouceGoodsResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnShopBoothFouceGoodsResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnShopBoothBuyGoodsResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnShopBoothGoodsBackResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnShopBoothGetSellingGoodsResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnShopBoothGetShopBoothRecordResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnShopBoothGoodsSelledNotifyResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGetSelledGoodsPriceResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnShopBoothAllGoodsResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? GetAllShopBoothTypeResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? MyItemShopGoodsResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? MyPetShopGoodsResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? GetNewShopBoothByIndex(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? NewShopBuyGood(SprotoTypeBase msg, long rid);
}

public partial class RankLogic
{
    public extern MessageRouteArg? SendActivityRank(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGetActivityRankResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGetActivityRandFbResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnGetVideosResponse(SprotoTypeBase msg, long rid);
    public extern MessageRouteArg? OnSendRankRequest(SprotoTypeBase msg, long rid);
}

public partial class LoginLogic
{
    public extern void OnServerListResponse(SprotoTypeBase msg, long rid);
    public extern void UpdateAreaList(List<NewAreaList> list);
}

public partial class GuildInfo { public long manorId; }
public partial class Role { public Dictionary<long, List<ChatMsgInfo>> m_FriendMsg = []; }
