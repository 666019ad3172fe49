namespace Client;

// Windows of the gate game that have nothing to tell yet: the table keeps no log and has a single room.
public class UISheLongMenLogCtrl : UICtrlBase
{
    public ButtonBase btnClose;
    public ToggleBase tog1, tog2;
    public ReuseLayout reuseLayout;
    public UIImgHuanPi huanPi;
}
public class UISheLongMenLogScreen(ScreenParameter? p) : Screen<UISheLongMenLogCtrl>(UIConst.UISheLongMenLog, p)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        new Rows<object>(Now, m_Ctrl.reuseLayout, typeof(UISheLongMenLogItemScreen), row => row).Show([]);
    }
}

public class UISheLongMenLogItemCtrl : UISubCtrlBase { public Label txtTime; public ButtonBase btn; }
public class UISheLongMenLogItemScreen(UISubCtrlBase control, ScreenParameter? p) : Cell<UISheLongMenLogItemCtrl, object>(control, p)
{
    protected override void Fill() { }
}

public class UISheLongMenZuTuanLogCtrl : UICtrlBase
{
    public ButtonBase btnClose;
    public Label txtLun, txtYuer, txtIsYes;
    public ReuseLayout reuseLayout;
}
public class UISheLongMenZuTuanLogScreen(ScreenParameter? p) : Screen<UISheLongMenZuTuanLogCtrl>(UIConst.UISheLongMenZuTuanLog, p)
{
    protected override void Open() => Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
}

public class UISheLongMenFangCtrl : UICtrlBase
{
    public ButtonBase btnClose;
    public Label txtTittle;
    public ToggleBase tog1, tog2, tog3, tog4;
}
public class UISheLongMenFangScreen(ScreenParameter? p) : Screen<UISheLongMenFangCtrl>(UIConst.UISheLongMenFang, p)
{
    protected override void Open() => Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
}
