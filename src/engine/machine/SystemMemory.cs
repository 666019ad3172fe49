using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What the C library of Linux keeps of the memory that drawing and fonts gave back.</summary>
internal static partial class SystemMemory
{
    private const string Library = "libc";
    private const int OwnPagesFrom = -3, LargeBlock = 1 << 18;             // M_MMAP_THRESHOLD

    /// <summary>Pictures get pages of their own and leave no gaps.</summary>
    public static void Begin()
    {
        if (OperatingSystem.IsLinux())
            _ = SetOption(OwnPagesFrom, LargeBlock);
    }

    public static void Trim()
    {
        if (OperatingSystem.IsLinux())
            _ = Trim(0);
    }

    [LibraryImport(Library, EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport(Library, EntryPoint = "malloc_trim")]
    private static partial int Trim(nint kept);
}
