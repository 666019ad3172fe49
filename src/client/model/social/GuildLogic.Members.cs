/*
 * Keeps the member list of each role's family. A full response rebuilds the dictionary, and later
 * updates add, merge or remove one member in it.
 */
namespace Client;

public partial class GuildLogic
{
    /// <summary>Keeps them by post: the head, the elders, the others.</summary>
    [Handles]
    public MessageRouteArg? OnGuildMemberInfoResponse(Guild_GuildMemberInfo.response page, long rid)
    {
        // The order lives only in the sequence of insertion, so the dictionary is emptied first
        // and then filled by ascending post.
        var kept = MultiDataMgr<GuildMemberInfo>.GetEx(rid);
        kept.m_GuildMemberInfos.Clear();
        foreach (var member in page.guildMemberInfos.OrEmpty().OrderBy(m => m.memberGuildJob))
            kept.m_GuildMemberInfos[member.memberRid] = member;
        kept.m_GuildMemberMaxPage = page.maxPage;
        MultiDataMgr<GuildInfo>.GetEx(rid).refreshGuildMemberInfoFlag = false;
        return null;
    }

    /// <summary>Who has no post any more has left.</summary>
    [Handles]
    public MessageRouteArg? OnGuildUpdateGuildMemberResponse(Guild_UpdateGuildMember.request told, long rid)
    {
        var members = MultiDataMgr<GuildMemberInfo>.GetEx(rid).m_GuildMemberInfos;
        if (told.guildMemberInfo is not { } change)
            return null;

        // Post 0 removes the member. With any other post an unknown rid is added as sent, while
        // for a known one TryAdd fails and the change is merged into the kept entry.
        if (change.memberGuildJob == 0)
            members.Remove(change.memberRid);
        else if (!members.TryAdd(change.memberRid, change))
            Update(members[change.memberRid], change);
        return null;
    }

    /// <summary>
    /// Copies only what the change carries, so a message with just memberOnline leaves the join
    /// time alone. The post needs no such test, as the caller has already sorted out 0.
    /// </summary>
    private static void Update(SprotoType.GuildMemberInfo member, SprotoType.GuildMemberInfo change)
    {
        member.memberGuildJob = change.memberGuildJob;
        member.memberOnline = change.HasMemberOnline ? change.memberOnline : member.memberOnline;
        member.memberLogout = change.HasMemberLogout ? change.memberLogout : member.memberLogout;
        member.memberJoinTime = change.HasMemberJoinTime ? change.memberJoinTime : member.memberJoinTime;
        if (change.memberAttr is not { } to)
            return;

        var attr = member.memberAttr ??= new();
        attr.name = to.HasName ? to.name : attr.name;
        attr.level = to.HasLevel ? to.level : attr.level;
        attr.trans = to.HasTrans ? to.trans : attr.trans;
        attr.headId = to.HasHeadId ? to.headId : attr.headId;
        attr.job = to.HasJob ? to.job : attr.job;
    }
}
