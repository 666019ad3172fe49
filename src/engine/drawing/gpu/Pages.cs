using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>
/// Shared pages that small pictures are copied into when first shown. Figures, buildings, plates and signs are drawn in turn,
/// and every change of texture would be a draw call.
/// </summary>
internal sealed unsafe class Pages
{
    private const int First = 2048, Largest = 4096, Most = 2, LargestSide = 1024, LargestArea = 512 * 512, Rim = 1, Smallest = 6;
    private const int Lasting = 1800;                                      // frames

    private readonly record struct Area(int X, int Y, int Right, int Top, bool Trimmed)
    {
        public int Width => Right - X;
        public int Height => Top - Y;

        public bool Holds(in Area other) =>
            Trimmed == other.Trimmed && other.X >= X && other.Y >= Y && other.Right <= Right && other.Top <= Top;
    }

    /// <summary>A part of a page on which nothing lies yet.</summary>
    public readonly record struct Space(int X, int Y, int Width, int Height);

    public sealed class Page(int width, int height)
    {
        public readonly uint Id = Renderer.Load(null, width, height);
        public readonly Vector2 Size = new(width, height);
        public int Version;
        public long Used, Begun;
        public readonly List<Space> Free = [];
    }

    /// <summary>Where the copy of a part of a picture lies.</summary>
    private sealed class Spot
    {
        public Area Of;
        public Page Page = null!;
        public int Version;
        public Vector2 Shift;                                              // from pixels of the picture to pixels of the page
        public Vector2 Low, High;                                          // the copied part, without the rim

        public bool Valid => Version == Page.Version;
    }

    private readonly ConditionalWeakTable<Texture, Dictionary<Area, Spot>> _spots = [];
    private readonly List<Page> _pages = [];
    private readonly List<Page> _outgrown = [];                            // this frame may still show them
    private long _frame;

    /// <summary>Leads a quad to its copy; none for what is too large or needs a texture of its own.</summary>
    public Page? Place(ref Quad quad, Texture texture)
    {
        if (texture is { Pixels: null, Stored: null } or { Smooth: false })
            return null;
        var size = new Vector2(texture.Width, texture.Height);
        var low = Vector2.Min(Vector2.Min(quad.A.Uv, quad.B.Uv), Vector2.Min(quad.C.Uv, quad.D.Uv)) * size;
        var high = Vector2.Max(Vector2.Max(quad.A.Uv, quad.B.Uv), Vector2.Max(quad.C.Uv, quad.D.Uv)) * size;
        var (x, y) = ((int)MathF.Floor(low.X + 0.01f), (int)MathF.Floor(low.Y + 0.01f));
        var area = new Area(x, y, Math.Max(x + 1, (int)MathF.Ceiling(high.X - 0.01f)), Math.Max(y + 1, (int)MathF.Ceiling(high.Y - 0.01f)),
            quad.Material == null && IsStraight(quad));
        if (x < 0 || y < 0 || area.Right > texture.Width || area.Top > texture.Height || area.Width > LargestSide
            || area.Height > LargestSide || area.Width * area.Height > LargestArea)
            return null;

        var spots = _spots.GetOrCreateValue(texture);
        if (texture.Changed.Right > 0)
            Forget(spots, texture);
        if (!spots.TryGetValue(area, out var spot) || !spot.Valid)
            spots[area] = spot = Holding(spots, area) ?? Copy(texture, area);

        spot.Page.Used = _frame;
        if (area.Trimmed && (low.X < spot.Low.X || low.Y < spot.Low.Y || high.X > spot.High.X || high.Y > spot.High.Y))
            Trim(ref quad, low, high, Vector2.Clamp(spot.Low, low, high), Vector2.Clamp(spot.High, low, high));
        var (shift, page) = (spot.Shift, spot.Page);
        quad = quad with { A = Led(quad.A), B = Led(quad.B), C = Led(quad.C), D = Led(quad.D) };
        return page;

        Vertex Led(in Vertex vertex) => vertex with { Uv = (vertex.Uv * size + shift) / page.Size };
    }

    public void EndFrame()
    {
        _frame++;
        _outgrown.ForEach(p => Rlgl.UnloadTexture(p.Id));
        _outgrown.Clear();
    }

    public void Free() => _pages.ForEach(p => Rlgl.UnloadTexture(p.Id));

    /// <summary>A parallelogram that shows an upright part of its picture: any part of it can be drawn alone.</summary>
    private static bool IsStraight(in Quad quad) =>
        quad.A.Uv.X == quad.B.Uv.X && quad.C.Uv.X == quad.D.Uv.X && quad.A.Uv.Y == quad.D.Uv.Y && quad.B.Uv.Y == quad.C.Uv.Y
        && quad.A.Uv.X != quad.D.Uv.X && quad.A.Uv.Y != quad.B.Uv.Y
        && (quad.A.At + quad.C.At - quad.B.At - quad.D.At).LengthSquared() < 0.01f;

    /// <summary>Leaves out transparent edges: where the processor draws they cost as much as the rest.</summary>
    private static void Trim(ref Quad quad, Vector2 low, Vector2 high, Vector2 from, Vector2 to)
    {
        var (first, last) = ((from - low) / (high - low), (to - low) / (high - low));
        if (quad.A.Uv.X > quad.D.Uv.X)
            (first.X, last.X) = (1 - last.X, 1 - first.X);
        if (quad.A.Uv.Y > quad.B.Uv.Y)
            (first.Y, last.Y) = (1 - last.Y, 1 - first.Y);
        quad = Clipping.Part(quad, first, last);
    }

    /// <summary>The smallest part around everything that is not transparent, with the pixels that smooth edges fade into.</summary>
    private static Area Visible(Bitmap from, Area area)
    {
        var (left, right, bottom, top) = (area.Width, -1, area.Height, -1);
        for (var row = 0; row < area.Height; row++)
        {
            var pixels = MemoryMarshal.Cast<byte, uint>(from.Row(area.Y + row).Slice(area.X * 4, area.Width * 4));
            var first = 0;
            while (first < pixels.Length && pixels[first] >> 24 == 0)
                first++;
            if (first == pixels.Length)
                continue;
            var last = pixels.Length - 1;
            while (pixels[last] >> 24 == 0)
                last--;
            left = Math.Min(left, first);
            right = Math.Max(right, last);
            bottom = Math.Min(bottom, row);
            top = row;
        }
        return right < 0 ? area with { Right = area.X + 1, Top = area.Y + 1 } : new(
            Math.Max(area.X, area.X + left - 1), Math.Max(area.Y, area.Y + bottom - 1), Math.Min(area.Right, area.X + right + 2),
            Math.Min(area.Top, area.Y + top + 2), true);
    }

    /// <summary>Bars fill and lists slide: a part of what is already there needs no copy of its own.</summary>
    private static Spot? Holding(Dictionary<Area, Spot> spots, in Area area)
    {
        foreach (var spot in spots.Values)
            if (spot.Valid && spot.Of.Holds(area))
                return spot;
        return null;
    }

    private static void Forget(Dictionary<Area, Spot> spots, Texture texture)
    {
        var (left, bottom, right, top) = texture.Changed;
        texture.Changed = default;
        foreach (var (area, spot) in spots)
            if (spot.Of.X - Rim < right && spot.Of.Y - Rim < top && spot.Of.Right + Rim > left && spot.Of.Top + Rim > bottom)
                spots.Remove(area);
    }

    /// <summary>With a rim of what lies around it, so that smooth edges look as they do in the picture.</summary>
    private Spot Copy(Texture texture, in Area area)
    {
        if (texture.Pixels is { } pixels)
            return Copy(pixels, area, area);
        var (x, y) = (Math.Max(0, area.X - Rim), Math.Max(0, area.Y - Rim));
        var cut = texture.Stored!.Cut(x, y, Math.Min(texture.Width, area.Right + Rim) - x, Math.Min(texture.Height, area.Top + Rim) - y);
        return Copy(cut, area with { X = area.X - x, Y = area.Y - y, Right = area.Right - x, Top = area.Top - y }, area);
    }

    private Spot Copy(Bitmap from, in Area inner, in Area area)
    {
        var part = inner.Trimmed ? Visible(from, inner) : inner;
        var (left, bottom) = (area.X - inner.X, area.Y - inner.Y);
        var (width, height) = (part.Width + 2 * Rim, part.Height + 2 * Rim);
        var (page, x, y) = Room(width, height);
        fixed (byte* data = Premultiplied.Of(from, part.X - Rim, part.Y - Rim, width, height))
            Rlgl.UpdateTexture(page.Id, x, y, width, height, PixelFormat.UncompressedR8G8B8A8, data);
        return new()
        {
            Of = area,
            Page = page,
            Version = page.Version,
            Shift = new(x + Rim - part.X - left, y + Rim - part.Y - bottom),
            Low = new(part.X + left, part.Y + bottom),
            High = new(part.Right + left, part.Top + bottom),
        };
    }

    private (Page Page, int X, int Y) Room(int width, int height)
    {
        foreach (var page in _pages)
            if (Fit(page, width, height) is { } at)
                return (page, at.X, at.Y);
        var oldest = _pages.Count < Most ? null : _pages.MinBy(p => p.Used);
        if (_pages is [var small] && small.Size.Y < Largest)
            oldest = Renew(small);
        else if (oldest == null || oldest.Used == _frame)
            _pages.Add(oldest = _pages.Count == 0 ? new(First, First) : new(Largest, Largest));
        oldest.Version++;
        oldest.Free.Clear();
        oldest.Free.Add(new(0, 0, (int)oldest.Size.X, (int)oldest.Size.Y));
        var (x, y) = Fit(oldest, width, height)!.Value;
        return (oldest, x, y);
    }

    /// <summary>
    /// What is still shown is copied anew. A page that lasted for long was filled by what has gone since; any other was too small.
    /// </summary>
    private Page Renew(Page page)
    {
        page.Version++;
        _outgrown.Add(page);
        var (width, height) = ((int)page.Size.X, (int)page.Size.Y);
        if (_frame - page.Begun < Lasting)
            (width, height) = (Largest, width < Largest ? height : Largest);
        return _pages[0] = new(width, height) { Begun = _frame };
    }

    /// <summary>Takes the free space that is left smallest, and keeps the larger part of what remains of it whole.</summary>
    private static (int X, int Y)? Fit(Page page, int width, int height)
    {
        var (best, least) = (-1, long.MaxValue);
        var free = page.Free;
        for (var i = 0; i < free.Count; i++)
        {
            var left = (long)free[i].Width * free[i].Height;
            if (free[i].Width >= width && free[i].Height >= height && left < least)
                (best, least) = (i, left);
        }

        if (best < 0)
            return null;
        var (x, y, wide, high) = free[best];
        free[best] = free[^1];
        free.RemoveAt(free.Count - 1);
        var isBesideLarger = wide - width > high - height;
        Keep(new(x + width, y, wide - width, isBesideLarger ? high : height));
        Keep(new(x, y + height, isBesideLarger ? width : wide, high - height));
        return (x, y);

        void Keep(Space space)
        {
            if (space is { Width: >= Smallest, Height: >= Smallest })
                free.Add(space);
        }
    }
}
