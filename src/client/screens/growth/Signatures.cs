namespace Client;

// What others open of the windows that are still to be built.
public partial class UIShouJiScreen(ScreenParameter? p) : ScreenBase(UIConst.UIShouJi, p);
public partial class UISelectPetScreenParameter(int itemIndex, Role role) : ScreenParameter
{
    public int itemIndex = itemIndex;
    public Role role = role;
}

public partial class UISelectPetScreen(ScreenParameter? p) : ScreenBase(UIConst.UISelectPet, p);
public partial class UISelectQingHuaScreenParameter(int itemIndex, Role role) : ScreenParameter
{
    public int itemIndex = itemIndex;
    public Role role = role;
}

public partial class UISelectQingHuaScreen(ScreenParameter? p) : ScreenBase(UIConst.UISelectQiangHua, p);
public partial class UIXiShuiScreenParameter(PetInfo pet, Role role) : ScreenParameter { public PetInfo pet = pet; public Role role = role; }
public partial class UIXiShuiScreen(ScreenParameter? p) : ScreenBase(UIConst.UIXiSui, p);
public partial class UIPetSynthesisParameter(int m_makeScId, Role role) : ScreenParameter { public int m_makeScId = m_makeScId; public Role role = role; }
public partial class UIPetSynthesisScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPetSynthesis, p);
public partial class UIPetSynthesisItemCtrl : UISubCtrlBase { public UICommonItemCtrl commonItemCtrl; public CommonPetCtrl CommonPetCtrl; [Optional] public Label? symbolNum, symbolName; }
public partial class UIPetSynthesisItemScreen(UISubCtrlBase control, ScreenParameter? p) : Sub<UIPetSynthesisItemCtrl>(control, p) { public void UpdataItem(requireInfo info) { } }
