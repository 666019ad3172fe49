/*
 * Asks the player to click a target for the command just chosen. Escape raises the cancel button's
 * click, so both ways out run GiveUp for the button that led here.
 */
namespace Client;

public record UIBattleCmdSelectPromptParam(EBattleCmdType button, string name) : ScreenParameter;
public class UIBattleCmdSelectPromptCtrl : UICtrlBase { public Label txtTip; public ButtonBase btnCancel; }

/// <summary>Asks for a click on a fighter.</summary>
public class UIBattleCmdSelectPromptScreen()
    : Screen<UIBattleCmdSelectPromptCtrl, UIBattleCmdSelectPromptParam>(UIConst.UIBattleCmdSelectPrompt)
{
    public override bool OnEscape()
    {
        m_Ctrl.btnCancel.Clicked.Raise();
        return true;
    }

    protected override void Open()
    {
        // Trim removes the leading line break when the name is empty.
        m_Ctrl.txtTip.Text = $"{m_Param?.name}\n{Text(TextId.ChooseTarget)}".Trim();
        Now.On(m_Ctrl.btnCancel.Clicked, () => BattleCmdScreens.GiveUp(m_Param?.button ?? EBattleCmdType.Attack));
    }
}
