namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles<Other_GetPeakPKVideos.response>]
    public static MessageRouteArg? OnGetPeakPKVideosResponse(SprotoTypeBase msg, long rid) => Raise<Other_GetPeakPKVideos.response>(msg);

    [Handles<Other_GetActivityRank.response>]
    public static MessageRouteArg? OnNewGetActivityRankResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<Other_GetActivityRank.response>(msg) : null;

    [Handles<Rank_SendActivityRank.request>]
    public static MessageRouteArg? SendActivityRank(SprotoTypeBase msg, long rid) => m_RankLogic.SendActivityRank(msg, rid);

    [Handles<Rank_GetRankDetailInfo.response>]
    public static MessageRouteArg? OnGetRankDetailInfoResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<Rank_GetRankDetailInfo.response>(msg) : null;

    [Handles<Rank_GetActivityRank.response>]
    public static MessageRouteArg? OnGetActivityRankResponse(SprotoTypeBase msg, long rid) =>
        m_RankLogic.OnGetActivityRankResponse(msg, rid);

    [Handles<Activity_RandFb.response>]
    public static MessageRouteArg? OnGetActivityRandFbResponse(SprotoTypeBase msg, long rid) =>
        m_RankLogic.OnGetActivityRandFbResponse(msg, rid);

    [Handles<Activity_VideosMgr.response>]
    public static MessageRouteArg? OnGetVideosResponse(SprotoTypeBase msg, long rid) => m_RankLogic.OnGetVideosResponse(msg, rid);

    [Handles<Rank_SendRank.request>]
    public static MessageRouteArg? OnSendRankRequest(SprotoTypeBase msg, long rid) => m_RankLogic.OnSendRankRequest(msg, rid);

    [Handles<PeakPK_GetMyPeakPKInfo.response>]
    public static MessageRouteArg? OnMyPeakPKInfoResponse(SprotoTypeBase msg, long rid)
    {
        if (((PeakPK_GetMyPeakPKInfo.response)msg).isOK)
            Log.Info("OnMyPeakPKInfoResponse");
        return RaiseIfOK<PeakPK_GetMyPeakPKInfo.response>(msg, m => m.isOK, failTip: TextId.None);
    }

    [Handles<PeakPK_GetPeakPKData.response>]
    public static MessageRouteArg? OnGetPeakPKAllDataResponse(SprotoTypeBase msg, long rid)
    {
        if (((PeakPK_GetPeakPKData.response)msg).isOK)
            Log.Info("OnGetPeakPKAllDataResponse");
        return RaiseIfOK<PeakPK_GetPeakPKData.response>(msg, m => m.isOK, failTip: TextId.None);
    }

    [Handles<NewRank_NewRankUploadPet.response>]
    public static MessageRouteArg? OnNewRankUploadPet(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRank_NewRankUploadPet.response>(msg, m => m.isOK);

    [Handles<PeakPK_TimeToGuess.request>]
    public static MessageRouteArg? OnPeakPKTimeToGuess(SprotoTypeBase msg, long rid) => Raise<PeakPK_TimeToGuess.request>(msg);

    [Handles<RandomPkRec_GetRandomPkInfo.response>]
    public static MessageRouteArg? OnGetRandomPkInfoResponse(SprotoTypeBase msg, long rid) =>
        Raise<RandomPkRec_GetRandomPkInfo.response>(msg);

    [Handles<RandomPkRec_JoinorLeaveRandomPk.response>]
    public static MessageRouteArg? OnJoinorLeaveRandomPkResponse(SprotoTypeBase msg, long rid) =>
        Raise<RandomPkRec_JoinorLeaveRandomPk.response>(msg);

    [Handles<RandomPkRec_RandomPkSendStatus.request>]
    public static MessageRouteArg? OnRandomPkSendStatusResponse(SprotoTypeBase msg, long rid) =>
        Raise<RandomPkRec_RandomPkSendStatus.request>(msg);

    [Handles<RandomPkRec_GetRandomPkNewspaperDateList.response>]
    public static MessageRouteArg? OnGetRandomPkNewspaperDateListResponse(SprotoTypeBase msg, long rid) =>
        Raise<RandomPkRec_GetRandomPkNewspaperDateList.response>(msg);

    [Handles<RandomPkRec_RandomPkPaper.response>]
    public static MessageRouteArg? OnRandomPkPaperResponse(SprotoTypeBase msg, long rid) => Raise<RandomPkRec_RandomPkPaper.response>(msg);

    [Handles<RandomPkRec_GetRandomPkVideos.response>]
    public static MessageRouteArg? OnGetRandomPkVideosResponse(SprotoTypeBase msg, long rid) =>
        Raise<RandomPkRec_GetRandomPkVideos.response>(msg);

    [Handles<RandomPkRec_GetRandomPkRoleStatus.response>]
    public static MessageRouteArg? OnGetRandomPkRoleStatusResponse(SprotoTypeBase msg, long rid) =>
        Raise<RandomPkRec_GetRandomPkRoleStatus.response>(msg);

    [Handles<RandomPkRec_SendRandomPkLeftTurnTime.request>]
    public static MessageRouteArg? OnGetSendRandomPkLeftTurnTime(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<RandomPkRec_SendRandomPkLeftTurnTime.request>(msg) : null;

    [Handles<NewRank_GetRandPkMvpRankDateInfo.response>]
    public static MessageRouteArg? OnGetRandPkMvpRankDateInfoResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewRank_GetRandPkMvpRankDateInfo.response>(msg) : null;

    [Handles<NewRank_GetRandPkMvpRankInfo.response>]
    public static MessageRouteArg? OnGetRandPkMvpRankInfoResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewRank_GetRandPkMvpRankInfo.response>(msg) : null;

    [Handles<NewRank_GetNewRankInfo.response>]
    public static MessageRouteArg? OnGetNewRankInfoResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewRank_GetNewRankInfo.response>(msg) : null;

    [Handles<Other_GetVideos.response>]
    public static MessageRouteArg? OnGetVideos(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<Other_GetVideos.response>(msg) : null;

    [Handles<NewRandomPkRec_GetRandomPkInfo.response>]
    public static MessageRouteArg? SendGetRandomPkInfo(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewRandomPkRec_GetRandomPkInfo.response>(msg) : null;

    [Handles<NewRandomPkRec_JoinorLeaveRandomPk.response>]
    public static MessageRouteArg? SendJoinorLeaveRandomPk(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewRandomPkRec_JoinorLeaveRandomPk.response>(msg) : null;

    [Handles<NewRandomPkRec_RandomPkSendStatus.request>]
    public static MessageRouteArg? SendRandomPkSendStatus(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewRandomPkRec_RandomPkSendStatus.request>(msg) : null;

    [Handles<NewRandomPkRec_GetRandomPkVideos.response>]
    public static MessageRouteArg? SendGetRandomPkVideos(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewRandomPkRec_GetRandomPkVideos.response>(msg) : null;

    [Handles<NewRandomPkRec_GetRandomPkRoleStatus.response>]
    public static MessageRouteArg? SendGetRandomPkRoleStatus(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewRandomPkRec_GetRandomPkRoleStatus.response>(msg) : null;

    [Handles<NewRandomPkRec_SendRandomPkLeftTurnTime.request>]
    public static MessageRouteArg? SendSendRandomPkLeftTurnTime(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<NewRandomPkRec_SendRandomPkLeftTurnTime.request>(msg) : null;
}
