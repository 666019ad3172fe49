namespace Client;

public enum UIPriority
{
    LowLevel = 0, Normal = 100, Resident = 200, MidLevel = 500, HeightLevel = 600, Warning = 1000, HighestLevel = 1500,
}
public enum HideScreenMode { None, HideScreen, HideResident, HideAllScreen, HideAllScreenAndScreenShot, HideUnResident }
public enum EUIType { Login, Game, Battle, Resident, System }
public enum ECurrecyShowMode { None, All, Noraml, Famly }

/// <summary>Stands on the root of every window's template: its settings, and in derived classes its widgets.</summary>
public class UICtrlBase : Component
{
    public UIPriority priority;
    public HideScreenMode hideScreen;
    public bool enableMask;
    public Color maskCol;

    /// <summary>
    /// A click beside the window closes it and does what it would have done without it, as always with menus, which darken nothing.
    /// </summary>
    public bool passClicks;

    public bool alwaysShow, isJoinCurrecy;
    public ECurrecyShowMode currecyShowMode;
    public EUIType uIType;
    public bool isShowAnimation;

    /// <summary>The images that get their pictures from the layout.</summary>
    public UIImgHuanPi huanPi;

    /// <summary>The way out, which needs no listener of the window's own.</summary>
    [Optional] public ButtonBase? btnClose;

    /// <summary>What the enter key presses, where it isn't the only golden button.</summary>
    [Optional] public ButtonBase? mainButton;

    /// <summary>Enter presses nothing, for whoever wants to chat meanwhile: things are bought, used up and given away by a click.</summary>
    public bool clickOnly;

    /// <summary>What lies behind the window steps back, unlike behind menus and tips.</summary>
    internal bool Darkens => enableMask && maskCol.A > 0.1f;

    // A property: what a template holds is copied field by field, and this belongs to one copy.
    public ScreenBase? screenBase { get; set; }

    protected override void OnStarted() => screenBase?.Show();
}

/// <summary>Stands on every page, panel and cell inside a window.</summary>
public class UISubCtrlBase : Component
{
    private UICtrlBase? _parentCtrl;

    public int index { get; set; }
    public bool isJoinReuse { get; set; }
    public SubScreenBase? screenBase { get; set; }
    public UICtrlBase? parentCtrl => _parentCtrl = Node.Up<UICtrlBase>() ?? _parentCtrl;

    public ScreenBase? parentScreen
    {
        get
        {
            if (parentCtrl is { } parent)
                return parent.screenBase;
            Log.Warning($"{Node.Name}: no parent controller found");
            return null;
        }
    }

    protected override void OnEnabled() => screenBase?.OnEnable();
    protected override void OnDisabled() => screenBase?.OnDisable();
}
