namespace Client;

/// <summary>Hands rankings, random dungeons and lists of replays on to the screens.</summary>
public class RankLogic
{
    public MessageRouteArg? OnGetRankResponse(SprotoTypeBase msg, long rid)
    {
        var rank = (Rank_GetRank.response)msg;
        return new()
        {
            rankType = rank.rankType,
            rankInfo = rank.rankInfo,
            rankPetImageList = rank.petImageList,
            rankPetIdList = rank.petIdList,
            rankPetSubSub = rank.isSubSub,
        };
    }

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

    public MessageRouteArg? OnNewGetActivityRankResponse(SprotoTypeBase msg, long rid)
    {
        var rank = (Other_GetActivityRank.response)msg;
        return new()
        {
            actvityRankInfo = rank.rankInfo,
            ActivityOpenFlg = rank.isOpen,
            getPetFlg = rank.getPetFlg,
            getRewardFlg = rank.getRewardFlg,
            sendPetFlg = rank.sendPetFlg,
            action = rank.action,
        };
    }

    public MessageRouteArg? OnGetRankDetailInfoResponse(SprotoTypeBase msg, long rid)
    {
        var detail = (Rank_GetRankDetailInfo.response)msg;
        return new() { roleInfo = detail.roleAttr, itemInfo = detail.itemInfo, petInfo = detail.petInfo };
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
