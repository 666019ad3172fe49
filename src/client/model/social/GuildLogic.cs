/*
 * Takes in what the server tells about families, manors and family battles. Lasting data goes into
 * the GuildInfo, GuildList or PKGameInfo of the role named by rid, and those handlers return null.
 * Battle lists and fight details are not kept but travel on in a MessageRouteArg, which
 * MessageDispatch.Take routes when the rid is that of the role now logged in on the screen.
 * CheckIsLeaderOrElder reads the current role instead of a rid.
 */
namespace Client;

/// <summary>The families of all roles.</summary>
public partial class GuildLogic
{
    [Handles]
    public MessageRouteArg? OnGuildInfoResponse(Guild_GuildInfo.request sent, long rid)
    {
        var kept = MultiDataMgr<GuildInfo>.GetEx(rid);
        // Each field is overwritten only if the message carries it, so a partial message leaves
        // the rest as it was. Lists and dictionaries that are present replace the kept ones whole;
        // nothing is merged into them.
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

    [Handles]
    public MessageRouteArg? OnGuildListResponse(Guild_GuildList.response page, long rid) =>
        KeepPage(rid, page.guildLists, page.curPage, page.allPage);

    /// <summary>
    /// The server can also send a page as a request of its own; it ends in the same GuildList as an
    /// answer does.
    /// </summary>
    [Handles]
    public MessageRouteArg? OnSendGuildListResponse(Guild_SendGuildList.request page, long rid) =>
        KeepPage(rid, page.guildLists, page.curPage, page.allPage);

    [Handles]
    public MessageRouteArg? OnGuildUpdateEventResponse(Guild_UpdateGuildEvent.request told, long rid)
    {
        // Inserting at 0 keeps the newest first. Until OnGuildInfoResponse has brought a list
        // there is none to extend, and the event is dropped.
        MultiDataMgr<GuildInfo>.GetEx(rid).guildEvents?.Insert(0, told.guildEventInfo);
        return null;
    }

    [Handles]
    public MessageRouteArg? OnGuildUpdateApplyListResponse(Guild_UpdateGuildApply.request change, long rid)
    {
        // Whatever isn't an ADD settles the application, so the waiting notices about it are
        // removed from what the role has missed. The pattern takes only notices with exactly one
        // parameter, and that must equal the applicant's name. This stands before the check below
        // because it has to work even when no list of applicants was ever received.
        if (change.opType != (long)GuildUpdateApplyType.ADD && change.guildApplyInfo?.applyAttr?.name is { } name)
            MultiDataMgr<Role>.GetEx(rid).missed.RemoveAll(missed => missed.Message
                is Other_SystemTip.request { lanID: (long)TextId.WantsIntoFamily, paraList: [var waited] } && waited == name);
        if (MultiDataMgr<GuildInfo>.GetEx(rid).guildApplyList is not { } waiting || change.guildApplyInfo is not { } applicant)
            return null;
        if (change.opType == (long)GuildUpdateApplyType.ADD)
            waiting[applicant.applyRid] = applicant;
        else
            waiting.Remove(applicant.applyRid);
        return null;
    }

    [Handles]
    public MessageRouteArg? OnManorFightGuildListResponse(Guild_ManorFightGuildList.request fight, long rid)
    {
        var kept = MultiDataMgr<GuildInfo>.GetEx(rid);
        // Each message describes the fight as a whole, so all three values are replaced together,
        // also by null.
        kept.manorId = fight.manorId;
        kept.guildManorFightGuildInfo = fight.manorFightGuildInfo;
        kept.guildManorOwnerInfo = fight.manorOwnerInfo;
        return null;
    }

    [Handles]
    public MessageRouteArg? OnGetAllManorGuildResponse(Guild_GetAllManorGuild.response answer, long rid)
    {
        MultiDataMgr<GuildInfo>.GetEx(rid).manorGuildInfo = answer.manorGuildInfos;
        return null;
    }

    [Handles]
    public MessageRouteArg? OnPkGameInfoResponse(Guild_PkGameList.response answer, long rid)
    {
        MultiDataMgr<PKGameInfo>.GetEx(rid).pkGameInfoList = answer.pkListInfo;
        return null;
    }

    [Handles]
    public MessageRouteArg? OnGetFamilyBattleListResponse(Guild_GetFamilyBattleList.response answer, long rid) =>
        new() { familyBattleLists = answer.familyBattleLists };

    [Handles]
    public MessageRouteArg? OnGetFamilyBattleInfoResponse(Guild_GetFamilyBattleInfo.response answer, long rid) =>
        new() { familyBattleInfos = answer.familyBattleInfos };

    [Handles]
    public MessageRouteArg? OnManorFightDetailRequest(Guild_ManorFightDetail.request told, long rid) =>
        new() { manorFightDetails = told.manorFightDetail };

    /// <summary>Whether the current role has a family and, where that is asked, is its head or at least an elder.</summary>
    public bool CheckIsLeaderOrElder(bool checkLeader, bool checkElder)
    {
        // The tests add up: with both flags false a family is enough, with both true the post must
        // be LEADER and also below NORMAL. A lower number is a higher post. A guildId of 0 gives
        // false whatever is asked.
        var role = Singleton<Role>.Instance.roleAttr;
        var post = (GuildJob)(int)role.manorPost;
        return role.guildId >= 1 && (!checkLeader || post == GuildJob.LEADER) && (!checkElder || post < GuildJob.NORMAL);
    }

    /// <summary>
    /// Both page handlers end here. The new page replaces the former one rather than being
    /// appended, and null families leave no list at all.
    /// </summary>
    private static MessageRouteArg? KeepPage(long rid, List<GuildSimpleInfo>? families, long page, long pages)
    {
        var kept = MultiDataMgr<GuildList>.GetEx(rid);
        kept.m_GuildListInfo = families;
        kept.m_CurGuildPage = (int)page;
        kept.m_MaxGuildPage = (int)pages;
        return null;
    }
}
