using System.Globalization;

namespace Engine;

/// <summary>One thing that a line holds: a sign, a picture or a line break.</summary>
internal struct Piece
{
    public int From, Length;                   // the sign in the source, of a picture its whole mark
    public int Rune;                           // 0: a picture
    public Sprite? Picture;
    public Vector2 Asked;                      // size written in the mark; 0 = the picture's own
    public Color? Color;                       // none: the label's
    public float Size;
    public Color Outline;
    public float OutlineWidth;
    public int Link;                           // -1: none
    public bool Loose;                         // breaks at any sign, and only where the next one does not fit

    public readonly int End => From + Length;
    public readonly bool Breaks => Rune == '\n';
    public readonly bool Blank => Rune is ' ' or '\t' or 0x3000 or 0xA0;
}

internal readonly record struct LinkMark(string Id, int From, int To, int First, int Length);

/// <summary>A text with its marks applied.</summary>
internal sealed class MarkedText(string source, Piece[] pieces, LinkMark[] links)
{
    public readonly string Source = source;
    public readonly Piece[] Pieces = pieces;
    public readonly LinkMark[] Links = links;
}

/// <summary>A mark at one place of a text. <c>Kind</c> is the tag's name, or "break" or "ink" for the marks without brackets.</summary>
internal readonly record struct Mark(string Kind, bool Closes, string Value, int Length)
{
    private static readonly string[] _kinds = ["color", "size", "sprite", "link", "nobr", "so"];

    /// <summary>None where the text only looks like a mark: it is shown as it stands.</summary>
    public static Mark? At(string text, int at) => text[at] switch
    {
        '\\' when Next(text, at) == 'n' => new("break", false, "", 2),
        '#' when Next(text, at) == 'r' => new("break", false, "", 2),
        '#' when Next(text, at) == '[' => Ink(text, at),
        '<' => Tag(text, at),
        _ => null,
    };

    private static char Next(string text, int at) => at + 1 < text.Length ? text[at + 1] : '\0';

    private static Mark? Ink(string text, int at)
    {
        var end = text.AsSpan(at + 2).IndexOf(']');
        if (end is < 1 or > 32)
            return null;
        var name = text.Substring(at + 2, end);
        return MarkColors.TryName(name, out _) ? new("ink", false, name, end + 3) : null;
    }

    private static Mark? Tag(string text, int at)
    {
        var body = text.AsSpan(at + 1);
        var end = body.IndexOfAny('>', '<', '\n');
        if (end < 2 || body[end] != '>')
            return null;
        body = body[..end];
        var closes = body[0] == '/';
        if (closes)
            body = body[1..];
        var nameEnd = body.IndexOfAny('=', ' ');
        var name = nameEnd < 0 ? body : body[..nameEnd];
        var value = nameEnd < 0 ? "" : body[nameEnd..].Trim().ToString();
        foreach (var kind in _kinds)
            if (name.Equals(kind, StringComparison.OrdinalIgnoreCase))
                return (closes ? kind != "sprite" && value == "" : Valid(kind, value)) ? new(kind, closes, value, end + 2) : null;
        return null;
    }

    private static bool Valid(string kind, string value) => kind switch
    {
        "color" => value.StartsWith('=') && MarkColors.TryGet(Word(value), out _),
        "size" => value.StartsWith('=') && Number(Word(value)) is > 0,
        "link" => value.StartsWith('='),
        "so" => MarkColors.TryGet(Field(value, "c"), out _),
        "nobr" => value == "",
        _ => value != "",
    };

    /// <summary>What stands behind the equals sign, without quotes.</summary>
    public static string Word(string value) => value.TrimStart('=').Trim(' ', '"', '\'');

    public static string Field(string value, string name)
    {
        foreach (var part in value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (part.StartsWith(name + "=", StringComparison.OrdinalIgnoreCase))
                return part[(name.Length + 1)..].Trim('"', '\'');
        return "";
    }

    public static float Number(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : 0;
}
