/*
 * Gives the logic classes one entry for each kind of server message, in a common shape: the
 * message as SprotoTypeBase, the rid of the role it came for, and a MessageRouteArg? as the
 * answer. Here each answer is null, which ChatLogic also uses to say that there is nothing to pass
 * on, so nothing is read from the message and no state changes. Because the classes are partial,
 * some names also have an overload that takes the message's own type. The compiler picks between
 * them by the declared type of the argument, not by the object that arrives at run time.
 */
namespace Client;

// What message handlers forward to, until each class is built.
public partial class RoleLogic
{
    /// <summary>
    /// The default of a nullable return type is null, so whoever forwards here must accept an
    /// answer without a MessageRouteArg. The same holds for the handlers below that return default.
    /// </summary>
    public MessageRouteArg? OnRoleCreateResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnRoleLoopBattleFlg(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnRoleHideMode(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnSyncSliceChatRequest(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGetRoleDetailResponse(SprotoTypeBase msg, long rid) => default;
    /// <summary>
    /// An overload takes Role_Exit.response. A variable declared with that type goes there, one
    /// declared as SprotoTypeBase comes here, and both answer null.
    /// </summary>
    public MessageRouteArg? RoleExitResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? RoleSwitchInfo(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? RoleSwitchInfoRequest(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? QuestionEveryDayResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnRolePetBoxResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnBattlePvPRequest(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnSendBlackListRequest(SprotoTypeBase msg, long rid) => default;
    /// <summary>
    /// Shares its name with an overload for Role_TransBeginNotify.request. A change to what happens
    /// on this message has to cover both, or the outcome depends on how the caller declared its
    /// variable.
    /// </summary>
    public MessageRouteArg? OnTransBeginNotifyResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnTransOverNotifyResponse(SprotoTypeBase msg, long rid) => default;
    /// <summary>
    /// The overload for this name takes Role_SuspendTrans.request, so its message is a request in
    /// spite of the Response in the name.
    /// </summary>
    public MessageRouteArg? OnSuspendTransResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnNewUploadResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnNewDownloadResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnLockTransResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGetAllTransInfoResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? BankInfo(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? LuckDrawResponse(SprotoTypeBase msg, long rid) => default;
}

public partial class TaskLogic
{
    public MessageRouteArg? OnTaskInfoResponse(SprotoTypeBase msg, long rid) => default;
}

public partial class SystemLogic
{
    public MessageRouteArg? OnSystemHeartResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnSystemKickConnectResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnLoginAuthResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnDeleteRoleResponse(SprotoTypeBase msg, long rid) => default;
    /// <summary>
    /// The overload takes Other_Wheather.request and is chosen only when the caller has already
    /// cast the message to that type.
    /// </summary>
    public MessageRouteArg? OnSystemWeatherResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnSystemCommonNotifyResponse(SprotoTypeBase msg, long rid) => default;
}

public partial class ItemLogic
{
    public MessageRouteArg? OnItemInfoResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGetItemDepotByPageResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnItemDepotInfoRequest(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGetItemPublicDepotByPageResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnItemPublicDepotInfoRequest(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnItemInslayGemResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnItemRemoveGemResponse(SprotoTypeBase msg, long rid) => default;
}

public partial class PetLogic
{
    public MessageRouteArg? OnPetInfoResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGetPetDepotByPageResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGetPetPublicDepotByPageResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnPetReHeatingResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? UpPetStarResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? DropPetResponse(SprotoTypeBase msg, long rid) => default;
}

public partial class TeamLogic
{
    public MessageRouteArg? OnTeamNotifyResponse(SprotoTypeBase msg, long rid) => default;
    /// <summary>
    /// Two overloads answer to this name, this one and one for Team_ApplyListInfo.request. Both
    /// return null, so for now the choice makes no difference to the caller.
    /// </summary>
    public MessageRouteArg? OnApplyListInfoRequest(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnApplyJoinTeamResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnTeamModifyTargetResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnTeamFarInfoResponse(SprotoTypeBase msg, long rid) => default;
    /// <summary>
    /// Returns nothing, unlike its neighbours, so a caller can't hand on its result and must supply
    /// its own null where a MessageRouteArg? is expected.
    /// </summary>
    public void OnTeamInfoResponse(SprotoTypeBase msg, long rid) { }
}

public partial class PartnerLogic
{
    public MessageRouteArg? OnPartnerInfoResponse(SprotoTypeBase msg, long rid) => default;
}

public partial class DungeoLogic
{
    /// <summary>
    /// The typed overload takes Dungeo_FinishDungeo.request; a message held as SprotoTypeBase stays
    /// with this one.
    /// </summary>
    public MessageRouteArg? OnFinishDungeoResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnRequestRewardResponse(SprotoTypeBase msg, long rid) => default;
}

public partial class ChatLogic
{
    /// <summary>
    /// The overload for Chat_PushMsg.request is the one that filters, stores and broadcasts a line.
    /// A caller has to cast to that type first: a chat message passed as SprotoTypeBase ends here
    /// with null, and the line is neither kept nor shown.
    /// </summary>
    public MessageRouteArg? OnChatPushMessageResponse(SprotoTypeBase msg, long rid) => default;
    /// <summary>
    /// Takes no rid, so a heartbeat answer can't be tied to a role here. The overload for
    /// Chat_Heart.response has the same short form, and a forwarder that passes two arguments fits
    /// neither.
    /// </summary>
    public MessageRouteArg? OnChatHeartResponse(SprotoTypeBase msg) => default;
}

public partial class EmailLogic
{
    public MessageRouteArg? OnEmailInfoResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnEmailDeleteAllResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnReadEmailResponse(SprotoTypeBase msg, long rid) => default;
}

public partial class FriendLogic
{
    public MessageRouteArg? OnFriendInfoResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnFriendAddApplyResponse(SprotoTypeBase msg, long rid) => default;
}

public partial class GuildLogic
{
    public MessageRouteArg? OnGuildInfoResponse(SprotoTypeBase msg, long rid) => default;
    /// <summary>
    /// The overload for Guild_CreateGuild.response also gives null, so code after the call can't
    /// learn from the answer whether a guild was made.
    /// </summary>
    public MessageRouteArg? OnGuildCreateResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGuildMemberInfoResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGuildListResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGuildUpdateEventResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGuildUpdateApplyListResponse(SprotoTypeBase msg, long rid) => default;
    /// <summary>
    /// Has an overload for Guild_GuildNotify.request, which wins when the argument is declared with
    /// that type.
    /// </summary>
    public MessageRouteArg? OnGuildNotifyResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGuildUpdateGuildMemberResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnManorFightGuildListResponse(SprotoTypeBase msg, long rid) => default;
    /// <summary>
    /// Has an overload for Guild_ExitManorFight.response, chosen in the same way by the declared
    /// type.
    /// </summary>
    public MessageRouteArg? OnExitManorFightResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGetFamilyBattleListResponse(SprotoTypeBase msg, long rid) => default;
    /// <summary>
    /// Not the same method as OngetFamilyBattleInfo, whose name differs in case and ending. That
    /// one casts the message and returns its familyBattleInfo, this one returns null.
    /// </summary>
    public MessageRouteArg? OnGetFamilyBattleInfoResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGetAllManorGuildResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnManorFightDetailRequest(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnPkGameInfoResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnSendGuildListResponse(SprotoTypeBase msg, long rid) => default;
}

public partial class ShopLogic
{
    public MessageRouteArg? OnShopBoothGoodsUpDownResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnShopBoothGoodsSelfResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnShopBoothGetFouceGoodsResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnShopBoothFouceGoodsResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnShopBoothBuyGoodsResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnShopBoothGoodsBackResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnShopBoothGetSellingGoodsResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnShopBoothGetShopBoothRecordResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnShopBoothGoodsSelledNotifyResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGetSelledGoodsPriceResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnShopBoothAllGoodsResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? GetAllShopBoothTypeResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? MyItemShopGoodsResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? MyPetShopGoodsResponse(SprotoTypeBase msg, long rid) => default;
    /// <summary>
    /// Answers null, whereas GetNewShopBoothGoodType and GetNewShopBoothGoodInfo copy type and page
    /// numbers out of their messages. A receiver can't rely on page data from this one.
    /// </summary>
    public MessageRouteArg? GetNewShopBoothByIndex(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? NewShopBuyGood(SprotoTypeBase msg, long rid) => default;
}

public partial class RankLogic
{
    public MessageRouteArg? SendActivityRank(SprotoTypeBase msg, long rid) => default;
    /// <summary>
    /// Separate from OnNewGetActivityRankResponse, which turns an Other_GetActivityRank.response
    /// into a filled MessageRouteArg. Mixing up the two names compiles, since both take the same
    /// parameters, but loses the ranking.
    /// </summary>
    public MessageRouteArg? OnGetActivityRankResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGetActivityRandFbResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnGetVideosResponse(SprotoTypeBase msg, long rid) => default;
    public MessageRouteArg? OnSendRankRequest(SprotoTypeBase msg, long rid) => default;
}

public partial class LoginLogic
{
    /// <summary>
    /// Has no return value and an empty body, so the message has no effect on the state of
    /// LoginLogic.
    /// </summary>
    public void OnServerListResponse(SprotoTypeBase msg, long rid) { }
    /// <summary>
    /// Takes a list that is already unpacked instead of a message, and leaves it as it is: the
    /// caller's list has the same entries after the call.
    /// </summary>
    public void UpdateAreaList(List<NewAreaList> list) { }
}

public partial class GuildInfo { public long manorId; }
public partial class Role { public Dictionary<long, List<ChatMsgInfo>> m_FriendMsg = []; }
