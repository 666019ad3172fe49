/*
 * Checks how a third card is judged against a gate of two and what that costs, then plays the
 * table through its screen. In the rounds the player sits down, waits for buttons that appear when
 * it is his turn, and leaves the rest to the clock of the table. The waits run frames of 0.1
 * seconds, up to 3000 of them, so a round that hangs fails after five minutes of game time. Rounds
 * end when the button for the next one appears.
 */
namespace Tests;

/// <summary>The card table: its rules, and a round that a slow player sits through.</summary>
public sealed class GateGameTests
{
    /// <summary>
    /// The gate may be given in either order, and suits do not matter. A card that equals both
    /// posts, 7 on 7 and 7, counts as on the first. The score is the change in coins less the ante:
    /// 300 - 100 = 200 on a hit, -300 - 100 = -400 otherwise.
    /// </summary>
    [Theory]
    [InlineData("a-3", "b-9", "c-5", GateGame.Hit, 300, -100, 200)]
    [InlineData("a-9", "b-3", "c-3", GateGame.OnSecond, -300, 300, -400)]
    [InlineData("a-3", "b-9", "c-3", GateGame.OnFirst, -300, 300, -400)]
    [InlineData("a-7", "b-7", "c-7", GateGame.OnFirst, -300, 300, -400)]
    [InlineData("a-3", "b-9", "c-13", GateGame.Outside, -300, 300, -400)]
    public void OnlyACardBetweenTheGateWins(string first, string second, string third, int result, int coins, int pot, int score)
    {
        Assert.Equal(result, GateGame.Judge([first, second], third));
        Assert.Equal((coins, pot, score), GateGame.Settle(result, ante: 100, stake: 300, pot: 1800));
    }

    /// <summary>As the last of the round, after whom the table's clock begins anew at once.</summary>
    [Fact]
    public void WhoeverThinksTooLongCanNoLongerChooseAStake()
    {
        using var game = new Rig();
        var ctrl = (UISheLongMenCtrl)game.Open<UISheLongMenScreen>().ctrl;
        void Pass(Func<bool> isDone)
        {
            for (var i = 0; i < 3000 && !isDone(); i++)
                game.Frames(1, 0.1);
            Assert.True(isDone());
        }

        game.Click("btnZuoXia");
        // Passes round after round until the neighbour in the next seat shows imgXian. Each step
        // waits for the player's turn again, because the mark is only worth reading then.
        for (Pass(ctrl.btnKanPai.GetActiveEx); !ctrl.playerctrls[UISheLongMenPlayerScreen.Mine + 1].imgXian
            .GetActiveEx(); Pass(ctrl.btnKanPai.GetActiveEx))
        {
            game.Click("btnBuYao");
            Pass(ctrl.btnNext.GetActiveEx);
            game.Click("btnNext");
        }

        game.Click("btnKanPai");
        // Leaves two windows open on top of each other, so the timeout has to close both.
        game.Click("UISheLongMenKanPai/btnInput");
        game.Find("UIInputNumberPopup/btnEnter");
        Pass(ctrl.btnNext.GetActiveEx);
        game.Frames(1, 1);
        Assert.False(GameUIManager.Instance.IsHasUI<UISheLongMenKanPaiScreen>());
        Assert.False(GameUIManager.Instance.IsHasUI<UIInputNumberPopupScreen>());
    }

    [Fact]
    public void TheResultOfAShotStaysForTenSeconds()
    {
        using var game = new Rig();
        var isTold = false;
        game.Open<UISheLongMenJieGuoScreen>(new UISheLongMenJieGuoScreenParameter(GateGame.Hit, ["a-3", "b-12"], () => isTold = true));
        // A tap in the corner must not close the result early.
        game.Window.Hand.Press(new(5, 5));
        game.Window.Hand.Release();
        // Nine seconds, and the window still stands; the next 15 frames carry it to 10.5 seconds,
        // past its end. The callback must fire with the closing, not before.
        game.Frames(90, 0.1);
        Assert.True(GameUIManager.Instance.IsHasUI<UISheLongMenJieGuoScreen>());
        Assert.False(isTold);
        game.Frames(15, 0.1);
        Assert.False(GameUIManager.Instance.IsHasUI<UISheLongMenJieGuoScreen>());
        Assert.True(isTold);
    }

    [Fact]
    public void WhoeverHasStakedEverythingBeginsTheNextRoundWithNewCoins()
    {
        using var game = new Rig();
        var ctrl = (UISheLongMenCtrl)game.Open<UISheLongMenScreen>().ctrl;
        var coins = ctrl.playerctrls[UISheLongMenPlayerScreen.Mine].txtHuoBi;
        void Await(ButtonBase button)
        {
            for (var i = 0; i < 3000 && !button.GetActiveEx(); i++)
                game.Frames(1, 0.1);
            Assert.True(button.GetActiveEx());
        }

        game.Click("btnZuoXia");
        Await(ctrl.btnXiaZhu);
        game.Click("btnXiaZhu");
        game.Click("UISheLongMenDiZhu/btnInput");
        var pad = (UIInputNumberPopupCtrl)game.Until(GameUIManager.Instance.GetUI<UIInputNumberPopupScreen>).ctrl;
        for (var digit = 0; digit < 6; digit++)
        {
            // The same key six times, with three frames between so that each press counts by
            // itself.
            game.Window.Click(pad.btnList[9].Node);
            game.Frames(3);
        }

        game.Click("UIInputNumberPopup/btnEnter");
        game.Click("UISheLongMenDiZhu/btn");
        Assert.Equal("0", coins.Text);
        Await(ctrl.btnBuYao);
        Assert.False(ctrl.btnKanPai.GetActiveEx());                        // there is nothing to stake
        Await(ctrl.btnNext);
        game.Click("btnNext");
        // The full purse is back only after the next round has been asked for.
        Assert.Equal("999999", coins.Text);
    }

    [Fact]
    public void ARoundEndsAlsoWhenThePlayerOnlyWatches()
    {
        using var game = new Rig();
        var table = game.Open<UISheLongMenScreen>();
        var ctrl = (UISheLongMenCtrl)table.ctrl;
        game.Click("btnZuoXia");
        for (var i = 0; i < 3000 && !ctrl.btnNext.GetActiveEx(); i++)
            game.Frames(1, 0.1);
        Assert.True(ctrl.btnNext.GetActiveEx());
        // Watching still costs the ante: 999999 - 100.
        Assert.Equal("999899", ctrl.playerctrls[UISheLongMenPlayerScreen.Mine].txtHuoBi.Text);
        Assert.True(table.ZhongZhu > 0);

        game.Click("btnNext");
        game.Frames(5);
        Assert.Equal(ShenLongMenType.ZhunBei, table.menType);
        game.Click("btnClose");
        game.Frames(200, 0.1);                                             // nothing of the game goes on
        Assert.DoesNotContain(game.Log, line => line.Contains("Exception", StringComparison.Ordinal));
    }
}
