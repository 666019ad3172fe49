/*
 * Sends log calls to one of two places: to a text file while EnableLogFile is on, otherwise to the
 * handler that Log had when this object was made. The file gets only the text, without type or
 * context. ProfilerUtility takes profiler calls with empty bodies and answers only for the memory
 * in use.
 */
using System.Threading;

namespace Client;

/// <summary>A log handler that can write every line to a file. Nothing installs it by itself.</summary>
public partial class DebugUtil : SingletonTemplate<DebugUtil>, ILogHandler
{
    public static readonly string path = Path.Combine(Device.UserFolder, "kpvlog.txt");

    private static readonly Lock _file = new();
    private readonly ILogHandler? m_DefaultLogHandler = Log.Handler;

    public static bool EnableLogFile { get; set; }

    public void LogFormat(LogType type, object? context, string format, params object?[] args)
    {
        if (EnableLogFile)
            Append(string.Format(format, args));
        else
            m_DefaultLogHandler?.LogFormat(type, context, format, args);
    }

    public void LogException(Exception e, object? context)
    {
        if (EnableLogFile)
            Append(e.Message + e.StackTrace);
        else
            m_DefaultLogHandler?.LogException(e, context);
    }

    private static void Append(string text)
    {
        // One thread at a time opens and appends to the file, as two at once could fail.
        lock (_file)
            File.AppendAllText(path, text + "\n");
    }
}

public static class ProfilerUtility
{
    public static void BeginSample(string name) { }
    public static void EndSample() { }
    public static void PrintMenInfo() { }
    public static long GetTotalMem() => Device.UsedMemory;
}
