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

public partial class UIPetPropertyScreenParameter(PetInfo? pet) : ScreenParameter { public PetInfo? pet = pet; }
public partial class UIPetPropertyCtrl : UISubCtrlBase
{
    public List<Label> initial = [], now = [], forecast = [], growth = [];
    [Optional] public Label? allGrow, power, power2;
    [Optional] public ButtonBase? grow;
    [Optional] public Node? pos;
    public bool isOn;
}

public partial class UIPetPropertyScreen(UISubCtrlBase control, ScreenParameter? p) : Sub<UIPetPropertyCtrl>(control, p);
public partial class UIPetInscriptionCtrl : UISubCtrlBase { public Image icon; public ButtonBase add; }
public partial class UIPetInscriptionScreen(UISubCtrlBase control, ScreenParameter? p) : Sub<UIPetInscriptionCtrl>(control, p)
{
    public void Updata(PetInfo? pet, int slot, Role role) { }
}
