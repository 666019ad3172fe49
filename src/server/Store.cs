using System.Runtime.InteropServices;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Server;

/// <summary>What a place holds from now on. None as a text takes it out.</summary>
internal readonly record struct Change(Place Place, long Sum, string? Text);

/// <summary>Texts by their places, in a database of one file. A change is there as a whole or not at all. Beside each text stands its sum:
/// if it no longer fits, one of them is damaged.</summary>
internal sealed class Store(string file) : IDisposable
{
    private const int NoTable = 1, BadDisk = 10, Damaged = 11, NoDatabase = 26;
    private const string Tables = "SELECT 1 FROM sqlite_master";

    private SqliteConnection? _base;

    /// <summary>Otherwise the next change makes the file anew.</summary>
    private bool _isSound;

    /// <summary>What is to take its place. Nobody else writes there, be it another server that has begun at the same time.</summary>
    private string Next => $"{file}.{Environment.ProcessId}.new";

    /// <summary>Grows with each change: the file with the lower number is behind.</summary>
    public long State { get; private set; }

    /// <summary>Whether all is there that was written.</summary>
    public bool IsWhole { get; private set; }

    public Dictionary<Place, long> Sums { get; private set; } = [];

    /// <summary>Of the text that needn't be written again, or 0.</summary>
    public long SumAt(Place place) => _isSound ? Sums.GetValueOrDefault(place) : 0;

    public bool Lacks(Change change) => SumAt(change.Place) != change.Sum;

    /// <summary>Two texts in a row have the same one by a chance of 1 in 2^64.</summary>
    public static long SumOf(Place place, ReadOnlySpan<byte> text)
    {
        const ulong mixer = 0x9E3779B97F4A7C15;
        var sum = (ulong)place.Role ^ mixer;
        foreach (var part in MemoryMarshal.Cast<byte, ulong>(text))
            Add(part);
        foreach (var part in text[^(text.Length % sizeof(ulong))..])
            Add(part);
        foreach (var sign in place.Kind)
            Add(sign);
        foreach (var sign in place.Name)
            Add(sign);
        return (long)sum;

        void Add(ulong part) => sum = Math.BigMul(sum ^ part, mixer, out var low) ^ low;
    }

    public void Dispose()
    {
        _base?.Dispose();
        _base = null;
    }

    /// <summary>Somebody may have taken the file away meanwhile, or put another one there.</summary>
    public void Look()
    {
        if (_base == null)
            Read();
    }

    /// <summary>All that can be read. What was there and can't be is empty. If another program holds the file, it waits some
    /// seconds.</summary>
    public Dictionary<Place, string> Read(int patience = 5)
    {
        Dispose();
        Sums.Clear();
        State = 0;
        IsWhole = _isSound = false;
        var texts = new Dictionary<Place, string>();
        if (!File.Exists(file))
            return texts;

        Open(patience);
        var isHurt = !Scan(Tables);
        if (isHurt)
            Scan("PRAGMA writable_schema = ON");                           // otherwise a file that breaks off isn't looked at
        var (mark, isOlder) = (0L, false);
        Scan("PRAGMA user_version", row => State = row.GetInt64(0));
        Scan("PRAGMA application_id", row => mark = row.GetInt64(0));
        // Versions up to 2026 keep each text twice in this file, without a sum, and know of no other.
        Scan($"{Tables} WHERE name = 'copies'", _ => isOlder = true);
        IsWhole = isOlder && ReadAll("copies") || ReadAll("kept") && (isOlder || State == 0 || mark == MarkOf(State));
        _isSound &= !isOlder && !isHurt;
        if (isOlder)
            State += 2;                                                    // they don't count
        return texts;

        bool ReadAll(string table)
        {
            var sums = Scan($"SELECT sum FROM {table} LIMIT 0") ? "ifnull(sum, 0)" : "0";
            var all = $"SELECT kind, role, name, ifnull(value, ''), {sums} FROM {table}";
            _isSound = Scan(all, Take) && texts.Count > 0;
            if (_isSound && !texts.ContainsValue(""))
                return true;
            // What lies behind a damaged page is reached from the other end, or by its place.
            Scan($"{all} ORDER BY rowid DESC", Take);
            foreach (var way in new[] { "", " DESC" })
                Scan($"SELECT kind, role, name, '', 1 FROM {table} ORDER BY kind{way}, role{way}, name{way}", Take);
            foreach (var (place, _) in texts.Where(text => text.Value.Length == 0).ToList())
                Scan($"{all} WHERE kind = $kind AND role = $role AND name = $name", Take, place);
            return false;
        }

        void Take(SqliteDataReader row)
        {
            if (row.GetValue(0) is not string kind || row.GetValue(1) is not long role || row.GetValue(2) is not string name)
                return;
            var place = new Place(string.Intern(kind), role, string.Intern(name));
            var (bytes, stored) = (row.GetFieldValue<byte[]>(3), row.GetInt64(4));
            var (text, sum) = (Encoding.UTF8.GetString(bytes), SumOf(place, bytes));
            var isRight = stored == 0 ? Remains.IsText(text) : stored == sum;
            if (isRight && texts.GetValueOrDefault(place, "").Length == 0)
                (texts[place], Sums[place]) = (text, sum);
            else if (!isRight && texts.TryAdd(place, ""))
                Sums[place] = ~sum;                                        // to be written again, or taken out
        }
    }

    /// <summary>What the file lacks of it. It is whole at any moment: the former one, or the next.</summary>
    public void Write(long state, List<Change> changes)
    {
        Look();
        var missing = changes.FindAll(Lacks);
        if (_isSound && missing.Count == 0 && State == state)
            return;
        try
        {
            if (_isSound)
                Put(state, missing);
            else
                Renew(state, missing);
        }
        catch (Exception e)
        {
            _isSound &= e is not SqliteException { SqliteErrorCode: BadDisk or Damaged };
            if (_isSound)
                Dispose();
            throw;
        }
    }

    private void Put(long state, List<Change> changes)
    {
        using var whole = _base!.BeginTransaction();
        using var put = Say("INSERT OR REPLACE INTO kept (kind, role, name, value, sum) VALUES ($kind, $role, $name, $value, $sum)");
        using var drop = Say("DELETE FROM kept WHERE kind = $kind AND role = $role AND name = $name");
        foreach (var (place, sum, text) in changes)
        {
            var command = text == null ? drop : put;
            Name(command, place);
            if (text == null)
                Sums.Remove(place);
            else
            {
                command.Parameters.AddWithValue("$value", text);
                command.Parameters.AddWithValue("$sum", Sums[place] = sum);
            }

            command.ExecuteNonQuery();
        }

        Do($"PRAGMA user_version = {state}; PRAGMA application_id = {MarkOf(state)}");
        whole.Commit();
        (State, IsWhole) = (state, true);
    }

    /// <summary>Doesn't fit if a row is missing, or one of another state is there.</summary>
    private int MarkOf(long state) => (int)Sums.Values.Aggregate(state, (all, sum) => all + sum);

    /// <summary>Only its owner may read the file: it tells of all accounts.</summary>
    private void Renew(long state, List<Change> changes)
    {
        Dispose();
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var next = new Store(Next);
        try
        {
            new FileStream(Next, options).Dispose();
            next.Open();
            next.Do("CREATE TABLE kept (kind TEXT, role INTEGER, name TEXT, value TEXT NOT NULL, sum INTEGER, PRIMARY KEY (kind, role, name))");
            next.Put(state, changes);
            next.Dispose();
            File.Delete(file + "-journal");                                // half a change belongs to its own database alone
            File.Move(Next, file, overwrite: true);
        }
        catch
        {
            next.Dispose();
            File.Delete(Next);                                             // half a file only takes room
            File.Delete(Next + "-journal");
            throw;
        }

        Open();
        (State, Sums) = (state, next.Sums);
        IsWhole = _isSound = true;
    }

    /// <summary>Takes away what servers have left that were torn away while they wrote a new file.</summary>
    public void Clear()
    {
        foreach (var next in Directory.GetFiles(Path.GetDirectoryName(Path.GetFullPath(file))!, $"{Path.GetFileName(file)}.*.new*"))
            File.Delete(next);
    }

    private void Open(int patience = 5)
    {
        _base = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = patience }.ToString());
        _base.Open();
    }

    /// <summary>False if something stands in the way. What comes after it may still be found another way.</summary>
    private bool Scan(string question, Action<SqliteDataReader>? take = null, Place? place = null)
    {
        try
        {
            using var command = Say(question);
            if (place != null)
                Name(command, place.Value);
            using var rows = command.ExecuteReader();
            while (rows.Read())
                take?.Invoke(rows);
            return true;
        }
        catch (SqliteException e) when (e.SqliteErrorCode is NoTable or BadDisk or Damaged or NoDatabase)
        {
            return false;
        }
    }

    private static void Name(SqliteCommand command, Place place)
    {
        command.Parameters.Clear();
        command.Parameters.AddWithValue("$kind", place.Kind);
        command.Parameters.AddWithValue("$role", place.Role);
        command.Parameters.AddWithValue("$name", place.Name);
    }

    private void Do(string words)
    {
        using var command = Say(words);
        command.ExecuteNonQuery();
    }

    private SqliteCommand Say(string words)
    {
        var command = _base!.CreateCommand();
        command.CommandText = words;
        return command;
    }
}
