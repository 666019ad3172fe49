using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Engine;

/// <summary>
/// Shared pages that small pictures are copied into when first shown. Figures, buildings, plates and signs are drawn in turn,
/// and every change of texture would be a draw call.
/// </summary>
internal sealed unsafe class Pages
{
    public const int Side = 4096;

    private const int Most = 3, LargestSide = 1024, LargestArea = 512 * 512, Rim = 1;

    private sealed class Page
    {
        public uint Id;
        public int Version;
        public long Used;
        public readonly List<(int Y, int Height, int X)> Shelves = [];
    }

    /// <summary>A part of a picture and where its copy lies.</summary>
    private sealed class Spot
    {
        public int X, Y, Width, Height;
        public Page Page = null!;
        public int Version;
        public Vector2 Shift;                                              // from pixels of the picture to pixels of the page

        public bool Valid => Version == Page.Version;

        public bool Holds(int x, int y, int right, int top) => x >= X && y >= Y && right <= X + Width && top <= Y + Height;
    }

    private readonly ConditionalWeakTable<Texture, Dictionary<(int, int, int, int), Spot>> _spots = [];
    private readonly List<Page> _pages = [];
    private long _frame;

    /// <summary>Leads a quad to its copy; 0 for what is too large or needs a texture of its own.</summary>
    public uint Place(ref Quad quad, Texture texture)
    {
        if (texture.Pixels == null || !texture.Smooth)
            return 0;
        var size = new Vector2(texture.Width, texture.Height);
        var low = Vector2.Min(Vector2.Min(quad.A.Uv, quad.B.Uv), Vector2.Min(quad.C.Uv, quad.D.Uv)) * size;
        var high = Vector2.Max(Vector2.Max(quad.A.Uv, quad.B.Uv), Vector2.Max(quad.C.Uv, quad.D.Uv)) * size;
        var (x, y) = ((int)MathF.Floor(low.X + 0.01f), (int)MathF.Floor(low.Y + 0.01f));
        var (right, top) = ((int)MathF.Ceiling(high.X - 0.01f), (int)MathF.Ceiling(high.Y - 0.01f));
        var (width, height) = (Math.Max(1, right - x), Math.Max(1, top - y));
        if (x < 0 || y < 0 || x + width > texture.Width || y + height > texture.Height || width > LargestSide || height > LargestSide || width * height > LargestArea)
            return 0;

        var spots = _spots.GetOrCreateValue(texture);
        if (texture.Changed.Right > 0)
            Forget(spots, texture);
        if (!spots.TryGetValue((x, y, width, height), out var spot) || !spot.Valid)
            spots[(x, y, width, height)] = spot = Holding(spots, x, y, x + width, y + height) ?? Copy(texture.Pixels, x, y, width, height);

        spot.Page.Used = _frame;
        var shift = spot.Shift;
        quad = quad with { A = Led(quad.A, size, shift), B = Led(quad.B, size, shift), C = Led(quad.C, size, shift), D = Led(quad.D, size, shift) };
        return spot.Page.Id;
    }

    public void EndFrame() => _frame++;

    public void Free() => _pages.ForEach(p => Rlgl.UnloadTexture(p.Id));

    private static Vertex Led(in Vertex vertex, Vector2 size, Vector2 shift) => vertex with { Uv = (vertex.Uv * size + shift) / Side };

    /// <summary>Bars fill and lists slide: a part of what is already there needs no copy of its own.</summary>
    private static Spot? Holding(Dictionary<(int, int, int, int), Spot> spots, int x, int y, int right, int top)
    {
        foreach (var spot in spots.Values)
            if (spot.Valid && spot.Holds(x, y, right, top))
                return spot;
        return null;
    }

    private static void Forget(Dictionary<(int, int, int, int), Spot> spots, Texture texture)
    {
        var (left, bottom, right, top) = texture.Changed;
        texture.Changed = default;
        foreach (var (key, spot) in spots)
            if (spot.X - Rim < right && spot.Y - Rim < top && spot.X + spot.Width + Rim > left && spot.Y + spot.Height + Rim > bottom)
                spots.Remove(key);
    }

    /// <summary>With a rim of what lies around it, so that smooth edges look as they do in the picture.</summary>
    private Spot Copy(Bitmap from, int x, int y, int width, int height)
    {
        var (page, atX, atY) = Room(width + 2 * Rim, height + 2 * Rim);
        fixed (byte* data = Premultiplied.Of(from, x - Rim, y - Rim, width + 2 * Rim, height + 2 * Rim))
            Rlgl.UpdateTexture(page.Id, atX, atY, width + 2 * Rim, height + 2 * Rim, PixelFormat.UncompressedR8G8B8A8, data);
        return new() { X = x, Y = y, Width = width, Height = height, Page = page, Version = page.Version, Shift = new(atX + Rim - x, atY + Rim - y) };
    }

    private (Page Page, int X, int Y) Room(int width, int height)
    {
        foreach (var page in _pages)
            if (Fit(page, width, height) is { } at)
                return (page, at.X, at.Y);
        var oldest = _pages.Count < Most ? null : _pages.MinBy(p => p.Used);
        if (oldest == null || oldest.Used == _frame)
            _pages.Add(oldest = new() { Id = Renderer.Load(null, Side, Side) });
        oldest.Version++;
        oldest.Shelves.Clear();
        var (x, y) = Fit(oldest, width, height)!.Value;
        return (oldest, x, y);
    }

    private static (int X, int Y)? Fit(Page page, int width, int height)
    {
        var shelves = page.Shelves;
        for (var i = 0; i < shelves.Count; i++)
        {
            var (y, room, x) = shelves[i];
            if (height > room || height < room * 3 / 4 || x + width > Side)
                continue;
            shelves[i] = (y, room, x + width);
            return (x, y);
        }
        var bottom = shelves.Count == 0 ? 0 : shelves[^1].Y + shelves[^1].Height;
        if (bottom + height > Side)
            return null;
        shelves.Add((bottom, Math.Min((height + 7) / 8 * 8, Side - bottom), width));
        return (0, bottom);
    }
}
