/*
 * Plays purchases through the client's windows or with bare protocol messages against a server
 * world in the same process, then compares what the client's role was told with what the server's
 * player owns. `Give` sets up money and items, `SetTask` a task of the war order, and `Order` asks
 * for a top-up and returns the address of its page, which a test passes to `Payments.Pay` to play
 * the payment service. Requests and answers need frames to travel, so asserts come after `Frames`.
 * Where just a window matters, a role update goes straight to the client with `Player.Send`, and
 * the server's own role stays as it was.
 */
using System.Text.RegularExpressions;
using Server;

namespace Tests;

/// <summary>Shops with fixed prices, the war order and top-ups: what is charged, delivered and counted.</summary>
public sealed class ShopTests : IDisposable
{
    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The client's copy of the role, whereas `Owned` counts in the server's bag. Asserts that use
    /// both therefore cover both sides.
    /// </summary>
    private static RoleAttr Me => Singleton<Role>.Instance.roleAttr;
    private long Owned(long item) => Bag.CountOf(_game.Player, item);

    private void Give(long denar, params (long Id, int Number)[] things)
    {
        // What is earned as `Diamond` shows up in the client as `denar`. The frames at the end let
        // the client hear of it before the test goes on.
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Diamond, denar));
        foreach (var (id, number) in things)
            _game.World.Bag.Give(_game.Player, id, number);
        _game.Frames(3);
    }

    [Fact]
    public void ChargesAndDeliversWhatTheQuestionNamed()
    {
        Give(100);
        var shop = (UIStoreCtrl)_game.Open<UIStoreScreen>().ctrl;
        _game.Frames(20);
        // The shop opens with this offer selected, so the test reads its price and its goods from
        // the same table row.
        var good = Common.m_Configs.ShopMall.First(row => row.group == 1);
        _game.Click("ctrlBase/btnAdd");
        _game.Click("ctrlBase/btnOk");
        _game.Click("mBtn");
        _game.Frames(5);
        // One press on the plus makes 2 of the initial 1, so two pieces are charged and delivered.
        // After the purchase the number is back at 1.
        Assert.Equal((2L, 100 - 2L * good.priceDefaultInit, "1"), (Owned(good.goodsId), Me.denar, shop.ctrlBase.txtNum.Text));

        // The rest is too little for two more.
        _game.Click("ctrlBase/btnAdd");
        _game.Click("ctrlBase/btnOk");
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
        // The number stands at 2. The first press takes it to 1, and the second must not take it
        // any lower.
        _game.Click("ctrlBase/btnSub");
        _game.Click("ctrlBase/btnSub");
        Assert.Equal("1", shop.ctrlBase.txtNum.Text);
    }

    /// <summary>Whoever hears nothing presses again.</summary>
    [Fact]
    public void NothingIsPaidTwiceBecauseTheAnswerWasLost()
    {
        // `answers` counts what reaches the client, while `Bought` counts the requests that
        // reached the server. The test needs both to tell a repeated answer from a repeated
        // purchase.
        var (answers, heard) = (0, new Scope());
        heard.Answer<ShopMall_BuyShopMallItem.response>(_ => answers++);
        Give(100);
        _game.Open<UIStoreScreen>();
        _game.Frames(20);
        _game.Click("ctrlBase/btnOk");
        _game.LoseTheAnswer("mBtn");
        // Two seconds pass without an answer, as 20 frames of 0.1 seconds each.
        _game.Frames(20, 0.1);
        // The first purchase is still open, so pressing again must not send a second request.
        Buy();
        Assert.Equal((1, 0), (Bought(), answers));
        // Coming back after a lost line brings the missing answer. The line is lost twice to show
        // that the same answer isn't delivered a second time.
        for (var loss = 0; loss < 2; loss++)
            _game.LoseTheLine();
        Assert.Equal(1, answers);

        // With the first purchase answered, the same presses mean a new one: request and answer
        // both go up to 2.
        Buy();
        Assert.Equal((2, 2), (Bought(), answers));
        heard.End();

        int Bought() => _game.Player.Requests.OfType<ShopMall_BuyShopMallItem.request>().Count();

        void Buy()
        {
            _game.Click("ctrlBase/btnOk");
            _game.Click("mBtn");
            _game.Frames(5);
        }
    }

    /// <summary>
    /// The rows try a number of zero, a negative one, more than the money can pay for, and a shop
    /// entry that the table may not offer.
    /// </summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(1, -5)]
    [InlineData(1, 1000)]
    [InlineData(999, 1)]
    [InlineData(3, 3)]
    public void SellsNothingThatIsNotOnOffer(long shop, long number)
    {
        Give(1000);
        // Sent past the window, so the server itself has to refuse. A negative number is the
        // sharpest case: multiplied by the price, it would add money instead of taking it.
        ClientSendProtocolMsg.SendBuyShopMallItem(shop, number, 1, 0);
        _game.Frames(5);
        Assert.Equal((1000L, 0), (Me.denar, _game.Player.Items.Count));
    }

    [Fact]
    public void RaisesTheWarOrderByItsTasksUpToTheLimitOfTheDay()
    {
        Give(1000, (3011, 100));
        var task = new WarOrderTaskData { taskID = 6, taskStatus = 0 };
        _game.Player.Role.warOrderTaskList = [task];
        var oak = _game.Player.Items.Values.First().itemIndex;
        // Kind 4 claims the reward of a finished task. With status 0 there is nothing to claim, so
        // the day's experience stays at 0.
        ClientSendProtocolMsg.SendWarOrderHandle(0, 4, 0, 1);
        _game.Frames(3);
        Assert.Equal(0, Me.warOrder.dayGetExp);

        // Ten rounds hand in 10 oaks each (kind 2), which uses up the 100. The last two pay 50
        // denar each instead (kind 5), which leaves 900. Twelve times 60 would be 720 experience,
        // but the day ends at 700. The status is reset each time so that one task can serve for
        // all rounds.
        for (var i = 0; i < 12; i++)
        {
            task.taskStatus = 0;
            ClientSendProtocolMsg.SendWarOrderHandle(0, i < 10 ? 2 : 5, oak, 1);
            ClientSendProtocolMsg.SendWarOrderHandle(0, 4, 0, 1);
            _game.Frames(3);
        }

        // Ten times 60 reaches level 2 on the way and the limit of its day in the end.
        Assert.Equal((0L, 900L, 2L, 700L), (Owned(3011), Me.denar, Me.warOrder.level, Me.warOrder.dayGetExp));

        // What is done after that isn't lost, and nobody pays for more of it.
        task.taskStatus = 1;
        // The claim comes when the day is full, so the task keeps its status 1 and its reward
        // isn't used up.
        ClientSendProtocolMsg.SendWarOrderHandle(0, 4, 0, 1);
        _game.Frames(3);
        Assert.Equal(1, task.taskStatus);
        // Refreshing the tasks must neither replace the finished one nor cost anything: denar
        // stays at 900.
        ClientSendProtocolMsg.SendRefreshWarOrderTask(1);
        _game.Frames(3);
        Assert.Equal((900L, 1, 1), (Me.denar, Me.warOrderTaskList!.Count, Me.warOrderTaskList.Count(drawn => drawn.taskStatus == 1)));
        // Worked out before the clock is replaced, because a lambda that read `Now` would call
        // itself without end.
        var tomorrow = _game.World.Now() + 86400;
        _game.World.Now = () => tomorrow;
        _game.Frames(5);
        // The 20 are what went over yesterday's limit (720 - 700). The 60 belong to the task that
        // was left finished, which the new day pays without another claim.
        Assert.Equal(20 + 60, Me.warOrder.dayGetExp);
    }

    [Fact]
    public void BringsThePrivilegesOfANewLevelOnTheSameDay()
    {
        var (sweeps, away) = (Me.mopUpCount, Me.offLineTime);
        // The task brings 60, and 890 + 60 = 950 is enough for level 3.
        _game.Player.Role.warOrder = new() { level = 2, curExp = 890 };
        _game.Player.Role.warOrderTaskList = [new() { taskID = 6, taskStatus = 1 }];
        ClientSendProtocolMsg.SendWarOrderHandle(0, 4, 0, 1);
        _game.Frames(3);
        // Level 3 adds two sweeps at once, while the time that the role may stay away doesn't
        // change.
        Assert.Equal((3L, sweeps + 2, away), (Me.warOrder.level, Me.mopUpCount, Me.offLineTime));
    }

    [Fact]
    public void TakesThePetThatTheWarOrderAsksFor()
    {
        const long droplet = 1002, handIn = 3;
        // A pet that the task doesn't ask for. If the choice offered it as well, the click below
        // might pick it, and the droplet would still be there in the end.
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1001)!, 5);
        var pet = _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(droplet)!, 5);
        SetTask(new() { taskID = handIn });
        _game.Open<UIWarOrderScreen>();
        _game.Click("scrollRectTask/btn_tijiao");
        _game.Click("UISelectPetMsgBox/btnSelect");                         // nothing is chosen yet
        _game.Click("UISelectPetMsgBox/togClick");
        _game.Click("UISelectPetMsgBox/btnSelect");
        // Choosing the pet is not yet giving it away. It leaves the player when the question is
        // answered with yes.
        Assert.True(_game.Player.Pets.ContainsKey(pet.petIndex));
        _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Frames(3);
        Assert.Equal((false, 1L), (_game.Player.Pets.ContainsKey(pet.petIndex), Me.warOrderTaskList![0].taskStatus));
    }

    [Fact]
    public void CountsWhatTheRoleHasOfAThingThatTheWarOrderAsksFor()
    {
        const long oak = 3011, handIn = 6;
        Give(0, (oak, 3));
        SetTask(new() { taskID = handIn });
        _game.Open<UIWarOrderScreen>();
        Assert.Contains("(3/10)", _game.Find("scrollRectTask/taskDesc").Get<Label>()!.Text);
        // 3 + 9 = 12 oaks, but the text stops at the 10 that are needed. The window is open
        // meanwhile and has to follow the bag.
        Give(0, (oak, 9));
        Assert.Contains("(10/10)", _game.Find("scrollRectTask/taskDesc").Get<Label>()!.Text);
    }

    /// <summary>
    /// Sets the task on both sides: in the server's role, by whose rules it is finished, and in the
    /// client by a message, since a change made directly to the role isn't sent by itself.
    /// </summary>
    private void SetTask(WarOrderTaskData task)
    {
        _game.Player.Role.warOrderTaskList = [task];
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, warOrderTaskList = [task] } });
        _game.Frames(3);
    }

    /// <summary>Battles may do it while the player is asked, or a new day brings another one.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(3, 0)]
    public void FinishesNoTaskButTheOneThatTheQuestionNamed(long next, long status)
    {
        // Enough money for the question to come up at all.
        Give(1000);
        SetTask(new() { taskID = 1 });
        _game.Open<UIWarOrderScreen>();
        _game.Click("scrollRectTask/btn_yijianFihish");
        Assert.True(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
        // Arrives while the question is open. The first row is the same task, finished in the
        // meantime; the second is another, unfinished task. In both cases the question has lost
        // its object and must close.
        SetTask(new() { taskID = next, taskStatus = status });
        _game.Frames(5);
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
    }

    /// <summary>Nobody pays for experience unawares that he can't use any more.</summary>
    [Fact]
    public void SaysThatTheHighestLevelOfTheWarOrderIsReached()
    {
        Give(1000);
        SetTask(new() { taskID = 1 });
        var page = (UIWarOrderCtrl)_game.Open<UIWarOrderScreen>().ctrl;
        // The table is in order of level, so its last row is the highest one.
        var highest = Common.m_Configs.WarOrder[^1].ID;
        // Goes to the client alone, which is enough here because the test ends at the question and
        // nothing is bought.
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, warOrder = new() { level = highest, curExp = 30 } } });
        _game.Frames(3);
        var needed = Common.m_Configs.WarOrder[^1].needExp;
        Assert.Equal(($"30/{needed} {Text(TextId.HighestLevel)}", 30f / needed), (page.warLevelExp.Text, page.expSlider.Value));
        _game.Click("scrollRectTask/btn_yijianFihish");
        var question = _game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>).ctrl.Node;
        Assert.Contains(question.AllDown<Label>(), line => line.Text.EndsWith(Text(TextId.WarOrderIsHighest), StringComparison.Ordinal));
    }

    [Fact]
    public void SaysOnceHowManySweepsAreLeft()
    {
        var page = (UIRemoteSweepingCtrl)_game.Open<UIRemoteSweepingScreen>().ctrl;
        // Two updates in a row, because text that was added to the old text instead of replacing
        // it would look right after the first.
        foreach (var left in new[] { 11, 10 })
        {
            _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, mopUpCount = left } });
            _game.Frames(3);
        }

        Assert.Equal("今天剩餘次數：10", page.roleMopCount.Text);
    }

    [Fact]
    public void ADoubleClickSweepsOnce()
    {
        var (me, cave) = (_game.Player.Role, Common.m_Configs.RemoteSweeping[0].sweepID);
        (me.mopUpCount, me.dareBarrierPass) = (5, [cave]);
        // The client gets the same sweeps and the same passed cave that the server's role has, or
        // the window would offer nothing to sweep.
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, mopUpCount = 5, dareBarrierPass = [cave] } });
        _game.Open<UIRemoteSweepingScreen>();
        foreach (var left in new[] { 4, 3 })
        {
            _game.Click("cellClone0/btn_SaoDang");
            _game.Frames(3);
            // The second click of a double click, a few frames after the first. The count may fall
            // by one per round: from 5 to 4, then from 4 to 3.
            _game.Window.ClickAgain(_game.Find("cellClone0/btn_SaoDang"));
            _game.Frames(3);
            Assert.Equal(left, me.mopUpCount);
            // Lets enough time pass for the next round's click to count as a new one.
            _game.Frames(40);
        }
    }

    [Theory]
    [InlineData(0, "1")]
    [InlineData(1, "2")]
    public void GoesOnToTheGiftOfANewLevelOnceTheOneBeforeIsTaken(long taken, string shown)
    {
        var page = (UIWarOrderCtrl)_game.Open<UIWarOrderScreen>().ctrl;
        // The role is at level 2, and the list tells whether the gift of level 1 is taken. With 0
        // the page stays at level 1, whose gift waits; with 1 it goes on to level 2.
        _game.Player.Send(new Role_RoleInfo.request
        {
            roleAttr = new() { rid = 1, warOrder = new() { level = 2, levelGiftReceive = [taken] } },
        });
        _game.Frames(3);
        Assert.Equal(shown, page.warLevel.Text);
    }

    /// <summary>The window shows the level reached, while the gift of one before may have been forgotten.</summary>
    [Fact]
    public void LeadsToGiftsOfOtherLevelsOfTheWarOrder()
    {
        var page = (UIWarOrderCtrl)_game.Open<UIWarOrderScreen>().ctrl;
        // The list has one entry per level, so here the gifts of levels 1 and 3 are taken and that
        // of level 2 is not.
        _game.Player.Send(new Role_RoleInfo.request
        {
            roleAttr = new() { rid = 1, warOrder = new() { level = 3, levelGiftReceive = [1, 0, 1] } },
        });
        _game.Frames(3);
        // Each pair is the dot on the left arrow and that on the right one. From level 3 the open
        // gift lies to the left; on level 2 it is on the page itself, so there is no dot; from
        // level 1 it lies to the right.
        Assert.Equal((true, false), Dots());
        _game.Click("btnLeft");
        Assert.Equal((false, false), Dots());
        _game.Click("btnLeft");
        Assert.Equal((false, true), Dots());

        (bool, bool) Dots() => (page.btnLeft.Node.Find("dot")!.Active, page.btnrRight.Node.Find("dot")!.Active);
    }

    [Fact]
    public void GivesTheGiftOfALevelOnceAndOnlyFromThatLevelOn()
    {
        var before = Me.lockDenar;
        // The gift of level 2 is asked for too early and that of level 1 twice. One of the three
        // requests may pay, hence 50.
        foreach (var level in new[] { 2, 1, 1 })
            ClientSendProtocolMsg.SendReceiveWarOrderLevelGift(level, 1);
        _game.Frames(5);
        Assert.Equal(before + 50, Me.lockDenar);
    }

    [Fact]
    public void CreditsAnOrderOnceAndOnlyWhenItIsPaid()
    {
        Assert.Equal(0, Me.cashPoint);
        var order = Order(600);
        // Ordering alone credits nothing; the points come with the payment.
        Assert.Equal(0, Me.cashPoint);
        // The same page is paid twice, as when a payment service reports twice. The second time
        // must leave the 600 as they are.
        for (var i = 0; i < 2; i++)
        {
            _game.World.Payments.Pay(order);
            _game.Frames(3);
            Assert.Equal(600, Me.cashPoint);
        }
    }

    /// <summary>
    /// The rows give the experience, the level, the progress shown, what is missing and the next
    /// level. One unit of what is missing stands for 50 experience, rounded up: 500 - 475 = 25
    /// makes 1, and 1500 - 750 = 750 makes 15. At the highest level nothing is missing, so no tip
    /// is shown.
    /// </summary>
    [Theory]
    [InlineData(475, "0", "475/500", 1, 1)]
    [InlineData(750, "1", "750/1500", 15, 2)]
    [InlineData(1_500_000, "13", "1500000/1500000", null, 0)]
    public void TellsHowFarTheNextVipLevelIs(long experience, string level, string progress, int? missing, int next)
    {
        var window = (UIVIPCtrl)_game.Open<UIVIPScreen>().ctrl;
        // `AddExperience` adds to what is there, so the experience that the role already has is
        // taken off to reach the row's total.
        _game.World.Payments.AddExperience(_game.Player, experience - Me.vip.exp);
        _game.Frames(5);
        Assert.Equal((level, progress), ($"{_game.Player.Role.vip?.level ?? 0}", window.progress.Text));
        Assert.Equal(missing == null ? null : Text(TextId.UntilNextVip, missing, next),
            window.tips.GetActiveEx() ? window.tips.Text : null);
        Assert.Equal(level != "0", window.get.GetActiveEx());
    }

    [Fact]
    public void OffersTheVipRewardsOfTheOwnLevelOnly()
    {
        _game.World.Payments.AddExperience(_game.Player, 750 - Me.vip.exp);
        var window = (UIVIPCtrl)_game.Open<UIVIPScreen>().ctrl;
        _game.Click("nextVIP");
        // The experience grows while the window shows the level after the own one. The progress
        // has to follow, but the page must stay where the player turned it, with no reward to
        // take.
        _game.World.Payments.AddExperience(_game.Player, 50);
        _game.Frames(3);
        Assert.Equal((false, true, "800/1500"), (window.get.GetActiveEx(), window.noGet.Active, window.progress.Text));
        // Back to the own level, where the reward can be taken. Afterwards its button remains
        // visible but can't be pressed again.
        _game.Click("UPVIP");
        _game.Click("get");
        Assert.Equal((false, false), (window.noGet.Active, window.get.Interactable));
    }

    [Fact]
    public void AVipLevelNamesTheMountsThatItOpens()
    {
        var mount = Common.m_Configs.Ride.First(mount => mount.vipLevel > 0);
        var window = (UIVIPCtrl)_game.Open<UIVIPScreen>().ctrl;
        // The window starts at level 1 here, so one press less than the mount's level leads to its
        // page.
        for (var level = 1; level < mount.vipLevel; level++)
            _game.Click("nextVIP");
        // Lines that aren't needed stay in the list but hidden, so the last active one is looked
        // at.
        Assert.Equal(Text(TextId.RidesWithVip, DataManager.Instance.GetRideShowName(mount.ID)),
            window.Items.Last(line => line.Active).Find("DR")!.Get<Label>()!.Text);
    }

    /// <summary>
    /// The price is 300. With 250 points just 50 are missing, yet the window proposes 200, so a
    /// small gap is raised to that amount.
    /// </summary>
    [Theory]
    [InlineData(0, "300")]
    [InlineData(250, "200")]
    public void WhoeverHasTooFewPointsIsLedToThoseThatAreMissing(long has, string amount)
    {
        const long beside = 2;
        // A second role beside the main one. The payment window has to be opened for this buyer,
        // and `ShownRid` tells whether it was.
        var buyer = MultiDataMgr<Role>.GetEx(beside);
        buyer.roleAttr = new() { rid = beside, cashPoint = has };
        CashPoints.AskToBuy(new() { ID = 3, price = 300 }, buyer);
        var window = _game.Until(GameUIManager.Instance.GetUI<UIPayNTScreen>);
        Assert.Equal((amount, beside, false),
            (((UIPayNTCtrl)window.ctrl).txtInput.Text, window.ShownRid, GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>()));
    }

    [Fact]
    public void ClosesThePaymentOnceItIsMade()
    {
        _game.Open<UIPayNTScreen>(new UIPayNTScreenParameter(Singleton<Role>.Instance, 300));
        // The form takes the buyer's details from the store. They are filled in beforehand so that
        // the button leads straight to the page.
        foreach (var name in new[] { LocalName.BuyName, LocalName.Buyemail, LocalName.Buymobile })
            LocalStore.SetStringValue(name, "x");
        _game.Click("btnRecharge");
        _game.Frames(5);
        // The page has been opened but not paid yet, so the window must still be there.
        Assert.True(GameUIManager.Instance.IsHasUI<UIPayNTScreen>());
        _game.World.Payments.Pay(_game.Window.Opened.Last().AbsoluteUri);
        _game.Frames(5);
        Assert.Equal((300L, false), (Me.cashPoint, GameUIManager.Instance.IsHasUI<UIPayNTScreen>()));
    }

    [Fact]
    public void LetsACouponServeOneOrder()
    {
        Give(0, (72581, 1));
        var coupon = _game.Player.Items.Keys.Single();
        // Both orders name the same coupon before either is paid, so it can't be refused to the
        // second one for being used up already.
        string[] orders = [Order(600, coupon), Order(700, coupon)];
        foreach (var order in orders)
            _game.World.Payments.Pay(order);
        _game.Frames(3);
        // The first payment credits its 600 and uses up the coupon. The second finds no coupon any
        // more and credits nothing.
        Assert.Equal((600L, 0), (Me.cashPoint, _game.Player.Items.Count));
    }

    /// <summary>
    /// The rows give the price, what is left to pay, the text and the amount that it names. 100 is
    /// below the 150 from which the coupon counts, so nothing is taken off; 200 becomes 150, as 50
    /// are taken off.
    /// </summary>
    [Theory]
    [InlineData(100, 100, TextId.CouponAsksForMore, 150)]
    [InlineData(200, 150, TextId.CouponTakesOff, 50)]
    public void ShowsWhatACouponTakesOffUntilItIsSpent(int price, int left, TextId says, int about)
    {
        const int month = 8;
        Give(0, (72581, 1));
        var window = (UIPayCtrl)_game.Open<UIPayScreen>(new UIPayScreenParameter(month, price, TextId.None)).ctrl;
        _game.Frames(5);
        // Chooses the coupon by the event instead of through the window of coupons.
        EventManager.OnClickCoupon.BroadcastMessage(Singleton<Role>.Instance.itemInfos.Values.Single());
        Assert.Equal((Text(TextId.ToBePaid, $"NT＄{left}"), Text(says, $"NT＄{about}")), (window.txtExplain.Text, window.txtKims.Text));

        _game.Click("btnRecharge");
        _game.Frames(5);
        _game.World.Payments.Pay(_game.Window.Opened.Last().AbsoluteUri);
        _game.Frames(5);
        // Paying has used up the coupon, so the window, still open, must ask for the full price
        // again.
        Assert.Equal((Text(TextId.ToBePaid, $"NT＄{price}"), Text(TextId.NoCouponUsed)), (window.txtExplain.Text, window.txtKims.Text));
    }

    [Fact]
    public void PaysWithoutTheChosenCouponOnceItIsPickedAgain()
    {
        Give(0, (72581, 2));
        var window = (UIPayCtrl)_game.Open<UIPayScreen>().ctrl;
        // The same button does both: first it chooses the coupon, and when that coupon is picked
        // again it lets go of it. The label on the button changes accordingly.
        foreach (var (press, says) in new[] { ("使用", TextId.CouponChosen), ("不使用", TextId.CouponsUsable) })
        {
            _game.Click("UIPay/btnKims");
            Assert.Equal(press, _game.Find("UISelectCoupon/btnSelect").AllDown<Label>(hidden: false).Single().Text);
            _game.Click("UISelectCoupon/btnSelect");
            Assert.Equal(Text(says, 2), window.txtHas.Text);
        }
    }

    /// <summary>The page where one pays asks for the whole price, too.</summary>
    [Fact]
    public void CountsOnNoCouponThatIsLocked()
    {
        const int month = 8, price = 200;
        Give(0, (72581, 1));
        var window = (UIPayCtrl)_game.Open<UIPayScreen>(new UIPayScreenParameter(month, price, TextId.None)).ctrl;
        _game.Frames(5);
        var coupon = Singleton<Role>.Instance.itemInfos.Values.Single();
        EventManager.OnClickCoupon.BroadcastMessage(coupon);
        // The coupon is locked after it was chosen, so the choice made before must stop counting
        // as well.
        ClientSendProtocolMsg.SendItemLock(coupon.itemIndex, 1);
        _game.Frames(5);
        Assert.Equal((Text(TextId.ToBePaid, $"NT＄{price}"), Text(TextId.UnlockItemFirst)), (window.txtExplain.Text, window.txtKims.Text));
    }

    [Fact]
    public void LetsHoldersOfCardsStayAwayLonger()
    {
        const int month = 8, season = 9;
        _game.World.Payments.Pay(Order(1000));
        // The season card is bought while the month card still runs. The longer time holds and the
        // two aren't added up: 12 hours, not 20.
        foreach (var (card, hours) in new[] { (month, 8), (season, 12) })
        {
            ClientSendProtocolMsg.SendRechargeAction(card, 1);
            _game.Frames(5);
            Assert.Equal(hours * 3600, Me.offLineTime);
            // The highest key is that of the card bought last, whose description must name the
            // same hours.
            Assert.Contains($"{hours} 小時", DataManager.Instance.GetBuffDes(Me.newRolebuffs!.Keys.Max()));
        }
    }

    [Fact]
    public void PaysHoldersOfCardsAgainAtMidnightBeforeTheirEyes()
    {
        var now = new DateTimeOffset(2027, 3, 9, 23, 59, 58, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
        // The lambda reads the variable at each call, so adding to `now` further down moves the
        // world's clock.
        _game.World.Now = () => now;
        _game.Player.Role.monthCardTime = now + 10 * 86400;
        ClientSendProtocolMsg.SendSystemHeart(0);
        _game.Frames(5);
        ClientSendProtocolMsg.SendGetMonthCardReward(1);
        var page = (UIStonePayCtrl)_game.Open<UIStonePayScreen>().ctrl;
        _game.Click("UIStonePay/togPower");
        // In order: the button to take the reward, the sign that it is taken, and the dot. Today's
        // reward has been taken already.
        Assert.Equal((false, true, false), Shown());
        // From 23:59:58 to 00:00:01. The window stays open over midnight and must offer the reward
        // again by itself.
        now += 3;
        _game.Frames(5);
        Assert.Equal((true, false, true), Shown());

        (bool, bool, bool) Shown() =>
            (page.Power.item1.btnGet.GetActiveEx(), page.Power.item1.btn.GetActiveEx(), page.tishiCard.Active);
    }

    [Fact]
    public void OffersNothingOfACardThatHasRunOutBeforeItsHoldersEyes()
    {
        _game.Player.Role.monthCardTime = _game.World.Now() + 3;
        ClientSendProtocolMsg.SendGetMonthCardReward(1);
        ClientSendProtocolMsg.SendSystemHeart(0);
        _game.Frames(5);
        var page = (UIStonePayCtrl)_game.Open<UIStonePayScreen>().ctrl;
        _game.Click("UIStonePay/togPower");
        Assert.True(page.Power.item1.btn.GetActiveEx());
        // 40 frames of 0.1 seconds are 4 seconds, one more than the card has left.
        _game.Frames(40, seconds: 0.1);
        Assert.False(page.Power.item1.btn.GetActiveEx());
    }

    [Fact]
    public void OpensTheGiftForBothCardsBeforeTheirHoldersEyes()
    {
        const int monthCard = 8, seasonCard = 9;
        var hub = (UIStonePayCtrl)_game.Open<UIStonePayScreen>().ctrl;
        var window = (UIStonePayGiftPopupCtrl)_game.Open<UIStonePayGiftPopupScreen>(
            new UIStonePayGiftPopupScreenParameter(Singleton<Role>.Instance)).ctrl;
        _game.World.Payments.Simulate(_game.Player, monthCard);
        _game.Frames(5);
        // With one of the two cards the gift stays closed, and the tip says so. The hub behind
        // shows the dot of the first top-up but none for the gift.
        Assert.True(window.tips.Active);
        Assert.Equal((true, false), (hub.tishiFirst.Active, hub.tishiGift.Active));
        _game.World.Payments.Simulate(_game.Player, seasonCard);
        _game.Frames(5);
        Assert.Equal((true, false), (window.btnReceive.GetActiveEx(), window.tips.Active));
        // Hidden cells are left out, as they may keep their lock without anyone seeing it.
        Assert.DoesNotContain(window.Node.AllDown<UICommonItemCtrl>(hidden: false), cell => cell.imgLock.GetActiveEx());
        Assert.True(hub.tishiGift.Active);
        _game.Click("UIStonePayGiftPopup/btnReceive");
        // The reward of the first top-up is collected by a message, so that its dot goes out as
        // well as that of the gift.
        ClientSendProtocolMsg.SendGetFirstReChargeReward(1);
        _game.Frames(5);
        Assert.Equal((false, false), (hub.tishiFirst.Active, hub.tishiGift.Active));
    }

    [Fact]
    public void HasAPageBehindEveryLink()
    {
        var tables = Common.m_Configs;
        string[] links = [.. tables.TradeReCharge.SelectMany(offer => offer.buyUrlList.OrEmpty()), tables.GetConfig().GongLueURL,
            tables.GetConfig().LineURL];
        // The path without its leading slash is the name of the page, so "/cards" asks for
        // "cards".
        Assert.All(links, link => Assert.NotNull(Website.Of(new Uri(link).AbsolutePath[1..], _game.World)));
    }

    [Fact]
    public void EveryVisitToTheCardShopBringsNewCards()
    {
        // Reads the codes from the text of the page. A code can stand there more than once, so the
        // caller has to remove doubles.
        List<string> Visit() => [.. Regex.Matches(Website.Of("cards", _game.World)!, "STAR-CARD-[0-9]+-[0-9A-Z]+").Select(code => code.Value)];
        List<string> cards = [.. Visit().Concat(Visit()).Distinct()];      // the page has both scripts
        // Two visits with two new codes each.
        Assert.Equal(4, cards.Count);
        // The world is written and read back to see that the codes outlast it. The players are
        // looked up again afterwards, because `_game.Player` belongs to the state before.
        _game.World.Read(_game.World.Write());
        var me = _game.World.Players[_game.Player.Role.rid];
        me.Online = true;
        bool Redeem(string code) =>
            RuleTests.Ask<NewRole_RechargeCard.response>(me, new NewRole_RechargeCard.request { cdkeyStr = code }).isOK;
        var points = me.Role.cashPoint;
        Assert.All(cards, card => Assert.True(Redeem(card)));
        // The four cards bring 2600 points together, so the two of one visit are worth 1300.
        Assert.Equal(points + 2600, me.Role.cashPoint);
        Assert.False(Redeem(cards[0]));
    }

    [Fact]
    public void RewardsTopUpsOnceForEachAmount()
    {
        const int smallest = 1, month = 8, claim = 2;
        _game.World.Payments.Pay(Order(200));
        // Asked for before anything is bought with the points. Having topped up isn't enough, as
        // the false below shows.
        ClientSendProtocolMsg.SendGetFirstReChargeReward(1);
        ClientSendProtocolMsg.SendRechargeAction(month, 1);
        ClientSendProtocolMsg.SendRechargeAction(month, 1);
        _game.Frames(3);
        // 50 of 200 points are left, which don't buy another card.
        Assert.Equal((50L, 300L, false), (Me.cashPoint, Me.rechargeDenar, Me.firstReChargeReward));

        var pets = _game.Player.Pets.Count;
        // The second round repeats each claim and must bring nothing more. The claims for 3 and
        // for 1000 are out of reach at 300 denar, so they bring nothing in either round.
        for (var i = 0; i < 2; i++)
        {
            ClientSendProtocolMsg.SendGetFirstReChargeReward(1);
            ClientSendProtocolMsg.SendGetAddChargeReward(smallest, 1);
            ClientSendProtocolMsg.SendGetAddChargeReward(3, 1);
            ClientSendProtocolMsg.SendRechargeEveryGetReward(claim, 60, 1);
            ClientSendProtocolMsg.SendRechargeEveryGetReward(claim, 1000, 1);
            _game.Frames(3);
        }

        // 20 bags of the first gift and 10 for all top-ups; 5 loaves for those of the day.
        Assert.Equal((30L, 5L, pets + 1), (Owned(2011), Owned(2021), _game.Player.Pets.Count));
        Assert.Equal([smallest], Me.addRechargeGetList);
    }

    [Fact]
    public void SendsSponsorsToTheServiceThatTheyChoose()
    {
        var before = Me.vip.exp;
        var window = (UINewStonePayCtrl)_game.Open<UINewStonePayScreen>().ctrl;
        _game.Frames(20);
        Assert.Equal((false, false), (window.tishiDay.Active, window.tishiAll.Active));
        _game.Click("reuse/btn");
        var ways = (UIPayChooseCtrl)_game.Until(GameUIManager.Instance.GetUI<UIPayChooseScreen>).ctrl;
        _game.Frames(20);
        // The first of the list is not for this device. The next one asks for what the offer has named.
        Assert.Equal((false, true, "30 NTD"), (ways.itemCtrls[0].Node.Active, ways.itemCtrls[1].imgSelect.Node.Active, ways.txtPrice.Text));
        // A way further down the list, which asks for its price in another currency.
        _game.Window.Click(ways.itemCtrls[5].btn.Node);
        _game.Frames(3);
        Assert.Equal("8 HKD", ways.txtPrice.Text);

        // The first press takes back the consent that is set at the start, so paying opens no
        // page. The second press gives it again.
        _game.Click("btnGou");
        _game.Click("btnZF");
        Assert.Empty(_game.Window.Opened);
        _game.Click("btnGou");
        _game.Click("btnZF");
        _game.Frames(20);
        Assert.False(GameUIManager.Instance.IsHasUI<UIPayLoadingScreen>());
        // `Assert.Single` checks that exactly one page was opened and hands it on to be paid.
        _game.World.Payments.Pay(Assert.Single(_game.Window.Opened).AbsoluteUri);
        _game.Frames(3);
        Assert.Equal((60L, 60L, 1500L), (Me.denar, Me.rechargeDenar, Me.vip.exp - before));
        Assert.False(GameUIManager.Instance.IsHasUI<UIPayChooseScreen>());
        Assert.Equal((true, true), (window.tishiDay.Active, window.tishiAll.Active));

        const int claim = 2;
        // With both rewards claimed, for the day and for all top-ups, both dots must go out.
        ClientSendProtocolMsg.SendRechargeEveryGetReward(claim, 60, 1);
        ClientSendProtocolMsg.SendGetAddChargeReward(1, 1);
        _game.Frames(3);
        Assert.Equal((false, false), (window.tishiDay.Active, window.tishiAll.Active));
    }

    [Fact]
    public void NobodyWaitsForThePageOfAnOrderThatWasLostWithTheLine()
    {
        _game.Open<UINewStonePayScreen>();
        _game.Open<UIPayChooseScreen>(new UIPayChooseScreenParameter(Common.m_Configs.NewReChargeNomal[0]));
        _game.LoseTheLine(() =>
        {
            _game.Click("btnZF");
            // Waits for the loading window while the line is down. Otherwise its absence
            // afterwards could mean that it had never opened.
            _game.Until(GameUIManager.Instance.GetUI<UIPayLoadingScreen>);
        });
        Assert.False(GameUIManager.Instance.IsHasUI<UIPayLoadingScreen>());
    }

    /// <summary>Some editions have no other window with cards.</summary>
    [Fact]
    public void PaysHoldersOfCardsWhereSponsorsBuyThem()
    {
        const int month = 7;
        var window = (UINewStonePayCtrl)_game.Open<UINewStonePayScreen>().ctrl;
        // Gives the card without an order or a page.
        _game.World.Payments.Simulate(_game.Player, month);
        _game.Frames(5);
        var before = Me.denar;
        _game.Click("UINewStonePay/btnGet");
        _game.Frames(3);
        Assert.Equal((300L, true), (Me.denar - before, window.stonePayZanZhuCtrl.btnGot.GetActiveEx()));
    }

    [Fact]
    public void AsksOnThePageForWhatTheServicesName()
    {
        _game.Open<UINewStonePayScreen>();
        foreach (var price in new[] { 30, 3000 })
        {
            var offer = Common.m_Configs.NewReChargeNomal.First(row => row.price == price);
            var ways = (UIPayChooseCtrl)_game.Open<UIPayChooseScreen>(new UIPayChooseScreenParameter(offer)).ctrl;
            // Ways that aren't for this device are hidden, and they can't be pressed.
            foreach (var way in ways.itemCtrls.Where(way => way.Node.Active))
            {
                _game.Window.Click(way.btn.Node);
                _game.Click("btnZF");
                _game.Frames(20);
                // The price must stand on the page exactly as the window wrote it, currency
                // included.
                Assert.Contains($"<p>{ways.txtPrice.Text}</p>", LastPage());
            }

            // Closed before the next offer, so that the following clicks meet a single window.
            _game.Click("UIPayChoose/btnClose");
        }
    }

    /// <summary>Some pay from where phones have fewer digits, or group them.</summary>
    [Theory]
    [InlineData("91234567")]
    [InlineData("+886 912-345-678")]
    public void TakesTheBuyersPhoneAsHeWritesIt(string phone)
    {
        var window = (UIPaymentInfoCtrl)_game.Open<UIPaymentInfoScreen>().ctrl;
        window.inputName.Text = "陳大文";
        window.inputEmail.Text = "man@mail.hk";
        window.inputPhone.Text = phone;
        var (told, heard) = ("", new Scope());
        heard.On(EventManager.OnPayInfo, (_, _, number) => told = number);
        _game.Click("btnOk");
        heard.End();
        Assert.Equal(phone, told);
    }

    [Fact]
    public void AsksOnThePageForWhatIsLeftWithACoupon()
    {
        Give(0, (72581, 1));
        var window = (UIPayCtrl)_game.Open<UIPayScreen>().ctrl;
        _game.Frames(5);
        foreach (var hasCoupon in new[] { false, true })
        {
            if (hasCoupon)
                EventManager.OnClickCoupon.BroadcastMessage(Singleton<Role>.Instance.itemInfos.Values.Single());
            // The coupon takes 50 off the 150 NT dollars. In these rows the Hong Kong price is a
            // quarter of that without its fraction: 150 / 4 = 37.5 becomes 37, and 100 / 4 is 25.
            foreach (var (way, price) in new[] { (5, hasCoupon ? "HK＄25" : "HK＄37"), (2, hasCoupon ? "NT＄100" : "NT＄150") })
            {
                // The list reuses its cells, so a way has to be scrolled to before its cell can be
                // found and clicked.
                CoroutineMgr.Instance.Run(window.reuseLayout.SelectCell(way, isImmediately: true));
                _game.Frames(3);
                _game.Click($"cellClone{way}/togSelect");
                _game.Click("btnRecharge");
                _game.Frames(5);
                Assert.Equal(Text(TextId.ToBePaid, price), window.txtExplain.Text);
                // The page is written in both scripts. One is picked out before it is compared
                // with the title in the window.
                Assert.Contains($"{window.txtTitle.Text}</p><p>{price}</p>", BothScripts.Pick(LastPage()!, () => false));
            }
        }
    }

    [Fact]
    public void DrawsAmongThoseWhoBoughtOneTicketEach()
    {
        var (day, today) = (new Lottery_LotteryEveryRechargeInfo.response(), 0L);
        // Local functions with names, because the same ones have to be handed to
        // `UnRegSprotoEvent` at the end.
        void Hear(Lottery_LotteryEveryRechargeInfo.response answer) => day = answer;
        void HearDates(Lottery_LotteryEveryRechargeDate.response answer) => today = answer.dateList![0];
        EventManager.RegSprotoEvent<Lottery_LotteryEveryRechargeInfo.response>(Hear);
        EventManager.RegSprotoEvent<Lottery_LotteryEveryRechargeDate.response>(HearDates);
        _game.World.Payments.Pay(Order(200));
        ClientSendProtocolMsg.SendLotteryEveryRechargeDate(0);
        _game.Frames(3);
        // Today twice, yesterday and tomorrow. One ticket is sold, for 30 points, which leaves 170
        // of the 200.
        foreach (var date in new[] { today, today, today - 86400, today + 86400 })
            ClientSendProtocolMsg.SendLotteryEveryRechargeBuy(date, 1);
        ClientSendProtocolMsg.SendLotteryEveryRechargeInfo(today, 1);
        _game.Frames(3);
        Assert.Equal((170L, true, false), (Me.cashPoint, day.getFlg, day.isOver));

        // A day later the draw is over. As the player was the only buyer, he must be the only
        // winner.
        var now = _game.World.Now() + 86400;
        _game.World.Now = () => now;
        ClientSendProtocolMsg.SendLotteryEveryRechargeInfo(today, 1);
        _game.Frames(3);
        EventManager.UnRegSprotoEvent<Lottery_LotteryEveryRechargeInfo.response>(Hear);
        EventManager.UnRegSprotoEvent<Lottery_LotteryEveryRechargeDate.response>(HearDates);
        Assert.Equal((true, _game.Player.Role.name), (day.isOver, Assert.Single(day.rewardList!.Values).name));
    }

    /// <summary>
    /// Splitting "?order=5&amp;x=1" at "=" and "&amp;" gives "?order", "5" and so on, so entry 1 is
    /// the order's number. This relies on it being the first value in the address.
    /// </summary>
    private string? LastPage() =>
        _game.World.Payments.PayPage("pay", new() { ["order"] = _game.Window.Opened.Last().Query.Split('=', '&')[1] });

    /// <summary>The page to which the player is sent.</summary>
    private string Order(long points, long coupon = 0)
    {
        // The window must be open when the address comes back. It is opened once, so a test can
        // place several orders in a row.
        if (!GameUIManager.Instance.IsHasUI<UIPayNTScreen>())
            _game.Open<UIPayNTScreen>();
        ClientSendProtocolMsg.SendGetRechargeCashUrl(points, (long)UIPayPlatformType.OKMART, coupon, 0);
        _game.Frames(5);
        return _game.Window.Opened.Last().AbsoluteUri;
    }
}
