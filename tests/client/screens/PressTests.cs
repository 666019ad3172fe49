/*
 * Drives the game client through a simulated window and checks how it tells a hasty double press
 * from two meant ones. A case sets up the server's World, opens a screen, measures where a button
 * lies, presses there at a fixed rhythm, and then counts the requests that reached the player or
 * the windows left open. Time passes only through the rig's Frames and Until, at 60 frames to the
 * second, so rhythms are exact. AnswersAfter holds back the server's answers by some seconds and
 * is mostly set after the preparations, so that only the presses under test meet a slow server.
 */
using Server;

namespace Tests;

/// <summary>What two presses do that follow each other so many seconds apart: as the halves of a double click, or as somebody means them.
/// A hand keeps the button down for some frames.</summary>
public sealed class PressTests : IDisposable
{
    /// <summary>
    /// Hold is in frames and is taken out of the time between two presses, so it doesn't lengthen
    /// the rhythm. Mayor is the ID of the NPC whom the talk tests visit.
    /// </summary>
    private const int Hold = 4, Mayor = 7001;

    /// <summary>Seconds. Whoever goes on for longer means it.</summary>
    private const double Drumming = 2.4;

    /// <summary>
    /// xUnit builds a new PressTests for each case, so each one starts with its own game, and
    /// neither requests nor windows carry over in _game from the case before.
    /// </summary>
    private readonly Rig _game = new();
    private Player Me => _game.Player;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Seconds count from one button-down to the next, not from the release. With 0.25 that makes
    /// 15 frames: 4 with the button down, then 11 with it up. The rounded frame count must not be
    /// smaller than Hold, or the rest turns negative. The wait comes after the release, so whatever
    /// follows a call already stands at the moment of the next press.
    /// </summary>
    private void Press(Vector2 at, double seconds)
    {
        _game.Window.Press(at);
        _game.Frames(Hold);
        _game.Window.Release();
        _game.Frames((int)Math.Round(seconds * 60) - Hold);
    }

    /// <summary>
    /// Both overloads look up the place anew at each call and so follow a button that has moved.
    /// Tests that want the finger to stay where it was, whatever lies there by now, measure the
    /// place once and pass the Vector2.
    /// </summary>
    private void Press(string path, double seconds) => Press(_game.Find(path), seconds);
    private void Press(Node node, double seconds) => Press(Hand.MiddleOf(node), seconds);

    /// <summary>
    /// Filters what the player has asked so far into a new list, in the order of Requests. It is a
    /// snapshot: requests that come later are missing from it, so call it again after more frames.
    /// </summary>
    private List<Q> Asked<Q>() => [.. Me.Requests.OfType<Q>()];

    private bool IsTold(TextId tip) => _game.Log.Exists(line => line.Contains(Text(tip)));

    /// <summary>
    /// Three different letters in quick succession are three wishes, even at 0.1 seconds, since
    /// each press hits another row. In the case with late answers the answer needs 0.3 seconds and
    /// the next press comes after 0.35.
    /// </summary>
    [Theory]
    [InlineData(0.1, 0)]
    [InlineData(0.25, 0)]
    [InlineData(0.35, 0.3)]
    [InlineData(0.45, 0)]
    public void OneLetterAfterAnotherGivesWhatItBrings(double seconds, double late)
    {
        // The post is emptied first, so that exactly the three letters announced below can be in
        // the list and the count of 3 holds.
        var post = _game.World.Friends.PostOf(_game.World.Friends.UidOf(Me));
        post.News.Clear();
        foreach (var thing in new[] { 2001, 2002, 3012 })
            _game.World.News.Announce(post, TextId.KeptForYou, thing, 1);
        var letters = (UINewMailCtrl)_game.Open<UINewMailScreen>().ctrl;
        _game.Frames(30);
        if (!letters.rightCtrl.MailXiTongCtrl.Node.ActiveInTree)
            _game.Window.Click(letters.mailItemXTCtrl.Node.AllDown<ButtonBase>(hidden: false)[0].Node);
        _game.Frames(60);
        // The places are all measured before the first press, because taking what a letter brings
        // may change the rows. ToList matters here: without it the query would run lazily, between
        // the presses.
        var places = letters.Node.AllDown<UINewMailXiTongItemCtrl>(hidden: false).Where(row => row.btn.Node.ActiveInTree)
            .Select(row => Hand.MiddleOf(row.btn.Node)).ToList();
        _game.AnswersAfter = late;
        places.ForEach(place => Press(place, seconds));
        _game.Frames(30);
        // Requests are compared by distinct letter, so a letter asked for twice doesn't hide one
        // that was missed. The number of places is checked along with it, to show that there were
        // three buttons to press at all.
        Assert.Equal((3, 3), (places.Count, Asked<NewEmail_GetNewFrendThings.request>().DistinctBy(asked => asked.msgUniqueIndex).Count()));
    }

    /// <summary>The same button so many times, with answers that take so long.</summary>
    [Theory]
    [InlineData(0.1, 3, 0, 1)]
    [InlineData(0.25, 3, 0, 1)]
    [InlineData(0.33, 2, 0, 1)]
    [InlineData(0.33, 2, 0.3, 1)]
    [InlineData(0.4, 5, 0, 5)]
    [InlineData(0.45, 5, 0.1, 5)]
    [InlineData(0.4, 5, 0.3, 5)]
    [InlineData(0.45, 3, 1.2, 1)]
    [InlineData(0.44, 4, 1.2, 1)]                                          // the last is on its way when the answer comes
    [InlineData(0.1, 3, 1.2, 1)]
    public void ThingsAreMadeAsOftenAsSomebodyMeansIt(double seconds, int times, double late, int made)
    {
        const int maker = 7013;
        // Materials, money and bag space are given in plenty, so that the number of requests
        // depends on the presses and not on what the player can afford.
        _game.World.Bag.Give(Me, 3012, 90);
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 9000));
        Me.Role.bagNum = 200;
        _game.Frames(10);
        // The player is put right beside the NPC, one step further in y, before the shop opens.
        var row = Common.m_Configs.GetNpcByID(maker)!;
        (Me.Role.nowPos.x, Me.Role.nowPos.y) = (row.x, row.y + 1);
        var shop = _game.Open<UINPCCommonCombinScreen>(new UINPCCommonCombinScreenParam(maker));
        _game.Frames(10);
        // SelectCell is a coroutine and does nothing until it is started; the 60 frames after it
        // let it run before the first press.
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, ((UINPCCommonCombinCtr)shop.ctrl).itemReuseLayout.SelectCell(1, true));
        _game.Frames(60);
        _game.AnswersAfter = late;
        // With 0.45 seconds and answers after 1.2, the three presses fall at 0, 0.45 and 0.9, all
        // before the first answer, and only one is sent. With answers after 0.3 and presses 0.4
        // apart, each press finds the one before it answered, and all five are sent.
        for (var i = 0; i < times; i++)
            Press("btnCombin", seconds);
        _game.Frames(90);
        Assert.Equal(made, Asked<Item_Compose.request>().Count);
    }

    [Theory]
    [InlineData(0.1, 0, 1)]
    [InlineData(0.25, 0, 1)]
    [InlineData(0.4, 0, 5)]
    [InlineData(0.45, 0.3, 5)]
    public void MarrowIsDrawnAsOftenAsSomebodyMeansIt(double seconds, double late, int drawn)
    {
        var pet = _game.World.Pets.Give(Me, Common.m_Configs.GetMonsterByID(1025)!, 140)!;
        _game.World.Bag.Give(Me, 3013, 90);
        _game.World.Bag.Earn(Me, (ECurrecyType.Diamond, 900));
        // Sixty kinds of stackable things are handed out, 40 of each, so that five draws in a row
        // don't fail for want of something they use up.
        foreach (var item in Common.m_Configs.Item.Where(i => i.overlay > 0).Take(60))
            _game.World.Bag.Give(Me, item.ID, 40);
        _game.Frames(10);
        // The screen wants the client's own pet record, not the server's, so it is looked up by
        // petIndex in the client's Role. The frames before this line give the news of the pet time
        // to arrive there.
        _game.Open<UIXiShuiScreen>(new UIXiShuiScreenParameter(Singleton<Role>.Instance.petInfos[pet.petIndex], Singleton<Role>.Instance));
        _game.Frames(60);
        _game.AnswersAfter = late;
        for (var i = 0; i < 5; i++)
            Press("rightCtrl/btnOk", seconds);
        _game.Frames(30);
        Assert.Equal(drawn, Asked<NewPet_petRandAttrCale.request>().Count);
    }

    /// <summary>
    /// The first press sends the line, and the second must neither send it again nor complain about
    /// missing text. That holds up to 0.45 seconds, where other buttons already take a second press
    /// as meant.
    /// </summary>
    [Theory]
    [InlineData(0.1, false)]
    [InlineData(0.25, false)]
    [InlineData(0.45, false)]
    [InlineData(0.1, true)]
    [InlineData(0.25, true)]
    [InlineData(0.45, true)]
    public void ALineIsSentWithoutAWord(double seconds, bool byKey)
    {
        _game.Open<UINewMailScreen>();
        _game.Click("reuseLayout/btn");
        _game.Frames(60);
        // The line is typed once only, before the loop, so the second round finds nothing new to
        // send.
        _game.Window.Type("早安！");
        _game.Frames(4);
        for (var i = 0; i < 2; i++)
        {
            if (!byKey)
                Press("HaoYouCtrl/btnSend", seconds);
            else
            {
                _game.Window.Tap(Key.Enter);
                _game.Frames((int)(seconds * 60));
            }
        }

        _game.Frames(10);
        Assert.Single(Asked<NewEmail_SendNewEmailMsg.request>());
        Assert.False(IsTold(TextId.EnterTextFirst));
    }

    /// <summary>
    /// Starts a fight against the given number of enemies and returns the place of fighter 25 on
    /// the screen, ready to be pressed. It comes back only when the player may choose a command and
    /// the scene is set up, plus one second, so that a press by the caller isn't refused for coming
    /// too early. A pet that is to take part must be given before the call.
    /// </summary>
    private Vector2 BeginFight(int enemies = 1)
    {
        const int enemy = 25;
        _game.World.Wild.IsOn = false;
        _game.World.Wild.Start(Me, [.. Enumerable.Repeat(Common.m_Configs.GetMonsterByID(1001)!, enemies)]);
        var home = _game.Until(Windows.GetUI<UIBattleHomeScreen>);
        // Until runs frames for as long as the function returns null and then hands back what it
        // got. That is why conditions here are written as a value or null; the value itself often
        // doesn't matter.
        _game.Until(() => home.IsChoosing && BattleScene.Instance.initFinishFlag ? home : null);
        _game.Frames(60);
        return PlaceOf(enemy);
    }

    /// <summary>
    /// Projects the fighter's position, raised a little above the feet, through the scene camera.
    /// The fighter must already be in m_battleRoleGo, and the result holds only while neither he
    /// nor the camera moves.
    /// </summary>
    private static Vector2 PlaceOf(int fighter) =>
        CameraMgr.Instance.ObjCamera!.ToScreen(BattleScene.Instance.m_battleRoleGo[fighter].Position + new Vector3(0, 0.1f, 0));

    /// <summary>
    /// The button is a switch: one press turns it on, a second one off. At 0.1 and 0.25 seconds the
    /// second press is dropped and it stays on; from 0.4 it counts and the switch is off again.
    /// </summary>
    [Theory]
    [InlineData(0.1, true)]
    [InlineData(0.25, true)]
    [InlineData(0.4, false)]
    [InlineData(0.65, false)]
    public void ADoubleClickOnCatchingIsOne(double seconds, bool catches)
    {
        BeginFight();
        var button = ((UIBattleHomeCtrl)Windows.GetUI<UIBattleHomeScreen>()!.ctrl).cmds.First(b => b.cmdType == EBattleCmdType.Capture);
        Press(button.Node, seconds);
        Press(button.Node, seconds);
        _game.Frames(30);
        Assert.Equal(catches, button.isOn);
    }

    /// <summary>One click is the role's, the next its pet's, and no window covers the field.</summary>
    [Theory]
    [InlineData(0.1, 1)]
    [InlineData(0.25, 1)]
    [InlineData(0.45, 1)]
    [InlineData(0.1, 2)]
    [InlineData(0.25, 2)]
    [InlineData(0.45, 2)]
    public void ClicksOnAnEnemyOnlyStrike(double seconds, int fighters)
    {
        // A pet is given only when two fighters are to strike, and before the fight begins, since
        // each fighter on the player's side adds one command to the round.
        if (fighters > 1)
            _game.World.Pets.Give(Me, Common.m_Configs.GetMonsterByID(1001)!, 10);
        _game.Frames(10);
        var enemy = BeginFight();
        // One press more than there are fighters: with role and pet that makes three presses for
        // two commands. The last one has nobody left to command, and must neither send anything
        // nor open the window about the enemy.
        for (var i = 0; i <= fighters; i++)
            Press(enemy, seconds);
        _game.Frames(10);
        Assert.Equal((fighters, false), (Asked<Battle_BattleRoleCmd.request>().Count, Windows.IsHasUI<UIBattleRoleInfoScreen>()));
    }

    /// <summary>While a turn is shown, a click asks who a fighter is. Who clicks on and on is only in a hurry to strike again.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    [InlineData(4, false)]
    public void WhileATurnIsShownAClickOpensAFightersWindow(int clicks, bool opens)
    {
        var enemy = BeginFight();
        Press(enemy, 0.1);
        // IsPlayOver turns false once the turn is being shown. The text returned is only a value
        // that isn't null, to end the waiting.
        _game.Until(() => BattleHandler.Instance.IsPlayOver ? null : "turn");
        _game.Frames(70);
        for (var i = 0; i < clicks; i++)
            Press(enemy, 0.25);
        _game.Frames(40);
        // IsPlayOver is checked together with the window: were the turn over already, the clicks
        // would have fallen into the next choice, and the case would say nothing about clicks
        // during a turn.
        Assert.Equal((false, opens), (BattleHandler.Instance.IsPlayOver, Windows.IsHasUI<UIBattleRoleInfoScreen>()));
    }

    /// <summary>Neither between two turns nor where one of them lies does a window cover the others.</summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(0.5)]
    [InlineData(0.7)]
    public void WhoStrikesAgainAndAgainSeesTheEnemies(double seconds)
    {
        // So many hit points keep the player alive through 40 seconds of fighting; if he fell, the
        // fight would end before the time is up.
        Me.Role.hp = Me.Role.hpMax = 90_000;
        var enemy = BeginFight(enemies: 2);
        for (var time = 0.0; time < 40; time += seconds)
        {
            Press(enemy, seconds);
            // Looked at after each press and not only at the end, because a window that opens and
            // is closed by the next press would otherwise go unnoticed.
            Assert.False(Windows.IsHasUI<UIBattleRoleInfoScreen>());
        }
    }

    /// <summary>However soon it follows another one: on the ground, on the button that closes a window, or on an enemy.</summary>
    [Fact]
    public void AClickThatStrikesNobodyTellsWhoThatIs()
    {
        const int role = 0, pet = 5;
        _game.World.Pets.Give(Me, Common.m_Configs.GetMonsterByID(1001)!, 10);
        _game.Frames(10);
        var enemy = BeginFight();
        // This press lands 200 to the left of the enemy, on the ground. It is there only to be the
        // other click that the question about the role follows.
        Press(enemy - new Vector2(200, 0), 0.6);
        Ask(role);
        Ask(pet);
        Press(enemy, 0.6);
        Ask(role);
        // Of all these presses only the one on the enemy is a strike. The later question about the
        // role, asked while a command is still open for the pet, must not become a second one.
        Assert.Single(Asked<Battle_BattleRoleCmd.request>());

        void Ask(int fighter)
        {
            // The closing press doubles as the check: if the press on the fighter opened no
            // window, GetUI gives null and the test ends here. The closing press itself is the
            // click that the next step follows, 0.3 seconds later.
            Press(PlaceOf(fighter), 0.6);
            Press(Windows.GetUI<UIBattleRoleInfoScreen>()!.ctrl.Node.AllDown<ButtonCloseBase>(hidden: false)[0].Node, 0.3);
        }
    }

    /// <summary>Who still wanted to strike asks for no window.</summary>
    [Fact]
    public void AClickAsTheTimeRunsOutOpensNoWindow()
    {
        var enemy = BeginFight();
        var home = Windows.GetUI<UIBattleHomeScreen>()!;
        // Rolling by 0 brings the hand over the enemy without pressing, so the pointer already
        // rests there when the time runs out.
        _game.Window.Hand.Roll(enemy, 0);
        // Goes forward one frame at a time, so that the press falls right after the choice has
        // ended. The limit of 3000 frames, 50 seconds, keeps the loop from running forever; the
        // check of IsChoosing below then shows that the time never ran out.
        for (var i = 0; i < 3000 && home.IsChoosing; i++)
            _game.Frames(1);
        Press(enemy, 0.7);
        Assert.Equal((false, false), (home.IsChoosing, Windows.IsHasUI<UIBattleRoleInfoScreen>()));
    }

    /// <summary>Who fights by himself has his turn before all have walked in.</summary>
    [Fact]
    public void ClicksBeforeATurnIsShownOpenNoWindow()
    {
        const int enemy = 25;
        _game.World.Wild.IsOn = false;
        // The inner assignment sets isAuto on the server's role and in the message to the client
        // at once, so both sides agree that the role fights by himself.
        Me.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, isAuto = Me.Role.isAuto = 1 } });
        _game.World.Wild.Start(Me, [Common.m_Configs.GetMonsterByID(1001)!]);
        var scene = BattleScene.Instance;
        // Waits for the narrow stretch in which the turn has arrived but isn't shown yet. The
        // enemy must be in the scene too, or PlaceOf has nothing to look up.
        _game.Until(() => scene.m_BattleAttackSeq.Count > 0 && scene.m_battleRoleGo.ContainsKey(enemy) ? scene : null);
        for (var i = 0; i < 2; i++)
            Press(PlaceOf(enemy), 0.1);
        // Proves that the two clicks did fall before the turn was shown. Without it the test could
        // pass for clicks that came too late.
        Assert.True(BattleHandler.Instance.IsPlayOver);
        _game.Frames(40);
        Assert.False(Windows.IsHasUI<UIBattleRoleInfoScreen>());
    }

    /// <summary>
    /// The first Enter brings up the question, and the second comes too soon to count as an answer.
    /// Only the third, at least 45 frames after the wait that follows the second, agrees and sends
    /// the cheque.
    /// </summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.25)]
    [InlineData(0.45)]
    public void NobodyAgreesByKeyToWhatHeHasNotRead(double seconds)
    {
        OpenCheque();
        // The text is only a counter: two characters, two rounds.
        foreach (var _ in "ab")
        {
            _game.Window.Tap(Key.Enter);
            _game.Frames((int)(seconds * 60));
        }

        _game.Frames(45);
        Assert.Equal((true, 0), (Windows.IsHasUI<UIConfirmMsgBoxScreen>(), Asked<NewRole_MakeCheck.request>().Count));
        _game.Window.Tap(Key.Enter);
        _game.Frames(10);
        Assert.Single(Asked<NewRole_MakeCheck.request>());
    }

    /// <summary>
    /// As with two keys, but here a click asks and a key follows. The guard must therefore not
    /// depend on both presses coming from the same device.
    /// </summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.25)]
    [InlineData(0.45)]
    public void NobodyAgreesByKeyToWhatHisClickHasJustAsked(double seconds)
    {
        OpenCheque();
        Press("UICheque/exchange", seconds);
        _game.Window.Tap(Key.Enter);
        _game.Frames(30);
        Assert.Equal((true, 0), (Windows.IsHasUI<UIConfirmMsgBoxScreen>(), Asked<NewRole_MakeCheck.request>().Count));
    }

    [Fact]
    public void WhoLeavesWhileAQuestionLoadsIsAskedNothing()
    {
        OpenCheque();
        _game.Window.Click(_game.Find("UICheque/exchange"));
        // Two frames are enough for the click to be taken, but the question isn't up yet. Escape
        // then closes the cheque window, and the question must not appear a second later over
        // nothing.
        _game.Frames(2);
        _game.Window.Tap(Key.Escape);
        _game.Frames(60);
        Assert.Equal((false, false), (Windows.IsHasUI<UIChequeScreen>(), Windows.IsHasUI<UIConfirmMsgBoxScreen>()));
    }

    /// <summary>
    /// The click opens the details of the thing, and Enter uses it. After 0.25 seconds that is too
    /// soon to have been meant for the new window; after 0.5 it counts and one use is requested.
    /// </summary>
    [Theory]
    [InlineData(0.25, 0)]
    [InlineData(0.5, 1)]
    public void EnterEatsWhatHasJustBeenClicked(double seconds, int eaten)
    {
        _game.World.Bag.Give(Me, 2001, 5);
        _game.Frames(10);
        var bag = _game.Open<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag));
        _game.Frames(60);
        Press(bag.ctrl.Node.AllDown<UICommonItemCtrl>(hidden: false)[0].Node, seconds);
        _game.Window.Tap(Key.Enter);
        _game.Frames(30);
        Assert.Equal(eaten, Asked<Item_ItemUse.request>().Count);
    }

    /// <summary>A second press doesn't close what the first one has opened, nor open another window over it.</summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.25)]
    [InlineData(0.45)]
    public void ADoubleClickOnAThingTellsOfIt(double seconds)
    {
        _game.World.Bag.Give(Me, 2001, 5);
        _game.Frames(10);
        var bag = _game.Open<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag));
        _game.Frames(60);
        var at = Hand.MiddleOf(bag.ctrl.Node.AllDown<UICommonItemCtrl>(hidden: false)[0].Node);
        // The count of windows is taken before the presses and must grow by exactly one: not by
        // none, which would mean that the second press closed the details, nor by two.
        var before = Windows.uiContainer.Count;
        Press(at, seconds);
        Press(at, seconds);
        _game.Frames(30);
        Assert.Equal((true, before + 1), (Windows.IsHasUI<UIItemDetailsScreen>(), Windows.uiContainer.Count));
    }

    /// <summary>
    /// Gets the player to a filled-in cheque: enough diamonds, the window open, and the digits of
    /// 2000 typed by key, three frames apart. Callers only have to confirm. The last 60 frames set
    /// these keys well apart from the first press or key of the test.
    /// </summary>
    private void OpenCheque()
    {
        _game.World.Bag.Earn(Me, (ECurrecyType.Diamond, 90_000));
        _game.Open<UIChequeScreen>();
        _game.Frames(30);
        foreach (var key in new[] { Key.D2, Key.D0, Key.D0, Key.D0 })
        {
            _game.Window.Tap(key);
            _game.Frames(3);
        }

        _game.Frames(60);
    }

    [Fact]
    public void AYesToAnotherQuestionIsAnotherWish()
    {
        OpenCheque();
        _game.AnswersAfter = 1.2;
        for (var i = 0; i < 2; i++)
        {
            Press("UICheque/exchange", 0.45);
            // The place is measured before the first yes, since that press may close the box and
            // leave no button for the second one to look up.
            var yes = Hand.MiddleOf(Presser.YesTo(_game.Until(Windows.GetUI<UIConfirmMsgBoxScreen>)));
            Press(yes, 0.1);
            Press(yes, 0.45);
        }

        Assert.Equal(2, Asked<NewRole_MakeCheck.request>().Count);
    }

    /// <summary>
    /// Turning a page can be repeated freely, so no press is dropped here, not even at 0.1 seconds
    /// with answers 0.3 late, when several presses come before the first answer. Five presses from
    /// page 1 end on page 6.
    /// </summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.25)]
    [InlineData(0.45)]
    public void EachPressTurnsAPage(double seconds)
    {
        for (var i = 100; i < 160; i++)
            _game.World.Families.All[i] = new() { Id = i, Name = $"{i}" };
        var window = _game.Open<UIFamilyScreen>(new UIFamilyScreenParameter(true, false));
        _game.Frames(30);
        _game.AnswersAfter = 0.3;
        for (var i = 0; i < 5; i++)
            Press("UIFamily/butright", seconds);
        _game.Frames(60);
        Assert.StartsWith("6/", ((UIFamilyCtrl)window.ctrl).page.Text);
    }

    /// <summary>The next task wants other things, which he hasn't read of.</summary>
    [Theory]
    [InlineData(0.1, 1)]
    [InlineData(0.25, 1)]
    [InlineData(0.45, 1)]
    [InlineData(0.7, 2)]
    public void NobodyHandsInForATaskThatHeHasNotSeen(double seconds, int tasks)
    {
        const int forThings = 1;
        // The window is opened a first time, with some frames after it, before DayTasks is read;
        // the closing and opening below then shows the tasks with their new needs.
        _game.Open<UIMeiRiRenWuScreen>();
        _game.Frames(10);
        // Gives each task a need of its own, one piece of one thing. Zip stops at the shorter of
        // the two lists. Since the player gets one of each thing, each of these tasks can be
        // handed in, and only the handling of the presses decides how many are.
        foreach (var (task, thing) in Me.DayTasks.Values.Zip([2001, 2002, 2003, 2004, 2005]))
            task.needList = [new() { type = forThings, id = thing, num = 1 }];
        for (var thing = 2001; thing <= 2005; thing++)
            _game.World.Bag.Give(Me, thing, 1);
        Windows.CloseUI<UIMeiRiRenWuScreen>();
        _game.Open<UIMeiRiRenWuScreen>();
        _game.Frames(60);
        // After the first press the same button stands for the next task. Up to 0.45 seconds the
        // second press is dropped and one task is done; after 0.7 he may have seen the new one,
        // and both are.
        Press("wuRightCtrl/btnTJ", seconds);
        Press("wuRightCtrl/btnTJ", seconds);
        _game.Frames(30);
        Assert.Equal(tasks, Me.DayTasks.Values.Count(task => task.isDone));
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.25)]
    [InlineData(0.45)]
    public void NobodyHandsInForAnErrandThatHeHasNotSeen(double seconds)
    {
        const int forThings = 1;
        Me.Role.bagNum = 200;
        // Two of each thing are given, so that after the first errand a second one could be met as
        // well, and a second press that got through would show in randTaskTimes.
        foreach (var thing in Common.m_Configs.CheapThings(Me.Role.level))
            _game.World.Bag.Give(Me, thing.Id, 2);
        // Errands are drawn by chance, so the draw is repeated until it yields one that asks for
        // things. Clearing randTaskId drops the errand at hand before the next is asked for.
        while (Me.Role.randTaskType != forThings)
        {
            Me.Role.randTaskId = [];
            _game.World.Receive(Me, new Role_RandTask.request { type = 1 }, 7);
        }

        _game.Open<UIMeiRiWeiTuoScreen>();
        _game.Frames(60);
        Press("btnJoin", seconds);
        Press("btnJoin", seconds);
        _game.Frames(30);
        Assert.Equal(1, Me.Role.randTaskTimes);
    }

    /// <summary>Whoever has joined isn't asked whether to leave.</summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.25)]
    [InlineData(0.45)]
    public void WhoJoinsStays(double seconds)
    {
        _game.Open<UIFamilyScreen>(new UIFamilyScreenParameter(true, false));
        _game.Click("cellClone1/btn");
        _game.Frames(60);
        // Measured once, before joining. The second press has to go to the same spot even if
        // another button lies there by then.
        var at = Hand.MiddleOf(_game.Find("butadd"));
        Press(at, seconds);
        Press(at, seconds);
        _game.Frames(30);
        Assert.Equal((true, false), (Me.Role.guildId > 0, Windows.IsHasUI<UIConfirmMsgBoxScreen>()));
    }

    [Theory]
    [InlineData(0.1, 0)]
    [InlineData(0.25, 0.1)]
    [InlineData(0.45, 0)]
    [InlineData(0.45, 0.3)]
    [InlineData(0.45, 1.2)]
    public void ACompanionWhoIsSentOutStaysOut(double seconds, double late)
    {
        // The list of companions is asked for before the window opens, and while answers still
        // come at once, so that the first row below exists.
        ClientSendProtocolMsg.SendGetPartnerInfo(0);
        _game.Frames(5);
        var team = (UITeamCtrl)_game.Open<UITeamScreen>().ctrl;
        _game.Window.Click(team.tabFriend.Node);
        _game.Frames(30);
        _game.Window.Click(team.friendCtrl.Node.AllDown<FriendItemCtrl>(hidden: false)[0].btn.Node);
        _game.Frames(60);
        _game.AnswersAfter = late;
        Press(team.friendCtrl.btnFire.Node, seconds);
        Press(team.friendCtrl.btnFire.Node, seconds);
        _game.Frames(90);
        // The button sends a companion out and also calls him back. A second request would undo
        // the first, so exactly one may arrive, whether the answer came before the second press
        // or, at 1.2 seconds, long after it.
        Assert.Single(Asked<Partner_ChangePartnerStatus.request>());
    }

    /// <summary>The list sorts itself anew, and the neighbour lies below the finger.</summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.25)]
    [InlineData(0.45)]
    public void OnlyWhoWasMeantGetsAPost(double seconds)
    {
        const long family = 9;
        _game.World.Families.All[family] = new() { Id = family, Name = "橡樹" };
        _game.World.Families.Enrol(Me, family, GuildJob.LEADER);
        // Three members besides the player, so that the one who is picked has neighbours who can
        // slip into his place when the list is sorted again.
        foreach (var name in new[] { "Ann", "Ben", "Cid" })
            _game.World.Families.Enrol(_game.World.Create(new() { name = name }), family);
        _game.Frames(3);
        var window = (UIFamilyPanelCtrl)_game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false)).ctrl;
        _game.Frames(60);
        var rows = window.Node.AllDown<CreateFamilyItemCtrl>(hidden: false);
        var cid = rows.Last(row => row.symbols.Any(label => label.Text.Contains("Cid")));
        // Both places are kept as points and not looked up again. After the change of post another
        // member may lie at the first one, and that is where the later presses go.
        List<Vector2> places = [Hand.MiddleOf(cid.Node.AllDown<ButtonBase>(hidden: false)[0].Node)];
        Press(places[0], 0.7);
        places.Add(Hand.MiddleOf(_game.Find("UIFamilyFunction/reduce")));
        Press(places[1], seconds);
        Press(places[1], seconds);
        Press(places[0], 0.7);
        // The function window may or may not be open after the press before; the test allows both.
        // If it is, one more slow press goes to the same button.
        if (Windows.IsHasUI<UIFamilyFunctionScreen>())
            Press(places[1], 0.7);
        _game.Frames(30);
        // Counts persons, not requests: the same member may be changed more than once, but no
        // second one may be touched. Single also fails on an empty list, so at least one change
        // must have been sent.
        Assert.Single(Asked<NewGuild_NewGuildChangePost.request>().Select(asked => asked.tRid).Distinct());
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.45)]
    public void PointsAreSpentOnce(double seconds)
    {
        Me.Role.potentialPoint = 50;
        // The points are set on the server's role only, so the role is sent to the client before
        // the window opens; otherwise its buttons would work on the old number.
        Me.Send(new Role_RoleInfo.request { roleAttr = Me.Role });
        _game.Open<UIRoleShowScreen>(new UIRoleShowScreenParam(ERoleInfoMode.newBase));
        _game.Frames(60);
        Press("valueStrength/btnAdd", 0.1);
        _game.AnswersAfter = 1.2;
        // Adds a point, confirms, adds and confirms again. At 0.45 the second confirmation comes
        // 0.55 seconds after the first, well before the answer at 1.2. It must not send anything:
        // one request and 49 of 50 points remain.
        Press("baseQLDCtrl/btnOk", seconds);
        Press("valueStrength/btnAdd", 0.1);
        Press("baseQLDCtrl/btnOk", seconds);
        _game.Frames(90);
        Assert.Equal((1, 49), (Asked<Role_RoleAddBasePoint.request>().Count, Me.Role.potentialPoint));
    }

    [Fact]
    public void WhatIsPaintedSinceABadgeWasPaidStays()
    {
        _game.World.Families.Enrol(Me, 2, GuildJob.LEADER);
        _game.World.Bag.Earn(Me, (ECurrecyType.Diamond, 90_000), (ECurrecyType.Stone, 90_000));
        _game.Frames(3);
        _game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false));
        _game.Frames(5);
        _game.Click("affairsCtrl/edit");
        var badge = (UIFamlyBadgeCtrl)_game.Until(Windows.GetUI<UIFamlyBadgeScreen>).ctrl;
        // Only the active cells can be clicked, so the indexes 16 and 17 below count among those.
        // ToList keeps the same two cells for both clicks.
        var cells = badge.editorCtrl.root.Children.Where(cell => cell.Active).ToList();
        _game.Frames(5);
        _game.Window.Click(cells[16]);
        _game.AnswersAfter = 1.2;
        _game.Click("UIFamlyBadge/btnCreate");
        _game.Window.Click(Presser.YesTo(_game.Until(Windows.GetUI<UIConfirmMsgBoxScreen>)));
        // Twenty frames after the yes the answer is still out, since 1.2 seconds are 72 frames.
        // The next cell is painted in that gap, and the 90 frames after it let the answer arrive.
        _game.Frames(20);
        _game.Window.Click(cells[17]);
        _game.Frames(90);
        Assert.Single(Asked<NewGuild_NewGuildChangeDiyIcon.request>());
        // The answer would normally be the moment to close the window. It has to stay, because
        // closing it would throw away the cell painted after paying.
        Assert.True(Windows.IsHasUI<UIFamlyBadgeScreen>());
    }

    [Fact]
    public void TwoPetsComeHomeOneAfterAnother()
    {
        foreach (var kind in new[] { 1001, 1002, 1003 })
        {
            var pet = _game.World.Pets.Give(Me, Common.m_Configs.GetMonsterByID(kind)!, 1)!;
            // The first pet stays with the player; the other two are dropped again and so can be
            // fetched back. That gives the two rows which the loop below goes through.
            if (kind > 1001)
                _game.World.Receive(Me, new Pet_DropPet.request { petIndex = pet.petIndex }, null);
        }

        _game.Open<UIHuiShouPetScreen>();
        _game.Frames(60);
        _game.AnswersAfter = 1.2;
        // Choosing and fetching take 0.9 seconds for a pet, less than the 1.2 of an answer. The
        // second pet is thus asked for while the first is still on its way, and must not be taken
        // for a repeated press.
        foreach (var row in _game.Find("UIHuiShouPet/reuse").AllDown<UIHuiShouPetItemCtrl>(hidden: false))
        {
            Press(row.btn.Node, 0.45);
            Press("UIHuiShouPet/btn", 0.45);
        }

        Assert.Equal(2, Asked<NewPet_GetPetFromRecycle.request>().Count);
    }

    /// <summary>Nobody is asked about an offer that he has just bought.</summary>
    [Fact]
    public void WhatIsBoughtIsGone()
    {
        const long oak = 3011;
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 90_000));
        var offer = _game.World.Put(oak, 3, 500, (long)ECurrecyType.Stone);
        var market = (UIBourseCtrl)_game.Open<UIBourseScreen>(new UIBourseScreenParameter(false)).ctrl;
        _game.Frames(30);
        // Raises the event for a chosen category directly, in place of a click through the list of
        // categories.
        EventManager.OnClickBourseCategoryItem.BroadcastMessage((int)oak);
        var goods = market.bourseBuyCtrl.bourseRightCtrl.bourseGoodsCtrl.reuseLayout;
        _game.Until(() => goods.cellCount > 0 ? "goods" : null);
        _game.Frames(30);
        _game.AnswersAfter = 1.2;
        Press(Row().buy.Node, 0.45);
        Press(Presser.YesTo(_game.Until(Windows.GetUI<UIConfirmMsgBoxScreen>)), 0.45);
        // Checked twice: here about half a second after the yes, before the server has answered,
        // and again after 200 frames, when the answer is in. The offer must vanish at once and
        // must not come back with the answer.
        Assert.Null(Row());
        _game.Frames(200);
        Assert.Null(Row());
        Assert.Single(Asked<Other_NewShopBuyGood.request>());

        // Looks through the visible rows each time, because rows are filled anew as the list
        // changes. It finds the offer by its uniqueIndex and returns null if no row shows it; the
        // exclamation mark only quiets the compiler, and the tests above rely on that null.
        UIBourseGoodsItemCtrl Row() => goods.Node.AllDown<UIBourseGoodsItemCtrl>(hidden: false)
            .Find(row => ((UIBourseGoodsItemScreen)row.screenBase!).Row.uniqueIndex == offer.uniqueIndex)!;
    }

    [Fact]
    public void TheSameThingIsPutUpForSaleTwice()
    {
        _game.World.Bag.Give(Me, 3011, 40);
        _game.Open<UIBourseScreen>(new UIBourseScreenParameter(false));
        _game.Frames(30);
        _game.Click("tog2");
        _game.Frames(30);
        _game.AnswersAfter = 1.2;
        // Each round takes about 0.9 seconds, so the second sale is confirmed before the first is
        // answered. Though thing, buttons and question are alike, it is a new wish, as it went
        // through choosing, selling and confirming again.
        for (var i = 0; i < 2; i++)
        {
            Press("bourseAddedCtrl/cellClone0/btn", 0.4);
            Press("bourseAddedCtrl/btnSell", 0.4);
            Press(Presser.YesTo(_game.Until(Windows.GetUI<UIConfirmMsgBoxScreen>)), 0.1);
        }

        // Only requests with a price are offers. The same kind of request can also arrive without
        // one, and those must not be counted.
        Assert.Equal(2, Asked<Other_MyItemShopGoods.request>().Count(asked => asked.price > 0));
    }

    /// <summary>The next one comes below the finger. A double click means the first.</summary>
    public static TheoryData<double, double, int, int> OneAfterAnother => new()
    {
        { 0.1, 0, 2, 1 },
        { 0.25, 0.1, 2, 1 },
        { 0.3, 0, 5, 3 },
        { 0.4, 0, 5, 5 },
        { 0.45, 0.3, 5, 5 },
        { 0.5, 0.7, 5, 5 },
        { 0.6, 0.15, 5, 5 },
        { 0.7, 1.5, 5, 5 },
    };

    [Theory, MemberData(nameof(OneAfterAnother))]
    public void OneAfterAnotherIsLetIntoTheFamily(double seconds, double late, int times, int members)
    {
        const long family = 9;
        _game.World.Families.All[family] = new() { Id = family, Name = "橡樹" };
        _game.World.Families.Enrol(Me, family, GuildJob.LEADER);
        // Seven applicants, more than the five presses of the longest case, so that there is still
        // somebody below the finger for the last press.
        for (var i = 0; i < 7; i++)
            _game.World.Families.All[family].Applicants[_game.World.Create(new() { name = $"Guest{i}" }).Role.rid] = _game.World.Now();
        _game.Frames(5);
        var window = _game.Open<UIFamilyApplyScreen>(new UIFamilyApplyScreenParameter(false, (int)GuildJob.LEADER)).ctrl;
        _game.Frames(60);
        _game.AnswersAfter = late;
        // One point for all presses: the list moves up after each consent, and the next applicant
        // comes to lie there.
        var at = Hand.MiddleOf(window.Node.AllDown<UIFamilyApplyItemCtrl>(hidden: false)[0].consent.Node);
        for (var i = 0; i < times; i++)
            Press(at, seconds);
        _game.Frames(120);
        var let = Asked<NewGuild_NewGuildApplyInGuild.request>().ConvertAll(asked => asked.tRid);
        // Both numbers must fit: the first says how many presses were taken, the second that no
        // applicant was let in twice.
        Assert.Equal((members, members), (let.Count, let.Distinct().Count()));
    }

    [Theory, MemberData(nameof(OneAfterAnother))]
    public void OneAfterAnotherBecomesAFriend(double seconds, double late, int times, int friends)
    {
        // The applications go to the server directly, each in the name of its own guest, before
        // the window opens. Six are enough for five presses.
        for (var i = 0; i < 6; i++)
        {
            var guest = _game.World.Create(new() { name = $"Guest{i}" });
            _game.World.Receive(guest, new Friend_ApplyFriend.request { applyRid = Me.Role.rid }, null);
        }

        _game.Frames(5);
        var window = _game.Open<UIMessageScreen>(new UIMessageScreenParameter([])).ctrl;
        _game.Frames(5);
        ((UIMessageCtrl)window).toggles[(int)MessageTogType.friend - 1].NewIsOn = true;
        _game.Frames(60);
        _game.AnswersAfter = late;
        var at = Hand.MiddleOf(window.Node.AllDown<UIMessageItemCtrl>(hidden: false)[0].btnAgree.Node);
        for (var i = 0; i < times; i++)
            Press(at, seconds);
        _game.Frames(120);
        var made = Asked<Other_HandleRoleMessage.request>().ConvertAll(asked => asked.uniqueIndex);
        Assert.Equal((friends, friends), (made.Count, made.Distinct().Count()));
    }

    /// <summary>
    /// The press works a switch here, and the second one would close the door again. One request
    /// and a switch that is on show that the double click was taken as one.
    /// </summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.25)]
    [InlineData(0.45)]
    public void TheDoorIsOpenedToAllOnce(double seconds)
    {
        const long family = 9;
        _game.World.Families.All[family] = new() { Id = family, Name = "橡樹" };
        _game.World.Families.Enrol(Me, family, GuildJob.LEADER);
        _game.Frames(5);
        var leader = new UIFamilyApplyScreenParameter(false, (int)GuildJob.LEADER);
        var window = (UIFamilyApplyCtrl)_game.Open<UIFamilyApplyScreen>(leader).ctrl;
        _game.Frames(60);
        var at = Hand.MiddleOf(window.toggle.background.Node);
        Press(at, seconds);
        Press(at, seconds);
        _game.Frames(30);
        Assert.Equal((1, true), (Asked<NewGuild_NewGuildSetAutoRecive.request>().Count, window.toggle.isOn));
    }

    /// <summary>
    /// Takes the player to the NPC's map, one step beside him, waits for the change of map to end,
    /// and opens the talk directly instead of clicking on the NPC. The record passed in carries
    /// only what marks him as this NPC in this place. The second of waiting at the end means that
    /// the next press isn't held to be too early for a new window.
    /// </summary>
    private UINPCDialogScreen TalkTo(NpcDefine row)
    {
        _game.World.Walking.Travel(Me, row.map, row.x, row.y + 1);
        _game.Until(() => Singleton<Role>.Instance.isTransfering ? null : "there");
        _game.Frames(60);
        var talk = _game.Open<UINPCDialogScreen>(new UINPCDialogScreenParam(new()
        {
            rid = row.ID,
            roleType = (long)RoleType.NPC,
            map = row.map,
            nowPos = new() { x = row.x, y = row.y },
        }));
        _game.Frames(60);
        return talk;
    }

    [Theory]
    [InlineData(0.2)]
    [InlineData(0.3)]
    [InlineData(0.5)]
    [InlineData(0.7)]
    public void WhoClicksOnInATalkTakesTheTask(double seconds)
    {
        var at = Hand.MiddleOf(TalkTo(Common.m_Configs.GetNpcByID(Mayor)!).ctrl.Node.AllDown<ButtonBase>(hidden: false)[0].Node);
        // Presses the place of the first answer until the talk is over, nine times at most, so
        // that a talk which never ends makes the test fail and not hang.
        for (var i = 0; i < 9 && Windows.IsHasUI<UINPCDialogScreen>(); i++)
            Press(at, seconds);
        Assert.Single(Me.Tasks.Values, task => task.taskStatus == (long)TaskStatus.ACCEPT);
        var place = Place;
        // The talk is gone, and the ground lies below the finger. Whoever is still clicking must
        // not walk off by it, so three more presses leave the position as it was.
        for (var i = 0; i < 3; i++)
            Press(at, seconds);
        Assert.Equal(place, Place);
    }

    private static readonly Vector2 _ground = new(560, 440);

    /// <summary>
    /// Reads the server's position of the player at each use. Tests keep an earlier value in a
    /// local and compare it with a later one, to see whether he has walked.
    /// </summary>
    private (long X, long Y) Place => (Me.Role.nowPos.x, Me.Role.nowPos.y);

    [Theory]
    [InlineData(0.4)]
    [InlineData(0.7)]
    public void WhoWalksThroughAGateWalksOn(double seconds)
    {
        var mayor = Common.m_Configs.GetNpcByID(Mayor)!;
        _game.Frames(120);
        Press(_ground, seconds);
        _game.World.Walking.Travel(Me, mayor.map, mayor.x, mayor.y + 1);
        // Goes on pressing for as long as the old picture is kept or the change of map lasts, so
        // the last of these presses falls close to the moment when the new map can be walked on.
        while (App.IsPictureKept || Singleton<Role>.Instance.isTransfering)
            Press(_ground, seconds);
        var steps = Asked<Role_RoleWalk.request>().Count;
        Press(_ground, seconds);
        Press(_ground, seconds);
        // One of the two presses after the arrival has to lead to a step; it isn't asked that both
        // do.
        Assert.True(Asked<Role_RoleWalk.request>().Count > steps);
    }

    [Theory]
    [InlineData(0.4)]
    [InlineData(0.7)]
    public void WhoHasLeftAWindowWalksWithHisNextClickThere(double seconds)
    {
        // Three ways out of a window are tried in turn: a press on the ground beside the talk, its
        // last answer, and the button that closes the cheque window.
        TalkTo(Common.m_Configs.GetNpcByID(Mayor)!);
        WalkAfter<UINPCDialogScreen>(_ground);
        var leaves = TalkTo(Common.m_Configs.GetNpcByID(Mayor)!).ctrl.Node.AllDown<ButtonBase>(hidden: false)[^1];
        WalkAfter<UINPCDialogScreen>(Hand.MiddleOf(leaves.Node));
        WalkAfter<UIChequeScreen>(Hand.MiddleOf(_game.Open<UIChequeScreen>().ctrl.Node.AllDown<ButtonCloseBase>(hidden: false)[0].Node));

        // The first press may only close the window and not move the player. The second, in the
        // same place, must make him walk, and gets 3 seconds for the way. A guard against hasty
        // clicks that lasts too long would fail here, at 0.4 seconds.
        void WalkAfter<W>(Vector2 at) where W : ScreenBase
        {
            _game.Frames(60);
            var before = Place;
            Press(at, seconds);
            Assert.Equal((false, before), (Windows.IsHasUI<W>(), Place));
            Press(at, 3);
            Assert.NotEqual(before, Place);
        }
    }

    /// <summary>It comes by itself, where the finger is. Nobody can have seen it sooner.</summary>
    [Theory]
    [InlineData(0.1, 0)]
    [InlineData(0.3, 1)]
    public void WhoSeesAQuestionAnswersIt(double seconds, int answers)
    {
        var answered = 0;
        // This first question serves only to learn where its yes will lie. It is closed without an
        // answer, and the hand is laid on that spot before the real one is asked.
        Client.Prompts.Ask("好嗎", () => { });
        var at = Hand.MiddleOf(Presser.YesTo(_game.Until(Windows.GetUI<UIConfirmMsgBoxScreen>)));
        Windows.CloseUI<UIConfirmMsgBoxScreen>();
        _game.Window.Hand.Roll(at, 0);
        _game.Frames(60);
        Client.Prompts.Ask("好嗎", () => answered++);
        // Goes on frame by frame until the topmost node at the point belongs to a button; an empty
        // list of hits doesn't match the pattern and keeps the loop going too. From then on the
        // question can be seen, so the seconds count from its appearance and not from the asking:
        // 6 frames are too few, 18 are enough.
        while (Pointer.Hits(at) is not [var top, ..] || top.Up<ButtonBase>() == null)
            _game.Frames(1);
        _game.Frames((int)(seconds * 60));
        Press(at, 1);
        Assert.Equal(answers, answered);
    }

    /// <summary>The finger waits where the button will be.</summary>
    [Fact]
    public void WhoOpensAWindowKnowsItsButtons()
    {
        Press("btnBag", 1);
        var bag = (UIBagPanelCtrl)Windows.GetUI<UIBagPanelScreen>()!.ctrl;
        // The button is measured in a first window, which is closed again; the second one opens in
        // the same place. Thus the hand can be there before the window is.
        var edits = Hand.MiddleOf(bag.boxCtrl.btnEditor.Node);
        Windows.CloseUI<UIBagPanelScreen>();
        _game.Frames(60);
        Press("btnBag", 0.1);
        _game.Window.Hand.Roll(edits, 0);
        bag = (UIBagPanelCtrl)_game.Until(Windows.GetUI<UIBagPanelScreen>).ctrl;
        Press(edits, 0.1);
        // The button hides itself when pressed. A quick press is accepted here, unlike in the
        // tests that press on in one spot, since the hand was moved to the button on purpose.
        Assert.False(bag.boxCtrl.btnEditor.Node.ActiveInTree);
    }

    /// <summary>An enemy comes to stand where he clicks on and on to walk.</summary>
    [Theory]
    [InlineData(0.3)]
    [InlineData(0.5)]
    [InlineData(0.7)]
    public void WhoWalksIntoABattleStrikesNobody(double seconds)
    {
        var at = new Vector2(194, 569);
        _game.Frames(60);
        Press(at, seconds);
        _game.World.Wild.Start(Me, [.. Enumerable.Repeat(Common.m_Configs.GetMonsterByID(1001)!, 10)]);
        // Presses for at least 3 seconds and then on until the player may choose a command, so the
        // last presses fall into the moment when the enemy comes below the finger.
        for (var time = 0.0; time < 3 || Windows.GetUI<UIBattleHomeScreen>() is not { IsChoosing: true }; time += seconds)
            Press(at, seconds);
        Assert.Empty(Asked<Battle_BattleRoleCmd.request>());
        _game.Frames(60);
        // After one second of rest a single press in the same spot does strike. This shows that an
        // enemy really lies there and that only the drumming was held back.
        Press(at, 1);
        Assert.Single(Asked<Battle_BattleRoleCmd.request>());
    }

    /// <summary>He goes on pressing where he has entered the game. There lies the ground by now, or a button.</summary>
    [Theory]
    [InlineData(0.25, null)]
    [InlineData(0.5, null)]
    [InlineData(0.7, null)]
    [InlineData(0.5, "btnMeiriRw")]
    public void WhoDrumsThroughTheLoadingStaysWhereHeIs(double seconds, string? button)
    {
        const int most = 6;
        _game.Frames(60);
        // Measured before leaving the game, as the button has to lie in the same place after
        // entering again.
        var at = button == null ? _ground : Hand.MiddleOf(_game.Find(button));
        TalkTo(Common.m_Configs.GetNpcByID(Mayor)!);
        StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(isLoginOutAll: false));
        _game.Frames(90);
        (Role.realCurLoginRid, _game.AnswersAfter) = (1, 0.5);
        // Marks the connection as ready, so that entering the game can go on without a real login.
        Singleton<ThreadPoolMgr>.Instance.GetGameSocketDriver(1).connectState = E_ConnectState.PacketGame;
        Press(at, seconds);
        SceneSwitchMgr.CloseEveryScreen();
        _game.Open<UILoadingScreen>();
        StateMachine.Instance.ChangeState<LoginGame>();
        var place = Place;
        // Keeps the rhythm through the loading until the game runs and the loading window is gone.
        // The loop after it adds 6 seconds, so the change falls in the middle of the drumming.
        while (StateMachine.Instance.CurrentState is not Gaming || Windows.IsHasUI<UILoadingScreen>())
            Press(at, seconds);
        for (var time = 0.0; time < most; time += seconds)
            Press(at, seconds);
        Assert.Equal((place, false), (Place, Windows.IsHasUI<UIMeiRiRenWuScreen>()));
        _game.Frames(60);
        Press(at, 1);
        // After a second of rest a press counts again. With a button given, its window must open
        // while the player stands where he was; with only the ground below the finger, these two
        // must not both hold.
        Assert.Equal(button != null, place == Place && Windows.IsHasUI<UIMeiRiRenWuScreen>());
    }

    /// <summary>What lies around a window comes under the finger that has opened it.</summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(0.3)]
    [InlineData(0.5)]
    [InlineData(0.7)]
    public void WhatIsDrummedOpenStaysOpen(double seconds)
    {
        var at = Hand.MiddleOf(_game.Find("btnSetting"));
        Press(at, seconds);
        // The window may need some frames to open, and the check in the loop only makes sense once
        // it is there.
        _game.Until(Windows.GetUI<UISettingScreen>);
        for (var time = 0.0; time < Drumming; time += seconds)
        {
            Press(at, seconds);
            Assert.True(Windows.IsHasUI<UISettingScreen>());
        }
    }

    [Theory]
    [InlineData(0.25)]
    [InlineData(0.5)]
    [InlineData(0.7)]
    public void WhoDrumsOnPressesNothingInAWindowThatOpensUnderHim(double seconds)
    {
        var at = Hand.MiddleOf(_game.Find("btnBag"));
        for (var i = 0; i < 7; i++)
            Press(at, seconds);
        var edits = ((UIBagPanelCtrl)Windows.GetUI<UIBagPanelScreen>()!.ctrl).boxCtrl.btnEditor;
        // The button must still be within reach after seven presses, which is so only if none of
        // them has worked it. The press after a second of rest then does, and hides it: it was the
        // rhythm that was held back, not the button.
        Assert.True(Hand.Reaches(edits.Node));
        _game.Frames(60);
        Press(edits.Node, seconds);
        Assert.False(edits.Node.ActiveInTree);
    }

    [Theory]
    [InlineData(0.4)]
    [InlineData(0.5)]
    [InlineData(0.7)]
    public void AYesToOneQuestionIsNoneToTheNext(double seconds)
    {
        var answered = 0;
        // Both questions wait before the first yes, so the second appears right below the finger.
        // Within the 2.4 seconds of drumming only the first may be answered.
        Client.Prompts.Ask("好嗎", () => answered++);
        Client.Prompts.Ask("真的嗎", () => answered++);
        var at = Hand.MiddleOf(Presser.YesTo(_game.Until(Windows.GetUI<UIConfirmMsgBoxScreen>)));
        _game.Frames(60);
        for (var time = 0.0; time < Drumming; time += seconds)
            Press(at, seconds);
        Assert.Equal(1, answered);
    }

    /// <summary>A button that never answers is worse than one that is pressed too early.</summary>
    [Theory]
    [InlineData(0.25)]
    [InlineData(0.5)]
    public void WhoInsistsGetsThroughSeveralQuestions(double seconds)
    {
        // The counterpart to the test before: here the pressing lasts 5 seconds, 10 presses at 0.5
        // or 20 at 0.25, and all five questions must be through by then. The letter at the end
        // makes each text different, so that no two are the same question.
        const int questions = 5;
        var answered = 0;
        for (var i = 0; i < questions; i++)
            Client.Prompts.Ask($"好嗎{(char)('A' + i)}", () => answered++);
        var at = Hand.MiddleOf(Presser.YesTo(_game.Until(Windows.GetUI<UIConfirmMsgBoxScreen>)));
        _game.Frames(60);
        for (var time = 0.0; time < questions; time += seconds)
            Press(at, seconds);
        Assert.Equal(questions, answered);
    }

    /// <summary>The first press leads to who gives the task, and he begins to talk.</summary>
    [Theory]
    [InlineData(0.25)]
    [InlineData(0.5)]
    [InlineData(0.7)]
    public void WhoDrumsOnATaskHearsOfItOnce(double seconds)
    {
        _game.Frames(60);
        // He is put elsewhere on the map first, so that the task leads him to the one who gives it
        // before the talk can begin.
        _game.World.Walking.Travel(Me, Me.Role.map, 30, 30);
        _game.Frames(60);
        _game.AnswersAfter = 0.1;
        var talks = 0;
        // Counts the openings, not the windows that are left, so that a talk which is closed and
        // opened again by the drumming is noticed as well.
        EventManager.OnOpenUI.AddEventListener(opened => talks += opened is UINPCDialogScreen ? 1 : 0);
        var at = Hand.MiddleOf(_game.Find("taskPanelCtrl/tasks").Children.First(row => row.ActiveInTree));
        for (var time = 0.0; time < Drumming; time += seconds)
            Press(at, seconds);
        Assert.Equal((1, true), (talks, Windows.IsHasUI<UINPCDialogScreen>()));
    }

    [Theory]
    [InlineData(0.25)]
    [InlineData(0.5)]
    [InlineData(0.7)]
    public void WhoDrummedAFightUpStillHasHisFirstRound(double seconds)
    {
        _game.World.Wild.IsOn = false;
        var at = Hand.MiddleOf(_game.Find("btnBumpEnemy"));
        Press(at, seconds);
        _game.World.Wild.Start(Me, [Common.m_Configs.GetMonsterByID(1001)!]);
        // Forty presses at least, which is 10 seconds at 0.25, and more if the fight isn't ready
        // by then. No command may be sent, as the first round would be spent by clicks meant for
        // the button that started the fight.
        for (var i = 0; i < 40 || Windows.GetUI<UIBattleHomeScreen>() is not { IsChoosing: true }; i++)
            Press(at, seconds);
        Assert.Empty(Asked<Battle_BattleRoleCmd.request>());
    }

    /// <summary>
    /// Here a repeated press is meant: the button switches back and forth and shows its state, and
    /// answers take only 0.05 seconds. Five presses at 0.4 seconds or slower make five requests.
    /// </summary>
    [Theory]
    [InlineData(0.4)]
    [InlineData(0.5)]
    [InlineData(0.7)]
    public void AutomaticFightingTurnsWithEachPress(double seconds)
    {
        const int times = 5;
        BeginFight();
        _game.AnswersAfter = 0.05;
        for (var i = 0; i < times; i++)
            Press("btnAuto", seconds);
        Assert.Equal(times, Asked<Role_SwitchRoleMange.request>().Count);
    }

    /// <summary>The answer to the question lies over the wares.</summary>
    [Theory]
    [InlineData(0.25)]
    [InlineData(0.5)]
    [InlineData(0.7)]
    public void WhoDrumsOnAfterAPurchaseChoosesNothingElse(double seconds)
    {
        const int grocer = 7002;
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 90_000));
        _game.World.Walking.Travel(Me, Common.m_Configs.GetNpcByID(grocer)!.map, Common.m_Configs.GetNpcByID(grocer)!.x,
            Common.m_Configs.GetNpcByID(grocer)!.y + 1);
        _game.Frames(60);
        var shop = _game.Open<UINpcCommonStoreScreen>(new UINpcCommonStoreScreenParam(grocer));
        _game.Frames(60);
        // Remembers which of the wares is marked, or -1 if none is. The first of the five presses
        // says yes; the others fall on the wares behind the box and must leave the mark where it
        // was.
        var chosen = shop.ctrl.Node.AllDown<UINpcCommonItemCtrl>(hidden: false).FindIndex(row => row.imgSelect.Node.ActiveInTree);
        _game.Click("btnBuy");
        var at = Hand.MiddleOf(Presser.YesTo(_game.Until(Windows.GetUI<UIConfirmMsgBoxScreen>)));
        _game.Frames(60);
        for (var i = 0; i < 5; i++)
            Press(at, seconds);
        Assert.Equal(chosen, shop.ctrl.Node.AllDown<UINpcCommonItemCtrl>(hidden: false).FindIndex(row => row.imgSelect.Node.ActiveInTree));
    }

    [Theory]
    [InlineData(0.25)]
    [InlineData(0.5)]
    [InlineData(0.7)]
    public void OneEnterTooManyAfterATalkOpensNoChat(double seconds)
    {
        TalkTo(Common.m_Configs.GetNpcByID(Mayor)!);
        // Lasts one beat longer than the drumming elsewhere: at 0.5 seconds that makes six taps.
        // The ones after the end of the talk reach the game itself, where Enter could open the
        // chat.
        for (var time = 0.0; time < Drumming + seconds; time += seconds)
        {
            _game.Window.Tap(Key.Enter);
            _game.Frames((int)Math.Round(seconds * 60));
        }

        Assert.Single(Me.Tasks.Values, task => task.taskStatus == (long)TaskStatus.ACCEPT);
        Assert.False(Windows.IsHasUI<ChatDetailsPanelScreen>());
    }

    /// <summary>Whatever somebody says, and however long it is.</summary>
    [Fact]
    public void WhatIsAskedBackLiesWhereTheAnswerWas()
    {
        const int answers = 3;
        var talk = TalkTo(Common.m_Configs.GetNpcByID(Mayor)!);
        // Goes through the scripts whose function is empty or deals with a task, leaves out the
        // ones with a fixed meaning in NpcConst, and keeps only those of type enum2. An entry
        // without a function name at all is left out, since null doesn't match the empty text.
        foreach (var row in Common.m_Configs.NpcScript.Where(row => row.script?.func is "" or "taskAccept" or "taskFinish" or "taskBattle"
            && !Enum.IsDefined((NpcConst)(int)row.ID) && row.scriptType?.typeName == npcScriptTypeName.enum2))
        {
            // Each of the three places is tried with a freshly built talk, because a click
            // replaces text and buttons. The default answer is put last, as a fourth one.
            for (var i = 0; i < answers; i++)
            {
                talk.SetTextContent("早安！");
                talk.ResetButton([.. Enumerable.Repeat(Answer(row.ID), answers), Answer((long)NpcConst.NpcDefaultMsgScript)]);
                _game.Frames(2);
                var clicked = Shown()[i];
                var at = Hand.MiddleOf(clicked.Node);
                // Raises the click on the button itself, without the hand, so that no waiting time
                // for presses comes into play; only the layout is tested.
                clicked.Clicked.Raise();
                _game.Frames(2);
                // If the clicked button is still alive it must not have moved. If it was replaced,
                // the first of the new ones must lie exactly where the clicked one was.
                Assert.Equal(at, Hand.MiddleOf((clicked.Node.Alive() ? clicked : Shown()[0]).Node));
            }
        }

        List<ButtonBase> Shown() => talk.ctrl.Node.AllDown<ButtonBase>(hidden: false);
        static NpcMenuButtonInfo Answer(long script) => new(Mayor, script, 0, script, false, 0, 0);
    }

    [Theory]
    [InlineData(typeof(UILotteryScreen), "btnOne")]
    [InlineData(typeof(UILotteryScreen), "btnTen")]
    [InlineData(typeof(UINewLotteryScreen), "btn1")]
    [InlineData(typeof(UINewLotteryScreen), "btn5")]
    public void WhoClicksOnStakesNoPrizeAndDrawsNoMoreAtOnce(Type lottery, string button)
    {
        const int ticket = 71863;
        const long collects = 3;
        _game.World.Bag.Give(Me, ticket, 60);
        _game.Frames(10);
        Windows.OpenUI(lottery, null, true);
        _game.Frames(60);
        var at = Hand.MiddleOf(_game.Find(button));
        // Fifty presses at 0.5 seconds are 25 seconds on one spot, long enough to go through
        // several draws and the choices after them.
        for (var i = 0; i < 50; i++)
            Press(at, 0.5);
        // The draws must agree in their number of times, so a press never slips from one draw to
        // ten, and there must be at least one. The choices about a prize must all be to collect;
        // if none came up, that check passes too.
        Assert.Single(Asked<Lottery_LotteryBegin.request>().Select(draw => draw.times).Distinct());
        Assert.All(Asked<Lottery_LotteryBigOrSmall.request>(), choice => Assert.Equal(collects, choice.action));
    }

    /// <summary>The next answers lie where the first one was, or a gap between them does. Nobody leaves for elsewhere by that.</summary>
    [Theory]
    [InlineData(0.1, 3)]
    [InlineData(0.2, 9)]
    [InlineData(0.45, 5)]
    [InlineData(0.7, 3)]
    public void WhatIsAskedInATalkCanBeRead(double seconds, int times)
    {
        const int leadsHome = 5202;
        // Picks the first NPC whose script list holds the answer that leads elsewhere; its button
        // is found below by its node name, which is the script's number.
        var row = Common.m_Configs.Npc.First(npc => npc.script.OrEmpty().Contains(leadsHome));
        // Tries nine heights from 20 above the middle of the answer to 20 below it, each in a new
        // talk, because the next answers may not line up with the first one and a press could meet
        // an edge or a gap.
        for (var aside = -20; aside <= 20; aside += 5)
        {
            var talk = TalkTo(row);
            var answer = talk.ctrl.Node.AllDown<ButtonBase>(hidden: false).First(button => button.Node.Name == $"{leadsHome}");
            var at = Hand.MiddleOf(answer.Node) + new Vector2(0, aside);
            for (var i = 0; i < times; i++)
                Press(at, seconds);
            Assert.True(Windows.IsHasUI<UINPCDialogScreen>());
            Windows.CloseUI<UINPCDialogScreen>();
            _game.Frames(5);
        }
    }

    [Theory]
    [InlineData(0.1, 0)]
    [InlineData(0.25, 0.1)]
    [InlineData(0.45, 0)]
    [InlineData(0.45, 0.3)]
    public void WhatOpensStaysOpen(double seconds, double late)
    {
        // Another player offers one of her daily tasks on the market, so that the first list below
        // has an entry to press. She asks for her tasks first, as DayTasks is read right after
        // that.
        var other = _game.World.Create(new() { name = "Ann" });
        other.Role.stone = 5000;
        _game.World.Receive(other, new NewRoleWTask_GetTaskInfo.request(), null);
        var task = other.DayTasks.Keys.First();
        _game.World.Receive(other, new NewRoleWTask_UploadWtaskMarket.request
        { uniqueIndex = task, realPrice = 1000, rewardCurrency = (long)ECurrecyType.Stone, finishTime = 60 }, null);
        _game.World.Bag.Earn(Me, (ECurrecyType.Diamond, 90_000));
        _game.AnswersAfter = late;

        PressTwice<UIXuanShangScreen, UIJieShouWeiTuoScreen>("guangChangCtrl/cellClone0/btn");
        PressTwice<UIChequeScreen, UIInputNumberPopupScreen>("UICheque/input");

        // Opens W, presses the button twice in the spot where it was at first, and expects O to be
        // open still a second later. Both are closed at the end, so that the next pair starts
        // without them. The name of O is the message if it fails.
        void PressTwice<W, O>(string button) where W : ScreenBase where O : ScreenBase
        {
            _game.Open<W>();
            _game.Frames(60);
            var at = Hand.MiddleOf(_game.Find(button));
            Press(at, seconds);
            Press(at, seconds);
            _game.Frames(60);
            Assert.True(Windows.IsHasUI<O>(), typeof(O).Name);
            Windows.CloseUI<O>();
            Windows.CloseUI<W>();
            _game.Frames(30);
        }
    }

    /// <summary>What is there already is no news.</summary>
    [Fact]
    public void AListThatIsToldAnewTakesAPressAtOnce()
    {
        const long oak = 3011, putUp = 2;
        _game.World.Bag.Give(Me, oak, 40);
        _game.Frames(5);
        var index = Singleton<Role>.Instance.itemInfos.Values.First(item => item.itemId == oak).itemIndex;
        _game.World.Receive(Me, new Other_MyItemShopGoods.request
        { action = putUp, itemIndex = index, itemNum = 5, currency = (long)ECurrecyType.Stone, price = 1000 }, null);
        var market = (UIBourseCtrl)_game.Open<UIBourseScreen>(new UIBourseScreenParameter(false)).ctrl;
        _game.Frames(30);
        _game.Click("tog2");
        _game.Frames(60);
        var good = market.bourseStallCtrl.Node.AllDown<UIBourseStallItemCtrl>(hidden: false)[0];
        // The hand rests on the button before the list is told anew, so the pointer doesn't move
        // between the news and the press.
        _game.Window.Hand.Point(good.unShelve.Node);
        Me.Send(new Other_NewShopSendRedTip.request());
        // Six frames, 0.1 seconds, is the span after which a press on a question that has just
        // appeared is still dropped. Here it must count, since the same row lay there before.
        _game.Frames(6);
        Press(good.unShelve.Node, 0.7);
        Assert.True(Windows.IsHasUI<UIConfirmMsgBoxScreen>());
    }

    /// <summary>Each decision moves those below it up.</summary>
    [Theory]
    [InlineData(0.1, 0.3)]
    [InlineData(0.25, 0)]
    [InlineData(0.45, 0)]
    [InlineData(0.45, 0.3)]
    [InlineData(0.45, 1.2)]
    public void EachDecisionIsAboutWhoWasSeenThere(double seconds, double late)
    {
        const long family = 9;
        _game.World.Families.All[family] = new() { Id = family, Name = "橡樹" };
        _game.World.Families.Enrol(Me, family, GuildJob.LEADER);
        for (var i = 0; i < 5; i++)
            _game.World.Families.All[family].Applicants[_game.World.Create(new() { name = $"Guest{i}" }).Role.rid] = _game.World.Now();
        _game.Frames(5);
        var window = _game.Open<UIFamilyApplyScreen>(new UIFamilyApplyScreenParameter(false, (int)GuildJob.LEADER));
        _game.Frames(60);
        _game.AnswersAfter = late;
        var meant = new List<(long, long)>();
        // The decisions go from the third place up to the first, so those who move up after each
        // one aren't those who are decided on next. The row is looked up and its rid noted just
        // before the press, which makes the list of what was meant.
        foreach (var (place, accepts) in new[] { (2, true), (1, false), (0, true) })
        {
            var row = window.ctrl.Node.AllDown<UIFamilyApplyItemCtrl>(hidden: false)[place];
            meant.Add((((UIFamilyApplyItemScreen)row.screenBase!).Row.rid, accepts ? 1 : 0));
            Press((accepts ? row.consent : row.refuse).Node, seconds);
        }

        _game.Frames(120);
        // Compares persons, decisions and their order in one go, so a lost, doubled or misdirected
        // press fails alike. Three presses 0.1 seconds apart all count, because each is about
        // another row.
        Assert.Equal(meant, Asked<NewGuild_NewGuildApplyInGuild.request>().Select(asked => (asked.tRid, asked.type)));
    }

    /// <summary>Steps, digits and ticks show at once what they have done.</summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.25)]
    [InlineData(0.45)]
    public void EachStepCounts(double seconds)
    {
        _game.World.Bag.Earn(Me, (ECurrecyType.Diamond, 90_000));
        var cheque = (UIChequeCtrl)_game.Open<UIChequeScreen>().ctrl;
        _game.Frames(30);
        _game.Click("UICheque/input");
        _game.Until(Windows.GetUI<UIInputNumberPopupScreen>);
        _game.Frames(60);
        // The key is found by its label and not by its position, so the test holds if the keypad
        // is laid out differently.
        var digit = Windows.GetUI<UIInputNumberPopupScreen>()!.ctrl.Node.AllDown<ButtonBase>(hidden: false)
            .First(b => b.Node.AllDown<Label>(hidden: false).Any(label => label.Text == "7"));
        for (var i = 0; i < 4; i++)
            Press(digit.Node, seconds);
        // Typing a digit twice is ordinary, so not even presses 0.1 seconds apart are taken as
        // one: four presses, four digits.
        Assert.Equal("7777", cheque.numText.Text);
    }

    /// <summary>The keypad opens under the finger, with the 5 there.</summary>
    [Theory]
    [InlineData(0.2, "0")]
    [InlineData(0.4, "55")]
    [InlineData(0.7, "55")]
    public void WhoKnowsWhichDigitLiesThereTypesIt(double seconds, string typed)
    {
        _game.World.Bag.Earn(Me, (ECurrecyType.Diamond, 90_000));
        var cheque = (UIChequeCtrl)_game.Open<UIChequeScreen>().ctrl;
        _game.Frames(60);
        var at = Hand.MiddleOf(_game.Find("UICheque/input"));
        // The first press opens the keypad and the rest fall on its 5. At 0.2 seconds the second
        // is dropped and the number stays 0. At 0.4 it counts, and so does the third, which makes
        // 55.
        Press(at, seconds);
        Press(at, seconds);
        if (typed.Length > 1)
            Press(at, seconds);
        Assert.Equal((true, typed), (Windows.IsHasUI<UIInputNumberPopupScreen>(), cheque.numText.Text));
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.25)]
    [InlineData(0.45)]
    public void EachTickCounts(double seconds)
    {
        _game.Open<UISettingScreen>();
        _game.Click("togOther");
        _game.Frames(60);
        var tick = Windows.GetUI<UISettingScreen>()!.ctrl.Node.AllDown<ToggleEx>(hidden: false)[0];
        var (at, changes) = (Hand.MiddleOf(tick.Node), 0);
        // Counts the changes and doesn't look at the final state: after four presses the tick is
        // back where it began, just as if none had worked.
        tick.onValueChanged.Add(_ => changes++);
        for (var i = 0; i < 4; i++)
            Press(at, seconds);
        Assert.Equal(4, changes);
    }
}
