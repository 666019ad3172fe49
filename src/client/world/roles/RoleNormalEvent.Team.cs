/*
 * Makes a team member trail the one ahead of it. CheckFollowRole looks up that figure from the
 * member's place in the team list and keeps it in m_FollowRole; FollowRole then walks or puts this
 * figure on the cell the other has left. m_LastTeamPos remembers the place already resolved, and
 * setting it to 0 forces a new lookup. InitRolePos clears both, so a lookup has to follow it
 * before following goes on.
 */
namespace Client;

// Members of a team walk behind each other: each to the cell that the one before it has left.
public partial class RoleNormalEvent
{
    private const float FarBehind = 10;

    public RoleNormalEvent? m_FollowRole;
    public bool m_isFollowNpc;
    public long m_LastTeamPos;

    public void CheckFollowRole()
    {
        if (!m_Role.roleAttr.IsTeamMember())
        {
            m_isFollowNpc = false;
            m_FollowRole = null;
            return;
        }

        var place = m_Role.TeamPos;
        // Places count from 1 and the list from 0, so place 2 reads team[1]. Nothing changes when
        // the place is already resolved, lies outside the list or names the figure itself.
        if (m_LastTeamPos == place || FindTeamInfo() is not { } team || place < 1 || place > team.Count || team[place - 1] is var ahead && ahead == m_Role.roleAttr.rid)
            return;

        if (ahead == Role.realCurLoginRid)
            m_FollowRole = m_MainLogic.m_MainRoleScript;
        else if (m_MainLogic.m_OtherRoleScriptMaps.TryGetValue(ahead, out var other))
        {
            m_FollowRole = other;
            m_isFollowNpc = other.m_Role.roleAttr.roleType is (long)RoleType.ROLE or (long)RoleType.NPC;
        }

        // The place is remembered only once there is a living figure to follow; otherwise the next
        // call searches again.
        if (m_FollowRole.Alive())
            m_LastTeamPos = place;
    }

    /// <summary>True when the figure has set out or was put somewhere else.</summary>
    public bool FollowRole()
    {
        if (!m_FollowRole.Alive() || m_FollowRole is not { m_IsInit: true } ahead)
            return false;

        var left = ahead.m_LastPos;
        // More than 10 cells behind, the figure is put on the cell instead of walking there. A
        // last cell of (0, 0) counts as not known.
        if (left != default && Vector2.Distance(left, m_curPos) > FarBehind)
        {
            m_Role.roleAttr.nowPos = Cell((long)left.X, (long)left.Y);
            InitRolePos();
            return true;
        }

        var role = m_Role.roleAttr;
        if (m_isMoveing || ahead.m_Role.roleAttr.map != role.map || m_MapLogic.m_CurMapInfo?.mapId != role.map)
            return false;
        // Sets out only when the one ahead has moved on and this figure is not yet on the cell it
        // left. If that one goes from (4, 5) to (5, 5), the target here is (4, 5).
        if (left != ahead.m_curPos && left != default && left != m_curPos)
        {
            role.targetPos = Cell((long)left.X, (long)left.Y);
            MoveTo(ERoleMoveMode.Follow);
            return true;
        }

        Face(Singleton<BattleLogic>.Instance.GetDirWithPos(new(m_curPos, 0), new(ahead.m_curPos, 0), false));
        return false;
    }

    /// <summary>The role ids of the team, in their order.</summary>
    public List<long>? FindTeamInfo()
    {
        var role = m_Role.roleAttr;
        // A record without its own list borrows the player's, provided both have the same team
        // index. The result can still be null or empty.
        return role.teamRids is not { Count: > 0 } && Me.roleAttr.teamIndex == role.teamIndex ? Me.roleAttr.teamRids : role.teamRids;
    }

    public void ClearLastTeamPos() => m_LastTeamPos = 0;

    public bool ChangeTeam(bool fouce)
    {
        var isAlone = m_Role.roleAttr.teamIndex < 1;
        if (isAlone || fouce)
            m_LastTeamPos = 0;
        if (isAlone && m_Role == Me)
        {
            m_TeamLogic.CleanTeamInfo();
            return true;
        }

        if (fouce)
            CheckFollowRole();
        return false;
    }
}

internal static class RoleAttrEx
{
    /// <summary>Walks behind the others of its team.</summary>
    public static bool IsTeamMember(this RoleAttr role) => role is { teamIndex: > 0, teamStatus: (long)TeamStatus.MEMBER };
}
