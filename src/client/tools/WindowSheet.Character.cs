namespace Client;

public static partial class WindowSheet
{
    private static void MakeCharacter(RoleAttr role)
    {
        // Things that open these windows.
        Samples.Of(() => new UISelectItemMsgBoxScreenParameter(UISelectItemType.All, null, null, 0));
        Samples.Of(() => new UISelectRidingScreenParameter(Holding(2015), Singleton<Role>.Instance));
        Samples.Of(() => new UIPropertyConvertScreenParameter([1001, 1002, 1008], 0, Holding(2017), 1076, Singleton<Role>.Instance));
        Samples.Of(() => new UIBagPanelScreenParam(EUIBagMode.Bag));
        (role.bagNum, role.itemDepotPlace, role.pItemDepotPlace) = (42, 3, 1);
        (role.gold, role.denar, role.stone, role.lockDenar) = (128450, 3260, 18000, 520);
        (role.exp, role.nextExp, role.guildId, role.guildName) = (6240, 10000, 1, "晨星旅團");
        (role.physicalAttack, role.physicalDefense, role.agile) = (368, 295, 212);
        (role.earth, role.water) = (70, 30);
        (role.vitality, role.strength, role.stamina, role.speed, role.potentialPoint) = (42, 60, 25, 48, 12);
    }

    private static int Holding(long itemId)
    {
        var index = (int)(2000 + itemId);
        Singleton<Role>.Instance.itemInfos[index] = new() { itemIndex = index, itemId = itemId, overlay = 1, itemPos = 41 };
        return index;
    }

    /// <summary>One thing for each place where things are worn, out of the first grades.</summary>
    private static void Wear(Role role)
    {
        foreach (var kind in (Common.m_Configs?.Item ?? []).Where(row => row.quality == 3).Select(row => (row.ID, Place: ((ItemType)row.type).Place())).Where(k => k.Place >= ItemStorge.WEAPON).DistinctBy(k => k.Place).Take(7).ToList())
            role.itemInfos[1000 + kind.ID] = new() { itemIndex = 1000 + kind.ID, itemId = kind.ID, overlay = 1, itemStorge = (long)kind.Place };
    }
}
