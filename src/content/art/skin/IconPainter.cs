using SkiaSharp;

namespace Art;

/// <summary>Icons as tables describe them: "🗡️", "skill:🔥 5", "head:3", "pet:fox #f58a3c #fff4e2 #5a3426".</summary>
public static class IconPainter
{
    private const int Side = 80;

    public static SKBitmap Draw(string art)
    {
        var picture = new SKBitmap(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(picture);
        var (kind, words) = art.Split(':', 2) is [var k, var rest] ? (k, rest.Split(' ', StringSplitOptions.RemoveEmptyEntries)) : ("", [art]);
        var all = new SKRect(0, 0, Side, Side);
        switch (kind)
        {
            case "skill": Skin.Cell(c, Skin.In(all, 4), words.Length > 1 ? int.Parse(words[1]) : 3, Library.Icon(words[0])); break;
            case "head": Skin.Picture(c, Portrait.Head(Cast.Players[(int.Parse(words[0]) + 11) % 12]), all); break;
            case "person": Skin.Picture(c, Portrait.Head(Cast.Townsfolk[words[0]]), all); break;
            case "pet": Skin.Picture(c, Portrait.Pet(Breed.Parse(words)), all); break;
            case "digit": Effects.Number(c, words[0], all.MidX, all.MidY + 22, 60, "#fff0a0", "#ff7a1e", "#7a1c0c"); break;
            case "": Skin.Picture(c, Library.Icon(words[0]), Skin.In(all, 4)); break;
            default: throw new InvalidDataException($"no picture is described by \"{art}\"");
        }
        return picture;
    }
}
