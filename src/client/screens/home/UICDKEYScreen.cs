/*
 * Sends the typed gift code for the shown role, or asks for text if the field is empty.
 */
namespace Client;

public class UICDKEYCtrl : UICtrlBase
{
    public TextField input;
    public ButtonBase exchange;
}

/// <summary>Takes a gift code.</summary>
public class UICDKEYScreen() : Screen<UICDKEYCtrl>(UIConst.UICDKEY)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.exchange.Clicked, () =>
        {
            if (m_Ctrl.input.Text.Length > 0)
                ClientSendProtocolMsg.SendRoleCDKEY(m_Ctrl.input.Text, ShownRid);
            else
                Tip(TextId.EnterTextFirst);
        });
        // One function reads the text to be kept, the other puts it back into the field.
        Now.Keeps(UIConst.UICDKEY, () => m_Ctrl.input.Text, text => m_Ctrl.input.Text = text);
        m_Ctrl.input.Begin();
    }
}
