using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A page that small pictures are copied into when first shown. Figures, buildings, plates and signs are drawn in turn, and every
/// change of texture would be a draw call. What is there stays while nothing else needs the room: a map's pictures outlast most battles,
/// or all of them would be copied anew when the player comes back.
/// </summary>
internal sealed unsafe class SharedPage(Action drawCollected)
{
    private const int Rim = 1, LargestSide = 1024 - 2 * Rim, LargestArea = 512 * 512;
    private const double Lasting = 3, Shortest = 0.25, Unused = 120;       // seconds: of pictures whose room is needed, and of the page

    /// <summary>Pixels. While nobody sees the frames, each copies about so much, or one of them would take as long as ten.</summary>
    private const int MostUnseen = 1 << 20;

    /// <summary>In pixels of a picture: the stretched middle of a frame may be one line, which has no edges to leave out.</summary>
    private const float Flat = 0.02f;

    private readonly record struct Area(int X, int Y, int Right, int Top, bool Trimmed)
    {
        public int Width => Right - X;
        public int Height => Top - Y;

        public bool Holds(in Area other) =>
            Trimmed == other.Trimmed && other.X >= X && other.Y >= Y && other.Right <= Right && other.Top <= Top;
    }

    /// <summary>Where the copy of a part of a picture lies.</summary>
    private sealed class Spot
    {
        public Area Of;
        public Vector2 Shift;                                              // from pixels of the picture to pixels of the page
        public Vector2 Low, High;                                          // the copied part, without the rim
        public (int X, int Y, int Width, int Height) Room;
        public double Used;                                                // when it was last shown
        public bool IsGone;
    }

    private readonly ConditionalWeakTable<Texture, Dictionary<Area, Spot>> _spots = [];
    private readonly List<Spot> _taken = [];
    private readonly List<TexturePage> _left = [];                         // this frame may still show them
    private TexturePage? _page;
    private byte[] _cut = [];
    private double _now, _used, _begun = double.NegativeInfinity;
    private int _copied;
    private bool _isNew;                                                   // begun anew for what is about to be shown

    /// <summary>Whether more pictures would make this frame too long, and can follow in the next one.</summary>
    public bool IsFull => _copied > MostUnseen && Runtime.Current.IsPictureKept;

    /// <summary>Leads a quad to its copy; none for what is too large or needs a texture of its own.</summary>
    public TexturePage? Place(ref Quad quad, Texture texture)
    {
        if (texture is { Pixels: null, Stored: null } or { Smooth: false })
            return null;
        var size = new Vector2(texture.Width, texture.Height);
        var low = Vector2.Min(Vector2.Min(quad.A.Uv, quad.B.Uv), Vector2.Min(quad.C.Uv, quad.D.Uv)) * size;
        var high = Vector2.Max(Vector2.Max(quad.A.Uv, quad.B.Uv), Vector2.Max(quad.C.Uv, quad.D.Uv)) * size;
        var (x, y) = ((int)MathF.Floor(low.X + 0.01f), (int)MathF.Floor(low.Y + 0.01f));
        var area = new Area(x, y, Math.Max(x + 1, (int)MathF.Ceiling(high.X - 0.01f)), Math.Max(y + 1, (int)MathF.Ceiling(high.Y - 0.01f)),
            quad.Material == null && high.X - low.X > Flat && high.Y - low.Y > Flat && IsStraight(quad));
        if (x < 0 || y < 0 || area.Right > texture.Width || area.Top > texture.Height || area.Width > LargestSide
            || area.Height > LargestSide || area.Width * area.Height > LargestArea)
            return null;

        var spots = _spots.GetOrCreateValue(texture);
        if (!spots.TryGetValue(area, out var spot) || spot.IsGone)
        {
            spot = Holding(spots, area) ?? Copy(texture, area);
            _spots.GetOrCreateValue(texture)[area] = spot;                 // a new page forgets them all
        }

        if (area.Trimmed && (low.X < spot.Low.X || low.Y < spot.Low.Y || high.X > spot.High.X || high.Y > spot.High.Y))
            Trim(ref quad, low, high, Vector2.Clamp(spot.Low, low, high), Vector2.Clamp(spot.High, low, high));
        var (shift, page) = (spot.Shift, _page!);
        spot.Used = _used = _now;
        quad = quad with { A = Led(quad.A), B = Led(quad.B), C = Led(quad.C), D = Led(quad.D) };
        return page;

        Vertex Led(in Vertex vertex) => vertex with { Uv = (vertex.Uv * size + shift) / page.Size };
    }

    /// <summary>Makes the page; false if there is one.</summary>
    public bool MakeReady()
    {
        if (_page != null)
            return false;
        (_page, _used) = (new(), _now);
        return true;
    }

    public void EndFrame()
    {
        (_copied, _now) = (0, Runtime.Current.Now);
        _isNew &= Runtime.Current.IsPictureKept;
        if (_page != null && _now - _used > Unused)
            Leave(_page);
        foreach (var page in _left)
            Gl.Free(Gl.DeleteTextures, page.Id);
        _left.Clear();
    }

    /// <summary>A parallelogram that shows an upright part of its picture: any part of it can be drawn alone.</summary>
    private static bool IsStraight(in Quad quad) =>
        quad.A.Uv.X == quad.B.Uv.X && quad.C.Uv.X == quad.D.Uv.X && quad.A.Uv.Y == quad.D.Uv.Y && quad.B.Uv.Y == quad.C.Uv.Y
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
            if (!spot.IsGone && spot.Of.Holds(area))
                return spot;
        return null;
    }

    /// <summary>Where a picture has changed, it is copied anew.</summary>
    public void Forget(Texture texture)
    {
        if (!_spots.TryGetValue(texture, out var spots))
            return;
        var (left, bottom, right, top) = texture.Changed;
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
        var cut = Bitmap.Glimpse(texture.Stored!, x, y, Math.Min(texture.Width, area.Right + Rim) - x,
            Math.Min(texture.Height, area.Top + Rim) - y, ref _cut);
        return Copy(cut, area with { X = area.X - x, Y = area.Y - y, Right = area.Right - x, Top = area.Top - y }, area);
    }

    private Spot Copy(Bitmap from, in Area inner, in Area area)
    {
        var part = inner.Trimmed ? Visible(from, inner) : inner;
        var (left, bottom) = (area.X - inner.X, area.Y - inner.Y);
        var (width, height) = (part.Width + 2 * Rim, part.Height + 2 * Rim);
        var (page, room) = Room(width, height);
        var (x, y, _, _) = room;
        fixed (byte* data = Premultiplied.Of(from, part.X - Rim, part.Y - Rim, width, height))
            Renderer.Update(page.Id, x, y, width, height, data);
        _copied += width * height;
        var spot = new Spot
        {
            Of = area,
            Room = room,
            Shift = new(x + Rim - part.X - left, y + Rim - part.Y - bottom),
            Low = new(part.X + left, part.Y + bottom),
            High = new(part.Right + left, part.Top + bottom),
        };
        _taken.Add(spot);
        return spot;
    }

    private (TexturePage Page, (int X, int Y, int Width, int Height) Room) Room(int width, int height)
    {
        while (true)
        {
            _page ??= new();
            if (_page.Fit(width, height) is { } at)
                return (_page, at);
            if (!_isNew && Runtime.Current.IsPictureKept)
            {
                _isNew = true;                                             // all that is shown changes, and needs most of the room
                BeginAnew(_page);
                continue;
            }

            if (GiveUp(_page, Lasting) > 0 || GiveUp(_page, Shortest) > 0)
                continue;
            // Full again so soon. What a single frame has too much of may be painted once and not be needed again.
            if (_begun < _now && _now - _begun < Lasting && _page.Larger() is { } larger)
            {
                _left.Add(_page);
                _page = larger;
                continue;
            }

            BeginAnew(_page);
        }
    }

    /// <summary>Once what the frame shows of it is drawn. Another page would take the driver longer than all the rest.</summary>
    private void BeginAnew(TexturePage page)
    {
        drawCollected();
        _begun = _now;
        page.Clear();
        _spots.Clear();
        _taken.Clear();
    }

    /// <summary>Makes room of what hasn't been seen for so many seconds.</summary>
    private int GiveUp(TexturePage page, double unseen) => _taken.RemoveAll(spot =>
    {
        spot.IsGone = _now - spot.Used > unseen;
        if (spot.IsGone)
            page.Free(spot.Room);
        return spot.IsGone;
    });

    private void Leave(TexturePage page)
    {
        _left.Add(page);
        _page = null;
        _spots.Clear();
        _taken.Clear();
    }
}
