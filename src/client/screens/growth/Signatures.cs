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
