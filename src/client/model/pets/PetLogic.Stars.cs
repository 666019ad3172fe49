namespace Client;

// Stars, qualities, skills and what a hatched pet gives back.
public partial class PetLogic
{
    private static readonly (string Color, string Letter)[] _grades =
        [("#ffffff", "D"), ("#00d8ff", "C"), ("#a5007c", "B"), ("#36ff00", "A"), ("#ff5a00", "S"), ("#fff8af", "SS"), ("#fff8af", "SSR")];

    public readonly AssetBundleMgr m_AssetBundleMgr = Common.m_AssetBundleMgr;
    public readonly Dictionary<ItemQuality, string> m_PetQualityName = Qualities.Marks(), m_PetQualityIcon = Qualities.Frames();

    private static ConfigDefine Settings => Common.m_Configs!.GetConfig();

    public string GetPetQuality(long petId) => m_PetQualityName.GetValueOrDefault((ItemQuality)(Kind(petId)?.quality ?? 0), "");
    public string GetPetQualityIcon(long petId) => m_PetQualityIcon.GetValueOrDefault((ItemQuality)(Kind(petId)?.quality ?? 0), "");
    public Sprite? GetPetQualityIconSprite(int quality) =>
        m_PetQualityIcon.TryGetValue((ItemQuality)quality, out var icon) ? m_AssetBundleMgr.GetUISprite(icon) : null;

    /// <summary>The best kinds of pets have a grade of their own, whatever their stars.</summary>
    public string GetPetStarText(long petStar, long petId)
    {
        var grade = Kind(petId)?.quality switch { 2 => 7, 1 => 6, _ => petStar };
        return grade is >= 1 and <= 7 ? $"<color={_grades[grade - 1].Color}>{_grades[grade - 1].Letter}</color>" : "";
    }

    public int GetPetStarStar(PetInfo pet) =>
        Settings.isOpenPetUpStar && Kind(pet.petId)?.quality is (1 or 2) and var quality ? 5 + quality : (int)pet.petStar;

    /// <summary>The score that the next star asks for; nothing after the last.</summary>
    public long GetPetUpStarPoint(PetInfo pet, out bool isUp)
    {
        isUp = false;
        if (Common.m_Configs?.GetUpStarByID(pet.imageId) == null)
            return 0;
        var point = GetPetUpStarGrowArg(pet.imageId, pet.petStar)?.point ?? 0;
        isUp = pet.score >= point;
        return point;
    }

    public stargrowArg? GetPetUpStarGrowArg(long petImg, long star) => OfStar(petImg, star + 1);

    public int GetPetMaxSkillNum(PetInfo pet) => Settings.petSkillMax + Unlocked(pet);
    public int GetPetLockSkill(PetInfo pet) => Settings.extraCanLearnSkillNum.Count - Unlocked(pet);
    public int GetPetLeftStudySkillNum(PetInfo pet) =>
        Settings.petSkillMax + Settings.extraCanLearnSkillNum.Count - pet.skills.OrEmpty().Count(s => s.skillType == 1);

    public static bool checkSkillIsLimit(long skillId, int skillLevel, List<SkillLimitInfoEx>? list, int maxNum) =>
        list?.Find(s => s.skillId == skillId && s.skillLevel == skillLevel) is { } used && used.times >= maxNum;

    /// <summary>How many items hatching a pet again costs; row 0 is for pets without their own.</summary>
    public int getPetReheatCostByExcel(long _imageId, int _petStar) =>
        (Common.m_Configs?.GetHuiluByID(_imageId) ?? Common.m_Configs?.GetHuiluByID(0))?.cost.Find(c => c.itemId >= 1)?.itemNum ?? 0;

    public int calePetReheatRecyleNum(int _reheatTimes, long _imageId, int _petStar, float _snum) =>
        Common.m_Configs!.RecycledNumber(_imageId, _reheatTimes, _snum);

    private static int Unlocked(PetInfo pet) => (int)Math.Max(0, pet.extraSkillNum);
}
