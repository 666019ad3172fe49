/*
 * Tests what changes hands between two players, Ann and Bob, by direct trade, on the market, by
 * letter and by expiry. Most tests send client requests through Say or Ask, then compare bags,
 * pets, trades and mails, or the packets that a player has heard. Meet opens a trade and Agree
 * closes it, so whatever is laid in belongs between the two calls. Tests about lasting things move
 * the clock by replacing _world.Now, while Pass lets the world do its work at whatever time that
 * clock shows.
 */
using Server;

namespace Tests;

// What changes hands is what was shown.
public sealed partial class PossessionTests
{
    private const long SpiritStone = 19629;

    /// <summary>
    /// The first configured item of type GEM serves, so no gem number is fixed here. A
    /// configuration without one would stop the test with a null reference.
    /// </summary>
    private static long Gem => Common.m_Configs.Item.Find(row => row.type == (int)ItemType.GEM)!.ID;

    /// <summary>
    /// Ann asks first, because Bob's answer refers to her by rid and needs her request to be there
    /// already.
    /// </summary>
    private void Meet()
    {
        Say(_ann, new RoleTrade_TradeRequest.request { targetRid = _bob.Role.rid });
        Say(_bob, new RoleTrade_TradeResponse.request { targetRid = _ann.Role.rid, result = true });
    }

    /// <summary>
    /// One second passes for the trades alone before anybody agrees. Ann says yes last, so it is
    /// her message that decides the trade.
    /// </summary>
    private void Agree()
    {
        _world.Trades.Pass(1);
        Say(_bob, new RoleTrade_TradeSure.request { sure = true });
        Say(_ann, new RoleTrade_TradeSure.request { sure = true });
    }

    /// <summary>Numbers of things and pets are given again.</summary>
    [Fact]
    public void NothingTakesThePlaceOfWhatLiesInATrade()
    {
        _world.Bag.Give(_ann, Armour, 1);
        // Single holds only while the armour is all that Ann has, so its number must be read
        // before anything else is given to her.
        var (armour, wolf) = (_ann.Items.Keys.Single(), Pet(1001, 50));
        wolf.status = (long)PetStatus.REST;
        Meet();
        // Type 1 lays in an item by its item index, type 2 a pet by its pet index.
        Say(_ann, new RoleTrade_TradeUploadThing.request { type = 1, index = armour, count = 1 });
        Say(_ann, new RoleTrade_TradeUploadThing.request { type = 2, index = wolf.petIndex, count = 1 });

        // Both go to the depot while they still lie in the trade, which frees their numbers in the
        // bag and among the pets.
        Say(_ann, new ItemHandle_SaveItemToNewDepot.request { itemIndex = armour, page = 1 });
        Say(_ann, new NewPet_SavePetToNewDepot.request { petIndex = wolf.petIndex, page = 1 });
        _world.Bag.Give(_ann, Honey, 1);
        Pet(1002, 1).status = (long)PetStatus.REST;
        // One key in each shows that the armour and the wolf have gone and that honey and the new
        // pet have taken over their numbers.
        Assert.Equal((armour, 1L), (_ann.Items.Keys.Single(), _ann.Pets.Keys.Single()));
        Agree();
        // A trade that went by number alone would give Bob the honey and the second pet. He gets
        // nothing, and Ann keeps both.
        Assert.Equal((0, 0, 1, 1), (_bob.Items.Count, _bob.Pets.Count, _ann.Items.Count, _ann.Pets.Count));
    }

    /// <summary>Its client would take a late word for a new pet.</summary>
    [Fact]
    public void NothingIsToldOfAPetThatHasGone()
    {
        var (wolf, other) = (Pet(1001, 5), Pet(1002, 5));
        _world.Pets.Lose(_ann, wolf);
        // News from getting and losing the pets would otherwise be counted below.
        _ann.Packets.Clear();
        Pets.Tell(_ann, wolf);
        Pets.TellReadiness(_ann, [wolf, other]);
        // One comparison covers both calls: Tell must send nothing of the wolf, and TellReadiness
        // must drop it from the list but still tell of the other.
        Assert.Equal([other.petIndex], RuleTests.Heard<Pet_PetInfo.request>(_ann).SelectMany(told => told.petInfo!.Keys));
    }

    [Fact]
    public void WhoeverLeavesHisRoleInTheWorldTradesNoMore()
    {
        // An hour in hand gives the role time to stay in the world once its player has gone.
        _ann.Role.offLineTime = 3600;
        Meet();
        // Without this check the nulls at the end would also hold if no trade had ever begun.
        Assert.NotNull(_bob.Trade);
        Say(_ann, new NewRole_RoleAfk.request());
        _ann.Leave();
        // Bob has done nothing himself, yet his side of the trade must end together with hers.
        Assert.Equal((true, null, null), (_ann.IsAlone, _ann.Trade, _bob.Trade));
    }

    /// <summary>
    /// Two rounds differ in one step. Taking out the gem spoils the first, while merely moving the
    /// armour in the bag lets the second go through.
    /// </summary>
    [Fact]
    public void NothingIsTakenOutOfWhatLiesInATrade()
    {
        _world.Bag.Give(_ann, Armour, 1);
        var armour = _ann.Items.Values.Single();
        (armour.inslayNum, armour.inslaySave) = (1, [new() { itemId = Gem, itemIndex = 9, overlay = 1 }]);
        // Plenty of each currency, so that no price for taking out the gem can be the reason why
        // it stays in.
        _world.Bag.Earn(_ann, (ECurrecyType.Stone, 1_000_000), (ECurrecyType.Diamond, 100_000), (ECurrecyType.OnLine, 100_000),
            (ECurrecyType.Medal, 100_000));
        Meet();
        Say(_ann, new RoleTrade_TradeUploadThing.request { type = 1, index = armour.itemIndex, count = 1 });
        Say(_ann, new Item_ItemChangePos.request { itemIndex = armour.itemIndex, targetPos = 5 });
        // This would change the armour after Bob has been shown it with its gem.
        Say(_ann, new Item_RemoveGem.request { itemIndex = armour.itemIndex, gemPos = 1 });
        Agree();
        Assert.Empty(_bob.Items);

        // The same armour is laid in again and only changes its place, so the failure above can't
        // come from moving it.
        Meet();
        Say(_ann, new RoleTrade_TradeUploadThing.request { type = 1, index = armour.itemIndex, count = 1 });
        Say(_ann, new Item_ItemChangePos.request { itemIndex = armour.itemIndex, targetPos = 6 });
        Agree();
        Assert.Equal(Armour, _bob.Items.Values.Single().itemId);
    }

    /// <summary>
    /// Two stones of one kind differ only in physicalDefenseFix. Neither merging nor a way to the
    /// market and back may level them.
    /// </summary>
    [Fact]
    public void SpiritStonesKeepTheirOwnValues()
    {
        foreach (var strength in new[] { 5, 1 })
        {
            var stone = new ItemInfo { itemId = SpiritStone, overlay = 1, physicalDefenseFix = strength };
            Assert.Equal(0, (long)_world.Gifts.Receive(_ann, stone, null));
        }

        var (good, bad) = (_ann.Items.Values.First(), _ann.Items.Values.Last());
        // Asks to merge one stone into the place of the other. They share an itemId, so only their
        // values can keep them apart.
        Say(_ann, new Item_ItemChangePos.request { itemIndex = good.itemIndex, targetPos = bad.itemPos, isMerge = true });
        Say(_ann, new Other_MyItemShopGoods.request
        {
            action = 2,
            itemIndex = good.itemIndex,
            itemNum = 1,
            currency = (long)ECurrecyType.Stone,
            price = 100,
        });
        // Action 3 takes back what action 2 has put up. Single expects that Ann has no other
        // listing.
        Say(_ann, new Other_MyItemShopGoods.request
        {
            action = 3,
            itemIndex = _world.Market.Goods.Single(listing => listing.Seller == _ann.Role.rid).Index,
        });
        // Sorted, because the place at which the stone comes back into the bag doesn't matter.
        Assert.Equal([1, 5], _ann.Items.Values.Select(stone => stone.physicalDefenseFix).Order());
    }

    [Fact]
    public void ASellerHearsThatHisGoodIsSoldWhereverHeIs()
    {
        const long honey = 2002;
        // Enough for exactly two goods at 100 each.
        _world.Bag.Earn(_bob, (ECurrecyType.Stone, 200));
        var tips = 0;
        // The first round finds the seller online and the second offline. The count of tips also
        // makes the indices: 900 at first, then 901 after one tip.
        foreach (var isHere in new[] { true, false })
        {
            _world.Market.Goods.Add(new()
            {
                Index = 900 + tips,
                Seller = _ann.Role.rid,
                Until = _world.Now() + 60,
                Currency = (long)ECurrecyType.Stone,
                Price = 100,
                Item = new() { itemId = honey, overlay = 1 },
            });
            _ann.Online = isHere;
            Say(_bob, new Other_NewShopBuyGood.request { uniqueIndex = 900 + tips });
            tips = RuleTests.Heard<Other_SystemTip.request>(_ann).Count(tip => tip.lanID == (long)TextId.GoodIsSold);
        }

        // The tip comes from the first sale and the one mail from the second, so neither sale is
        // told in both ways.
        Assert.Equal((1, (long)TextId.GoodIsSold), (tips, Assert.Single(_ann.Mails).systemMsgInfo!.languageId));
    }

    /// <summary>His line is dead, and nobody has noticed.</summary>
    [Fact]
    public void TwoEqualSalesAreToldAsTwo()
    {
        _world.Bag.Earn(_bob, (ECurrecyType.Stone, 200));
        _world.Pass(1);
        for (var i = 0; i < 2; i++)
        {
            _world.Market.Goods.Add(new()
            {
                Index = 900 + i,
                Seller = _ann.Role.rid,
                Until = _world.Now() + 60,
                Currency = (long)ECurrecyType.Stone,
                Price = 100,
                Item = new() { itemId = Honey, overlay = 3 },
            });
            Say(_bob, new Other_NewShopBuyGood.request { uniqueIndex = 900 + i });
        }

        // Single requires that both sales are told in one tip when Ann catches up on what she has
        // missed.
        var told = _ann.CatchUp().OfType<Other_SystemTip.request>().Single(tip => tip.lanID == (long)TextId.GoodIsSold);
        // Two sales of 3 make 6. A second tip dropped as a mere repetition would leave 3.
        Assert.EndsWith(" × 6", Assert.Single(told.paraList!), StringComparison.Ordinal);
    }

    [Fact]
    public void TheSellerHearsThatNobodyBoughtWhatLastsLongerThanItsOffer()
    {
        ItemInfo Coupon(long left) => new() { itemId = 72581, overlay = 1, limitTime = _world.Now() + left };
        _ann.Online = true;
        // Both offers ended a second ago, but one coupon lasts another day and the other ran out a
        // second ago. Only the first may be told as left over.
        foreach (var left in new[] { 86400, -1 })
            _world.Market.Goods.Add(new()
            {
                Seller = _ann.Role.rid,
                Item = Coupon(left),
                Until = _world.Now() - 1,
                Currency = (long)ECurrecyType.Stone,
                Price = int.MaxValue,
            });
        _world.Market.Pass(60);
        Assert.Single(RuleTests.Heard<Other_SystemTip.request>(_ann), tip => tip.lanID == (long)TextId.GoodIsLeft);
    }

    [Fact]
    public void NobodyBuysWhatHasExpired()
    {
        const long coupon = 72581, validFor = 30 * 86400, untilEvening = 3600;
        var begin = _world.Now();
        _world.Bag.Give(_ann, coupon, 1);
        // Exactly the price, so lack of money can't explain why the purchase fails.
        _world.Bag.Earn(_bob, (ECurrecyType.Stone, 100));
        // The coupon is put up an hour before its thirty days are over, while it can still be
        // offered.
        _world.Now = () => begin + validFor - untilEvening;
        Say(_ann, new Other_MyItemShopGoods.request
        {
            action = 2,
            itemIndex = _ann.Items.Values.Single(item => item.itemId == coupon).itemIndex,
            itemNum = 1,
            currency = (long)ECurrecyType.Stone,
            price = 100,
        });
        var good = _world.Market.Goods.Single(listing => listing.Seller == _ann.Role.rid);
        // A minute after the end. The listing was looked up before the clock moved, so its index
        // is at hand even if the listing goes.
        _world.Now = () => begin + validFor + 60;
        Assert.False(Ask<Other_NewShopBuyGood.response>(_bob, new Other_NewShopBuyGood.request { uniqueIndex = good.Index }).buyOk);
    }

    /// <summary>Only depots keep it: their window asks whoever takes it out.</summary>
    [Fact]
    public void WhatLastsForSomeTimeGoesWhereverItLies()
    {
        // The places are the bag, kept gifts, a letter, the market and the depot, one coupon in
        // each.
        const int places = 5;
        const long coupon = 72581;
        // A new object for each place, so that none of them shares its coupon with another.
        ItemInfo Coupon() => new() { itemId = coupon, overlay = 1, limitTime = _world.Now() + 60, uniqueIndex = 1 };
        List<Lies> Left() => [.. _world.Possessions().Where(owned => owned.Item?.itemId == coupon).Select(owned => owned.Where)];
        _world.Bag.Put(_ann, Coupon());
        _world.Gifts.Keep(_ann, [Coupon()], []);
        _world.Letters.Write(_world.Friends.UidOf(_bob), _world.Friends.UidOf(_ann), "", asStranger: false, new() { [1] = Coupon() });
        _world.Market.Goods.Add(new()
        {
            Seller = _ann.Role.rid,
            Item = Coupon(),
            Currency = (long)ECurrecyType.Stone,
            Price = int.MaxValue,
        });
        _ann.Depot.Items[1] = Coupon();
        // The clock has not been moved yet, so this pass must leave all five where they are.
        _world.Pass(60);
        Assert.Equal(places, Left().Count);

        // Worked out once and then held. A function that called _world.Now() itself would call
        // itself without end.
        var later = _world.Now() + 60;
        _world.Now = () => later;
        (_ann.Online, _bob.Online) = (false, true);
        // The coupons are due, but their owner is away, so they wait for her. That Bob is online
        // changes nothing.
        _world.Pass(60);
        Assert.Equal(places, Left().Count);

        _ann.Online = true;
        _ann.Packets.Clear();
        _world.Pass(60);
        Assert.Equal([Lies.InDepot], Left());
        // Four of the five places are cleared, and each loss brings a tip of its own.
        Assert.Equal(places - 1, RuleTests.Heard<Other_SystemTip.request>(_ann).Count(tip => tip.lanID == (long)TextId.HasExpired));
    }

    [Fact]
    public void WhatHasExpiredEndsTheTradeItLiesIn()
    {
        const long coupon = 72581;
        var end = _world.Now() + 60;
        _world.Bag.Put(_ann, new() { itemId = coupon, overlay = 1, limitTime = end });
        Trade.Begin(_ann, _bob);
        var laid = _ann.Items.Values.First(item => item.itemId == coupon).itemIndex;
        Say(_ann, new RoleTrade_TradeUploadThing.request { type = 1, index = laid, count = 1 });
        // The clock stands exactly at limitTime, not behind it: a thing has expired from that very
        // second.
        _world.Now = () => end;
        _world.Pass(60);
        _world.Pass(60);
        Assert.DoesNotContain(_ann.Items.Values, item => item.itemId == coupon);
        Assert.Null(_bob.Trade);
    }

    [Fact]
    public void TravellersGiveSomethingElseOrSayThatTheyHaveNothing()
    {
        const long crystal = 3013, wool = 3014;
        var traveller = new Player(_world, new() { rid = People.FirstTraveller, name = "小星", bagNum = 36 }) { IsScripted = true };
        _world.Bag.Give(traveller, crystal, 9);
        _world.Bag.Give(traveller, wool, 1);
        _world.Bag.Give(_ann, crystal, 90);
        Trade.Begin(_ann, traveller);
        // Ninety crystals are worth something in return. He owns crystals too, but must offer wool
        // and not the kind he is being given.
        Lay(90);
        Assert.Equal([wool], _ann.Trade!.Of(traveller).ItemList.Values.Select(thing => thing.id));
        Assert.DoesNotContain(TextId.NothingInReturn, Told(_ann));

        // For a single crystal his side stays empty, and only now does he say that he has nothing.
        Lay(1);
        Assert.Empty(_ann.Trade.Of(traveller).Items);
        Assert.Contains(TextId.NothingInReturn, Told(_ann));

        // Single relies on all ninety crystals lying in one stack.
        void Lay(long number) =>
            Say(_ann, new RoleTrade_TradeUploadThing.request { type = 1, index = _ann.Items.Keys.Single(), count = number });
    }

    [Fact]
    public void AForgottenStrangerLeavesWhatHeHasSent()
    {
        // Letters go by uid and not by the role's rid, and so do the requests about strangers
        // below.
        var (ann, bob) = (_world.Friends.UidOf(_ann), _world.Friends.UidOf(_bob));
        _world.Letters.Write(bob, ann, "給你的", items: new() { [1] = new() { itemId = Honey, overlay = 3, uniqueIndex = 1 } });
        Say(_ann, new StrangerEmail_CreateStangerChat.request { toRid = bob });
        Say(_ann, new StrangerEmail_DelStanger.request { suid = bob });
        // The parcel must still be listed under its sender after the stranger is deleted. Its key
        // names the letter in the next request.
        var parcel = Ask<NewEmail_GetNewFrendThingsListByRid.response>(_ann,
            new NewEmail_GetNewFrendThingsListByRid.request { fRid = bob }).msgInfoList!.Keys.Single();
        Assert.True(Ask<NewEmail_GetNewFrendThings.response>(_ann,
            new NewEmail_GetNewFrendThings.request { fRid = bob, msgUniqueIndex = parcel, itemUniqueIndex = 1 }).isOK);
        Assert.Equal(3, Bag.CountOf(_ann, Honey));
    }

    [Fact]
    public void MerchantsSellThingsThatWork()
    {
        Say(_ann, new Other_GetNewShopBoothGoodInfo.request { type = 1, goodId = Armour });
        var things = _world.Market.Goods.Select(good => good.Item).OfType<ItemInfo>().ToList();
        // Only kinds whose configured minimum is above zero need a value of their own. OfType has
        // already dropped listings without an item.
        Assert.All(things.Where(item => Common.m_Configs.GetItemByID(item.itemId)!.physicalDefenseMin > 0),
            armour => Assert.True(armour.physicalDefenseFix > 0));
        Assert.All(things.Where(item => item.itemId == 2019), map => Assert.True(map.digTreasure > 0));
        Assert.DoesNotContain(things, item => item.itemId is 2024 or 2090);
    }

    /// <summary>Whoever trades with people of the sample world gets no more for money than it is.</summary>
    [Fact]
    public void MoneyIsWorthWhatItIs()
    {
        double WorthOf(ItemInfo item) => _world.Market.WorthOf(new() { Item = item });
        // Four diamonds count as 40, ten for each.
        Assert.Equal(40, WorthOf(new() { itemId = 2090, overlay = 1, checktType = (long)ECurrecyType.Diamond, checktValue = 4 }));
        var chest = Common.m_Configs.GetItemByID(2013)!;
        // Adds up the numbers behind "$3x": a part "$3x500" would count as 500, and other parts
        // add nothing.
        var stones = chest.arg.Where(part => part.StartsWith("$3x", StringComparison.Ordinal)).Sum(part => double.Parse(part[3..]));
        // The sum divided by all parts is what one part brings on average in stones alone. The
        // chest must be worth more, since its other parts count as well.
        Assert.True(WorthOf(new() { itemId = chest.ID, overlay = 1 }) > stones / chest.arg.Count);
    }

    [Fact]
    public void ThingsFromLettersAreWhole()
    {
        _world.News.Mail(_ann, TextId.KeptForYou, TextId.KeptForYouWhy, new EmailAttach { itemId = Armour, itemNum = 2 });
        Say(_ann, new Email_FetchAttach.request { emailIndex = _ann.Mails[0].emailIndex });
        // Two pieces of armour from one attachment arrive as two items of one, not as a stack of
        // two.
        Assert.Equal([1, 1], _ann.Items.Values.Select(item => item.overlay));
        Assert.All(_ann.Items.Values, armour => Assert.True(armour.physicalDefenseFix > 0));
    }
}
