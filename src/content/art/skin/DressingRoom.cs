/*
 * Paints a room from back to front inside a rounded rectangle: wall, boards, clothes rack,
 * furniture and rug. Draw works out where the wall meets the floor and hands that height to its
 * helpers. Each helper paints over what is already there, so the order of calls decides what
 * covers what. Furniture stands at fixed distances from "middle", so a wider rectangle shows more
 * of the room and not larger things.
 */
using SkiaSharp;

namespace Art;

/// <summary>The room behind whoever tries on clothes: a mirror, a rack, and a rug to turn round on.</summary>
internal static class DressingRoom
{
    /// <summary>
    /// The wall's share of the height: a room 500 high has a wall of 300.
    /// </summary>
    private const float Floor = 0.6f;

    /// <summary>The rug, with all else around it, lies about "middle".</summary>
    public static void Draw(SKCanvas c, SKRect r, float middle)
    {
        c.Save();
        // Stripes, boards and furniture may reach past r; this clip cuts them off.
        using (var clip = new SKRoundRect(r, 12))
            c.ClipRoundRect(clip, antialias: true);
        var floor = r.Top + r.Height * Floor;
        Wall(c, new SKRect(r.Left, r.Top, r.Right, floor), middle);
        Boards(c, new SKRect(r.Left, floor, r.Right, r.Bottom), middle);
        Rack(c, middle + 20, floor + 12);
        Stand(c, "🪞", middle - 300, floor + 40, 250);
        Stand(c, "🪴", middle - 150, floor + 22, 120);
        Stand(c, "🧳", middle + 332, floor + 44, 120);
        Stand(c, "🛋️", middle + 560, floor + 60, 260);
        Rug(c, middle, r.Bottom - 122);
        c.Restore();
    }

    private static void Wall(SKCanvas c, SKRect r, float middle)
    {
        const float stripe = 64;
        Skin.Fill(c, r, 0, Skin.Down(r, "#fdeccb", "#f6d9ae"));
        // The last stripe may overrun the wall: from 0 to 300 the stripes start at 0, 128 and 256,
        // and the last ends at 320.
        for (var x = r.Left; x < r.Right; x += 2 * stripe)
            Skin.Fill(c, new SKRect(x, r.Top, x + stripe, r.Bottom), 0, Skin.C("#ffffff", 60));
        Skin.Fill(c, new SKRect(r.Left, r.Bottom - 92, r.Right, r.Bottom), 0, Skin.Down(r, "#8fd4c6", "#5cb5a8"));
        Skin.Fill(c, new SKRect(r.Left, r.Bottom - 98, r.Right, r.Bottom - 90), 0, Skin.C(Skin.Gilt));
        Skin.Fill(c, new SKRect(r.Left, r.Bottom - 12, r.Right, r.Bottom), 0, Skin.C("#84553a"));
        Effects.Glow(c, middle, r.Top + 40, 420, "#fff3c0", 0.5f, false);
    }

    private static void Boards(SKCanvas c, SKRect r, float middle)
    {
        Skin.Fill(c, r, 0, Skin.Down(r, "#c98f58", "#a96f40"));
        using var gap = new SKPaint { IsAntialias = true, Color = Skin.C("#7d4f2c", 120), StrokeWidth = 2.5f };
        // Neighbouring gaps are 62 apart at the wall and 118 at the front edge, so they fan out
        // from an upright one at i = 0.
        for (var i = -14; i <= 14; i++)                                    // they run towards the eye
            c.DrawLine(middle + i * 62, r.Top, middle + i * 118, r.Bottom, gap);
    }

    /// <summary>Clothes on a golden rail.</summary>
    private static void Rack(SKCanvas c, float middle, float ground)
    {
        const float half = 125, high = 285;
        using var rail = new SKPaint { IsAntialias = true, Color = Skin.C("#b9772a"), StrokeWidth = 11, StrokeCap = SKStrokeCap.Round };
        using var light = new SKPaint { IsAntialias = true, Color = Skin.C("#ffd970"), StrokeWidth = 5, StrokeCap = SKStrokeCap.Round };
        // Every dark line is drawn before the first light one, so that no dark end crosses the
        // gold at a joint. 11 under 5 leaves a rim of 3 on either side.
        foreach (var pen in new[] { rail, light })
        {
            c.DrawLine(middle - half, ground, middle - half, ground - high, pen);
            c.DrawLine(middle + half, ground, middle + half, ground - high, pen);
            c.DrawLine(middle - half, ground - high, middle + half, ground - high, pen);
        }

        string[] clothes = ["🧥", "👗", "👘", "👚"];
        // The middles lie at -84, -28, 28 and 84. At 128 wide, each piece covers 72 of the one
        // before, and its picture starts 20 above the rail.
        for (var i = 0; i < clothes.Length; i++)
            Stand(c, clothes[i], middle - 84 + i * 56, ground - high + 108, 128);
        Stand(c, "👒", middle - 66, ground - high + 2, 72);
        Stand(c, "👢", middle + 70, ground + 4, 76);
        Stand(c, "👞", middle - 60, ground + 2, 64);
    }

    /// <summary>
    /// "ground" is the lower edge of a square picture and "middle" its centre from side to side.
    /// </summary>
    private static void Stand(SKCanvas c, string what, float middle, float ground, float size) =>
        Skin.Picture(c, Library.Icon(what), new SKRect(middle - size / 2, ground - size, middle + size / 2, ground));

    private static void Rug(SKCanvas c, float x, float y)
    {
        (float Margin, string Color)[] rings = [(0, "#a8404a"), (10, "#ffe2a0"), (18, "#d8606a"), (56, "#ffe2a0"), (62, "#e8808a")];
        // Largest first, since each oval covers the inside of the last: the radii are 330, 320,
        // 312, 274 and 268. In the reverse order only the outermost would be seen.
        foreach (var (margin, color) in rings)
        {
            using var p = new SKPaint { IsAntialias = true, Color = Skin.C(color) };
            c.DrawOval(x, y, 330 - margin, (330 - margin) * 0.3f, p);
        }
    }
}
