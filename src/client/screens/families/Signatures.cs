/*
 * Declares windows that hand their parameter and window name to ScreenBase, so that other screens
 * can open them by type. The parameter classes copy their constructor arguments into public fields
 * of the same names, through which a window reads what its opener passed.
 */
namespace Client;

// What others open of the windows that are still to be built.
public partial class UIClanWarsNumScreen(ScreenParameter? p) : ScreenBase(UIConst.UIClanWarsNum, p);
public partial class UIFamilyScreenParameter(bool noFamily, bool zhuZhan) : ScreenParameter { public bool noFamily = noFamily, zhuZhan = zhuZhan; }
public partial class UIFamilyScreen(ScreenParameter? p) : ScreenBase(UIConst.UIFamily, p);
public partial class UIFamilyPanelScreenParameter(bool b) : ScreenParameter { public bool b = b; }
public partial class UIFamilyPanelScreen(ScreenParameter? p) : ScreenBase(UIConst.UIFamilyPanel, p);
public partial class UIFamilyVideoScreen(ScreenParameter? p) : ScreenBase(UIConst.UIFamilyVideo, p);
public partial class UIClanWarsScreenParameter(int stage, long time) : ScreenParameter
{
    public int stage = stage;
    public long time = time;
}

public partial class UIClanWarsScreen(ScreenParameter? p) : ScreenBase("UIClanWars", p);
