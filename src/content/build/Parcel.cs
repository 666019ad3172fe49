using System.Numerics;
using System.Text;
using Engine;
using SkiaSharp;

namespace Content;

/// <summary>The contents of one bundle: files, and sprites packed side by side into a few large pages.</summary>
internal sealed class Parcel
{
    private const int Side = 2048, Gap = 2;

    private readonly List<(string Name, SKBitmap Picture, int Border)> _sprites = [];

    public List<(string Name, byte[] Data)> Files { get; } = [];
    public List<SpriteLine> Lines { get; } = [];

    /// <summary>For many small pictures full of detail: nobody sees the finest shades in them, but these take two fifths of
    /// the room.</summary>
    public bool IsCoarse { get; init; }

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

    /// <summary>Places the sprites in rows, the highest first, and adds the pages to the files.</summary>
    public Parcel Pack()
    {
        var left = _sprites.OrderByDescending(s => s.Picture.Height).ThenBy(s => s.Name, StringComparer.Ordinal).ToList();
        long pixels = left.Sum(s => (long)(s.Picture.Width + Gap) * (s.Picture.Height + Gap));
        int width = Math.Max(left.Select(s => s.Picture.Width + Gap).DefaultIfEmpty(1).Max(),
            Math.Clamp((int)Math.Sqrt(pixels * 1.05), 32, Side));
        for (int page = 0; left.Count > 0; page++)
            left = Page($"page{page}", width, left);
        _sprites.Clear();
        return this;
    }

    private List<(string, SKBitmap, int)> Page(string page, int width, List<(string Name, SKBitmap Picture, int Border)> sprites)
    {
        var placed = new List<(string Name, SKBitmap Picture, int Border, int X, int Y)>();
        int x = 0, y = 0, row = 0, next = 0;
        for (; next < sprites.Count; next++)
        {
            var (name, picture, border) = sprites[next];
            if (x + picture.Width > width)
            {
                x = 0;
                y += row + Gap;
                row = 0;
            }
            if (y + picture.Height > Side && placed.Count > 0)
                break;
            placed.Add((name, picture, border, x, y));
            x += picture.Width + Gap;
            row = Math.Max(row, picture.Height);
        }
        int height = y + row;
        using var sheet = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var c = new SKCanvas(sheet))
            foreach (var s in placed)
            {
                c.DrawBitmap(s.Picture, s.X, s.Y, SKSamplingOptions.Default);
                Lines.Add(new SpriteLine(s.Name)
                {
                    Page = page,
                    Area = new(s.X, height - s.Y - s.Picture.Height, s.Picture.Width, s.Picture.Height),
                    Border = new Vector4(s.Border),
                });
                s.Picture.Dispose();
            }
        if (IsCoarse)
            Coarsen(sheet.GetPixelSpan());
        // Filters only help where neighbours differ by a little.
        Files.Add((page + ".png", Png(sheet, IsCoarse ? SKPngEncoderFilterFlags.None : SKPngEncoderFilterFlags.AllFilters)));
        return sprites[next..];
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
