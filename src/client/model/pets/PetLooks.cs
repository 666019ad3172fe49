namespace Client;

/// <summary>How a pet is seen: in the look that it wears. Its record says what it is without.</summary>
public static class PetLooks
{
    extension(PetInfo pet)
    {
        public long ShownImage => Common.m_Configs?.LookOf(pet.usePetSkin)?.skinImage ?? pet.imageId;

        /// <summary>Earth, water, fire and wind.</summary>
        public List<long> ShownElements => Common.m_Configs?.LookOf(pet.usePetSkin) is { } look
            ? [.. look.propertyArr.Take(4)] : [pet.earth, pet.water, pet.fire, pet.wind];
    }
}
