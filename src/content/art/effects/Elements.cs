using SkiaSharp;

namespace Art;

/// <summary>Skill effects beside fire, slash and healing; t runs from 0 to 1, (x, y) is the middle of the figure that is hit.</summary>
public static partial class Effects
{
    private static float Fade(float t) => t < 0.15f ? t / 0.15f : t > 0.6f ? Math.Max(0, (1 - t) / 0.4f) : 1;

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

    /// <summary>Rings on the ground that close in on a point, and an arrow that swings over it; t runs in a circle.</summary>
    public static void Target(SKCanvas c, float x, float foot, float size, float t, string color)
    {
        const float flat = 0.5f;
        for (int i = 0; i < 2; i++)
        {
            float own = (t + i * 0.5f) % 1, r = size * (1 - 0.65f * own), a = MathF.Sin(own * MathF.PI);
            Ring(c, x, foot, r, r * flat, 6, "#6b4a1e", 0.35f * a);
            Ring(c, x, foot, r, r * flat, 3, color, a);
        }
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
            float turn = i * MathF.Tau / rays + 0.3f, length = far * (i % 2 == 0 ? 1.15f : 0.75f), w = size * 0.10f * (1 - 0.6f * t);
            var (s, k) = MathF.SinCos(turn);
            float near = size * 0.9f * t * t;
            Shape(c, color, a, 1.5f, (x + k * near - s * w, y + s * near + k * w), (x + k * length, y + s * length),
                (x + k * near + s * w, y + s * near - k * w));
            Shape(c, "#ffffff", a, 0, (x + k * near - s * w * 0.4f, y + s * near + k * w * 0.4f),
                (x + k * length * 0.8f, y + s * length * 0.8f), (x + k * near + s * w * 0.4f, y + s * near - k * w * 0.4f));
        }
    }

    public static void Ice(SKCanvas c, float x, float y, float size, float t)
    {
        float grow = Math.Min(1, t * 2.5f), a = Fade(t);
        Glow(c, x, y, size * 1.4f, "#7fd4ff", 0.5f * a);
        foreach (int i in (ReadOnlySpan<int>)[-3, 3, -2, 2, -1, 1, 0])
        {
            float h = size * (1.75f - 0.30f * Math.Abs(i)) * grow, w = size * 0.21f, bx = x + i * size * 0.25f,
                by = y + size * 0.9f - 2 * Math.Abs(i), tx = bx + i * 0.16f * h;
            Shape(c, "#3f9fe0", 0.9f * a, 0, (bx - w, by), (tx - w * 0.55f, by - h * 0.72f), (tx, by - h),
                (tx + w * 0.55f, by - h * 0.72f), (bx + w, by));
            Shape(c, "#a8e6ff", 0.95f * a, 0, (bx - w * 0.8f, by), (tx - w * 0.45f, by - h * 0.72f), (tx, by - h),
                (tx, by - h * 0.66f), (bx + w * 0.1f, by));
            Shape(c, "#ffffff", 0.8f * a, 0, (bx - w * 0.6f, by), (tx - w * 0.35f, by - h * 0.70f),
                (tx - w * 0.1f, by - h * 0.74f), (bx - w * 0.3f, by));
        }
        Sparks(c, x, y, size * 1.2f, t, "#d8f6ff", 12);
    }

    public static void Lightning(SKCanvas c, float x, float y, float size, float t)
    {
        float a = t < 0.7f && (int)(t * 8) % 3 != 2 ? 1 : 0.35f * Fade(t);
        Glow(c, x, y + size * 0.4f, size * 1.2f, "#ffe45a", 0.6f * a);
        var rnd = new Random((int)(t * 8) + 3);
        foreach (var (w, color, alpha) in new[] { (9f, "#f5b02a", 0.5f), (4.5f, "#ffe86a", 0.95f), (1.8f, "#ffffff", 1f) })
        {
            var way = new Random(rnd.Next(1) + (int)(t * 8));
            using var p = new SKPaint
            {
                IsAntialias = true,
                IsStroke = true,
                StrokeWidth = w,
                StrokeJoin = SKStrokeJoin.Miter,
                Color = A(color, alpha * a),
            };
            using var b = new SKPathBuilder();
            b.MoveTo(x + size * 0.3f, y - size * 1.9f);
            for (int i = 1; i <= 7; i++)
                b.LineTo(x + (i == 7 ? 0 : size * 0.7f * ((float)way.NextDouble() - 0.5f)), y - size * 1.9f + i * size * 0.38f);
            using var path = b.Detach();
            c.DrawPath(path, p);
        }
        Sparks(c, x, y + size * 0.6f, size, t, "#fff3a0", 14);
    }

    public static void Whirl(SKCanvas c, float x, float y, float size, float t, string color)
    {
        float a = Fade(t);
        for (int i = 0; i < 9; i++)
        {
            float h = i / 8f, w = size * (0.25f + 0.75f * h), at = y + size * 0.9f - h * size * 1.9f, turn = t * 900 + i * 55;
            using var p = new SKPaint
            {
                IsAntialias = true,
                IsStroke = true,
                StrokeWidth = 5 + 3 * h,
                StrokeCap = SKStrokeCap.Round,
                Color = A(i % 2 == 0 ? color : "#ffffff", 0.75f * a),
            };
            c.DrawArc(new SKRect(x - w, at - w * 0.3f, x + w, at + w * 0.3f), turn % 360, 230, false, p);
        }
        Glow(c, x, y, size * 1.3f, color, 0.3f * a);
    }

    public static void Stones(SKCanvas c, float x, float y, float size, float t)
    {
        float a = t > 0.75f ? (1 - t) * 4 : 1;
        var rnd = new Random(4);
        for (int i = 0; i < 9; i++)
        {
            float dx = ((float)rnd.NextDouble() - 0.5f) * size * 1.9f, wait = 0.25f * (float)rnd.NextDouble(),
                fall = Math.Clamp((t - wait) / 0.4f, 0, 1), r = size * (0.16f + 0.14f * (float)rnd.NextDouble());
            float px = x + dx, py = y + size * 0.7f - (1 - fall * fall) * size * 2.2f;
            Shape(c, "#6f655c", a, 0, (px - r, py), (px - r * 0.5f, py - r * 0.9f), (px + r * 0.5f, py - r), (px + r, py - r * 0.1f),
                (px + r * 0.6f, py + r * 0.8f), (px - r * 0.6f, py + r * 0.7f));
            Shape(c, "#b5a898", a, 0, (px - r * 0.7f, py - r * 0.1f), (px - r * 0.4f, py - r * 0.7f), (px + r * 0.35f, py - r * 0.75f),
                (px + r * 0.3f, py - r * 0.05f));
            if (fall >= 1)
                Glow(c, px, py + r, r * 1.6f, "#d8c8a8", 0.45f * a, false);
        }
    }

    /// <summary>Bubbles that rise and burst: water, poison, sleep.</summary>
    public static void Bubbles(SKCanvas c, float x, float y, float size, float t, string color)
    {
        Glow(c, x, y + size * 0.2f, size * 1.3f, color, 0.4f * Fade(t));
        var rnd = new Random(8);
        for (int i = 0; i < 16; i++)
        {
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
            float w = size * (0.68f - 0.09f * i);
            using var p = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Plus };
            p.Shader = SKShader.CreateLinearGradient(new SKPoint(0, foot), new SKPoint(0, foot - size * 2.3f),
                [A(color, 0.13f * a), A(color, 0)], null, SKShaderTileMode.Clamp);
            c.DrawRoundRect(x - w, foot - size * 2.3f, w * 2, size * 2.3f + w * 0.35f, w, w * 0.35f, p);
        }
        for (int i = 0; i < 3; i++)
        {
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
        var rnd = new Random(count);
        for (int i = 0; i < count; i++)
        {
            float turn = (float)rnd.NextDouble() * MathF.Tau, far = size * (0.35f + 0.75f * (float)rnd.NextDouble()) * (0.4f + 0.6f * t),
                r = 1.6f + 2.2f * (float)rnd.NextDouble();
            Glow(c, x + MathF.Cos(turn) * far, y + MathF.Sin(turn) * far - 8 * t, r * 2.6f, color, 0.75f * Fade(t));
            Glow(c, x + MathF.Cos(turn) * far, y + MathF.Sin(turn) * far - 8 * t, r, "#ffffff", Fade(t));
        }
    }
}
