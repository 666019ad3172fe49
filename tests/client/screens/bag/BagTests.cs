/*
 * Plays the bag, its depots and the windows that open from them against a server world held in the
 * same Rig. A test gives the player things through _game.World.Bag, opens the bag with Open,
 * clicks cells by their place with Click and reads cells with At. Held and PlaceOf show what the
 * server has, At shows what the client displays, and many tests compare the two. Changes written
 * straight into the server's objects reach the client only when a message is sent for them. Other
 * tests send the message or event of a button directly and check the window or request that
 * follows.
 */
namespace Tests;

/// <summary>Clicks in the bag and its depots, and what the server makes of them.</summary>
public sealed class BagTests : IDisposable
{
    /// <summary>
    /// Ids in the item table, chosen for what they do: Meal is eaten and piles up, Bread is fed to
    /// pets, and axes take a place each. A reborn role can wear FirstAxe but could not put Axe on
    /// again.
    /// </summary>
    private const long Meal = 2001, Bread = 2021, Axe = 1602, FirstAxe = 1102;

    /// <summary>
    /// Made anew for every test and every row of a theory, since xUnit creates an instance of the
    /// class for each.
    /// </summary>
    private readonly Rig _game = new();

    /// <summary>
    /// The server's own dictionary, looked up again at each use. Writing to its items changes the
    /// server without telling the client, and worn things are in it too.
    /// </summary>
    private Dictionary<long, ItemInfo> Held => _game.Player.Items;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AnOpenListShowsWhatComesAndGoes()
    {
        _game.World.Bag.Give(_game.Player, Meal, 1);
        var list = (SelecterCtrl)_game.Open<UISelectItemMsgBoxScreen>(
            new UISelectItemMsgBoxScreenParameter(UISelectItemType.All, null, null, 1)).ctrl;
        // Given while the list is open, so the second cell must come from the news and not from
        // opening.
        _game.World.Bag.Give(_game.Player, Bread, 1);
        _game.Frames(5);
        Assert.Equal(2, list.reuseLayout.cellCount);
        _game.World.Bag.Take(_game.Player, Held.Values.First(), 1);
        _game.Frames(5);
        Assert.Equal(1, list.reuseLayout.cellCount);
    }

    [Fact]
    public void MarksTheGiftsThatTheDotOnTheWayStandsFor()
    {
        // Found by what it does, so the test doesn't hang on a certain id: its scripts contain the
        // function that opens a box.
        var gift = _game.World.Tables.Item.Find(item => item.scripts.Contains(Belongings.OpenBox))!.ID;
        foreach (var item in new[] { Meal, gift })
            _game.World.Bag.Give(_game.Player, item, 1);
        Open(EUIBagMode.Bag);
        // The order of giving decides the places: the meal lies at 1 and has no mark, the gift
        // lies at 2 and has one.
        Assert.Equal((false, true), (IsMarked(1), IsMarked(2)));

        static bool IsMarked(int place) => ((UIBagBaseItemCtrl)At<UIBagBoxCtrl>(place).ctrl!).imgGift.GetActiveEx();
    }

    /// <summary>
    /// The role lacks 101 points and a meal gives 100, so one meal isn't enough and two are. Of the
    /// five asked for, three must be left.
    /// </summary>
    [Fact]
    public void NobodyEatsMoreThanHeNeeds()
    {
        const long worth = 100;
        _game.World.Bag.Give(_game.Player, Meal, 5);
        var (role, meal) = (_game.Player.Role, Held.Values.Single());
        (role.hp, role.hpMax) = (1000 - worth - 1, 1000);
        // With mana full, health alone decides how many are eaten.
        role.mp = role.mpMax;
        // The second round asks for five again when the role is already full, and must use up
        // nothing.
        for (var i = 0; i < 2; i++)
        {
            ClientSendProtocolMsg.SendItemUse(meal.itemIndex, 5, 1003, role.rid, null, useMuch: true);
            _game.Frames(3);
            Assert.Equal((role.hpMax, 3), (role.hp, meal.overlay));
        }
    }

    [Fact]
    public void ThingsMoveBetweenBagAndDepotByTwoClicks()
    {
        _game.World.Bag.Give(_game.Player, Meal, 5);
        Open(EUIBagMode.Repository);
        // A double click sends the whole pile of 5 across, and the same on the depot's side brings
        // it back whole.
        Click<UIBagBoxCtrl>(1, twice: true);
        Assert.Empty(Held);
        Assert.Equal(Meal, At<UIBagRespotiCtrl>(1).Row.Item?.itemId);

        Click<UIBagRespotiCtrl>(1, twice: true);
        Assert.Equal((Meal, 5), (Assert.Single(Held).Value.itemId, Held.Values.Single().overlay));
        Assert.Null(At<UIBagRespotiCtrl>(1).Row.Item);
    }

    /// <summary>
    /// The meal goes into the depot first, so the 45 axes given afterwards fill the places 1 to 45
    /// and it has to come back to 46.
    /// </summary>
    [Fact]
    public void WhatComesOutOfTheDepotIsSeenInAFullBag()
    {
        _game.Player.Role.bagNum = 60;
        _game.World.Bag.Give(_game.Player, Meal, 1);
        Open(EUIBagMode.Repository);
        Click<UIBagBoxCtrl>(1, twice: true);
        _game.World.Bag.Give(_game.Player, Axe, 45);
        _game.Frames(10);
        Click<UIBagRespotiCtrl>(1, twice: true);
        // At finds the cell among those that the bag has built, so this fails also if place 46
        // isn't brought up.
        Assert.Equal(Meal, At<UIBagBoxCtrl>(46).Row.Item?.itemId);
    }

    [Fact]
    public void DetailsCloseOnceTheirThingIsGone()
    {
        _game.World.Bag.Give(_game.Player, Meal, 2);
        // The client must have heard of the meal before its own copy can be handed to the details.
        _game.Frames(3);
        UITool.OpenUIItemDetailsScreen(Meal, Singleton<Role>.Instance.itemInfos.Values.Single(), EUIItemMode.Useable, 0);
        _game.Until(GameUIManager.Instance.GetUI<UIItemDetailsScreen>);
        // Of two meals one is taken in each round. The details stay while one is left and close
        // with the last.
        foreach (var isOpen in new[] { true, false })
        {
            _game.World.Bag.Take(_game.Player, Held.Values.Single(), 1);
            _game.Frames(10);
            Assert.Equal(isOpen, GameUIManager.Instance.IsHasUI<UIItemDetailsScreen>());
        }
    }

    [Fact]
    public void DetailsStayForTheLockThatMustBeOpenedFirst()
    {
        _game.World.Bag.Give(_game.Player, Meal, 1);
        _game.Frames(3);
        // Locks the meal by message; the frames in Open give the answer time to arrive.
        ClientSendProtocolMsg.SendItemLock(Held.Keys.Single(), 1);
        Open(EUIBagMode.Bag);
        Click<UIBagBoxCtrl>(1);
        _game.Until(GameUIManager.Instance.GetUI<UIItemDetailsScreen>);
        _game.Click("btnDiscard");
        _game.Frames(10);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.UnlockItemFirst)));
        // The tip tells the player to unlock the thing first, which he does from these details, so
        // they must not close.
        Assert.True(GameUIManager.Instance.IsHasUI<UIItemDetailsScreen>());
    }

    [Fact]
    public void OneClickBesideADepotOnlyShowsDetails()
    {
        _game.World.Bag.Give(_game.Player, Meal, 5);
        Open(EUIBagMode.OldRepository);
        Click<UIBagBoxCtrl>(1);
        // Waiting for the window proves that a single click shows details; it is closed at once so
        // that it doesn't cover the cells.
        GameUIManager.Instance.CloseUI(_game.Until(GameUIManager.Instance.GetUI<UIItemDetailsScreen>));
        Assert.DoesNotContain(_game.Player.Requests, q => q is Item_NewItemDepotSave.request);
        // Lets the time for a double click run out, so that the first click isn't counted with the
        // next two.
        _game.Frames(30);
        Click<UIBagBoxCtrl>(1, twice: true);
        Assert.Equal(Meal, At<UIBagOldRespotiCtrl>(1).Row.Item?.itemId);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AThingIsThrownAwayAsLongAsItIsThere(bool isGone)
    {
        // A thing for which the window with UIItemConfirmMsgBox asks before it is thrown away.
        const long axe = 1202;
        _game.World.Bag.Give(_game.Player, axe, 1);
        Open(EUIBagMode.Bag);
        Click<UIBagBoxCtrl>(1);
        _game.Click("btnDiscard");
        _game.Until(GameUIManager.Instance.GetUI<UIItemConfirmMsgBoxScreen>);
        // Either the server takes the axe while the question is open, or the player agrees. The
        // question must close in both cases.
        if (isGone)
            _game.World.Bag.Take(_game.Player, Held.Values.Single(), 1);
        else
            _game.Click("UIItemConfirmMsgBox/leftBtn");
        _game.Frames(5);
        Assert.Empty(Held);
        Assert.Null(GameUIManager.Instance.GetUI<UIItemConfirmMsgBoxScreen>());
        // For an axe that is already gone no request may be sent; after a yes it must be exactly
        // one.
        Assert.Equal(isGone ? 0 : 1, _game.Player.Requests.OfType<Item_batchDelItem.request>().Count());
    }

    [Fact]
    public void AClickBesideAThingsDetailsLeavesTheBagOpen()
    {
        _game.World.Bag.Give(_game.Player, Meal, 1);
        Open(EUIBagMode.Bag);
        Click<UIBagBoxCtrl>(1);
        _game.Until(GameUIManager.Instance.GetUI<UIItemDetailsScreen>);
        // The first click beside the windows closes the details alone, and the next one closes the
        // bag.
        foreach (var isOpen in new[] { true, false })
        {
            // Press and release lie in different frames, as with a real hand, so a window closed
            // by the press must not let the release close the one beneath.
            _game.Window.Press(new(3, 3));
            _game.Frames(2);
            _game.Window.Release();
            _game.Frames(30);                                              // longer than a double click
            Assert.Equal((false, isOpen), (GameUIManager.Instance.GetUI<UIItemDetailsScreen>() != null,
                GameUIManager.Instance.GetUI<UIBagPanelScreen>() != null));
        }
    }

    /// <summary>Two quick clicks mean one thing, not what lies at the same place in the other half.</summary>
    [Fact]
    public void NothingIsTakenOutOfTheOtherHalf()
    {
        // Puts different things at place 1 of the private and the public depot, so that both
        // clicks hit the same place.
        foreach (var (isPublic, thing) in new[] { (false, Meal), (true, Bread) })
            _game.World.Depots.Of(_game.Player, isPublic).Items[1] = new() { itemId = thing, overlay = 1, itemPos = 1, uniqueIndex = 1 };
        Open(EUIBagMode.OldRepository);
        Click<UIBagOldRespotiCtrl>(1);
        // The half is changed between two single clicks with no extra frames, which keeps them as
        // close together as Click allows.
        GameUIManager.Instance.uiRoot.AllDown<UIBagOldRespotiCtrl>().First().tabPublic.isOn = true;
        Click<UIBagOldRespotiCtrl>(1);
        _game.Frames(5);
        Assert.Empty(Held);
    }

    [Fact]
    public void WhatAnotherRoleHasTakenOutIsOfferedNoMore()
    {
        var stored = _game.World.Depots.Of(_game.Player, isPublic: false).Items;
        Check<UIBagRespotiCtrl>(EUIBagMode.Repository);
        Check<UIBagOldRespotiCtrl>(EUIBagMode.OldRepository);

        void Check<C>(EUIBagMode depot) where C : DepotCtrl
        {
            // Written into the server's depot before the window opens, so that the client is shown
            // it.
            stored[1] = new() { itemId = Meal, overlay = 1, itemPos = 1, uniqueIndex = 1 };
            Open(depot);
            // Empties the depot without a message, as when another role has been there. The client
            // still shows the meal and learns the truth from its double click.
            stored.Clear();
            Click<C>(1, twice: true);
            Assert.Null(At<C>(1).Row.Item);
        }
    }

    /// <summary>Both depot windows reach the same things.</summary>
    [Fact]
    public void WhatWasStoredInOneDepotWindowStandsInTheOther()
    {
        _game.World.Bag.Give(_game.Player, Meal, 5);
        var tabs = Open(EUIBagMode.OldRepository).ctrl as UIBagPanelCtrl;
        // Changes the tab inside the open bag instead of opening it anew, so the two depot pages
        // follow each other in one window.
        tabs!.tabRepository.isOn = true;
        _game.Frames(10);
        Click<UIBagBoxCtrl>(1, twice: true);
        tabs.tabOldfRepository.isOn = true;
        _game.Frames(10);
        Assert.Equal(Meal, At<UIBagOldRespotiCtrl>(1).Row.Item?.itemId);
    }

    [Fact]
    public void ADepotPageTurnedToWithoutALineIsFilledOnceItIsBack()
    {
        // The meal lies on the first page; the second one is turned to just to come back from it.
        _game.World.Depots.Of(_game.Player, isPublic: false).Items[1] = new() { itemId = Meal, overlay = 1, itemPos = 1, uniqueIndex = 1 };
        // Two depot pages are unlocked on both sides at once. If the client still had the old
        // number, btnRight would have nowhere to go.
        _game.Player.Role.itemDepotPlace = Singleton<Role>.Instance.roleAttr.itemDepotPlace = 2;
        Check<UIBagRespotiCtrl>(EUIBagMode.Repository, "respotiCtrl");
        Check<UIBagOldRespotiCtrl>(EUIBagMode.OldRepository, "oldRespotiCtrl");

        void Check<C>(EUIBagMode depot, string page) where C : DepotCtrl
        {
            Open(depot);
            _game.Click($"UIBagPanel/{page}/btnRight");
            Assert.Null(At<C>(1).Row.Item);
            // The request for the first page is lost with the line, so the page must ask again by
            // itself once the connection has returned.
            _game.LoseTheLine(() => _game.Click($"UIBagPanel/{page}/btnLeft"));
            Assert.Equal(Meal, At<C>(1).Row.Item?.itemId);
        }
    }

    [Fact]
    public void WhoeverClosesTheQuestionStillHasTheThingInHand()
    {
        // Two single meals, so that putting one on the other raises the question whether to join
        // them.
        foreach (var place in new[] { 1, 2 })
            _game.World.Depots.Of(_game.Player, isPublic: false).Items[place] =
                new() { itemId = Meal, overlay = 1, itemPos = place, uniqueIndex = place };
        Open(EUIBagMode.Repository);
        _game.Click("btnEditor");
        Click<UIBagRespotiCtrl>(1);
        Click<UIBagRespotiCtrl>(2);
        // Closing is neither yes nor no. The meal from place 1 stays in hand, and the next click
        // puts it down at 5.
        _game.Click("mBtnClose");
        Click<UIBagRespotiCtrl>(5);
        Assert.Equal((null, Meal), (At<UIBagRespotiCtrl>(1).Row.Item?.itemId, At<UIBagRespotiCtrl>(5).Row.Item?.itemId));
    }

    [Fact]
    public void ALinkOpensOnlyWhatWasShown()
    {
        _game.World.Bag.Give(_game.Player, Meal, 5);
        // Waits until the client has the meal, because the link names it by the index that the
        // client knows.
        var index = (int)_game.Until(() => Singleton<Role>.Instance.itemInfos.Values.FirstOrDefault()).itemIndex;
        void Tap(long id) => EventManager.OnClickRichTextLink.BroadcastMessage(
            new(_game.Player.Role.rid, RichTextLinkSet.Item, index, id, ""));
        // The index belongs to the meal but the id to bread. A link whose thing has changed must
        // not show something else in its place.
        Tap(Bread);
        _game.Frames(5);
        Assert.Null(GameUIManager.Instance.GetUI<UIItemDetailsScreen>());
        Tap(Meal);
        _game.Until(GameUIManager.Instance.GetUI<UIItemDetailsScreen>);
    }

    [Fact]
    public void AThingIsTakenAndPutElsewhere()
    {
        _game.World.Bag.Give(_game.Player, Meal, 5);
        _game.World.Bag.Give(_game.Player, Bread, 1);
        Open(EUIBagMode.Bag);
        _game.Click("btnEditor");
        Click<UIBagBoxCtrl>(1);
        // Place 7 is empty, so the meal simply moves there and the bread keeps place 2.
        Click<UIBagBoxCtrl>(7);
        Assert.Equal((7, 2), (PlaceOf(Meal), PlaceOf(Bread)));
        Click<UIBagBoxCtrl>(7);
        // Place 2 is taken by a different thing, so the two change places.
        Click<UIBagBoxCtrl>(2);
        Assert.Equal((2, 7), (PlaceOf(Meal), PlaceOf(Bread)));
        // PlaceOf looks at the server; this makes sure that the open bag shows the same.
        Assert.Equal(Meal, At<UIBagBoxCtrl>(2).Row.Item?.itemId);
    }

    [Theory]
    [InlineData(EUIBagMode.Repository)]
    [InlineData(EUIBagMode.OldRepository)]
    public void WhoeverMovesAThingFromTheBagToTheDepotIsToldHow(EUIBagMode depot)
    {
        _game.World.Bag.Give(_game.Player, Meal, 5);
        Open(depot);
        _game.Click("btnEditor");
        Click<UIBagBoxCtrl>(1);
        // The two depot windows have their own controls, so the type to click depends on the row.
        if (depot == EUIBagMode.Repository)
            Click<UIBagRespotiCtrl>(5);
        else
            Click<UIBagOldRespotiCtrl>(5);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.MovesOnOneSideOnly)));
        // After the refusal the hand must be empty: this click would otherwise carry the meal from
        // 1 to 7.
        Click<UIBagBoxCtrl>(7);
        Assert.Equal(1, PlaceOf(Meal));
    }

    [Theory]
    [InlineData("mBtnYes", 1)]
    [InlineData("mBtnNo", 2)]
    public void TwoPilesOfTheSameAreJoinedWhenThePlayerSaysSo(string answer, int piles)
    {
        _game.World.Bag.Give(_game.Player, Meal, 9);
        Open(EUIBagMode.Bag);
        // Splits 4 off the pile of 9, which leaves 5 at place 1 and 4 at place 2.
        ClientSendProtocolMsg.SendItemBreak(Held.Keys.Single(), 4, 0);
        _game.Frames(5);
        _game.Click("btnEditor");
        Click<UIBagBoxCtrl>(1);
        Click<UIBagBoxCtrl>(2);
        _game.Click(answer);
        // Yes gives one pile and no keeps two, and in both cases the sum of 9 shows that nothing
        // was lost.
        Assert.Equal((piles, 9), (Held.Count, Held.Values.Sum(item => item.overlay)));
    }

    /// <summary>
    /// The things lie at places 1 to 5 in the order given. Each but the bread has a reason to be
    /// left out: unmarked again, locked, gone meanwhile, or not to be discarded.
    /// </summary>
    [Fact]
    public void OnlyWhatIsMarkedNowAndNotLockedIsThrownAway()
    {
        var needed = Common.m_Configs.Item.Find(row => row.isNotDiscarded)!.ID;
        foreach (var item in new[] { Meal, Bread, 2002, 2003, needed })
            _game.World.Bag.Give(_game.Player, item, 1);
        Held.Values.Single(item => item.itemId == 2002).itemLock = true;
        // The lock was set on the server's item directly, so the client is sent the whole list to
        // know of it.
        _game.Player.Send(new Item_ItemInfo.request { itemInfo = Held, rid = 1 });
        Open(EUIBagMode.Bag);
        _game.Click("btnDelMgr");
        _game.Click("btnDel");
        // Nothing is marked yet, so the button must not even ask.
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());
        Click<UIBagBoxCtrl>(1);
        // Ends the marking with the meal marked. When it begins again that mark must be forgotten,
        // or the meal would be thrown away too.
        _game.Click("btnDelCancel");
        _game.Click("btnDelMgr");
        Click<UIBagBoxCtrl>(2);
        Click<UIBagBoxCtrl>(3);
        Click<UIBagBoxCtrl>(4);
        Click<UIBagBoxCtrl>(5);
        // Takes a thing that is already marked, so the question has to be built from what is still
        // there.
        _game.World.Bag.Take(_game.Player, Held.Values.Single(item => item.itemId == 2003), 1);
        _game.Frames(3);
        _game.Click("btnDel");
        Assert.Equal(Text(TextId.AskToDiscard, $"{DataManager.Instance.GetItemNameById(Bread)} × 1"),
            _game.Find("mTxtContent").Get<Label>()!.Text);
        _game.Click("mBtn");
        // The bread was thrown away and 2003 was taken before. The ids are sorted, so the expected
        // ones stand in rising order.
        Assert.Equal([Meal, 2002, needed], Held.Values.Select(item => item.itemId).Order());
    }

    [Fact]
    public void MorePlacesCostWhatTheTableSays()
    {
        var (role, step) = (_game.Player.Role, Common.m_Configs.GetConfig().unlockBag[0]);
        // One diamond more than the first step costs, so exactly 1 must remain in role.denar and a
        // second step can't be paid.
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Diamond, step.price + 1));
        role.bagNum = 12;
        // The number of places was lowered on the server; this tells the client, which would
        // otherwise not show place 13 as locked.
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, bagNum = 12 } });
        Open(EUIBagMode.Bag);
        Click<UIBagBoxCtrl>(13);
        _game.Click("mBtn");
        Assert.Equal((12 + step.num, 1), (role.bagNum, role.denar));
        Assert.False(At<UIBagBoxCtrl>(13).Row.IsLocked);

        // With the first step bought and 1 diamond left, this click must neither ask nor change
        // anything.
        Click<UIBagBoxCtrl>(20);
        _game.Frames(5);
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());
        Assert.Equal((12 + step.num, 1), (role.bagNum, role.denar));
    }

    /// <summary>What the buttons of a thing's details send.</summary>
    [Theory]
    [InlineData(Meal, 1003, "")]
    [InlineData(2015, 1071, nameof(UISelectRidingScreen))]
    [InlineData(2018, 1077, nameof(UIExtractSkillsScreen))]
    [InlineData(2026, 1072, nameof(UICustomMMScreen))]
    [InlineData(Bread, 1081, nameof(UISelectPetMsgBoxScreen))]
    [InlineData(Meal, 1065, nameof(UITradingInputScreen))]
    public void FunctionsAskForWhatTheyNeed(long item, long function, string window)
    {
        // A row holds a thing, a function and the name of the window that must open. An empty name
        // means that the thing is used at once.
        _game.World.Bag.Give(_game.Player, item, 2);
        Open(EUIBagMode.Bag);
        // This is what the buttons in the details broadcast, so the details needn't be opened
        // here.
        EventManager.OnClickItemDetailsFunc.BroadcastMessage(item, function, Held.Values.First().itemIndex, 2);
        _game.Frames(3);
        // Open windows are looked up by the name of their class, since the type differs from row
        // to row.
        if (window.Length > 0)
            _game.Until(() => GameUIManager.Instance.uiContainer.GetValueOrDefault(window));
        // Where a window has to ask first, no use may be sent before the player has answered it.
        Assert.Equal(window.Length == 0 ? 1 : 0, _game.Player.Requests.OfType<Item_ItemUse.request>().Count());
    }

    /// <summary>Somebody may eat from the pile while the player thinks how much of it he splits off.</summary>
    [Fact]
    public void NoMoreCanBeChosenThanIsLeft()
    {
        // One piece has to stay behind when a pile is split, so 12 allow 11. After 8 are eaten 4
        // are left and allow 3, and when the last 4 are gone the window closes.
        _game.World.Bag.Give(_game.Player, Meal, 12);
        Open(EUIBagMode.Bag);
        EventManager.OnClickItemDetailsFunc.BroadcastMessage(Meal, 1065, Held.Keys.Single(), 12);
        var window = (UITradingInputCtrl)_game.Until(GameUIManager.Instance.GetUI<UITradingInputScreen>).ctrl;
        Assert.Equal("11", window.inputNum.Text);
        _game.World.Bag.Take(_game.Player, Meal, 8);
        _game.Frames(3);
        Assert.Equal("3", window.inputNum.Text);
        _game.World.Bag.Take(_game.Player, Meal, 4);
        _game.Frames(3);
        Assert.Null(GameUIManager.Instance.GetUI<UITradingInputScreen>());
    }

    [Fact]
    public void APetIsBornAsStrongAsItsOwnerHasChosen()
    {
        const long egg = 2026;
        const string most = "50";
        _game.World.Bag.Give(_game.Player, egg, 1);
        // The four chosen values travel as text in the data of the use, one for each property.
        ClientSendProtocolMsg.SendItemUse(Held.Keys.Single(), 1, 1072, _game.Player.Role.rid, [most, most, most, most], useMuch: false);
        _game.Frames(3);
        var pet = Assert.Single(_game.Player.Pets).Value;
        Assert.Equal(most, $"{pet.atkArg}");
        // The four values of the newborn pet must equal what the server's PetMaker works out for
        // it, in the same order.
        Assert.Equal<long>([pet.hpMax, pet.physicalAttack, pet.physicalDefense, pet.agile], Server.PetMaker.Natural(pet).All);
    }

    /// <summary>Nothing covers the window any longer, and what was lost with the line is heard anew.</summary>
    [Fact]
    public void AnEggIsHatchedAsSoonAsTheLineIsBack()
    {
        const long egg = 2026;
        _game.World.Bag.Give(_game.Player, egg, 1);
        _game.Frames(3);
        _game.Open<UICustomMMScreen>(new UICustomMMScreenParameter((int)Held.Keys.Single(), Singleton<Role>.Instance));
        // The click is made while the line is down, so the use is lost and no pet may appear.
        _game.LoseTheLine(() => _game.Click("UICustomMM/btnOk"));
        Assert.Empty(_game.Player.Pets);
        _game.Click("UICustomMM/btnOk");
        // The window must take the second click. Exactly one pet also shows that the lost use
        // isn't made up for later.
        Assert.Single(_game.Player.Pets);
    }

    [Fact]
    public void EggsGetNothingThatIsForPets()
    {
        _game.World.Bag.Give(_game.Player, Bread, 1);
        var (egg, pet) = (GivePet(), GivePet());
        // Turns the first of two equal pets into an egg on the server. The client hears of it by
        // the message that follows, before the bag opens.
        egg.isFusionEgg = true;
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        Open(EUIBagMode.Bag);
        EventManager.OnClickItemDetailsFunc.BroadcastMessage(Bread, 1081, Held.Keys.Single(), 1);
        var rows = _game.Until(GameUIManager.Instance.GetUI<UISelectPetMsgBoxScreen>).ctrl!.Node
            .AllDown<UISelectPetMsgBoxItemCtrl>(hidden: false);
        Assert.Equal([pet.petIndex], rows.Select(row => ((UISelectPetMsgBoxItemScreen)row.screenBase!).Row.Index));

        PetInfo GivePet() => _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1003)!, 5);
    }

    [Fact]
    public void NobodyHasToChooseWhereThereIsNoChoice()
    {
        _game.World.Bag.Give(_game.Player, Bread, 1);
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1003)!, 5);
        Open(EUIBagMode.Bag);
        // Set by the callback when the window is confirmed; 0 means that it wasn't called.
        long taken = 0;
        _game.Open<UISelectItemMsgBoxScreen>(
            new UISelectItemMsgBoxScreenParameter(UISelectItemType.All, null, chosen => taken = chosen, 1));
        _game.Frames(5);
        // Pressed without choosing: as there is a single thing, it must already be selected.
        _game.Click("UISelectItemMsgBox/btnOk");
        Assert.Equal(Held.Keys.Single(), taken);

        EventManager.OnClickItemDetailsFunc.BroadcastMessage(Bread, 1081, Held.Keys.Single(), 1);
        _game.Until(GameUIManager.Instance.GetUI<UISelectPetMsgBoxScreen>);
        _game.Frames(5);
        // The same for the single pet. The bread is gone afterwards, which shows that it was
        // really fed.
        _game.Click("btnSelect");
        Assert.Empty(Held);
    }

    /// <summary>What all pets know stays with them, so it isn't offered.</summary>
    [Fact]
    public void OnlySkillsThatCanBeTakenAreOfferedForIt()
    {
        // Strike is known to all pets and must be missing from the list, fireball must be in it.
        const long strike = 8000, fireball = 10;
        _game.World.Bag.Give(_game.Player, 2018, 1);
        var pet = _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1003)!, 5);
        pet.skills = [new() { skillId = strike, skillLevel = 1 }, new() { skillId = fireball, skillLevel = 1 }];
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        var window = _game.Open<UIExtractSkillsScreen>(
            new UIExtractSkillsScreenParam((int)Held.Keys.Single(), Singleton<Role>.Instance));
        _game.Frames(10);
        var offered = window.ctrl!.Node.AllDown<BattleSelectSkillItemCtrl>(hidden: false);
        Assert.Equal([(fireball, "")],                                      // pets pay no mana
            offered.Select(cell => (((BattleSelectSkillItemScreen)cell.screenBase!).skillId, cell.txtCost.Text)));
    }

    [Fact]
    public void APetForgetsASkillOnlyOnceItsOwnerHasAgreed()
    {
        const long fireball = 10, slash = 15;
        _game.World.Bag.Give(_game.Player, 2018, 1);
        var pet = _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1003)!, 5);
        // The window opens with slash as the pet's single skill, so the list has to follow when
        // fireball is put before it.
        Know(slash);
        _game.Open<UIExtractSkillsScreen>(new UIExtractSkillsScreenParam((int)Held.Keys.Single(), Singleton<Role>.Instance));
        // It learns something while the window is open.
        Know(fireball, slash);
        // Clicks the first skill in the list, which is fireball only if the window has taken in
        // the new order.
        _game.Click("UIExtractSkills/btnHead");
        _game.Click("UIExtractSkills/btnOk");
        Assert.Contains(DataManager.Instance.GetSkillName(fireball, 1), _game.Find("mTxtContent").Get<Label>()!.Text);
        // Until the yes the pet keeps both skills.
        Assert.Equal(2, pet.skills!.Count);
        _game.Click("mBtnYes");
        Assert.Equal(slash, Assert.Single(pet.skills).skillId);
        // The skill isn't lost: it moves from the pet into the thing, which stays in the bag and
        // holds it.
        Assert.Equal(fireball, Assert.Single(Assert.Single(Held.Values).skillSave!).skillId);

        void Know(params long[] skills)
        {
            // Replaces the whole list of skills on the server and then sends the pets, so that the
            // client sees the same.
            pet.skills = [.. skills.Select(skill => new SkillInfo { skillId = skill, skillLevel = 1 })];
            _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
            _game.Frames(5);
        }
    }

    /// <summary>What it does lies below its name, and is all that tells which one is chosen.</summary>
    [Fact]
    public void TheLastOfManySkillsUnfoldsInView()
    {
        _game.World.Bag.Give(_game.Player, 2018, 1);
        var pet = _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1003)!, 5);
        // Seven skills make the list long enough to be scrolled.
        pet.skills = [.. new long[] { 10, 15, 21, 41, 42, 43, 45 }.Select(skill => new SkillInfo { skillId = skill, skillLevel = 1 })];
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        var window = _game.Open<UIExtractSkillsScreen>(
            new UIExtractSkillsScreenParam((int)Held.Keys.Single(), Singleton<Role>.Instance));
        _game.Frames(10);
        var scroll = ((UIExtractSkillsCtrl)window.ctrl!).scrollRect;
        // Brings the last skill into view. Its text unfolds on the click and makes the content
        // longer, so the position must be put back to 0.
        scroll.Position = Vector2.Zero;
        window.ctrl.Node.AllDown<BattleSelectSkillItemCtrl>(hidden: false)[^1].btnHead.Clicked.Raise();
        _game.Frames(2);
        Assert.Equal(0, scroll.Position.Y, 0.01);
    }

    /// <summary>Whoever has the first gem has no equipment with holes yet.</summary>
    [Theory]
    [InlineData("需要 10 級以上的裝備。", 1201, 1202, 1203, 1204, 1205, 1206, 1301)]
    [InlineData("背包裡沒有見習戰斧、見習長槍。", 1202, 1204)]
    [InlineData("沒有符合條件的東西。")]
    public void SaysWhatWouldFitWhereNothingDoes(string told, params int[] kinds)
    {
        // The bag is empty, so the hint depends on the ids alone: seven are summed up by their
        // level, two are called by name, and with none there is a general sentence.
        var choice = (SelecterCtrl)_game.Open<UISelectItemMsgBoxScreen>(
            new UISelectItemMsgBoxScreenParameter(UISelectItemType.All, [.. kinds.Select(kind => (long)kind)], null, 1)).ctrl;
        Assert.Equal(told, choice.hint!.Get<Label>()!.Text);
    }

    /// <summary>A recipe may take two of a kind, and the role have one.</summary>
    [Fact]
    public void DoesNotSayThatTheBagLacksWhatIsGivenForSomethingElse()
    {
        _game.World.Bag.Give(_game.Player, FirstAxe, 1);
        _game.Frames(5);
        // Everything counts as given already, so the axe can't be chosen. As it does lie in the
        // bag, the general sentence must appear and not the one that says it is missing.
        var choice = (SelecterCtrl)_game.Open<UISameItemSelecterScreen>(
            new UISameItemSelecterScreenParam(new() { id = FirstAxe }, 0, Singleton<Role>.Instance) { isGiven = _ => true }).ctrl;
        Assert.Equal("沒有符合條件的東西。", choice.hint!.Get<Label>()!.Text);
    }

    /// <summary>Of two groups the first is unfolded from the beginning.</summary>
    [Fact]
    public void TheBookShowsWhatIsChosenAndHowManyThereAre()
    {
        Open(EUIBagMode.ItemMap);
        _game.Frames(3);
        // Leaves out cells that have no screen yet, since they show no entry.
        var entries = GameUIManager.Instance.uiRoot.AllDown<UIBagMapSubItemCtrl>().Where(cell => cell.screenBase != null).ToList();
        var recipe = Common.m_Configs.GetItemBookByID(((UIBagMapSubItemScreen)entries[1].screenBase!).id)!;
        _game.Window.Click(entries[1].btn.Node);
        _game.Frames(3);
        // Three entries are unfolded, and the click must move the mark to the second and leave
        // just that one marked.
        Assert.Equal([false, true, false], entries.Select(entry => entry.imgSelect.GetActiveEx()));
        Assert.Equal(Text(TextId.Owned, 0), _game.Find("detailsGo/txtNum").Get<Label>()!.Text);
        _game.World.Bag.Give(_game.Player, recipe.itemId, 2);
        ClientSendProtocolMsg.SendItemLock(Held.Keys.First(), 0);
        _game.Frames(5);
        Assert.Equal(Text(TextId.Owned, 2), _game.Find("detailsGo/txtNum").Get<Label>()!.Text);

        _game.Click("btnCombin");
        // The window for making things is given the id of the recipe, not that of the thing it
        // makes.
        Assert.Equal(recipe.ID,
            ((UITipsItemSynthesisScreenParameter)_game.Until(GameUIManager.Instance.GetUI<UITipsItemSynthesisScreen>).param!).itembookIdx);
    }

    [Theory]
    [InlineData(1006, Axe)]
    [InlineData(1005, FirstAxe)]
    public void RebornRolesAreAskedBeforeTheyTakeOffWhatTheyCouldNotPutOnAgain(long function, long thing)
    {
        // The axe has to be worn before the role is renewed, and at level 40 it can be put on.
        _game.World.Levels.Set(_game.Player, 40);
        _game.World.Bag.Give(_game.Player, Axe, 1);
        var axe = Held.Values.Single();
        Assert.True(_game.World.Bag.Wear(_game.Player, axe.itemIndex));
        _game.World.Bag.Give(_game.Player, FirstAxe, 1);
        _game.World.Character.Renew(_game.Player);
        Open(EUIBagMode.Bag);
        // Worn things are in Held as well, so this finds Axe on the body for the first row and
        // FirstAxe in the bag for the second. Taking the one off or putting the other on both
        // remove the worn axe.
        var chosen = Held.Values.Single(item => item.itemId == thing);
        EventManager.OnClickItemDetailsFunc.BroadcastMessage(thing, function, chosen.itemIndex, 1);
        _game.Frames(5);
        // The question is open and the axe still worn; it may go into the bag after the yes and
        // not before.
        Assert.NotEqual((long)ItemStorge.BAG, axe.itemStorge);
        _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Frames(5);
        Assert.Equal((long)ItemStorge.BAG, axe.itemStorge);
    }

    /// <summary>One click shows what it is, and there is the button that opens it.</summary>
    [Fact]
    public void AParcelIsOpenedByClicks()
    {
        _game.World.Bag.Give(_game.Player, 2011, 2);
        Open(EUIBagMode.Bag);
        Click<UIBagBoxCtrl>(1);
        var details = _game.Until(GameUIManager.Instance.GetUI<UIItemDetailsScreen>);
        // The button is found by the text on it, cleaned of its markup, as a player would look for
        // it.
        _game.Window.Click(_game.Until(() =>
            details.ctrl!.Node.AllDown<Label>(hidden: false).Find(label => Texts.Clean(label.Text) == Text(TextId.Open))).Node);
        _game.Frames(10);
        // One parcel gives 500 stone and is used up, the other stays.
        Assert.Equal((500, 1), (_game.Player.Role.stone, Held.Values.Single().overlay));
    }

    /// <summary>Two of a kind may be worth very different food.</summary>
    [Fact]
    public void WhoeverIsChosenForSomethingShowsGradeAndGrowth()
    {
        var (pets, kind) = (_game.World.Pets, _game.World.Tables.GetMonsterByID(1003)!);
        _game.World.Bag.Give(_game.Player, Bread, 1);
        // The pets are of one kind and level and differ in star and growth, which must be enough
        // to tell their rows apart.
        pets.Give(_game.Player, kind, 5).petStar = 3;
        pets.Give(_game.Player, kind, 5).vitArg += 9;
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        Open(EUIBagMode.Bag);
        EventManager.OnClickItemDetailsFunc.BroadcastMessage(Bread, Belongings.FeedPet, Held.Keys.Single(), 1);
        var rows = _game.Until(GameUIManager.Instance.GetUI<UISelectPetMsgBoxScreen>).ctrl!.Node
            .AllDown<UISelectPetMsgBoxItemCtrl>(hidden: false).ConvertAll(row => row.txtHp.Text);
        string Growth(int at) => $"總成長 {Singleton<PetLogic>.Instance.CaclePetGrow(_game.Player.Pets.Values.ElementAt(at)):F2}";
        // Makes sure that the two growths really differ; otherwise the rows could show each
        // other's number unnoticed.
        Assert.NotEqual(Growth(0), Growth(1));
        Assert.Contains($"評級 B　{Growth(0)}", rows[0]);
        Assert.Contains($"評級 D　{Growth(1)}", rows[1]);
    }

    [Fact]
    public void SeveralLoavesFeedThePetThatIsChosen()
    {
        const long useMany = 1028;
        _game.World.Bag.Give(_game.Player, Bread, 5);
        foreach (var level in new[] { 3, 5 })
            _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1003)!, level);
        Open(EUIBagMode.Bag);
        // This function first asks how many. The answer 3 is given straight to the window's
        // callback, and then the choice of the pet follows.
        EventManager.OnClickItemDetailsFunc.BroadcastMessage(Bread, useMany, Held.Keys.Single(), 5);
        ((UITradingInputScreenParam)_game.Until(GameUIManager.Instance.GetUI<UITradingInputScreen>).param!).cb!(3);
        _game.Window.Click(_game.Until(GameUIManager.Instance.GetUI<UISelectPetMsgBoxScreen>).ctrl!.Node
            .AllDown<UISelectPetMsgBoxItemCtrl>(hidden: false)[1].togClick.Node);
        _game.Click("btnSelect");

        var used = _game.Sent<Item_ItemUse.request>();
        // The amount and the pet must both survive the two windows: three loaves, the pet given
        // last, whose key is the highest, and 5 - 3 = 2 loaves left.
        Assert.Equal((3, $"{_game.Player.Pets.Keys.Max()}", 2), (used.itemNum, used.data![0], Held.Values.Single().overlay));
    }

    [Fact]
    public void APetLosesItsAuraToAnotherOnlyOnceItsOwnerHasAgreed()
    {
        // The ring gives aura 1 while the pet wears aura 2, so using it would replace one by the
        // other.
        const long ring = 4031, dressPet = 5017, given = 1, worn = 2;
        _game.World.Bag.Give(_game.Player, ring, 1);
        var pet = _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1003)!, 5);
        pet.petUseAruaId = worn;
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        Open(EUIBagMode.Bag);
        EventManager.OnClickItemDetailsFunc.BroadcastMessage(ring, dressPet, Held.Keys.Single(), 1);
        _game.Window.Click(_game.Until(GameUIManager.Instance.GetUI<UISelectPetMsgBoxScreen>).ctrl!.Node
            .AllDown<UISelectPetMsgBoxItemCtrl>(hidden: false)[0].togClick.Node);
        _game.Click("btnSelect");
        // The question must name the aura that would be lost.
        Assert.Contains(Text(_game.World.Tables.GetAruaByID(worn)!.name), _game.Find("mTxtContent").Get<Label>()!.Text);
        _game.Click("mBtnNo");
        Assert.Equal(worn, pet.petUseAruaId);

        // He is back at his choice, which is over with his yes.
        _game.Click("btnSelect");
        _game.Click("mBtnYes");
        Assert.Equal(given, pet.petUseAruaId);
        Assert.Null(GameUIManager.Instance.GetUI<UISelectPetMsgBoxScreen>());
    }

    [Fact]
    public void ACouponIsGoneWhenItsTimeIsOver()
    {
        // Thirty days in seconds, 2,592,000.
        const long coupon = 72581, validFor = 30 * 86400;
        var begin = _game.World.Now();
        // The clock is held still before the coupon is given, so that the moment it ends can be
        // reckoned to the second.
        _game.World.Now = () => begin;
        _game.World.Bag.Give(_game.Player, coupon, 1);
        _game.World.Bag.Give(_game.Player, Meal, 1);
        // One second before the end, so the coupon must still be there. At exactly begin +
        // validFor it must be gone.
        _game.World.Now = () => begin + validFor - 1;
        _game.World.Pass(10);
        Assert.Equal(2, Held.Count);

        _game.Frames(20);
        // Marks the end of the log, so that the name of the coupon is looked for only in what is
        // said after it has run out.
        var said = _game.Log.Count;
        _game.World.Now = () => begin + validFor;
        // The client has its own clock, which must be moved along with the server's.
        TimeUtil.Instance.UpdateServerTime(begin + validFor);
        _game.World.Pass(10);
        _game.Frames(20);
        Assert.Equal(Meal, Assert.Single(Held).Value.itemId);
        // The player is told of the loss exactly once.
        Assert.Single(_game.Log.Skip(said), line => line.Contains(DataManager.Instance.GetItemNameById(coupon)));
    }

    [Fact]
    public void AVoucherCanBeRead()
    {
        _game.World.Bag.Give(_game.Player, 72581, 1);
        Open(EUIBagMode.Bag);
        Click<UIBagBoxCtrl>(1);
        _game.Until(GameUIManager.Instance.GetUI<UIItemDetailsScreen>);
    }

    /// <summary>From the button in the bag to the treasure, across two maps.</summary>
    [Fact]
    public void ATreasureMapLeadsToItsTreasure()
    {
        const long map = 2019, meadows = 1;
        // Switches off battles in the wild, which would interrupt the long way.
        _game.World.Wild.IsOn = false;
        for (var number = 1; number <= 2; number++)
        {
            // The second map leads to where the first one has ended.
            _game.World.Bag.Give(_game.Player, map, 1);
            Open(EUIBagMode.Bag);
            var held = Held.Values.Single(item => item.itemId == map);
            // Client and server are given the same target, so that the way walked on the one side
            // ends where the other expects the digging.
            held.digTreasure = Singleton<Client.Role>.Instance.itemInfos[held.itemIndex].digTreasure = meadows;
            EventManager.OnClickItemDetailsFunc.BroadcastMessage(map, 1080, held.itemIndex, 1);
            // Walks until the dialogue at the treasure opens. The limit of 1500 frames keeps the
            // test from running for ever if it doesn't; the click below then has nothing to press.
            for (var i = 0; i < 1500 && GameUIManager.Instance.GetUI<UINPCDialogScreen>() == null; i++)
                _game.Frames(1, 0.1);
            _game.Click("5304");
            _game.Frames(5);
        }

        Assert.DoesNotContain(Held.Values, item => item.itemId == map);
        // A treasure may be a thing or stone, so either will do.
        Assert.True(Held.Count > 0 || _game.Player.Role.stone > 0);
        Assert.DoesNotContain(7112, Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Keys);
    }

    [Fact]
    public void NoTreasureMapLeadsOutOfAMelee()
    {
        const long map = 2019, melee = 1005;
        _game.World.Bag.Give(_game.Player, map, 1);
        _game.World.Walking.Travel(_game.Player, melee, 20, 20);
        // Waits until the client itself stands on the new map and has finished the transfer; until
        // then it would still look for a way from the old one.
        _game.Until(() => Singleton<Role>.Instance is { isTransfering: false, roleAttr.map: melee } me ? me : null);
        RoleNavigate.Instance.ItemDigNavigate(1080, Held.Values.Single(item => item.itemId == map).itemIndex);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.NoWayFromThisMap), StringComparison.Ordinal));
        // After the refusal the role must not be left in the state of finding its way.
        Assert.False(Singleton<Role>.Instance.isNavigate);
    }

    /// <summary>
    /// The frames after opening let the cells fill and the depot's contents arrive.
    /// </summary>
    private UIBagPanelScreen Open(EUIBagMode mode)
    {
        var bag = _game.Open<UIBagPanelScreen>(new UIBagPanelScreenParam(mode));
        _game.Frames(10);
        return bag;
    }

    /// <summary>
    /// Counts on there being one pile of the thing; with none or two Single throws.
    /// </summary>
    private long PlaceOf(long itemId) => Held.Values.Single(item => item.itemId == itemId).itemPos;

    /// <summary>
    /// Looks through the one open control of type C for the cell whose row has this place. It
    /// throws if the control or the cell is missing, so a place that isn't shown fails the test.
    /// </summary>
    private static UIBagBaseItemScreen At<C>(int place) where C : UISubCtrlBase =>
        GameUIManager.Instance.uiRoot.AllDown<C>().Single().Node.AllDown<UIBagBaseItemCtrl>().Select(cell => cell.screenBase)
            .OfType<UIBagBaseItemScreen>().Single(cell => cell.Row.Pos == place);

    /// <summary>
    /// A double click is two clicks three frames apart. The cell is looked up anew for each,
    /// because the first may have rebuilt it.
    /// </summary>
    private void Click<C>(int place, bool twice = false) where C : UISubCtrlBase
    {
        for (var i = 0; i < (twice ? 2 : 1); i++)
        {
            _game.Window.Click(((UIBagBaseItemCtrl)At<C>(place).ctrl!).btn.Node);
            _game.Frames(3);
        }

        // Time for the server's answer, so that a test can check the result right after the click.
        _game.Frames(8);
    }
}
