namespace Client;

// How fast pets grow. The server holds the true values; these are what the windows foretell.
public partial class PetLogic
{
    private const int Spread = PetGrowth.Spread;

    /// <summary>Pets with smaller arguments grow by a larger coefficient.</summary>
    public readonly int[][] m_PetLevelUpTable = [[450, 500], [470, 520], [490, 540], [510, 560], [530, 580], [550, 600]];

    private readonly record struct Arguments(long Scale, long Vit, long Attack, long Defence, long Agile)
    {
        public static Arguments? Of(growArg? a) => a == null ? null : new(a.initArg, a.vitArg, a.atkArg, a.defArg, a.dexArg);
        public static Arguments Of(PetFour a) => new(0, a.Life, a.Attack, a.Defence, a.Agile);
        public static Arguments? Of(stargrowArg? a) => a == null ? null : new(a.initArg, a.vitArg, a.atkArg, a.defArg, a.dexArg);
        public long Sum => Vit + Attack + Defence + Agile;
        public Arguments Shift(long by) => new(Scale, Vit + by, Attack + by, Defence + by, Agile + by);
    }

    private readonly record struct Growth(float Vit, float Attack, float Defence, float Agile);

    public float CaclePetPhysicalAttackGrow(PetInfo pet) => PerLevel(pet, values => values.Attack, own => own.Attack);
    public float CaclePetPhysicalDefenseGrow(PetInfo pet) => PerLevel(pet, values => values.Defence, own => own.Defence);
    public float CaclePetAgileGrow(PetInfo pet) => PerLevel(pet, values => values.Agile, own => own.Agile);
    public float CaclePetHpGrow(PetInfo pet) => PerLevel(pet, values => values.Life, own => own.Vit);
    public float CaclePetGrow(PetInfo pet) =>
        Math.Max(0, CaclePetPhysicalAttackGrow(pet) + CaclePetPhysicalDefenseGrow(pet) + CaclePetAgileGrow(pet));

    /// <summary>The best growth of this kind of pet, or of this pet, with its stars.</summary>
    public void CaclePetMaxGrow(int petId, out float vitMaxGrow, out float physicalAttackMaxGrow, out float physicalDefenseMaxGrow,
        out float agileMaxGrow, PetInfo? petInfo, int star) =>
        (vitMaxGrow, physicalAttackMaxGrow, physicalDefenseMaxGrow, agileMaxGrow) = MaxGrow(petId, petInfo, star);

    public void CaclePetMinGrow(int petId, out float vitMinGrow, out float physicalAttackMinGrow, out float physicalDefenseMinGrow,
        out float agileMinGrow, PetInfo? petInfo, int star) =>
        (vitMinGrow, physicalAttackMinGrow, physicalDefenseMinGrow, agileMinGrow) = MinGrow(petId, petInfo, star);

    /// <summary>How high the four arguments of a pet can rise: life, attack, defence and
    /// agility; none for a kind that the tables lack.</summary>
    public long[]? GetGrowthCaps(PetInfo pet) => Kind(pet.petId) == null ? null : pet.GrowthIn(Common.m_Configs).Most.All;

    /// <summary>The best that each level could bring such a pet: life, attack, defence and agility.</summary>
    public float[] GetMostGrowth(PetInfo pet)
    {
        var growth = Grow(Arguments.Of(pet.GrowthIn(Common.m_Configs).Most), 0);
        return [growth.Vit, growth.Attack, growth.Defence, growth.Agile];
    }

    private Growth MaxGrow(long petId, PetInfo? pet, long star)
    {
        if (Kind(petId) is not { } row)
            return default;
        if (pet is { trans: > 0 })
            return Grow(Arguments.Of(pet.GrowthIn(Common.m_Configs).Most), 0);
        var (image, grade) = pet is { petStar: >= 2 } ? (pet.imageId, pet.petStar) : (row.imageId, star);
        return Grow(Arguments.Of(OfStar(image, grade)) ?? Base(row), Spread);
    }

    /// <summary>A star begins where the one before ends.</summary>
    private Growth MinGrow(long petId, PetInfo? pet, long star)
    {
        if (star is >= 2 and <= 5)
            return MaxGrow(petId, null, star - 1);
        if (pet is { trans: > 0 })
            return Grow(Arguments.Of(pet.GrowthIn(Common.m_Configs).Least), 0);
        return Kind(petId) is { } row ? Grow((pet == null ? null : Arguments.Of(OfStar(pet.imageId, pet.petStar))) ?? Base(row), -Spread)
            : default;
    }

    /// <summary>The coefficient goes by the arguments as they stand, before the shift.</summary>
    private Growth Grow(Arguments a, int shift) => Grow(a.Shift(shift), Coefficient(a.Sum));

    private static Growth Grow(Arguments a, float c) => new(
        (4 * a.Vit + a.Attack + a.Defence + a.Agile + 17.5f) * c,
        (a.Attack + a.Vit / 10f + a.Defence / 10f + a.Agile / 20f + 3.125f) * c,
        (a.Defence + a.Vit / 10f + a.Attack / 10f + a.Agile / 20f + 3.125f) * c,
        (a.Agile + 2.5f) * c);

    private float Coefficient(long sum) => m_PetLevelUpTable[PetGrowth.Band(sum)].Sum() * 0.5f / 10000;

    private static Arguments Base(MonsterDefine row) => Arguments.Of(row.growArg) ?? default;

    private static stargrowArg? OfStar(long imageId, long star) => Common.m_Configs.GetUpStarByID(imageId)?.Of(star);

    /// <summary>What each level brings until the pet has grown up, and no blessing or look. What it has gained once, by marrow or in
    /// another life, is spread over all its levels. Values are whole, and what a pet loses by that is no slower growth.</summary>
    private float PerLevel(PetInfo pet, Func<PetFour, long> value, Func<Growth, float> foretold)
    {
        var (own, born) = (Arguments.Of(pet.Growth), pet.Birth);
        var isKnown = own.Sum > 0;
        var end = isKnown ? Math.Max(pet.level, getPetMaxLevel((int)pet.trans)) : pet.level;
        var (levels, usual) = (end - born.level, isKnown ? foretold(Grow(own, 0)) : 0);
        var worn = pet.Blessed + pet.DressedIn(Common.m_Configs);
        var gained = value((isKnown ? pet.GrownTo(end) : pet.Current) - worn)
            - value(new(born.hp, born.physicalAttack, born.physicalDefense, born.agile));
        return levels == 0 || isKnown && Math.Abs(gained - usual * levels) < 1 ? usual : Math.Max(0, gained / (float)levels);
    }
}
