/*
 * Passes each message to the replaceable Handler and then to the listeners of Written, both under
 * one lock. The methods for plain texts meet in Write, exceptions take their own path, and both
 * end in Tell. While Enabled is false, neither handler nor listeners get anything.
 */
using System.Diagnostics;
using System.Globalization;

namespace Engine;

public enum LogType { Error, Assert, Warning, Log, Exception }

public interface ILogHandler
{
    void LogFormat(LogType type, object? context, string format, params object?[] args);
    void LogException(Exception e, object? context);
}

/// <summary>May be called from every thread; the entries of two threads never interleave.</summary>
public static class Log
{
    public static bool Enabled = true;
    public static ILogHandler? Handler = new ConsoleLog();
    public static readonly Signal<(string Text, string Trace, LogType Type)> Written = new();

    /// <summary>
    /// The same thread may enter it again, so a listener can log without blocking itself.
    /// </summary>
    private static readonly Lock _gate = new();
    /// <summary>
    /// Compared by reference only: it marks an error that ConsoleLog prints without its type.
    /// </summary>
    private static readonly object _remark = new();
    /// <summary>
    /// Read and written only while _gate is held.
    /// </summary>
    private static bool _telling;

    public static void Info(string text) => Write(text, LogType.Log);
    public static void Warning(string text) => Write(text, LogType.Warning);
    public static void Error(string text) => Write(text, LogType.Error);

    /// <summary>What the game writes among its errors, though nothing has gone wrong.</summary>
    public static void Remark(string text) => Write(text, LogType.Error, _remark);

    public static void Exception(Exception e)
    {
        if (!Enabled)
            return;
        lock (_gate)
        {
            Handler?.LogException(e, null);
            // An exception that was never thrown has no stack trace, and its trace is then just
            // the line break.
            Tell($"{e.GetType().Name}: {e.Message}", e.StackTrace + "\n", LogType.Exception);
        }
    }

    private static void Write(string text, LogType type, object? context = null)
    {
        if (!Enabled)
            return;
        lock (_gate)
        {
            // The text goes in as an argument, so braces in it are not read as placeholders.
            Handler?.LogFormat(type, context, "{0}", text);
            // A stack trace is costly, so it is taken only for errors that somebody listens to.
            // The 2 skips Write and the method that called it.
            Tell(text, type == LogType.Error && Written.IsHeard ? new StackTrace(2).ToString() : "", type);
        }
    }

    /// <summary>What a listener writes itself, or fails with, goes to the handler only.</summary>
    private static void Tell(string text, string trace, LogType type)
    {
        if (_telling)
            return;
        _telling = true;
        Written.Raise((text, trace, type));
        _telling = false;
    }

    private sealed class ConsoleLog : ILogHandler
    {
        public void LogFormat(LogType type, object? context, string format, params object?[] args)
        {
            var text = string.Format(CultureInfo.CurrentCulture, format, args);
            // Plain entries go to standard output, the rest to standard error, such as "Warning:
            // text".
            if (type == LogType.Log)
                Console.Out.WriteLine(text);
            else
                Console.Error.WriteLine(context == _remark ? text : $"{type}: {text}");
        }

        public void LogException(Exception e, object? context) => Console.Error.WriteLine(e);
    }
}
