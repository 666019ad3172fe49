/*
 * Writes the text of a layout from the fields that DraftField.Of reads from a controller. Write
 * sends windows through Window, which tries growing widths until the body fits uncut, and lays out
 * pages and cells directly; the sprite rows follow at the end. The attempts share _skin and _cut,
 * so both are reset before each one. The window's head line names the unused sprites, so it can
 * only be written once the frame has made its lookups.
 */
namespace Engine;

/// <summary>
/// Writes a layout for a controller that has none: a frame with title and close button, tabs, lists on the left, everything else in
/// order beside them, buttons at the bottom. Authors move things from there.
/// </summary>
internal sealed partial class Draft(Type controller, IReadOnlyList<SpriteRow> rows)
{
    /// <summary>
    /// A window's body may be 690 - 74 - 24 = 592 high; a page has no foot and gets 690 - 74 = 616.
    /// </summary>
    private const float Edge = 28, Head = 74, Foot = 24, Gap = 12, Tallest = 690;

    /// <summary>
    /// Must stay ascending, because Window stops at the first width that needs no scrolling.
    /// </summary>
    private static readonly float[] _widths = [520, 680, 860, 1020, 1180, 1290];

    private readonly DraftSkin _skin = new(rows);
    private readonly Stack<Type> _within = new();
    /// <summary>
    /// From a button to the label field that shows its text; Press reads it to name the text node.
    /// </summary>
    private readonly Dictionary<DraftField, DraftField> _captions = [];
    private bool _cut;                                                     // something had to be put into a scroll view

    public string Write()
    {
        var fields = DraftField.Of(controller);
        _within.Push(controller);
        var text = new DraftText();
        if (IsWindow)
            Window(text, fields);
        else
        {
            // A page is laid out 800 wide. A cell is given 460 from seven fields on, and 0 with
            // six or fewer.
            var cell = IsPage(controller) ? Body(fields, 800, Tallest - Head) : Cell(fields, fields.Count > 6 ? 460 : 0);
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
        // Only a single text whose whole core matches becomes the heading, and only the first such
        // field. Further matches stay in the body.
        var title = fields.Find(f => f is { Kind: DraftKind.Text, Many: false, Core: "title" or "tittle" or "titile" or "biaoti" });
        var body = Block.None;
        var listed = fields.Exists(f => f.Kind is DraftKind.List or DraftKind.Scroll);
        // With a list or scroll view the tries start at 860, without one at 520.
        foreach (var wide in _widths.Where(w => w > 800 || !listed))
        {
            // A discarded body has already taken numbered sprites. Without the reset the next try
            // would miss them, and they would not be reported as unused.
            _skin.Reset();
            _cut = false;
            body = Body([.. fields.Where(f => f != title && f.Kind != DraftKind.Close)], wide - 2 * Edge, Tallest - Head - Foot);
            // If even 1290 leaves something cut, the body of that last try is kept, scroll view
            // and all.
            if (!_cut)
                break;
        }
        // Edges, head and foot come on top of the body: a body of 600x500 gives 656x598. Small
        // windows grow to at least 420x200, and the height stops at 760.
        var (width, height) = (Math.Max(420, body.Width + 2 * Edge), Math.Clamp(body.Height + Head + Foot, 200, 760));
        // Kept apart from the main text, since the line above it needs numbers known only after
        // the frame is built.
        var frame = new DraftText();
        frame.Below(t =>
        {
            t.Line($"image . {Block.N(width)}x{Block.N(height)}", _skin[DraftPart.Window]);
            t.Line($"image . {Block.N(width - 40)}x52 0,-10 t", _skin[DraftPart.Title]);
            var subject = DraftWords.Subject(controller);
            t.Below(inside =>
                inside.Line(title == null ? "text . fill"
                    : $"text {title.Name} fill", $"size=26 text=\"{DraftWords.For(subject) ?? subject}\""));
            // Centring matters when the body is narrower than the minimum width leaves room for:
            // at 420 that is 364.
            body.Centred(width - 2 * Edge).Put(t, Edge, Head);
            foreach (var close in fields.Where(f => f.Kind == DraftKind.Close))
                t.Line($"button {close.Name} 44x44 -8,-14 tr", _skin[DraftPart.Close]);
        });
        // Read after the lookups for window, title and close button, which take sprites as well.
        var unused = _skin.Unused;
        text.Line($"{controller.Name} priority=Normal enableMask maskCol=000000A0 uIType=Game{(unused.Length > 0 ? " unused=" + unused : "")}");
        text.Append(frame);
    }

    private void Sprites(DraftText text)
    {
        // Groups come in the order their list first appears, and rows keep their order within. An
        // empty key writes "sprites" alone.
        foreach (var list in rows.GroupBy(r => r.List))
        {
            text.Line("sprites" + (list.Key.Length > 0 ? " " + list.Key : ""));
            text.Below(t =>
            {
                // A row without a parent is written with its slot number, like 3="name"; one with
                // a parent as "parent"+"name", with flip and first added when set.
                foreach (var row in list)
                    t.Line($"\"{row.Bundle}\" "
                        + (row.Parent == null ? $"{row.Slot}=\"{row.Name}\""
                            : $"\"{row.Parent}\"+\"{row.Name}\"{(row.Flip ? " flip" : "")}{(row.First ? " first" : "")}"));
            });
        }
    }
}
