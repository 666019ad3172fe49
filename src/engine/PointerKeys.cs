/*
 * Pointer and keyboard input in two styles: Touches and Keys are polled, while the IPointer
 * interfaces are implemented by components that want events. Send links the two, passing a call to
 * the nearest handler of the wanted kind.
 */
namespace Engine;

public enum TouchPhase { Began, Moved, Still, Ended, Cancelled }
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position);
/// <summary>
/// A mutable class, so a handler that needs a value later should copy it rather than keep the
/// event.
/// </summary>
public sealed class PointerEvent { public int Finger; public Vector2 Position, Start, Delta; public Node? Hit; public bool Dragging; }
public interface IPointerHover { void PointerEnter(PointerEvent e); void PointerExit(PointerEvent e); }
public interface IPointerPress { void PointerDown(PointerEvent e); void PointerUp(PointerEvent e); }
public interface IPointerClick { void PointerClick(PointerEvent e); }
public interface IPointerDrag { void DragBegin(PointerEvent e); void Drag(PointerEvent e); void DragEnd(PointerEvent e); }
public static class Pointer
{
    public static extern IReadOnlyList<Touch> Touches { get; }
    public static extern bool OverInterface(int finger);
    public static extern List<Node> Hits(Vector2 screen, Canvas? only = null);               // front to back
    public static extern bool Send<T>(Node to, Action<T> call) where T : class;              // to the nearest handler of kind T
}
/// <summary>
/// The order matters: Acts takes D0 to Z as one range of keys that type text, and everything below
/// MouseLeft as keyboard. Insert new keys in the stretch they belong to.
/// </summary>
public enum Key
{
    None, Back, Tab, Enter, Escape, Space, Delete, Left, Right, Up, Down, Home, End, Shift, Control, Alt,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, MouseLeft, MouseRight, MouseMiddle
}
public static class Keys
{
    public static extern bool Held(Key key); public static extern bool Down(Key key); public static extern bool Up(Key key);
    public static extern bool AnyHeld { get; }                             // keys and mouse buttons
}
