/*
 * Keeps nothing itself: each handler packs the fields of its message into a new MessageRouteArg
 * and returns it. MessageDispatch.Take then adds the rid and routes the argument only if that rid
 * is Role.realCurLoginRid, so a ranking for another role reaches no route.
 */
namespace Client;

/// <summary>Hands rankings, random dungeons and lists of replays on to the screens.</summary>
public partial class RankLogic
{
    [Handles]
    public MessageRouteArg? OnSendRankRequest(Rank_SendRank.request rank, long rid)
    {
        return new()
        {
            rankType = rank.rankType,
            rankInfo = rank.rankInfo,
            rankPetImageList = rank.petImageList,
            rankPetIdList = rank.petIdList,
            rankPetSubSub = rank.isSubSub,
        };
    }

    [Handles]
    public MessageRouteArg? SendActivityRank(Rank_SendActivityRank.request rank, long rid) =>
        new() { rankType = rank.rankType, actvityRankInfo = rank.rankInfo, activityExtra = rank.extra };

    /// <summary>
    /// Fills the same three fields as SendActivityRank, so a receiver can treat an answer and an
    /// unasked ranking alike.
    /// </summary>
    [Handles]
    public MessageRouteArg? OnGetActivityRankResponse(Rank_GetActivityRank.response rank, long rid) =>
        new() { rankType = rank.rankType, actvityRankInfo = rank.rankInfo, activityExtra = rank.extra };

    [Handles]
    public MessageRouteArg? OnGetActivityRandFbResponse(Activity_RandFb.response dungeon, long rid)
    {
        return new()
        {
            ActivityFuBenType = dungeon.type,
            activityExtra = dungeon.extra,
            ActivityTeamInfoList = dungeon.teamInfo,
            ActivityFuBenRoleNum = dungeon.roleNum,
            ActivityOpenFlg = dungeon.openFlg,
        };
    }

    /// <summary>
    /// The page numbers arrive as long and are narrowed to int for the argument.
    /// </summary>
    [Handles]
    public MessageRouteArg? OnGetVideosResponse(Activity_VideosMgr.response replays, long rid) =>
        new() { videosInfo = replays.videosInfos, videosMaxPage = (int)replays.maxPage, page = (int)replays.page };
}
