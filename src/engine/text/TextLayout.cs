namespace Engine;

internal readonly record struct TextLine(int First, int End, float Width, float Top, float Height, float Size);

/// <summary>A marked text broken into lines. x runs from the left of each line, <c>Top</c> downwards from the first.</summary>
internal sealed class TextLayout
{
    /// <summary>Heights that screens compute for a number of lines fit this pitch; the typeface's own one is larger.</summary>
    public const float Pitch = 1.184f;

    private const float WidestPicture = 1.5f, Slack = 0.05f;

    public readonly MarkedText Text;
    public readonly bool Bold;
    public readonly float[] X;                                             // left edge of each piece in its line
    public readonly float[] Advance;
    public readonly List<TextLine> Lines = [];

    private readonly bool _endsAtPauses;

    /// <summary>Where lines end at pauses, one ends at its last comma or the like, unless that stands near its beginning.</summary>
    public TextLayout(MarkedText text, TextStyle style, float maxWidth, bool endsAtPauses = false)
    {
        _endsAtPauses = endsAtPauses;
        Text = text;
        Bold = style.Bold;
        X = new float[text.Pieces.Length];
        Advance = new float[text.Pieces.Length];
        for (var i = 0; i < Advance.Length; i++)
            Advance[i] = Measure(text.Pieces[i]);
        Break(float.IsNaN(maxWidth) ? float.PositiveInfinity : Math.Max(0, maxWidth) + Slack, style.Size);
        Size = new(Lines.Max(l => l.Width), Lines[^1].Top + Lines[^1].Height, Lines.Count);
    }

    public TextSize Size { get; }

    /// <summary>A picture is at most one line high and a good sign wide, whatever its mark asks for.</summary>
    public static Vector2 PictureSize(in Piece piece)
    {
        var area = piece.Picture!.Area;
        var size = piece.Asked is { X: > 0, Y: > 0 } ? piece.Asked
            : new Vector2(area.Width, area.Height) * (piece.Size * Pitch / Math.Max(1, area.Height));
        return size * Math.Min(1, Math.Min(piece.Size * Pitch / size.Y, piece.Size * WidestPicture / size.X));
    }

    private float Measure(in Piece piece) =>
        piece.Breaks ? 0 : piece.Picture != null ? PictureSize(piece).X : FontChain.Get(piece.Rune, Bold).Advance * piece.Size;

    private void Break(float room, float size)
    {
        var pieces = Text.Pieces;
        var (first, top) = (0, 0f);
        while (true)
        {
            var end = Paused(first, LineEnd(first, room));
            var line = Close(first, end, top, size);
            Lines.Add(line);
            top += line.Height;
            if (end > first)
                size = pieces[end - 1].Size;
            if (end == pieces.Length && (end == first || !pieces[end - 1].Breaks))
                return;
            first = end;
        }
    }

    private int LineEnd(int first, float room)
    {
        var pieces = Text.Pieces;
        var (x, cut) = (0f, first);
        for (var i = first; i < pieces.Length; i++)
        {
            if (pieces[i].Breaks)
                return i + 1;
            if (x + Advance[i] > room && i > first && (pieces[i].Loose || !pieces[i].Blank))
                return pieces[i].Loose ? Tidy(first, i) : cut == first ? i : cut;
            x += Advance[i];
            var isTimes = i > first && pieces[i].Blank && pieces[i - 1].Rune == '×';
            if (i + 1 < pieces.Length && !isTimes && Parts(pieces[i], pieces[i + 1]))
                cut = i + 1;
        }
        return pieces.Length;
    }

    private int Paused(int first, int end)
    {
        const string pauses = "，。、；：？！";
        var pieces = Text.Pieces;
        if (!_endsAtPauses || end == pieces.Length || pieces[end - 1].Breaks)
            return end;
        for (var i = end; i > first + (end - first) / 3; i--)
        {
            if (pieces[i - 1].Rune < char.MaxValue && pauses.Contains((char)pieces[i - 1].Rune) && Parts(pieces[i - 1], pieces[i]))
                return i;
        }

        return end;
    }

    /// <summary>Loose text ends a line anywhere, except before a full stop or the like, and within a number that is short enough
    /// to be read as one.</summary>
    private int Tidy(int first, int end)
    {
        const int longestNumber = 20;
        var (cut, least) = (end, Math.Max(first + 1, end - longestNumber));
        while (cut > least && (Cling(Text.Pieces[cut - 1], Text.Pieces[cut]) || IsInNumber(cut)))
            cut--;
        return cut > least ? cut : end;
    }

    private bool IsInNumber(int at) => IsDigit(at) && IsDigit(Text.Pieces[at - 1].Rune is ',' or '.' ? at - 2 : at - 1);
    private bool IsDigit(int at) => at >= 0 && Text.Pieces[at].Rune is >= '0' and <= '9';

    private TextLine Close(int first, int end, float top, float size)
    {
        var (x, width, largest) = (0f, 0f, 0f);
        for (var i = first; i < end; i++)
        {
            ref var piece = ref Text.Pieces[i];
            X[i] = x;
            x += Advance[i];
            if (!piece.Blank)
                width = x;
            largest = Math.Max(largest, piece.Size);
        }
        if (end == Text.Pieces.Length)
            width = x;
        if (largest == 0)
            largest = size;
        return new(first, end, width, top, largest * Pitch, largest);
    }

    /// <summary>Whether a line may end between two signs: at blanks, and between Chinese or Korean signs.</summary>
    private static bool Parts(in Piece left, in Piece right)
    {
        if (left.Breaks || right.Breaks || right.Blank)
            return false;
        if (left.Blank)
            return true;
        return !Cling(left, right) && (Wide(left) || Wide(right));
    }

    private static bool Cling(in Piece left, in Piece right)
    {
        const string neverFirst = "，。、；：？！）】」』”’》〉…—～·％,.;:?!)]}%", neverLast = "（【「『“‘《〈([{$￥＄";
        var isPrice = left.Picture != null && right.Rune is >= '0' and <= '9';
        return isPrice || Holds(neverFirst, right.Rune) || Holds(neverLast, left.Rune);
    }

    private static bool Holds(string signs, int sign) => sign is > 0 and < 0x10000 && signs.Contains((char)sign);

    private static bool Wide(in Piece piece) => piece.Picture != null || piece.Rune >= 0x2E80;
}
