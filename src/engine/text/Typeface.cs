/*
 * Finds the glyph and width for each sign of a text, and the pictures that stand among them.
 * Typeface wraps one Skia face, and FontChain asks its faces in order and keeps each answer per
 * sign and boldness. Changing the chain or the forms empties that store and raises Version, which
 * Label.Lay compares to know that its layout is out of date.
 */
using SkiaSharp;

namespace Engine;

public sealed class Typeface
{
    private readonly SKFont _font;

    private Typeface(SKTypeface face)
    {
        Face = face;
        // Measured at 1000 without hinting, so that Advance can divide by 1000 and callers can
        // multiply by any size.
        _font = new(face, 1000) { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None };
    }

    internal SKTypeface Face { get; }
    internal bool Bold => Face.FontWeight >= (int)SKFontStyleWeight.SemiBold;

    public static Typeface FromFile(string path, int face = 0) =>
        new(SKTypeface.FromFile(path, face) ?? throw new FileNotFoundException($"{path} holds no typeface {face}", path));

    /// <summary>Takes the data over.</summary>
    internal static Typeface FromData(SKData data)
    {
        // The data is disposed here even when no face comes of it, so callers must not use it
        // afterwards.
        using (data)
            return new(SKTypeface.FromData(data) ?? throw new InvalidDataException("no typeface"));
    }

    /// <summary>
    /// 0 means that the face lacks the sign.
    /// </summary>
    internal ushort Glyph(int sign) => _font.GetGlyph(sign);

    /// <summary>Width of a glyph at size 1.</summary>
    internal float Advance(ushort glyph) => _font.GetGlyphWidths([glyph])[0] / 1000;
}

public sealed class SpriteSheet
{
    private readonly Func<string, Sprite?> _find;
    private readonly Dictionary<string, Sprite?> _known = [];

    internal SpriteSheet(Func<string, Sprite?> find) => _find = find;

    public Sprite? this[string name]
    {
        get
        {
            // Misses are kept as null too, so each name is looked up once. With 10000 names kept,
            // a new one gives null without a search, which bounds what texts can make this hold.
            if (!_known.TryGetValue(name, out var sprite) && _known.Count < 10000)
                _known[name] = sprite = _find(name);
            return sprite;
        }
    }
}

/// <summary>Which typeface draws a sign, and how wide it is at size 1. <c>Thick</c>: the face is too thin and gets a rim.</summary>
internal readonly record struct Glyph(Typeface? Face, ushort Id, float Advance, bool Thick);

internal static class FontChain
{
    private const int Missing = 0x25A1;                                   // shown for a sign that no typeface has

    private static readonly Dictionary<(int Sign, bool Bold), Glyph> _found = [];
    private static Typeface[] _chain = [];
    private static Func<int, ushort> _form = _ => 0;

    /// <summary>Changes with the chain, so that measured texts are known to be out of date.</summary>
    public static int Version { get; private set; }

    public static void Set(Typeface[] chain)
    {
        _chain = chain;
        Forget();
    }

    public static void FormBy(Func<int, ushort> form)
    {
        _form = form;
        Forget();
    }

    public static void Forget()
    {
        _found.Clear();
        Version++;
    }

    public static Glyph Get(int sign, bool bold)
    {
        // A sign that no face has takes the glyph of Missing, stored under its own key. If Missing
        // is not found either, or the chain is empty, the glyph has no face and a guessed width;
        // this check also ends the recursion.
        if (!_found.TryGetValue((sign, bold), out var glyph))
            _found[(sign, bold)] =
                glyph = Find(sign, bold) ?? (sign == Missing || _chain.Length == 0 ? new(null, 0, Guess(sign), false) : Get(Missing, bold));
        return glyph;
    }

    public static bool Draws(int sign) => _chain.Any(f => f.Glyph(sign) != 0);

    private static Glyph? Find(int sign, bool bold)
    {
        // Having the sign counts for more than the weight: a face of the other weight is taken
        // before giving up.
        var face = _chain.FirstOrDefault(f => f.Bold == bold && f.Glyph(sign) != 0) ?? _chain.FirstOrDefault(f => f.Glyph(sign) != 0);
        if (face == null)
            return null;
        var id = _form(sign) is not 0 and var form ? form : face.Glyph(sign);
        // Thick is set only for bold text in a face that isn't bold, not the other way round.
        return new(face, id, face.Advance(id), bold && !face.Bold);
    }

    /// <summary>
    /// In parts of the size: at size 20 a Latin letter gets 11 and a Chinese sign 20.
    /// TextLayout.Wide draws its line at the same code.
    /// </summary>
    private static float Guess(int sign) => sign < 0x2E80 ? 0.55f : 1;
}
