/*
 * Ties window classes to their ids in UIConst and defines the parameter objects that carry a
 * caller's input into them. A caller fills a parameter through its constructor; the window's
 * constructor takes it as a plain ScreenParameter and passes it to the base class, so the compiler
 * doesn't check that the two belong together. The id need not match the class name:
 * UIPetAddInstallScreen goes by UIInstallInscription and UIRoleShowScreen by UINewRole. The
 * classes are partial, so a window can grow elsewhere while the constructors stay here.
 */
namespace Client;

// What the shared widgets open or reach of windows that are still to be built.
public partial class ChatPanelCtrl : UICtrlBase;
public partial class ChatPanelScreen(ScreenParameter? p) : Screen<ChatPanelCtrl>(UIConst.UIChatPanel, p)
{
    protected override void Open() { }
    public void SetBoolMessage(bool b) { }
}

public partial class UIItemDetailsParam(long itemId, ItemInfo? info, EUIItemMode mode, long rid) : ScreenParameter
{
    /// <summary>
    /// itemId and rid are both long and stand first and last in the constructor, so a call that
    /// swaps them still compiles. The initialisers copy the arguments once; after that the public
    /// fields can be written by whoever holds the object.
    /// </summary>
    public long itemId = itemId, rid = rid;
    /// <summary>
    /// May be null, which is why itemId travels beside it: code that reads this parameter has to
    /// check info before it takes anything from it.
    /// </summary>
    public ItemInfo? info = info;
    public EUIItemMode mode = mode;
}

public partial class UIItemDetailsScreen(ScreenParameter? p) : ScreenBase(UIConst.UIItemDetails, p);
public partial class UIItemEquipScreen(ScreenParameter? p) : ScreenBase(UIConst.UIItemEquip, p);
public partial class UIItemGemScreen(ScreenParameter? p) : ScreenBase(UIConst.UIItemGem, p);

public partial class UIRideInfoScreenParameter(long itemId, ItemInfo? info, EUIItemMode mode, RidePifuType type, long rid) : ScreenParameter
{
    /// <summary>
    /// The constructor takes type before rid, though the field type is declared last. A call copied
    /// from UIItemDetailsParam therefore needs its extra argument in fourth place, not at the end.
    /// </summary>
    public long itemId = itemId, rid = rid;
    public ItemInfo? info = info;
    public EUIItemMode mode = mode;
    public RidePifuType type = type;
}

public partial class UIRideInfoScreen(ScreenParameter? p) : ScreenBase(UIConst.UIRideInfo, p);

public partial class UIPetPanelScreenParam(EUIPetMode mode, int petid) : ScreenParameter
{
    public EUIPetMode mode = mode;
    /// <summary>
    /// An int, while UIPetAddInstallScreenParameter holds its petId as long. A caller with a long
    /// has to cast, and an id above 2147483647 wouldn't survive that.
    /// </summary>
    public int petid = petid;
}

public partial class UIPetPanelScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPetPanel, p);
public partial class UIPetInfoScreenParameter(PetInfo info) : ScreenParameter { public PetInfo info = info; }
public partial class UIPetInfoScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPetInfo, p);
public partial class UIBoursePetInfoScreenParameter(PetInfo info) : ScreenParameter { public PetInfo info = info; }
public partial class UIBoursePetInfoScreen(ScreenParameter? p) : ScreenBase(UIConst.UIBoursePetInfo, p);

public partial class UIPetAddInstallScreenParameter(long petId, long petIndex, Role role, int itemType) : ScreenParameter
{
    /// <summary>
    /// Both are long, so the compiler won't notice if they are swapped. They aren't
    /// interchangeable: elsewhere in the client a petId looks up the name of a kind, and an index
    /// is the key of one pet in a role's petInfos.
    /// </summary>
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

/// <summary>
/// Bag is 0 and so the value of a mode nobody set; OldRepository is 3. The numbers come from the
/// order, so a name put in the middle would shift those after it.
/// </summary>
public enum EUIBagMode { Bag, Repository, ItemMap, OldRepository }
public partial class UIBagPanelScreenParam(EUIBagMode mode) : ScreenParameter { public EUIBagMode mode = mode; }
public partial class UIBagPanelScreen(ScreenParameter? p) : ScreenBase(UIConst.UIBagPanel, p);
/// <summary>
/// Unlike EUIBagMode this has a None at 0, so an unset value can be told from a real choice, of
/// which Equip is 1 and Pet is 4.
/// </summary>
public enum EUIItemCombinType { None, Equip, Item, Gem, Pet }
public partial class UIItemCombinScreenParameter(EUIItemCombinType combinType) : ScreenParameter { public EUIItemCombinType combinType = combinType; }
public partial class UIItemCombinScreen(ScreenParameter? p) : ScreenBase(UIConst.UIItemCombin, p);
public partial class UISwapSpiritStoneScreen(ScreenParameter? p) : ScreenBase(UIConst.UISwapSpiritStone, p);

public partial class UICaiLiaoHeChengScreenParameter(long npcId) : ScreenParameter { public long npcId = npcId; }
public partial class UICaiLiaoHeChengScreen(ScreenParameter? p) : ScreenBase(UIConst.UICaiLiaoHeCheng, p);

public partial class UIMeleeTimeScreen(ScreenParameter? p) : ScreenBase(UIConst.UIMeleeTime, p);
public partial class UILuanDouTimeScreen(ScreenParameter? p) : ScreenBase(UIConst.UILuanDouTime, p);

public partial class UIClanWarsNumScreen(ScreenParameter? p) : ScreenBase(UIConst.UIClanWarsNum, p);

// What the buttons of the main screen lead to.
public partial class UIFamilyScreenParameter(bool noFamily, bool zhuZhan) : ScreenParameter { public bool noFamily = noFamily, zhuZhan = zhuZhan; }
public partial class UIFamilyScreen(ScreenParameter? p) : ScreenBase(UIConst.UIFamily, p);
public partial class UIFamilyPanelScreenParameter(bool b) : ScreenParameter { public bool b = b; }
public partial class UIFamilyPanelScreen(ScreenParameter? p) : ScreenBase(UIConst.UIFamilyPanel, p);
public partial class UIBourseScreenParameter(bool jysTiShi) : ScreenParameter { public bool jysTiShi = jysTiShi; }
public partial class UIBourseScreen(ScreenParameter? p) : ScreenBase(UIConst.UIBourse, p);
public partial class UINewTeamParam(ETeamMode mode) : ScreenParameter { public ETeamMode teamMode = mode; }
public partial class UINewTeamScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewTeam, p);
public partial class UIModifierScreen(ScreenParameter? p) : ScreenBase(UIConst.UIModifier, p);
public partial class UITradingWarehouseScreen(ScreenParameter? p) : ScreenBase(UIConst.UITradingWarehouse, p);
public partial class UIBillboardScreen(ScreenParameter? p) : ScreenBase(UIConst.UIBillboard, p);
public partial class UIFamilyVideoScreen(ScreenParameter? p) : ScreenBase(UIConst.UIFamilyVideo, p);
public partial class UINewspaperScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewspaper, p);
public partial class UIMeleeScreen(ScreenParameter? p) : ScreenBase(UIConst.UIMelee, p);
public partial class UIShouJiScreen(ScreenParameter? p) : ScreenBase(UIConst.UIShouJi, p);
public partial class UIItemQianghuaScreen(ScreenParameter? p) : ScreenBase(UIConst.UIItemQianghua, p);
public partial class UIMeiRiRenWuScreen(ScreenParameter? p) : ScreenBase(UIConst.UIMeiRiRenWu, p);
public partial class UIStonePayScreen(ScreenParameter? p) : ScreenBase(UIConst.UIStonePay, p);
public partial class UINewStonePayScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewStonePay, p);
public partial class UIStoreScreen(ScreenParameter? p) : ScreenBase(UIConst.UIStore, p);
public partial class UINewStoreScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewStore, p);
public partial class UIVIPScreen(ScreenParameter? p) : ScreenBase(UIConst.UIVIP, p);
public partial class UIWarOrderScreen(ScreenParameter? p) : ScreenBase(UIConst.UIWarOrder, p);
public partial class UIActivityScreen(ScreenParameter? p) : ScreenBase(UIConst.UIActivity, p);
public partial class UIXuanShangScreen(ScreenParameter? p) : ScreenBase(UIConst.UIXuanShang, p);
public partial class UINewXuanShangScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewXuanShang, p);
public partial class UILotteryScreen(ScreenParameter? p) : ScreenBase(UIConst.UILottery, p);
public partial class UINewLotteryScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewLottery, p);
public partial class UISheLongMenScreen(ScreenParameter? p) : ScreenBase(UIConst.UISheLongMen, p);
public partial class UIPeakPKScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPeakPK, p);
