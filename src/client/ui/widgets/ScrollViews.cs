/*
 * Adapts scrolling in two ways: NWScrollView pins its content while its bar is active, and
 * ScrollViewSubEvent hands its drags on to a view further up. The pinning covers both the Position
 * setter and MoveContent, which ask IsHeld at each call.
 */
namespace Client;

/// <summary>A scroll view whose content does not move while it has a scroll bar.</summary>
public class NWScrollView : ScrollView
{
    private const float Near = 0.1f;

    private bool IsHeld => Bar.Alive() && Bar.Node.ActiveInTree;

    public override Vector2 Position
    {
        get => base.Position;
        set
        {
            if (!IsHeld)
                base.Position = value;
        }
    }

    public static bool Approximately(Vector2 a, Vector2 b, float threshold) =>
        Math.Abs(a.X - b.X) <= threshold && Math.Abs(a.Y - b.Y) <= threshold;

    public override void MoveContent(Vector2 position)
    {
        var now = Content?.Box?.Position ?? default;
        // A move from (0, 0.05) to (0, 0.08) snaps to zero, as both lie within 0.1 of it; one to
        // (0, 0.3) passes unchanged.
        if (IsHeld || (Approximately(now, position, Near) && Approximately(position, default, Near)))
            position = default;
        // While held, the base is called only to bring displaced content back to zero, for example
        // from (0, 40).
        if (!IsHeld || now != default)
            base.MoveContent(position);
    }
}

/// <summary>Lets a control inside a scroll view be dragged as if it were the view.</summary>
public class ScrollViewSubEvent : Component, IPointerDrag
{
    private ScrollView? m_ScrollView;

    public void OnClickDown(PointerEvent e) => m_ScrollView?.DragBegin(e);
    public void OnClickUp(PointerEvent e) => m_ScrollView?.DragEnd(e);
    public void OnClickDrag(PointerEvent e) => m_ScrollView?.Drag(e);

    void IPointerDrag.DragBegin(PointerEvent e) => OnClickDown(e);
    void IPointerDrag.Drag(PointerEvent e) => OnClickDrag(e);
    void IPointerDrag.DragEnd(PointerEvent e) => OnClickUp(e);

    /// <summary>
    /// The view must sit exactly two nodes up; without one there, drags do nothing.
    /// </summary>
    protected override void OnStarted() => m_ScrollView = Node.Parent?.Parent?.Get<ScrollView>();
}
