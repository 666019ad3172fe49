namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendTradeResponse(bool result, long rid) => Tell(new RoleTrade_TradeResponse.request { result = result, targetRid = rid });
    public static void SendGetVipReward() => AskServer(new Role_Vip.request { extra = 1 });
    public static void SendRoleCancleTrans() => Tell(new Role_CancleTrans.request());
    public static void SendRoleTransRequest(long rid) => Common.SendProtocolMsg(new Role_TransRequest.request { targetRid = rid }, session: false);

    public static void SendGetNewShopBoothGoodType(long shopBoothNameId, long m_typePage, long groupIndex, long petImage, long priceType) =>
        AskServer(new Other_GetNewShopBoothGoodType.request { shopBoothNameId = shopBoothNameId, page = m_typePage, groupIndex = groupIndex, petImage = petImage, priceType = priceType });

    public static void SendGetNewShopBoothGoodInfo(long type, long goodId, long page, long extra) =>
        Common.SendProtocolMsg(new Other_GetNewShopBoothGoodInfo.request { type = type, goodId = goodId, page = page, extra = extra.ToString() }, session: true);

    public static void SendGetNewShopGoodByIndex(long type, long uniqueIndex, long sellerRid) =>
        Common.SendProtocolMsg(new Other_GetNewShopGoodByIndex.request { type = type, uniqueIndex = uniqueIndex, sellerRid = sellerRid }, session: true);

    public static void SendNewShopBuyGood(long type, long uniqueIndex, long sellerRid) =>
        Common.SendProtocolMsg(new Other_NewShopBuyGood.request { type = type, uniqueIndex = uniqueIndex, sellerRid = sellerRid }, session: true);

    public static void SendMyItemShopGoods(long action, long itemIndex) =>
        Common.SendProtocolMsg(new Other_MyItemShopGoods.request { action = action, itemIndex = itemIndex }, session: true);

    public static void SendMyPetShopGoods(long action, long petIndex) =>
        Common.SendProtocolMsg(new Other_MyPetShopGoods.request { action = action, petIndex = petIndex }, session: true);

    public static void SendNewUploadPetDepotToAh(long depotIndex, bool isPublic, long currency, long price, bool canCallPrice) =>
        Common.SendProtocolMsg(
            new Other_NewUploadPetDepotToAh.request { depotIndex = depotIndex, isPublic = isPublic, currency = currency, price = price, canCallPrice = canCallPrice }, session: true);

    public static void SendMyItemShopGoods(long itemIndex, long sellNum, long Curreny, long price, bool canCallPrice) =>
        Common.SendProtocolMsg(
            new Other_MyItemShopGoods.request { action = 2, itemIndex = itemIndex, itemNum = sellNum, currency = Curreny, price = price, canCallPrice = canCallPrice }, session: true);

    public static void SendNewShopGetRecordDate(long reqType) => Common.SendProtocolMsg(new Other_NewShopGetRecordDate.request { type = reqType }, session: true);

    public static void SendNewShopGetRecord(long type, string dateStr) =>
        Common.SendProtocolMsg(new Other_NewShopGetRecord.request { type = type, dateStr = dateStr }, session: true);

    public static void SendNewShopGetItemPriceRecord(long itemId, long currecy) =>
        Common.SendProtocolMsg(new Other_NewShopGetItemPriceRecord.request { itemId = itemId, currecy = currecy }, session: true);

    public static void SendNewShopGetPetPriceRecord(long petId, long currecy) =>
        Common.SendProtocolMsg(new Other_NewShopGetPetPriceRecord.request { petId = petId, currecy = currecy }, session: true);

    public static void SendNewShopGetRedTip() => Common.SendProtocolMsg(new Other_NewShopGetRedTip.request(), session: true);

    public static void SendMyPetShopGoods(long petIndex, long Curreny, long sell, bool canCallPrice) =>
        Common.SendProtocolMsg(new Other_MyPetShopGoods.request { action = 2, petIndex = petIndex, currency = Curreny, price = sell, canCallPrice = canCallPrice }, session: true);

    public static void SendRolePostTransItemPet(long count, long selectUpItemIndex, long selectUpPetIndex)
    {
        var q = new Role_PostTransItemPet.request { itemCount = count };
        if (selectUpItemIndex > 0) q.itemIndex = selectUpItemIndex;
        if (selectUpPetIndex > 0) q.petIndex = selectUpPetIndex;
        AskServer(q);
    }

    public static void SendRolePullTransItemPet(long m_selectDownItemIndex, long m_selectDownPetIndex)
    {
        var q = new Role_PullTransItemPet.request();
        if (m_selectDownItemIndex > 0) q.itemIndex = m_selectDownItemIndex;
        if (m_selectDownPetIndex > 0) q.petIndex = m_selectDownPetIndex;
        Common.SendProtocolMsg(q, session: true);
    }

    public static void SendRoleUnSureTrans() => Tell(new Role_UnSureTrans.request());
    public static void SendRoleSureTrans() => Tell(new Role_SureTrans.request());
    public static void SendTransRequest(long rid) => Tell(new Role_TransRequest.request { targetRid = rid });
    public static void SendTradeRequest(long rid) => Tell(new RoleTrade_TradeRequest.request { targetRid = rid });

    public static void SendTradeUploadThing(long type, long index, long count) =>
        AskServer(new RoleTrade_TradeUploadThing.request { type = type, index = index, count = count });

    public static void SendTradeGetItemInfo(long index) => AskServer(new RoleTrade_TradeGetItemInfo.request { index = index });
    public static void SendTradeGetPetInfo(long index) => AskServer(new RoleTrade_TradeGetPetInfo.request { index = index });
    public static void SendTradeSure(bool sure) => AskServer(new RoleTrade_TradeSure.request { sure = sure });
    public static void SendTradeStop() => Tell(new RoleTrade_TradeStop.request());
    public static void SendGetTradeSaveList() => AskServer(new RoleTrade_GetTradeSaveList.request());
    public static void SendGetTradeSaveItemPet(long type, long index) => AskServer(new RoleTrade_GetTradeSaveItemPet.request { type = type, index = index });

    public static void SendReCharge(int m_payMode, int m_tradeId, int m_discount, int m_bigDis)
    {
        // From 1000 on the payment needs to know who buys.
        string[] buyer = [LocalName.BuyName, LocalName.Buymobile, LocalName.Buyemail];
        if (m_payMode == 0 || (m_payMode >= 1000 && buyer.Any(name => LocalStore.GetStringValue(name).Length == 0)))
            return;
        AskServer(new Role_NomalHandle.request { type = 3, str = $"{m_discount}|{m_bigDis}|{m_payMode}|{m_tradeId}" });
    }

    public static void SendSimReCharge(int rechargeId) => AskServer(new Other_simRecharge.request { rechargeId = rechargeId });

    public static void SendBuyShopMallItem(long shopMallId, long num, long rid, long itemId) =>
        AskServer(new ShopMall_BuyShopMallItem.request { shopMallId = shopMallId, itemNum = num, pcRid = Role.realCurLoginRid, itemId = itemId }, rid);

    public static void SendBuyRechargeItem(long tradeId, long rid) => AskServer(new Other_BuyRechargeItem.request { tradeId = tradeId }, rid);
    public static void SendRechargeAction(long rechargeId, long rid) => AskServer(new ReCharge_rechargeAction.request { rechargeId = rechargeId }, rid);

    public static void SendGetBankInfo(int page, int type, string extra, bool isResponse) =>
        SendProtocolMsg(new Other_Bank.request { page = page, type = type, extra = extra }, session: isResponse);

    public static void SendLotteryBegin(long times) => AskServer(new Lottery_LotteryBegin.request { times = times });
    public static void SendLotteryBigOrSmall(long action) => AskServer(new Lottery_LotteryBigOrSmall.request { action = action });
    public static void SendLotteryDepotInfo() => AskServer(new Lottery_LotteryDepotInfo.request());
    public static void SendLotteryDepotGet(long itemId, long itemNum) => AskServer(new Lottery_LotteryDepotGet.request { itemId = itemId, itemNum = itemNum });

    public static void SendLotteryInfoGet(long type, long firstIndex, long lastIndex) =>
        AskServer(new Lottery_LotteryInfoGet.request { type = type, firstIndex = firstIndex, lastIndex = lastIndex });

    public static void SendRechargeCard(string cdkeyStr) => AskServer(new NewRole_RechargeCard.request { cdkeyStr = cdkeyStr });
    public static void SendGetMonthCardReward(long rid) => AskServer(new ReCharge_GetMonthCardReward.request(), rid);
    public static void SendGetJiCardReward(long rid) => AskServer(new ReCharge_GetJiCardReward.request(), rid);
    public static void SendGetFirstReChargeReward(long rid) => AskServer(new ReCharge_GetFirstReChargeReward.request(), rid);
    public static void SendMonthJiCardExtraGift(long type, long rid) => AskServer(new NewRole_MonthJiCardExtraGift.request { type = type }, rid);
    public static void SendGetAddChargeReward(long getId, long rid) => AskServer(new ReCharge_GetAddChargeReward.request { getId = getId }, rid);

    public static void SendRechargeEveryGetReward(long action, long Id, long rid) =>
        AskServer(new ReCharge_rechargeEveryGetReward.request { action = action, Id = Id }, rid);

    public static void SendGetRechargeUrl(long tradeId, long payMode, long itemIndex) =>
        AskServer(new Other_GetRechargeUrl.request { tradeId = tradeId, payMode = payMode, itemIndex = itemIndex });

    public static void SendSetPayPalPay(long tradeId) => AskServer(new ReCharge_SetPayPalPay.request { id = tradeId });
    public static void SendMobaiRechargeNpc(long npcRid) => AskServer(new RechargeRankProtocl_MobaiRechargeNpc.request { trid = npcRid });

    public static void SendSetPayerMaxPay(long tradeId, string currency, string goodName, int nPlatform) =>
        AskServer(new ReCharge_SetPayerMax.request { id = tradeId, currency = currency, goodName = goodName, platform = nPlatform });

    public static void SendGetRechargeCashUrl(long num, long payMode, long itemIndex) =>
        AskServer(new Other_RechargeCashUrl.request { num = num, payMode = payMode, itemIndex = itemIndex });

    public static void SendLotteryEveryRechargeDate() => AskServer(new Lottery_LotteryEveryRechargeDate.request());
    public static void SendLotteryEveryRechargeInfo(long date, long rid) => AskServer(new Lottery_LotteryEveryRechargeInfo.request { date = date }, rid);
    public static void SendLotteryEveryRechargeBuy(long date, long rid) => AskServer(new Lottery_LotteryEveryRechargeBuy.request { date = date }, rid);

    public static void SendSetXollaPay(string invoicId, string code, string token, long tradeId) =>
        AskServer(new ReCharge_SetXollaPay.request { invoicId = invoicId, code = code, token = token, tradeId = tradeId });

    public static void SendGetRechargeCritList() => AskServer(new ReCharge_GetRechargeCritList.request());
}
