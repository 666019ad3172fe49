namespace Client;

// What others open of the windows that are still to be built.
public partial class UISwapSpiritStoneScreen(ScreenParameter? p) : ScreenBase(UIConst.UISwapSpiritStone, p);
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
public partial class UIPetZhuFuScreenParameter(PetInfo pet, Role role) : ScreenParameter { public PetInfo pet = pet; public Role role = role; }
public partial class UIPetZhuFuScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPetZhuFu, p);
public partial class UIPetRiseScreenParameter(PetInfo pet, int petIndex, Role role) : ScreenParameter { public PetInfo pet = pet; public int petIndex = petIndex; public Role role = role; }
public partial class UIPetRiseScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPetRise, p);
public partial class UIPetNewHuiLuScreenParameter(PetInfo pet, int petIndex, Role role) : ScreenParameter { public PetInfo pet = pet; public int petIndex = petIndex; public Role role = role; }
public partial class UIPetNewHuiLuScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPetNewHuiLu, p);
public partial class UIPetMeltedScreenParameter(PetInfo pet, int petIndex, Role role) : ScreenParameter { public PetInfo pet = pet; public int petIndex = petIndex; public Role role = role; }
public partial class UIPetMeltedScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPetMelted, p);
public partial class UIHuiLuScreenParameter(PetInfo Pet, Role role) : ScreenParameter { public PetInfo Pet = Pet; public Role role = role; }
public partial class UIHuiLuScreen(ScreenParameter? p) : ScreenBase(UIConst.UIHuiLu, p);
public partial class UIFeedMMScreenParameter(PetInfo petInfo) : ScreenParameter { public PetInfo petInfo = petInfo; }
public partial class UIFeedMMScreen(ScreenParameter? p) : ScreenBase(UIConst.UIFeedMM, p);
public partial class UIXiShuiScreenParameter(PetInfo pet, Role role) : ScreenParameter { public PetInfo pet = pet; public Role role = role; }
public partial class UIXiShuiScreen(ScreenParameter? p) : ScreenBase(UIConst.UIXiSui, p);
public partial class UIWeiYangPetScreenParameter(PetInfo petInfo, Role role) : ScreenParameter { public PetInfo petInfo = petInfo; public Role role = role; }
public partial class UIWeiYangPetScreen(ScreenParameter? p) : ScreenBase(UIConst.UIWeiYangPet, p);
public partial class UIPetSynthesisParameter(int m_makeScId, Role role) : ScreenParameter { public int m_makeScId = m_makeScId; public Role role = role; }
public partial class UIPetSynthesisScreen(ScreenParameter? p) : ScreenBase(UIConst.UIPetSynthesis, p);
public partial class UIPetSynthesisItemCtrl : UISubCtrlBase { public UICommonItemCtrl commonItemCtrl; public CommonPetCtrl CommonPetCtrl; [Optional] public Label? symbolNum, symbolName; }
public partial class UIPetSynthesisItemScreen(UISubCtrlBase control, ScreenParameter? p) : Sub<UIPetSynthesisItemCtrl>(control, p) { public void UpdataItem(requireInfo info) { } }
