/*
 * Formats an error once and hands the text to each target in the order of the list; without
 * targets it returns before any formatting is done.
 */
namespace Data;

public enum LogLevel { Info, Warning, Error }

public abstract class LogTarget
{
    public abstract void WriteLog(LogLevel level, string text);
}

/// <summary>Hears of lookups that found nothing.</summary>
public sealed class TableLogger
{
    public readonly List<LogTarget> _targets = [];

    public void ErrorLine(string format, params object[] args)
    {
        if (_targets.Count == 0)
            return;
        var text = string.Format(format, args);
        _targets.ForEach(t => t.WriteLog(LogLevel.Error, text));
    }
}
