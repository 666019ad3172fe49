using Art;
using SkiaSharp;

namespace Content;

/// <summary>
/// Effects put together from pictures and particles: titles, trails, lights, auras. The first line of each file names its bundle and
/// draws its pictures: "# particletrail_stars star=✨:32", "# roletile_1 title=晨光旅人:#ffd45e". A node shows the picture of its name.
/// </summary>
internal static class EffectTemplates
{
    private const float TextSize = 17;

    private static readonly string Program = Key.Program("art/skin/", "art/effects/", "art/Library", "bundles/EffectTemplates", "build/Parcel");

    public static IEnumerable<BundleJob> Jobs(string folder)
    {
        if (!Directory.Exists(folder))
            yield break;
        foreach (var files in Directory.EnumerateFiles(folder, "*.ui").Order(StringComparer.Ordinal).GroupBy(f => Head(f)[1]))
            yield return new(files.Key, Key.Of([Program, .. files.Select(Key.File)]), () => Make(files));
    }

    private static string[] Head(string file) => File.ReadLines(file).First().Split(' ', StringSplitOptions.RemoveEmptyEntries) is ["#", _, ..] head
        ? head
        : throw new InvalidDataException($"{file}:1: here \"# BUNDLE PICTURE=ART:SIZE\" has to stand");

    private static Parcel Make(IEnumerable<string> files)
    {
        var parcel = new Parcel();
        foreach (string file in files)
        {
            parcel.File(Path.GetFileName(file), File.ReadAllBytes(file));
            foreach (string[] picture in Head(file).Skip(2).Select(p => p.Split('=', ':')))
                parcel.Sprite(picture[0], Draw(picture[1], picture[2]));
        }
        return parcel;
    }

    private static SKBitmap Draw(string art, string look) => look.StartsWith('#') ? Title(art, look) : int.Parse(look) is var side && art == "glow" ? Spot(side) : Icon(art, side);

    /// <summary>Words on a dark ribbon with bright edges.</summary>
    private static SKBitmap Title(string words, string color)
    {
        using var font = new SKFont(Library.Bold, TextSize);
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

    private static SKBitmap New(int width, int height, out SKCanvas canvas)
    {
        var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        canvas = new(picture);
        return picture;
    }
}
