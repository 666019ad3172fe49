using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A picture from a file, kept without its transparent pixels: they are more than half of most sheets. What else a sheet has stays
/// packed, since its parts are shown one by one; a ground without gaps is soon shown whole, and then forgotten.
/// </summary>
internal sealed class StoredPicture : IKeptPixels
{
    private const int Gap = 8;                                             // narrower ones are kept: a run of its own costs as much

    private readonly record struct Run(int X, int Length, int At);

    // the first run of each row from the lowest on, then the number of runs
    private readonly int[] _rows;
    private readonly Run[] _runs;
    private readonly uint[]? _pixels;
    private readonly byte[] _packed = [];

    private StoredPicture(SKBitmap image)
    {
        (Width, Height) = (image.Width, image.Height);
        _rows = new int[Height + 1];
        var runs = new List<Run>();
        var count = 0;
        for (var y = 0; y < Height; y++)
        {
            var row = Row(image, y);
            for (var x = Next(row, 0); x < Width;)
            {
                var (end, next) = (x, x);
                while (next < Width && next - end <= Gap)
                {
                    end = next + 1;
                    next = Next(row, end);
                }
                runs.Add(new(x, end - x, count));
                count += end - x;
                x = next;
            }
            _rows[y + 1] = runs.Count;
        }

        _runs = [.. runs];
        if (_runs.Length == Height && count == Width * Height)
        {
            _pixels = GC.AllocateUninitializedArray<uint>(count);
            for (var y = 0; y < Height; y++)
                Row(image, y).CopyTo(_pixels.AsSpan(y * Width));
            return;
        }

        var packed = new List<byte>(count);
        for (var y = 0; y < Height; y++)
            foreach (ref var run in _runs.AsSpan(_rows[y].._rows[y + 1]))
            {
                run = run with { At = packed.Count };
                PackedPixels.Pack(Row(image, y).Slice(run.X, run.Length), packed);
            }
        _packed = [.. packed];
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Throws InvalidDataException for what is no picture.</summary>
    public static StoredPicture FromPng(ReadOnlySpan<byte> png)
    {
        using var image = Bitmap.Decode(png);
        return new(image);
    }

    public void Fill(Bitmap to, int x, int y)
    {
        for (var row = 0; row < to.Height; row++)
        {
            var line = MemoryMarshal.Cast<byte, uint>(to.Row(row));
            line.Clear();
            foreach (var run in _runs.AsSpan(_rows[y + row].._rows[y + row + 1]))
            {
                var (left, right) = (Math.Max(x, run.X), Math.Min(x + to.Width, run.X + run.Length));
                if (left >= right)
                    continue;
                if (_pixels != null)
                    _pixels.AsSpan(run.At + left - run.X, right - left).CopyTo(line[(left - x)..]);
                else
                    PackedPixels.Unpack(_packed.AsSpan(run.At), left - run.X, line[(left - x)..(right - x)]);
            }
        }
    }

    private static ReadOnlySpan<uint> Row(SKBitmap image, int y) =>
        MemoryMarshal.Cast<byte, uint>(image.GetPixelSpan().Slice((image.Height - 1 - y) * image.RowBytes, image.Width * 4));

    /// <summary>The next pixel that shows anything.</summary>
    private static int Next(ReadOnlySpan<uint> row, int x)
    {
        while (x < row.Length && row[x] >> 24 == 0)
            x++;
        return x;
    }
}
