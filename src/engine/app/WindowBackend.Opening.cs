using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL_GLAttr;
using static SDL.SDL3;

namespace Engine;

/// <summary>Nothing shows windows here, and why.</summary>
public sealed class NoDisplayException(string why) : Exception(why);

public sealed unsafe partial class WindowBackend
{
    private const string NoDisplay = "找不到可以顯示遊戲的螢幕，請在圖形桌面上開啟遊戲。\n"
        + "找不到可以显示游戏的屏幕，请在图形桌面上打开游戏。\n"
        + "There is no display to open a window on; xvfb-run provides one without a screen.";

    private const string NoDriver = "遊戲無法開啟視窗：顯示卡的驅動程式不支援 OpenGL 3.3，請更新驅動程式。\n"
        + "游戏无法打开窗口：显卡的驱动程序不支持 OpenGL 3.3，请更新驱动程序。";

    private const string NoDriverInEnglish = "The window did not open; the graphics driver may lack OpenGL 3.3.";

    /// <summary>One that takes longer to answer hangs, or lies behind a line over which nobody could play.</summary>
    private static readonly TimeSpan _patienceWithDisplay = TimeSpan.FromSeconds(10);

    private static readonly int[] _iconSides = [16, 24, 32, 48, 64, 256];

    private static Task? _screen;

    /// <summary>Finds out whether the screen answers, and has its driver loaded, while the game does other things.</summary>
    public static void Prepare()
    {
        if (OperatingSystem.IsLinux())
            _screen ??= Task.Run(FindScreen);
    }

    /// <summary>By a line of its own, as SDL belongs to the first thread. It stays open: a virtual screen starts anew when its last client
    /// leaves, and refuses the next window meanwhile.</summary>
    private static void FindScreen()
    {
        if (XOpenDisplay(0) is not 0 and var screen)
            GetFormats(screen, 0, out _);
    }

    private static void BeginSystem()
    {
        Prepare();
        if (_screen != null && Task.WaitAny([_screen], _patienceWithDisplay) < 0)    // SDL tells if it has failed
            throw new NoDisplayException(NoDisplay);
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_VIDEO) != 0)
            return;
        if (OperatingSystem.IsLinux())
        {
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland"u8);           // else it may take the bare screen where there is no desktop
            // It tells of each click before the desktop has let it through, and once more then.
            SDL_SetHint("SDL_VIDEO_X11_XINPUT2"u8, "0"u8);
        }

        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);             // the click that brings the window up counts
        SDL_SetHint(SDL_HINT_KEYCODE_OPTIONS, "french_numbers,latin_letters,hide_numpad"u8);
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        if (!(OperatingSystem.IsLinux() ? XInputMethod.Hide(Begin) : Begin()))
            throw new NoDisplayException(NoDisplay);
        SDL_AddEventWatch(&GoOn, 0);
        SDL_GL_LoadLibrary((byte*)null);                                   // else each window loads it anew

        static bool Begin() => SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>Hidden, until there is something to see. If it is to fit the screen, it is as wide as most of that, in the shape it has. A
    /// screen that is hardly larger gets filled, and the window has its frame on the screen when it is restored.</summary>
    private static SDL_Window* OpenWindow(string title, int width, int height, bool fits)
    {
        const float part = 0.8f;
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        SDL_Rect screen;
        if (fits && SDL_GetDisplayBounds(SDL_GetPrimaryDisplay(), &screen))
        {
            var scale = part * Math.Min((float)screen.w / width, (float)screen.h / height);
            (width, height) = ((int)(width * scale), (int)(height * scale));
            flags |= scale < 1 ? SDL_WindowFlags.SDL_WINDOW_MAXIMIZED : 0;
        }

        SDL_SetAppMetadata(title, Device.Version, title);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
        var window = SDL_CreateWindow(title, width, height, flags);
        if (window == null || SDL_GL_CreateContext(window) == null)
        {
            Console.Error.WriteLine(SDL_GetError());
            SDL_DestroyWindow(window);
            if (Journal.Path != null)
                Terminal.Tell(NoDriver, NoDriverInEnglish);
            throw new NoDisplayException($"{NoDriver}\n{NoDriverInEnglish}");
        }

        SDL_GL_SetSwapInterval(0);
        return window;
    }

    /// <summary>The program's own, in all sizes. Only Windows would find it in its file, and macOS shows none on windows.</summary>
    private static List<SKBitmap> ReadIcon()
    {
        using var file = OperatingSystem.IsMacOS() ? null : Device.Icon;
        using var codec = file == null ? null : SKCodec.Create(file);
        return codec == null ? [] : [.. _iconSides
            .Select(side => new SKBitmap(new SKImageInfo(side, side, SKColorType.Rgba8888, SKAlphaType.Unpremul)))
            .Where(picture => codec.GetPixels(picture.Info, picture.GetPixels()) == SKCodecResult.Success)];
    }

    private void ShowIcon(List<SKBitmap> pictures)
    {
        SDL_Surface* icon = null;
        foreach (var picture in pictures)
        {
            var next = SDL_CreateSurfaceFrom(picture.Width, picture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, picture.GetPixels(),
                picture.RowBytes);
            if (icon == null)
                icon = next;
            else
            {
                SDL_AddSurfaceAlternateImage(icon, next);
                SDL_DestroySurface(next);
            }
        }

        if (icon != null)
            SDL_SetWindowIcon(_window, icon);
        SDL_DestroySurface(icon);
        pictures.ForEach(picture => picture.Dispose());
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libGL.so.1", EntryPoint = "glXGetFBConfigs")]
    private static partial nint GetFormats(nint display, int screen, out int count);
}
