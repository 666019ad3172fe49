namespace Client;

// What the server says to warps and journeys, and who stands on the map.
public partial class RoleLogic
{
    [Handles]
    public MessageRouteArg? OnRoleWarpResponse(Role_RoleWarp.response answer, long rid)
    {
        var isOK = answer.isOK;
        if (isOK)
            MultiDataMgr<Role>.GetEx(rid).AwaitArrival();
        EventManager.OnWarpPointOk.BroadcastMessage(isOK, rid);
        return null;
    }

    [Handles]
    public MessageRouteArg? OnRequestNavigateResponse(Task_RequestNavigate.response answer, long rid) =>
        TellOfNavigation(answer.isOK, rid);

    [Handles]
    public MessageRouteArg? OnRequestDigNavigateResponse(Role_DigTreasure.response answer, long rid) =>
        TellOfNavigation(answer.isOK, rid);

    /// <summary>Takes the figures of strangers off the map, whichever mode is set; what is known of them stays.</summary>
    [Handles]
    public MessageRouteArg? OnRoleHideMode(Role_HideMode.request told, long rid)
    {
        if (rid == Role.realCurLoginRid)
        {
            var main = Singleton<MainLogic>.Instance;
            foreach (var (other, figure) in main.m_OtherRoleScriptMaps.Where(o => IsStranger(o.Value.m_Role.roleAttr)).ToList())
            {
                figure.UnLoad();
                Common.m_GoManager.PushGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, figure.Node);
                main.m_OtherRoleScriptMaps.Remove(other);
                main.m_OtherRoleGoMaps.Remove(other);
            }
        }

        return new() { hideMode = (int)told.hideMode };
    }

    /// <summary>Shows people who are hidden until one of the role's tasks ends with them.</summary>
    public void ShowStaticNpc()
    {
        var role = Singleton<Role>.Instance;
        var wanted = role.taskInfos.Keys.Select(id => Common.m_Configs.GetTaskByID(id)?.endNpc ?? 0)
            .Select(npc => npc > 0 ? Common.m_Configs.GetNpcByID(npc) : null).OfType<NpcDefine>()
            .Where(npc => npc.map == role.roleAttr.map && !npc.visable).DistinctBy(npc => npc.ID).ToDictionary(npc => npc.ID);

        foreach (var (id, _) in role.otherRoles.Where(o => o.Value.isStaticNpc).ToList())
        {
            if (wanted.Remove(id))
                continue;
            role.otherRoles.Remove(id);
            AOIHandler.Instance.UpdateOtherRole(id, null, false);
        }

        foreach (var npc in wanted.Values)
        {
            role.otherRoles[npc.ID] = new()
            {
                isStaticNpc = true,
                roleAttr = new()
                {
                    rid = npc.ID,
                    nowPos = new() { x = npc.x, y = npc.y },
                    map = npc.map,
                    imageId = npc.imageId,
                    dir = npc.dir,
                    action = (long)ActionEnum.STAND,
                    roleType = (long)RoleType.NPC,
                },
            };
            AOIHandler.Instance.UpdateOtherRole(npc.ID, null, false);
        }
    }

    /// <summary>
    /// The role has been brought there before the answer comes. The event names no role, and the one shown must not set out for another.
    /// </summary>
    private static MessageRouteArg? TellOfNavigation(bool isOK, long rid)
    {
        if (rid == Role.realCurLoginRid)
            EventManager.OnRequestNavigate.BroadcastMessage(isOK);
        return null;
    }

    internal static bool IsStranger(RoleAttr other) =>
        other.roleType == (long)RoleType.ROLE && !Role.hadLoginRid.ContainsKey(other.rid)
        && (other.teamIndex == 0 || other.teamIndex != Singleton<Role>.Instance.roleAttr.teamIndex);
}
