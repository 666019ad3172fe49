using System.Text;

namespace Engine;

/// <summary>Texts by key in one file of the user's folder: a line for each, key and value parted by a tab, both with \n, \r, \t and \\.</summary>
internal sealed class KeyedFile
{
    private readonly string _folder, _path;
    private readonly Dictionary<string, string> _values = [];
    private bool _isHeld;

    private KeyedFile(string folder, string path)
    {
        (_folder, _path) = (folder, path);
        if (!File.Exists(path))
            return;
        foreach (var line in File.ReadLines(path))
            if (line.Split('\t') is [var key, var value])
                _values[Unescape(key)] = Unescape(value);
            else
                Log.Error($"{path}: damaged line left out");
    }

    /// <summary>The file as it was last read, unless the folder has changed since.</summary>
    public static KeyedFile In(string folder, string name, ref KeyedFile? known) => known?._folder == folder ? known : known = new(folder, Path.Combine(folder, name));

    public string? this[string key]
    {
        get => _values.GetValueOrDefault(key);
        set
        {
            if (value == null ? !_values.Remove(key) : _values.TryGetValue(key, out var old) && old == value)
                return;
            if (value != null)
                _values[key] = value;
            Save();
        }
    }

    public void Clear()
    {
        _values.Clear();
        Save();
    }

    /// <summary>Writes the file once for all that is set meanwhile.</summary>
    public void Together(Action set)
    {
        _isHeld = true;
        try
        {
            set();
        }
        finally
        {
            _isHeld = false;
            Save();
        }
    }

    private void Save()
    {
        if (_isHeld)
            return;
        var text = new StringBuilder();
        foreach (var (key, value) in _values)
            text.Append(Escape(key)).Append('\t').Append(Escape(value)).Append('\n');
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(_path)!);
            Private.Write(_path, text.ToString());
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{_path} could not be saved: {e.Message}");
        }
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
