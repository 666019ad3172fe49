/*
 * Keeps four pet values together and reckons with them part by part, for the growth, looks and
 * blessings of pets. PetGrowth takes them apart by position, and since each is a long, a changed
 * order would still compile but mix them up.
 */
namespace Rules;

/// <summary>Life, attack, defence and agility of a pet.</summary>
public readonly record struct PetFour(long Life, long Attack, long Defence, long Agile)
{
    public static PetFour operator +(PetFour a, PetFour b) =>
        new(a.Life + b.Life, a.Attack + b.Attack, a.Defence + b.Defence, a.Agile + b.Agile);
    /// <summary>
    /// Parts may fall below zero, as nothing is clamped here.
    /// </summary>
    public static PetFour operator -(PetFour a, PetFour b) =>
        new(a.Life - b.Life, a.Attack - b.Attack, a.Defence - b.Defence, a.Agile - b.Agile);
    /// <summary>
    /// A negative number lowers all four: PetGrowth adds -Spread for its lower bound.
    /// </summary>
    public static PetFour operator +(PetFour a, long each) => a + new PetFour(each, each, each, each);

    /// <summary>The better of each.</summary>
    public PetFour Or(PetFour other) => new(Math.Max(Life, other.Life), Math.Max(Attack, other.Attack),
        Math.Max(Defence, other.Defence), Math.Max(Agile, other.Agile));

    public long[] All => [Life, Attack, Defence, Agile];

    /// <summary>Its part in a pet's score.</summary>
    public long Worth => Life / 4 + Attack + Defence + Agile;

    /// <summary>What blessings add.</summary>
    public static PetFour Of(IEnumerable<ItemInfo> blessings) => blessings
        .Aggregate(default(PetFour),
            (sum, item) => sum + new PetFour(item.hpMaxFix, item.physicalAttackFix, item.physicalDefenseFix, item.agileFix));
}
