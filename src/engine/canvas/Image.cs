/*
 * Turns a picture, a frame or a plain colour into quads that a Painter collects. Image.Paint has
 * the Painter set the box on pixels, chooses a way to draw by Mode, and adds a quad itself or
 * leaves that to Strip, Round or Slices. They all keep two things in step: where a piece lies in
 * the node's plane, and which part of the texture it shows, in shares of that texture. RawImage is
 * the plain case, one texture stretched over its box.
 */
namespace Engine;

/// <summary>Pictures keep their proportions: they lie in the middle of the box, or "Cover" it and lose what does not fit.</summary>
public enum ImageMode { Simple, Sliced, FillX, FillY, FillRound, Cover }

public sealed class Image : Graphic
{
    public Sprite? Sprite;
    public ImageMode Mode;
    public float Fill = 1, StartAngle;                                     // round: from here clockwise, 0 = up
    public bool FromEnd;

    /// <summary>"Cover": what lies round the picture, which it shows once more in its middle half, for a view from afar.</summary>
    public Sprite? Beyond;

    /// <summary>Its picture comes later: until then there is nothing to see.</summary>
    [Setting] internal bool Bare;

    /// <summary>Takes the size of its picture.</summary>
    public void NativeSize()
    {
        // A picture still on its way has its size taken only once it is here, so the call can
        // return with the box unchanged.
        if (Sprite is { IsComing: true } coming)
            coming.WhenHere(() =>
            {
                // The sprite may have been exchanged during the wait; then the late answer must
                // leave the box alone.
                if (Sprite == coming)
                    NativeSize();
            });
        else if (Sprite != null && Node.Box is { } box)
            box.SizeDelta = Wanted - (box.AnchorMax - box.AnchorMin) * (box.Size - box.SizeDelta);
    }

    internal override Vector2 Wanted => Sprite == null ? default : new(Sprite.Area.Width, Sprite.Area.Height);

    internal override void Paint(Painter to)
    {
        // Without a sprite the box is filled with Color, so a picture yet to come would show as a
        // plain block.
        if (Sprite == null && Bare)
            return;
        var box = to.Sharp(Node.Box!.Rect);
        var uv = Sprite == null ? default : Part(Sprite.Area, Sprite.Texture);
        // The order and the guards count: a sprite with a border is taken first, and what a guard
        // turns away ends in the default, one quad stretched over the box. So a full round fill
        // needs no pieces, and "Cover" without a sprite is plain colour.
        switch (Mode)
        {
            // a frame is never stretched as a whole
            case ImageMode.Simple or ImageMode.Sliced when Sprite != null && Sprite.Border != default:
                Slices(Sprite, box, box, to);
                break;
            case ImageMode.FillX or ImageMode.FillY:
                Strip(box, uv, to);
                break;
            case ImageMode.FillRound when Share < 1:
                Round(box, uv, to);
                break;
            case ImageMode.Cover when Sprite != null:
                if (Beyond != null)
                {
                    // Twice the box about the same middle: a box from 0 to 100 gives -50 to 150.
                    // It is added first, so that the picture itself lies over it.
                    var wide = new Rect(box.X - box.Width / 2, box.Y - box.Height / 2, 2 * box.Width, 2 * box.Height);
                    to.Add(wide, Part(Middle(Beyond.Area, wide), Beyond.Texture), Color, Beyond.Texture, Material);
                }

                // The picture is the whole and the box the shape, so the picture is cropped: 50 x
                // 50 in a box of 200 x 100 shows its middle 50 x 25.
                to.Add(box, Part(Middle(Sprite.Area, box), Sprite.Texture), Color, Sprite.Texture, Material);
                break;
            case ImageMode.Simple or ImageMode.Sliced when Sprite != null:                               // neither is a picture
                // Now the box is the whole, and the same picture is drawn 100 x 100 with 50 free
                // on either side. Centring can put the edges between pixels again, hence the
                // second Sharp.
                to.Add(to.Sharp(Middle(box, Sprite.Area)), uv, Color, Sprite.Texture, Material);
                break;
            default:
                to.Add(box, uv, Color, Sprite?.Texture, Material);
                break;
        }
    }

    /// <summary>
    /// Math.Clamp lets NaN through, so it is caught here and counts as empty.
    /// </summary>
    private float Share => float.IsNaN(Fill) ? 0 : Math.Clamp(Fill, 0, 1);

    private static Rect Part(Rect area, Texture texture) =>
        new(area.X / texture.Width, area.Y / texture.Height, area.Width / texture.Width, area.Height / texture.Height);

    /// <summary>The largest part of a rectangle that has the shape of another.</summary>
    private static Rect Middle(Rect whole, Rect shape)
    {
        // The smaller ratio is the largest scale at which the shape still fits on both axes.
        var scale = Math.Min(whole.Width / shape.Width, whole.Height / shape.Height);
        var (width, height) = (shape.Width * scale, shape.Height * scale);
        return new(whole.X + (whole.Width - width) / 2, whole.Y + (whole.Height - height) / 2, width, height);
    }

    private void Strip(Rect box, Rect uv, Painter to)
    {
        var (share, upright) = (Share, Mode == ImageMode.FillY);
        if (share == 0)
            return;
        // From the end, a share of 0.25 in a box 200 wide starts at 150 and is 50 wide. Box and
        // texture are cut by the same shares, so the picture is uncovered, not squeezed.
        var from = FromEnd ? 1 - share : 0;
        Rect Cut(Rect r) =>
            upright ? r with { Y = r.Y + r.Height * from, Height = r.Height * share }
                : r with { X = r.X + r.Width * from, Width = r.Width * share };
        // A frame is laid out for the full box and then cut, so its corners keep their size while
        // the strip grows.
        if (Sprite != null && Sprite.Border != default)
            Slices(Sprite, box, Cut(box), to);
        else
            to.Add(Cut(box), Cut(uv), Color, Sprite?.Texture, Material);
    }

    /// <summary>Draws the part of a stretchable frame that lies within what is shown.</summary>
    private void Slices(Sprite sprite, Rect box, Rect shown, Painter to)
    {
        var (area, border) = (sprite.Area, sprite.Border);
        Span<float> x = stackalloc float[4], y = stackalloc float[4], u = stackalloc float[4], v = stackalloc float[4];
        Cuts(x, u, box.X, box.Width, area.X, area.Width, border.X, border.Z, sprite.Texture.Width);
        Cuts(y, v, box.Y, box.Height, area.Y, area.Height, border.Y, border.W, sprite.Texture.Height);
        if (shown != box)
        {
            Trim(x, u, shown.X, shown.X + shown.Width);
            Trim(y, v, shown.Y, shown.Y + shown.Height);
        }

        // Cells without an area are skipped: those of a border of 0, and those that Trim has
        // pushed together.
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
                if (x[column + 1] > x[column] && y[row + 1] > y[row])
                    to.Add(new(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]),
                        new(u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]), Color, sprite.Texture, Material);
    }

    /// <summary>Borders keep their size; in a box too small for both they shrink together.</summary>
    private static void Cuts(Span<float> at, Span<float> uv, float start, float length, float areaStart, float areaLength,
        float low, float high, float texture)
    {
        // Borders of 10 and 10 in a length of 10 are halved: the cuts lie at 0, 5, 5 and 10, and
        // the middle cell vanishes. The texture's cuts stay as they are, so each border is still
        // shown whole.
        var shrink = low + high > length ? length / (low + high) : 1;
        at[0] = start;
        at[1] = start + low * shrink;
        at[2] = start + length - high * shrink;
        at[3] = start + length;
        uv[0] = areaStart / texture;
        uv[1] = (areaStart + low) / texture;
        uv[2] = (areaStart + areaLength - high) / texture;
        uv[3] = (areaStart + areaLength) / texture;
    }

    private static void Trim(Span<float> at, Span<float> uv, float from, float to)
    {
        // Both neighbours of a cut are read after earlier cuts have been overwritten, so the
        // search needs the old values.
        Span<float> oldAt = stackalloc float[4], oldUv = stackalloc float[4];
        at.CopyTo(oldAt);
        uv.CopyTo(oldUv);
        for (var i = 0; i < 4; i++)
        {
            // Cuts outside the shown range move onto its edge. With cuts at 0, 10, 90 and 100 and
            // 0 to 50 shown, the last two both land on 50, half way through the old middle piece,
            // and take the texture position half way between its ends.
            at[i] = Math.Clamp(oldAt[i], from, to);
            var part = 0;
            while (part < 2 && oldAt[part + 1] < at[i])
                part++;
            // A piece without length has nothing to interpolate, and dividing by it would fail;
            // the cut keeps its old texture position.
            var length = oldAt[part + 1] - oldAt[part];
            uv[i] = length > 0 ? oldUv[part] + (oldUv[part + 1] - oldUv[part]) * (at[i] - oldAt[part]) / length : oldUv[i];
        }
    }

    private void Round(Rect box, Rect uv, Painter to)
    {
        const int steps = 32;
        // A full turn has 32 pieces. A share of 0.1 needs 3.2, so 4 equal ones are drawn; a share
        // of 0 draws none. No piece spans more than 11.25 degrees, so it holds one corner of the
        // square at most, as Corner requires.
        var parts = (int)MathF.Ceiling(Share * steps);
        var center = new Vector2(0.5f);
        for (var i = 0; i < parts; i++)
        {
            var (a, b) = (Edge(i * Share / parts), Edge((i + 1) * Share / parts));
            to.Add(In(box, center), In(box, a), In(box, Corner(a, b)), In(box, b), In(uv, center), In(uv, a), In(uv, Corner(a, b)),
                In(uv, b), Color, Sprite?.Texture, Material);
        }
    }

    private static Vector2 In(Rect rect, Vector2 share) => new(rect.X + rect.Width * share.X, rect.Y + rect.Height * share.Y);

    /// <summary>Where the ray of a share of the full turn leaves the unit square.</summary>
    private Vector2 Edge(float share)
    {
        // Angles run anticlockwise from the right, so 90 is up and a growing share turns clockwise
        // unless FromEnd is set. A positive StartAngle moves the start anticlockwise.
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(90 + StartAngle + (FromEnd ? 360 : -360) * share));
        // Dividing by the larger part stretches the ray to the edge: 45 degrees gives the corner
        // (1, 1). That part is at least about 0.7, so it is no division by zero.
        return new Vector2(0.5f) + new Vector2(cos, sin) / (2 * Math.Max(Math.Abs(cos), Math.Abs(sin)));
    }

    /// <summary>The square's corner between two points of its edge, or their middle on a straight piece.</summary>
    private static Vector2 Corner(Vector2 a, Vector2 b)
    {
        bool Upright(Vector2 p) => Math.Abs(p.X - 0.5f) >= Math.Abs(p.Y - 0.5f);
        // Points on different sides enclose a corner: its x comes from the point on the left or
        // right side, its y from the other. (0.9, 1) and (1, 0.95) give (1, 1).
        return Upright(a) == Upright(b) ? (a + b) / 2 : Upright(a) ? new(MathF.Round(a.X), MathF.Round(b.Y))
            : new(MathF.Round(b.X), MathF.Round(a.Y));
    }
}

/// <summary>
/// Unlike Image it draws nothing without a texture, and it stretches the picture to the box
/// whatever its proportions.
/// </summary>
public sealed class RawImage : Graphic
{
    public Texture? Texture;
    public Rect Uv = new(0, 0, 1, 1);

    internal override Vector2 Wanted => Texture == null ? default : new(Texture.Width, Texture.Height);

    internal override void Paint(Painter to)
    {
        if (Texture != null)
            to.Add(to.Sharp(Node.Box!.Rect), Uv, Color, Texture, Material);
    }
}
