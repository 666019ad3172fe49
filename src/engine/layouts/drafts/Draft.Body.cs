/*
 * Arranges the fields of a controller that fills a page. Body sorts them by kind and stacks a tab
 * strip, a main part and a centred row of buttons; lists stand on the left of the main part, and
 * the remaining fields and nested pages on the right. Pair first joins labels to their buttons,
 * Split parts nested controllers into pages and cells, Overlaid puts the pages on one spot, and
 * Cut wraps what is too high. The heights of strip and buttons must be known before the lists are
 * sized, because they share one room.
 */
namespace Engine;

internal sealed partial class Draft
{
    /// <summary>Everything between title and lower edge, or the whole of a page.</summary>
    private Block Body(List<DraftField> fields, float width, float room)
    {
        fields = Pair(fields);
        List<DraftField> Take(params DraftKind[] kinds) => [.. fields.Where(f => kinds.Contains(f.Kind))];
        var (pages, cells) = Split(Take(DraftKind.Controller));
        var tabs = Take(DraftKind.Tab, DraftKind.Toggle);
        // A strip needs a sum above 1. A field of many counts 2, a single tab 1, and a single
        // toggle 1 only if there are pages to switch. Two toggles without pages give 0 and become
        // ticks further down.
        var asTabs = tabs.Sum(t => t.Many ? 2 : t.Kind == DraftKind.Tab || pages.Count > 0 ? 1 : 0) > 1;
        var strip = asTabs ? Block.Flow([.. tabs.Select(Tab)], width, 6) : Block.None;
        var buttons = Take(DraftKind.Button);
        var small = buttons.Where(b => Sign(b.Core) != null && !b.Many).ToList();
        var row = Block.Flow([.. small.Concat(buttons.Except(small)).SelectMany(f => Repeat(f, (name, i) => Press(f, name, i)))],
            width, 10);
        room -= strip.Height + row.Height + (strip.Height > 0 ? Gap : 0) + (row.Height > 0 ? Gap : 0);

        var lists = Take(DraftKind.List, DraftKind.Scroll);
        // True if nothing but lists, buttons and strip tabs is left, so the lists may share the
        // full width.
        var alone = fields.Count == lists.Count + buttons.Count + (asTabs ? tabs.Count : 0);
        // Can be 0, without lists or below a width of 330, which is why the divisions below use at
        // least 1.
        var columns = alone ? Math.Min(lists.Count, (int)(width / 330)) : lists.Count > 2 ? 2 : 1;
        // Beside other fields, the lists together get 46 % of the width within 340 to 440: at 1000
        // that is 460, cut to 440, and three lists in two columns are 220 wide each.
        var listWidth = alone ? (width - Gap * (columns - 1)) / Math.Max(1, columns) : Math.Clamp(width * 0.46f, 340, 440) / columns;
        // Rounds up: five lists in two columns need three lines.
        var lines = (lists.Count + Math.Max(1, columns) - 1) / Math.Max(1, columns);
        var listHeight = Math.Clamp((room - Gap * (lines - 1)) / Math.Max(1, lines), 120, 400);
        var left = Block.Flow([.. lists.Select(l => List(l, listWidth, listHeight))], columns * (listWidth + Gap) - Gap, Gap);

        var rest = width - (left.Width > 0 ? left.Width + Gap : 0);
        var blocks = new List<Block>();
        blocks.AddRange(Take(DraftKind.Figure).Select(f => Block.Line("raw", NameOf(f), 200, 220)));
        blocks.AddRange(cells.Select(c => Nested(c)));
        blocks.AddRange(Take(DraftKind.Image, DraftKind.Mark).SelectMany(f => Repeat(f, (name, _) => Picture(f, name, f.Many ? 48 : 64))));
        blocks.AddRange(Take(DraftKind.Text).SelectMany(f => Repeat(f, (name, _) => Value(f, name))));
        blocks.AddRange(Take(DraftKind.Input).SelectMany(f => Repeat(f, (name, _) => Input(f, name, Math.Clamp(rest, 110, 300)))));
        blocks.AddRange(Take(DraftKind.Slider, DraftKind.Bar).SelectMany(f => Repeat(f, (name, _) => Bar(f, name))));
        blocks.AddRange(Take(DraftKind.Parts, DraftKind.Other).SelectMany(f => Repeat(f, (name, _) => Parts(f, name))));
        if (!asTabs)
            blocks.AddRange(tabs.SelectMany(f => Repeat(f, (name, _) => f.Kind == DraftKind.Tab ? Tab(f) : Tick(f, name))));
        blocks.AddRange(Take(DraftKind.Paragraph).SelectMany(f => Repeat(f, (name, _) => Paragraph(f, name, Math.Clamp(rest, 110, 420)))));
        blocks.AddRange(Take(DraftKind.Place).Select(Place));
        // Only this side goes through Cut; the lists on the left were already sized from the room.
        var right = Cut(Block.Stack(Gap, Block.Flow(blocks, rest, Gap), Overlaid(pages, rest, room)), room);
        var main = Block.Side(Gap, left, right);
        return Block.Stack(Gap, strip, main, row.Centred(Math.Max(row.Width, Math.Max(main.Width, strip.Width))));
    }

    /// <summary>What is too high for its room gets a scroll view.</summary>
    private Block Cut(Block block, float room)
    {
        if (block.Height <= room + 1)
            return block;
        _cut = true;
        // The block is put at 0,0 because places inside the scroll view count from its own corner.
        return Block.Line("scroll", ".", block.Width, room, "", inside => block.Put(inside, 0, 0));
    }

    /// <summary>A label with the name of a button is the button's own text.</summary>
    private List<DraftField> Pair(List<DraftField> fields)
    {
        var left = fields.ToList();
        // A taken label leaves the list at once, so it can caption only one button and Body does
        // not draw it a second time. Buttons for which Sign gives a result are passed over and
        // keep no label.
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

    private static bool IsPage(Type type) =>
        DraftField.Of(type) is var fields
            && (fields.Count > 8
                || fields.Exists(f => f.Kind is DraftKind.List or DraftKind.Controller or DraftKind.Input or DraftKind.Tab));

    /// <summary>Pages behind tabs share one place.</summary>
    private Block Overlaid(List<DraftField> pages, float width, float room)
    {
        if (pages.Count == 0)
            return Block.None;
        var made = pages.Select((p, i) => Nested(p, width, room, hidden: i > 0)).ToList();
        // The shared place is as large as the largest page, hidden ones included, so that each
        // fits when it is shown.
        return new(made.Max(m => m.Width), made.Max(m => m.Height), (text, x, y) => made.ForEach(m => m.Put(text, x, y)));
    }
}
