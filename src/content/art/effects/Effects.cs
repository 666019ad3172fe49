/*
 * Holds the basic light brush, Glow, and three drawings in their own right: a sword-like slash,
 * healing crosses and battle digits. Nothing is kept between calls: a picture follows from the
 * arguments alone, and scattered parts come from a Random with a fixed seed, so a frame can be
 * drawn again and look the same. Methods that move or turn the canvas put it back before they
 * return.
 */
using SkiaSharp;

namespace Art;

public static partial class Effects
{
    /// <summary>
    /// Alpha runs from 0 to 1 here and is clamped, so callers may pass products that stray outside
    /// that range, such as 1.3 or a negative fade.
    /// </summary>
    private static SKColor A(string hex, float a) => Skin.C(hex, (byte)Math.Clamp(a * 255, 0, 255));

    public static void Glow(SKCanvas c, float x, float y, float r, string color, float alpha = 1, bool add = true)
    {
        // Plus adds the light to what is already there, so overlapping glows brighten each other;
        // SrcOver covers instead, which lets a dark colour darken.
        using var p = new SKPaint { IsAntialias = true, BlendMode = add ? SKBlendMode.Plus : SKBlendMode.SrcOver };
        p.Shader = SKShader.CreateRadialGradient(new SKPoint(x, y), r, [A(color, alpha), A(color, alpha * 0.45f), A(color, 0)],
            [0, 0.4f, 1], SKShaderTileMode.Clamp);
        c.DrawCircle(x, y, r, p);
    }

    public static void Slash(SKCanvas c, float x, float y, float size, float degrees, string color)
    {
        c.Save(); c.Translate(x, y); c.RotateDegrees(degrees); c.Scale(size / 100, size / 100);
        foreach (var (w, col, a) in new[] { (1.35f, color, 0.55f), (1f, color, 0.95f), (0.5f, "#ffffff", 1f) })
        {
            using var b = new SKPathBuilder();
            // Both curves share their end points, which makes a crescent. For w = 1 the control
            // points lie at -58 and -16, so the blade is 21 units thick in the middle; for w = 0.5
            // it is 10.5, and the white core stays inside the coloured one.
            b.MoveTo(-100, 20); b.QuadTo(0, -58 * (0.75f + 0.25f * w), 100, 20);
            b.QuadTo(0, -58 * (0.75f + 0.25f * w) + 42 * w, -100, 20); b.Close();
            using var path = b.Detach();
            using var p = new SKPaint
            {
                IsAntialias = true,
                Color = A(col, a),
                MaskFilter = w > 1 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 7) : null,
            };
            c.DrawPath(path, p);
        }
        c.Restore();
        // This comes after Restore because x, y and size are in the caller's coordinates and would
        // otherwise be moved and scaled twice.
        Glow(c, x, y, size * 0.8f, color, 0.35f);
    }

    /// <summary>Green crosses that rise out of rings of light.</summary>
    public static void Heal(SKCanvas c, float x, float foot, float t)
    {
        float a = Fade(t);
        Pool(c, x, foot, 74, "#7dff8a", 0.8f * a);
        Glow(c, x, foot - 40, 66, "#7dff8a", 0.35f * a);
        Ring(c, x, foot, 46 + 8 * t, 19 + 3 * t, 3, "#c8ffb0", 0.9f * a);
        Ring(c, x, foot, 34 + 28 * t, 14 + 12 * t, 1.5f, "#ffffff", 0.8f * a);
        var rnd = new Random(3);
        for (int i = 0; i < 16; i++)
        {
            // Each cross has its own phase, own, and climbs 108 units as that goes from 0 to 1.
            // The order of the NextDouble calls fixes the scatter, so a call put in between
            // rearranges all crosses.
            float px = x - 46 + 92 * (float)rnd.NextDouble(), own = (t + (float)rnd.NextDouble()) % 1, py = foot - 6 - 108 * own,
                s = 4 + 5 * (float)rnd.NextDouble(), shown = a * MathF.Sin(own * MathF.PI);
            Glow(c, px, py, s * 2.4f, "#a8ff9a", 0.7f * shown);
            using var p = new SKPaint { IsAntialias = true, Color = A("#3fb84a", shown) };
            c.DrawRoundRect(px - s - 1, py - s * 0.36f - 1, s * 2 + 2, s * 0.72f + 2, 1.5f, 1.5f, p);
            c.DrawRoundRect(px - s * 0.36f - 1, py - s - 1, s * 0.72f + 2, s * 2 + 2, 1.5f, 1.5f, p);
            p.Color = A("#f4ffe8", shown);
            c.DrawRoundRect(px - s, py - s * 0.36f, s * 2, s * 0.72f, 1, 1, p);
            c.DrawRoundRect(px - s * 0.36f, py - s, s * 0.72f, s * 2, 1, 1, p);
        }
    }

    /// <summary>Battle digits: white core, coloured lower half, dark edge.</summary>
    public static void Number(SKCanvas c, string text, float x, float y, float size, string top, string low, string edge, float tilt = 0)
    {
        c.Save(); c.Translate(x, y); c.RotateDegrees(tilt);
        // The text needs at least one character, since its first one picks the stroke widths
        // below: characters above 255 get thinner strokes.
        using var f = new SKFont(Library.Bold, size) { Embolden = true, ScaleX = 0.96f };
        float w = f.MeasureText(text);
        using var p = new SKPaint
        {
            IsAntialias = true,
            IsStroke = true,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeWidth = size * (text[0] > 255 ? 0.22f : 0.26f),
            Color = Skin.C(edge),
        };
        // The three passes must keep this order, as each covers part of the last. Half of a stroke
        // lies outside the letter: at size 50 the edge reaches 6.5 out and the white 3, which
        // leaves 3.5 of dark edge showing.
        c.DrawText(text, -w / 2, 0, SKTextAlign.Left, f, p);
        p.StrokeWidth = size * (text[0] > 255 ? 0.06f : 0.12f); p.Color = SKColors.White;
        c.DrawText(text, -w / 2, 0, SKTextAlign.Left, f, p);
        p.IsStroke = false;
        p.Shader = SKShader.CreateLinearGradient(new SKPoint(0, -size * 0.75f), new SKPoint(0, 0), [Skin.C(top), Skin.C(low)],
            null, SKShaderTileMode.Clamp);
        c.DrawText(text, -w / 2, 0, SKTextAlign.Left, f, p);
        c.Restore();
    }
}
