/*
 * Opens windows and hands them the keys. A request goes through Open, which queues it, drops it,
 * reopens the window or creates a new one; creation either finishes within the call or passes
 * through loadingList and a coroutine. Both ways meet in ScreenBaseInstantiate, which enters the
 * window in uiContainer and uiStatus, and in ComeIn, which shows it. The tables are keyed by the
 * class name, so a class has at most one window in each. Code that calls into a window checks
 * isClosing afterwards, since the window may have closed itself.
 */
using System.Reflection;

namespace Client;

/// <summary>Owns every window from the moment it is asked for until it is destroyed.</summary>
public partial class GameUIManager : SingletonMono<GameUIManager>
{
    /// <summary>
    /// Rises with each opening and reopening and is never set back, so a later opening has the
    /// higher number.
    /// </summary>
    private long _openings;

    public Dictionary<string, ScreenBase> uiContainer { get; } = [];
    /// <summary>
    /// A window that waits for data after its layout has loaded is in here and in uiContainer at
    /// once, and still counts as loading.
    /// </summary>
    public Dictionary<string, ScreenBase> loadingList { get; } = [];
    public List<ScreenBase> uiStatus { get; } = [];

    public void OpenUI<T>(ScreenParameter? parameter = null, bool isAsycLoad = false)
        where T : ScreenBase => OpenUI(typeof(T), parameter, isAsycLoad);
    public void OpenUI<T>(string template, ScreenParameter? parameter = null, bool isAsycLoad = false)
        where T : ScreenBase => Open(typeof(T), template, parameter, isAsycLoad);
    public void OpenUI(Type type, ScreenParameter? parameter = null, bool isAsycLoad = false) => Open(type, null, parameter, isAsycLoad);

    public void OpenUI(string className, ScreenParameter? parameter = null, bool isAsycLoad = false)
    {
        // A name without a window class ends in a message to the player, not in an exception.
        if (WindowOf(className) is { } type)
            OpenUI(type, parameter, isAsycLoad);
        else
            OpenLuaUI(className, parameter);
    }

    /// <summary>The window that a table names, if the program has it.</summary>
    public static Type? WindowOf(string className) =>
        typeof(GameUIManager).Assembly.GetType("Client." + className) is { } type && type.IsSubclassOf(typeof(ScreenBase)) ? type : null;

    /// <summary>Windows that the program itself doesn't have: the player hears that they are closed.</summary>
    public void OpenLuaUI(string name, ScreenParameter? parameter)
    {
        Log.Error($"open ui error :  \n no screen class {name}");
        UITool.ShowRollTipMsgBox(Text(TextId.NotOpenYet), isSendToChat: false);
    }

    public ScreenBase? GetUI(Type type) => uiContainer.GetValueOrDefault(type.Name);
    public T? GetUI<T>() where T : ScreenBase => GetUI(typeof(T)) as T;

    /// <summary>A window that is open, or will be once it has loaded.</summary>
    public T? GetUIOrLoading<T>() where T : ScreenBase => GetUI<T>() ?? loadingList.GetValueOrDefault(typeof(T).Name) as T;

    public bool IsLoading(Type type) => loadingList.ContainsKey(type.Name);
    public bool IsHasUI(Type? type) => type != null && IsHasUI(type.Name);
    public bool IsHasUI(string name) => loadingList.ContainsKey(name) || uiContainer.ContainsKey(name);
    public bool IsHasUI<T>() where T : ScreenBase => IsHasUI(typeof(T).Name);

    /// <summary>The player is busy with a window, and the map can't be pressed.</summary>
    public bool IsMapCovered =>
        uiContainer.Values.Any(screen => screen is { isClosing: false, ctrl: { enableMask: true, Node.ActiveInTree: true } });

    /// <summary>
    /// The last child that carries a controller is the topmost window; the veil, which has none, is
    /// passed over.
    /// </summary>
    public ScreenBase? GetTopUI() =>
        uiRoot.Children.Select(node => node.Get<UICtrlBase>()).LastOrDefault(window => window != null)?.screenBase;

    private ScreenBase? GetSibling(int index) => index < 0 ? null : uiRoot.Children[index].Get<UICtrlBase>()?.screenBase;

    /// <summary>
    /// Questions are tested first, because they wait in line where another window would be ignored
    /// while loading or reopened while open. A failure is logged here and doesn't reach the opener.
    /// </summary>
    private void Open(Type type, string? template, ScreenParameter? parameter, bool isAsycLoad)
    {
        try
        {
            var isQuestion = type.IsDefined(typeof(OneByOneAttribute));
            if (isQuestion && IsHasUI(type))
            {
                // The second half of a double click comes before the box is there to catch it, and asks nothing new.
                if (!(GetUI(type) ?? loadingList[type.Name]).IsClickedAgain)
                    AskLater(type, parameter, () => Open(type, template, parameter, isAsycLoad));
            }
            else if (IsLoading(type))
                return;
            else if (GetUI(type) is { } open)
                ReOpen(open, parameter);
            else
                Create(type, template, parameter, isAsycLoad);
        }
        catch (Exception e)
        {
            Log.Error($"open ui error : {type} \n {e}");
        }
    }

    private void ReOpen(ScreenBase screen, ScreenParameter? parameter)
    {
        // A fresh number lifts the window to the top of its band before the order and the hiding
        // are worked out.
        Number(screen);
        screen.ReInit(parameter);
        // ReInit may have closed the window, which must then not be sorted or hide others.
        if (screen.isClosing)
            return;
        SetPriority();
        SetHideScreen(screen);
        SetCurrency(screen);
    }

    private void Create(Type type, string? template, ScreenParameter? parameter, bool isAsycLoad)
    {
        var screen = (ScreenBase)(template == null ? Activator.CreateInstance(type) : Activator.CreateInstance(type, template))!;
        screen.param = parameter;
        // A layout that is already on its way is waited for, even if the caller didn't ask for
        // loading in the background.
        if (isAsycLoad || UITemplates.IsComing(screen))
        {
            loadingList[type.Name] = screen;
            CoroutineMgr.Instance.StartCoroutine(EWorkType.UI, LoadPrefabAsyc(screen));
        }
        else
        {
            ScreenBaseInstantiate(screen, UITemplates.Load(screen));
            ComeIn(screen);
            UIRegister.Instance.Register(screen.ctrl.uIType, type.Name);
        }
    }

    /// <summary>
    /// Throws before the window is entered anywhere if the layout or its controller is missing. A
    /// failure in the later callbacks leaves it in uiContainer, which LoadPrefabAsyc relies on to
    /// tell the two cases apart.
    /// </summary>
    private void ScreenBaseInstantiate(ScreenBase screen, Node? template)
    {
        var name = screen.GetType().Name;
        if (template?.Get<UICtrlBase>() == null)
        {
            // The tip box can't announce that its own layout is missing; trying would ask for the
            // same layout again.
            if (screen.prefabName != UIConst.UIRollTipMsgBox)
                UITool.ShowRollTipMsgBox(Text(TextId.NotOpenYet), isSendToChat: false);
            throw new InvalidDataException($"{name}: no layout {screen.prefabName}, or one with the faults above, or without a controller");
        }

        var root = Node.Copy(template, uiRoot);
        root.Name = screen.prefabName;
        root.SetLayer(ERenderLayer.UI);
        var ctrl = root.Get<UICtrlBase>()!;
        screen.ctrl = ctrl;
        ctrl.screenBase = screen;
        if (ctrl.enableMask)
            screen.SetMask();
        // Must come before the window enters uiContainer, or it would be counted among the others
        // of its priority.
        Number(screen);
        uiContainer[name] = screen;
        uiStatus.Add(screen);
        SetPriority();
        SetHideScreen(screen);
        SetCurrency(screen);
        screen.isLoadSuccessed = true;
        screen.OnLoadSuccessed();
        // Cleared before OnInit, so that a window which closes itself there stays marked as
        // closing for the checks that follow.
        screen.isClosing = false;
        screen.OnInit();
    }

    private IEnumerator LoadPrefabAsyc(ScreenBase screen)
    {
        // Taken before the first wait, so that a closing of this kind of window during the load is
        // noticed below.
        var closings = UIRegister.Instance.Closings;
        // Opening never runs inside the opener's call, whether the template is kept already or not.
        yield return null;
        Node? template = null;
        // A task of its own, so that a damaged template ends only that one.
        yield return CoroutineMgr.Instance.StartCoroutine(EWorkType.UI, UITemplates.LoadLater(screen, loaded => template = loaded));

        var name = screen.GetType().Name;
        // Closing takes the entry out of loadingList. The instance is looked for and not the name,
        // as the same class may have been requested again in the meantime.
        if (!loadingList.ContainsValue(screen))
            yield break;
        if (template?.Get<UICtrlBase>() is { } ctrl && UIRegister.Instance.HasClosedSince(closings, ctrl.uIType))
        {
            // CloseUI also removes the loading entry and lets waiting questions go on.
            CloseUI(name);
            yield break;
        }

        var begun = Clock.Now;
        try
        {
            ScreenBaseInstantiate(screen, template);
        }
        catch (Exception e)
        {
            Log.Error($"open ui error : {screen.GetType()} \n {e}");
            // Without an entry in uiContainer nothing was opened, so the name is freed and the
            // next question gets its turn. If only a callback failed, the window stands and goes
            // on below.
            if (!uiContainer.ContainsKey(name))
            {
                loadingList.Remove(name);
                OpenNext();
                yield break;
            }
        }

        if (screen.IsWaitNetData() is { Count: > 0 } awaited)
        {
            // Moved far away and not switched off, so the window stays active while its answers
            // come in. ComeIn brings it back.
            screen.ctrl.Node.LocalPosition = new(0, 0, -10000);
            while (!screen.isClosing && !NetHepler.IsThroughedSproto(awaited))
                yield return null;
        }

        // Those that hide others have already made room for themselves.
        while (!screen.isClosing && screen.ctrl is { Darkens: true, hideScreen: HideScreenMode.None } && IsUntold(begun))
        {
            screen.ctrl.Node.LocalPosition = new(0, 0, -10000);
            yield return null;
        }

        if (screen.isClosing)
            yield break;
        UIRegister.Instance.Register(screen.ctrl.uIType, name);
        // From here a second request for an ordinary window reopens it, where before it was
        // dropped as still loading.
        loadingList.Remove(name);

        // It comes into view with all its pictures.
        while (!screen.isClosing && Bundle.IsDecoding)
        {
            screen.ctrl.Node.LocalPosition = new(0, 0, -10000);
            yield return null;
        }

        ComeIn(screen);
    }

    /// <summary>Windows that darken what lies behind them pop in; menus and tips are there at once, where they belong.</summary>
    private static void ComeIn(ScreenBase screen)
    {
        if (screen.isClosing)
            return;
        // Undoes the shift far away that the waits may have left.
        screen.ctrl.Node.LocalPosition = Vector3.Zero;
        screen.ComeIntoView();
        if (!screen.ctrl.Darkens)
            return;
        screen.ctrl.Node.Add<PopWindowsEvent>();
        // The window brings its own mask, and with the veil still there the background would be
        // darkened twice.
        Instance.LiftVeil();
    }

    protected override void OnFrame()
    {
        FadeVeil();
        ShowWaiting();
        if (!Keys.AnyHeld)
            return;
        // Topmost first, and a copy, because a window may close while it handles a key.
        var open = uiContainer.Values.Where(s => s.ctrl.Node.ActiveInTree).OrderDescending(Comparer<ScreenBase>.Create(Compare)).ToList();
        if (!Keys.Down(Key.Escape))
        {
            // Ordinary keys go to the topmost window with a mask and to no other.
            var covering = open.FindIndex(s => s.ctrl.enableMask);
            if (covering >= 0)
                open[covering].OnKeys();
            // Enter is offered from the top down to the masked window and no further, until one
            // takes it. With a tip, a masked dialog and a main view open, the tip and the dialog
            // are asked.
            if (Keys.Down(Key.Enter))
                open[..(covering < 0 ? open.Count : covering + 1)].Exists(s => s.OnEnter());
            return;
        }

        Log.Info("按下ESC");
        // Escape isn't stopped by a mask: from the top down, each window first closes an open list
        // and otherwise tries OnEscape, and the first success ends the search.
        open.Exists(s => PopUpList.CloseIn(s.ctrl.Node) || s.OnEscape());
    }
}
