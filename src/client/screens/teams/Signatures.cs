namespace Client;

// What others open of the windows that are still to be built.
public partial class UIRoleInfoScreenParam(RoleAttr attr, Vector3 pos, bool isPK) : ScreenParameter
{
    public RoleAttr attr = attr;
    public Vector3 pos = pos;
    public bool isPK = isPK;
}

public partial class UIRoleInfoScreen(ScreenParameter? p) : ScreenBase(UIConst.UIRoleInfo, p);
public partial class UINewTeamParam(ETeamMode mode) : ScreenParameter { public ETeamMode teamMode = mode; }
public partial class UINewTeamScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewTeam, p);
