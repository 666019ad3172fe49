namespace Client;

// What others open of the windows that are still to be built.
public partial class UINewStonePayScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewStonePay, p);
public partial class UIVIPScreen(ScreenParameter? p) : ScreenBase(UIConst.UIVIP, p);
