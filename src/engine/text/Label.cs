namespace Engine;

public enum Align { Start, Middle, End }
public readonly record struct Link(string Id, int First, int Length);
public sealed class Sign { public bool Visible; public int Page; public readonly Color[] Corners = new Color[4]; }

public sealed partial class Label : Graphic
{
    [Setting] private string _text = "";
    [Setting] private TextStyle _style = new();
    private TextLayout? _layout;
    private (float Width, int Fonts) _laidFor;
    private Link[]? _links;

    public bool Wrap = true;

    /// <summary>Whether a line that is longer than its place is set smaller, as names can be.</summary>
    public bool Shrinks;

    /// <summary>Whether colours in the text give way to the ground, which the label's own colour tells of.</summary>
    public bool FitsMarks;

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
        if (_layout == null || _laidFor != (width, FontChain.Version))
        {
            _layout = Shrinks ? Shrunk(width) : new(_layout?.Text ?? MarkupReader.Read(_text, _style), _style, width);
            _laidFor = (width, FontChain.Version);
            _drawn.Clear();
        }
        return _layout;
    }

    private TextLayout Shrunk(float width)
    {
        var whole = Of(_style);
        return whole.Size.Width <= width ? whole : Of(new()
        {
            Size = _style.Size * Math.Max(1, width) / whole.Size.Width,
            Bold = _style.Bold,
            Outline = _style.Outline,
            OutlineWidth = _style.OutlineWidth,
            Sheet = _style.Sheet,
        });

        TextLayout Of(TextStyle style) => new(MarkupReader.Read(_text, style), style, float.PositiveInfinity);
    }

    private void Relay()
    {
        _signs = null;
        Repaint();
    }
}
