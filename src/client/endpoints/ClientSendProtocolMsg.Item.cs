/*
 * Sends the requests that deal with items: using, locking, moving, composing and destroying them,
 * and storing them in depots. Most methods copy their arguments into a new request and pass it to
 * AskServer with the caller's rid. Two take another way: SendItemUse calls SendProtocolMsg
 * directly because it works out a flag from its arguments, and SendItemRemoveGem goes through
 * AskAfter with a list of message names. Lists are handed over by reference and may be null where
 * the parameter type says so; they are not copied or replaced by an empty list here.
 */
namespace Client;

public static partial class ClientSendProtocolMsg
{
    /// <summary>Piece by piece, also before the server has answered.</summary>
    public static void SendItemUse(long itemIndex, long itemNum, long itemScriptId, long _rid, List<string>? data, bool useMuch)
    {
        // isEachTime is true only for a single item without extra data: itemNum 1 with data null
        // gives true, itemNum 5 gives false. Only null counts as no data, so itemNum 1 with an
        // empty list also gives false. The session argument is named yet stands in its own
        // position, which is what allows _rid to follow it without a name.
        SendProtocolMsg(new Item_ItemUse.request
        {
            itemIndex = itemIndex,
            itemNum = itemNum,
            itemScriptId = itemScriptId,
            data = data,
            useMuch = useMuch,
        }, session: true, _rid, isEachTime: itemNum == 1 && data == null);
        // Runs after the send whichever value isEachTime had. An exception thrown by the send
        // would skip it.
        Pointer.DoOnce();
    }

    public static void SendItemBook(long id, long extra, long rid) => AskServer(new Item_ItemBook.request { ID = id, extra = extra }, rid);
    public static void SendItemUnlockBag(long rid) => AskServer(new Item_UnlockBag.request(), rid);
    public static void SendGetItemDepotByPage(long page, long rid) => AskServer(new Item_GetItemDepotByPage.request { page = page }, rid);

    public static void SendNewGetItemDepotByPage(long page, bool isPublic, long rid) =>
        AskServer(new ItemHandle_GetNewItemDepotInfo.request { page = page, isPublic = isPublic }, rid);

    /// <summary>
    /// Taking an item out names it by uniqueIndex, whereas SendNewSaveItemToNewDepot, which puts
    /// one in, names it by itemIndex. Both are longs, so passing the wrong kind of index compiles.
    /// </summary>
    public static void SendNewGetItemToNewDepot(long page, bool isPublic, long uniqueIndex, long rid) =>
        AskServer(new ItemHandle_GetItemToNewDepot.request { page = page, isPublic = isPublic, uniqueIndex = uniqueIndex }, rid);

    public static void SendNewSaveItemToNewDepot(long page, bool isPublic, long itemIndex, long rid) =>
        AskServer(new ItemHandle_SaveItemToNewDepot.request { page = page, isPublic = isPublic, itemIndex = itemIndex }, rid);

    /// <summary>
    /// Both positions are sent with one page and one isPublic value, so a single request cannot
    /// name a different page for the start and the target.
    /// </summary>
    public static void SendSortItemToNewDepot(long page, bool isPublic, long beginPos, long toPos, bool isMerge, long rid) =>
        AskServer(new ItemHandle_SortItemToNewDepot.request
        {
            page = page,
            isPublic = isPublic,
            beginPos = beginPos,
            toPos = toPos,
            isMerge = isMerge,
        }, rid);

    public static void SendGetItemPublicDepotByPage(long page, long rid) =>
        AskServer(new Item_GetItemPublicDepotByPage.request { page = page }, rid);

    public static void SendItemInslayGem(long itemIndex, long gemItemIndex, long _rid) =>
        AskServer(new Item_InslayGem.request { itemIndex = itemIndex, gemItemIndex = gemItemIndex }, _rid);

    /// <summary>
    /// The list handed to AskAfter holds the message's own name, so a removal is tied to other
    /// removals of gems. nameof yields the plain text Item_RemoveGem without the nested request
    /// type, and it follows when the class is renamed.
    /// </summary>
    public static void SendItemRemoveGem(long itemIndex, long gemPos, long _rid) =>
        AskAfter([nameof(Item_RemoveGem)], new Item_RemoveGem.request { itemIndex = itemIndex, gemPos = gemPos }, _rid);

    public static void SendItemCompose(long id, long rid) => AskServer(new Item_Compose.request { ID = id }, rid);
    public static void SendItemLock(long itemIndex, long rid) => AskServer(new Item_ItemLock.request { itemIndex = itemIndex }, rid);

    public static void sendItemUpAndRand(int action, long itemIndex, string extra, long rid) =>
        AskServer(new Item_itemUpAndRand.request { action = action, itemIndex = itemIndex, extra = extra }, rid);

    public static void SendNewItemDepotUnlock(bool isPublic, long rid) =>
        AskServer(new Item_NewItemDepotUnlock.request { isPublic = isPublic }, rid);

    /// <summary>
    /// Carries no page, unlike SendNewSaveItemToNewDepot, which builds an ItemHandle request. The
    /// two are separate messages and cannot stand in for each other.
    /// </summary>
    public static void SendNewItemDepotSave(bool isPublic, long itemIndex, long rid) =>
        AskServer(new Item_NewItemDepotSave.request { isPublic = isPublic, itemIndex = itemIndex }, rid);

    public static void SendNewItemDepotGet(bool isPublic, long itemIndex, long rid) =>
        AskServer(new Item_NewItemDepotGet.request { isPublic = isPublic, itemIndex = itemIndex }, rid);

    /// <summary>
    /// The index comes first and the count second. The count is an int, so a long in that place is
    /// rejected by the compiler, but an int passed as itemIndex widens silently.
    /// </summary>
    public static void SendOneKeyOpenPic(long itemIndex, int itemNum, long rid) =>
        AskServer(new ItemHandle_oneKeyOpenPic.request { itemNum = itemNum, itemIndex = itemIndex }, rid);

    /// <summary>
    /// The enum is sent as its number, so the numeric values of EPublicDepotSafeFlgType are part of
    /// the message. Reordering members that have no explicit value would change what is sent.
    /// </summary>
    public static void SendPublicDepotSafeFlg(EPublicDepotSafeFlgType type, long rid) =>
        AskServer(new Item_PublicDepotSafeFlg.request { type = (long)type }, rid);

    public static void SendItemChangePos(long itemIndex, long targetPos, bool isMerge, long rid) =>
        AskServer(new Item_ItemChangePos.request { itemIndex = itemIndex, targetPos = targetPos, isMerge = isMerge }, rid);

    /// <summary>
    /// One request covers the whole list. A null list stays null in the request, and an empty one
    /// stays empty.
    /// </summary>
    public static void SendBatchDelItem(List<long>? itemIndexs, long rid) =>
        AskServer(new Item_batchDelItem.request { itemIndexList = itemIndexs }, rid);
    public static void SendItemEquipOn(long itemIndex, long rid) =>
        AskServer(new ItemHandle_itemEquipOn.request { itemIndex = itemIndex }, rid);
    public static void SendItemEquipOff(long itemIndex, long rid) =>
        AskServer(new ItemHandle_itemEquipOff.request { itemIndex = itemIndex }, rid);

    /// <summary>
    /// The three lists are independent of each other: null may be passed for the kinds that play no
    /// part in an exchange, and it reaches the request as null.
    /// </summary>
    public static void SendNewExchangeItem(long id, List<itemIndexListInfo>? itemInfos, List<petIndexListInfo>? petInfos,
        List<Item_NewExchangeItem.request.UseAddRateInfo>? useAddRateInfo, long rid) =>
        AskServer(new Item_NewExchangeItem.request
        {
            ID = id,
            itemIndexList = itemInfos,
            petIndexList = petInfos,
            useAddRateInfo = useAddRateInfo,
        }, rid);

    /// <summary>
    /// Five longs in a row make this easy to call wrongly; naming the arguments at the call site
    /// guards against swapped indexes.
    /// </summary>
    public static void SendNewItemMake(long targetId, long itemIndexA, long itemIndexB, long stoneNum, long rid) =>
        AskServer(new Other_NewItemMake.request
        {
            targetId = targetId,
            itemIndexA = itemIndexA,
            itemIndexB = itemIndexB,
            stoneNum = stoneNum,
        }, rid);

    public static void SendItemBreak(long itemIndex, int num, long rid) =>
        AskServer(new Other_ItemBreak.request { itemIndex = itemIndex, breakNum = num }, rid);

    public static void SendKillPet(long targetId, List<killPetIndexList>? petIndexList, long rid) =>
        AskServer(new Other_KillPet.request { targetId = targetId, petIndexList = petIndexList }, rid);

    /// <summary>
    /// Takes killIndexList entries, while SendKillPet takes killPetIndexList entries, so the two
    /// lists are not interchangeable although the methods look alike.
    /// </summary>
    public static void SendKillItem(long targetId, List<killIndexList>? itemIndexList, long rid) =>
        AskServer(new Other_KillItem.request { targetId = targetId, itemIndexList = itemIndexList }, rid);

    public static void SendSelectItemUpEquip(long itemIndex, long selectIndex, long pieceIndex, long rid) =>
        AskServer(new Other_SelectItemUpEquip.request { itemIndex = itemIndex, selectIndex = selectIndex, pieceIndex = pieceIndex }, rid);

    public static void SendOneKeyBuyItem(long itemId, long itemNum, long rid) =>
        AskServer(new Item_oneKeyBuyItem.request { itemId = itemId, itemNum = itemNum }, rid);

    public static void SendNewItemForNewHandle(long targetId, long aItemIndex, long bItemIndex, long cItemIndex,
        long useRateItemNum, long rid) =>
        AskServer(
            new ItemHandle_NewItemForNewHandle.request
            {
                targetId = targetId,
                aItemIndex = aItemIndex,
                bItemIndex = bItemIndex,
                cItemIndex = cItemIndex,
                useRateItemNum = useRateItemNum,
            }, rid);

    /// <summary>
    /// Here rid is the role being looked at and goes into the request as targetRid; ownRid is the
    /// one handed to AskServer. This reverses the usual meaning of rid in these methods, where it
    /// is the sender's value.
    /// </summary>
    public static void SendGetRoleItemInfo(long rid, long itemIndex, long ownRid) =>
        AskServer(new NewRole_GetRoleItem.request { targetRid = rid, index = itemIndex }, ownRid);
}
