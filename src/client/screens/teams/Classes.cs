namespace Client;

// Classes of this room that others name, until each has a file of its own.

public enum ETeamMode { Team, Friend, Find }
public partial class UITeamScreenParam(ETeamMode mode) : ScreenParameter { public ETeamMode mode = mode; }
public partial class UITeamScreen(ScreenParameter? p) : ScreenBase(UIConst.UITeam, p);
