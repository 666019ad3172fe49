/*
 * Builds a number as text, key by key, and reports its value after each change. Open shows the
 * opener's number and wires the buttons. Digits and back go through Type, which shows the text and
 * then reports it, while Show only changes the display. OnKeys turns keyboard strokes into clicks
 * on the same buttons, so both ways of typing share the handlers.
 */
namespace Client;

public record UIInputNumberPopupParameter(bool isShow) : ScreenParameter
{
    /// <summary>What the opener has until something is typed.</summary>
    public Func<long>? number;

    /// <summary>Hears the numbers alone; without it everyone who listens for typed numbers does.</summary>
    public Action<long>? typed;
}

public class UIInputNumberPopupCtrl : UICtrlBase
{
    public List<ButtonBase> btnList = [];
    public ButtonBase btnEnter, btnEsc;
    public Label txtNum;
}

/// <summary>A keypad that tells the number typed so far after every key.</summary>
public class UIInputNumberPopupScreen() : Screen<UIInputNumberPopupCtrl, UIInputNumberPopupParameter>(UIConst.UIInputNumberPopup)
{
    /// <summary>
    /// The largest number is 9999999999, which fits a long but not an int.
    /// </summary>
    private const int MostDigits = 10;

    private string _typed = "";

    internal override ScreenBase? Beside => Below;

    public override void OnKeys() => Press(m_Ctrl.btnList, m_Ctrl.btnEsc, m_Ctrl.btnEnter);

    protected override void Loaded() => Life.Atlas("uispr_uiinputnumberpopup");

    protected override void Open()
    {
        CloseWithOpener(Now);
        var isFresh = true;
        // Null, zero and negative numbers leave the text empty, which is displayed as 0. Show
        // reports nothing, so opening alone doesn't count as typing.
        Show(m_Param?.number?.Invoke() is > 0 and var number ? $"{number}" : "");
        foreach (var (digit, key) in m_Ctrl.btnList.Index())
            Now.On(key.Clicked, () =>
            {
                // The first digit begins a new number.
                var typed = isFresh ? "" : _typed;
                isFresh = false;
                if (typed.Length < MostDigits)
                    Type($"{typed}{digit}");
                else
                    Tip(TextId.LargestNumberReached);
            });

        Now.On(m_Ctrl.btnEnter.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnEsc.Clicked, () =>
        {
            // Back edits the opener's number instead of replacing it: with 25 shown, back and then
            // 3 give 23, while 3 alone gives 3.
            isFresh = false;
            if (_typed.Length > 0)
                Type(_typed[..^1]);
        });
    }

    private void Show(string typed)
    {
        _typed = typed;
        m_Ctrl.txtNum.Text = typed.Length > 0 ? typed : "0";
    }

    private void Type(string digits)
    {
        Show(digits);
        var number = digits.Length > 0 ? long.Parse(digits) : 0;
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
            // A stroke outside the digit list, also one below D0, yields null and presses nothing.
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
