namespace Client;

/// <summary>The stones that some pets eat. The kinds count from 1, and each stands for one value of a pet.</summary>
public static class SpiritStones
{
    public const int Most = 50;
    private const int FirstStone = 19629, FirstGem = 19625;

    public static readonly int[] Stones = [.. Enumerable.Range(FirstStone, 4)], Gems = [.. Enumerable.Range(FirstGem, 4)];

    /// <summary>Life, attack, defence and agility, as many as the windows show them; which of them a kind of stone raises.</summary>
    public static int ValueOf(int kind) => kind switch { 1 => 2, 2 => 0, 3 => 1, 4 => 3, _ => -1 };

    public static long[] In(ItemInfo stone) => [stone.hpMaxFix, stone.physicalAttackFix, stone.physicalDefenseFix, stone.agileFix];

    /// <summary>No two of a kind are alike.</summary>
    public static string Describe(ItemInfo stone) => string.Join("　",
        NetDataManager.Instance.GetItemAttributes(stone, false).Select(line => $"{line.name} {line.fix:+0;-0}"));

    public static long[] Levels(PetInfo pet) => [pet.vitArg, pet.atkArg, pet.defArg, pet.dexArg];

    /// <summary>Those that lie in a role's bag.</summary>
    public static IEnumerable<ItemInfo> InBag(int itemId, long rid) =>
        MultiDataMgr<Role>.GetEx(rid).itemInfos.Values.Where(item => item.itemId == itemId && item.itemStorge == (long)ItemStorge.BAG);
}
