/*
 * Multiplies the colours of four-byte pixels by their alpha, and divides them again. Of cuts a
 * rectangle out of a bitmap row by row, with Apply doing the arithmetic, and returns a view of one
 * static buffer that grows but never shrinks. Undo goes the other way, for pixels read back from
 * the graphics card.
 */
using System.Runtime.InteropServices;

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
        // Columns that exist in the bitmap. For x = -1 and width 4 on a bitmap 2 wide they are 0
        // to 2: they land in columns 1 and 2, and the loops below fill 0 and 3 from them.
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
        const uint outer = 0xFF00FF, half = 0x800080;                      // red and blue are reckoned together
        var pixels = MemoryMarshal.Cast<byte, uint>(from);
        var made = MemoryMarshal.Cast<byte, uint>(to)[..pixels.Length];
        for (var i = 0; i < pixels.Length; i++)
        {
            var pixel = pixels[i];
            var alpha = pixel >> 24;
            if (alpha is not 255 and not 0)
            {
                // Divides by 255 with rounding but without a division: 200 at alpha 128 gives
                // 25728, plus its own upper byte 100 is 25828, and shifted by 8 that is 100. Each
                // product stays below 65536, so red can't carry into blue.
                var (ends, green) = ((pixel & outer) * alpha + half, (pixel >> 8 & 255) * alpha + 128);
                ends = ends + (ends >> 8 & outer) >> 8 & outer;
                pixel = alpha << 24 | green + (green >> 8) & 0xFF00 | ends;
            }
            made[i] = alpha == 0 ? 0 : pixel;
        }
    }

    public static void Undo(ReadOnlySpan<byte> from, Span<byte> to)
    {
        // Works in place too, as each byte is read before it is written. Rounding is not undone
        // exactly: 100 at alpha 128 comes back as 199, not 200.
        for (var i = 0; i + 3 < from.Length; i += 4)
        {
            int alpha = from[i + 3];
            for (var c = 0; c < 3; c++)
                to[i + c] = alpha == 0 ? (byte)0 : (byte)Math.Min(255, (from[i + c] * 255 + alpha / 2) / alpha);
            to[i + 3] = (byte)alpha;
        }
    }
}
