namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendGetRankDateList() => AskServer(new RechargeRankProtocl_GetRankDateList.request());
    public static void SendGetRankDateList(long overDate) =>
        AskServer(new RechargeRankProtocl_GetRechargeRankInfo.request { overDate = overDate });
    public static void SendBuyRechargeItem(long tradeId, long rid) =>
        AskServer(new Other_BuyRechargeItem.request { tradeId = tradeId }, rid);
    public static void SendLotteryBegin(long times) => AskServer(new Lottery_LotteryBegin.request { times = times });
    public static void SendLotteryBigOrSmall(long action) => AskServer(new Lottery_LotteryBigOrSmall.request { action = action });
    public static void SendLotteryDepotInfo() => AskServer(new Lottery_LotteryDepotInfo.request());
    public static void SendLotteryDepotGet(long itemId, long itemNum) =>
        AskServer(new Lottery_LotteryDepotGet.request { itemId = itemId, itemNum = itemNum });

    public static void SendLotteryInfoGet(long type, long firstIndex, long lastIndex) =>
        AskServer(new Lottery_LotteryInfoGet.request { type = type, firstIndex = firstIndex, lastIndex = lastIndex });

    public static void SendRechargeCard(string cdkeyStr) => AskServer(new NewRole_RechargeCard.request { cdkeyStr = cdkeyStr });
    public static void SendMonthJiCardExtraGift(long type, long rid) =>
        AskServer(new NewRole_MonthJiCardExtraGift.request { type = type }, rid);
    public static void SendGetAddChargeReward(long getId, long rid) =>
        AskServer(new ReCharge_GetAddChargeReward.request { getId = getId }, rid);

    public static void SendRechargeEveryGetReward(long action, long Id, long rid) =>
        AskServer(new ReCharge_rechargeEveryGetReward.request { action = action, Id = Id }, rid);

    public static void SendGetRechargeUrl(long tradeId, long payMode, long itemIndex) =>
        AskServer(new Other_GetRechargeUrl.request { tradeId = tradeId, payMode = payMode, itemIndex = itemIndex });

    public static void SendSetPayerMaxPay(long tradeId, string currency, string goodName, int nPlatform) =>
        AskServer(new ReCharge_SetPayerMax.request { id = tradeId, currency = currency, goodName = goodName, platform = nPlatform });

    public static void SendGetRechargeCashUrl(long num, long payMode, long itemIndex) =>
        AskServer(new Other_RechargeCashUrl.request { num = num, payMode = payMode, itemIndex = itemIndex });

    public static void SendLotteryEveryRechargeDate() => AskServer(new Lottery_LotteryEveryRechargeDate.request());
    public static void SendLotteryEveryRechargeInfo(long date, long rid) =>
        AskServer(new Lottery_LotteryEveryRechargeInfo.request { date = date }, rid);
    public static void SendLotteryEveryRechargeBuy(long date, long rid) =>
        AskServer(new Lottery_LotteryEveryRechargeBuy.request { date = date }, rid);

    public static void SendGetRechargeCritList() => AskServer(new ReCharge_GetRechargeCritList.request());
    public static void SendRechargeAction(long rechargeId, long rid) =>
        AskServer(new ReCharge_rechargeAction.request { rechargeId = rechargeId }, rid);
    public static void SendGetMonthCardReward(long rid) => AskServer(new ReCharge_GetMonthCardReward.request(), rid);
    public static void SendGetJiCardReward(long rid) => AskServer(new ReCharge_GetJiCardReward.request(), rid);
    public static void SendGetFirstReChargeReward(long rid) => AskServer(new ReCharge_GetFirstReChargeReward.request(), rid);
}
