namespace Client;

public record UIRefineryManualTipsScreenParameter : ScreenParameter
{
    public TextId id;
    public string? str;

    public UIRefineryManualTipsScreenParameter(string? str) => (this.str, id) = (str, TextId.None);
    public UIRefineryManualTipsScreenParameter(TextId id) => this.id = id;
}

public class UIRefineryManualTipsCtrl : UICtrlBase { public Label symbolText; public Node rect; }

/// <summary>A text in a panel that grows with it. The help buttons of many windows open it.</summary>
public class UIRefineryManualTipsScreen()
    : Screen<UIRefineryManualTipsCtrl, UIRefineryManualTipsScreenParameter>(UIConst.UIRefineryManualTips)
{
    protected override void Open()
    {
        m_Ctrl.symbolText.Text = m_Param is { id: > TextId.None } ? Text(m_Param.id) : m_Param?.str ?? "";
        Layout.Settle(m_Ctrl.rect);
    }
}
