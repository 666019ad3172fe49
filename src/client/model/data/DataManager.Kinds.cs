/*
 * Sorts items into kinds by the type number of their table row, which KindOf looks up. Three
 * switches read that number, each for its own enum, and they part ways on some numbers: 22 is
 * Equip for GetItemType, Gem for GetItemBig and NONE for GetEquip. An unknown item has a null
 * type, which matches no number and so ends in the last arm of each switch.
 */
namespace Client;

public enum EItemType { Item, Equip, Task, Currency, PetEquip, Material, Cook, Other }

// What kind of thing an item is. Each table serves other windows, and they don't always agree.
public partial class DataManager
{
    public enum EItemBigType { Item, Equip, Gem, Other }
    public enum EItemItemType { None, Item, TASK, Currency, DRUG = 20, MATER }
    public enum EItemGemType { NONE, QUIP_GEM, PET_GEM }

    /// <summary>
    /// Apart from NONE and PETEQUIP the values are the type numbers themselves, since GetEquip
    /// casts them. Members without a number count on from the one before (ARMOUR is 7, GLOVE 27),
    /// so a new one in between would shift those after it.
    /// </summary>
    public enum EItemEquipType
    {
        NONE = -1, FIST, AXE, CLUB, SPEAR, BOW, HELM = 6, ARMOUR, BRACELET, INSTRU, NECKLACE, RING, EARRING = 13, AMULET = 15, BELT = 24,
        SHIELD, SHOES, GLOVE, PETEQUIP,
    }

    public EItemType GetItemType(long itemId) => KindOf(itemId) switch
    {
        (>= 0 and <= 4) or (>= 6 and <= 11) or 13 or 15 or 22 or (>= 24 and <= 27) => EItemType.Equip,
        16 => EItemType.Item,
        20 => EItemType.Cook,
        21 => EItemType.Material,
        (>= 31 and <= 37) or 600 => EItemType.PetEquip,
        100 => EItemType.Task,
        _ => EItemType.Other,
    };

    public EItemBigType GetItemBig(int itemId) => KindOf(itemId) switch
    {
        (>= 0 and <= 4) or (>= 6 and <= 11) or 13 or 15 or (>= 17 and <= 19) or (>= 24 and <= 27) or (>= 31 and <= 37) =>
            EItemBigType.Equip,
        16 or 20 or 21 or 23 or 100 => EItemBigType.Item,
        22 or (>= 600 and <= 604) => EItemBigType.Gem,
        _ => EItemBigType.Other,
    };

    public EItemEquipType GetEquip(long itemId) => KindOf(itemId) switch
    {
        ((>= 0 and <= 4) or (>= 6 and <= 11) or 13 or 15 or (>= 24 and <= 27)) and var type => (EItemEquipType)type,
        (>= 31 and <= 37) or 600 => EItemEquipType.PETEQUIP,
        _ => EItemEquipType.NONE,
    };

    /// <summary>A gem that names no items fits all.</summary>
    public bool IsCanSetupGem(long gemId, long itemId) =>
        Rows.GetItemByID(gemId)?.arg is not { Count: > 0 } fitting || fitting.Contains($"{itemId}");

    private static int? KindOf(long itemId) => Rows.GetItemByID(itemId)?.type;
}
