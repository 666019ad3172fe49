/*
 * Plays the client against the market of a simulated world: browsing, buying, bargaining, selling,
 * collecting the money and reading the records. The constructor gives the player money and 40 Oak,
 * and most tests then open the market through Visit. From there they click controls by path or
 * broadcast the event that a click on a list entry would raise, and let frames run until the
 * answer has reached the screen. Offers of others are placed by MarketOffers.Put, past the checks
 * of a sale, and goods whose Seller is 1 are the player's own. Checks look at both sides, the
 * world's goods and bags and the client's own controls and counts.
 */
using System.Globalization;
using System.Reflection;
using Server;

namespace Tests;

/// <summary>The market of the players, from the button to what the server takes and gives.</summary>
public sealed class MarketTests : IDisposable
{
    /// <summary>
    /// Oak and Crystal are kinds of item, Stone is the number of a currency. The player starts with
    /// Oak and without Crystal, so Owned(Crystal) counts what has been bought.
    /// </summary>
    private const long Oak = 3011, Crystal = 3013, Stone = 3;

    private readonly Rig _game = new();

    /// <summary>
    /// Later sums rest on these amounts: a purchase for 500 must leave 99,500. The frames let the
    /// client hear of money and goods before a test begins.
    /// </summary>
    public MarketTests()
    {
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 100_000), (ECurrecyType.Diamond, 100_000), (ECurrecyType.OnLine, 100_000));
        _game.World.Bag.Give(_game.Player, Oak, 40);
        _game.Frames(3);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Me and Owned read the client's own state, so a check on them also proves that the server's
    /// answer has arrived. Pile below reads the world's bag instead, and throws if no Oak is left.
    /// </summary>
    private static Role Me => Singleton<Role>.Instance;
    private static long Owned(long item) => Singleton<ItemLogic>.Instance.GetItemCount(item, 0);
    private ItemInfo Pile => _game.Player.Items.Values.First(item => item.itemId == Oak);

    [Fact]
    public void FindsEverythingThatIsWornAmongTheEquipment()
    {
        const long equipment = 1;
        // One row stands for each type of item that has a place to be worn, so a type missing from
        // the category shows up without offering every item.
        var worn = Common.m_Configs.Item.Where(row => ((ItemType)row.type).Place() != ItemStorge.NONE)
            .DistinctBy(row => row.type).ToList();
        worn.ForEach(row => _game.World.Put(row.ID, 1, 500, Stone));
        var found = new HashSet<long>();
        // The number of pages is known only from an answer, so the loop starts with one page and
        // takes maxPage from each reply. With a maxPage of 3 it asks for pages 1, 2 and 3 and
        // stops.
        for (var (page, pages) = (1L, 1L); page <= pages; page++)
        {
            var answer = _game.World.Market.Browse(_game.Player,
                new Other_GetNewShopBoothGoodType.request { shopBoothNameId = equipment, page = page })
                .OfType<Other_GetNewShopBoothGoodType.response>().Single();
            // A page may come without a list, which OrEmpty turns into an empty one.
            found.UnionWith(answer.goodId.OrEmpty());
            pages = answer.maxPage;
        }

        Assert.DoesNotContain(worn, row => !found.Contains(row.ID));
    }

    [Fact]
    public void BargainsWithAFriendInTheirUsualLetters()
    {
        var (me, friend) = (_game.World.Friends.UidOf(_game.Player), Server.Market.FirstMerchant);
        _game.World.Friends.Befriend(me, friend);
        _game.Frames(3);
        _game.Open<UINegotiateScreen>(new UINegotiateScreenParameter(friend, "link"));
        _game.Click("UINegotiate/btn");
        // The letters must open on the page of friends with this friend chosen. The world is
        // checked as well: the friend must not have landed among the strangers.
        var letters = (UINewMailCtrl)_game.Until(GameUIManager.Instance.GetUI<UINewMailScreen>).ctrl;
        _game.Until(() => letters.rightCtrl.HaoYouCtrl.GetActiveEx() ? "chosen" : null);
        Assert.Equal(friend, ((LetterPage)letters.rightCtrl.HaoYouCtrl.screenBase!).targetRid);
        Assert.DoesNotContain(friend, _game.World.Friends.PostOf(me).Strangers);
    }

    [Fact]
    public void AMerchantLetsThePriceOfAGoodDownOnce()
    {
        var offer = _game.World.Put(Oak, 3, 5000, Stone);
        // Put names an absent seller, so the good is handed to a merchant and opened to bargaining
        // before the letter is made from its seller and index.
        var good = _game.World.Market.Goods.Single(good => good.Index == offer.uniqueIndex);
        (good.Seller, good.CanBargain) = (Server.Market.FirstMerchant, true);
        var letter = StringUtil.GetShopBoothLink(good.Seller, BourseGoods.Items, good.Index, "", "#ffffff");
        // The same letter is sent twice. The first answer names 4500, a tenth less than 5000; the
        // second is a refusal, and the price must still be 4500 after it.
        foreach (var answer in new[] { "4500 石幣", "公道" })
        {
            Assert.Contains(answer, _game.World.Market.Haggle(good.Seller, letter));
            Assert.Equal(4500, good.Price);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ShowsTheNewPriceOnceTheSellerHasWritten(bool asStranger)
    {
        var offer = _game.World.Put(Oak, 3, 5000, Stone);
        var goods = Visit().bourseBuyCtrl.bourseRightCtrl.bourseGoodsCtrl;
        EventManager.OnClickBourseCategoryItem.BroadcastMessage((int)Oak);
        _game.Until(() => Shows("5000"));
        // The price changes in the world without a word to the client. The seller's letter is what
        // must make the open list ask again, whether it comes from a friend or a stranger.
        _game.World.Market.Goods.Single(good => good.Index == offer.uniqueIndex).Price = 4500;
        _game.World.Letters.Write(Server.Market.FirstMerchant, _game.World.Friends.UidOf(_game.Player), "4500", asStranger);
        _game.Frames(5);
        Assert.NotNull(Shows("4500"));

        // Gives null while no visible label has exactly this text, which keeps Until waiting.
        Label? Shows(string price) => goods.Node.AllDown<Label>(hidden: false).Find(label => label.Text == price);
    }

    [Fact]
    public void ShowsNoGoodThatHasGone()
    {
        var offer = _game.World.Put(Oak, 3, 500, Stone);
        var market = Visit();
        // Until goes on while its function gives null, so the word "kinds" just means that the
        // wait is over. The kinds must be there before one of them is picked.
        _game.Until(() => market.bourseBuyCtrl.bourseRightCtrl.bourseCategoryCtrl.reuseLayout.cellCount > 0 ? "kinds" : null);
        EventManager.OnClickBourseCategoryItem.BroadcastMessage((int)Oak);
        var goods = market.bourseBuyCtrl.bourseRightCtrl.bourseGoodsCtrl.reuseLayout;
        _game.Until(() => goods.cellCount > 0 ? "goods" : null);
        var shown = goods.cellCount;
        // Taken away in the world alone, so the client still lists the offer. The order that
        // follows fails, and that failure must remove the row: the count falls by exactly one.
        _game.World.Market.Goods.RemoveAll(good => good.Index == offer.uniqueIndex);
        EventManager.OnClickBourseBuyItem.BroadcastMessage(offer, BourseGoods.Items);
        _game.Until(() => goods.cellCount == shown - 1 ? "one less" : null);
    }

    [Fact]
    public void NamesUsualPricesInDiamondsUntilAnotherMoneyIsChosen()
    {
        var offer = _game.World.Put(Oak, 3, 500, Stone);
        var goods = Visit().bourseBuyCtrl.bourseRightCtrl.bourseGoodsCtrl;
        // Leaves an offer in Stone as the only Oak on the market. The first question about usual
        // prices must be for diamonds all the same, and change to Stone with the toggle.
        _game.World.Market.Goods.RemoveAll(good => good.Kind == Oak && good.Index != offer.uniqueIndex);
        EventManager.OnClickBourseCategoryItem.BroadcastMessage((int)Oak);
        _game.Until(() => goods.txtAverage.Text.Length > 0 ? "a price" : null);
        Assert.Equal((long)ECurrecyType.Diamond, _game.Sent<Other_NewShopGetItemPriceRecord.request>().currecy);
        _game.Click("bourseBuyCtrl/toggle5");
        _game.Frames(10);
        Assert.Equal(Stone, _game.Sent<Other_NewShopGetItemPriceRecord.request>().currecy);
    }

    [Fact]
    public void OffersTheRoleNothingOfItsOwn()
    {
        var offer = _game.World.Put(Oak, 3, 10, (long)ECurrecyType.Diamond);
        // The offer becomes the player's own and open to bargaining, so a missing btnNegotiate
        // can't be put down to a good without haggling.
        var good = _game.World.Market.Goods.Single(good => good.Index == offer.uniqueIndex);
        (good.Seller, good.CanBargain) = (1, true);
        var market = Visit();
        EventManager.OnClickBourseCategoryItem.BroadcastMessage((int)Oak);
        var shown = market.bourseBuyCtrl.bourseRightCtrl.bourseGoodsCtrl.reuseLayout;
        _game.Until(() => shown.cellCount > 0 ? "goods" : null);
        _game.Frames(3);
        // Single also proves that no other visible row lacks its buy button: just the player's own
        // row does.
        Assert.False(Assert.Single(shown.Node.AllDown<UIBourseGoodsItemCtrl>(hidden: false), row => !row.buy.GetActiveEx())
            .btnNegotiate.GetActiveEx());
    }

    [Fact]
    public void AWheelTurnsWhileTheServerTakesItsTime()
    {
        Visit();
        _game.Frames(60);
        // Clicks the tab and lets the answer go missing. The wheel must not show at once, but
        // after 60 frames it must, and another click must not stop it; losing the line does.
        _game.LoseTheAnswer("tog3");
        Assert.False(Turns());
        _game.Frames(60);
        Assert.True(Turns());
        _game.Click("tog3");                                               // in impatience
        Assert.True(Turns());
        _game.LoseTheLine();
        Assert.False(Turns());

        // Also false when there is no node named Waiting.
        bool Turns() => GameUIManager.Instance.uiCanvas.Node.Find("Waiting") is { Active: true };
    }

    [Fact]
    public void ListsTodayAmongTheRecordsOnceSomethingIsBought()
    {
        var offer = _game.World.Put(Crystal, 3, 500, Stone);
        var market = Visit();
        _game.Click("tog3");
        _game.Click("bourseRecordCtrl/togItem");
        _game.Frames(5);
        Assert.Equal(0, market.bourseRecordCtrl.reuseLayout.cellCount);
        _game.Until(() => market.bourseRecordCtrl.Node.Down<EmptyNote>()!.Node.Get<Label>() is { Enabled: true } note ? note : null);
        _game.Click("tog1");
        // Bought while another tab is open, so the records must be asked for anew on return. The
        // purchase adds one row, that of today.
        EventManager.OnClickBourseBuyItem.BroadcastMessage(offer, BourseGoods.Items);
        _game.Frames(5);
        _game.Click("tog3");
        Assert.Equal(1, market.bourseRecordCtrl.reuseLayout.cellCount);
    }

    [Fact]
    public void StaysWithTheMonthThatIsLookedAtWhenSomethingIsSold()
    {
        // This is 2027-01-15 in UTC. The clock reads the local variable, so raising it in the loop
        // moves the world's time: one purchase falls on that day, the other 40 days later, on
        // 2027-02-24.
        var now = 1_800_000_000L;
        _game.World.Now = () => now;
        foreach (var days in new[] { 0, 40 })
        {
            now += days * 86400;
            var offer = _game.World.Put(Crystal, 3, 500, Stone);
            // ToList goes through the whole result; a sequence that is made lazily would otherwise
            // buy nothing.
            _ = _game.World.Market.Buy(_game.Player, new() { uniqueIndex = offer.uniqueIndex }).ToList();
        }

        Visit();
        _game.Click("tog3");
        _game.Click("bourseRecordCtrl/togItem");
        _game.Frames(5);
        // Entry 1 is the second month of the list, and since the newest comes first, that is
        // January. The news of a sale pushed below refreshes the records and must not jump back to
        // February.
        EventManager.OnClickDropDownItem.BroadcastMessage("", 1, false, "BourseRecord");
        _game.Frames(3);
        Assert.Equal("2027-01-15", Day());
        TwoRoles.Push(new Other_NewShopSendRedTip.request(), 1);
        _game.Frames(5);
        Assert.Equal("2027-01-15", Day());

        string Day() => _game.Find("bourseRecordCtrl/cellClone0/txt").Get<Label>()!.Text;
    }

    [Theory]
    [InlineData("reuseLayout/cellClone1/toggle")]                           // another booth
    [InlineData("toggle4")]                                                 // another currency
    public void GoodsGoAsSoonAsOthersAreAskedFor(string chosen)
    {
        Visit();
        _game.Frames(10);
        var kinds = ((UIBourseCtrl)GameUIManager.Instance.GetUI<UIBourseScreen>()!.ctrl).bourseBuyCtrl.bourseRightCtrl.bourseCategoryCtrl;
        // Makes sure that there is something to clear. The answer to the next click is lost, so
        // the list can be empty only because the click itself emptied it.
        Assert.NotEmpty(kinds.reuseLayout.Node.AllDown<UIBourseCategoryItemCtrl>(hidden: false));
        _game.LoseTheAnswer("bourseBuyCtrl/" + chosen);
        Assert.Empty(kinds.reuseLayout.Node.AllDown<UIBourseCategoryItemCtrl>(hidden: false));
    }

    [Fact]
    public void GoesOnWithTheChosenCurrencyAfterALostLine()
    {
        Visit();
        // The currency is chosen while the line is down. Once it is back, the latest request for
        // goods must carry that choice and not the one from before.
        _game.LoseTheLine(() => _game.Click("bourseBuyCtrl/toggle4"));
        Assert.Equal((long)ECurrecyType.OnLine, _game.Sent<Other_GetNewShopBoothGoodType.request>().priceType);
    }

    [Fact]
    public void AsksForAThingBeforeItsPrice()
    {
        Visit();
        _game.Click("tog2");
        _game.Frames(5);
        _game.Click("bourseAddedCtrl/btnSell");
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.ChooseItemFirst)));
    }

    /// <summary>
    /// Opens the market and runs frames for its first answers. The returned controller leads to the
    /// pages whose fields the tests read, while clicks go by path.
    /// </summary>
    private UIBourseCtrl Visit()
    {
        var market = _game.Open<UIBourseScreen>(new UIBourseScreenParameter(false));
        _game.Frames(10);
        return (UIBourseCtrl)market.ctrl;
    }

    [Fact]
    public void SellsWhatTheQuestionNamedAndPaysOutLessTheTax()
    {
        var market = Visit();
        _game.Click("tog2");
        _game.Frames(5);
        // Choosing the pile starts with one piece and add makes it two, so 38 of the 40 Oak stay.
        // Toggle 3 stands for Stone, as the currency sent shows.
        _game.Click("bourseAddedCtrl/cellClone0/btn");
        _game.Click("bourseAddedCtrl/add");
        market.bourseStallCtrl.bourseAddedCtrl.content[3].NewIsOn = true;
        _game.Frames(5);
        // It begins with what others have paid.
        var price = 2 * long.Parse(market.bourseStallCtrl.bourseAddedCtrl.txtAverage.Text, CultureInfo.InvariantCulture);
        _game.Click("bourseAddedCtrl/btnSell");
        _game.Click("mBtnYes");
        _game.Frames(5);
        Assert.Equal((38L, price, Stone),
            (Owned(Oak), _game.Sent<Other_MyItemShopGoods.request>().price, _game.Sent<Other_MyItemShopGoods.request>().currency));

        // Somebody buys at a fair price, and the open stall tells.
        _game.World.Pass(30);
        _game.Frames(5);
        Assert.True(market.tishi.GetActiveEx());
        // A round price makes the payout easy to check: 1000 less 2 percent is 980. It is set in
        // the world alone, so the stall is asked for again before the money is collected.
        _game.World.Market.Goods.Single(good => good.Seller == 1).Price = 1000;
        ClientSendProtocolMsg.SendMyItemShopGoods(1, 0, 0);
        _game.Frames(5);
        // Read just before collecting, so that the difference is the payout alone. The mark on the
        // market must go out with it.
        var before = Me.roleAttr.stone;
        _game.Click("bourseStallCtrl/cellClone0/btnGet");
        var question = (UIConfirmMsgBoxCtrl)_game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>).ctrl;
        Assert.Contains("980", question.mTxtContent.Text);
        _game.Click("mBtnYes");
        _game.Frames(5);
        Assert.Equal((before + 980, false), (Me.roleAttr.stone, market.tishi.GetActiveEx()));
    }

    /// <summary>
    /// Both cases type 99. The spear is in cell 0 and gets no added sales; its usual price in
    /// diamonds lies well above 99, hence SoldForLess. The Oak in cell 1 has sold at 20 for 10
    /// pieces, 2 Stone each, hence SoldForMore.
    /// </summary>
    [Theory]
    [InlineData(1, 3, ECurrecyType.Stone, TextId.SoldForMore)]
    [InlineData(0, 0, ECurrecyType.Diamond, TextId.SoldForLess)]
    public void SaysWhatAThingUsuallyGoesForBeforeItIsSoldForMuchLessOrMore(int place, int toggle, ECurrecyType money, TextId warning)
    {
        const long spear = 1204;
        _game.World.Bag.Give(_game.Player, spear, 1);
        var market = Visit();
        // Small piles of cheap things bring no diamonds.
        var sales = (List<Sale>)typeof(Market).GetField("Sales", BindingFlags.NonPublic | BindingFlags.Instance)!
            .GetValue(_game.World.Market)!;
        sales.AddRange(_game.Player.Items.Values.Where(thing => thing.itemId != spear)
            .Select(thing => new Sale { Time = _game.World.Now(), Currency = (long)money, Price = 20, Kind = thing.itemId, Number = 10 }));
        _game.Click("tog2");
        _game.Frames(5);
        _game.Click($"bourseAddedCtrl/cellClone{place}/btn");
        market.bourseStallCtrl.bourseAddedCtrl.content[toggle].NewIsOn = true;
        _game.Frames(5);
        TypeNines(2);
        _game.Click("bourseAddedCtrl/btnSell");
        var question = (UIConfirmMsgBoxCtrl)_game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>).ctrl;
        var usual = double.Parse(market.bourseStallCtrl.bourseAddedCtrl.txtAverage.Text, CultureInfo.InvariantCulture);
        // The warning comes at the end of the question, so only the ending is compared. It must
        // name the same usual price as the page.
        Assert.EndsWith(Text(warning, StringUtil.CurrecyToString(money, "")!, usual), question.mTxtContent.Text);
    }

    /// <summary>A thing of little worth, which the market doesn't take for less.</summary>
    [Fact]
    public void TheLeastPossiblePriceIsNotCalledTooHigh()
    {
        const int diamonds = 0;
        var market = Visit();
        ((List<Sale>)typeof(Market).GetField("Sales", BindingFlags.NonPublic | BindingFlags.Instance)!.GetValue(_game.World.Market)!)
            .Add(new() { Time = _game.World.Now(), Currency = (long)ECurrecyType.Diamond, Price = 20, Kind = Oak, Number = 10 });
        _game.Click("tog2");
        _game.Frames(5);
        _game.Click("bourseAddedCtrl/cellClone0/btn");
        market.bourseStallCtrl.bourseAddedCtrl.content[diamonds].NewIsOn = true;
        _game.Frames(5);
        // Sales of 10 pieces for 20 make 2 each, yet the page offers one piece for 10, the least
        // the market takes. That is five times the usual price, and the question must still come
        // without a warning, which is why its whole text is compared.
        Assert.Equal("2", market.bourseStallCtrl.bourseAddedCtrl.txtAverage.Text);
        _game.Click("bourseAddedCtrl/btnSell");
        var question = (UIConfirmMsgBoxCtrl)_game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>).ctrl;
        var unit = StringUtil.CurrecyToString(ECurrecyType.Diamond, "")!;
        Assert.Equal(Text(TextId.AskToSell, DataManager.Instance.GetItemNameById(Oak), 1, unit, 10), question.mTxtContent.Text);
    }

    [Fact]
    public void MarksTheTabWhereMoneyWaits()
    {
        var stall = Visit().bourseStallCtrl;
        _game.Click("tog2");
        var pet = PetMaker.Make(Common.m_Configs.GetMonsterByID(1002)!, 5);
        // A pet already sold whose money has not been collected. It goes into the list directly,
        // so the client has to be told by the message that follows; the mark must be on the pets'
        // tab and not on the items'.
        _game.World.Market.Goods.Add(new() { Seller = 1, Pet = pet, Currency = Stone, Price = 50, IsSold = true });
        _game.Player.Send(new Other_NewShopSendRedTip.request { hasTip = true });
        _game.Frames(5);
        Assert.Equal((false, true), (stall.tishiItem.GetActiveEx(), stall.tishiPet.GetActiveEx()));
    }

    [Fact]
    public void MarksItsButtonForWhatWasSoldWhileTheLineWasLost()
    {
        // The sale happens while the client can't hear of it, so the mark has to come from what is
        // asked after the line is back.
        _game.LoseTheLine(() => _game.World.Market.Goods.Add(new() { Seller = 1, Currency = Stone, Price = 50, IsSold = true }));
        Assert.True(((UIFunctionsCtrl)_game.Until(GameUIManager.Instance.GetUI<UIFunctionsScreen>).ctrl).jysTiShi.GetActiveEx());
    }

    [Fact]
    public void TellsOnceThatNobodyHasBoughtAnOfferInTime()
    {
        var market = Visit();
        _game.Click("tog2");
        _game.Frames(5);
        _game.Click("bourseAddedCtrl/cellClone0/btn");
        _game.Click("bourseAddedCtrl/btnSell");
        _game.Click("mBtnYes");
        _game.Frames(5);
        // At the highest price nobody buys, and the time is set to run out now. The client's
        // serverTime is set to the same moment, because the label is worked out from it.
        var offer = _game.World.Market.Goods.Single(good => good.Seller == 1);
        (offer.Price, offer.Until) = (int.MaxValue, Role.serverTime = _game.World.Now());
        // Time passes twice after the end, and Single on the log proves that the player is told
        // once and not at each pass.
        _game.World.Pass(30);
        _game.World.Pass(30);
        _game.Frames(5);
        Assert.Equal(Text(TextId.SaleIsOver), _game.Find("bourseStallCtrl/cellClone0/timeData").Get<Label>()!.Text);
        var name = DataManager.Instance.GetItemNameById(Oak);
        Assert.Single(_game.Log, line => line.Contains(Text(TextId.GoodIsLeft, name)));
    }

    [Theory]
    [InlineData("togPet", 2)]
    [InlineData("togItem", 1)]
    public void TheRecordsBeginWithTheDaysOfTheNewestMonth(string page, int kind)
    {
        var market = Visit();
        _game.Click("tog3");
        _game.Click($"bourseRecordCtrl/{page}");
        // The answer is made up here and broadcast without the server. Of its three days the two
        // in March are shown, the later one first, and 2027-02-28 is left to its own month.
        EventManager.SprotoBroadcastMessage(new Other_NewShopGetRecordDate.response
        {
            type = kind,
            dateList = ["2027-02-28", "2027-03-02", "2027-03-17"],
        });
        _game.Frames(5);
        Assert.Equal(["2027-03-17", "2027-03-02"], market.bourseRecordCtrl.Node.AllDown<UIBourseRecordItemCtrl>(hidden: false)
            .Select(day => Texts.Clean(day.txt.Text)));
    }

    [Fact]
    public void NoTradesAreToldOnlyOfTheKindThatIsShown()
    {
        var market = Visit();
        _game.Click("tog3");
        _game.Frames(5);
        var record = market.bourseRecordCtrl;
        record.togPet.NewIsOn = true;
        // Pets are shown, so an empty answer about items must change nothing. The empty answer
        // about pets is the one that brings out the list.
        EventManager.SprotoBroadcastMessage(new Other_NewShopGetRecordDate.response { type = BourseGoods.Items });
        Assert.False(record.reuseLayout.GetActiveEx());
        EventManager.SprotoBroadcastMessage(new Other_NewShopGetRecordDate.response { type = BourseGoods.Pets });
        Assert.True(record.reuseLayout.GetActiveEx());
    }

    [Fact]
    public void ADayWithoutPurchasesBeginsWithItsSales()
    {
        var day = (UIRecordCtrl)_game.Open<UIRecordScreen>(new UIRecordScreenParameter(BourseGoods.Items, "2026-12-01")).ctrl;
        // Nothing was bought on this day, so the page turns to the sales by itself. It may do so
        // once: after the player goes back to the purchases it must stay there.
        _game.Until(() => day.togSell.IsOn ? day : null);
        day.togBuy.NewIsOn = true;
        _game.Frames(10);
        Assert.True(day.togBuy.IsOn);
    }

    [Fact]
    public void AnOpenDayListsWhatIsSoldMeanwhile()
    {
        _game.World.Now = () => 1_800_000_000;
        var today = new UIRecordScreenParameter(BourseGoods.Items, "2027-01-15");
        var rows = ((UIRecordCtrl)_game.Open<UIRecordScreen>(today).ctrl).reuseLayout;
        // The buyer owns exactly the price of 500. The offer is then made the player's own, so
        // that the purchase counts as the player's sale on the day that is already open,
        // 2027-01-15.
        var (offer, buyer) = (_game.World.Put(Crystal, 3, 500, Stone), _game.World.Create(new() { rid = 5, name = "月見草", stone = 500 }));
        _game.World.Market.Goods.Single(good => good.Index == offer.uniqueIndex).Seller = 1;
        _ = _game.World.Market.Buy(buyer, new() { uniqueIndex = offer.uniqueIndex }).ToList();
        _game.Frames(5);
        Assert.Equal(1, rows.cellCount);
    }

    [Fact]
    public void BuysAnOfferForItsPriceOrNotAtAll()
    {
        var offer = _game.World.Put(Crystal, 3, 500, Stone);
        var market = Visit();
        _game.Until(() => market.bourseBuyCtrl.bourseRightCtrl.bourseCategoryCtrl.reuseLayout.cellCount > 0 ? "kinds" : null);
        EventManager.OnClickBourseBuyItem.BroadcastMessage(offer, BourseGoods.Items);
        // The pieces reach the client after the order is answered. The price is for the whole
        // offer: 100,000 less 500 leaves 99,500 for 3 pieces.
        _game.Until(() => Owned(Crystal) == 3 ? "bought" : null);
        Assert.Equal(99_500, Me.roleAttr.stone);

        // It is gone now: a second order costs nothing.
        EventManager.OnClickBourseBuyItem.BroadcastMessage(offer, BourseGoods.Items);
        _game.Frames(5);
        Assert.Equal((3L, 99_500L), (Owned(Crystal), Me.roleAttr.stone));

        // Nor does one that the role can't pay.
        EventManager.OnClickBourseBuyItem.BroadcastMessage(_game.World.Put(Crystal, 3, 99_501, Stone), BourseGoods.Items);
        // The offer costs 99,501, one more than the player has, so both counts must stay as they
        // were.
        _game.Frames(5);
        Assert.Equal((3L, 99_500L), (Owned(Crystal), Me.roleAttr.stone));
    }

    /// <summary>
    /// Each row breaks one rule: more than the 40 pieces owned, no piece at all, a price under the
    /// least of 10, two currencies that are not accepted, and a price too large to be kept.
    /// </summary>
    [Theory]
    [InlineData(41, 100, Stone)]
    [InlineData(0, 100, Stone)]
    [InlineData(1, 9, Stone)]
    [InlineData(1, 100, 8)]
    [InlineData(1, 100, 0)]
    [InlineData(1, long.MaxValue, Stone)]
    public void RefusesWhatCannotBeSold(long number, long price, long currency)
    {
        // Sent without the page, whose controls would not let such values through, so it is the
        // server that has to refuse. Nothing may leave the bag and no good may appear.
        ClientSendProtocolMsg.SendMyItemShopGoods(Pile.itemIndex, number, currency, price, true, 0);
        _game.Frames(5);
        Assert.Equal((40L, 0), (Owned(Oak), _game.World.Market.Goods.Count(good => good.Seller == 1)));
    }

    [Fact]
    public void KeepsThePriceOfAllPiecesWithinItsField()
    {
        Visit();
        _game.Click("tog2");
        _game.Frames(5);
        _game.Click("bourseAddedCtrl/cellClone0/btn");
        var page = _game.Find("bourseAddedCtrl").Get<UIBourseAddedCtrl>()!;
        // Ten nines make 9,999,999,999, which doesn't fit an int; the total must stop at
        // 2,147,483,647 instead of running over.
        TypeNines(10);
        Assert.Equal($"{int.MaxValue}", page.txtsellEnd.Text);

        // The keypad is still open, and the button beside it does what it says.
        _game.Click("bourseAddedCtrl/btnSell");
        Assert.Equal((false, true),
            (GameUIManager.Instance.IsHasUI<UIInputNumberPopupScreen>(), GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>()));
    }

    /// <summary>
    /// Opens the keypad of the given page and presses its nine as often as asked, so 2 gives 99.
    /// Frames run after each press so that it counts by itself. The keypad is left open, which
    /// KeepsThePriceOfAllPiecesWithinItsField relies on.
    /// </summary>
    private void TypeNines(int times, string page = "bourseAddedCtrl")
    {
        _game.Click($"{page}/input");
        var nine = ((UIInputNumberPopupCtrl)_game.Until(GameUIManager.Instance.GetUI<UIInputNumberPopupScreen>).ctrl).btnList[9];
        for (var i = 0; i < times; i++)
        {
            _game.Window.Click(nine.Node);
            _game.Frames(3);
        }
    }

    [Fact]
    public void OffersMoreOfAPileThatGrows()
    {
        _game.World.Bag.Give(_game.Player, Crystal, 1);
        Visit();
        _game.Click("tog2");
        _game.Frames(5);
        _game.Click("bourseAddedCtrl/cellClone1/btn");
        var page = _game.Find("bourseAddedCtrl").Get<UIBourseAddedCtrl>()!;
        // With one piece owned there is nothing to add. When a second arrives the choice must be
        // kept and add work once more, up to the new limit of 2.
        Assert.Equal(("1", false), (page.sellNum.Text, page.add.Interactable));
        _game.World.Bag.Give(_game.Player, Crystal, 1);
        _game.Frames(5);
        _game.Click("bourseAddedCtrl/add");
        Assert.Equal(("2", false), (page.sellNum.Text, page.add.Interactable));
    }

    [Fact]
    public void AsksNoLongerAboutWhatIsUsedUp()
    {
        Visit();
        _game.Click("tog2");
        _game.Frames(5);
        _game.Click("bourseAddedCtrl/cellClone0/btn");
        _game.Click("bourseAddedCtrl/btnSell");
        _game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>);
        // Copied with ToList because Take changes the bag while the loop runs over it. Once the
        // pile is gone, the open question must close.
        foreach (var pile in _game.Player.Items.Values.ToList())
            _game.World.Bag.Take(_game.Player, pile, pile.overlay);
        _game.Frames(5);
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SellsAPetOutOfTheDepot(bool isNewDepot)
    {
        // Set before the market is opened, so that the page is built for the kind of depot under
        // test.
        Common.m_Configs.GetConfig().openNewPetDepot = isNewDepot;
        var stored = _game.Player.Depot.Pets;
        Depots.Place(stored, PetMaker.Make(Common.m_Configs.GetMonsterByID(1002)!, 5), 1);
        var market = Visit();
        _game.Click("tog2");
        _game.Click("togPet");
        _game.Frames(5);
        _game.Click("bourseAddedPetCtrl/reuseLayout/cellClone0/btn");
        _game.Click("bourseAddedPetCtrl/btnSell");
        _game.Click("mBtnYes");
        _game.Frames(10);
        // The pet must leave the depot in the world, stand among the goods under its kind and fill
        // a place in the stall, and no cell of the depot may go on showing it.
        Assert.Empty(stored);
        Assert.Equal(1002, _game.World.Market.Goods.Single(good => good.Seller == 1).Kind);
        var good = _game.Until(() => market.bourseStallCtrl.Node.AllDown<UIBourseStallItemCtrl>(hidden: false)
            .FirstOrDefault(place => place.item.Active));
        Assert.Equal(Text(TextId.RebirthsAndLevel, 0, 5), good.CommonPetCtrl.txtNum!.Text);
        Assert.DoesNotContain(market.bourseStallCtrl.bourseAddedPetCtrl.reuseLayout.Node.AllDown<UIBourseAddedPetItemCtrl>(hidden: false),
            cell => cell.petCtrl.GetActiveEx());
    }

    [Fact]
    public void ShowsThePetsOfAPageThatWasTurnedToWhileTheLineWasLost()
    {
        // A page holds 20 places, so place 21 is the first on the second page.
        const long firstOfSecondPage = 21;
        _game.Player.Role.petDepotPlace = 2;
        // The number of pages is raised in the world above and told to the client here, or the
        // client would know of no second page to turn to.
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, petDepotPlace = 2 } });
        Depots.Place(_game.Player.Depot.Pets, PetMaker.Make(Common.m_Configs.GetMonsterByID(1002)!, 5), firstOfSecondPage);
        var page = Visit().bourseStallCtrl.bourseAddedPetCtrl;
        _game.Click("tog2");
        _game.Click("togPet");
        _game.Frames(5);
        // The page is turned while nothing can be fetched. Its one pet must show once the line is
        // back, without another click.
        _game.LoseTheLine(() => _game.Click("bourseAddedPetCtrl/btnRight"));
        Assert.Single(page.reuseLayout.Node.AllDown<UIBourseAddedPetItemCtrl>(hidden: false), cell => cell.petCtrl.GetActiveEx());
    }

    /// <summary>The keypad goes further than the buttons beside it.</summary>
    [Fact]
    public void DimsTheButtonThatRaisesThePriceOfAPetNoFurther()
    {
        const int highest = 4;
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1001)!, 5);
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1002)!, 5);
        _game.Frames(3);
        var page = Visit().bourseStallCtrl.bourseAddedPetCtrl;
        _game.Click("tog2");
        _game.Click("togPet");
        _game.Frames(5);
        _game.Click("bagLayout/cellClone1/btn");
        _game.Frames(5);
        // Shows that the button was usable before, so its dimming below comes from the price. At
        // 9999 subtract must still work while add does not.
        Assert.True(page.add.Interactable);
        TypeNines(highest, "bourseAddedPetCtrl");
        Assert.Equal(("9999", true, false), (page.currencyNum.Text, page.subtract.Interactable, page.add.Interactable));
    }

    [Fact]
    public void ForgetsAPetThatHasGone()
    {
        foreach (var kind in new long[] { 1001, 1002 })
            _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(kind)!, 5);
        _game.Frames(3);
        Visit();
        _game.Click("tog2");
        _game.Click("togPet");
        _game.Frames(5);
        _game.Click("bagLayout/cellClone1/btn");
        _game.Click("bourseAddedPetCtrl/btnSell");
        _game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>);
        // The newest pet has the highest key and is the one chosen in cell 1. Letting it go while
        // the question is open must close the question.
        ClientSendProtocolMsg.SendDropPet(_game.Player.Pets.Keys.Max(), Role.realCurLoginRid);
        _game.Frames(5);
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
    }
}

/// <summary>
/// Places offers without going through a sale, so neither price nor currency is checked and
/// nobody's bag changes. The index starts at 1,000,000 plus the number of goods: in a market of 12
/// it is 1,000,012. The offer runs out 1000 seconds from the world's present time, which matters to
/// tests that move the clock. What is returned is the form that the client's lists and buying
/// events work with; its uniqueIndex finds the listing again.
/// </summary>
internal static class MarketOffers
{
    /// <summary>An offer of somebody who is not in the game.</summary>
    public static newshopTypeListInfo Put(this World world, long item, long number, long price, long currency)
    {
        var good = new Listing
        {
            Index = 1_000_000 + world.Market.Goods.Count,
            Seller = 77,
            Until = world.Now() + 1000,
            Currency = currency,
            Price = price,
            Item = new() { itemId = item, overlay = number },
        };
        world.Market.Goods.Add(good);
        return good.Offer();
    }
}
