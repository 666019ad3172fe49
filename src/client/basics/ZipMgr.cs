/*
 * Unpacks a list of archives as a coroutine and reports through callbacks. Decompress opens each
 * archive with Open, hands its entries to Extract, and Extract lets Put write the files. Open and
 * Extract turn expected exceptions into texts through Reason. A missing archive is reported and
 * passed over, while a damaged one or a failed entry ends the run; in all these cases the end
 * callback is withheld.
 */
using System.IO.Compression;
using System.Text;

namespace Client;

public delegate void DecompressProgressCallback(string entry, float progress, int archive, int archives);
public delegate void DecompressErrorCallback(string name, string message);
public delegate void DecompressFileCallback(string file, string? newVersion, bool isLastPatch, List<string>? files);
public delegate void DecompressEndCallback(string newVersion);

/// <summary>Unpacks archives into a folder, one entry a frame.</summary>
public static class ZipMgr
{
    /// <summary>The end is called only when every archive has been unpacked whole.</summary>
    public static IEnumerator Decompress(List<string> archives, string folder, string newVersion,
        DecompressEndCallback? ended, DecompressErrorCallback? failed, DecompressProgressCallback? progress,
        DecompressFileCallback? unpacked)
    {
        var isWhole = true;
        for (var i = 0; i < archives.Count; i++)
        {
            if (!File.Exists(archives[i]))
            {
                failed?.Invoke(archives[i], "file not exist");
                isWhole = false;
                continue;
            }

            // Stays open while the coroutine waits between entries, and is closed when they are
            // done or the iterator is disposed.
            using (var archive = Open(archives[i], failed))
            {
                // Open has already reported the failure.
                if (archive == null)
                    yield break;

                for (var n = 0; n < archive.Entries.Count; n++)
                {
                    var entry = archive.Entries[n];
                    // Told before the entry is written, so 1 arrives while the last one is still
                    // to come. With 4 entries the steps are 0.25, 0.5, 0.75 and 1; archives count
                    // from 1.
                    progress?.Invoke(entry.FullName, (n + 1f) / archive.Entries.Count, i + 1, archives.Count);
                    if (Extract(entry, folder) is { } message)
                    {
                        failed?.Invoke(entry.FullName, message);
                        yield break;
                    }

                    yield return null;
                }
            }

            if (i == archives.Count - 1)
                unpacked?.Invoke(archives[i], null, false, null);
        }

        // An empty list counts as whole, and the end is called at once.
        if (isWhole)
            ended?.Invoke(newVersion);
    }

    private static ZipArchive? Open(string path, DecompressErrorCallback? failed)
    {
        // Declared outside the try so that the catch can close a file that opened but whose
        // entries couldn't be read.
        ZipArchive? archive = null;
        try
        {
            // The list of entries is read when it is first asked for, and may be what is damaged.
            archive = ZipFile.Open(path, ZipArchiveMode.Read, Encoding.UTF8);
            _ = archive.Entries;
            return archive;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            archive?.Dispose();
            failed?.Invoke(path, Reason(e));
            return null;
        }
    }

    /// <summary>None, or what went wrong.</summary>
    private static string? Extract(ZipArchiveEntry entry, string folder)
    {
        if (SafePath.Under(folder, entry.FullName) is not { } target)
            return "leads out of the folder";

        try
        {
            // An entry without a name is a folder: "a/b/" only creates a/b, while "a/b.txt"
            // creates a and then the file.
            Directory.CreateDirectory(entry.Name.Length == 0 ? target : Path.GetDirectoryName(target)!);
            if (entry.Name.Length > 0)
                Put(entry, target);
            return null;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return Reason(e);
        }
    }

    /// <summary>In the player's words; the system's own are for the log.</summary>
    private static string Reason(Exception fault)
    {
        // HResult is a signed int, so the Windows code, too large for one, needs unchecked to
        // become the negative number it is compared with.
        const int full = 28, fullOnWindows = unchecked((int)0x80070070);
        Log.Error(fault.Message);
        return Text(fault is InvalidDataException ? TextId.PackageDamaged
            : fault.HResult is full or fullOnWindows ? TextId.DiskIsFull : TextId.FileNotWritable);
    }

    /// <summary>
    /// Compares lengths only, not contents.
    /// </summary>
    private static bool IsWhole(string file, ZipArchiveEntry entry) =>
        new FileInfo(file) is { Exists: true } there && there.Length == entry.Length;

    /// <summary>A program that runs can't be written over, but its file may give way.</summary>
    private static void Put(ZipArchiveEntry entry, string target)
    {
        var coming = target + ".new";
        try
        {
            // Written under a second name, so that a failure while unpacking leaves the existing
            // file as it was.
            entry.ExtractToFile(coming, overwrite: true);
            File.Move(coming, target, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException && File.Exists(target) && IsWhole(coming, entry))
        {
            // Reached only if the new file has its full length, so it was the move that failed. If
            // 60 of 100 bytes were written, the filter doesn't match and the exception goes on to
            // Extract. The file that gave way stays as .old until a later one replaces it.
            File.Move(target, target + ".old", overwrite: true);
            File.Move(coming, target);
        }
        finally
        {
            // After a successful move there is nothing left here, which File.Delete accepts; after
            // a failure this removes the partial file.
            File.Delete(coming);
        }
    }
}
