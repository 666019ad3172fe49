/*
 * Plays the lottery with the running light through its screen, and sends requests straight to the
 * server where the screen would only be in the way. On the screen a round goes from start through
 * lottery to Double, where the prizes are at stake; there the player takes them or lets the die
 * decide in shaizi. PassUntil waits for these changes of lotteyType. Prizes sit in Stake until
 * they are taken and count in Won afterwards, so the tests watch both.
 */
namespace Tests;

/// <summary>The lottery: tickets, prizes at stake, and the depot behind it.</summary>
public sealed class LotteryTests : IDisposable
{
    private const double Frame = 0.05;

    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Looked up at each use, so it follows the window that is open now; it is null once the window
    /// has been closed.
    /// </summary>
    private static UILotteryScreen Lottery => GameUIManager.Instance.GetUI<UILotteryScreen>()!;
    private long Won => _game.Player.Won.Values.Sum(prize => prize.itemNum);

    /// <summary>
    /// Tickets are given before the window opens, with frames between, so that the client knows of
    /// them when it draws.
    /// </summary>
    private void Enter(int tickets)
    {
        _game.World.Bag.Give(_game.Player, LotteryBoard.Ticket, tickets);
        _game.Frames(3);
        _game.Open<UILotteryScreen>();
        _game.Frames(3);
    }

    /// <summary>
    /// At most 1200 frames of 0.05, one minute of game time; after that the state was not reached
    /// and the test fails.
    /// </summary>
    private void PassUntil(Func<bool> isDone)
    {
        for (var i = 0; i < 1200 && !isDone(); i++)
            _game.Frames(1, Frame);
        Assert.True(isDone());
    }

    [Fact]
    public void TenTicketsBringTenPrizesIntoTheDepot()
    {
        Enter(10);
        _game.Click("btnTen");
        PassUntil(() => Lottery.lotteyType == lotteyType.Double);
        // The tickets are gone from the client's bag, but the ten prizes are still at stake and
        // not yet won.
        Assert.Equal((10, 0), (_game.Player.Stake.Count, Singleton<ItemLogic>.Instance.GetItemCount(LotteryBoard.Ticket, 0)));
        _game.Click("btnGet");
        _game.Frames(3);
        Assert.Equal((lotteyType.start, 10, 0), (Lottery.lotteyType, Won, _game.Player.Stake.Count));

        _game.Click("btnKnapsack");
        _game.Frames(5);
        // Takes one cell out of the depot. It may hold several prizes of a kind, so anything from
        // 0 to 9 can remain.
        _game.Click("UILotteryKnapsack/cellClone0/btn");
        _game.Frames(3);
        _game.Click("btnGet");
        _game.Frames(5);
        Assert.InRange(Won, 0, 9);
    }

    /// <summary>The light would look for that cell for ever.</summary>
    [Fact]
    public void NobodyIsLuckyOnABoardWithoutALuckyCell()
    {
        using var columns = new Columns();
        // Strips the lucky rule from each cell of the board, so a lucky draw finds no cell to land
        // on.
        LotteryBoard.Rows.ForEach(cell => columns.Fill(cell, nameof(cell.extraRule), new List<lotteryInfo>()));
        _game.World.Bag.Give(_game.Player, LotteryBoard.Ticket, 10);
        // Ten draws reach the point where the luck is full, which would otherwise bring three
        // prizes. Each must still bring exactly one.
        for (var i = 0; i < 10; i++)
            _game.World.Receive(_game.Player, new Lottery_LotteryBegin.request { times = 1 }, null);
        Assert.Equal(10, _game.Player.LotteryDraws.Count);
        Assert.All(_game.Player.LotteryDraws, draw => Assert.Single(draw.itemList!));
    }

    [Fact]
    public void OthersHearOnceOfEachKindOfRarePrize()
    {
        const long diamonds = 72364;
        for (var i = 0; i < 3; i++)
            _game.Player.Stake.Add(new() { itemId = diamonds, itemNum = 1 });
        // Action 3 takes what is at stake, as the 3 in Won shows below. Three entries of the same
        // item go together but may make only one line of chat.
        _game.World.Receive(_game.Player, new Lottery_LotteryBigOrSmall.request { action = 3 }, null);
        _game.Frames(3);
        Assert.Single(NetDataManager.Instance.m_ChatList, line => line.systemInfo?.languageId == (long)TextId.WonRarePrize);
        Assert.Equal(3, Won);
    }

    /// <summary>The die still rolls on the screen when it has fallen for the server.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(2, false)]
    public void WhoGoesWhileTheDieRollsReadsThatItFellWrong(int heartbeats, bool isTold)
    {
        var player = _game.Player;
        // Guesses until one is wrong, with a fresh stake each time, since the dice cannot be told
        // how to fall.
        while (!player.LotteryGuesses.Exists(guess => !guess.isCorrect))
        {
            player.Stake.Add(new() { itemId = 10, itemNum = 1 });
            _game.World.Receive(player, new Lottery_LotteryBigOrSmall.request { action = 1 }, null);
        }

        // Two heartbeats with two seconds before each show that the player was still there when
        // the die came to rest, so he needs no message. Without any, the next login has to tell
        // him.
        for (; heartbeats > 0; heartbeats--)
        {
            _game.World.Pass(2);
            _game.World.Receive(player, new System_Heart.request(), null);
        }

        _game.World.Receive(player, new Role_RoleLogin.request { loginRid = 1 }, null);
        Assert.Equal(isTold, RuleTests.Heard<Other_SystemTip.request>(player).Exists(tip => tip.lanID == (long)TextId.StakeIsLost));
    }

    [Fact]
    public void TheLightStopsAndTheRoundGoesOn()
    {
        Enter(1);
        _game.Click("btnOne");
        // Any other state will do, because the draw may end with a prize or without one.
        PassUntil(() => Lottery.lotteyType != lotteyType.lottery);
    }

    [Fact]
    public void TheLightGoesOnForEachPrizeOfAFullLuck()
    {
        // One short of a full luck, so a single ticket brings three prizes and the light must
        // leave three cells lit.
        _game.Player.Role.lotteryAllTimes = 9;
        Enter(1);
        _game.Click("btnOne");
        PassUntil(() => Lottery.lotteyType == lotteyType.Double);
        Assert.Equal(3, ((UILotteryCtrl)Lottery.ctrl!).reuseLayout.Node.AllDown<UILotteryItemCtrl>(hidden: false)
            .Count(cell => cell.bg.GetActiveEx()));
    }

    [Fact]
    public void ALightThatGoesOutSaysThatThereIsNoPrize()
    {
        const int noLuck = 1;
        Enter(1);
        _game.World.Bag.Take(_game.Player, LotteryBoard.Ticket, 1);
        _game.Player.Packets.Clear();                                      // the server stays silent, and the test answers
        _game.Click("btnOne");
        // The answer carries no rewards, so the light has to go out instead of stopping on a cell.
        EventManager.SprotoBroadcastMessage(new Lottery_LotteryBegin.response { isOK = true, times = 1, goodluckyRule = noLuck });
        PassUntil(() => Lottery.lotteyType == lotteyType.start);
        _game.Frames(3);
        Assert.Contains(_game.Until(GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>).ctrl!.Node.AllDown<Label>(),
            label => label.Text == Text(TextId.NothingDrawn));

        // True as soon as one cell is grey. The board must stay grey after the empty draw and lose
        // it when the next one starts.
        bool IsDark() => Lottery.ctrl!.Node.AllDown<UIGrey>().Exists(cell => cell.isHui);
        Assert.True(IsDark());
        _game.World.Bag.Give(_game.Player, LotteryBoard.Ticket, 1);
        _game.Frames(3);
        _game.Click("btnOne");
        Assert.Equal((lotteyType.lottery, false), (Lottery.lotteyType, IsDark()));
    }

    [Fact]
    public void AGuessDoublesOrLosesWhatIsAtStake()
    {
        Enter(10);
        _game.Click("btnTen");
        PassUntil(() => Lottery.lotteyType == lotteyType.Double);
        _game.Click("btnDouble");
        _game.Click("btnBig");
        PassUntil(() => Lottery.lotteyType != lotteyType.shaizi);
        var isRight = _game.Player.LotteryGuesses.Single().isCorrect;
        // Ten prizes become 20 and can be staked again, or all are lost and the board returns to
        // the start.
        Assert.Equal(isRight ? (lotteyType.Double, 20L) : (lotteyType.start, 0L),
            (Lottery.lotteyType, _game.Player.Stake.Sum(prize => prize.itemNum)));
    }

    [Fact]
    public void WhoIsCalledAwayFromTheRollingDieHearsWhatItBrings()
    {
        Enter(10);
        _game.Click("btnTen");
        PassUntil(() => Lottery.lotteyType == lotteyType.Double);
        _game.Click("btnDouble");
        _game.Click("btnBig");
        // A few frames only, so that the die is still rolling when the windows close and its
        // outcome has to go to the log.
        _game.Frames(9);
        UIRegister.Instance.CloseUI(EUIType.Game);                         // as a battle does
        var outcome = Text(_game.Player.LotteryGuesses.Single().isCorrect ? TextId.GuessedRight : TextId.GuessedWrong);
        Assert.Contains(_game.Log, line => line.Contains(outcome, StringComparison.Ordinal));
    }

    [Fact]
    public void TheDieRestsOnItsAnswerThoughTheLineBreaks()
    {
        Enter(10);
        _game.Click("btnTen");
        PassUntil(() => Lottery.lotteyType == lotteyType.Double);
        _game.Click("btnDouble");
        // The guess is judged but its answer is lost, so the die can only come to rest once the
        // line is back and the client has learned the result.
        _game.LoseTheAnswer("btnBig");
        _game.LoseTheLine();
        PassUntil(() => Lottery.lotteyType != lotteyType.shaizi);
        Assert.NotNull(GameUIManager.Instance.GetUI<UILotteryResultScreen>());
        var outcome = Text(_game.Player.LotteryGuesses.Single().isCorrect ? TextId.GuessedRight : TextId.GuessedWrong);
        Assert.DoesNotContain(_game.Log, line => line.Contains(outcome, StringComparison.Ordinal));        // the window says it
        _game.Window.Tap(Key.Escape);
        _game.Frames(3);
        Assert.Null(GameUIManager.Instance.GetUI<UILotteryResultScreen>());
    }

    [Fact]
    public void ADrawThatTheServerRefusesEndsByItself()
    {
        Enter(10);
        _game.World.Bag.Take(_game.Player, LotteryBoard.Ticket, 10);
        _game.Player.Packets.Clear();                                      // the client still believes in its tickets
        _game.Click("btnTen");
        // No answer will come, so the light must stop by itself within the minute that PassUntil
        // allows, and nothing may be won.
        PassUntil(() => Lottery.lotteyType == lotteyType.start);
        Assert.Equal(0, Won);
    }
}
