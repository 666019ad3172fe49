namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles<Item_LuckDraw.response>]
    public static MessageRouteArg? LuckDrawResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.LuckDrawResponse(msg, rid);

    [Handles<Other_BuyRechargeItem.response>]
    public static MessageRouteArg? OnBuyRechargeItemResponse(SprotoTypeBase msg, long rid) => Raise<Other_BuyRechargeItem.response>(msg);

    [Handles<Other_simRecharge.response>]
    public static MessageRouteArg? OnSimRechargeResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Other_simRecharge.response>(msg, m => m.isOK, failTip: TextId.PaymentFailed);

    [Handles<Lottery_LotteryBegin.response>]
    public static MessageRouteArg? OnLotteryBeginResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Lottery_LotteryBegin.response>(msg, m => m.isOK);

    [Handles<Lottery_LotteryBigOrSmall.response>]
    public static MessageRouteArg? OnLotteryBigOrSmallResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Lottery_LotteryBigOrSmall.response>(msg, m => m.isOK);

    [Handles<Lottery_LotteryDepotInfo.response>]
    public static MessageRouteArg? OnLotteryDepotInfoResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Lottery_LotteryDepotInfo.response>(msg, m => m.isOK, failTip: TextId.None);

    [Handles<Lottery_LotteryDepotGet.response>]
    public static MessageRouteArg? OnLotteryDepotGetResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Lottery_LotteryDepotGet.response>(msg, m => m.isOK);

    [Handles<Lottery_LotteryInfoGet.response>]
    public static MessageRouteArg? OnLotteryInfoGetResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Lottery_LotteryInfoGet.response>(msg, m => m.isOK, failTip: TextId.None);

    [Handles<NewRole_RechargeCard.response>]
    public static MessageRouteArg? OnSendRechargeCard(SprotoTypeBase msg, long rid)
    {
        if (IsCurrent(rid) && ((NewRole_RechargeCard.response)msg).isOK)
            Tip(TextId.SerialTaken);
        return null;
    }

    [Handles<NewRole_MonthJiCardExtraGift.response>]
    public static MessageRouteArg? OnSendMonthJiCardExtraGift(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRole_MonthJiCardExtraGift.response>(msg, m => m.isOK);

    [Handles<ReCharge_GetAddChargeReward.response>]
    public static MessageRouteArg? OnSendGetAddChargeReward(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<ReCharge_GetAddChargeReward.response>(msg, m => m.isOK);

    [Handles<ReCharge_rechargeEveryGetReward.response>]
    public static MessageRouteArg? OnSendRechargeEveryGetReward(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<ReCharge_rechargeEveryGetReward.response>(msg, m => m.isOK);

    [Handles<Other_GetRechargeUrl.response>]
    public static MessageRouteArg? OnGetRechaegeUrl(SprotoTypeBase msg, long rid) =>
        Raise<Other_GetRechargeUrl.response>(msg);

    [Handles<Other_RechargeCashUrl.response>]
    public static MessageRouteArg? OnGetRechaegeCashUrl(SprotoTypeBase msg, long rid) =>
        Raise<Other_RechargeCashUrl.response>(msg);

    [Handles<Lottery_LotteryEveryRechargeDate.response>]
    public static MessageRouteArg? SendLotteryEveryRechargeDate(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Lottery_LotteryEveryRechargeDate.response>(msg, m => m.isOK, failTip: TextId.None);

    [Handles<Lottery_LotteryEveryRechargeInfo.response>]
    public static MessageRouteArg? SendLotteryEveryRechargeInfo(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Lottery_LotteryEveryRechargeInfo.response>(msg, m => m.isOK, failTip: TextId.None);

    [Handles<Lottery_LotteryEveryRechargeBuy.response>]
    public static MessageRouteArg? SendLotteryEveryRechargeBuy(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Lottery_LotteryEveryRechargeBuy.response>(msg, m => m.isOK);

    [Handles<ReCharge_SetXollaPay.response>]
    public static MessageRouteArg? SendSetXollaPay(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<ReCharge_SetXollaPay.response>(msg) : null;

    [Handles<ReCharge_SetPayPalPay.response>]
    public static MessageRouteArg? SendJSetPayPalPay(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<ReCharge_SetPayPalPay.response>(msg, m => m.isOK) : null;

    [Handles<ReCharge_SetPayerMax.response>]
    public static MessageRouteArg? SendJSetPayerMaxPay(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<ReCharge_SetPayerMax.response>(msg, m => m.isOK) : null;

    [Handles<RechargeRankProtocl_GetRankDateList.response>]
    public static MessageRouteArg? SendGetRankDateList(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<RechargeRankProtocl_GetRankDateList.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<RechargeRankProtocl_GetRechargeRankInfo.response>]
    public static MessageRouteArg? SendGetRechargeRankInfo(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<RechargeRankProtocl_GetRechargeRankInfo.response>(msg, m => m.isOK, failTip: TextId.None) : null;

    [Handles<ReCharge_GetRechargeCritList.response>]
    public static MessageRouteArg? GetGetRechargeCritList(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<ReCharge_GetRechargeCritList.response>(msg, m => m.isOK, failTip: TextId.None);
}
