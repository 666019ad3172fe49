/*
 * Lays out a scrolling list with cells for just the rows in view. SetContentSize must run first:
 * it measures the view and fills _lines, from which cell positions and the visible range are read.
 * Place then takes back the cells that have left, builds those that came in and, on a refill,
 * updates the rest. Cells taken back wait in recycleList for other rows, while each row's
 * sub-screen stays in _rows and is bound again when the row returns.
 */
namespace Client;

public partial class ReuseLayout
{
    private const string CloneName = "cellClone";
    private protected static readonly Vector2 TopLeft = new(0, 1);

    // Where each line begins along the list, and last where the list ends.
    private readonly List<float> _lines = [];
    private readonly List<int> _leaving = [];

    private protected bool IsVertical => dir == LayourDir.Vertical;
    /// <summary>
    /// A second gap of 0 counts as not given, and the first one serves both directions.
    /// </summary>
    private protected float ColumnGap => space2 != 0 ? space2 : space;
    private protected float LineGap => IsVertical ? space : ColumnGap;
    private protected float ViewLength => IsVertical ? maskSize.Y : maskSize.X;

    /// <summary>How far the content has been scrolled.</summary>
    private protected float Scrolled => IsVertical ? Node.Box!.Position.Y : -Node.Box!.Position.X;

    public Vector2 GetCellPos(int index)
    {
        var (line, place) = (index / ColOrRowCount, index % ColOrRowCount);
        return IsVertical
            ? new(Margin.X + place * (cellSize.X + ColumnGap), -_lines[line])
            : new(_lines[line], -(Margin.W + place * (cellSize.Y + space)));
    }

    /// <summary>
    /// RowLength is asked for the first cell of a line, whose answer stands for the whole line.
    /// </summary>
    private protected virtual float LineLength(int line) =>
        RowLength?.Invoke(line * ColOrRowCount) ?? (IsVertical ? cellSize.Y : cellSize.X);

    private protected virtual void Place(bool refill)
    {
        var (first, end) = RowsInView();
        _leaving.Clear();
        foreach (var row in childList.Keys)
        {
            if (row < first || row >= end)
                _leaving.Add(row);
        }

        // Taken back before new rows are built, so that their cells can be used again at once.
        _leaving.ForEach(TakeBack);
        for (var row = first; row < end; row++)
        {
            if (!childList.TryGetValue(row, out var placed))
            {
                BuildCells(row);
            }
            else if (refill)
            {
                // Lengths may have changed since the cell was placed, so it is moved as well as
                // filled.
                placed.Node.Box!.Position = GetCellPos(row);
                onUpdateCell?.Invoke(placed.screenBase!, row);
            }
        }

        ShowArrow();
    }

    private protected void SetContentSize(bool SetTo)
    {
        _shown = cellCount;
        maskSize = ViewSize();
        _lines.Clear();
        var at = IsVertical ? Margin.W : Margin.X;
        // Rounds up, so a part-filled line counts: 7 cells at 3 to a line make 3 lines. With a
        // margin of 5, length 100 and gap 10, _lines becomes 5, 115, 225 and the end, 325.
        var lines = (cellCount + ColOrRowCount - 1) / ColOrRowCount;
        for (var line = 0; line < lines; line++)
        {
            _lines.Add(at);
            at += LineLength(line) + LineGap;
        }

        // No gap follows the last line, and an empty list is as long as its margin.
        _lines.Add(lines == 0 ? at : at - LineGap);
        contentSize = IsVertical ? new(maskSize.X, _lines[^1]) : new(_lines[^1], maskSize.Y);
        var box = Node.Box!;
        box.SizeDelta = contentSize;
        // A list that has become shorter would otherwise stay scrolled beyond its end.
        var kept = SetTo ? 0 : Math.Clamp(Scrolled, 0, Math.Max(0, _lines[^1] - ViewLength));
        box.Position = IsVertical ? new(0, kept) : new(-kept, 0);
    }

    /// <summary>First line that ends behind a point of the list.</summary>
    private protected int LineAt(float point)
    {
        // A miss gives the complement of the next larger entry, so one less is the line that holds
        // the point: among 5, 115, 225, 325, point 150 gives 1. Points before the first line give
        // 0.
        var found = _lines.BinarySearch(point);
        return Math.Max(0, found < 0 ? ~found - 1 : found);
    }

    /// <summary>
    /// Gives an end that is itself excluded: point 150 in that list gives 2, but 115 gives 1, as a
    /// line that starts right at the point isn't in view yet.
    /// </summary>
    private protected int LinesEndingBefore(float point)
    {
        var line = LineAt(point);
        return line < _lines.Count - 1 && _lines[line] < point ? line + 1 : line;
    }

    /// <summary>
    /// The size is set on new copies alone; a used cell keeps its last one, which BuildCells
    /// overwrites where rows differ in length.
    /// </summary>
    private protected UISubCtrlBase NewCell(Stack<UISubCtrlBase> free, UISubCtrlBase template, Vector2 size)
    {
        if (free.TryPop(out var used))
            return used;
        var made = Node.Copy(template.Node, Node).Get<UISubCtrlBase>()!;
        var box = made.Node.Box!;
        box.Pin(TopLeft);
        box.SizeDelta = size;
        made.isJoinReuse = true;
        return made;
    }

    private protected static void Free(UISubCtrlBase placed, Stack<UISubCtrlBase> free)
    {
        // The sub-screen lets go of the cell before another row can take it from the stack.
        placed.screenBase?.UnBind();
        placed.SetActiveEx(false);
        free.Push(placed);
    }

    private protected SubScreenBase? Bind(SubScreenBase? known, UISubCtrlBase placed, Type? type, int index)
    {
        if (known == null)
            return type == null ? null : SubScreenBase.Make(type, placed, new ScrollCellParameter(index, this));
        // A row seen before keeps its sub-screen, and what that holds, although it may get another
        // cell.
        known.ReBind(placed);
        return known;
    }

    private (int First, int End) RowsInView()
    {
        if (cellCount == 0 || !cell.Alive())
            return (0, 0);
        var first = LineAt(Scrolled);
        if (first + 1 < _lines.Count - 1 && _lines[first + 1] - LineGap <= Scrolled)
            first++;
        var end = LinesEndingBefore(Scrolled + ViewLength);
        // The last line may be part-filled, so 3 lines of 3 are cut to the 7 cells there are.
        return (first * ColOrRowCount, Math.Min(end * ColOrRowCount, cellCount));
    }

    private void BuildCells(int index)
    {
        if (cellScreenBase == null && luaCellScreenBase.Length == 0)
            return;

        var placed = childList[index] = NewCell(recycleList, cell, cellSize);
        placed.Node.Name = CloneName + index;
        if (RowLength != null)
            placed.Node.Box!.SizeDelta = IsVertical ? cellSize with { Y = RowLength(index) } : cellSize with { X = RowLength(index) };
        placed.Node.Box!.Position = GetCellPos(index);
        placed.SetActiveEx(true);
        // TryAdd fails for a row that was bound again, which keeps its sub-screen from entering
        // subScreenList twice.
        if (Bind(_rows.GetValueOrDefault(index), placed, cellScreenBase, index) is { } sub && _rows.TryAdd(index, sub))
            subScreenList.Add(sub);
        onUpdateCell?.Invoke(placed.screenBase!, index);
    }

    private void TakeBack(int index)
    {
        if (childList.Remove(index, out var placed))
            Free(placed, recycleList);
    }

    private void TakeBackAll()
    {
        foreach (var index in childList.Keys.ToList())
            TakeBack(index);
        // The cells stay in recycleList for later use; the sub-screens are destroyed once all of
        // them are unbound.
        DestroyRows();
    }

    private void DestroyRows()
    {
        // A copy is walked, so that destroying a sub-screen can change the list.
        foreach (var sub in subScreenList.ToList())
            sub.Destroy();
        subScreenList.Clear();
        _rows.Clear();
    }

    private Vector2 ViewSize()
    {
        var view = (scrollRect?.Node.Box ?? Node.Parent?.Box ?? Node.Box!).Rect;
        return new(view.Width, view.Height);
    }
}
