/*
 * Checks the scoring of five-card hands against a table of examples and a brute-force search, then
 * plays rounds of the bull table through its screen. The screen tests drive a Rig with clicks and
 * frames, and Pass runs frames until a phase is reached. Coins are read from the labels of the
 * seats and the pot from the table, so a sum that stays the same covers both what is shown and
 * what is kept.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>The table of bulls: what hands are worth, and rounds in which no coin gets lost on its way.</summary>
public sealed class BullGameTests
{
    private const int Seats = 6, Coins = 999999;

    /// <summary>
    /// The highest card is a hundred times its rank plus its suit, from 1 for a to 4 for d, so d-13
    /// gives 1304. With a-7 b-3 c-13 d-2 a-6, the cards 7, 3 and 10 make 20, and the other two make
    /// the 8.
    /// </summary>
    [Theory]
    [InlineData("a-13 b-13 c-13 d-13 a-2", 13, TextId.BullBomb, 7, 1304)]
    [InlineData("a-10 b-10 c-10 d-10 a-1", 13, TextId.BullBomb, 7, 1004)]
    [InlineData("a-10 b-11 c-12 d-13 a-13", 11, TextId.BullFiveTens, 5, 1304)]
    [InlineData("a-1 b-1 c-2 d-2 a-3", 12, TextId.BullFiveSmall, 6, 301)]
    [InlineData("a-10 b-12 c-5 d-3 a-2", 10, TextId.BullOfTen, 4, 1202)]
    [InlineData("a-11 b-12 c-13 d-4 a-5", 9, TextId.BullOf, 3, 1303)]
    [InlineData("a-10 b-11 c-12 d-13 a-4", 4, TextId.BullOf, 1, 1304)]
    [InlineData("a-7 b-3 c-13 d-2 a-6", 8, TextId.BullOf, 2, 1303)]
    [InlineData("a-1 b-1 c-2 d-4 a-9", 0, TextId.BullNone, 1, 901)]
    public void AHandIsWorthWhatItsCardsMake(string cards, int niu, TextId kind, int times, int highest)
    {
        var hand = BullHand.Of(cards.Split(' '));
        Assert.Equal((niu, kind, times, highest), (hand.Niu, hand.Kind, hand.BeiShu, hand.HighestCard));
        // Even the smallest multiplier asks for 200, so a pot of 150 caps the payout in each row.
        Assert.Equal((100 * (times + 1), 150), (hand.Payout(100, pot: 3600), hand.Payout(100, pot: 150)));
    }

    [Fact]
    public void ABullIsFoundWhereverItsThreeCardsLie()
    {
        var random = new Random(7);
        for (var i = 0; i < 5000; i++)
        {
            // ToList fixes the hand; the lazy query would draw new random keys and deal other
            // cards at each enumeration.
            var hand = StringUtil.pais.OrderBy(_ => random.Next()).Take(5).ToList();
            // Numbers above 10 mark special kinds, which do not come from three cards that make
            // tens.
            if (BullHand.Of(hand).Niu is not (<= 10 and var niu))
                continue;
            var points = hand.ConvertAll(card => Math.Min(10, GateGame.ValueOf(card)));
            var threes = Enumerable.Range(0, 32).Where(mask => int.PopCount(mask) == 3)
                .Select(mask => points.Where((_, at) => (mask >> at & 1) == 1).Sum());
            // If three cards make a multiple of ten, the total ends in the same digit as the other
            // two alone. Adding 9 before and 1 after the remainder turns a 0 into 10: 39 points
            // give 9, 30 points give 10.
            Assert.Equal(threes.Any(sum => sum % 10 == 0) ? (points.Sum() + 9) % 10 + 1 : 0, niu);
        }
    }

    [Theory]
    [InlineData(3)]
    [InlineData(100045)]
    public void NobodyAtATableLooksLikeThePlayer(long own) =>
        Assert.Equal([1, 2, 4, 5, 6, 7, 8, 9, 10, 11, 12], TableGuests.Invite(12, own).Select(guest => guest.Head).Order());

    [Fact]
    public void CoinsOnlyWanderBetweenSeatsAndPot()
    {
        using var game = new Rig();
        var table = game.Open<UINiuNiuScreen>();
        var ctrl = (UINiuNiuCtrl)table.ctrl;
        int CoinsOf(UINiuNiuPlayerCtrl seat) => int.Parse(seat.txtHuobi.Text, NumberStyles.Number, CultureInfo.InvariantCulture);
        int Owned() => table.Dichi + ctrl.niuPlayerCtrls.Sum(CoinsOf);

        game.Click("btnZunbei");
        game.Click("btnTouzhu");
        Assert.False(game.Find("UITouZhu/btnLeft").Get<ButtonBase>()!.Interactable);
        game.Click("UITouZhu/btnRight");
        game.Click("UITouZhu/btn");
        Assert.Equal((3012, Seats * Coins), (table.Dichi, Owned()));
        Pass(game, () => table.niuType == NiuNiuType.LiangPai);
        Assert.All(ctrl.niuPlayerCtrls, seat => Assert.Equal(5, seat.pai.Children.Count));
        // Taken after the bets were paid, so the bet still has to come off the difference: 10 more
        // coins on a bet of 2 must read 8.
        var before = ctrl.niuPlayerCtrls.ConvertAll(CoinsOf);
        game.Click("btnLiangPai");
        Pass(game, () => ctrl.btnNext.GetActiveEx());
        Assert.Equal(Seats * Coins, Owned());
        foreach (var (seat, coins) in ctrl.niuPlayerCtrls.Zip(before))
            Assert.Equal($"{CoinsOf(seat) - coins - ((UINiuNiuPlayerScreen)seat.screenBase!).XiaZhu}",
                Regex.Replace(seat.txtHuoDe.Text, @"<.*?>|\+", ""));
        game.Click("btnNext");
        Assert.Equal((NiuNiuType.ZhunBei, 0), (table.niuType, table.Dichi));
    }

    [Fact]
    public void WhoeverForgetsToBetBetsTheLeastOnce()
    {
        using var game = new Rig();
        var table = game.Open<UINiuNiuScreen>();
        game.Click("btnZunbei");
        game.Click("btnTouzhu");
        game.Find("UITouZhu/btn");
        Pass(game, () => table.niuType != NiuNiuType.Touzhu);
        // A second bet would show up in the pot within these frames.
        game.Frames(3);
        Assert.Equal(3006, table.Dichi);
        Assert.False(GameUIManager.Instance.IsHasUI(typeof(UITouZhuScreen)));
        game.Click("btnClose");
        game.Frames(100, 0.1);                                             // nothing of the game goes on
        Assert.DoesNotContain(game.Log, line => line.Contains("Exception", StringComparison.Ordinal));
    }

    /// <summary>
    /// Gives up after 1200 frames of 0.05, a minute of game time, and then fails instead of looping
    /// for ever.
    /// </summary>
    private static void Pass(Rig game, Func<bool> isDone)
    {
        for (var i = 0; i < 1200 && !isDone(); i++)
            game.Frames(1, 0.05);
        Assert.True(isDone());
    }
}
