using System.Text;

namespace Engine;

/// <summary>Small files that only the user may read, replaced as a whole or not at all. Several programs may share them.</summary>
public static class Private
{
    private const int Patience = 2000;                                     // milliseconds
    // as Linux, macOS and Windows say it
    private static readonly int[] _taken = [11, 35, unchecked((int)0x80070020)];

    private const UnixFileMode OfOwner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    /// <summary>A file that nobody else can read, nor lock.</summary>
    public static FileStream Open(string path, FileMode mode, FileAccess access, FileShare share)
    {
        var options = new FileStreamOptions { Mode = mode, Access = access, Share = share };
        if (!OperatingSystem.IsWindows() && mode != FileMode.Open)
            options.UnixCreateMode = OfOwner & ~UnixFileMode.UserExecute;
        return new(path, options);
    }

    /// <summary>Makes a folder, and takes it and all that lies in it from everybody else. Up to 2026 others could read there.</summary>
    public static void Keep(string folder)
    {
        if (OperatingSystem.IsWindows())
        {
            Directory.CreateDirectory(folder);                             // where the system itself keeps others out
            return;
        }

        try
        {
            Directory.CreateDirectory(folder, OfOwner);
            File.SetUnixFileMode(folder, OfOwner);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Others may read in {folder}: {e.Message}");
            return;
        }

        var all = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
        foreach (var entry in new DirectoryInfo(folder).EnumerateFileSystemInfos("*", all))
            try
            {
                if ((entry.UnixFileMode & ~OfOwner) != 0)
                    entry.UnixFileMode &= OfOwner;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // It has just gone. Otherwise the folder keeps others out.
            }
    }

    public static void Write(string path, string text)
    {
        var temp = path + ".new";
        File.Delete(temp);
        try
        {
            using var file = Open(temp, FileMode.Create, FileAccess.Write, FileShare.Read);
            file.Write(Encoding.UTF8.GetBytes(text));
            // After a power cut the new name would otherwise stand over nothing.
            file.Flush(flushToDisk: true);
        }
        catch (IOException)
        {
            File.Delete(temp);                                             // on a full disk half a file only takes room
            throw;
        }

        // the system's own clock may tell two writes in a row the same time
        File.SetLastWriteTimeUtc(temp, DateTime.UtcNow);
        File.Move(temp, path, overwrite: true);
    }

    /// <summary>What is made where the folder takes no files. It lasts as long as the program.</summary>
    private static readonly Dictionary<string, string> _unsaved = [];

    /// <summary>What the file holds; if that is not valid, what is made now.</summary>
    public static string Once(string path, Func<string, bool> isValid, Func<string> make)
    {
        if (Known() is { } old)
            return old;
        using var turn = Turn(path);
        if (Known() is { } others)
            return others;
        var text = make();
        try
        {
            Write(path, text);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} could not be saved: {e.Message}");
            lock (_unsaved)
                _unsaved[path] = text;
        }

        return text;

        string? Known()
        {
            lock (_unsaved)
                if (_unsaved.TryGetValue(path, out var made) && isValid(made))
                    return made;
            return File.Exists(path) && File.ReadAllText(path).Trim() is var known && isValid(known) ? known : null;
        }
    }

    /// <summary>Until it is disposed, other programs wait that ask for the same, as long as each of them gets something written. None
    /// where the folder takes no files.</summary>
    public static IDisposable? Turn(string path)
    {
        var (end, written) = (Environment.TickCount64 + Patience, File.GetLastWriteTimeUtc(path));
        for (; ; Thread.Sleep(1))
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                return Open(path + ".lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (File.GetLastWriteTimeUtc(path) is var now && now != written)
                    (end, written) = (Environment.TickCount64 + Patience, now);
                if (!IsTaken(e) || Environment.TickCount64 > end)
                    return null;
            }
    }

    /// <summary>Whether a file couldn't be opened because another program has it for itself.</summary>
    public static bool IsTaken(Exception e) => _taken.Contains(e.HResult);
}
