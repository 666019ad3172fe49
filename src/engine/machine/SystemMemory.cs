using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What the C library of Linux keeps of the memory that drawing and fonts gave back.</summary>
internal static partial class SystemMemory
{
    private const string Library = "libc";
    private const int OwnPagesFrom = -3, LargeBlock = 1 << 18;             // M_MMAP_THRESHOLD
    private const int NotNeeded = 4;                                       // MADV_DONTNEED

    private static readonly Dictionary<nint, nint> _mapped = [];
    private static HashSet<nint> _unchanged = [];

    /// <summary>Pictures get pages of their own and leave no gaps.</summary>
    public static void Begin()
    {
        if (OperatingSystem.IsLinux())
            _ = SetOption(OwnPagesFrom, LargeBlock);
    }

    public static void Trim()
    {
        if (!OperatingSystem.IsLinux())
            return;
        _ = Trim(0);
        ForgetFiles();
        ForgetCode();
    }

    /// <summary>What has been read of mapped files can be read again.</summary>
    public static void ForgetFiles()
    {
        if (!OperatingSystem.IsLinux())
            return;
        lock (_mapped)
            foreach (var (start, length) in _mapped)
                _ = Advise(start, length, NotNeeded);
    }

    /// <summary>What only the start ran, and drivers to build their shaders, is read again if it ever runs again. What has been
    /// changed since it was read stays, and so does what wasn't there the last time: another thread may still be loading it.</summary>
    private static void ForgetCode()
    {
        const string memory = "/proc/self/smaps";                          // not every kernel has it
        string[] place = [];
        var unchanged = new HashSet<nint>();
        foreach (var line in File.Exists(memory) ? File.ReadLines(memory) : [])
            if (char.IsAsciiLetterUpper(line[0]))
            {
                // What has been changed is the program's own, in memory or swapped out.
                var isSwap = line.StartsWith("Swap:", StringComparison.Ordinal);
                if ((isSwap || line.StartsWith("Anonymous:", StringComparison.Ordinal)) && !line.EndsWith(" 0 kB", StringComparison.Ordinal))
                    place = [];
                else if (isSwap && place.Length > 0 && unchanged.Add(Address(place[0])) && _unchanged.Contains(Address(place[0])))
                    _ = Advise(Address(place[0]), Address(place[1]) - Address(place[0]), NotNeeded);
            }
            else
                place = line.Contains(" r-") && (line.Contains(".so") || line.EndsWith(".dll", StringComparison.Ordinal))
                    ? line.Split(' ')[0].Split('-') : [];
        _unchanged = unchanged;

        static nint Address(string digits) => nint.Parse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
    }

    /// <summary>A file that stays mapped as long as the program runs.</summary>
    public static void Keep(nint start, int length)
    {
        lock (_mapped)
            _mapped[start] = length;
    }

    public static void Forget(nint start)
    {
        lock (_mapped)
            _mapped.Remove(start);
    }

    [LibraryImport(Library, EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport(Library, EntryPoint = "madvise")]
    private static partial int Advise(nint start, nint length, int advice);

    [LibraryImport(Library, EntryPoint = "malloc_trim")]
    private static partial int Trim(nint kept);
}
