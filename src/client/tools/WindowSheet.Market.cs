/*
 * Hands Samples.Of the parameters for trading, payment, lottery and betting windows. Nearly all
 * values are literals, so these samples hardly depend on the other Make methods.
 */
namespace Client;

public static partial class WindowSheet
{
    /// <summary>Goods, offers and prices.</summary>
    private static void MakeMarket()
    {
        Samples.Of(() => new UITradingInputScreenParam(new ItemInfo { itemId = 2002, itemIndex = 1, overlay = 12 }, null, isNoZero: true));
        Samples.Of(() => new UIBourseScreenParameter(jysTiShi: false));
        Samples.Of(() => new UITradingScreenParam(2, "月見草"));
        Samples.Of(() => new UINegotiateScreenParameter(2, ""));
        Samples.Of(() => new UIRecordScreenParameter(BourseGoods.Items, "2026-12-01"));
        Samples.Of(() => new UIPayScreenParameter(8, 150, TextId.MonthCard));
        Samples.Of(() => new UILotteryResultScreenParameter(1));
        Samples.Of(() => new UISheLongMenJieGuoScreenParameter(GateGame.Hit, ["a-3", "b-12"], null));
        // The parameter wants a screen object, so a bare one is created here just to carry daojis
        // = 15; the next sample does the same with its own.
        Samples.Of(() => new UISheLongMenDiZhuScreenParameter(null, 9999, 100, new UISheLongMenScreen() { daojis = 15 }));
        Samples.Of(() => new UISheLongMenKanPaiScreenParameter(100, 1, 9999, null, new UISheLongMenScreen() { daojis = 15 }));
        Samples.Of(() => new UILotteryDepotGetScreenParameter(2012, 5, showBtn: true));
        Samples.Of(() =>
            new UILotteryLogLookScreenParameter(1798600000, [new() { itemId = 2012, itemNum = 2 }, new() { itemId = 3013, itemNum = 4 }]));
        Samples.Of(() => new UICommonShopScreenParameter(LotteryBoard.Ticket, null));
        Samples.Of(() => new UITouZhuScreenParameter(1, 999999, 1, null));
        // The indexer needs at least one recharge row and throws on an empty table, unlike the
        // FirstOrDefault lookups used for other samples.
        Samples.Of(() => new UIPayChooseScreenParameter(Common.m_Configs.NewReChargeNomal[0]));
    }
}
