/*
 * Works out what a kind of pet has at birth and at its highest level, at the low or the high end.
 * OfKind finds the arguments for a star, Shift moves them by Spread towards the wanted end, Born
 * turns them into four values, and Grown adds the levels and the score. For a life after rebirth,
 * Reborn changes the arguments before Born sees them. The four values keep one order throughout:
 * hit points, attack, defence, agility.
 */
namespace Client;

// The values that a kind of pet is born with, and those it reaches.
public partial class PetLogic
{
    public int getPetMaxLevel(int trans) => Math.Min(9999, Common.m_Configs.GetConfig().HighestPetLevel(trans));

    /// <summary>Hit points, attack, defence and agility at birth, at worst or at best.</summary>
    public List<long> GetPetInitLowMaxValueList(long petId, int petStar, bool getLow) =>
        Kind(petId) is { } row ? Born(OfKind(row, petStar).Shift(getLow ? -Spread : Spread), getLow) : [0, 0, 0, 0];

    /// <summary>
    /// The four arguments are taken as given, without Spread; only the scale still comes from kind
    /// and star.
    /// </summary>
    public List<long>? GetPetInitLowMaxValueListByArg(long petId, int petStar, long vitArg, long atkArg, long defArg,
        long dexArg, bool getLow) =>
        Kind(petId) is { } row ? Born(new(OfKind(row, petStar).Scale, vitArg, atkArg, defArg, dexArg), getLow) : null;

    /// <summary>What such a pet can be born with, in the life that it lives now.</summary>
    public List<long> GetBornRange(PetInfo pet, bool getLow)
    {
        var (least, most) = pet.GrowthIn(Common.m_Configs);
        // getLow picks the arguments here and the formula in Born, so both must be given the same
        // end.
        var (vit, attack, defence, agility) = getLow ? least : most;
        return GetPetInitLowMaxValueListByArg(pet.petId, (int)pet.petStar, vit, attack, defence, agility, getLow) ?? [0, 0, 0, 0];
    }

    /// <summary>The four values at the highest level, and the score.</summary>
    public List<int>? GetPetFourGrowInfo(int petId, int petStar, bool isGetLow)
    {
        if (Kind(petId) == null)
            return null;
        var growth = isGetLow ? MinGrow(petId, null, petStar) : MaxGrow(petId, null, petStar);
        return Grown(GetPetInitLowMaxValueList(petId, petStar, isGetLow), growth, getPetMaxLevel(0));
    }

    /// <summary>The same after the first rebirth, then the values it is reborn with.</summary>
    public List<int>? GetPetFourGrowInfoByTrans(
        int petId, int petStar, out float vitMaxGrow, out float physicalAttackMaxGrow, out float physicalDefenseMaxGrow,
        out float agileMaxGrow, bool isGetLow)
    {
        (vitMaxGrow, physicalAttackMaxGrow, physicalDefenseMaxGrow, agileMaxGrow) = default(Growth);
        if (Kind(petId) is not { } row)
            return null;

        var shift = isGetLow ? -Spread : Spread;
        // Spread is applied before the rebirth and again after it, so the second shift works on
        // the reborn arguments.
        var reborn = Reborn(OfKind(row, petStar).Shift(shift)).Shift(shift);
        var growth = Grow(reborn, Coefficient(reborn.Sum));
        (vitMaxGrow, physicalAttackMaxGrow, physicalDefenseMaxGrow, agileMaxGrow) = growth;
        var born = Born(reborn, isGetLow);
        // Nine numbers: four values at the highest level, the score, then the four at birth.
        return [.. Grown(born, growth, getPetMaxLevel(1)), .. born.Select(v => (int)v)];
    }

    /// <summary>
    /// A star without a row of its own falls back to the kind's base arguments.
    /// </summary>
    private static Arguments OfKind(MonsterDefine row, int star) => Arguments.Of(OfStar(row.imageId, star)) ?? Base(row);

    private static Arguments Reborn(Arguments a)
    {
        var (vit, attack, defence, agility) = PetGrowth.Reborn(new(a.Vit, a.Attack, a.Defence, a.Agile));
        return new(a.Scale, vit, attack, defence, agility);
    }

    private static List<long> Born(Arguments a, bool low)
    {
        // In order: scale, vitality, attack, defence, agility. With scale 100 and 10 for each of
        // the others, the low end has 70 hit points and 12 attack, the high end 106 and 21.
        var (i, v, at, d, x) = a;
        if (low)
        {
            return
            [
                (i * (at + d + x) + 4 * v * i) / 100,
                (long)((x * i * 0.05f + v * i * 0.1f + d * i * 0.1f + at * i) / 100),
                (long)((x * i * 0.05 + v * i * 0.1 + at * i * 0.1 + d * i) / 100),
                x * i / 100,
            ];
        }

        return
        [
            (long)(((4 * v + 40) * i + i * (at + d + x)) * 0.01f) - 4,
            (long)((x * i * 0.05f + v * i * 0.1f + d * i * 0.1f + i * (at + 10)) * 0.01f) - 1,
            (long)((x * i * 0.05f + v * i * 0.1f + at * i * 0.1f + i * (d + 10)) * 0.01f) - 1,
            (long)(i * (x + 10) * 0.01f) - 1,
        ];
    }

    private static List<int> Grown(List<long> born, Growth growth, int maxLevel)
    {
        float[] perLevel = [growth.Vit, growth.Attack, growth.Defence, growth.Agile];
        // Level 1 is birth itself, so 11 levels add 10 steps: 100 with 2.5 a level becomes 125.
        List<int> values = [.. born.Select((value, i) => (int)(value + (long)(perLevel[i] * (maxLevel - 1))))];
        // Hit points count a quarter: 400, 100, 50 and 60 score 310.
        return [.. values, (int)MathF.Floor(values[0] * 0.25f + values[1] + values[2] + values[3])];
    }
}
