/*
 * Applies the server's messages about items, gems and depots to the role given by rid, and
 * announces them through EventManager. OnItemInfoResponse keeps role.itemInfos in step by adding,
 * merging and removing stacks, and the gem handlers look up items there. Depot contents are handed
 * to listeners without being stored. Data is changed before the broadcast, so a listener that
 * looks at the role finds the new state.
 */
namespace Client;

/// <summary>The items of every role: applies what the server sends, and answers questions about them.</summary>
public partial class ItemLogic
{
    /// <summary>By how many seconds the client may be late.</summary>
    private const long ClockIsBehind = 5;

    /// <summary>
    /// The message holds changes keyed by item index, so stacks that it doesn't name stay as they
    /// are. Both events go out even when nothing was gained or lost.
    /// </summary>
    [Handles]
    public MessageRouteArg? OnItemInfoResponse(Item_ItemInfo.request told, long rid)
    {
        var role = MultiDataMgr<Role>.GetEx(rid);
        var items = role.itemInfos;
        List<ItemAddInfo> gained = [], lost = [];
        foreach (var (index, item) in told.itemInfo.OrEmpty())
        {
            if (!items.TryGetValue(index, out var held))
            {
                gained.Add(new() { itemIndex = index, itemId = item.itemId, itemNum = item.overlay });
                Emptied.Clear(item);
                // Remove takes the former entry out whether or not it fits. Its object is filled
                // again only when the item id is the same; otherwise the object from the message
                // is stored.
                if (role.formerItems.Remove(index, out var known) && known.itemId == item.itemId)
                    known.Become(item);
                else
                    known = item;
                items[index] = known;
                continue;
            }

            // This has to be worked out before SetItemInfo merges the new amount into held. With
            // 10 held and 7 sent, more is -3 and lost gets an entry of 3; a message without an
            // amount gives 0 and adds no entry. Expiry goes by the held limitTime, where 0 means
            // no limit: at clock 1000, a limit of 1005 already counts as expired.
            var more = item.HasOverlay ? item.overlay - held.overlay : 0;
            if (more != 0)
                (more > 0 ? gained : lost).Add(new()
                {
                    itemIndex = index,
                    itemId = held.itemId,
                    itemNum = Math.Abs(more),
                    hasExpired = held.limitTime > 0 && held.limitTime <= TimeUtil.Instance.UnifiedStandardTimeSeconds + ClockIsBehind,
                });
            // A stack goes only when its amount falls to 0 in this message. One that already stood
            // at 0 gives no difference and is merged instead.
            if (more < 0 && item.overlay == 0)
                items.Remove(index);
            else
                SetItemInfo(item, held);
        }

        EventManager.OnRefreshItemInfo.BroadcastMessage(gained, lost, rid);
        EventManager.OnItemInfo.BroadcastMessage(rid);
        return new() { rid = rid };
    }

    /// <summary>What a message leaves out keeps its value, and an item never turns into another.</summary>
    public void SetItemInfo(ItemInfo src, ItemInfo des)
    {
        des.MergeFrom(src);
        Emptied.Clear(des);
    }

    [Handles]
    public MessageRouteArg? OnGetItemDepotByPageResponse(Item_GetItemDepotByPage.response answer, long rid)
    {
        EventManager.OnRefreshDepot.BroadcastMessage(rid, answer.itemDepotInfo.OrEmpty());
        return null;
    }

    [Handles]
    public MessageRouteArg? OnGetItemPublicDepotByPageResponse(Item_GetItemPublicDepotByPage.response answer, long rid)
    {
        EventManager.OnRefreshPublicDepot.BroadcastMessage(rid, answer.itemDepotInfo.OrEmpty());
        return null;
    }

    /// <summary>
    /// DepotChange sorts the places by itemIndex: if place 3 holds item 120 and place 4 holds -1,
    /// addItems is [3] and deleteItems is [4]. A place whose itemInfo is null counts as added, and
    /// changed places are in addItems too, since updateDepotItems stays empty.
    /// </summary>
    [Handles]
    public MessageRouteArg? OnItemDepotInfoRequest(Item_ItemDepotInfo.request told, long rid)
    {
        var arg = DepotChange(told.itemDepotInfo.OrEmpty());
        EventManager.OnRefreshDepotArg.BroadcastMessage(rid, arg);
        return arg;
    }

    [Handles]
    public MessageRouteArg? OnItemPublicDepotInfoRequest(Item_ItemPublicDepotInfo.request told, long rid)
    {
        var arg = DepotChange(told.itemDepotInfo.OrEmpty());
        EventManager.OnRefreshPublicDepotArg.BroadcastMessage(rid, arg);
        return arg;
    }

    /// <summary>
    /// The argument takes its rid from the message and not from the parameter. When the message has
    /// none, GemChange skips the event but still returns the argument.
    /// </summary>
    [Handles]
    public MessageRouteArg? OnItemInslayGemResponse(Item_InslayGem.response set, long rid) =>
        GemChange(new() { itemIndex = set.itemIndex, gemItemId = set.gemItemId, isInslay = true, rid = set.rid }, set.HasRid);

    [Handles]
    public MessageRouteArg? OnItemRemoveGemResponse(Item_RemoveGem.response taken, long rid)
    {
        // An empty list doesn't travel, so the last gem of an item leaves it here: it lies in the bag again.
        var items = MultiDataMgr<Role>.GetEx(rid).itemInfos;
        // A gem is dropped when its own index is a key of itemInfos, whatever gem the answer
        // names. An item that isn't held, or has no gem list, is passed over.
        items.GetValueOrDefault(taken.itemIndex)?.inslaySave?.RemoveAll(gem => items.ContainsKey(gem.itemIndex));
        return GemChange(new() { itemIndex = taken.itemIndex, gemItemId = taken.gemItemId, rid = taken.rid }, taken.HasRid);
    }

    /// <summary>A place that holds an item without an index has been emptied.</summary>
    private static MessageRouteArg DepotChange(Dictionary<long, ItemDepotInfo> places) => new()
    {
        addItems = [.. places.Where(p => p.Value.itemInfo?.itemIndex != -1).Select(p => p.Key)],
        deleteItems = [.. places.Where(p => p.Value.itemInfo?.itemIndex == -1).Select(p => p.Key)],
        updateDepotItems = [],
    };

    private static MessageRouteArg GemChange(MessageRouteArg arg, bool isOfRole)
    {
        if (isOfRole)
            EventManager.OnRefreshItemGem.BroadcastMessage(arg);
        return arg;
    }
}
