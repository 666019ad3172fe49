using System.Text;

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
    private bool _isOpen;

    /// <summary>Goes on with what the file holds, if there is one. Whatever it holds, the world begins.</summary>
    public Archive(World world, string file)
    {
        (_world, _file) = (world, file);
        _keeping = Open() ? Task.Run(Keep) : Task.CompletedTask;
    }

    public void Dispose()
    {
        _stop.Cancel();
        _keeping.Wait();
        if (_isOpen)
            Save();
        _stop.Dispose();
    }

    /// <summary>A file that can't even be laid aside stays as it is, and then nothing is kept.</summary>
    private bool Open()
    {
        try
        {
            if (File.Exists(_file))
                Read();
            return _isOpen = true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"Accounts and roles of {_file} can't be read, and new ones are not kept: {e.Message}");
            return false;
        }
    }

    private void Read()
    {
        var text = File.ReadAllText(_file);
        try
        {
            _world.Read(text);
            _last = text;
        }
        catch (Exception e)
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
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(_file))!);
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
