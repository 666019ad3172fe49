namespace Engine;

public enum TouchPhase { Began, Moved, Still, Ended, Cancelled }
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position);
public sealed class PointerEvent { public int Finger; public Vector2 Position, Start, Delta; public Node? Hit; public bool Dragging; }
public interface IPointerHover { void PointerEnter(PointerEvent e); void PointerExit(PointerEvent e); }
public interface IPointerPress { void PointerDown(PointerEvent e); void PointerUp(PointerEvent e); }
public interface IPointerClick
{
    /// <summary>Whether it shows that it can be clicked while the mouse is over it.</summary>
    bool Answers => true;

    void PointerClick(PointerEvent e);
}

public interface IPointerDrag { void DragBegin(PointerEvent e); void Drag(PointerEvent e); void DragEnd(PointerEvent e); }

public static partial class Pointer
{
    private static readonly List<Node> _nodes = [];

    public static IReadOnlyList<Touch> Touches => _touches;

    /// <summary>Where the mouse is, pressed or not.</summary>
    public static Vector2 Position => _hover.Position;

    /// <summary>The mouse points at the world, with no widget between them.</summary>
    public static bool IsOverWorld { get; private set; }

    /// <summary>By what lay under the finger before the frame's first event: a widget that closed itself still covers the tap.</summary>
    public static bool OverInterface(int finger) =>
        _contacts.TryGetValue(finger, out var hand) && (hand.Under != null || !hand.Counts);

    /// <summary>Front to back.</summary>
    public static List<Node> Hits(Vector2 screen, Canvas? only = null)
    {
        var found = new List<Node>();
        Collect(screen, only, found);
        found.Reverse();
        return found;
    }

    /// <summary>Hands a call to every component of a kind on the nearest node that has one.</summary>
    public static bool Send<T>(Node to, Action<T> call) where T : class
    {
        if (Handler<T>(to) is not { } node)
            return false;
        foreach (var part in node.Parts.ToArray())
            if (part is T handler && part.Enabled && !part.Gone)
                Guard.Run(() => call(handler));
        return true;
    }

    internal static Node? Handler<T>(Node? from) where T : class
    {
        for (var node = from; node != null; node = node.Parent)
            foreach (var part in node.Parts)
                if (part is T && part.Enabled)
                    return node;
        return null;
    }

    internal static Node? Top(Vector2 screen)
    {
        _nodes.Clear();
        Collect(screen, null, _nodes);
        return _nodes.Count > 0 ? _nodes[^1] : null;
    }

    private static void Collect(Vector2 screen, Canvas? only, List<Node> found)
    {
        var all = Surface.All;
        for (var i = 0; i < all.Count; i++)
            if (all[i].Hits && (only == null || all[i] == only))
                Surface.Hits(all[i], screen, found);
    }
}
