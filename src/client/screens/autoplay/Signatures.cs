namespace Client;

// What others open of the windows that are still to be built.
public partial class UIModifierScreen(ScreenParameter? p) : ScreenBase(UIConst.UIModifier, p);
