/*
 * Paints the lights of a win: turning rays, a soft glow, a medal and a pillar with rising stars.
 * Rays and Light share Fading, a white radial light that is gone at the rim, and differ only in
 * the shape they cut from it. Pillar is drawn anew for each moment t and remembers nothing, so the
 * caller drives its course.
 */
using SkiaSharp;

namespace Art;

/// <summary>What shines where somebody wins something. Rays and lights are white, so that windows can dye them.</summary>
internal static class Joy
{
    /// <summary>
    /// Even, so that broad and narrow beams still alternate where the circle closes.
    /// </summary>
    private const int Beams = 14;

    /// <summary>Broad and narrow beams by turns, which fade outwards.</summary>
    public static void Rays(SKCanvas c, SKRect r)
    {
        using var p = new SKPaint { IsAntialias = true, Shader = Fading(r, 0.95f, 0.55f) };
        // Each beam has a slot of about 25.7 degrees, of which a broad one fills 13.4 and a narrow
        // one 7.7.
        for (var i = 0; i < Beams; i++)
            c.DrawArc(r, i * 360f / Beams, 360f / Beams * (i % 2 == 0 ? 0.52f : 0.3f), true, p);
    }

    public static void Light(SKCanvas c, SKRect r)
    {
        using var p = new SKPaint { IsAntialias = true, Shader = Fading(r, 1, 0.5f) };
        c.DrawOval(r, p);
    }

    /// <summary>A disc that is brighter than any picture on it, in a gilt ring.</summary>
    public static void Medal(SKCanvas c, SKRect r)
    {
        var disc = Skin.In(r, 6);
        // The shadow goes first and each disc covers the middle of the last, which leaves rings of
        // brown, gold and brown round the light.
        Skin.Shadow(c, disc, disc.Width / 2, 5, 3, 90);
        Skin.Fill(c, disc, disc.Width / 2, Skin.Down(disc, "#b8742a", "#7a4514"));
        Skin.Fill(c, Skin.In(disc, 2.5f), disc.Width / 2, Skin.Down(disc, "#fff0b0", "#f0a02c"));
        Skin.Fill(c, Skin.In(disc, 9), disc.Width / 2, Skin.C("#b8742a"));
        using var p = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateRadialGradient(new(r.MidX, r.MidY - r.Height * 0.1f), r.Width * 0.45f,
                [SKColors.White, Skin.C("#fff9e8"), Skin.C("#ffe6b0")], [0, 0.6f, 1], SKShaderTileMode.Clamp),
        };
        c.DrawOval(Skin.In(disc, 10.5f), p);
    }

    /// <summary>A pillar of light in which stars rise round whoever has grown.</summary>
    public static void Pillar(SKCanvas c, float x, float ground, float t)
    {
        const float half = 46, high = 146;
        // t runs from 0 to 1: the light grows from nothing, is full at 0.5 and is gone at 1.
        // Outside that range the sine turns negative, which is no alpha.
        var strength = MathF.Sin(t * MathF.PI);
        using var across = SKShader.CreateLinearGradient(new(x - half, 0), new(x + half, 0),
            [Gold(0), Gold(0.75f * strength), Clear(0.85f * strength), Gold(0.75f * strength), Gold(0)], null, SKShaderTileMode.Clamp);
        using var upwards = SKShader.CreateLinearGradient(new(0, ground), new(0, ground - high), [Clear(1), Clear(0.7f), Clear(0)],
            null, SKShaderTileMode.Clamp);
        // DstIn keeps the colours of "across" and multiplies them by the alpha of "upwards", so
        // the pillar fades to both sides and to the top. With the two swapped the gold would be
        // lost.
        using var light = new SKPaint { Shader = SKShader.CreateCompose(across, upwards, SKBlendMode.DstIn) };
        c.DrawRect(x - half, ground - high, 2 * half, high, light);
        for (var i = 0; i < 6; i++)
        {
            // The stars are a sixth of the way apart, and one that reaches the top starts again at
            // the ground: at t = 0.5 star 3 is back at 0. On its way up a star shrinks from 24
            // towards 12.
            var (rise, angle) = ((t + i / 6f) % 1, i * 2.1f + 2 * t);
            var side = 24 * (1 - 0.5f * rise);
            Skin.Picture(c, Library.Icon("⭐"),
                SKRect.Create(x + 50 * MathF.Cos(angle) - side / 2, ground - 8 - 118 * rise - side / 2, side, side));
        }
    }

    private static SKColor Gold(float alpha) => Skin.C("#ffd45e", (byte)(255 * alpha));

    private static SKShader Fading(SKRect r, float within, float half) => SKShader.CreateRadialGradient(new(r.MidX, r.MidY), r.Width / 2,
        [Clear(within), Clear(half), Clear(0)], [0, 0.5f, 1], SKShaderTileMode.Clamp);

    /// <summary>
    /// Takes 0 to 1: 0.5 gives 127, as the fraction is cut off. More than 1 would not fit a byte.
    /// </summary>
    private static SKColor Clear(float alpha) => SKColors.White.WithAlpha((byte)(255 * alpha));
}
