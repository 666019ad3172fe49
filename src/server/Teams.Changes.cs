/*
 * Keeps the members of a team informed about each other. When the pause ends, Pass goes through
 * the teams by their leaders and sends what differs from the last telling. TellChanges covers the
 * values of StateOf and can also be called at once; TellLooks covers outfit and family. What was
 * told last is kept on each Player, in StateInTeam and LooksInTeam.
 */
namespace Server;

// Life, level, mount and pet of each member, as the others see them.
public sealed partial class Teams
{
    private readonly Pause _pause = new(1);

    internal override void Pass(double seconds)
    {
        if (!_pause.Ends(seconds))
            return;
        MissOthers();
        foreach (var team in Players.Values.Where(player => player.Team?[0] == player).Select(leader => leader.Team!))
        {
            TellChanges(team);
            TellLooks(team);
        }
    }

    /// <summary>At once, where somebody waits to see what he has done.</summary>
    internal static void TellChanges(List<Player> team)
    {
        // HasChanged stores the new state while it compares, so a second call would find nothing.
        // Its result has to be sent.
        var changed = team.Where(HasChanged)
            .Select(member => new TeamInfo { teamPos = member.Role.teamPos, roleAttr = StateOf(member) })
            .ToDictionary(place => place.teamPos);
        if (changed.Count > 0)
            team.ForEach(member => member.Send(new Team_TeamInfo.request { syncFlag = true, teamMembers = changed }));
    }

    /// <summary>Clients take neither looks nor a new family from a message that tells changes only.</summary>
    private static void TellLooks(List<Player> team)
    {
        var isChanged = false;
        foreach (var member in team)
        {
            var role = member.Role;
            var looks = (role.useWingId, role.useAruaId, role.itemAruaUseId, role.itemAruaUseIdA, role.useTileId, role.lightEffectId,
                role.guildId);
            // The loop doesn't stop at the first difference, or the later members would keep old
            // looks and cause another sending next time.
            isChanged |= looks != member.LooksInTeam;
            member.LooksInTeam = looks;
        }

        if (isChanged)
            team.ForEach(member => member.Send(Of(member)));
    }

    /// <summary>
    /// HasChanged compares the encoded bytes of this, so a field added here is watched as well.
    /// </summary>
    private static RoleAttr StateOf(Player member)
    {
        var role = member.Role;
        return new()
        {
            rid = role.rid,
            hp = role.hp,
            hpMax = role.hpMax,
            mp = role.mp,
            mpMax = role.mpMax,
            level = role.level,
            trans = role.trans,
            imageId = role.imageId,
            ridePetImage = role.ridePetImage,
            battlePetImage = member.World.Battles.ImageOfPet(member),
        };
    }

    /// <summary>Since the team was told last.</summary>
    private static bool HasChanged(Player member)
    {
        var state = StateOf(member).encode();
        if (member.StateInTeam.AsSpan().SequenceEqual(state))
            return false;
        member.StateInTeam = state;
        return true;
    }
}

public sealed partial class Player
{
    /// <summary>
    /// Empty at first, so a member who was never told of counts as changed.
    /// </summary>
    internal byte[] StateInTeam = [];
    internal (long Wing, long Aura, long ItemAura, long ItemAuraA, long Title, long Light, long Family) LooksInTeam;
}
