namespace Client;

public record UITipMsgBoxScreenParam(string content) : ScreenParameter;
public class UITipMsgBoxCtrl : UICtrlBase { public Node content; public Label mTxt; }

/// <summary>One text until there was time to read it. The box stays open, hidden, for the next one.</summary>
public class UITipMsgBoxScreen() : Screen<UITipMsgBoxCtrl, UITipMsgBoxScreenParam>(UIConst.UITipMsgBox)
{
    private Scheduler? scheduler;

    protected override void Open()
    {
        Now.Own(() => scheduler?.StopScheduler());
        if (m_Param != null)
            SetContent(m_Param.content);
    }

    public void SetContent(string text)
    {
        m_Ctrl.content.SetActiveEx(true);
        m_Ctrl.mTxt.Text = text;
        scheduler?.StopScheduler();
        scheduler = Scheduler.DaleyScheduler(Reading.Seconds(text), () => m_Ctrl.content.SetActiveEx(false));
    }
}
