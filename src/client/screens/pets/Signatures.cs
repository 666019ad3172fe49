namespace Client;

// What others open of the windows that are still to be built.
public partial class UIPetPanelScreenParam(EUIPetMode mode, int petid) : ScreenParameter
{
    public EUIPetMode mode = mode;
    public int petid = petid;
}

public partial class UIPetPanelScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPetPanel, p);
public partial class UIPetInfoScreenParameter(PetInfo info) : ScreenParameter { public PetInfo info = info; }
public partial class UIPetInfoScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPetInfo, p);
public partial class UIPetAddInstallScreenParameter(long petId, long petIndex, Role role, int itemType) : ScreenParameter
{
    public long petId = petId, petIndex = petIndex;
    public Role role = role;
    public int itemType = itemType;
}

public partial class UIPetAddInstallScreen(ScreenParameter? p) : ScreenBase(UIConst.UIInstallInscription, p);
