namespace Client;

// What other rooms call of this one, until it is built. So far it does nothing.
public enum EItemType { Item, Equip, Task, Currency, PetEquip, Material, Cook, Other }
public partial class DataManager
{
    public enum EItemBigType { Item, Equip, Gem, Other }

    public string GetItemNameById(long id) => Common.m_Configs!.GetItemByID(id) is { } row ? Pick(row.nameCn, row.nameTn) : id + "道具不存在";
    public string GetPetNameById(long id) => Common.m_Configs!.GetMonsterByID(id) is { } row ? Pick(row.nameCn, row.nameTn) : id + "宠物不存在";
    public string GetNpcNameById(long id) => Common.m_Configs!.GetNpcByID(id) is { } row ? Pick(row.nameCn, row.nameTn) : id + "npc不存在";
    public string GetSkillName(SkillBattleDefine? row) => row == null ? "技能不存在" : Pick(row.nameCn, row.nameTn);
    public string GetSkillDes(SkillBattleDefine? row) => row == null ? "技能不存在" : Pick(row.desInfoCn, row.desInfoTn);

    public EItemBigType GetItemBig(int id) => Common.m_Configs!.GetItemByID(id)?.type switch
    {
        (>= 0 and <= 4) or (>= 6 and <= 11) or 13 or 15 or (>= 17 and <= 19) or (>= 24 and <= 27) or (>= 31 and <= 37) => EItemBigType.Equip,
        16 or 20 or 21 or 23 or 100 => EItemBigType.Item,
        22 or (>= 600 and <= 604) => EItemBigType.Gem,
        _ => EItemBigType.Other,
    };

    public List<ItemDefine> GetBagItemData(ItemStorge storge, long rid) => [.. MultiDataMgr<Role>.GetEx(rid).itemInfos.Values
        .Where(i => i.itemStorge == (long)storge).Select(i => Common.m_Configs!.GetItemByID(i.itemId)).OfType<ItemDefine>()];

    public bool NewPetManual() => default;

    private static string Pick(string cn, string tn) => LocalStore.GetStringValue(LocalName.Language) == "scn" ? cn : tn;
}

public partial class NetDataManager
{
    public bool IsHasPet(long petId, long score) => GetBagPet(petId) != null;
    public PetInfo? GetBagPet(long petId) => Singleton<Role>.Instance.petInfos.Values.FirstOrDefault(pet => pet.petId == petId);
}

public partial class PetLogic
{
    public bool isMM(long petId) => default;
    public extern void CaclePetMaxGrow(int petId, out float vit, out float atk, out float def, out float agile, PetInfo? pet, int star);
    public extern void CaclePetMinGrow(int petId, out float vit, out float atk, out float def, out float agile, PetInfo? pet, int star);
}

public partial class ItemLogic
{
    public long GetItemCount(long itemId, long rid) => MultiDataMgr<Role>.GetEx(rid).itemInfos.Values.Where(i => i.itemId == itemId && i.itemStorge == 0).Sum(i => i.overlay);
}
public partial class ChatLogic { public void SendToChatMsg(string text) => Log.Info(text); }

public enum EItemEquipType
{
    NONE = -1, FIST, AXE, CLUB, SPEAR, BOW, HELM = 6, ARMOUR, BRACELET, INSTRU, NECKLACE, RING, EARRING = 13, AMULET = 15, BELT = 24, SHIELD, SHOES, GLOVE, PETEQUIP,
}

public partial class DataManager
{
    public string GetTaskName(long taskId) => "";
    public string GetAttackCityNpcNameById(long id) => "";
    public string GetTaskGroupName(long taskGroupId) => "";
    public string GetRideShowName(long id) => "";
    public string GetSkillName(long skillId, long skillLevel) => "";
    public EItemEquipType GetEquip(long itemId) => default!;
    public string getRanAnnounceStr() => "";
    public void InitLevelMap() { }
    public string randString() => "";
}

public partial class NetDataManager
{
}

public partial class ItemLogic
{
    public void Init() { }
    public string GetItemName(long itemId) => "";
    public int GetItemCount(long itemId, long rid, List<long>? isPcIndex) => default;
    public int GetItemCount(long itemId, int level, long rid, List<long>? isPcIndex) => default;
}

public partial class PetLogic
{
    public int GetPetCount(long petId, long petLevel, long petTrans, long petPoint, long banTrans, long reheatTimes, long rid) => default;
    public string GetPetName(long petIndex, long rid) => "";
    public string GetPetNameById(long petId, bool onlyName = false) => "";
}

public partial class ChatLogic
{
    public void SendToChatMsg(string text, RichTextLinkSet link, long num) { }
    public string GetFinalMsg(ChatMsgInfo message) => "";
}

public partial class ChatMsgInfo { public bool isRoll; public string msg = ""; }

public partial class PetInfoChange
{
    public long petId, petIndex, addExp, allegiance;
    public bool isUp;
    public string beforeName = "";
}
