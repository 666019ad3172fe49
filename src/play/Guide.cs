using System.Diagnostics;
using System.Numerics;
using Client;
using Engine;

namespace Play;

/// <summary>Plays as a person does: looks for what can be seen, clicks it, types, and waits for what comes of it. A quick machine
/// draws a minute in seconds, but the server takes its own time, and a busy one takes minutes to draw a few: time is over when it
/// is over by both clocks.</summary>
internal sealed class Guide(WindowBackend window, double longest)
{
    private const double Patience = 60;

    private readonly Hand _hand = window.Hand = new();
    private readonly Func<bool> _isOver = After(window, longest);

    public FrameWatch Frames { get; } = new();

    public void Until(string awaited, Func<bool> done, double seconds = Patience)
    {
        if (!Wait(seconds, done))
            throw new TimeoutException($"{awaited} did not come within {seconds} seconds");
    }

    public void Wait(double seconds)
    {
        for (var end = window.Now + seconds; window.Now <= end;)
            GoOn();
    }

    /// <summary>False when it has not come about by then.</summary>
    public bool Wait(double seconds, Func<bool> done)
    {
        for (var isLate = After(window, seconds); !done(); GoOn())
            if (isLate())
                return false;
        return true;
    }

    /// <summary>All windows, and what the foremost says.</summary>
    public static string Sight()
    {
        var windows = GameUIManager.Instance.uiRoot.Children.Where(window => window.ActiveInTree).ToList();
        var texts = windows.TakeLast(1).SelectMany(window => window.AllDown<Label>(hidden: false)).Select(label => label.Text);
        return $"{string.Join(", ", windows.Select(window => window.Name))}: {string.Join(" | ", texts)}";
    }

    private static Func<bool> After(WindowBackend window, double seconds)
    {
        var (watch, end) = (Stopwatch.StartNew(), window.Now + seconds);
        return () => watch.Elapsed.TotalSeconds > seconds && window.Now > end;
    }

    /// <summary>By names of widgets from the outside in, as soon as nothing lies over the last of them.
    /// Editions have some things elsewhere: then the first that there is.</summary>
    public Node Find(params string[] paths)
    {
        Node? found = null;
        Until(paths[0], () => (found = paths.Select(Seen).FirstOrDefault(node => node != null)) != null && Stands(found));
        return found!;
    }

    /// <summary>Whether it can be pressed where it is: windows still grow while they come in.</summary>
    private static bool Stands(Node node) =>
        GameUIManager.Instance.uiRoot.Children.All(window => window.LocalScale == Vector3.One) && Hand.Reaches(node);

    public static Node? Seen(string path) => path.Split('/').Aggregate((Node?)GameUIManager.Instance.uiRoot, Below);

    public void Click(string path) => Click(Find(path));

    /// <summary>The row or button that a text stands on.</summary>
    public void ClickText(string window, string text)
    {
        Node? found = null;
        Until(text,
            () => (found = Seen(window)?.AllDown<Label>(hidden: false).Find(label => label.Text == text)?.Node) != null
                && Stands(found.Parent!));
        Click(found!);
    }

    public void Click(Node node)
    {
        _hand.Click(node);
        Act();
    }

    public void Click(Vector2 at)
    {
        _hand.Press(at);
        _hand.Release();
        Act();
    }

    public void Press(Key key)
    {
        _hand.Tap(key);
        Act();
    }

    /// <summary>Replaces what stands in the field.</summary>
    public void Type(string field, string text)
    {
        Click(field);
        _hand.Tap(Key.Control, Key.A);
        _hand.Tap(Key.Back);
        Act();
        _hand.Type(text);
        Act();
    }

    public void Save(string file) => Picture.Save(file, Step);

    private void Act()
    {
        while (!_hand.IsIdle)
            Step();
        // What a click has begun shows in the frames after it.
        for (var i = 0; i < 3; i++)
            Step();
    }

    private void GoOn()
    {
        if (_isOver())
            throw new TimeoutException("the time of the tour is over");
        Step();
    }

    private void Step()
    {
        if (!Frames.Step())
            throw new OperationCanceledException("the window was closed");
    }

    private static Node? Below(Node? node, string name)
    {
        var shown = node?.Children.Where(c => c.ActiveInTree).ToList() ?? [];
        return shown.Find(c => c.Name == name || c.Name == UIAtlasManager.GetABName(name))
            ?? shown.Select(c => Below(c, name)).FirstOrDefault(n => n != null);
    }
}
