/*
 * Paints the parts that windows are put together from: grounds, title bars, buttons, tabs, cells,
 * bars, speech and small marks. Many of them stack rounded fills, each set further in and with a
 * smaller radius, so that what is left of the outer ones becomes the border. Methods that clip or
 * turn the canvas do so between Save and Restore, so the caller gets it back as it was. Button
 * takes its colours from Paints and shares the shine of Gloss with Close. No method keeps state,
 * so only the caller's order of calls decides what lies on top.
 */
using SkiaSharp;

namespace Art;

public enum Tone { Gold, Green, Blue, Red, Purple, Cream }

/// <summary>The parts of the skin. Shadows and pressed or disabled looks are the interface layer's.</summary>
public static partial class Skin
{
    /// <summary>Window ground: wooden edge, gilt line, paper.</summary>
    public static void Window(SKCanvas c, SKRect r)
    {
        // The radius shrinks by as much as the margin grows, 20, 17 and 15, which keeps the
        // borders even round the corners: 3 of wood and 2 of gilt.
        Fill(c, r, 20, Down(r, "#9c6a42", "#70452a"));
        Fill(c, In(r, 3), 17, C(Gilt));
        Fill(c, In(r, 5), 15, Down(r, PaperTop, PaperLow));
    }

    /// <summary>Lies over the window's upper edge: round above, with slanted light, a gilt line below.</summary>
    public static void Title(SKCanvas c, SKRect r)
    {
        c.Save();
        using (var clip = new SKRoundRect())
        {
            // The radii go clockwise from the upper left, so only the two upper corners are round.
            // 15 is also the radius of the paper in Window.
            clip.SetRectRadii(r, [new(15, 15), new(15, 15), new(0, 0), new(0, 0)]);
            c.ClipRoundRect(clip, antialias: true);
        }

        Fill(c, r, 0, Down(r, "#63cdb8", "#2f9f98"));
        using (var light = new SKPaint { IsAntialias = true, Color = new SKColor(255, 255, 255, 26), StrokeWidth = 16 })
        {
            // Each streak leans 34 to the left on its way down and starts and ends 10 outside r,
            // so that the clip hides its blunt ends. The loop runs past the right edge because
            // streaks that start there still lean back into the bar.
            for (var x = r.Left + 20; x < r.Right + 30; x += 46)
                c.DrawLine(x, r.Top - 10, x - 34, r.Bottom + 10, light);
        }

        Fill(c, new SKRect(r.Left, r.Top, r.Right, r.Top + 2), 0, new SKColor(255, 255, 255, 110));
        Fill(c, new SKRect(r.Left, r.Bottom - 5, r.Right, r.Bottom), 0, C(Edge));
        // The gilt lies inside the darker strip of 5 and leaves 1 of it above and below.
        Fill(c, new SKRect(r.Left, r.Bottom - 4, r.Right, r.Bottom - 1), 0, C(Gilt));
        c.Restore();
    }

    public static void Tick(SKCanvas c, SKRect r)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(r.Left + r.Width * 0.17f, r.Top + r.Height * 0.52f);
        path.LineTo(r.Left + r.Width * 0.41f, r.Top + r.Height * 0.76f);
        path.LineTo(r.Left + r.Width * 0.85f, r.Top + r.Height * 0.24f);
        using var tick = path.Detach();
        // White goes under green along the same line. At a width of 100 the strokes are 34 and 21
        // wide, so a white rim of 6.5 shows all round.
        foreach (var (width, color) in new[] { (0.34f, "#ffffff"), (0.21f, "#45ac3a") })
        {
            using var p = new SKPaint
            {
                IsAntialias = true,
                Color = C(color),
                IsStroke = true,
                StrokeWidth = r.Width * width,
                StrokeCap = SKStrokeCap.Round,
                StrokeJoin = SKStrokeJoin.Round,
            };
            c.DrawPath(tick, p);
        }
    }

    /// <summary>Where a pet shows itself: sky with rays of light over a hill.</summary>
    public static void Stage(SKCanvas c, SKRect r)
    {
        // This fill stays visible only as a border of 2, since everything after it is clipped to
        // the inside.
        Fill(c, r, 12, C("#cfb485"));
        c.Save();
        using (var clip = new SKRoundRect(In(r, 2), 10))
            c.ClipRoundRect(clip, antialias: true);
        Fill(c, r, 0, Down(r, "#a9def0", "#f4fbef"));
        var middle = new SKPoint(r.MidX, r.Bottom - r.Height * 0.36f);
        using (var ray = new SKPaint { IsAntialias = true, Color = new SKColor(255, 255, 255, 80) })
        {
            // Twelve slots of 30 degrees, each with a beam in its middle half: the first reaches
            // from 7.5 to 22.5 degrees.
            for (var i = 0; i < 12; i++)
            {
                using var path = new SKPathBuilder();
                path.MoveTo(middle);
                foreach (var angle in new[] { (i + 0.25f) * MathF.Tau / 12, (i + 0.75f) * MathF.Tau / 12 })
                    path.LineTo(middle.X + 400 * MathF.Cos(angle), middle.Y + 400 * MathF.Sin(angle));
                using var beam = path.Detach();
                c.DrawPath(beam, ray);
            }
        }

        using (var hill = new SKPaint { IsAntialias = true, Color = C("#9fd46a") })
            c.DrawOval(r.MidX, r.Bottom + 30, r.Width * 0.8f, 100, hill);
        using (var near = new SKPaint { IsAntialias = true, Color = C("#84c552") })
            c.DrawOval(r.MidX, r.Bottom - 32, r.Width * 0.36f, 20, near);
        c.Restore();
    }

    public static void Close(SKCanvas c, float x, float y)
    {
        // x and y are the middle of a button 38 wide, not its corner.
        var r = new SKRect(x - 19, y - 19, x + 19, y + 19);
        Fill(c, r, 19, C("#ffffff"));
        Fill(c, In(r, 2.5f), 17, Down(r, "#ff8a72", "#e2483a"));
        Gloss(c, In(r, 4), 16);
        using var p = new SKPaint
        {
            IsAntialias = true,
            Color = SKColors.White,
            IsStroke = true,
            StrokeWidth = 4.5f,
            StrokeCap = SKStrokeCap.Round,
        };
        c.DrawLine(x - 6, y - 6, x + 6, y + 6, p); c.DrawLine(x + 6, y - 6, x - 6, y + 6, p);
    }

    private static void Gloss(SKCanvas c, SKRect r, float radius, byte top = 120)
    {
        // The shine covers the upper 46 percent and ends at an alpha of 12, not 0, so its lower
        // edge stays faintly visible.
        var g = new SKRect(r.Left + 1, r.Top, r.Right - 1, r.Top + r.Height * 0.46f);
        using var p = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateLinearGradient(new SKPoint(0, g.Top), new SKPoint(0, g.Bottom),
                [new SKColor(255, 255, 255, top), new SKColor(255, 255, 255, 12)], null, SKShaderTileMode.Clamp),
        };
        // The radius may not pass half the height of the shine: Close asks for 16 on a strip 13.8
        // high and gets 6.9.
        c.DrawRoundRect(g, Math.Min(radius, g.Height / 2), Math.Min(radius, g.Height / 2), p);
    }

    /// <summary>
    /// Cream has no arm of its own and is what the last one stands for, so a new tone without an
    /// arm would look like Cream.
    /// </summary>
    private static (string Top, string Low, string Lip) Paints(Tone t) => t switch
    {
        Tone.Gold => ("#ffdf70", "#f9a92c", "#c06c15"),
        Tone.Green => ("#9fe06a", "#4fb43e", "#2f7f2c"),
        Tone.Blue => ("#7fd4f8", "#3596e0", "#1f66ab"),
        Tone.Red => ("#ff9c84", "#e6503f", "#a62e24"),
        Tone.Purple => ("#cfa4fb", "#8c5ade", "#5f37a6"),
        _ => ("#fffaf0", "#f0ddb6", "#c39a62"),
    };

    /// <summary>Button with a lip of 4 below.</summary>
    public static void Button(SKCanvas c, SKRect r, Tone tone, bool off = false, float radius = 14)
    {
        // A button that is off is grey whatever its tone.
        var (top, low, lip) = off ? ("#dcd5ca", "#b9b0a2", "#968c7d") : Paints(tone);
        // The lip is painted over all of r and the face on top of it, 4 shorter. A button 50 high
        // thus has a face of 46, and r has to include the lip.
        var face = new SKRect(r.Left, r.Top, r.Right, r.Bottom - 4);
        Fill(c, r, radius, C(lip));
        Fill(c, face, radius, Down(face, top, low));
        Stroke(c, face, radius, 1.5f, new SKColor(255, 255, 255, 130));
        Gloss(c, In(face, 2), radius - 2, 105);
    }

    public static void Tab(SKCanvas c, SKRect r, bool on)
    {
        c.Save();
        c.ClipRect(r);
        // The shape runs 20 past the lower edge, more than its radius of 12, so the clip cuts off
        // its round lower corners and lower border and the tab looks open below. One that is not
        // chosen starts 5 lower and looks shorter.
        var t = new SKRect(r.Left, r.Top + (on ? 0 : 5), r.Right, r.Bottom + 20);
        if (on)
        {
            Fill(c, t, 12, C(Edge, 150)); Fill(c, In(t, 2), 10, C(Gilt)); Fill(c, In(t, 4), 9, Down(r, "#ffffff", "#fff6e0"));
        }
        else
        {
            Fill(c, t, 12, C(Edge, 150)); Fill(c, In(t, 2), 10, Down(r, "#dcbc8a", "#c79f6a"));
            using var p = new SKPaint { IsAntialias = true, Color = new SKColor(255, 255, 255, 60) };
            c.DrawRoundRect(new SKRect(t.Left + 4, t.Top + 4, t.Right - 4, t.Top + 14), 6, 6, p);
        }
        c.Restore();
    }

    /// <summary>Sunken field: lists, grids, text areas.</summary>
    public static void Sunk(SKCanvas c, SKRect r, float radius = 12, string fill = Inset)
    {
        Fill(c, r, radius, C("#cfb485"));
        // Set in by 2.5 above but only 1 below, so that the upper edge looks thicker, as if the
        // field lay deeper than its surroundings.
        Fill(c, new SKRect(r.Left + 1.5f, r.Top + 2.5f, r.Right - 1.5f, r.Bottom - 1), radius - 1, C(fill));
        c.Save();
        // Keeps the shadow, which is a plain rectangle, inside the round corners.
        using (var clip = new SKRoundRect(In(r, 1.5f), radius - 1)) c.ClipRoundRect(clip, antialias: true);
        using (var p = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new SKPoint(0, r.Top), new SKPoint(0, r.Top + 10),
                [new SKColor(110, 70, 30, 60), new SKColor(110, 70, 30, 0)], null, SKShaderTileMode.Clamp),
        }) c.DrawRect(r.Left, r.Top, r.Width, 10, p);
        c.Restore();
    }

    public static void Row(SKCanvas c, SKRect r, bool chosen)
    {
        Fill(c, r, 12, C(chosen ? "#f0a02c" : "#dcc294"));
        // A chosen row has an orange border twice as wide, 3 instead of 1.5, taken from the
        // inside: r stays the same, so rows do not move when the choice changes.
        Fill(c, In(r, chosen ? 3 : 1.5f), 10, chosen ? Down(r, "#fffbe6", "#ffeab0") : Down(r, "#fffdf6", "#fbf0d8"));
    }

    /// <summary>Item cell; quality 0 to 5 (white, green, blue, purple, orange, red), -1 = empty.</summary>
    public static void Cell(SKCanvas c, SKRect r, int quality, SKImage? icon = null)
    {
        float rad = r.Width * 0.16f;
        // An empty cell is done here, and an icon handed in with it is not drawn.
        if (quality < 0)
        {
            Fill(c, r, rad, C("#cdb283"));
            Fill(c, new SKRect(r.Left + 1.5f, r.Top + 2.5f, r.Right - 1.5f, r.Bottom - 1), rad - 1, C("#e2cfa6"));
            return;
        }
        // The quality is used as an index as it is, so it must be a position in the table.
        var q = Mat.Hex(Quality[quality]);
        string Mix(float white)
        {
            // Moves each channel towards white by the given share and writes it as two hex digits.
            // A channel of 0.2 with 0.86 becomes 0.888, which is 226 or "e2". Channels must lie
            // within 0 to 1, or the text would get too long.
            var v = System.Numerics.Vector3.Lerp(q, System.Numerics.Vector3.One, white);
            return $"#{(int)(v.X * 255):x2}{(int)(v.Y * 255):x2}{(int)(v.Z * 255):x2}";
        }
        Fill(c, r, rad, Down(r, Mix(0.10f), Quality[quality]));
        Fill(c, In(r, 3), rad - 2.5f, Down(r, Mix(0.86f), Mix(0.48f)));
        using (var glow = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateRadialGradient(new SKPoint(r.MidX, r.MidY + 4), r.Width * 0.46f,
                [new SKColor(255, 255, 255, 190), new SKColor(255, 255, 255, 0)], null, SKShaderTileMode.Clamp),
        }) c.DrawRoundRect(In(r, 3), rad - 2.5f, rad - 2.5f, glow);
        // The icon goes over the glow but under the light line that follows, so that the line
        // frames it. It keeps 12 percent of the width free on each side.
        if (icon != null) Picture(c, icon, In(r, r.Width * 0.12f));
        Stroke(c, In(r, 3), rad - 2.5f, 1.2f, new SKColor(255, 255, 255, 150));
    }

    public static void BarGround(SKCanvas c, SKRect r)
    {
        Fill(c, r, r.Height / 2, C("#fff3d6"));
        Fill(c, In(r, 1.5f), r.Height / 2, C("#4a3426"));
    }

    public static void BarFill(SKCanvas c, SKRect r, string top, string low)
    {
        Fill(c, r, r.Height / 2, Down(r, top, low));
        // The shine keeps 4 away from both ends, so it has a width only where the filled part is
        // wider than 8.
        Fill(c, new SKRect(r.Left + 4, r.Top + 2, r.Right - 4, r.Top + r.Height * 0.42f), r.Height / 4, new SKColor(255, 255, 255, 100));
    }

    public static void Arrow(SKCanvas c, float x, float y, float size, float degrees, string color, float width = 0)
    {
        // Moving before turning makes the arrow turn about (x, y). At 0 degrees it points down, at
        // 90 left, at 180 up and at 270 right.
        c.Save(); c.Translate(x, y); c.RotateDegrees(degrees);
        using var b = new SKPathBuilder();
        b.MoveTo(-size, -size * 0.5f); b.LineTo(0, size * 0.6f); b.LineTo(size, -size * 0.5f);
        using var path = b.Detach();
        using var p = new SKPaint
        {
            IsAntialias = true,
            Color = C(color),
            IsStroke = true,
            StrokeWidth = width > 0 ? width : size * 0.6f,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };
        c.DrawPath(path, p);
        c.Restore();
    }

    /// <summary>Translucent dark plate of the main screen.</summary>
    public static void Plate(SKCanvas c, SKRect r, float radius = 12, byte alpha = 140)
    {
        // "alpha" changes only the ground; the light line round it keeps its own 90.
        Fill(c, r, radius, new SKColor(43, 32, 46, alpha));
        Stroke(c, r, radius, 1.5f, new SKColor(255, 236, 190, 90));
    }

    /// <summary>What somebody says on the map: white paper, or the tip under it that points to his mouth.</summary>
    public static void Speech(SKCanvas c, SKRect r, bool isTail)
    {
        // Paper and tip are drawn by separate calls into separate rectangles.
        if (!isTail)
        {
            Fill(c, r, 16, C("#8a6a4a", 150));
            Fill(c, In(r, 1.5f), 15, Down(r, "#ffffff", "#fff6e4"));
            return;
        }

        using var b = new SKPathBuilder();
        b.MoveTo(r.Left, r.Top);
        b.LineTo(r.Right, r.Top);
        b.LineTo(r.MidX, r.Bottom);
        b.Close();
        using var path = b.Detach();
        // The same colour that the paper ends in at its lower edge, so that the tip looks like one
        // piece with it.
        using var p = new SKPaint { IsAntialias = true, Color = C("#fff6e4") };
        c.DrawPath(path, p);
    }

    public static void Dot(SKCanvas c, float x, float y)
    {
        // White of radius 10 under red of radius 8 leaves a rim of 2, which sets the dot off from
        // any ground. x and y are its middle.
        Fill(c, new SKRect(x - 10, y - 10, x + 10, y + 10), 10, SKColors.White);
        Fill(c, new SKRect(x - 8, y - 8, x + 8, y + 8), 8, Down(new SKRect(0, y - 8, 0, y + 8), "#ff7a66", "#e0352c"));
    }
}
