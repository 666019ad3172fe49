namespace Client;

// What others open of the windows that are still to be built.
public class UIPeakPKScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPeakPK, p);
