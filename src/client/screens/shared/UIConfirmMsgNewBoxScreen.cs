/*
 * Adds to the shared question box a code that must be typed before a yes counts. Open lets
 * ConfirmBox fill in the question and wire its buttons, then shows a code. The base calls
 * IsAllowed on each confirming click, and a false leaves the question standing.
 */
namespace Client;

public record UIConfirmMsgNewBoxScreenParameter : UIConfirmMsgBoxScreenParam
{
    public UIConfirmMsgNewBoxScreenParameter(string content, Action<EResult>? onResult, Action? onClose,
        EBoxStyle boxStyle, bool isCanClose)
        : base(content, onResult, onClose, boxStyle, isCanClose) { }

    public UIConfirmMsgNewBoxScreenParameter(string content, Action<EResult>? onResult, EButtonType btnYes, EButtonType btnNo,
        string btnYesText, string btnNoText, bool isCanClose)
        : base(content, onResult, btnYes, btnNo, btnYesText, btnNoText, isCanClose) { }
}

public class UIConfirmMsgNewBoxCtrl : UIConfirmMsgBoxCtrl
{
    public Label txtYZM;
    public ButtonBase btnShuaXin;
    public TextField inputField;
}

/// <summary>A question whose yes counts only with the code that the box shows.</summary>
[OneByOne]
public class UIConfirmMsgNewBoxScreen() : ConfirmBox<UIConfirmMsgNewBoxCtrl>(UIConst.UIConfirmMsgNewBox)
{
    private const int Digits = 5;
    private string m_Code = "";

    protected override void Loaded() => Life.Atlas("uispr_confirmmsgnewbox");

    protected override void Open()
    {
        base.Open();
        Now.On(m_Ctrl.btnShuaXin.Clicked, SetCode);
        SetCode();
        m_Ctrl.inputField.Begin();
    }

    protected override bool IsAllowed()
    {
        // Compared as numbers, so for the code 00427 both 00427 and 427 are accepted. Text that is
        // no number is refused like a wrong code.
        if (long.TryParse(m_Ctrl.inputField.Text, out var typed) && typed == long.Parse(m_Code))
            return true;
        Tip(TextId.WrongNumber);
        return false;
    }

    /// <summary>
    /// Label and m_Code are set in one step, so the code checked is the one on show. It is kept as
    /// text to preserve leading zeros.
    /// </summary>
    private void SetCode() => m_Ctrl.txtYZM.Text = m_Code = string.Concat(Enumerable.Range(0, Digits).Select(_ => Rng.Int(0, 10)));
}
