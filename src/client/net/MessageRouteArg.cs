/*
 * Carries the facts of one handled message to the callbacks registered in MessageRoute. Whoever
 * handles the message fills the fields that matter for it and hands the object to
 * MessageRoute.Route, which passes the same instance to the callbacks one after another. There are
 * plain fields and no checks, so a listener has to know from the message type which of them were
 * filled. Those left alone keep their defaults: 0, false or null.
 */
namespace Client;

/// <summary>
/// NONE is 0, so an operate that nobody has set reads as NONE.
/// </summary>
public enum ShopBoothOperate { NONE, UP, DOWN }
/// <summary>
/// Counts from 1, so a fouceType left unset holds 0 and matches neither name; a switch over it has
/// to allow for that.
/// </summary>
public enum ShopBoothFouceType { FOUCE = 1, UNFOUCE }
/// <summary>
/// An unset recordType is 0 here too, while BUY_RECORD is 2.
/// </summary>
public enum ShopBoothRecordType { SELL_RECORD = 1, BUY_RECORD }

/// <summary>What a handled message tells the screens that listen for it; each message fills its own few fields.</summary>
public sealed class MessageRouteArg
{
    public long responseRid;
    public bool isMainRole;
    public long rid, sendRid;
    public bool battleInit, battleEnd;
    /// <summary>
    /// Null means that the list was not filled, which differs from an empty one. Callbacks share
    /// the list itself, so what one of them changes is seen by the next.
    /// </summary>
    public List<long>? battleNewPos, updateMode, addItems, deleteItems, updateDepotItems;
    public ChatMsgInfo? chatMsgInfo;
    public bool newEmail;
    public long emailIndex;
    public List<long>? emailIndexs;
    public ShopBoothOperate operate;
    public ShopBoothFouceType fouceType;
    public ShopBoothRecordType recordType;
    public Dictionary<long, RankInfo>? rankInfo;
    public long rankType, ActivityFuBenType, ActivityFuBenRoleNum;
    public bool ActivityOpenFlg;
    public List<Activity_RandFb.response.Team>? ActivityTeamInfoList;
    public string? activityExtra;
    public Dictionary<long, ActvityRankInfo>? actvityRankInfo;
    public List<long>? rankPetImageList, rankPetIdList;
    public bool rankPetSubSub, itemBookSuccess;
    public long itemBookItemId;
    public List<RoleSwitchInfo>? RoleSwitchInfo;
    public long luckDrawItemId;
    public int luckDrawItemNum, luckDrawId;
    public ItemInfo? itemInfo;
    public PetInfo? petInfo;
    public RoleAttr? roleInfo;
    public long goodsIndex;
    /// <summary>
    /// False is also what an unfilled field reads as, so it means something only for messages that
    /// set it.
    /// </summary>
    public bool result;
    public long petIndex;
    public string? name, taskBeginVideo, taskEndVideo;
    public List<long>? partnerIds;
    public long itemIndex, gemItemId;
    public bool isInslay;
    public long sliceChatId, teamTargetId;
    public Dungeo_RequestReward.response? dungeoReward;
    public List<Guild_GetFamilyBattleList.response.FamilyBattleList>? familyBattleLists;
    public List<Guild_GetFamilyBattleInfo.response.FamilyBattleInfo>? familyBattleInfos;
    public long loginType;
    public string? nickName, openId, gameNode;
    public long errorNo;
    public List<Guild_ManorFightDetail.request.ManorFightDetail>? manorFightDetails;
    public bool noShowChat;
    public RoleTransDetail? leftTransInfo, rightTransInfo;
    public CommonNotifyArg? notifyArg;
    public long notifyType, notifyOperate;
    public List<RoleAttr>? teamInfos;
    public long reHeatingTimes, petCodeSys;
    public long questionResult, questionNo;
    public bool questionRight;
    public List<EmailInfo>? newEmailList;
    public int newEmailPage, newEmailAllPage, videosMaxPage;
    public List<Activity_VideosMgr.response.videosInfo>? videosInfo;
    public int hideMode;
    public List<Other_Bank.response.bankData>? bankDatas;
    public int maxPage, page;
    public List<petBoxInfo>? petBoxInfo;
    public List<mmBoxInfo>? mmBoxInfo;
    public bool petBoxInfoIsMM, isUploadOk;
    public List<newshopGoodList>? newshopGoodList;
    public List<newshopTypeListInfo>? newshopGoodInfoList;
    public List<long>? newShopTypeList;
    public int newShopType, currency, price;
    public bool buyOk;
    public List<newshopRecordInfo>? newshopRecordInfoList;
    public List<FamilyBattleType>? FamilyBattleType;
    public bool getPetFlg, getRewardFlg, sendPetFlg;
    public long action;
    public bool canSendRole, canSendPet;
}
