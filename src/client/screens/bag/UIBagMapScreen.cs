namespace Client;

public partial class UIBagMapScreenParameter(Role role) : ScreenParameter { public Role role = role; }
public partial class UIBagMapCtrl : UISubCtrlBase;

public partial class UIBagMapScreen(UISubCtrlBase control, ScreenParameter? p) : Page<UIBagMapCtrl, UIBagMapScreenParameter>(control, p)
{
    protected override void Open() { }
    public void SetRole(Role shown) { }
}
