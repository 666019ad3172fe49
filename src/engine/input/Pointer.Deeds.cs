namespace Engine;

// Which presses count:
// 1. What has come or changed under the finger less than a moment ago takes no press. Whoever drums on in one place means what was there
//    when he began: neither what lies behind it nor a window that has opened since takes his presses, until he moves, rests,
//    or has gone on for some seconds.
// 2. Presses on a button that has sent something are one, while they follow each other faster than that. Steps, digits and ticks always
//    count.
// 3. The same button doesn't send the same request again before it is answered. That is up to whoever sends it.
public static partial class Pointer
{
    /// <summary>Seconds. The second half of a double click comes sooner, and whoever means another one takes longer.</summary>
    private const double Moment = 0.375;

    /// <summary>Seconds. Whoever still goes on then means what is there by now.</summary>
    private const double Insisting = 3;

    private static readonly List<Label> _labels = [];

    /// <summary>What lay under the finger in the last frame, and where that was.</summary>
    private static Look _seen;
    private static Vector2 _finger;

    /// <summary>Where something has come or changed, and since when; and when the player last knew all that was there.</summary>
    private static (Vector2 At, double Time) _changed;
    private static double _known;

    /// <summary>Presses that follow each other in one place: since when, the last one, whether the first has met the world, and when one
    /// of them has closed what it has met.</summary>
    private static (Vector2 At, double First, double Last, bool IsInWorld, double Over) _drummed;

    /// <summary>Where no finger comes.</summary>
    private static readonly Vector2 _keyboard = new(float.NegativeInfinity);

    /// <summary>The last click: what it met, since when that has been pressed again and again, and whether it has done something.</summary>
    private static (Look On, double First, double Pressed, bool IsOnce) _last;

    /// <summary>Something was clicked since the last frame.</summary>
    private static bool _isFresh;

    /// <summary>What the click does that is heard just now is a tick: it shows at once.</summary>
    public static bool IsExpected { get; private set; }

    /// <summary>What the click does that is heard just now must not be done twice by a double click.</summary>
    public static void DoOnce()
    {
        if (Clicked != null)
            (IsExpected, _last.IsOnce) = (false, true);
    }

    /// <summary>The player knows what has come of his last press, or has done something else since: the next one is meant.</summary>
    public static void Expect()
    {
        _known = Runtime.Current.Now;
        (IsExpected, _last.IsOnce) = (true, false);
    }

    /// <summary>What a button has asked for is there. Whoever has pressed it again meanwhile is still waiting.</summary>
    public static void Answer(Node? button, double asked)
    {
        if (button.Alive() && _last.IsOnce && _last.First <= asked && asked < _last.Pressed && IsLast(LookOf(button)))
            button.Came = Runtime.Current.Now;
    }

    /// <summary>Something else has come there, wherever the finger is. What a click brings at once is as old as that click.</summary>
    public static void Renew(Node node) => node.Came = Clicked != null ? _last.Pressed : Runtime.Current.Now;

    /// <summary>The click that is heard just now closes what it has met.</summary>
    public static void Finish()
    {
        if (Clicked != null)
            _drummed.Over = Runtime.Current.Now;
    }

    /// <summary>Whether nobody can mean yet what has come then.</summary>
    public static bool IsNew(double came) => IsNew(came, Runtime.Current.Now);

    private static bool IsNew(double came, double pressed) => came > _known && pressed - came < Moment;

    /// <summary>A button that is held gives way, and may no longer lie under the finger. Where a click only changes what it has met, or
    /// brings the next row there, that is as old as the click.</summary>
    private static void Watch(Vector2 finger, Node? below, Node? held)
    {
        var (look, isHeld) = (LookOf(below), held.Alive() && _seen == LookOf(held));
        var now = finger == _finger ? look : LookOf(Top(_finger));
        if (!isHeld && !IsExpected && _seen != now)
            _changed = (_finger, _isFresh && Equals(now.On, _seen.On) ? _last.Pressed : Runtime.Current.Now);
        (_seen, _finger) = (isHeld ? _seen : look, finger);
        IsExpected = _isFresh = false;
    }

    /// <summary>Whatever it says by now.</summary>
    private static bool IsLast(Look look) => look with { Words = _last.On.Words } == _last.On;

    private static bool Counts(Node? on, double pressed, Vector2? at = null)
    {
        if (_last.IsOnce && pressed - _last.Pressed < Moment && IsLast(LookOf(on)))
        {
            _last.Pressed = Math.Max(_last.Pressed, pressed);
            return false;
        }

        var came = Math.Max(Runtime.Current.Uncovered,
            at is { } finger && IsNear(finger, _changed.At, on) ? _changed.Time : double.NegativeInfinity);
        for (var node = on; node != null; node = node.Parent)
            came = Math.Max(came, node.Came);
        return !IsNew(came, pressed);
    }

    private static bool IsOnlyDrummed(Node? on, double pressed, Vector2 at)
    {
        if (pressed - _drummed.Last >= 2 * Moment || _drummed.Last <= _known || !IsNear(at, _drummed.At, on))
        {
            _drummed = (at, pressed, Runtime.Current.Now, on == null, double.NegativeInfinity);
            return false;
        }

        _drummed.Last = Runtime.Current.Now;                               // a slow frame is no rest
        var insists = pressed - Insisting;
        if (_drummed.Over > insists || on == null)
            return _drummed.Over > insists || !_drummed.IsInWorld && _drummed.First > insists;
        var node = on;
        while (node != null && node.Opened <= Math.Max(_drummed.First, insists))
            node = node.Parent;
        return node != null;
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
        return new(about == null ? on ?? below : on!.Name, about?.Subject, words);
    }

    private readonly record struct Look(object? On, object? Subject, int Words);
}
