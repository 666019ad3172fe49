namespace Client;

/// <summary>Hands rankings, random dungeons and lists of replays on to the screens.</summary>
public partial class RankLogic
{
    public MessageRouteArg? OnSendRankRequest(SprotoTypeBase msg, long rid)
    {
        var rank = (Rank_SendRank.request)msg;
        return new()
        {
            rankType = rank.rankType,
            rankInfo = rank.rankInfo,
            rankPetImageList = rank.petImageList,
            rankPetIdList = rank.petIdList,
            rankPetSubSub = rank.isSubSub,
        };
    }

    public MessageRouteArg? SendActivityRank(SprotoTypeBase msg, long rid)
    {
        var rank = (Rank_SendActivityRank.request)msg;
        return new() { rankType = rank.rankType, actvityRankInfo = rank.rankInfo, activityExtra = rank.extra };
    }

    public MessageRouteArg? OnGetActivityRankResponse(SprotoTypeBase msg, long rid)
    {
        var rank = (Rank_GetActivityRank.response)msg;
        return new() { rankType = rank.rankType, actvityRankInfo = rank.rankInfo, activityExtra = rank.extra };
    }

    public MessageRouteArg? OnGetActivityRandFbResponse(SprotoTypeBase msg, long rid)
    {
        var dungeon = (Activity_RandFb.response)msg;
        return new()
        {
            ActivityFuBenType = dungeon.type,
            activityExtra = dungeon.extra,
            ActivityTeamInfoList = dungeon.teamInfo,
            ActivityFuBenRoleNum = dungeon.roleNum,
            ActivityOpenFlg = dungeon.openFlg,
        };
    }

    public MessageRouteArg? OnGetVideosResponse(SprotoTypeBase msg, long rid)
    {
        var replays = (Activity_VideosMgr.response)msg;
        return new() { videosInfo = replays.videosInfos, videosMaxPage = (int)replays.maxPage, page = (int)replays.page };
    }
}
