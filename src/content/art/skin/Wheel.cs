using SkiaSharp;

namespace Art;

/// <summary>A wheel with the numbers of a die: the small ones blue, the big ones orange.</summary>
internal static class Wheel
{
    private const int Numbers = 6, HighestSmall = 3;
    private const float Turn = 360f / Numbers;

    public static void Draw(SKCanvas c, SKRect r)
    {
        Disc(c, r, 4, Skin.Down(r, "#9c6a42", "#70452a"));
        Disc(c, r, 12, Skin.Down(r, "#ffe9a0", "#e0a02c"));
        Disc(c, r, 26, Skin.Down(r, "#84553a", "#5f3a22"));
        var field = Skin.In(r, 30);
        for (var i = 0; i < Numbers; i++)
        {
            var middle = -90 - i * Turn;                                   // from the top to the left
            using var p = new SKPaint { IsAntialias = true, Color = Skin.C(Colour(i)) };
            c.DrawArc(field, middle - Turn / 2, Turn, true, p);
            using var line = new SKPaint { IsAntialias = true, Color = Skin.C("#fff6dc"), IsStroke = true, StrokeWidth = 4 };
            c.DrawArc(field, middle - Turn / 2, Turn, true, line);
            // Whichever number comes to rest at the top can be read there.
            c.Save();
            c.RotateDegrees(-i * Turn, r.MidX, r.MidY);
            Skin.Text(c, $"{i + 1}", r.MidX, r.MidY - field.Width * 0.34f + 24, 68, "#ffffff", "#5a3a24", 0.5f, 9);
            c.Restore();
        }

        Disc(c, r, r.Width / 2 - 46, Skin.Down(r, "#9c6a42", "#70452a"));
        Disc(c, r, r.Width / 2 - 39, Skin.Down(r, "#ffe9a0", "#e0a02c"));
    }

    private static string Colour(int i) => (i < HighestSmall, i % 2 == 0) switch
    {
        (true, true) => "#6cc6f4",
        (true, false) => "#4aa9e6",
        (false, true) => "#ffae52",
        _ => "#ff9236",
    };

    private static void Disc(SKCanvas c, SKRect r, float margin, SKShader colour) => Skin.Fill(c, Skin.In(r, margin), r.Width, colour);
}
