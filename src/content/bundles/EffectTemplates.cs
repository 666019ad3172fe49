/*
 * Groups the .ui files of a folder by the bundle named in their first line and makes a job for
 * each group. Head reads and checks that line, both when the jobs are listed and when Make draws
 * the pictures. Make puts each file into the parcel as it is and adds a sprite for each picture,
 * whose kind Draw chooses from the art and the look. Groups with words get a second job under the
 * name with "_cn", drawn in the other script.
 */
using Art;
using SkiaSharp;

namespace Content;

/// <summary>
/// Effects put together from pictures and particles: titles, trails, lights, auras. The first line of each file names its bundle and
/// draws its pictures: "# particletrail_stars star=✨:32", "# roletile_1 title=晨光旅人:#ffd45e", "# miss word=閃避/闪避:!#7fc8ff". A node
/// shows the picture of its name. Words fill two bundles, one for each script.
/// </summary>
internal static class EffectTemplates
{
    private const float TextSize = 17;
    internal const string Simplified = "_cn";

    private static readonly string _program =
        Stamp.Program("art/skin/", "art/effects/", "art/Library", "bundles/EffectTemplates", "build/Parcel");

    public static IEnumerable<BundleJob> Jobs(string folder)
    {
        if (!Directory.Exists(folder))
            yield break;
        // Ordinal order keeps the files of a group, and with them its key, the same on every
        // system.
        foreach (var files in Directory.EnumerateFiles(folder, "*.ui").Order(StringComparer.Ordinal).GroupBy(f => Head(f)[1]))
        {
            string[] key = [_program, .. files.Select(Stamp.File)];
            yield return new(files.Key, Stamp.Of(key), () => Make(files));
            // A colour after the colon marks words, "title=晨光旅人:#ffd45e"; a size, "star=✨:32",
            // marks a picture that both scripts can share.
            if (files.Any(file => Head(file).Any(word => word.Contains(":#") || word.Contains(":!"))))
                yield return new(files.Key + Simplified, Stamp.Of([.. key, Simplified]), () => Make(files, isSimplified: true));
        }
    }

    /// <summary>
    /// The sign and the bundle's name have to stand apart: "# miss" is accepted, "#miss" is not.
    /// Spaces separate the pictures, so words cannot contain any.
    /// </summary>
    private static string[] Head(string file) =>
        File.ReadLines(file).First().Split(' ', StringSplitOptions.RemoveEmptyEntries) is ["#", _, ..] head
        ? head
        : throw new InvalidDataException($"{file}:1: here \"# BUNDLE PICTURE=ART:SIZE\" has to stand");

    private static Parcel Make(IEnumerable<string> files, bool isSimplified = false)
    {
        var parcel = new Parcel();
        foreach (string file in files)
        {
            parcel.File(Path.GetFileName(file), File.ReadAllBytes(file));
            foreach (string[] picture in Head(file).Skip(2).Select(p => p.Split('=', ':')))
            {
                // "word=閃避/闪避:!#7fc8ff" splits into name, art and look. The plain bundle takes the
                // first spelling and the simplified one the last; without a slash both are the
                // same.
                var scripts = picture[1].Split('/');
                parcel.Sprite(picture[0], Library.InScript(isSimplified, () => Draw(scripts[isSimplified ? ^1 : 0], picture[2])));
            }
        }
        return parcel;
    }

    /// <summary>
    /// The look decides first: "#" leads to a ribbon, "!" to battle words, anything else must be a
    /// whole number, the side in pixels. The pattern with var always matches and only names that
    /// number for all the branches after it. An art that is no known word is taken for an emoji.
    /// </summary>
    private static SKBitmap Draw(string art, string look) =>
        look.StartsWith('#') ? Title(art, look) : look.StartsWith('!') ? Shout(art, look[1..])
            : int.Parse(look) is var side && art == "glow" ? Spot(side) : art == "arrow" ? Arrow(side)
            : art.StartsWith("ward", StringComparison.Ordinal) ? Ward(art, side) : Icon(art, side);

    /// <summary>Words on a dark ribbon with bright edges.</summary>
    private static SKBitmap Title(string words, string color)
    {
        using var font = new SKFont(Library.Bold, TextSize);
        // The font only measures here; Skin.Text has to get the same size, or the words no longer
        // fit. Words 68 wide give a picture of 120.
        var picture = New((int)font.MeasureText(words) + 52, 30, out var c);
        using (c)
        {
            var all = new SKRect(0, 0, picture.Width, picture.Height);
            Skin.Fill(c, Skin.In(all, 2), 13, Skin.C("#2b2018", 170));
            Skin.Stroke(c, Skin.In(all, 3), 12, 2, Skin.C(color, 230));
            Skin.Text(c, words, all.MidX, all.MidY + 6.5f, TextSize, color, "#2b2018", 0.5f, 3.5f);
        }
        return picture;
    }

    /// <summary>Words that flash up in a battle, as bold as its numbers.</summary>
    private static SKBitmap Shout(string words, string color)
    {
        const float size = 30;
        using var font = new SKFont(Library.Bold, size);
        var picture = New((int)font.MeasureText(words) + 24, 48, out var c);
        // The colour is passed twice, so both colour arguments get the same one.
        using (c)
            Effects.Number(c, words, picture.Width / 2f, 35, size, color, color, "#4a2018", -5);
        return picture;
    }

    private static SKBitmap Icon(string emoji, int side)
    {
        var picture = New(side, side, out var c);
        using (c)
            Skin.Picture(c, Library.Icon(emoji), new(0, 0, side, side));
        return picture;
    }

    private static SKBitmap Spot(int side)
    {
        var picture = New(side, side, out var c);
        using (c)
            Effects.Glow(c, side / 2f, side / 2f, side / 2f, "#ffffff");
        return picture;
    }

    /// <summary>A dome of light over one side of a battle, "wardspell60" grown to 60 %.</summary>
    private static SKBitmap Ward(string art, int side)
    {
        // For "wardspell60" and a side of 200 the picture is 200 by 120, and the radius 100 * 60 /
        // 100 = 60. The art has to end in two digits, since just those are read.
        var picture = New(side, side * 3 / 5, out var c);
        using (c)
            Effects.Ward(c, picture.Width / 2f, picture.Height * 0.6f, picture.Width / 2f * int.Parse(art[^2..]) / 100,
                art.Contains("spell", StringComparison.Ordinal) ? "#b48aff" : "#ffc85a");
        return picture;
    }

    /// <summary>It points to the left.</summary>
    private static SKBitmap Arrow(int side)
    {
        var picture = New(side, side, out var c);
        using (c)
        {
            float y = side / 2f;
            // Lengths grow with the side, while the thickness of shaft, feathers and head stays
            // the same in pixels.
            Skin.Fill(c, new(side * 0.2f, y - 1.5f, side * 0.9f, y + 1.5f), 1, Skin.C("#8a5a2e"));
            Skin.Fill(c, new(side * 0.8f, y - 4, side * 0.98f, y + 4), 2, Skin.C("#e8483f"));
            using var b = new SKPathBuilder();
            b.MoveTo(0, y);
            b.LineTo(side * 0.25f, y - 6);
            b.LineTo(side * 0.25f, y + 6);
            b.Close();
            using var head = b.Detach();
            using var p = new SKPaint { IsAntialias = true, Color = Skin.C("#dfe6ee") };
            c.DrawPath(head, p);
        }
        return picture;
    }

    /// <summary>
    /// The caller disposes the canvas. The picture goes to the parcel, which disposes it when it is
    /// packed.
    /// </summary>
    private static SKBitmap New(int width, int height, out SKCanvas canvas)
    {
        var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        canvas = new(picture);
        return picture;
    }
}
