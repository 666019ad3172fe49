namespace Client;

/// <summary>What two pets become when they are fused.</summary>
public partial class PetMixInfo
{
    public const int MAXTABLE_X = 29, MAXTABLE_Y = 29, MAXFTABLE_X = 11, MAXFTABLE_Y = 16;

    public readonly int[][] PetTable = Fusion.Families, PropertyTable = Fusion.Elements, FusionTable = Fusion.Kinds;

    /// <summary>The kind of pet that comes out, -1 for pets that can't be fused. One of several elements is drawn.</summary>
    public int GetPetFusionCode(PetInfo mainPetInfo, PetInfo subPetInfo)
    {
        if (TypeOf(mainPetInfo) is not { } main || TypeOf(subPetInfo) is not { } sub)
            return -1;
        return Fusion.KindOf(main, sub, Element(mainPetInfo), Element(subPetInfo)) ?? -1;
    }

    private static int? TypeOf(PetInfo pet) =>
        Common.m_Configs?.GetMonsterByID(pet.petId)?.petType is >= 0 and < MAXTABLE_X and var type ? type : null;

    private static int Element(PetInfo pet)
    {
        long[] values = [pet.earth, pet.water, pet.fire, pet.wind];
        List<int> own = [.. Enumerable.Range(0, 4).Where(i => values[i] > 0)];
        return own.Count switch { 0 => 0, 1 => own[0], _ => own[Rng.Int(0, own.Count)] };
    }
}
