namespace Client;

// What others open of the windows that are still to be built.
public partial class UIRoleShowScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewRole, p);
