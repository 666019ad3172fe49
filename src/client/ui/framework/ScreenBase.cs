namespace Client;

public record ScreenParameter
{
    /// <summary>Whom the window is opened for; without one, for the role on the screen.</summary>
    public Role? Shown;

    /// <summary>Where a window goes on that comes back after a replay.</summary>
    internal ReplayPlace? Replays;
}

/// <summary>For windows that show one of the player's roles, which need not be the one on the screen.</summary>
public record RoleParameter : ScreenParameter
{
    public RoleParameter(Role role) => Shown = role;
    public RoleParameter(long rid) : this(MultiDataMgr<Role>.GetEx(rid)) { }

    public Role role { get => Shown!; set => Shown = value; }
}

/// <summary>For windows about one pet of the role. They close once it has gone: another may come to its place.</summary>
public record PetParameter(PetInfo? Subject, Role role) : RoleParameter(role);

public record ScrollCellParameter(int index, ReuseLayout reuseLayout) : ScreenParameter;

/// <summary>The logic of a window. Its widgets and settings are on the controller at the root of its template's copy.</summary>
public abstract partial class ScreenBase(string name)
{
    public string prefabName { get; } = UIAtlasManager.GetABName(name);
    public ScreenParameter? param;
    public Node? maskObj;
    public UICtrlBase ctrl;
    public int order;
    public readonly List<SubScreenBase> subScreenList = [];
    public readonly List<EventHelper> ReseaseList = [];
    public bool isClone;
    public bool isLoadSuccessed { get; internal set; }
    public bool isClosing { get; internal set; }

    /// <summary>It waits for pictures that a first start still draws.</summary>
    internal bool IsBeingDrawn;

    /// <summary>Seconds. What comes by itself, such as somebody's window at the end of a walk, may find the player reaching for something
    /// else: that click would end it.</summary>
    private const double Surprise = 1;

    private static bool _isPassedOn;                                      // the click that is dealt with has closed a window already
    private Role? _chosen;

    /// <summary>
    /// The role that the window and its parts show, with all that is known of it. Marks, lists and requests are this one's, and
    /// answers for no other are heard: the role that the window was opened for, until another is chosen in it.
    /// </summary>
    public Role Shown { get => Named ?? Singleton<Role>.Instance; protected set => _chosen = value; }

    public long ShownRid => Named?.roleAttr.rid ?? Role.realCurLoginRid;

    private Role? Named => _chosen ?? param?.Shown;

    /// <summary>Counts openings: within a band the window opened last lies on top.</summary>
    internal long Opened;

    /// <summary>The window that this one is a part of for the player: it lies just over it, and under whatever is opened later.</summary>
    internal virtual ScreenBase? Beside => null;

    /// <summary>Opens it again where a replay was chosen.</summary>
    internal virtual ScreenParameter? ForReplays => param;

    internal Func<ReplayPlace>? ReplaysShown;

    /// <summary>What was clicked when the window was opened, if anything was.</summary>
    private Node? _opener = Pointer.Clicked;

    private ScreenBase? _below = AskedIn;
    private readonly bool _isAskedInTime = AskedIn is { isClosing: false };

    /// <summary>What was clicked when it closed.</summary>
    private Node? _closer;

    private static ScreenBase? _asked, _answered;
    private static bool _hasWaited;

    /// <summary>The window in which the player is at something now, or was when he asked for what comes only now.</summary>
    internal static ScreenBase? AskedIn =>
        ((_hasWaited ? null : Pointer.Clicked?.Up<UICtrlBase>()?.screenBase) ?? _answered)?.SpeaksFor;

    /// <summary>What a question leads to belongs to the window that it was asked in.</summary>
    private protected virtual ScreenBase SpeaksFor => this;

    private protected ScreenBase? Below => _below;

    /// <summary>Opens what has waited for something else, whatever is being clicked now.</summary>
    internal static void OpenLate(ScreenBase? asker, Action open)
    {
        (_hasWaited, _answered) = (true, asker);
        try
        {
            open();
        }
        finally
        {
            (_hasWaited, _answered) = (false, null);
        }
    }

    /// <summary>A tap asks the server for something that it will show.</summary>
    internal static void BeginToAsk() => _asked = AskedIn;

    /// <summary>What is opened then counts as opened by that tap.</summary>
    internal static void ShowAnswer(Action open)
    {
        (_answered, _asked) = (_asked, null);
        try
        {
            open();
        }
        finally
        {
            _answered = null;
        }
    }

    /// <summary>What has opened the window is being clicked once more.</summary>
    internal bool IsClickedAgain => _opener != null && _opener == Pointer.Clicked;

    /// <summary>Others bring it while the player is at something else, and may click anywhere.</summary>
    protected virtual bool ComesByItself => false;

    internal void ComeIntoView()
    {
        // What is a part of another window takes presses at once, but isn't left by them.
        maskObj?.Opened = Clock.Now;
        if (Beside == null)
            ctrl.Node.Opened = Clock.Now;
        if (ComesByItself)
            Pointer.Renew(ctrl.Node);
    }

    /// <summary>It says something else now, and the player should see that.</summary>
    protected void ComeAnew()
    {
        Pointer.Renew(ctrl.Node);
        (ctrl.Node.Active, ctrl.Node.Active) = (false, true);
    }

    /// <summary>Whoever has asked something and is gone needs no answer any more.</summary>
    protected void CloseWithOpener(Scope scope)
    {
        if (_below is { isClosing: false } opener)
            scope.On(EventManager.OnCloseUI, closed =>
            {
                if (closed == opener)
                    CloseSelf();
            });
        // It was left while this was still loading, not by the very click that asked.
        else if (_isAskedInTime && _below?._closer != _opener)
            CloseUnless(scope, () => false);
    }

    /// <summary>Asks again and again whether the window still has a reason. What finds that it hasn't tells the player why. A role that
    /// comes in again only seems to have lost what it has.</summary>
    protected void CloseUnless(Scope scope, Func<bool>? isPossible)
    {
        if (isPossible != null)
            scope.Own(Scheduler.Get(CoroutineMgr.Instance, -1, 0, () =>
            {
                if (MultiDataMgr<Role>.GetEx(ShownRid).loginOk && !isPossible())
                    CloseSelf();
            }).StartScheduler());
    }

    /// <summary>Opens a menu beside what it belongs to, which stands elsewhere once the game's window has another size.</summary>
    protected void Place(Scope scope, Node menu, Vector3 at)
    {
        Movable.Place(menu, at);
        scope.On(GameUIManager.Instance.uiCanvas.Resized, CloseSelf);
    }

    /// <summary>What is opened in a window lies over it, also where its own band is lower.</summary>
    internal UIPriority Band => Beside is { } window ? window.Band
        : IsOverOpener && _below!.Band is var below && below > ctrl.priority ? below : ctrl.priority;

    /// <summary>Not once the opener has been opened anew, from this very window, say.</summary>
    private bool IsOverOpener => _below is { isClosing: false, ctrl.enableMask: true } && _below.Opened < Opened;

    public virtual void OnClickMask() => CloseSelf();

    /// <summary>Escape does what the cross in the corner does. Answers whether it was meant for this window.</summary>
    public virtual bool OnEscape()
    {
        if (ctrl.Node.AllDown<ButtonCloseBase>(hidden: false).FindLast(cross => cross.Interactable) is { } close)
            Pointer.Click(close.Node, Key.Escape);
        else if (ctrl.enableMask)
            OnClickMask();
        else
            return false;
        return true;
    }

    /// <summary>What the enter key presses: in a window with a mask the only golden button, unless the layout names another.</summary>
    protected virtual ButtonBase? MainButton => ctrl.mainButton
        ?? (ctrl is { enableMask: true, clickOnly: false }
            && ctrl.Node.AllDown<ButtonBase>(hidden: false).FindAll(b => b.IsGolden) is [var only] ? only : null);

    /// <summary>Answers whether the key was meant for this window.</summary>
    public virtual bool OnEnter()
    {
        if (MainButton is not { } main)
            return false;
        if (main.Node.ActiveInTree)
            Pointer.Click(main.Node);
        return true;
    }

    /// <summary>Other keys, while no text field has them and no window with a mask lies over this one.</summary>
    public virtual void OnKeys()
    {
        if (Keys.Strokes.ToList() is not { Count: > 0 } struck)
            return;
        var fields = ctrl.Node.AllDown<ButtonBase>(hidden: false).FindAll(button => button is { Number: not null, Interactable: true });
        if (fields is [var only])
            struck.ForEach(only.Number!.Press);
    }

    public virtual void Refresh() { }
    public virtual void OnInit() { }
    public virtual List<string>? IsWaitNetData() => null;
    public virtual void OnLoadSuccessed() { }
    public virtual void OnShow() { }
    public virtual void OnHide() { }
    public virtual void OnClose() { }

    public void ReInit(ScreenParameter? parameter)
    {
        if (parameter?.Shown != null)
            _chosen = null;
        _opener = Pointer.Clicked;
        _below = AskedIn == this ? _below : AskedIn;
        param = parameter;
        ClearSubScreens();
        OnInit();
    }

    public void Show()
    {
        EventManager.OnOpenUI.BroadcastMessage(this);
        OnShow();
    }

    public void Close()
    {
        ClearSubScreens();
        ReseaseList.ForEach(listener => listener.Resease());
        ReseaseList.Clear();
        (isClosing, _closer) = (true, Pointer.Clicked);
        try
        {
            EventManager.OnCloseUI.BroadcastMessage(this);
            OnClose();
        }
        finally
        {
            ctrl.Node.Active = false;
            ctrl.Node.Destroy();
        }
    }

    public void CloseSelf()
    {
        if (isClone)
            Close();
        else
            GameUIManager.Instance.CloseUI(this);
    }

    public void SetMask()
    {
        maskObj = new Node("Mask",
            ctrl.Node)
        { Index = 0, LocalPosition = Vector3.Zero, LocalScale = Vector3.One, Layer = ctrl.Node.Layer };
        maskObj.Add<Image>().Color = ctrl.maskCol;
        maskObj.Add<Button>().Clicked.Add(() =>
        {
            // Whoever clicks beside a thing's details wants to keep the bag below them.
            if (_isPassedOn && ctrl.Darkens)
                return;
            // Nobody can mean yet to leave what is still coming in.
            var isExpected = _opener != null || _isAskedInTime;
            if (ctrl.Node.LocalScale.X >= 1 && (isExpected || Clock.Now >= maskObj.Opened + Surprise))
                OnClickMask();
            if (!isClosing || !ctrl.passClicks && ctrl.Darkens)
                return;
            _isPassedOn = true;
            try
            {
                Pointer.PassClick(_opener);
            }
            finally
            {
                _isPassedOn = false;
            }
        });
        FitMask();
    }

    /// <summary>The mask covers the whole screen, however large its window is just now.</summary>
    internal void FitMask()
    {
        var canvas = GameUIManager.Instance.uiCanvas.Node.Box!.Rect;
        if (maskObj?.Box is { } box)
            box.SizeDelta = new Vector2(canvas.Width, canvas.Height) / ctrl.Node.LocalScale.X;
    }
}
