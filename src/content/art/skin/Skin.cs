/*
 * Holds the palette and the basic strokes from which the sprites are layered: filled and outlined
 * round rectangles, shadows, text and fitted pictures. Each method paints straight onto the canvas
 * it is given, so what is drawn later covers what came before. Colours travel as hex strings until
 * C turns them into Skia colours. Head clips to a circle and leaves the rest to Picture, which
 * shrinks large images through Halved first.
 */
using SkiaSharp;

namespace Art;

/// <summary>The interface skin: its colours and the strokes that all its parts are made of.</summary>
public static partial class Skin
{
    public static SKColor C(string hex, byte a = 255)
    {
        // Adding 0.5 before the cast rounds to the nearest step; a bare cast would turn 91.99 into
        // 91.
        var v = Mat.Hex(hex);
        return new SKColor((byte)(v.X * 255 + 0.5f), (byte)(v.Y * 255 + 0.5f), (byte)(v.Z * 255 + 0.5f), a);
    }

    public const string Ink = "#5c3d26", Soft = "#9a7b58", Edge = "#7d5233", Gilt = "#f3c767", PaperTop = "#fffaec",
        PaperLow = "#f7e9ca", Inset = "#ecdcb8";
    /// <summary>
    /// Indexed by quality: SpritePainter.Grade counts D as 1 up to S as 5 and clamps to 0 to 5, so
    /// six entries are needed.
    /// </summary>
    public static readonly string[] Quality = ["#b9a888", "#58b947", "#3a98e8", "#a864e6", "#f59a23", "#e9503c"];

    /// <summary>
    /// The gradient spans r, not the shape that is filled. Callers often pass the outer rectangle
    /// for an inset layer, which then shows only the middle of the run.
    /// </summary>
    public static SKShader Down(SKRect r, params string[] colors) =>
        SKShader.CreateLinearGradient(new SKPoint(0, r.Top), new SKPoint(0, r.Bottom), [.. colors.Select(s => C(s))],
            null, SKShaderTileMode.Clamp);

    /// <summary>
    /// A radius beyond half a side is scaled down by Skia, so a large one on a square gives a
    /// circle.
    /// </summary>
    public static void Fill(SKCanvas c, SKRect r, float radius, SKShader shader)
    {
        using var p = new SKPaint { IsAntialias = true, Shader = shader };
        c.DrawRoundRect(r, radius, radius, p);
    }

    public static void Fill(SKCanvas c, SKRect r, float radius, SKColor color)
    {
        using var p = new SKPaint { IsAntialias = true, Color = color };
        c.DrawRoundRect(r, radius, radius, p);
    }

    public static void Stroke(SKCanvas c, SKRect r, float radius, float width, SKColor color)
    {
        using var p = new SKPaint { IsAntialias = true, Color = color, IsStroke = true, StrokeWidth = width };
        r.Inflate(-width / 2, -width / 2);
        c.DrawRoundRect(r, radius - width / 2, radius - width / 2, p);
    }

    public static void Shadow(SKCanvas c, SKRect r, float radius, float blur, float dy, byte alpha)
    {
        using var p = new SKPaint
        {
            IsAntialias = true,
            Color = new SKColor(40, 20, 10, alpha),
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur),
        };
        // SKRect is a struct, so the caller's rectangle stays where it was.
        r.Offset(0, dy);
        c.DrawRoundRect(r, radius, radius, p);
    }

    public static SKRect In(SKRect r, float d) => new(r.Left + d, r.Top + d, r.Right - d, r.Bottom - d);

    /// <summary>
    /// The y is the baseline, which is why callers add a few pixels to the middle. An align of 0
    /// starts the text at x, 0.5 centres it and 1 ends it there; the result is the measured width
    /// without the outline.
    /// </summary>
    public static float Text(SKCanvas c, string s, float x, float y, float size, string color, string? outline = null,
        float align = 0, float width = 3)
    {
        using var f = new SKFont(Library.Bold, size) { Subpixel = true, Edging = SKFontEdging.Antialias };
        float w = f.MeasureText(s);
        x -= w * align;
        using var p = new SKPaint { IsAntialias = true, StrokeWidth = width, StrokeJoin = SKStrokeJoin.Round };
        // The outline goes first, because the fill then hides its inner half: a width of 5 shows
        // 2.5 around the letters.
        if (outline != null)
        {
            (p.IsStroke, p.Color) = (true, C(outline));
            c.DrawText(s, x, y, SKTextAlign.Left, f, p);
        }
        (p.IsStroke, p.Color) = (false, C(color));
        c.DrawText(s, x, y, SKTextAlign.Left, f, p);
        return w;
    }

    /// <summary>A head as it looks out of a round frame: hats, ears and shoulders end at its edge.</summary>
    public static void Head(SKCanvas c, SKImage head, SKRect r)
    {
        // The clip is a circle on the shorter side, while the picture is still fitted to all of r.
        float side = Math.Min(r.Width, r.Height);
        using var round = new SKRoundRect(SKRect.Create(r.MidX - side / 2, r.MidY - side / 2, side, side), side / 2);
        c.Save();
        c.ClipRoundRect(round, antialias: true);
        Picture(c, head, r);
        c.Restore();
    }

    public static void Picture(SKCanvas c, SKImage img, SKRect r)
    {
        // The smaller ratio lets the whole image fit: 200 by 100 in a square of 48 becomes 48 by
        // 24, centred.
        float k = Math.Min(r.Width / img.Width, r.Height / img.Height), w = img.Width * k, h = img.Height * k;
        var d = new SKRect(r.MidX - w / 2, r.MidY - h / 2, r.MidX + w / 2, r.MidY + h / 2);
        using var p = new SKPaint { IsAntialias = true };
        using var near = Halved(img, w, h);
        c.DrawImage(near ?? img, d, new SKSamplingOptions(SKCubicResampler.CatmullRom), p);
    }

    /// <summary>A picture that is more than twice as large as it is drawn, halved until it isn't: that keeps its fine lines.</summary>
    private static SKImage? Halved(SKImage img, float width, float height)
    {
        // The cast drops the fraction: 512 pixels drawn at 100 give log2 of 5.12, about 2.36, so
        // two halvings to 128. An enlarged image ends below 1 and is used as it is.
        var halves = (int)MathF.Log2(MathF.Min(img.Width / width, img.Height / height));
        if (halves < 1)
            return null;
        var small = new SKImageInfo(img.Width >> halves, img.Height >> halves, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = SKSurface.Create(small);
        canvas.Canvas.DrawImage(img, SKRect.Create(small.Width, small.Height),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest));
        // The snapshot outlives its surface; Picture disposes of it after drawing.
        return canvas.Snapshot();
    }
}
