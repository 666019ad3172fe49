/*
 * Turns 32-bit pixels into a stream of bytes and back without loss. Pack and Unpack both remember
 * the last pixel, beginning with 0, and each code tells how to go on from it: a run or a small
 * step takes one byte, a middling step two, anything else five. Their codes and starting value
 * have to match, and Unpack has to be given the stream from where a Pack call began.
 */
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Pixels in rows, in a third of their room: drawn pictures change little from one pixel to the next. Each stretch begins anew, so
/// that any can be read alone, in hardly more time than a copy takes.
/// </summary>
internal static class PackedPixels
{
    /// <summary>
    /// The top two bits choose the code, and values below Same are small steps. Six bits remain for
    /// a run's length less one, hence at most 64.
    /// </summary>
    private const int Same = 0x40, Near = 0x80, Other = 0xC0, Longest = 64;

    public static void Pack(ReadOnlySpan<uint> pixels, List<byte> to)
    {
        var last = 0u;
        for (var i = 0; i < pixels.Length; i++)
        {
            var pixel = pixels[i];
            if (pixel == last)
            {
                var more = 1;
                while (more < Longest && i + more < pixels.Length && pixels[i + more] == last)
                    more++;
                to.Add((byte)(Same | more - 1));
                i += more - 1;
                continue;
            }

            // Differences wrap within a byte, as in Moved: from 255 to 0 is +1. Steps of +5, +3
            // and -1 are written as 0xA3, 0xA4, with red and blue relative to green.
            var (r, g, b) = ((sbyte)(pixel - last), (sbyte)((pixel >> 8) - (last >> 8)), (sbyte)((pixel >> 16) - (last >> 16)));
            // Only Other carries alpha; after the shorter codes Moved keeps the old one.
            if (pixel >> 24 != last >> 24)
                Add(Other, (byte)pixel, (byte)(pixel >> 8), (byte)(pixel >> 16), (byte)(pixel >> 24));
            else if (r is >= -2 and < 2 && g is >= -2 and < 2 && b is >= -2 and < 2)
                to.Add((byte)(r + 2 << 4 | g + 2 << 2 | b + 2));
            else if (g is >= -32 and < 32 && r - g is >= -8 and < 8 && b - g is >= -8 and < 8)
                Add((byte)(Near | g + 32), (byte)(r - g + 8 << 4 | b - g + 8));
            else
                Add(Other, (byte)pixel, (byte)(pixel >> 8), (byte)(pixel >> 16), (byte)(pixel >> 24));
            last = pixel;
        }

        void Add(params ReadOnlySpan<byte> codes) => to.AddRange(codes);
    }

    /// <summary>Reads a stretch as far as the target goes, without its first pixels.</summary>
    public static void Unpack(ReadOnlySpan<byte> from, int skipped, Span<uint> to)
    {
        var last = 0u;
        for (int i = -skipped, at = 0; i < to.Length;)
        {
            int code = from[at++];
            if (code is >= Same and < Near)
            {
                // A run may begin before the target and end behind it: with 10 skipped and 64
                // alike, i goes from -10 to 54, and 0 to 53 are filled.
                var end = Math.Min(i + (code & Longest - 1) + 1, to.Length);
                if (end > 0)
                    to[Math.Max(i, 0)..end].Fill(last);
                i = end;
                continue;
            }

            if (code < Same)
                last = Moved(last, (code >> 4) - 2, (code >> 2 & 3) - 2, (code & 3) - 2);
            else if (code < Other)
            {
                var (g, rest) = ((code & 63) - 32, from[at++]);
                last = Moved(last, g + (rest >> 4) - 8, g, g + (rest & 15) - 8);
            }
            else
            {
                last = BitConverter.ToUInt32(from[at..]);
                at += sizeof(uint);
            }

            if (i >= 0)
                to[i] = last;
            i++;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Moved(uint pixel, int r, int g, int b) =>
        (byte)(pixel + r) | (uint)(byte)((pixel >> 8) + g) << 8 | (uint)(byte)((pixel >> 16) + b) << 16 | pixel & 0xFF000000;
}
