/*
 * Plays the card table and the mine through their screens against a server in the same process,
 * and compares what the client shows with what the server recorded. A draw spends tickets and
 * appears in LotteryDraws; its prizes may wait in Stake, where a guess can double or lose them,
 * before they count in Won. Most tests therefore end by comparing Drawn with Won and checking that
 * Stake is empty. Between draw and comparison they close windows, lose answers or cut the line, at
 * moments set by counted frames or by Pass.
 */
namespace Tests;

/// <summary>Cards and miners: two more ways to the prizes of the lottery. Whatever a
/// player closes or skips, his prizes reach the depot.</summary>
public sealed class CardDrawTests : IDisposable
{
    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Adds up amounts, not entries, so a stack of three counts as 3 and can be compared with
    /// Drawn.
    /// </summary>
    private long Won => _game.Player.Won.Values.Sum(prize => prize.itemNum);
    /// <summary>
    /// A draw without prizes may have no list at all and then counts as 0.
    /// </summary>
    private long Drawn => _game.Player.LotteryDraws.Sum(draw => draw.itemList?.Sum(prize => prize.itemNum) ?? 0);
    private static int Tickets => LotteryBoard.Tickets(Role.realCurLoginRid);

    /// <summary>
    /// The tickets come first and get three frames to reach the client, so that the window opens
    /// with the right count.
    /// </summary>
    private S Enter<S>(int tickets) where S : ScreenBase
    {
        _game.World.Bag.Give(_game.Player, LotteryBoard.Ticket, tickets);
        _game.Frames(3);
        var window = _game.Open<S>();
        _game.Frames(3);
        return window;
    }

    /// <summary>
    /// Allows 2400 frames of 0.05, two minutes of game time, before the test fails.
    /// </summary>
    private void Pass(Func<bool> isDone)
    {
        for (var i = 0; i < 2400 && !isDone(); i++)
            _game.Frames(1, 0.05);
        Assert.True(isDone());
    }

    [Theory]
    [InlineData("btn1", 1)]
    [InlineData("btn5", 5)]
    [InlineData("btn10", 10)]
    public void CardsShowWhatLiesInTheDepot(string button, int cards)
    {
        var table = Enter<UILotteryScreen_qekrn>(10);
        var hand = ((UILotteryCtrl_qekrn)table.ctrl).parent;
        _game.Click(button);
        _game.Frames(100, 0.05);
        // Here the prizes do not stay at stake: after five seconds they are already won, without
        // any further click.
        Assert.Equal((10 - cards, Drawn, 0), (Tickets, Won, _game.Player.Stake.Count));
        // Each prize lights the effect of one card, so the lit cards must add up to the prizes
        // drawn.
        Assert.Equal(Drawn, hand.Children.Count(card => card.Get<ChouKaItemCtrl>()!.texiao.Active));

        _game.Click("skipAni");
        _game.Frames(2);
        Assert.Equal((ChouKaType.Init, 0), (table.chouKaType, hand.Children.Count));
    }

    /// <summary>
    /// The frames last 0.05 seconds each, so the windows are closed between 0 and 25 seconds (500
    /// frames) after the first two frames, in different stages of the animation.
    /// </summary>
    [Theory]
    [InlineData(typeof(UILotteryScreen), "btnTen", 0)]
    [InlineData(typeof(UILotteryScreen), "btnTen", 60)]
    [InlineData(typeof(UILotteryScreen_qekrn), "btn10", 0)]
    [InlineData(typeof(UILotteryScreen_qekrn), "btn10", 20)]
    [InlineData(typeof(UINewLotteryScreen), "btn5", 0)]
    [InlineData(typeof(UINewLotteryScreen), "btn5", 50)]
    [InlineData(typeof(UINewLotteryScreen), "btn5", 200)]
    [InlineData(typeof(UINewLotteryScreen), "btn5", 500)]
    public void ClosingInTheMiddleOfADrawLosesNothing(Type window, string button, int frames)
    {
        _game.World.Bag.Give(_game.Player, LotteryBoard.Ticket, 10);
        _game.Frames(3);
        GameUIManager.Instance.OpenUI(window, null, true);
        // The window is known only as a Type here, so it is looked up among the open ones by its
        // exact type.
        _game.Until(() => GameUIManager.Instance.uiContainer.Values.FirstOrDefault(open => open.GetType() == window));
        _game.Frames(3);
        _game.Window.Click(_game.Find(button));
        _game.Frames(2);                                                   // the answer is still to come
        _game.Frames(frames, 0.05);
        GameUIManager.Instance.CloseAllUI();
        // Twenty seconds for the answer to arrive and for the prizes to move from the stake to the
        // depot, with no window left to ask for it.
        _game.Frames(200, 0.1);
        // Without this, a draw that never happened would pass the next check with 0 on both sides.
        Assert.True(Drawn > 0);
        Assert.Equal((Drawn, 0), (Won, _game.Player.Stake.Count));
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.PrizesInDepot), StringComparison.Ordinal));
        Assert.DoesNotContain(_game.Log, line => line.Contains("Exception", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("btn1", 1)]
    [InlineData("btn5", 5)]
    public void MinersDigUpThePrizesAndStakeThem(string button, int tickets)
    {
        var mine = Enter<UINewLotteryScreen>(5);
        var ctrl = (UINewLotteryCtrl)mine.ctrl;
        _game.Click(button);
        Pass(() => mine.lotteryType == NewLotteryType.Init || ctrl.btnFanBei.GetActiveEx());
        // A gift is visible for each entry at stake; the entries are counted here, not their
        // amounts.
        Assert.Equal((5 - tickets, _game.Player.Stake.Count), (Tickets, ctrl.imgGifts.Count(gift => gift.GetActiveEx())));
        // A draw may bring nothing. Then there is no stake to double, and the round is already
        // over.
        if (mine.lotteryType == NewLotteryType.Init)
            return;

        _game.Click("btnFanBei");
        _game.Click("btnDa");
        Pass(() => ctrl.imgBigSmall.GetActiveEx());
        var guess = _game.Player.LotteryGuesses.Single();
        var outcome = Text(guess.isCorrect ? TextId.GuessedRight : TextId.GuessedWrong);
        Assert.DoesNotContain(_game.Log, line => line.Contains(outcome, StringComparison.Ordinal));        // the wheel says it
        // A right guess doubles the stake and allows another one: 5 prizes become 10. A wrong one
        // empties the stake and ends the round.
        Assert.Equal((guess.isCorrect ? NewLotteryType.DaXiao : NewLotteryType.Init, guess.isCorrect ? 2 * Drawn : 0),
            (mine.lotteryType, _game.Player.Stake.Sum(prize => prize.itemNum)));
        // The wheel stands at 60 degrees times one less the result: result 1 at 0, result 4 at
        // -180. IEEERemainder measures the distance to the nearest full turn, so extra turns do
        // not matter and 359.95 is only 0.05 off.
        Assert.Equal(0, Math.IEEERemainder(ctrl.imgZhuan.Node.LocalAngles.Z - 60 * (1 - guess.result), 360), 0.1);
        GameUIManager.Instance.CloseUI<UILotteryNewResultScreen>();
        Pass(() => mine.lotteryType == NewLotteryType.Init);               // nobody presses anything: the prizes are taken
        _game.Frames(3);
        Assert.Equal(guess.isCorrect ? 2 * Drawn : 0, Won);
    }

    [Fact]
    public void AFullLuckOpensThePitsOfItsPrizes()
    {
        // Nine draws are already counted, so the one that follows is the tenth, which brings three
        // prizes.
        _game.Player.Role.lotteryAllTimes = 9;
        var pits = ((UINewLotteryCtrl)Enter<UINewLotteryScreen>(1).ctrl).lotteryItemCtrls;
        _game.Click("btn1");
        // Waits for the lids to be shut first; otherwise pits that are still open from before the
        // draw would satisfy the next wait.
        Pass(() => pits.TrueForAll(pit => pit.imgGai.Fill >= 1));
        Pass(() => pits.Exists(pit => pit.imgGai.Fill <= 0));
        // Several prizes can lie in the same pit, so names are compared once each, and sorted
        // because pits and prizes come in different orders.
        Assert.Equal(_game.Player.Stake.Select(prize => DataManager.Instance.GetLotteryName(prize.targetId)).Distinct().Order(),
            pits.Where(pit => pit.imgGai.Fill <= 0).Select(pit => pit.txtName!.Text).Order());
    }

    [Fact]
    public void WhoLeavesTheTurningWheelHearsWhatComesUp()
    {
        var ctrl = (UINewLotteryCtrl)Enter<UINewLotteryScreen>(5).ctrl;
        _game.Click("btn5");
        Pass(() => ctrl.btnFanBei.GetActiveEx());
        _game.Click("btnFanBei");
        _game.Click("btnDa");
        // Only nine frames, so that the window closes while the wheel still turns. The log must
        // then tell the outcome, which it leaves to the wheel when the player stays.
        _game.Frames(9);
        GameUIManager.Instance.CloseUI<UINewLotteryScreen>();
        var outcome = Text(_game.Player.LotteryGuesses.Single().isCorrect ? TextId.GuessedRight : TextId.GuessedWrong);
        Assert.Contains(_game.Log, line => line.Contains(outcome, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(typeof(UINewLotteryScreen), "btn5", "btnFanBei", "btnDa", false)]
    [InlineData(typeof(UILotteryScreen), "btnTen", "btnDouble", "btnBig", false)]
    [InlineData(typeof(UILotteryScreen), "btnTen", "btnDouble", "btnBig", true)]
    public void WhoLosesTheLineDuringAGuessHearsLaterHowItEnded(Type window, string draw, string stake, string guess, bool leaves)
    {
        _game.World.Bag.Give(_game.Player, LotteryBoard.Ticket, 10);
        _game.Frames(3);
        GameUIManager.Instance.OpenUI(window, null, true);
        _game.Click(draw);
        // Only visible buttons count, since the window may hold the stake button before it is
        // offered.
        Pass(() => GameUIManager.Instance.uiRoot.AllDown<ButtonBase>(hidden: false).Exists(button => button.Node.Name == stake));
        _game.Click(stake);
        // The server has judged the guess, as the single entry in LotteryGuesses shows below, but
        // the client does not learn of it before the line is back.
        _game.LoseTheAnswer(guess);
        _game.LoseTheLine(() =>
        {
            // Eleven seconds without an answer, after which a player who stays must find the draw
            // button again.
            _game.Frames(220, 0.05);
            if (leaves)
                GameUIManager.Instance.CloseAllUI();
            else
                _game.Find(draw);                                          // offered again
        });
        var outcome = Text(_game.Player.LotteryGuesses.Single().isCorrect ? TextId.GuessedRight : TextId.GuessedWrong);
        // Exactly one line: the outcome must neither be missed nor be told twice after the line
        // returns.
        Assert.Single(_game.Log, line => line.Contains(outcome, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(typeof(UILotteryScreen_qekrn), "btn5", false)]
    [InlineData(typeof(UILotteryScreen), "btnTen", false)]
    [InlineData(typeof(UINewLotteryScreen), "btn5", false)]
    [InlineData(typeof(UILotteryScreen_qekrn), "btn5", true)]
    [InlineData(typeof(UILotteryScreen), "btnTen", true)]
    [InlineData(typeof(UINewLotteryScreen), "btn5", true)]
    public void PrizesThatAreTakenWhileTheLineIsLostReachTheDepot(Type window, string draw, bool leaves)
    {
        _game.World.Bag.Give(_game.Player, LotteryBoard.Ticket, 10);
        _game.Frames(3);
        GameUIManager.Instance.OpenUI(window, null, true);
        _game.Click(draw);
        // The server must hold prizes at stake before the line breaks, or there would be nothing
        // to lose.
        Pass(() => _game.Player.Stake.Count > 0);
        _game.Frames(3);
        _game.LoseTheLine(() =>
        {
            if (leaves)
                GameUIManager.Instance.CloseAllUI();
            // Who leaves does so at once and the line soon returns. Who stays sits through a
            // minute, long enough for the window to take the prizes by itself while nobody can
            // hear it.
            _game.Frames(leaves ? 9 : 1200, 0.05);
        });
        Assert.Equal((Drawn, 0), (Won, _game.Player.Stake.Count));
    }

    [Fact]
    public void WhoDrawsAgainBeforeTheAnswerIsToldToWait()
    {
        // Two tickets, so that the second press is not turned away for want of one.
        Enter<UILotteryScreen_qekrn>(2);
        _game.LoseTheAnswer("btn1");
        // Clears the table for another press, although the first draw is still unanswered.
        _game.Click("skipAni");
        _game.Click("btn1");
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.HandlingData), StringComparison.Ordinal));
        // The second press must not reach the server as another draw.
        Assert.Single(_game.Player.LotteryDraws);
    }

    [Theory]
    [InlineData(typeof(UILotteryScreen_qekrn), "btn5")]
    [InlineData(typeof(UINewLotteryScreen), "btn5")]
    public void ADrawThatTheServerRefusesEndsByItself(Type window, string button)
    {
        _game.World.Bag.Give(_game.Player, LotteryBoard.Ticket, 5);
        // The client has to hear of the tickets before they are taken away, or it would not send
        // the draw at all.
        _game.Frames(3);
        _game.World.Bag.Take(_game.Player, LotteryBoard.Ticket, 5);
        _game.Player.Packets.Clear();                                      // the client still believes in its tickets
        GameUIManager.Instance.OpenUI(window, null, true);
        _game.Click(button);
        // Nothing answers the draw, so within these eleven seconds the window has to give up
        // waiting on its own.
        _game.Frames(220, 0.05);
        _game.Find(button);                                                // offered again
        Assert.Equal(0, Won);
    }

    [Theory]
    [InlineData(7014, typeof(UILotteryScreen_qekrn))]
    [InlineData(7019, typeof(UINiuNiuScreen))]
    [InlineData(7054, typeof(UINewLotteryScreen))]
    public void SomebodyInTheTownLeadsToEachGame(long npc, Type game)
    {
        // An unknown person yields the default (0, false) and fails the comparison instead of
        // throwing.
        Assert.Equal((101, true), Common.m_Configs.GetNpcByID(npc) is { } person ? (person.map, person.visable) : default);
        _game.Open<UIRoleSelectorScreen>(new UIRoleSelectorParam([new()
        {
            role = new() { roleAttr = new() { rid = npc, roleType = (long)RoleType.NPC, imageId = 102001 } },
        }]));
        _game.Frames(5);
        // The list may also hold inactive cells, so the click goes to the first one that is really
        // shown.
        GameUIManager.Instance.GetUI<UIRoleSelectorScreen>()!.ctrl.Node.AllDown<UIRoleSelectorTwoItemCtrl>()
            .First(c => c.Node.ActiveInTree).thumbCtrl.btn.Clicked.Raise();
        _game.Until(() => GameUIManager.Instance.GetUI(game));
    }

    [Fact]
    public void TicketsAreBoughtAtTheTable()
    {
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Diamond, 100));
        Enter<UILotteryScreen_qekrn>(0);
        _game.Click("btn1");
        // Without tickets, the draw brings up a tip instead of cards; the same tip window is
        // compared with the counter below.
        var tips = _game.Until(GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>);
        _game.Click("btnYiJianGouMai");
        for (var i = 0; i < 3; i++)
            _game.Click("NewChouKaGouMai/add");
        // Three presses raise the number from 1 to 4. Four tickets at 30 cost 120, more than the
        // 100 diamonds, so nothing is bought and the counter stays open.
        _game.Click("NewChouKaGouMai/btnOk");
        Assert.Equal((0, "4"), (Tickets, _game.Find("NewChouKaGouMai/inputNum").Get<Label>()!.Text));
        Assert.True(tips.ctrl.Node.Index > _game.Find("NewChouKaGouMai").Index, "The counter hides why it sells nothing.");

        // Down to 2 tickets, which cost 60 and leave 40.
        for (var i = 0; i < 2; i++)
            _game.Click("NewChouKaGouMai/subtract");
        _game.Click("NewChouKaGouMai/btnOk");
        _game.Frames(5);
        Assert.Null(GameUIManager.Instance.GetUI<UIChouKaGouMaiScreen>());
        Assert.Equal((2, 100 - 2 * 30), (Tickets, Singleton<Role>.Instance.roleAttr.denar));
    }

    /// <summary>The dice of the server always fall alike, so these numbers stand.</summary>
    [Fact]
    public void TheOddsAreThoseThatPlayersAreTold()
    {
        const int draws = 3000;
        var (cells, lucky, guesses, right) = (new Dictionary<long, int>(), new int[4], 0, 0);
        // Tallies each answer by its luck and each prize by its cell. Rule 1 brings no prize, rule
        // 3 brings three and the others one; a rule above 3 would overrun the array.
        void Count(Lottery_LotteryBegin.response drawn)
        {
            lucky[drawn.goodluckyRule]++;
            Assert.Equal(drawn.goodluckyRule switch { 1 => 0, 3 => 3, _ => 1 }, drawn.lotteryReward.OrEmpty().Count);
            foreach (var prize in drawn.lotteryReward.OrEmpty())
                cells[prize.targetId] = cells.GetValueOrDefault(prize.targetId) + 1;
        }

        void Judge(Lottery_LotteryBigOrSmall.response guess) => (guesses, right) = (guesses + 1, right + (guess.isCorrect ? 1 : 0));
        EventManager.RegSprotoEvent<Lottery_LotteryBegin.response>(Count);
        EventManager.RegSprotoEvent<Lottery_LotteryBigOrSmall.response>(Judge);
        _game.World.Bag.Give(_game.Player, LotteryBoard.Ticket, draws);
        // Thousands of requests go out within a few frames, so the limit per second must not
        // swallow any.
        _game.World.MostPerSecond = int.MaxValue;
        for (var i = 0; i < draws; i++)
        {
            ClientSendProtocolMsg.SendLotteryBegin(1, 0);
            // Alternates between the guesses 1 and 2, so that a die that favours one side cannot
            // pass for a fair one.
            ClientSendProtocolMsg.SendLotteryBigOrSmall(1 + i % 2, 0);
            // Runs one frame for every five pairs of requests, which keeps the test short.
            _game.Frames(i % 5 == 0 ? 1 : 0);
        }

        // Lets the last answers arrive while the handlers still listen.
        _game.Frames(300);
        // The registrations are static and would otherwise outlive this test and count the draws
        // of others.
        EventManager.UnRegSprotoEvent<Lottery_LotteryBegin.response>(Count);
        EventManager.UnRegSprotoEvent<Lottery_LotteryBigOrSmall.response>(Judge);
        // The first number proves that no draw went unanswered, the second that each of the 20
        // cells came up at least once.
        Assert.Equal((draws, 20), (lucky.Sum(), cells.Count));
        Assert.All(cells.Values, times => Assert.InRange(times, 0.7 * cells.Values.Average(), 1.3 * cells.Values.Average()));
        // Between 300 and 375 of the 3000 draws: the 300 tenth ones, and some that are lucky by
        // chance.
        Assert.InRange(lucky[3], draws / 10, draws / 8);                   // each tenth for certain
        // Between 20 and 60 draws without a prize.
        Assert.InRange(lucky[1], draws / 150, draws / 50);
        // Divided by the guesses that were answered, not by the draws, and as a double because
        // whole numbers would give 0.
        Assert.InRange((double)right / guesses, 0.47, 0.53);
    }

    [Fact]
    public void TenCardsFillTheLuckAndBringItsPrize()
    {
        Enter<UILotteryScreen_qekrn>(10);
        _game.Click("btn10");
        _game.Frames(5);
        // The ten cards count as a single draw, so the prize of the full luck must lie in the same
        // list as the others.
        Assert.Contains(_game.Player.LotteryDraws.Single().itemList!, prize => prize.targetId == 1010);
    }
}
