/*
 * Computes where a node's rectangle lies from its anchors, pivot, position and size delta. Changes
 * go through Set, which tells the node and marks the layout; the public getters of position, size
 * and rectangle let Layout.Resolve finish first. Size, RawRect and the getter of Local read the
 * fields as they stand.
 */
namespace Engine;

/// <summary>The rectangle of a node below a canvas, laid out in that of its parent.</summary>
public sealed class Box
{
    private static readonly Vector2 _middle = new(0.5f, 0.5f);

    private readonly Node _node;
    private Vector2 _anchorMin = _middle, _anchorMax = _middle, _pivot = _middle, _position, _sizeDelta = new(100, 100);

    internal Box(Node node) => _node = node;

    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }
    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value); }

    public Vector2 Position
    {
        get
        {
            Layout.Resolve(_node);
            return _position;
        }
        set => Set(ref _position, value);
    }

    public Vector2 SizeDelta
    {
        get
        {
            Layout.Resolve(_node);
            return _sizeDelta;
        }
        set => Set(ref _sizeDelta, value);
    }

    public Vector2 OffsetMin
    {
        get => Position - SizeDelta * _pivot;
        set
        {
            // Read before the size changes, so that the opposite corner stays put. With pivot 0.5,
            // position 0 and size 100, setting -30 gives size 80 and position -30 + 40 = 10, and
            // the upper offset is still 50.
            var max = OffsetMax;
            SizeDelta = max - value;
            Position = value + _sizeDelta * _pivot;
        }
    }

    public Vector2 OffsetMax
    {
        get => Position + SizeDelta * (Vector2.One - _pivot);
        set
        {
            // The mirror of OffsetMin: here the lower left corner is held.
            var min = OffsetMin;
            SizeDelta = value - min;
            Position = min + _sizeDelta * _pivot;
        }
    }

    public Rect Rect
    {
        get
        {
            Layout.Resolve(_node);
            return RawRect;
        }
    }

    public (Vector2 LowerLeft, Vector2 UpperRight) Corners
    {
        get
        {
            var rect = Rect;
            var world = _node.World;
            var (a, b) = (Vector3.Transform(new(rect.X, rect.Y, 0), world),
                Vector3.Transform(new(rect.X + rect.Width, rect.Y + rect.Height, 0), world));
            return (new(a.X, a.Y), new(b.X, b.Y));
        }
    }

    /// <summary>
    /// The delta is added to what the anchors span: anchors 0 and 1 in a parent 400 wide with a
    /// delta of -20 give 380. This climbs through the parents until one has no box, which counts as
    /// size zero.
    /// </summary>
    internal Vector2 Size => _sizeDelta + (_anchorMax - _anchorMin) * ParentSize;

    internal Rect RawRect
    {
        get
        {
            var size = Size;
            return new(-_pivot.X * size.X, -_pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>The node's local position, measured from its parent's pivot.</summary>
    internal Vector2 Local
    {
        get => Anchor + _position;
        set => Position = value - Anchor;
    }

    private Vector2 ParentSize => _node.Parent?.Box?.Size ?? default;

    /// <summary>
    /// The pivot picks a point between the anchors, measured from the parent's pivot: both anchors
    /// at 1, a parent pivot of 0.5 and a width of 400 give 200.
    /// </summary>
    private Vector2 Anchor =>
        _node.Parent?.Box is { } parent ? (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parent._pivot) * parent.Size : default;

    /// <summary>Covers the parent, but for a margin on the left and on the right.</summary>
    public void Fill(float margin = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SizeDelta = new(-2 * margin, 0);
    }

    /// <summary>Holds a corner or an edge to that of the parent.</summary>
    public void Pin(Vector2 corner)
    {
        AnchorMin = corner;
        AnchorMax = corner;
        Pivot = corner;
    }

    /// <summary>
    /// Bypasses Set, so neither the node nor the layout hears of the new values.
    /// </summary>
    internal void CopyFrom(Box other)
    {
        _anchorMin = other._anchorMin;
        _anchorMax = other._anchorMax;
        _pivot = other._pivot;
        _position = other._position;
        _sizeDelta = other._sizeDelta;
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        // An equal value ends here and causes no new layout.
        if (field.Equals(value))
            return;
        field = value;
        _node.Moved();
        Layout.Mark(_node);
    }
}
