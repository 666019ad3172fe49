using System.Reflection;

namespace Tests;

/// <summary>Windows without a game behind them: the cameras, the layouts and tables of the source folder, and one role.</summary>
public sealed class Stage : IDisposable
{
    private static Configs? _configs;
    private static string _edition = "";

    private readonly Folder _folder = new();
    private readonly string _ending = _edition;
    public readonly TestBackend Window = new() { DrawsWhenAsked = true };
    public readonly List<string> Faults = [];

    /// <summary>Layouts given here stand beside those of the game.</summary>
    public Stage(params (string Name, string Text)[] layouts)
    {
        Setup.Register();
        UITemplates.Folder = Path.Combine(Source, "content", "layouts");
        if (layouts.Length > 0)
            UITemplates.Folder = Directory.CreateDirectory(_folder["layouts"]).FullName;
        foreach (var (name, text) in layouts)
            File.WriteAllText(Path.Combine(UITemplates.Folder, name + ".ui"), text);
        Common.m_Configs = _configs ??= Configs.Read(TableText.Build(Path.Combine(Source, "content", "tables")).Bytes);
        Common.m_Configs.GetUiManagerByID("UIVersionName")!.abname = _edition;
        App.Start(Window, SceneSwitchMgr.LoginScene);
        Log.Written.Add(Note);
        LocalStore.SetStringValue(LocalName.Language, "tcn");
        Play.LocalGame.ReachNobody();
        WindowSheet.MakeRole();
        GameUIManager.CreateInstance();
        Frames(1);
    }

    /// <summary>With the windows of another edition, "_qe", where it has its own.</summary>
    public static Stage In(string edition)
    {
        if (edition.Length > 0)
            SampleWorld.Ship();                                            // its bundles tell which windows are its own
        _edition = edition;
        try
        {
            return new();
        }
        finally
        {
            _edition = "";
        }
    }

    /// <summary>All windows, but of another edition only its own.</summary>
    public List<Type> Screens => [.. WindowSheet.Screens.Where(screen => _ending.Length == 0
        || Samples.Screen(screen).prefabName.EndsWith(_ending, StringComparison.Ordinal))];

    /// <summary>The folder that holds the solution.</summary>
    public static string Source => Content.Source.Folder;

    /// <summary>Which windows and their parts hear events of the game now, each as class and method.</summary>
    public static List<string> Listeners => [.. IResease.All
        .SelectMany(e =>
            (e.GetType().GetField("_action", BindingFlags.NonPublic | BindingFlags.Instance)!.GetValue(e) as Delegate)?.GetInvocationList()
                ?? [])
        .Select(Heard)
        .Where(l => IsOfWindow(l.Target?.GetType()))
        .Select(l => $"{l.Target?.GetType().Name}.{l.Method.Name}").Order()];

    public static int Tasks =>
        Enum.GetValues<EWorkType>().Sum(type => CoroutineMgr.Instance.GetCoroutineList(type).Count(task => task.Running));

    public GameUIManager Windows => GameUIManager.Instance;

    public S Open<S>(ScreenParameter? p = null) where S : ScreenBase
    {
        Windows.OpenUI<S>(p, true);
        return (S)Until(typeof(S));
    }

    public ScreenBase Until(Type screen)
    {
        for (var i = 0; i < 500; i++)
        {
            if (Windows.GetUI(screen) is { } open && !Windows.IsLoading(screen) && open.ctrl.Node.LocalScale == Vector3.One)
                return open;
            Frames(1);
        }

        throw new TimeoutException($"{screen.Name} does not open: {string.Join("\n", Faults)}");
    }

    public void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            App.Step(1 / 60.0);
    }

    public void Seconds(double seconds) => Frames((int)Math.Round(seconds * 60));

    public void Click(Component widget)
    {
        Window.Click(widget.Node);
        Frames(3);
    }

    public void Dispose()
    {
        App.Quit();
        Setup.Clear();
        Log.Written.Remove(Note);
        (UITemplates.Folder, Common.m_Configs) = (null, new());
        _folder.Dispose();
    }

    private static bool IsOfWindow(Type? type) => type != null && (
        type.IsSubclassOf(typeof(ScreenBase)) || type.IsSubclassOf(typeof(SubScreenBase)) || IsOfWindow(type.DeclaringType) ||
        (type.IsSubclassOf(typeof(Component)) && type.BaseType!.Name != typeof(SingletonMono<>).Name));

    /// <summary>A scope lets its listeners hear of one role only; behind that stands the window's own.</summary>
    private static Delegate Heard(Delegate listener) =>
        listener.Target?.GetType() is { DeclaringType: var scope } filter && scope == typeof(Scope)
            ? (Delegate)filter.GetField("heard")!.GetValue(listener.Target)! : listener;

    private void Note((string Text, string Trace, LogType Type) line)
    {
        if (line.Type == LogType.Exception || line.Text.StartsWith("open ui error", StringComparison.Ordinal))
            Faults.Add(string.Join('\n', $"{line.Text}\n{line.Trace}".Split('\n')
                .TakeWhile(l => !l.Contains(" at Engine.") && !l.Contains(" at Tests.")).Distinct()));
    }
}
