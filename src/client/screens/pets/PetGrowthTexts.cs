namespace Client;

/// <summary>What the pop-ups about a pet's growth say: how its kind may grow, and how much of that this pet has in it.</summary>
public static class PetGrowthTexts
{
    private const int MostFed = 50;

    private static PetLogic Pets => Singleton<PetLogic>.Instance;

    /// <summary>What each level may bring in life, attack, defence and agility, then in the last three together. Pills and marrow may
    /// have brought this pet further than others come, and marrow also less far.</summary>
    public static (float Least, float Most)[] Ranges(PetInfo pet)
    {
        Pets.CaclePetMaxGrow((int)pet.petId, out var maxLife, out var maxAttack, out var maxDefence, out var maxAgility, pet, 1);
        Pets.CaclePetMinGrow((int)pet.petId, out var minLife, out var minAttack, out var minDefence, out var minAgility, pet, 1);
        var own = new PetValues(pet).Growth;
        float[] least = [.. own.Zip([minLife, minAttack, minDefence, minAgility], Math.Min)],
            most = [.. own.Zip([maxLife, maxAttack, maxDefence, maxAgility], Math.Max)];
        return [.. least.Zip(most), (least[1..].Sum(), most[1..].Sum())];
    }

    public static string Range((float Least, float Most) range) => $"{range.Least:F2}~{range.Most:F2}";

    /// <summary>The pet's four arguments, before its rebirth with the highest that they
    /// can reach; none for a kind that the tables lack.</summary>
    public static List<string> Arguments(PetInfo pet)
    {
        if (Pets.GetGrowthCaps(pet) is not { } caps)
            return [];
        long[] own = [pet.vitArg, pet.atkArg, pet.defArg, pet.dexArg];
        return [.. own.Select((value, i) =>
            pet.trans >= 1 ? $"{value}" : Of(value, Math.Max(value, Pets.isMM(pet.petId) ? MostFed : caps[i])))];
    }

    public static string Of(long value, long cap, string most = "<color=#ff0800>MAX</color>") =>
        $"{value}/{cap}  {(value == cap ? most : "")}";
}
