using System.Text;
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

    private static readonly List<Key> _noCommands = [];

    /// <summary>While it is there, mouse and keyboard are left to their owner.</summary>
    public Hand? Hand;

    private readonly bool _hears;
    private Vector2 _touched;
    private bool _touching, _switches, _hadFocus;

    public override void Poll(InputState into)
    {
        Raylib.PollInputEvents();
        var struck = Struck();
        HashSet<Key> held = [.. _board.Where(key => Raylib.IsKeyDown(key.From)).Select(key => key.To), .. struck];
        var withEnter = struck.Contains(Key.Enter) && held.Contains(Key.Alt);
        if (withEnter || struck.Contains(Key.F11))
            FullScreen = !FullScreen;
        _switches = withEnter || _switches && held.Contains(Key.Enter);
        if (_switches)
            held.Remove(Key.Enter);                                        // it has been used, also if it stays down longer than Alt
        into.Close = Raylib.WindowShouldClose();
        if (Hand != null)
        {
            Hand.Poll(into);
            return;
        }

        into.Wheel = Raylib.GetMouseWheelMoveV();
        var mouse = Raylib.GetMousePosition();
        into.Mouse = new(mouse.X, Height - 1 - mouse.Y);
        into.IsAway = !Raylib.IsCursorOnScreen();

        into.Held.UnionWith(held);
        into.Struck.AddRange(struck.Where(held.Contains));
        foreach (var (from, to) in _buttons)
            if (Raylib.IsMouseButtonDown(from) | Typing.TakeClick(from))   // also one that is up again since
                into.Held.Add(to);
        Touch(into);
        if (_hears)
        {
            (into.Typed, var strokes) = Typing.Take();
            into.Commands = strokes.Length == 0 ? _noCommands
                : [.. _board.Where(key => strokes.Any(stroke => stroke.IsCommand && stroke.Key == key.From)).Select(key => key.To)];
            into.Among = [.. from stroke in strokes from key in _board where key.From == stroke.Key select (key.To, stroke.After)];
            return;
        }

        while (Raylib.GetCharPressed() is not 0 and var sign)
            if (Rune.IsValid(sign))
                into.Typed += new Rune(sign);
    }

    /// <summary>Also what is up again since the last frame.</summary>
    private static List<Key> Struck()
    {
        var struck = new List<Key>();
        while (Raylib.GetKeyPressed() is not 0 and var key)
            struck.AddRange(_board.Where(known => (int)known.From == key).Select(known => known.To));
        return struck;
    }

    /// <summary>The left button is the first finger, only while it is down. One that is let go because another window has come up
    /// presses nothing.</summary>
    private void Touch(InputState into)
    {
        var (down, hasFocus) = (into.Held.Contains(Key.MouseLeft), (bool)Raylib.IsWindowFocused());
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
