using SkiaSharp;

namespace Engine;

/// <summary>Where a drawn glyph lies: its page, its pixels there, and their place from the pen, y up.</summary>
internal readonly record struct GlyphSpot(int Page, Rect Area, Vector2 Offset);

/// <summary>Glyphs drawn at their size in the window, packed into pages. The page unused for longest makes room for new signs.</summary>
internal static class GlyphPages
{
    public const int Side = 512, Phases = 4;
    private const int Most = 64, Gap = 1, Largest = 256;

    private readonly record struct Key(Typeface Face, ushort Glyph, int Size, int Rim, int Phase);

    private sealed class Page
    {
        public readonly Texture Texture = new(Side, Side);
        public readonly List<Key> Keys = [];
        public int X, Y, RowHeight;
        public long Used;
    }

    private static readonly List<Page> _pages = [];
    private static readonly Dictionary<Key, GlyphSpot> _spots = [];
    private static readonly SKPaint Fill = new() { IsAntialias = true, Color = SKColors.White };
    private static long _turn;
    private static bool _hasRead;

    /// <summary>Rises when glyphs lose their place: whoever remembers one has to ask again.</summary>
    public static int Version { get; private set; }

    public static Texture Texture(int page) => _pages[page].Texture;

    public static void Touch(int page) => _pages[page].Used = _turn;

    /// <summary>Begins a drawing; pages that it uses are not given away before the next one.</summary>
    public static void Turn()
    {
        _turn++;
        if (_hasRead)
            SystemMemory.ForgetFiles();                                    // each sign brings its surroundings in the font along
        _hasRead = false;
    }

    public static void Clear()
    {
        _pages.Clear();
        _spots.Clear();
        Version++;
    }

    /// <summary>
    /// A glyph whose em has <paramref name="size"/> pixels, with an outline of <paramref name="rim"/> pixels, for a pen that stands
    /// <paramref name="phase"/> quarters of a pixel right of a whole one.
    /// </summary>
    public static GlyphSpot Get(Typeface face, ushort glyph, float size, float rim, int phase)
    {
        var key = new Key(face, glyph, (int)MathF.Round(Math.Min(size, Largest) * 4), (int)MathF.Round(rim * 4), phase);
        if (!_spots.TryGetValue(key, out var spot))
            spot = Draw(key);
        if (spot.Page >= 0)
            Touch(spot.Page);
        return spot;
    }

    private static GlyphSpot Draw(Key key)
    {
        _hasRead = true;
        using var font = new SKFont(key.Face.Face, key.Size / 4f) { Subpixel = true, Hinting = SKFontHinting.None };
        using var path = font.GetGlyphPath(key.Glyph);
        if (path == null || path.IsEmpty)
            return _spots[key] = new(-1, default, default);

        var (rim, shift) = (key.Rim / 4f, key.Phase / (float)Phases);
        var bounds = path.Bounds;
        var (left, top) = ((int)MathF.Floor(bounds.Left + shift - rim), (int)MathF.Floor(bounds.Top - rim));
        var (width, height) = ((int)MathF.Ceiling(bounds.Right + shift + rim) - left, (int)MathF.Ceiling(bounds.Bottom + rim) - top);

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Translate(shift - left, -top);
            canvas.DrawPath(path, Fill);
            if (rim > 0)
            {
                using var line = new SKPaint
                {
                    IsAntialias = true,
                    Color = SKColors.White,
                    Style = SKPaintStyle.Stroke,
                    StrokeWidth = rim * 2,
                    StrokeJoin = SKStrokeJoin.Round,
                };
                canvas.DrawPath(path, line);
            }
        }

        var (page, x, y) = Place(width, height);
        _pages[page].Texture.PutCoverage(x, y, width, height, bitmap.GetPixelSpan(), bitmap.RowBytes);
        _pages[page].Keys.Add(key);
        return _spots[key] = new(page, new(x, y, width, height), new(left, -(top + height)));
    }

    private static (int Page, int X, int Y) Place(int width, int height)
    {
        for (var i = _pages.Count - 1; i >= 0; i--)
            if (Room(_pages[i], width, height) is { } spot)
                return (i, spot.X, spot.Y);
        var oldest = _pages.Count < Most ? -1 : _pages.FindIndex(p => p.Used == _pages.Min(q => q.Used) && p.Used < _turn);
        if (oldest < 0)
            _pages.Add(new());
        else
            Drop(_pages[oldest]);
        var page = oldest < 0 ? _pages.Count - 1 : oldest;
        var (x, y) = Room(_pages[page], width, height)!.Value;
        return (page, x, y);
    }

    private static (int X, int Y)? Room(Page page, int width, int height)
    {
        if (page.X + width > Side)
        {
            page.X = 0;
            page.Y += page.RowHeight;
            page.RowHeight = 0;
        }
        if (page.Y + height > Side)
            return null;
        var spot = (page.X, page.Y);
        page.X += width + Gap;
        page.RowHeight = Math.Max(page.RowHeight, height + Gap);
        return spot;
    }

    private static void Drop(Page page)
    {
        foreach (var key in page.Keys)
            _spots.Remove(key);
        page.Keys.Clear();
        page.X = 0;
        page.Y = 0;
        page.RowHeight = 0;
        Version++;
    }
}
