namespace Client;

/// <summary>A long list in a grid of fixed cells: the line that leaves the view at one end comes in again at the other.</summary>
public class InfinityGrid : Component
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

    public void SetAmount(int count)
    {
        amount = count;
        Run(Begin());
    }

    public void ScrollCallback(Vector2 at) => UpdateChildren();
    public void UpdateChildrenCallback(int index, Node cell) => updateChildrenCallback?.Invoke(index, cell);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (_view.Alive())
            _view.Moved.Remove(ScrollCallback);
    }

    private IEnumerator Begin()
    {
        yield return null;
        if (_homes.Count == 0)
            FirstTime();
        (Content.Position, Content.SizeDelta) = (_position, _size);
        for (var i = 0; i < _homes.Count; i++)
            (_homes[i].Cell.Index, _homes[i].Cell.Box!.Position) = (i, _homes[i].At);

        children = [.. _homes.Select(home => home.Cell)];
        for (var i = 0; i < children.Count; i++)
        {
            children[i].Active = i >= minAmount || i < amount;
            UpdateChildrenCallback(i, children[i]);
        }

        (_seen, realIndex) = (Content.Position, children.Count - 1);
        var perLine = Math.Max(_grid.Columns, _grid.Rows);
        var spare = perLine == 0 ? 0 : (minAmount - amount) / perLine;
        if (spare > 0)
            Content.SizeDelta -= _grid.Columns > 0 ? new(0, spare * Pitch) : new(spare * (_grid.Cell.X + _grid.Gaps.X), 0);
    }

    private void FirstTime()
    {
        _grid = Node.Get<Grid>()!;
        _view = Node.Up<ScrollView>()!;
        Layout.Settle(Node);
        (_position, _size) = (Content.Position, Content.SizeDelta);
        var columns = _grid.Columns > 0 ? _grid.Columns : (Node.Children.Count + _grid.Rows - 1) / Math.Max(1, _grid.Rows);
        for (var i = 0; i < Node.Children.Count; i++)
        {
            // From the top left, so that a content that grows leaves the cells where they are.
            var box = Node.Children[i].Box!;
            (box.AnchorMin, box.AnchorMax, box.Pivot, box.SizeDelta) = (new(0, 1), new(0, 1), new(0, 1), _grid.Cell);
            _homes.Add((Node.Children[i], new(i % columns * (_grid.Cell.X + _grid.Gaps.X), -(i / columns) * Pitch)));
        }

        _grid.Enabled = false;
        if (Node.Get<FitSize>() is { } fitter)
            fitter.Enabled = false;
        _view.Moved.Add(ScrollCallback);
    }

    private void UpdateChildren()
    {
        if (children.Count < minAmount || children.Count == 0 || realIndex < 0)
            return;
        var at = Content.Position;
        var view = _view.Node.Box!.Rect.Height;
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
