using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Input methods on X11. SDL drops lines of more than 21 signs there, and crashes after an input method has started anew: so
/// it is kept from them.</summary>
internal static unsafe partial class XInputMethod
{
    private const string Library = "libX11.so.6", LinuxSystem = "libc", Variable = "XMODIFIERS";
    private const int KeyPress = 2, KeyRelease = 3, Overflow = -1, ControlOrAlt = 4 | 8;
    private const nint Callbacks = 0x2 | 0x200, Nothing = 0x8 | 0x400;     // who shows what is being composed: the field, or they

    /// <summary>What was written, each piece announced by an event of SDL's, among the others in their order.</summary>
    public static readonly Queue<string> Written = new();

    private static nint _display, _window, _method, _context;
    private static SDL_Rect? _spot;

    /// <summary>What it was making is gone without a text: it may be about to end, and Xlib would wait for its answer for good.</summary>
    private static bool _isEnding;

    public static string Composed { get; private set; } = "";
    public static bool IsOpen => _display != 0;

    /// <summary>The one that the player has chosen doesn't run.</summary>
    public static bool IsMissing => IsOpen && _context == 0;

    /// <summary>Without one that it finds, SDL leaves all keys alone.</summary>
    public static T Hide<T>(Func<T> whileHidden)
    {
        var before = Marshal.PtrToStringUTF8(GetVariable(Variable));
        SetVariable(Variable, "@im=-", 1);
        var result = whileHidden();
        if (before == null)
            UnsetVariable(Variable);
        else
            SetVariable(Variable, before, 1);
        return result;
    }

    public static void Open(SDL_Window* window)
    {
        var facts = SDL_GetWindowProperties(window);
        var isFirst = _display == 0;
        _display = SDL_GetPointerProperty(facts, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        if (_display == 0)
            return;
        _window = (nint)SDL_GetNumberProperty(facts, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        if (!isFirst)
        {
            Join();
            return;
        }

        InLocale(() =>
        {
            XSetLocaleModifiers("");
            XRegisterIMInstantiateCallback(_display, 0, 0, 0, &Begin, 0);  // now, or as soon as there is one
        });
        SDL_SetX11EventHook(&Hear, 0);
    }

    public static void Close()
    {
        if (_context != 0)
            XDestroyIC(_context);
        (_context, _spot) = (0, null);
        Composed = "";
    }

    /// <param name="at">Beside what its candidates stand; none while no field waits for text.</param>
    public static void Listen(SDL_Rect? at)
    {
        var isNew = _spot.HasValue != at.HasValue;
        _spot = at;
        if (isNew)
            Composed = "";
        if (isNew || !_isEnding)
            Tell();
    }

    /// <summary>The player's, which nothing else needs here: titles of windows would change their encoding.</summary>
    private static void InLocale(Action act)
    {
        var before = Marshal.PtrToStringUTF8(SetLocale(0, null));
        SetLocale(0, "");
        act();
        SetLocale(0, before);
    }

    private static void Tell()
    {
        if (_context == 0)
            return;
        if (_spot is not { } spot)
        {
            XUnsetICFocus(_context);
            return;
        }

        XSetICFocus(_context);
        var point = stackalloc short[] { (short)spot.x, (short)(spot.y + spot.h) };
        var list = XVaCreateNestedList(0, Name("spotLocation\0"u8), (nint)point, 0);
        XSetICValues(_context, Name("preeditAttributes\0"u8), list, 0);
        XFree(list);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Begin(nint display, nint owner, nint data)
    {
        if (_method == 0)
            InLocale(() => _method = XOpenIM(_display, 0, 0, 0));
        if (_method == 0 || _context != 0)
            return;
        var end = stackalloc nint[] { 0, (nint)(delegate* unmanaged[Cdecl]<nint, nint, nint, void>)&End };
        XSetIMValues(_method, Name("destroyCallback\0"u8), (nint)end, 0);
        Join();
    }

    private static void Join()
    {
        if (_method == 0)
            return;
        var start = stackalloc nint[] { 0, (nint)(delegate* unmanaged[Cdecl]<nint, nint, nint, int>)&Start };
        var draw = stackalloc nint[] { 0, (nint)(delegate* unmanaged[Cdecl]<nint, nint, Change*, void>)&Compose };
        var ignore = stackalloc nint[] { 0, (nint)(delegate* unmanaged[Cdecl]<nint, nint, nint, void>)&Ignore };
        var list = XVaCreateNestedList(0, Name("preeditStartCallback\0"u8), (nint)start, Name("preeditDoneCallback\0"u8), (nint)ignore,
            Name("preeditDrawCallback\0"u8), (nint)draw, Name("preeditCaretCallback\0"u8), (nint)ignore, 0);
        _context = XCreateIC(_method, Name("inputStyle\0"u8), Callbacks, Name("clientWindow\0"u8), _window,
            Name("preeditAttributes\0"u8), list, 0);
        XFree(list);
        if (_context == 0)
            _context = XCreateIC(_method, Name("inputStyle\0"u8), Nothing, Name("clientWindow\0"u8), _window, 0, 0, 0);
        Tell();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void End(nint method, nint owner, nint data)
    {
        (_method, _context) = (0, 0);
        _isEnding = false;
        Composed = "";
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Start(nint context, nint owner, nint data) => -1;   // as much as it likes

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(nint context, nint owner, nint data) { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Compose(nint context, nint owner, Change* change)
    {
        var signs = Composed.EnumerateRunes().ToList();
        var from = Math.Clamp(change->From, 0, signs.Count);
        signs.RemoveRange(from, Math.Clamp(change->Length, 0, signs.Count - from));
        if (change->Text != null && Marshal.PtrToStringUTF8(change->Text->Signs) is { } text)
            signs.InsertRange(from, text.EnumerateRunes());
        Composed = string.Concat(signs);
        _isEnding = Composed.Length == 0;
    }

    /// <summary>Sees each event before SDL does, which hears no more of it if this says so.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Hear(nint owner, nint heard)
    {
        var e = (KeyEvent*)heard;
        if (_spot == null || _context == 0 || e->Type is not (KeyPress or KeyRelease))
            return true;
        if (XFilterEvent(e, 0) != 0)
            return e->Type == KeyRelease;                                  // some keep those of keys that they have given back
        _isEnding = false;
        var isWritten = e->Key == 0;                                       // no key, but what has come of some
        if (e->Type == KeyPress && (isWritten || (e->Modifiers & ControlOrAlt) == 0) && Read(e) is { Length: > 0 } text
            && !char.IsControl(text[0]))
        {
            Written.Enqueue(text);
            var news = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
            SDL_PushEvent(&news);
        }

        return !isWritten;
    }

    private static string Read(KeyEvent* e)
    {
        var bytes = new byte[256];
        while (true)
        {
            fixed (byte* to = bytes)
            {
                var length = Xutf8LookupString(_context, e, to, bytes.Length, out _, out var state);
                if (state != Overflow)
                    return Encoding.UTF8.GetString(bytes, 0, length);
                bytes = new byte[length];
            }
        }
    }

    private static nint Name(ReadOnlySpan<byte> name) => (nint)Unsafe.AsPointer(ref MemoryMarshal.GetReference(name));

    [StructLayout(LayoutKind.Sequential)]
    private struct KeyEvent
    {
        public int Type;
        public nint Serial;
        public int IsSent;
        public nint Display, Window, Root, Child, Time;
        public int X, Y, RootX, RootY;
        public uint Modifiers, Key;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Change
    {
        public int Caret, From, Length;
        public Piece* Text;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Piece
    {
        public ushort Length;
        public nint Looks;
        public int IsWide;
        public nint Signs;
    }

    [LibraryImport(LinuxSystem, EntryPoint = "getenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint GetVariable(string name);

    [LibraryImport(LinuxSystem, EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int replaces);

    [LibraryImport(LinuxSystem, EntryPoint = "unsetenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int UnsetVariable(string name);

    [LibraryImport(LinuxSystem, EntryPoint = "setlocale", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint SetLocale(int part, string? name);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XSetLocaleModifiers(string modifiers);

    [LibraryImport(Library)]
    private static partial int XRegisterIMInstantiateCallback(nint display, nint data, nint name, nint kind,
        delegate* unmanaged[Cdecl]<nint, nint, nint, void> begin, nint owner);

    [LibraryImport(Library)]
    private static partial nint XOpenIM(nint display, nint data, nint name, nint kind);

    [LibraryImport(Library)]
    private static partial nint XSetIMValues(nint method, nint name, nint value, nint end);

    [LibraryImport(Library)]
    private static partial nint XCreateIC(nint method, nint name, nint value, nint name2, nint value2, nint name3, nint value3, nint end);

    [LibraryImport(Library)]
    private static partial void XDestroyIC(nint context);

    [LibraryImport(Library)]
    private static partial nint XSetICValues(nint context, nint name, nint value, nint end);

    [LibraryImport(Library)]
    private static partial nint XVaCreateNestedList(int unused, nint name, nint value, nint end);

    [LibraryImport(Library)]
    private static partial nint XVaCreateNestedList(int unused, nint name, nint value, nint name2, nint value2, nint name3, nint value3,
        nint name4, nint value4, nint end);

    [LibraryImport(Library)]
    private static partial int XFree(nint memory);

    [LibraryImport(Library)]
    private static partial void XSetICFocus(nint context);

    [LibraryImport(Library)]
    private static partial void XUnsetICFocus(nint context);

    [LibraryImport(Library)]
    private static partial int XFilterEvent(KeyEvent* e, nint window);

    [LibraryImport(Library)]
    private static partial int Xutf8LookupString(nint context, KeyEvent* e, byte* to, int room, out nint key, out int state);
}
