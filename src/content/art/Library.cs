using System.Collections.Concurrent;
using SkiaSharp;

namespace Art;

/// <summary>Fonts and icons of others that the drawings use; the content build names the files before the first picture.</summary>
public static class Library
{
    private static readonly ConcurrentDictionary<string, SKImage> _known = new();
    private static string? _icons, _emojiFont;

    public static SKTypeface Bold { get; private set; } = SKTypeface.Default;

    /// <summary>The text font, the folder of emoji pictures and the font that takes its place.</summary>
    public static void Use(string textFont, int face, string? icons, string? emojiFont)
    {
        Bold = SKTypeface.FromFile(textFont, face) ?? throw new InvalidDataException($"{textFont} is no font");
        (_icons, _emojiFont) = (icons, emojiFont);
        _known.Clear();
    }

    /// <summary>The picture of an emoji, also dyed as "🥊#c8642a" is, or of a thing by its name.</summary>
    public static SKImage Icon(string icon) =>
        _known.GetOrAdd(icon, static word => char.IsAsciiLetter(word[0]) ? Things.Draw(word)
            : word.IndexOf('#') is > 0 and var at ? Dye(Read(word[..at]), word[at..]) : Read(word));

    /// <summary>The picture in one colour, with its lights and shades.</summary>
    public static SKImage Dye(SKImage picture, string colour)
    {
        using var dyed = SKSurface.Create(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var dye = new SKPaint { Color = Skin.C(colour, 215), BlendMode = SKBlendMode.Color };
        using var within = new SKPaint { BlendMode = SKBlendMode.DstIn };
        dyed.Canvas.DrawImage(picture, 0, 0, SKSamplingOptions.Default);
        dyed.Canvas.DrawPaint(dye);
        dyed.Canvas.DrawImage(picture, 0, 0, SKSamplingOptions.Default, within);
        return dyed.Snapshot();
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
        using var picture = new SKBitmap(136, 136);
        using var c = new SKCanvas(picture);
        using var p = new SKPaint();
        c.DrawText(emoji, 0, 110, SKTextAlign.Left, font, p);
        return SKImage.FromBitmap(picture);
    }
}
