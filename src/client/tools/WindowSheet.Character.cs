/*
 * Fills the role's own attributes and hands Samples.Of the parameters of windows about the bag,
 * skins and attributes. MakeCharacter writes into the RoleAttr it is given, while its lambdas read
 * the Role singleton when they run. Holding puts an item into that role's bag on demand, and Wear
 * adds worn equipment from the item table.
 */
namespace Client;

public static partial class WindowSheet
{
    private static void MakeCharacter(RoleAttr role)
    {
        // Things that open these windows.
        Samples.Of(() => new UISelectItemMsgBoxScreenParameter(UISelectItemType.All, null, null, 0));
        // The window takes an item index, not an id, so Holding creates the item first and returns
        // its key.
        Samples.Of(() => new UISelectRidingScreenParameter(Holding(2015), Singleton<Role>.Instance));
        Samples.Of(() => new UIPropertyConvertScreenParameter([1001, 1002, 1008], 0, Holding(2017), 1076, Singleton<Role>.Instance));
        Samples.Of(() => new UIBagPanelScreenParam(EUIBagMode.Bag));
        role.bagNum = 42;
        role.itemDepotPlace = 3;
        role.pItemDepotPlace = 1;
        role.gold = 128450;
        role.denar = 3260;
        role.stone = 18000;
        role.lockDenar = 520;
        role.exp = 6240;
        role.nextExp = 10000;
        role.guildId = 1;
        role.guildName = "晨星旅團";
        role.physicalAttack = 368;
        role.physicalDefense = 295;
        role.agile = 212;
        (role.earth, role.water) = (70, 30);
        role.vitality = 42;
        role.strength = 60;
        role.stamina = 25;
        role.speed = 48;
        role.potentialPoint = 12;
        role.skills = [.. new long[] { 2, 10, 15, 13, 31, 21, 34 }.Select(id => new SkillInfo { skillId = id, skillLevel = 1 })];
        // The skin in use below, 100055, has to be one of the ids in this list.
        role.skinList = [new() { skinId = 100055, skinTime = -1 }, new() { skinId = 103001, skinTime = 1798632000 }];
        role.skinUse = 100055;
        role.skinAttrIdList = [100055];
        (role.pointSave, role.attributePlanList) = ([new() { hp = 42, gj = 60, fy = 25, mj = 48 }], [new() { earth = 70, water = 30 }]);
        Samples.Of(() => new UIRoleAttrImportScreenParam(UIRoleAttributeOrPointPlanType.Attribute, 0, Singleton<Role>.Instance));
        Samples.Of(() => new UIRoleMakeupScreenParam(EUIRoleShowDressMode.ChangeRide, Singleton<Role>.Instance, null));
        role.aruaIds = [new() { aruaId = 1, aruaTime = -1 }];
        role.useAruaId = 1;
        role.warOrderTaskList = [new() { taskID = 1, taskCount = 6 }, new() { taskID = 2 }, new() { taskID = 3 }, new() { taskID = 8 }];
        role.tileIds = [new() { tileId = 2, tileTime = -1 }];
        (role.randTaskType, role.randTaskId) = (1, [2001, 3011, 3012]);
    }

    private static int Holding(long itemId)
    {
        // The offset keeps these keys apart from the ids themselves: item 2015 lands at 4015. A
        // second call with the same id replaces the entry with an equal one, so running a sample
        // again adds nothing.
        var index = (int)(2000 + itemId);
        Singleton<Role>.Instance.itemInfos[index] = new() { itemIndex = index, itemId = itemId, overlay = 1, itemPos = 41 };
        return index;
    }

    /// <summary>One thing for each place where things are worn, out of the first grades.</summary>
    private static void Wear(Role role)
    {
        // Place() turns the item type into a storage place, and places below WEAPON are dropped.
        // DistinctBy keeps the first row in table order for each place, so at most seven pieces
        // are worn, one to a place. The key 1000 + ID must match itemIndex.
        foreach (var kind in Common.m_Configs.Item.Where(row => row.quality == 3)
            .Select(row => (row.ID, Place: ((ItemType)row.type).Place())).Where(k => k.Place >= ItemStorge.WEAPON)
            .DistinctBy(k => k.Place).Take(7).ToList())
            role.itemInfos[1000 + kind.ID] =
                new() { itemIndex = 1000 + kind.ID, itemId = kind.ID, overlay = 1, itemStorge = (long)kind.Place };
    }
}
