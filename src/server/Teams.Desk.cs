/*
 * Answers what players ask about teams: founding, leaving, leading, inviting, applying, stepping
 * aside and finding others from afar. A team is a list whose place 0 belongs to the leader, and
 * Leads and Lead rest on that. Whoever joins a player's team passes InTheWay and then Admit. If
 * the other side is another person, Invite and Apply only leave a question with World.News, and
 * the Answer that takes both roles completes it. Find, FindOrJoin and JoinAt share the list that
 * TeamsAt builds afresh for each call.
 */
namespace Server;

// What players ask of their team, and of those that still have room.
public sealed partial class Teams
{
    [Rule(Needs.Peace)]
    internal IEnumerable<SprotoTypeBase> Create(Player player, Team_TeamCreate.request q)
    {
        if (player.Team != null || !IsUnbound(player))
            return [Tell(player.Team != null ? TextId.LeaveTeamFirst : TextId.NoTeamNow, player.Role.name)];
        Form([player]);
        return [];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Leave(Player player, Team_TeamLeave.request q)
    {
        if (player.Team is not { } team)
            return [Tell(TextId.YouHaveNoTeam)];
        Part(team, [player], TeamNews.Left);
        return [];
    }

    [Rule(Needs.Lead)]
    internal IEnumerable<SprotoTypeBase> Dismiss(Player player, Team_TeamDismiss.request q)
    {
        // The members are copied, so the list of those who go stays whole even if the team's own
        // list shrinks.
        Part(player.Team!, [.. player.Team!], TeamNews.Dissolved);
        return [];
    }

    [Rule(Needs.Lead)]
    internal IEnumerable<SprotoTypeBase> Kick(Player player, Team_TeamKick.request q)
    {
        // Needs.Lead vouches for the team here. A leader can't remove himself this way; he leaves
        // or dissolves the team.
        if (player.Team!.Find(m => m.Role.rid == q.kickRid) is not { } member || member == player)
            return [Tell(TextId.ChooseATeammate)];
        Part(player.Team, [member], TeamNews.Removed);
        return [];
    }

    /// <summary>People of the sample world would rather follow.</summary>
    [Rule(Needs.Peace | Needs.Lead)]
    internal IEnumerable<SprotoTypeBase> HandOver(Player player, Team_TransferLeader.request q)
    {
        if (player.Team!.Find(m => m.Role.rid == q.newLeaderRid) is not { } heir || heir == player)
            return [Tell(TextId.ChooseATeammate)];
        if (heir.IsScripted || !heir.Card().MayLead)
            Announce([player], TeamNews.WontLead, heir);
        else
            HandOver(player.Team, heir);
        return [];
    }

    /// <summary>
    /// The former leader gets his new status first, because Lead moves the heir to place 0 and
    /// leaves the status of the others alone. AskToLead comes here with a leader who isn't awake,
    /// so he can't simply become a MEMBER.
    /// </summary>
    private void HandOver(List<Player> team, Player heir)
    {
        var former = team[0];
        former.Role.teamStatus = (long)(IsAwake(former) ? TeamStatus.MEMBER : StatusWithout(former));
        Lead(team, heir, TeamNews.Leads);
    }

    /// <summary>Whoever has stepped aside stays where he is.</summary>
    private void Lead(List<Player> team, Player heir, TeamNews news)
    {
        // The others keep their order: if C takes over from A in A, B, C, the team becomes C, A,
        // B. ShowPlaces has to wait until order and status are both set.
        team.Remove(heir);
        team.Insert(0, heir);
        heir.Role.teamStatus = (long)(heir.Online ? TeamStatus.LEADER : TeamStatus.LOGOUT);
        if (heir.Online)
            CallFollowers(heir);
        ShowPlaces(team);
        Announce(team, news, heir);
    }

    /// <summary>Another player decides for himself; everybody else comes if he is free.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Invite(Player player, Team_TeamInvite.request q)
    {
        // Somebody without a team may invite too; only a member who doesn't lead is refused.
        if (player.Team != null && !Leads(player))
            return [Tell(TextId.OnlyTheLeaderInvites)];
        if (World.People.Someone(q.memberRid) is not { } guest)
            return [Tell(q.memberRid == 0 ? TextId.ChooseRoleFirst : TextId.NotOnline)];
        Invite(player, guest, out var refusal);
        return refusal == null ? [] : [refusal];
    }

    /// <summary>Whether the guest comes; none if he has yet to answer.</summary>
    internal bool? Invite(Player player, Player guest, out Other_SystemTip.request? refusal)
    {
        refusal = InTheWay(player, guest, player.Role.WhyNotInvite(guest.Role));
        if (refusal != null)
            return false;
        // Null means that the guest was asked and hasn't come yet, which differs from false, a
        // refusal. The kind of question given to Notify tells Answer later who is to lead.
        if (IsAnothers(guest, player))
        {
            World.News.Notify(guest, Notice.Team, player.Role, News.InvitesToTeam);
            return null;
        }

        Admit(player, guest);
        return true;
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Apply(Player player, Team_ApplyJoinTeam.request q)
    {
        // The target may be any member, as the request goes to whoever holds place 0 of his team.
        var leader = World.People.Someone(q.targetRid)?.Team?[0];
        if ((leader == null ? Tell(TextId.TeamIsGone) : Apply(player, leader)) is { } refusal)
            yield return refusal;
        yield return new Team_ApplyJoinTeam.response { targetName = leader?.Role.name ?? "" };
    }

    /// <summary>Players decide who joins them. Says what is in the way, if anything is.</summary>
    private Other_SystemTip.request? Apply(Player player, Player leader)
    {
        // InTheWay takes the leader first and the newcomer second, so the roles are turned round
        // compared with Invite, where the player who asks is the one to lead.
        if (InTheWay(leader, player, player.Role.WhyNotJoin(leader.Role)) is { } refusal)
            return refusal;
        if (!IsAnothers(leader, player))
            Admit(leader, player);
        else if (World.News.Notify(leader, Notice.Team, player.Role, News.JoinsTeam))
            leader.Send(new Team_ApplyListInfo.request { applyInfos = [player.Role.Card()] });
        // Null says only that nothing was in the way: the player may have joined or may still wait
        // for the leader.
        return null;
    }

    [Rule(Needs.Peace)]
    internal IEnumerable<SprotoTypeBase> StepAside(Player player, Team_AfkTeam.request q)
    {
        if (player.Team == null || Leads(player))
            return [Tell(player.Team == null ? TextId.YouHaveNoTeam : TextId.LeaderCannotStepOut)];
        if (Battles.HasSteppedAside(player))
            return [];
        StepOut(player);
        return [];
    }

    /// <summary>
    /// This is an iterator, so nothing happens until its messages are read. Recall counts them just
    /// to make a scripted member come back.
    /// </summary>
    [Rule(Needs.Peace)]
    internal IEnumerable<SprotoTypeBase> Return(Player player, Team_ReturnTeam.request q)
    {
        var leader = player.Team?[0] ?? player;
        // The first refusal ends the chain, so PayWay stands last and isn't reached while
        // something else is in the way. NameFare is passed over only if FareNamedTo already holds
        // the leader's map; if he has moved to another map since, it is asked again.
        var refusal = !Battles.HasSteppedAside(player) ? Tell(TextId.YouHaveNoTeam)
            : Bars(player, leader) ?? World.Walking.Bars(player, leader.Role.map)
                ?? (player.FareNamedTo == leader.Role.map ? null : NameFare(player, leader))
                ?? World.Walking.PayWay(player, leader.Role.map);
        if (refusal != null)
            yield return refusal;
        else
        {
            // Cleared so that the next return goes through NameFare again.
            player.FareNamedTo = 0;
            player.Role.teamStatus = (long)TeamStatus.MEMBER;
            var (x, y) = CellBehind(leader, player);
            ComeOver(player, leader.Role.map, x, y);
            ShowPlaces(player.Team!);
            Announce(player.Team!, TeamNews.Returned, player);
        }

        yield return new Team_ReturnTeam.response { result = refusal == null };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Find(Player player, NewRole_GetFarTeam.request q)
    {
        var teams = TeamsAt(q.mapId);
        // Indexes count from 1 and include the last: 6 to 10 skips five teams and takes five. A
        // last index before the first gives an empty page, while maxIndex still tells the whole
        // number.
        yield return new NewRole_GetFarTeam.response
        {
            isOK = true,
            maxIndex = teams.Count,
            beginIndex = q.beginIndex,
            lastIndex = q.lastIndex,
            teamsInfo = [.. teams.Skip((int)Math.Clamp(q.beginIndex - 1, 0, int.MaxValue))
                .Take((int)Math.Clamp(q.lastIndex - q.beginIndex + 1, 0, teams.Count))
                .Select(team => new NewRole_GetFarTeam.response.teamsInfos
            {
                learderRid = team[0].Role.rid,
                headId = team[0].Role.headId,
                name = team[0].Role.name,
                level = team[0].Role.level,
                trans = team[0].Role.trans,
                leftNum = Largest - team.Count,
                fastFlg = team[0].IsScripted,
            })],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Join(Player player, NewRole_JoinFarTeam.request q)
    {
        // True also when a player who leads was merely asked; JoinAt sends the reason itself if it
        // refuses.
        yield return new NewRole_JoinFarTeam.response { isOK = JoinAt(player, q.mapId, q.learderRid) };
    }

    /// <summary>Type 0 asks for the list, any other number for a place in that role's team.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> FindOrJoin(Player player, Team_TeamFarJoin.request q)
    {
        if (q.type != 0)
            JoinAt(player, q.map, q.type);
        // The list goes out whether or not a place was asked for, and is built after the attempt,
        // so it shows the teams as they are then.
        yield return new Team_TeamFarJoin.response
        {
            type = q.type,
            teamInfo = [.. TeamsAt(q.map)
                .Select((team, i) =>
                    new Team_TeamFarJoin.response.TeamFarJoin
                    {
                        id = i + 1,
                        rid = team[0].Role.rid,
                        num = team.Count,
                        imageId = World.Battles.ImageOfPet(team[0]) is > 0 and var pet ? pet : team[0].Role.headId,
                        rideImageId = team[0].Role.ridePetImage,
                        name = team[0].Role.name,
                    })],
        };
    }

    /// <summary>
    /// Roles with the same uid count as one person, and scripted roles as nobody's, so neither
    /// needs to be asked.
    /// </summary>
    private bool IsAnothers(Player role, Player player) => !role.IsScripted && World.Friends.UidOf(role) != World.Friends.UidOf(player);

    /// <summary>What a role was asked about teams, and how it was answered. Its player may look at another one.</summary>
    internal bool Answer(Player role, Player by, long question, bool says, Player shown)
    {
        // After an invitation the one who asked leads; after an application the one who answers
        // does.
        var (leader, newcomer) = question == News.InvitesToTeam ? (by, role) : (role, by);
        // Checked again, as either side may have changed since the question was put.
        var refusal = says ? InTheWay(leader, newcomer, leader.Role.WhyNotTakeIn(newcomer.Role)) : null;
        var isOK = says && refusal == null;
        if (isOK)
            Admit(leader, newcomer);
        // Both sides hear why it failed. The message for the role that answered goes to shown, the
        // role its player is looking at. A newcomer who is in another team gets words of his own.
        if (refusal != null)
        {
            // Nobody is told of himself by his name.
            Player.Send([newcomer == role ? shown : newcomer],
                newcomer.Team is { } own && own != leader.Team ? Tell(TextId.JoinsNoOther, leader.Role.name ?? "") : refusal);
            Player.Send([leader == role ? shown : leader], leader.Role.IsLed ? Tell(TextId.OnlyTheTeamLeader) : refusal);
        }
        else if (!says)
            Announce([by], question == News.InvitesToTeam ? TeamNews.Declined : TeamNews.Refused, role);
        return isOK;
    }

    internal static bool Leads(Player player) => player.Team is { } team && team[0] == player;

    /// <summary>Those that can be joined at a place: teams of players who allow it, and travellers who look for company. Where a
    /// map has several such places, players wait at the nearest one, and travellers are shared out among them.</summary>
    private List<List<Player>> TeamsAt(long place)
    {
        const int together = 3;
        if (Tables.GetTransferByID((int)place) is not { farTeam: true, point: { } at })
            return [];
        // Comes before the travellers are read below, so that the map has its people by then.
        World.People.Populate(at.map);
        var places = Tables.Transfer.FindAll(row => row is { farTeam: true, point: { } point } && point.map == at.map);
        var number = places.FindIndex(row => row.ID == place);
        // One waits alone beside two who stay together, whoever of them has been taken along.
        (long, long, long) GroupOf(Player traveller)
        {
            // The rid alone decides the group. With two places, orders 0, 2, 4 and 6 become 0, 1,
            // 2 and 3: the first waits alone, the next two share group 1 of the same trio, and the
            // fourth begins the next trio.
            var (home, order) = Math.DivRem(traveller.Role.rid, People.PerMap);
            var (trio, place) = Math.DivRem(order / places.Count, together);
            return (home, trio, Math.Min(place, 1));
        }

        // Distance is the larger of the two differences, so 3 across and 7 down count as 7. MinBy
        // settles on one place, so a team is listed at a single place of its map.
        bool IsHere(RoleAttr role) => Tables.InTheOpen(role.map, role.nowPos.x, role.nowPos.y) is var (map, x, y) && map == at.map
            && places.MinBy(row => Math.Max(Math.Abs(x - row.point!.x), Math.Abs(y - row.point.y)))!.ID == place;
        // Players' teams come first and are the live lists. The groups of travellers are new lists
        // of people who have no team yet, and their first one merely stands for the group.
        return
        [
            .. Players.Values.Where(p => IsAwake(p) && p.Role.teamJoinFlag && Leads(p) && p.Team!.Count < Largest && IsHere(p.Role))
                .Select(p => p.Team!),
            .. World.People.Travellers.Where(t => t.Role.map == at.map && t.Self.Team == null && t.Role.rid % places.Count == number)
                .Select(t => t.Self).GroupBy(GroupOf).Select(group => group.ToList()),
        ];
    }

    /// <summary>Travellers are glad when somebody else leads.</summary>
    private bool JoinAt(Player player, long place, long leader)
    {
        if (player.Team != null || !IsUnbound(player))
            return Refuse(player, player.Team != null ? TextId.LeaveTeamFirst : TextId.NoTeamNow, player.Role.name);
        // Searching the fresh list means that a leader who has filled his team, moved away or
        // closed it since the client looked is no longer found.
        if (TeamsAt(place).Find(team => team[0].Role.rid == leader) is not { } team || team[0] == player)
            return Refuse(player, TextId.TeamIsGone);
        if (!team[0].IsScripted)
        {
            // Nobody asks for a place that he couldn't get to.
            if ((World.Walking.Bars(player, team[0].Role.map) ?? Apply(player, team[0])) is not { } refusal)
                return true;
            // Callers get only a bool, so the reason has to be sent from here.
            player.Send(refusal);
            return false;
        }

        // They come to him, as the way to them has its price.
        Form([player, .. team]);
        // The player was put first in the new team and therefore leads it; team[0] is still the
        // traveller he picked.
        player.Send(Tell(TextId.TeamComesToYou, team[0].Role.name));
        return true;
    }
}
