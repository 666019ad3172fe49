namespace Engine;

/// <summary>Keeps boxes arranged: at once for whoever reads a size, and for all others before the frame is drawn.</summary>
public static class Layout
{
    private const int Rounds = 6;                                          // texts that wrap in boxes that fit settle in two or three

    private static readonly HashSet<Node> _pending = [];
    private static bool _busy, _changed;

    /// <summary>While templates are made, sizes are those given: groups would arrange by fields that are not set yet.</summary>
    internal static bool IsHeld { private get; set; }

    /// <summary>Arranges a node and all below it; sizes are valid on return.</summary>
    public static void Settle(Node node)
    {
        if (_busy || node.Gone)
            return;
        _busy = true;
        try
        {
            for (var round = 0; round < Rounds; round++)
            {
                _changed = false;
                Arrange(node);
                if (!_changed)
                    break;
            }
        }
        finally
        {
            _busy = false;
        }
    }

    /// <summary>Something in the node changed that the groups above it may depend on.</summary>
    internal static void Mark(Node node)
    {
        if (_busy)
        {
            _changed = true;
            return;
        }
        for (var n = node; n?.Box != null; n = n.Parent)
            if (Arranges(n))
                _pending.Add(n);
    }

    internal static void Resolve(Node node)
    {
        if (_busy || IsHeld || _pending.Count == 0)
            return;
        Node? top = null;
        for (var n = node; n?.Box != null; n = n.Parent)
            if (_pending.Contains(n))
                top = n;
        if (top != null)
            Settle(top);
    }

    /// <summary>Arranges everything once more, since margins, gaps and the like are plain fields; true while something moves.</summary>
    internal static bool Settle(IReadOnlyList<Canvas> canvases)
    {
        var moved = false;
        for (var i = 0; i < canvases.Count; i++)
            if (!canvases[i].Nested)
            {
                Settle(canvases[i].Node);
                moved |= _changed;
            }
        _pending.Clear();
        return moved;
    }

    internal static void Clear() => _pending.Clear();

    private static bool Arranges(Node node)
    {
        foreach (var part in node.Parts)
            if (part is LayoutGroup or FitSize)
                return true;
        return false;
    }

    private static void Arrange(Node node)
    {
        foreach (var child in node.Children)
            if (child.Active)
                Arrange(child);
        foreach (var part in node.Parts)
            if (part is FitSize { Enabled: true } fit)
                fit.Apply();
        foreach (var part in node.Parts)
            if (part is LayoutGroup { Enabled: true } group)
                group.Arrange();
        _pending.Remove(node);
    }
}
