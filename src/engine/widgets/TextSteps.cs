namespace Engine;

/// <summary>Where a caret may stand in a text with marks: a picture or a link is one step, however long its mark is.</summary>
internal static class TextSteps
{
    private static readonly TextStyle _plain = new();

    public static List<int> Of(string text, SpriteSheet? sheet, bool hasMarks)
    {
        _plain.Sheet = sheet;
        var marked = MarkupReader.Read(text, _plain, hasMarks);
        var steps = new List<int> { 0 };
        foreach (var piece in marked.Pieces)
            steps.Add(piece.Link >= 0 ? marked.Links[piece.Link].To : hasMarks ? BehindClosing(text, piece.End) : piece.End);
        steps.Add(text.Length);
        return [.. steps.Distinct().Order()];
    }

    public static int Before(List<int> steps, int at) => steps.FindLast(s => s < at);

    public static int After(List<int> steps, int at) => steps.Find(s => s > at) is > 0 and var next ? next : steps[^1];

    public static int Nearest(List<int> steps, int at) => steps.MinBy(s => Math.Abs(s - at));

    /// <summary>Removes a range. Marks that begin or end outside it stay, or what is left would change its look.</summary>
    public static string Without(string text, int from, int to)
    {
        var (kept, open) = (new List<(int At, int Length, string Kind)>(), new List<int>());
        for (var at = from; at < to; at++)
        {
            if (text[at] != '<' || Mark.At(text, at) is not { Kind: not "sprite" } mark)
                continue;
            var pair = mark.Closes ? open.FindLastIndex(o => kept[o].Kind == mark.Kind) : -1;
            if (pair >= 0)
            {
                kept[open[pair]] = default;
                open.RemoveAt(pair);
            }
            else
            {
                if (!mark.Closes)
                    open.Add(kept.Count);
                kept.Add((at, mark.Length, mark.Kind));
            }
            at += mark.Length - 1;
        }
        return text[..from] + string.Concat(kept.Select(k => text.AsSpan(k.At, k.Length).ToString())) + text[to..];
    }

    private static int BehindClosing(string text, int at)
    {
        while (at < text.Length && text[at] == '<' && Mark.At(text, at) is { Closes: true } mark)
            at += mark.Length;
        return at;
    }
}
