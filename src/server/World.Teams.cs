namespace Server;

// Roles that go together: the first leads, and each of the others steps where the one before it has been.
public sealed partial class World
{
    private long _lastTeam;

    /// <summary>Whoever is elsewhere comes to the leader.</summary>
    public void FormTeam(List<Player> members)
    {
        if (members.Count == 0 || !members.TrueForAll(IsFree))
            return;
        members.ForEach(LeaveTeam);
        var (leader, number) = (members[0], ++_lastTeam);
        foreach (var member in members)
        {
            member.Team = members;
            var role = member.Role;
            (role.teamIndex, role.teamStatus) = (number, (long)(member == leader ? TeamStatus.LEADER : TeamStatus.MEMBER));
            role.teamRids = [.. members.Select(m => m.Role.rid)];
            if (member != leader)
                Travel(member, leader.Role.map, leader.Role.nowPos.x, leader.Role.nowPos.y);
        }

        Tell(members);
    }

    /// <summary>Without its leader there is no team.</summary>
    public void LeaveTeam(Player player)
    {
        if (player.Team is not { } team)
            return;
        List<Player> leaving = team[0] == player || team.Count <= 2 ? [.. team] : [player];
        foreach (var member in leaving)
        {
            team.Remove(member);
            member.Team = null;
            (member.Role.teamIndex, member.Role.teamStatus, member.Role.teamRids) = (0, (long)TeamStatus.NONE, []);
            Tell([member]);
        }

        team.ForEach(member => member.Role.teamRids = [.. team.Select(m => m.Role.rid)]);
        Tell(team);
    }

    internal static IEnumerable<SprotoTypeBase> Leave(Player player, Team_TeamLeave.request q)
    {
        player.World.LeaveTeam(player);
        return [];
    }

    internal static IEnumerable<SprotoTypeBase> Dismiss(Player player, Team_TeamDismiss.request q)
    {
        if (player.Role.teamStatus == (long)TeamStatus.LEADER)
            player.World.LeaveTeam(player);
        return [];
    }

    private static void Tell(List<Player> members)
    {
        var team = members.Select((member, i) => new TeamInfo { teamPos = i + 1, roleAttr = member.Role }).ToDictionary(member => member.teamPos);
        foreach (var member in members)
        {
            var role = member.Role;
            var change = new RoleAttr { rid = role.rid, teamIndex = role.teamIndex, teamStatus = role.teamStatus, teamRids = role.teamRids };
            member.Send(new Role_RoleInfo.request { roleAttr = change });
            member.Send(new Team_TeamInfo.request { teamMembers = member.Team == null ? [] : team });
            member.Show(change);
        }
    }

    /// <summary>The leader has made a step.</summary>
    private static void Follow(Player leader, RoleAttr.RolePos left)
    {
        foreach (var member in leader.Followers)
            (member.Role.nowPos, left) = (left, member.Role.nowPos);
    }
}

public sealed partial class Player
{
    /// <summary>The leader first.</summary>
    internal List<Player>? Team;

    internal IEnumerable<Player> Followers => Team is { } team && team[0] == this ? team.Skip(1) : [];
}
