/*
 * Builds a Belongings around a single pile or pet and asks WhyNot for the reason against each Aim,
 * where 0 means that the thing is free. Counts are asked from the same object and must agree with
 * those reasons. The clock stands at Now, so that expiry can be tested to the second.
 */
namespace Tests;

/// <summary>What is free for something, and why the rest isn't.</summary>
public class BelongingsTests
{
    private const long Thing = 70, Now = 1000;

    private static readonly TextId _locked = TextId.UnlockItemFirst, _worn = TextId.TakeItOffFirst;

    private static Belongings Having(ItemInfo item) =>
        new(new(), new Dictionary<long, ItemInfo> { [item.itemIndex] = item }, new Dictionary<long, PetInfo>(), Now, new());

    /// <summary>
    /// The reasons stand in the order Show, Use, Give. A limitTime equal to Now has already
    /// expired, while one second more is still free.
    /// </summary>
    public static TheoryData<ItemInfo, TextId, TextId, TextId> Piles => new()
    {
        { new(), 0, 0, 0 },
        { new() { itemLock = true }, 0, _locked, _locked },
        { new() { bind = 1 }, 0, 0, TextId.LockedOrBound },
        { new() { itemStorge = (long)ItemStorge.WEAPON }, _worn, _worn, _worn },
        { new() { limitTime = Now }, TextId.Expired, TextId.Expired, TextId.Expired },
        { new() { limitTime = Now + 1 }, 0, 0, 0 },
    };

    [Theory, MemberData(nameof(Piles))]
    public void CountsWhatIsFreeForIt(ItemInfo pile, TextId shown, TextId used, TextId given)
    {
        (pile.itemId, pile.overlay) = (Thing, 5);
        var has = Having(pile);

        Assert.Equal((shown, used, given), (has.WhyNot(pile, Aim.Show), has.WhyNot(pile, Aim.Use), has.WhyNot(pile, Aim.Give)));
        // A pile counts wholly or not at all: its 5 where there is no reason against it, otherwise
        // 0.
        Assert.Equal((shown == 0 ? 5 : 0, used == 0 ? 5 : 0), (has.CountOf(Thing, Aim.Show), has.CountOf(Thing, Aim.Use)));
    }

    [Fact]
    public void NamesTheLockWhereOnlyThatIsInTheWay()
    {
        var has = Having(new() { itemIndex = 1, itemId = Thing, overlay = 5, itemLock = true });

        // Five are there but locked, so asking for 5 names the lock. Six would be too few even
        // without it, hence ItemsMissing.
        Assert.Equal([0, _locked, TextId.ItemsMissing],
            new[] { has.WhyNot(Thing, 5, Aim.Show), has.WhyNot(Thing, 5, Aim.Use), has.WhyNot(Thing, 6, Aim.Use) });
    }

    [Theory]
    [InlineData(0, 0, PetStatus.REST, 0, 0, 0, 0)]
    [InlineData(1, 0, PetStatus.REST, 0, TextId.PetIsLocked, TextId.PetIsLocked, TextId.PetIsLocked)]
    [InlineData(0, 1, PetStatus.REST, 0, 0, TextId.PetIsBound, TextId.PetIsBound)]
    [InlineData(0, 0, PetStatus.BATTLE, 0, TextId.OnlyRestingPets, TextId.OnlyRestingPets, TextId.OnlyRestingPets)]
    [InlineData(0, 0, PetStatus.RIDE, 0, TextId.OnlyRestingPets, TextId.OnlyRestingPets, TextId.OnlyRestingPets)]
    [InlineData(0, 0, PetStatus.REST, 1, 0, TextId.PetCarriesThings, 0)]
    public void PetsAreFreeForSomeThingsOnly(long locked, long bound, PetStatus status, int carried, TextId used, TextId exchanged,
        TextId given)
    {
        var pet = new PetInfo
        {
            petIndex = 1,
            petLock = locked,
            bind = bound,
            status = (long)status,
            zfSave = [.. Enumerable.Repeat(new ItemInfo(), carried)],
        };
        var has = Having(new());

        // Show comes first and is free in all rows, even for a pet that is locked or in battle.
        Assert.Equal([0, used, exchanged, given],
            new[] { Aim.Show, Aim.Use, Aim.Exchange, Aim.Give }.Select(aim => has.WhyNot(pet, aim)));
    }
}
