namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendTradeResponse(bool result, long rid) =>
        Tell(new RoleTrade_TradeResponse.request { result = result, targetRid = rid });
    public static void SendGetVipReward() => AskServer(new Role_Vip.request { extra = 1 });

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

    public static void SendBuyShopMallItem(long shopMallId, long num, long rid, long itemId) =>
        AskServer(new ShopMall_BuyShopMallItem.request
        {
            shopMallId = shopMallId,
            itemNum = num,
            pcRid = Role.realCurLoginRid,
            itemId = itemId,
        }, rid);

    public static void SendMobaiRechargeNpc(long npcRid) => AskServer(new RechargeRankProtocl_MobaiRechargeNpc.request { trid = npcRid });
}
