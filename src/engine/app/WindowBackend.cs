using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A native window. Everything here counts from the lower left; SDL counts from the top.</summary>
public sealed unsafe partial class WindowBackend : Backend
{
    private const string LinuxSystem = "libc";
    private const int ClockWithSleep = 7;                                  // CLOCK_BOOTTIME

    /// <summary>Below that nobody could read what stands on the buttons.</summary>
    private static readonly (int Width, int Height) _smallest = (683, 384);

    /// <summary>Of a minimised window, in which roles fight on for hours. Music still gets its data in time.</summary>
    private const int UnseenRate = 15;

    /// <summary>Of frames that only make the next picture ready.</summary>
    private const int HiddenRate = 500;

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly Renderer _renderer;
    private readonly SoundCard _sound;
    private double _next = double.NegativeInfinity;                        // the first frame waits for none before it
    private double? _given;
    private double _ahead;
    private bool _isFull;                                                  // or about to be

    /// <summary>Without a size, the window may fit the screen.</summary>
    public WindowBackend(string title, (int Width, int Height)? size = null, bool fits = false)
    {
        var icon = Task.Run(ReadIcon);                                     // while the window opens
        BeginSystem();
        SystemMemory.Begin();
        var (width, height) = size ?? (base.Width, base.Height);
        _window = OpenWindow(title, width, height, fits && size == null);
        _context = SDL_GL_GetCurrentContext();
        ShowIcon(icon.Result);
        SDL_SetWindowMinimumSize(_window, _smallest.Width, _smallest.Height);
        _renderer = new();
        _sound = new(() => Now);
    }

    public override int Width { get => Size.Width; set => Resize(value, Height); }
    public override int Height { get => Size.Height; set => Resize(Width, value); }

    private (int Width, int Height) Size
    {
        get
        {
            var (width, height) = (0, 0);
            SDL_GetWindowSize(_window, &width, &height);
            return (width, height);
        }
    }

    /// <summary>The screen keeps its resolution, and other windows their places.</summary>
    public override bool FullScreen
    {
        get => _isFull;
        set => SDL_SetWindowFullscreen(_window, _isFull = value);
    }

    /// <summary>Of the last frame.</summary>
    public int DrawCalls => _renderer.LastCalls;

    public override double Now => _given ?? Measured + _ahead;

    /// <summary>Goes on while the machine sleeps, which the runtime's own clock does not do everywhere.</summary>
    private double Measured =>
        OperatingSystem.IsLinux() && GetTime(ClockWithSleep, out var time) == 0 ? time.Seconds + time.Nanoseconds * 1e-9 - Begun : base.Now;

    public override string Clipboard { get => SDL_GetClipboardText() ?? ""; set => SDL_SetClipboardText(value); }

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
        if (IsShown())
            SDL_GL_SwapWindow(_window);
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
        XInputMethod.Listen(_window, null);
        SDL_GL_DestroyContext(_context);                                   // with all that was loaded there
        SDL_DestroyWindow(_window);
    }

    internal override bool MakeReady() => _renderer.MakeReady();

    internal override void FreeUnused() => Programs.ForgetCompiler();

    /// <summary>Whether this picture is shown. The window comes up with the first one; where the desktop gives it another size, with the
    /// next. What nobody sees is shown before, too: some drivers only then look at the size.</summary>
    private bool IsShown()
    {
        var isReady = !Runtime.Current.IsPictureKept;
        if ((SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_HIDDEN) == 0)
            return isReady;
        if (!isReady)
            return true;
        var painted = Size;
        SDL_ShowWindow(_window);
        SDL_PumpEvents();
        if (Size != painted)
        {
            Draw([], null, new Color(0, 0, 0));
            _renderer.Flush();
        }

        return true;
    }

    /// <summary>The next question about the size is answered with this one.</summary>
    private void Resize(int width, int height)
    {
        SDL_SetWindowSize(_window, width, height);
        SDL_SyncWindow(_window);
    }

    private void Pace()
    {
        var isSeen = (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) == 0;
        var (now, rate) = (base.Now, !isSeen ? Math.Min(App.FrameRate, UnseenRate) : App.IsPictureKept ? HiddenRate : App.FrameRate);
        _next = Math.Max(_next + 1.0 / rate, now - 1.0 / rate);
        if (_next - now > 0.002)
            Thread.Sleep(TimeSpan.FromSeconds(_next - now - 0.001));
        while (base.Now < _next)
            Thread.SpinWait(50);
    }

    private struct Time
    {
        public long Seconds, Nanoseconds;
    }

    [LibraryImport(LinuxSystem, EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Time time);
}
