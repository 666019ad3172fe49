using Raylib_cs;

namespace Engine;

public sealed partial class WindowBackend
{
    private static readonly (KeyboardKey From, Key To)[] _board =
    [
        (KeyboardKey.Backspace, Key.Back), (KeyboardKey.Tab, Key.Tab), (KeyboardKey.Enter, Key.Enter), (KeyboardKey.KpEnter, Key.Enter),
        (KeyboardKey.Escape, Key.Escape), (KeyboardKey.Space, Key.Space), (KeyboardKey.Delete, Key.Delete), (KeyboardKey.Left, Key.Left),
        (KeyboardKey.Right, Key.Right), (KeyboardKey.Up, Key.Up), (KeyboardKey.Down, Key.Down),
        (KeyboardKey.Home, Key.Home), (KeyboardKey.End, Key.End),
        (KeyboardKey.LeftShift, Key.Shift), (KeyboardKey.RightShift, Key.Shift), (KeyboardKey.LeftControl, Key.Control),
        (KeyboardKey.RightControl, Key.Control),
        (KeyboardKey.LeftSuper, Key.Control), (KeyboardKey.LeftAlt, Key.Alt), (KeyboardKey.RightAlt, Key.Alt),
        .. Run(KeyboardKey.Zero, Key.D0, 10), .. Run(KeyboardKey.Kp0, Key.D0, 10), .. Run(KeyboardKey.A, Key.A, 26),
        .. Run(KeyboardKey.F1, Key.F1, 12),
    ];
    private static readonly (MouseButton From, Key To)[] _buttons =
        [(MouseButton.Left, Key.MouseLeft), (MouseButton.Right, Key.MouseRight), (MouseButton.Middle, Key.MouseMiddle)];

    /// <summary>While it is there, mouse and keyboard are left to their owner.</summary>
    public Hand? Hand;

    private Vector2 _touched;
    private bool _touching, _hadFocus;

    /// <summary>What has changed the size of the window says nothing else until it is up.</summary>
    private Key _used;

    public override void Poll(InputState into)
    {
        var act = Acts.Take();
        if (!act.Held.Contains(_used))
            _used = Key.None;
        var used = act.Struck.Contains(Key.F11) ? Key.F11
            : act.Struck.Contains(Key.Enter) && act.Held.Contains(Key.Alt) ? Key.Enter : Key.None;
        if (used != Key.None && used != _used)
            (_used, FullScreen) = (used, !FullScreen);
        into.Close = Raylib.WindowShouldClose();
        into.HasMore = Hand == null && Acts.HasMore;
        if (Hand != null)
        {
            Hand.Poll(into);
            return;
        }

        (into.Typed, into.Wheel) = (act.Typed, act.Wheel);
        into.IsAway = act.IsAway;
        into.Mouse = new(act.Mouse.X, Height - 1 - act.Mouse.Y);
        into.Held.UnionWith(act.Held);
        into.Held.Remove(_used);
        into.Struck.AddRange(act.Struck);
        Touch(into, act.HasFocus);
    }

    /// <summary>Keys and buttons, as Raylib knows them.</summary>
    internal static void Read(HashSet<Key> held)
    {
        held.Clear();
        foreach (var (from, to) in _board)
            if (Raylib.IsKeyDown(from))
                held.Add(to);
        foreach (var (from, to) in _buttons)
            if (Raylib.IsMouseButtonDown(from))
                held.Add(to);
    }

    /// <summary>Of a key that stays down, time and again.</summary>
    internal static IEnumerable<Key> Repeated() => _board.Where(key => Raylib.IsKeyPressedRepeat(key.From)).Select(key => key.To);

    /// <summary>The left button is the first finger, only while it is down. One that is let go because another window has come up
    /// presses nothing.</summary>
    private void Touch(InputState into, bool hasFocus)
    {
        var down = into.Held.Contains(Key.MouseLeft);
        var end = _hadFocus && !hasFocus ? TouchPhase.Cancelled : TouchPhase.Ended;
        if (down || _touching)
            into.Touches.Add(new(0,
                !down ? end : !_touching ? TouchPhase.Began : into.Mouse == _touched ? TouchPhase.Still : TouchPhase.Moved,
                into.Mouse));
        (_touching, _touched) = (down, into.Mouse);
        if (down)
            _hadFocus = hasFocus;
    }

    private static IEnumerable<(KeyboardKey, Key)> Run(KeyboardKey from, Key to, int count) =>
        Enumerable.Range(0, count).Select(i => (from + i, to + i));
}
