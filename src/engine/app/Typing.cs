using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using Raylib_cs;
using unsafe ButtonHook = delegate* unmanaged[Cdecl]<nint, int, int, int, void>;
using unsafe KeyHook = delegate* unmanaged[Cdecl]<nint, int, int, int, int, void>;
using unsafe LetterHook = delegate* unmanaged[Cdecl]<nint, uint, void>;

namespace Engine;

/// <summary>
/// Hears each letter and stroke from the window itself. Raylib keeps sixteen letters of a frame, less than an input method
/// may bring at once, doesn't know whether the control key was held when another one was struck, and forgets a button
/// that is down for less than a frame.
/// </summary>
internal static unsafe partial class Typing
{
    private const int Released = 0, Pressed = 1, WithControl = 2, WithAlt = 4, WithSuper = 8;               // as GLFW counts them

    private static readonly StringBuilder _text = new();
    private static readonly List<(KeyboardKey Key, int After, bool IsCommand)> _strokes = [];
    private static readonly HashSet<MouseButton> _clicked = [];
    private static delegate* unmanaged[Cdecl]<nint, uint, void> _nextLetter;
    private static delegate* unmanaged[Cdecl]<nint, int, int, int, int, void> _nextKey;
    private static delegate* unmanaged[Cdecl]<nint, int, int, int, void> _nextButton;

    /// <summary>Of the window just opened. False where there is no way to it.</summary>
    /// <param name="names">Those of the library, which take as long as a frame.</param>
    public static bool Begin(NativeSymbols? names)
    {
        _text.Clear();
        _strokes.Clear();
        _clicked.Clear();
        return OperatingSystem.IsWindows() ? BeginWindows() : names != null && BeginGlfw(names);
    }

    public static NativeSymbols? ReadNames() => OperatingSystem.IsWindows() ? null
        : ((string?)AppContext.GetData("NATIVE_DLL_SEARCH_DIRECTORIES") ?? AppContext.BaseDirectory).Split(Path.PathSeparator)
            .Select(folder => Path.Combine(folder, OperatingSystem.IsMacOS() ? "libraylib.dylib" : "libraylib.so"))
            .Where(File.Exists).Select(file => new NativeSymbols(file)).FirstOrDefault();

    /// <summary>What has come since the last time: text, and keys with how much of it came before each. Held ones repeat.</summary>
    public static (string Text, (KeyboardKey Key, int After, bool IsCommand)[] Strokes) Take()
    {
        if (_text.Length == 0 && _strokes.Count == 0)
            return ("", []);
        var taken = (_text.ToString(), _strokes.ToArray());
        _text.Clear();
        _strokes.Clear();
        return taken;
    }

    /// <summary>Whether a button has gone down since the last time.</summary>
    public static bool TakeClick(MouseButton button) => _clicked.Remove(button);

    private static bool BeginGlfw(NativeSymbols names)
    {
        var window = (delegate* unmanaged[Cdecl]<nint>)Find("glfwGetCurrentContext");
        var onLetter = (delegate* unmanaged[Cdecl]<nint, LetterHook, LetterHook>)Find("glfwSetCharCallback");
        var onKey = (delegate* unmanaged[Cdecl]<nint, KeyHook, KeyHook>)Find("glfwSetKeyCallback");
        var onButton = (delegate* unmanaged[Cdecl]<nint, ButtonHook, ButtonHook>)Find("glfwSetMouseButtonCallback");
        if (window == null || onLetter == null || onKey == null || onButton == null)
            return false;
        _nextLetter = onLetter(window(), &Letter);
        _nextKey = onKey(window(), &Stroke);
        _nextButton = onButton(window(), &Button);
        return true;

        nint Find(string name) => names.Find(nameof(Raylib.InitWindow), name);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Letter(nint window, uint sign)
    {
        if (Rune.TryCreate(sign, out var letter))
            _text.Append(letter);
        if (_nextLetter != null)
            _nextLetter(window, sign);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Stroke(nint window, int key, int code, int action, int held)
    {
        if (action != Released)
            _strokes.Add(((KeyboardKey)key, _text.Length, (held & (WithControl | WithSuper)) != 0 && (held & WithAlt) == 0));
        if (_nextKey != null)
            _nextKey(window, key, code, action, held);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Button(nint window, int button, int action, int held)
    {
        if (action == Pressed)
            _clicked.Add((MouseButton)button);
        if (_nextButton != null)
            _nextButton(window, button, action, held);
    }
}
