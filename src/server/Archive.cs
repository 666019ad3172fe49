using System.Buffers;
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Server;

/// <summary>Keeps a world in a database: every few seconds whatever has changed, all of the same
/// moment, so after a crash it is the last state or the one before.</summary>
public sealed class Archive : IDisposable
{
    private const int Damaged = 11, NoDatabase = 26;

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

    /// <summary>What the database holds.</summary>
    private readonly Dictionary<Place, byte[]> _last = [];

    private readonly List<(Place Place, object Value)> _now = [];
    private readonly ArrayBufferWriter<byte> _text = new();

    /// <summary>What has been told already, and still is so: a full disk may say it in other words each time.</summary>
    private readonly HashSet<string> _troubles = [];

    private Store? _store;
    private double _copying;

    /// <summary>Whether the file isn't ours to write, as nobody knows what it holds.</summary>
    private bool _isUnread;

    /// <summary>Whether the file lacks something. Then it is copied, and a new one takes its place.</summary>
    private bool _isDamaged, _isLaidAside;

    /// <summary>Goes on with what the file holds, if there is one. Whatever it holds, the world begins.</summary>
    public Archive(World world, string file)
    {
        (_world, _file) = (world, file);
        Open();
        try
        {
            RemoveNext();                                                  // the last game was torn away while it wrote
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Where nothing can be written, nothing was.
        }

        _keeping = Task.Run(Keep);
        // The machine is shut down, say, and nobody closes anything.
        _ends = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT }.Select(end => PosixSignalRegistration.Create(end, _ => Save()))];
    }

    /// <summary>What is to take the place of a damaged file.</summary>
    private string Next => _file + ".new";

    /// <summary>Up to 2026 a world was one text in a file beside the database.</summary>
    private string OlderFile => Path.ChangeExtension(_file, ".json");

    public void Dispose()
    {
        Array.ForEach(_ends, end => end.Dispose());
        _stop.Cancel();
        _keeping.Wait();
        for (var tries = 1; !Save() && tries < LastTries; tries++)
            Thread.Sleep(BetweenTries);
        _store?.Dispose();
        _stop.Dispose();
    }

    /// <summary>What can't be read now may be there the next time, so a file that has told nothing stays as it is.</summary>
    private void Open()
    {
        var lost = new List<string>();
        try
        {
            var isThere = File.Exists(_file);
            var (kept, copyOf) = Read(lost);
            if (kept.Count == 0 && lost.Count == 0 && File.Exists(OlderFile))
            {
                TakeOver();
                return;
            }

            if (isThere && kept.Count + lost.Count == 0)
                Console.Error.WriteLine($"There is nothing in {_file}: the world begins anew.");
            if (kept.Count > 0)
                _world.Read(kept, lost.Add, copyOf);
            foreach (var (place, text) in kept)
                _last[place] = Encoding.UTF8.GetBytes(text);
            Tell(_file, lost);
            var isMended = lost.Count == 0 && _store?.Mended > 0;
            if (isMended)
                Console.Error.WriteLine($"Some of {_file} can't be read, but stands there twice, so nothing is missing. A copy is laid beside it.");
            _isDamaged = isMended || lost.Count > 0;
            _world.IsStored = _store != null;
            if (_isDamaged)
                Save();
        }
        catch (Exception e)
        {
            _isUnread = true;
            _world.IsStored = false;
            Console.Error.WriteLine($"Accounts and roles of {_file} can't be read, and new ones are not kept: {e}");
        }
    }

    /// <summary>Where the file can't be opened to be written, it may still be read.</summary>
    private (List<(Place Place, string Text)> Kept, Func<Place, string?> CopyOf) Read(List<string> lost)
    {
        try
        {
            // Whoever ran the server before may still be writing.
            _store = new(_file, patience: 30);
            return (_store.Read(lost.Add), _store.CopyOf);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or SqliteException)
        {
            _store?.Dispose();
            _store = null;
            lost.Clear();
            if (!File.Exists(_file))
                return ([], _ => null);
            var (kept, copies) = e is SqliteException { SqliteErrorCode: Damaged or NoDatabase } fault
                ? Store.Rescue(_file, fault, lost.Add) : Store.ReadCopy(_file, lost.Add);
            return (kept, copies.GetValueOrDefault);
        }
    }

    private void TakeOver()
    {
        var lost = new List<string>();
        _world.Read(File.ReadAllText(OlderFile), lost.Add);
        Tell(OlderFile, lost);
        if (!Save())
            return;
        try
        {
            File.Move(OlderFile, lost.Count > 0 ? Aside(OlderFile) : OlderFile + ".old", overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"{OlderFile} isn't needed any more, but stays: {e.Message}");
        }
    }

    private static void Tell(string file, List<string> lost)
    {
        if (lost.Count == 0)
            return;
        if (lost is [var fault] && fault.StartsWith(Store.IsDamaged, StringComparison.Ordinal))
        {
            Console.Error.WriteLine($"{file}: {fault}. All that is found in it goes on. A copy is laid beside it before it is written.");
            return;
        }

        Console.Error.WriteLine($"Not all of {file} can be read. A copy is laid beside it before it is written. Everything goes on but this:");
        lost.Take(MostTold).ToList().ForEach(Console.Error.WriteLine);
        if (lost.Count > MostTold)
            Console.Error.WriteLine($"and {lost.Count - MostTold} more");
    }

    private static string Aside(string file)
    {
        var aside = $"{file}.{DateTime.UtcNow:yyyyMMddHHmmss}";
        for (var other = 1; File.Exists(aside + ".damaged"); other++)
            aside = $"{file}.{DateTime.UtcNow:yyyyMMddHHmmss}-{other}";
        return aside + ".damaged";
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
        lock (_last)
            return _isUnread || SaveOnce();
    }

    private bool SaveOnce()
    {
        var troubles = new Dictionary<string, string>();
        var isWritten = false;
        try
        {
            var (changes, unkept) = Changes(troubles);
            if (changes.Count > 0 || _store == null)
                Write(changes);
            isWritten = true;
            _world.Unkept = unkept;
        }
        catch (Exception e)
        {
            _store?.Dispose();
            _store = null;
            _world.Unkept = null;
            var isKnown = e is IOException or UnauthorizedAccessException or SqliteException;
            troubles[""] = $"Accounts and roles are not kept: {(isKnown ? e.Message : e)}";
        }

        _troubles.IntersectWith(troubles.Keys);
        foreach (var (_, trouble) in troubles.Where(trouble => _troubles.Add(trouble.Key)))
            Console.Error.WriteLine(trouble);
        _world.IsStored = troubles.Count == 0;
        return isWritten;
    }

    /// <summary>None as a text takes the place out. What can't be written stays as it was, and the rest is stored: then the roles are named
    /// that it concerns, or none if it may be all.</summary>
    private (List<(Place Place, byte[]? Text)> Changes, HashSet<long>? Unkept) Changes(Dictionary<string, string> troubles)
    {
        lock (_world)
        {
            var begin = Stopwatch.GetTimestamp();
            _world.Copy(_now);
            _copying = Stopwatch.GetElapsedTime(begin).TotalSeconds;
        }

        var changes = new List<(Place Place, byte[]? Text)>();
        var unkept = new HashSet<long>();
        var known = 0;
        foreach (var (place, value) in _now)
        {
            var isKnown = _last.TryGetValue(place, out var last);
            known += isKnown ? 1 : 0;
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

            if (!isKnown || !_text.WrittenSpan.SequenceEqual(last))
                changes.Add((place, _text.WrittenSpan.ToArray()));
        }

        if (known < _last.Count)
            changes.AddRange(_last.Keys.Except(_now.Select(value => value.Place)).Select(gone => (gone, (byte[]?)null)));
        _now.Clear();
        return (changes, unkept.Contains(0) ? null : unkept);
    }

    private void Write(List<(Place Place, byte[]? Text)> changes)
    {
        if (!_isDamaged && _store == null)
        {
            _store = new(_file);
            // Somebody may have taken the file away meanwhile, or put another one there.
            _isDamaged = _store.Count != _last.Count;
        }

        if (_isDamaged)
            Renew(changes);
        else
            _store!.Write(changes.Select(TextOf));

        foreach (var (place, text) in changes)
        {
            if (text == null)
                _last.Remove(place);
            else
                _last[place] = text;
        }
    }

    private static (Place, string?) TextOf((Place Place, byte[]? Text) change) =>
        (change.Place, change.Text == null ? null : Encoding.UTF8.GetString(change.Text));

    /// <summary>The file is whole at any moment: the former one, or the next.</summary>
    private void Renew(List<(Place Place, byte[]? Text)> changes)
    {
        _store?.Dispose();
        _store = null;
        if (!_isLaidAside && File.Exists(_file))
            Store.Copy(_file, Aside(_file));
        _isLaidAside = true;

        RemoveNext();
        var changed = changes.Select(change => change.Place).ToHashSet();
        try
        {
            using var whole = new Store(Next);
            whole.Write(_last.Where(kept => !changed.Contains(kept.Key)).Select(kept => (kept.Key, (byte[]?)kept.Value)).Concat(changes)
                .Select(TextOf));
        }
        catch
        {
            RemoveNext();                                                  // half a file only takes room
            throw;
        }

        // Half a change belongs to its own database alone.
        File.Delete(_file + "-journal");
        File.Move(Next, _file, overwrite: true);
        _isDamaged = _isLaidAside = false;
        _store = new(_file);
    }

    private void RemoveNext()
    {
        File.Delete(Next);
        File.Delete(Next + "-journal");
    }
}
