namespace Client;

/// <summary>A part of a window that the player can drag to another place, but not out of sight.</summary>
public class Movable : Component, IPointerDrag
{
    public void DragBegin(PointerEvent e) { }
    public void Drag(PointerEvent e) => Move(e.Delta / (Node.Up<Canvas>()?.Factor ?? 1));
    public void DragEnd(PointerEvent e) { }

    public void Move(Vector2 way) => Move(Node, way);

    /// <summary>Opens something beside what it belongs to, but inside the view.</summary>
    public static void Place(Node node, Vector3 at)
    {
        node.Position = at;
        Layout.Settle(node);
        Move(node, default);
    }

    private static void Move(Node node, Vector2 way)
    {
        var (box, room) = (node.Box!, node.Up<Canvas>()!.Node.Box!);
        var ((low, high), (from, to)) = (box.Corners, room.Corners);
        var unit = (to.X - from.X) / room.Rect.Width;
        box.Position += Vector2.Clamp(way, (from - low) / unit, (to - high) / unit);
    }
}
