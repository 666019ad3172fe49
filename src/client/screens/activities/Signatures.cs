namespace Client;

// What others open of the windows that are still to be built.
public partial class UIActivityScreen(ScreenParameter? p) : ScreenBase(UIConst.UIActivity, p);
