using SkiaSharp;

namespace Art;

public static partial class Effects
{
    private static SKColor A(string hex, float a) => Skin.C(hex, (byte)Math.Clamp(a * 255, 0, 255));

    public static void Glow(SKCanvas c, float x, float y, float r, string color, float alpha = 1, bool add = true)
    {
        using var p = new SKPaint { IsAntialias = true, BlendMode = add ? SKBlendMode.Plus : SKBlendMode.SrcOver };
        p.Shader = SKShader.CreateRadialGradient(new SKPoint(x, y), r, [A(color, alpha), A(color, alpha * 0.45f), A(color, 0)],
            [0, 0.4f, 1], SKShaderTileMode.Clamp);
        c.DrawCircle(x, y, r, p);
    }

    /// <summary>Fire burst at time t (0 to 1): three layers of soft clouds, sparks and a glow.</summary>
    public static void Fire(SKCanvas c, float x, float y, float size, float t)
    {
        Glow(c, x, y, size * 1.9f, "#ff8a2e", 0.60f * (1 - t));
        foreach (var (color, scale, alpha, spread) in new[]
        {
            ("#d8331c", 1f, 0.80f, 1f), ("#ff7a22", 0.80f, 0.90f, 0.86f), ("#ffc23a", 0.58f, 0.95f, 0.72f), ("#fff4c0", 0.34f, 1f, 0.55f),
        })
        {
            var rnd = new Random(5);
            using var p = new SKPaint
            {
                IsAntialias = true,
                Color = A(color, alpha),
                MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, size * 0.028f),
            };
            for (int i = 0; i < 17; i++)
            {
                float a = i * 2.39996f, r = size * spread * (0.25f + 0.62f * MathF.Sqrt(i / 17f)) * (0.7f + 0.6f * t),
                    k = size * scale * (0.20f + 0.20f * (float)rnd.NextDouble());
                c.DrawCircle(x + MathF.Cos(a) * r, y + MathF.Sin(a) * r * 0.78f - size * 0.30f * (i / 17f), k, p);
            }
            c.DrawCircle(x, y, size * scale * 0.62f, p);
        }
        var spark = new Random(9);
        for (int i = 0; i < 26; i++)
        {
            float a = (float)spark.NextDouble() * MathF.Tau, r = size * (1.0f + 0.9f * (float)spark.NextDouble()),
                k = 1.5f + 2.5f * (float)spark.NextDouble(), px = x + MathF.Cos(a) * r, py = y + MathF.Sin(a) * r * 0.8f - size * 0.2f;
            Glow(c, px, py, k * 3, "#ffb03a", 0.8f);
            Glow(c, px, py, k, "#fff6c8", 1);
        }
    }

    public static void Slash(SKCanvas c, float x, float y, float size, float degrees, string color)
    {
        c.Save(); c.Translate(x, y); c.RotateDegrees(degrees); c.Scale(size / 100, size / 100);
        foreach (var (w, col, a) in new[] { (1.35f, color, 0.55f), (1f, color, 0.95f), (0.5f, "#ffffff", 1f) })
        {
            using var b = new SKPathBuilder();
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
        Glow(c, x, y, size * 0.8f, color, 0.35f);
    }

    public static void Heal(SKCanvas c, float x, float y)
    {
        Glow(c, x, y - 40, 66, "#7dff8a", 0.35f);
        using (var p = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 3, Color = A("#c8ffb0", 0.9f) })
        {
            c.DrawOval(x, y, 40, 17, p);
            p.StrokeWidth = 1.5f;
            c.DrawOval(x, y, 50, 22, p);
        }
        var rnd = new Random(3);
        for (int i = 0; i < 14; i++)
        {
            float px = x - 42 + 84 * (float)rnd.NextDouble(), py = y - 105 * (float)rnd.NextDouble(), s = 3 + 4 * (float)rnd.NextDouble();
            Glow(c, px, py, s * 2.4f, "#a8ff9a", 0.7f);
            using var p = new SKPaint { IsAntialias = true, Color = A("#f4ffe8", 1) };
            c.DrawRoundRect(px - s, py - s * 0.3f, s * 2, s * 0.6f, 1, 1, p);
            c.DrawRoundRect(px - s * 0.3f, py - s, s * 0.6f, s * 2, 1, 1, p);
        }
    }

    /// <summary>Battle digits: white core, coloured lower half, dark edge.</summary>
    public static void Number(SKCanvas c, string text, float x, float y, float size, string top, string low, string edge, float tilt = 0)
    {
        c.Save(); c.Translate(x, y); c.RotateDegrees(tilt);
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
