namespace Rules;

/// <summary>How far the loyalty of a pet goes, and how much of it is bought at once.</summary>
public static class Loyalty
{
    private const long Best = 100, Step = 10;

    extension(PetInfo pet)
    {
        /// <summary>The same as now where it can't change any further.</summary>
        public long LoyaltyAfter(bool isRaised) => Math.Clamp(pet.allegiance + (isRaised ? Step : -Step), 0, Best);
    }
}
