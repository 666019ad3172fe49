/*
 * Lists the members and applicants of a family and changes who belongs to it and in which post.
 * Requests find the family through Of, or through GovernedBy where only those who govern may ask,
 * and ChangePost and Decide check a request before anything is altered. Posts live in the
 * Membership entries of the family, so whoever changes them also calls Appoint for the roles
 * concerned and then tells the family. Members may be players or people of the sample world, and
 * RoleOf finds either.
 */
namespace Server;

// The members of a family, their posts, and who would like to be one.
public sealed partial class Families
{
    /// <summary>
    /// The client's number is cast to this, so the order of the names is part of the protocol, as
    /// it is for Decision.
    /// </summary>
    private enum PostChange { Expel, Promote, Demote, HandOver }
    private enum Decision { Refuse, Accept, RefuseAll, AcceptAll }

    /// <summary>Many newcomers are told of together.</summary>
    private bool _takesMany;

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListMembers(Player player, NewGuild_NewGuildMemberList.request q)
    {
        const long day = 86400;
        var family = Of(player);
        // Sorted by post and then by time of joining, so that pages asked for one after another
        // fit together.
        var members = family?.Members.OrderBy(member => member.Value.Job).ThenBy(member => member.Value.Joined).ToList() ?? [];
        // Both indexes count from 1 and are included: 11 to 20 skips 10 and takes 10. The clamps
        // turn a begin of 0 into the first member and a last before the begin into an empty page.
        // allNum stays the size of the whole family.
        yield return new NewGuild_NewGuildMemberList.response
        {
            allNum = members.Count,
            memberList = [.. members.Skip((int)Math.Clamp(q.beginIndex - 1, 0, int.MaxValue))
                .Take((int)Math.Clamp(q.lastIndex - q.beginIndex + 1, 0, members.Count)).Select(member =>
            {
                // May be null for a member whom nobody knows any more; he is still listed, with an
                // empty name and zeros. Only players have their days counted; for the others they
                // follow from joining, so 2 and a half days ago gives 3.
                var role = RoleOf(member.Key);
                return new NewGuildMemberInfo
                {
                    rid = member.Key,
                    name = role?.name ?? "",
                    level = role?.level ?? 0,
                    trans = role?.trans ?? 0,
                    guildJob = (long)member.Value.Job,
                    isOnLine = World.Friends.IsPresent(member.Key),
                    activeDay = Players.ContainsKey(member.Key) ? Math.Max(1, member.Value.ActiveDays)
                        : 1 + (Now - member.Value.Joined) / day,
                    awayDays = member.Value.LastDay > 0 ? World.Days.Today - member.Value.LastDay : 0,
                };
            })],
        };
    }

    /// <summary>When a player is there on a new day. People of the town are there every day.</summary>
    internal void CountDay(Player player)
    {
        // Days.Begin calls this once for each new day of a player who is online, which keeps
        // ActiveDays from growing with each login.
        if (Of(player)?.Members.GetValueOrDefault(player.Role.rid) is not { } member)
            return;
        member.ActiveDays++;
        member.LastDay = World.Days.Today;
    }

    /// <summary>Before a role is gone for good. Another player leads its family on: an elder, or whoever has been there longest.</summary>
    internal void PassLeadOn(Player player)
    {
        // Only players can inherit, not people of the sample world. If there is none, nothing
        // changes and the family keeps its leader.
        if (LedBy(player) is not { } family
            || family.Members.Where(member => member.Key != player.Role.rid && Players.ContainsKey(member.Key))
                .OrderBy(member => member.Value.Job).ThenBy(member => member.Value.Joined).Select(member => Players[member.Key])
                .FirstOrDefault() is not { } heir)
            return;
        (family.Members[player.Role.rid].Job, family.Members[heir.Role.rid].Job) = (GuildJob.ELDER, GuildJob.LEADER);
        // Both posts are exchanged by now, so neither call meets a family with two leaders or with
        // none.
        Appoint(player.Role.rid, family);
        Appoint(heir, family);
        TellOf(family, heir.Role.rid, Event.Promoted);
    }

    /// <summary>The same list as the invitation of team mates knows it.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> ListMembers(Player player, Guild_GuildMemberInfo.request q)
    {
        var family = Of(player);
        // All fit on one page, without the one who asks. Somebody without a family gets an empty
        // list.
        yield return new Guild_GuildMemberInfo.response
        {
            page = 1,
            maxPage = 1,
            guildMemberInfos =
                [.. (family?.Members ?? []).Where(member => member.Key != player.Role.rid).Select(member => new SprotoType.GuildMemberInfo
            {
                memberRid = member.Key,
                memberGuildJob = (long)member.Value.Job,
                memberOnline = World.Friends.IsPresent(member.Key),
                memberAttr = RoleOf(member.Key),
                memberJoinTime = member.Value.Joined,
                memberDedicationPoint = RoleOf(member.Key)?.guildDedicationPoint ?? 0,
            })],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> CountMembers(Player player, NewGuild_NewGuildGetOnlineCount.request q) =>
        [new NewGuild_NewGuildGetOnlineCount.response { num = Of(player)?.Members.Keys.Count(World.Friends.IsPresent) ?? 0 }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> ChangePost(Player player, NewGuild_NewGuildChangePost.request q)
    {
        var isOK = ChangePost(player, q.tRid, (PostChange)q.type);
        yield return new NewGuild_NewGuildChangePost.response { isOK = isOK, type = q.type };
    }

    /// <summary>
    /// Checks in the order in which the refusals make sense: a family of one's own, then whether
    /// the other is still in it, and only then the right to do it.
    /// </summary>
    private bool ChangePost(Player player, long whom, PostChange change)
    {
        if (Of(player) is not { } family)
            return Refuse(player, TextId.YouHaveNoFamily);
        if (!family.Members.ContainsKey(whom))
            return RoleOf(whom) is { } gone ? Refuse(player, TextId.LeftFamily, gone.name) : Refuse(player, TextId.NothingThere);
        // Nobody may change his own post: a leader handing over to himself would end as NORMAL,
        // and the family would have no leader. An elder who tries to expel the leader is told that
        // only the leader may.
        return whom != player.Role.rid && Change(family, player.Role.rid, whom, change)
            || Refuse(player, change == PostChange.Expel && !family.IsGovernedBy(player.Role.rid) ? TextId.OnlyElders
                : TextId.OnlyFamilyLeader);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListApplicants(Player player, NewGuild_NewGuildApplyList.request q)
    {
        var family = GovernedBy(player);
        // Whoever doesn't govern gets isOK false and no names. Applicants whom RoleOf can't find
        // are left out here, though they still wait in Applicants and are decided on with all the
        // others.
        yield return new NewGuild_NewGuildApplyList.response
        {
            isOK = family != null,
            applyList = [.. (family?.Applicants ?? []).OrderBy(waiting => waiting.Value)
                .Select(waiting => RoleOf(waiting.Key)).OfType<RoleAttr>()
                .Select(role => new NewGuildApplyListInfo { rid = role.rid, name = role.name, level = role.level, trans = role.trans })],
        };
    }

    /// <summary>
    /// Those who don't govern get no answer at all, rather than a zero.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> CountApplicants(Player player, NewGuild_GetGuildApplyRoleNum.request q) =>
        GovernedBy(player) is { } family ? [ApplicantsFor(family, player.Role.rid)] : [];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Decide(Player player, NewGuild_NewGuildApplyInGuild.request q)
    {
        var decision = (Decision)q.type;
        var family = GovernedBy(player);
        var isAll = decision is Decision.RefuseAll or Decision.AcceptAll;
        // A decision on all needs no tRid, while a single one must name somebody who is waiting.
        // Without IsDefined an unknown number would pass as a refusal, since only the two
        // accepting values are asked for below.
        var isOK = family != null && Enum.IsDefined(decision) && (isAll || family.Applicants.ContainsKey(q.tRid));
        var isShort = false;
        if (isOK)
        {
            // A copy of the keys, as the loop takes applicants out; its count must also stay what
            // it was for the comparison with joined.
            List<long> decided = isAll ? [.. family!.Applicants.Keys] : [q.tRid];
            var (accepts, joined) = (decision is Decision.Accept or Decision.AcceptAll, 0);
            _takesMany = decision == Decision.AcceptAll && decided.Count > 1;
            foreach (var rid in decided)
            {
                if (accepts)
                    joined += Accept(family!, rid) ? 1 : 0;
                else if (family!.Applicants.Remove(rid))
                {
                    TellOfApplicant(family, rid, isNew: false);
                    World.News.Report(Players.GetValueOrDefault(rid), TextId.FamilyDeclinedYou, family.Name);
                }
            }

            if (_takesMany && joined > 0)
                Player.Send(Online(family!), Tell(TextId.ManyJoinedFamily, $"{joined}"));
            // The field outlives this request, so it must be off again before the next newcomer is
            // accepted alone.
            _takesMany = false;
            TellApplicants(family!);
            // Of 5 accepted at once, 2 may join: that is short but still OK, so a text and isOK
            // true both go out. If none joins, isOK is false. Refusals are never short.
            isShort = accepts && joined < decided.Count;
            isOK = !isShort || joined > 0;
        }

        // GovernedBy gives null without a family as well as without the right, so both get the
        // same text. Fullness is looked at after the loop, when the newcomers are already in.
        if (!isOK || isShort)
            yield return Tell(family == null ? TextId.OnlyElders : family.Members.Count >= Largest
                ? TextId.FamilyIsFull : TextId.NothingThere);
        yield return new NewGuild_NewGuildApplyInGuild.response { isOK = isOK, type = q.type };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> OpenDoors(Player player, NewGuild_NewGuildSetAutoRecive.request q)
    {
        var isOK = MayLead(player);
        if (isOK)
            Of(player)!.TakesAll = q.flg;
        // flg repeats what was asked even after a refusal; isOK alone says whether it holds.
        yield return new NewGuild_NewGuildSetAutoRecive.response { isOK = isOK, flg = q.flg };
    }

    internal Family? GovernedBy(Player player) => Of(player) is { } family && family.IsGovernedBy(player.Role.rid) ? family : null;

    /// <summary>
    /// Both must be members, or the lookups throw, and they must be two different people;
    /// ChangePost sees to both. True means that the change is made and told.
    /// </summary>
    private bool Change(Family family, long by, long whom, PostChange change)
    {
        var (member, own, isLeader) = (family.Members[whom], family.Members[by], family.Leader == by);
        switch (change)
        {
            // Elders may expel too, even one another, but nobody expels the leader.
            case PostChange.Expel when family.IsGovernedBy(by) && member.Job != GuildJob.LEADER:
                family.Members.Remove(whom);
                // The family loses the fame of one member, but never falls below zero.
                family.Fame = Math.Max(0, family.Fame - FameOfMember);
                World.News.Report(Players.GetValueOrDefault(whom), TextId.SentOutOfFamily);
                break;
            case PostChange.Promote when isLeader:
                member.Job = GuildJob.ELDER;
                break;
            case PostChange.Demote when isLeader:
                member.Job = GuildJob.NORMAL;
                break;
            // The old leader becomes an ordinary member here, whereas PassLeadOn leaves him an
            // elder.
            case PostChange.HandOver when isLeader:
                (member.Job, own.Job) = (GuildJob.LEADER, GuildJob.NORMAL);
                break;
            // Reached by an unknown number and by a known change without the right to it, in both
            // cases before anything is altered.
            default:
                return false;
        }

        // Somebody expelled is no longer among the members and is given null for his family.
        foreach (var rid in new[] { whom, by })
            Appoint(rid, family.Members.ContainsKey(rid) ? family : null);

        // A handover counts as a promotion of the new leader, so the old one's demotion has to be
        // told separately.
        TellOf(family, whom, change switch { PostChange.Expel => Event.Expelled, PostChange.Demote => Event.Demoted, _ => Event.Promoted });
        if (change == PostChange.HandOver)
            TellOf(family, by, Event.Demoted);
        return true;
    }
}
