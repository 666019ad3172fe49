using Engine;

namespace Play;

/// <summary>Other windows that play on the server of this one. It stays until the last of them has closed.</summary>
internal static class Seats
{
    private static FileStream? _seat;

    /// <summary>Takes a seat for as long as this program lives, however it ends.</summary>
    public static void Take(string world)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(world)!);
        for (var tries = 0; _seat == null && tries < 10; tries++)
        {
            try
            {
                _seat = Private.Open(FileOf(world), FileMode.OpenOrCreate, FileAccess.Read, FileShare.Read);
            }
            catch (IOException)
            {
                Thread.Sleep(100);                                         // just being looked at
            }
        }
    }

    /// <summary>Whoever runs the server himself is nobody's guest.</summary>
    public static void Leave()
    {
        _seat?.Dispose();
        _seat = null;
    }

    public static void AwaitFree(string world)
    {
        if (AreFree(world))
            return;
        Console.WriteLine("Others still play on this server: it stays until they leave.");
        while (!AreFree(world))
            Thread.Sleep(TimeSpan.FromSeconds(1));
    }

    /// <summary>Also where the folder takes no files: nobody has found a seat there.</summary>
    public static bool AreFree(string world)
    {
        if (!File.Exists(FileOf(world)))
            return true;
        try
        {
            using var all = new FileStream(FileOf(world), FileMode.Open, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (IOException)
        {
            return Neighbours.Hold(FileOf(world));
        }
    }

    private static string FileOf(string world) => Path.Combine(Path.GetDirectoryName(world)!, "guests");
}
