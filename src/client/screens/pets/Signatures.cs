/*
 * Carries what a caller picked, such as a pet, its role or an item type, into a window. Each
 * parameter class keeps its constructor arguments in public fields, and each window passes its
 * UIConst key and that parameter on to its base class.
 */
namespace Client;

// What others open of the windows that are still to be built.
public partial class UIPetAddInstallScreenParameter(long petId, long petIndex, Role role, int itemType) : ScreenParameter
{
    /// <summary>
    /// The initializers copy the constructor arguments into fields of the same names, so whoever
    /// holds the parameter can read and change them later.
    /// </summary>
    public long petId = petId, petIndex = petIndex;
    public Role role = role;
    public int itemType = itemType;
}

public partial class UIPetAddInstallScreen(ScreenParameter? p) : ScreenBase(UIConst.UIInstallInscription, p);

public partial class UIPetInscriptionCtrl : UISubCtrlBase { public Image icon; public ButtonBase add; }
public partial class UIPetInscriptionScreen(UISubCtrlBase control, ScreenParameter? p) : Sub<UIPetInscriptionCtrl>(control, p)
{
    public void Updata(PetInfo? pet, int slot, Role role) { }
}
public partial class UIMaeltTipsScreenParameter(PetInfo petInfo, Role role) : ScreenParameter { public PetInfo petInfo = petInfo; public Role role = role; }
public partial class UIMaeltTipsScreen(ScreenParameter? p) : ScreenBase(UIConst.UIMaeltTips, p);
public partial class UIMMSeeScreenParameter(Role role, PetInfo pet) : ScreenParameter { public Role role = role; public PetInfo pet = pet; }
public partial class UIMMSeeScreen(ScreenParameter? p) : ScreenBase(UIConst.UIMMSee, p);
