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
            (member.Role.teamIndex, member.Role.teamStatus, member.Role.teamPos, member.Role.teamRids) = (0, (long)TeamStatus.NONE, 0, []);
            Tell([member]);
        }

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

    /// <summary>Everybody's place in the row, for themselves and for those around.</summary>
    private static void Tell(List<Player> members)
    {
        foreach (var (i, member) in members.Index().Where(m => m.Item.Team != null))
            (member.Role.teamPos, member.Role.teamRids) = (i + 1, [.. members.Select(m => m.Role.rid)]);
        var team = members.Select((member, i) => new TeamInfo { teamPos = i + 1, roleAttr = member.Role }).ToDictionary(member => member.teamPos);
        foreach (var member in members)
        {
            var role = member.Role;
            var change = new RoleAttr { rid = role.rid, teamIndex = role.teamIndex, teamStatus = role.teamStatus, teamPos = role.teamPos, teamRids = role.teamRids };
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

    /// <summary>The leader has come to rest. Clients walk those behind him by themselves, but may not show them at all.</summary>
    private static void Settle(Player leader)
    {
        foreach (var role in leader.Followers.Select(member => member.Role))
        {
            role.targetPos = role.nowPos;
            leader.World.Players[role.rid].Send(new Role_RoleInfo.request { roleAttr = new() { rid = role.rid, nowPos = role.nowPos, targetPos = role.nowPos } });
        }
    }
}

public sealed partial class Player
{
    /// <summary>The leader first.</summary>
    internal List<Player>? Team;

    internal IEnumerable<Player> Followers => Team is { } team && team[0] == this ? team.Skip(1) : [];
}
