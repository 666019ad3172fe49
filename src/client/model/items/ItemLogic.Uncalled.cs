namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class ItemLogic
{
    public MessageRouteArg? OnItemUpAndRandResponse(SprotoTypeBase msg, long rid) => null;
    public string GetItemQuality(long itemId) => m_ItemQualityName[QualityOf(itemId)];
    public string GetItemQualityHyper(long itemId) => m_ItemQualityHyperName[QualityOf(itemId)];
    public Sprite? GetItemQualityIconSprite(int quality) => m_AssetBundleMgr.GetUISprite("bg_mei12");
    public long GetItemImage(long itemId) => Row(itemId)?.imageId ?? 0;

    public bool CheckIsEquip(int itemId) =>
        Row(itemId)?.type is (>= 0 and <= 4) or (>= 6 and <= 11) or 13 or 15 or (>= 17 and <= 19) or (>= 24 and <= 27);

    /// <summary>Where an item is worn.</summary>
    public ItemStorge GetItemStorge(long itemId) => Row(itemId) is { } row ? ((ItemType)row.type).Place() : ItemStorge.NONE;

    public long GetEquipIndexByEquipPos(ItemStorge place, long rid) =>
        Worn(MultiDataMgr<Role>.GetEx(rid).roleAttr).ElementAtOrDefault(place - ItemStorge.WEAPON);

    public List<int> GetBattleItemIndexs(long rid) =>
        [.. MultiDataMgr<Role>.GetEx(rid).itemInfos.Where(i => IsForBattle(i.Value)).Select(i => (int)i.Key)];

    public List<ItemInfo> GetBattleItemInfos() => [.. Singleton<Role>.Instance.itemInfos.Values.Where(IsForBattle)];
    private static bool IsForBattle(ItemInfo item) => Row(item.itemId) is { skillBattleId: > 0 };

    /// <summary>What the gems in one of the current role's items add.</summary>
    public long GetGemAddAttr(int itemIndex, GemAddType addType) =>
        Singleton<Role>.Instance.itemInfos.TryGetValue(itemIndex, out var item)
            && ItemAttributeSource.All.TryGetValue(addType, out var source)
            ? item.inslaySave.OrEmpty().Sum(source.ValueOf) : 0;

    /// <summary>-1 when that stack is no longer there.</summary>
    public long GetItemNum(long itemId, long itemIndex) =>
        Singleton<Role>.Instance.itemInfos.TryGetValue(itemIndex, out var item) && item.itemId == itemId ? item.overlay : -1;

    public bool CheckItemBind(int itemIndex) => Singleton<Role>.Instance.itemInfos.TryGetValue(itemIndex, out var item) && item.bind != 0;
    public int GetSelfItemCount() => MultiDataMgr<Role>.GetEx(0).itemInfos.Values.Count(item => item.itemStorge == (long)ItemStorge.BAG);

    /// <summary>The free places.</summary>
    public int GetBagNum(long rid) => (int)MultiDataMgr<Role>.GetEx(rid).Belongings.FreePlaces;

    /// <summary>Whether new stacks would find room; those that are begun don't count.</summary>
    public bool checkCanGetItemInBag(long itemId, int count)
    {
        var needed = Row(itemId) is { overlay: > 0 } ? MathF.Ceiling(count / (float)Singleton<Role>.Instance.roleAttr.weight) : count;
        return GetBagNum(0) >= needed;
    }

    /// <summary>The depot's page with that place, counted from 1 like the places.</summary>
    public int getItemDepotPageFromIndex(int place, bool isPublic)
    {
        var settings = Common.m_Configs.GetConfig();
        var perPage = Math.Max(1, isPublic ? settings.P_perItemDepotNum : settings.perItemDepotNum);
        return Math.Max(1, (place + perPage - 1) / perPage);
    }
}
