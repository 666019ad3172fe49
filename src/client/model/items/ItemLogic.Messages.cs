namespace Client;

/// <summary>The items of every role: applies what the server sends, and answers questions about them.</summary>
public partial class ItemLogic
{
    public MessageRouteArg? OnItemInfoResponse(SprotoTypeBase msg, long rid)
    {
        var items = MultiDataMgr<Role>.GetEx(rid).itemInfos;
        List<ItemAddInfo> gained = [], lost = [];
        foreach (var (index, item) in ((Item_ItemInfo.request)msg).itemInfo.OrEmpty())
        {
            if (!items.TryGetValue(index, out var held))
            {
                gained.Add(new() { itemIndex = index, itemId = item.itemId, itemNum = item.overlay });
                items[index] = item;
                Emptied.Clear(item);
                continue;
            }

            var more = item.HasOverlay ? item.overlay - held.overlay : 0;
            if (more != 0)
                (more > 0 ? gained : lost).Add(new() { itemIndex = index, itemId = held.itemId, itemNum = Math.Abs(more) });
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

    public MessageRouteArg? OnGetItemDepotByPageResponse(SprotoTypeBase msg, long rid)
    {
        EventManager.OnRefreshDepot.BroadcastMessage(rid, ((Item_GetItemDepotByPage.response)msg).itemDepotInfo.OrEmpty());
        return null;
    }

    public MessageRouteArg? OnGetItemPublicDepotByPageResponse(SprotoTypeBase msg, long rid)
    {
        EventManager.OnRefreshPublicDepot.BroadcastMessage(rid, ((Item_GetItemPublicDepotByPage.response)msg).itemDepotInfo.OrEmpty());
        return null;
    }

    public MessageRouteArg? OnItemDepotInfoRequest(SprotoTypeBase msg, long rid)
    {
        var arg = DepotChange(((Item_ItemDepotInfo.request)msg).itemDepotInfo.OrEmpty());
        EventManager.OnRefreshDepotArg.BroadcastMessage(rid, arg);
        return arg;
    }

    public MessageRouteArg? OnItemPublicDepotInfoRequest(SprotoTypeBase msg, long rid)
    {
        var arg = DepotChange(((Item_ItemPublicDepotInfo.request)msg).itemDepotInfo.OrEmpty());
        EventManager.OnRefreshPublicDepotArg.BroadcastMessage(rid, arg);
        return arg;
    }

    public MessageRouteArg? OnItemInslayGemResponse(SprotoTypeBase msg, long rid)
    {
        var set = (Item_InslayGem.response)msg;
        return GemChange(new() { itemIndex = set.itemIndex, gemItemId = set.gemItemId, isInslay = true, rid = set.rid }, set.HasRid);
    }

    public MessageRouteArg? OnItemRemoveGemResponse(SprotoTypeBase msg, long rid)
    {
        var taken = (Item_RemoveGem.response)msg;
        // An empty list doesn't travel, so the last gem of an item leaves it here: it lies in the bag again.
        var items = MultiDataMgr<Role>.GetEx(rid).itemInfos;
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
