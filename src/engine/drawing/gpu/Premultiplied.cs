namespace Engine;

/// <summary>Pixels with their colours times alpha: only so do edges and pictures of pictures blend without dark rims.</summary>
internal static class Premultiplied
{
    private static byte[] _scratch = [];

    /// <summary>A part of a bitmap, valid until the next call. Beyond an edge its outermost pixels go on.</summary>
    public static ReadOnlySpan<byte> Of(Bitmap pixels, int x, int y, int width, int height)
    {
        if (_scratch.Length < width * height * 4)
            _scratch = new byte[width * height * 4];
        var (left, right) = (Math.Clamp(x, 0, pixels.Width - 1), Math.Clamp(x + width, 1, pixels.Width));
        for (var row = 0; row < height; row++)
        {
            var to = _scratch.AsSpan(row * width * 4, width * 4);
            Apply(pixels.Row(Math.Clamp(y + row, 0, pixels.Height - 1))[(left * 4)..(right * 4)], to[((left - x) * 4)..]);
            for (var i = left - x; i > 0; i--)
                to.Slice(i * 4, 4).CopyTo(to[((i - 1) * 4)..]);
            for (var i = right - x; i < width; i++)
                to.Slice((i - 1) * 4, 4).CopyTo(to[(i * 4)..]);
        }
        return _scratch.AsSpan(0, width * height * 4);
    }

    public static void Apply(ReadOnlySpan<byte> from, Span<byte> to)
    {
        for (var i = 0; i + 3 < from.Length && i + 3 < to.Length; i += 4)
        {
            int alpha = from[i + 3];
            if (alpha == 255)
            {
                to[i] = from[i];
                to[i + 1] = from[i + 1];
                to[i + 2] = from[i + 2];
            }
            else
            {
                to[i] = Times(from[i], alpha);
                to[i + 1] = Times(from[i + 1], alpha);
                to[i + 2] = Times(from[i + 2], alpha);
            }
            to[i + 3] = (byte)alpha;
        }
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

    private static byte Times(int part, int alpha) => (byte)((part * alpha + 127) / 255);
}
