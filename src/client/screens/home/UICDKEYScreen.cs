namespace Client;

public class UICDKEYCtrl : UICtrlBase
{
    public ButtonBase btnClose;
    public TextField input;
    public ButtonBase exchange;
    public UIImgHuanPi huanPi;
}

/// <summary>Takes a gift code.</summary>
public class UICDKEYScreen(ScreenParameter? p) : Screen<UICDKEYCtrl>(UIConst.UICDKEY, p)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        Now.On(m_Ctrl.exchange.Clicked, () =>
        {
            if (m_Ctrl.input.Text.Length > 0)
                ClientSendProtocolMsg.SendRoleCDKEY(m_Ctrl.input.Text, ShownRid);
            else
                Tip(TextId.EnterTextFirst);
        });
        Now.Keeps(UIConst.UICDKEY, () => m_Ctrl.input.Text, text => m_Ctrl.input.Text = text);
        m_Ctrl.input.Begin();
    }
}
