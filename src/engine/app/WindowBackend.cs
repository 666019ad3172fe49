using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>Nothing shows windows here: no desktop, or one that doesn't answer.</summary>
public sealed class NoDisplayException() : Exception("找不到可以顯示遊戲的螢幕，請在圖形桌面上開啟遊戲。\n"
    + "找不到可以显示游戏的屏幕，请在图形桌面上打开游戏。\n"
    + "There is no display to open a window on; xvfb-run provides one without a screen.");

/// <summary>A native window. Everything here counts from the lower left; Raylib counts from the top.</summary>
public sealed partial class WindowBackend : Backend
{
    private const string LinuxSystem = "libc", X11 = "libX11.so.6", OpenGl = "libGL.so.1";
    private const int ClockWithSleep = 7;                                  // CLOCK_BOOTTIME

    /// <summary>One that takes longer to answer hangs, or lies behind a line over which nobody could play.</summary>
    private static readonly TimeSpan _patienceWithDisplay = TimeSpan.FromSeconds(10);

    /// <summary>Below that nobody could read what stands on the buttons.</summary>
    private static readonly (int Width, int Height) _smallest = (683, 384);

    /// <summary>Of a minimised window, in which roles fight on for hours. Music still gets its data in time.</summary>
    private const int UnseenRate = 15;

    private readonly Renderer _renderer;
    private readonly SoundCard _sound;
    private double _next = double.NegativeInfinity;                        // the first frame waits for none before it
    private double? _given;
    private double _ahead;
    private (int Width, int Height) _size;
    private readonly bool _hasGivenSize;

    /// <summary>Stays open as long as the process lives: a virtual screen starts anew when its
    /// last client leaves, and refuses the next window meanwhile. 0 without a display: Raylib would then end the whole process.</summary>
    private static Task<nint> _display = Task.FromResult<nint>(OperatingSystem.IsLinux() ? 0 : -1);

    private static Task _driver = Task.CompletedTask;

    public WindowBackend(string title, (int Width, int Height)? size = null)
    {
        if (size is { } given)
            (base.Width, base.Height) = given;
        _hasGivenSize = size != null;
        Prepare();
        if (!_display.Wait(_patienceWithDisplay) || _display.Result == 0)
            throw new NoDisplayException();
        _driver.Wait();
        SystemMemory.Begin();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // Who minimises the game to let his roles fight on comes back to them, not to the login.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow);
        var (icon, names) = (Task.Run(ReadIcon), Task.Run(Acts.ReadNames));    // while the window opens
        OpenWindow(title, base.Width, base.Height);
        if (!Raylib.IsWindowReady())
            throw new InvalidOperationException("the window did not open; the graphics driver may lack OpenGL 3.3");
        ShowIcon(icon.Result);
        Raylib.SetWindowMinSize(_smallest.Width, _smallest.Height);
        Raylib.SetExitKey(KeyboardKey.Null);                               // Escape closes the game's windows, not the program
        Acts.Begin(names.Result);
        _renderer = new();
        _sound = new(() => Now);
    }

    public override int Width { get => Size.Width; set => Raylib.SetWindowSize(value, Height); }
    public override int Height { get => Size.Height; set => Raylib.SetWindowSize(Width, value); }

    /// <summary>Windows gives a minimised window no size at all. What is shown keeps its place meanwhile.</summary>
    private (int Width, int Height) Size => Raylib.GetScreenWidth() is > 0 and var width && Raylib.GetScreenHeight() is > 0 and var height
        ? _size = (width, height) : _size;

    public override bool FullScreen
    {
        get => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        set
        {
            // The screen keeps its resolution, and other windows their places.
            if (value != FullScreen)
                Raylib.ToggleBorderlessWindowed();
        }
    }

    /// <summary>Opens the window as wide as most of the screen, in the shape it has. A screen that is hardly larger gets filled,
    /// and the window has its frame on the screen when it is restored. A size that was asked for stays.</summary>
    public void FitScreen()
    {
        if (_hasGivenSize)
            return;
        const float part = 0.8f;
        var screen = Raylib.GetCurrentMonitor();
        var (width, height) = (Raylib.GetMonitorWidth(screen), Raylib.GetMonitorHeight(screen));
        var scale = part * Math.Min((float)width / base.Width, (float)height / base.Height);
        var (wide, high) = ((int)(base.Width * scale), (int)(base.Height * scale));
        Raylib.SetWindowSize(wide, high);
        Raylib.SetWindowPosition((width - wide) / 2, (height - high) / 2);
        if (scale < 1)
            Raylib.MaximizeWindow();
    }

    /// <summary>Of the last frame.</summary>
    public int DrawCalls => _renderer.LastCalls;

    public override double Now => _given ?? Measured + _ahead;

    /// <summary>Goes on while the machine sleeps, which the runtime's own clock does not do everywhere.</summary>
    private double Measured =>
        OperatingSystem.IsLinux() && GetTime(ClockWithSleep, out var time) == 0 ? time.Seconds + time.Nanoseconds * 1e-9 - Begun : base.Now;

    public override string Clipboard { get => Raylib.GetClipboardText_() ?? ""; set => Raylib.SetClipboardText(value); }

    private static double Begun { get; } =
        OperatingSystem.IsLinux() && GetTime(ClockWithSleep, out var time) == 0 ? time.Seconds + time.Nanoseconds * 1e-9 : 0;

    public override void Draw(IReadOnlyList<Quad> quads, RenderTexture? target, Color? clear, bool still = false, Rect? part = null) =>
        _renderer.Add(quads, target, clear, new(Width, Height), still, part);

    public override Bitmap Capture()
    {
        _renderer.Flush();
        return _renderer.Capture(Width, Height);
    }

    public override void Show()
    {
        _renderer.Flush();
        Raylib.SwapScreenBuffer();
        _renderer.EndFrame();
        _sound.Update();
        if (_given == null)
            Pace();
    }

    public override void OpenSound() => _sound.Open();

    public override IVoice Play(AudioClip clip, bool loop, float volume) =>
        _sound.Play(clip, loop, volume) ?? base.Play(clip, loop, volume);

    public override bool Open(Uri address) => Browser.Launch(address);

    internal override Bitmap Read(Texture texture)
    {
        _renderer.Flush();
        return _renderer.Read(texture);
    }

    /// <summary>Frames of a given length make up the time, until the real clock takes over from there.</summary>
    internal override void Advance(double seconds)
    {
        if (seconds > 0)
            _given = Now + seconds;
        else if (_given is { } reached)
            (_ahead, _given) = (reached - Measured, null);
    }

    internal override void Close()
    {
        _sound.Close();
        _renderer.Close();
        Raylib.CloseWindow();
    }

    internal override void FreeUnused() => _renderer.FreeUnused();

    private void Pace()
    {
        var (now, rate) = (base.Now, Raylib.IsWindowMinimized() ? Math.Min(App.FrameRate, UnseenRate) : App.FrameRate);
        _next = Math.Max(_next + 1.0 / rate, now - 1.0 / rate);
        if (_next - now > 0.002)
            Thread.Sleep(TimeSpan.FromSeconds(_next - now - 0.001));
        while (base.Now < _next)
            Thread.SpinWait(50);
    }

    /// <summary>Looks for the display and has its driver loaded, while the game does other things. Systems without X need no such
    /// question.</summary>
    public static void Prepare()
    {
        if (!_display.IsCompleted || _display.Result != 0)
            return;
        _display = Task.Run(OpenDisplay);
        _driver = _display.ContinueWith(display => LoadDriver(display.Result), TaskScheduler.Default);
    }

    private static nint OpenDisplay()
    {
        try
        {
            _ = XInitThreads();
            return XOpenDisplay(0);
        }
        catch (DllNotFoundException)
        {
            return 0;
        }
    }

    /// <summary>It comes with the first question about it. Raylib tells of one that is missing.</summary>
    private static void LoadDriver(nint display)
    {
        if (display != 0 && NativeLibrary.TryLoad(OpenGl, out _))
            QueryExtensions(display, 0);
    }

    private struct Time
    {
        public long Seconds, Nanoseconds;
    }

    [LibraryImport(X11)]
    private static partial int XInitThreads();

    [LibraryImport(X11)]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport(OpenGl, EntryPoint = "glXQueryExtensionsString")]
    private static partial nint QueryExtensions(nint display, int screen);

    [LibraryImport(LinuxSystem, EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Time time);
}
