namespace Client;

// What other rooms call of this one, until it is built.
public enum ItemStorge { NONE = -1, BAG, ITEM_DEPOT, WEAPON = 41, SHIELD, HEAD, ARMOR, SHOES, BELT, GLOVE, NECKLACE, RING, AMULET }
public enum EItemType { Item, Equip, Task, Currency, PetEquip, Material, Cook, Other }
public enum ItemType
{
    FIST, AXE, CLUB, SPEAR, BOW, HELM = 6, ARMOUR, BRACELET, INSTRU, NECKLACE, RING, EARRING = 13, AMULET = 15, OTHER, BOOMERANG, BREAKTHROW,
    STONETHROW, DRUG, MATER, GEM, BAGGAGE, BELT, SHIELD, SHOES, GLOVE, PET_HEAD = 31, PET_TOOTH, PET_GLOVE, PET_ARMOUR, PET_BACK, PET_WING, PET_SHOES,
    TASK = 100, RECHARGEDIS = 500, PETEQUIP = 600, PETZFDI, PETZFSHUI, PETZFHUO, PETZFFENG, EQUIP = 1000,
}

public partial class DataManager
{
    public enum EItemBigType { Item, Equip, Gem, Other }

    public extern string GetItemNameById(long id);
    public extern string GetPetNameById(long id);
    public extern string GetNpcNameById(long id);
    public extern string GetSkillName(SkillBattleDefine? row);
    public extern string GetSkillDes(SkillBattleDefine? row);
    public extern EItemBigType GetItemBig(int id);
    public extern List<ItemDefine> GetBagItemData(ItemStorge storge, long rid);
    public extern bool NewPetManual();
}

public partial class NetDataManager
{
    public extern bool IsHasPet(long petId, long score);
    public extern PetInfo? GetBagPet(long petId);
}

public partial class PetLogic
{
    public extern bool isMM(long petId);
    public extern void CaclePetMaxGrow(int petId, out float vit, out float atk, out float def, out float agile, PetInfo? pet, int star);
    public extern void CaclePetMinGrow(int petId, out float vit, out float atk, out float def, out float agile, PetInfo? pet, int star);
}

public partial class ItemLogic { public extern long GetItemCount(long itemId, long rid); }
public partial class ChatLogic { public extern void SendToChatMsg(string text); }

public enum EItemEquipType
{
    NONE = -1, FIST, AXE, CLUB, SPEAR, BOW, HELM = 6, ARMOUR, BRACELET, INSTRU, NECKLACE, RING, EARRING = 13, AMULET = 15, BELT = 24, SHIELD, SHOES, GLOVE, PETEQUIP,
}

public partial class DataManager
{
    public extern string GetTaskName(long taskId);
    public extern string GetAttackCityNpcNameById(long id);
    public extern string GetTaskGroupName(long taskGroupId);
    public extern string GetRideShowName(long id);
    public extern string GetSkillName(long skillId, long skillLevel);
    public extern EItemEquipType GetEquip(long itemId);
    public extern string getRanAnnounceStr();
    public extern void InitLevelMap();
    public extern string randString();
}

public partial class NetDataManager
{
}

public partial class RoleLogic
{
    public extern void OnRoleLogin();
    public extern void ShowStaticNpc();
}

public partial class ItemLogic
{
    public extern void Init();
    public extern string GetItemName(long itemId);
    public extern int GetItemCount(long itemId, long rid, List<long>? isPcIndex);
    public extern int GetItemCount(long itemId, int level, long rid, List<long>? isPcIndex);
}

public partial class PetLogic
{
    public extern int GetPetCount(long petId, long petLevel, long petTrans, long petPoint, long banTrans, long reheatTimes, long rid);
    public extern string GetPetName(long petIndex, long rid);
    public extern string GetPetNameById(long petId, bool onlyName = false);
}

public partial class ChatLogic
{
    public extern void SendToChatMsg(string text, RichTextLinkSet link, long num);
    public extern string GetFinalMsg(ChatMsgInfo message);
}

public partial class ChatMsgInfo { public bool isRoll; }

public partial class PetInfoChange
{
    public long petId, petIndex, addExp, allegiance;
    public bool isUp;
    public string beforeName = "";
}
