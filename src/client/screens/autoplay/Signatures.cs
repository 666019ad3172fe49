namespace Client;

// What others open of the windows that are still to be built.
public class UIModifierScreen(ScreenParameter? p) : ScreenBase(UIConst.UIModifier, p);
