/*
 * Arranges controllers inside other controllers and the cells of lists. Nested builds a page
 * through Body if it is given a width, and otherwise a small cell; List finds the class of its
 * rows and gets their template from CellBlock. Both kinds of cell go through Cell, which chooses
 * between TileCell and RowCell, and these hand fields they have no place for to Others. While a
 * controller is being built its type lies on the stack _within, which Nested and CellBlock check
 * before going deeper.
 */
namespace Engine;

internal sealed partial class Draft
{
    /// <summary>
    /// Nested stops once this many types are open, CellBlock only when there are more, so a list
    /// can still open one level further.
    /// </summary>
    private const int Deepest = 6;
    private const float RowHeight = 64, Tile = 84;

    /// <summary>
    /// Entries must be lower case, since a field's name is lowered before it is looked up here.
    /// </summary>
    private static readonly string[] _covering =
        ["btn", "button", "tog", "toggle", "click", "bg", "item", "select", "head", "icon", "show", "cell", "di"];

    /// <summary>A controller inside another one: a page that fills a width, or a cell.</summary>
    private Block Nested(DraftField field, float width = 0, float room = 0, bool hidden = false)
    {
        var name = NameOf(field);
        var options = hidden ? "hidden" : "";
        // A controller that contains its own type would nest without end, so the inner one becomes
        // a bare node of 64x64.
        if (_within.Contains(field.Type) || _within.Count >= Deepest)
            return Block.Line(field.Type.Name, name, 64, 64, options);
        return Within(field.Type, () =>
        {
            var fields = DraftField.Of(field.Type);
            var body = width > 0 ? Body(fields, width, room) : Cell(fields, 0);
            // Four samples stand for a field of many. They share one body, which can be put
            // repeatedly because it holds no position. The minimum of 20 matters, as Flow drops
            // blocks of width 0 and an empty controller would vanish from the draft.
            var copies = Enumerable.Range(0, field.Many ? 4 : 1)
                .Select(_ =>
                    Block.Line(field.Type.Name, name, Math.Max(20, body.Width), Math.Max(20, body.Height), options,
                        inside => body.Put(inside, 0, 0)));
            return Block.Flow([.. copies], Math.Max(width, 600), 8);
        });
    }

    /// <summary>
    /// The type counts as open only while make runs, not later when Put of the returned block
    /// writes its lines.
    /// </summary>
    private Block Within(Type type, Func<Block> make)
    {
        _within.Push(type);
        var block = make();
        _within.Pop();
        return block;
    }

    private Block List(DraftField field, float width, float height)
    {
        if (field.Kind == DraftKind.Scroll)
            return Block.Line("scroll", NameOf(field), width, height, "", inside => { });
        var kind = field.Type.GetField("subCell") != null ? "foldlist" : "list";
        // The class found in the code comes first; the declared type of the field "cell" serves
        // only if the search finds none.
        var type = CellFinder.Find(field.Info) ?? field.Type.GetField("cell")!.FieldType;
        var cell = CellBlock(type, width - 8);
        // The last column needs no gap after it, so one gap of 6 is added to the width: 300 with
        // cells of 84 gives 306 / 90, thus 3 columns.
        var columns = Math.Max(1, (int)((width + 6) / (cell.Width + 6)));
        var options = $"cellSize={Block.N(cell.Width)},{Block.N(cell.Height)} space=6{(columns > 1 ? $" ColOrRowCount={columns}" : "")}";
        var sub = kind == "foldlist" ? CellBlock(field.Type.GetField("subCell")!.FieldType, width - 8) : Block.None;
        if (sub.Width > 0)
            options += $" subCellSize={Block.N(sub.Width)},{Block.N(sub.Height)}";
        return Block.Flow([.. Enumerable.Range(0, field.Many ? 4 : 1)
            .Select(_ => Block.Line(kind, NameOf(field), width, height, options, inside =>
        {
            inside.Line($"{type.Name} cell");
            inside.Below(t => cell.Put(t, 0, 0));
            if (sub.Width > 0)
            {
                inside.Line($"{field.Type.GetField("subCell")!.FieldType.Name} subCell");
                inside.Below(t => sub.Put(t, 0, 0));
            }
        }))], width, 6);
    }

    /// <summary>
    /// For a type that is already open, or too deep, an empty block still gives the list a usable
    /// cell size.
    /// </summary>
    private Block CellBlock(Type type, float width) =>
        _within.Contains(type) || _within.Count > Deepest ? new(width, RowHeight, (_, _, _) => { })
            : Within(type, () => Cell(DraftField.Of(type), width));

    /// <summary>A tile with a picture, or a row as wide as its list. The main button
    /// lies below everything, so that nothing hides it.</summary>
    private Block Cell(List<DraftField> fields, float width)
    {
        // The first single button or toggle with a covering name becomes the ground of the cell
        // and is not drawn again among the other fields.
        var cover = fields.Find(f => f is { Kind: DraftKind.Button or DraftKind.Toggle, Many: false }
            && (_covering.Contains(f.Core) || _covering.Contains(f.Name.ToLowerInvariant())));
        var rest = fields.Where(f => f != cover && f.Kind != DraftKind.Place || f.Kind == DraftKind.Place).Where(f => f != cover).ToList();
        var texts = rest.Count(f => f.Kind is DraftKind.Text or DraftKind.Paragraph);
        // Without a given width, up to three texts make a tile. In a list it takes a picture, at
        // most two texts and no further control: an image with two labels is a tile, but a second
        // button beside the cover makes it a row.
        var tile = width == 0 && texts <= 3
            || texts <= 2 && rest.Exists(f => f.Kind == DraftKind.Image)
                && !rest.Exists(f => f.Kind is DraftKind.Button or DraftKind.Controller or DraftKind.Toggle or DraftKind.Tab);
        return tile ? TileCell(rest, cover) : RowCell(rest, cover, width > 0 ? width : 360);
    }

    /// <summary>
    /// Has to write the first line of a cell, so that the rest lies above it. Without a cover a
    /// nameless image takes its place and lets clicks through with nohit.
    /// </summary>
    private void Ground(DraftText text, DraftField? cover, float width, float height, DraftPart look)
    {
        var size = $"{Block.N(width)}x{Block.N(height)} 0,0 tl";
        text.Line(cover == null ? $"image . {size}" : $"{(cover.Kind == DraftKind.Button ? "button" : "toggle")} {cover.Name} {size}",
            _skin[look] + (cover == null ? " nohit" : ""));
    }

    private Block TileCell(List<DraftField> fields, DraftField? cover)
    {
        var texts = fields.Where(f => f.Kind is DraftKind.Text or DraftKind.Paragraph).ToList();
        var images = fields.Where(f => f.Kind is DraftKind.Image or DraftKind.Mark).ToList();
        // The first text lies on the tile's lower edge, each further one adds 22 below it: three
        // texts make a cell 84 + 44 = 128 high.
        var below = texts.Count > 1 ? 22 * (texts.Count - 1) : 0;
        return new(Tile, Tile + below, (text, x, y) =>
        {
            Ground(text, cover, Tile, Tile, DraftPart.Cell);
            // Marks fill a grid of three by three in steps of 26, so index 4 lands at 30,-30 and
            // index 9 is back on the first place. Pictures count in the index too, but all lie at
            // 10,-10.
            foreach (var (image, i) in images.SelectMany(f => Repeat(f, (name, _) => f)).Select((f, i) => (f, i)))
                text.Line(image.Kind == DraftKind.Mark ? $"image {NameOf(image)} 24x24 {4 + i % 3 * 26},{-4 - i / 3 % 3 * 26} tl"
                    : $"image {NameOf(image)} 64x64 10,-10 tl", image.Kind == DraftKind.Mark ? "hidden nohit" : "nohit");
            // A lone text is inset by 4 on each side; with several, they take the whole width at
            // 60, 84 and 106 from the top.
            foreach (var (label, i) in texts.Select((f, i) => (f, i)))
                foreach (var _ in Enumerable.Range(0, label.Many ? Copies : 1))
                    text.Line(i == texts.Count - 1 && texts.Count > 0 && below == 0 ? $"text {NameOf(label)} 76x22 4,-60 tl"
                        : $"text {NameOf(label)} {Tile}x22 0,{Block.N(-(i == 0 ? 60 : Tile + 22 * (i - 1)))} tl", $"size=15 nohit Across={(i == 0 ? "End" : "Middle")}");
            Others(text, fields.Except(texts).Except(images), Tile);
        });
    }

    private Block RowCell(List<DraftField> fields, DraftField? cover, float width)
    {
        // Only the first single picture becomes the icon; other images end up among the marks,
        // other figures in Others.
        var icons = fields.Where(f => f.Kind is DraftKind.Image or DraftKind.Figure && !f.Many).Take(1).ToList();
        var inner = fields.Where(f => f.Kind == DraftKind.Controller).Select(f => Nested(f)).ToList();
        var texts = fields.Where(f => f.Kind is DraftKind.Text or DraftKind.Paragraph)
            .SelectMany(f => Repeat(f, (name, _) => (Field: f, Name: name))).ToList();
        var right = Block.Side(6,
            fields.Where(f => f.Kind is DraftKind.Button or DraftKind.Toggle or DraftKind.Parts or DraftKind.Tab)
                .SelectMany(f => Repeat(f, (name, i) => f.Kind switch
        {
            DraftKind.Button => Press(f, name, i),
            DraftKind.Toggle => Tick(f, name),
            DraftKind.Tab => Tab(f),
            _ => Parts(f, name),
        })));
        var left = Block.Side(6,
            [.. icons.Select(i => Block.Line(i.Kind == DraftKind.Figure ? "raw" : "image", i.Name, 52, 52, "nohit")), .. inner]);

        // What is left for texts: at width 360 with an icon of 52 and buttons of 180 it is 98, too
        // narrow, so the buttons move down and the texts get 360 - 52 - 22 = 286.
        var beside = width - left.Width - right.Width - 30;
        var narrow = beside < 110;                                         // then the buttons stand below the texts
        if (narrow)
            beside = Math.Max(110, width - left.Width - 22);
        // One column for each full 104, so 286 holds two; four texts then take two lines. Two or
        // three texts beside an icon or inner cell are forced into one column.
        var columns = Math.Clamp(texts.Count, 1, Math.Max(1, (int)(beside / 104)));
        if (texts.Count is 2 or 3 && left.Width > 0)
            columns = 1;
        var lines = (texts.Count + columns - 1) / columns;
        var textHeight = lines * 26;
        // This is the height of the upper part alone. Three stacked texts give 78 + 12 = 90, and
        // buttons of 40 moved below them make the full row 90 + 40 + 6 = 136.
        var height = Math.Max(Math.Max(left.Height, narrow ? 0 : right.Height), textHeight) + 12;
        var full = Math.Max(narrow ? height + right.Height + 6 : height, 46);
        var marks = fields.Where(f => f.Kind == DraftKind.Mark || f.Kind == DraftKind.Image && !icons.Contains(f))
            .SelectMany(f => Repeat(f, (name, _) => (Field: f, Name: name))).ToList();
        return new(width, full, (text, x, y) =>
        {
            Ground(text, cover, width, full, DraftPart.Row);
            left.Put(text, 8, (height - left.Height) / 2);
            var start = left.Width > 0 ? left.Width + 16 : 12;
            foreach (var (label, i) in texts.Select((t, i) => (t, i)))
                text.Line($"text {label.Name} {Block.N(beside / columns - 6)}x26 {Block.N(start + i % columns * beside / columns)},{Block.N(-(height - textHeight) / 2 - i / columns * 26)} tl", $"size={(i == 0 ? 18 : 16)} nohit");
            // Marks run from the right edge to the left, eight in a line; the ninth falls on the
            // first again.
            foreach (var (mark, i) in marks.Select((m, i) => (m, i)))
                text.Line($"image {mark.Name} 24x24 {Block.N(width - 30 - i % 8 * 26)},-4 tl",
                    mark.Field.Kind == DraftKind.Mark ? "hidden nohit" : "nohit");
            right.Put(text, width - right.Width - 8, narrow ? height : (height - right.Height) / 2);
            Others(text,
                fields.Where(f =>
                    f.Kind is DraftKind.Place or DraftKind.Bar or DraftKind.Slider or DraftKind.Input or DraftKind.List or DraftKind.Scroll
                        or DraftKind.Other or DraftKind.Close || f.Kind == DraftKind.Figure && !icons.Contains(f)), width);
        });
    }

    /// <summary>What has no place of its own in a cell.</summary>
    private void Others(DraftText text, IEnumerable<DraftField> fields, float width)
    {
        // Each field gets a flow of its own that starts at the upper left corner of the cell, so
        // only copies of the same field are spread out beside each other.
        foreach (var field in fields)
        {
            var blocks = field.Kind switch
            {
                DraftKind.Place => [Place(field) with { }],
                DraftKind.Bar or DraftKind.Slider => Repeat(field, (name, _) => Bar(field, name)),
                DraftKind.Input => Repeat(field, (name, _) => Input(field, name, Math.Min(width, 200))),
                DraftKind.List or DraftKind.Scroll => [List(field, width, 120)],
                DraftKind.Button or DraftKind.Close => Repeat(field, (name, i) => Press(field, name, i)),
                DraftKind.Toggle => Repeat(field, (name, _) => Tick(field, name)),
                DraftKind.Controller => [Nested(field)],
                DraftKind.Figure => Repeat(field, (name, _) => Block.Line("raw", name, 64, 64)),
                DraftKind.Tab => [Tab(field)],
                _ => Repeat(field, (name, _) => Parts(field, name)),
            };
            Block.Flow([.. blocks], width, 4).Put(text, 0, 0);
        }
    }
}
