namespace Client;

// What is worn, and what works in battle.
public partial class ItemLogic
{
    public bool CheckIsEquip(int itemId) =>
        Row(itemId)?.type is (>= 0 and <= 4) or (>= 6 and <= 11) or 13 or 15 or (>= 17 and <= 19) or (>= 24 and <= 27);

    /// <summary>Where an item is worn.</summary>
    public ItemStorge GetItemStorge(long itemId) => Row(itemId) is { } row ? ((ItemType)row.type).Place() : ItemStorge.NONE;

    public long GetEquipIndexByEquipPos(ItemStorge place, long rid) =>
        Worn(MultiDataMgr<Role>.GetEx(rid).roleAttr).ElementAtOrDefault(place - ItemStorge.WEAPON);

    /// <summary>The different pieces of a suit that the role wears.</summary>
    public Dictionary<long, bool> GetSuitCount(int suitCode, long rid)
    {
        var role = MultiDataMgr<Role>.GetEx(rid);
        return Worn(role.roleAttr).Where(index => index > 0).Select(index => role.itemInfos.GetValueOrDefault(index)).OfType<ItemInfo>()
            .Where(item => Row(item.itemId)?.suitCode == suitCode).Select(item => item.itemId).Distinct().ToDictionary(id => id, _ => true);
    }

    public List<int> GetBattleItemIndexs(long rid) =>
        [.. MultiDataMgr<Role>.GetEx(rid).itemInfos.Where(i => IsForBattle(i.Value)).Select(i => (int)i.Key)];
    public List<ItemInfo> GetBattleItemInfos() => [.. Singleton<Role>.Instance.itemInfos.Values.Where(IsForBattle)];

    private static bool IsForBattle(ItemInfo item) => Row(item.itemId) is { skillBattleId: > 0 };

    /// <summary>In the order of the places.</summary>
    private static long[] Worn(RoleAttr role) =>
    [
        role.weaponEquip, role.shieldEquip, role.headEquip, role.armorEquip, role.shoesEquip,
        role.beltEquip, role.gloveEquip, role.necklaceEquip, role.ringEquip, role.amuletEquip,
    ];
}
