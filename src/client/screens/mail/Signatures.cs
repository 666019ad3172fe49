namespace Client;

// What others open of the windows that are still to be built.
public partial class UIMailScreen(ScreenParameter? p) : ScreenBase(UIConst.UIMail, p);
public partial class UINewMailScreenParameter(int tab, long uid) : ScreenParameter { public int tab = tab; public long uid = uid; }
public partial class UINewMailScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewMail, p);
