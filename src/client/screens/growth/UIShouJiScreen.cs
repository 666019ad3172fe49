namespace Client;

public class UIShouJiCtrl : UICtrlBase
{
    public ToggleBase toggle1, toggle2, toggle3;
    public UIShouJiTijiaoCtrl JiTijiaoCtrl;
    public UIShouJiPetCtrl JiPetCtrl;
    public UIShouJiMyCtrl ShouJiMyCtrl;
}

/// <summary>The collection of pets: what each series asks for, all pets that can be collected, and an album of photos.</summary>
public class UIShouJiScreen() : Screen<UIShouJiCtrl>(UIConst.UIShouJi)
{
    protected override void Open()
    {
        m_Ctrl.JiTijiaoCtrl.Use<UIShouJiTijiaoScreen>();
        m_Ctrl.JiPetCtrl.Use<UIShouJiPetScreen>();
        m_Ctrl.ShouJiMyCtrl.Use<UIShouJiMyScreen>();
        Now.WhenOn(m_Ctrl.toggle1.Changed, () => SetMode(1));
        Now.WhenOn(m_Ctrl.toggle2.Changed, () => SetMode(2));
        Now.WhenOn(m_Ctrl.toggle3.Changed, () => SetMode(3));
        m_Ctrl.toggle1.NewIsOn = true;
    }

    public void SetMode(int num)
    {
        m_Ctrl.JiTijiaoCtrl.SetActiveEx(num == 1);
        m_Ctrl.JiPetCtrl.SetActiveEx(num == 2);
        m_Ctrl.ShouJiMyCtrl.SetActiveEx(num == 3);
    }
}
