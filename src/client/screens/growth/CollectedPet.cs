namespace Client;

/// <summary>What a collection or an album remembers of a pet.</summary>
public sealed record CollectedPet(long PetId, PetFour Values, long Earth, long Water, long Fire, long Wind, long Score,
    long Level, long Trans, long Reheated, long Look)
{
    /// <summary>In the look that it wore.</summary>
    public int Image =>
        (int)new PetInfo { imageId = Common.m_Configs.GetMonsterByID(PetId)?.imageId ?? 0, usePetSkin = Look }.ShownImage;

    public static CollectedPet? Of(smallPetInfo? p) => p == null ? null
        : new(p.petId, new(p.hpMax, p.physicalAttack, p.physicalDefense, p.agile), p.earth, p.water, p.fire, p.wind, p.score,
            p.level, p.trans, p.reheatTimes, p.usePetSkin);

    public static CollectedPet? Of(photoPetInfo? p) => p == null ? null
        : new(p.petId, new(p.hpMax, p.physicalAttack, p.physicalDefense, p.agile), p.earth, p.water, p.fire, p.wind, p.score,
            p.level, p.trans, p.reheatTimes, p.usePetSkin);
}

/// <summary>The widgets that show such a pet.</summary>
public abstract class CollectedPetCtrl : UISubCtrlBase
{
    public RawImage raw;
    public UISetProperty setProperty;
    public Label txtName, txtLevel, txtPoint, txtHp, txtAtc, txtDef, txtAig;

    /// <summary>Half the height that is seen.</summary>
    protected const float FigureScale = 0.7f;

    /// <summary>A kind, and what is remembered of the one that was given; without one the numbers are those in the second text.</summary>
    public void Show(Scope scope, string key, long petId, CollectedPet? pet, string none)
    {
        var kind = Common.m_Configs.GetMonsterByID(petId);
        new PetFigure(scope, key, raw, FigureScale).Show(pet?.Image ?? kind?.imageId ?? 0);
        txtName.Text = kind == null ? "" : DataManager.Instance.GetPetNameById(petId);
        if (pet == null)
            setProperty.SetMonsterProperty(kind);
        else
            setProperty.SetMonsterProperty(pet.Earth, pet.Water, pet.Fire, pet.Wind);
        setProperty.SetActiveEx(true);
        txtLevel.Text = pet == null ? "" : StringUtil.GetLevel(pet.Trans, pet.Level);
        var values = pet?.Values.All.Select(value => $"{value}").ToArray() ?? [none, none, none, none];
        txtHp.Text = values[0];
        txtAtc.Text = values[1];
        txtDef.Text = values[2];
        txtAig.Text = values[3];
    }
}

/// <summary>The series of the collection, in their order.</summary>
internal static class Collections
{
    /// <summary>The highest reward that so many points are enough for; 0 for none.</summary>
    public static int RewardAt(PetDataDefine series, long points) =>
        series.allCollectInfo.Where(entry => entry.point <= points).MaxBy(entry => entry.point)?.scId ?? 0;

    public static List<PetDataDefine> Series =>
        [.. Common.m_Configs.PetData
            .Where(row => row.order >= 1 && row.order <= Common.m_Configs.PetData.Count && row.collectInfo.Count > 0)
            .GroupBy(row => row.order).OrderBy(same => same.Key).Select(same => same.First())];

    /// <summary>Whether a series takes a pet for one of its kinds.</summary>
    public static bool Takes(PetDataDefine series, long kind, PetInfo pet) =>
        pet.petId == kind && pet.BareScore >= (series.collectInfo.Find(entry => entry.petId == kind)?.point ?? 0);

    /// <summary>Why a pet can't be given now, or 0.</summary>
    public static TextId WhyKept(PetInfo pet, bool isStored) =>
        pet.petLock == 1 ? TextId.PetIsLocked : !isStored && pet.status != (long)PetStatus.REST ? TextId.OnlyRestingPets : 0;

    public static string NameOf(PetDataDefine series) => Text(series.GroupName);

    public static void ShowStars(List<Image> stars, PetDataDefine series, long points)
    {
        for (var i = 0; i < stars.Count; i++)
            stars[i].SetActiveEx(series.starInfo is { Count: 3 } steps && points >= steps[i]);
    }
}
