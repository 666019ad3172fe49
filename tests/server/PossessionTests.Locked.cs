/*
 * Checks that a request is refused as a whole when the luck items it asks for are locked or
 * lacking. Own stocks the bag and can lock a pile, Piles records the amounts before the request,
 * and the same reading afterwards must be equal. All other needs are met first, so that the
 * refusal can only come from the luck items.
 */
namespace Tests;

// What is locked isn't taken, and nothing goes on with less than was asked for.
public sealed partial class PossessionTests
{
    private ItemInfo Own(long kind, int number, bool isLocked = false)
    {
        _world.Bag.Give(_ann, kind, number);
        var pile = _ann.Items.Values.Last(item => item.itemId == kind);
        pile.itemLock = isLocked;
        return pile;
    }

    /// <summary>
    /// Built anew at each reading with the amounts as plain numbers, so a stored result doesn't
    /// change along with the bag.
    /// </summary>
    private Dictionary<long, long> Piles => _ann.Items.Values.ToDictionary(item => item.itemIndex, item => item.overlay);

    [Theory]
    [InlineData(50, true, TextId.UnlockItemFirst)]
    [InlineData(0, false, TextId.TicketNeeded)]
    public void NobodyStrengthensWithoutTheLuckHeAsksFor(int stones, bool areLocked, TextId why)
    {
        // Takes the first upgrade row with a loss entry that names an item; that item is the luck
        // asked for. The piece is then set one level below the entry's upLevel, so an entry for
        // level 5 needs a piece at 4.
        var (kind, steps, luck) = Common.m_Configs.ItemUp
            .SelectMany(row => row.delInfo.Select(loss => (row.ID, row, loss))).First(at => at.loss.needItemId > 0);
        var step = steps.upNeedInfo.Find(step => step.upLevel == luck.upLevel)!;
        _world.Bag.Earn(_ann, (ECurrecyType.Stone, 1_000_000), (ECurrecyType.Diamond, 100_000), (ECurrecyType.OnLine, 100_000));
        var piece = Own(kind, 1);
        piece.itemUpLevel = luck.upLevel - 1;
        // If the step itself needs the same item, it isn't given here: an unlocked pile of it
        // would spoil both cases.
        if (step.needItemId > 0 && step.needItemId != luck.needItemId)
            Own(step.needItemId, (int)step.needItemNum);
        if (stones > 0)
            Own(luck.needItemId, stones, areLocked);
        var (money, things) = (_ann.Role.stone, Piles);

        Assert.Equal(why, WhyNot(_ann, new Item_itemUpAndRand.request { itemIndex = piece.itemIndex, action = 1, extra = "1" }));
        Assert.Equal((luck.upLevel - 1, money), (piece.itemUpLevel, _ann.Role.stone));
        Assert.Equal(things, Piles);
    }

    [Fact]
    public void NobodyMakesThingsWithLessLuckThanHeAsksFor()
    {
        const long silver = 2013, ore = 3012, crystal = 3013, wool = 3014, chest = 2012, stone = 3015;
        _world.Bag.Earn(_ann, (ECurrecyType.Stone, 10_000));
        var chosen = new[] { ore, crystal, wool }.Select(kind => Own(kind, 1)).ToList();
        Own(chest, 1);
        // Exactly as many as the request asks for, so only the lock stands in the way.
        Own(stone, 5, isLocked: true);
        var things = Piles;

        Assert.Equal(TextId.UnlockItemFirst, WhyNot(_ann, new ItemHandle_NewItemForNewHandle.request
        {
            targetId = silver,
            aItemIndex = chosen[0].itemIndex,
            bItemIndex = chosen[1].itemIndex,
            cItemIndex = chosen[2].itemIndex,
            useRateItemNum = 5,
        }));
        Assert.Equal(things, Piles);
    }
}
