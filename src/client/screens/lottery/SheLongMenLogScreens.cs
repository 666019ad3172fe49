/*
 * Opens three windows of the card game by their layouts, with almost no behaviour behind them.
 * Only the log screen overrides Open, and it binds an empty list to its layout; the other two
 * declare their controls and leave the rest to Screen.
 */
namespace Client;

// Windows of the gate game that have nothing to tell yet: the table keeps no log and has a single room.
public class UISheLongMenLogCtrl : UICtrlBase
{
    public ToggleBase tog1, tog2;
    public ReuseLayout reuseLayout;
}
public class UISheLongMenLogScreen() : Screen<UISheLongMenLogCtrl>(UIConst.UISheLongMenLog)
{
    protected override void Open()
    {
        // With no rows given there is no record to show, so the cell's Fill can stay empty.
        new Rows<object>(Now, m_Ctrl.reuseLayout, typeof(UISheLongMenLogItemScreen), row => row).Show([]);
    }
}

public class UISheLongMenLogItemCtrl : UISubCtrlBase { public Label txtTime; public ButtonBase btn; }
public class UISheLongMenLogItemScreen : Cell<UISheLongMenLogItemCtrl, object>
{
    protected override void Fill() { }
}

public class UISheLongMenZuTuanLogCtrl : UICtrlBase
{
    public Label txtLun, txtYuer, txtIsYes;
    public ReuseLayout reuseLayout;
}
public class UISheLongMenZuTuanLogScreen() : Screen<UISheLongMenZuTuanLogCtrl>(UIConst.UISheLongMenZuTuanLog);

public class UISheLongMenFangCtrl : UICtrlBase
{
    public Label txtTittle;
    public ToggleBase tog1, tog2, tog3, tog4;
}
public class UISheLongMenFangScreen() : Screen<UISheLongMenFangCtrl>(UIConst.UISheLongMenFang);
