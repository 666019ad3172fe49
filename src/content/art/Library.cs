using System.Collections.Concurrent;
using System.Globalization;
using SkiaSharp;

namespace Art;

/// <summary>Fonts and icons of others that the drawings use; the content build names the files before the first picture.</summary>
public static class Library
{
    private static readonly ConcurrentDictionary<string, SKImage> _known = new();
    private static string? _icons, _emojiFont;
    private static SKTypeface _traditional = SKTypeface.Default, _simplified = SKTypeface.Default;

    [ThreadStatic]
    private static bool _isSimplified;

    /// <summary>The text font, with the signs as the readers of a picture write them.</summary>
    public static SKTypeface Bold => _isSimplified ? _simplified : _traditional;

    /// <summary>The text font, the folder of emoji pictures and the font that takes its place.</summary>
    public static void Use(string textFont, int face, string? icons, string? emojiFont)
    {
        _traditional = SKTypeface.FromFile(textFont, face) ?? throw new InvalidDataException($"{textFont} is no font");
        _simplified = Simplified(textFont, face);
        (_icons, _emojiFont) = (icons, emojiFont);
        _known.Clear();
    }

    /// <summary>In a collection the simplified typeface stands before the traditional one.</summary>
    public static SKTypeface Simplified(string textFont, int face) => SKTypeface.FromFile(textFont, Math.Max(0, face - 1));

    /// <summary>Draws a picture with words. Both scripts also write many signs that they share in a form of their own.</summary>
    public static SKBitmap InScript(bool isSimplified, Func<SKBitmap> draw)
    {
        _isSimplified = isSimplified;
        try
        {
            return draw();
        }
        finally
        {
            _isSimplified = false;
        }
    }

    /// <summary>The picture of an emoji, also dyed as "🥊#c8642a" is, or of a thing by its name.</summary>
    public static SKImage Icon(string icon) =>
        _known.GetOrAdd(icon, static word => char.IsAsciiLetter(word[0]) ? Things.Draw(word)
            : word.IndexOf('#') is > 0 and var at ? Dye(Read(word[..at]), word[at..]) : Read(word));

    /// <summary>The picture with its cloth, leather and gems in another colour: steel, wood and gold stay what they are, unless there is
    /// nothing else.</summary>
    public static SKImage Dye(SKImage picture, string colour)
    {
        using var dyed = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        picture.ReadPixels(dyed.Info, dyed.GetPixels());
        var pixels = dyed.Pixels;
        var shares = Array.ConvertAll(pixels, Takes);
        if (shares.Sum() < pixels.Length / 100f)
            shares = Array.ConvertAll(pixels, p => p.Alpha / 255f);
        var usual = pixels.Zip(shares, (p, share) => share * Light(p)).Sum() / shares.Sum();
        var dye = SKColor.Parse(colour);
        for (var i = 0; i < pixels.Length; i++)
            if (shares[i] > 0 && pixels[i] is var p)
                pixels[i] = Mixed(p, Lit(dye, Light(p) / usual), shares[i] * 255 / p.Alpha).WithAlpha(p.Alpha);
        dyed.Pixels = pixels;
        return SKImage.FromBitmap(dyed);
    }

    /// <summary>How much of a dye a spot takes.</summary>
    private static float Takes(SKColor spot)
    {
        spot.ToHsv(out var hue, out var strength, out var bright);
        var brown = Math.Clamp(MathF.Abs(hue - 40) / 8 - 3, 0, 1);
        return brown * Math.Clamp((strength - 25) / 15, 0, 1) * Math.Clamp((bright - 45) / 15, 0, 1) * spot.Alpha / 255;
    }

    private static float Light(SKColor p) => (0.3f * p.Red + 0.6f * p.Green + 0.1f * p.Blue + 20) / 255;

    private static SKColor Lit(SKColor c, float light) => light > 1
        ? Mixed(c, SKColors.White, Math.Min(0.7f, (light - 1) * 0.6f)) : Mixed(SKColors.Black, c, light);

    private static SKColor Mixed(SKColor from, SKColor to, float share)
    {
        return new(Part(from.Red, to.Red), Part(from.Green, to.Green), Part(from.Blue, to.Blue));

        byte Part(byte a, byte b) => (byte)(a + (b - a) * Math.Min(1, share));
    }

    private static SKImage Read(string emoji)
    {
        string code = string.Join('-', emoji.EnumerateRunes().Select(r => r.Value.ToString("x4")));
        foreach (string name in (string[])[code, code + "-fe0f", code.Replace("-fe0f", "")])
            if (_icons != null && Path.Combine(_icons, name + ".webp") is var file && File.Exists(file))
                return SKImage.FromEncodedData(file);
        return Glyph(emoji);
    }

    private static SKImage Glyph(string emoji)
    {
        if (_emojiFont == null)
            throw new FileNotFoundException($"no picture for {emoji}");
        using var font = new SKFont(SKTypeface.FromFile(_emojiFont), 109);
        if (new StringInfo(emoji).LengthInTextElements != 1 || !font.ContainsGlyphs(emoji))
            throw new InvalidDataException($"no emoji is {emoji}");
        using var picture = new SKBitmap(136, 136);
        using var c = new SKCanvas(picture);
        using var p = new SKPaint();
        c.DrawText(emoji, 0, 110, SKTextAlign.Left, font, p);
        return SKImage.FromBitmap(picture);
    }
}
