using System.Buffers;
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Server;

/// <summary>Keeps a world in a database: every few seconds whatever has changed, all of the same
/// moment, so after a crash it is the last state or the one before. A second file gets the same: what is damaged in the first is
/// read there.</summary>
public sealed class Archive : IDisposable
{
    /// <summary>In seconds. Everybody waits while the world is copied, so that a large one is copied less often.</summary>
    private const double ShortestPause = 2, LongestPause = 10, PausePerCopying = 100;

    /// <summary>How often the last state is tried, and how many milliseconds apart. Another program may hold the file.</summary>
    private const int LastTries = 4, BetweenTries = 300;

    private const int MostTold = 50;

    private readonly World _world;
    private readonly string _file;
    private readonly CancellationTokenSource _stop = new();
    private readonly Task _keeping;
    private readonly PosixSignalRegistration[] _ends;

    private readonly Store _first, _second;
    private readonly List<(Place Place, object Value)> _now = [];
    private readonly ArrayBufferWriter<byte> _text = new();

    /// <summary>What has been told already, and still is so: a full disk may say it in other words each time.</summary>
    private readonly HashSet<string> _troubles = [];

    private double _copying;

    /// <summary>Whether the file isn't ours to write, as nobody knows what it holds.</summary>
    private bool _isUnread;

    /// <summary>Goes on with what the file holds, if there is one. Whatever it holds, the world begins.</summary>
    public Archive(World world, string file)
    {
        (_world, _file) = (world, file);
        (_first, _second) = (new(file), new(Copy));
        Try(_first.Clear);
        Open();
        _keeping = Task.Run(Keep);
        // The machine is shut down, say, and nobody closes anything.
        _ends = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT }.Select(end => PosixSignalRegistration.Create(end, _ => Save()))];
    }

    private string Copy => _file + ".copy";

    /// <summary>Up to 2026 a world was one text in a file beside the database.</summary>
    private string OlderFile => Path.ChangeExtension(_file, ".json");

    public void Dispose()
    {
        Array.ForEach(_ends, end => end.Dispose());
        _stop.Cancel();
        _keeping.Wait();
        for (var tries = 1; !Save() && tries < LastTries; tries++)
            Thread.Sleep(BetweenTries);
        _first.Dispose();
        _second.Dispose();
        _stop.Dispose();
    }

    /// <summary>What can't be read now may be there the next time, so a file that has told nothing stays as it is.</summary>
    private void Open()
    {
        var lost = new List<string>();
        try
        {
            var isThere = File.Exists(_file);
            var kept = Read();
            if (kept.Count == 0 && File.Exists(OlderFile))
            {
                TakeOver();
                return;
            }

            if (isThere && kept.Count == 0)
                Console.Error.WriteLine($"There is nothing in {_file}: the world begins anew.");
            if (kept.Count > 0)
                _world.Read([.. kept.Select(text => (text.Key, text.Value))], lost.Add);
            if (isThere && (lost.Count > 0 || !_first.IsWhole && !_second.IsWhole))
                KeepAside(_file);
            Tell(_file, lost);
        }
        catch (Exception e)
        {
            _isUnread = true;
            _world.IsStored = false;
            Console.Error.WriteLine($"Accounts and roles of {_file} can't be read, and new ones are not kept: {e}");
        }
    }

    /// <summary>What is damaged in the first file is read in the second, unless that is behind. By one state it may be: the server was torn
    /// away in between.</summary>
    private Dictionary<Place, string> Read()
    {
        // Whoever ran the server before may still be writing.
        const int patience = 30;
        var first = _first.Read(patience);
        if (_first.IsWhole)
            return first;
        var second = _second.Read(patience);
        if (second.Count == 0 || _second.State < _first.State - 1)
            return first;
        Console.Error.WriteLine($"{_file} is damaged or gone. What it lacks is read in its copy of {File.GetLastWriteTime(Copy)}.");
        if (_second.IsWhole)
            return second;
        foreach (var (place, text) in second.Where(text => first.GetValueOrDefault(text.Key, "").Length == 0))
            first[place] = text;
        return first;
    }

    private void TakeOver()
    {
        var lost = new List<string>();
        _world.Read(File.ReadAllText(OlderFile), lost.Add);
        Tell(OlderFile, lost);
        if (!Save())
            return;
        if (lost.Count > 0)
            KeepAside(OlderFile);
        if (Try(() => File.Move(OlderFile, OlderFile + ".old", overwrite: true)) is { } fault)
            Console.Error.WriteLine($"{OlderFile} isn't needed any more, but stays: {fault}");
    }

    private static void Tell(string file, List<string> lost)
    {
        if (lost.Count == 0)
            return;
        Console.Error.WriteLine($"Not all of {file} can be read. Everything goes on but this:");
        lost.Take(MostTold).ToList().ForEach(Console.Error.WriteLine);
        if (lost.Count > MostTold)
            Console.Error.WriteLine($"and {lost.Count - MostTold} more");
    }

    private static void KeepAside(string file)
    {
        var aside = $"{file}.{DateTime.UtcNow:yyyyMMddHHmmssfff}.damaged";
        if (Try(() => File.Copy(file, aside)) is not { } fault)
            return;
        Console.Error.WriteLine($"{file} is damaged, and no copy can be laid beside it: {fault}");
        Try(() => File.Delete(aside));                                     // half a copy only takes room
    }

    private async Task Keep()
    {
        try
        {
            while (true)
            {
                var pause = Math.Clamp(PausePerCopying * _copying, ShortestPause, LongestPause);
                await Task.Delay(TimeSpan.FromSeconds(pause), _stop.Token).ConfigureAwait(false);
                Save();
            }
        }
        catch (OperationCanceledException)
        {
            // The last state is written when the archive is closed.
        }
    }

    /// <summary>False if nothing could be written. Whatever goes wrong, the next time it is tried again.</summary>
    private bool Save()
    {
        lock (_now)
            return _isUnread || SaveOnce();
    }

    private bool SaveOnce()
    {
        var troubles = new Dictionary<string, string>();
        var isWritten = false;
        try
        {
            Try(_first.Look);
            Try(_second.Look);
            var (changes, unkept) = Changes(troubles);
            // The next start reads the second where the first is damaged, and there is no room for a new one.
            var counts = _first.IsWhole ? _first : _second;
            var state = Math.Max(_first.State, _second.State) + (changes.Exists(counts.Lacks) ? 1 : 0);
            // One that is damaged takes longer. Otherwise the one that is behind comes first, and never is by more than one state, however
            // often the server is torn away.
            var faults = new[] { _first, _second }.OrderBy(store => !store.IsWhole).ThenBy(store => store.State)
                .ToDictionary(store => store, store => Try(() => store.Write(state, changes)));
            isWritten = faults[_first] == null || faults[counts] == null;
            if (!isWritten)
                throw new IOException(faults[counts]);
            if ((faults[_first] ?? faults[_second]) is { } fault)
                troubles[_file] = $"Only one of {_file} and its copy can be written: {fault}";
            _world.Unkept = unkept;
            _world.IsStored = troubles.Keys.All(key => key == _file);
        }
        catch (Exception e)
        {
            _world.Unkept = null;
            _world.IsStored = false;
            troubles[""] = $"Accounts and roles are not kept: {(IsOfDisk(e) ? e.Message : e)}";
        }

        _troubles.IntersectWith(troubles.Keys);
        foreach (var (_, trouble) in troubles.Where(trouble => _troubles.Add(trouble.Key)))
            Console.Error.WriteLine(trouble);
        return isWritten;
    }

    private static string? Try(Action what)
    {
        try
        {
            what();
            return null;
        }
        catch (Exception e) when (IsOfDisk(e))
        {
            return e.Message;
        }
    }

    private static bool IsOfDisk(Exception e) => e is IOException or UnauthorizedAccessException or SqliteException;

    /// <summary>What one file or the other lacks. What can't be written stays as it was, and the rest is stored: then the roles are named
    /// that it concerns, or none if it may be all.</summary>
    private (List<Change> Changes, HashSet<long>? Unkept) Changes(Dictionary<string, string> troubles)
    {
        lock (_world)
        {
            var begin = Stopwatch.GetTimestamp();
            _world.Copy(_now);
            _copying = Stopwatch.GetElapsedTime(begin).TotalSeconds;
        }

        var changes = new List<Change>();
        var unkept = new HashSet<long>();
        var known = 0;
        foreach (var (place, value) in _now)
        {
            var (first, second) = (_first.SumAt(place), _second.SumAt(place));
            known += (first == 0 ? 0 : 1) + (second == 0 ? 0 : 1);
            _text.ResetWrittenCount();
            try
            {
                SprotoJson.Write(value is Exception fault ? throw fault : value, _text);
            }
            catch (Exception e)
            {
                troubles[$"{place}"] = $"{place} is not kept: {e}";
                unkept.Add(place.Role);
                continue;
            }

            var sum = Store.SumOf(place, _text.WrittenSpan);
            if (first != sum || second != sum)
                changes.Add(new(place, sum, Encoding.UTF8.GetString(_text.WrittenSpan)));
        }

        if (known < _first.Sums.Count + _second.Sums.Count)
            changes.AddRange(_first.Sums.Keys.Concat(_second.Sums.Keys).Except(_now.Select(value => value.Place))
                .Select(gone => new Change(gone, 0, null)));
        _now.Clear();
        return (changes, unkept.Contains(0) ? null : unkept);
    }
}
