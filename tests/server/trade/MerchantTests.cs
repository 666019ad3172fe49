/*
 * Guards the economy of the sample world: prices in shops, rewards, crafting costs and the
 * players' market must leave no way to gain money by repeating a trade. Three measures are
 * compared throughout: the static Worth.Of turns a sum of some money into a common value, an
 * instance of Worth values an item, and Market.WorthOf values a listing. Some tests only read the
 * config rows, while others send requests as player 1 and look at the answers or at Market.Goods.
 * Several of those first ask for the goods of a booth and expect the market to be stocked
 * afterwards.
 */
using Server;

namespace Tests;

/// <summary>People of the sample world buy and sell, but nobody can live from going in circles.</summary>
public sealed class MerchantTests
{
    private readonly Configs _rows;
    private readonly World _world;

    /// <summary>
    /// xUnit makes a new instance for each test, so every test has a world of its own, though the
    /// rows come from the shared Common.m_Configs. MostPerSecond is raised as far as it goes
    /// because the tests send many requests in a row while the clock stands still.
    /// </summary>
    public MerchantTests()
    {
        SampleWorld.Ship();
        (_rows, _world) = (Common.m_Configs, Worlds.New());
        (_world.Tables, _world.MostPerSecond) = (_rows, int.MaxValue);
    }

    [Fact]
    public void NoShopSellsForLessThanMerchantsPay()
    {
        var worth = new Worth(_rows);
        // Rows without an item or a price are passed over. The lower bound catches goods that have
        // no worth at all, and the 0.1 on top allows for rounding: at a price worth 100, an item
        // may be worth up to 100.1.
        Assert.All(_rows.Npc.SelectMany(npc => npc.npcArgs.OrEmpty()).Where(good => good is { itemId: > 0, price: > 0 }),
            good => Assert.InRange(worth.Of(good.itemId), 0.1, Worth.Of((ECurrecyType)good.currency, good.price) + 0.1));
        // Here the money is given by group, and no row is passed over.
        Assert.All(_rows.ShopMall, good =>
            Assert.InRange(worth.Of(good.goodsId), 0.1, Worth.Of((ECurrecyType)good.group, good.priceDefaultInit) + 0.1));
        // Numbers are turned into names so that a failure tells which packs are meant.
        Assert.Empty(worth.Leaks.Select(pack => _rows.GetItemByID(pack)!.nameTn));
        Assert.True(worth.Of(Growth.FirstStone) <= worth.Of(Growth.FirstGem));
    }

    /// <summary>Whoever has brought the materials, and bad luck on the average, still pays less than in a shop.</summary>
    [Fact]
    public void MakingAThingCostsLessThanBuyingIt()
    {
        // Rates of exchange offers count in thousandths, those of recipes in hundredths. Dividing
        // by the rate gives the average cost until one try succeeds: a fee of 50 at a rate of 500
        // in a thousand, or 50 in a hundred, comes to 100.
        const double sure = 1000, hundred = 100;
        const int stone = (int)ECurrecyType.Stone;
        // A lookup and not a dictionary, since one thing may be sold in several places at
        // different prices.
        var shops = _rows.Npc.SelectMany(npc => npc.npcArgs.OrEmpty()).Where(good => (int)good.currency == stone)
            .Select(good => (Thing: (long)good.itemId, Price: good.price))
            .Concat(_rows.ShopMall.Where(good => good.group == stone).Select(good => ((long)good.goodsId, good.priceDefaultInit)))
            .ToLookup(good => good.Item1, good => good.Item2);
        (long Thing, double Fee)[] made =
        [
            .. _rows.ExchangeItem.Select(offer => (offer.targetId,
                Coins(offer.requireInfos, need => ((int)need.currencyType, need.currencyValue)) * sure / offer.rate)),
            .. _rows.ItemMakeForNew.Select(recipe => ((long)recipe.ID,
                Coins(recipe.extraNeed, need => (need.currencyType, need.currencyValue)) * hundred / recipe.okRate)),
            .. _rows.NewItemMake.Select(recipe => ((long)recipe.ID,
                Coins(recipe.needInfo, need => ((int)need.currencyType, need.currencyValue)) * hundred / recipe.getRate[0])),
        ];
        // Only things that shops sell for stone can be compared; the check for emptiness keeps the
        // last one from passing on nothing.
        var sold = made.Where(way => shops.Contains(way.Thing)).ToList();
        Assert.NotEmpty(sold);
        // At least one coin below the cheapest shop.
        Assert.All(sold, way => Assert.InRange(way.Fee, 0, shops[way.Thing].Min() - 1));

        // Needs in other money, and those that are items, add nothing to the fee.
        static double Coins<T>(List<T> needs, Func<T, (int Money, int Amount)> cost) =>
            needs.Select(cost).Where(one => one.Money == stone).Sum(one => one.Amount);
    }

    /// <summary>Weak ones of its kind have gone for little.</summary>
    [Fact]
    public void AStrongPetIsPricedAsMerchantsPayForIt()
    {
        // Two weak foxes are sold first, so that the market has a record of low prices. Then the
        // same question is put with and without the score of a strong one, and the strong one is
        // really sold at the price named.
        const long fox = 1001, stone = (long)ECurrecyType.Stone;
        var player = _world.Players[1];
        player.Online = true;
        foreach (var level in new[] { 3, 5 })
            Sell(PetMaker.Make(_rows.GetMonsterByID(fox)!, level), 1);
        var strong = PetMaker.Make(_rows.GetMonsterByID(fox)!, 90);
        var all = Ask(new() { petId = fox, currecy = stone });
        var alike = Ask(new() { petId = fox, currecy = stone, score = strong.score });
        // The score must lift the usual price far above anything paid so far, while the figures
        // about past sales stay as they were.
        Assert.True(alike.usualPrice > 2 * all.highPrice);
        Assert.Equal((all.allPrice, all.lowPrice), (alike.allPrice, alike.lowPrice));
        Sell(strong, alike.usualPrice);

        // The seller is paid once somebody has come for it.
        void Sell(PetInfo pet, double price)
        {
            var offer = new Listing { Seller = 1, Pet = pet, Currency = stone, Until = _world.Now() + 9999 };
            // A price of 1 stands for "whatever merchants pay"; anything above is taken as given,
            // cut to whole coins. The listing has to exist first, because WorthOf values the
            // listing itself.
            offer.Price = price > 1 ? (long)price : (long)_world.Market.WorthOf(offer);
            _world.Market.Goods.Add(offer);
            // A buyer may take a while to come, so up to 60 passes are tried, and the assertion
            // after them fails if none came.
            for (var i = 0; i < 60 && !offer.IsSold; i++)
                _world.Market.Pass(1);
            Assert.True(offer.IsSold);
        }

        Other_NewShopGetPetPriceRecord.response Ask(Other_NewShopGetPetPriceRecord.request q) =>
            RuleTests.Ask<Other_NewShopGetPetPriceRecord.response>(player, q);
    }

    /// <summary>Where that is less than anything may cost, nobody has bought one.</summary>
    [Fact]
    public void AYoungPetIsPricedAsMerchantsPayForIt()
    {
        var player = _world.Players[1];
        player.Online = true;
        RuleTests.Ask<Other_GetNewShopBoothGoodType.response>(player, new Other_GetNewShopBoothGoodType.request());
        foreach (var kind in _rows.PetData.SelectMany(group => group.PetId).Distinct().Select(id => _rows.GetMonsterByID(id)!))
        {
            var pet = PetMaker.Make(kind, 1);
            foreach (var money in Terms.OfMarket)
            {
                var price = RuleTests.Ask<Other_NewShopGetPetPriceRecord.response>(player,
                    new Other_NewShopGetPetPriceRecord.request { petId = kind.ID, currecy = (long)money, score = pet.score });
                // The listing's worth is in the common value; dividing by the worth of one coin
                // turns it into the money asked about.
                var worth = _world.Market.WorthOf(new Listing { Pet = pet }) / Worth.Of(money, 1);
                // An answer of 0 names no price and is passed over. A worth of 100 allows 79 to
                // 100, if LeastPrice is no higher. Where the worth is below LeastPrice the range
                // is empty, so 0 is the only answer that passes.
                if (price.usualPrice > 0)
                    Assert.InRange(price.usualPrice, Math.Max(Terms.LeastPrice, worth * 0.8 - 1), worth);
            }
        }
    }

    [Fact]
    public void EveryCategoryAndEveryMoneyOfTheMarketHasGoods()
    {
        _world.Players[1].Online = true;
        foreach (var booth in _rows.ShopBoothName)
        {
            // Runs up to and including the count, as 0 is asked besides the groups: two groups
            // mean 0, 1 and 2, and a booth without any is still asked for 0.
            for (var group = 0; group <= booth.showGroupInfo.OrEmpty().Count; group++)
                Assert.NotEmpty(Kinds(new() { shopBoothNameId = booth.ID, groupIndex = group }));
            // Money is asked for without a group, so this doesn't demand goods for each pair of
            // group and money.
            foreach (var money in Terms.OfMarket)
                Assert.NotEmpty(Kinds(new() { shopBoothNameId = booth.ID, priceType = (long)money }));
        }

        List<long> Kinds(Other_GetNewShopBoothGoodType.request asked) =>
            RuleTests.Ask<Other_GetNewShopBoothGoodType.response>(_world.Players[1], asked).goodId!;
    }

    /// <summary>What a role of level 35 could wear best, then the lesser, then what it may hope for.</summary>
    [Fact]
    public void BeginsWithTheWeaponsForTheOneWhoLooks()
    {
        const int own = 35, weapons = 1;
        var booth = _rows.ShopBoothName[0].ID;
        (_world.Players[1].Online, _world.Players[1].Role.level) = (true, own);
        List<int> levels = [];
        // The number of pages is known only from an answer, so the loop begins with one and takes
        // over maxPage each time.
        for (long page = 1, pages = 1; page <= pages; page++)
        {
            var answer = RuleTests.Ask<Other_GetNewShopBoothGoodType.response>(_world.Players[1],
                new Other_GetNewShopBoothGoodType.request { shopBoothNameId = booth, groupIndex = weapons, page = page });
            levels.AddRange(answer.goodId!.Select(id => _rows.GetItemByID(id)!.level));
            pages = answer.maxPage;
        }

        // Builds the expected order from the levels received, for example 35, 30, 20, 40, 50.
        // Since all pages are joined first, the order must also hold from one page to the next.
        Assert.Equal([.. levels.Where(level => level <= own).OrderDescending(), .. levels.Where(level => level > own).Order()], levels);
        // The order alone would also hold for a list of poor weapons, so the first must be at most
        // ten levels below the player.
        Assert.InRange(levels[0], own - 10, own);
    }

    /// <summary>For weeks, while what has run out is replaced bit by bit.</summary>
    [Fact]
    public void WhateverMayBeTradedIsFoundOnTheMarket()
    {
        var (now, found) = (_world.Now(), new HashSet<long>());
        _world.Players[1].Online = true;
        for (var day = 0; day < 20; day++)
        {
            // Each request comes a day later than the last, which gives the market the chance to
            // renew its goods.
            _world.Now = () => now + day * 86400;
            RuleTests.Ask<Other_GetNewShopBoothGoodType.response>(_world.Players[1],
                new Other_GetNewShopBoothGoodType.request { shopBoothNameId = _rows.ShopBoothName[0].ID });
            // Only the last five days count, when the market has long been running; a thing need
            // be there on just one of them.
            if (day >= 15)
                found.UnionWith(_world.Market.Goods.Where(good => !good.IsPet).Select(good => good.Kind));
        }

        Assert.Contains(3003, found);
        // Left over are the names of things that are not bound, not barred from trade and no task
        // items, but were never seen. Cheques and skill books are excepted.
        Assert.Empty(_rows.Item.Where(row => row is { bind: 0, noLimitTrade: false, type: not (int)ItemType.TASK }
            && row.ID is not (Cheques.ChequeItem or Belongings.SkillBook) && !found.Contains(row.ID)).Select(row => row.nameTn));
    }

    /// <summary>New ones come one by one, all day long.</summary>
    [Fact]
    public void BountiesArePaidInEveryMoney()
    {
        var now = _world.Now();
        _world.Players[1].Online = true;
        for (var hour = 0; hour < 48; hour++)
        {
            _world.Now = () => now + hour * 3600;
            // Asked at each of 48 hours, so the number may neither run dry nor pile up: it stays
            // from 2 to 9 in every money.
            Assert.All(Terms.OfMarket, money =>
                Assert.InRange(RuleTests.Ask<NewRoleWTask_GetWtaskMarketInfo.response>(_world.Players[1],
                    new NewRoleWTask_GetWtaskMarketInfo.request { rewardCurrency = (long)money }).allIndex, 2, 9));
        }
    }

    /// <summary>Two cheques look alike, and what one went for says nothing about another.</summary>
    [Fact]
    public void ChequesAreSoldBySumAndNotByKind()
    {
        var player = _world.Players[1];
        player.Online = true;
        // Enough for both cheques, which take 20,500 together.
        _world.Bag.Earn(player, (ECurrecyType.Stone, 100_000));
        foreach (var sum in new[] { 20_000, 500 })
        {
            _world.Receive(player, new NewRole_MakeCheck.request { checktType = (long)ECurrecyType.Stone, checktValue = sum }, null);
            // Both cheques have the same itemId, so only the sum tells them apart; Single relies
            // on the two sums being different.
            var cheque = player.Items.Values.Single(item => item.checktValue == sum);
            _world.Receive(player, new Other_MyItemShopGoods.request
            {
                action = 2,
                itemIndex = cheque.itemIndex,
                itemNum = 1,
                currency = (long)ECurrecyType.Diamond,
                price = cheque.SumIn(ECurrecyType.Diamond),
            }, null);
        }

        var offers = RuleTests.Ask<Other_GetNewShopBoothGoodInfo.response>(player,
            new Other_GetNewShopBoothGoodInfo.request { type = 1, goodId = Cheques.ChequeItem }).newshopGoodInfo!;
        // Both offers are found under one goodId, but their contents must differ so that a buyer
        // can see which is which.
        Assert.Equal(2, offers.Select(offer => offer.content).Distinct().Count());
        for (var visit = 0; visit < 2; visit++)
            _world.Market.Pass(30);
        Assert.All(_world.Market.Goods.Where(good => good.Seller == player.Role.rid), good => Assert.True(good.IsSold));
        // Two cheques have just been sold for this very money, yet the record for their kind must
        // count none.
        Assert.Equal(0, RuleTests.Ask<Other_NewShopGetItemPriceRecord.response>(player, new Other_NewShopGetItemPriceRecord.request
        {
            itemId = Cheques.ChequeItem,
            currecy = (long)ECurrecyType.Diamond,
        }).allNum);
    }

    [Fact]
    public void NobodyCallsPetsToSellThem()
    {
        const int calls = 12;
        var (player, worth) = (_world.Players[1], new Worth(_rows));
        foreach (var call in _rows.PetData.SelectMany(group => group.CatchInfo.OrEmpty()).Where(call => call.itemId > 0))
        {
            // Each of the twelve pets is judged by itself and not on the average, so a single one
            // worth more than its price fails the test.
            for (var i = 0; i < calls; i++)
            {
                // Without this, Single would find the pets of earlier calls as well.
                player.Pets.Clear();
                _world.Bag.Give(player, call.itemId, call.itemNum);
                _world.Receive(player, new NewPet_CatchPetByBook.request { petId = call.petId }, null);
                var pet = player.Pets.Values.Single();
                // The most a pet may bring is the usual worth of all the items that the call uses
                // up.
                Assert.InRange(_world.Market.WorthOf(new() { Pet = pet }), 0, call.itemNum * worth.Usual(call.itemId));
            }
        }
    }

    /// <summary>A story that is given up begins anew, and brings the same again.</summary>
    [Fact]
    public void NobodyLivesFromStoriesGivenUp()
    {
        var worth = new Worth(_rows);
        // Stories that ask for nothing in needinfo are left out, and of the others the first entry
        // is taken as the price of giving up.
        foreach (var story in _rows.TaskExplan.Where(story => story.needinfo.OrEmpty().Count > 0))
        {
            var price = Worth.Of((ECurrecyType)story.needinfo[0].currencyType, story.needinfo[0].currencyValue);
            // The order matters, as gain is a running sum over the steps.
            var steps = _rows.Task.Where(task => Tasks.GroupOf(task.ID) == story.ID).OrderBy(task => task.ID).ToList();
            var gain = 0d;
            // Whoever has the reward of the last step has finished the story, so that one is not
            // counted.
            foreach (var task in steps.SkipLast(1))
            {
                // Stone is added as it is, being the unit of worth, and the other money is
                // converted. An item with a number of 0 counts as one piece.
                gain += task.reward.Sum(reward => reward.stone + Worth.Of(ECurrecyType.OnLine, reward.gold)
                    + Worth.Of(ECurrecyType.Diamond, reward.denar) + Worth.Of(ECurrecyType.Medal, reward.lockDenar)
                    + (reward.itemId > 0 ? worth.Of(reward.itemId) * Math.Max(1, reward.itemNum) : 0));
                // Checked after every step, since a player may stop at any: with a price of 100
                // and steps bringing 40, 50 and 20, the sums are 40, 90 and 110, and the third
                // fails.
                Assert.True(gain <= price,
                    $"TaskExplan {story.ID}: giving up costs {price:0} (needinfo), and step {task.step} has brought {gain:0} by then");
            }
        }
    }

    [Fact]
    public void NothingIsSoldForLessThanACoin()
    {
        _world.Receive(_world.Players[1], new Other_GetNewShopBoothGoodType.request { shopBoothNameId = 1, page = 1 }, null);
        Assert.NotEmpty(_world.Market.Goods);
        // The price is held against the number of pieces, so a listing of 50 must cost at least
        // 50.
        Assert.All(_world.Market.Goods, good => Assert.InRange(good.Price, good.Number, long.MaxValue));
    }

    [Fact]
    public void TheMallAsksWhatPeopleAsk() => Assert.All(_rows.ShopMall, good =>
    {
        var offers = _rows.Npc.SelectMany(npc => npc.npcArgs.OrEmpty()).Where(offer => offer.itemId == good.goodsId).ToList();
        // Things that no shop has pass. Otherwise one offer with the same money and price is
        // enough, even if others differ.
        Assert.True(offers.Count == 0 || offers.Exists(offer => ((int)offer.currency, offer.price) == (good.group, good.priceDefaultInit)),
            $"{_rows.GetItemByID(good.goodsId)!.nameTn} for {good.priceDefaultInit}");
    });

    [Fact]
    public void WhatSmithsSellCanBeWorn()
    {
        var player = _world.Players[1];
        // At the highest level, no piece can be refused because the player is too low.
        player.Role.level = _rows.HighestLevel;
        // Things without a row or with level 0 are passed over, and what several shops sell is
        // tried once.
        foreach (var kind in _rows.Npc.SelectMany(npc => npc.npcArgs.OrEmpty()).Select(good => _rows.GetItemByID(good.itemId))
            .Where(kind => kind is { level: > 0 }).DistinctBy(kind => kind!.ID))
        {
            _world.Bag.Give(player, kind!.ID, 1);
            var piece = player.Items.Values.First(item => item.itemId == kind.ID);
            _world.Receive(player, new ItemHandle_itemEquipOn.request { itemIndex = piece.itemIndex }, null);
            // Relies on the order of ItemStorge: places on the body begin at WEAPON, and a smaller
            // number means the piece was not put on.
            Assert.True(piece.itemStorge >= (long)ItemStorge.WEAPON, $"Nobody can wear {kind.nameTn}");
            // The next piece then finds no other in its place.
            player.Items.Clear();
        }
    }

    /// <summary>Whatever merchants have, others of them don't pay more for it, nor for the money on a cheque.</summary>
    [Fact]
    public void MerchantsDontBuyWhatTheyHaveSold()
    {
        var player = _world.Players[1];
        player.Online = true;
        player.Role.denar = 10_000_000;
        player.Role.gold = 10_000_000;
        player.Role.stone = 10_000_000;
        _world.Receive(player, new Other_GetNewShopBoothGoodType.request { shopBoothNameId = 1 }, null);
        // The listing's own money is converted, so goods offered in different money are measured
        // alike.
        Assert.All(_world.Market.Goods,
            good => Assert.InRange(_world.Market.WorthOf(good), 0, Worth.Of((ECurrecyType)good.Currency, good.Price)));
        var cheque = new Listing
        {
            Item = new() { itemId = Cheques.ChequeItem, overlay = 1, checktType = (long)ECurrecyType.OnLine, checktValue = 300 },
        };
        // Four for each unit of the 300 on the cheque, in the value where a stone counts as 1.
        Assert.Equal(1200, _world.Market.WorthOf(cheque));
    }

    /// <summary>Sellers go by the prices that the market names.</summary>
    [Fact]
    public void WhoeverAsksWhatThingsUsuallyGoForFindsABuyer()
    {
        var (player, worth, known) = (_world.Players[1], new Worth(_rows), 0);
        player.Online = true;
        _world.Receive(player, new Other_GetNewShopBoothGoodType.request { shopBoothNameId = 1 }, null);
        foreach (var thing in _world.Market.Goods.Where(good => good.Item != null).Select(good => good.Kind).Distinct())
        {
            foreach (var money in Terms.OfMarket)
            {
                var price = RuleTests.Ask<Other_NewShopGetItemPriceRecord.response>(player,
                    new Other_NewShopGetItemPriceRecord.request { itemId = thing, currecy = (long)money });
                // allPrice is the sum of all sales, so it is held against the worth of as many
                // pieces: three sales of a thing worth 10 may come to 30.1 at most. Without sales
                // the sum must be next to nothing.
                Assert.InRange(Worth.Of(money, price.allPrice), 0, worth.Of(thing) * price.allNum + 0.1);
                known += price.allNum > 0 ? 1 : 0;
            }
        }

        // Empty records would pass the check above, so at least 100 pairs of thing and money must
        // have sales.
        Assert.InRange(known, 100, int.MaxValue);
    }
}
