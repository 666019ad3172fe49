using System.Numerics;
using System.Text;
using Engine;
using SkiaSharp;

namespace Content;

/// <summary>The contents of one bundle: files, and sprites packed side by side into pages.</summary>
internal sealed class Parcel
{
    /// <summary>Whatever is shown of a page brings all of it into memory, so pages are small.</summary>
    private const int PageArea = 256 * 256;

    private const int Gap = 2;

    private readonly List<(string Name, SKBitmap Picture, int Border)> _sprites = [];

    public List<(string Name, byte[] Data)> Files { get; } = [];
    public List<SpriteLine> Lines { get; } = [];

    /// <summary>For many small pictures full of detail: nobody sees the finest shades in them, but these take two fifths of
    /// the room.</summary>
    public bool IsCoarse { get; init; }

    /// <summary>How many times as large the sprites are drawn as they are shown.</summary>
    public float Fine { get; init; } = 1;

    public Parcel Text(string name, string text)
    {
        Files.Add((name, Encoding.UTF8.GetBytes(text)));
        return this;
    }

    public Parcel File(string name, byte[] data)
    {
        Files.Add((name, data));
        return this;
    }

    public Parcel Sprite(string name, SKBitmap picture, int border = 0)
    {
        _sprites.Add((name, picture, border));
        return this;
    }

    public Parcel Add(Parcel other)
    {
        Files.AddRange(other.Files);
        _sprites.AddRange(other._sprites);
        return this;
    }

    /// <summary>Adds the pages to the files. Neighbours, which are shown together, share one.</summary>
    public Parcel Pack()
    {
        for (int page = 0, first = 0; first < _sprites.Count; page++)
        {
            int room = PageArea, count = 0;
            while (first + count < _sprites.Count && (room -= AreaOf(_sprites[first + count].Picture)) >= 0 || count == 0)
                count++;
            AddPage($"page{page}", [.. _sprites.Slice(first, count)
                .OrderByDescending(s => s.Picture.Height).ThenBy(s => s.Name, StringComparer.Ordinal)]);
            first += count;
        }
        _sprites.Clear();
        return this;
    }

    private static int AreaOf(SKBitmap picture) => (picture.Width + Gap) * (picture.Height + Gap);

    /// <summary>Places the sprites in rows, the highest first.</summary>
    private void AddPage(string page, List<(string Name, SKBitmap Picture, int Border)> sprites)
    {
        int width = Math.Max(sprites.Max(s => s.Picture.Width), (int)Math.Sqrt(sprites.Sum(s => AreaOf(s.Picture)) * 1.05));
        var corners = new List<(int X, int Y)>();
        int x = 0, y = 0, row = 0, right = 0;
        foreach (var (_, picture, _) in sprites)
        {
            if (x + picture.Width > width)
            {
                x = 0;
                y += row + Gap;
                row = 0;
            }
            corners.Add((x, y));
            right = Math.Max(right, x + picture.Width);
            x += picture.Width + Gap;
            row = Math.Max(row, picture.Height);
        }
        int height = y + row;
        using var sheet = new SKBitmap(new SKImageInfo(right, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var c = new SKCanvas(sheet))
            foreach (var ((name, picture, border), at) in sprites.Zip(corners))
            {
                c.DrawBitmap(picture, at.X, at.Y, SKSamplingOptions.Default);
                Lines.Add(new SpriteLine(name)
                {
                    Page = page,
                    Area = new(at.X, height - at.Y - picture.Height, picture.Width, picture.Height),
                    Border = new Vector4(border),
                    Fine = Fine,
                });
                picture.Dispose();
            }
        if (IsCoarse)
            Coarsen(sheet.GetPixelSpan());
        // Filters only help where neighbours differ by a little.
        Files.Add((page + ".png", Png(sheet, IsCoarse ? SKPngEncoderFilterFlags.None : SKPngEncoderFilterFlags.AllFilters)));
    }

    private static void Coarsen(Span<byte> pixels)
    {
        const int step = 8;
        for (int i = 0; i < pixels.Length; i++)
            if (i % 4 != 3)                                                // no colour is stronger than its pixel covers
                pixels[i] = (byte)Math.Min(pixels[i | 3], (pixels[i] + step / 2) / step * step);
    }

    public static byte[] Png(SKBitmap picture, SKPngEncoderFilterFlags filters = SKPngEncoderFilterFlags.AllFilters)
    {
        using var pixels = picture.PeekPixels();
        using var data = pixels.Encode(new SKPngEncoderOptions(filters, 5));
        return data!.ToArray();
    }
}
