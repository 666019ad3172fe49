/*
 * Builds the night light of a thing from its day and night pictures. Panes picks the pixels that
 * still shine at night, Of blurs them into a warm haze on a canvas with a margin, and Seen crops
 * the result to what is visible. Since the crop moves the origin, Of also returns where the
 * thing's own picture starts in it, which callers need to lay the light over the thing.
 */
using Art;
using SkiaSharp;

namespace Content;

/// <summary>What shines at night: windows, lamps and fires, each with the light that it throws round itself.</summary>
internal static class Lights
{
    /// <summary>
    /// Margin in pixels on each side of the thing's picture, and also the size asked of the pool,
    /// so that the light can spread beyond the thing.
    /// </summary>
    private const int Reach = 100;

    /// <summary>The picture, and where in it that of the thing begins.</summary>
    public static (SKBitmap Picture, int X, int Y) Of(Thing thing)
    {
        var (footX, footY, width, height) = thing.Frame;
        using var picture = new SKBitmap(new SKImageInfo(width + 2 * Reach, height + 2 * Reach, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(picture);
        // From here on, drawing uses the coordinates of the thing's own picture.
        c.Translate(Reach, Reach);
        var (panes, middle) = Panes(thing);
        // Houses light up no more than their walls.
        if (thing.Kind is not ("house" or "windmill" or "airship"))
        {
            using var pool = Glow.Pool("#ffc05a", Reach);
            // Drawn twice, so that the half transparent pool grows stronger.
            for (int i = 0; i < 2; i++)
                c.DrawBitmap(pool, footX - Reach, footY - Reach * Glow.Flat, SKSamplingOptions.Default);
            Effects.Glow(c, middle.X, middle.Y, 46, "#ffd27a", 0.9f, add: false);
        }

        // The flames themselves move, and lie before their light.
        var isFire = thing.Frames.Count > 1;
        using var shining = SKImage.FromBitmap(panes);
        // A fire gets the wide blur alone. Other things also get a narrow one, and below the sharp
        // panes on top. The matrix dims green and blue, which warms the colour, and multiplies
        // alpha by the strength.
        foreach (var (blur, strength) in isFire ? [(10f, 3f)] : new[] { (10f, 3f), (3f, 1.4f) })
        {
            using var p = new SKPaint
            {
                ImageFilter = SKImageFilter.CreateBlur(blur, blur),
                ColorFilter = SKColorFilter.CreateColorMatrix([1, 0, 0, 0, 0, 0, 0.86f, 0, 0, 0, 0, 0, 0.6f, 0, 0, 0, 0, 0, strength, 0]),
            };
            c.DrawImage(shining, 0, 0, SKSamplingOptions.Default, p);
        }
        if (!isFire)
            c.DrawImage(shining, 0, 0, SKSamplingOptions.Default);
        panes.Dispose();
        var seen = Seen(picture);
        var cut = new SKBitmap(new SKImageInfo(seen.Width, seen.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var page = new SKCanvas(cut))
            page.DrawBitmap(picture, -seen.Left, -seen.Top, SKSamplingOptions.Default);
        // With seen.Left at 80 the thing begins at column 20. With 130 it begins at -30, left of
        // the crop, so callers must cope with negative values.
        return (cut, Reach - seen.Left, Reach - seen.Top);
    }

    private static SKRectI Seen(SKBitmap picture)
    {
        const int faint = 3;
        // Starts inside out, so that the first visible pixel sets all four sides. If none is found
        // the width stays negative, and one pixel is returned, as a bitmap can't be empty.
        var seen = new SKRectI(picture.Width, picture.Height, 0, 0);
        for (int y = 0; y < picture.Height; y++)
            for (int x = 0; x < picture.Width; x++)
                if (picture.GetPixel(x, y).Alpha > faint)
                    seen = new(Math.Min(seen.Left, x), Math.Min(seen.Top, y), Math.Max(seen.Right, x + 1), Math.Max(seen.Bottom, y + 1));
        return seen.Width > 0 ? seen : new(0, 0, 1, 1);
    }

    private static (SKBitmap Picture, SKPoint Middle) Panes(Thing thing)
    {
        const int dark = 110;
        var (day, night) = (thing.Picture.Bitmap, thing.Night);
        var panes = new SKBitmap(new SKImageInfo(day.Width, day.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var (sum, count) = (new SKPoint(), 0);
        for (int y = 0; y < day.Height; y++)
            for (int x = 0; x < day.Width; x++)
                if (night.GetPixel(x, y) is { Alpha: > 0, Red: > dark } at)
                {
                    // The colour comes from the day, the strength from the night's red: 150 gives
                    // alpha 80, and 238 or more gives the full 255.
                    panes.SetPixel(x, y, day.GetPixel(x, y).WithAlpha((byte)Math.Min(255, 2 * (at.Red - dark))));
                    (sum, count) = (sum + new SKPoint(x, y), count + 1);
                }
        // The mean position of the shining pixels. Without any, the divisor 1 avoids a division by
        // zero and the middle is 0,0.
        return (panes, new(sum.X / Math.Max(1, count), sum.Y / Math.Max(1, count)));
    }
}
