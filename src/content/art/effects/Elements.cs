/*
 * Draws the strikes, shields, casting signs and smoke of a fight, each as one still picture for a
 * given t; the caller makes the motion by calling again with a larger t. Most strikes lay a Pool
 * on the ground first, then build their body from Shape, Tongue, Stone or strokes, and scatter
 * small lights last, so later layers cover earlier ones. Fade gives many of them a common rise and
 * fall of strength. No state is kept between calls: random scatter starts from a seed chosen anew
 * in each call, which keeps every part on its own path from frame to frame.
 */
using SkiaSharp;

namespace Art;

/// <summary>Each element strikes in a shape of its own, with its light on the ground;
/// t runs from 0 to 1, (x, y) is the middle of the figure that is hit.</summary>
public static partial class Effects
{
    /// <summary>
    /// Climbs to 1 by t = 0.15, holds until 0.6, then falls in a straight line to 0 at t = 1; t =
    /// 0.075 and t = 0.8 both give 0.5. Past 1 it stays at 0, and below 0 it turns negative, which
    /// A clamps to nothing.
    /// </summary>
    private static float Fade(float t) => t < 0.15f ? t / 0.15f : t > 0.6f ? Math.Max(0, (1 - t) / 0.4f) : 1;

    /// <summary>
    /// Fills one closed outline through the points in the order given; at least one point is
    /// needed, because the first is read without a check. A blur of 0 leaves the edge sharp.
    /// </summary>
    private static void Shape(SKCanvas c, string color, float alpha, float blur, params ReadOnlySpan<(float X, float Y)> points)
    {
        using var b = new SKPathBuilder();
        b.MoveTo(points[0].X, points[0].Y);
        foreach (var (x, y) in points[1..])
            b.LineTo(x, y);
        b.Close();
        using var path = b.Detach();
        using var p = new SKPaint
        {
            IsAntialias = true,
            Color = A(color, alpha),
            MaskFilter = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null,
        };
        c.DrawPath(path, p);
    }

    private static void Ring(SKCanvas c, float x, float y, float rx, float ry, float width, string color, float alpha)
    {
        using var p = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = width, Color = A(color, alpha) };
        c.DrawOval(x, y, rx, ry, p);
    }

    /// <summary>Light that lies on the ground.</summary>
    private static void Pool(SKCanvas c, float x, float foot, float r, string color, float alpha)
    {
        c.Save();
        c.Translate(x, foot);
        // Squashing the canvas turns the round glow into a flat oval. It is drawn with add off so
        // that a dark colour works as a shadow, as Stones uses it before the boulder lands.
        c.Scale(1, 0.42f);
        Glow(c, 0, 0, r, color, alpha, add: false);
        c.Restore();
    }

    /// <summary>A flame or a jet: broad below, bent towards its tip.</summary>
    private static void Tongue(SKCanvas c, float x, float foot, float w, float h, float lean, string color, float alpha)
    {
        using var b = new SKPathBuilder();
        b.MoveTo(x - w * 0.7f, foot);
        // The foot spans 0.7 w to each side of x and the two curves meet at the tip, (x + lean,
        // foot - h). The last curve bulges 0.4 w below the foot, so the base looks round.
        b.CubicTo(x - w * 1.7f, foot - h * 0.40f, x + lean * 0.3f + w * 0.2f, foot - h * 0.55f, x + lean, foot - h);
        b.CubicTo(x + lean * 0.8f + w * 0.9f, foot - h * 0.62f, x + w * 1.6f, foot - h * 0.36f, x + w * 0.7f, foot);
        b.QuadTo(x, foot + w * 0.8f, x - w * 0.7f, foot);
        b.Close();
        using var path = b.Detach();
        using var p = new SKPaint
        {
            IsAntialias = true,
            Color = A(color, alpha),
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 0.9f),
        };
        c.DrawPath(path, p);
    }

    /// <summary>Tongues side by side, the middle ones highest and last, each in all colours from the outside in.</summary>
    private static void Tongues(SKCanvas c, float x, float foot, float size, float high, float spread, float t, float alpha,
        params ReadOnlySpan<string> colors)
    {
        // Colours are the outer loop, so one colour is laid over all five tongues before the next,
        // and neighbours melt into one fire instead of showing edges against each other.
        for (int k = 0; k < colors.Length; k++)
            foreach (int i in (ReadOnlySpan<int>)[-2, 2, -1, 1, 0])
            {
                // Each further colour shrinks by 0.22 of the full size, so the fourth stands at
                // 0.34. With size 60, high 1.9 and no sway, the middle tongue is about 120 tall in
                // the first colour and the outermost about 60. The term i * 2.1f puts the tongues
                // out of step.
                float inner = 1 - 0.22f * k, sway = MathF.Sin(t * 16 + i * 2.1f),
                    h = size * high * (1.2f - 0.3f * Math.Abs(i)) * (0.88f + 0.14f * sway) * inner;
                // Skips tongues too low to see, and with them a sixth colour, whose scale would be
                // below 0.
                if (h > 2)
                    Tongue(c, x + i * size * 0.36f, foot + 3 - Math.Abs(i) * 3, size * 0.33f * inner, h,
                        i * size * spread * high * inner + sway * size * 0.16f, colors[k], alpha);
            }
    }

    /// <summary>Flames that shoot up round somebody; t = 0.3 is their height.</summary>
    public static void Fire(SKCanvas c, float x, float foot, float size, float t)
    {
        // The power below 1 makes the flames shoot up fast and sink slowly: the peak of 1.9 comes
        // near t = 0.24. The 0.04 gives them about half their height at t = 0 already, and the
        // clamp keeps the argument within 0 to 1, so high ends at about 0.
        float a = Fade(t), high = 1.9f * MathF.Sin(MathF.PI * MathF.Pow(Math.Clamp(t + 0.04f, 0, 1), 0.55f));
        Pool(c, x, foot, size * 1.7f, "#ff7a1e", 0.95f * a);
        Glow(c, x, foot - size * 0.8f, size * 1.5f, "#ff8a2e", 0.45f * a);
        Tongues(c, x, foot, size, high, 0.07f, t, Math.Min(1, a * 1.3f), "#d8331c", "#ff7a22", "#ffc23a", "#fff4c0");
        // The fireball lives only in the first 0.6 of the time. Its own clock is stretched to
        // reach 1 just then, where Blaze has faded to nothing, so it leaves without a jump.
        if (t < 0.6f)
            Blaze(c, x, foot - size * (0.75f + 0.5f * t), size * 0.8f, t / 0.6f);
        var rnd = new Random(9);
        for (int i = 0; i < 22; i++)
        {
            // Embers go round 1.4 times as fast as t and start again at the foot; their light
            // reaches 0 at the top, so the wrap is not seen there.
            float own = (t * 1.4f + (float)rnd.NextDouble()) % 1, px = x + ((float)rnd.NextDouble() - 0.5f) * size * (1.6f + own),
                py = foot - own * size * 2.5f, k = (1.6f + 2.4f * (float)rnd.NextDouble()) * (1 - 0.5f * own);
            Glow(c, px, py, k * 3, "#ff9a2a", 0.8f * a * (1 - own));
            Glow(c, px, py, k, "#fff6c8", a * (1 - own * own));
        }
    }

    /// <summary>Soft clouds of fire, one layer on the other, that come apart.</summary>
    private static void Blaze(SKCanvas c, float x, float y, float size, float t)
    {
        foreach (var (color, scale, spread) in new[]
        {
            ("#d8331c", 1f, 1f), ("#ff7a22", 0.80f, 0.86f), ("#ffc23a", 0.58f, 0.72f), ("#fff4c0", 0.34f, 0.55f),
        })
        {
            // The seed is set again for each colour, so all four layers get the same run of cloud
            // sizes, and the brighter, smaller clouds sit within the darker ones.
            var rnd = new Random(5);
            using var p = new SKPaint
            {
                IsAntialias = true,
                Color = A(color, 0.95f * (1 - t * t)),
                MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, size * 0.03f),
            };
            for (int i = 0; i < 17; i++)
            {
                // Each cloud is turned about 137.5 degrees from the last, and its distance grows
                // with the square root of i, which spreads the clouds evenly with no visible
                // spokes. Later ones are also lifted, by up to 0.28 of the size.
                float turn = i * 2.39996f, r = size * spread * (0.25f + 0.62f * MathF.Sqrt(i / 17f)) * (0.6f + 0.7f * t),
                    k = size * scale * (0.20f + 0.20f * (float)rnd.NextDouble()) * (1 - 0.35f * t);
                c.DrawCircle(x + MathF.Cos(turn) * r, y + MathF.Sin(turn) * r * 0.78f - size * 0.30f * (i / 17f), k, p);
            }
            c.DrawCircle(x, y, size * scale * 0.62f * (1 - 0.5f * t), p);
        }
    }

    /// <summary>A jet that bursts out of the ground, falls apart, and leaves rings.</summary>
    public static void Water(SKCanvas c, float x, float foot, float size, float t)
    {
        float a = Fade(t), high = 1.75f * MathF.Sin(MathF.PI * MathF.Pow(Math.Clamp(t + 0.04f, 0, 1), 0.6f));
        Pool(c, x, foot, size * 1.7f, "#3aa8f0", 0.9f * a);
        for (int i = 0; i < 3; i++)
        {
            // The rings start a sixth of the time apart and finish at about t = 0.67, 0.83 and 1.
            // A ring whose turn has not come waits at its smallest width, and a finished one has
            // alpha 0.
            float own = Math.Clamp(t * 1.5f - i * 0.25f, 0, 1);
            Ring(c, x, foot, size * (0.5f + 1.15f * own), size * (0.21f + 0.48f * own), 4 - 3 * own, "#e4f8ff", (1 - own) * a);
        }
        Tongues(c, x, foot, size, high, 0.19f, t * 0.5f, Math.Min(0.95f, a * 1.2f), "#1f78cc", "#46aaf0", "#9adcff", "#f2fcff");
        var rnd = new Random(8);
        for (int i = 0; i < 20; i++)
        {
            // A drop is thrown up and falls back under a constant pull: it is level with the foot
            // again at t = up / 4.6, about 0.70 for the slowest, while the fastest are still in
            // the air at the end.
            float wide = ((float)rnd.NextDouble() - 0.5f) * 3.3f, up = 3.2f + 2.6f * (float)rnd.NextDouble(),
                r = size * (0.05f + 0.07f * (float)rnd.NextDouble()), px = x + wide * size * t, py = foot - size * (up * t - 4.6f * t * t);
            // Drops that have sunk well below the foot are left out. The test comes after all
            // three random values are drawn, so a skipped drop does not change the paths of those
            // after it.
            if (py > foot + size * 0.3f)
                continue;
            using var p = new SKPaint { IsAntialias = true, Color = A("#2f8fe0", a) };
            c.DrawCircle(px, py, r + 1, p);
            p.Color = A("#a8e4ff", a);
            c.DrawCircle(px, py, r, p);
            p.Color = A("#ffffff", a);
            c.DrawCircle(px - r * 0.3f, py - r * 0.3f, r * 0.4f, p);
        }
    }

    /// <summary>Rings on the ground that close in on a point, and an arrow that swings over it; t runs in a circle.</summary>
    public static void Target(SKCanvas c, float x, float foot, float size, float t, string color)
    {
        const float flat = 0.5f;
        for (int i = 0; i < 2; i++)
        {
            // The two rings are half a round apart and shrink from the full size to 0.35 of it. At
            // t = 0.25 they stand at 0.84 and 0.51 of the size. The sine makes each invisible when
            // it jumps back out.
            float own = (t + i * 0.5f) % 1, r = size * (1 - 0.65f * own), a = MathF.Sin(own * MathF.PI);
            Ring(c, x, foot, r, r * flat, 6, "#6b4a1e", 0.35f * a);
            Ring(c, x, foot, r, r * flat, 3, color, a);
        }
        // The arrow's tip swings between 6 and 6 + 0.32 * size above the foot, one full swing per
        // round of t, so it joins up at the ends.
        float tip = foot - 6 - size * 0.16f * (1 + MathF.Sin(t * MathF.Tau)), w = size * 0.3f, h = size * 0.42f;
        Shape(c, "#6b4a1e", 0.9f, 0, (x, tip + 3), (x - w - 3, tip - h - 2), (x + w + 3, tip - h - 2));
        Shape(c, color, 1, 0, (x, tip), (x - w, tip - h), (x + w, tip - h));
    }

    /// <summary>A star of rays, as a blow leaves it.</summary>
    public static void Burst(SKCanvas c, float x, float y, float size, float t, string color, int rays = 8)
    {
        float far = size * (0.45f + 0.6f * t), a = Fade(t);
        Glow(c, x, y, size * 1.1f, color, 0.55f * a);
        for (int i = 0; i < rays; i++)
        {
            // Even rays are long and odd ones short. An even number of rays keeps them alternating
            // all the way round; with 7, rays 6 and 0 would be two long neighbours.
            float turn = i * MathF.Tau / rays + 0.3f, length = far * (i % 2 == 0 ? 1.15f : 0.75f), w = size * 0.10f * (1 - 0.6f * t);
            var (s, k) = MathF.SinCos(turn);
            // The broad end of each ray leaves the middle slowly at first, then faster, so the
            // star hollows out. At size 100 and t = 0.5 it is 22.5 from the middle, while the long
            // tips are at about 86.
            float near = size * 0.9f * t * t;
            Shape(c, color, a, 1.5f, (x + k * near - s * w, y + s * near + k * w), (x + k * length, y + s * length),
                (x + k * near + s * w, y + s * near - k * w));
            Shape(c, "#ffffff", a, 0, (x + k * near - s * w * 0.4f, y + s * near + k * w * 0.4f),
                (x + k * length * 0.8f, y + s * length * 0.8f), (x + k * near + s * w * 0.4f, y + s * near - k * w * 0.4f));
        }
    }

    public static void Ice(SKCanvas c, float x, float y, float size, float t)
    {
        // The crystals reach their full height at t = 0.4, well before Fade begins to take them
        // away at 0.6.
        float grow = Math.Min(1, t * 2.5f), a = Fade(t);
        Pool(c, x, y + size * 0.9f, size * 1.7f, "#8fdcff", 0.95f * a);
        Glow(c, x, y, size * 1.4f, "#7fd4ff", 0.5f * a);
        // Runs from the outside in, so that the tall middle crystal covers its neighbours; they
        // overlap because each is 0.42 of the size wide and they stand only 0.25 apart.
        foreach (int i in (ReadOnlySpan<int>)[-3, 3, -2, 2, -1, 1, 0])
        {
            // At full growth the middle crystal is 1.75 sizes high and the outermost 0.85. The tip
            // is shifted by 0.16 h for each step from the middle, so the cluster fans out. Here y
            // is the middle of the figure, hence the 0.9 down to the ground.
            float h = size * (1.75f - 0.30f * Math.Abs(i)) * grow, w = size * 0.21f, bx = x + i * size * 0.25f,
                by = y + size * 0.9f - 2 * Math.Abs(i), tx = bx + i * 0.16f * h;
            Shape(c, "#2f86cc", 0.95f * a, 0, (bx - w, by), (tx - w * 0.55f, by - h * 0.72f), (tx, by - h),
                (tx + w * 0.55f, by - h * 0.72f), (bx + w, by));
            // The light face ends just right of the middle and leaves the dark shape showing as
            // the shaded side; the white strip then goes on its left edge.
            Shape(c, "#a8e6ff", 0.95f * a, 0, (bx - w * 0.8f, by), (tx - w * 0.45f, by - h * 0.72f), (tx, by - h),
                (tx, by - h * 0.66f), (bx + w * 0.1f, by));
            Shape(c, "#ffffff", 0.8f * a, 0, (bx - w * 0.6f, by), (tx - w * 0.35f, by - h * 0.70f),
                (tx - w * 0.1f, by - h * 0.74f), (bx - w * 0.3f, by));
        }
        Sparks(c, x, y, size * 1.2f, t, "#d8f6ff", 12);
    }

    /// <summary>A bolt that strikes thrice, each time on a way of its own.</summary>
    public static void Lightning(SKCanvas c, float x, float foot, float size, float t)
    {
        // Time is cut into eight steps taken in groups of three: two bright, one dim. Steps 0, 1,
        // 3 and 4 are bright, 2 and 5 dim, and from t = 0.75 on the last bolt only glows at 0.4 of
        // Fade.
        int stroke = (int)(t * 8);
        float a = t < 0.75f && stroke % 3 != 2 ? 1 : 0.4f * Fade(t);
        Pool(c, x, foot, size * 1.9f, "#ffd83a", a);
        Pool(c, x, foot, size * 0.8f, "#ffffff", a);
        Glow(c, x, foot - size * 0.5f, size * 1.3f, "#ffe45a", 0.5f * a);
        foreach (var (w, color, alpha) in new[] { (15f, "#f59a1a", 0.45f), (8f, "#ffd83a", 0.95f), (3.4f, "#ffffff", 1f) })
        {
            // The seed changes once per group, from 7 to 8 to 9, so each strike has its own way.
            // It is made anew inside the loop because the wide glow, the yellow and the white core
            // must all follow the same bends.
            var way = new Random(stroke / 3 + 7);
            using var p = new SKPaint
            {
                IsAntialias = true,
                IsStroke = true,
                StrokeWidth = w,
                StrokeJoin = SKStrokeJoin.Miter,
                Color = A(color, alpha * a),
            };
            using var b = new SKPathBuilder();
            b.MoveTo(x + size * 0.35f, foot - size * 3.1f);
            for (int i = 1; i <= 7; i++)
            {
                // The last point drops its sideways shift and has height 0, so the bolt ends
                // exactly at (x, foot).
                float px = x + (i == 7 ? 0 : size * 0.95f * ((float)way.NextDouble() - 0.5f)), py = foot - size * 3.1f * (1 - i / 7f);
                b.LineTo(px, py);
                if (i is 2 or 4)
                {
                    b.LineTo(px + size * (i == 2 ? 0.7f : -0.6f), py + size * 0.55f);
                    // Goes back to the trunk after a side branch; without this the bolt would
                    // carry on from the end of the branch.
                    b.MoveTo(px, py);
                }
            }
            using var path = b.Detach();
            c.DrawPath(path, p);
        }
        Sparks(c, x, foot - size * 0.2f, size * 1.3f, t, "#fff3a0", 18);
    }

    /// <summary>A whirl from the ground up, through which blades of air cut.</summary>
    public static void Whirl(SKCanvas c, float x, float foot, float size, float t, string color, string edge)
    {
        float a = Fade(t);
        Pool(c, x, foot, size * 1.6f, color, 0.9f * a);
        Glow(c, x, foot - size * 0.9f, size * 1.3f, color, 0.3f * a);
        for (int i = 0; i < 9; i++)
        {
            // Nine flat arcs are stacked from the ground to 2.1 sizes up and widen from 0.3 to
            // 1.15 of the size, which gives a funnel. They make two and a half turns over the run,
            // each 55 degrees ahead of the one below, so the gaps in the arcs wind upwards.
            float h = i / 8f, w = size * (0.3f + 0.85f * h), at = foot - h * size * 2.1f, turn = t * 900 + i * 55;
            using var p = new SKPaint { IsAntialias = true, IsStroke = true, StrokeCap = SKStrokeCap.Round };
            foreach (var (more, tone, part) in new[] { (3f, edge, 0.55f), (0f, i % 2 == 0 ? color : "#ffffff", 0.95f) })
            {
                (p.StrokeWidth, p.Color) = (4 + 4 * h + more, A(tone, part * a));
                c.DrawArc(new SKRect(x - w, at - w * 0.3f, x + w, at + w * 0.3f), turn % 360, 215, false, p);
            }
        }
    }

    private static void Wind(SKCanvas c, float x, float foot, float size, float t)
    {
        Whirl(c, x, foot, size, t, "#7fe8c0", "#2a8a78");
        for (int i = 0; i < 3; i++)
        {
            // Each blade has its own clock: they start at about t = 0, 0.17 and 0.34 and cross in
            // a little over half the time. Even ones go from right to left, the odd one from left
            // to right.
            float own = t * 1.9f - i * 0.32f;
            if (own is > 0 and < 1)
                Slash(c, x + size * (1 - 2 * own) * (i % 2 == 0 ? 0.6f : -0.6f), foot - size * (0.6f + 0.45f * i), size * 1.15f,
                    i % 2 == 0 ? -50 : 40, "#49d0a4");
        }
    }

    private static void Stone(SKCanvas c, float x, float y, float r, float turn, float alpha)
    {
        var corners = new (float X, float Y)[8];
        for (int i = 0; i < corners.Length; i++)
        {
            var (s, k) = MathF.SinCos(turn + i * MathF.Tau / corners.Length);
            // Makes the outline uneven by up to 16 percent. It depends on r, so stones of
            // different size differ in form, but a stone whose r changed during its flight would
            // wobble; turning it only needs turn.
            float far = r * (0.92f + 0.08f * MathF.Sin(i * 2.7f + r));
            corners[i] = (k * far, s * far * 0.92f);
        }

        // The shift is not turned along with the corners, so the light keeps coming from the upper
        // left while a stone rolls. For r = 10 the brightest facet sits 2.8 left and 3.4 above the
        // middle.
        void Facet(string color, float scale, float dx, float dy) =>
            Shape(c, color, alpha, 0, [.. corners.Select(p => (x + p.X * scale + dx * r, y + p.Y * scale + dy * r))]);
        Facet("#4a3f38", 1.08f, 0, 0);
        Facet("#85766a", 1, 0, 0);
        Facet("#b5a492", 0.72f, -0.16f, -0.18f);
        Facet("#dccdb6", 0.36f, -0.28f, -0.34f);
    }

    /// <summary>Stones round somebody's feet.</summary>
    private static void Rubble(SKCanvas c, float x, float foot, float size)
    {
        // Laid from the outside in, with the outer stones up to 9 higher, so the middle ones lie
        // in front. The remainder mixes the sizes without a Random: from left to right the factors
        // are 0, 3, 2, 1, 0, 3, 2.
        foreach (int i in (ReadOnlySpan<int>)[-3, 3, -2, 2, -1, 1, 0])
            Stone(c, x + i * size * 0.3f, foot + 2 - Math.Abs(i) * 3, size * (0.16f + 0.06f * ((i + 3) * 3 % 4)), i, 1);
    }

    /// <summary>A boulder that comes down with smaller ones, and the dust of it.</summary>
    public static void Stones(SKCanvas c, float x, float foot, float size, float t)
    {
        const float lands = 0.34f;
        float a = t > 0.75f ? (1 - t) * 4 : 1, after = Math.Clamp((t - lands) / (1 - lands), 0, 1);
        // Until the boulder lands the pool is its dark shadow, which widens from 0.7 to 1.8 sizes
        // as it nears; from then on it is the warm glow of the impact.
        Pool(c, x, foot, size * (0.7f + 1.1f * Math.Min(1, t / lands)), t < lands ? "#3a2c20" : "#e8a850", (t < lands ? 0.55f : 0.9f) * a);
        var rnd = new Random(4);
        for (int i = 0; i < 10; i++)
        {
            // Each small stone waits up to 0.24 and then falls for 0.34, so the last is down by t
            // = 0.58, after the boulder. While it waits, fall is 0 and so is its alpha.
            float dx = ((float)rnd.NextDouble() - 0.5f) * size * 2.6f, wait = 0.24f * (float)rnd.NextDouble(),
                fall = Math.Clamp((t - wait) / lands, 0, 1), r = size * (0.13f + 0.14f * (float)rnd.NextDouble());
            Stone(c, x + dx, foot + MathF.Abs(dx) * 0.12f - r - (1 - fall * fall) * size * 2.5f, r, i + 4 * fall,
                a * Math.Min(1, 4 * fall));
        }
        float drop = Math.Clamp(t / lands, 0, 1);
        // One minus the square of drop gives a fall that speeds up: halfway through the time the
        // boulder still has three quarters of its way to go. It comes after the small stones and
        // so covers them.
        Stone(c, x, foot - size * 0.62f - (1 - drop * drop) * size * 1.6f, size * 0.68f, 0.4f + drop, a * Math.Min(1, 3 * drop));
        if (t < lands)
            return;
        for (int i = 0; i < 12; i++)
        {
            var (s, k) = MathF.SinCos(i * MathF.Tau / 12);
            // The square root drives the dust out quickly at first and then lets it slow, while
            // its alpha falls evenly to 0.
            float far = size * (0.75f + 0.9f * MathF.Sqrt(after));
            using var p = new SKPaint
            {
                IsAntialias = true,
                Color = A("#e4d2b0", 0.75f * (1 - after)),
                MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 3),
            };
            c.DrawCircle(x + k * far, foot + s * far * 0.36f - size * 0.25f * after, size * (0.2f + 0.16f * after), p);
        }
    }

    /// <summary>Bubbles that rise and burst: water, poison, sleep.</summary>
    public static void Bubbles(SKCanvas c, float x, float y, float size, float t, string color)
    {
        Glow(c, x, y + size * 0.2f, size * 1.3f, color, 0.4f * Fade(t));
        var rnd = new Random(8);
        for (int i = 0; i < 16; i++)
        {
            // A bubble starts somewhere in the first half and lives for half the run, so all are
            // done by t = 1. With start = 0.25 it is halfway up at t = 0.5. Those outside their
            // time are skipped only after their random values are drawn, which keeps the others in
            // place.
            float dx = ((float)rnd.NextDouble() - 0.5f) * size * 1.8f, start = (float)rnd.NextDouble() * 0.5f,
                r = size * (0.08f + 0.14f * (float)rnd.NextDouble()), own = (t - start) * 2;
            if (own is < 0 or > 1)
                continue;
            float py = y + size * 0.8f - own * size * 1.5f;
            using var p = new SKPaint { IsAntialias = true, Color = A(color, 0.75f * (1 - own * 0.5f)) };
            c.DrawCircle(x + dx, py, r, p);
            p.Color = A("#ffffff", 0.85f);
            c.DrawCircle(x + dx - r * 0.35f, py - r * 0.35f, r * 0.28f, p);
        }
    }

    /// <summary>A round shield of light before the figure.</summary>
    public static void Shield(SKCanvas c, float x, float y, float size, float t, string color)
    {
        float pulse = 0.75f + 0.25f * MathF.Sin(t * MathF.Tau);
        using (var p = new SKPaint { IsAntialias = true })
        {
            // The gradient is a circle of radius size, but the oval is only 0.86 as wide. The
            // bright rim therefore shows at top and bottom, and the sides end before it; the Ring
            // below gives the whole edge an even line.
            p.Shader = SKShader.CreateRadialGradient(new SKPoint(x, y), size,
                [A(color, 0.04f), A(color, 0.12f), A(color, 0.6f * pulse), A("#ffffff", 0.5f)],
                [0, 0.6f, 0.94f, 1], SKShaderTileMode.Clamp);
            c.DrawOval(x, y, size * 0.86f, size, p);
        }
        Ring(c, x, y, size * 0.86f, size, 2, "#ffffff", 0.7f * pulse);
        using var shine =
            new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 5, StrokeCap = SKStrokeCap.Round, Color = A("#ffffff", 0.7f) };
        c.DrawArc(new SKRect(x - size * 0.66f, y - size * 0.8f, x + size * 0.66f, y + size * 0.8f), 200 + 20 * t, 50, false, shine);
    }

    /// <summary>A wide dome on the ground.</summary>
    public static void Ward(SKCanvas c, float x, float y, float wide, string color)
    {
        float deep = wide * 0.46f, high = wide * 0.62f;
        using (var p = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateLinearGradient(new SKPoint(0, y - high), new SKPoint(0, y + deep),
                [A("#ffffff", 0.42f), A(color, 0.10f), A(color, 0.34f)], [0, 0.45f, 1], SKShaderTileMode.Clamp),
        })
        {
            using var b = new SKPathBuilder();
            // The dome is two half ovals that meet along y: the upper one is its vault, the lower
            // one the near half of its ground. For wide = 100 it reaches 62 above y and 46 below.
            b.AddArc(new SKRect(x - wide, y - high, x + wide, y + high), 180, 180);
            b.AddArc(new SKRect(x - wide, y - deep, x + wide, y + deep), 0, 180);
            using var dome = b.Detach();
            c.DrawPath(dome, p);
        }
        Ring(c, x, y, wide * 0.98f, deep * 0.98f, 4, color, 0.9f);
        Ring(c, x, y, wide * 0.90f, deep * 0.90f, 1.5f, "#ffffff", 0.9f);
        for (int i = 0; i < 12; i++)
        {
            var (s, k) = MathF.SinCos(i * MathF.Tau / 12);
            Mote(c, x + k * wide * 0.94f, y + s * deep * 0.94f, 4, color);
        }
    }

    /// <summary>Rings and a pillar of light that rise from the ground.</summary>
    public static void Rise(SKCanvas c, float x, float foot, float size, float t, string color)
    {
        float a = Fade(t);
        for (int i = 0; i < 7; i++)
        {
            // Seven columns, each narrower than the last, lie over one another. Since they add up,
            // the light grows from 0.13 at the rim to about 0.91 along the middle, without any
            // sharp edge to the pillar.
            float w = size * (0.68f - 0.09f * i);
            using var p = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Plus };
            p.Shader = SKShader.CreateLinearGradient(new SKPoint(0, foot), new SKPoint(0, foot - size * 2.3f),
                [A(color, 0.13f * a), A(color, 0)], null, SKShaderTileMode.Clamp);
            c.DrawRoundRect(x - w, foot - size * 2.3f, w * 2, size * 2.3f + w * 0.35f, w, w * 0.35f, p);
        }
        for (int i = 0; i < 3; i++)
        {
            // The rings are a third of a round apart and thin out to alpha 0 at the top, which
            // hides their return to the ground.
            float own = (t * 1.6f + i / 3f) % 1;
            Ring(c, x, foot - own * size * 1.7f, size * (0.9f - 0.25f * own), size * (0.34f - 0.1f * own), 4 * (1 - own) + 1,
                i == 1 ? "#ffffff" : color, a * (1 - own));
        }
        Sparks(c, x, foot - size * 0.8f, size, t, "#fffbe0", 16);
    }

    /// <summary>Power that gathers round somebody who is about to use a skill.</summary>
    public static void Cast(SKCanvas c, float x, float foot, float size, float t, string color)
    {
        float a = Fade(t), wide = size * (1.15f - 0.45f * t);
        Glow(c, x, foot - size * 0.7f, size * 1.2f, color, 0.35f * a);
        Ring(c, x, foot, wide, wide * 0.42f, 3.5f, color, a);
        Ring(c, x, foot, wide * 0.72f, wide * 0.30f, 2, "#ffffff", 0.9f * a);
        for (int i = 0; i < 12; i++)
        {
            var (s, k) = MathF.SinCos(i * 2.4f + t * 3);
            // The motes circle on three distances, 0.6, 0.8 and 1 of a reach that shrinks from
            // 1.25 to 0.15 sizes, so they are drawn into the figure as the cast goes on.
            float far = size * (1.25f - 1.1f * t) * (0.6f + 0.4f * (i % 3) / 2), rise = size * (0.2f + 1.5f * ((i * 0.37f + t) % 1));
            Glow(c, x + k * far, foot - rise + s * far * 0.3f, 7, color, 0.9f * a);
            Glow(c, x + k * far, foot - rise + s * far * 0.3f, 2.8f, "#ffffff", a);
        }
    }

    /// <summary>A puff of smoke in which a figure appears or vanishes.</summary>
    public static void Puff(SKCanvas c, float x, float y, float size, float t)
    {
        var rnd = new Random(6);
        for (int i = 0; i < 14; i++)
        {
            // The clouds move apart while they shrink from 0.42 to 0.16 of the size and fade to
            // nothing, so the puff thins out and leaves no edge behind at t = 1.
            float turn = i * 2.4f, far = size * (0.25f + 0.85f * t) * (0.5f + 0.6f * (float)rnd.NextDouble()),
                r = size * (0.42f - 0.26f * t);
            using var p = new SKPaint
            {
                IsAntialias = true,
                Color = A(i % 3 == 0 ? "#e4ecf8" : "#ffffff", 0.85f * (1 - t)),
                MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 3),
            };
            c.DrawCircle(x + MathF.Cos(turn) * far, y + MathF.Sin(turn) * far * 0.75f, r, p);
        }
        Sparks(c, x, y, size * 1.1f, t, "#ffe27a", 9);
    }

    public static void Sparks(SKCanvas c, float x, float y, float size, float t, string color, int count)
    {
        // The count is also the seed: the same count gives the same scatter wherever it is used,
        // and a change of count moves all the sparks rather than adding some to the old ones.
        var rnd = new Random(count);
        for (int i = 0; i < count; i++)
        {
            // A spark flies straight out from 0.4 of its distance to the whole of it. At size 100
            // they lie 14 to 44 from the middle at t = 0 and 35 to 110 at t = 1, lifted by 8 in
            // the end.
            float turn = (float)rnd.NextDouble() * MathF.Tau, far = size * (0.35f + 0.75f * (float)rnd.NextDouble()) * (0.4f + 0.6f * t),
                r = 1.6f + 2.2f * (float)rnd.NextDouble();
            Glow(c, x + MathF.Cos(turn) * far, y + MathF.Sin(turn) * far - 8 * t, r * 2.6f, color, 0.75f * Fade(t));
            Glow(c, x + MathF.Cos(turn) * far, y + MathF.Sin(turn) * far - 8 * t, r, "#ffffff", Fade(t));
        }
    }
}
