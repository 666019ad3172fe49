using System.Text;
using System.Text.Json;

namespace Server;

/// <summary>Keeps a world in one file. The file is replaced as a whole, so after a crash it is the last one or the one before.</summary>
public sealed class Archive : IDisposable
{
    private static readonly TimeSpan s_pause = TimeSpan.FromSeconds(2);

    private readonly World _world;
    private readonly string _file;
    private readonly CancellationTokenSource _stop = new();
    private readonly Task _keeping;
    private string _last = "", _trouble = "";

    /// <summary>Goes on with what the file holds, if there is one.</summary>
    public Archive(World world, string file)
    {
        (_world, _file) = (world, file);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        if (File.Exists(file))
            Open();
        _keeping = Task.Run(Keep);
    }

    public void Dispose()
    {
        _stop.Cancel();
        _keeping.Wait();
        Save();
        _stop.Dispose();
    }

    private void Open()
    {
        try
        {
            _world.Read(_last = File.ReadAllText(_file));
        }
        catch (Exception e) when (e is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            var aside = $"{_file}.{DateTime.UtcNow:yyyyMMddHHmmss}.damaged";
            File.Move(_file, aside);
            Console.Error.WriteLine($"The accounts and roles of {_file} can't be read: {e.Message} The file is now {aside}, and the server begins anew.");
        }
    }

    private async Task Keep()
    {
        using var clock = new PeriodicTimer(s_pause);
        try
        {
            while (await clock.WaitForNextTickAsync(_stop.Token).ConfigureAwait(false))
                Save();
        }
        catch (OperationCanceledException)
        {
            // The last state is written when the archive is closed.
        }
    }

    private void Save()
    {
        var text = _world.Write();
        if (text == _last)
            return;
        try
        {
            var next = _file + ".new";
            var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using (var stream = new FileStream(next, options))
            {
                stream.Write(Encoding.UTF8.GetBytes(text));
                stream.Flush(flushToDisk: true);
            }

            File.Move(next, _file, overwrite: true);
            (_last, _trouble) = (text, "");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (e.Message != _trouble)
                Console.Error.WriteLine($"Accounts and roles are not kept: {e.Message}");
            _trouble = e.Message;
        }
    }
}
