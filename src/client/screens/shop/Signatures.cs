namespace Client;

// What others open of the windows that are still to be built.
public partial class UIStonePayScreen(ScreenParameter? p) : ScreenBase(UIConst.UIStonePay, p);
public partial class UINewStonePayScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewStonePay, p);
public partial class UIStoreScreen(ScreenParameter? p) : ScreenBase(UIConst.UIStore, p);
public partial class UINewStoreScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewStore, p);
public partial class UIVIPScreen(ScreenParameter? p) : ScreenBase(UIConst.UIVIP, p);
public partial class UIWarOrderScreen(ScreenParameter? p) : ScreenBase(UIConst.UIWarOrder, p);
