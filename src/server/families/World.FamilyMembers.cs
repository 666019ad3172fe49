/*
 * Answers players' requests about their family: who belongs to it, who applies, and changes to
 * posts and membership. The handlers find the world through the player, look up the family and
 * hand back a reply. Applicant handlers get their rights check from GovernedBy, while ChangePost
 * leaves it to Change, which alters the member list and then refreshes both players concerned.
 * Handlers with yield return run only when their result is enumerated, so a caller that drops the
 * sequence unread changes nothing.
 */
namespace Server;

// The members of a family, their posts, and who would like to be one.
public sealed partial class World
{
    /// <summary>
    /// Requests carry these as plain numbers that are cast straight to the enum, so the order of
    /// the names is part of the protocol.
    /// </summary>
    internal enum PostChange { Expel, Promote, Demote, HandOver }
    internal enum Decision { Refuse, Accept, RefuseAll, AcceptAll }

    /// <summary>
    /// beginIndex and lastIndex count from 1 and both ends are included: 11 to 20 skips 10 and
    /// takes 10. The clamps turn a reversed or oversized range into an empty or shorter page.
    /// allNum is the size of the whole family, not of the page.
    /// </summary>
    internal static IEnumerable<SprotoTypeBase> ListMembers(Player player, NewGuild_NewGuildMemberList.request q)
    {
        // Whole days are counted from 1: someone who joined 90000 seconds ago gets 1 + 90000 /
        // 86400 = 2.
        const long day = 86400;
        var (world, family) = (player.World, player.World.FamilyOf(player));
        var members = family?.Members.OrderBy(member => member.Value.Job).ThenBy(member => member.Value.Joined).ToList() ?? [];
        yield return new NewGuild_NewGuildMemberList.response
        {
            allNum = members.Count,
            memberList = [.. members.Skip((int)Math.Clamp(q.beginIndex - 1, 0, int.MaxValue)).Take((int)Math.Clamp(q.lastIndex - q.beginIndex + 1, 0, members.Count)).Select(member =>
            {
                var role = world.RoleOf(member.Key);
                return new NewGuildMemberInfo
                {
                    rid = member.Key,
                    name = role?.name ?? "",
                    level = role?.level ?? 0,
                    trans = role?.trans ?? 0,
                    guildJob = (long)member.Value.Job,
                    isOnLine = world.IsAround(member.Key),
                    activeDay = 1 + (world.Now() - member.Value.Joined) / day,
                };
            })],
        };
    }

    /// <summary>The same list as the invitation of team mates knows it.</summary>
    internal static IEnumerable<SprotoTypeBase> ListMembers(Player player, Guild_GuildMemberInfo.request q)
    {
        // The asking player is left out, and everybody else goes into one answer, hence page 1 of
        // 1.
        var (world, family) = (player.World, player.World.FamilyOf(player));
        yield return new Guild_GuildMemberInfo.response
        {
            page = 1,
            maxPage = 1,
            guildMemberInfos = [.. (family?.Members ?? []).Where(member => member.Key != player.Role.rid).Select(member => new SprotoType.GuildMemberInfo
            {
                memberRid = member.Key,
                memberGuildJob = (long)member.Value.Job,
                memberOnline = world.IsAround(member.Key),
                memberAttr = world.RoleOf(member.Key),
                memberJoinTime = member.Value.Joined,
            })],
        };
    }

    internal static IEnumerable<SprotoTypeBase> CountMembers(Player player, NewGuild_NewGuildGetOnlineCount.request q) =>
        [new NewGuild_NewGuildGetOnlineCount.response { num = player.World.FamilyOf(player)?.Members.Keys.Count(player.World.IsAround) ?? 0 }];

    internal static IEnumerable<SprotoTypeBase> ChangePost(Player player, NewGuild_NewGuildChangePost.request q)
    {
        // The target must be someone else: in a hand-over to oneself, member and own would be the
        // same entry, and the second assignment would turn the new leader into a normal member.
        // Numbers outside the enum end in Change's default case.
        var isOK = player.World.FamilyOf(player) is { } family && q.tRid != player.Role.rid && player.World.Change(family, player.Role.rid, q.tRid, (PostChange)q.type);
        yield return new NewGuild_NewGuildChangePost.response { isOK = isOK, type = q.type };
    }

    internal static IEnumerable<SprotoTypeBase> ListApplicants(Player player, NewGuild_NewGuildApplyList.request q)
    {
        // Null for those who may not govern, which gives isOK false and an empty list. Applicants
        // without a role are dropped by OfType.
        var family = player.World.GovernedBy(player);
        yield return new NewGuild_NewGuildApplyList.response
        {
            isOK = family != null,
            applyList = [.. (family?.Applicants.Keys ?? Enumerable.Empty<long>()).Select(player.World.RoleOf).OfType<RoleAttr>().Select(role => new NewGuildApplyListInfo { rid = role.rid, name = role.name, level = role.level, trans = role.trans })],
        };
    }

    internal static IEnumerable<SprotoTypeBase> CountApplicants(Player player, NewGuild_GetGuildApplyRoleNum.request q) =>
        player.World.GovernedBy(player) is { } family ? [new NewGuild_SendGuildApplyRoleNum.request { num = family.Applicants.Count }] : [];

    internal static IEnumerable<SprotoTypeBase> Decide(Player player, NewGuild_NewGuildApplyInGuild.request q)
    {
        var (world, decision) = (player.World, (Decision)q.type);
        var family = world.GovernedBy(player);
        var isAll = decision is Decision.RefuseAll or Decision.AcceptAll;
        // The "all" decisions ignore tRid and succeed even with no applicants; a single one needs
        // tRid to be still waiting, so a second answer to the same applicant fails.
        var isOK = family != null && Enum.IsDefined(decision) && (isAll || family.Applicants.ContainsKey(q.tRid));
        if (isOK)
        {
            // The keys are copied because the loop removes from the same collection.
            foreach (var rid in isAll ? family!.Applicants.Keys.ToList() : [q.tRid])
            {
                family!.Applicants.Remove(rid);
                if (decision is Decision.Accept or Decision.AcceptAll)
                    world.Accept(family, rid);
            }

            world.TellApplicants(family!);
        }

        yield return new NewGuild_NewGuildApplyInGuild.response { isOK = isOK, type = q.type };
    }

    internal static IEnumerable<SprotoTypeBase> OpenDoors(Player player, NewGuild_NewGuildSetAutoRecive.request q)
    {
        var family = player.World.LedBy(player);
        if (family != null)
            family.TakesAll = q.flg;
        yield return new NewGuild_NewGuildSetAutoRecive.response { isOK = family != null, flg = q.flg };
    }

    internal Family? GovernedBy(Player player) => FamilyOf(player) is { } family && family.IsGovernedBy(player.Role.rid) ? family : null;

    /// <summary>
    /// Returns false, with nothing changed, if the target is no member or the right is lacking. The
    /// caller must pass a member as by, since the indexer below throws on an unknown key.
    /// </summary>
    internal bool Change(Family family, long by, long whom, PostChange change)
    {
        if (!family.Members.TryGetValue(whom, out var member))
            return false;
        var (own, isLeader) = (family.Members[by], family.Leader == by);
        switch (change)
        {
            // Anyone who governs may expel, but not the leader; the other changes are for the
            // leader alone.
            case PostChange.Expel when family.IsGovernedBy(by) && member.Job != GuildJob.LEADER:
                family.Members.Remove(whom);
                break;
            case PostChange.Promote when isLeader:
                member.Job = GuildJob.ELDER;
                break;
            case PostChange.Demote when isLeader:
                member.Job = GuildJob.NORMAL;
                break;
            case PostChange.HandOver when isLeader:
                (member.Job, own.Job) = (GuildJob.LEADER, GuildJob.NORMAL);
                break;
            default:
                return false;
        }

        // Both are refreshed, as a hand-over changes two posts. An expelled member is no longer in
        // Members and so is appointed with null.
        foreach (var rid in new[] { whom, by })
        {
            if (Players.TryGetValue(rid, out var player))
                Appoint(player, family.Members.ContainsKey(rid) ? family : null);
        }

        return true;
    }
}
