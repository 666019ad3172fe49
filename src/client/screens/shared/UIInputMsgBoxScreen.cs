namespace Client;

public record UIInputMsgBoxScreenParam(string Name, string content, Action<string>? onConfirm, Action? onCancel, string btnOkTxt,
    string btnCancelTex) : ScreenParameter
{
    /// <summary>What stands in the field from the start.</summary>
    public string Typed = "";

    /// <summary>Closes the box once what was typed has been taken. Without it OK does.</summary>
    public Action<Scope, Action>? Taken;
}

public class UIInputMsgBoxCtrl : UICtrlBase
{
    public Label txt, content, btnOkTxt, btnCancelTxt;
    public TextField m_Input;
    public ButtonBase btnOk, btnCancel;
}

/// <summary>Asks for one text.</summary>
public class UIInputMsgBoxScreen() : Screen<UIInputMsgBoxCtrl, UIInputMsgBoxScreenParam>(UIConst.UIInputMsgBox)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnCancel.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnOk.Clicked, () =>
        {
            m_Param?.onConfirm?.Invoke(m_Ctrl.m_Input.Text);
            if (m_Param?.Taken == null)
                CloseSelf();
        });
        if (m_Param is not { } asked)
            return;
        asked.Taken?.Invoke(Now, CloseSelf);
        m_Ctrl.txt.Text = asked.Name;
        m_Ctrl.content.Text = asked.content;
        m_Ctrl.m_Input.Text = asked.Typed;
        // What is renamed next has another name so far.
        Now.Keeps(UIConst.UIInputMsgBox + asked.content + asked.Typed, () => m_Ctrl.m_Input.Text, text => m_Ctrl.m_Input.Text = text);
        m_Ctrl.m_Input.Begin();
        if (!string.IsNullOrEmpty(asked.btnOkTxt))
            m_Ctrl.btnOkTxt.Text = asked.btnOkTxt;
        if (!string.IsNullOrEmpty(asked.btnCancelTex))
            m_Ctrl.btnCancelTxt.Text = asked.btnCancelTex;
    }
}
