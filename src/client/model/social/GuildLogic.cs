namespace Client;

/// <summary>The families of all roles.</summary>
public partial class GuildLogic
{
    public MessageRouteArg? OnGuildInfoResponse(SprotoTypeBase msg, long rid)
    {
        var (sent, kept) = ((Guild_GuildInfo.request)msg, MultiDataMgr<GuildInfo>.GetEx(rid));
        kept.guildId = sent.HasGuildId ? sent.guildId : kept.guildId;
        kept.guildName = sent.HasGuildName ? sent.guildName : kept.guildName;
        kept.guildLeader = sent.HasGuildLeader ? sent.guildLeader : kept.guildLeader;
        kept.guildLevel = sent.HasGuildLevel ? sent.guildLevel : kept.guildLevel;
        kept.guildCreateTime = sent.HasGuildCreateTime ? sent.guildCreateTime : kept.guildCreateTime;
        kept.guildSprite = sent.HasGuildSprite ? sent.guildSprite : kept.guildSprite;
        kept.guildSchedule = sent.HasGuildSchedule ? sent.guildSchedule : kept.guildSchedule;
        kept.guildIcon = sent.HasGuildIcon ? sent.guildIcon : kept.guildIcon;
        kept.guildMemberCount = sent.HasGuildMemberCount ? sent.guildMemberCount : kept.guildMemberCount;
        kept.guildDeclar = sent.HasGuildDeclar ? sent.guildDeclar : kept.guildDeclar;
        kept.guildEvents = sent.HasGuildEventInfos ? sent.guildEventInfos : kept.guildEvents;
        kept.guildApplyList = sent.HasGuildApplyList ? sent.guildApplyList : kept.guildApplyList;
        kept.guildAutoRecive = sent.HasGuildAutoRecive ? sent.guildAutoRecive : kept.guildAutoRecive;
        kept.guildMaxMember = sent.HasGuildMaxMember ? sent.guildMaxMember : kept.guildMaxMember;
        kept.guildActivePoint = sent.HasGuildActivePoint ? sent.guildActivePoint : kept.guildActivePoint;
        kept.guildBuildInfos = sent.HasGuildBuildInfos ? sent.guildBuildInfos : kept.guildBuildInfos;
        return null;
    }

    public MessageRouteArg? OnGuildListResponse(SprotoTypeBase msg, long rid)
    {
        var page = (Guild_GuildList.response)msg;
        return KeepPage(rid, page.guildLists, page.curPage, page.allPage);
    }

    public MessageRouteArg? OnSendGuildListResponse(SprotoTypeBase msg, long rid)
    {
        var page = (Guild_SendGuildList.request)msg;
        return KeepPage(rid, page.guildLists, page.curPage, page.allPage);
    }

    public MessageRouteArg? OnGuildUpdateEventResponse(SprotoTypeBase msg, long rid)
    {
        MultiDataMgr<GuildInfo>.GetEx(rid).guildEvents?.Insert(0, ((Guild_UpdateGuildEvent.request)msg).guildEventInfo);
        return null;
    }

    public MessageRouteArg? OnGuildUpdateApplyListResponse(SprotoTypeBase msg, long rid)
    {
        var change = (Guild_UpdateGuildApply.request)msg;
        if (MultiDataMgr<GuildInfo>.GetEx(rid).guildApplyList is not { } waiting || change.guildApplyInfo is not { } applicant)
            return null;
        if (change.opType == (long)GuildUpdateApplyType.ADD)
            waiting[applicant.applyRid] = applicant;
        else
            waiting.Remove(applicant.applyRid);
        return null;
    }

    public MessageRouteArg? OnManorFightGuildListResponse(SprotoTypeBase msg, long rid)
    {
        var (fight, kept) = ((Guild_ManorFightGuildList.request)msg, MultiDataMgr<GuildInfo>.GetEx(rid));
        kept.manorId = fight.manorId;
        kept.guildManorFightGuildInfo = fight.manorFightGuildInfo;
        kept.guildManorOwnerInfo = fight.manorOwnerInfo;
        return null;
    }

    public MessageRouteArg? OnGetAllManorGuildResponse(SprotoTypeBase msg, long rid)
    {
        MultiDataMgr<GuildInfo>.GetEx(rid).manorGuildInfo = ((Guild_GetAllManorGuild.response)msg).manorGuildInfos;
        return null;
    }

    public MessageRouteArg? OnPkGameInfoResponse(SprotoTypeBase msg, long rid)
    {
        MultiDataMgr<PKGameInfo>.GetEx(rid).pkGameInfoList = ((Guild_PkGameList.response)msg).pkListInfo;
        return null;
    }

    public MessageRouteArg? OnGetFamilyBattleListResponse(SprotoTypeBase msg, long rid) =>
        new() { familyBattleLists = ((Guild_GetFamilyBattleList.response)msg).familyBattleLists };
    public MessageRouteArg? OnGetFamilyBattleInfoResponse(SprotoTypeBase msg, long rid) =>
        new() { familyBattleInfos = ((Guild_GetFamilyBattleInfo.response)msg).familyBattleInfos };
    public MessageRouteArg? OnManorFightDetailRequest(SprotoTypeBase msg, long rid) =>
        new() { manorFightDetails = ((Guild_ManorFightDetail.request)msg).manorFightDetail };
    public MessageRouteArg? OnGuildCreateResponse(SprotoTypeBase msg, long rid) => null;
    public MessageRouteArg? OnGuildNotifyResponse(SprotoTypeBase msg, long rid) => null;
    public MessageRouteArg? OnExitManorFightResponse(SprotoTypeBase msg, long rid) => null;

    /// <summary>Whether the current role has a family and, where that is asked, is its head or at least an elder.</summary>
    public bool CheckIsLeaderOrElder(bool checkLeader, bool checkElder)
    {
        var role = Singleton<Role>.Instance.roleAttr;
        var post = (GuildJob)(int)role.manorPost;
        return role.guildId >= 1 && (!checkLeader || post == GuildJob.LEADER) && (!checkElder || post < GuildJob.NORMAL);
    }

    private static MessageRouteArg? KeepPage(long rid, List<GuildSimpleInfo>? families, long page, long pages)
    {
        var kept = MultiDataMgr<GuildList>.GetEx(rid);
        kept.m_GuildListInfo = families;
        kept.m_CurGuildPage = (int)page;
        kept.m_MaxGuildPage = (int)pages;
        return null;
    }
}
