namespace Client;

// What others open of the windows that are still to be built.
public enum EUIBagMode { Bag, Repository, ItemMap, OldRepository }
public partial class UIBagPanelScreenParam(EUIBagMode mode) : ScreenParameter { public EUIBagMode mode = mode; }
public partial class UIBagPanelScreen(ScreenParameter? p) : ScreenBase(UIConst.UIBagPanel, p);
