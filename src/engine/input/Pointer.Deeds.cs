namespace Engine;

// Which presses count:
// 1. What has come or changed under the finger just now takes none, as nobody can have seen it yet. Only who has asked for a window, and
//    moved his finger to where its button will be, knows that already.
// 2. Whoever presses on and on in one place means what was there when he began, until he moves or rests. Only a window that has opened
//    there he may press as well, once he has gone on for some seconds.
// 3. A button that has sent something takes a double click for one, and doesn't send the same again before it is answered.
public static partial class Pointer
{
    /// <summary>Seconds. The second half of a double click comes sooner, and whoever means another one takes longer.</summary>
    private const double Moment = 0.36;

    /// <summary>Whoever sees something takes longer to press it.</summary>
    private const double Glance = 0.25;

    /// <summary>What opens so soon after a press is what that has asked for. Nobody presses by heart what he has to wait for.</summary>
    private const double Soon = 0.3;

    /// <summary>Whoever still goes on after three seconds means the window that has opened there.</summary>
    private const double Insisting = 2.9;

    /// <summary>Where no finger comes.</summary>
    private static readonly Vector2 _keyboard = new(float.NegativeInfinity);

    private static readonly List<Label> _labels = [];

    /// <summary>What lay under the finger in the last frame, and where that was.</summary>
    private static Look _seen;
    private static Vector2 _finger;

    /// <summary>Where something has come or changed, and since when; and when the player last knew all that was there.</summary>
    private static (Vector2 At, double Time) _changed;
    private static double _known;

    /// <summary>Presses that follow each other in one place: the first and the last one, and what the first has met; and the last one
    /// elsewhere, before the finger moved there.</summary>
    private static (Vector2 At, double First, double Last, Look On, double Before) _presses;

    /// <summary>The last click: what it met, and whether it has done something.</summary>
    private static (Look On, double Pressed, bool IsOnce, Node? Button) _last;

    /// <summary>Since when the player knows what changes in this frame: what a click brings at once is as old as that click.</summary>
    private static double _foreseen = double.PositiveInfinity;

    /// <summary>What lies behind all widgets: a battlefield is another one than the map.</summary>
    public static object? Ground { get; set; }

    /// <summary>What the click does that is heard just now must not be done twice by a double click.</summary>
    public static void DoOnce()
    {
        if (Clicked != null)
            (_foreseen, _last.IsOnce) = (_last.Pressed, true);
    }

    /// <summary>The player knows what has come of his last press, or has done something else since: the next one is meant.</summary>
    public static void Expect()
    {
        _known = Runtime.Current.Now;
        (_foreseen, _last.IsOnce) = (double.NegativeInfinity, false);
    }

    /// <summary>What a button has asked for is there. Whoever has pressed it again meanwhile is still waiting.</summary>
    public static void Answer(Node? button, double asked)
    {
        if (button.Alive() && _last.IsOnce && asked < _last.Pressed && IsLast(LookOf(button)))
            Renew(button);
    }

    /// <summary>Something else has come there, wherever the finger is.</summary>
    public static void Renew(Node node) => node.Came = Clicked != null ? _last.Pressed : Runtime.Current.Now;

    /// <summary>A button that is held gives way, and may no longer lie under the finger. What has been clicked last is no news when it is
    /// there again.</summary>
    private static void Watch(Vector2 finger, Node? below, Node? held)
    {
        var (look, isHeld) = (LookOf(below), held.Alive() && _seen == LookOf(held));
        var now = finger == _finger ? look : LookOf(Top(_finger));
        if (!isHeld && _seen != now)
            _changed = (_finger, now == _last.On ? _last.Pressed : Math.Min(_foreseen, Runtime.Current.Now));
        (_seen, _finger) = (isHeld ? _seen : look, finger);
        _foreseen = double.PositiveInfinity;
    }

    /// <summary>Whatever it says by now.</summary>
    private static bool IsLast(Look look) => look with { Words = _last.On.Words } == _last.On;

    /// <summary>Notes a press, and says whether it counts.</summary>
    private static bool Takes(Node? on, double pressed, Vector2 at)
    {
        var isThere = IsNear(at, _presses.At, on);
        var now = Runtime.Current.Now;                                     // not when it was pressed: a slow frame is no rest
        _presses = isThere && pressed - _presses.Last < 2 * Moment ? _presses with { Last = now }
            : (at, now, now, LookOf(on), isThere || at == _keyboard || _presses.Last == 0 ? double.PositiveInfinity : _presses.Last);
        return Counts(on, pressed, at);
    }

    private static bool Counts(Node? on, double pressed, Vector2 at)
    {
        if (_last.IsOnce && pressed - _last.Pressed < Moment && IsLast(LookOf(on)))
        {
            _last.Pressed = Math.Max(_last.Pressed, pressed);
            return false;
        }

        var (goesOn, shown) = (_presses.First < _presses.Last, Runtime.Current.Uncovered);
        var (came, opened) = (double.NegativeInfinity, double.NegativeInfinity);
        for (var node = on; node != null; node = node.Parent)
            (came, opened) = (Math.Max(came, node.Came), Math.Max(opened, node.Opened));
        if (at == _keyboard)
            came = Math.Max(came, opened);
        var changed = IsNear(at, _changed.At, on) ? _changed.Time : double.NegativeInfinity;
        // What has opened since he pressed elsewhere he may know, but not what itself has to be read, or leaves it.
        var isKnown = opened <= _presses.Before + Soon && Handler<IPointerClick>(on) is { Opened: double.NegativeInfinity };
        if (!goesOn && opened >= _presses.Before)
            changed = isKnown ? double.NegativeInfinity : Math.Max(changed, opened);
        if (on == null || opened >= Runtime.Current.Covered)               // else the picture before had it, too
            changed = Math.Max(changed, shown);

        // What it was about is over: all that lies behind is new to whoever presses on.
        var isOver = goesOn && _last.IsOnce && !_last.Button.Alive();
        var (began, insists) = (Math.Max(_known, _presses.First), Runtime.Current.Now - Insisting);
        return came <= Math.Max(_known, pressed - Moment)
            && changed <= Math.Max(_known, goesOn ? pressed - Moment : Runtime.Current.Now - Glance)
            && (LookOf(on) == _presses.On
                ? opened < began || _presses.First < insists
                : !isOver && shown < began && opened < Math.Max(began, insists));
    }

    private static bool IsNear(Vector2 finger, Vector2 place, Node? on) => finger == place
        || (finger - place).Length() <= DragStart * (on?.Up<Canvas>()?.Factor ?? 1);

    /// <summary>A row is the same whichever cell shows it. A button that says something else is another one, unless it names what it is
    /// about; numbers count on with each click.</summary>
    private static Look LookOf(Node? below)
    {
        var on = Handler<IPointerClick>(below);
        var about = on;
        while (about is { Subject: null })
            about = about.Parent;
        var words = on?.Get<Toggle>() is { IsOn: true } ? 1 : 0;
        _labels.Clear();
        if (on is { Subject: null } && on.Get<Button>() != null)
            on.AllDown(hidden: false, _labels);
        foreach (var label in _labels)
            foreach (var sign in label.Text)
                words = char.IsDigit(sign) ? words : words * 31 + sign;
        return new(about == null ? on ?? below ?? Ground : on!.Name, about?.Subject, words);
    }

    private readonly record struct Look(object? On, object? Subject, int Words);
}
