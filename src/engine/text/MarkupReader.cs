/*
 * Turns a text with marks into pieces that each carry their own colour, size, outline and link,
 * ready for TextLayout to measure and break. The static Read lets the language reader pick what is
 * shown, walks that once with a new instance, and then moves places back to the full source if
 * something was left out. During the walk, opening marks change stacks and counters, closing marks
 * undo them, and Add copies the state of that moment into each piece. A mark that cannot be
 * applied is read again as plain signs.
 */
using System.Text;

namespace Engine;

/// <summary>Reads a text with marks. Whatever is no mark stays text, since names and chat lines come from other players.</summary>
internal sealed class MarkupReader(string text, TextStyle style, bool hasMarks)
{
    private const float LargestSize = 200, OutlineOfMark = 0.22f;

    /// <summary>
    /// Each piece uses up at least one char of the text, so this capacity is enough.
    /// </summary>
    private readonly List<Piece> _pieces = new(text.Length);
    private readonly List<LinkMark> _links = [];
    /// <summary>
    /// The lowest entry stands for no mark and must stay, since Add reads the last one; null means
    /// the label's own colour. Sizes keep such an entry too, while no outline at all means the
    /// style's.
    /// </summary>
    private readonly List<Color?> _colors = [null];
    private readonly List<float> _sizes = [style.Size];
    private readonly List<Color> _outlines = [];
    /// <summary>
    /// Indexes into _links of the links not yet closed, innermost last.
    /// </summary>
    private readonly List<int> _open = [];
    private int _loose;

    public static MarkedText Read(string text, TextStyle style, bool hasMarks = true)
    {
        // Marks are looked for only in what the reader picked, so places count in that text until
        // Place moves them.
        var shown = Texts.Read(text);
        var marked = new MarkupReader(shown, style, hasMarks).Read();
        if (shown.Length < text.Length)
            Place(marked, shown, text);
        return marked;
    }

    /// <summary>Carets stand in the text itself, which also has what is left out of it where it is shown.</summary>
    private static void Place(MarkedText marked, string shown, string text)
    {
        // ends[n] is where the first n shown chars end in the source, found by matching them in
        // order. For "ab" shown from "axxb" it is 0, 1, 4.
        var ends = new int[shown.Length + 1];
        for (var i = 0; i < shown.Length; i++)
            ends[i + 1] = Math.Max(ends[i], text.IndexOf(shown[i], ends[i])) + 1;
        foreach (ref var piece in marked.Pieces.AsSpan())
        {
            // End is computed from From, so it must be read before From changes.
            var end = ends[piece.End];
            // One back from the sign's own end, not the end of the sign before, which would take
            // in what was left out: "b" above starts at 3, not at 1.
            piece.From = ends[piece.From + 1] - 1;
            piece.Length = end - piece.From;
        }
        foreach (ref var link in marked.Links.AsSpan())
            link = link with { From = ends[link.From + 1] - 1, To = ends[link.To] };
    }

    private MarkedText Read()
    {
        for (var at = 0; at < text.Length;)
        {
            // Apply can still refuse a well-formed mark, such as a closing one that nothing
            // opened. Then only its first char is read as a sign, and the walk goes on right
            // behind it.
            if (hasMarks && text[at] is '<' or '#' or '\\' && Mark.At(text, at) is { } mark && Apply(mark, at))
                at += mark.Length;
            else
                at += Sign(at);
        }
        // Links left open reach to the end of the text; only here do they get their count of
        // pieces.
        while (_open.Count > 0)
            CloseLink(text.Length);
        return new(text, [.. _pieces], [.. _links]);
    }

    /// <summary>
    /// Returns how many chars to step over, 2 for a surrogate pair, also when the sign is left out
    /// and adds no piece.
    /// </summary>
    private int Sign(int at)
    {
        var whole = Rune.TryGetRuneAt(text, at, out var rune);
        var length = whole ? rune.Utf16SequenceLength : 1;
        if (whole && Typed(rune.Value) is { } picture)
            Add(at, length, 0, picture);
        else if (!Invisible(rune.Value) && !IsLeftOut(rune.Value, at))
            Add(at, length, whole ? rune.Value : 0xFFFD);
        return length;
    }

    /// <summary>Keyboards have emoji too, and typefaces don't: the sheet names those by their code, "1f600".</summary>
    private Sprite? Typed(int rune) =>
        rune is >= 0x1F000 or (>= 0x2600 and < 0x2800) or 0x2B50 && !FontChain.Draws(rune) ? style.Sheet?[$"{rune:x}"] : null;

    /// <summary>Where emoji are drawn: one that there is no picture of, and what makes one a man or a woman.</summary>
    private bool IsLeftOut(int rune, int at) =>
        style.Sheet != null && (rune is >= 0x1F000 and < 0x20000 && !FontChain.Draws(rune)
            || rune is 0x2640 or 0x2642 && at > 0 && text[at - 1] == '\u200D');

    /// <summary>Joiners, marks of direction, colours of skin and the like: they take no room and are no signs.</summary>
    private static bool Invisible(int rune) =>
        rune is < 0x20 and not ('\n' or '\t') or 0x7F or (>= 0x200B and <= 0x200F) or (>= 0x202A and <= 0x202E) or (>= 0x2060 and <= 0x2069)
            or (>= 0xFE00 and <= 0xFE0F) or 0xFEFF or (>= 0x1F3FB and <= 0x1F3FF);

    private void Add(int at, int length, int rune, Sprite? picture = null, Vector2 asked = default)
    {
        // A marked outline is at least 0.22 of the sign's size, so 4.4 at size 20, or the style's
        // width if that is larger.
        var marked = _outlines.Count > 0;
        _pieces.Add(new()
        {
            From = at,
            Length = length,
            Rune = rune,
            Picture = picture,
            Asked = asked,
            Color = _colors[^1],
            Size = _sizes[^1],
            Outline = marked ? _outlines[^1] : style.Outline,
            OutlineWidth = marked ? Math.Max(style.OutlineWidth, _sizes[^1] * OutlineOfMark) : style.OutlineWidth,
            Link = _open.Count > 0 ? _open[^1] : -1,
            Loose = _loose > 0,
        });
    }

    private bool Apply(Mark mark, int at) => mark.Closes ? Close(mark.Kind, at + mark.Length) : Open(mark, at);

    private bool Open(Mark mark, int at)
    {
        // Mark.At has already checked the values with the same lookups, so their results are not
        // tested again.
        switch (mark.Kind)
        {
            case "break":
                Add(at, mark.Length, '\n');
                return true;
            case "ink":
                MarkColors.TryName(mark.Value, out var ink);
                // This replaces the current colour and adds no level, as ink has no closing mark.
                // It lasts until the next ink or until the surrounding color mark closes, which
                // drops it as well.
                _colors[^1] = ink;
                return true;
            case "color":
                MarkColors.TryGet(Mark.Word(mark.Value), out var color);
                _colors.Add(color);
                return true;
            case "size":
                _sizes.Add(Math.Min(Mark.Number(Mark.Word(mark.Value)), LargestSize));
                return true;
            case "so":
                MarkColors.TryGet(Mark.Field(mark.Value, "c"), out var outline);
                _outlines.Add(outline);
                return true;
            case "link":
                // The index must be taken before the link is added, since pieces refer to their
                // link by it.
                _open.Add(_links.Count);
                _links.Add(new(Mark.Word(mark.Value), at, text.Length, _pieces.Count, 0));
                return true;
            case "nobr":
                _loose++;
                return true;
            default:
                return Picture(mark, at);
        }
    }

    /// <summary>
    /// Each kind has its own stack, so marks may close in another order than they were opened.
    /// False leaves a stray closing mark visible as text.
    /// </summary>
    private bool Close(string kind, int end)
    {
        switch (kind)
        {
            case "color":
                return Pop(_colors, 1);
            case "size":
                return Pop(_sizes, 1);
            case "so":
                return Pop(_outlines, 0);
            case "link" when _open.Count > 0:
                CloseLink(end);
                return true;
            case "nobr" when _loose > 0:
                _loose--;
                return true;
            default:
                return false;
        }
    }

    private static bool Pop<T>(List<T> stack, int bottom)
    {
        // The bottom entries are the defaults that Add relies on and are not popped.
        if (stack.Count <= bottom)
            return false;
        stack.RemoveAt(stack.Count - 1);
        return true;
    }

    private void CloseLink(int end)
    {
        var link = _open[^1];
        _open.RemoveAt(_open.Count - 1);
        // To takes in the closing mark, while First and Length count pieces; an empty link has
        // Length 0.
        _links[link] = _links[link] with { To = end, Length = _pieces.Count - _links[link].First };
    }

    private bool Picture(Mark mark, int at)
    {
        // The name may stand right behind the equals sign, or in a "name" field, or else in "n".
        var name = mark.Value.StartsWith('=') ? Mark.Word(mark.Value) : Mark.Field(mark.Value, "name") is { Length: > 0 } given ? given
            : Mark.Field(mark.Value, "n");
        if (name == "" || style.Sheet?[name] is not { } picture)
            return false;
        // A missing width or height reads as 0, and TextLayout.PictureSize then takes the
        // picture's own proportions.
        Add(at, mark.Length, 0, picture, new(Mark.Number(Mark.Field(mark.Value, "w")), Mark.Number(Mark.Field(mark.Value, "h"))));
        return true;
    }
}
