/*
 * Builds the requests for the player shop, direct trade between two roles, and the shop mall.
 * Selling items or pets reuses one request type for several actions, told apart by the action
 * number, with overloads that either take the number or fix it at 2. No price, count or index is
 * checked before sending, so a caller must not expect a bad value to be stopped on the way out.
 */
namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendTradeResponse(bool result, long rid, long ownRid) =>
        Tell(new RoleTrade_TradeResponse.request { result = result, targetRid = rid }, ownRid);
    /// <summary>
    /// Shares nothing with the trade calls; extra is fixed at 1, so the caller has no choice to
    /// make.
    /// </summary>
    public static void SendGetVipReward(long rid) => AskServer(new Role_Vip.request { extra = 1 }, rid);

    public static void SendGetNewShopBoothGoodType(long shopBoothNameId, long m_typePage, long groupIndex, long petImage,
        long priceType, long rid) =>
        AskServer(new Other_GetNewShopBoothGoodType.request
        {
            shopBoothNameId = shopBoothNameId,
            page = m_typePage,
            groupIndex = groupIndex,
            petImage = petImage,
            priceType = priceType,
        }, rid);

    /// <summary>
    /// The request holds extra as text, so the number is converted: 0 goes out as "0" and is not
    /// left out.
    /// </summary>
    public static void SendGetNewShopBoothGoodInfo(long type, long goodId, long page, long extra, long rid) =>
        AskServer(new Other_GetNewShopBoothGoodInfo.request
        {
            type = type,
            goodId = goodId,
            page = page,
            extra = extra.ToString(),
        }, rid);

    /// <summary>
    /// Takes the same three keys as SendNewShopBuyGood below, type, uniqueIndex and sellerRid, but
    /// looks at the good where that one buys it.
    /// </summary>
    public static void SendGetNewShopGoodByIndex(long type, long uniqueIndex, long sellerRid, long rid) =>
        AskServer(new Other_GetNewShopGoodByIndex.request { type = type, uniqueIndex = uniqueIndex, sellerRid = sellerRid }, rid);

    public static void SendNewShopBuyGood(long type, long uniqueIndex, long sellerRid, long rid) =>
        AskServer(new Other_NewShopBuyGood.request { type = type, uniqueIndex = uniqueIndex, sellerRid = sellerRid }, rid);

    /// <summary>
    /// Fills only action and itemIndex. Action 2 also needs a count, currency and price, which the
    /// longer overload supplies.
    /// </summary>
    public static void SendMyItemShopGoods(long action, long itemIndex, long rid) =>
        AskServer(new Other_MyItemShopGoods.request { action = action, itemIndex = itemIndex }, rid);

    public static void SendMyPetShopGoods(long action, long petIndex, long rid) =>
        AskServer(new Other_MyPetShopGoods.request { action = action, petIndex = petIndex }, rid);

    /// <summary>
    /// The pet is named by its place in the depot and not by petIndex, and isPublic says which
    /// depot that place belongs to.
    /// </summary>
    public static void SendNewUploadPetDepotToAh(long depotIndex, bool isPublic, long currency, long price, bool canCallPrice, long rid) =>
        AskServer(new Other_NewUploadPetDepotToAh.request
        {
            depotIndex = depotIndex,
            isPublic = isPublic,
            currency = currency,
            price = price,
            canCallPrice = canCallPrice,
        }, rid);

    /// <summary>
    /// Puts an item up with action fixed at 2. The order is index, count, currency, price, all
    /// long, so swapping currency and price would still compile.
    /// </summary>
    public static void SendMyItemShopGoods(long itemIndex, long sellNum, long Curreny, long price, bool canCallPrice, long rid) =>
        AskServer(new Other_MyItemShopGoods.request
        {
            action = 2,
            itemIndex = itemIndex,
            itemNum = sellNum,
            currency = Curreny,
            price = price,
            canCallPrice = canCallPrice,
        }, rid);

    public static void SendNewShopGetRecordDate(long reqType, long rid) =>
        AskServer(new Other_NewShopGetRecordDate.request { type = reqType }, rid);

    /// <summary>
    /// dateStr is passed on as text without parsing, so it must already have the form the server
    /// uses.
    /// </summary>
    public static void SendNewShopGetRecord(long type, string dateStr, long rid) =>
        AskServer(new Other_NewShopGetRecord.request { type = type, dateStr = dateStr }, rid);

    public static void SendNewShopGetItemPriceRecord(long itemId, long currecy, long rid) =>
        AskServer(new Other_NewShopGetItemPriceRecord.request { itemId = itemId, currecy = currecy }, rid);

    /// <summary>For pets as strong as the one that is given, or for all of the kind.</summary>
    public static void SendNewShopGetPetPriceRecord(long petId, long currecy, long rid, PetInfo? like = null) =>
        AskServer(new Other_NewShopGetPetPriceRecord.request
        {
            petId = petId,
            currecy = currecy,
            score = like?.score ?? 0,
            trans = like?.trans ?? 0,
        }, rid);

    public static void SendNewShopGetRedTip(long rid) => AskServer(new Other_NewShopGetRedTip.request(), rid);

    /// <summary>
    /// The pet form of the sale above, again with action 2. It takes no count, so currency directly
    /// follows the index, and sell is the price.
    /// </summary>
    public static void SendMyPetShopGoods(long petIndex, long Curreny, long sell, bool canCallPrice, long rid) =>
        AskServer(new Other_MyPetShopGoods.request
        {
            action = 2,
            petIndex = petIndex,
            currency = Curreny,
            price = sell,
            canCallPrice = canCallPrice,
        }, rid);

    /// <summary>
    /// Opens the exchange with another role; that side answers with SendTradeResponse, giving the
    /// requester's id as its rid.
    /// </summary>
    public static void SendTradeRequest(long rid, long ownRid) => Tell(new RoleTrade_TradeRequest.request { targetRid = rid }, ownRid);

    public static void SendTradeUploadThing(long type, long index, long count, long rid) =>
        AskServer(new RoleTrade_TradeUploadThing.request { type = type, index = index, count = count }, rid);

    public static void SendTradeGetItemInfo(long index, long rid) =>
        AskServer(new RoleTrade_TradeGetItemInfo.request { index = index }, rid);
    public static void SendTradeGetPetInfo(long index, long rid) => AskServer(new RoleTrade_TradeGetPetInfo.request { index = index }, rid);
    /// <summary>
    /// False is sent as well as true, so this can also take back an agreement.
    /// </summary>
    public static void SendTradeSure(bool sure, long rid) => AskServer(new RoleTrade_TradeSure.request { sure = sure }, rid);
    public static void SendTradeStop(long rid) => Tell(new RoleTrade_TradeStop.request(), rid);
    /// <summary>
    /// The list asked for here is what the indexes given to SendGetTradeSaveItemPet refer to.
    /// Taking something out shifts those indexes, which is why that method names this protocol in
    /// its list as well as its own.
    /// </summary>
    public static void SendGetTradeSaveList(long rid) => AskServer(new RoleTrade_GetTradeSaveList.request(), rid);

    /// <summary>Where one thing has been taken out, others move up.</summary>
    public static void SendGetTradeSaveItemPet(long type, long index, long rid) =>
        AskAfter([nameof(RoleTrade_GetTradeSaveItemPet), nameof(RoleTrade_GetTradeSaveList)],
            new RoleTrade_GetTradeSaveItemPet.request { type = type, index = index }, rid);

    /// <summary>
    /// Two roles can be involved: pcRid is the role logged in at the moment of the call, read from
    /// Role, while rid is the one the message is sent for. Mind the order too, since itemId comes
    /// after rid here and the sender is not the last argument.
    /// </summary>
    public static void SendBuyShopMallItem(long shopMallId, long num, long rid, long itemId) =>
        AskServer(new ShopMall_BuyShopMallItem.request
        {
            shopMallId = shopMallId,
            itemNum = num,
            pcRid = Role.realCurLoginRid,
            itemId = itemId,
        }, rid);

    /// <summary>
    /// The id of the npc goes out as trid, apart from the role that sends.
    /// </summary>
    public static void SendMobaiRechargeNpc(long npcRid, long rid) =>
        AskServer(new RechargeRankProtocl_MobaiRechargeNpc.request { trid = npcRid }, rid);
}
