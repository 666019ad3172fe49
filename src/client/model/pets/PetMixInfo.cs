/*
 * Finds the kinds that a fusion can give by trying each element of one pet with each of the other
 * and dropping duplicates and unknown kinds.
 */
namespace Client;

/// <summary>What two pets become when they are fused.</summary>
public partial class PetMixInfo
{
    public const int MAXTABLE_X = 29, MAXTABLE_Y = 29, MAXFTABLE_X = 11, MAXFTABLE_Y = 16;

    public readonly int[][] PetTable = Fusion.Families, PropertyTable = Fusion.Elements, FusionTable = Fusion.Kinds;

    /// <summary>All kinds that may come out: whoever has several elements hands on any of them.</summary>
    public static List<MonsterDefine> GetPetFusionKinds(PetInfo mainPetInfo, PetInfo subPetInfo) =>
        TypeOf(mainPetInfo) is { } main && TypeOf(subPetInfo) is { } sub
            ? [.. ElementsOf(mainPetInfo)
                .SelectMany(one => ElementsOf(subPetInfo).Select(other => Fusion.KindOf(main, sub, one, other) ?? 0)).Distinct()
                .Select(kind => Common.m_Configs.GetMonsterByID(kind)).OfType<MonsterDefine>()]
            : [];

    /// <summary>
    /// A type outside 0 to 28 gives null, and then the fusion has no results.
    /// </summary>
    private static int? TypeOf(PetInfo pet) =>
        Common.m_Configs.GetMonsterByID(pet.petId)?.petType is >= 0 and < MAXTABLE_X and var type ? type : null;

    private static List<int> ElementsOf(PetInfo pet)
    {
        long[] values = [pet.earth, pet.water, pet.fire, pet.wind];
        // The positions are the element numbers, earth being 0. A pet without elements gets 0 too,
        // so there is always one to combine.
        return [.. Enumerable.Range(0, values.Length).Where(i => values[i] > 0).DefaultIfEmpty()];
    }
}
