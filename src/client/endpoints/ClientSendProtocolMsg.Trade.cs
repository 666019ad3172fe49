namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendTradeResponse(bool result, long rid) =>
        Tell(new RoleTrade_TradeResponse.request { result = result, targetRid = rid });
    public static void SendGetVipReward() => AskServer(new Role_Vip.request { extra = 1 });
    public static void SendRoleCancleTrans() => Tell(new Role_CancleTrans.request());
    public static void SendRoleTransRequest(long rid) =>
        Common.SendProtocolMsg(new Role_TransRequest.request { targetRid = rid }, session: false);

    public static void SendGetNewShopBoothGoodType(long shopBoothNameId, long m_typePage, long groupIndex, long petImage, long priceType) =>
        AskServer(new Other_GetNewShopBoothGoodType.request
        {
            shopBoothNameId = shopBoothNameId,
            page = m_typePage,
            groupIndex = groupIndex,
            petImage = petImage,
            priceType = priceType,
        });

    public static void SendGetNewShopBoothGoodInfo(long type, long goodId, long page, long extra) =>
        Common.SendProtocolMsg(new Other_GetNewShopBoothGoodInfo.request
        {
            type = type,
            goodId = goodId,
            page = page,
            extra = extra.ToString(),
        }, session: true);

    public static void SendGetNewShopGoodByIndex(long type, long uniqueIndex, long sellerRid) =>
        Common.SendProtocolMsg(new Other_GetNewShopGoodByIndex.request { type = type, uniqueIndex = uniqueIndex, sellerRid = sellerRid },
            session: true);

    public static void SendNewShopBuyGood(long type, long uniqueIndex, long sellerRid) =>
        Common.SendProtocolMsg(new Other_NewShopBuyGood.request { type = type, uniqueIndex = uniqueIndex, sellerRid = sellerRid },
            session: true);

    public static void SendMyItemShopGoods(long action, long itemIndex) =>
        Common.SendProtocolMsg(new Other_MyItemShopGoods.request { action = action, itemIndex = itemIndex }, session: true);

    public static void SendMyPetShopGoods(long action, long petIndex) =>
        Common.SendProtocolMsg(new Other_MyPetShopGoods.request { action = action, petIndex = petIndex }, session: true);

    public static void SendNewUploadPetDepotToAh(long depotIndex, bool isPublic, long currency, long price, bool canCallPrice) =>
        Common.SendProtocolMsg(
            new Other_NewUploadPetDepotToAh.request
            {
                depotIndex = depotIndex,
                isPublic = isPublic,
                currency = currency,
                price = price,
                canCallPrice = canCallPrice,
            }, session: true);

    public static void SendMyItemShopGoods(long itemIndex, long sellNum, long Curreny, long price, bool canCallPrice) =>
        Common.SendProtocolMsg(
            new Other_MyItemShopGoods.request
            {
                action = 2,
                itemIndex = itemIndex,
                itemNum = sellNum,
                currency = Curreny,
                price = price,
                canCallPrice = canCallPrice,
            }, session: true);

    public static void SendNewShopGetRecordDate(long reqType) =>
        Common.SendProtocolMsg(new Other_NewShopGetRecordDate.request { type = reqType }, session: true);

    public static void SendNewShopGetRecord(long type, string dateStr) =>
        Common.SendProtocolMsg(new Other_NewShopGetRecord.request { type = type, dateStr = dateStr }, session: true);

    public static void SendNewShopGetItemPriceRecord(long itemId, long currecy) =>
        Common.SendProtocolMsg(new Other_NewShopGetItemPriceRecord.request { itemId = itemId, currecy = currecy }, session: true);

    public static void SendNewShopGetPetPriceRecord(long petId, long currecy) =>
        Common.SendProtocolMsg(new Other_NewShopGetPetPriceRecord.request { petId = petId, currecy = currecy }, session: true);

    public static void SendNewShopGetRedTip() => Common.SendProtocolMsg(new Other_NewShopGetRedTip.request(), session: true);

    public static void SendMyPetShopGoods(long petIndex, long Curreny, long sell, bool canCallPrice) =>
        Common.SendProtocolMsg(new Other_MyPetShopGoods.request
        {
            action = 2,
            petIndex = petIndex,
            currency = Curreny,
            price = sell,
            canCallPrice = canCallPrice,
        }, session: true);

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
    public static void SendGetTradeSaveItemPet(long type, long index) =>
        AskServer(new RoleTrade_GetTradeSaveItemPet.request { type = type, index = index });

    public static void SendReCharge(int m_payMode, int m_tradeId, int m_discount, int m_bigDis)
    {
        // From 1000 on the payment needs to know who buys.
        string[] buyer = [LocalName.BuyName, LocalName.Buymobile, LocalName.Buyemail];
        if (m_payMode == 0 || (m_payMode >= 1000 && buyer.Any(name => LocalStore.GetStringValue(name).Length == 0)))
            return;
        AskServer(new Role_NomalHandle.request { type = 3, str = $"{m_discount}|{m_bigDis}|{m_payMode}|{m_tradeId}" });
    }

    public static void SendBuyShopMallItem(long shopMallId, long num, long rid, long itemId) =>
        AskServer(new ShopMall_BuyShopMallItem.request
        {
            shopMallId = shopMallId,
            itemNum = num,
            pcRid = Role.realCurLoginRid,
            itemId = itemId,
        }, rid);

    public static void SendGetBankInfo(int page, int type, string extra, bool isResponse) =>
        SendProtocolMsg(new Other_Bank.request { page = page, type = type, extra = extra }, session: isResponse);

    public static void SendMobaiRechargeNpc(long npcRid) => AskServer(new RechargeRankProtocl_MobaiRechargeNpc.request { trid = npcRid });
}
