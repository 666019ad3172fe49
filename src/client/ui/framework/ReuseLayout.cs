namespace Client;

public enum LayourDir { Horizontal, Vertical }

/// <summary>
/// A long list, on the content of a scroll view, that has cells only for the rows in view. Every row shown keeps a
/// sub-screen of its own, which is unbound while the row is out of view.
/// </summary>
public partial class ReuseLayout : LayoutGroup
{
    public LayourDir dir = LayourDir.Vertical;
    public UISubCtrlBase cell;
    public Vector2 cellSize;
    public float space, space2;
    public int cellCount;
    public Action<SubScreenBase, int>? onUpdateCell;
    public Action<SubScreenBase>? onSelectCell;
    public Type? cellScreenBase;
    public string luaCellScreenBase = "";
    public int ColOrRowCount = 1;
    [Optional] public Node? m_PointingFirstArrow, m_PointingEndArrow;
    public bool m_IsShowArrow = true, Setwidth, SetVize;
    public Vector2 adverb;

    /// <summary>Length of a row along the list where rows differ; none = that of the cell.</summary>
    public Func<int, float>? RowLength;

    private readonly Dictionary<int, SubScreenBase> _rows = [];
    private int _shown = -1;
    private bool _isOutdated;

    public ScrollView? scrollRect { get; private set; }
    public Vector2 contentSize { get; private set; }
    public Vector2 maskSize { get; private set; }
    public Vector2 v2 { get; private set; }
    public bool initOk { get; private set; }
    public Dictionary<int, UISubCtrlBase> childList { get; } = [];
    public Stack<UISubCtrlBase> recycleList { get; } = [];
    public List<SubScreenBase> subScreenList { get; } = [];

    /// <summary>How often it has begun anew.</summary>
    internal int Fillings { get; private set; }

    /// <summary>For rows that are only looked at.</summary>
    public void Show<S>(int rows, Action<S, int> fill) where S : SubScreenBase
    {
        cellScreenBase = typeof(S);
        onUpdateCell = (cell, row) => fill((S)cell, row);
        cellCount = rows;
        Rebuild();
    }

    /// <summary>Fills the list anew from its start, or (not mandatory) fills the rows in view again where they are.</summary>
    public virtual void Rebuild(bool isMandatory = true, bool SetSize = false, bool ToZreo = false, bool Shuaxing = false)
    {
        Fillings += isMandatory ? 1 : 0;
        if (SetSize)
            SetCellSize();
        if (!initOk)
            return;

        // Where the reader was before the list has grown.
        var follows = Shuaxing && FollowsEnd();
        if (isMandatory)
            TakeBackAll();
        SetContentSize(isMandatory);
        Place(refill: !isMandatory);
        if (ToZreo || follows)
            ScrollTo(Vector2.Zero);
    }

    /// <summary>Once, however much happens in a frame, and after all who change the list.</summary>
    public void FillAgain() => _isOutdated = true;

    public virtual void OnValueChanged(Vector2 pos)
    {
        if (!initOk)
            return;
        if (ViewSize() != maskSize)
            SetContentSize(false);
        Place(refill: false);
    }

    protected override void OnCreated()
    {
        scrollRect = Node.Up<ScrollView>();
        if (scrollRect != null && scrollRect.Content == Node)
            (scrollRect.Horizontal, scrollRect.Vertical) = (!IsVertical, IsVertical);
        scrollRect?.Moved.Add(OnValueChanged);
        cell.SetActiveEx(false);
        m_PointingFirstArrow.SetActiveEx(false);
        m_PointingEndArrow.SetActiveEx(false);
        Node.Box!.Pin(TopLeft);

        // The copy of a list in use brings the original's cells along.
        foreach (var copied in Node.Children.Where(c => c.Name.StartsWith(CloneName, StringComparison.Ordinal)).ToList())
            copied.Destroy();
        v2 = cellSize;
        AddBar();
        initOk = true;
    }

    protected override void OnStarted()
    {
        if (!cell.Alive())
            Log.Error(" cell is null");
        else if (_shown < 0)
            Rebuild(isMandatory: false);
    }

    protected override void OnAfterFrame()
    {
        if (_shown >= 0 && (_isOutdated || _shown != cellCount))
            Rebuild(isMandatory: false);
        _isOutdated = false;
    }

    protected override void OnDestroyed()
    {
        scrollRect?.Moved.Remove(OnValueChanged);
        DestroyRows();
    }

    protected override Vector2 Measure() => contentSize;
    protected override void Place() { }

    private void SetCellSize()
    {
        if (Setwidth)
            cellSize.X = Node.Box!.SizeDelta.X;
        else if (SetVize && adverb != default && v2 != default && Node.Parent?.Box is { } parent)
            cellSize = new Vector2(parent.Rect.Width, parent.Rect.Height) / adverb * v2;
    }

    /// <summary>A list that grows at its end stays there while the reader is near it.</summary>
    private bool FollowsEnd()
    {
        var at = scrollRect?.Position.Y ?? 0;
        return cellCount <= 5 || at <= (cellCount < 10 ? 0.5f : 0.2f);
    }
}
