using System.Text;

namespace Engine;

/// <summary>
/// Texts by key in one file of the user's folder: a line for each, key and value parted by a tab, both with \n, \r, \t and \\.
/// Several programs share it: each sees what the others have saved, and writes none but its own changes.
/// </summary>
internal sealed class KeyedFile
{
    private const double Pause = 0.25;

    private readonly string _folder, _path;
    private readonly Dictionary<string, string> _values = [];              // as in the file, with the changes
    private readonly Dictionary<string, string?> _changes = [];            // not saved yet; none: removed
    private DateTime _seen = Missing;
    private double _next;
    private bool _isRead, _isHeld;

    private KeyedFile(string folder, string path) => (_folder, _path) = (folder, path);

    /// <summary>What has been set lasts no longer than the program, unless a later attempt succeeds.</summary>
    public bool IsUnsaved => _changes.Count > 0 && !_isHeld;

    /// <summary>The time that is told of a file that is not there.</summary>
    private static DateTime Missing { get; } = DateTime.FromFileTimeUtc(0);

    /// <summary>The known file, unless the folder has changed since.</summary>
    public static KeyedFile In(string folder, string name, ref KeyedFile? known) =>
        known?._folder == folder ? known : known = new(folder, Path.Combine(folder, name));

    public string? this[string key]
    {
        get
        {
            if (!_isHeld && !IsLookedAt() && File.GetLastWriteTimeUtc(_path) != _seen)
                Together(() => { });
            return _values.GetValueOrDefault(key);
        }
        set => Together(() =>
        {
            if (value == null ? _values.Remove(key) : !_values.TryGetValue(key, out var old) || old != value)
                Change(key, value);
        });
    }

    public void Clear() => Together(() =>
    {
        foreach (var key in _values.Keys.ToList())
            Change(key, null);
    });

    /// <summary>Nobody else changes the file meanwhile, and it is written once for all that is set.</summary>
    public void Together(Action set)
    {
        if (_isHeld)
        {
            set();
            return;
        }

        using var turn = Private.Turn(_path);
        _isRead = Tried("read", Read);
        _isHeld = true;
        try
        {
            set();
        }
        finally
        {
            _isHeld = false;
            if (_isRead && _changes.Count > 0)
                Tried("saved", Write);
        }
    }

    /// <summary>What others save may come a moment later: a crowd asks hundreds of times in each frame.</summary>
    private bool IsLookedAt()
    {
        var run = Runtime.Current;
        if (run.InFrame && run.Now < _next)
            return true;
        _next = run.InFrame ? run.Now + Pause : 0;
        return false;
    }

    private void Change(string key, string? value)
    {
        _changes[key] = value;
        if (value == null)
            _values.Remove(key);
        else
            _values[key] = value;
    }

    private bool Tried(string what, Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{_path} could not be {what}: {e.Message}");
            return false;
        }
    }

    private void Read()
    {
        var changed = File.GetLastWriteTimeUtc(_path);
        if (_isRead && changed == _seen)
            return;
        _seen = changed;
        var lines = changed == Missing ? [] : File.ReadAllLines(_path);
        _values.Clear();
        foreach (var line in lines)
            if (line.Split('\t') is [var key, var value])
                _values[Unescape(key)] = Unescape(value);
            else
                Log.Error($"{_path}: damaged line left out");
        foreach (var (key, value) in _changes.ToList())
            Change(key, value);
    }

    private void Write()
    {
        var text = new StringBuilder();
        foreach (var (key, value) in _values)
            text.Append(Escape(key)).Append('\t').Append(Escape(value)).Append('\n');
        Private.Write(_path, text.ToString());
        _changes.Clear();
        var before = _seen;
        _seen = File.GetLastWriteTimeUtc(_path);
        if (_seen > before)
            return;
        // The clock of files stands still for some milliseconds, and others must see that there is something new.
        File.SetLastWriteTimeUtc(_path, before.AddTicks(1));
        _seen = File.GetLastWriteTimeUtc(_path);
    }

    private static string Escape(string text) => text.Replace(@"\", @"\\").Replace("\n", @"\n").Replace("\r", @"\r").Replace("\t", @"\t");

    private static string Unescape(string text)
    {
        if (!text.Contains('\\'))
            return text;
        var plain = new StringBuilder();
        for (var i = 0; i < text.Length; i++)
            if (text[i] != '\\' || i + 1 == text.Length)
                plain.Append(text[i]);
            else
                plain.Append(text[++i] switch { 'n' => '\n', 'r' => '\r', 't' => '\t', var sign => sign });
        return plain.ToString();
    }
}

internal sealed partial class Runtime
{
    public KeyedFile? Preferences, Secrets;
}
