/*
 * Places child boxes in rows, columns or grids, and sizes boxes by their contents. Layout drives
 * it from the leaves upwards: when a node's turn comes, its active children are done, then FitSize
 * takes the size that Measure asks for, and then Place sets the children into the box that
 * results. Layout repeats this for a few rounds while something still changes, so both steps must
 * come to rest when nothing new happens. y grows upwards, so lines are laid from the top by
 * subtracting.
 */
namespace Engine;

/// <summary>Arranges the children of its node, each at its own size. Hidden ones take no place.</summary>
public abstract class LayoutGroup : Component
{
    public Vector4 Margin;                                                 // left, bottom, right, top
    public float Gap;
    // across the window; downwards rows are centred, columns begin at the top
    public Align Align;

    private protected Shown Items => new(Node.Children.GetEnumerator());
    private protected Vector2 Margins => new(Margin.X + Margin.Z, Margin.Y + Margin.W);

    /// <summary>The size that the children and the margins take.</summary>
    protected virtual Vector2 Measure() => Node.Box!.Size;
    protected virtual void Place() { }

    internal Vector2 Wanted => Measure();
    internal void Arrange() => Place();

    /// <summary>x of the left edge of things of a width.</summary>
    private protected float Across(float width)
    {
        // The room is what margins and contents leave free. In a box 300 wide with margins of 10
        // and contents of 100 it is 180, so the left edge is at 10, 100 or 190 from the box's.
        // Contents that are too wide make it negative and stick out on both sides, or on the left.
        var box = Node.Box!.RawRect;
        var room = box.Width - Margins.X - width;
        return box.X + Margin.X + (Align == Align.Start ? 0 : Align == Align.Middle ? room / 2 : room);
    }

    /// <summary>The boxes that take a place. Everything is arranged in every frame, so a loop over them allocates nothing.</summary>
    private protected struct Shown(NodeList.Enumerator nodes)
    {
        /// <summary>
        /// Every active child must have a Box; there is no check here.
        /// </summary>
        public readonly Box Current => nodes.Current.Box!;

        /// <summary>
        /// A loop runs on a copy of this struct, which is why Count can be readonly.
        /// </summary>
        public readonly Shown GetEnumerator() => this;

        public bool MoveNext()
        {
            while (nodes.MoveNext())
                if (nodes.Current.Active)
                    return true;
            return false;
        }

        public readonly int Count()
        {
            var count = 0;
            foreach (var _ in this)
                count++;
            return count;
        }
    }

    /// <summary>
    /// Turns a left and top edge into the place of the pivot. An item of 40 x 20 with its pivot in
    /// the middle, put at 10 and 100, gets (30, 90). The size is read here, so it must be set
    /// before.
    /// </summary>
    private protected static void Put(Box item, float left, float top) =>
        item.Local = new(left + item.Pivot.X * item.Size.X, top - (1 - item.Pivot.Y) * item.Size.Y);
}

public class Row : LayoutGroup
{
    protected override Vector2 Measure()
    {
        var (width, height, count) = (0f, 0f, 0);
        foreach (var item in Items)
        {
            width += item.Size.X;
            height = Math.Max(height, item.Size.Y);
            count++;
        }
        // Gaps lie only between items: three of 50 with a gap of 10 take 170. Without the Max an
        // empty row would lose a gap from its margins.
        return new Vector2(width + Gap * Math.Max(0, count - 1), height) + Margins;
    }

    protected override void Place()
    {
        var box = Node.Box!.RawRect;
        // Across adds the margins itself, so they are taken off. The row is aligned as one block.
        var x = Across(Measure().X - Margins.X);
        var middle = box.Y + Margin.Y + (box.Height - Margins.Y) / 2;
        foreach (var item in Items)
        {
            Put(item, x, middle + item.Size.Y / 2);
            x += item.Size.X + Gap;
        }
    }
}

public class Column : LayoutGroup
{
    protected override Vector2 Measure()
    {
        var (width, height, count) = (0f, 0f, 0);
        foreach (var item in Items)
        {
            width = Math.Max(width, item.Size.X);
            height += item.Size.Y;
            count++;
        }
        return new Vector2(width, height + Gap * Math.Max(0, count - 1)) + Margins;
    }

    protected override void Place()
    {
        var box = Node.Box!.RawRect;
        var top = box.Y + box.Height - Margin.W;
        foreach (var item in Items)
        {
            // Each item is aligned by its own width, not the column as a whole.
            Put(item, Across(item.Size.X), top);
            top -= item.Size.Y + Gap;
        }
    }
}

/// <summary>Cells of one size, line by line. With neither number fixed as many columns as fit.</summary>
public class Grid : LayoutGroup
{
    public Vector2 Cell = new(100, 100), Gaps;
    public int Columns, Rows;

    /// <summary>
    /// Gap serves both directions until Gaps is set on at least one axis.
    /// </summary>
    private Vector2 Between => Gaps == default ? new(Gap) : Gaps;

    /// <summary>
    /// Columns goes before Rows. Seven children in 3 rows need 3 columns, rounded up. Otherwise the
    /// width decides: n cells have n - 1 gaps, so one gap is added before dividing, and 320 holds
    /// three cells of 100 with gaps of 10. The 0.01 keeps a rounding error from losing a column
    /// that just fits. The result is at least 1, as others divide by it.
    /// </summary>
    private int PerLine(int count) =>
        Columns > 0 ? Columns
        : Rows > 0 ? Math.Max(1, (count + Rows - 1) / Rows)
        : Math.Max(1, (int)((Node.Box!.Size.X - Margins.X + Between.X + 0.01f) / (Cell.X + Between.X)));

    protected override Vector2 Measure()
    {
        var count = Items.Count();
        var columns = PerLine(count);
        var lines = (count + columns - 1) / columns;
        // Fewer children than columns take only their own width; with none, only the margins
        // remain.
        var size = new Vector2(Math.Min(count, columns), lines);
        return size * Cell + Vector2.Max(size - Vector2.One, default) * Between + Margins;
    }

    protected override void Place()
    {
        var box = Node.Box!.RawRect;
        var (columns, index) = (PerLine(Items.Count()), 0);
        var left = Across(Measure().X - Margins.X);
        foreach (var item in Items)
        {
            // The anchors' share of the parent is taken off, so that a stretched child has the
            // cell's size, too. This comes before Put, which reads the size.
            item.SizeDelta = Cell - (item.AnchorMax - item.AnchorMin) * Node.Box!.Size;
            // Of three columns, index 4 is in the second column of the second line.
            Put(item, left + index % columns * (Cell.X + Between.X),
                box.Y + box.Height - Margin.W - index / columns * (Cell.Y + Between.Y));
            index++;
        }
    }
}

/// <summary>Gives its node the size that its text, picture or children ask for.</summary>
public sealed class FitSize : Component
{
    public bool Width, Height = true;
    public Vector2 Least;
    public Vector2 Most = new(float.PositiveInfinity);

    internal void Apply()
    {
        var box = Node.Box!;
        var size = box.Size;
        // A group goes before a text, a text before another graphic; with none of them the present
        // size is kept, within the limits.
        var wanted = Node.Get<LayoutGroup>() is { } group ? group.Wanted : Node.Get<Label>() is { } label ? label.Preferred
            : Node.Get<Graphic>()?.Wanted ?? size;
        wanted = Vector2.Clamp(wanted, Least, Most);
        var change = new Vector2(Width ? wanted.X - size.X : 0, Height ? wanted.Y - size.Y : 0);
        // SizeDelta is changed by the difference, so the anchors don't matter. Nothing is written
        // when the size is right already.
        if (change != default)
            box.SizeDelta += change;
        // The new width can make the text wrap into another number of lines, so its height is
        // asked for once more.
        if (Width && Height && Node.Get<Label>() is { } text && text.Preferred.Y != box.Size.Y)
            box.SizeDelta += new Vector2(0, text.Preferred.Y - box.Size.Y);
    }
}
