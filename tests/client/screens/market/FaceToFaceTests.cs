/*
 * Opens a trade between the client's player and a second role of the same simulated world, then
 * checks what the window shows and which goods change hands. The constructor brings both roles to
 * an open trade window, and the tests go on from there. The client's side mostly acts through
 * clicks, while the partner's messages go straight into World.Receive, usually by way of Partner
 * and Lay. Frames have to run in between for the screens to catch up with the world. Results are
 * read from the bags in the world, the client's log and the open screens.
 */
using Server;

namespace Tests;

/// <summary>Two players trade: the client on one side, another role of the same world on the other.</summary>
public sealed class FaceToFaceTests : IDisposable
{
    /// <summary>
    /// Each kind starts on one side, Oak with the client's player and Honey with the partner, so a
    /// piece on the other side has come through the trade.
    /// </summary>
    private const long Oak = 3011, Honey = 2002;

    private readonly Rig _game = new();
    private readonly Player _partner;

    /// <summary>
    /// The order counts: the partner is online and both bags are filled before the request goes out
    /// to role 1, the client's player. The client then says yes, and Until waits for the window.
    /// </summary>
    public FaceToFaceTests()
    {
        _partner = _game.World.Create(new() { rid = 2, name = "月見草", imageId = 1, headId = 1 });
        _partner.Online = true;
        _game.World.Bag.Give(_partner, Honey, 20);
        _game.World.Bag.Give(_game.Player, Oak, 40);
        _game.Frames(3);
        Partner(new RoleTrade_TradeRequest.request { targetRid = 1 });
        _game.Click("mBtnYes");
        _game.Until(GameUIManager.Instance.GetUI<UITradingScreen>);
        _game.Frames(5);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Counted in the bags of the world's roles, not in the window. At the start Oaks is (40, 0)
    /// and Honeys is (0, 20).
    /// </summary>
    private (long Mine, long Theirs) Oaks => (Bag.CountOf(_game.Player, Oak), Bag.CountOf(_partner, Oak));
    private (long Mine, long Theirs) Honeys => (Bag.CountOf(_game.Player, Honey), Bag.CountOf(_partner, Honey));

    /// <summary>
    /// Hands the world a message as if the partner's client had sent it, then runs frames for the
    /// outcome to reach the screens. A test that needs two messages without a frame between them
    /// calls World.Receive itself.
    /// </summary>
    private void Partner(SprotoTypeBase says)
    {
        _game.World.Receive(_partner, says, 1);
        _game.Frames(5);
    }

    /// <summary>
    /// The index is looked up at each call, so First throws once the partner has no honey left. The
    /// count replaces the one before: Lay(10), Lay(1), Lay(10) leave 10 pieces on the table, not
    /// 21.
    /// </summary>
    private RoleTrade_TradeUploadThing.request Honeypots(long number) =>
        new() { type = 1, index = _partner.Items.Values.First(i => i.itemId == Honey).itemIndex, count = number };

    /// <summary>
    /// The additional frames give the client's player time to see the change. Consent that comes
    /// sooner doesn't count, as NobodyAgreesToWhatHeHasNotSeen shows.
    /// </summary>
    private void Lay(long number)
    {
        Partner(Honeypots(number));
        _game.Frames(20, seconds: 0.1);
    }

    [Fact]
    public void OthersSeeWhoTrades()
    {
        Assert.Equal((long)RoleStatus.TRANS, _partner.Card().status);
        Partner(new RoleTrade_TradeStop.request());
        Assert.Equal((long)RoleStatus.NORMAL, _partner.Card().status);
    }

    [Fact]
    public void SaysWhyTheOnlyPetIsNotOnOffer()
    {
        var pet = _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1001)!, 5);
        Assert.NotEqual((long)PetStatus.REST, pet!.status);
        _game.Frames(3);
        _game.Click("UITrading/pet");
        _game.Click("btnSell");
        _game.Frames(3);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.OnlyRestingPets)));

        // Among others it is still found, with the reason.
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1001)!, 5).status = (long)PetStatus.REST;
        _game.Frames(3);
        // The first half logged the same line, which would satisfy the last check without a second
        // refusal.
        _game.Log.Clear();
        _game.Click("reuseLayout/cellClone0/btn");
        _game.Until(GameUIManager.Instance.GetUI<UIPetInfoScreen>);
        _game.Click("UITrading/btnSell");
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.OnlyRestingPets)));
    }

    /// <summary>It would only cover the trade, and couldn't be agreed to.</summary>
    [Fact]
    public void WhoeverAsksDuringATradeIsToldThatItCannotBe()
    {
        var late = _game.World.Create(new() { rid = 3, name = "Ann", imageId = 1, headId = 1 });
        late.Online = true;
        // The question is put to the client's player directly, and what Ask returns goes back to
        // the role that asked.
        late.Send(_game.Player.AskedToTrade.Ask(_game.Player, 3, _game.World.Now(),
            new RoleTrade_TradeRequestGet.request { requestRid = 3, requestName = "Ann" }));
        _game.Frames(40);
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
        Assert.Contains((long)TextId.PartnerCannotTrade, RuleTests.Heard<Other_SystemTip.request>(late).Select(told => told.lanID));
        Assert.NotNull(_game.Player.Trade);
    }

    [Fact]
    public void TheRestOfTheGameHearsWhatIsPickedAndWhoseItIs()
    {
        var heard = new List<string>();
        // The listeners are added before PutUpOak, because its first click makes the first entry.
        // The clicks on the two goods laid out make the others.
        EventManager.OnClickTradingItem.AddEventListener((item, index, _) => heard.Add($"{item.itemId == Oak} {item.itemIndex == index}"));
        EventManager.OnClickMySellItem.AddEventListener((thing, isOwn, _) => heard.Add($"{thing.id} {isOwn}"));
        PutUpOak();
        Lay(5);
        _game.Click("mySell/cellClone0/btn");
        GameUIManager.Instance.CloseUI<UIItemDetailsScreen>();
        _game.Click("otherSell/cellClone0/btn");
        Assert.Equal(["True True", $"{Oak} True", $"{Honey} False"], heard);
    }

    /// <summary>A click on a pet shows it, and must leave the button in sight that puts it up.</summary>
    [Fact]
    public void APetIsPutUpWhileItsDetailsAreOpen()
    {
        var pet = _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1001)!, 5);
        pet.status = (long)PetStatus.REST;
        // The status was set after the pet had been given, so the pets are sent again for the
        // client to learn that this one rests.
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        _game.Frames(3);
        _game.Click("UITrading/pet");
        _game.Click("reuseLayout/cellClone0/btn");
        _game.Until(GameUIManager.Instance.GetUI<UIPetInfoScreen>);
        _game.Click("UITrading/btnSell");
        Assert.Equal(pet.petIndex, _game.Sent<RoleTrade_TradeUploadThing.request>().index);
    }

    [Fact]
    public void AThingStaysChosenWhileThePetsAreLookedAt()
    {
        _game.Click("reuseLayout/cellClone0/btn");
        GameUIManager.Instance.CloseUI<UIItemDetailsScreen>();
        _game.Click("UITrading/pet");
        _game.Click("UITrading/Item");
        _game.Frames(3);
        Assert.True(_game.Find("reuseLayout/cellClone0/select").Active);
        _game.Click("btnSell");
        _game.Until(GameUIManager.Instance.GetUI<UITradingInputScreen>);
    }

    [Fact]
    public void WhatIsStrengthenedShowsIt()
    {
        _partner.Items.Values.First(item => item.itemId == Honey).itemUpLevel = 4;
        Lay(1);
        Assert.Equal("+4", _game.Find("otherSell/cellClone0/txtLevel").Get<Label>()!.Text);
    }

    /// <summary>Another program may have taken the role over, and has no window for it.</summary>
    [Fact]
    public void ALoginEndsTheTrade()
    {
        Partner(new Role_RoleLogin.request { loginRid = _partner.Role.rid });
        Assert.Null(_game.Player.Trade);
    }

    /// <summary>
    /// Puts up 39 of the 40 Oak: the number window starts with the whole pile and subtract takes
    /// one off. A completed trade therefore leaves Oaks at (1, 39).
    /// </summary>
    private void PutUpOak()
    {
        // The thing's details lie over the window: the next click is meant for the button beside them.
        _game.Click("reuseLayout/cellClone0/btn");
        _game.Until(GameUIManager.Instance.GetUI<UIItemDetailsScreen>);
        _game.Click("UITrading/btnSell");
        _game.Click("UITradingInput/subtract");
        _game.Click("UITradingInput/btnOk");
        _game.Frames(5);
    }

    [Fact]
    public void MovesNothingUntilBothAgreeToTheSame()
    {
        _game.Click("UITrading/btnOk");
        Assert.True(_game.Find("UITrading/btnOk").Active);                  // there is nothing to agree to
        PutUpOak();
        Lay(10);
        _game.Click("UITrading/btnOk");

        // The partner gives less at the last moment and agrees at once.
        Lay(1);
        // The client agreed to 10 Honey, and that consent lapsed when the offer fell to 1. The
        // partner's alone moves nothing, and btnOk can be clicked again.
        Partner(new RoleTrade_TradeSure.request { sure = true });
        Assert.Equal(((40L, 0L), (0L, 20L)), (Oaks, Honeys));
        Assert.True(_game.Find("UITrading/btnOk").Active);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.PartnerJustChanged)));

        // This change voids the partner's consent in turn, so the client's click leaves all 40 Oak
        // in place until the partner agrees anew.
        Lay(10);
        _game.Click("UITrading/btnOk");
        Assert.Equal((40L, 0L), Oaks);
        Partner(new RoleTrade_TradeSure.request { sure = true });
        Assert.Equal(((1L, 39L), (10L, 10L)), (Oaks, Honeys));
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.TradeDone, "月見草")));
        Assert.False(GameUIManager.Instance.IsHasUI<UITradingScreen>());
    }

    [Fact]
    public void WhoClicksOnStillAgrees()
    {
        PutUpOak();
        Lay(10);
        // The spot is noted before the click, since the button may have left it afterwards. The
        // later press goes to the same point and must not take the consent back.
        var at = Hand.MiddleOf(_game.Find("UITrading/btnOk"));
        _game.Click("UITrading/btnOk");
        _game.Frames(30);
        _game.Window.Press(at);
        _game.Frames(4);
        _game.Window.Release();
        _game.Frames(4);
        Partner(new RoleTrade_TradeSure.request { sure = true });
        Assert.Equal(((1L, 39L), (10L, 10L)), (Oaks, Honeys));
    }

    [Fact]
    public void WhoTakesHisConsentBackKeepsWhatIsHis()
    {
        PutUpOak();
        Lay(10);
        _game.Click("UITrading/btnOk");
        _game.Click("UITrading/btnCancel");
        Partner(new RoleTrade_TradeSure.request { sure = true });
        Assert.Equal(((40L, 0L), (0L, 20L)), (Oaks, Honeys));

        // The partner's consent from above still stands and has to be withdrawn first, or the
        // client's click would complete the trade.
        Partner(new RoleTrade_TradeSure.request { sure = false });
        _game.Click("UITrading/btnOk");
        Assert.Equal(((40L, 0L), (0L, 20L)), (Oaks, Honeys));
    }

    [Fact]
    public void NobodyAgreesToWhatHeHasNotSeen()
    {
        Lay(10);
        // The offer drops from 10 to 1 and the client's consent follows without a frame in
        // between, so the player can't have seen the new number. It goes into the world directly,
        // past the button.
        _game.World.Receive(_partner, Honeypots(1), 1);
        _game.World.Receive(_game.Player, new RoleTrade_TradeSure.request { sure = true }, 1);
        Partner(new RoleTrade_TradeSure.request { sure = true });
        Assert.Equal((0L, 20L), Honeys);
        // Still too soon, so the button stays active. After the frames below the same click counts
        // and meets the partner's consent, which has stood since then: 1 of 20 pieces moves.
        _game.Click("UITrading/btnOk");
        Assert.True(_game.Find("UITrading/btnOk").Active);

        _game.Frames(20, seconds: 0.1);
        _game.Click("UITrading/btnOk");
        Assert.Equal((1L, 19L), Honeys);
    }

    [Fact]
    public void EndsWhenSomethingThatLiesThereIsUsedUp()
    {
        Lay(10);
        // Leaves 5 pieces where 10 are on the table, so the trade can't be kept and must break off
        // without moving those 5.
        _game.World.Bag.Take(_partner, Honey, 15);
        _game.Click("UITrading/btnOk");
        Partner(new RoleTrade_TradeSure.request { sure = true });
        Assert.Equal((0L, 5L), Honeys);
        Assert.False(GameUIManager.Instance.IsHasUI<UITradingScreen>());
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.TradeBrokeOff)));
    }

    [Fact]
    public void NobodyLooksAtWhatHasBeenSoldElsewhere()
    {
        Lay(10);
        // Honeypots serves here just to find the pile's index. With 15 of 20 pieces gone to the
        // market, the trade must end before anybody agrees.
        Partner(new Other_MyItemShopGoods.request { action = 2, itemIndex = Honeypots(1).index, itemNum = 15, currency = 3, price = 1000 });
        _game.Frames(20, seconds: 0.1);
        Assert.False(GameUIManager.Instance.IsHasUI<UITradingScreen>());
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.TradeBrokeOff)));
    }

    [Fact]
    public void NobodyIsAskedAboutATradeThatHasEnded()
    {
        _game.Click("UITrading/btnClose");
        _game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>);
        Partner(new RoleTrade_TradeStop.request());
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
    }

    [Fact]
    public void KeepsInTheWarehouseWhatFindsNoRoom()
    {
        // The Oak takes up one place and these pieces the others, so the honey finds none and goes
        // to the warehouse.
        _game.World.Bag.Give(_game.Player, 1101, _game.Player.Role.bagNum - 1);
        Lay(10);
        _game.Click("UITrading/btnOk");
        // Opened before the partner agrees, so the honey must turn up in a screen that is already
        // there.
        _game.Open<UITradingWarehouseScreen>();
        _game.Frames(5);
        Partner(new RoleTrade_TradeSure.request { sure = true });
        Assert.Equal((0L, 10L), Honeys);

        // One free place must light the button again. Taking the honey out then clears
        // tradeDepotFlg and dims the button.
        _game.World.Bag.Take(_game.Player, 1101, 1);
        _game.Frames(5);
        Assert.False(IsDim());
        _game.Click("reuseItem/cellClone0/btn");
        _game.Click("UITradingWarehouse/btn");
        _game.Frames(5);
        Assert.Equal((10L, false, true), (Honeys.Mine, _game.Player.Role.tradeDepotFlg, IsDim()));

        bool IsDim() => _game.Find("UITradingWarehouse/btn").Get<UIGrey>() is { isHui: true };
    }

    [Fact]
    public void ASecondTapLetsAThingInTheWarehouseGo()
    {
        _game.Player.SavedItems.Add(new() { itemId = 1101, overlay = 1 });
        _game.Open<UITradingWarehouseScreen>();
        _game.Click("reuseItem/cellClone0/btn");
        _game.Click("reuseItem/cellClone0/btn");
        GameUIManager.Instance.CloseUI<UIItemDetailsScreen>();
        _game.Click("UITradingWarehouse/btn");
        _game.Frames(5);
        Assert.Single(_game.Player.SavedItems);
    }

    [Fact]
    public void ADoubleClickTakesOneThingOutOfTheWarehouseAndChoosesNoOther()
    {
        _game.Player.SavedItems.AddRange(new[] { 1101, 1102, 1103 }.Select(kind => new ItemInfo { itemId = kind, overlay = 1 }));
        _game.Open<UITradingWarehouseScreen>();
        _game.Click("reuseItem/cellClone1/btn");
        // Found once and clicked twice through the window, with no frames run here in between. One
        // click takes out 1102; the second must not reach 1101 or 1103.
        var takeOut = _game.Find("UITradingWarehouse/btn");
        _game.Window.Click(takeOut);
        _game.Window.Click(takeOut);
        _game.Frames(5);
        Assert.Equal([1101, 1103], _game.Player.SavedItems.Select(item => item.itemId));

        // A later click must find nothing chosen either: the thing that moved up into the free
        // cell is not selected by itself.
        _game.Click("UITradingWarehouse/btn");
        _game.Frames(5);
        Assert.Equal([1101, 1103], _game.Player.SavedItems.Select(item => item.itemId));
    }
}
