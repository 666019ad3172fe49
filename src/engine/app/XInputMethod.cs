using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using Tmds.DBus.Protocol;
using static SDL.SDL3;

namespace Engine;

/// <summary>ibus and fcitx on X11, over the desktop's bus, where both have the same name. Each key waits for their answer: over X11 it
/// comes back later, when its field may have closed. Other input methods are left to SDL.</summary>
internal static partial class XInputMethod
{
    private const string Service = "org.freedesktop.portal.IBus", Context = "org.freedesktop.IBus.InputContext";
    private const string LinuxSystem = "libc", Variable = "XMODIFIERS";
    private const int KeyPress = 2, KeyRelease = 3, Released = 1 << 30, ShowsComposed = 1 | 8;

    /// <summary>With one that hangs. It gets no more keys until the next field opens.</summary>
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(1);

    /// <summary>What was written, each piece announced by an event of SDL's, among the others in their order.</summary>
    public static readonly ConcurrentQueue<string> Written = new();

    private static Task<string>? _context;
    private static SDL_Rect? _spot;
    private static string _made = "";

    /// <summary>Until this is done, what comes belongs to a field that has closed, and kept it.</summary>
    private static Task _leaving = Task.CompletedTask;

    public static string Composed { get; private set; } = "";

    /// <summary>SDL only makes signs of several keys then, such as accents.</summary>
    public static unsafe T Hide<T>(Func<T> whileHidden)
    {
        var before = Marshal.PtrToStringUTF8(GetVariable(Variable));
        if (before == null || !before.Contains("ibus") && !before.Contains("fcitx"))
            return whileHidden();
        SetVariable(Variable, "@im=none", 1);
        var result = whileHidden();
        SetVariable(Variable, before, 1);
        if (SDL_GetCurrentVideoDriver() != "x11")
            return result;
        DBusConnection.Session.AddMatchAsync(new() { Type = MessageType.Signal, Interface = Context }, Learn, static _ => { }, false);
        _context = Begin();
        SDL_SetX11EventHook(&Hear, 0);
        return result;
    }

    /// <summary>Candidates stand beside this place; there is none while no field waits for text.</summary>
    public static unsafe void Listen(SDL_Window* window, SDL_Rect? at)
    {
        if (_context == null)
            return;
        var (x, y) = (0, 0);
        SDL_GetWindowPosition(window, &x, &y);
        if (at is { } spot)
            at = spot with { x = spot.x + x, y = spot.y + y };
        var isNew = _spot.HasValue != at.HasValue;
        _spot = at;
        if (isNew)
            Composed = "";
        if (_context.IsCompletedSuccessfully)
            Tell(_context.Result, isNew);
        else if (isNew && at != null)
            _context = Begin();
    }

    private static async Task<string> Begin()
    {
        var context = await DBusConnection.Session.CallMethodAsync(
            Call("/org/freedesktop/IBus", "org.freedesktop.IBus.Portal", "CreateInputContext", "s", Service),
            static (message, _) => message.GetBodyReader().ReadObjectPathAsString());
        // A field keeps what is being composed when it is left: they mustn't write it once more, into the next one.
        _ = Send(context, "org.freedesktop.DBus.Properties", "Set", "ssv", Context, "ClientCommitPreedit", VariantValue.Struct(true));
        _ = Send(context, Context, "SetCapabilities", "u", ShowsComposed);
        Tell(context, isNew: _spot != null);
        return context;
    }

    private static void Tell(string context, bool isNew)
    {
        if (isNew && _spot == null)
            _leaving = Send(context, Context, "FocusOut");
        else if (isNew)
            Send(context, Context, "FocusIn");
        if (_spot is { } at)
            Send(context, Context, "SetCursorLocation", "iiii", at.x, at.y, at.w, at.h);
    }

    private static Task Send(string context, string on, string what, string? kinds = null, params ReadOnlySpan<object> values) =>
        DBusConnection.Session.CallMethodAsync(Call(context, on, what, kinds, values));

    private static MessageBuffer Call(string whom, string on, string what, string? kinds = null, params ReadOnlySpan<object> values)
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
    private static unsafe bool Learn(Message message, object? owner)
    {
        var news = message.MemberAsString;
        var reader = message.GetBodyReader();
        if (news == "CommitText" && _leaving.IsCompleted)
        {
            Written.Enqueue(reader.ReadVariantValue().GetItem(2).GetString());
            var told = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
            SDL_PushEvent(&told);
        }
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

    /// <summary>Sees each event before SDL does, which hears no more of it if this says so.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe SDLBool Hear(nint owner, nint heard)
    {
        var e = (KeyEvent*)heard;
        return _spot == null || e->Type is not (KeyPress or KeyRelease) || e->Key == 0 || !Keeps(e) || e->Type == KeyRelease;
    }

    private static unsafe bool Keeps(KeyEvent* e, bool isAgain = false)
    {
        if (_context is not { IsCompletedSuccessfully: true, Result: var context })
            return false;
        _ = XLookupString(e, 0, 0, out var sign, 0);
        var state = (int)e->Modifiers | (e->Type == KeyRelease ? Released : 0);
        try
        {
            return DBusConnection.Session.CallMethodAsync(
                Call(context, Context, "ProcessKeyEvent", "uuu", (int)sign, (int)e->Key - 8, state),
                static (message, _) => message.GetBodyReader().ReadBool()).WaitAsync(_patience).GetAwaiter().GetResult();
        }
        catch (TimeoutException hangs)
        {
            _context = Task.FromException<string>(hangs);
        }
        catch (DBusExceptionBase)
        {
            _context = Begin();                                            // it has started anew
            return !isAgain && Task.WaitAny([_context], _patience) == 0 && Keeps(e, isAgain: true);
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

    [LibraryImport(LinuxSystem, EntryPoint = "getenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint GetVariable(string name);

    [LibraryImport(LinuxSystem, EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int replaces);

    [LibraryImport("libX11.so.6")]
    private static unsafe partial int XLookupString(KeyEvent* e, nint to, int room, out nint sign, nint state);
}
