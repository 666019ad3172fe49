/*
 * Supplies the windows for raising, feeding, washing and merging pets. MakeStones puts the stones
 * and other items into the role's bag, and MakeGrowth hands Samples.Of lambdas that refer to them
 * by item index or item id. Pets come from the role's petInfos, where MakePets stores them from
 * key 1 upwards, or are built on the spot when a window needs a special state.
 */
namespace Client;

public static partial class WindowSheet
{
    private static void MakeGrowth()
    {
        // The lookup happens when a lambda runs, so the pets need to be in place by then. A
        // missing key gives a blank PetInfo instead of an exception, as for Pet(0) when only
        // MakePets has filled the dictionary.
        static PetInfo Pet(int index) => Singleton<Role>.Instance.petInfos.GetValueOrDefault(index) ?? new();
        Samples.Of(() => new UIPetRiseScreenParameter(Pet(2), 2, Singleton<Role>.Instance));
        Samples.Of(() => new UIWeiYangPetScreenParameter(
            new()
            {
                petIndex = 90,
                petId = 1479,
                level = 1,
                isFusionEgg = true,
                fusionPetId = 1986,
                fusionEatCount = 1,
                fusionEatList = [0, 1, 0, 0],
                fusionNextEatTime = Role.serverTime + 50,
            }, Singleton<Role>.Instance));
        Samples.Of(() => new UIPetAddInstallScreenParameter(Pet(1).petId, 1, Singleton<Role>.Instance, (int)ItemType.PETZFDI));
        Samples.Of(() => new UISelectWeiYangScreenParameter(1, null, Singleton<Role>.Instance));
        // Item 19631 is the third kind of stone from MakeStones, found at keys 902, 905 and 908.
        Samples.Of(() => new UINourishScreenParameter(19631, Pet(1), 3, Singleton<Role>.Instance));
        // 911 here and 912 below are item indexes that MakeStones fills; change them together.
        Samples.Of(() => new UISelectPetScreenParameter(911, Singleton<Role>.Instance));
        Samples.Of(() => new UISelectQingHuaScreenParameter(912, Singleton<Role>.Instance));
        // Both washing samples below capture this one object, so a change made through one window
        // shows in the other.
        var dragon = new PetInfo
        {
            petIndex = 91,
            petId = 1008,
            imageId = 101008,
            name = "烈焰小龍",
            level = 42,
            hpMax = 820,
            physicalAttack = 190,
            physicalDefense = 160,
            agile = 120,
            score = 675,
        };
        Samples.Of(() => new UIXiShuiScreenParameter(dragon, Singleton<Role>.Instance));
        Samples.Of(() =>
            new UIXiSuiSaveScreenParameter(dragon, Singleton<Role>.Instance, 1, new() { hp = 840, gj = 180, fy = 166, mj = 131 },
                Common.m_Configs.GetPetAttrRandByID(101008) ?? new()));
        Samples.Of(() => new UIShouJiBiChuTiJiaoScreenParameter(1002, new() { collectInfo = [new() { petId = 1002 }] }));
        // The level equals the only entry of levelUpLimit, which leaves the pet standing exactly
        // at its limit.
        const long watchman = 1025, grown = 10;
        Samples.Of(() => new UIMMSeeScreenParameter(Singleton<Role>.Instance,
            new() { petIndex = 92, petId = watchman, imageId = 101025, level = grown, levelUpLimit = [grown] }));
        Samples.Of(() => new UIPetSuicideScreenParameter(Pet(0), 1, Singleton<Role>.Instance.roleAttr.rid));
        Samples.Of(() => new UIPetSynthesisParameter(301, Singleton<Role>.Instance));
    }

    /// <summary>Stones that pets eat, and blessings in the second pet.</summary>
    private static void MakeStones(Role role)
    {
        // The remainders spread the bonuses over negative, zero and positive values. For i = 5 the
        // stone is item 19631 with health 0, attack 6 and defence 1; for i = 0 health and defence
        // are both -1.
        for (var i = 0; i < 9; i++)
            role.itemInfos[900 + i] = new()
            {
                itemIndex = 900 + i,
                itemId = 19629 + i % 3,
                overlay = 1,
                itemStorge = (long)ItemStorge.BAG,
                hpMaxFix = i % 4 - 1,
                physicalAttackFix = 1 + i,
                physicalDefenseFix = i % 3 - 1,
            };
        // The loop ends at key 908, so the items from here on do not overwrite a stone.
        role.itemInfos[911] = new() { itemIndex = 911, itemId = 2014, overlay = 1, itemStorge = (long)ItemStorge.BAG };
        role.itemInfos[912] = new() { itemIndex = 912, itemId = 2016, overlay = 1, itemStorge = (long)ItemStorge.BAG };
        role.itemInfos[920] = new() { itemIndex = 920, itemId = 3201, overlay = 1, itemStorge = (long)ItemStorge.BAG, hpMaxFix = 12 };
        role.itemInfos[910] = new() { itemIndex = 910, itemId = 19625, overlay = 12, itemStorge = (long)ItemStorge.BAG };
    }
}
