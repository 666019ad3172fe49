namespace Client;

public class UIInputNumberPopupParameter(bool isShow) : ScreenParameter
{
    public bool isShow = isShow;

    /// <summary>What the opener has made of what was typed.</summary>
    public Func<long>? number;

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

/// <summary>A keypad that tells the number typed so far after every key, and shows which one its opener takes.</summary>
public class UIInputNumberPopupScreen(ScreenParameter? p)
    : Screen<UIInputNumberPopupCtrl, UIInputNumberPopupParameter>(UIConst.UIInputNumberPopup, p)
{
    private const float SecondsToFollow = 0.1f;

    private long _typed, _taken;

    public override void OnKeys() => Press(m_Ctrl.btnList, m_Ctrl.btnEsc, m_Ctrl.btnEnter);

    protected override void Loaded() => Life.Atlas("uispr_uiinputnumberpopup");

    protected override void Open()
    {
        CloseWithOpener(Now);
        var isFresh = true;
        Show(m_Param?.number?.Invoke() ?? 0);
        foreach (var (digit, key) in m_Ctrl.btnList.Index())
            Now.On(key.Clicked, () =>
            {
                // The first digit begins a new number.
                var number = (isFresh ? 0 : 10 * _typed) + digit;
                isFresh = false;
                if (number <= TypedNumber.Largest)
                    Type(number);
                else
                    Tip(TextId.LargestNumberReached);
            });

        Now.On(m_Ctrl.btnEnter.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnEsc.Clicked, () =>
        {
            isFresh = false;
            if (_typed > 0)
                Type(_typed / 10);
        });
        Now.Own(Scheduler.Get(m_Ctrl, -1, SecondsToFollow, () =>
        {
            if (m_Param?.number?.Invoke() is { } now && now != _taken)
                Show(now);
        }).StartScheduler());
    }

    private void Show(long number)
    {
        _typed = _taken = number;
        m_Ctrl.txtNum.Text = $"{number}";
    }

    private void Type(long number)
    {
        if (m_Param?.typed is { } typed)
            typed(number);
        else
            EventManager.OnInputNumber.BroadcastMessage(number);
        Show(m_Param?.number?.Invoke() ?? number);
        _typed = Math.Min(number, _taken);                                 // what is too small yet may still grow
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
