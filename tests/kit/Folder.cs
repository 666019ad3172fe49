using System.Collections.Concurrent;

namespace Tests;

/// <summary>A user folder of its own for one test, and the log lines written
/// meanwhile. Whatever the test has shipped is gone with it.</summary>
public sealed class Folder : IDisposable, ILogHandler
{
    private readonly string _path = Directory.CreateTempSubdirectory("engine-test").FullName, _before = Device.UserFolder,
        _shippedBefore = Device.ProgramFolder;
    private readonly ILogHandler? _handler = Log.Handler;
    private readonly ConcurrentQueue<string> _written = new();
    private readonly List<string> _lines = [];

    /// <summary>Other threads write too, so that the list grows only here: nobody's loop over it is disturbed.</summary>
    public List<string> Lines
    {
        get
        {
            while (_written.TryDequeue(out var line))
                _lines.Add(line);
            return _lines;
        }
    }

    public Folder() => (Device.UserFolder, Log.Handler) = (_path, this);

    public string this[string file] => Path.Combine(_path, file);

    public void LogFormat(LogType type, object? context, string format, params object?[] args) =>
        _written.Enqueue($"{type}: {string.Format(format, args)}");
    public void LogException(Exception e, object? context) => _written.Enqueue($"Exception: {e}");

    public void Dispose()
    {
        Device.UserFolder = _before;
        Device.ProgramFolder = _shippedBefore;
        Common.m_Configs = new();
        Log.Handler = _handler;
        Directory.Delete(_path, recursive: true);
    }
}
