/*
 * Checks which news reaches the player as a tip on the screen or a line in the chat, in what
 * order, and how much of it is merged or left out. One group of tests calls GameMainHandler
 * directly with made-up messages or role data and reads the result through Shown. The others build
 * a Rig, change bag, pets, levels or fights through its world, run some frames and then read the
 * rows of UIRollTipMsgBox or the chat list in NetDataManager. Handler, role and chat list are
 * shared singletons, so tests clear what earlier steps have written before they count.
 */
namespace Tests;

public sealed class GameNoticeTests : IDisposable
{
    /// <summary>
    /// Takes in the log lines from which Shown picks the tips. Clearing its Lines in the middle of
    /// a test starts a new count.
    /// </summary>
    private readonly Folder _folder = new();

    /// <summary>
    /// xUnit makes a new instance for each test case, so this runs before each one and Dispose
    /// after it.
    /// </summary>
    public GameNoticeTests()
    {
        SampleWorld.Ship();
        Setup.Register();
        App.Start(new TestBackend(), SceneSwitchMgr.GameScene);
        LocalStore.SetStringValue(LocalName.Language, "tcn");
        GameUIManager.CreateInstance();
        GameMainHandler.CreateInstance();
        // What the start has written is dropped last, so that Shown holds what the test itself
        // brings about.
        _folder.Lines.Clear();
    }

    /// <summary>
    /// Tips are recognised in the log by the prefix "Error: ", whose seven characters are cut off.
    /// The query is lazy: each use reads the lines as they are then, not as they were at the first
    /// look.
    /// </summary>
    private IEnumerable<string> Shown => _folder.Lines.Where(l => l.StartsWith("Error: ", StringComparison.Ordinal)).Select(l => l[7..]);

    public void Dispose()
    {
        App.Quit();
        Setup.Clear();
        _folder.Dispose();
    }

    /// <summary>
    /// The same operation may be told or not, depending on the result: 1 with false names Ann, 1
    /// with true says nothing. Numbers such as 99 end in a general failure that names the number
    /// itself. TextId.None stands for silence.
    /// </summary>
    [Theory]
    [InlineData(1, false, TextId.RefusedYourEntry, "Ann")]
    [InlineData(1, true, TextId.None, "")]
    [InlineData(2, true, TextId.AcceptedInvitation, "Ann")]
    [InlineData(9, true, TextId.TeamActionFailed, "9")]
    [InlineData(15, true, TextId.None, "")]
    [InlineData(99, true, TextId.TeamActionFailed, "99")]
    public void TellsOfTheTeam(long operation, bool result, TextId text, string value)
    {
        GameMainHandler.Instance.TeamNotifyRequest(new()
        {
            notifyOperate = operation,
            result = result,
            teamInfos = [new() { name = "Ann" }],
        });
        // For TextId.None the expected list is empty, so any line at all fails the case. Otherwise
        // the first line is compared and later ones are left open.
        Assert.Equal(text == 0 ? [] : [Text(text, value)], Shown.Take(1));
    }

    [Theory]
    [InlineData(3, TextId.YouWereSentOutOfTeam)]
    [InlineData(4, TextId.YouLeftTeam)]
    [InlineData(7, TextId.YouLead)]
    [InlineData(8, TextId.YouJoinedTeam)]
    public void NobodyReadsHisOwnNameInTheNewsOfTheTeam(long operation, TextId text)
    {
        // The same rid as in teamInfos makes the news concern the player himself, so the expected
        // text is built without a name although "Ann" is in the message.
        Role.realCurLoginRid = 7;
        GameMainHandler.Instance.TeamNotifyRequest(new() { notifyOperate = operation, teamInfos = [new() { rid = 7, name = "Ann" }] });
        Assert.Equal(Text(text), Shown.First());
    }

    [Theory]
    [InlineData(3, TextId.RidingLevelUp)]
    [InlineData(44, TextId.GainedScore)]
    [InlineData(41, TextId.ReceivedDiamonds)]
    [InlineData(2, TextId.None)]
    [InlineData(32, TextId.None)]
    [InlineData(1234, TextId.None)]
    public void TellsWhatTheServerNotifies(long kind, TextId text)
    {
        // One argument serves all the cases: rideLevel and point are both 7, so the single
        // expected value 7 fits each kind that is told. The silent kinds get the same filled
        // fields, so their silence doesn't come from missing values.
        var values = new CommonNotifyArg { rideLevel = 7, point = 7, currency = 1, type = 5 };
        GameMainHandler.Instance.OnSystemNotifyRequest(new() { notifyType = kind, notifyArg = values });
        Assert.Equal(text == 0 ? [] : [Text(text, 7L)], Shown.Take(1));
    }

    [Fact]
    public void TellsGainsBeforeLosses()
    {
        var role = Singleton<Role>.Instance;
        role.loginOk = true;
        // The news is worked out from the difference between this earlier state and roleAttr: gold
        // 5 to 15 gives 10, stones 9 to 6 give 3 spent, and the largest life 10 to 8 gives -2. VIP
        // and role level are told as the new level, not as the step.
        role.m_BeforeRole = new() { roleAttr = new() { gold = 5, stone = 9, exp = 1, level = 1, hpMax = 10, vip = new() { level = 1 } } };
        role.roleAttr = new() { gold = 15, stone = 6, exp = 3, level = 2, hpMax = 8, vip = new() { level = 3 }, potentialPoint = 8 };
        GameMainHandler.Instance.NotifyMessage(role);
        // The order counts here: gold and VIP come before the stones that were spent. The first
        // six lines are compared, so whatever is told after them, such as the experience, is left
        // open.
        Assert.Equal([Text(TextId.GainedGold, 10L), Text(TextId.VipRose, 3L), Text(TextId.SpentStones, 3L), Text(TextId.GainedLevel, 2L),
            Text(TextId.LargestLifeLowered, -2L), Text(TextId.PointsWait, 8L)], Shown.Take(6));

        // Without this the text from the first call would still be found. With status 1 the
        // lowered life must go unmentioned.
        _folder.Lines.Clear();
        role.roleAttr.status = 1;
        GameMainHandler.Instance.NotifyMessage(role);
        Assert.DoesNotContain(Text(TextId.LargestLifeLowered, -2L), Shown);
    }

    /// <summary>
    /// Where the beaten has lost life, what came back of it would go untold beside his mana. Whoever can have more isn't healed by that.
    /// </summary>
    [Theory]
    [InlineData(RoleStatus.NORMAL, 0, true)]
    [InlineData(RoleStatus.NORMAL, 10, false)]
    [InlineData(RoleStatus.BATTLE, 0, false)]
    public void TellsOfHealingButNotOfWhatABattleHasLeft(RoleStatus before, long growth, bool isTold)
    {
        var role = Singleton<Role>.Instance;
        role.loginOk = true;
        // Life falls from 80 to 11 in all cases while mana rises from 60 to 70, so the only gain
        // to tell is 10 mana. It is told in the first case; a largest mana that grew by 10, or a
        // battle as the earlier status, silences it.
        role.m_BeforeRole = new() { roleAttr = new() { status = (long)before, hp = 80, mp = 60 } };
        role.roleAttr = new() { hp = 11, mp = 70, mpMax = growth };
        GameMainHandler.Instance.NotifyMessage(role);
        Assert.Equal(isTold, Shown.Contains(Text(TextId.RestoredMana, 10L)));
    }

    /// <summary>Each card also makes the role stronger, in many ways.</summary>
    [Theory]
    [InlineData(8)]
    [InlineData(9)]
    public void WhoeverBuysACardSeesTheDiamondsThatComeWithIt(long card)
    {
        using var game = new Rig();
        var seen = new HashSet<string>();
        Assert.True(game.World.Payments.Simulate(game.Player, card));
        // The rows are gathered after each single frame, because a look at the end alone could
        // miss one that has already given way to another.
        for (var i = 0; i < 30; i++)
        {
            game.Frames(1);
            seen.UnionWith(GameUIManager.Instance.uiRoot.AllDown<UIRollTipMsgBoxCtrl>(hidden: false)
                .SelectMany(tip => tip.Node.AllDown<Label>(hidden: false)).Select(label => label.Text));
        }

        // The expected number is added up from the parts of the card's reward in the tables, so
        // the test follows them when they change.
        var diamonds = Common.m_Configs.GetTradeReChargeByID(card)!.reward.Sum(part => part.currencyValue);
        Assert.Contains(seen, row => row.Contains(Text(TextId.GainedDiamonds, diamonds)));
    }

    /// <summary>
    /// The loss must be named in one chat line only, and client and server must agree on what is
    /// left.
    /// </summary>
    [Fact]
    public void ADefeatNamesItsLossOnce()
    {
        using var game = new Rig();
        game.World.Bag.Earn(game.Player, (ECurrecyType.Stone, 500));
        // One point of life against five monsters is meant to bring a sure defeat.
        game.Player.Role.hp = 1;
        game.World.Wild.Start(game.Player, [.. Enumerable.Repeat(Common.m_Configs.GetMonsterByID(1001)!, 5)]);
        game.Until(() => StateMachine.Instance.CurrentState as Battle);
        // Cleared once the battle has begun, so that the 500 stones earned before can't be
        // mistaken for news of the loss.
        NetDataManager.Instance.m_ChatList.Clear();
        // The fight is driven on the side of the world until it is over; the frames after it let
        // the client catch up.
        for (var fight = game.Player.Fight!; !fight.IsOver;)
            fight.Pass(10);
        game.Frames(30);
        // How much is lost isn't fixed here but read from the role. This holds as long as the role
        // had no stones before it earned the 500.
        var lost = 500 - game.Player.Role.stone;
        Assert.True(lost > 0);
        Assert.Single(NetDataManager.Instance.m_ChatList, line => line.msg?.Contains($"{lost}", StringComparison.Ordinal) == true);
        Assert.Equal(game.Player.Role.stone, Singleton<Role>.Instance.roleAttr.stone);
    }

    /// <summary>
    /// Both lines carry the same name, yet neither may be dropped as a repetition or merged with
    /// the other. The chat is emptied first so that two is the whole count.
    /// </summary>
    [Fact]
    public void TheChatHasEachOfTwoPetsOfAKind()
    {
        using var game = new Rig();
        var kind = Common.m_Configs.GetMonsterByID(1001)!;
        NetDataManager.Instance.m_ChatList.Clear();
        for (var i = 0; i < 2; i++)
            game.World.Pets.Give(game.Player, kind, level: 1);
        game.Frames(10);
        var told = NetDataManager.Instance.m_ChatList.FindAll(line => line.msg?.Contains(kind.nameTn, StringComparison.Ordinal) == true);
        Assert.Equal(2, told.Count);
    }

    /// <summary>Also on the map where it was before.</summary>
    [Fact]
    public void TellsWhereTheRecordPlaceIsNow()
    {
        var role = Singleton<Role>.Instance;
        role.loginOk = true;
        role.m_BeforeRole = new() { roleAttr = new() { bornMap = 101, bornX = 17, bornY = 27 } };
        // Only bornX differs, 17 against 18, while the map stays 101. One line must come, and it
        // must name the new place.
        role.roleAttr = new() { bornMap = 101, bornX = 18, bornY = 27 };
        GameMainHandler.Instance.NotifyMessage(role);
        Assert.Contains("18", Assert.Single(Shown), StringComparison.Ordinal);
    }

    /// <summary>A new level changes nearly everything, and a pile that is split loses nothing.</summary>
    [Fact]
    public void TheScreenTellsWhatMattersAndTheChatAllOfIt()
    {
        using var game = new Rig();
        // Any tip will do here: it makes the box open, and only an open box can be fetched and
        // cleared.
        Tip(TextId.BagIsFull);
        var box = game.Until(GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>);
        // Reads the rows anew at each call, so the same function serves for each stage below.
        List<string> OnScreen() => [.. box.ctrl.Node.AllDown<Label>(hidden: false).Select(label => label.Text)];
        box.Clear();

        // Learning as much as NextLevel gives for the present level raises the role by one. Of the
        // many values that change, one row is left on the screen, while the chat also names the
        // attack.
        game.World.Levels.Learn(game.Player, game.World.Levels.NextLevel(game.Player.Role.level), []);
        game.Frames(9);
        Assert.Single(OnScreen());
        Assert.Contains(NetDataManager.Instance.m_ChatList, line => line.msg!.Contains("攻擊", StringComparison.Ordinal));

        // The wait keeps the row of the new level apart from those of the things. Seven different
        // things then compete for the screen, and two rows are the most that it shows.
        game.Frames(150);
        foreach (var item in new[] { 2001, 2002, 2003, 2004, 2005, 2006, 2007 })
            game.World.Bag.Give(game.Player, item, 1);
        game.Frames(9);
        Assert.Equal(2, OnScreen().Count);

        // What is given for much else is told first.
        box.Clear();
        // ToList copies the matches first, because taking things may change the dictionary that
        // the query walks through.
        foreach (var item in game.Player.Items.Values.Where(item => item.itemId is >= 2001 and <= 2007).ToList())
            game.World.Bag.Take(game.Player, item, 1);
        game.World.Bag.Give(game.Player, 2012, 1);
        game.Frames(9);
        Assert.Contains(OnScreen(), tip => tip.Contains("獲得", StringComparison.Ordinal));

        // Nine of a kind are given and their news is cleared away, so that the split of four from
        // the pile is the only thing left that could be told.
        game.World.Bag.Give(game.Player, 2001, 9);
        game.Frames(9);
        box.Clear();
        ClientSendProtocolMsg.SendItemBreak(game.Player.Items.Values.Single(item => item.itemId == 2001).itemIndex, 4, 0);
        game.Frames(9);
        // Proves that the split really took place. Without it an empty screen would also pass if
        // the request had done nothing.
        Assert.Equal(2, game.Player.Items.Count(item => item.Value.itemId == 2001));
        Assert.Empty(OnScreen());
    }

    [Fact]
    public void TheScreenTellsOfSeveralPurchasesTogether()
    {
        using var game = new Rig();
        Tip(TextId.BagIsFull);
        var box = game.Until(GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>);
        game.World.Bag.Earn(game.Player, (ECurrecyType.Diamond, 100));
        game.Frames(9);
        box.Clear();
        // No frame runs between the payments, so the client learns of them together and 3 × 5
        // becomes one row with 15. The two gifts below are merged in the same way into "× 2".
        for (var i = 0; i < 3; i++)
            Assert.True(game.World.Bag.Pay(game.Player, (ECurrecyType.Diamond, 5)));
        game.Frames(9);
        Assert.Equal(Text(TextId.SpentDiamonds, 15), Assert.Single(box.ctrl.Node.AllDown<Label>(hidden: false)).Text);
        box.Clear();
        for (var i = 0; i < 2; i++)
            game.World.Bag.Give(game.Player, 2001, 1);
        game.Frames(9);
        Assert.Contains("× 2", Assert.Single(box.ctrl.Node.AllDown<Label>(hidden: false)).Text, StringComparison.Ordinal);

        // What fills several piles is still one gain.
        game.World.Bag.Give(game.Player, 2002, 250);
        game.Frames(9);
        Assert.Contains("250", Assert.Single(Said(), line => line.Contains(DataManager.Instance.GetItemNameById(2002),
            StringComparison.Ordinal)), StringComparison.Ordinal);
    }

    /// <summary>There is room for two rows.</summary>
    [Fact]
    public void WhatDoesntFitIntoOneRowStandsInTheOther()
    {
        // Stones, experience and the pet's new level all have to be readable at once.
        const long stones = 20_000, experience = 2000;
        using var game = new Rig();
        game.World.Levels.Set(game.Player, 60);
        var pet = game.World.Pets.Give(game.Player, game.World.Tables.GetMonsterByID(1008)!, 1);
        // Level 60 and the pet bring news of their own; the wait keeps it from the rows that are
        // checked.
        game.Frames(150);
        game.World.Bag.Earn(game.Player, (ECurrecyType.Stone, stones));
        game.World.Levels.Learn(game.Player, experience, [pet]);
        game.Frames(9);
        // The rows are joined into one string, since it doesn't matter in which of them a text
        // stands.
        var shown = string.Concat(game.Find("UIRollTipMsgBox").AllDown<Label>(hidden: false).Select(label => label.Text));
        Assert.Contains(Text(TextId.GainedStones, stones), shown, StringComparison.Ordinal);
        Assert.Contains(Text(TextId.GainedExperience, experience), shown, StringComparison.Ordinal);
        Assert.Contains(Text(TextId.PetGainedLevel, DataManager.Instance.GetPetNameById(pet.petId), experience), shown,
            StringComparison.Ordinal);
    }

    /// <summary>A smith's thanks: pay, snacks and experience leave no row for the weapon that comes last.</summary>
    [Fact]
    public void ANewThingIsToldBeforeMoney()
    {
        const int honey = 2002, staff = 1103;
        using var game = new Rig();
        var pet = game.World.Pets.Give(game.Player, game.World.Tables.GetMonsterByID(1003)!, 50);
        // Set directly, so that the payment of 100 below has something to come out of and no gain
        // is earned for it.
        game.Player.Role.stone = 500;
        game.Frames(150);
        // All of these happen before the next frame and so compete for the same rows. The staff
        // comes last on purpose: told in order of arrival, it would find no room.
        game.World.Bag.Earn(game.Player, (ECurrecyType.Stone, -100));
        game.World.Bag.Give(game.Player, honey, 3);
        game.World.Levels.Learn(game.Player, 1, [pet]);
        game.World.Bag.Earn(game.Player, (ECurrecyType.Diamond, 10), (ECurrecyType.OnLine, 10));
        game.World.Bag.Give(game.Player, staff, 1);
        game.Frames(9);
        var shown = string.Concat(game.Find("UIRollTipMsgBox").AllDown<Label>(hidden: false).Select(label => label.Text));
        Assert.Contains(DataManager.Instance.GetItemNameById(staff), shown, StringComparison.Ordinal);
    }

    /// <summary>The window of a box shows the things that were in it.</summary>
    [Fact]
    public void TheScreenTellsOfMoneyThatCameOutOfABoxWithThings()
    {
        const int silverBox = 2013, boxes = 60;
        using var game = new Rig();
        game.World.Bag.Give(game.Player, silverBox, boxes);
        game.Frames(9);
        // What the boxes hold isn't fixed here, so the expected sum is the difference in the
        // role's stones before and after.
        var before = game.Player.Role.stone;
        Assert.True(game.World.Uses.Unpack(game.Player, game.Player.Items.Values.Single(), boxes));
        game.Find("UIGetMultItem");
        game.Frames(9);
        // The first label must be exactly the sentence about the stones. The things stand in the
        // other window, and no coins may fly on top of it.
        Assert.Equal(Text(TextId.GainedStones, game.Player.Role.stone - before), game.Find("UIRollTipMsgBox").Down<Label>()!.Text);
        Assert.Empty(game.Find("UICurrencyFly").AllDown<FlyUnit>(hidden: false));
    }

    /// <summary>A hunt with fights that aren't shown brings some every few seconds.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void MoneyThatARoleWinsByItselfDoesNotComeOverTheWindowInWhichThePlayerReads(bool reads)
    {
        using var game = new Rig();
        if (reads)
            game.Open<UIHuoDongScreen>();
        var role = game.Player.Role;
        // The nested assignments set the flag and the status on the role and in the message to the
        // client at once, so both sides take the fight for one that isn't shown.
        game.Player.TellSelf(new() { fastBattleFlg = role.fastBattleFlg = true, status = role.status = (long)RoleStatus.BATTLE });
        game.World.Bag.Earn(game.Player, (ECurrecyType.Stone, 5));
        game.Frames(9);
        // The gain is told in the log in both cases. An open window keeps away the box on the
        // screen, not the news itself.
        Assert.Contains(game.Log, line => line.Contains(Text(TextId.GainedStones, 5)));
        Assert.Equal(!reads, GameUIManager.Instance.IsHasUI<UIRollTipMsgBoxScreen>());
    }

    /// <summary>Not even the first tip of all, whose box is still loading then.</summary>
    [Fact]
    public void NoTipLiesOverTheWindowThatShowsANewPet()
    {
        using var game = new Rig();
        // Makes sure that no box exists yet, since the case at stake is the one in which the first
        // tip would have to load it.
        Assert.Null(GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>());
        Server.Pets.Present(game.Player, game.World.Pets.Give(game.Player, game.World.Tables.GetMonsterByID(1005)!, 1));
        var title = game.Find("UIGetPet").Down<Label>()!;
        game.Frames(9);
        Assert.False(GameUIManager.Instance.IsHasUI<UIRollTipMsgBoxScreen>());
        // Later news may still come while the pet is shown, but its row has to keep clear of the
        // title.
        game.World.Bag.Earn(game.Player, (ECurrecyType.Stone, 5));
        var tip = game.Find("UIRollTipMsgBox").Down<Label>()!.Node.Parent!;
        game.Frames(9);
        var ((low, high), (from, to)) = (tip.Box!.Corners, title.Node.Box!.Corners);
        // Two rectangles don't overlap if on one axis one ends before the other begins. A tip from
        // y 10 to 20 and a title from 20 to 30 pass, as high.Y <= from.Y; edges may touch.
        Assert.True(low.Y >= to.Y || high.Y <= from.Y || low.X >= to.X || high.X <= from.X);
    }

    /// <summary>
    /// The first pet of the gift gets the window. The second pet and the box have none there, so
    /// both must be named in the tips.
    /// </summary>
    [Fact]
    public void APetThatIsAGiftIsShownAndWhatCameWithItIsTold()
    {
        const int silverBox = 2013;
        using var game = new Rig();
        game.World.Gifts.Give(game.Player, new(silverBox), new(Pet: 1005), new(Pet: 1003));
        var card = game.Find("UIGetPet");
        game.Frames(9);
        Assert.Equal(DataManager.Instance.GetPetNameById(1005), card.Get<UIGetPetCtrl>()!.txtName.Text);
        var told = string.Concat(game.Find("UIRollTipMsgBox").AllDown<Label>(hidden: false).Select(label => label.Text));
        Assert.Contains(DataManager.Instance.GetItemNameById(silverBox), told);
        Assert.Contains(DataManager.Instance.GetPetNameById(1003), told);
    }

    /// <summary>The bag covers the one on the main screen.</summary>
    [Fact]
    public void CoinsWonWhileTheBagIsOpenFlyToTheHeadBesideIt()
    {
        using var game = new Rig();
        game.Open<UIBagPanelScreen>();
        // SingleOrDefault gives null while the head isn't there, which keeps Until waiting, and
        // throws if there were two, so the target is unambiguous.
        var head = game.Until(() => game.Find("UIWuKai").AllDown<UIMessageHeadCtrl>(hidden: false).SingleOrDefault());
        game.Frames(30);
        var fly = GameUIManager.Instance.GetUI<UICurrencyFlyScreen>()!;
        ((UICurrencyFlyCtrl)fly.ctrl).flyUnit.Node.Get<Image>()!.Sprite = new("coin", new Texture(8, 8), new(0, 0, 8, 8), new(0.5f));
        fly.ShowCurrencyFly((int)ECurrecyType.Score, 5);
        List<FlyUnit> Flying() => game.Find("UICurrencyFly").AllDown<FlyUnit>(hidden: false);
        game.Until(() => Flying().FirstOrDefault());
        var last = default(Vector3);
        // The position is noted before each frame, so when no coin is left, last holds the place
        // where one was last seen. That has to be within half a unit of the head beside the bag.
        while (Flying() is [var coin, ..])
        {
            last = coin.Node.Position;
            game.Frames(1);
        }

        Assert.InRange(Vector3.Distance(last, UITool.RectTransformPoint(head.Node, new(0.5f))), 0, 0.5f);
    }

    /// <summary>Each frame would take seconds.</summary>
    [Fact]
    public void WhatHundredsOfLettersBringDoesNotAllFlyAtOnce()
    {
        using var game = new Rig();
        var fly = game.Until(GameUIManager.Instance.GetUI<UICurrencyFlyScreen>);
        ((UICurrencyFlyCtrl)fly.ctrl).flyUnit.Node.Get<Image>()!.Sprite = new("coin", new Texture(8, 8), new(0, 0, 8, 8), new(0.5f));
        for (var i = 0; i < 300; i++)
            fly.ShowCurrencyFly((int)ECurrecyType.Score, CurrencyFlyHelper.maxCount);
        // 300 calls ask for 300 times maxCount coins. At least one full call must be seen flying,
        // and never more than 200 coins together.
        Assert.InRange(game.Find("UICurrencyFly").AllDown<FlyUnit>(hidden: false).Count, CurrencyFlyHelper.maxCount, 200);
    }

    [Fact]
    public void AWindowThatShowsThingsLeavesItSaidThatSomeAreInTheMailbox()
    {
        const int woodenBox = 2012, armour = 1307, boxes = 20;
        using var game = new Rig();
        game.World.Bag.Give(game.Player, woodenBox, boxes);
        // Fills the bag to its last place with armour, so that what comes out of the boxes finds
        // no room. The boxes themselves must lie in one pile, or Single would throw further down.
        while (Server.Bag.FreePlace(game.Player) > 0)
            game.World.Bag.Put(game.Player, new() { itemId = armour, overlay = 1 });
        // Gives the news of all the armour time to pass before the boxes are opened.
        game.Frames(90);
        Assert.True(game.World.Uses.Unpack(game.Player, game.Player.Items.Values.Single(item => item.itemId == woodenBox), boxes));
        game.Find("UIGetMultItem");
        Assert.Contains(game.Find("UIRollTipMsgBox").AllDown<Label>(hidden: false),
            label => label.Text.Contains("先放進信箱了"));
    }

    /// <summary>The player may shop, sweep or open boxes for a role that he doesn't walk with.</summary>
    [Fact]
    public void TellsGainsAlsoOfTheRoleInAWindow()
    {
        const long first = 1, second = 2;
        using var game = new Rig();
        // From here on the player walks with the second role, so gains of the first one are not
        // told until a window is opened for it.
        game.Join(second, "二");
        Gain(1);
        Assert.DoesNotContain(Said(), line => line.Contains("獲得", StringComparison.Ordinal));

        GameUIManager.Instance.OpenUI<UIRemoteSweepingScreen>(new UIRemoteSweepingScreenParameter(MultiDataMgr<Role>.GetEx(first)));
        game.Until(GameUIManager.Instance.GetUI<UIRemoteSweepingScreen>);
        // Another amount than before, so that the line can't stem from the first gain.
        Gain(7);
        Assert.Contains(Text(TextId.GainedDiamonds, 7), Said());
        // A hint for newcomers may name the same thing.
        Assert.Single(Said(), line => line.Contains("獲得", StringComparison.Ordinal)
            && line.Contains(DataManager.Instance.GetItemNameById(2001), StringComparison.Ordinal));

        // Both hear of what they share.
        foreach (var rid in new[] { first, second })
            game.World.Players[rid].Send(new Role_RoleInfo.request { roleAttr = new() { rid = rid, pItemDepotPlace = 4 } });
        game.Frames(9);
        Assert.Single(Said(), line => line == Text(TextId.PublicDepotHasPages, 4));

        // Gives the first role a thing and diamonds, then runs the frames in which the client
        // hears of them.
        void Gain(long amount)
        {
            game.World.Bag.Give(game.World.Players[first], 2001, amount);
            game.World.Bag.Earn(game.World.Players[first], (ECurrecyType.Diamond, amount));
            game.Frames(9);
        }
    }

    [Fact]
    public void WhoeverUsesAThingReadsWhatCameOfIt()
    {
        const int titleItem = 4041, pill = 1546;
        using var game = new Rig();
        game.World.Bag.Give(game.Player, titleItem, 1);
        game.World.Bag.Give(game.Player, pill, 9);
        // Any kind of quality 0 whose petType is below Fusion.Types will do; it is sought in the
        // tables instead of being fixed by number.
        game.World.Eggs.Lay(game.Player, Common.m_Configs.Monster.First(kind => kind is { quality: 0, petType: < Fusion.Types }));
        game.Frames(9);

        ClientSendProtocolMsg.SendItemUse(game.Player.Items.Values.Single(item => item.itemId == titleItem).itemIndex, 1, 1091, 0, null,
            false);
        game.Frames(9);
        Assert.Contains(Said(), line => line == Text(TextId.GainedTitle, "晨光旅人"));

        var egg = game.Player.Pets.Values.Single(pet => pet.isFusionEgg);
        // Setting the time of the next meal to 0 spares the wait between two feedings. The loop
        // ends when the pet is no longer an egg, so the lines on growth and hatching are both due
        // by then.
        while (egg.isFusionEgg)
        {
            egg.fusionNextEatTime = 0;
            ClientSendProtocolMsg.SendAddEggGrow(egg.petIndex, pill, 0);
            game.Frames(9);
        }

        Assert.Contains(Said(), line => line.EndsWith("的生命成長提高了。", StringComparison.Ordinal));
        Assert.Contains(Said(), line => line.EndsWith("孵化了！", StringComparison.Ordinal));
        Assert.DoesNotContain(Said(), line => line.Contains("改名", StringComparison.Ordinal));
    }

    /// <summary>
    /// The chat lines go through InOwnScript before they are compared, as the expected texts are
    /// written in one script.
    /// </summary>
    private static List<string> Said() => [.. NetDataManager.Instance.m_ChatList.Select(line => LanguageUtil.InOwnScript(line.msg))];

    /// <summary>Players report what they see, and only the number says which text it was in every version.</summary>
    [Fact]
    public void NamesASentenceThatFailsByItsNumber() =>
        Assert.Equal("error lanid:70675", StringUtil.PareSystemTip(TextId.BagIsFull, [new() { type = 4, para = "-1" }]));

    /// <summary>
    /// While no handler exists the first message must go unheard. After the new start "once" must
    /// appear a single time: a listener left over from the old handler would add a second line.
    /// </summary>
    [Fact]
    public void HearsNothingAfterItsEnd()
    {
        GameMainHandler.DestroyInstance();
        EventManager.OnPetTrans.BroadcastMessage(["nobody"]);
        GameMainHandler.CreateInstance();
        EventManager.OnPetTrans.BroadcastMessage(["once"]);
        Assert.Equal(["once"], Shown);
    }

    /// <summary>Also while the window for it is still loading.</summary>
    [Fact]
    public void WhyAndThatSomethingFailedIsOneTip()
    {
        using var game = new Rig();
        game.Frames(60);
        // Both requests are bound to fail, and a failure could be told twice: once with its reason
        // and once as a bare fact.
        foreach (var ask in new Action[]
        {
            () => ClientSendProtocolMsg.SendHealBySkill(skillId: 31, skillLevel: 1, targetRid: 1, targetRidPetIndex: 0, rid: 1),
            () => ClientSendProtocolMsg.SendNewGuildJoinGuild(guildId: 999, rid: 1),
        })
        {
            ask();
            var tips = game.Until(GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>);
            // Time for a second tip to arrive, which Single would then find. Clearing the box
            // afterwards lets the next request start from none.
            game.Frames(30);
            Assert.Single(tips.ctrl.Node.AllDown<Label>(hidden: false));
            tips.Clear();
        }
    }
}
