namespace Client;

// What a role holds and owns.
public partial class DataManager
{
    private static readonly long[][] _feeding =
        [[1546, 1550, 1554, 1558, 1562], [1548, 1552, 1556, 1560, 1564], [1547, 1551, 1555, 1559, 1563], [1549, 1553, 1557, 1561, 1565]];

    /// <summary>By place; of two in one place the first counts.</summary>
    public Dictionary<long, ItemSet> GetBagAllItem(long rid, ItemStorge storge)
    {
        var places = new Dictionary<long, ItemSet>();
        foreach (var (index, item) in MultiDataMgr<Role>.GetEx(rid).itemInfos.Where(i => i.Value.itemStorge == (long)storge))
            places.TryAdd(item.itemPos, new(item.itemId, index, item));
        return places;
    }

    public List<ItemDefine> GetBagItemData(ItemStorge storge, long rid) =>
        [.. GetBagNewItemData(storge, rid).Select(i => Rows.GetItemByID(i.itemId)).OfType<ItemDefine>()];
    public List<ItemInfo> GetBagNewItemData(ItemStorge storge, long rid) =>
        [.. MultiDataMgr<Role>.GetEx(rid).itemInfos.Values.Where(i => i.itemStorge == (long)storge)];

    /// <summary>Whether the role has that much; false for what is no money.</summary>
    public bool GetCurrency(ECurrecyType type, long amount, long rid) => MultiDataMgr<Role>.GetEx(rid).roleAttr.Owned(type) >= amount;

    /// <summary>What an item costs when it is bought on the spot, by currency.</summary>
    public Dictionary<int, int> GetOneKeyBuyInfo(long itemId)
    {
        var prices = new Dictionary<int, int>();
        foreach (var price in Rows.GetOneKeyBuyByID(itemId)?.Info ?? [])
        {
            foreach (var (currency, amount) in new[]
            {
                (3, price.stone), (1, price.denar), (8, price.lockdenar), (2, price.gold),
            }.Where(p => p.Item2 > 0))
                prices[currency] = amount;
        }

        return prices;
    }

    /// <summary>Earth and fire, or wind and water, can't be chosen together.</summary>
    public bool RoleEleAttrConfig(int earth, int wind, int water, int fire) => !(earth >= 1 && fire >= 1 || wind >= 1 && water >= 1);

    public List<long>? GetWeiyangDanyao(int slot) => slot is >= 0 and < 4 ? [.. _feeding[slot]] : null;
}
