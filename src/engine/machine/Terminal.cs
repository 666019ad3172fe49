using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Windows gives a program with a window no terminal. It borrows the one it was started from, if there is one.</summary>
public static partial class Terminal
{
    private const string Windows = "kernel32";
    private const int Output = -11, OfParent = -1;

    private static bool _isBorrowed;

    /// <summary>Before anything is written. What is led into a file stays there.</summary>
    public static void Borrow() =>
        _isBorrowed = OperatingSystem.IsWindows() && GetStdHandle(Output) is 0 or -1 && AttachConsole(OfParent) != 0;

    /// <summary>Whoever closes a terminal on Windows ends all programs that have it. False where it was this program's own.</summary>
    public static bool GiveBack() => _isBorrowed && FreeConsole() != 0;

    /// <summary>Elsewhere a program need not end with its terminal: it is told, and has time to do so.</summary>
    public static IDisposable Outlive(Action closed) => PosixSignalRegistration.Create(PosixSignal.SIGHUP, signal =>
    {
        signal.Cancel = true;
        if (Journal.Path == null)
        {
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
        }

        closed();
    });

    /// <summary>In a box of its own, for those who have no terminal. On Linux one of several programs opens it, if it is there.</summary>
    /// <param name="text">In both scripts.</param>
    /// <param name="english">For the oldest of these programs, which has no Chinese signs.</param>
    public static void Tell(string text, string english)
    {
        const uint asError = 0x10;
        const string title = "Quorvane Arena";
        if (OperatingSystem.IsWindows())
            _ = MessageBoxW(0, text, title, asError);
        else if (OperatingSystem.IsLinux())
            _ = Opens("zenity", "--error", "--no-markup", "--title", title, "--text", text)
                || Opens("kdialog", "--title", title, "--error", text) || Opens("xmessage", "-center", english);
    }

    private static bool Opens(string program, params string[] words)
    {
        try
        {
            using var box = Process.Start(program, words);
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }

    [LibraryImport("user32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint owner, string text, string title, uint kind);

    [LibraryImport(Windows)]
    private static partial nint GetStdHandle(int which);

    [LibraryImport(Windows)]
    private static partial int AttachConsole(int process);

    [LibraryImport(Windows)]
    private static partial int FreeConsole();
}
