namespace Client;

// What others open of the windows that are still to be built.
public partial class UINewspaperScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewspaper, p);
public partial class UIPeakPKScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPeakPK, p);
public partial class UINewspaperLeftManorCtrl : UISubCtrlBase { public ButtonBase btn; public Label txt; }
public partial class UINewspaperLeftManorScreen(UISubCtrlBase control, ScreenParameter? p) : Sub<UINewspaperLeftManorCtrl>(control, p) { public void Updata(string text) => m_Ctrl.txt.Text = text; }
