namespace Client;

// What others open of the windows that are still to be built.
public partial class UIShouJiScreen(ScreenParameter? p) : ScreenBase(UIConst.UIShouJi, p);
