/*
 * Turns single fields of a controller into the blocks of a draft: text, inputs, bars, buttons,
 * tabs, ticks, rows of parts and places. Each builder takes a field and the node name from NameOf,
 * picks sizes by whether the field is a list, and captions it through DraftWords where a caption
 * is known. Repeat makes the copies for lists, and Parts uses Press, Tick and Picture for the
 * fields inside a component. Pictures come from the shared _skin, where a lookup uses up a
 * numbered sprite, so the number and order of lookups change what later controls show.
 */
namespace Engine;

internal sealed partial class Draft
{
    private const int Copies = 10;                                         // of a list's widgets: code asks for them by number

    /// <summary>
    /// Compared with the whole Core, which is lower case, so entries must be lower case too:
    /// "btnCancel" has the core "cancel" and turns red, while "btnCancelAll" does not.
    /// </summary>
    private static readonly string[] _refusing = ["no", "cancel", "quxiao", "del", "delete", "clear", "out", "exit", "leave", "refuse"];
    private static readonly string[] _asking =
        ["look", "info", "log", "rank", "help", "explain", "detail", "chakan", "rizhi", "jilu", "set", "setting"];

    /// <summary>
    /// All copies of a list share one name with "[]" behind it; only their order tells them apart.
    /// </summary>
    private static string NameOf(DraftField field) => field.Many ? field.Name + "[]" : field.Name;

    /// <summary>
    /// An unknown caption becomes "", so callers test the length and not for null.
    /// </summary>
    private static string Caption(DraftField field) => DraftWords.For(field.Subject) ?? "";

    /// <summary>
    /// Gives indices 0 to 9 for a list and just 0 otherwise. The sequence is lazy: going through it
    /// twice would run make twice, and take sprites twice where make looks them up.
    /// </summary>
    private static IEnumerable<T> Repeat<T>(DraftField field, Func<string, int, T> make) =>
        Enumerable.Range(0, field.Many ? Copies : 1).Select(i => make(NameOf(field), i));

    /// <summary>
    /// A mark is written hidden but keeps its full size in the layout.
    /// </summary>
    private static Block Picture(DraftField field, string name, float size) =>
        Block.Line("image", name, size, size, field.Kind == DraftKind.Mark ? "hidden" : "");

    /// <summary>The caption, where one is known, and beside it the value that code puts in.</summary>
    private static Block Value(DraftField field, string name)
    {
        // Widgets of a list go without a caption and get 110 of width. A single value gets 150
        // beside its caption of 96, or 200 when it stands alone.
        var caption = field.Many ? "" : Caption(field);
        var value = Block.Line("text", name, field.Many ? 110 : caption.Length > 0 ? 150 : 200, 28, "size=18");
        return caption.Length == 0 ? value
            : Block.Side(4, Block.Line("text", ".", 96, 28, $"size=16 Color=9A7B58 text=\"{caption}\""), value);
    }

    private Block Paragraph(DraftField field, string name, float width) =>
        Block.Line("text", name, width, field.Many ? 30 : 72, field.Many ? "size=17 wrap" : "size=17 wrap Down=Start");

    private Block Input(DraftField field, string name, float width) =>
        Block.Line("input", name, width, 40, _skin[DraftPart.Input],
            inside => inside.Line("text Hint fill=10,0,10,0", $"Across=Start size=17 Color=9A7B58 text=\"{Caption(field)}\""));

    private Block Bar(DraftField field, string name)
    {
        // Both lookups happen here, ground first, and each may use up a numbered sprite.
        var (ground, fill) = (_skin[DraftPart.BarGround], _skin[DraftPart.Bar]);
        return Block.Line(field.Kind == DraftKind.Bar ? "bar" : "slider", name, 240, 18, ground,
            inside => inside.Line("image ~Fill fill", fill));
    }

    private Block Press(DraftField field, string name, int index)
    {
        // Only a whole core counts as a sign: "leftBtn" gives "left" and so "◀". Buttons of a list
        // skip this, as they show their number.
        if (Sign(field.Core) is { } sign && !field.Many)
        {
            var look = _skin[sign == "+" ? DraftPart.More : sign == "-" ? DraftPart.Less : DraftPart.Round];
            return Block.Line("button", name, 44, 44, look, inside =>
            {
                // Plus and minus get no text, since the More and Less pictures stand for them; the
                // arrows are written onto the Round one.
                if (sign is not ("+" or "-"))
                    inside.Line("text . fill", $"size=20 Color=5C3D26 text=\"{sign}\"");
            });
        }
        // A list counts from 1, so index 0 shows "1". A single button falls back to its Subject
        // when no caption is known: "btnBuyAll" then shows "BuyAll".
        var caption = field.Many ? (index + 1).ToString() : Caption(field) is { Length: > 0 } known ? known : field.Subject;
        // Refusing words are tested before asking ones, and only the chosen colour is looked up,
        // so a button uses up one sprite at most.
        var color = _skin[_refusing.Contains(field.Core) ? DraftPart.Red : _asking.Contains(field.Core) ? DraftPart.Blue : DraftPart.Gold];
        // The measured text plus 36, held between 110 and 200: a text of 60 gives 96 and becomes
        // 110, one of 120 gives 156, one of 190 gives 226 and becomes 200.
        var width = field.Many ? 64 : Math.Clamp(Texts.Measure(caption, new() { Size = 20, Bold = true }).Width + 36, 110, 200);
        // When the controller has a label field for this button's text, the text node takes that
        // field's name, so the label needs no node elsewhere. Without one the name is ".".
        var label = field.Many ? null : _captions.GetValueOrDefault(field);
        return Block.Line("button", name, width, 46, color,
            inside => inside.Line($"text {label?.Name ?? "."} fill", $"size=20 text=\"{caption}\""));
    }

    /// <summary>
    /// Expects a lower-case core. Press and the ranking in Parts compare the results with "+" and
    /// "-", so those two strings must stay the same in all three places.
    /// </summary>
    private static string? Sign(string core) => core switch
    {
        "left" or "pre" or "prev" or "last" => "◀",
        "right" or "next" => "▶",
        "up" => "▲",
        "down" => "▼",
        "add" or "plus" or "jia" => "+",
        "sub" or "subtract" or "minus" or "jian" => "-",
        _ => null,
    };

    private Block Tab(DraftField field)
    {
        // Looked up once, before Repeat, so that all ten tabs of a list share one pair of
        // pictures. Inside the lambda each copy would use up another numbered sprite.
        var (off, on) = (_skin[DraftPart.TabOff], _skin[DraftPart.TabOn]);
        // Shared by both forms of tab: the picture for the chosen state, named Mark, and then the
        // caption. The caller passes the start of the text line, because the text is nameless in
        // one form and a field's node in the other.
        void Lit(DraftText inside, string text)
        {
            inside.Line("image Mark fill", on);
            inside.Line(text, $"size=19 Color=8A4A16 text=\"{(Caption(field) is { Length: > 0 } known ? known : field.Subject)}\"");
        }
        // A plain toggle is the tab itself. Otherwise the tab is a component whose own toggle and
        // text fields must each find a node inside it.
        return Block.Flow([.. Repeat(field, (name, _) => field.Kind == DraftKind.Toggle
            ? Block.Line("toggle", name, 118, 42, off, inside => Lit(inside, "text . fill"))
            : Block.Line(field.Type.Name, name, 118, 42, "", inside =>
            {
                // Both Find calls need a match. KindOf gives the kind Tab only to types that have
                // a toggle and a text or paragraph, so the two conditions must change together.
                var parts = DraftField.Of(field.Type);
                inside.Line($"toggle {parts.Find(p => p.Kind == DraftKind.Toggle)!.Name} fill", off);
                inside.Below(t => Lit(t, $"text {parts.Find(p => p.Kind == DraftKind.Text || p.Kind == DraftKind.Paragraph)!.Name} fill"));
            }))], float.MaxValue, 6);
    }

    private Block Tick(DraftField field, string name)
    {
        var (box, tick) = (_skin[DraftPart.Box], _skin[DraftPart.Tick]);
        var caption = field.Many ? "" : Caption(field);
        // With a caption the text starts at 36 and is 112 wide, ending at 148 within the 150.
        // Without one, 32 is enough for the box of 28.
        return Block.Line("toggle", name, caption.Length == 0 ? 32 : 150, 32, "", inside =>
        {
            inside.Line("image . 28x28 0,0 l", box);
            // 24 wide at 2 from the left, which centres it in the box of 28.
            inside.Line("image Mark 24x24 2,0 l", tick);
            if (caption.Length > 0)
                inside.Line("text . 112x28 36,0 l", $"size=17 text=\"{caption}\"");
        });
    }

    /// <summary>Components that hold widgets of their own, like steppers, in one row; others get a spot.</summary>
    private Block Parts(DraftField field, string name)
    {
        // Fields of other kinds, such as lists, inputs or nested parts, are left out of the row.
        // Kinds other than Parts give an empty list and end in the plain spot below.
        var parts = field.Kind == DraftKind.Parts
            ? DraftField.Of(field.Type)
                .Where(p =>
                    p.Kind is DraftKind.Button or DraftKind.Text or DraftKind.Paragraph or DraftKind.Image or DraftKind.Toggle
                        or DraftKind.Mark or DraftKind.Place).ToList() : [];
        if (parts.Count == 0)
            return Block.Line(field.Type.Name, name, 64, 64);
        // Puts minus first and plus last. OrderBy is stable, so the rest keep the order of the
        // class: btnAdd, txtNum, btnSub become btnSub, txtNum, btnAdd.
        static int Rank(DraftField p) => Sign(p.Core) == "-" ? 0 : Sign(p.Core) == "+" ? 2 : 1;
        var row = Block.Side(6, parts.OrderBy(Rank).SelectMany(p => Repeat(p, (inner, i) => p.Kind switch
        {
            DraftKind.Button => Press(p, inner, i),
            DraftKind.Toggle => Tick(p, inner),
            DraftKind.Image or DraftKind.Mark => Picture(p, inner, 40),
            DraftKind.Place => Block.Line("node", inner, 10, 10),
            _ => Block.Line("text", inner, 90, 40, "size=18 Across=Middle"),
        })));
        // The component's node takes exactly the size of its row, so the row can go in at 0,0.
        return Block.Line(field.Type.Name, name, row.Width, row.Height, "", inside => row.Put(inside, 0, 0));
    }

    /// <summary>A node that code puts something into, or only takes a position from.</summary>
    private static Block Place(DraftField field)
    {
        // Here a part of the core is enough: "goContent" has the core "content" and "shopGridLeft"
        // contains "grid". Such a node is expected to be filled and gets room for it.
        var holds = field.Core.Contains("root") || field.Core.Contains("grid") || field.Core.Contains("content")
            || field.Core.Contains("layout") || field.Core.Contains("parent") || field.Core.Contains("group");
        // For layout groups the type decides and the name is ignored; a group other than Row,
        // Column or Grid goes by its type's name. For the rest, the name chooses between a grid
        // and a bare node.
        var kind = typeof(LayoutGroup).IsAssignableFrom(field.Type)
            ? field.Type == typeof(Row) ? "row" : field.Type == typeof(Column) ? "col" : field.Type == typeof(Grid) ? "grid"
                : field.Type.Name : holds ? "grid" : "node";
        return Block.Flow([.. Repeat(field,
            (name, _) => holds || kind != "node" ? Block.Line(kind, name, 320, 110, kind == "grid" ? "Cell=84 Gap=8" : "")
                : Block.Line(kind, name, field.Many ? 40 : 100, 30))], 600, 8);
    }
}
