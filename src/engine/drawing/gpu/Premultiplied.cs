using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>Pixels with their colours times alpha: only so do edges and pictures of pictures blend without dark rims.</summary>
internal static unsafe class Premultiplied
{
    private static byte[] _scratch = [];

    /// <summary>A part of a bitmap, valid until the next call. Beyond an edge its outermost pixels go on.</summary>
    public static ReadOnlySpan<byte> Of(Bitmap pixels, int x, int y, int width, int height)
    {
        if (_scratch.Length < width * height * 4)
            _scratch = new byte[width * height * 4];
        var (left, right) = (Math.Clamp(x, 0, pixels.Width - 1), Math.Clamp(x + width, 1, pixels.Width));
        var (low, high) = (Math.Clamp(y, 0, pixels.Height - 1), Math.Clamp(y + height, 1, pixels.Height));
        var info = new SKImageInfo(right - left, high - low, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        fixed (byte* from = &pixels.Row(low)[left * 4], to = &Row(low - y)[(left - x) * 4])
        {
            using var part = new SKPixmap(info, (nint)from, pixels.Width * 4);
            part.ReadPixels(info.WithAlphaType(SKAlphaType.Premul), (nint)to, width * 4);
        }

        for (var row = low - y; row < high - y; row++)
        {
            var line = MemoryMarshal.Cast<byte, uint>(Row(row));
            line[..(left - x)].Fill(line[left - x]);
            line[(right - x)..].Fill(line[right - x - 1]);
        }

        for (var row = low - y; row > 0; row--)
            Row(row).CopyTo(Row(row - 1));
        for (var row = high - y; row < height; row++)
            Row(row - 1).CopyTo(Row(row));
        return _scratch.AsSpan(0, width * height * 4);

        Span<byte> Row(int row) => _scratch.AsSpan(row * width * 4, width * 4);
    }

    public static void Undo(ReadOnlySpan<byte> from, Span<byte> to)
    {
        for (var i = 0; i + 3 < from.Length; i += 4)
        {
            int alpha = from[i + 3];
            for (var c = 0; c < 3; c++)
                to[i + c] = alpha == 0 ? (byte)0 : (byte)Math.Min(255, (from[i + c] * 255 + alpha / 2) / alpha);
            to[i + 3] = (byte)alpha;
        }
    }
}
