using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Engine;

public sealed partial class WindowBackend
{
    /// <summary>What Raylib says where no window comes: a driver without OpenGL, with an older one, or without its colours.</summary>
    private static readonly string[] _hopeless =
        ["GLFW: Error: 65542", "GLFW: Error: 65543", "GLFW: Error: 65545", "GLFW: Failed to initialize"];

    private static readonly int[] _iconSides = [16, 24, 32, 48, 64, 256];

    private static unsafe void OpenWindow(string title, int width, int height)
    {
        Raylib.SetTraceLogCallback(&Hear);
        Raylib.InitWindow(width, height, title);
        Raylib.SetTraceLogCallback(null);
    }

    /// <summary>Raylib would go on without a window, and the process would end without a word.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void Hear(int level, sbyte* format, sbyte* values)
    {
        var text = Logging.GetLogMessage((nint)format, (nint)values);
        Console.WriteLine($"{(TraceLogLevel)level}: {text}");
        if (!_hopeless.Any(text.StartsWith))
            return;
        const string english = "The window did not open; the graphics driver may lack OpenGL 3.3.";
        Console.Error.WriteLine(english);
        if (Journal.Path != null)
            Terminal.Tell("遊戲無法開啟視窗：顯示卡的驅動程式不支援 OpenGL 3.3，請更新驅動程式。\n"
                + "游戏无法打开窗口：显卡的驱动程序不支持 OpenGL 3.3，请更新驱动程序。", english);
        Environment.Exit(1);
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

    private static unsafe void ShowIcon(List<SKBitmap> pictures)
    {
        Raylib_cs.Image[] icons = [.. pictures.Select(picture => new Raylib_cs.Image
        {
            Data = (void*)picture.GetPixels(),
            Width = picture.Width,
            Height = picture.Height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        })];
        if (icons.Length > 0)
            fixed (Raylib_cs.Image* first = icons)
                Raylib.SetWindowIcons(first, icons.Length);
        pictures.ForEach(picture => picture.Dispose());
    }
}
