using Microsoft.Data.Sqlite;

namespace Server;

/// <summary>Texts by their places, in a database of one file. A change is there as a whole or not at all. Each text stands there twice:
/// what can't be read at one place is read at the other.</summary>
internal sealed class Store : IDisposable
{
    private const string Columns = "(kind TEXT, role INTEGER, name TEXT, value TEXT NOT NULL, PRIMARY KEY (kind, role, name))";

    internal const string IsDamaged = "the file is damaged";

    /// <summary>The database writes them itself, so that they are right whichever version has stored something.</summary>
    private const string KeepCopies = $"""
        CREATE TABLE IF NOT EXISTS copies {Columns};
        INSERT INTO copies SELECT kind, role, name, value FROM kept WHERE NOT EXISTS (SELECT 1 FROM copies);
        CREATE TRIGGER IF NOT EXISTS copy AFTER INSERT ON kept BEGIN
            INSERT OR REPLACE INTO copies VALUES (NEW.kind, NEW.role, NEW.name, NEW.value);
        END;
        CREATE TRIGGER IF NOT EXISTS drop_copy AFTER DELETE ON kept BEGIN
            DELETE FROM copies WHERE kind = OLD.kind AND role = OLD.role AND name = OLD.name;
        END;
        """;

    private readonly SqliteConnection _base;

    /// <summary>Only its owner may read the file: it tells of all accounts. If another program holds it, it waits some seconds.</summary>
    public Store(string file, int patience = 5)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        Open(file, FileMode.OpenOrCreate).Dispose();

        _base = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = patience }.ToString());
        try
        {
            _base.Open();
            using var begin = Say($"CREATE TABLE IF NOT EXISTS kept {Columns}");
            begin.ExecuteNonQuery();
        }
        catch
        {
            _base.Dispose();
            throw;
        }

        try
        {
            if (Has("copies", "copy", "drop_copy"))
                return;
            using var whole = _base.BeginTransaction();
            using var copies = Say(KeepCopies);
            copies.ExecuteNonQuery();
            whole.Commit();
        }
        catch (SqliteException)
        {
            // The disk is full, say. What there is can be read all the same.
        }
    }

    /// <summary>How many texts were taken from the copies.</summary>
    public int Mended { get; private set; }

    private bool Has(params string[] parts)
    {
        using var found = Say($"SELECT count(*) FROM sqlite_master WHERE name IN ('{string.Join("', '", parts)}')");
        return (long)found.ExecuteScalar()! == parts.Length;
    }

    private static FileStream Open(string file, FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.ReadWrite, Share = FileShare.ReadWrite };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new(file, options);
    }

    public void Dispose() => _base.Dispose();

    public long Count
    {
        get
        {
            using var count = Say("SELECT count(*) FROM kept");
            return (long)count.ExecuteScalar()!;
        }
    }

    /// <summary>All but rows whose place is none, which are told of.</summary>
    public List<(Place Place, string Text)> Read(Action<string>? lost = null)
    {
        var (kept, misplaced) = (new List<(Place Place, string Text)>(), new List<string>());
        Each("SELECT kind, role, name, value FROM kept ORDER BY kind, role, name", rows =>
        {
            if (PlaceIn(rows, 0) is { } place)
                kept.Add((place, TextIn(rows, 3)));
            else
                misplaced.Add($"a row of {rows.GetValue(0)} {rows.GetValue(1)}");
        });

        // Both tables have the same places, unless one of them was damaged.
        var missing = Has("copies") ? OnlyIn("copies", "kept") : [];
        if (missing.Count > 0)
        {
            var strays = OnlyIn("kept", "copies").Select(stray => stray.Place).ToHashSet();
            kept.RemoveAll(row => strays.Contains(row.Place));
            kept.AddRange(missing);
            Mended += missing.Count;
        }

        misplaced.Skip(missing.Count).ToList().ForEach(row => lost?.Invoke(row));
        return kept;
    }

    /// <summary>The second copy of a text, if there is one.</summary>
    public string? CopyOf(Place place)
    {
        using var find = Say("SELECT value FROM copies WHERE kind = $kind AND role = $role AND name = $name");
        Name(find, place);
        try
        {
            var copy = find.ExecuteScalar() as string;
            Mended += copy == null ? 0 : 1;
            return copy;
        }
        catch (SqliteException)
        {
            return null;                                                   // there are none, or they are damaged as well
        }
    }

    private void Each(string question, Action<SqliteDataReader> take)
    {
        using var all = Say(question);
        using var rows = all.ExecuteReader();
        while (rows.Read())
            take(rows);
    }

    private static void Name(SqliteCommand command, Place place)
    {
        command.Parameters.AddWithValue("$kind", place.Kind);
        command.Parameters.AddWithValue("$role", place.Role);
        command.Parameters.AddWithValue("$name", place.Name);
    }

    private List<(Place Place, string Text)> OnlyIn(string one, string other)
    {
        var found = new List<(Place, string)>();
        Each($"""
            SELECT kind, role, name, value FROM {one} WHERE NOT EXISTS
            (SELECT 1 FROM {other} WHERE kind = {one}.kind AND role = {one}.role AND name = {one}.name)
            """, rows =>
        {
            if (PlaceIn(rows, 0) is { } place)
                found.Add((place, TextIn(rows, 3)));
        });
        return found;
    }

    private static Place? PlaceIn(SqliteDataReader rows, int first) =>
        rows.GetValue(first) is string kind && rows.GetValue(first + 1) is long role && rows.GetValue(first + 2) is string name
            ? new(string.Intern(kind), role, string.Intern(name)) : null;

    private static string TextIn(SqliteDataReader rows, int at) => rows.IsDBNull(at) ? "" : rows.GetString(at);

    /// <summary>The same of a file that can't be opened where it lies: another program holds it, or it mustn't be written.</summary>
    public static (List<(Place Place, string Text)> Kept, Dictionary<Place, string> Copies) ReadCopy(string file, Action<string> lost)
    {
        var folder = Directory.CreateTempSubdirectory("quorvane-copy");
        try
        {
            var copy = Path.Combine(folder.FullName, Path.GetFileName(file));
            Copy(file, copy);
            try
            {
                using var whole = new Store(copy);
                var kept = whole.Read(lost);
                return (kept, TextsIn(whole._base, "copies"));
            }
            catch (SqliteException e)
            {
                return Rescue(copy, e, lost);
            }
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>What is left in a damaged file. A text that is gone in both places is empty.</summary>
    public static (List<(Place Place, string Text)> Kept, Dictionary<Place, string> Copies) Rescue(string file, SqliteException fault,
        Action<string> lost)
    {
        lost($"{IsDamaged} ({fault.Message.TrimEnd('.')})");
        using var open = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        // Otherwise a file that is shorter than it should be isn't looked at.
        Try(open, "PRAGMA writable_schema = ON", _ => { });
        var (kept, copies) = (TextsIn(open, "kept"), TextsIn(open, "copies"));
        foreach (var (place, text) in copies)
        {
            if (kept.GetValueOrDefault(place, "").Length == 0)
                kept[place] = text;
        }

        return ([.. kept.Select(text => (text.Key, text.Value))], copies);
    }

    /// <summary>The places stand both in the table and in its index, each of which may break off from either end.</summary>
    private static Dictionary<Place, string> TextsIn(SqliteConnection open, string table)
    {
        var places = new SortedDictionary<long, Place>();
        foreach (var order in new[] { "rowid", "rowid DESC", "kind, role, name", "kind DESC, role DESC, name DESC" })
            Try(open, $"SELECT kind, role, name, rowid FROM {table} {(order[0] == 'r' ? "NOT INDEXED" : "")} ORDER BY {order}", rows =>
            {
                if (PlaceIn(rows, 0) is { } place)
                    places[rows.GetInt64(3)] = place;
            });

        var texts = new Dictionary<Place, string>();
        foreach (var (row, place) in places)
        {
            texts.TryAdd(place, "");
            Try(open, $"SELECT value FROM {table} NOT INDEXED WHERE rowid = {row}", rows => texts[place] = TextIn(rows, 0));
        }

        return texts;
    }

    private static void Try(SqliteConnection open, string question, Action<SqliteDataReader> take)
    {
        try
        {
            open.Open();
            using var command = open.CreateCommand();
            command.CommandText = question;
            using var rows = command.ExecuteReader();
            while (rows.Read())
                take(rows);
        }
        catch (SqliteException)
        {
            // What comes after it may still be found another way.
        }
    }

    /// <summary>With half a change, which belongs to its own database alone. It is on the disk before anything else is written.</summary>
    public static void Copy(string file, string to)
    {
        foreach (var part in new[] { "", "-journal" }.Where(part => File.Exists(file + part)))
        {
            try
            {
                using var from = new FileStream(file + part, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
                using var copy = Open(to + part, FileMode.CreateNew);
                from.CopyTo(copy);
                copy.Flush(flushToDisk: true);
            }
            catch (IOException)
            {
                // On a full disk half a copy only takes room.
                File.Delete(to + part);
                throw;
            }
        }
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
            Name(command, place);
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
