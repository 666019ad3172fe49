/*
 * Answers questions about skills from their battle rows: what they cost and whether they heal,
 * restore mana or revive. Nearly all the tests look up a row by skill and level through Row, and a
 * missing row makes them false. Heals joins two of them to leave out skills that revive.
 */
namespace Client;

public enum SkillQualityType { GRAY, WHITE, GREEN, BLUE, PURPLE, ORANGE, RED }

public class ShowSkillInfo
{
    public int skillId, skillLevel;
}

/// <summary>What skills look like, what they cost, and which of them help.</summary>
public partial class SkillLogic
{
    /// <summary>
    /// The healRule by which SkillCanFuHuo knows a skill that revives.
    /// </summary>
    private const int Revives = 2;

    public readonly AssetBundleMgr m_AssetBundleMgr = Common.m_AssetBundleMgr;
    /// <summary>
    /// One icon for each of the seven qualities, in the order of the enum; the lowest three share
    /// theirs.
    /// </summary>
    public readonly Dictionary<SkillQualityType, string> m_SkillQualityIcon =
        Table("skillGreen", "skillGreen", "skillGreen", "skillBlue", "skillPurple", "skillYellow", "skillRed");
    public readonly Dictionary<SkillQualityType, string> m_SkillQualityColor = Table([.. Qualities.Marks().Values]);

    public string GetSkillCostString(SkillBattleDefine skill)
    {
        // An unlisted rule gives an empty text; a listed one without costNum shows a cost of 0.
        TextId? text = skill.costRule switch
        {
            101 => TextId.CostsLife,
            102 => TextId.CostsShareOfLife,
            201 => TextId.CostsMana,
            202 => TextId.CostsShareOfMana,
            301 => TextId.CostsAnger,
            302 => TextId.CostsShareOfAnger,
            _ => null,
        };
        return text is { } id ? Text(id, skill.costNum?.max ?? 0) : "";
    }

    public static bool SkillCanHeal(long skillId, long skillLevel) => Row(skillId, skillLevel)?.healEx?.heal > 0;

    /// <summary>Whether automatic play takes it for a heal.</summary>
    public static bool SkillCanHeal(long skillId) => Common.m_Configs.GetConfig().wgNormalRoleHealList.Contains(skillId);

    public static bool SkillCanHealMp(long skillId, long skillLevel) => Row(skillId, skillLevel) is { } row && RestoresMana(row);

    /// <summary>
    /// A skill that restores both life and mana fails this test but passes SkillCanHealMp.
    /// </summary>
    public static bool OnlyRestoresMana(SkillBattleDefine row) => RestoresMana(row) && row.healEx is not { heal: > 0 };

    public static bool SkillCanFuHuo(long skillId, long skillLevel) => Row(skillId, skillLevel)?.healRule == Revives;

    /// <summary>What wakes the fallen does nothing for those who still stand.</summary>
    public static bool Heals(long skillId, long skillLevel) => SkillCanHeal(skillId, skillLevel) && !SkillCanFuHuo(skillId, skillLevel);

    /// <summary>
    /// Any one of the three is enough. A missing healEx or mpRule compares as null, which is false.
    /// </summary>
    private static bool RestoresMana(SkillBattleDefine row) =>
        row.healEx?.mpHeal > 0 || row.mpRule?.addPro >= 1 || row.mpRule?.addNumber >= 1;

    /// <summary>
    /// Skill 12 at level 3 is row 12003. A level of 1000 or more would run into the rows of the
    /// next skill.
    /// </summary>
    private static SkillBattleDefine? Row(long id, long level) => Common.m_Configs.GetSkillBattleByID(id * 1000 + level);
}
