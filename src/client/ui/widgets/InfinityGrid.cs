/*
 * Shows a long list with a fixed set of cells by moving whole lines of them from one end of the
 * content to the other. ScrollCallback leads to UpdateChildren, which compares the scroll position
 * with the one seen last and moves at most one line. realIndex is the list index of the last cell,
 * so the cells stand for realIndex - children.Count + 1 up to realIndex.
 */
namespace Client;

/// <summary>A long list in a grid of fixed cells: the line that leaves the view at one end comes in again at the other.</summary>
public partial class InfinityGrid : Component
{
    public int minAmount;
    public Action<int, Node>? updateChildrenCallback;

    private readonly List<(Node Cell, Vector2 At)> _homes = [];
    private Grid _grid;
    private ScrollView _view;
    private Vector2 _position, _size, _seen;

    public int amount { get; private set; }
    public int realIndex { get; private set; } = -1;
    public List<Node> children { get; private set; } = [];

    private Box Content => Node.Box!;
    private float Pitch => _grid.Cell.Y + _grid.Gaps.Y;

    public void ScrollCallback(Vector2 at) => UpdateChildren();
    public void UpdateChildrenCallback(int index, Node cell) => updateChildrenCallback?.Invoke(index, cell);

    protected override void OnDestroyed()
    {
        if (_view.Alive())
            _view.Moved.Remove(ScrollCallback);
    }

    private void UpdateChildren()
    {
        if (children.Count < minAmount || children.Count == 0 || realIndex < 0)
            return;
        var at = Content.Position;
        var view = _view.Node.Box!.Rect.Height;
        // Cell positions fall below zero going down, so the first line is out of view once the
        // scroll reaches its depth plus one cell: with cells 100 high and that line at -220, from
        // 320 on.
        if (_grid.Columns > 0 && at.Y > _seen.Y && realIndex < amount - 1 && at.Y >= _grid.Cell.Y - Top(children[0]))
            MoveDown();
        else if (_grid.Columns > 0 && at.Y < _seen.Y && realIndex + 1 > children.Count && -Top(children[^1]) > at.Y + view)
            MoveUp();
        _seen = at;
    }

    private static float Top(Node cell) => cell.Box!.Position.Y;

    private void MoveDown()
    {
        var line = Top(children[^1]) - Pitch;
        foreach (var cell in children.Take(_grid.Columns).ToList())
        {
            cell.Index = Node.Children.Count - 1;
            cell.Box!.Position = cell.Box.Position with { Y = line };
            // The index counts on past the end, so a last line that is not full still takes a
            // whole line of cells and MoveUp can subtract Columns evenly. The surplus cells are
            // hidden.
            cell.Active = ++realIndex < amount;
            if (cell.Active)
                UpdateChildrenCallback(realIndex, cell);
        }

        Resize(Pitch);
    }

    private void MoveUp()
    {
        var line = Top(children[0]) + Pitch;
        var (count, last) = (children.Count, children.TakeLast(_grid.Columns).Reverse().ToList());
        for (var j = 1; j <= last.Count; j++)
        {
            var cell = last[j - 1];
            cell.Index = 0;
            cell.Box!.Position = cell.Box.Position with { Y = line };
            cell.Active = true;
            // With 12 cells in 3 columns and realIndex 14, j = 1, 2, 3 gives 2, 1, 0. Each cell
            // goes in front of the one before, hence the reversed order.
            UpdateChildrenCallback(realIndex - count - j + 1, cell);
        }

        realIndex -= _grid.Columns;
        Resize(-Pitch);
    }

    private void Resize(float by)
    {
        Content.SizeDelta += new Vector2(0, by);
        children = [.. Node.Children];
    }
}
