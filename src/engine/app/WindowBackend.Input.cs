using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL3;

namespace Engine;

public sealed unsafe partial class WindowBackend
{
    private const float Near = 10;                                         // pixels
    private const double Patience = 5;                                     // seconds

    /// <summary>Something that was done: how everything stood then, and what was typed until the next thing.</summary>
    private sealed class Act
    {
        public readonly HashSet<Key> Held = [];
        public readonly List<Key> Struck = [];
        public string Typed = "";
        public Vector2 Mouse, Wheel;
        public double At;
        public bool IsAway = true, HasFocus;
        public SDL_UserEvent Asked;                                        // the key, as input methods know it

        public bool IsTyped => Struck.Count + Typed.Length > 0;
    }

    /// <summary>While it is there, mouse and keyboard are left to their owner.</summary>
    public Hand? Hand;

    private readonly Queue<Act> _acts = new();
    private readonly Act _now = new();                                     // nothing is struck, typed or turned here
    private readonly Dictionary<SDL_Scancode, Key> _down = [];             // what a key means may change until it goes up
    private readonly HashSet<Key> _buttons = [];
    private Act? _last;
    private Act _heard = new();
    private Action? _between;
    private uint _modifiers;
    private string _composed = "";
    private Rect? _caret;
    private Vector2 _touched;
    private bool _touching, _hadFocus, _closes, _hears;

    /// <summary>What has changed the size of the window, or was kept by an input method, says nothing else until it is up.</summary>
    private readonly HashSet<Key> _used = [];

    private SDL_UserEvent _asked;

    /// <summary>Each key is for the field that is open when its turn comes, and so is what an input method makes of it. What is typed
    /// while a window is still coming waits for it.</summary>
    public override void Poll(InputState into)
    {
        var waits = App.IsOpening && !TextField.Any && _acts.TryPeek(out var next) && next.IsTyped && Now < next.At + Patience;
        var act = !waits && _acts.TryDequeue(out next) ? _heard = next : _now;
        var held = waits ? _heard.Held : act.Held;
        _used.IntersectWith(held);
        var isKept = _caret != null && act.Asked.code != 0 && XInputMethod.Keeps(act.Asked);
        if (isKept)
            _used.UnionWith(act.Struck);
        else if (act.Struck.Contains(Key.F11) && _used.Add(Key.F11)
            || act.Struck.Contains(Key.Enter) && act.Held.Contains(Key.Alt) && _used.Add(Key.Enter))
            FullScreen = !FullScreen;
        into.Close = _closes;
        into.HasMore = Hand == null && !waits && _acts.Count > 0;
        if (Hand != null)
        {
            Hand.Poll(into);
            return;
        }

        while (XInputMethod.Written.TryDequeue(out var text))
            into.Written += _caret == null ? "" : text;
        if (!act.HasFocus && _caret != null)
        {
            into.Written += XInputMethod.Composed;                         // input methods break off without a word
            Write(null);
        }

        into.Composed = XInputMethod.Composed + _composed;                 // there is only ever one of them
        (into.Mouse, into.IsAway) = (act.Mouse, act.IsAway);
        into.Wheel = act.Wheel;
        into.Held.UnionWith(held);
        into.Held.ExceptWith(_used);
        if (!isKept)
        {
            into.Typed = act.Typed;
            into.Struck.AddRange(act.Struck);
        }

        Touch(into, act.HasFocus);
    }

    /// <summary>Input methods hear the keys only while a field does: else they would keep those that lead through the game.</summary>
    internal override void Write(Rect? caret)
    {
        if (!_now.HasFocus)
            caret = null;
        if (caret == _caret)
            return;
        SDL_Rect? area = caret is { } at
            ? new() { x = (int)at.X, y = (int)(Height - at.Y - at.Height), w = (int)at.Width, h = (int)at.Height } : null;
        XInputMethod.Listen(_window, area);
        if (area is not { } spot)
        {
            SDL_StopTextInput(_window);
            _composed = "";
        }
        else
        {
            if (_caret == null)
                SDL_StartTextInput(_window);
            SDL_SetTextInputArea(_window, &spot, 0);
        }

        _caret = caret;
    }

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

    internal override void Hear(Action? between)
    {
        if (_hears)
            return;
        (_hears, _between) = (true, between);
        _last = null;
        SDL_Event e;
        while (SDL_PollEvent(&e))
            Hear(e);
        (_hears, _between) = (false, null);
        Hold((uint)SDL_GetModState());                                     // desktops keep some keys to themselves once they are down
    }

    /// <summary>Windows and macOS ask for new pictures while somebody holds the frame of the window.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool GoOn(nint data, SDL_Event* e)
    {
        if (e->Type != SDL_EVENT_WINDOW_EXPOSED || e->window.data1 == 0
            || Runtime.Current is not { IsInFrame: true, Quitting: false, Backend: WindowBackend { _between: { } frame } window })
            return true;
        window._between = null;                                            // one at a time
        Guard.Run(frame);
        (window._between, window._last) = (frame, null);
        return true;
    }

    private void Hear(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EVENT_QUIT or SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                _closes = true;
                break;
            case SDL_EVENT_WINDOW_FOCUS_GAINED:
                _now.HasFocus = true;
                break;
            case SDL_EVENT_WINDOW_FOCUS_LOST:
                _now.HasFocus = false;
                _down.Clear();
                _buttons.Clear();
                Do(SDL_KMOD_NONE);
                (_last!.Typed, _composed) = (_composed, "");
                break;
            case SDL_EVENT_WINDOW_ENTER_FULLSCREEN or SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                _isFull = e.Type == SDL_EVENT_WINDOW_ENTER_FULLSCREEN;
                break;
            case SDL_EVENT_WINDOW_MOUSE_ENTER or SDL_EVENT_WINDOW_MOUSE_LEAVE:
                _now.IsAway = e.Type == SDL_EVENT_WINDOW_MOUSE_LEAVE;
                break;
            case SDL_EVENT_MOUSE_MOTION:
                Move(e.motion.x, e.motion.y);
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP:
                Move(e.button.x, e.button.y);
                var button = ButtonOf(e.button.button);
                if (e.button.down ? _buttons.Add(button) : _buttons.Remove(button))
                    Do(_modifiers);
                break;
            case SDL_EVENT_MOUSE_WHEEL:
                Turn(new(e.wheel.x, e.wheel.y));
                break;
            case SDL_EVENT_USER:
                _asked = e.user;
                break;
            case SDL_EVENT_KEY_DOWN:
                var key = _down[e.key.scancode] = KeyOf((uint)e.key.key);
                if (!e.key.repeat || _last == null || _asked.code != 0)
                    Do((uint)e.key.mod);
                if (key != Key.None)
                    _last!.Struck.Add(key);
                if (_caret == null)
                    _last!.Typed += SignOf(e.key);
                break;
            case SDL_EVENT_KEY_UP:
                if (_down.Remove(e.key.scancode))
                    Do((uint)e.key.mod);
                break;
            case SDL_EVENT_TEXT_EDITING:
                _composed = e.edit.GetText() ?? "";
                break;
            case SDL_EVENT_TEXT_INPUT when _caret != null:
                if (_last == null)
                    Do(_modifiers);
                _last!.Typed += e.text.GetText();
                break;
        }
    }

    /// <summary>For passwords and numbers, and for a field that only takes the focus by what was done in the same frame: no text was asked
    /// for.</summary>
    private static string SignOf(in SDL_KeyboardEvent key)
    {
        const uint commands = SDL_KMOD_CTRL | SDL_KMOD_ALT | SDL_KMOD_GUI;
        var meant = (uint)SDL_GetKeyFromScancode(key.scancode, key.mod, false);
        if ((meant & SDLK_SCANCODE_MASK) != 0)                             // digits beside the letters have numbers of their own there
            meant = (uint)key.key;
        if (((uint)key.mod & commands) != 0 || !Rune.TryCreate(meant, out var sign) || Rune.IsControl(sign))
            return "";
        var isSmall = ((uint)key.mod & SDL_KMOD_SHIFT) != 0 && ((uint)key.mod & SDL_KMOD_CAPS) != 0;    // SDL makes it large
        return (isSmall ? Rune.ToLowerInvariant(sign) : sign).ToString();
    }

    private void Move(float x, float y) => _now.Mouse = new(MathF.Floor(x), Height - 1 - MathF.Floor(y));

    /// <summary>Notches in a row are one turn, while the mouse hardly moves.</summary>
    private void Turn(Vector2 way)
    {
        if (_last == null || _last.Wheel == default || Vector2.Distance(_last.Mouse, _now.Mouse) >= Near)
            Do(_modifiers);
        _last!.Wheel += way;
    }

    private void Do(uint modifiers)
    {
        Hold(modifiers, anew: true);
        _last = new() { At = Now, Mouse = _now.Mouse, IsAway = _now.IsAway, HasFocus = _now.HasFocus, Asked = _asked };
        _asked = default;
        _last.Held.UnionWith(_now.Held);
        _acts.Enqueue(_last);
    }

    private void Hold(uint modifiers, bool anew = false)
    {
        if (modifiers == _modifiers && !anew)
            return;
        _modifiers = modifiers;
        _now.Held.Clear();
        _now.Held.UnionWith(_buttons);
        foreach (var key in _down.Values)
            if (key is not (Key.None or Key.Shift or Key.Control or Key.Alt))
                _now.Held.Add(key);
        if ((modifiers & SDL_KMOD_SHIFT) != 0)
            _now.Held.Add(Key.Shift);
        if ((modifiers & (SDL_KMOD_CTRL | SDL_KMOD_GUI)) != 0)
            _now.Held.Add(Key.Control);
        if ((modifiers & SDL_KMOD_ALT) != 0)
            _now.Held.Add(Key.Alt);
    }

    private static Key ButtonOf(int button) => button switch
    {
        SDL_BUTTON_LEFT => Key.MouseLeft,
        SDL_BUTTON_RIGHT => Key.MouseRight,
        SDL_BUTTON_MIDDLE => Key.MouseMiddle,
        _ => Key.None,
    };

    /// <summary>By what stands on the key, not by its place.</summary>
    private static Key KeyOf(uint key) => key switch
    {
        SDLK_BACKSPACE => Key.Back,
        SDLK_TAB => Key.Tab,
        SDLK_RETURN => Key.Enter,
        SDLK_ESCAPE => Key.Escape,
        SDLK_SPACE => Key.Space,
        SDLK_DELETE => Key.Delete,
        SDLK_LEFT => Key.Left,
        SDLK_RIGHT => Key.Right,
        SDLK_UP => Key.Up,
        SDLK_DOWN => Key.Down,
        SDLK_HOME => Key.Home,
        SDLK_END => Key.End,
        SDLK_LSHIFT or SDLK_RSHIFT => Key.Shift,
        SDLK_LCTRL or SDLK_RCTRL or SDLK_LGUI => Key.Control,
        SDLK_LALT or SDLK_RALT => Key.Alt,
        >= SDLK_0 and <= SDLK_9 => Key.D0 + (int)(key - SDLK_0),
        >= SDLK_A and <= SDLK_Z => Key.A + (int)(key - SDLK_A),
        >= SDLK_F1 and <= SDLK_F12 => Key.F1 + (int)(key - SDLK_F1),
        _ => Key.None,
    };
}
