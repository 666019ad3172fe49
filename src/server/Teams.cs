namespace Server;

/// <summary>Roles that go together: the first leads, and each of the others steps where the one before it has been.</summary>
public sealed partial class Teams(World world) : Topic(world)
{
    internal const int Largest = Company.LargestTeam;

    private long _lastTeam;

    /// <summary>What clients tell the player in words, with the name of whom it is about.</summary>
    private enum TeamNews
    {
        Declined = 2, Removed = 3, Left = 4, Dissolved = 5, LeadsOnceLeft = 6, Leads = 7, Joined = 8, Refused = 10,
        HasNoTeam = 21, LeadsOn = 22, Returned = 23, WontLead = 25,
    }

    /// <summary>Whoever is elsewhere comes to the leader.</summary>
    public void Form(List<Player> members)
    {
        if (members.Count == 0 || !members.TrueForAll(IsUnbound))
            return;
        foreach (var former in members.Select(member => member.Team).OfType<List<Player>>().Distinct().ToList())
            Part(former, members.FindAll(former.Contains), news: null);
        var (leader, number) = (members[0], ++_lastTeam);
        foreach (var member in members)
            Enter(member, members, number);
        CallFollowers(leader);
        ShowPlaces(members);
    }

    /// <summary>So many cells away a follower need not be brought.</summary>
    private const int Beside = 2;

    /// <summary>Brings those who follow to their leader, each to a cell of its own where there is room.</summary>
    internal void CallFollowers(Player leader, bool areWithHim = false)
    {
        foreach (var member in leader.Followers.ToList())
            Call(member, leader, areWithHim);
    }

    /// <summary>Whoever has gone to another map by himself no longer follows.</summary>
    internal void PartFromLeader(Player member)
    {
        if (!member.IsFollowing || member.Team![0].Role.map == member.Role.map)
            return;
        StepOut(member);
    }

    /// <summary>As the others hear.</summary>
    private static void StepOut(Player member, TeamStatus status = TeamStatus.AFK)
    {
        StepAside(member, status);
        TellOthers(member, TextId.SteppedOutOfTeam);
    }

    private static void StepAside(Player member, TeamStatus status = TeamStatus.AFK)
    {
        member.Role.teamStatus = (long)status;
        ShowPlaces(member.Team!);
    }

    /// <summary>Why somebody can't be where his leader is; nothing if he can.</summary>
    private Other_SystemTip.request? Bars(Player member, Player leader) =>
        member.IsScripted ? null : World.Dungeons.Bars(member, leader) ?? World.Wars.Bars(member, leader);

    internal static bool IsBeside(Player player, long x, long y) =>
        Math.Max(Math.Abs(player.Role.nowPos.x - x), Math.Abs(player.Role.nowPos.y - y)) <= Beside;

    /// <summary>What the way to the leader costs, for who may want to pay it. Nothing if it is free.</summary>
    private Other_SystemTip.request? NameFare(Player member, Player leader)
    {
        if (World.Walking.PriceOfWay(member, leader.Role.map) is not { } price)
            return null;
        member.FareNamedTo = leader.Role.map;
        return Tell(TextId.LeaderIsFarAway, leader.Role.name ?? "", World.Walking.NameOf(leader.Role.map), price);
    }

    /// <summary>Whoever was with the leader when he set out goes along. For others the way may have a price, which they pay when they
    /// return to the team.</summary>
    private void Call(Player member, Player leader, bool isWithHim)
    {
        if (Bars(member, leader) is { } refusal)
        {
            StepAside(member);
            Explain(member, refusal);
            leader.Send(refusal);
            return;
        }

        var (map, at) = (leader.Role.map, leader.Role.nowPos);
        if (!isWithHim && NameFare(member, leader) is { } fare)
        {
            StepAside(member);
            member.Send(fare);
            leader.Send(Tell(TextId.MemberIsFarAway, member.Role.name ?? ""));
            return;
        }

        if (member.Role.map == map && !member.Walk.IsUnderWay && IsBeside(member, at.x, at.y)
            && (!MatesAhead(member, leader).Exists(mate => mate.Walk.At == member.Walk.At) || !IsFree(member)))
            return;                                                        // a change of maps would close what he looks at
        if (!IsFree(member))
        {
            // His battle goes on where it is, also if he only watches it.
            StepAside(member);
            Explain(member, Tell(TextId.LeaderWentOn, leader.Role.name ?? ""));
            leader.Send(Tell(TextId.MemberStillFights, member.Role.name ?? ""));
            return;
        }

        var (x, y) = CellBehind(leader, member);
        if (isWithHim)
            World.Walking.Travel(member, map, x, y);
        else
            ComeOver(member, map, x, y);
    }

    private static List<Player> MatesAhead(Player member, Player leader) =>
        [leader, .. leader.Followers.TakeWhile(mate => mate != member)];

    /// <summary>A cell of his own beside whoever goes ahead of him, where there is room.</summary>
    private (long X, long Y) CellBehind(Player leader, Player member)
    {
        var (ground, at) = (World.GroundOf(leader.Role.map), MatesAhead(member, leader)[^1].Walk.At);
        (long X, long Y)[] beside = [(0, 1), (-1, 0), (1, 0), (0, -1), (-1, 1), (1, 1), (-1, -1), (1, -1)];
        return beside.Select(step => (at.X + step.X, at.Y + step.Y))
            .Where(cell => leader.Walk.At != cell && !leader.Followers.Any(mate => mate != member && mate.Walk.At == cell)
                && ground?.Way(at, cell, farthest: 1) != null)
            .FirstOrDefault(at);
    }

    /// <summary>Why he stands aside. Whoever sleeps, or is just coming back, hears it once he is in.</summary>
    private static void Explain(Player member, Other_SystemTip.request why)
    {
        if (member.Hears)
            member.Send(why);
        else
            member.TellLater(why);
    }

    /// <summary>Whoever is on that map already only walks: his screen needn't go dark for it.</summary>
    private void ComeOver(Player member, long map, long x, long y)
    {
        if (member.Role.map != map)
        {
            World.Walking.Travel(member, map, x, y);
            return;
        }

        member.Walk.SetDown(World.Cell(x, y));
        // Where it isn't shown, nobody walks it there.
        var way = new RoleAttr { rid = member.Role.rid, nowPos = member.Role.nowPos, targetPos = member.Role.targetPos };
        member.Send(new Role_RoleInfo.request { roleAttr = way });
        member.Show(way);
    }

    /// <summary>Whoever remains is told, and goes on.</summary>
    internal void Leave(Player player)
    {
        if (player.Team is { } team)
            Part(team, [player], TeamNews.Left);
    }

    /// <summary>Without a word: to its only player it was no more than a seat.</summary>
    internal static void End(List<Player> team) => team.ToList().ForEach(TakeOut);

    /// <summary>Without its leader the next one leads; without a player there is no team. Those who leave for
    /// another team need no news of it.</summary>
    private void Part(List<Player> team, List<Player> leaving, TeamNews? news)
    {
        List<Player> all = [.. team], staying = [.. team.Except(leaving)];
        var (former, heir) = (team[0], NextOf(staying));
        foreach (var member in heir == null ? all : leaving)
        {
            TakeOut(member);
            if (all.Count > 1 && !member.Online)
                member.TellLater(news == TeamNews.Removed ? Tell(TextId.YouWereSentOutOfTeam)
                    : heir is { Online: true } ? Tell(TextId.TeamWentOn) : EndOf(all.Select(one => one.Role.rid)));
        }

        if (heir == null)
        {
            Announce(news == null ? all.Except(leaving) : all, TeamNews.Dissolved, former);
            return;
        }

        if (heir == former)
            ShowPlaces(team);
        else
            Lead(team, heir, TeamNews.LeadsOnceLeft);
        foreach (var one in leaving)
            Announce([.. heir == former ? team : [], .. news == null ? [] : leaving], news ?? TeamNews.Left, one);
    }

    /// <summary>Who leads those that stay, in their order: one who is there and follows, if there is any. One player
    /// alone who has lost his line is no team.</summary>
    private static Player? NextOf(List<Player> staying) =>
        staying.FindAll(member => !member.IsScripted) is { } players and not [{ Online: false }]
            ? players.OrderByDescending(Leads).ThenByDescending(IsAwake).ThenByDescending(member => member.Online)
                .ThenByDescending(member => member.IsFollowing).FirstOrDefault()
            : null;

    private static void TakeOut(Player member)
    {
        member.Team!.Remove(member);
        member.Team = null;
        member.Role.teamIndex = 0;
        member.Role.teamStatus = (long)TeamStatus.NONE;
        member.Role.teamPos = 0;
        member.Role.teamRids = [];
        ShowPlaces([member]);
        member.World.Friends.TellFriends(member);
    }

    /// <summary>Everybody's place in the row, for themselves and for those around.</summary>
    internal static void ShowPlaces(List<Player> members)
    {
        Partners.MakeRoom(members);
        foreach (var (i, member) in members.Index().Where(m => m.Item.Team != null))
            (member.Role.teamPos, member.Role.teamRids) = (i + 1, [.. members.Select(m => m.Role.rid)]);
        var team = PlacesOf(members);
        foreach (var member in members)
        {
            var role = member.Role;
            var change = new RoleAttr
            {
                rid = role.rid,
                teamIndex = role.teamIndex,
                teamStatus = role.teamStatus,
                teamPos = role.teamPos,
                teamRids = role.teamRids,
            };
            member.Send(new Role_RoleInfo.request { roleAttr = change });
            member.Send(new Team_TeamInfo.request { teamMembers = member.Team == null ? [] : team });
            change.targetPos = role.targetPos;                             // those around draw whoever follows behind somebody
            member.Show(change);
        }
    }

    /// <summary>For who comes in: his team may have ended meanwhile, or he goes on in it with another program.</summary>
    internal static Team_TeamInfo.request Of(Player player) => new() { teamMembers = player.Team is { } team ? PlacesOf(team) : [] };

    private static Dictionary<long, TeamInfo> PlacesOf(List<Player> members)
    {
        var places = members.Select(member => new TeamInfo { roleAttr = member.CardFromAfar().Take(StateOf(member)) })
            .Concat(Partners.CompanionsOf(members)).Take(Largest).ToList();
        foreach (var (i, place) in places.Index())
            place.teamPos = i + 1;
        return places.ToDictionary(place => place.teamPos);
    }

    /// <summary>The same about the same member; and a team has only one leader.</summary>
    internal static bool Replaces(Team_TeamNotify.request news, Team_TeamNotify.request older) => news.notifyOperate == older.notifyOperate
        && ((TeamNews)news.notifyOperate is TeamNews.Leads or TeamNews.LeadsOnceLeft
            || news.teamInfos?[0].rid == older.teamInfos?[0].rid);

    private static void Announce(IEnumerable<Player> members, TeamNews news, Player about)
    {
        var message = new Team_TeamNotify.request
        {
            notifyOperate = (long)news,
            teamInfos = [new() { rid = about.Role.rid, name = about.Role.name }],
        };
        foreach (var member in members.Where(member => member.Online))
        {
            member.Send(message);
            member.TellLater(new() { OfTeam = message });
        }
    }

    private static void Enter(Player member, List<Player> team, long number)
    {
        member.Team = team;
        (member.Role.teamIndex, member.Role.teamStatus) = (number, (long)(team[0] == member ? TeamStatus.LEADER : TeamStatus.MEMBER));
        member.World.Friends.TellFriends(member);
    }

    /// <summary>Neither a battle nor the melee holds him where he is.</summary>
    internal static bool IsUnbound(Player player) => IsFree(player) && player.InMelee == MeleeKind.None;

    /// <summary>Why somebody can't join the team of a leader, who may have had none so far. Nothing if he can.</summary>
    private static Other_SystemTip.request? InTheWay(Player leader, Player newcomer, TextId fault)
    {
        var busy = new[] { leader, newcomer }.FirstOrDefault(one => !IsUnbound(one));
        if (newcomer == leader)
            fault = TextId.HasATeam;
        else if (fault == 0 && busy != null)
            fault = TextId.NoTeamNow;
        var about = fault switch
        {
            TextId.NoTeamNow => busy,
            TextId.SleepsNow when leader.Role.isAfk => leader,
            _ => newcomer,
        };
        return fault == 0 ? null : Tell(fault, about?.Role.name ?? "");
    }

    /// <summary>Nothing may be in the way.</summary>
    private void Admit(Player leader, Player newcomer)
    {
        if (leader.Team == null)
            Form([leader]);
        leader.Team!.Add(newcomer);
        Enter(newcomer, leader.Team, leader.Role.teamIndex);
        Call(newcomer, leader, isWithHim: false);
        ShowPlaces(leader.Team);
        Announce(leader.Team, TeamNews.Joined, newcomer);
    }

    /// <summary>Takes in somebody who stays where he is; false if no place is left.</summary>
    internal bool Seat(Player leader, Player newcomer)
    {
        if (leader.Team == null)
            Form([leader]);
        if (leader.Team is not { Count: < Largest } team)
            return false;
        team.Add(newcomer);
        Enter(newcomer, team, leader.Role.teamIndex);
        newcomer.Role.teamStatus = (long)TeamStatus.AFK;
        ShowPlaces(team);
        return true;
    }

    /// <summary>The leader has made a step.</summary>
    internal static void Follow(Player leader, RoleAttr.RolePos left)
    {
        foreach (var member in leader.Followers)
        {
            var next = member.Role.nowPos;
            member.Walk.Stand(left);
            left = next;
        }
    }

    /// <summary>The leader has come to rest. Clients walk those behind him by themselves, but may not show them at all.</summary>
    internal static void Settle(Player leader)
    {
        foreach (var member in leader.Followers)
        {
            var role = member.Role;
            member.Send(new Role_RoleInfo.request { roleAttr = new() { rid = role.rid, nowPos = role.nowPos, targetPos = role.nowPos } });
        }
    }
}

public sealed partial class Player
{
    /// <summary>The leader first.</summary>
    internal List<Player>? Team;

    /// <summary>The map for which it has last been told what the way to its leader costs.</summary>
    internal long FareNamedTo;

    /// <summary>One of the sample world's people, whom no client plays.</summary>
    internal bool IsScripted;

    /// <summary>Goes where its leader goes.</summary>
    internal bool IsFollowing => Team != null && Role.teamStatus == (long)TeamStatus.MEMBER;

    internal IEnumerable<Player> Followers =>
        Team is { } team && team[0] == this ? team.Skip(1).Where(member => member.Role.teamStatus == (long)TeamStatus.MEMBER) : [];
}
