using System.Text;

namespace Client;

public enum JobType { HUNTER = 1, MAGIC, WARRIOR }

// Rules about a role's experience, purse and time.
public partial class RoleLogic
{
    private static readonly (Func<SkillAttrDefine, int> Value, TextId Name)[] _attributes =
    [
        (a => a.hpMaxFix, TextId.Life), (a => a.mpMaxFix, TextId.Mana), (a => a.physicalAttackFix, TextId.Attack),
        (a => a.physicalDefenseFix, TextId.Defence),
        (a => a.agileFix, TextId.Agility), (a => a.physicalDodgeFix, TextId.Dodge), (a => a.physicalHitFix, TextId.Hit),
        (a => a.physicalCritFix, TextId.Critical),
        (a => a.blockFix, TextId.Block), (a => a.poisonResistFix, TextId.PoisonResistance),
        (a => a.chaosResistFix, TextId.ConfusionResistance), (a => a.paralysisResistFix, TextId.ParalysisResistance),
        (a => a.sleepResistFix, TextId.SleepResistance), (a => a.stoneResistFix, TextId.StoneResistance),
        (a => a.drunkResistFix, TextId.DrunkResistance), (a => a.dizzinessResistFix, TextId.DizzyResistance),
        (a => a.barrierResistFix, TextId.MagicResistance), (a => a.luckFix, TextId.Luck), (a => a.charmFix, TextId.Charm),
        (a => a.attackCountFix, TextId.AttackCount),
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
        return rewardType switch
        {
            RewardType.DENAR or RewardType.GOLD or RewardType.STONE or RewardType.LOCK_DENAR => role.Owned((ECurrecyType)rewardType),
            RewardType.GUILD_DEDICATION => role.guildDedicationPoint,
            _ => null,
        } >= value;
    }

    public string GetJobIcon(JobType job) =>
        job switch { JobType.HUNTER => "hunter", JobType.MAGIC => "mage", JobType.WARRIOR => "warrior", _ => "mask" };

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
    public static IEnumerable<(TextId Name, int Value)> GetAttributes(SkillAttrDefine? row) =>
        row == null ? [] : _attributes.Select(a => (a.Name, a.Value(row))).Where(a => a.Item2 != 0);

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

        var reached = settings?.afkInfo.Where(i => i.trans < role.trans || i.trans == role.trans && i.level <= role.level)
            .Select(i => i.value).ToList() ?? [];
        if (reached.Count > 0)
            time = reached.Max() / 60;
        if (time > 0)
            time += role.newRolebuffs.OrEmpty().Values.Where(b => b.buffOverTime > Role.serverTime && IsAfkBuff(b.buffId))
                .Sum(b => (b.buffOverTime - Role.serverTime) / 60);
        Log.Info("akfTime:" + time);
        return time;
    }

    public static int getAllRoleVipLevel() =>
        Role.hadLoginRid.Where(r => r.Value).Sum(r => (int)(MultiDataMgr<Role>.GetEx(r.Key).roleAttr.vip?.level ?? 0));

    public bool isHaveMonthOrJiCard()
    {
        var (role, now) = (Singleton<Role>.Instance.roleAttr, TimeUtil.Instance.UnifiedStandardTimeSeconds);
        return IsRunning(role.monthCardTime, now) || IsRunning(role.jiCardTime, now);
    }

    /// <summary>The roles on the chosen server; the first two areas only repeat those of the others.</summary>
    public List<AreaList.RoleInfo>? getAllRidInfo() =>
        Singleton<AreaList>.Instance.m_areaList.Skip(2).SelectMany(a => a.m_serverList)
            .FirstOrDefault(s => s.m_serverNode == Role.gameServerNode)?.m_roleList;

    private static bool IsRunning(long until, long now) => until >= 1 && until > now;
    private static bool IsAfkBuff(long buff) => Common.m_Configs?.GetRoleBuffByID(buff, null)?.buffInfo?.isAfkTime ?? false;
}
