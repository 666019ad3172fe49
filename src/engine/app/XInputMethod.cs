using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using Tmds.DBus.Protocol;
using static SDL.SDL3;

namespace Engine;

/// <summary>ibus and fcitx on X11, over the desktop's bus, where both have the same name. Each key waits for their answer: over X11 it
/// comes back later, when its field may have closed.</summary>
internal static partial class XInputMethod
{
    private const string Service = "org.freedesktop.portal.IBus", Context = "org.freedesktop.IBus.InputContext";
    private const int KeyPress = 2, KeyRelease = 3, MouseEnters = 7, KeysHeld = 11, Released = 1 << 30, ShowsComposed = 1 | 8;

    /// <summary>With one that hangs. It gets no more keys until the next field opens.</summary>
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(3);

    /// <summary>What they have made of the keys.</summary>
    public static readonly ConcurrentQueue<string> Written = new();

    private static string? _context;
    private static IDisposable? _signals;
    private static Task _joining = Task.CompletedTask;
    private static object[] _place = [];
    private static string _made = "";
    private static bool _isChosen, _isOpen;
    private static int _before;                                            // what kind of event came last

    public static string Composed { get; private set; } = "";

    /// <summary>If the player uses one of them.</summary>
    public static unsafe void Begin()
    {
        if (SDL_GetCurrentVideoDriver() != "x11")
            return;
        SDL_SetX11EventHook(&Hear, 0);
        var chosen = Environment.GetEnvironmentVariable("XMODIFIERS") ?? "";
        _isChosen = chosen.Contains("ibus") || chosen.Contains("fcitx");
    }

    /// <summary>Candidates stand beside this place; there is none while no field waits for text.</summary>
    public static unsafe void Listen(SDL_Window* window, SDL_Rect? at)
    {
        if (!_isChosen)
            return;
        var (x, y) = (0, 0);
        SDL_GetWindowPosition(window, &x, &y);
        if (at is { } spot)
            _place = [spot.x + x, spot.y + y, spot.w, spot.h];
        if (_isOpen != at.HasValue)
        {
            (_isOpen, Composed) = (at.HasValue, "");
            if (_context != null)
                _ = Send(_isOpen ? "FocusIn" : "FocusOut");
            else if (_isOpen && _joining.IsCompleted)
                _joining = Task.Run(Join);                                 // one that hangs stops no frame before a key needs it
        }

        if (_context != null && _isOpen)
            _ = Send("SetCursorLocation", "iiii", _place);
    }

    private static void Join()
    {
        (_context, Composed) = (null, "");
        try
        {
            _signals?.Dispose();                                           // the bus forgets them when it starts anew
            _signals = Wait(DBusConnection.Session.AddMatchAsync(new() { Type = MessageType.Signal, Interface = Context }, Learn,
                static _ => { }, false).AsTask());
            _context = Wait(Call("/org/freedesktop/IBus", "org.freedesktop.IBus.Portal", "CreateInputContext", "s", Service),
                static (message, _) => message.GetBodyReader().ReadObjectPathAsString());
            // A field keeps what is being composed when it is left: they mustn't write it once more, into the next one.
            _ = Send("Set", "ssv", Context, "ClientCommitPreedit", VariantValue.Struct(true));
            _ = Send("SetCapabilities", "u", ShowsComposed);
            _ = Send("FocusIn");
            _ = Send("SetCursorLocation", "iiii", _place);
        }
        catch (Exception e) when (e is DBusExceptionBase or TimeoutException)
        {
            // There is none, or it hangs.
        }
    }

    private static T Wait<T>(MessageBuffer call, MessageValueReader<T> answer) =>
        Wait(DBusConnection.Session.CallMethodAsync(call, answer));

    private static T Wait<T>(Task<T> answer) => answer.WaitAsync(_patience).GetAwaiter().GetResult();

    private static Task Send(string what, string? kinds = null, params ReadOnlySpan<object> values) => DBusConnection.Session
        .CallMethodAsync(Call(_context!, what == "Set" ? "org.freedesktop.DBus.Properties" : Context, what, kinds, values));

    private static MessageBuffer Call(string whom, string on, string what, string? kinds, params ReadOnlySpan<object> values)
    {
        using var writer = DBusConnection.Session.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, whom, on, what, kinds);
        foreach (var value in values)
            if (value is string text)
                writer.WriteString(text);
            else if (value is VariantValue property)
                writer.WriteVariant(property);
            else
                writer.WriteInt32((int)value);
        return writer.CreateMessage();
    }

    /// <summary>On a thread of the bus, before the answer to the key that it comes from.</summary>
    private static bool Learn(Message message, object? owner)
    {
        var news = message.MemberAsString;
        var reader = message.GetBodyReader();
        if (news == "CommitText")
            Written.Enqueue(reader.ReadVariantValue().GetItem(2).GetString());
        else if (news is "UpdatePreeditText" or "UpdatePreeditTextWithMode")
        {
            _made = reader.ReadVariantValue().GetItem(2).GetString();
            reader.ReadUInt32();                                           // the caret
            Composed = reader.ReadBool() ? _made : "";
        }
        else if (news is "ShowPreeditText" or "HidePreeditText")
            Composed = news == "ShowPreeditText" ? _made : "";
        return true;
    }

    /// <summary>Sees each event before SDL does. What a key means to an input method goes ahead of what SDL makes of it.
    /// When the mouse comes in, also from under a list of candidates, SDL would let go of all keys that are up by now, ahead of what was
    /// typed with them.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe SDLBool Hear(nint owner, nint heard)
    {
        var e = (KeyEvent*)heard;
        var before = _before;
        _before = e->Type;
        if (!_isChosen || e->Type is not (KeyPress or KeyRelease) || e->Key == 0)
            return (before, e->Type) != (MouseEnters, KeysHeld);
        _ = XLookupString(e, 0, 0, out var sign, 0);
        var state = (int)e->Modifiers | (e->Type == KeyRelease ? Released : 0);
        SDL_Event key = default;
        key.user = new() { type = (uint)SDL_EventType.SDL_EVENT_USER, code = (int)e->Key - 8, data1 = sign, data2 = state };
        SDL_PushEvent(&key);
        return true;
    }

    /// <summary>Asks about a key that SDL has told of. One that goes up only has to be told.</summary>
    public static bool Keeps(in SDL_UserEvent key)
    {
        _joining.Wait();
        for (var tries = 0; tries < 2 && _context != null; tries++)
            try
            {
                var asked = Call(_context, Context, "ProcessKeyEvent", "uuu", (int)key.data1, key.code, (int)key.data2);
                if ((key.data2 & Released) == 0)
                    return Wait(asked, static (message, _) => message.GetBodyReader().ReadBool());
                _ = DBusConnection.Session.CallMethodAsync(asked);
                return false;
            }
            catch (TimeoutException)
            {
                (_context, Composed) = (null, "");
            }
            catch (DBusExceptionBase)
            {
                Join();                                                    // it has started anew
            }

        return false;
    }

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

    [LibraryImport("libX11.so.6")]
    private static unsafe partial int XLookupString(KeyEvent* e, nint to, int room, out nint sign, nint state);
}
