/*
 * Handles answers about items and their depots. Most go to Say with a text for failure. The two
 * depot answers with error codes need more: Explain pairs each code with a text, and the codes
 * mean different things in each answer. Unlocking also writes the new page count to the role,
 * while the depot's contents are only broadcast.
 */
namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles]
    public static void OnNewItemDepotUnlockResponse(Item_NewItemDepotUnlock.response answer, long rid)
    {
        if (answer.HasErrorTip)
        {
            // The number in each pair is the code from the server: 1 gives TooPoor here, but
            // NotForDepot when an item is stored.
            Explain(answer.ErrorTip, rid, (2, TextId.ItemDepotIsLargest), (1, TextId.TooPoor));
            return;
        }

        // The role is looked up by rid, since the answer may belong to one that is not shown. The
        // public and the role's own depot keep separate page counts: allPage 4 with isPublic true
        // sets pItemDepotPlace to 4 and leaves itemDepotPlace alone. Without HasAllPage neither
        // changes.
        var role = MultiDataMgr<Role>.GetEx(rid).roleAttr;
        if (answer is { HasAllPage: true, isPublic: true })
            role.pItemDepotPlace = answer.allPage;
        else if (answer.HasAllPage)
            role.itemDepotPlace = answer.allPage;
    }

    /// <summary>
    /// Three outcomes, tested in this order: an error code gets its own text, a failure without a
    /// code gets the general one, and success is told only if IsSeen holds for the role. The code
    /// must come first, or a failure that carries one would get the general text.
    /// </summary>
    [Handles]
    public static void OnNewItemDepotSaveResponse(Item_NewItemDepotSave.response answer, long rid)
    {
        if (answer.HasErrorTip)
            Explain(answer.errorTip, rid, (1, TextId.NotForDepot), (2, TextId.DepotIsFull), (3, TextId.BoundNotForPublicDepot));
        else if (!answer.isOK)
            Say(answer, rid, TextId.StoringFailed);
        else if (IsSeen(rid))
            Tip(TextId.Stored, RichTextUtils.RichTextLinkData(new(0, RichTextLinkSet.Item, -1, answer.itemId, "")), answer.itemNum);
    }

    [Handles]
    public static void OnItemChangePosResponse(Item_ItemChangePos.response answer, long rid) => Say(answer, rid, TextId.MovingItemFailed);

    [Handles]
    public static void OnSortItemToNewDepotResponse(ItemHandle_SortItemToNewDepot.response answer, long rid) =>
        Say(answer, rid, TextId.MovingItemFailed);

    [Handles]
    public static void OnBatchDelItemResponse(Item_batchDelItem.response answer, long rid) => Say(answer, rid, TextId.DiscardingFailed);

    [Handles]
    public static void OnItemLockResponse(Item_ItemLock.response answer, long rid) => Say(answer, rid, TextId.LockingItemFailed);

    [Handles]
    public static void OnItemBreakResponse(Other_ItemBreak.response answer, long rid) => Say(answer, rid, TextId.SplittingItemFailed);

    [Handles]
    public static void OnItemComposeResponse(Item_Compose.response answer, long rid) => Say(answer, rid, TextId.TryAgainLater);

    [Handles]
    public static void OnGetItemInfoResponse(NewRole_GetRoleItem.response answer, long rid) => Say(answer, rid, TextId.TryAgainLater);

    /// <summary>
    /// Goes to listeners as it came, with rid first and no look at a success flag.
    /// </summary>
    [Handles]
    public static void OnGetNewItemDepotInfoResponse(ItemHandle_GetNewItemDepotInfo.response depot, long rid) =>
        EventManager.OnBagNewDepot.BroadcastMessage(rid, depot);

    [Handles]
    public static void OnSelectItemUpEquipResponse(Other_SelectItemUpEquip.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnOneKeyBuyItemResponse(Item_oneKeyBuyItem.response answer, long rid) => Say(answer, rid, TextId.BuyingFailed);

    [Handles]
    public static void SendNewItemForNewHandle(ItemHandle_NewItemForNewHandle.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnKillItemResponse(Other_KillItem.response answer, long rid) => Say(answer, rid, TextId.SacrificeFailed);

    [Handles]
    public static void OnKillPetResponse(Other_KillPet.response answer, long rid) => Say(answer, rid, TextId.SacrificeFailed);

    [Handles]
    public static void OnNewItemMakeResponse(Other_NewItemMake.response answer, long rid) => Say(answer, rid, TextId.MakingFailed);
}
