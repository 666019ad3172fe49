namespace Client;

// What others open of the windows that are still to be built.
public partial class UIMeiRiRenWuScreen(ScreenParameter? p) : ScreenBase(UIConst.UIMeiRiRenWu, p);
public partial class UIXuanShangScreen(ScreenParameter? p) : ScreenBase(UIConst.UIXuanShang, p);
public partial class UINewXuanShangScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewXuanShang, p);
