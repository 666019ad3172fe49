/*
 * Keeps the figures on the map in step with the roles known to be near. UpdateOtherRole decides
 * for one rid whether its figure is removed, created, refreshed or left alone, and ShowOthers does
 * so for all of them. CreateRole takes a node from the pool and enters it in both dictionaries,
 * and Remove unloads it, gives it back and strikes it from both. An NPC's cell is closed on the
 * map when its figure is created and opened when it is removed, so both ways must go through these
 * two methods.
 */
namespace Client;

// Figures of the roles in view. They exist only for the role that is shown.
public partial class AOIHandler
{
    /// <summary>
    /// Node and script of the same figure under the same rid: CreateRole and Remove change both
    /// dictionaries together, and a new way in or out must do the same.
    /// </summary>
    public readonly Dictionary<long, Node> m_OtherRoleGoMaps = [];
    public readonly Dictionary<long, RoleNormalEvent> m_OtherRoleScriptMaps = [];

    private readonly GoManager m_GoManager = Common.m_GoManager;

    public override void UnInit()
    {
        m_OtherRoleGoMaps.Clear();
        m_OtherRoleScriptMaps.Clear();
    }

    public partial int UpdateOtherRole(long rid, Role? role, bool resetInitPosFlg)
    {
        var me = Singleton<Role>.Instance;
        role ??= me;
        if (rid == role.roleAttr.rid)
            Log.Error("更新其他角色里面包含主角自己");

        var figure = m_OtherRoleScriptMaps.GetValueOrDefault(rid);
        var isKnown = role.otherRoles.TryGetValue(rid, out var known);
        // A rid no longer known gives null here, which differs from the figure's record, so its
        // figure goes. It goes too when the record was replaced by another object, or when
        // strangers are hidden. Only the player's own list may remove figures, not that of another
        // role passed in.
        if (figure.Alive() && role == me
            && (figure.m_Role != known || me.roleAttr.hideMode == 1 && RoleLogic.IsStranger(known!.roleAttr)))
        {
            Remove(rid, figure);
            // Lets the same call go on and make a new figure if the rid is still known.
            figure = null;
        }

        if (!isKnown)
            return (int)Shown.Unchanged;

        if (!figure.Alive())
        {
            // Figures are created only during play, while those that exist are refreshed in any
            // state.
            if (StateMachine.Instance.CurrentState is not Gaming)
                return (int)Shown.Unchanged;
            CreateRole(role, rid);
            return (int)Shown.Created;
        }

        UpdateRole(figure);
        if (resetInitPosFlg)
            figure.resetInitPosFlg(false);
        return (int)Shown.Refreshed;
    }

    /// <summary>Everybody who is known to be there, and nobody else.</summary>
    public void ShowOthers(bool resetInitPosFlg)
    {
        var me = Singleton<Role>.Instance;
        // The union also brings rids that have a figure but are no longer known, so that theirs
        // are removed. The list is a copy, as the updates change the dictionary it is read from.
        foreach (var rid in me.otherRoles.Keys.Union(m_OtherRoleScriptMaps.Keys).Where(rid => rid != me.roleAttr.rid).ToList())
            UpdateOtherRole(rid, me, resetInitPosFlg);
    }

    /// <summary>
    /// Takes away the figures on other maps, or with <paramref name="sameMap"/> those on
    /// this one. With <paramref name="noClean"/> they are only hidden.
    /// </summary>
    public void ClearAllOtherRoles(bool sameMap, bool noClean)
    {
        var me = Singleton<Role>.Instance;
        foreach (var (rid, figure) in m_OtherRoleScriptMaps.ToList())
        {
            var role = figure.m_Role.roleAttr;
            if (rid == me.roleAttr.rid)
                continue;
            // Read as (same map as the player) != sameMap, which picks those who stay. With
            // sameMap false a figure on the player's map gives true != false and stays, and one
            // elsewhere gives false != false and is taken away.
            if (role.map == me.roleAttr.map != sameMap)
            {
                if (role.roleType == (long)RoleType.NPC)
                    figure.ResetRoleImageIdData();
                else
                    figure.InitRolePos();
            }
            else if (noClean)
                figure.SetActiveEx(false);
            else
            {
                Remove(rid, figure);
                // Roles that have been logged in here keep their record and lose only the figure.
                if (!Role.hadLoginRid.ContainsKey(rid))
                    me.otherRoles.Remove(rid);
            }
        }
    }

    public partial void ForgetTeamPlace(long rid) => m_OtherRoleScriptMaps.GetValueOrDefault(rid)?.ClearLastTeamPos();

    private void Remove(long rid, RoleNormalEvent figure)
    {
        // Must come before the push, as the pool may hand the node to another role afterwards.
        figure.UnLoad();
        m_GoManager.PushGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, figure.Node);
        m_OtherRoleScriptMaps.Remove(rid);
        m_OtherRoleGoMaps.Remove(rid);
        // Still reads the figure's record after unloading. The cell is opened only if the NPC
        // belongs to the map loaded last, as the same coordinates on another map are a different
        // cell.
        if (PlaceOfNpc(figure.m_Role) is { } at && figure.m_Role.roleAttr.map == Singleton<MapLogic>.Instance.m_LastMap)
            Singleton<MapLogic>.Instance.OpenNpcPoint((int)at.x, (int)at.y);
    }

    /// <summary>
    /// Null for everybody but NPCs, and for an NPC without a cell or with a negative coordinate, so
    /// callers then leave the map alone.
    /// </summary>
    private static RoleAttr.RolePos? PlaceOfNpc(Role role) =>
        role.roleAttr is { roleType: (long)RoleType.NPC, nowPos: { x: >= 0, y: >= 0 } at } ? at : null;

    /// <summary>
    /// False if the viewer doesn't know or may not see the role, or if the pool gives no node with
    /// the script. Nothing is entered in the dictionaries then.
    /// </summary>
    private bool CreateRole(Role viewer, long rid)
    {
        if (!viewer.otherRoles.TryGetValue(rid, out var other) || !IsSeenBy(viewer.roleAttr, other.roleAttr))
            return false;
        if (m_GoManager.PopGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, m_GoManager.PopRoleCallback, "Role") is not { } go
            || go.Get<RoleNormalEvent>() is not { } figure)
            return false;

        (m_OtherRoleGoMaps[rid], m_OtherRoleScriptMaps[rid]) = (go, figure);   // who has waited for it talks to it at once
        figure.Init(other);
        go.SetParent(GameObjectMgr.RoleGoRoot);
        figure.RefreshPos(false);                                          // it may be on its way
        if (PlaceOfNpc(other) is { } at)
            Singleton<MapLogic>.Instance.CloseNpcPoint((int)at.x, (int)at.y);
        return true;
    }

    private static bool IsSeenBy(RoleAttr viewer, RoleAttr other)
    {
        // A coordinate of -1 means that the role has no place. A viewer on map 0 passes for every
        // map, but one on map 3 doesn't see a role on map 5.
        if (other.nowPos is not { x: not -1, y: not -1 } || viewer.map != 0 && viewer.map != other.map)
            return false;
        // From 1 up the id reserves the role for that one viewer, and 0 or less leaves it open to
        // all.
        if (other is { HasCanSeeRid: true, canSeeRid: >= 1 } && other.canSeeRid != viewer.rid)
            return false;
        // The same rule removes strangers already shown, in UpdateOtherRole. Change both together,
        // or figures would be made and removed in turn.
        return viewer.hideMode != 1 || !RoleLogic.IsStranger(other);
    }

    private static void UpdateRole(RoleNormalEvent figure)
    {
        // For the role logged in, listeners learn its map before the figure is refreshed.
        if (figure.m_Role.roleAttr is { isWarp: true } role && role.rid == Role.realCurLoginRid)
            EventManager.OnUpdateMap.BroadcastMessage(role.map);
        figure.RefreshRole(false);
    }
}
