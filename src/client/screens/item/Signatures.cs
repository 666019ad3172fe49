namespace Client;

// What others open of the windows that are still to be built.
public partial class UIItemDetailsParam(long itemId, ItemInfo? info, EUIItemMode mode, long rid) : ScreenParameter
{
    public long itemId = itemId, rid = rid;
    public ItemInfo? info = info;
    public EUIItemMode mode = mode;
}

public partial class UIItemDetailsScreen(ScreenParameter? p) : ScreenBase(UIConst.UIItemDetails, p);
public partial class UIItemEquipScreen(ScreenParameter? p) : ScreenBase(UIConst.UIItemEquip, p);
public partial class UIItemGemScreen(ScreenParameter? p) : ScreenBase(UIConst.UIItemGem, p);
public partial class UIRideInfoScreenParameter(long itemId, ItemInfo? info, EUIItemMode mode, RidePifuType type, long rid) : ScreenParameter
{
    public long itemId = itemId, rid = rid;
    public ItemInfo? info = info;
    public EUIItemMode mode = mode;
    public RidePifuType type = type;
}

public partial class UIRideInfoScreen(ScreenParameter? p) : ScreenBase(UIConst.UIRideInfo, p);
public enum EUIItemCombinType { None, Equip, Item, Gem, Pet }
public partial class UIItemCombinScreenParameter(EUIItemCombinType combinType) : ScreenParameter { public EUIItemCombinType combinType = combinType; }
public partial class UIItemCombinScreen(ScreenParameter? p) : ScreenBase(UIConst.UIItemCombin, p);
public partial class UICaiLiaoHeChengScreenParameter(long npcId) : ScreenParameter { public long npcId = npcId; }
public partial class UICaiLiaoHeChengScreen(ScreenParameter? p) : ScreenBase(UIConst.UICaiLiaoHeCheng, p);
public partial class UIItemQianghuaScreen(ScreenParameter? p) : ScreenBase(UIConst.UIItemQianghua, p);
