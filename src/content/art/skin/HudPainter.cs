/*
 * Paints the pieces of the main screen: a light behind pictures, a purse, a coin, a stick with its
 * knob, a rim, a map and signal bars. Each public method works alone on the rectangle it is given
 * and leaves the canvas transform as it found it. Shapes are built up in layers, the outer or
 * darker one first. Chart places its land, trees and path through At, which turns shares of the
 * rectangle into points, and Rim is made of three calls to Ring.
 */
using SkiaSharp;

namespace Art;

/// <summary>Pieces that only the main screen has.</summary>
public static class HudPainter
{
    /// <summary>Warm light behind a picture, so that it stands out from any ground.</summary>
    public static void Halo(SKCanvas c, SKRect r)
    {
        // The light has faded to nothing at half the width, just where the circle ends, so no edge
        // shows. Its alpha is 235 in the middle and still 190 halfway out.
        using var light = SKShader.CreateRadialGradient(new SKPoint(r.MidX, r.MidY), r.Width / 2,
            [new SKColor(255, 246, 210, 235), new SKColor(255, 246, 210, 190), new SKColor(255, 246, 210, 0)],
            [0, 0.5f, 1], SKShaderTileMode.Clamp);
        using var p = new SKPaint { IsAntialias = true, Shader = light };
        c.DrawCircle(r.MidX, r.MidY, r.Width / 2, p);
    }

    /// <summary>Gilt pill that holds an amount of money.</summary>
    public static void Purse(SKCanvas c, SKRect r)
    {
        Skin.Fill(c, r, r.Height / 2, Skin.C(Skin.Gilt));
        // The dark inside is set in by 2, which leaves the gilt as a border of that width.
        Skin.Fill(c, Skin.In(r, 2), r.Height / 2, Skin.C("#4a3224"));
    }

    /// <summary>A coin cut from stone, with the square hole that it hangs on a string by.</summary>
    public static void Coin(SKCanvas c, SKRect r)
    {
        // The radius passed is the full width, more than half a side; a Skia round rectangle
        // scales such radii down until they fit, so a square r gives a disc. The shade is laid
        // over the whole of r for every disc, so that all share one direction of light.
        void Disc(float margin, string top, string low) => Skin.Fill(c, Skin.In(r, margin), r.Width, Skin.Down(r, top, low));
        Disc(3, "#5d7486", "#34475a");
        Disc(7, "#eef6fa", "#8ba3b5");
        Disc(16, "#7890a2", "#566d80");
        Disc(19, "#c3d4de", "#9fb4c3");
        // Margins are fixed and do not grow with r. A coin of 100 gets a hole of 30, and r must be
        // larger than 70 for any hole to be left.
        var hole = Skin.In(r, 35);
        // Set out by 5 from the hole, this makes a bevel round it.
        Skin.Fill(c, Skin.In(hole, -5), 5, Skin.Down(hole, "#f2f8fb", "#7d95a7"));
        Skin.Fill(c, hole, 3, Skin.C("#3b4d5f"));
    }

    /// <summary>The ground of a stick, with an arrow for each way that it can be pushed.</summary>
    public static void Stick(SKCanvas c, SKRect r)
    {
        Skin.Fill(c, Skin.In(r, 1), r.Width, new SKColor(43, 32, 46, 150));
        Skin.Stroke(c, Skin.In(r, 2.5f), r.Width, 3, Skin.C(Skin.Gilt));
        Skin.Stroke(c, Skin.In(r, r.Width * 0.26f), r.Width, 1.5f, new SKColor(255, 236, 190, 110));
        // One arrow is described at the top and turned about the middle by 0, 90, 180 and 270
        // degrees. Without the restore after each turn the angles would add up to 540, and the
        // caller would get its canvas back upside down.
        for (int turn = 0; turn < 360; turn += 90)
        {
            c.Save();
            c.RotateDegrees(turn, r.MidX, r.MidY);
            using var b = new SKPathBuilder();
            // In a stick of 100 the arrow's tip is 9 below the upper edge, and its foot is 20 wide
            // and 12 lower.
            float top = r.Top + r.Height * 0.09f, w = r.Width * 0.1f, h = r.Height * 0.12f;
            b.MoveTo(r.MidX, top);
            b.LineTo(r.MidX + w, top + h);
            b.LineTo(r.MidX - w, top + h);
            b.Close();
            using var arrow = b.Detach();
            using var p = new SKPaint { IsAntialias = true, Color = Skin.C("#fff3d0"), StrokeJoin = SKStrokeJoin.Round };
            c.DrawPath(arrow, p);
            c.Restore();
        }
    }

    /// <summary>What of a stick is pushed.</summary>
    public static void Knob(SKCanvas c, SKRect r)
    {
        Skin.Fill(c, Skin.In(r, 2), r.Width, Skin.C("#a3570f"));
        Skin.Fill(c, Skin.In(r, 6), r.Width, Skin.Down(r, "#ffe79a", "#f9a92c"));
        // The shine keeps to the upper part: in a knob of 100 it reaches from 24 to 76 across and
        // from 14 to 46 down.
        var shine = new SKRect(r.Left + r.Width * 0.24f, r.Top + r.Height * 0.14f, r.Right - r.Width * 0.24f, r.Top + r.Height * 0.46f);
        Skin.Fill(c, shine, r.Width, new SKColor(255, 255, 255, 120));
    }

    /// <summary>Wooden rim with a gilt line round a picture; what lies inside stays to be seen.</summary>
    public static void Rim(SKCanvas c, SKRect r)
    {
        // The rings touch without a gap: 0 to 3, 3 to 5.5 and 5.5 to 6.5 from the edge. A changed
        // width shifts the insets that follow it.
        Ring(c, r, 18, 0, 3, "#84553a");
        Ring(c, r, 18, 3, 2.5f, Skin.Gilt);
        Ring(c, r, 18, 5.5f, 1, "#70452a");
    }

    /// <summary>A folded map: land in the sea, a path, and a cross where it ends.</summary>
    public static void Chart(SKCanvas c, SKRect r)
    {
        Skin.Fill(c, r, 14, Skin.Down(r, "#a9dcec", "#7cc3dc"));
        using var land = new SKPathBuilder();
        // The outline starts here at 0.08, 0.62, and the last curve comes back to the same point,
        // so the shape is closed without a call to Close.
        land.MoveTo(r.Left + 0.08f * r.Width, r.Top + 0.62f * r.Height);
        foreach (var (x1, y1, x2, y2, x, y) in new[]
        {
            (0.02f, 0.38f, 0.14f, 0.24f, 0.30f, 0.34f), (0.42f, 0.18f, 0.62f, 0.20f, 0.70f, 0.32f),
            (0.94f, 0.26f, 1.00f, 0.52f, 0.88f, 0.66f),
            (0.84f, 0.90f, 0.62f, 0.92f, 0.52f, 0.82f), (0.38f, 0.96f, 0.14f, 0.92f, 0.08f, 0.62f),
        })
            land.CubicTo(At(r, x1, y1), At(r, x2, y2), At(r, x, y));
        using var shore = land.Detach();
        using var p = new SKPaint { IsAntialias = true, Color = Skin.C("#fff2cf"), IsStroke = true, StrokeWidth = 6 };
        // The shore is stroked 6 wide before the land is filled, so the fill hides the inner half
        // and 3 remain outside.
        c.DrawPath(shore, p);
        (p.IsStroke, p.Color) = (false, Skin.C("#f3dda2"));
        c.DrawPath(shore, p);
        foreach (var (x, y, size) in new[] { (0.26f, 0.56f, 9f), (0.34f, 0.50f, 11f), (0.42f, 0.58f, 9f), (0.72f, 0.46f, 10f) })
            Tree(c, At(r, x, y), size);

        using var way = new SKPathBuilder();
        way.MoveTo(At(r, 0.22f, 0.76f));
        way.CubicTo(At(r, 0.40f, 0.66f), At(r, 0.52f, 0.80f), At(r, 0.60f, 0.60f));
        way.CubicTo(At(r, 0.64f, 0.50f), At(r, 0.56f, 0.44f), At(r, 0.56f, 0.36f));
        using var path = way.Detach();
        // The round caps add 1.5 to both ends of a dash, so strokes of 7 with gaps of 6 look like
        // 10 and 3.
        using var dashes = SKPathEffect.CreateDash([7, 6], 0);
        // The same paint served as a fill for the land, so it must be made a stroke again.
        p.IsStroke = true;
        p.Color = Skin.C("#a5673a");
        p.StrokeWidth = 3;
        p.StrokeCap = SKStrokeCap.Round;
        p.PathEffect = dashes;
        c.DrawPath(path, p);
        // The dashes have to go before the cross is drawn, or its arms would be broken up too. The
        // round caps stay.
        p.PathEffect = null;
        p.Color = Skin.C("#e2483a");
        p.StrokeWidth = 5;
        var end = At(r, 0.80f, 0.68f);
        c.DrawLine(end.X - 7, end.Y - 7, end.X + 7, end.Y + 7, p);
        c.DrawLine(end.X + 7, end.Y - 7, end.X - 7, end.Y + 7, p);
        // The folds.
        for (int i = 1; i < 4; i++)
        {
            // Folds lie at a quarter, a half and three quarters of the width. A light strip beside
            // a dark one makes the crease, and they come last so that they run over land and path
            // as well.
            float x = r.Left + r.Width * i / 4;
            Skin.Fill(c, new SKRect(x - 1, r.Top, x + 1, r.Bottom), 0, new SKColor(255, 255, 255, 70));
            Skin.Fill(c, new SKRect(x + 1, r.Top, x + 3, r.Bottom), 0, new SKColor(60, 40, 30, 26));
        }
    }

    /// <summary>One to three bars of a connection.</summary>
    public static void Signal(SKCanvas c, SKRect r, int bars)
    {
        // With 0 bars the green is picked but never used, as no bar is lit; with more than 3, all
        // three are lit.
        string color = bars switch { 1 => "#ff8a72", 2 => "#ffd45e", _ => "#9fe06a" };
        for (int i = 0; i < 3; i++)
        {
            // Bars are 7 wide with gaps of 2, and 5, 13 and 21 high. All end 3 above the lower
            // edge, so r must be at least 29 wide and 24 high to hold them.
            var bar = new SKRect(r.Left + 4 + i * 9, r.Bottom - 8 - i * 8, r.Left + 11 + i * 9, r.Bottom - 3);
            Skin.Fill(c, bar, 2, i < bars ? Skin.C(color) : new SKColor(255, 255, 255, 80));
        }
    }

    private static SKPoint At(SKRect r, float x, float y) => new(r.Left + x * r.Width, r.Top + y * r.Height);

    /// <summary>
    /// The crown ends 3 above the foot and covers the top of the trunk. A size of 9 puts it from 12
    /// to 3 above the foot.
    /// </summary>
    private static void Tree(SKCanvas c, SKPoint foot, float size)
    {
        Skin.Fill(c, new SKRect(foot.X - 1.5f, foot.Y - 4, foot.X + 1.5f, foot.Y + 2), 1, Skin.C("#8a5a36"));
        Skin.Fill(c, new SKRect(foot.X - size / 2, foot.Y - 3 - size, foot.X + size / 2, foot.Y - 3), size / 2, Skin.C("#6cae54"));
    }

    /// <summary>
    /// "inset" is where the ring's outer edge lies, while a stroke is centred on its line, hence
    /// the added half width. An inset of 3 and a width of 2.5 give a line at 4.25 that covers 3 to
    /// 5.5, with the radius cut by the same 4.25.
    /// </summary>
    private static void Ring(SKCanvas c, SKRect r, float radius, float inset, float width, string color) =>
        Skin.Stroke(c, Skin.In(r, inset + width / 2), radius - inset - width / 2, width, Skin.C(color));
}
