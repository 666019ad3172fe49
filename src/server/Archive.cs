using System.Buffers;
using System.Diagnostics;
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

    private readonly World _world;
    private readonly string _file;
    private readonly CancellationTokenSource _stop = new();
    private readonly Task _keeping;

    /// <summary>What the database holds.</summary>
    private readonly Dictionary<Place, byte[]> _last = [];

    private readonly List<(Place Place, object Value)> _now = [];
    private readonly ArrayBufferWriter<byte> _text = new();
    private Store? _store;
    private double _copying;
    private string _trouble = "";

    /// <summary>Goes on with what the file holds, if there is one. Whatever it holds, the world begins.</summary>
    public Archive(World world, string file)
    {
        (_world, _file) = (world, file);
        _world.IsStored = Open();
        _keeping = _store != null ? Task.Run(Keep) : Task.CompletedTask;
    }

    /// <summary>Up to 2026 a world was one text in a file beside the database.</summary>
    private string OlderFile => Path.ChangeExtension(_file, ".json");

    public void Dispose()
    {
        _stop.Cancel();
        _keeping.Wait();
        if (_store != null)
            Save();
        _store?.Dispose();
        _stop.Dispose();
    }

    /// <summary>A file that can't even be laid aside stays as it is, and then nothing is kept.</summary>
    private bool Open()
    {
        try
        {
            try
            {
                Read();
            }
            catch (Exception e) when (e
                is not (IOException or UnauthorizedAccessException or SqliteException { SqliteErrorCode: not (Damaged or NoDatabase) }))
            {
                _store?.Dispose();
                LayAside(_file, e);
                _store = new(_file);
            }

            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or SqliteException)
        {
            _store?.Dispose();
            _store = null;
            Console.Error.WriteLine($"Accounts and roles of {_file} can't be read, and new ones are not kept: {e.Message}");
            return false;
        }
    }

    private void Read()
    {
        _store = new(_file);
        var kept = _store.Read();
        if (kept.Count == 0)
        {
            TakeOver();
            return;
        }

        _world.Read(kept);
        foreach (var (place, text) in kept)
            _last[place] = Encoding.UTF8.GetBytes(text);
    }

    private void TakeOver()
    {
        if (!File.Exists(OlderFile))
            return;
        try
        {
            _world.Read(File.ReadAllText(OlderFile));
        }
        catch (Exception e) when (e is not (IOException or UnauthorizedAccessException))
        {
            LayAside(OlderFile, e);
            return;
        }

        if (Save())
            File.Move(OlderFile, OlderFile + ".old", overwrite: true);
    }

    private static void LayAside(string file, Exception fault)
    {
        var aside = $"{file}.{DateTime.UtcNow:yyyyMMddHHmmss}.damaged";
        File.Move(file, aside);
        // Half a change belongs to its own database alone.
        if (File.Exists(file + "-journal"))
            File.Move(file + "-journal", aside + "-journal");
        Console.Error.WriteLine($"The accounts and roles of {file} can't be read: {fault.Message} The file is now {aside}, and the server begins anew.");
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

    private bool Save()
    {
        lock (_world)
        {
            var begin = Stopwatch.GetTimestamp();
            _world.Copy(_now);
            _copying = Stopwatch.GetElapsedTime(begin).TotalSeconds;
        }

        var changes = new List<(Place Place, byte[]? Text)>();
        var known = 0;
        foreach (var (place, value) in _now)
        {
            _text.ResetWrittenCount();
            SprotoJson.Write(value, _text);
            var isKnown = _last.TryGetValue(place, out var last);
            known += isKnown ? 1 : 0;
            if (!isKnown || !_text.WrittenSpan.SequenceEqual(last))
                changes.Add((place, _text.WrittenSpan.ToArray()));
        }

        if (known < _last.Count)
            changes.AddRange(_last.Keys.Except(_now.Select(value => value.Place)).Select(gone => (gone, (byte[]?)null)));
        _now.Clear();
        if (changes.Count == 0)
            return _world.IsStored = true;

        try
        {
            _store!.Write(changes.Select(change => (change.Place, change.Text == null ? null : Encoding.UTF8.GetString(change.Text))));
        }
        catch (SqliteException e)
        {
            if (e.Message != _trouble)
                Console.Error.WriteLine($"Accounts and roles are not kept: {e.Message}");
            _trouble = e.Message;
            return _world.IsStored = false;
        }

        foreach (var (place, text) in changes)
        {
            if (text == null)
                _last.Remove(place);
            else
                _last[place] = text;
        }

        _trouble = "";
        return _world.IsStored = true;
    }
}
