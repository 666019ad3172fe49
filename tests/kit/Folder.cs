namespace Tests;

/// <summary>A user folder of its own for one test, and the log lines written
/// meanwhile. Whatever the test has shipped is gone with it.</summary>
public sealed class Folder : IDisposable, ILogHandler
{
    private readonly string _path = Directory.CreateTempSubdirectory("engine-test").FullName, _before = Device.UserFolder,
        _shippedBefore = Device.ProgramFolder;
    private readonly ILogHandler? _handler = Log.Handler;

    /// <summary>Other threads write too: a new line makes a new list, and nobody's loop is disturbed.</summary>
    public List<string> Lines { get; private set; } = [];

    public Folder() => (Device.UserFolder, Log.Handler) = (_path, this);

    public string this[string file] => Path.Combine(_path, file);

    public void LogFormat(LogType type, object? context, string format, params object?[] args) =>
        Lines = [.. Lines, $"{type}: {string.Format(format, args)}"];
    public void LogException(Exception e, object? context) => Lines = [.. Lines, $"Exception: {e}"];

    public void Dispose()
    {
        Device.UserFolder = _before;
        Device.ProgramFolder = _shippedBefore;
        Log.Handler = _handler;
        Directory.Delete(_path, recursive: true);
    }
}
