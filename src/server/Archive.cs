using System.Buffers;
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Server;

/// <summary>Keeps a world in a database: every few seconds whatever has changed, all of the same
/// moment, so after a crash it is the last state or the one before. A second file gets the same, and the newest that is whole counts.
/// </summary>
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
    private readonly Lock _turn = new();
    private readonly List<(Place Place, object Value)> _now = [];
    private readonly ArrayBufferWriter<byte> _text = new();

    /// <summary>What has been told already, and still is so: a full disk may say it in other words each time.</summary>
    private readonly HashSet<string> _troubles = [];

    private double _copying;

    /// <summary>Whether the file isn't ours to write, as nobody knows what it holds.</summary>
    private bool _isUnread;

    private bool _isSecondUnread;

    /// <summary>Goes on with what the file holds, if there is one. Whatever it holds, the world begins.</summary>
    public Archive(World world, string file)
    {
        (_world, _file) = (world, file);
        (_first, _second) = (new(file), new(Copy));
        Open();
        _keeping = Task.Run(Keep);
        // The machine is shut down, say, or the terminal closed, and nobody closes anything.
        _ends = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }
            .Select(end => PosixSignalRegistration.Create(end, _ => Save()))];
    }

    private string Copy => _file + ".copy";

    /// <summary>The one that counts.</summary>
    private Store Best => _first.Worth < _second.Worth ? _second : _first;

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

    private void Open()
    {
        var lost = new List<string>();
        try
        {
            var (store, kept) = Read();
            if (store == _second)
                Console.Error.WriteLine($"{_file} is damaged, gone or behind: its copy counts.");
            if (kept.Count > 0)
                _world.Read([.. kept.Select(text => (text.Key, text.Value))], lost.Add);
            else if (File.Exists(OlderFile))
                TakeOver();
            else if (File.Exists(_file))
                Console.Error.WriteLine($"There is nothing in {_file} that can be read: the world begins anew.");
            if (lost.Count > 0)
                store.Sums.Clear();
            Tell(_file, lost);
            if (!store.HasGaps && store.State >= Math.Max(_first.State, _second.State) - 1)
                return;
            Console.Error.WriteLine($"Neither {_file} nor its copy has all of the last state: something may be missing.");
            foreach (var player in _world.Players.Values)
                _world.News.Report(player, TextId.SomethingMayBeMissing);
        }
        catch (Exception e)
        {
            _isUnread = true;
            _world.IsStored = false;
            Console.Error.WriteLine($"Accounts and roles of {_file} can't be read, and new ones are not kept: {e}");
        }
    }

    private (Store Store, Dictionary<Place, string> Texts) Read()
    {
        Dictionary<Place, string> first = [], second = [];
        var fault = Try(() => first = _first.Read());
        Try(_second.Look);
        // Usually both hold the same. Then nobody has to wait for the second one, too.
        _isSecondUnread = _first.IsWhole && _second.State == _first.State;
        if (_isSecondUnread)
            return (_first, first);
        fault = Try(() => second = _second.Read()) ?? fault;
        var (best, texts, other, others) = Best == _first ? (_first, first, _second, second) : (_second, second, _first, first);
        if (best.IsWhole && other.State < best.State - 1)
            other.Sums.Clear();                                            // a backup, say, that somebody has put there
        if (best.IsWhole)
            return (best, texts);
        // What can't be read now may be there the next time, so a file that has told nothing stays as it is.
        if (fault != null)
            throw new IOException(fault);
        // Only of the same state: a thing that was handed over in between would be there twice, or nowhere.
        foreach (var (place, text) in others.Where(text => other.State == best.State && texts.GetValueOrDefault(text.Key, "").Length == 0))
            texts[place] = text;
        best.Recount(texts);
        return (best, texts);
    }

    private void TakeOver()
    {
        var lost = new List<string>();
        _world.Read(File.ReadAllText(OlderFile), lost.Add);
        Tell(OlderFile, lost);
        if (!Save())
            return;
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

    /// <summary>False if something couldn't be written. Whatever goes wrong, the next time it is tried again.</summary>
    private bool Save()
    {
        using var turn = _turn.EnterScope();
        if (_isUnread)
            return true;
        var (troubles, isWritten) = (new Dictionary<string, string>(), false);
        try
        {
            if (_isSecondUnread)
                Try(() => _second.Read());
            _isSecondUnread = false;
            foreach (var gone in new[] { _first, _second }.Where(store => !store.HasContent))
                gone.Sums.Clear();                                         // somebody has taken it away, or emptied it
            var (changes, unkept) = Changes(troubles);
            var state = Best.State + (changes.Exists(Best.Lacks) ? 1 : 0);
            // One that is made anew takes longer. Otherwise the one that is behind comes first, and never is by more than one state,
            // however often the server is torn away.
            var faults = new[] { _first, _second }.OrderBy(store => store.Sums.Count == 0).ThenBy(store => store.State)
                .Select(store => Try(() => store.Write(state, changes))).OfType<string>().ToList();
            if (faults.Count == 2)
                throw new IOException(faults[0]);
            isWritten = faults.Count == 0;
            _world.Unkept = unkept;
            _world.IsStored = troubles.Count == 0;
            if (!isWritten)
                troubles[_file] = $"Only one of {_file} and its copy can be written: {faults[0]}";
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
                _text.ResetWrittenCount();
                if (Best.TextAt(place) is not { } former)
                    continue;
                Encoding.UTF8.GetBytes(former, _text);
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
