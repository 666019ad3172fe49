namespace Client;

public record UIBattleCmdSelectPromptParam(EBattleCmdType button, string name) : ScreenParameter;
public class UIBattleCmdSelectPromptCtrl : UICtrlBase { public UIImgHuanPi huanPi; public Label txtTip; public ButtonBase btnCancel; }

/// <summary>Asks for a click on a fighter.</summary>
public class UIBattleCmdSelectPromptScreen(ScreenParameter? p)
    : Screen<UIBattleCmdSelectPromptCtrl, UIBattleCmdSelectPromptParam>(UIConst.UIBattleCmdSelectPrompt, p)
{
    public override bool OnEscape()
    {
        m_Ctrl.btnCancel.Clicked.Raise();
        return true;
    }

    protected override void Open()
    {
        m_Ctrl.txtTip.Text = $"{m_Param?.name}\n{Text(TextId.ChooseTarget)}".Trim();
        Now.On(m_Ctrl.btnCancel.Clicked, () => BattleCmdScreens.GiveUp(m_Param?.button ?? EBattleCmdType.Attack));
    }
}
