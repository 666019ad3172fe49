namespace Engine;

public enum Align { Start, Middle, End }
public readonly record struct Link(string Id, int First, int Length);
public sealed class Sign { public bool Visible; public int Page; public readonly Color[] Corners = new Color[4]; }

public sealed partial class Label : Graphic
{
    [Setting] private string _text = "";
    [Setting] private TextStyle _style = new();
    private TextLayout? _layout;
    private (float Width, float Height, int Fonts) _laidFor;
    private Link[]? _links;

    public bool Wrap = true;

    /// <summary>Whether a line that is longer than its place is set smaller, as names can be.</summary>
    public bool Shrinks;

    /// <summary>Whether colours in the text give way to the ground, which the label's own colour tells of.</summary>
    public bool FitsMarks;

    /// <summary>Whether marks are seen as they are written.</summary>
    public bool ShowsMarks;

    public Align Across, Down = Align.Middle;

    public string Text
    {
        get => Texts.Read(_text);
        set
        {
            if (_text == value)
                return;
            _text = value ?? "";
            Relay();
        }
    }

    public TextStyle Style
    {
        get => _style;
        set
        {
            _style = value;
            Relay();
        }
    }

    public TextSize Laid => Lay().Size;

    /// <summary>Its width on one line, and the height that it needs at its present width.</summary>
    public Vector2 Preferred => new(Texts.Measure(_text, _style).Width, Wrap ? Lay().Size.Height : Texts.Measure(_text, _style).Height);

    public int SignCount => Lay().Text.Pieces.Length;

    public IReadOnlyList<Link> Links => _links ??= [.. Lay().Text.Links.Select(l => new Link(l.Id, l.First, l.Length))];

    public void Repaint()
    {
        _layout = null;
        _links = null;
        _drawn.Clear();
        Layout.Mark(Node);
    }

    internal TextLayout Lay()
    {
        var width = Wrap || Shrinks ? Node.Box!.Rect.Width : float.PositiveInfinity;
        var room = (width, Shrinks ? Node.Box!.Rect.Height : 0, FontChain.Version);
        if (_layout == null || _laidFor != room)
        {
            _layout = Shrinks ? Shrunk(width) : Wrapped(_layout?.Text ?? MarkupReader.Read(_text, _style, !ShowsMarks), width);
            _laidFor = room;
            _drawn.Clear();
        }
        return _layout;
    }

    /// <summary>What stands in the middle is read line by line, so these end at pauses where that takes no line more.</summary>
    private TextLayout Wrapped(MarkedText text, float width)
    {
        var whole = new TextLayout(text, _style, width);
        if (Across != Align.Middle || whole.Size.Lines == 1)
            return whole;
        var paused = new TextLayout(text, _style, width, endsAtPauses: true);
        return paused.Size.Lines == whole.Size.Lines ? paused : whole;
    }

    /// <summary>What would become too small to read takes one line more, where there is room for it.</summary>
    private TextLayout Shrunk(float width)
    {
        const float smallest = 9, evenLines = 0.9f, nearly = 0.99f;
        var whole = Of(1, float.PositiveInfinity);
        var scale = Math.Max(1, width) / whole.Size.Width;
        if (scale > nearly)
            return whole;
        var more = whole.Size.Lines + 1;
        var heightThen = whole.Size.Height * more / whole.Size.Lines;
        var folded = Math.Min(1, Math.Min(2 * scale * evenLines, Node.Box!.Rect.Height / heightThen));
        return _style.Size * scale < smallest && folded > scale && Of(folded, width) is var lines && lines.Size.Lines == more
            ? lines : Of(scale, float.PositiveInfinity);

        TextLayout Of(float factor, float room)
        {
            var style = factor == 1 ? _style : new()
            {
                Size = _style.Size * factor,
                Bold = _style.Bold,
                Outline = _style.Outline,
                OutlineWidth = _style.OutlineWidth,
                Sheet = _style.Sheet,
            };
            return new(MarkupReader.Read(_text, style, !ShowsMarks), style, room);
        }
    }

    private void Relay()
    {
        _signs = null;
        Repaint();
    }
}
