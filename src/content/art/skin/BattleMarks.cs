/*
 * Draws three marks on the caller's canvas: corner brackets, an arrow that points down and an
 * hourglass. Arrow and hourglass are outlined by Shape in units of a thirty-second of the
 * rectangle's width, then painted by the two Draw overloads, wide strokes first and the fill over
 * them. Nothing is kept between calls.
 */
using SkiaSharp;

namespace Art;

/// <summary>What marks fighters: who is meant, whose turn it is, and who is waited for.</summary>
internal static class BattleMarks
{
    private const string Edge = "#4a2a18";

    /// <summary>A frame of light whose sides stay open.</summary>
    public static void Corners(SKCanvas c, SKRect r)
    {
        const float length = 27;
        c.Save();
        // Inside r, the two cut-out bands leave four squares of 27 by 27, one at each corner.
        c.ClipRect(new(r.Left + length, r.Top, r.Right - length, r.Bottom), SKClipOperation.Difference);
        c.ClipRect(new(r.Left, r.Top + length, r.Right, r.Bottom - length), SKClipOperation.Difference);
        // Width and inset change together, so that all four strokes end 7 inside r: 0 + 14/2, 2 +
        // 10/2, 3.5 + 7/2 and 5 + 4/2.
        Skin.Stroke(c, r, 18, 14, Skin.C("#fff2a0", 50));
        Skin.Stroke(c, Skin.In(r, 2), 16, 10, Skin.C("#ffd95a", 90));
        Skin.Stroke(c, Skin.In(r, 3.5f), 14, 7, Skin.C(Edge, 220));
        Skin.Stroke(c, Skin.In(r, 5), 12, 4, Skin.C("#ffe98a"));
        c.Restore();
    }

    /// <summary>A thick arrow that points down, in two colours.</summary>
    public static void Pointer(SKCanvas c, SKRect r, string[] colours)
    {
        float x = r.MidX, y = r.MidY, u = r.Width / 32;
        using var path = Shape((x - 5 * u, y - 12 * u), (x + 5 * u, y - 12 * u), (x + 5 * u, y - 1 * u), (x + 11 * u, y - 1 * u),
            (x, y + 11 * u), (x - 11 * u, y - 1 * u), (x - 5 * u, y - 1 * u));
        // A stroke straddles the outline, so 7u and 3.5u leave 1.75u of brown outside 1.75u of
        // white once the fill has covered the inner halves.
        Draw(c, path, Skin.C(Edge), 7 * u);
        Draw(c, path, SKColors.White, 3.5f * u);
        Draw(c, path, Skin.Down(r, colours[0], colours[1]));
    }

    public static void Hourglass(SKCanvas c, SKRect r)
    {
        float x = r.MidX, y = r.MidY, u = r.Width / 32;
        using var glass = Shape((x - 8 * u, y - 10 * u), (x + 8 * u, y - 10 * u), (x + 1.5f * u, y), (x + 8 * u, y + 10 * u),
            (x - 8 * u, y + 10 * u), (x - 1.5f * u, y));
        // The sand passes through (x, y) twice, which pinches it into two triangles that meet in
        // the waist of the glass.
        using var sand = Shape((x - 4 * u, y - 5 * u), (x + 4 * u, y - 5 * u), (x, y), (x + 6 * u, y + 9 * u),
            (x - 6 * u, y + 9 * u), (x, y));
        Draw(c, glass, Skin.C(Edge), 6 * u);
        Draw(c, glass, Skin.Down(r, "#f2fbff", "#bfe6f6"));
        Draw(c, sand, Skin.Down(r, "#ffd970", "#f29a28"));
        // The caps come last to hide the ends of the glass: they reach from 8.5u to 15.5u off the
        // middle, and the glass ends at 10u.
        foreach (float cap in (float[])[y - 12 * u, y + 12 * u])
        {
            Skin.Fill(c, new(x - 12 * u, cap - 3.5f * u, x + 12 * u, cap + 3.5f * u), 3.5f * u, Skin.C(Edge));
            Skin.Fill(c, new(x - 10 * u, cap - 1.7f * u, x + 10 * u, cap + 1.7f * u), 1.7f * u, Skin.C(Skin.Gilt));
        }
    }

    /// <summary>
    /// Needs at least one point; the caller disposes of the path.
    /// </summary>
    private static SKPath Shape(params (float X, float Y)[] points)
    {
        using var b = new SKPathBuilder();
        b.MoveTo(points[0].X, points[0].Y);
        foreach (var (x, y) in points[1..])
            b.LineTo(x, y);
        b.Close();
        return b.Detach();
    }

    private static void Draw(SKCanvas c, SKPath path, SKColor color, float width)
    {
        using var p = new SKPaint { IsAntialias = true, Color = color, IsStroke = true, StrokeWidth = width };
        p.StrokeJoin = SKStrokeJoin.Round;
        c.DrawPath(path, p);
    }

    private static void Draw(SKCanvas c, SKPath path, SKShader shader)
    {
        using var p = new SKPaint { IsAntialias = true, Shader = shader };
        c.DrawPath(path, p);
    }
}
