namespace Client;

public class UIInputNumberPopupParameter(bool isShow) : ScreenParameter
{
    public bool isShow = isShow;

    /// <summary>Hears the numbers alone; without it everyone who listens for typed numbers does.</summary>
    public Action<long>? typed;
}

public class UIInputNumberPopupCtrl : UICtrlBase
{
    public List<ButtonBase> btnList = [];
    public ButtonBase btnEnter, btnEsc;
    public Label txtNum;
    public UIImgHuanPi huanPi;
}

/// <summary>A keypad that tells the number typed so far after every key.</summary>
public class UIInputNumberPopupScreen(ScreenParameter? p)
    : Screen<UIInputNumberPopupCtrl, UIInputNumberPopupParameter>(UIConst.UIInputNumberPopup, p)
{
    private const int MaxDigits = 10;
    private string _input = "";

    public override void OnKeys() => Press(m_Ctrl.btnList, m_Ctrl.btnEsc, m_Ctrl.btnEnter);

    protected override void Loaded() => Life.Atlas("uispr_uiinputnumberpopup");

    protected override void Open()
    {
        CloseWithOpener(Now);
        _input = "";
        m_Ctrl.txtNum.Text = "0";
        for (var i = 0; i < m_Ctrl.btnList.Count; i++)
        {
            var digit = i;
            Now.On(m_Ctrl.btnList[i].Clicked, () =>
            {
                if (_input.Length < MaxDigits)
                    Type(_input + digit);
                else
                    Tip(TextId.LargestNumberReached);
            });
        }

        Now.On(m_Ctrl.btnEnter.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnEsc.Clicked, () =>
        {
            if (_input.Length > 0)
                Type(_input[..^1]);
        });
    }

    private void Type(string input)
    {
        _input = input;
        m_Ctrl.txtNum.Text = input.Length == 0 ? "0" : input;
        var number = input.Length == 0 ? 0 : long.Parse(input);
        if (m_Param?.typed is { } typed)
            typed(number);
        else
            EventManager.OnInputNumber.BroadcastMessage(number);
    }

    /// <summary>The keyboard presses the buttons of a keypad.</summary>
    internal static void Press(List<ButtonBase> digits, ButtonBase back, ButtonBase enter)
    {
        foreach (var key in Keys.Strokes.ToList())
        {
            var button = key switch
            {
                Key.Back => back,
                Key.Enter => enter,
                _ => digits.ElementAtOrDefault(key - Key.D0),
            };
            button?.Clicked.Raise();
        }
    }
}
