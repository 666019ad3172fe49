/*
 * Puts Hear in front of the window's own procedure, so that input is recorded message by message
 * in its order. BeginWindows installs it and keeps the former procedure in _next; Hear calls that
 * first and then records through Look, Turn or Last, which fill the waiting list that Take
 * empties.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

// Windows tells a window's procedure, in front of which this one stands.
internal static unsafe partial class Acts
{
    private const string User = "user32";
    private const int Procedure = -4, FocusLost = 0x08, KeyDown = 0x100, Sign = 0x102, LastKey = 0x105, LeftDown = 0x201, MiddleUp = 0x208,
        WheelUp = 0x20A, WheelAcross = 0x20E, WasDown = 1 << 30;

    private static nint _next;

    private static bool BeginWindows()
    {
        // 32-bit user32 does not export SetWindowLongPtrW. On false, Take falls back to polling.
        if (!Environment.Is64BitProcess)
            return false;
        _next = SetWindow((nint)Raylib.GetWindowHandle(), Procedure,
            (nint)(delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint>)&Hear);
        // Zero means the hook was not set.
        return _next != 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    private static nint Hear(nint window, uint message, nint value, nint more)
    {
        // First, so that the library's key, button and wheel state already includes this message
        // when it is read below.
        var answer = CallNext(_next, window, message, value, more);
        // Enter and Backspace also arrive as characters (13 and 8) and must not become typed text.
        // A sign outside the basic plane comes as two messages, whose halves join up in Typed. For
        // KeyDown, bit 30 of the last argument is set when the key was already down, which marks a
        // repeat.
        if (message == Sign && !char.IsControl((char)value))
            Last.Typed += (char)value;
        else if (message is FocusLost or >= KeyDown and <= LastKey or >= LeftDown and <= MiddleUp)
            Look(message == KeyDown && (more & WasDown) != 0);
        else if (message is WheelUp or WheelAcross)
            Turn();
        return answer;
    }

    [LibraryImport(User, EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindow(nint window, int what, nint value);

    [LibraryImport(User, EntryPoint = "CallWindowProcW")]
    private static partial nint CallNext(nint procedure, nint window, uint message, nint value, nint more);
}
