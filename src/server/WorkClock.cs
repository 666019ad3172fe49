using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Server;

/// <summary>How long a thread has worked: other threads and programs don't count where the system tells them apart.</summary>
internal static partial class WorkClock
{
    private const int ThisThread = 3;

    /// <summary>In seconds, for the thread that asks.</summary>
    public static unsafe double Now
    {
        get
        {
            if (!OperatingSystem.IsLinux())
                return Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;
            var time = stackalloc long[2];                                 // seconds and billionths
            _ = Read(ThisThread, time);
            return time[0] + time[1] / 1e9;
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static unsafe partial int Read(int clock, long* time);
}
