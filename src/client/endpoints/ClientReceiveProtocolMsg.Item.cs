namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles<Item_ItemInfo.request>]
    public static MessageRouteArg? OnItemInfoResponse(SprotoTypeBase msg, long rid) => m_ItemLogic.OnItemInfoResponse(msg, rid);

    [Handles<Item_GetItemDepotByPage.response>]
    public static MessageRouteArg? OnGetItemDepotByPageResponse(SprotoTypeBase msg, long rid) =>
        m_ItemLogic.OnGetItemDepotByPageResponse(msg, rid);

    [Handles<Item_ItemDepotInfo.request>]
    public static MessageRouteArg? OnItemDepotInfoRequest(SprotoTypeBase msg, long rid) => m_ItemLogic.OnItemDepotInfoRequest(msg, rid);

    [Handles<Item_GetItemPublicDepotByPage.response>]
    public static MessageRouteArg? OnGetItemPublicDepotByPageResponse(SprotoTypeBase msg, long rid) =>
        m_ItemLogic.OnGetItemPublicDepotByPageResponse(msg, rid);

    [Handles<Item_ItemPublicDepotInfo.request>]
    public static MessageRouteArg? OnItemPublicDepotInfoRequest(SprotoTypeBase msg, long rid) =>
        m_ItemLogic.OnItemPublicDepotInfoRequest(msg, rid);

    [Handles<Item_InslayGem.response>]
    public static MessageRouteArg? OnItemInslayGemResponse(SprotoTypeBase msg, long rid) => m_ItemLogic.OnItemInslayGemResponse(msg, rid);

    [Handles<Item_NewItemDepotUnlock.response>]
    public static MessageRouteArg? OnNewItemDepotUnlockResponse(SprotoTypeBase msg, long rid)
    {
        var answer = (Item_NewItemDepotUnlock.response)msg;
        if (answer.HasErrorTip)
            return TipOf(answer.ErrorTip, (2, TextId.ItemDepotIsLargest), (1, TextId.TooPoor));

        var role = MultiDataMgr<Role>.GetEx(rid).roleAttr;
        if (answer is { HasAllPage: true, isPublic: true })
            role.pItemDepotPlace = answer.allPage;
        else if (answer.HasAllPage)
            role.itemDepotPlace = answer.allPage;
        return Raise<Item_NewItemDepotUnlock.response>(msg);
    }

    [Handles<Item_NewItemDepotSave.response>]
    public static MessageRouteArg? OnNewItemDepotSaveResponse(SprotoTypeBase msg, long rid)
    {
        var answer = (Item_NewItemDepotSave.response)msg;
        if (answer.HasErrorTip)
            return TipOf(answer.errorTip, (1, TextId.NotForDepot), (2, TextId.DepotIsFull), (3, TextId.BoundNotForPublicDepot));
        if (!answer.isOK)
            return TipOf(0, (0, TextId.StoringFailed));

        EventManager.SprotoBroadcastMessage(answer);
        var link = RichTextUtils.RichTextLinkData(new RichTextLinkSet(0, RichTextLinkSet.Item, -1, answer.itemId, ""));
        Tip(TextId.Stored, link, answer.itemNum);
        return null;
    }

    [Handles<Item_NewItemDepotGet.response>]
    public static MessageRouteArg? OnNewItemDepotGetResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Item_NewItemDepotGet.response>(msg, m => m.isOK && !m.HasErrorTip, failTip: TextId.None);

    [Handles<Item_PublicDepotSafeFlg.response>]
    public static MessageRouteArg? OnPublicDepotSafeFlg(SprotoTypeBase msg, long rid) => Raise<Item_PublicDepotSafeFlg.response>(msg);

    [Handles<Item_ItemChangePos.response>]
    public static MessageRouteArg? OnItemChangePosResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Item_ItemChangePos.response>(msg, m => m.isOK, failTip: TextId.MovingItemFailed);

    [Handles<ItemHandle_SortItemToNewDepot.response>]
    public static MessageRouteArg? OnSortItemToNewDepotResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<ItemHandle_SortItemToNewDepot.response>(msg, m => m.isOK, failTip: TextId.MovingItemFailed);

    [Handles<Item_batchDelItem.response>]
    public static MessageRouteArg? OnBatchDelItemResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Item_batchDelItem.response>(msg, m => m.isOK, failTip: TextId.DiscardingFailed);

    [Handles<Item_ItemLock.response>]
    public static MessageRouteArg? OnItemLockResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Item_ItemLock.response>(msg, m => m.isOK, failTip: TextId.LockingItemFailed);

    [Handles<Other_ItemEffects.request>]
    public static MessageRouteArg? OnItemEffectsResponse(SprotoTypeBase msg, long rid) => Raise<Other_ItemEffects.request>(msg);

    [Handles<Item_RemoveGem.response>]
    public static MessageRouteArg? OnItemRemoveGemResponse(SprotoTypeBase msg, long rid) => m_ItemLogic.OnItemRemoveGemResponse(msg, rid);

    [Handles<Item_NewExchangeItem.response>]
    public static MessageRouteArg? OnItemNewExchangeItemResponse(SprotoTypeBase msg, long rid) => Raise<Item_NewExchangeItem.response>(msg);

    [Handles<Other_NewItemMake.response>]
    public static MessageRouteArg? OnNewItemMakeResponse(SprotoTypeBase msg, long rid) => Raise<Other_NewItemMake.response>(msg);

    [Handles<Other_ItemBreak.response>]
    public static MessageRouteArg? OnItemBreakResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Other_ItemBreak.response>(msg, m => m.isOK, failTip: TextId.BreakingItemFailed);

    [Handles<Other_KillItem.response>]
    public static MessageRouteArg? OnKillItemResponse(SprotoTypeBase msg, long rid) => Raise<Other_KillItem.response>(msg);

    [Handles<Item_ItemBook.response>]
    public static MessageRouteArg? OnComposeResponse(SprotoTypeBase msg, long rid) => Raise<Item_ItemBook.response>(msg);

    [Handles<Item_Compose.response>]
    public static MessageRouteArg? OnItemComposeResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Item_Compose.response>(msg, m => m.isOK, failTip: TextId.TryAgainLater);

    [Handles<NewRole_GetRoleItem.response>]
    public static MessageRouteArg? OnGetItemInfoResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewRole_GetRoleItem.response>(msg, m => m.isOK, failTip: TextId.TryAgainLater);

    [Handles<ItemHandle_GetNewItemDepotInfo.response>]
    public static MessageRouteArg? OnGetNewItemDepotInfoResponse(SprotoTypeBase msg, long rid)
    {
        EventManager.OnBagNewDepot.BroadcastMessage(rid, (ItemHandle_GetNewItemDepotInfo.response)msg);
        return null;
    }

    [Handles<ItemHandle_GetItemToNewDepot.response>]
    public static MessageRouteArg? OnGetItemToNewDepotResponse(SprotoTypeBase msg, long rid) =>
        Raise<ItemHandle_GetItemToNewDepot.response>(msg);

    [Handles<ItemHandle_SaveItemToNewDepot.response>]
    public static MessageRouteArg? OnSaveItemToNewDepotResponse(SprotoTypeBase msg, long rid) =>
        Raise<ItemHandle_SaveItemToNewDepot.response>(msg);

    [Handles<Other_SelectItemUpEquip.response>]
    public static MessageRouteArg? OnSelectItemUpEquipResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Other_SelectItemUpEquip.response>(msg, m => m.isOK);

    [Handles<Item_itemUpAndRand.response>]
    public static MessageRouteArg? OnitemUpAndRandResponse(SprotoTypeBase msg, long rid) => Raise<Item_itemUpAndRand.response>(msg);

    [Handles<Item_oneKeyBuyItem.response>]
    public static MessageRouteArg? OnOneKeyBuyItemResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<Item_oneKeyBuyItem.response>(msg, m => m.isOK, failTip: TextId.BuyingFailed);

    [Handles<ItemHandle_NewItemForNewHandle.response>]
    public static MessageRouteArg? SendNewItemForNewHandle(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? RaiseIfOK<ItemHandle_NewItemForNewHandle.response>(msg, m => m.isOK) : null;

    [Handles<Other_KillPet.response>]
    public static MessageRouteArg? OnKillPetResponse(SprotoTypeBase msg, long rid) => Raise<Other_KillPet.response>(msg);
}
