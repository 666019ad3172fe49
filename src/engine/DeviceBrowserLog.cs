/*
 * Answers questions about the machine and its folders, opens addresses, and carries log messages,
 * with Written as the signal for listeners. What a desktop lacks is answered by a constant, so
 * callers need no platform test of their own.
 */
namespace Engine;

public static class Device
{
    public static extern string Version { get; }
    public static extern string Id { get; }
    public static extern string Model { get; }
    public static extern string Os { get; }
    public static extern string Processor { get; }
    public static extern long UsedMemory { get; }
    public static extern string ProgramFolder { get; }                     // shipped bundles; read only
    public static extern string UserFolder { get; }                        // downloads, settings, logs
    public static extern string ToolFolder { get; }                        // "CharFx" of the effect editor
    /// <summary>
    /// -1 is no charge level, so test for it before showing one. The default inset is four zeros,
    /// which takes nothing off the window. KeepAwake only stores its flag; setting it triggers
    /// nothing by itself.
    /// </summary>
    public static float Battery => -1; public static Vector4 SafeInset => default; public static bool KeepAwake { get; set; }
    public static bool Install(string package) => false;                   // no package installer on a desktop
}
public static class Browser { public static extern bool Open(string address); }
public enum LogType { Error, Assert, Warning, Log, Exception }
public interface ILogHandler { void LogFormat(LogType type, object? context, string format, params object?[] args); void LogException(Exception e, object? context); }
public static class Log
{
    /// <summary>
    /// Handler starts as null, so code that forwards to it has to test it first.
    /// </summary>
    public static bool Enabled = true; public static ILogHandler? Handler;
    public static extern void Info(string text); public static extern void Warning(string text); public static extern void Error(string text); public static extern void Exception(Exception e);
    public static readonly Signal<(string Text, string Trace, LogType Type)> Written = new();
}
