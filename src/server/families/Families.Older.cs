/*
 * Lets clients that speak the Guild_* messages use the same rules as those that speak the
 * NewGuild_* ones. Most handlers here build the newer request, run the newer handler, and either
 * copy its result into an older response or drop that response and send a portrait of the family.
 * The later methods are the pushes called after something has changed: portraits, member records,
 * events and applicants. They read the family as it stands at that moment, so members, posts and
 * applicants must be changed before they are called.
 */
using Simple = SprotoType.GuildSimpleInfo;

namespace Server;

// The same deeds under the names of the first family messages, and what these push to clients.
public sealed partial class Families
{
    /// <summary>
    /// The number itself goes to clients as guildEvent, so Left is 2 and Demoted is 5 on the wire;
    /// the order must stay.
    /// </summary>
    private enum Event { Joined = 1, Left, Expelled, Promoted, Demoted }
    /// <summary>
    /// Notice sends the number as operate, counted from 1, so Refused is 4 and a new value belongs
    /// at the end.
    /// </summary>
    private enum FamilyNews { Disbanded = 1, Joined, Invited, Refused, Left }

    /// <summary>
    /// The older message has only an icon number. Draw takes the colours by its remainder from 8
    /// and the sign by its remainder from 4, so icon 5 gives the pair (4, 5) and sign 1.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Found(Player player, Guild_CreateGuild.request q)
    {
        // The newer handler is an iterator: nothing is paid or founded until Single below reads
        // it, and reading it twice would run it twice.
        var founded = Found(player,
            new NewGuild_NewCreateGuild.request
            {
                guildName = q.guildName,
                guildSprite = q.guildSprite,
                guildDeclar = q.guildDeclar,
                guildDiyIcon = Badges.Draw((int)Math.Abs(q.guildIcon)),
            });
        yield return new Guild_CreateGuild.response { result = founded.OfType<NewGuild_NewCreateGuild.response>().Single().isOK };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> List(Player player, Guild_GuildList.request q)
    {
        // The newer handler sorts, cuts into pages and brings a page number out of range back into
        // it.
        var list = List(player, new NewGuild_NewGuildList.request { page = q.page }).OfType<NewGuild_NewGuildList.response>().Single();
        // The newer rows don't carry the side, so it is looked up; their ids have just come out of
        // All, so the indexer finds them.
        yield return new Guild_GuildList.response
        {
            curPage = list.page,
            allPage = list.allPage,
            guildLists = [.. list.guildList.OrEmpty()
                .Select(row =>
                    new Simple
                    {
                        guildId = row.guildId,
                        guildName = row.guildName,
                        guildMemberCount = row.guildMemberCount,
                        guildMaxMember = row.guildMaxMember,
                        guildLeader = row.guildLeaderName,
                        guildDeclare = row.guildDeclar,
                        guildSprite = All[row.guildId].Side,
                    })],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Join(Player player, Guild_ApplyGuild.request q) =>
        [new Guild_ApplyGuild.response
        {
            // This is true also when he only waits for an answer now, because Ask succeeds as soon
            // as the application is noted.
            result = Join(player, new NewGuild_NewGuildJoinGuild.request { guildId = q.guildId })
                .OfType<NewGuild_NewGuildJoinGuild.response>().Single().isOK,
        }];

    /// <summary>
    /// The empty response follows the portrait whatever came of the decision, so it doesn't tell
    /// whether anybody was let in.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Accept(Player player, Guild_AgreeApplyGuild.request q) =>
        Decided(player, Decision.Accept, q.applyRid).Append(new Guild_AgreeApplyGuild.response());

    [Rule]
    internal IEnumerable<SprotoTypeBase> Refuse(Player player, Guild_RefuseApplyGuild.request q) =>
        Decided(player, Decision.Refuse, q.applyRid);

    /// <summary>
    /// No single applicant is meant here, so the rid is 0.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> RefuseAll(Player player, Guild_CleanApplyList.request q) =>
        Decided(player, Decision.RefuseAll, 0);

    /// <summary>
    /// The list travels inside the portrait, which fills it for a leader or elder and leaves it
    /// empty for others.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> ListApplicants(Player player, Guild_RefreshApplyList.request q) => [Portrait(player)];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Describe(Player player, Guild_GetGuildInfo.request q) => [Portrait(player)];

    /// <summary>
    /// The response to the newer message is filtered out, since this client sent the older one;
    /// whatever else the handler says passes through.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> OpenDoors(Player player, Guild_AutoReciveModify.request q) =>
        OpenDoors(player, new NewGuild_NewGuildSetAutoRecive.request { flg = q.autoFlag }).Where(said => !said.IsAnswer)
            .Append(Portrait(player));

    [Rule]
    internal IEnumerable<SprotoTypeBase> Declare(Player player, Guild_ModifyDeclare.request q) =>
        Declare(player, new NewGuild_NewGuildChangeDeclar.request { newDecla = q.declare }).Where(said => !said.IsAnswer)
            .Append(Portrait(player));

    [Rule]
    internal IEnumerable<SprotoTypeBase> Expel(Player player, Guild_GuildKick.request q)
    {
        ChangePost(player, q.guildMemberRid, PostChange.Expel);
        return [];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ChangePost(Player player, Guild_GuildPromotion.request q)
    {
        // Handing over goes before the other flag: with both set it is HandOver, with only
        // isPromotion it is Promote, with neither it is Demote.
        ChangePost(player, q.guildMemberRid, q.isChangeZz ? PostChange.HandOver : q.isPromotion ? PostChange.Promote : PostChange.Demote);
        return [new Guild_GuildPromotion.response()];
    }

    /// <summary>
    /// The newer handler leaves the family only after its answer, so this sequence has to be read
    /// to its end although the answer is dropped.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Exit(Player player, Guild_GuildExit.request q) =>
        Exit(player, new NewGuild_NewGuildExitGuild.request()).Where(said => !said.IsAnswer);

    [Rule]
    internal IEnumerable<SprotoTypeBase> Disband(Player player, Guild_DisbandGuild.request q)
    {
        // MayLead tells anybody else the reason. Where it is true LedBy has found a family, so Of
        // can't be null, and the members hear of the end from Disband itself.
        if (MayLead(player))
            Disband(Of(player)!);
        return [];
    }

    /// <summary>Another player decides for himself when he likes.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Invite(Player player, Guild_InviteGuild.request q)
    {
        // The first check that fails decides what the inviter is told.
        if (GovernedBy(player) is not { } family)
            return [Tell(TextId.OnlyElders)];
        if (family.Members.Count >= Largest)
            return [Tell(TextId.FamilyIsFull)];
        if (Players.GetValueOrDefault(q.inviteRid) is not { Online: true } guest)
            return [Tell(TextId.NotOnline)];
        // The pattern fails for two reasons, which are told apart here: a guest with a family is
        // named as having one, any other doesn't take invitations.
        if (guest.Role is not { guildInviteFlag: true, guildId: 0 })
            return [guest.Role.guildId != 0 ? Tell(TextId.HasAFamily, guest.Role.name ?? "") : Tell(TextId.TakesNoRequests)];
        // The guest's client gets its notice only if Notify returns true. Nobody becomes a member
        // here.
        if (World.News.Notify(guest, Server.Notice.Family, player.Role, News.InvitesToFamily))
            guest.Send(Notice(FamilyNews.Invited, player.Role.name, family.Name));
        return [];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Answer(Player player, Guild_InviteGuildResponse.request q)
    {
        // The inviter hears of it only if the guest said no and AnswerInvitation returned false;
        // an inviter who isn't among the players is passed over.
        if (World.News.AnswerInvitation(player, Server.Notice.Family, q.inviteRid, q.result) == false && !q.result)
            Players.GetValueOrDefault(q.inviteRid)?.Send(Notice(FamilyNews.Refused, player.Role.name));
        return [];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListManors(Player player, Guild_GetAllManorGuild.request q) =>
        [new Guild_GetAllManorGuild.response
        {
            // Manors without a living family are left out first, which is why the holder's name
            // can be read without a check.
            manorGuildInfos = World.Manors.Holdings.Keys.Where(manor => World.Manors.HolderOf(manor) != null)
                .ToDictionary(manor => manor,
                    manor => new ManorGuildInfo { manorId = manor, guildName = World.Manors.HolderOf(manor)!.Name }),
        }];

    /// <summary>
    /// Accepting, refusing and refusing all differ only in the decision and the rid, so they share
    /// this way into Decide.
    /// </summary>
    private IEnumerable<SprotoTypeBase> Decided(Player player, Decision decision, long rid) =>
        Decide(player, new NewGuild_NewGuildApplyInGuild.request { type = (long)decision, tRid = rid }).Where(said => !said.IsAnswer)
            .Append(Portrait(player));

    /// <summary>Everything about a role's family, with its applicants for those who decide about them.</summary>
    private Guild_GuildInfo.request Portrait(Player player) => Of(player) is not { } family ? new() { guildId = 0 } : new()
    {
        guildId = family.Id,
        guildName = family.Name,
        guildLeader = RoleOf(family.Leader)?.name ?? "",
        guildCreateTime = family.Founded,
        guildSprite = family.Side,
        guildMemberCount = family.Members.Count,
        guildMaxMember = Largest,
        guildDeclar = family.Declaration,
        guildAutoRecive = family.TakesAll,
        guildApplyList = (family.IsGovernedBy(player.Role.rid) ? family.Applicants.Keys : Enumerable.Empty<long>()).Select(Applicant)
            .ToDictionary(one => one.applyRid),
    };

    /// <summary>To its members, when its declaration or badge is a new one.</summary>
    private void ShowPortrait(Family family)
    {
        // Each member gets a portrait of his own, because the list of applicants in it depends on
        // his post.
        foreach (var one in Online(family))
            one.Send(Portrait(one));
    }

    /// <summary>
    /// If the role can't be found the record still carries the rid, by which Portrait keys its
    /// list.
    /// </summary>
    private GuildApplyInfo Applicant(long rid) => new() { applyRid = rid, applyAttr = RoleOf(rid) ?? new() { rid = rid } };

    /// <summary>
    /// Missing names become empty strings, so the arguments keep their number and places.
    /// </summary>
    private static Guild_GuildNotify.request Notice(FamilyNews news, params string?[] names) =>
        new() { operate = (long)news, args = [.. names.Select(name => name ?? "")] };

    /// <summary>
    /// Members who aren't in Players, such as people of the sample world, fall out here. The query
    /// runs anew each time it is read.
    /// </summary>
    internal IEnumerable<Player> Online(Family family) =>
        family.Members.Keys.Select(rid => Players.GetValueOrDefault(rid)).OfType<Player>().Where(member => member.Online);

    /// <summary>
    /// For a rid outside the family the post is NONE and the attributes stay unset. Enrol relies on
    /// that: it removes the member first, and the record then tells the others that he is gone.
    /// </summary>
    private SprotoType.GuildMemberInfo MemberOf(Family family, long rid)
    {
        var member = family.Members.GetValueOrDefault(rid);
        var info = new SprotoType.GuildMemberInfo { memberRid = rid, memberGuildJob = (long)(member?.Job ?? GuildJob.NONE) };
        if (member != null)
        {
            info.memberOnline = World.Friends.IsPresent(rid);
            info.memberAttr = RoleOf(rid);
            info.memberJoinTime = member.Joined;
        }

        return info;
    }

    /// <summary>Who has come, gone, risen, joined a team or taken another name since the members were told last.</summary>
    private void TellChanges(Family family)
    {
        // With nobody there the loop runs over nothing and Told keeps its old state, so the
        // changes are told once somebody is back.
        var there = Online(family).ToList();
        foreach (var (rid, member) in there.Count > 0 ? family.Members : [])
        {
            var role = Players.GetValueOrDefault(rid)?.Role ?? Kin(rid);
            // Only whether he has a team counts, so going from team 3 to team 5 is no news, while
            // rising from level 30 to 31 is.
            var state = (World.Friends.IsPresent(rid), role?.name, role?.level, role?.trans, role?.teamIndex > 0, role?.teamInviteFlag);
            if (member.Told == state)
                continue;
            // Remembering the state keeps the next pass from sending the same record again.
            member.Told = state;
            Player.Send(there, new Guild_UpdateGuildMember.request { guildMemberInfo = MemberOf(family, rid) });
        }
    }

    internal void TellOfName(Player player)
    {
        // The portrait names only the leader, so another member's new name doesn't need one.
        if (LedBy(player) is { } family)
            ShowPortrait(family);
    }

    /// <summary>At once, when he has come, gone or taken another name.</summary>
    internal void TellOfMember(Player player)
    {
        if (Of(player) is { } family)
            TellChanges(family);
    }

    /// <summary>Clients keep who belongs to the family, and what has happened there; its members read it.</summary>
    private void TellOf(Family family, long rid, Event what)
    {
        // Both are read once, before the loop. The family must have changed already, or the record
        // would show the old post.
        var (role, change) = (RoleOf(rid), MemberOf(family, rid));
        // Leader is worked out from the posts, so a promoted member must have his new one by now
        // to be announced as leader. Who joins gets no text from here, and who left through Enrol
        // isn't in Online any more.
        var (text, toOneself) = what switch
        {
            Event.Joined => (TextId.JoinedFamily, TextId.None),
            Event.Promoted when family.Leader == rid => (TextId.NewFamilyLeader, TextId.YouLeadFamily),
            Event.Promoted => (TextId.NewFamilyElder, TextId.YouAreFamilyElder),
            Event.Demoted => (TextId.NoFamilyPostAnyMore, TextId.YouHaveNoFamilyPost),
            Event.Expelled => (TextId.SentOutOfFamilyByElders, TextId.None),
            _ => (TextId.LeftFamily, TextId.None),
        };
        foreach (var one in Online(family))
        {
            // The && binds first: a joining is put into words only for the others, and only while
            // _takesMany is off. The record and the event below go out in any case.
            if (what != Event.Joined || one.Role.rid != rid && !_takesMany)
                one.Send(one.Role.rid == rid ? Tell(toOneself) : Tell(text, role?.name ?? ""));
            one.Send(new Guild_UpdateGuildMember.request { guildMemberInfo = change });
            one.Send(new Guild_UpdateGuildEvent.request
            {
                guildEventInfo = new() { guildEvent = (long)what, guildEventArgs = [role?.name ?? ""], guildEventTimeStamp = Now },
            });
        }

        // A change of post would pass an absent player by, so it is reported to him; a rid outside
        // Players gets nothing.
        if (what is Event.Promoted or Event.Demoted && Players.GetValueOrDefault(rid) is { Online: false } absent)
            World.News.Report(absent, toOneself);
    }

    /// <summary>Somebody has applied, or waits no more.</summary>
    private void TellOfApplicant(Family family, long rid, bool isNew)
    {
        // These numbers go to clients as opType.
        const long add = 1, delete = 2;
        // Only the leader and the elders hear of applicants. The text is for new ones, while the
        // record goes out for a removal too, so that clients know whom to strike.
        foreach (var one in Online(family).Where(one => family.IsGovernedBy(one.Role.rid)))
        {
            if (isNew)
                one.Send(Tell(TextId.WantsIntoFamily, RoleOf(rid)?.name ?? ""));
            one.Send(new Guild_UpdateGuildApply.request { opType = isNew ? add : delete, guildApplyInfo = Applicant(rid) });
        }
    }
}
