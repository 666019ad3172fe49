namespace Client;

/// <summary>The cell of a row that is in view.</summary>
public class ChatCell : Component
{
    public ChatCellScreen? screenBase { get; set; }

    public Vector2 size => Node.Box!.Rect is var rect ? new(rect.Width, rect.Height) : default;

    public virtual void SetContent(string s) { }
}

/// <summary>A row of the list. It has a cell only while it is in view.</summary>
public class ChatCellScreen(ChatCell ctrl, int index)
{
    public int index = index;
    public ChatCell? chatCell = ctrl;

    /// <summary>Its place below the top of the list (y is 0 or less) and its size.</summary>
    public Rect rect;

    public virtual void Show() { }
    public virtual void Hide() { }
    public virtual Vector2 CalculateSize() => chatCell?.size ?? default;
}

/// <summary>Rows of different heights, measured one in each frame, with cells only for those in view.</summary>
public class ChatReuseLayout : Component
{
    public ChatCell chatCellTemplate;
    public float spacing;
    public int CellCount;
    public bool isScrollEnd;
    public Type cellScreenBase = typeof(ChatCellScreen);
    public Action<ChatCellScreen, int>? onUpdateCell;

    private readonly Stack<ChatCell> pool = [];

    public ScrollView? scrollRect { get; private set; }
    public List<ChatCell> list { get; } = [];
    public List<ChatCellScreen> chatcellScreens { get; } = [];

    /// <summary>Until then the view may move without effect.</summary>
    public bool isBuildComplate { get; private set; }

    private Node Content => scrollRect?.Content ?? Node;

    public void ReBuild()
    {
        StopAll();
        Realase();
        Run(BuildCell(null));
    }

    public void Realase()
    {
        foreach (var row in chatcellScreens.Where(row => row.chatCell != null))
            TakeBack(row);
        chatcellScreens.Clear();
        isBuildComplate = false;
    }

    public IEnumerator BuildCell(Action? complate)
    {
        isBuildComplate = false;
        for (var i = 0; i < CellCount; i++)
        {
            Measure(i);
            yield return null;
        }

        if (CellCount > 0)
            yield return Finish();
        complate?.Invoke();
    }

    /// <summary>Adds the row that the list's user has just added to his.</summary>
    public IEnumerator AddCell(Action? complate)
    {
        isBuildComplate = false;
        Measure(CellCount++);
        yield return null;
        yield return Finish();
        complate?.Invoke();
    }

    protected override void OnCreated()
    {
        scrollRect = Node.Up<ScrollView>();
        scrollRect?.Moved.Add(OnMoved);
        chatCellTemplate.SetActiveEx(false);
    }

    protected override void OnDestroyed() => scrollRect?.Moved.Remove(OnMoved);

    private IEnumerator Finish()
    {
        var box = Content.Box!;
        box.SizeDelta = box.SizeDelta with { Y = chatcellScreens[^1].rect is var last ? last.Height - last.Y : 0 };
        if (isScrollEnd && scrollRect.Alive())
        {
            scrollRect.Position = scrollRect.Position with { Y = 0 };
            yield return null;
        }

        isBuildComplate = true;
        CellOverRange();
    }

    private void Measure(int index)
    {
        var cell = CreateCell();
        var row = (ChatCellScreen)Activator.CreateInstance(cellScreenBase, cell, index)!;
        var above = chatcellScreens.LastOrDefault()?.rect;
        chatcellScreens.Add(row);
        Bind(row, cell);
        var size = row.CalculateSize();
        row.rect = new(0, above is { } a ? a.Y - a.Height - spacing : 0, size.X, size.Y);
        cell.Node.Box!.Position = new(0, row.rect.Y);
    }

    private ChatCell CreateCell()
    {
        if (!pool.TryPop(out var cell))
        {
            cell = Node.Copy(chatCellTemplate.Node, Content).Get<ChatCell>()!;
            cell.Node.Box!.Pin(new(0, 1));
        }

        cell.SetActiveEx(true);
        list.Add(cell);
        return cell;
    }

    private void Bind(ChatCellScreen row, ChatCell cell)
    {
        (row.chatCell, cell.screenBase) = (cell, row);
        onUpdateCell?.Invoke(row, row.index);
        Layout.Settle(cell.Node);
    }

    private void TakeBack(ChatCellScreen row)
    {
        var cell = row.chatCell!;
        cell.SetActiveEx(false);
        list.Remove(cell);
        pool.Push(cell);
        (row.chatCell, cell.screenBase) = (null, null);
        row.Hide();
    }

    private void OnMoved(Vector2 position)
    {
        if (isBuildComplate)
            CellOverRange();
    }

    private void CellOverRange()
    {
        var top = -Content.Box!.Position.Y;
        var bottom = top - (scrollRect?.Node.Box ?? Node.Box!).Rect.Height;
        bool IsInView(ChatCellScreen row) => row.rect.Y > bottom && row.rect.Y - row.rect.Height < top;
        foreach (var row in chatcellScreens.Where(row => row.chatCell != null && !IsInView(row)))
            TakeBack(row);
        foreach (var row in chatcellScreens.Where(row => row.chatCell == null && IsInView(row)))
        {
            var cell = CreateCell();
            Bind(row, cell);
            cell.Node.Box!.Position = new(0, row.rect.Y);
            row.Show();
        }
    }
}
