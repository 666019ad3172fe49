/*
 * Tops up again and again until the list of lucky top-ups has an entry, then compares that entry
 * with the player's money.
 */
namespace Tests;

public sealed class LuckyTopUpTests
{
    /// <summary>The list names nobody who has not won, and whoever it names has got it.</summary>
    [Fact]
    public void NowAndThenATopUpBringsMoreThanWasPaidFor()
    {
        SampleWorld.Ship();
        var world = Worlds.New();
        world.Tables = Common.m_Configs;
        var me = world.Players[1];
        me.Online = true;
        // With an offer of 1, half of it would be cut to a prize of 0.
        var offer = world.Tables.NewReChargeNomal.Find(offer => offer.getDenar > 1)!;
        var before = 0L;
        for (var times = 0; Lucky().Count == 0; times++)
        {
            // Fails the test instead of looping forever if luck never comes.
            Assert.InRange(times, 0, 100);
            // Taken anew before each try, so in the end it is the sum held just before the winning
            // one.
            before = me.Role.denar;
            world.Payments.Simulate(me, offer.ID);
        }

        var prize = Assert.Single(Lucky());
        Assert.Equal((me.Role.name, offer.getDenar / 2), (prize.name, prize.num));
        Assert.True(me.Role.denar >= before + offer.getDenar + prize.num);

        List<rechargeCritInfo> Lucky() =>
            RuleTests.Ask<ReCharge_GetRechargeCritList.response>(me, new ReCharge_GetRechargeCritList.request()).list.OrEmpty();
    }
}
