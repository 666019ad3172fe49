namespace Client;

public static partial class WindowSheet
{
    private static void MakeGrowth()
    {
        static PetInfo Pet(int index) => Singleton<Role>.Instance.petInfos.GetValueOrDefault(index) ?? new();
        Samples.Of(() => new UIPetRiseScreenParameter(Pet(2), 2, Singleton<Role>.Instance));
        Samples.Of(() => new UIWeiYangPetScreenParameter(
            new() { petIndex = 90, petId = 1479, level = 1, isFusionEgg = true, fusionPetId = 1986, fusionEatCount = 1, fusionEatList = [0, 1, 0, 0], fusionNextEatTime = Role.serverTime + 50 }, Singleton<Role>.Instance));
        Samples.Of(() => new UISelectWeiYangScreenParameter(1, null));
        Samples.Of(() => new UINourishScreenParameter(19631, Pet(1), 3));
    }

    /// <summary>Stones that pets eat, and blessings in the second pet.</summary>
    private static void MakeStones(Role role)
    {
        for (var i = 0; i < 9; i++)
            role.itemInfos[900 + i] = new() { itemIndex = 900 + i, itemId = 19629 + i % 3, overlay = 1, itemStorge = (long)ItemStorge.BAG, hpMaxFix = i % 4 - 1, physicalAttackFix = 1 + i, physicalDefenseFix = i % 3 - 1 };
        role.itemInfos[910] = new() { itemIndex = 910, itemId = 19625, overlay = 12, itemStorge = (long)ItemStorge.BAG };
    }
}
