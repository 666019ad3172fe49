/*
 * Sends the requests around recharging, cards, rewards and the lottery. Each method puts its
 * arguments into one new request and passes it to AskServer along with rid; no amount, date or id
 * is converted or checked on the way. The methods return nothing, so a payment address asked for
 * by SendGetRechargeUrl or SendGetRechargeCashUrl is not available when the call comes back.
 */
namespace Client;

public static partial class ClientSendProtocolMsg
{
    /// <summary>
    /// The number of arguments decides which message is sent. SendGetRankDateList(7) takes 7 as rid
    /// and asks for the dates.
    /// </summary>
    public static void SendGetRankDateList(long rid) => AskServer(new RechargeRankProtocl_GetRankDateList.request(), rid);
    /// <summary>
    /// With two arguments the request is GetRechargeRankInfo instead: SendGetRankDateList(7, 9)
    /// sends 7 as overDate and uses 9 as rid. Dropping an argument still compiles but asks
    /// something else.
    /// </summary>
    public static void SendGetRankDateList(long overDate, long rid) =>
        AskServer(new RechargeRankProtocl_GetRechargeRankInfo.request { overDate = overDate }, rid);
    public static void SendBuyRechargeItem(long tradeId, long rid) =>
        AskServer(new Other_BuyRechargeItem.request { tradeId = tradeId }, rid);
    public static void SendLotteryBegin(long times, long rid) => AskServer(new Lottery_LotteryBegin.request { times = times }, rid);
    public static void SendLotteryBigOrSmall(long action, long rid) =>
        AskServer(new Lottery_LotteryBigOrSmall.request { action = action }, rid);
    public static void SendLotteryDepotInfo(long rid) => AskServer(new Lottery_LotteryDepotInfo.request(), rid);
    public static void SendLotteryDepotGet(long itemId, long itemNum, long rid) =>
        AskServer(new Lottery_LotteryDepotGet.request { itemId = itemId, itemNum = itemNum }, rid);

    /// <summary>
    /// Both ends of the index range are the caller's choice and go out as given, next to a type
    /// that is also a plain long.
    /// </summary>
    public static void SendLotteryInfoGet(long type, long firstIndex, long lastIndex, long rid) =>
        AskServer(new Lottery_LotteryInfoGet.request { type = type, firstIndex = firstIndex, lastIndex = lastIndex }, rid);

    public static void SendRechargeCard(string cdkeyStr, long rid) =>
        AskServer(new NewRole_RechargeCard.request { cdkeyStr = cdkeyStr }, rid);
    public static void SendMonthJiCardExtraGift(long type, long rid) =>
        AskServer(new NewRole_MonthJiCardExtraGift.request { type = type }, rid);
    public static void SendGetAddChargeReward(long getId, long rid) =>
        AskServer(new ReCharge_GetAddChargeReward.request { getId = getId }, rid);

    public static void SendRechargeEveryGetReward(long action, long Id, long rid) =>
        AskServer(new ReCharge_rechargeEveryGetReward.request { action = action, Id = Id }, rid);

    public static void SendGetRechargeUrl(long tradeId, long payMode, long itemIndex, long rid) =>
        AskServer(new Other_GetRechargeUrl.request { tradeId = tradeId, payMode = payMode, itemIndex = itemIndex }, rid);

    /// <summary>
    /// Two names change on the way: tradeId fills the request's id and nPlatform fills platform.
    /// </summary>
    public static void SendSetPayerMaxPay(long tradeId, string currency, string goodName, int nPlatform, long rid) =>
        AskServer(new ReCharge_SetPayerMax.request { id = tradeId, currency = currency, goodName = goodName, platform = nPlatform }, rid);

    /// <summary>
    /// Starts from an amount in num, where SendGetRechargeUrl starts from a tradeId. The signatures
    /// are otherwise identical, so the compiler cannot tell a mix-up.
    /// </summary>
    public static void SendGetRechargeCashUrl(long num, long payMode, long itemIndex, long rid) =>
        AskServer(new Other_RechargeCashUrl.request { num = num, payMode = payMode, itemIndex = itemIndex }, rid);

    public static void SendLotteryEveryRechargeDate(long rid) => AskServer(new Lottery_LotteryEveryRechargeDate.request(), rid);
    public static void SendLotteryEveryRechargeInfo(long date, long rid) =>
        AskServer(new Lottery_LotteryEveryRechargeInfo.request { date = date }, rid);
    /// <summary>
    /// The date picks the entry to buy, in the same field name that SendLotteryEveryRechargeInfo
    /// uses to ask about it.
    /// </summary>
    public static void SendLotteryEveryRechargeBuy(long date, long rid) =>
        AskServer(new Lottery_LotteryEveryRechargeBuy.request { date = date }, rid);

    public static void SendGetRechargeCritList(long rid) => AskServer(new ReCharge_GetRechargeCritList.request(), rid);
    public static void SendRechargeAction(long rechargeId, long rid) =>
        AskServer(new ReCharge_rechargeAction.request { rechargeId = rechargeId }, rid);
    public static void SendGetMonthCardReward(long rid) => AskServer(new ReCharge_GetMonthCardReward.request(), rid);
    public static void SendGetJiCardReward(long rid) => AskServer(new ReCharge_GetJiCardReward.request(), rid);
    public static void SendGetFirstReChargeReward(long rid) => AskServer(new ReCharge_GetFirstReChargeReward.request(), rid);
}
