namespace Client;

// What the shared widgets open or reach of windows that are still to be built.
public partial class UICurrencyScreenParam(ECurrecyShowMode showMode) : ScreenParameter { public ECurrecyShowMode showMode = showMode; }
public partial class UICurrencyScreen(ScreenParameter? p) : ScreenBase(UIConst.UICurrency, p);

public partial class UIHomeCtrl : UICtrlBase { public ButtonBase btnHead; public TaskPanelCtrl taskPanelCtrl; }
public partial class UIHomeScreen(ScreenParameter? p) : Screen<UIHomeCtrl>(UIConst.UIHome, p) { protected override void Open() => m_Ctrl.taskPanelCtrl.Use<TaskPanelScreen>(); }
public partial class UIFunctionsCtrl : UICtrlBase { public ButtonBase btnBag, btnRide; }
public partial class UIFunctionsScreen(ScreenParameter? p) : ScreenBase(UIConst.UIFunctions, p);
public partial class ChatPanelScreen(ScreenParameter? p) : ScreenBase(UIConst.UIChatPanel, p) { public void SetBoolMessage(bool b) { } }

public partial class UIBulletinScreen(ScreenParameter? p) : ScreenBase(UIConst.UIBulletin, p)
{
    public void ShowHide(bool show) { }
    public void SetString(string text) { }
}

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

public partial class UIPetPanelScreenParam(EUIPetMode mode, int petid) : ScreenParameter
{
    public EUIPetMode mode = mode;
    public int petid = petid;
}

public partial class UIPetPanelScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPetPanel, p);
public partial class UIPetInfoScreenParameter(PetInfo info) : ScreenParameter { public PetInfo info = info; }
public partial class UIPetInfoScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPetInfo, p);
public partial class UIBoursePetInfoScreenParameter(PetInfo info) : ScreenParameter { public PetInfo info = info; }
public partial class UIBoursePetInfoScreen(ScreenParameter? p) : ScreenBase(UIConst.UIBoursePetInfo, p);

public partial class UIPetAddInstallScreenParameter(long petId, long petIndex, Role role, int itemType) : ScreenParameter
{
    public long petId = petId, petIndex = petIndex;
    public Role role = role;
    public int itemType = itemType;
}

public partial class UIPetAddInstallScreen(ScreenParameter? p) : ScreenBase(UIConst.UIInstallInscription, p);

public partial class UIRoleInfoScreenParam(RoleAttr attr, Vector3 pos, bool isPK) : ScreenParameter
{
    public RoleAttr attr = attr;
    public Vector3 pos = pos;
    public bool isPK = isPK;
}

public partial class UIRoleInfoScreen(ScreenParameter? p) : ScreenBase(UIConst.UIRoleInfo, p);
public partial class UIRoleShowScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewRole, p);

public enum EUIBagMode { Bag, Repository, ItemMap, OldRepository }
public partial class UIBagPanelScreenParam(EUIBagMode mode) : ScreenParameter { public EUIBagMode mode = mode; }
public partial class UIBagPanelScreen(ScreenParameter? p) : ScreenBase(UIConst.UIBagPanel, p);
public enum EUIItemCombinType { None, Equip, Item, Gem, Pet }
public partial class UIItemCombinScreenParameter(EUIItemCombinType combinType) : ScreenParameter { public EUIItemCombinType combinType = combinType; }
public partial class UIItemCombinScreen(ScreenParameter? p) : ScreenBase(UIConst.UIItemCombin, p);
public partial class UISwapSpiritStoneScreen(ScreenParameter? p) : ScreenBase(UIConst.UISwapSpiritStone, p);

public partial class UIFuBenScreenParameter(long id) : ScreenParameter { public long id = id; }
public partial class UIFuBenScreen(ScreenParameter? p) : ScreenBase(UIConst.UIFuBen, p);
public partial class UICaiLiaoHeChengScreenParameter(long npcId) : ScreenParameter { public long npcId = npcId; }
public partial class UICaiLiaoHeChengScreen(ScreenParameter? p) : ScreenBase(UIConst.UICaiLiaoHeCheng, p);

public partial class UIMeleeTimeScreen(ScreenParameter? p) : ScreenBase(UIConst.UIMeleeTime, p);
public partial class UILuanDouTimeScreen(ScreenParameter? p) : ScreenBase(UIConst.UILuanDouTime, p);

public partial class UIClanWarsNumScreen(ScreenParameter? p) : ScreenBase(UIConst.UIClanWarsNum, p);
