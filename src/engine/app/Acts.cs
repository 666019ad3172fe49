using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using Raylib_cs;
using unsafe ButtonHook = delegate* unmanaged[Cdecl]<nint, int, int, int, void>;
using unsafe KeyHook = delegate* unmanaged[Cdecl]<nint, int, int, int, int, void>;
using unsafe LetterHook = delegate* unmanaged[Cdecl]<nint, uint, void>;
using unsafe WheelHook = delegate* unmanaged[Cdecl]<nint, double, double, void>;

namespace Engine;

/// <summary>A key or button that went down or up, or a turn of the wheel: how everything stood then, and what was typed until the next
/// one.</summary>
internal sealed record Act(HashSet<Key> Held, Vector2 Mouse, bool IsAway, bool HasFocus)
{
    public readonly List<Key> Struck = [];
    public string Typed = "";
    public Vector2 Wheel;

    private readonly long _at = Stopwatch.GetTimestamp();

    public bool IsNow => Mouse == Raylib.GetMousePosition() && IsAway != Raylib.IsCursorOnScreen() && HasFocus == Raylib.IsWindowFocused();

    /// <summary>A letter without its text yet: some input methods hear the next keys before they say what has come of this one, if
    /// anything has.</summary>
    public bool IsOpen => Typed.Length == 0 && Struck.Exists(key => key is Key.Space or >= Key.D0 and <= Key.Z)
        && !Held.Contains(Key.Control) && !Held.Contains(Key.Alt) && Stopwatch.GetElapsedTime(_at).TotalSeconds < 0.05;
}

/// <summary>
/// Hears from the window itself what is done there, and keeps it in its order. Raylib only knows how things stand after all of it: not
/// where the mouse was when its button went down, nor what was typed before and what after that.
/// </summary>
internal static unsafe partial class Acts
{
    private const int Repeated = 2;                                        // as GLFW counts
    private const float Near = 10;                                         // pixels

    private static readonly List<Act> _waiting = [];
    private static readonly HashSet<Key> _read = [];
    private static HashSet<Key> _held = [], _told = [];
    private static Act _still = new([], default, false, false);
    private static bool _hears;
    private static LetterHook _nextLetter;
    private static KeyHook _nextKey;
    private static ButtonHook _nextButton;
    private static WheelHook _nextWheel;

    public static bool HasMore => _waiting is [{ IsOpen: false }, ..];

    /// <summary>Of the window just opened. Where there is no way to it, what is done within a frame has no order.</summary>
    /// <param name="names">Those of the library, which take as long as a frame.</param>
    public static void Begin(NativeSymbols? names)
    {
        _waiting.Clear();
        _held = _told = [];
        _hears = OperatingSystem.IsWindows() ? BeginWindows() : names != null && BeginGlfw(names);
    }

    public static NativeSymbols? ReadNames() => OperatingSystem.IsWindows() ? null
        : ((string?)AppContext.GetData("NATIVE_DLL_SEARCH_DIRECTORIES") ?? AppContext.BaseDirectory).Split(Path.PathSeparator)
            .Select(folder => Path.Combine(folder, OperatingSystem.IsMacOS() ? "libraylib.dylib" : "libraylib.so"))
            .Where(File.Exists).Select(file => new NativeSymbols(file)).FirstOrDefault();

    /// <summary>The next one; without any, how everything stands.</summary>
    public static Act Take()
    {
        if (!HasMore)
        {
            Raylib.PollInputEvents();
            while (_waiting is [{ IsOpen: true }, _, ..])                  // each look brings the text of one letter
            {
                Thread.Sleep(1);
                Raylib.PollInputEvents();
            }

            Look();                                                        // Windows lets some keys go without a word
            while (!_hears && Raylib.GetCharPressed() is not 0 and var sign)
                Write(sign);
            if (!_hears)
                Turn();
        }
        if (!HasMore)
            return _still.Held == _told && _still.IsNow ? _still : _still = Now(_told);
        var next = _waiting[0];
        _waiting.RemoveAt(0);
        _told = next.Held;
        return next;
    }

    private static Act Now(HashSet<Key> held) =>
        new(held, Raylib.GetMousePosition(), !Raylib.IsCursorOnScreen(), Raylib.IsWindowFocused());

    private static Act Last => _waiting is [.., var last] ? last : Add();

    private static Act Add()
    {
        _waiting.Add(Now(_held));
        return _waiting[^1];
    }

    private static void Look(bool repeats = false)
    {
        WindowBackend.Read(_read);
        if (!_read.SetEquals(_held))
            Strike(_held, _held = [.. _read]);
        if (repeats)
            Last.Struck.AddRange(WindowBackend.Repeated());
    }

    private static void Strike(HashSet<Key> before, HashSet<Key> now) =>
        Add().Struck.AddRange(now.Where(key => key < Key.MouseLeft && !before.Contains(key)));

    private static void Write(int sign)
    {
        if (Rune.TryCreate(sign, out var letter))
            (_waiting.Find(act => act.IsOpen) ?? Last).Typed += letter;
    }

    /// <summary>Notches in a row are one turn, while the mouse hardly moves.</summary>
    private static void Turn()
    {
        if (Raylib.GetMouseWheelMoveV() is var way && way != default)
            (_waiting is [.., var last] && last.Wheel != default && Vector2.Distance(last.Mouse, Raylib.GetMousePosition()) < Near
                ? last : Add()).Wheel += way;
    }

    private static bool BeginGlfw(NativeSymbols names)
    {
        var window = (delegate* unmanaged[Cdecl]<nint>)Find("glfwGetCurrentContext");
        var onLetter = (delegate* unmanaged[Cdecl]<nint, LetterHook, LetterHook>)Find("glfwSetCharCallback");
        var onKey = (delegate* unmanaged[Cdecl]<nint, KeyHook, KeyHook>)Find("glfwSetKeyCallback");
        var onButton = (delegate* unmanaged[Cdecl]<nint, ButtonHook, ButtonHook>)Find("glfwSetMouseButtonCallback");
        var onWheel = (delegate* unmanaged[Cdecl]<nint, WheelHook, WheelHook>)Find("glfwSetScrollCallback");
        if (window == null || onLetter == null || onKey == null || onButton == null || onWheel == null)
            return false;
        _nextLetter = onLetter(window(), &Letter);
        _nextKey = onKey(window(), &Stroke);
        _nextButton = onButton(window(), &Button);
        _nextWheel = onWheel(window(), &Wheel);
        return true;

        nint Find(string name) => names.Find(nameof(Raylib.InitWindow), name);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Letter(nint window, uint sign)
    {
        _nextLetter(window, sign);
        Write((int)sign);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Stroke(nint window, int key, int code, int action, int held)
    {
        _nextKey(window, key, code, action, held);
        Look(action == Repeated);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Button(nint window, int button, int action, int held)
    {
        _nextButton(window, button, action, held);
        Look();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Wheel(nint window, double across, double up)
    {
        _nextWheel(window, across, up);
        Turn();
    }
}
