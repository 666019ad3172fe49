/*
 * Draws an aura as two passes with the figure between them: glow, ground rings and the far motes
 * first, the near motes and rising sparks afterwards. Both passes work out the same eight motes
 * and split them by the sign of s. They therefore need equal x, foot, size and t, or a mote is
 * lost or doubled where it crosses over.
 */
using SkiaSharp;

namespace Art;

/// <summary>Light round a figure that wears it; t runs in a circle from 0 to 1. What lies
/// before the figure is drawn apart from what lies behind.</summary>
public static partial class Effects
{
    public static void AuraBehind(SKCanvas c, float x, float foot, float size, float t, string color)
    {
        float breath = 0.85f + 0.15f * MathF.Sin(t * MathF.Tau);
        Glow(c, x, foot - size * 0.9f, size * 1.25f * breath, color, 0.42f);
        for (int i = 0; i < 2; i++)
        {
            Ring(c, x, foot, size * (0.80f + 0.16f * i), size * (0.31f + 0.06f * i), 3 - i, i == 0 ? color : "#ffffff", 0.8f * breath);
        }
        for (int i = 0; i < 8; i++)
        {
            // Over one run of t each mote moves an eighth of the way round, into its neighbour's
            // place, so the circle closes without a jump.
            var (s, k) = MathF.SinCos((t + i) * MathF.Tau / 8);
            if (s < 0)
                Mote(c, x + k * size * 0.88f, foot + s * size * 0.34f, 5, color);
        }
    }

    public static void AuraBefore(SKCanvas c, float x, float foot, float size, float t, string color)
    {
        for (int i = 0; i < 8; i++)
        {
            var (s, k) = MathF.SinCos((t + i) * MathF.Tau / 8);
            if (s >= 0)
                Mote(c, x + k * size * 0.88f, foot + s * size * 0.34f, 6.5f, color);
        }
        var rnd = new Random(5);
        for (int i = 0; i < 12; i++)
        {
            // The fixed seed keeps each spark in its column from frame to frame; the sine below is
            // 0 at both ends of the rise and hides the wrap.
            float dx = ((float)rnd.NextDouble() - 0.5f) * size * 1.6f, rise = (t + (float)rnd.NextDouble()) % 1;
            Glow(c, x + dx, foot - rise * size * 1.9f, 5, color, 0.8f * MathF.Sin(rise * MathF.PI));
            Glow(c, x + dx, foot - rise * size * 1.9f, 2, "#ffffff", MathF.Sin(rise * MathF.PI));
        }
    }

    private static void Mote(SKCanvas c, float x, float y, float r, string color)
    {
        Glow(c, x, y, r * 2.2f, color, 0.8f);
        Glow(c, x, y, r * 0.9f, "#ffffff", 0.95f);
    }
}
