using System.Globalization;

namespace Engine;

public static class App
{
    /// <summary>True when the loop stood still (a sleeping or stopped machine), then false; never for a minimised window.</summary>
    public static readonly Signal<bool> Paused = new();

    /// <summary>Before nodes and bundles are freed.</summary>
    public static readonly Signal Quitting = new();

    /// <summary>30, 60 or 100.</summary>
    public static int FrameRate { get => Runtime.Current.FrameRate; set => Runtime.Current.FrameRate = value; }

    /// <summary>In pixels.</summary>
    public static Vector2 WindowSize => Runtime.Current.Window;

    public static string Clipboard { get => Runtime.Current.Backend.Clipboard; set => Runtime.Current.Backend.Clipboard = value; }

    public static void Resize(int width, int height, bool fullScreen)
    {
        var backend = Runtime.Current.Backend;
        backend.Width = width;
        backend.Height = height;
        backend.FullScreen = fullScreen;
    }

    public static void Start(Backend backend, int scene)
    {
        ArgumentNullException.ThrowIfNull(backend);
        if (Runtime.Current.MainThread != 0)
            End();
        SetCulture();
        Runtime.Current = new(backend);
        Runtime.Current.Begin(scene);
    }

    /// <summary>One frame of the given length, or by the real clock; false after <see cref="Quit"/>.</summary>
    public static bool Step(double seconds = 0)
    {
        var run = Runtime.Current;
        if (run.MainThread == 0)
            return false;
        run.InFrame = true;
        try
        {
            run.Frame(seconds);
        }
        finally
        {
            run.InFrame = false;
        }
        if (!run.Quitting)
            return true;
        End();
        return false;
    }

    /// <summary>At the end of the frame; outside a frame at once.</summary>
    public static void Quit()
    {
        var run = Runtime.Current;
        run.Quitting = true;
        if (run.MainThread != 0 && !run.InFrame)
            End();
    }

    /// <summary>This frame isn't shown.</summary>
    public static bool IsPictureKept => Runtime.Current.IsPictureKept;

    /// <summary>Files are being read: more is about to appear.</summary>
    public static bool IsReading => Runtime.Current.IsReading;

    /// <summary>A window that was asked for isn't there yet. Keys wait for it, though not for long.</summary>
    public static bool IsOpening { get; set; }

    /// <summary>All that is shown changes: the window keeps its last picture until everything that the next one needs is there.
    /// After a second it shows what there is.</summary>
    public static void KeepPicture() => Runtime.Current.KeepPicture();

    /// <summary>Makes ready one of the things that drawing something for the first time would have to wait for; false once there are
    /// none left. Some take as long as a frame.</summary>
    public static bool MakeReady() => Runtime.Current.Backend.MakeReady();

    /// <summary>From any thread; runs at the beginning of the next frame.</summary>
    public static void Post(Action work) => Runtime.Current.Arrivals.Enqueue(work);

    private static void End()
    {
        var run = Runtime.Current;
        Quitting.Raise();
        foreach (var root in run.Roots)
            root.DestroyNow();
        run.Bury();
        Bundle.CloseAll();
        Interface.Clear();
        Quitting.Clear();
        Paused.Clear();
        Log.Written.Clear();
        Scenes.Loaded.Clear();
        run.Backend.Close();
        Runtime.Current = new(new TestBackend());
    }

    /// <summary>One culture for all threads: percentages as "50.0%", times as "17:05".</summary>
    private static void SetCulture()
    {
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        (culture.NumberFormat.PercentPositivePattern, culture.NumberFormat.PercentNegativePattern) = (1, 1);
        culture = CultureInfo.ReadOnly(culture);
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = culture;
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = culture;
    }
}

public static class Clock
{
    public const float FixedStep = 0.02f;

    /// <summary>Real seconds since the program's start, never scaled or capped.</summary>
    public static double Now => Runtime.Current.Now;
    /// <summary>Sum of the scaled frame times.</summary>
    public static double Time => Runtime.Current.Time;
    public static float Delta => Runtime.Current.Delta;
    public static float RealDelta => Runtime.Current.RealDelta;
    /// <summary>Counts from the next frame on; 0 is a pause.</summary>
    public static float Scale { get => Runtime.Current.Scale; set => Runtime.Current.Scale = value; }
}
