using System.Runtime.InteropServices;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Server;

/// <summary>What a place holds from now on. None as a text takes it out.</summary>
internal readonly record struct Change(Place Place, long Sum, string? Text);

/// <summary>Texts by their places, in a database of one file. A change is there as a whole or not at all. Beside each text stands its sum:
/// if it no longer fits, one of them is damaged.</summary>
internal sealed class Store(string file, bool isAlone = false) : IDisposable
{
    private const int NoTable = 1, ReadOnly = 8, BadDisk = 10, Damaged = 11, NoDatabase = 26, HasToUndo = 776;
    private const int Patience = 5, FirstPatience = 30;                    // seconds, with others who hold the file
    private const int MostFormer = 5;
    private const string Tables = "SELECT 1 FROM sqlite_master", At = "WHERE kind = $kind AND role = $role AND name = $name";

    private SqliteConnection? _base;
    private int _readable, _mark;
    private bool _isSound;

    /// <summary>Grows with each change: the file with the lower number is behind.</summary>
    public long State { get; private set; }

    /// <summary>Whether all is there that was written.</summary>
    public bool IsWhole { get; private set; }

    /// <summary>Whether texts are gone that nobody can name.</summary>
    public bool HasGaps { get; private set; }

    /// <summary>Of two files the one with the higher number counts: the newer one of those that are whole, else the one that has more.
    /// </summary>
    public long Worth => ((long)(IsWhole ? int.MaxValue : _readable) << 32) + State;

    /// <summary>Of the texts that needn't be written again. Without any, the next change makes the file anew, and the former one stays
    /// beside it.</summary>
    public Dictionary<Place, long> Sums { get; private set; } = [];

    public bool HasContent => new FileInfo(file) is { Exists: true, Length: > 0 };

    /// <summary>Whatever a torn change has overwritten. The database puts it back when it is next opened.</summary>
    private string Journal => file + "-journal";

    /// <summary>0 if there is none.</summary>
    public long SumAt(Place place) => Sums.GetValueOrDefault(place);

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

    /// <summary>Opens it and finds its state, which takes no time.</summary>
    public void Look()
    {
        if (_base != null || !HasContent)
            return;
        // Where the disk fails, the file isn't empty: this ends here.
        using (var begin = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete))
            begin.ReadByte();
        if (!isAlone && File.Exists(Journal) && IsTorn() && IsWholeWithoutJournal())
            File.Move(Journal, Journal + ".old", overwrite: true);
        Open(FirstPatience);                                               // whoever ran the server before may still be writing
        _isSound = Scan(Tables);
        if (!_isSound)
            Scan("PRAGMA writable_schema = ON");                           // otherwise a file that breaks off isn't looked at
        Scan("PRAGMA user_version", row => State = row.GetInt64(0));
    }

    /// <summary>Whether whoever opens the file next undoes a change that was torn off. While somebody is writing, nobody does.</summary>
    private bool IsTorn()
    {
        try
        {
            using var store = new Store(file);
            store.Open(FirstPatience, SqliteOpenMode.ReadOnly);
            store.Scan(Tables);
            return false;
        }
        catch (SqliteException e) when (e.SqliteExtendedErrorCode == HasToUndo)
        {
            return true;
        }
    }

    /// <summary>Then the journal belongs to another file, in whose place somebody has put this one.</summary>
    private bool IsWholeWithoutJournal()
    {
        using var store = new Store(file, isAlone: true);
        store.Read();
        var isSound = false;
        store.Scan("PRAGMA integrity_check", row => isSound = row.GetString(0) == "ok");
        return isSound && store.Sums.Count > 0;
    }

    /// <summary>All that can be read. What was there and can't be is empty.</summary>
    public Dictionary<Place, string> Read()
    {
        var (texts, sums) = (new Dictionary<Place, string>(), new Dictionary<Place, long>());
        Look();
        if (_base == null)
            return texts;

        var isOlder = false;
        Scan("PRAGMA application_id", row => _mark = row.GetInt32(0));
        foreach (var table in new[] { "kept", "copies" })                  // versions up to 2026 have each text twice, and no sums
        {
            var sum = Scan($"SELECT sum FROM {table} LIMIT 0") ? "sum" : "NULL";
            var all = $"SELECT kind, role, name, ifnull(value, ''), {sum} FROM {table}";
            _isSound &= Scan(all, Take);
            if (IsAllThere())
                break;
            // What lies behind a damaged page is reached from the other end, or by its place.
            Scan($"{all} ORDER BY rowid DESC", Take);
            foreach (var way in new[] { "", " DESC" })
                Scan($"SELECT kind, role, name, '', 1 FROM {table} ORDER BY kind{way}, role{way}, name{way}", Take);
            foreach (var (place, _) in texts.Where(text => text.Value.Length == 0).ToList())
                Scan($"{all} {At}", Take, place);
        }

        _base.DefaultTimeout = Patience;
        IsWhole = IsAllThere();
        HasGaps = !isOlder && _mark != MarkOf(State, sums);
        if (IsWhole && _isSound && !isOlder)
            Sums = sums;
        if (isOlder)
            State += 2;                                                    // they don't count
        _readable = texts.Values.Count(text => text.Length > 0);
        return texts;

        bool IsAllThere() => texts.Count > 0 && !texts.ContainsValue("") && (isOlder || _mark == MarkOf(State, sums));

        void Take(SqliteDataReader row)
        {
            if (row.GetValue(0) is not string kind || row.GetValue(1) is not long role || row.GetValue(2) is not string name)
                return;
            var place = new Place(string.Intern(kind), role, string.Intern(name));
            var (bytes, stored) = (row.GetFieldValue<byte[]>(3), row.IsDBNull(4) ? (long?)null : row.GetInt64(4));
            var (text, sum) = (Encoding.UTF8.GetString(bytes), SumOf(place, bytes));
            isOlder |= stored == null && _isSound;
            var isRight = stored == null ? Remains.IsText(text) : stored == sum;
            if (isRight && texts.GetValueOrDefault(place, "").Length == 0)
                (texts[place], sums[place]) = (text, sum);
            else if (!isRight && texts.TryAdd(place, ""))
                sums[place] = stored ?? 0;
        }
    }

    /// <summary>With what another file had, all may be there after all.</summary>
    public void Recount(Dictionary<Place, string> texts) => HasGaps &= _mark
        != MarkOf(State, texts.ToDictionary(text => text.Key, text => SumOf(text.Key, Encoding.UTF8.GetBytes(text.Value))));

    /// <summary>None if it can't be read.</summary>
    public string? TextAt(Place place)
    {
        string? text = null;
        if (_base != null)
            Scan($"SELECT value FROM kept {At}", row => text = row.GetString(0), place);
        return text;
    }

    /// <summary>What the file lacks of it. It is whole at any moment: the former one, or the next.</summary>
    public void Write(long state, List<Change> changes)
    {
        var missing = changes.FindAll(Lacks);
        if (missing.Count == 0 && State == state)
            return;
        try
        {
            if (Sums.Count > 0)
                Put(state, missing);
            else
                Renew(state, missing);
        }
        catch (SqliteException e) when (e.SqliteErrorCode is ReadOnly or BadDisk or Damaged or NoDatabase)
        {
            (IsWhole, Sums) = (false, []);                                 // a new file may still take its place
            throw;
        }
    }

    private void Put(long state, List<Change> changes)
    {
        using var whole = _base!.BeginTransaction();
        using var put = Say("INSERT OR REPLACE INTO kept (kind, role, name, value, sum) VALUES ($kind, $role, $name, $value, $sum)");
        using var drop = Say($"DELETE FROM kept {At}");
        var (there, mark) = (State, MarkOf(state, Sums));
        Scan("PRAGMA user_version", row => there = row.GetInt64(0));
        if (there > State)
            throw new InvalidOperationException($"Another server goes on with {file}: each would undo what the other keeps.");
        if (there < State)
            throw new IOException($"Somebody has put an older file in the place of {file}.");
        foreach (var (place, sum, text) in changes)
        {
            var command = text == null ? drop : put;
            Name(command, place);
            if (text != null)
            {
                command.Parameters.AddWithValue("$value", text);
                command.Parameters.AddWithValue("$sum", sum);
            }

            command.ExecuteNonQuery();
            mark += (int)(sum - SumAt(place));
        }

        Do($"PRAGMA user_version = {state}; PRAGMA application_id = {mark}");
        whole.Commit();
        State = state;
        foreach (var (place, sum, text) in changes)
        {
            if (text == null)
                Sums.Remove(place);
            else
                Sums[place] = sum;
        }
    }

    /// <summary>Doesn't fit if a row is missing, or one of another state is there.</summary>
    private static int MarkOf(long state, Dictionary<Place, long> sums) => (int)sums.Values.Aggregate(state, (all, sum) => all + sum);

    /// <summary>Only its owner may read the file: it tells of all accounts.</summary>
    private void Renew(long state, List<Change> changes)
    {
        var (path, aside) = (file + ".new", $"{Path.GetFullPath(file)}.{DateTime.UtcNow:yyyyMMddHHmmssfff}.old");
        var folder = Directory.CreateDirectory(Path.GetDirectoryName(aside)!).FullName;
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var next = new Store(path);
        try
        {
            new FileStream(path, options).Dispose();
            next.Open();
            next.Do("PRAGMA journal_mode = MEMORY");                       // there is nothing to go back to
            next.Do("CREATE TABLE kept (kind TEXT, role INTEGER, name TEXT, value TEXT NOT NULL, sum INTEGER, PRIMARY KEY (kind, role, name))");
            next.Put(state, changes);
            next.Dispose();
            Dispose();
            File.Delete(Journal);                                          // half a change belongs to its own database alone
            if (HasContent)
                File.Replace(path, file, aside);
            else
                File.Move(path, file, overwrite: true);
        }
        catch
        {
            next.Dispose();
            File.Delete(path);                                             // half a file only takes room
            if (File.Exists(file))
                File.Delete(aside);                                        // it hasn't been replaced
            throw;
        }

        Open();
        (State, Sums) = (state, next.Sums);
        IsWhole = true;
        if (File.Exists(aside))
            Console.Error.WriteLine($"{file} is made anew. The former one lies in {aside} now.");
        var formers = Directory.GetFiles(folder, $"{Path.GetFileName(file)}.2*.old").Where(old => old.Length == aside.Length);
        foreach (var old in formers.Except([aside]).Order().SkipLast(MostFormer - 1))
            File.Delete(old);
    }

    /// <summary>A file that somebody has just taken away isn't begun anew here: what it lacks would never be written.</summary>
    private void Open(int patience = Patience, SqliteOpenMode mode = SqliteOpenMode.ReadWrite)
    {
        var open = new SqliteConnection(new SqliteConnectionStringBuilder
        {
            DataSource = isAlone ? $"file:{Uri.EscapeDataString(Path.GetFullPath(file))}?immutable=1" : file,
            Mode = mode,
            Pooling = false,
            DefaultTimeout = patience,
        }.ToString());
        open.Open();
        _base = open;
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
