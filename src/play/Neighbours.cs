using Server;

namespace Play;

/// <summary>
/// Other users of this machine may hold a lock on a file of this one, from the time when they could still read it. That concerns nobody
/// here. Only Linux tells whose it is.
/// </summary>
internal static class Neighbours
{
    private const string Processes = "/proc";

    /// <summary>Whether a locked file is held by somebody else: no program of this user has it open. On a disk that several machines
    /// share, it may be one of his on another.</summary>
    public static bool Hold(string file)
    {
        if (!OperatingSystem.IsLinux())
            return false;
        try
        {
            if (new DriveInfo(file).DriveType == DriveType.Network)
                return false;
            // The file itself can't be opened to see how the system spells its name.
            var mark = $".{Environment.ProcessId}";
            using var beside = new FileStream(file + mark, FileMode.Create, FileAccess.Write, FileShare.Read, 1, FileOptions.DeleteOnClose);
            return PathOf(beside) is { } path
                && !Directory.EnumerateDirectories(Processes).Any(process =>
                    Ports.IsOurs(process) && HasOpen(process, path[..^mark.Length]));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>As the system spells it, without links on the way.</summary>
    public static string? PathOf(FileStream file) =>
        new FileInfo($"{Processes}/self/fd/{file.SafeFileHandle.DangerousGetHandle()}").LinkTarget;

    public static bool HasOpen(string process, string wanted)
    {
        try
        {
            return Directory.EnumerateFiles(Path.Combine(process, "fd")).Any(file => new FileInfo(file).LinkTarget == wanted);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;                                                  // it is another user's, or has just ended
        }
    }
}
