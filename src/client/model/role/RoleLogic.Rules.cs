/*
 * Works out levels from experience, checks whether a purse holds enough, and lists what a row of
 * attributes changes. A row of the Exp table holds what one level costs, not a running total:
 * CacleExpLevel subtracts row after row, and CacleLevelExp adds them up.
 */
namespace Client;

public enum JobType { HUNTER = 1, MAGIC, WARRIOR }

// Rules about a role's experience, purse and time.
public partial class RoleLogic
{
    /// <summary>
    /// GetAttributes keeps this order, and so do the lines of getAttrText.
    /// </summary>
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

    private static List<ExpDefine> Levels => Common.m_Configs.Exp;

    /// <summary>How many levels that much experience fills.</summary>
    public static int CacleExpLevel(long exp)
    {
        // Experience of 0 or 1 is level 0, whatever the first row says.
        if (exp < 2)
            return 0;

        var level = 0;
        // With rows of 10, 20 and 30, an exp of 35 leaves 25, then 5, which is less than 30: level
        // 2. The count check ends the loop at the highest level, however much is left over.
        while (level < Levels.Count && exp >= Levels[level].exp)
            exp -= Levels[level++].exp;
        return level;
    }

    /// <summary>The experience that a level begins with.</summary>
    public static long CacleLevelExp(int level) => Levels.Take(level).Sum(l => (long)l.exp);

    public bool CheckCurrencyEnough(RewardType rewardType, long value, long rid)
    {
        var role = MultiDataMgr<Role>.GetEx(rid).roleAttr;
        // Any other type gives null, and null >= value is false, so it is never enough, even for a
        // value of 0. The cast relies on both enums giving these four currencies the same numbers.
        return rewardType switch
        {
            RewardType.DENAR or RewardType.GOLD or RewardType.STONE or RewardType.LOCK_DENAR => role.Owned((ECurrecyType)rewardType),
            RewardType.GUILD_DEDICATION => role.guildDedicationPoint,
            _ => null,
        } >= value;
    }

    /// <summary>The names of the attributes that a row changes, and by how much.</summary>
    public static IEnumerable<(TextId Name, int Value)> GetAttributes(SkillAttrDefine? row) =>
        row == null ? [] : _attributes.Select(a => (a.Name, a.Value(row))).Where(a => a.Item2 != 0);
}
