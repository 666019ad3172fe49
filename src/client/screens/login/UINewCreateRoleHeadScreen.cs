namespace Client;

/// <summary>An event of the catalogue carries it; no window of the game raises that.</summary>
public class UINewCreateRoleHeadScreen : SubScreenBase;
