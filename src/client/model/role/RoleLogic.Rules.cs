using System.Text;

namespace Client;

public enum JobType { HUNTER = 1, MAGIC, WARRIOR }

// Rules about a role's experience, purse and time.
public partial class RoleLogic
{
    private static readonly (Func<SkillAttrDefine, int> Value, long Name)[] _attributes =
    [
        (a => a.hpMaxFix, 10000090), (a => a.mpMaxFix, 10000091), (a => a.physicalAttackFix, 10000092), (a => a.physicalDefenseFix, 10000093),
        (a => a.agileFix, 10000094), (a => a.physicalDodgeFix, 10000095), (a => a.physicalHitFix, 10000096), (a => a.physicalCritFix, 10000097),
        (a => a.blockFix, 10000098), (a => a.poisonResistFix, 10000099), (a => a.chaosResistFix, 10000100), (a => a.paralysisResistFix, 10000101),
        (a => a.sleepResistFix, 10000102), (a => a.stoneResistFix, 10000103), (a => a.drunkResistFix, 10000104), (a => a.dizzinessResistFix, 10000105),
        (a => a.barrierResistFix, 10000106), (a => a.luckFix, 10000107), (a => a.charmFix, 10000108), (a => a.attackCountFix, 10000109),
    ];

    private static List<ExpDefine> Levels => Common.m_Configs?.Exp ?? [];

    /// <summary>How many levels that much experience fills.</summary>
    public static int CacleExpLevel(long exp)
    {
        if (exp < 2)
            return 0;

        var level = 0;
        while (level < Levels.Count && exp >= Levels[level].exp)
            exp -= Levels[level++].exp;
        return level;
    }

    /// <summary>The experience that a level begins with.</summary>
    public static long CacleLevelExp(int level) => Levels.Take(level).Sum(l => (long)l.exp);

    public bool CheckCurrencyEnough(RewardType rewardType, long value, long rid)
    {
        var role = MultiDataMgr<Role>.GetEx(rid).roleAttr;
        long? owned = rewardType switch
        {
            RewardType.DENAR => role.denar,
            RewardType.GOLD => role.gold,
            RewardType.STONE => role.stone,
            RewardType.LOCK_DENAR => role.lockDenar,
            RewardType.GUILD_DEDICATION => role.guildDedicationPoint,
            _ => null,
        };
        return owned >= value;
    }

    public string GetJobIcon(JobType job) => job switch { JobType.HUNTER => "hunter", JobType.MAGIC => "mage", JobType.WARRIOR => "warrior", _ => "mask" };

    /// <summary>What a row of attributes adds, one line each.</summary>
    public static string getAttrText(int id)
    {
        if (id < 1)
            return "";
        if (Common.m_Configs?.GetSkillAttrByID(id, null) is not { } row)
        {
            Log.Error("getAttrText error:" + id);
            return "";
        }

        var text = new StringBuilder();
        foreach (var (name, value) in GetAttributes(row))
            text.Append("<so c=black>").Append(Text(name)).Append(value >= 1 ? "+" : "").Append(value).Append("#r#r");
        return text.ToString();
    }

    /// <summary>The names of the attributes that a row changes, and by how much.</summary>
    public static IEnumerable<(long Name, int Value)> GetAttributes(SkillAttrDefine? row) => row == null ? [] : _attributes.Select(a => (a.Name, a.Value(row))).Where(a => a.Item2 != 0);

    /// <summary>For how many minutes the role may fight by itself.</summary>
    public long getRoleAfkTime(long rid)
    {
        var (role, settings) = (MultiDataMgr<Role>.GetEx(rid).roleAttr, Common.m_Configs?.GetConfig());
        long time = 3;
        if (IsRunning(role.monthCardTime, Role.serverTime))
            time = (settings?.monthCardAfkTime ?? 0) * 60L;
        if (IsRunning(role.jiCardTime, Role.serverTime))
            time = (settings?.jiCardAfkTime ?? 0) * 60L;
        Log.Info("akfTime1:" + time);
        if (time > 3)
            return time;

        var reached = settings?.afkInfo.Where(i => i.trans < role.trans || i.trans == role.trans && i.level <= role.level).Select(i => i.value).ToList() ?? [];
        if (reached.Count > 0)
            time = reached.Max() / 60;
        if (time > 0)
            time += role.newRolebuffs.OrEmpty().Values.Where(b => b.buffOverTime > Role.serverTime && IsAfkBuff(b.buffId)).Sum(b => (b.buffOverTime - Role.serverTime) / 60);
        Log.Info("akfTime:" + time);
        return time;
    }

    public static int getAllRoleVipLevel() => Role.hadLoginRid.Where(r => r.Value).Sum(r => (int)(MultiDataMgr<Role>.GetEx(r.Key).roleAttr.vip?.level ?? 0));

    public bool isHaveMonthOrJiCard()
    {
        var (role, now) = (Singleton<Role>.Instance.roleAttr, TimeUtil.Instance.UnifiedStandardTimeSeconds);
        return IsRunning(role.monthCardTime, now) || IsRunning(role.jiCardTime, now);
    }

    /// <summary>The roles on the chosen server; the first two areas only repeat those of the others.</summary>
    public List<AreaList.RoleInfo>? getAllRidInfo() =>
        Singleton<AreaList>.Instance.m_areaList.Skip(2).SelectMany(a => a.m_serverList).FirstOrDefault(s => s.m_serverNode == Role.gameServerNode)?.m_roleList;

    private static bool IsRunning(long until, long now) => until >= 1 && until > now;
    private static bool IsAfkBuff(long buff) => Common.m_Configs?.GetRoleBuffByID(buff, null)?.buffInfo?.isAfkTime ?? false;
}
