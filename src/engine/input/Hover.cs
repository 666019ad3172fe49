namespace Engine;

/// <summary>
/// What takes a click is drawn a little larger and lighter while the mouse is over it. Only the drawing knows of it: nothing gives way
/// to it or is hit elsewhere, and nothing of it stays behind when a window closes.
/// </summary>
internal static class Hover
{
    private const float Seconds = 0.08f, Largest = 400, Widest = 800;

    /// <summary>How far each has come, from 0 to 1: mostly one that comes and one that goes.</summary>
    private static readonly List<(Node Node, float Share)> _risen = [];

    private static Node? _over;
    private static Vector2 _at;

    public static void Clear()
    {
        _risen.Clear();
        _over = null;
        _at = default;
    }

    /// <summary>A finger comes down where nothing has been before, and lists move on below a mouse that rests: it only means what it
    /// has moved to.</summary>
    public static void Follow(Node? below)
    {
        var (moves, presses) = (Pointer.Position != _at, Pointer.Touches.Count > 0);
        _at = Pointer.Position;
        var over = Runtime.Current.Input.IsAway ? null : Pointer.Handler<IPointerClick>(below);
        if (over != _over)
            _over = moves && !presses ? over : null;
        var rising = _over != null && !presses && Answers(_over) ? Shown(_over) : null;
        if (_risen.Count == 0 && rising == null)
            return;
        if (rising != null && Of(rising) == null)
            _risen.Add((rising, 0));
        var step = Runtime.Current.RealDelta / Seconds;
        for (var i = _risen.Count - 1; i >= 0; i--)
        {
            var (node, share) = _risen[i];
            if (node == rising)
                _risen[i] = (node, Math.Min(1, share + step));
            else if (share > step && node.ActiveInTree)
                _risen[i] = (node, share - step);
            else
                _risen.RemoveAt(i);
        }
    }

    /// <summary>How far a node has risen just now; none: it lies as it always does.</summary>
    public static float? Of(Node node)
    {
        foreach (var (risen, share) in _risen)
            if (risen == node)
                return share;
        return null;
    }

    /// <summary>What fills half the screen to take clicks stays as it is.</summary>
    private static bool Answers(Node node)
    {
        if (node.Box is not { Rect: { Width: <= Widest, Height: <= Largest } })
            return false;
        foreach (var part in node.Parts)
            if (part is IPointerClick { Answers: true } && part.Enabled)
                return true;
        return false;
    }

    /// <summary>A bare button that lies over a cell stands for it.</summary>
    private static Node Shown(Node node) =>
        node is { Children.Count: 0, Parent: { Box: { } cell } parent } && node.Get<Image>() is { Sprite: null, Bare: true }
            && cell.Size == node.Box!.Size ? parent : node;
}
