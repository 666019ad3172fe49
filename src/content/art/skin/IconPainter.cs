/*
 * Turns a short text that describes an icon into a bitmap. Draw first serves the descriptions
 * whose painters return a bitmap of their own, such as titles and places; the rest it splits into
 * a kind and words and paints on a square canvas as large as SideOf says. Guests and wings are
 * rendered as figures through one of two shared viewpoints, other kinds fetch a picture or paint
 * it with Skin. The bitmap that comes back belongs to the caller, and a kind that is not known
 * ends in an exception.
 */
using SkiaSharp;

namespace Art;

/// <summary>Icons as tables describe them: "🗡️", "skill:🔥 5", "head:3", "pet:fox
/// #f58a3c #fff4e2 #5a3426", "wing:leaf #7cc85a #f4f6a0", "on:🎫 🐎" for one thing on another,
/// "worn:🔔" for a title, "off:50" for a coupon, "large:📬" for what fills a page, "guest:farmer" or
/// "guest:fox,#f58a3c,#fff4e2,#5a3426" for who stands there, "place:meadow", "chart:town", "mine",
/// "smithy" with its "blaze" and "sparks", "like:btn_33".</summary>
public static class IconPainter
{
    private const int Side = 80, Large = 160, Whole = 340;

    /// <summary>
    /// The first view is for wings by themselves, the second for guests. Both are shared by all
    /// calls.
    /// </summary>
    private static readonly Viewpoint _alone = new() { Scale = 96, Pitch = 0.2f, Ground = false, SS = 2, Line = 0.45f },
        _near = new() { Scale = 168, Pitch = 0.26f, Blob = 0.42f, SS = 2, Line = 0.35f };

    public static SKBitmap Draw(string art)
    {
        // These prefixes are tested before the split below because the rest of the text must stay
        // whole: a title may have several words.
        if (art.StartsWith("title:", StringComparison.Ordinal))
            return Title(art[6..]);
        if (art.StartsWith("like:", StringComparison.Ordinal))
            return SpritePainter.Draw(art[5..]);
        if (art.StartsWith("place:", StringComparison.Ordinal))
            return Place(art[6..]);
        if (art.StartsWith("chart:", StringComparison.Ordinal))
            return Chart.Draw(art[6..]);
        // Only these four names get in, so the last arm of the switch can only be "sparks".
        if (art is "mine" or "smithy" or "blaze" or "sparks")
            return art switch { "mine" => Vaults.Mine(), "smithy" => Vaults.Smithy(), "blaze" => Vaults.Blaze(), _ => Vaults.Sparks() };
        // Only the first colon splits. "on:🎫 🐎" becomes the kind "on" with two words; a text
        // without a colon becomes the kind "" with the whole text as its one word, spaces
        // included.
        var (kind, words) = art.Split(':', 2) is [var k, var rest] ? (k, rest.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            : ("", [art]);
        var side = SideOf(art);
        var picture = new SKBitmap(new SKImageInfo(side, side, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(picture);
        var all = new SKRect(0, 0, side, side);
        switch (kind)
        {
            // The second word is the quality of the cell, 3 if it is left out; it must be a whole
            // number, or the parse throws.
            case "skill": Skin.Cell(c, Skin.In(all, 4), words.Length > 1 ? int.Parse(words[1]) : 3, Library.Icon(words[0])); break;
            // Heads count from 1 and wrap round after 12: 1 gives index 0, 3 gives 2, 12 gives 11
            // and 13 gives 0 again.
            case "head": Skin.Head(c, Portrait.Head(Cast.Players[(int.Parse(words[0]) + 11) % 12]), all); break;
            case "person": Skin.Head(c, Portrait.Head(TownLooks.Looks[words[0]]), all); break;
            // A guest's colours are joined by commas, so the split at spaces leaves them all in
            // the first word.
            case "guest": Skin.Picture(c, Guest(words[0].Split(',')), all); break;
            case "pet": Skin.Picture(c, Portrait.Pet(Breed.Parse(words)), all); break;
            case "wing": Skin.Picture(c, Sculptor.Render(Wings.Build(words[0], words[1], words[2], 0.1f, 0), _alone).Image, all); break;
            case "on":
                Skin.Picture(c, Library.Icon(words[0]), Skin.In(all, 4));
                // The upper picture is 38 wide in the middle of one that is 72 wide, so the lower
                // one shows all round it.
                Skin.Picture(c, Library.Icon(words[1]), Skin.In(all, 21));
                break;
            case "worn": Worn(c, Library.Icon(words[0])); break;
            case "off":
                Skin.Picture(c, Library.Icon("🏷️"), Skin.In(all, 4));
                Skin.Text(c, words[0], all.MidX, all.MidY + 14, 30, "#ffffff", "#a8321e", 0.5f, 6);
                break;
            // Needs its colon: "arrow:" comes here, while "arrow" alone would be looked up as an
            // icon. Nothing after the colon is read.
            case "arrow": Arrow(c, all.MidY); break;
            case "digit": Effects.Number(c, words[0], all.MidX, all.MidY + 22, 60, "#fff0a0", "#ff7a1e", "#7a1c0c"); break;
            case "" or "large": Skin.Picture(c, Library.Icon(words[0]), Skin.In(all, 4)); break;
            default: throw new InvalidDataException($"no picture is described by \"{art}\"");
        }
        return picture;
    }

    /// <summary>How large an icon is drawn.</summary>
    public static int SideOf(string art) => art.StartsWith("large:", StringComparison.Ordinal) ? Large
        : art.StartsWith("guest:", StringComparison.Ordinal) ? Whole : Side;

    /// <summary>
    /// A name among the looks of the town makes a person; any other words are read as a pet's
    /// breed. Stance, time and turn are constants, so that both kinds pose alike.
    /// </summary>
    private static SKImage Guest(string[] words)
    {
        const int stands = 3;
        const float time = 0.2f, turn = 0.45f;
        return Sculptor.Render(TownLooks.Looks.TryGetValue(words[0], out var look) ? Person.Build(look, Person.At(stands, time), turn)
            : Pet.Build(Breed.Parse(words), stands, time, turn), _near).Image;
    }

    private static SKBitmap Place(string name)
    {
        // The full backdrop is disposed of once a copy of half its width and height is made.
        using var whole = Backdrop.Draw(name);
        return whole.Resize(new SKSizeI(whole.Width / 2, whole.Height / 2), new SKSamplingOptions(SKCubicResampler.Mitchell));
    }

    /// <summary>A title that floats over its bearer, on a ribbon as long as its words.</summary>
    private static SKBitmap Title(string words)
    {
        const int high = 34;
        using var font = new SKFont(Library.Bold, 17);
        // Measured with the same size of 17 that the text is drawn in. Words 100.7 wide give a
        // ribbon picture of 156, which leaves about 28 on either side, 10 of it outside the band.
        int wide = (int)font.MeasureText(words) + 56;
        var picture = new SKBitmap(new SKImageInfo(wide, high, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(picture);
        var band = new SKRect(10, 3, wide - 10, high - 5);
        // The ribbon's ends are drawn first, so the band covers their inner 14 and they hang out 5
        // below it.
        foreach (float x in (ReadOnlySpan<float>)[0, wide - 24])
            Skin.Fill(c, new SKRect(x, 9, x + 24, high), 3, Skin.C("#8a3a5a"));
        Skin.Fill(c, band, 6, Skin.C("#ffe49a"));
        Skin.Fill(c, Skin.In(band, 2), 5, Skin.Down(band, "#f2809a", "#c8486e"));
        Skin.Text(c, words, wide / 2f, 22.5f, 17, "#ffffff", "#7a1c3c", 0.5f, 3.5f);
        return picture;
    }

    /// <summary>A title's sign over the ribbon on which it is worn.</summary>
    private static void Worn(SKCanvas c, SKImage sign)
    {
        // All numbers are meant for the canvas of 80. The sign comes last and its lower 6 lie over
        // the band.
        var band = new SKRect(8, 52, Side - 8, 72);
        foreach (float x in (ReadOnlySpan<float>)[2, Side - 20])
            Skin.Fill(c, new SKRect(x, 58, x + 18, 76), 3, Skin.C("#8a3a5a"));
        Skin.Fill(c, band, 5, Skin.C("#ffe49a"));
        Skin.Fill(c, Skin.In(band, 2), 4, Skin.Down(band, "#f2809a", "#c8486e"));
        Skin.Picture(c, sign, new SKRect(12, 2, Side - 12, 58));
    }

    private static void Arrow(SKCanvas c, float y)
    {
        using var p = new SKPaint
        {
            IsAntialias = true,
            IsStroke = true,
            StrokeWidth = 5,
            StrokeCap = SKStrokeCap.Round,
            Color = Skin.C("#7a4f30"),
        };
        c.DrawLine(16, y, 66, y, p);
        (p.Color, p.StrokeWidth) = (Skin.C("#e8f0f8"), 6);
        // The tip is at the left, at x = 10, and the feathers are at the right. Both are drawn
        // after the shaft to cover its ends.
        c.DrawLine(10, y, 22, y - 7, p);
        c.DrawLine(10, y, 22, y + 7, p);
        p.Color = Skin.C("#e8604a");
        c.DrawLine(62, y, 74, y - 8, p);
        c.DrawLine(62, y, 74, y + 8, p);
    }
}
