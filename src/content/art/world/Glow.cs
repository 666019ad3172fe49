/*
 * Paints a round pool of light, flattened as a circle on the ground is seen, that fades to nothing
 * at its rim.
 */
using SkiaSharp;

namespace Art;

/// <summary>Light that lies on the ground.</summary>
public static class Glow
{
    /// <summary>Height to width of a circle on the ground.</summary>
    public const float Flat = 46 / 64f;

    public static SKBitmap Pool(string color, int reach)
    {
        // The scale set below flattens circle and gradient together, and the height matches it: a
        // reach of 32 gives 64 x 46. The bitmap is handed over undisposed, to be released by the
        // caller.
        var picture = new SKBitmap(new SKImageInfo(2 * reach, (int)(2 * reach * Flat), SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(picture);
        c.Scale(1, Flat);
        var light = SKColor.Parse(color);
        using var p = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new(reach, reach), reach,
                [light.WithAlpha(120), light.WithAlpha(64), light.WithAlpha(20), light.WithAlpha(0)],
                [0, 0.35f, 0.7f, 1], SKShaderTileMode.Clamp),
        };
        c.DrawCircle(reach, reach, reach, p);
        return picture;
    }
}
