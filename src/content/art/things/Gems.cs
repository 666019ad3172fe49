/*
 * Paints cut stones on small transparent squares and returns them as images. The public methods
 * hand Draw a painter; single stones go through Cut, which takes a rim of corners and lays a dark
 * outline, shaded facets and a bright table over each other, while Heap stacks a ready icon. Cut
 * shrinks and shades around the centre of the square, so stones that belong elsewhere are moved by
 * the canvas and not by their corners.
 */
using SkiaSharp;

namespace Art;

/// <summary>Cut stones, seen from above: a flat table in the middle, and a facet towards each side.</summary>
internal static class Gems
{
    private const int Side = 160;
    private const float Middle = Side / 2f;

    /// <summary>A round gem with eight sides.</summary>
    public static SKImage Gem(string colour) =>
        Draw(c => Cut(c, [.. Enumerable.Range(0, 8).Select(i => Around(i * 45 + 22.5f, 70))], 0.55f, 0.55f, colour));

    /// <summary>Long crystals that grow from one place.</summary>
    public static SKImage Crystals(string colour) => Draw(c =>
    {
        // The side crystals come first, so that the upright one covers their inner parts. Each
        // point is scaled, then turned about the centre, then moved, as the canvas applies its
        // last call first.
        foreach (var (turn, x, y, size) in new[] { (-24, -34, 22, 0.68f), (26, 36, 26, 0.62f), (3, 0, 0, 1f) })
        {
            c.Save();
            c.Translate(x, y);
            c.RotateDegrees(turn, Middle, Middle);
            c.Scale(size, size, Middle, Middle);
            Cut(c, Shard(0.42f), 0.45f, 0.72f, colour);
            c.Restore();
        }
    });

    /// <summary>A crystal that shines by itself.</summary>
    public static SKImage Spirit(string colour) => Draw(c =>
    {
        // The glow fades to nothing at radius 80, where the square ends, so no border shows.
        using var glow = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new(Middle, Middle), Middle,
                [Skin.C(colour, 210), Skin.C(colour, 90), Skin.C(colour, 0)], [0.3f, 0.7f, 1], SKShaderTileMode.Clamp),
        };
        c.DrawCircle(Middle, Middle, Middle, glow);
        Cut(c, Shard(0.62f), 0.5f, 0.5f, colour);
        foreach (var (x, y, size) in new[] { (30f, 38f, 13f), (132f, 104f, 10f) })
            Star(c, x, y, size);
    });

    /// <summary>Diamonds that lie on each other, the upper ones behind.</summary>
    public static SKImage Heap(int pieces) => Draw(c =>
    {
        var rows = new List<int>();
        // The lowest row is the smallest w for which w * (w + 1) / 2 holds all pieces: 3 gives
        // rows of 2 and 1, 4 gives 3 and 1. There must be at least one piece, as rows[0] is read
        // below.
        for (int wide = (int)MathF.Ceiling((MathF.Sqrt(8 * pieces + 1) - 1) / 2), left = pieces; left > 0; left -= wide--)
            rows.Add(Math.Min(wide, left));
        // Neighbours stand 0.62 of a stone apart, so the lowest row just fills the 160: two stones
        // are 98.8 wide each.
        float size = Side / (1 + (rows[0] - 1) * 0.62f), high = size * 0.55f;
        // From the top row down, so that the lower stones cover the upper ones.
        for (var row = rows.Count - 1; row >= 0; row--)
        {
            float foot = Middle + (size + (rows.Count - 1) * high) / 2 - row * high;
            for (var i = 0; i < rows[row]; i++)
            {
                float x = Middle + (i - (rows[row] - 1) / 2f) * size * 0.62f;
                Skin.Picture(c, Library.Icon("💎"), new(x - size / 2, foot - size, x + size / 2, foot));
            }
        }
    });

    private static SKImage Draw(Action<SKCanvas> paint)
    {
        using var picture = new SKBitmap(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(picture);
        paint(c);
        return SKImage.FromBitmap(picture);
    }

    private static SKPoint Around(float degrees, float far)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new(Middle + far * cos, Middle + far * sin);
    }

    private static SKPoint[] Shard(float width)
    {
        // A width of 0.42 gives a half width of 30.24 and shoulders 44.78 above and below the
        // middle. The corners run clockwise from the upper tip.
        float half = 72 * width, shoulder = 72 - half * 0.9f;
        return
        [
            new(Middle, Middle - 72), new(Middle + half, Middle - shoulder), new(Middle + half, Middle + shoulder),
            new(Middle, Middle + 72), new(Middle - half, Middle + shoulder), new(Middle - half, Middle - shoulder),
        ];
    }

    private static void Cut(SKCanvas c, SKPoint[] rim, float wide, float high, string colour)
    {
        SKPoint[] table = [.. rim.Select(p => new SKPoint(Middle + (p.X - Middle) * wide, Middle + (p.Y - Middle) * high))];
        using var p = new SKPaint { IsAntialias = true, StrokeWidth = 7, StrokeJoin = SKStrokeJoin.Round, IsStroke = true };
        p.Color = Shade(colour, -0.45f);
        // The facets painted next cover the inner half of this stroke of 7; the outer half stays
        // as the outline.
        Polygon(c, rim, p);
        p.IsStroke = false;
        for (var i = 0; i < rim.Length; i++)
        {
            var next = (i + 1) % rim.Length;
            float x = (rim[i].X + rim[next].X) / 2 - Middle, y = (rim[i].Y + rim[next].Y) / 2 - Middle;
            // A side that faces straight up gets 0.42, one that faces right -0.21. The strongest
            // is about 0.47 either way, inside the -1 to 1 that Shade needs.
            p.Color = Shade(colour, -(x * 0.5f + y) / MathF.Sqrt(x * x + y * y) * 0.42f);   // the light comes from the upper left
            Polygon(c, [rim[i], rim[next], table[next], table[i]], p);
        }

        // With an even number of corners these two lie opposite each other. In a shard they are
        // the upper and the lower tip, so the table grows lighter downwards.
        p.Shader = SKShader.CreateLinearGradient(table[0], table[table.Length / 2], [Shade(colour, 0.1f), Shade(colour, 0.5f)],
            SKShaderTileMode.Clamp);
        Polygon(c, table, p);
    }

    private static void Polygon(SKCanvas c, SKPoint[] points, SKPaint p)
    {
        using var outline = new SKPathBuilder();
        outline.AddPoly(points, true);
        using var path = outline.Detach();
        c.DrawPath(path, p);
    }

    private static void Star(SKCanvas c, float x, float y, float size)
    {
        using var p = new SKPaint { IsAntialias = true, Color = SKColors.White };
        // Around adds the centre already, so only the distance from it is added here.
        var place = new SKPoint(x - Middle, y - Middle);
        Polygon(c, [.. Enumerable.Range(0, 8).Select(i => Around(i * 45, i % 2 == 0 ? size : size * 0.3f) + place)], p);
    }

    /// <summary>Nearer to white above 0, nearer to black below.</summary>
    private static SKColor Shade(string colour, float light)
    {
        var (from, to) = (Skin.C(colour), light > 0 ? 255 : 0);
        // A part of 200 becomes 227 at a light of 0.5 and 100 at -0.5. At 0 it stays as it is.
        byte Mix(byte part) => (byte)(part + (to - part) * MathF.Abs(light));
        return new(Mix(from.Red), Mix(from.Green), Mix(from.Blue));
    }
}
