/*
 * Shows a message with an endlessly turning image until its time is up or the player closes it.
 * The OK button does the same as a click on the mask and runs putAway, while the timer closes
 * without it.
 */
namespace Client;

public record UINetMsgScreenParam(string msg, float duration) : ScreenParameter
{
    /// <summary>What the player can do about it, if anything.</summary>
    public Action? putAway, leave;
}

public class UINetMsgCtrl : UICtrlBase
{
    public Image img;
    public Label txt;
    public Node ways;
    public ButtonBase btnOk, btnLeave;
}

/// <summary>Tells that the network is busy, for a time.</summary>
public class UINetMsgScreen() : Screen<UINetMsgCtrl, UINetMsgScreenParam>(UIConst.UINetMsg)
{
    private const float SecondsToTurn = 2;

    protected override bool ComesByItself => m_Param?.leave != null;

    public override void OnClickMask()
    {
        m_Param?.putAway?.Invoke();
        CloseSelf();
    }

    protected override void Open()
    {
        if (m_Param == null)
            return;
        m_Ctrl.txt.Text = m_Param.msg;
        m_Ctrl.ways.Active = m_Param.leave != null;
        Now.On(m_Ctrl.btnOk.Clicked, OnClickMask);
        Now.On(m_Ctrl.btnLeave.Clicked, () =>
        {
            // The box is closed before leave runs.
            CloseSelf();
            m_Param.leave?.Invoke();
        });
        // The turn loops without end, so Now has to own its Kill to stop it.
        Now.Own(Tween.Turn(m_Ctrl.img.Node, -360, SecondsToTurn).With(Ease.Linear).Loops(-1).Kill);
        Now.Own(Scheduler.DaleyScheduler(m_Param.duration, CloseSelf));
    }
}
