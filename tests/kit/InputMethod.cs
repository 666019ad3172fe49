/*
 * Plays the part of the IBus input method: it starts a dbus-daemon at the given address, connects
 * to it and takes the portal's name, so that a client on that bus finds it. HandleMethodAsync gets
 * the calls to Path and below it, holds them until Ready is completed, and then serves an input
 * context in which each key press commits one character. Dispose ends the connection before the
 * daemon.
 */
using System.Diagnostics;
using System.Threading.Tasks;
using Tmds.DBus.Protocol;

namespace Tests;

/// <summary>Makes 字 of each key, on a bus of its own. It answers nothing before it is ready.</summary>
internal sealed class InputMethod : IPathMethodHandler, IDisposable
{
    private const string Context = "/org/freedesktop/IBus/InputContext_1";

    private readonly Process _bus;
    private readonly DBusConnection _line;
    private bool _isJoined;

    public InputMethod(string address)
    {
        var start = new ProcessStartInfo("dbus-daemon", ["--session", "--nofork", "--print-address", "--address=" + address]);
        start.RedirectStandardOutput = start.RedirectStandardError = true;
        _bus = Process.Start(start)!;
        _bus.StandardOutput.ReadLine();                                    // by then it listens
        _line = new(address);
        _line.ConnectAsync().AsTask().Wait();
        // Added before the name is requested, so that whoever sees the name appear finds a handler
        // behind it.
        _line.AddMethodHandler(this);
        _line.RequestNameAsync("org.freedesktop.portal.IBus").Wait();
    }

    public TaskCompletionSource Ready { get; } = new();
    public string Path => "/org/freedesktop/IBus";
    public bool HandlesChildPaths => true;

    public async ValueTask HandleMethodAsync(MethodContext call)
    {
        await Ready.Task;
        var what = call.Request.MemberAsString;
        // Until a context has been asked for, other calls get the unknown-method error; from then
        // on they get a reply.
        _isJoined |= what == "CreateInputContext";
        if (!_isJoined)
        {
            call.ReplyUnknownMethodError();
            return;
        }

        // A press sends the text as a signal before the call is answered; a release is only
        // answered.
        if (what == "ProcessKeyEvent" && IsDown(call.Request.GetBodyReader()))
        {
            using var news = _line.GetMessageWriter();
            news.WriteSignalHeader(null, Context, "org.freedesktop.IBus.InputContext", "CommitText", "v");
            news.WriteVariant(VariantValue.Struct("IBusText", 0, "字"));
            _line.TrySendMessage(news.CreateMessage());
        }

        using var answer = call.CreateReplyWriter(what switch { "ProcessKeyEvent" => "b", "CreateInputContext" => "o", _ => null });
        if (what == "ProcessKeyEvent")
            answer.WriteBool(true);
        else if (what == "CreateInputContext")
            answer.WriteObjectPath(Context);
        call.Reply(answer.CreateMessage());
    }

    private static bool IsDown(Reader key)
    {
        key.ReadUInt32();                                                  // the sign
        key.ReadUInt32();                                                  // the key's number
        // Bit 30 of the third number marks a release: 0 is a press, 1 << 30 is not.
        return key.ReadUInt32() < 1 << 30;
    }

    public void Dispose()
    {
        _line.Dispose();
        _bus.Kill();
        _bus.WaitForExit();
        _bus.Dispose();
    }
}
