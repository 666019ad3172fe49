namespace Client;

// Stars, qualities, skills and what a hatched pet gives back.
public partial class PetLogic
{
    private static readonly (string Color, string Letter)[] _grades =
        [("#ffffff", "D"), ("#00d8ff", "C"), ("#a5007c", "B"), ("#36ff00", "A"), ("#ff5a00", "S"), ("#fff8af", "SS"), ("#fff8af", "SSR")];

    public readonly AssetBundleMgr m_AssetBundleMgr = Common.m_AssetBundleMgr;
    public readonly Dictionary<ItemQuality, string> m_PetQualityName = Qualities.Marks(), m_PetQualityIcon = Qualities.Frames();

    private static ConfigDefine Settings => Common.m_Configs.GetConfig();

    /// <summary>The best kinds of pets have a grade of their own, whatever their stars.</summary>
    public string GetPetStarText(long petStar, long petId)
    {
        var grade = Kind(petId)?.quality switch { 2 => 7, 1 => 6, _ => petStar };
        return grade is >= 1 and <= 7 ? $"<color={_grades[grade - 1].Color}>{_grades[grade - 1].Letter}</color>" : "";
    }

    public int GetPetLockSkill(PetInfo pet) => Settings.extraCanLearnSkillNum.Count - Unlocked(pet);
    public int GetPetLeftStudySkillNum(PetInfo pet) =>
        Settings.petSkillMax + Settings.extraCanLearnSkillNum.Count - pet.skills.OrEmpty().Count(s => s.skillType == 1);

    private static int Unlocked(PetInfo pet) => (int)Math.Max(0, pet.extraSkillNum);
}
