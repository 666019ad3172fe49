namespace Client;

public class UIRollTipsRadioCtrl : UICtrlBase { public UIFlapScreenCtrl FlapScreenCtrl; public Node origon, end; public float space; }
public class UIFlapScreenCtrl : UISubCtrlBase { public Label txtContent; }

/// <summary>Tips that slide across a strip one after another.</summary>
public partial class UIRollTipsRadioScreen(ScreenParameter? p) : Screen<UIRollTipsRadioCtrl>(UIConst.UIRollTipsRadio, p)
{
    protected override void Loaded() => m_Ctrl.FlapScreenCtrl.SetActiveEx(false);
    protected override void Open() { }
}

public partial class UIFlapScreen(UISubCtrlBase control, ScreenParameter? p) : Sub<UIFlapScreenCtrl>(control, p)
{
    public override void OnDestroy()
    {
        base.OnDestroy();
        ctrl?.Node.Destroy();
    }
}
