/*
 * Hides the strip's FlapScreenCtrl on loading, and removes a tip's node along with the tip.
 */
namespace Client;

public class UIRollTipsRadioCtrl : UICtrlBase { public UIFlapScreenCtrl FlapScreenCtrl; public Node origon, end; public float space; }
public class UIFlapScreenCtrl : UISubCtrlBase { public Label txtContent; }

/// <summary>Tips that slide across a strip one after another.</summary>
public partial class UIRollTipsRadioScreen() : Screen<UIRollTipsRadioCtrl>(UIConst.UIRollTipsRadio)
{
    protected override void Loaded() => m_Ctrl.FlapScreenCtrl.SetActiveEx(false);
}

public partial class UIFlapScreen : Sub<UIFlapScreenCtrl>
{
    public override void OnDestroy()
    {
        base.OnDestroy();
        // Without this the node would outlive its screen; a tip that has no ctrl is passed over.
        ctrl?.Node.Destroy();
    }
}
