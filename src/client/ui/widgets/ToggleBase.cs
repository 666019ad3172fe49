namespace Client;

public class ToggleBase : Toggle
{
    /// <summary>Setting it always raises the change event once, so that a page whose tab is on already is filled again.</summary>
    public bool NewIsOn
    {
        get => IsOn;
        set => Set(value, always: true);
    }

    public override void PointerClick(PointerEvent e)
    {
        base.PointerClick(e);
        Sound.PlayButtonClick();
    }
}

/// <summary>A tab whose label has one look while it is on and another while it is off; without them it keeps its own.</summary>
public class Tab : Component
{
    public ToggleBase toggle;
    public Label txtContent;
    [Optional] public TxtConfig? active, unActive;
    public RichTextConfig? textConfig;
    public readonly Signal<bool> onValueChanged = new();

    public bool isOn { get => toggle.IsOn; set => toggle.NewIsOn = value; }
    public bool interactable { get => toggle.Interactable; set => toggle.Interactable = value; }
    public string text { get => txtContent.Text; set => txtContent.Text = value; }

    protected override void OnCreated()
    {
        textConfig = txtContent.Node.Get<RichTextConfig>();
        toggle.Changed.Add(OnValueChanged);
        OnValueChanged(toggle.IsOn);
    }

    private void OnValueChanged(bool on)
    {
        if ((on ? active : unActive) is { } look && textConfig is { } config)
        {
            (config.useTextColor, config.useTextSize) = (true, look.textSize != 0);
            config.SetConfig(look.textColor, look.textSize, look.textOutLine);
            config.ApplyUI();
        }

        onValueChanged.Raise(on);
    }
}

/// <summary>A tab with one label for each state.</summary>
public class NewTab : Component
{
    public ToggleBase toggle;
    public Label txtContent, UntxtContent;
    public readonly Signal<bool> onValueChanged = new();

    public bool interactable { get => toggle.Interactable; set => toggle.Interactable = value; }

    public bool isOn
    {
        get => toggle.IsOn;
        set
        {
            toggle.NewIsOn = value;
            OnValueChanged(value);
        }
    }

    public void OnValueChanged(bool b)
    {
        txtContent.SetActiveEx(b);
        UntxtContent.SetActiveEx(!b);
        onValueChanged.Raise(b);
    }

    protected override void OnCreated()
    {
        toggle.Changed.Add(OnValueChanged);
        OnValueChanged(toggle.IsOn);
    }
}

/// <summary>A toggle made of two buttons, of which one is shown.</summary>
public class ToggleEx : Component
{
    public ButtonBase background, checkmark;
    public bool isOn, interactable = true;
    public readonly Signal<bool> onValueChanged = new();

    public bool IsOn
    {
        get => isOn;
        set
        {
            Show(value);
            onValueChanged.Raise(isOn);
        }
    }

    public bool Interactable
    {
        set => interactable = background.Interactable = checkmark.Interactable = value;
    }

    /// <summary>Turns it without telling anybody.</summary>
    public void Show(bool on)
    {
        isOn = on;
        background.SetActiveEx(!on);
        checkmark.SetActiveEx(on);
    }

    protected override void OnCreated()
    {
        Show(isOn);
        background.Clicked.Add(() => Turn(true));
        checkmark.Clicked.Add(() => Turn(false));
    }

    private void Turn(bool on)
    {
        Pointer.Expect();
        IsOn = on;
    }
}

/// <summary>Shows one list of images while a toggle is on and another while it is off.</summary>
public class UINewToggle : Component
{
    public ToggleBase toggle;
    public List<Image> showImgs = [], hideImgs = [];
    public readonly Signal<bool> onValueChanged = new();

    public bool isOn
    {
        get => toggle.NewIsOn;
        set
        {
            toggle.NewIsOn = value;
            OnValueChanged(value);
        }
    }

    public void SetImage(bool b)
    {
        showImgs.ForEach(i => i.SetActiveEx(b));
        hideImgs.ForEach(i => i.SetActiveEx(!b));
    }

    public void OnValueChanged(bool b)
    {
        SetImage(b);
        onValueChanged.Raise(b);
    }

    protected override void OnCreated()
    {
        toggle.Changed.Add(OnValueChanged);
        OnValueChanged(toggle.IsOn);
    }
}

public enum EBattleCmdType { None, Attack, Skill, Capture, Bag, Defense, ChangeRide, Escape }
public enum EFriendType { ATK, DEF, ADD, AUX }

/// <summary>Two toggles as one: the front follows the back. It carries the command or partner kind that it stands for.</summary>
public class FuncToggle : Component
{
    public Toggle fg, bg;
    public EBattleCmdType cmdType;
    public EFriendType friendType;
    public readonly Signal<bool> onValueChanged = new();

    public bool isOn { get => bg.IsOn; set => bg.IsOn = value; }

    protected override void OnCreated()
    {
        bg.Changed.Add(on =>
        {
            fg.IsOn = on;
            onValueChanged.Raise(on);
        });
    }
}
