namespace Client;

// What is worn, and what works in battle.
public partial class ItemLogic
{
    /// <summary>The different pieces of a suit that the role wears.</summary>
    public Dictionary<long, bool> GetSuitCount(int suitCode, long rid)
    {
        var role = MultiDataMgr<Role>.GetEx(rid);
        return Worn(role.roleAttr).Where(index => index > 0).Select(index => role.itemInfos.GetValueOrDefault(index)).OfType<ItemInfo>()
            .Where(item => Row(item.itemId)?.suitCode == suitCode).Select(item => item.itemId).Distinct().ToDictionary(id => id, _ => true);
    }

    /// <summary>In the order of the places.</summary>
    private static long[] Worn(RoleAttr role) =>
    [
        role.weaponEquip, role.shieldEquip, role.headEquip, role.armorEquip, role.shoesEquip,
        role.beltEquip, role.gloveEquip, role.necklaceEquip, role.ringEquip, role.amuletEquip,
    ];
}
