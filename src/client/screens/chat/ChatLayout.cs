namespace Client;

/// <summary>Cells of different heights in a column, one for each of the newest entries.</summary>
public class ChatNewLayout : Component
{
    private const float AtBottom = 0.1f, Settling = 0.2f;

    public UISubCtrlBase chatCell;
    public int CellCount;
    public Type? cellScreenBase;
    public Func<SubScreenBase, int, Vector2>? onUpdateCell;

    private Scheduler? _scrolling;

    public ScrollView? scrollRect { get; private set; }

    /// <summary>Oldest first.</summary>
    public List<SubScreenBase> cellScreens { get; } = [];

    protected virtual int MaxCellCount => 50;
    protected bool IsAtBottom => (scrollRect?.Position.Y ?? 0) <= AtBottom;
    private Node Content => scrollRect?.Content ?? Node;

    /// <summary>Makes all cells anew, or fills those that are there.</summary>
    public void ReBuild(bool isRefush, bool isBottom)
    {
        if (isRefush)
        {
            while (cellScreens.Count > 0)
                Drop(0);
            for (var i = Math.Max(0, CellCount - MaxCellCount); i < CellCount; i++)
                CreateCell(i).ctrl.SetActiveEx(IsShownAtFirst(i));
        }
        else
        {
            foreach (var cell in cellScreens)
                onUpdateCell?.Invoke(cell, cell.ctrl!.index);
        }

        if (isBottom)
            ScrollTo(Vector2.Zero);
    }

    /// <summary>Adds a cell for an entry that the list's user has just added.</summary>
    public void AddCell(bool isBottom)
    {
        var follows = IsAtBottom || isBottom;
        Added(CreateCell(CellCount++), follows);
        if (cellScreens.Count > MaxCellCount)
            Drop(0);
        if (follows)
            ScrollTo(Vector2.Zero);
    }

    /// <summary>Scrolls shortly after, when what was added has its place.</summary>
    public void ScrollTo(Vector2 pos)
    {
        _scrolling?.StopScheduler();
        _scrolling = Scheduler.DaleyScheduler(Settling, () =>
        {
            if (scrollRect.Alive())
                scrollRect.Position = pos;
        });
    }

    protected override void OnCreated()
    {
        scrollRect = Node.Up<ScrollView>();
        chatCell.SetActiveEx(false);

        // Growing upwards, it stays at its end.
        var box = Content.Box!;
        box.Pivot = box.Pivot with { Y = 0 };
        box.AnchorMin = box.AnchorMin with { Y = 0 };
        box.AnchorMax = box.AnchorMax with { Y = 0 };
    }

    protected override void OnDestroyed() => _scrolling?.StopScheduler();

    protected virtual bool IsShownAtFirst(int index) => true;
    protected virtual void Added(SubScreenBase cell, bool follows) { }

    private SubScreenBase CreateCell(int index)
    {
        var ctrl = Node.Copy(chatCell.Node, Content).Get<UISubCtrlBase>()!;
        ctrl.SetActiveEx(true);
        ctrl.index = index;
        var cell = SubScreenBase.Make(cellScreenBase
            ?? throw new InvalidOperationException("A chat list needs the class of its cells first."), ctrl, null);
        cellScreens.Add(cell);
        onUpdateCell?.Invoke(cell, index);
        return cell;
    }

    private void Drop(int place)
    {
        var cell = cellScreens[place];
        cellScreens.RemoveAt(place);
        cell.Destroy();
        cell.ctrl?.Node.Destroy();
    }
}

/// <summary>
/// A long list first shows only its end; the rest, and what comes while the reader is further up, appears once he is at the end.
/// </summary>
public partial class ChatLayout : ChatNewLayout
{
    private int _shownAtFirst = 50;

    protected override int MaxCellCount => 200;

    protected override void OnCreated()
    {
        base.OnCreated();
        scrollRect?.Moved.Add(OnScroll);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        scrollRect?.Moved.Remove(OnScroll);
    }

    protected override bool IsShownAtFirst(int index) => index >= CellCount - _shownAtFirst;

    protected override void Added(SubScreenBase cell, bool follows)
    {
        cell.ctrl.SetActiveEx(follows);
        EventManager.OnChatCtrl.BroadcastMessage(follows ? cell : null!);
    }

    private void OnScroll(Vector2 position)
    {
        if (!IsAtBottom)
            return;
        foreach (var cell in cellScreens.Where(cell => !cell.ctrl.GetActiveEx()).ToList())
        {
            cell.ctrl.SetActiveEx(true);
            EventManager.OnChatCtrl.BroadcastMessage(cell);
        }
    }
}
