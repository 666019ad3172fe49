/*
 * A draggable view onto larger content; position, movement and the drag handlers are virtual, so a
 * subclass can replace how it scrolls while listeners keep using Moved.
 */
namespace Engine;

public class ScrollView : Component, IPointerDrag
{
    public Node? Content, Viewport; public ScrollBar? Bar; public bool Horizontal, Vertical = true, Inertia = true;
    public virtual extern Vector2 Position { get; set; }                   // x 0 = left end; y 1 = top, 0 = bottom
    public virtual extern void MoveContent(Vector2 position);
    public readonly Signal<Vector2> Moved = new();
    public virtual extern void DragBegin(PointerEvent e); public virtual extern void Drag(PointerEvent e); public virtual extern void DragEnd(PointerEvent e);
}
