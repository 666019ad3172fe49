/*
 * Answers single questions about a pet or its kind: quality, next star, skill limits, the price of
 * hatching again, expiry and elements. The answers come from the configuration, from the pet
 * handed in or, where only an index or nothing is given, from the current role's pets. Kind,
 * Settings, Unlocked, Meets and the like are shared with the rest of the class.
 */
using System.Text;

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class PetLogic
{
    /// <summary>
    /// An unknown kind is looked up as quality 0, and a quality without a name gives an empty text.
    /// </summary>
    public string GetPetQuality(long petId) => m_PetQualityName.GetValueOrDefault((ItemQuality)(Kind(petId)?.quality ?? 0), "");
    public string GetPetQualityIcon(long petId) => m_PetQualityIcon.GetValueOrDefault((ItemQuality)(Kind(petId)?.quality ?? 0), "");

    public Sprite? GetPetQualityIconSprite(int quality) =>
        m_PetQualityIcon.TryGetValue((ItemQuality)quality, out var icon) ? m_AssetBundleMgr.GetUISprite(icon) : null;

    /// <summary>
    /// With star upgrades open, quality 1 gives 6 and 2 gives 7, the same numbers that GradeOf
    /// uses; otherwise the pet's own stars count.
    /// </summary>
    public int GetPetStarStar(PetInfo pet) =>
        Settings.isOpenPetUpStar && Kind(pet.petId)?.quality is (1 or 2) and var quality ? 5 + quality : (int)pet.petStar;

    /// <summary>The score that the next star asks for; nothing after the last.</summary>
    public long GetPetUpStarPoint(PetInfo pet, out bool isUp)
    {
        isUp = false;
        // Upgrades are listed by image, not by petId; an image without a row asks for 0 points and
        // leaves isUp false.
        if (Common.m_Configs.GetUpStarByID(pet.imageId) == null)
            return 0;
        var point = GetPetUpStarGrowArg(pet.imageId, pet.petStar)?.point ?? 0;
        isUp = pet.score >= point;
        return point;
    }

    /// <summary>
    /// Takes the star that the pet has now: for 2 it returns the row of star 3.
    /// </summary>
    public stargrowArg? GetPetUpStarGrowArg(long petImg, long star) => OfStar(petImg, star + 1);
    public int GetPetMaxSkillNum(PetInfo pet) => Settings.petSkillMax + Unlocked(pet);

    /// <summary>
    /// Id and level must both match. Without a list or an entry nothing is limited, and reaching
    /// maxNum exactly already counts.
    /// </summary>
    public static bool checkSkillIsLimit(long skillId, int skillLevel, List<SkillLimitInfoEx>? list, int maxNum) =>
        list?.Find(s => s.skillId == skillId && s.skillLevel == skillLevel) is { } used && used.times >= maxNum;

    /// <summary>How many items hatching a pet again costs; row 0 is for pets without their own.</summary>
    public int getPetReheatCostByExcel(long _imageId, int _petStar) =>
        (Common.m_Configs.GetHuiluByID(_imageId) ?? Common.m_Configs.GetHuiluByID(0))?.cost.Find(c => c.itemId >= 1)?.itemNum ?? 0;

    public int calePetReheatRecyleNum(int _reheatTimes, long _imageId, int _petStar, float _snum) =>
        Common.m_Configs.RecycledNumber(_imageId, _reheatTimes, _snum);

    public PetInfo? GetPetInfo(long petIndex) => Mine.GetValueOrDefault(petIndex);
    /// <summary>
    /// A pet that isn't there gives 0, just like one that isn't locked.
    /// </summary>
    public long GetPetLockByPetindex(long petIndex) => GetPetInfo(petIndex)?.petLock ?? 0;
    public PetInfo? GetRidePetInfo() => Of(0).FirstOrDefault(pet => pet.status == (long)PetStatus.RIDE);
    /// <summary>
    /// A petTime of 0 or less never runs out; otherwise the pet is over from that very second.
    /// </summary>
    public bool checkPetIsOverTime(PetInfo pet) => pet.petTime > 0 && TimeUtil.Instance.UnifiedStandardTimeSeconds >= pet.petTime;
    public bool checkPetHasEquip(PetInfo pet) => pet.zfSave is { Count: > 0 };
    public bool CheckPetHasNewZf(PetInfo? pet) => pet?.petNewZfSave is { Count: > 0 };

    /// <summary>The pet's elements, each with its sign; they are kept in tenths.</summary>
    public string getPetSx(PetInfo pet)
    {
        (long Value, int Sign)[] elements = [(pet.earth, 0), (pet.water, 3), (pet.fire, 1), (pet.wind, 2)];
        if (elements.All(e => e.Value == 0))
            return "#[gray]" + Text(TextId.NoElement);

        var text = new StringBuilder();
        // The division drops the rest: fire 35 is shown as 3, with sign 1.
        foreach (var (value, sign) in elements.Where(e => e.Value > 0))
            text.Append($"<sprite n=ee_Icon_22_{sign} w=26 h=24>{value / 10} ");
        return text.ToString();
    }

    public int GetPetCountByImage(long petImage, long petLevel, long petTrans, long petPoint, long banTrans) =>
        Of(0).Count(pet => pet.imageId == petImage && Meets(pet, petLevel, petTrans, petPoint, banTrans));
}
