namespace Client;

/// <summary>Life, attack, defence and agility.</summary>
public readonly record struct PetFour(long Life, long Attack, long Defence, long Agile)
{
    public static PetFour operator +(PetFour a, PetFour b) =>
        new(a.Life + b.Life, a.Attack + b.Attack, a.Defence + b.Defence, a.Agile + b.Agile);
    public static PetFour operator -(PetFour a, PetFour b) =>
        new(a.Life - b.Life, a.Attack - b.Attack, a.Defence - b.Defence, a.Agile - b.Agile);
    public long[] All => [Life, Attack, Defence, Agile];
}

/// <summary>What the windows about a pet show of its four values: what it was born
/// with, what it has now and why, and what it will reach.</summary>
public sealed class PetValues(PetInfo pet)
{
    private static readonly string[] s_inks = ["#ff0000", "#00D2FF", "#fcff01", "#13fc13"];

    private static PetLogic Pets => Singleton<PetLogic>.Instance;

    private readonly PetInitInfo _born = pet.initInfo
        ?? new()
        {
            level = pet.level,
            hp = pet.hpMax,
            physicalAttack = pet.physicalAttack,
            physicalDefense = pet.physicalDefense,
            agile = pet.agile,
        };

    public long BornLevel => _born.level;
    public PetFour Born => new(_born.hp, _born.physicalAttack, _born.physicalDefense, _born.agile);
    public PetFour Current => new(pet.hpMax, pet.physicalAttack, pet.physicalDefense, pet.agile);

    /// <summary>What each level brings.</summary>
    public float[] Growth =>
        [Pets.CaclePetHpGrow(pet), Pets.CaclePetPhysicalAttackGrow(pet), Pets.CaclePetPhysicalDefenseGrow(pet),
            Pets.CaclePetAgileGrow(pet)];

    /// <summary>The highest level that the pet's rebirths allow.</summary>
    public int TopLevel => Common.m_Configs!.GetConfig().HighestPetLevel(pet.trans);

    /// <summary>The values at the highest level if the pet goes on like this.</summary>
    public PetFour Forecast
    {
        get
        {
            var (growth, levels) = (Growth, TopLevel - BornLevel);
            return Born
                + new PetFour((int)(growth[0] * levels), (int)(growth[1] * levels), (int)(growth[2] * levels), (int)(growth[3] * levels));
        }
    }

    /// <summary>The score that the forecast is worth.</summary>
    public int ForecastPower => Forecast is var f ? (int)MathF.Floor(0.25f * f.Life + f.Attack + f.Defence + f.Agile) : 0;

    /// <summary>What the blessings add.</summary>
    public PetFour Blessed => Sum(pet.petNewZfSave.OrEmpty().Values);

    /// <summary>Those of old games lie in a list of their own.</summary>
    public static List<ItemInfo>? WornBy(PetInfo pet) => pet.zfSave ?? pet.petNewZfSave?.Values.ToList();

    public static PetFour Sum(IEnumerable<ItemInfo> blessings) => blessings
        .Aggregate(default(PetFour),
            (sum, item) => sum + new PetFour(item.hpMaxFix, item.physicalAttackFix, item.physicalDefenseFix, item.agileFix));

    /// <summary>What the owned looks add, and the full set of them.</summary>
    public PetFour Dressed
    {
        get
        {
            var (rows, owned) = (Common.m_Configs!, PetSkins.OwnedBy(pet));
            var sum = owned.Aggregate(default(PetFour), (sum, skin) => sum + Of(rows.GetPetSkinConfigByID((int)skin, null)?.skinAttrID));
            return owned.Count > 0 && rows.GetPetSkinNumberByID((int)pet.petId, null) is { } set && owned.Count >= set.maxLimit
                ? sum + Of(set.fullSkinAttrID) : sum;

            PetFour Of(int? row) => row is { } id && rows.GetMonsterAttrByID(id, null) is { } adds
                ? new(Math.Max(0, adds.hpMax), Math.Max(0, adds.physicalAttack), Math.Max(0, adds.physicalDefense), Math.Max(0, adds.agile))
                : default;
        }
    }

    /// <summary>An added part in the colour of its value.</summary>
    public static string Added(int value, long amount) => $"(<color={s_inks[value]}>{amount}</color>)";

    public static string WithAdded(int value, long all, long added) => $"{all - added} + {Added(value, added)}";
}
