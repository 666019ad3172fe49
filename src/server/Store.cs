using Microsoft.Data.Sqlite;

namespace Server;

/// <summary>Texts by their places, in a database of one file. A change is there as a whole or not at all.</summary>
internal sealed class Store : IDisposable
{
    private readonly SqliteConnection _base;

    /// <summary>Only its owner may read the file: it tells of all accounts.</summary>
    public Store(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.ReadWrite };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        new FileStream(file, options).Dispose();

        _base = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        try
        {
            _base.Open();
            using var begin =
                Say("CREATE TABLE IF NOT EXISTS kept (kind TEXT, role INTEGER, name TEXT, value TEXT NOT NULL, PRIMARY KEY (kind, role, name))");
            begin.ExecuteNonQuery();
        }
        catch
        {
            _base.Dispose();
            throw;
        }
    }

    public void Dispose() => _base.Dispose();

    public List<(Place Place, string Text)> Read()
    {
        using var all = Say("SELECT kind, role, name, value FROM kept ORDER BY kind, role, name");
        using var rows = all.ExecuteReader();
        var kept = new List<(Place, string)>();
        while (rows.Read())
            kept.Add((new(string.Intern(rows.GetString(0)), rows.GetInt64(1), string.Intern(rows.GetString(2))), rows.GetString(3)));
        return kept;
    }

    /// <summary>None as a text takes the place out.</summary>
    public void Write(IEnumerable<(Place Place, string? Text)> changes)
    {
        using var whole = _base.BeginTransaction();
        using var put = Say("INSERT OR REPLACE INTO kept (kind, role, name, value) VALUES ($kind, $role, $name, $value)");
        using var drop = Say("DELETE FROM kept WHERE kind = $kind AND role = $role AND name = $name");
        foreach (var (place, text) in changes)
        {
            var command = text == null ? drop : put;
            command.Parameters.Clear();
            command.Parameters.AddWithValue("$kind", place.Kind);
            command.Parameters.AddWithValue("$role", place.Role);
            command.Parameters.AddWithValue("$name", place.Name);
            if (text != null)
                command.Parameters.AddWithValue("$value", text);
            command.ExecuteNonQuery();
        }

        whole.Commit();
    }

    private SqliteCommand Say(string words)
    {
        var command = _base.CreateCommand();
        command.CommandText = words;
        return command;
    }
}
