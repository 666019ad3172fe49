using System.Diagnostics;
using System.Globalization;
using Raylib_cs;

namespace Benchmarks;

/// <summary>A program that only opens a window with Raylib. No game can be there before its first frame.</summary>
internal static class EmptyWindow
{
    private const string Option = "empty-window";

    /// <summary>Whether this process was only started for that.</summary>
    public static bool IsAsked(string[] options)
    {
        if (options is not [Option])
            return false;
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitWindow(1366, 768, Option);
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.Black);
        Raylib.EndDrawing();
        var age = DateTime.Now - Process.GetCurrentProcess().StartTime;
        Console.WriteLine(age.TotalSeconds.ToString(CultureInfo.InvariantCulture));
        return true;
    }

    /// <summary>In seconds, from the start of the program.</summary>
    public static double FirstFrame()
    {
        using var program = Process.Start(new ProcessStartInfo("dotnet", [typeof(EmptyWindow).Assembly.Location, Option])
        {
            RedirectStandardOutput = true,
        })!;
        var told = program.StandardOutput.ReadToEnd();
        program.WaitForExit();
        return double.Parse(told, CultureInfo.InvariantCulture);
    }
}
