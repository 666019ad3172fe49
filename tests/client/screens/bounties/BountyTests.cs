/*
 * Plays bounties and the related errands through a game client and an in-process game world, then
 * checks balances, records, tasks and what the windows show. xUnit builds the class anew for each
 * test, so the rig, the second player and the clock start fresh and Dispose tears the rig down.
 * Client actions go through Click and Send, which let frames run so that request and answer get
 * across, while Ask hands a request straight to the world in the name of either player. Publish,
 * Supply, Published and TakeAny bring a bounty to the stage a test needs. Many tests change the
 * world's objects directly, so the client learns of it only by a later request or frame.
 */
using System.Globalization;
using Server;

namespace Tests;

/// <summary>Bounties from being published to being paid, between the real client and others.</summary>
public sealed class BountyTests : IDisposable
{
    /// <summary>
    /// The amounts hang together: a price of 1000 leaves 950 for the taker once the fee of 50 is
    /// off, and taking costs a deposit of 100. Reward is what the owner gets for the finished task
    /// itself. The tests expect absolute balances worked out from these, so a change here must
    /// match what the world charges.
    /// </summary>
    private const long Stones = 3, Price = 1000, Reward = 500, Fee = 50, Deposit = 2 * Fee;

    private readonly Rig _game = new();
    private readonly Player _other;
    /// <summary>
    /// Unix seconds. Time stands still for the world unless a test adds to this, however many
    /// frames run.
    /// </summary>
    private long _now = new DateTimeOffset(2027, 3, 9, 2, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();

    public BountyTests()
    {
        // The world gets a function and not a value, so a later change of _now counts at once. It
        // is set before the second player is made, so that nothing there runs on another clock.
        _game.World.Now = () => _now;
        _other = _game.World.Create(new() { rid = 77, name = "小雨" });
        (_game.Player.Role.stone, _other.Role.stone) = (5000, 5000);
        // Both balances were set directly to 5000 just before, the starting point of the sums in
        // the tests. The heart comes last, once the clock is in place; tests whose windows or
        // stages depend on the time send it again after moving _now.
        _game.World.Bag.Earn(_game.Player);
        Send(() => ClientSendProtocolMsg.SendSystemHeart(0));
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The player whom the client belongs to. The other one has no client here and acts through Ask
    /// alone.
    /// </summary>
    private Player Me => _game.Player;

    [Fact]
    public void WhatABountyAsksForIsShownOverIt()
    {
        // The bounty is made up on the spot and isn't in the market; the window needs no more than
        // its list of needs.
        var bounty = _game.Open<UIJieShouWeiTuoScreen>(new UIJieShouWeiTuoScreenParameter(new()
        {
            needList = [new() { type = 1, id = 2002, num = 3 }],
        }));
        _game.Click("needs/trans/btn");
        var details = _game.Until(GameUIManager.Instance.GetUI<UITipsItemSynthesisScreen>);
        // The node with the higher index lies on top, so the details must come after the bounty's
        // window.
        Assert.True(details.ctrl.Node.Index > bounty.ctrl.Node.Index);
    }

    /// <summary>The handbook leaves out some that are asked for.</summary>
    [Fact]
    public void WhereAWildPetLivesIsToldThoughTheHandbookDoesntKnowIt()
    {
        const long wild = 9002;
        // Guards the test's own premise: were this pet in the handbook, the rest would prove
        // nothing about pets that are missing there.
        Assert.False(UITool.IsInHandbook(wild));
        _game.Open<UIJieShouWeiTuoScreen>(new UIJieShouWeiTuoScreenParameter(new()
        {
            needList = [new() { type = 2, id = wild, num = 1 }],
        }));
        _game.Click("needs/trans/btn");
        var told = (CommonPetInfoCtrl)_game.Until(GameUIManager.Instance.GetUI<CommonPetInfoScreen>).ctrl;
        Assert.Contains(DataManager.Instance.GetMapName(102), told.type.Text);
    }

    [Fact]
    public void WhatKindOfPetIsAskedForStandsInItsBox()
    {
        _game.Open<UIFaBuXuanShangScreen>(new UIFaBuXuanShangScreenParameter(new()
        {
            [1] = new() { uniqueIndex = 1, needList = [new() { type = 2, id = 1016, trans = 3, level = 140 }] },
        }));
        _game.Frames(3);
        var words = _game.Find("reuseLayout/needs/txtLevel").Get<Label>()!;
        // The lower bound of 1 keeps an empty label from passing, the upper one is the width of
        // the box the words must fit.
        Assert.InRange(words.Preferred.X, 1, words.Node.Box!.Rect.Width);
    }

    [Fact]
    public void ThePriceForWhichPeopleDoItIsNamedBeforeAnythingIsPaid()
    {
        Ask(Me, new NewRoleWTask_GetTaskInfo.request());
        // A fixed need in place of whatever the day brought, set before the window opens so that
        // window and market reckon with the same thing.
        Me.DayTasks.Values.First().needList = [new() { type = 2, id = 1016, num = 1, level = 1 }];
        _game.Open<UIFaBuXuanShangScreen>(new UIFaBuXuanShangScreenParameter(Me.DayTasks) { Task = Me.DayTasks.Keys.First() });
        _game.Click("tog4");
        // Asks to publish and cuts the question at each stone sign. What follows the first sign,
        // at [1], begins with the price entered; what follows the last, at [^1], begins with the
        // price for which people do it.
        string[] Question()
        {
            _game.Click("btnFB");
            return _game.Find("mTxtContent").Get<Label>()!.Text.Split("<sprite name=stone>");
        }

        // The digits after the last sign are the price to offer. The question is then declined, so
        // nothing is published yet, and the same number is typed in as the player's own price.
        var wanted = string.Concat(Question()[^1].TakeWhile(char.IsDigit));
        _game.Click("mBtnNo");
        _game.Click("btnInputJG");
        foreach (var digit in wanted)
            Type(digit);
        _game.Click("btnEnter");
        Assert.StartsWith(wanted, Question()[1], StringComparison.Ordinal);
        _game.Click("mBtnYes");
        _game.Frames(3);
        // 70 seconds later somebody must have taken it, which shows that the price named was
        // enough. No explicit Pass is needed here, the frames move the world on.
        _now += 70;
        _game.Frames(3);
        Assert.Equal(BountyState.Taken, _game.World.Bounties.All.Single(b => b.Info.rid == Me.Role.rid).State);
    }

    [Fact]
    public void TheLeastPriceOfACurrencyOnlyEverRaisesThePrice()
    {
        Ask(Me, new NewRoleWTask_GetTaskInfo.request());
        _game.Open<UIFaBuXuanShangScreen>(new UIFaBuXuanShangScreenParameter(Me.DayTasks));
        string PriceIn(string currency)
        {
            _game.Click(currency);
            return _game.Find("txtJiaGe").Get<Label>()!.Text;
        }

        Assert.Equal("5", _game.Find("txtJiaGe").Get<Label>()!.Text);
        // The clicks run from left to right and each starts from the price the one before has
        // left. From 5, tog3 raises it to 10, tog1 leaves 10, tog4 raises it to 100, and back on
        // tog3 it stays 100 although 10 would do there. Another order of the calls would give
        // other numbers.
        Assert.Equal(("10", "10", "100", "100"), (PriceIn("tog3"), PriceIn("tog1"), PriceIn("tog4"), PriceIn("tog3")));
    }

    [Fact]
    public void NobodyIsAskedWhetherToPublishATaskThatIsNoLongerThere()
    {
        Ask(Me, new NewRoleWTask_GetTaskInfo.request());
        _game.Open<UIFaBuXuanShangScreen>(new UIFaBuXuanShangScreenParameter(Me.DayTasks) { Task = Me.DayTasks.Keys.First() });
        _game.Click("tog4");
        _game.Click("btnFB");
        _game.Find("mBtnYes");
        // The task is finished in the world while the question is still open. The list asked for
        // next makes the client look again, and the question has to go with the task it was about.
        Me.DayTasks.Values.First().isDone = true;
        Send(() => ClientSendProtocolMsg.SendGetTaskInfo(Me.Role.rid));
        _game.Frames(3);
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());
    }

    [Fact]
    public void WhatIsTickedIsPublishedOnceAndPaidToWhoeverDoesIt()
    {
        _game.Open<UIMeiRiRenWuScreen>();
        _game.Click("wuRightCtrl/btnXuanShang");
        _game.Frames(5);
        _game.Click("reuseLayout/txtName");                                // takes the tick back
        _game.Click("btnFB");
        // With nothing ticked, the button must not lead to a question. The next click sets the
        // tick again.
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());
        _game.Click("reuseLayout/txtName");
        _game.Click("tog4");
        _game.Click("btnInputJG");
        foreach (var digit in $"{Price}")
            Type(digit);
        _game.Click("btnEnter");
        _game.Click("btnFB");
        _game.Click("mBtnYes");
        _game.Frames(3);

        var bounty = Assert.Single(Published());
        // Of the 1000 paid, 950 are for the taker, the deposit is 100, and the owner is left with
        // 4000.
        Assert.Equal((Price - Fee, Deposit, 5000 - Price), (bounty.taxReward, bounty.MarginValue, Me.Role.stone));
        // Handing in before taking must change nothing: the balance after the next request is
        // 4900, the deposit gone and no reward paid.
        Ask(_other, new NewRoleWTask_FinishMarketWtask.request { uniqueIndex = bounty.uniqueIndex });
        Ask(_other, new NewRoleWTask_GetWtaskMarket.request { uniqueIndex = bounty.uniqueIndex });
        Assert.Equal(5000 - Deposit, _other.Role.stone);
        var pet = Supply(_other, bounty);
        Ask(_other, new NewRoleWTask_FinishMarketWtask.request { uniqueIndex = bounty.uniqueIndex, petIndex = pet });
        // The same request a second time must not pay again. The taker ends with 4900 + 100 + 950
        // = 5950, that is the deposit back and the reward once.
        Ask(_other, new NewRoleWTask_FinishMarketWtask.request { uniqueIndex = bounty.uniqueIndex, petIndex = pet });

        Assert.Equal(5000 + Price - Fee, _other.Role.stone);
        Assert.Single(Me.DayTasks.Values, task => task.isDone);
        Assert.Empty(Published());
    }

    [Fact]
    public void WhatGoesForAllThatArePublishedIsSaidOnce()
    {
        // Any tip will do here: it brings up the window for tips, so that there is one to clear
        // and to count in afterwards.
        Tip(TextId.BagIsFull);
        var tips = _game.Until(GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>);
        Ask(Me, new NewRoleWTask_GetTaskInfo.request());
        tips.Clear();
        // All requests go out before the frames run, so their refusals arrive together. A price of
        // 0 is refused for each task with the same words, and one visible label must be all that
        // comes of it.
        Send(() =>
        {
            foreach (var task in Me.DayTasks.Keys)
                ClientSendProtocolMsg.SendUploadWtaskMarket(task, realPrice: 0, Stones, 60, 0);
        });
        Assert.Equal(Text(TextId.BountyTermsRefused), Assert.Single(tips.ctrl.Node.AllDown<Label>(hidden: false)).Text);
    }

    [Fact]
    public void WindowsShowWhatHasBecomeOfATaskMeanwhile()
    {
        var day = (UIMeiRiRenWuCtrl)_game.Open<UIMeiRiRenWuScreen>().ctrl;
        var hub = (UIXuanShangCtrl)_game.Open<UIXuanShangScreen>().ctrl;
        // Visits the log and the player's own bounties before anything is published, so both pages
        // exist already and have to follow the change instead of being built with it.
        _game.Click("tog3");
        _game.Click("tog2");
        _game.Frames(5);
        Send(() => ClientSendProtocolMsg.SendUploadWtaskMarket(Me.DayTasks.Keys.First(), Price, Stones, 60, 0));
        _game.Frames(5);
        Assert.Single(hub.shangMyCtrl.Node.AllDown<UIXuanShangMyItemCtrl>(hidden: false));
        _game.Click("tog3");
        _game.Frames(5);
        Assert.Single(hub.ShangLogCtrl.Node.AllDown<UIXuanShangLogItemCtrl>(hidden: false));
        // In the first round the bounty is still published, so the button must show. The end of
        // that round takes it back, and the second round expects the button gone. The hub is
        // closed before each look at the day's window and opened again after it.
        foreach (var isPublished in new[] { true, false })
        {
            GameUIManager.Instance.CloseUI<UIXuanShangScreen>();
            _game.Frames(5);
            Assert.Equal(isPublished, day.wuRightCtrl.btnChakanXS.GetActiveEx());
            _game.Open<UIXuanShangScreen>();
            Published().ForEach(bounty => Ask(Me, new NewRoleWTask_RestoreMarketWtask.request { uniqueIndex = bounty.uniqueIndex }));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverGetsNoTasksTodayIsToldSo(bool isMadeAnew)
    {
        // Makes the day's list first, since clearing it only means something once it is there. An
        // emptied list must then show txtNone instead of txtBring.
        Ask(Me, new NewRoleWTask_GetTaskInfo.request());
        if (isMadeAnew)
            Me.DayTasks.Clear();
        var left = ((UIMeiRiRenWuCtrl)_game.Open<UIMeiRiRenWuScreen>().ctrl).wuLeftCtrl;
        _game.Frames(5);
        Assert.Equal((isMadeAnew, !isMadeAnew), (left.txtNone.GetActiveEx(), left.txtBring.GetActiveEx()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyAnOpenTaskTellsWhereToGetItsThings(bool isDone)
    {
        Ask(Me, new NewRoleWTask_GetTaskInfo.request());
        // Set before the window opens. A finished task must show neither the place, nor the button
        // that leads there, nor txtBring; an open one shows all three.
        foreach (var task in Me.DayTasks.Values)
            task.isDone = isDone;
        var left = ((UIMeiRiRenWuCtrl)_game.Open<UIMeiRiRenWuScreen>().ctrl).wuLeftCtrl;
        _game.Frames(5);
        var need = left.needs.Node.AllDown<BountyNeedCtrl>(hidden: false).First();
        Assert.Equal((!isDone, !isDone, !isDone),
            (need.txtWhere!.Text.Length > 0, need.btn.GetActiveEx(), left.txtBring.GetActiveEx()));
    }

    /// <summary>Nor does the market take the list that the window asks for as a wish to publish.</summary>
    [Fact]
    public void AnOpenWindowLearnsThatSomebodyHasDoneTheTask()
    {
        var day = (UIMeiRiRenWuCtrl)_game.Open<UIMeiRiRenWuScreen>().ctrl;
        // Published after the day's window was opened, so that window starts out with an older
        // state and must catch up by itself.
        var bounty = Publish();
        _game.Open<UIXuanShangScreen>();
        Ask(_other, new NewRoleWTask_GetWtaskMarket.request { uniqueIndex = bounty.uniqueIndex });
        Ask(_other, new NewRoleWTask_FinishMarketWtask.request { uniqueIndex = bounty.uniqueIndex, petIndex = Supply(_other, bounty) });
        // 120 steps of 0.1 give the window about 12 seconds to ask for the list on its own, as the
        // test sends nothing for it. One of five tasks done then reads 1/5.
        _game.Frames(120, 0.1);
        Assert.Equal("1/5", day.wuRightCtrl.txtJDu.Text);
        Assert.Null(GameUIManager.Instance.GetUI<UIFaBuXuanShangScreen>());
    }

    [Fact]
    public void TheDayOpensWithATaskThatIsntLeftToOthers()
    {
        // Publish takes the first task of the day, so the window must open on the second, which
        // reads 2/5.
        Publish();
        var left = ((UIMeiRiRenWuCtrl)_game.Open<UIMeiRiRenWuScreen>().ctrl).wuLeftCtrl;
        _game.Frames(5);
        Assert.Equal("2/5", left.txtPage.Text);
    }

    [Fact]
    public void TheTaskThatThePlayerLeavesToOthersIsTicked()
    {
        _game.Open<UIMeiRiRenWuScreen>();
        // Turns to the second task before going on to publish, so that the tick can't be right
        // merely because the first one is the default. The name of the single ticked row must
        // carry the number 2 in Chinese.
        _game.Click("wuLeftCtrl/btnRight");
        _game.Click("wuRightCtrl/btnXuanShang");
        _game.Until(GameUIManager.Instance.GetUI<UIFaBuXuanShangScreen>);
        _game.Frames(10);
        var ticked = GameUIManager.Instance.uiRoot.AllDown<UIFaBuXuanShangItemCtrl>(hidden: false).Where(task => task.imgGou.GetActiveEx());
        Assert.Equal(Text(TextId.BountyNumber, StringUtil.NumberToChinese(2)), Assert.Single(ticked).txtName.Text);
    }

    [Fact]
    public void TheChosenTimeStaysWhenTheTasksComeAnew()
    {
        _game.Open<UINewFaBuXuanShangScreen>();
        // The cells appear over several frames. Until there are more than two the function returns
        // null, which keeps Until waiting, so times[1] exists when it is clicked.
        var times = _game.Until(() => _game.Find("shangXSCtrl/reuseLayout").Parent!.AllDown<UIFaBuXuanShangRightItemCtrl>()
            .Where(time => time.Node.ActiveInTree).ToList() is { Count: > 2 } shown ? shown : null);
        _game.Window.Click(times[1].btn.Node);
        // Fetches the tasks again, which refreshes the window. Exactly one time may be selected
        // afterwards, and it must be the one clicked.
        Send(() => ClientSendProtocolMsg.SendGetTaskInfo(0));
        Assert.Equal(times[1], Assert.Single(times, time => time.imgSelect.GetActiveEx()));
    }

    /// <summary>Without any it would say that the day is nearly over.</summary>
    [Fact]
    public void TimesAreOfferedAlsoOnceAllTasksAreLeftToOthers()
    {
        Ask(Me, new NewRoleWTask_GetTaskInfo.request());
        foreach (var task in Me.DayTasks.Values)
            task.isMarketing = true;
        _game.Open<UIFaBuXuanShangScreen>(new UIFaBuXuanShangScreenParameter(Me.DayTasks));
        _game.Frames(5);
        Assert.NotEmpty(GameUIManager.Instance.uiRoot.AllDown<UIFaBuXuanShangRightItemCtrl>(hidden: false));
    }

    [Fact]
    public void TheCurrencyStaysWhenTheTasksComeAnew()
    {
        _game.Open<UIXuanShangScreen>();
        _game.Click("guangChangCtrl/btnFaBu");
        var terms = ((UIFaBuXuanShangCtrl)_game.Until(GameUIManager.Instance.GetUI<UIFaBuXuanShangScreen>).ctrl).rightCtrl;
        _game.Click("rightCtrl/tog4");
        // The new list of tasks refreshes the open window and must not put the currency back to
        // its default.
        Send(() => ClientSendProtocolMsg.SendGetTaskInfo(0));
        Assert.True(terms.tog4.IsOn);
    }

    [Fact]
    public void AnotherKindOfQuestsBeginsWithItsFirstPage()
    {
        const int quests = 2;
        _game.Open<UINewXuanShangScreen>();
        var kinds = Common.m_Configs.WtaskMarketSet.FindAll(kind => kind.taskType == quests);
        var hub = GameUIManager.Instance.GetUI<UINewXuanShangScreen>()!;
        hub.OnBtnClick(kinds[0]);
        _game.Frames(5);
        // Plays an answer that speaks of 20 entries, so that there is a further page to turn to.
        // With 8 on a page the second begins at 1 + 8 = 9.
        EventManager.SprotoBroadcastMessage(new RoleTaskWTask_GetTaskFromMarket.response { allIndex = 20 });
        _game.Click("xuanShangZXCtrl/btnRight");
        Assert.Equal(9, _game.Sent<RoleTaskWTask_GetTaskFromMarket.request>().beginIndex);
        // The change of kind happens on the second page on purpose: the next request must begin at
        // 1 again and not carry the 9 over.
        hub.OnBtnClick(kinds[1]);
        _game.Frames(5);
        Assert.Equal(1, _game.Sent<RoleTaskWTask_GetTaskFromMarket.request>().beginIndex);
    }

    [Fact]
    public void WhoPublishesFromAKindOfQuestsFindsThatKind()
    {
        _game.Open<UINewXuanShangScreen>();
        // Takes the last kind, which a window that merely opens on its first tab would miss.
        GameUIManager.Instance.GetUI<UINewXuanShangScreen>()!.OnBtnClick(Common.m_Configs.WtaskMarketSet[^1]);
        _game.Frames(5);
        _game.Click("xuanShangZXCtrl/btnFaBu");
        var publish = (UINewFaBuXuanShangCtrl)_game.Until(GameUIManager.Instance.GetUI<UINewFaBuXuanShangScreen>).ctrl;
        Assert.True(publish.trans.Children[^1].Children[0].Active);
        Assert.True(publish.shangRWCtrl.GetActiveEx());
    }

    [Fact]
    public void WhoGivesUpLosesTheDepositToTheOwner()
    {
        var bounty = Publish();
        Ask(_other, new NewRoleWTask_GetWtaskMarket.request { uniqueIndex = bounty.uniqueIndex });
        Ask(Me, new NewRoleWTask_RestoreMarketWtask.request { uniqueIndex = bounty.uniqueIndex });
        // The owner can't take back what somebody has already taken: the price stays paid, which
        // leaves 4000.
        Assert.Equal(5000 - Price, Me.Role.stone);
        _game.Open<UIXuanShangScreen>(new UIXuanShangScreenParameter(1));
        _game.Frames(5);
        Ask(_other, new NewRoleWTask_GiveUpMarketWtask.request { uniqueIndex = bounty.uniqueIndex });

        // Lets the open window find out by itself that the taker has given up; the world's clock
        // doesn't move meanwhile.
        _game.Frames(120, 0.1);
        var (record, before) = (_game.World.Bounties.All.Single(b => b.Info.uniqueIndex == bounty.uniqueIndex), _now);
        // The 100 seconds set the two deeds apart. The owner collects at the new time and gets
        // price and deposit, 4000 + 1000 + 100 = 5100, while the taker stays at 4900 and keeps the
        // earlier time in the record.
        _now += 100;
        _game.Click("btnBZJ");
        _game.Frames(5);
        Assert.Equal((5000 + Deposit, 5000 - Deposit), (Me.Role.stone, _other.Role.stone));
        // Each record has the time of its own player's last deed.
        Assert.Equal((_now, before), (record.OfOwner.ddDate, record.OfTaker.ddDate));
    }

    [Fact]
    public void PeopleTakeABountyAndDealWithItWhileNobodyLooks()
    {
        Publish();
        var bounty = _game.World.Bounties.All.Single(b => b.Info.rid == Me.Role.rid);
        // Nobody does it for less than the things cost.
        (bounty.Info.taxReward, _now) = (1, _now + 100);
        _game.World.Pass(1);
        Assert.Equal(BountyState.Listed, bounty.State);
        bounty.Info.taxReward = 100_000;
        // The state is checked before each step: Listed, then after 100 seconds and a Pass Taken,
        // and after as much again the end. How it ends is left open, since people may finish it or
        // give up.
        foreach (var state in new[] { BountyState.Listed, BountyState.Taken })
        {
            Assert.Equal(state, bounty.State);
            _now += 100;
            _game.World.Pass(1);
        }

        Assert.True(bounty.State is BountyState.Done or BountyState.GivenUp);
    }

    [Theory]
    [InlineData(Stones)]
    [InlineData((long)ECurrecyType.Diamond)]
    public void WhoOffersTooLittleLearnsWhatPeopleWant(long currency)
    {
        // A large sum in the currency at hand, so that a refusal is about the price and not about
        // an empty purse. Refusal removes what it published without a refund, so the sum must last
        // for several offers.
        _game.World.Bag.Earn(Me, ((ECurrecyType)currency, 1_000_000));
        Ask(Me, new NewRoleWTask_GetTaskInfo.request());
        var task = Me.DayTasks.Keys.First();
        Me.DayTasks[task].needList = [new() { type = 1, id = 3011, num = 100 }];
        // Publishes at a price and returns the amount named in the refusal, or null if the offer
        // was accepted. ToList makes sure that publishing has run to its end even if the answers
        // are produced one by one. The bounty and its mark are then removed, so that the same task
        // can be offered again at another price.
        string? Refusal(long price)
        {
            var answers = _game.World.Bounties.Publish(Me,
                new() { uniqueIndex = task, realPrice = price, rewardCurrency = currency, finishTime = 60 }).ToList();
            _game.World.Bounties.All.RemoveAll(b => b.Info.rid == Me.Role.rid);
            Me.DayTasks[task].isMarketing = false;
            return answers.OfType<Other_SystemTip.request>().FirstOrDefault()?.paraList!.Single();
        }

        var told = Refusal(100)!;
        // The number stands before the first space and may have thousands separators: "1,200 ..."
        // would become 1200.
        var wanted = long.Parse(LanguageUtil.InOwnScript(told).Split(' ')[0], NumberStyles.AllowThousands, CultureInfo.InvariantCulture);
        // Checks the limit from both sides. Exactly the wanted price is accepted, one less is
        // refused, and with the same amount named as for 100.
        Assert.Equal((null, told), (Refusal(wanted), Refusal(wanted - 1)));
    }

    [Fact]
    public void WhoseBountyNobodyHasTakenIsToldOnceWhereThePriceLies()
    {
        // Publish returns the very object that the world holds, so this makes the listed bounty
        // too poor for anyone to want.
        Publish().taxReward = 1;
        // 61 minutes, just past the 60 for which it was published. The second round of the loop
        // gives the world another chance to speak, and the log must still hold the message once.
        _now += 61 * 60;
        for (var i = 0; i < 2; i++)
        {
            _game.World.Pass(1);
            _game.Frames(3);
            _now += 100;
        }

        Assert.Single(_game.Log, line => line.Contains(Text(TextId.NobodyTookBounty)));
    }

    [Fact]
    public void TheRecordsStayOnTheirPageWhileThePlayerLooksElsewhere()
    {
        // Each is taken back at once, because Publish expects a single live bounty. Six records
        // are enough to fill a second page.
        for (var i = 0; i < 6; i++)
            Ask(Me, new NewRoleWTask_RestoreMarketWtask.request { uniqueIndex = Publish().uniqueIndex });
        var hub = (UIXuanShangCtrl)_game.Open<UIXuanShangScreen>().ctrl;
        _game.Click("tog3");
        _game.Frames(3);
        _game.Click("ShangLogCtrl/btnRight");
        _game.Click("tog2");
        _game.Click("tog3");
        _game.Frames(3);
        Assert.Equal("2/2", hub.ShangLogCtrl.txtPage.Text);
    }

    [Fact]
    public void ATaskThatIsDoneAfterMidnightIsRewardedToo()
    {
        var bounty = Publish();
        Ask(_other, new NewRoleWTask_GetWtaskMarket.request { uniqueIndex = bounty.uniqueIndex });
        // Stands for the change of day: the owner's list no longer has the task when it is handed
        // in. The reward must come all the same, 5000 - 1000 + 500 = 4500.
        Me.DayTasks.Clear();
        Ask(_other, new NewRoleWTask_FinishMarketWtask.request { uniqueIndex = bounty.uniqueIndex, petIndex = Supply(_other, bounty) });
        Assert.Equal(5000 - Price + Reward, Me.Role.stone);
    }

    [Fact]
    public void ATakenBountyIsHandedInBeforeItsTimeIsOver()
    {
        _game.Open<UIXuanShangScreen>();
        _game.Click("togs");
        // Drops bounties from the front until the first listed one asks for items, as the test
        // looks for an item's name in the tip. First would throw if none of that sort were left.
        while (_game.World.Bounties.All.First(b => b.State == BountyState.Listed).Info.needList![0].type != 1)
            _game.World.Bounties.All.RemoveAt(0);
        // Deposit and reward are both switched to stones before it is taken, so that the one
        // balance checked below shows both.
        var bounty = _game.World.Bounties.All.First(b => b.State == BountyState.Listed).Info;
        (bounty.MarginCurrecy, bounty.rewardCurrency) = (Stones, Stones);
        Send(() => ClientSendProtocolMsg.SendGetWtaskMarketInfo(bounty.uniqueIndex, 0));
        _game.Click("tog2");
        _game.Click("shangMyCtrl/tog2");
        // A first try with empty hands. It must name the item that is lacking and leave the bounty
        // taken, with the deposit still held and not lost.
        _game.Click("btnTJ");
        var lacking = DataManager.Instance.GetItemNameById(bounty.needList![0].id);
        _game.Until(() => GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>()?.ctrl.Node.AllDown<Label>(hidden: false)
            .Find(tip => tip.Text.Contains(lacking, StringComparison.Ordinal)));
        Assert.Equal(5000 - bounty.MarginValue, Me.Role.stone);
        // Now the items are there, and the same button must work: the deposit returns and the
        // reward comes on top.
        Supply(Me, bounty);
        _game.Frames(3);
        _game.Click("btnTJ");
        Assert.Equal(5000 + bounty.taxReward, Me.Role.stone);
    }

    [Fact]
    public void WhatSomebodyElseHasTakenLeavesTheListWhenItIsRefused()
    {
        var page = (UIXuanShangCtrl)_game.Open<UIXuanShangScreen>().ctrl;
        _game.Click("togs");
        // The numbers of the bounties in the visible cells, read anew at each call.
        List<long> Shown() => [.. page.guangChangCtrl.Node.AllDown<UIXuanShangGuangChangItemCtrl>(hidden: false)
            .Select(cell => ((UIXuanShangGuangChangItemScreen)cell.screenBase!).Row.uniqueIndex)];
        var gone = Shown()[0];
        // Removed behind the client's back, so its list still offers the row. The refusal has to
        // take that row out and leave the others.
        _game.World.Bounties.All.RemoveAll(bounty => bounty.Info.uniqueIndex == gone);
        Send(() => ClientSendProtocolMsg.SendGetWtaskMarketInfo(gone, 0));
        _game.Frames(5);
        Assert.DoesNotContain(gone, Shown());
        Assert.NotEmpty(Shown());
    }

    [Fact]
    public void APageThatHasRunEmptyTurnsBack()
    {
        const long gone = 0;
        var page = ((UIXuanShangCtrl)_game.Open<UIXuanShangScreen>().ctrl).guangChangCtrl;
        _game.Click("togs");
        // Goes to the last page, which needs the market to fill exactly three pages; with any
        // other count this loop would not end.
        while (page.txtPage.Text != "3/3")
            _game.Click("guangChangCtrl/btnRight");
        _game.World.Bounties.All.RemoveAt(0);
        // Nothing has the number 0, so the request is refused and the list comes anew. With five
        // on a page, one bounty fewer turns 11 into 10, the third page is gone, and the window
        // must fall back to a full second one.
        Send(() => ClientSendProtocolMsg.SendGetWtaskMarketInfo(gone, 0));
        _game.Frames(5);
        Assert.Equal(("2/2", 5), (page.txtPage.Text, page.Node.AllDown<UIXuanShangGuangChangItemCtrl>(hidden: false).Count()));
    }

    [Fact]
    public void AnotherOrderStaysOnItsPageAndOnlyOneCurrencyIsSortedByReward()
    {
        var page = ((UIXuanShangCtrl)_game.Open<UIXuanShangScreen>().ctrl).guangChangCtrl;
        _game.Click("togs");
        _game.Click("guangChangCtrl/btnRight");
        _game.Click("btnSX");
        // Five to a page, so the second page begins at 6, and btnSX must not turn back to the
        // first.
        Assert.Equal((6, 3), Asked());
        page.togs[1].NewIsOn = true;
        _game.Click("btnBC");
        // Choosing one currency starts over at 1, and btnBC sorts with type 1. Going back to
        // togs[0] below can't keep that order and returns to type 3.
        Assert.Equal((1, 1), Asked());
        page.togs[0].NewIsOn = true;
        _game.Frames(3);
        Assert.Equal((1, 3), Asked());

        (long First, long Order) Asked()
        {
            // Reads where the latest request for the list begins and how it is sorted, so it must
            // be called right after the step it is meant to check.
            var asked = _game.Sent<NewRoleWTask_GetWtaskMarketInfo.request>();
            return (asked.beginIndex, asked.sortType);
        }
    }

    [Fact]
    public void NothingOutlastsABountyThatNobodyCanTakeAnyMore()
    {
        var page = ((UIXuanShangCtrl)_game.Open<UIXuanShangScreen>().ctrl).guangChangCtrl;
        _game.Click("togs");
        _game.Click("guangChangCtrl/cellClone0/btn");
        var offer = _game.Until(GameUIManager.Instance.GetUI<UIJieShouWeiTuoScreen>);
        // Moves the clock exactly to the end of the offer and not past it, so the limit itself
        // already counts as over. The heart then brings the client the new time.
        _now = ((UIJieShouWeiTuoScreenParameter)offer.param!).marketInfo.selfDate;
        Send(() => ClientSendProtocolMsg.SendSystemHeart(0));
        _game.Frames(60);
        Assert.Null(GameUIManager.Instance.GetUI<UIJieShouWeiTuoScreen>());
    }

    [Theory]
    [InlineData("UIXuanShang/tog2", "shangMyCtrl")]
    [InlineData("UIXuanShang/tog3", "ShangLogCtrl")]
    public void OnesOwnBountiesBeginWithThePublishedOnesAndStayWhereThePlayerHasLeftThem(string tab, string page)
    {
        _game.Open<UIXuanShangScreen>();
        _game.Frames(10);
        // Gives the player a taken bounty, so that the page has something under tog2 and must
        // still begin with tog1.
        TakeAny();
        Assert.Equal((true, false), Shown());
        _game.Click("UIXuanShang/tog1");
        Assert.Equal((true, false), Shown());
        // From here on the second list is the player's choice, and it must survive a visit to
        // another tab.
        _game.Click(page + "/tog2");
        _game.Click("UIXuanShang/tog1");
        Assert.Equal((false, true), Shown());

        (bool, bool) Shown()
        {
            // Shown acts as well as reads: it goes to the tab under test first. The full paths are
            // needed because the window and its pages both have toggles named tog1 and tog2.
            _game.Click(tab);
            _game.Frames(10);
            return (_game.Find(page + "/tog1").Get<ToggleBase>()!.IsOn, _game.Find(page + "/tog2").Get<ToggleBase>()!.IsOn);
        }
    }

    private void TakeAny()
    {
        // Skips offers whose time is over, which can't be taken although they may still be listed.
        // The deposit is paid in by the test in the bounty's own currency, so taking can't fail
        // for want of money.
        var left = _game.World.Bounties.All.First(bounty => bounty.State == BountyState.Listed && bounty.Info.selfDate > _now);
        _game.World.Bag.Earn(Me, ((ECurrecyType)left.Info.MarginCurrecy, left.Info.MarginValue));
        Ask(Me, new NewRoleWTask_GetWtaskMarket.request { uniqueIndex = left.Info.uniqueIndex });
    }

    [Fact]
    public void EveryTaskOnTheListCanBeOffered()
    {
        (Me.Role.stone, Me.Role.finishTasks) = (500_000, [1003, 1007, 1010]);
        // The stones and the finished tasks were set directly in the world. The finished tasks are
        // sent to the client separately, as its list of tasks to offer depends on them; the stones
        // must cover 1000 for each offer.
        _game.World.Bag.Earn(Me);
        Me.Send(new Role_RoleInfo.request { roleAttr = new() { rid = Me.Role.rid, finishTasks = Me.Role.finishTasks } });
        _game.Frames(3);
        var page = (UINewFaBuXuanShangCtrl)_game.Open<UINewFaBuXuanShangScreen>().ctrl;
        foreach (var kind in Common.m_Configs.WtaskMarketSet.Where(kind => kind.taskType == 2))
        {
            ((UINewFaBuXuanShangScreen)page.screenBase!).OnClick(kind);
            _game.Frames(3);
            // What has been offered leaves the list.
            foreach (var task in page.shangRWCtrl.Node.AllDown<UINewFaBuXuanShangRWItemCtrl>(hidden: false)
                .Select(cell => ((UINewFaBuXuanShangRWItemScreen)cell.screenBase!).Row).ToList())
            {
                // The rows were copied into a list beforehand, as each offer shortens the one on
                // the screen.
                Ask(Me, new RoleTaskWTask_UploadWTRoleTaskToMarket.request { taskId = task, realPrice = Price, rewardCurrency = Stones });
                _game.Frames(3);
                // If no errand was made, Find gives null and the comparison with the task fails.
                Assert.Equal(task,
                    _game.World.Errands.All.Find(errand => errand.Info.rid == Me.Role.rid && errand.Info.taskId == task)?.Info.taskId);
            }

            // With nothing left to offer, the button for publishing must be grey.
            Assert.True(page.shangRWCtrl.btnFB.Node.Get<UIGrey>()!.isHui);
        }

        // Without this the test would pass on empty lists, where the inner loop checks nothing.
        Assert.Contains(_game.World.Errands.All, errand => errand.Info.rid == Me.Role.rid);
    }

    [Fact]
    public void ATaskOnTheBoardStaysMarkedWhenItsOwnerBeginsAnew()
    {
        const long group = 8, task = 800001;
        Me.Role.finishTasks = [1003, 1007, 1010];
        Me.Tasks[task] = new() { taskId = task, taskStatus = (long)SprotoType.TaskStatus.ACCEPT };
        Ask(Me, new RoleTaskWTask_UploadWTRoleTaskToMarket.request { taskId = task, realPrice = Price, rewardCurrency = Stones });
        // Kept before the owner gives up, to compare with the mark afterwards: the status falls
        // back to WAIT, but the errand on the board keeps its number. Taking the errand back is
        // what sets the mark to 0.
        var number = _game.World.Errands.NumberOf(Me, group);
        Ask(Me, new Task_NewTaskGiveUp.request { taskGroup = group });
        Assert.Equal(((long)SprotoType.TaskStatus.WAIT, number), (Me.Tasks[task].taskStatus, Me.Tasks[task].isMarketingIndex));
        Ask(Me, new RoleTaskWTask_downloadWTRoleTaskToMarket.request { taskId = task });
        Assert.Equal(0, Me.Tasks[task].isMarketingIndex);
    }

    [Fact]
    public void ATaskLeftToOthersComesBackAfterAQuestion()
    {
        const long task = 800001;
        Me.Tasks[task] = new() { taskId = task, taskStatus = (long)SprotoType.TaskStatus.ACCEPT };
        Ask(Me, new RoleTaskWTask_UploadWTRoleTaskToMarket.request { taskId = task, realPrice = Price, rewardCurrency = Stones });
        _game.Open<UIXuanShangScreen>(new UIXuanShangScreenParameter(1));
        _game.Click("btnFQiRW");
        // The click alone must not undo anything, so the price is still paid. After the answer the
        // whole 1000 is back, with no fee kept.
        Assert.Equal(5000 - Price, Me.Role.stone);
        _game.Click("mBtnYes");
        Assert.Equal(5000, Me.Role.stone);
    }

    /// <summary>The offer would have ended long before the taker's time is over.</summary>
    [Fact]
    public void ATakenBountyIsUnderWayForBothUntilItIsGivenUp()
    {
        var bounty = Publish();
        // Taken 50 minutes into an offer of 60. Another 30 bring it to 80, past the end of the
        // offer, yet the bounty must still be there.
        _now += 50 * 60;
        Ask(_other, new NewRoleWTask_GetWtaskMarket.request { uniqueIndex = bounty.uniqueIndex });
        _now += 30 * 60;
        Send(() => ClientSendProtocolMsg.SendSystemHeart(0));
        var kept = Assert.Single(_game.World.Bounties.All, b => b.Info == bounty);
        // The stages are reckoned on the client from each player's own record: (6, 0) while it is
        // under way, (3, 2) once the taker has given up. The owner's record then also names the
        // deposit as what was gained.
        Assert.Equal((6, 0), Stages());
        Ask(_other, new NewRoleWTask_GiveUpMarketWtask.request { uniqueIndex = bounty.uniqueIndex });
        Assert.Equal((3, 2), Stages());
        Assert.Equal(bounty.MarginValue, kept.OfOwner.lastGetPrice);

        (int Owner, int Taker) Stages() =>
            (DataManager.Instance.GetMyUpRecordStage(kept.OfOwner), DataManager.Instance.GetMyDoRecordStage(kept.OfTaker));
    }

    /// <summary>A pet can't be given for two needs.</summary>
    [Fact]
    public void ErrandsAreForThoseWhoHaveDoneTheTask()
    {
        const long group = 7, kind = 1015;
        Ask(Me, new RoleTaskWTask_GetTaskFromMarket.request { setId = 2, beginIndex = 1, lastIndex = 8 });
        var errand = _game.World.Errands.All.First(e => e.Info.taskGroupId == group).Info;
        for (var i = 0; i < 2; i++)
            _game.World.Pets.GiveFree(Me, kind, 6);
        var pets = Me.Pets.Keys.ToList();
        // Two fitting pets, but the player hasn't done the task himself, so this must be refused.
        HandIn([pets[0], pets[1]]);
        Me.Role.finishTasks = [group];
        // Now the task is done, but one pet is named for both needs. The check after it covers
        // both refusals: no stones came and no pet went.
        HandIn([pets[0], pets[0]]);
        Assert.Equal((5000, 2), (Me.Role.stone, Me.Pets.Count));
        // The last tip heard belongs to the doubled pet, which shows that it was refused for that
        // reason and not for the unfinished task.
        Assert.Equal((long)TextId.ChoosePetFirst, RuleTests.Heard<Other_SystemTip.request>(Me)[^1].lanID);
        HandIn([pets[0], pets[1]]);
        Assert.Empty(Me.Pets);

        void HandIn(List<long> given) =>
            Ask(Me, new RoleTaskWTask_finishWTRoleTaskToMarket.request { uniqueIndex = errand.uniqueIndex, petIndexList = given });
    }

    [Fact]
    public void APetThatIsTooYoungForAnErrandCannotBeChosen()
    {
        const long group = 7, kind = 1015;
        _game.Open<UIXuanShangTjScreen>(new UIXuanShangTjScreenParameter(new() { taskGroupId = group }));
        var chosen = _game.Find("UIXuanShangTj/trans/txtNum").Get<Label>()!;
        // The two sides of the limit of 5: at level 4 the pet isn't counted and a reason is given,
        // at level 5 the count is 1/1 and the reason is 0.
        foreach (var level in new[] { 4, 5 })
        {
            var pet = _game.World.Pets.GiveFree(Me, kind, level);
            EventManager.OnSelectItemInfo.BroadcastMessage(pet, 0);
            Assert.Contains(level < 5 ? "0/1" : "1/1", chosen.Text, StringComparison.Ordinal);
            Assert.Equal(level < 5 ? TextId.PetLevelTooLow : 0,
                Singleton<Role>.Instance.Belongings.WhyNot(pet, new requireInfo { petId = (int)kind, petLevel = 5 }));
        }
    }

    /// <summary>Pets of one kind look alike.</summary>
    [Fact]
    public void APetThatIsGivenForOneNeedIsNotOfferedForTheNext()
    {
        const long group = 7, kind = 1015;
        for (var i = 0; i < 2; i++)
            _game.World.Pets.GiveFree(Me, kind, 6);
        Me.Role.finishTasks = [group];
        _game.Frames(5);
        var needs = _game.Open<UIXuanShangTjScreen>(new UIXuanShangTjScreenParameter(new() { taskGroupId = group }))
            .ctrl.Node.AllDown<UIXuanShangTjItemCtrl>(hidden: false).ToList();
        EventManager.OnSelectItemInfo.BroadcastMessage(Singleton<Role>.Instance.petInfos.Values.First(), 0);
        // The first need already has a pet and is still offered both, since its own may be
        // exchanged. The second is offered one, because the other pet is already given away.
        foreach (var (need, offered) in new[] { (0, 2), (1, 1) })
        {
            _game.Window.Click(needs[need].btn.Node);
            var choice = _game.Until(GameUIManager.Instance.GetUI<UISameItemSelecterScreen>);
            _game.Frames(3);
            Assert.Equal(offered, choice.ctrl.Node.AllDown<UISameItemSelecterItemCtrl>(hidden: false).Count());
            // Closed before the next round, or Until would find the old choice and count its
            // cells.
            GameUIManager.Instance.CloseUI<UISameItemSelecterScreen>();
            _game.Frames(3);
        }
    }

    [Fact]
    public void AnErrandTakesPetsOnlyAfterAQuestion()
    {
        const long group = 7, kind = 1015;
        Ask(Me, new RoleTaskWTask_GetTaskFromMarket.request { setId = 2, beginIndex = 1, lastIndex = 8 });
        for (var i = 0; i < 2; i++)
            _game.World.Pets.GiveFree(Me, kind, 6);
        Me.Role.finishTasks = [group];
        // The client keeps its own copy of the role, so the finished task is entered on both
        // sides.
        Singleton<Role>.Instance.roleAttr.finishTasks = [group];
        _game.Frames(5);
        _game.Open<UIXuanShangTjScreen>(new UIXuanShangTjScreenParameter(
            _game.World.Errands.All.First(errand => errand.Info.taskGroupId == group).Info));
        foreach (var (need, pet) in Singleton<Role>.Instance.petInfos.Values.ToList().Index())
        {
            // Checked at the start of each round: before the first pet, and again after the button
            // was pressed with one pet of two.
            Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());   // one of two isn't enough
            EventManager.OnSelectItemInfo.BroadcastMessage(pet, need);
            _game.Click("UIXuanShangTj/btn");
            _game.Frames(5);
        }

        // The question is open now, but both pets must still be there until it is answered.
        Assert.Equal(2, Me.Pets.Count);
        _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Frames(5);
        Assert.Empty(Me.Pets);
    }

    /// <summary>Whoever only lacks something may fetch it, and hands it in then.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnErrandThatSomebodyElseHasDoneIsNoLongerOffered(bool isDone)
    {
        const long group = 8;
        var errand = _game.World.Errands.Offer(_other.Role.rid, 800001, ECurrecyType.Stone, 100);
        Me.Role.finishTasks = [group];
        Singleton<Role>.Instance.roleAttr.finishTasks = [group];
        _game.Open<UIXuanShangTjScreen>(new UIXuanShangTjScreenParameter(errand.Info));
        // In the other case the button finds the needed things lacking, and the window must stay
        // so that the player can fetch them.
        if (isDone)
            _game.World.Errands.Complete(errand);
        _game.Click("UIXuanShangTj/btn");
        _game.Frames(10);
        Assert.Equal(isDone, GameUIManager.Instance.GetUI<UIXuanShangTjScreen>() == null);
    }

    /// <summary>Whoever has it done for him has the whole line behind him.</summary>
    [Fact]
    public void AnErrandEndsTheTaskOfItsOwner()
    {
        const long group = 8, task = 800001, price = 100;
        var errand = _game.World.Errands.Offer(_other.Role.rid, task, ECurrecyType.Stone, price);
        _other.Tasks[task] = new() { taskId = task, taskStatus = (long)SprotoType.TaskStatus.ACCEPT };
        // Read after the errand was offered and before it is handed in, so the difference below
        // holds just what the finished task brings its owner.
        var stones = _other.Role.stone;
        Me.Role.finishTasks = [group];
        // Supplies what this errand asks for, items and an amount of another currency. The 100 for
        // it then come without any deposit or fee, 5100 in all.
        _game.World.Bag.Give(Me, 2004, 10);
        _game.World.Bag.Earn(Me, (ECurrecyType.OnLine, 20));
        Ask(Me, new RoleTaskWTask_finishWTRoleTaskToMarket.request { uniqueIndex = errand.Info.uniqueIndex });
        Assert.Equal(5000 + price, Me.Role.stone);
        Assert.Equal([group], _other.Role.finishTasks!);
        Assert.DoesNotContain(task, _other.Tasks.Keys);
        // Nothing of what its journal promises is lost.
        var step = Assert.Single(Common.m_Configs.GetTaskByID(task)!.reward);
        Assert.Equal((long)step.stone, _other.Role.stone - stones);
        // The table holds the title as text and the player as a number, so the number is written
        // out for the comparison.
        Assert.Contains(_other.Role.tileIds!, title => $"{title.tileId}" == step.tileStr);
        Assert.Contains(_other.Mails, letter => letter.systemMsgInfo!.languageId == (long)TextId.ErrandFulfilled);
    }

    /// <summary>
    /// A new list around the world's own objects: bounties may be taken back while going through
    /// it, and a change to an entry changes the market.
    /// </summary>
    private List<WtaskMarketInfo> Published() =>
        [.. _game.World.Bounties.All.Where(b => b.Info.rid == Me.Role.rid && b.IsLive).Select(b => b.Info)];

    /// <summary>
    /// Offers the first task of the day by requests alone, without any window, and leaves the
    /// client's player with 4000 stones. There must be no other live bounty of this player, or
    /// Single fails.
    /// </summary>
    private WtaskMarketInfo Publish()
    {
        Ask(Me, new NewRoleWTask_GetTaskInfo.request());
        Ask(Me, new NewRoleWTask_UploadWtaskMarket.request
        {
            uniqueIndex = Me.DayTasks.Keys.First(),
            realPrice = Price,
            rewardCurrency = Stones,
            finishTime = 60,
        });
        return Assert.Single(Published());
    }

    /// <summary>Gives a player what a bounty is for, and tells the pet's number.</summary>
    private long Supply(Player player, WtaskMarketInfo bounty)
    {
        const int pet = 2;
        // Matches a list of exactly one need that is of type 2, a pet. The highest key is taken as
        // the pet just given. In the other case the items go into the bag and 0 stands for no pet
        // in the request.
        if (bounty.needList is [{ type: pet } kind])
        {
            _game.World.Pets.Give(player, _game.World.Tables.GetMonsterByID(kind.id)!, (int)kind.level);
            return player.Pets.Keys.Max();
        }

        foreach (var need in bounty.needList!)
            _game.World.Bag.Give(player, need.id, need.num);
        return 0;
    }

    /// <summary>
    /// Runs no frames, so the world has changed when this returns, while the client may show it
    /// only after the next frames.
    /// </summary>
    private void Ask(Player player, SprotoTypeBase request) => _game.World.Receive(player, request, null);

    private void Send(Action request)
    {
        request();
        _game.Frames(3);
    }

    private void Type(char digit) =>
        Send(() =>
        {
            var pad = (UIInputNumberPopupCtrl)_game.Until(GameUIManager.Instance.GetUI<UIInputNumberPopupScreen>).ctrl;
            // The buttons are indexed by their digit: '7' - '0' is 7. Each digit gets its own
            // frames through Send, so longer numbers build up in order.
            _game.Window.Click(pad.btnList[digit - '0'].Node);
        });
}
