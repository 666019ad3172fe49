/*
 * Checks how things move between a player's bag and his depot, and which pile, place or page they
 * end up in. The tests fill depot.Items directly, keyed by place, and then send the same requests
 * as the client, reading both the answer and what is left on each side. Two sets of requests are
 * covered: those of ItemHandle name a page, those of Item only an index.
 */
using Server;

namespace Tests;

public sealed class DepotTests
{
    private const long Honey = 2002, Armour = 1307;

    private readonly World _world = Worlds.Shipped();
    private readonly Player _ann;

    public DepotTests()
    {
        _ann = _world.Create(new() { name = "安", imageId = 100000, headId = 1 });
        _ann.Online = true;
    }

    private static T Ask<T>(Player player, SprotoTypeBase request) where T : SprotoTypeBase => RuleTests.Ask<T>(player, request);

    /// <summary>
    /// Summed over all piles, so it is 0 when there is none left.
    /// </summary>
    private long Held => _ann.Items.Values.Where(item => item.itemId == Honey).Sum(item => item.overlay);

    /// <summary>Where all places are taken, a pile still takes more of the same.</summary>
    [Fact]
    public void ThingsJoinTheirPilesWhereNoPlaceIsFree()
    {
        // The order matters: honey has to lie on both sides before armour takes every other place,
        // otherwise there would be no pile to join.
        var depot = _world.Depots.Of(_ann, isPublic: false).Items;
        depot[1] = new() { itemId = Honey, overlay = 3, uniqueIndex = 1, itemPos = 1 };
        _world.Bag.Give(_ann, Honey, 4);
        var pile = _ann.Items.Values.Single();
        // Each piece of armour takes a place of its own, which ends the loop.
        while (Server.Bag.FreePlace(_ann) > 0)
            _world.Bag.Put(_ann, new() { itemId = Armour, overlay = 1 });
        for (var place = 2; place <= Depot.PageSize; place++)
            depot[place] = new() { itemId = Armour, overlay = 1, uniqueIndex = place, itemPos = place };

        Assert.Equal(pile.itemIndex, Take(1).getItemIndex);
        // Four in the bag and three from the depot make seven, and place 1 becomes free.
        Assert.Equal((7, false), (Held, depot.ContainsKey(1)));
        // Armour has no pile to join in the full bag, so it has to stay.
        Assert.False(Take(2).isOK);

        // Taking the honey out has emptied place 1. With a pile there again, the page is full, and
        // the seven join the one to make eight.
        depot[1] = new() { itemId = Honey, overlay = 1, uniqueIndex = 1, itemPos = 1 };
        var stored = Ask<ItemHandle_SaveItemToNewDepot.response>(_ann,
            new ItemHandle_SaveItemToNewDepot.request { itemIndex = pile.itemIndex, page = 1 });
        Assert.Equal((true, 1, 8, 0), (stored.isOK, stored.uniqueIndex, depot[1].overlay, Held));

        ItemHandle_GetItemToNewDepot.response Take(long place) => Ask<ItemHandle_GetItemToNewDepot.response>(_ann,
            new ItemHandle_GetItemToNewDepot.request { uniqueIndex = place, page = 1 });
    }

    [Fact]
    public void ThingsJoinTheirPilesRatherThanTakeNewPlaces()
    {
        var depot = _world.Depots.Of(_ann, isPublic: false).Items;
        depot[3] = new() { itemId = Honey, overlay = 3, uniqueIndex = 3, itemPos = 3 };
        _world.Bag.Give(_ann, Honey, 4);
        var stored = Ask<Item_NewItemDepotSave.response>(_ann, new Item_NewItemDepotSave.request { itemIndex = _ann.Items.Keys.Single() });
        // The answer names the place of the old pile and the four that were added. A depot of one
        // entry shows that no second pile was begun.
        Assert.Equal((3, 4, 7, 1), (stored.addItemDepotIndex, stored.itemNum, depot[3].overlay, depot.Count));

        _world.Bag.Give(_ann, Honey, 2);
        Assert.True(Ask<Item_NewItemDepotGet.response>(_ann, new Item_NewItemDepotGet.request { itemIndex = 3 }).isOK);
        // On the way back the seven join the two that were given meanwhile.
        Assert.Equal((9, 0), (_ann.Items.Values.Single().overlay, depot.Count));
    }

    /// <summary>As the window has said before.</summary>
    [Fact]
    public void WhatHasExpiredInTheDepotGoesWhenItIsTakenOut()
    {
        // Expired a second ago, but time passing doesn't clear it from the depot. It is taken out
        // like anything else and goes only when the bag is next looked through.
        _ann.Depot.Items[3] = new() { itemId = Honey, overlay = 1, uniqueIndex = 3, limitTime = _world.Now() - 1 };
        _ann.Online = true;
        _world.Pass(1);
        Assert.True(Ask<Item_NewItemDepotGet.response>(_ann, new Item_NewItemDepotGet.request { itemIndex = 3 }).isOK);
        Assert.Single(_ann.Items);
        _world.Pass(1);
        Assert.Empty(_ann.Items);
    }

    [Fact]
    public void ThingsGoToThePageThatIsOpen()
    {
        // All three pages are owned and empty, so only the page in the request can decide where
        // the honey goes.
        _ann.Role.itemDepotPlace = 3;
        _world.Bag.Give(_ann, Honey, 4);
        Ask<ItemHandle_SaveItemToNewDepot.response>(_ann,
            new ItemHandle_SaveItemToNewDepot.request { itemIndex = _ann.Items.Keys.Single(), page = 2 });
        Assert.Equal([0, 1, 0], new long[] { 1, 2, 3 }.Select(page => Ask<ItemHandle_GetNewItemDepotInfo.response>(_ann,
            new ItemHandle_GetNewItemDepotInfo.request { page = page }).itemInfoList.OrEmpty().Count));
    }

    /// <summary>Whoever has another page with room needn't buy one, nor look for it.</summary>
    [Theory]
    [InlineData(1, 1, false)]
    [InlineData(2, 2, true)]
    public void AFullPageIsNoFullDepot(long pages, long page, bool isOK)
    {
        _ann.Role.itemDepotPlace = pages;
        var depot = _world.Depots.Of(_ann, isPublic: false).Items;
        // Fills the first page alone, whichever number of pages is owned.
        for (var place = 1; place <= Depot.PageSize; place++)
            depot[place] = new() { itemId = Armour, overlay = 1, uniqueIndex = place, itemPos = place };
        _world.Bag.Put(_ann, new() { itemId = Armour, overlay = 1 });
        var request = new ItemHandle_SaveItemToNewDepot.request { itemIndex = _ann.Items.Keys.Single(), page = 1 };
        var answer = Ask<ItemHandle_SaveItemToNewDepot.response>(_ann, request);
        // Page 1 is asked for in both cases. With a second page the thing goes there and the
        // answer names it; with only one, it is refused.
        Assert.Equal((page, isOK), (answer.page, answer.isOK));
    }

    [Fact]
    public void SaysSoWhenAThingStaysInTheBag()
    {
        _world.Bag.Put(_ann, new() { itemId = Armour, overlay = 1, banPubDepot = true });
        var item = _ann.Items.Values.Single();
        // The same thing is barred from the public depot alone, hence isPublic here.
        Assert.False(Ask<ItemHandle_SaveItemToNewDepot.response>(_ann,
            new ItemHandle_SaveItemToNewDepot.request { itemIndex = item.itemIndex, page = 1, isPublic = true }).isOK);
        Assert.Contains(item, _ann.Items.Values);
    }
}
