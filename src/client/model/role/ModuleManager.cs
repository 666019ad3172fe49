/*
 * Decides which features and caves a role may use, from configuration tables and the role's level
 * and trans. Init must run first: it turns the rows of the functions table into conditions, and a
 * feature without a condition counts as open. IsModuleEnable asks about the current role, while
 * OpenedBy compares two states of a role to find what has just opened. The cave methods are static
 * and read the configuration directly, so they don't depend on Init.
 */
using System.Globalization;

namespace Client;

/// <summary>
/// The numbers are row ids in the functions table and count up from Task, so Team is 1002 and
/// Setting 1013. Inserting or reordering members would tie features to other rows.
/// </summary>
public enum ModuleType { Task = 1001, Team, Trading, Famly, Ride, Bag, Activity, Ranking, VIP, Recording, Transfer, Store, Setting }

public sealed class EnableConditions
{
    public int lv;
    /// <summary>
    /// The default value stands for no date; only when both are set do they form a time window.
    /// </summary>
    public DateTime startTime, endTime;
    public bool disable;
}

/// <summary>Says which features are open to the role.</summary>
public class ModuleManager : SingletonTemplate<ModuleManager>
{
    /// <summary>What their buttons say.</summary>
    private static readonly Dictionary<ModuleType, TextId> _names = new()
    {
        [ModuleType.Team] = TextId.FeatureTeam,
        [ModuleType.Trading] = TextId.FeatureMarket,
        [ModuleType.Famly] = TextId.FeatureFamily,
        [ModuleType.Ride] = TextId.FeaturePets,
        [ModuleType.Bag] = TextId.FeatureBag,
        [ModuleType.Activity] = TextId.FeatureActivities,
        [ModuleType.Ranking] = TextId.FeatureRankings,
        [ModuleType.Transfer] = TextId.FeatureJourneys,
        [ModuleType.Store] = TextId.FeatureMall,
    };

    private readonly Dictionary<ModuleType, EnableConditions> conditions = [];

    public override void Init()
    {
        foreach (var type in Enum.GetValues<ModuleType>())
        {
            // Types without a row get no entry, which IsOpenTo reads as open.
            if (Common.m_Configs.GetFunctionsByID((int)type) is { } row)
                conditions.Add(type, Create(row));
        }
    }

    public static EnableConditions Create(FunctionsDefine row) =>
        new() { lv = row.level, disable = row.disable, startTime = Date(row.startTime), endTime = Date(row.endTime) };

    public bool IsModuleEnable(ModuleType type) => IsOpenTo(type, Singleton<Role>.Instance.roleAttr);

    /// <summary>The names of the features that a new level has opened.</summary>
    public IEnumerable<TextId> OpenedBy(RoleAttr before, RoleAttr now) =>
        now.level <= before.level ? []
            : _names.Where(feature => !IsOpenTo(feature.Key, before) && IsOpenTo(feature.Key, now)).Select(feature => feature.Value);

    /// <summary>Those that a new level lets in, and who stands before them. Whoever lives again may go anywhere.</summary>
    public static IEnumerable<(MowangFubenDefine Cave, NpcDefine Gate)> CavesOpenedBy(RoleAttr before, RoleAttr now) =>
        now.trans == before.trans ? CavesFor(now).Except(CavesFor(before)) : [];

    /// <summary>Those that the role may enter and is up to, but whose masters it has never beaten.</summary>
    public static IEnumerable<(MowangFubenDefine Cave, NpcDefine Gate)> NewCaves(RoleAttr role) =>
        CavesFor(role).Where(open => !role.IsNoMatchFor(open.Cave.condiction.level) && !Common.m_Configs.RemoteSweeping.Exists(known =>
            known.sweepScriptID == open.Cave.actionNpc.npcScId && role.dareBarrierPass.OrEmpty().Contains(known.sweepID)));

    /// <summary>
    /// Pairs compare trans first and level only when trans is equal: a cave asking for (1, 50)
    /// admits (2, 10) but not (1, 49). Caves whose gate NPC isn't configured are left out.
    /// </summary>
    private static IEnumerable<(MowangFubenDefine Cave, NpcDefine Gate)> CavesFor(RoleAttr role) =>
        from cave in Common.m_Configs.MowangFuben
        where (role.trans, role.level).CompareTo((cave.condiction.trans, cave.condiction.level)) >= 0
        let gate = Common.m_Configs.GetNpcByID(cave.actionNpc.npcId)
        where gate != null
        select (cave, gate);

    /// <summary>
    /// The order of the checks matters: disable overrules everything, and a full time window
    /// replaces the level rule, so level doesn't count there. Otherwise, with lv 30, a role of
    /// trans 0 and level 29 is kept out, while trans 1 and level 5 gets in.
    /// </summary>
    private bool IsOpenTo(ModuleType type, RoleAttr role)
    {
        if (!conditions.TryGetValue(type, out var rule))
            return true;
        if (rule.disable)
            return false;
        if (rule.startTime != default && rule.endTime != default)
            return rule.startTime < TimeUtil.Instance.ServerDateTime && TimeUtil.Instance.ServerDateTime < rule.endTime;
        return role.trans >= 1 || role.level >= rule.lv;
    }

    private static DateTime Date(string text)
    {
        if (!DateTime.TryParse(text, CultureInfo.InvariantCulture, out var date) && text.Length > 0)
            Log.Error("Functions: no date: " + text);
        // A failed parse leaves the default date, so an empty or unreadable text means no limit in
        // IsOpenTo; only the unreadable one is logged.
        return date;
    }
}
