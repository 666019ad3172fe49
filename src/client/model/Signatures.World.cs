/*
 * Holds what the map reads of roles, tasks, teams, pets, friends and guild members. TeamPos,
 * IsWhether and GetMapName work out their results from role data or configuration, while the task
 * and pet checks answer with fixed defaults.
 */
namespace Client;

// What the map asks of the model, until it is built.
public partial class Role
{
    public bool isNavigate, isStaticNpc;
    public Dictionary<long, TaskInfo> taskInfos = [];
    /// <summary>
    /// Turns a position counted from 1 into an index from 0. A teamPos of 1 gives 0, and a teamPos
    /// of 0 gives -1, which must not be used as an index.
    /// </summary>
    public int TeamPos => (int)roleAttr.teamPos - 1;
    /// <summary>
    /// True only on exactly that spot of that map. A role without a nowPos is nowhere, so the
    /// answer is false.
    /// </summary>
    public bool IsWhether(long map, long x, long y) => roleAttr.map == map && roleAttr.nowPos is { } now && now.x == x && now.y == y;
}

/// <summary>
/// Members without a number count on from WAIT: NONE is 0, ACCEPT 1, FINISH 2, up to
/// ACCEPT_CONDITON at 5. Inserting one in between shifts those after it.
/// </summary>
public enum TaskStatus { WAIT = -1, NONE, ACCEPT, FINISH, GIVEUP, UPDATE, ACCEPT_CONDITON, NOFINISH = 100 }

public partial class TaskLogic
{
    public long GetTaskGroup(long taskId) => default;
    public bool CheckTaskFinish(long group) => default;
    public bool CheckOnTask(long group) => default;
    public bool CheckTaskAcceptCondition(long taskId) => default;
    /// <summary>
    /// CheckTaskFinishGuildBuild asks this last, so the false given here makes its whole answer
    /// false.
    /// </summary>
    public bool CheckTaskFinishCondition(long taskId) => default;
}

public partial class TeamLogic { public void CleanTeamInfo() { } }
public partial class PetLogic { public bool CheckPetCount(long petId, long petCount, long petLevel, long petTrans, long petPoint, long banTrans, long rid) => default; }
public partial class Friend { public Dictionary<long, RoleAttr> m_FirendList = []; }
public partial class GuildMemberInfo { public Dictionary<long, SprotoType.GuildMemberInfo> m_GuildMemberInfos = []; }

public partial class DataManager
{
    public readonly Dictionary<long, bool> m_levelMapList = [];
    /// <summary>
    /// Gives an empty string, not null, when the configuration isn't loaded or has no row for the
    /// map.
    /// </summary>
    public string GetMapName(int mapId) => Common.m_Configs?.GetMapNameByID(mapId, null) is { } row ? Text(row.mapName) : "";
}
