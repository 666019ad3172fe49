namespace Engine;

/// <summary>
/// Writes a layout for a controller that has none: a frame with title and close button, tabs, lists on the left, everything else in
/// order beside them, buttons at the bottom. Authors move things from there.
/// </summary>
internal sealed partial class Draft(Type controller, IReadOnlyList<SpriteRow> rows)
{
    private const float Edge = 28, Head = 74, Foot = 24, Gap = 12, Tallest = 690;

    private static readonly float[] Widths = [520, 680, 860, 1020, 1180, 1290];

    private readonly Skin _skin = new(rows);
    private readonly Stack<Type> _within = new();
    private readonly Dictionary<DraftField, DraftField> _captions = [];

    public string Write()
    {
        var fields = DraftField.Of(controller);
        _within.Push(controller);
        var text = new DraftText();
        if (IsWindow)
            Window(text, fields);
        else
        {
            var cell = Cell(fields, fields.Count > 6 ? 460 : 0);
            text.Line($"{controller.Name} {Block.N(cell.Width)}x{Block.N(cell.Height)}");
            text.Below(t => cell.Put(t, 0, 0));
        }
        Sprites(text);
        return text.ToString();
    }

    /// <summary>Windows have settings of their own, pages and cells have none.</summary>
    private bool IsWindow => controller.GetField("enableMask") != null;

    private void Window(DraftText text, List<DraftField> fields)
    {
        var title = fields.Find(f => f is { Kind: DraftKind.Text, Many: false, Core: "title" or "tittle" or "titile" or "biaoti" });
        var body = Block.None;
        var listed = fields.Exists(f => f.Kind is DraftKind.List or DraftKind.Scroll);
        foreach (var wide in Widths.Where(w => w > 800 || !listed))
        {
            _skin.Reset();
            body = Body([.. fields.Where(f => f != title && f.Kind != DraftKind.Close)], wide - 2 * Edge);
            if (body.Height <= Tallest - Head - Foot)
                break;
        }
        var (width, height) = (Math.Max(420, body.Width + 2 * Edge), Math.Clamp(body.Height + Head + Foot, 200, 760));
        var frame = new DraftText();
        frame.Below(t =>
        {
            t.Line($"image . {Block.N(width)}x{Block.N(height)}", _skin[Look.Window]);
            t.Line($"image . {Block.N(width - 40)}x52 0,-10 t", _skin[Look.Title]);
            var subject = DraftWords.Subject(controller);
            t.Below(inside => inside.Line(title == null ? "text . fill" : $"text {title.Name} fill", $"size=26 text=\"{DraftWords.For(subject) ?? subject}\""));
            body.Centred(width - 2 * Edge).Put(t, Edge, Head);
            foreach (var close in fields.Where(f => f.Kind == DraftKind.Close))
                t.Line($"button {close.Name} 44x44 -8,-14 tr", _skin[Look.Close]);
        });
        var unused = _skin.Unused;
        text.Line($"{controller.Name} priority=Normal enableMask maskCol=000000A0 uIType=Game{(unused.Length > 0 ? " unused=" + unused : "")}");
        text.Append(frame);
    }

    private void Sprites(DraftText text)
    {
        foreach (var list in rows.GroupBy(r => r.List))
        {
            text.Line("sprites" + (list.Key.Length > 0 ? " " + list.Key : ""));
            text.Below(t =>
            {
                foreach (var row in list)
                    t.Line($"\"{row.Bundle}\" " + (row.Parent == null ? $"{row.Slot}=\"{row.Name}\"" : $"\"{row.Parent}\"+\"{row.Name}\"{(row.Flip ? " flip" : "")}{(row.First ? " first" : "")}"));
            });
        }
    }

    /// <summary>Everything between title and lower edge, or the whole of a page.</summary>
    private Block Body(List<DraftField> fields, float width)
    {
        fields = Pair(fields);
        List<DraftField> Take(params DraftKind[] kinds) => [.. fields.Where(f => kinds.Contains(f.Kind))];
        var (pages, cells) = Split(Take(DraftKind.Controller));
        var tabs = Take(DraftKind.Tab, DraftKind.Toggle);
        var asTabs = tabs.Count(t => t.Kind == DraftKind.Tab || pages.Count > 0 || t.Many) > 1;
        var strip = asTabs ? Block.Flow([.. tabs.Select(Tab)], width, 6) : Block.None;

        var lists = Take(DraftKind.List, DraftKind.Scroll);
        var buttons = Take(DraftKind.Button);
        var alone = fields.Count == lists.Count + buttons.Count + (asTabs ? tabs.Count : 0);
        var listWidth = alone ? (width - Gap * (lists.Count - 1)) / Math.Max(1, lists.Count) : Math.Clamp(width * 0.46f, 340, 440);
        var left = Block.Flow([.. lists.Select(l => List(l, listWidth, lists.Count > 2 && !alone ? 190 : 400))], alone ? width : listWidth, Gap);

        var rest = width - (left.Width > 0 ? left.Width + Gap : 0);
        var blocks = new List<Block>();
        blocks.AddRange(Take(DraftKind.Figure).Select(f => Block.Line("raw", NameOf(f), 200, 220)));
        blocks.AddRange(cells.Select(c => Nested(c, 0)));
        blocks.AddRange(Take(DraftKind.Image, DraftKind.Mark).SelectMany(f => Repeat(f, (name, _) => Picture(f, name, f.Many ? 48 : 64))));
        blocks.AddRange(Take(DraftKind.Text).SelectMany(f => Repeat(f, (name, _) => Value(f, name))));
        blocks.AddRange(Take(DraftKind.Input).SelectMany(f => Repeat(f, (name, _) => Input(f, name, Math.Min(rest, 300)))));
        blocks.AddRange(Take(DraftKind.Slider, DraftKind.Bar).SelectMany(f => Repeat(f, (name, _) => Bar(f, name))));
        blocks.AddRange(Take(DraftKind.Parts, DraftKind.Other).SelectMany(f => Repeat(f, (name, _) => Parts(f, name))));
        if (!asTabs)
            blocks.AddRange(tabs.SelectMany(f => Repeat(f, (name, _) => f.Kind == DraftKind.Tab ? Tab(f) : Tick(f, name))));
        blocks.AddRange(Take(DraftKind.Paragraph).SelectMany(f => Repeat(f, (name, _) => Paragraph(f, name, Math.Min(rest, 420)))));
        blocks.AddRange(Take(DraftKind.Place).Select(Place));
        var right = Block.Stack(Gap, Block.Flow(blocks, rest, Gap), Overlaid(pages, rest));

        var small = buttons.Where(b => Sign(b.Core) != null && !b.Many).ToList();
        var row = Block.Flow([.. small.Concat(buttons.Except(small)).SelectMany(f => Repeat(f, (name, i) => Press(f, name, i)))], width, 10);
        return Block.Stack(Gap, strip, Block.Side(Gap, left, right), row.Centred(Math.Max(row.Width, Math.Max(left.Width + right.Width + (left.Width > 0 && right.Width > 0 ? Gap : 0), strip.Width))));
    }

    /// <summary>A label with the name of a button is the button's own text.</summary>
    private List<DraftField> Pair(List<DraftField> fields)
    {
        var left = fields.ToList();
        foreach (var button in fields.Where(f => f is { Kind: DraftKind.Button, Many: false } && Sign(f.Core) == null))
            if (left.Find(f => f is { Kind: DraftKind.Text or DraftKind.Paragraph, Many: false } && f.Core == button.Core) is { } label)
            {
                _captions[button] = label;
                left.Remove(label);
            }
        return left;
    }

    /// <summary>Large controllers are pages, small ones cells.</summary>
    private static (List<DraftField> Pages, List<DraftField> Cells) Split(List<DraftField> controllers)
    {
        var groups = controllers.ToLookup(c => IsPage(c.Type));
        return ([.. groups[true]], [.. groups[false]]);
    }

    private static bool IsPage(Type type) => DraftField.Of(type) is var fields && (fields.Count > 8 || fields.Exists(f => f.Kind is DraftKind.List or DraftKind.Controller or DraftKind.Input or DraftKind.Tab));

    /// <summary>Pages behind tabs share one place.</summary>
    private Block Overlaid(List<DraftField> pages, float width)
    {
        if (pages.Count == 0)
            return Block.None;
        var made = pages.Select((p, i) => Nested(p, width, hidden: i > 0)).ToList();
        return new(made.Max(m => m.Width), made.Max(m => m.Height), (text, x, y) => made.ForEach(m => m.Put(text, x, y)));
    }
}
