/*
 * Hides other roles' figures by their relation to the player: team, NPC, guild, friend or none of
 * these. It can be used in two ways. IsShield answers for a single figure from the stored
 * CurrentShieldMask, while ShieldRole and the methods per kind go through the figures in use and
 * hide those that fit. Both leave the player's own figure alone and share the same tests for each
 * kind.
 */
namespace Client;

/// <summary>
/// Each kind has its own bit, so they can be added up: TeamRole and Npc together are 2 + 4 = 6.
/// </summary>
[Flags]
public enum ShieldRoleMask { MainRole = 1, TeamRole = 2, Npc = 4, Family = 8, Friend = 16, Other = 32 }

/// <summary>Hides figures by what they are to the player.</summary>
public class ShieldRoleManager : SingletonTemplate<ShieldRoleManager>
{
    private readonly List<Role> shieldRoleList = [];
    private readonly MainLogic m_MainLogic = Singleton<MainLogic>.Instance;

    public int CurrentShieldMask { get; set; }

    public void AddShieldMask(ShieldRoleMask mask) => CurrentShieldMask |= (int)mask;
    /// <summary>
    /// Clears just the given bits: 6 without Npc is 6 &amp; ~4 = 2, and removing a bit that isn't
    /// set changes nothing.
    /// </summary>
    public void DelShieldMask(ShieldRoleMask mask) => CurrentShieldMask &= ~(int)mask;
    public bool ContainsMask(ShieldRoleMask mask) => (CurrentShieldMask & (int)mask) != 0;

    public bool IsShield(RoleNormalEvent role)
    {
        var rid = role.m_Role.roleAttr.rid;
        // One matching kind is enough. A friend who is also in the team is shielded if either bit
        // is set.
        return !role.m_Role.isMainRole
            && (ContainsMask(ShieldRoleMask.Friend) && IsFriend(rid)
                || ContainsMask(ShieldRoleMask.TeamRole) && IsTeam(role)
                || ContainsMask(ShieldRoleMask.Npc) && IsNpc(role)
                || ContainsMask(ShieldRoleMask.Family) && IsFamily(rid)
                || ContainsMask(ShieldRoleMask.Other) && IsOther(role));
    }

    /// <summary>
    /// Without a main figure, or with a team index of 0, nobody is in the team; so two roles
    /// without a team, both at 0, don't match.
    /// </summary>
    public bool IsTeam(RoleNormalEvent role) =>
        m_MainLogic.m_MainRoleScript?.m_Role.roleAttr.teamIndex is not (null or 0) and var team && role.m_Role.roleAttr.teamIndex == team;
    public bool IsNpc(RoleNormalEvent role) => role.m_Role.roleAttr.roleType == (long)RoleType.NPC;
    public bool IsFriend(long rid) => Singleton<Friend>.Instance.m_FirendList.ContainsKey(rid);
    public bool IsFamily(long rid) => Singleton<GuildMemberInfo>.Instance.m_GuildMemberInfos.ContainsKey(rid);

    /// <summary>
    /// What is left when the other four tests fail, so a figure counted here belongs to no other
    /// kind.
    /// </summary>
    public bool IsOther(RoleNormalEvent role) =>
        !IsNpc(role) && !IsTeam(role) && !IsFriend(role.m_Role.roleAttr.rid) && !IsFamily(role.m_Role.roleAttr.rid);

    public int ShieldRole(int mask, bool isClear)
    {
        // Works from the mask passed in and not from CurrentShieldMask. With mask 6 only the team
        // and NPC passes run, and their counts are added.
        int Of(ShieldRoleMask bit, Func<bool, int> hide) => (mask & (int)bit) != 0 ? hide(isClear) : 0;
        return Of(ShieldRoleMask.TeamRole, ShieldTeamRole) + Of(ShieldRoleMask.Npc, ShieldNpc) + Of(ShieldRoleMask.Family, ShieldFamilyRole)
            + Of(ShieldRoleMask.Friend, ShieldFriendRole) + Of(ShieldRoleMask.Other, ShieldOtherRole);
    }

    public int ShieldTeamRole(bool isClear) => Hide(IsTeam, isClear);
    public int ShieldNpc(bool isClear) => Hide(IsNpc, isClear);
    public int ShieldFamilyRole(bool isClear) => Hide(role => IsFamily(role.m_Role.roleAttr.rid), isClear);
    public int ShieldFriendRole(bool isClear) => Hide(role => IsFriend(role.m_Role.roleAttr.rid), isClear);
    public int ShieldOtherRole(bool isClear) => Hide(IsOther, isClear);

    public void Shield(RoleNormalEvent role, bool isClear)
    {
        var rid = role.m_Role.roleAttr.rid;
        // Clearing returns the node to the pool and takes the role out of both maps, so that no
        // lookup by rid finds a figure that may soon serve another role. Otherwise the figure is
        // only switched off and stays in the maps.
        if (isClear)
        {
            Common.m_GoManager.PushGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, role.Node);
            m_MainLogic.m_OtherRoleGoMaps.Remove(rid);
            m_MainLogic.m_OtherRoleScriptMaps.Remove(rid);
        }
        else
            role.SetActiveEx(false);

        // Hiding the same role again must not enter it twice.
        if (!shieldRoleList.Contains(role.m_Role))
            shieldRoleList.Add(role.m_Role);
    }

    public void OtherRoleInfoResponse(MessageRouteArg arg) => Log.Info("OtherRoleInfoResponse");

    private int Hide(Func<RoleNormalEvent, bool> isMeant, bool isClear)
    {
        // ToList settles the choice before anything is hidden. Shield may push nodes back to the
        // pool, which could change the collection while it is still being read.
        var meant = Common.m_GoManager.GetUseGameObjectsFromPool(AssetBundleEnum.ROLE_NORMAL_PREFAB)
            .Select(go => go.Get<RoleNormalEvent>()).OfType<RoleNormalEvent>()
            .Where(role => !role.m_Role.isMainRole && isMeant(role)).ToList();
        meant.ForEach(role => Shield(role, isClear));
        return meant.Count;
    }
}
