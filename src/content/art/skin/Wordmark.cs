/*
 * Paints the game's title as arched letters with thick edges over a ribbon that holds a smaller
 * word, and lends the same letters to other words. Draw and Marquee both go through Curved, which
 * moves and turns the canvas for each letter and hands it to Letter in four passes. Draw then
 * works from back to front: tails, shadow, fills and last the spaced word.
 */
using SkiaSharp;

namespace Art;

/// <summary>The name of the game, as it stands over the login.</summary>
public static class Wordmark
{
    private const float Size = 104, Rise = 9;

    public static void Draw(SKCanvas c, SKRect r)
    {
        Curved(c, "QUORVANE", r.MidX, r.Top + 128);
        var band = new SKRect(r.MidX - 178, r.Top + 158, r.MidX + 178, r.Top + 214);
        Tail(c, band, -1);
        Tail(c, band, 1);
        Skin.Shadow(c, band, 12, 6, 5, 110);
        Skin.Fill(c, band, 12, Skin.Down(band, "#9c6a42", "#70452a"));
        Skin.Fill(c, Skin.In(band, 3), 10, Skin.C(Skin.Gilt));
        Skin.Fill(c, Skin.In(band, 5), 8, Skin.Down(band, "#63cdb8", "#2f9f98"));
        Spaced(c, "ARENA", band.MidX, band.MidY + 14, 40, 16);
    }

    /// <summary>Other words in the same letters, small enough for a window.</summary>
    public static void Marquee(SKCanvas c, string words, SKRect r)
    {
        // The origin moves to the middle of the baseline before the scale, so Curved can draw at
        // 0, 0 and the letters shrink towards that point, from 104 to 62.4.
        c.Save();
        c.Translate(r.MidX, r.Bottom - 28);
        c.Scale(0.6f);
        Curved(c, words, 0, 0);
        c.Restore();
    }

    /// <summary>Letters on a shallow arch, each with a thick lower edge.</summary>
    private static void Curved(SKCanvas c, string text, float x, float y)
    {
        // The strokes of Chinese letters need the room between them.
        var isDense = text[0] > 255;
        using var font = new SKFont(Library.Bold, Size) { Embolden = !isDense };
        // Letters are taken one char at a time and set 2 closer than they measure. The text must
        // not be empty, as its first char decides the style.
        var widths = text.Select(sign => font.MeasureText($"{sign}") - 2).ToArray();
        // The passes are the outer loop, so that the wide dark strokes of one letter do not cover
        // the face of its neighbour.
        for (int pass = 0; pass < 4; pass++)
        {
            var at = x - widths.Sum() / 2;
            for (int i = 0; i < text.Length; i++)
            {
                var middle = at + widths[i] / 2;
                // At 300 from the centre turn is 1: the letter sits 27 lower and leans 9 degrees
                // outwards. At 150 it is 6.75 and 4.5 degrees.
                var turn = (middle - x) / 300;
                c.Save();
                c.Translate(middle, y + turn * turn * Rise * 3);
                c.RotateDegrees(turn * Rise);
                Letter(c, $"{text[i]}", font, pass, isDense ? 3 : 10);
                c.Restore();
                at += widths[i];
            }
        }
    }

    private static void Letter(SKCanvas c, string sign, SKFont font, int pass, float rim)
    {
        using var p = new SKPaint
        {
            IsAntialias = true,
            IsStroke = pass < 3,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeWidth = pass switch { 0 => 30, 1 => 26, _ => rim },
        };
        p.Color = pass switch { 0 => Skin.C("#4a2410", 150), 1 => Skin.C("#7a3c14"), _ => Skin.C("#fff8e0") };
        if (pass == 3)
            p.Shader = SKShader.CreateLinearGradient(new SKPoint(0, -Size * 0.74f), new SKPoint(0, 0),
                [Skin.C("#fff2a0"), Skin.C("#ffc83a"), Skin.C("#f5892a")], [0, 0.5f, 1], SKShaderTileMode.Clamp);
        // Passes 0 and 1 draw eight copies from the lowest up, which makes the thick lower edge.
        // Pass 0 lies 5 deeper, from 12 to 5 below the baseline.
        for (int depth = pass is 0 or 1 ? 7 : 0; depth >= 0; depth--)
            c.DrawText(sign, 0, depth + (pass == 0 ? 5 : 0), SKTextAlign.Center, font, p);
        if (pass != 3)
            return;
        // Keeps the gloss to what is more than 43.68 above the baseline. The clip is not undone
        // here: Letter counts on the Save and Restore in Curved.
        c.ClipRect(new SKRect(-Size, -Size, Size, -Size * 0.42f));
        using var gloss = new SKPaint { IsAntialias = true, Color = new SKColor(255, 255, 255, 90) };
        c.DrawText(sign, 0, 0, SKTextAlign.Center, font, gloss);
    }

    private static void Tail(SKCanvas c, SKRect band, int side)
    {
        // The inner end reaches 26 under the band, which Draw paints later, and the outer end 46
        // beyond it. With side as -1 or 1, the 18 below cuts the notch inwards on both sides.
        var (inner, outer) = (side < 0 ? band.Left + 26 : band.Right - 26, side < 0 ? band.Left - 46 : band.Right + 46);
        using var shape = new SKPathBuilder();
        shape.MoveTo(inner, band.Top + 12);
        shape.LineTo(outer, band.Top + 12);
        shape.LineTo(outer - side * 18, band.MidY + 10);
        shape.LineTo(outer, band.Bottom + 8);
        shape.LineTo(inner, band.Bottom + 8);
        shape.Close();
        using var path = shape.Detach();
        using var p = new SKPaint { IsAntialias = true, Color = Skin.C("#1f7a74") };
        c.DrawPath(path, p);
        p.IsStroke = true;
        p.StrokeWidth = 3;
        p.Color = Skin.C("#70452a");
        c.DrawPath(path, p);
    }

    private static void Spaced(SKCanvas c, string text, float x, float y, float size, float gap)
    {
        using var font = new SKFont(Library.Bold, size) { Embolden = true };
        // Gaps count only between letters: five letters have four, here 64 in all. The start is
        // the left edge of the centred word.
        var at = x - (text.Sum(sign => font.MeasureText($"{sign}")) + gap * (text.Length - 1)) / 2;
        foreach (var sign in text)
        {
            Skin.Text(c, $"{sign}", at, y, size, "#ffffff", "#1b6e69", 0, 6);
            at += font.MeasureText($"{sign}") + gap;
        }
    }
}
