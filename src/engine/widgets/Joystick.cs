namespace Engine;

/// <summary>Reports how far the finger is from the middle, -1 to 1 on each axis; its first child follows the finger.</summary>
public sealed class Joystick : Component, IPointerPress, IPointerDrag
{
    public readonly Signal Started = new(), Ended = new();
    public readonly Signal<Vector2> Moved = new();

    // A finger that has only been put down lies beside the middle by chance, and means no direction.
    private const float Rest = 0.2f;

    private bool _held, _pushed;

    void IPointerPress.PointerDown(PointerEvent e)
    {
        (_held, _pushed) = (true, false);
        Follow(e);
    }

    void IPointerPress.PointerUp(PointerEvent e) => Let();
    void IPointerDrag.DragBegin(PointerEvent e) { }
    void IPointerDrag.Drag(PointerEvent e) => Follow(e);
    void IPointerDrag.DragEnd(PointerEvent e) => Let();

    protected override void OnDisabled() => Let();

    private void Follow(PointerEvent e)
    {
        if (!_held || Surface.ToLocal(Node, e.Position) is not { } at)
            return;
        var box = Node.Box!.Rect;
        var middle = new Vector2(box.X + box.Width / 2, box.Y + box.Height / 2);
        var way = (at - middle) / (Math.Min(box.Width, box.Height) / 2);
        if (way.Length() > 1)
            way = Vector2.Normalize(way);
        Show(way * Math.Min(box.Width, box.Height) / 2);
        if (way.Length() < Rest)
            return;
        if (!_pushed)
            Started.Raise();
        _pushed = true;
        Moved.Raise(way);
    }

    private void Let()
    {
        if (!_held)
            return;
        _held = false;
        Show(default);
        Ended.Raise();
    }

    private void Show(Vector2 way)
    {
        if (Node.Children.Count > 0 && Node.Children[0].Box is { } stick)
            stick.Position = way;
    }
}
