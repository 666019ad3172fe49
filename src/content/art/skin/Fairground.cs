using SkiaSharp;

namespace Art;

/// <summary>What stands round the lottery: its board, the sign over it and the frame of its luck.</summary>
internal static class Fairground
{
    /// <summary>A violet rim, broad enough for lamps, round a field with rays from its middle.</summary>
    public static void Board(SKCanvas c, SKRect r)
    {
        const int rays = 18;
        Skin.Fill(c, r, 22, Skin.C("#5f37a6"));
        Skin.Fill(c, Skin.In(r, 2), 20, Skin.C(Skin.Gilt));
        Skin.Fill(c, Skin.In(r, 4), 18, Skin.Down(r, "#b48af0", "#7c4ccc"));
        var field = Skin.In(r, 20);
        Skin.Fill(c, Skin.In(field, -2.5f), 13, Skin.C(Skin.Gilt));
        c.Save();
        using (var clip = new SKRoundRect(field, 11))
            c.ClipRoundRect(clip, antialias: true);
        Skin.Fill(c, field, 0, Skin.Down(field, "#fff8e0", "#ffe9b4"));
        using var light = new SKPaint { IsAntialias = true, Color = Skin.C("#ffd98a", 120) };
        var far = SKRect.Create(r.MidX - r.Width, r.MidY - 60 - r.Width, 2 * r.Width, 2 * r.Width);
        for (var i = 0; i < rays; i++)
            c.DrawArc(far, i * 360f / rays, 180f / rays, true, light);
        c.Restore();
    }

    /// <summary>Wood and a gilt line round a plate of one colour.</summary>
    public static void Plaque(SKCanvas c, SKRect r, string top, string low)
    {
        Skin.Fill(c, r, 16, Skin.Down(r, "#9c6a42", "#70452a"));
        Skin.Fill(c, Skin.In(r, 2), 14, Skin.C(Skin.Gilt));
        Skin.Fill(c, Skin.In(r, 4), 12, Skin.Down(r, top, low));
    }
}
