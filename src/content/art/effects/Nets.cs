/*
 * Animates a net in four scenes, which Paint picks by effect name: Throw closes it round the
 * animal, Struggle shakes it, and then either Tear rips it in two or Catch draws it together into
 * stars. All four draw the net with Mesh, which projects a round body of crossing ropes onto the
 * canvas. Throw ends on the very values with which Struggle and Tear begin (52 wide, 48 high,
 * WholeNet, turn 2, centre at foot - 34), so the scenes join without a jump; change them together.
 */
using SkiaSharp;

namespace Art;

/// <summary>The net in which a pet is caught, and what becomes of it.</summary>
public static partial class Effects
{
    /// <summary>
    /// An angle in radians from the top of the round body: π / 2 is its widest place and π its
    /// bottom. At 2.7 the rim has drawn in to sin 2.7, about 0.43 of the width.
    /// </summary>
    private const float WholeNet = 2.7f;                                   // from its top to where it is drawn shut

    /// <summary>Opens over the animal, comes down and closes round it.</summary>
    private static void Throw(SKCanvas c, float x, float foot, float t)
    {
        // Three overlapping phases: it opens until 0.35, falls from 0.3 to 0.8 and shuts from 0.65
        // to 1.
        float open = MathF.Sin(Math.Min(1, t / 0.35f) * MathF.PI / 2), fall = Part(t, 0.3f, 0.8f), shut = Part(t, 0.65f, 1);
        // Squaring fall makes it speed up on its way down. The width goes from 12 to 68 as it
        // opens and back to 52 as it shuts.
        Mesh(c, x, foot - 116 + 82 * fall * fall, 12 + 56 * open - 16 * shut, 8 + 40 * fall, 1.5f + (WholeNet - 1.5f) * shut, 2 * t);
        // The sparks run backwards, from 1 to 0.5, while the net closes.
        if (shut > 0)
            Sparks(c, x, foot - 30, 56, 1 - shut / 2, "#ffe27a", 12);
    }

    /// <summary>Somebody struggles in it.</summary>
    private static void Struggle(SKCanvas c, float x, float foot, float t)
    {
        // One full sine wave per unit of t, so pull is 0 at t = 1 and at t = 2 and the repeat has
        // no seam.
        float pull = MathF.Sin(t * MathF.Tau);
        Mesh(c, x + 2 * pull, foot - 34, 52 + 3 * pull, 48 - 3 * pull, WholeNet, 2 + 0.12f * pull);
        for (int i = 0; i < 9; i++)
        {
            // Each glint has its own phase. It starts again when own wraps to 0, and the jump from
            // 70 back to 44 hardly shows because the glint is smallest then, at radius 1 against 8
            // halfway.
            float own = (t + i / 9f * 2) % 1, far = 44 + 26 * own;
            var (s, k) = MathF.SinCos(i * 2.4f);
            Glint(c, x + k * far, foot - 36 + s * far, 7 * MathF.Sin(own * MathF.PI) + 1, "#ffd45e");
        }
    }

    /// <summary>Both halves fly apart.</summary>
    private static void Tear(SKCanvas c, float x, float foot, float t)
    {
        float far = MathF.Sqrt(t), a = 1 - Part(t, 0.45f, 1);
        if (t < 0.5f)
            Burst(c, x, foot - 36, 44, 2 * t, "#fff0c0", 10);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            c.Save();
            // The sine lifts the half at first and the square then pulls it down: about 13 above
            // its start at t = 0.5, about 23 below it at t = 1.
            c.Translate(x + side * 44 * far, foot - 34 - 22 * MathF.Sin(t * 2.6f) + 34 * t * t);
            c.RotateDegrees(side * 100 * t);
            using (var half = Ragged(side))
                c.ClipPath(half, antialias: true);
            // Each side draws the whole net, cut by the clip. The clip is set after the move and
            // the turn, so the torn edge travels with its half; Save and Restore keep it from
            // cutting the other one.
            Mesh(c, 0, 0, 52, 48, WholeNet, 2, a);
            c.Restore();
        }
    }

    /// <summary>The net draws together, and stars burst from where it was.</summary>
    private static void Catch(SKCanvas c, float x, float foot, float t)
    {
        // The net is gone by 0.3, the stars fly out from 0.1 on, and a fades what is left from
        // 0.6.
        float y = foot - 36, gone = Part(t, 0, 0.3f), flown = Part(t, 0.1f, 1), a = 1 - Part(t, 0.6f, 1);
        if (gone < 1)
            Mesh(c, x, y, 46 * (1 - gone) + 4, 46 * (1 - gone) + 4, WholeNet, 2 + 3 * gone);
        Glow(c, x, y, 84, "#ffd45e", MathF.Sin(Part(t, 0, 0.8f) * MathF.PI));
        if (t is > 0.15f and < 0.6f)
            Burst(c, x, y, 62, Part(t, 0.15f, 0.7f), "#ffe27a", 12);
        Ring(c, x, y, 20 + 62 * flown, 20 + 62 * flown, 5 * (1 - flown), "#fff6d0", 0.7f * a * Math.Min(1, 4 * flown));
        for (int i = 0; i < 10; i++)
        {
            var (s, k) = MathF.SinCos(i * MathF.Tau / 10 + 0.3f);
            // Even stars fly to 74 and grow to 30, odd ones to 50 and 21. The root makes them fast
            // at first, and a shrinks them back to 4 at the end.
            float far = (i % 2 == 0 ? 74 : 50) * MathF.Sqrt(flown), size = 4 + (i % 2 == 0 ? 26 : 17) * Math.Min(1, 4 * flown) * a;
            c.Save();
            c.Translate(x + k * far, y + s * far + 22 * flown * flown);
            // i % 3 - 1 gives -1, 0 or 1, so some turn left, some not at all and some right.
            c.RotateDegrees(200 * flown * (i % 3 - 1));
            Skin.Picture(c, Library.Icon("⭐"), SKRect.Create(-size / 2, -size / 2, size, size));
            c.Restore();
        }
    }

    /// <summary>
    /// How much of the stretch between from and to has passed, held at 0 before it and 1 after it:
    /// Part(0.55, 0.3, 0.8) is 0.5. The two bounds must differ, as their difference is the divisor.
    /// </summary>
    private static float Part(float t, float from, float to) => Math.Clamp((t - from) / (to - from), 0, 1);

    /// <summary>Half a plane, as if torn off.</summary>
    private static SKPath Ragged(int side)
    {
        using var b = new SKPathBuilder();
        b.MoveTo(side * 90, -90);
        // Zigzags between x = -4 and x = 5 from y = -90 to 90. The edge doesn't depend on side, so
        // the two halves fit together exactly at the start of the tear.
        for (int i = 0; i <= 12; i++)
            b.LineTo(i % 2 * 9 - 4, -90 + 15 * i);
        b.LineTo(side * 90, 90);
        b.Close();
        return b.Detach();
    }

    private static void Glint(SKCanvas c, float x, float y, float r, string color)
    {
        Glow(c, x, y, 1.6f * r, color, 0.8f);
        // Corners lie alternately at r and 0.3 r, which makes a star with four points.
        Shape(c, "#ffffff", 1, 0, [.. Enumerable.Range(0, 8).Select(i =>
        {
            var (s, k) = MathF.SinCos(i * MathF.PI / 4);
            var far = i % 2 == 0 ? r : 0.3f * r;
            return (x + k * far, y + s * far);
        })]);
    }

    /// <summary>Ropes that cross each other on a round body, from its top as far down as the net reaches.</summary>
    private static void Mesh(SKCanvas c, float x, float y, float wide, float high, float reach, float turn, float alpha = 1)
    {
        const int ropes = 11, steps = 12;
        using var behind = new SKPathBuilder();
        using var before = new SKPathBuilder();
        (SKPoint At, bool IsBefore) Knot(float along, float round)
        {
            // along is the angle down from the top, round the angle about the upright axis. The
            // 0.3 puts near knots lower than far ones, as if seen from slightly above; s >= 0 is
            // the near half.
            var (s, k) = MathF.SinCos(round);
            float r = wide * MathF.Sin(along);
            return (new(x + r * k, y - high * MathF.Cos(along) + 0.3f * r * s), s >= 0);
        }

        void Rope(Func<float, (SKPoint At, bool IsBefore)> way)
        {
            var last = way(0);
            for (int i = 1; i <= steps; i++)
            {
                var next = way((float)i / steps);
                // A piece counts as near only if both its ends are. It gets its own MoveTo because
                // the piece before it may have gone into the other path.
                var part = next.IsBefore && last.IsBefore ? before : behind;
                part.MoveTo(last.At);
                part.LineTo(next.At);
                last = next;
            }
        }

        for (int i = 0; i < ropes; i++)
        {
            float from = turn + i * MathF.Tau / ropes;
            // Two ropes start from each place and wind 1.1 radians in opposite directions, which
            // makes the meshes; the third is that place's share of the rim. Starting at 0.1 leaves
            // a small opening at the top instead of one crowded point.
            Rope(t => Knot(0.1f + t * (reach - 0.1f), from + t * 1.1f));
            Rope(t => Knot(0.1f + t * (reach - 0.1f), from - t * 1.1f));
            Rope(t => Knot(reach, from + t * MathF.Tau / ropes));
        }

        using var p = new SKPaint { IsAntialias = true, IsStroke = true, StrokeCap = SKStrokeCap.Round };
        // The far side comes first and fainter, so that the near ropes lie over it. Each path is
        // stroked twice, wide and dark, then narrow and light, which gives the ropes an outline.
        foreach (var (builder, share) in new[] { (behind, 0.4f), (before, 1f) })
        {
            using var path = builder.Detach();
            (p.StrokeWidth, p.Color) = (3.6f, A("#6b4326", 0.85f * share * alpha));
            c.DrawPath(path, p);
            (p.StrokeWidth, p.Color) = (1.9f, A("#fff3d2", share * alpha));
            c.DrawPath(path, p);
        }

        // Weights on the near part of the rim, painted last so that they cover the rope ends.
        for (int i = 0; i < ropes; i++)
        {
            var (at, isBefore) = Knot(reach, turn + i * MathF.Tau / ropes);
            if (!isBefore)
                continue;
            p.IsStroke = false;
            p.Color = A("#6b4326", alpha);
            c.DrawCircle(at, 4.2f, p);
            p.Color = A("#ffc23a", alpha);
            c.DrawCircle(at, 2.9f, p);
        }
    }
}
