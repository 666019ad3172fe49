namespace Client;

/// <summary>
/// The game's button: it gives way under the finger, clicks audibly, can be held for a long press or for repeated
/// clicks, and can be locked for some seconds. All of that runs on real time.
/// </summary>
public partial class ButtonBase : Button
{
    private const double LongPress = 1;

    public bool m_NoResize, m_PressClick;
    public float m_PressInterval = 0.5f;

    private Action? _longPressed;
    private double _nextInterval, _longPressAt, _repeatAt;
    private float _countDown;
    private bool _greyed, _hasRepeated;
    private Vector3? _restingScale;

    public bool IsLocked => _countDown > 0;

    public override bool Answers => Interactable && !IsLocked && Node.Get<UIGrey>() is not { isHui: true };

    /// <summary>As the main button of a window is drawn.</summary>
    public bool IsGolden { get; internal set; }

    /// <summary>What a field for a number shows, for the keyboard.</summary>
    internal TypedNumber? Number { get; set; }

    public void NoResize() => m_NoResize = true;
    public void PressClick() => m_PressClick = true;

    public override void PointerDown(PointerEvent e)
    {
        if (m_NoResize || IsLocked)
            return;
        _restingScale ??= Node.LocalScale;
        Node.LocalScale = _restingScale.Value * 0.95f;
        _longPressAt = Clock.Now + LongPress;
        _repeatAt = m_PressClick ? Clock.Now + m_PressInterval : 0;
        _hasRepeated = false;
    }

    public override void PointerUp(PointerEvent e)
    {
        Release();
        if (m_NoResize || IsLocked)
            return;
        PlayReleased();
    }

    /// <summary>Letting go after repeated clicks is none of its own.</summary>
    public override void PointerClick(PointerEvent e)
    {
        if (!IsLocked && !_hasRepeated)
            base.PointerClick(e);
        _hasRepeated = false;
    }

    protected virtual void PlayReleased() => Sound.PlayButtonClick();

    protected override void OnDisabled() => Release();

    protected override void OnFrame()
    {
        if (Interactable == _greyed)
            Node.SetGrey(_greyed = !Interactable);
        if (IsLocked && Clock.Now >= _nextInterval)
        {
            _nextInterval = Clock.Now + 1;
            _countDown--;
        }

        if (_longPressAt > 0 && Clock.Now >= _longPressAt)
        {
            _longPressAt = 0;
            _longPressed?.Invoke();
        }

        // After a hitch the clicks that were missed are not made up for.
        _repeatAt = _repeatAt > 0 ? Math.Max(_repeatAt, Clock.Now - 0.1) : 0;
        while (_repeatAt > 0 && Clock.Now >= _repeatAt && Interactable)
        {
            _repeatAt += Clock.FixedStep;
            _hasRepeated = true;
            Clicked.Raise();
        }
    }

    private void Release()
    {
        (_longPressAt, _repeatAt) = (0, 0);
        if (_restingScale is { } scale)
            Node.LocalScale = scale;
        _restingScale = null;
    }
}

/// <summary>A button that closes a window, and sounds like it.</summary>
public class ButtonCloseBase : ButtonBase
{
    protected override void PlayReleased() => Sound.PlayWindowsClose();
}

public class ButtonNoResize : Component
{
    protected override void OnStarted() => Node.Get<ButtonBase>()?.NoResize();
}

public class ButtonPressClick : Component
{
    protected override void OnStarted() => Node.Get<ButtonBase>()?.PressClick();
}

public enum EButtonType { B1, B2, B3, B4, B5, B6, B7, B8, B9, B10, B11, B12, B13, B14, B15, B16 }

[Setting]
public class ButtonData
{
    public EButtonType buttonType;
    public Vector2 ButtonSize;
    public ETextColor txtColor;
    public ETextSize txtSize;
    public ETextOutLine txtOnline;
    public Sprite? spr;
}

[Setting]
public class ButtonConfig
{
    public List<ButtonData>? buttonList;

    public ButtonData? GetButtonData(EButtonType type) => buttonList?.Find(b => b.buttonType == type);
}

public class ButtonStyle : Component
{
    public EButtonType buttonType;
    public ButtonConfig? buttonConfig;
    public ButtonBase? btn;
    public RichTextConfig? txt;
    public Image? img;
}
