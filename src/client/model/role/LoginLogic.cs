/*
 * Keeps the shared AreaList, where areas hold servers and servers hold roles, in step with
 * incoming messages. Each UpdateAreaList overload builds a whole new list from its own message
 * type through Server and Summary, so objects taken from the earlier list are no longer part of it
 * afterwards. Renew and OnUnlockCreateRoleNumResponse instead change entries of the current list
 * in place, and the next UpdateAreaList replaces what they wrote.
 */
namespace Client;

/// <summary>Fills the list of servers from what the account server and the gateway send.</summary>
public partial class LoginLogic
{
    public readonly AreaList m_areaList = Singleton<AreaList>.Instance;

    /// <summary>
    /// Evaluated anew at each enumeration, so it follows whatever list UpdateAreaList has put in
    /// last.
    /// </summary>
    private IEnumerable<AreaList.ServreInfo> Servers => m_areaList.m_areaList.SelectMany(area => area.m_serverList);

    [Handles]
    public void OnServerListResponse(System_ServerList.response answer, long rid)
    {
        (m_areaList.maxNoticeId, m_areaList.type) = (answer.maxNoticeId, answer.extra);
        // An answer without areas leaves an empty list, not the former one.
        UpdateAreaList(answer.areaList.OrEmpty());
    }

    public void UpdateAreaList(List<System_ServerList.response.AreaList> list) =>
        m_areaList.m_areaList = [.. list.Select(area => new AreaList.AreaInfo
    {
        m_areaName = area.areaName,
        m_serverList = [.. area.serverList.OrEmpty()
            .Select(s =>
                Server(s.gameName, s.gameNode, s.maxRole, s.openTime, s.online, s is not { HasIsMaintain: true, isMaintain: false },
            s.roleList.OrEmpty().Select(r => Summary(r.rid, r.name, r.headId, r.level, r.trans, r.lastLoginTime))))],
    })];

    /// <summary>
    /// Roles from this message also bring image, elements and fighting values, which the other
    /// overload leaves at their defaults.
    /// </summary>
    public void UpdateAreaList(List<NewAreaList> list) => m_areaList.m_areaList = [.. list.Select(area => new AreaList.AreaInfo
    {
        m_areaName = area.areaName,
        m_serverList = [.. area.serverList.OrEmpty()
            .Select(s =>
                Server(s.gameName, s.gameNode, s.maxRole, s.openTime, s.online, s is not { HasIsMaintain: true, isMaintain: false },
            s.roleList.OrEmpty().Select(Summary)))],
    })];

    /// <summary>What a role has become since the account logged in. It counts as the last that was in the game.</summary>
    public void Renew(RoleAttr now)
    {
        // The copied list still refers to the same role objects, so writing to one of them changes
        // the area list itself.
        var roles = Servers.SelectMany(server => server.m_roleList).ToList();
        if (roles.Find(role => role.m_rid == now.rid) is not { } known)
            return;
        // One more than the highest time among all roles makes this one the sole latest: with 100
        // and 250 known, it becomes 251. The value serves for ordering and is not a true time. Max
        // can't meet an empty list, since a role was found.
        known.m_lastLoginTime = roles.Max(role => role.m_lastLoginTime) + 1;
        (known.m_name, known.m_headId) = (now.name, now.headId);
        (known.m_level, known.m_trans) = (now.level, now.trans);
        (known.earth, known.water) = (now.earth, now.water);
        (known.fire, known.wind) = (now.fire, now.wind);
        (known.physicalAttack, known.physicalDefense) = (now.physicalAttack, now.physicalDefense);
        (known.hpMax, known.agile) = (now.hpMax, now.agile);
    }

    /// <summary>The account has bought another place for a role.</summary>
    [Handles]
    public void OnUnlockCreateRoleNumResponse(NewRole_UnlockCreateRoleNum.response answer, long rid)
    {
        // Servers are matched by node across all areas, so one that is listed in several areas
        // gets the new limit in each.
        foreach (var server in Servers.Where(server => server.m_serverNode == Role.gameServerNode))
            server.m_maxRole = answer.canCreateNum;
    }

    /// <summary>A server that does not say whether it is open counts as closed.</summary>
    private static AreaList.ServreInfo Server(string name, string node, long maxRole, long openTime, long online, bool isMaintain,
        IEnumerable<AreaList.RoleInfo> roles) => new()
        {
            m_serverName = name,
            m_serverNode = node,
            m_maxRole = maxRole,
            m_openTime = openTime,
            m_online = online,
            m_isMaintain = isMaintain,
            m_roleList = [.. roles],
        };

    private static AreaList.RoleInfo Summary(NewRoleListInfo r)
    {
        var role = Summary(r.rid, r.name, r.headId, r.level, r.trans, r.lastLoginTime);
        role.m_imageId = r.imageId;
        role.earth = r.earth;
        role.water = r.water;
        role.fire = r.fire;
        role.wind = r.wind;
        role.physicalAttack = r.physicalAttack;
        role.physicalDefense = r.physicalDefense;
        role.hpMax = r.hpMax;
        role.agile = r.agile;
        return role;
    }

    private static AreaList.RoleInfo Summary(long rid, string name, long headId, long level, long trans, long lastLoginTime) =>
        new() { m_rid = rid, m_name = name, m_headId = headId, m_level = level, m_trans = trans, m_lastLoginTime = lastLoginTime };
}
