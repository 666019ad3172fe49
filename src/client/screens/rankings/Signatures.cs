namespace Client;

// What others open of the windows that are still to be built.
public partial class UIMeleeTimeScreen(ScreenParameter? p) : ScreenBase(UIConst.UIMeleeTime, p);
public partial class UILuanDouTimeScreen(ScreenParameter? p) : ScreenBase(UIConst.UILuanDouTime, p);
public partial class UIBillboardScreen(ScreenParameter? p) : ScreenBase(UIConst.UIBillboard, p);
public partial class UINewspaperScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewspaper, p);
public partial class UIMeleeScreen(ScreenParameter? p) : ScreenBase(UIConst.UIMelee, p);
public partial class UIPeakPKScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPeakPK, p);
