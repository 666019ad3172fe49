/*
 * Turns a pet's stars and the quality of its kind into a grade to show, and counts its skill
 * places. GetPetStarText and GetWorth both get their grade from GradeOf.
 */
namespace Client;

// Stars, qualities, skills and what a hatched pet gives back.
public partial class PetLogic
{
    /// <summary>
    /// Grade 1 stands at index 0. GradeOf lets through 1 to 7, so its range and this table must
    /// change together.
    /// </summary>
    private static readonly (string Color, string Letter)[] _grades =
        [("#ffffff", "D"), ("#00d8ff", "C"), ("#a5007c", "B"), ("#36ff00", "A"), ("#ff5a00", "S"), ("#fff8af", "SS"), ("#fff8af", "SSR")];

    public readonly AssetBundleMgr m_AssetBundleMgr = Common.m_AssetBundleMgr;
    public readonly Dictionary<ItemQuality, string> m_PetQualityName = Qualities.Marks(), m_PetQualityIcon = Qualities.Frames();

    private static ConfigDefine Settings => Common.m_Configs.GetConfig();

    public string GetPetStarText(long petStar, long petId) =>
        GradeOf(petStar, petId) is { } grade ? $"<color={grade.Color}>{grade.Letter}</color>" : "";

    /// <summary>By what one decides who gets something, or goes.</summary>
    public string GetWorth(PetInfo pet)
    {
        var growth = Text(TextId.GrowthInAll, $"{CaclePetGrow(pet):F2}");
        return Settings.isOpenPetUpStar && GradeOf(pet.petStar, pet.petId) is { } grade
            ? $"{Text(TextId.PetGradeIs, grade.Letter)}　{growth}" : growth;
    }

    /// <summary>The best kinds of pets have a grade of their own, whatever their stars.</summary>
    private static (string Color, string Letter)? GradeOf(long stars, long petId)
    {
        // Quality 2 gives SSR and 1 gives SS; otherwise 3 stars give B, and 0 stars no grade.
        var grade = Kind(petId)?.quality switch { 2 => 7, 1 => 6, _ => stars };
        return grade is >= 1 and <= 7 ? _grades[grade - 1] : null;
    }

    public int GetPetLockSkill(PetInfo pet) => Settings.extraCanLearnSkillNum.Count - Unlocked(pet);
    /// <summary>
    /// Extra places count here even while locked: 6 ordinary, 4 extra and 5 skills of type 1 leave
    /// 5.
    /// </summary>
    public int GetPetLeftStudySkillNum(PetInfo pet) =>
        Settings.petSkillMax + Settings.extraCanLearnSkillNum.Count - pet.skills.OrEmpty().Count(s => s.skillType == 1);

    private static int Unlocked(PetInfo pet) => (int)Math.Max(0, pet.extraSkillNum);
}
