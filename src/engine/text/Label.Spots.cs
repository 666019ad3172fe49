namespace Engine;

public sealed partial class Label
{
    /// <summary>Where a caret stands at a place of the source: left edge, foot and height.</summary>
    internal Rect SpotOf(int at)
    {
        var layout = Lay();
        var piece = Array.FindLastIndex(layout.Text.Pieces, p => p.End <= at);
        var behind = piece >= 0 && !layout.Text.Pieces[piece].Breaks;
        var line = layout.Lines.Find(l => behind ? piece < l.End : piece + 1 < l.End || l.First == piece + 1) is { Height: > 0 } found
            ? found : layout.Lines[^1];
        return Spot(layout, line, behind ? layout.X[piece] + layout.Advance[piece] : 0, 0);
    }

    /// <summary>The signs between two places of the source.</summary>
    internal IEnumerable<Rect> SpotsOf(int from, int to)
    {
        var layout = Lay();
        foreach (var line in layout.Lines)
            for (var i = line.First; i < line.End; i++)
                if (layout.Text.Pieces[i].From >= from && layout.Text.Pieces[i].End <= to)
                    yield return Spot(layout, line, layout.X[i], layout.Advance[i]);
    }

    private Rect Spot(TextLayout layout, TextLine line, float x, float width) =>
        new(Left(line) + x, Top(layout) - line.Top - line.Height, width, line.Height);
}
