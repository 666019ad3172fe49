/*
 * Gathers typed text, key strokes and mouse presses from window messages into the collections that
 * Take and TakeClick empty. Begin clears these and calls BeginWindows, which installs Hear and
 * keeps the previous procedure in _next. Hear then records what matters and passes each message on
 * to _next.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

// Windows tells a window's procedure, in front of which this one stands.
internal static unsafe partial class Typing
{
    private const string User = "user32";
    private const int Procedure = -4, KeyDown = 0x100, Sign = 0x102, Control = 0x11, Alt = 0x12, LeftDown = 0x201,
        RightDown = 0x204, MiddleDown = 0x207;

    private static nint _next;

    private static bool BeginWindows()
    {
        // user32 exports SetWindowLongPtrW only to 64-bit processes; elsewhere the call would find
        // no entry point.
        if (!Environment.Is64BitProcess)
            return false;
        _next = SetWindow((nint)Raylib.GetWindowHandle(), Procedure,
            (nint)(delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint>)&Hear);
        return _next != 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    private static nint Hear(nint window, uint message, nint value, nint more)
    {
        // Text comes in UTF-16 units, so a surrogate pair takes two messages. Backspace also sends
        // a sign, 8, which is dropped here and kept as a stroke. After "ab", Left is stored with
        // 2. Control together with Alt is no command, since AltGr reports both.
        if (message == Sign && !char.IsControl((char)value))
            _text.Append((char)value);
        else if (message == KeyDown)
            _strokes.Add((KeyOf(value), _text.Length, GetKeyState(Control) < 0 && GetKeyState(Alt) >= 0));
        else if (message switch
        {
            LeftDown => MouseButton.Left,
            RightDown => MouseButton.Right,
            MiddleDown => MouseButton.Middle,
            _ => default(MouseButton?),
        } is { } button)
            _clicked.Add(button);
        return CallNext(_next, window, message, value, more);
    }

    /// <summary>Letters have the same numbers here and there.</summary>
    private static KeyboardKey KeyOf(nint code) => code switch
    {
        0x08 => KeyboardKey.Backspace,
        0x23 => KeyboardKey.End,
        0x24 => KeyboardKey.Home,
        0x25 => KeyboardKey.Left,
        0x26 => KeyboardKey.Up,
        0x27 => KeyboardKey.Right,
        0x28 => KeyboardKey.Down,
        0x2E => KeyboardKey.Delete,
        _ => (KeyboardKey)code,
    };

    [LibraryImport(User, EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindow(nint window, int what, nint value);

    [LibraryImport(User, EntryPoint = "CallWindowProcW")]
    private static partial nint CallNext(nint procedure, nint window, uint message, nint value, nint more);

    /// <summary>
    /// The top bit tells that the key is down, which makes the short negative.
    /// </summary>
    [LibraryImport(User)]
    private static partial short GetKeyState(int key);
}
