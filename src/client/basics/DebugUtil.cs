using System.Threading;

namespace Client;

/// <summary>A log handler that can write every line to a file. Nothing installs it by itself.</summary>
public class DebugUtil : SingletonTemplate<DebugUtil>, ILogHandler
{
    public static readonly string path = Path.Combine(Device.UserFolder, "kpvlog.txt");

    private static readonly Lock _file = new();
    private readonly ILogHandler? m_DefaultLogHandler = Log.Handler;

    public static bool EnableLogFile { get; set; }

    public static bool EnableLog
    {
        get => Log.Enabled;
        set => Log.Enabled = value;
    }

    public static void DebugConfig()
    {
#if DEBUG
        const bool isDevelopment = true;
#else
        const bool isDevelopment = false;
#endif
        EnableLog = EnableLogFile = isDevelopment;
    }

    public static void ClearLogFile()
    {
        if (EnableLogFile && File.Exists(path))
            File.WriteAllText(path, "");
    }

    public static void OnLogCallBack(string condition, string stackTrace, LogType type)
    {
        if (EnableLogFile)
            Append(condition + stackTrace);
    }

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
