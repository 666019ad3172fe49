namespace Client;

public class UINetMsgScreenParam(string msg, float duration) : ScreenParameter
{
    public string msg = msg;
    public float duration = duration;
}

public class UINetMsgCtrl : UICtrlBase { public Image img; public Label txt; public UIImgHuanPi huanPi; }

/// <summary>Tells that the network is busy, for a time.</summary>
public class UINetMsgScreen(ScreenParameter? p) : Screen<UINetMsgCtrl, UINetMsgScreenParam>(UIConst.UINetMsg, p)
{
    private const float SecondsToTurn = 2;

    protected override void Open()
    {
        if (m_Param == null)
            return;
        m_Ctrl.txt.Text = m_Param.msg;
        Now.Own(Tween.Turn(m_Ctrl.img.Node, -360, SecondsToTurn).With(Ease.Linear).Loops(-1).Kill);
        Now.Own(Scheduler.DaleyScheduler(m_Param.duration, CloseSelf));
    }
}
