namespace Engine;

/// <summary>Walks the visible nodes of canvases in drawing order, to paint them or to find what lies under a point.</summary>
internal static class Surface
{
    public const float Depth = 50;                                         // a node further away from the plane is out of sight

    private static readonly List<Canvas> _shown = [];

    public static Vector2 Window => Runtime.Current.Window;

    private ref struct Walk
    {
        public float Factor, LeastText;
        public Painter? Brush;                                             // none: hits are looked for
        public Matrix4x4 View;                                             // world to pixels
        public int Mask;
        public Vector2 Point;
        public List<Node>? Found;
        public Lift Lift;                                                  // of what the mouse is over
    }

    /// <summary>The canvases that are shown, the front-most last.</summary>
    public static IReadOnlyList<Canvas> All
    {
        get
        {
            _shown.Sort(static (a, b) => Rank(a).CompareTo(Rank(b)));
            return _shown;
        }
    }

    public static void Add(Canvas canvas) => _shown.Add(canvas);
    public static void Remove(Canvas canvas) => _shown.Remove(canvas);
    public static void Clear() => _shown.Clear();

    /// <summary>Gives every canvas the window's size; true when that changed one.</summary>
    public static bool Fit()
    {
        var changed = false;
        for (var i = 0; i < _shown.Count; i++)
            if (_shown[i] is var canvas && canvas.Fit())
            {
                if (!changed)
                    GlyphPages.Clear();                                    // all signs have another size now
                changed = true;
                canvas.Resized.Raise();
            }
        return changed;
    }

    private static (float, int, int, long) Rank(Canvas canvas) =>
        (canvas.Camera.Alive() ? canvas.Camera.Depth : 0, SortLayers.Index(canvas.SortLayer), canvas.SortOrder, canvas.Order);

    /// <summary>Adds the quads of a canvas, as a camera sees it.</summary>
    public static void Paint(Canvas canvas, Camera camera) =>
        Visit(canvas.Node, new()
        {
            Factor = Factor(canvas, camera),
            LeastText = canvas.Camera.Alive() ? 0 : camera.LeastText,
            Brush = camera.Painter,
            View = camera.ToPixels,
            Mask = camera.Mask,
        }, 1, null);

    /// <summary>What stands in the world is as large as the camera shows it, and its signs are drawn for that size. In steps, as a camera
    /// that moves closer would need new ones at each frame.</summary>
    private static float Factor(Canvas canvas, Camera camera)
    {
        const float steps = 8;
        var shown = camera.Pixels.Y / (2 * camera.Size * canvas.PixelsPerUnit);
        return canvas.Camera.Alive() || Math.Abs(shown / canvas.Factor - 1) < 0.002f ? canvas.Factor : MathF.Ceiling(shown * steps) / steps;
    }

    /// <summary>Graphics that take hits at a point of the window, the last drawn last.</summary>
    public static void Hits(Canvas canvas, Vector2 screen, List<Node> found)
    {
        if (canvas.Camera is { } camera && !(camera.Alive() && camera.Enabled && camera.Node.ActiveInTree))
            return;
        Visit(canvas.Node,
            new() { Factor = canvas.Factor, View = View(canvas), Mask = canvas.Camera?.Mask ?? -1, Point = screen, Found = found },
            1, null);
    }

    /// <summary>World to window pixels, as the canvas's camera sees it; without one the canvas fills the window.</summary>
    public static Matrix4x4 View(Canvas canvas)
    {
        if (canvas.Camera.Alive())
            return canvas.Camera.ToPixels;
        var scale = canvas.Factor * canvas.PixelsPerUnit;
        return Matrix4x4.CreateScale(scale, scale, 1) * Matrix4x4.CreateTranslation(Window.X / 2, Window.Y / 2, 0);
    }

    /// <summary>A point of the window in the node's plane; none where the node is turned or scaled away.</summary>
    public static Vector2? ToLocal(Node node, Vector2 screen) =>
        node.Up<Canvas>() is { } canvas ? Back(node.World * View(canvas), screen) : null;

    /// <summary>A point in the node's plane, as a point of the window; none outside a canvas.</summary>
    public static Vector2? ToScreen(Node node, Vector2 local) =>
        node.Up<Canvas>() is { } canvas ? Vector2.Transform(local, Flat(node.World * View(canvas))) : null;

    private static Vector2? Back(in Matrix4x4 toPixels, Vector2 point)
    {
        var flat = Flat(toPixels);
        return Visible(flat) && Matrix3x2.Invert(flat, out var back) ? Vector2.Transform(point, back) : null;
    }

    private static Matrix3x2 Flat(in Matrix4x4 m) => new(m.M11, m.M12, m.M21, m.M22, m.M41, m.M42);

    private static bool Visible(in Matrix3x2 m) => Math.Abs(m.GetDeterminant()) is > 1e-9f and < float.PositiveInfinity;

    private static void Visit(Node node, in Walk walk, float opacity, Rect? clip)
    {
        var world = node.World;
        var pixels = world * walk.View;
        var flat = Flat(pixels);
        var shown = Visible(flat);
        if (walk.Brush != null && walk.Lift.Light == 0 && Hover.Of(node) is > 0 and var share)
        {
            var lifted = walk;
            lifted.Lift = Lift.Of(node.Box!.Rect, flat, share);
            Visit(node, lifted, opacity, clip);
            return;
        }

        foreach (var part in node.Parts)
        {
            if (!part.Enabled)
                continue;
            if (part is Opacity veil)
                opacity *= Math.Clamp(veil.Value, 0, 1);
            else if (part is ClipArea && node.Box != null)
                clip = Cut(clip, Pixels(node.Box.Rect, flat));
        }

        if (clip is { Width: <= 0 } or { Height: <= 0 })
            return;
        if (shown && Math.Abs(world.M43) <= Depth && (walk.Mask >> node.Layer & 1) != 0)
            foreach (var part in node.Parts)
                if (part is Graphic { Enabled: true } graphic && (graphic is Label || !Empty(node.Box!.Rect)))
                    if (walk.Brush != null)
                        Paint(graphic, pixels, walk, opacity, clip);
                    else
                        Test(graphic, walk.Point, flat, clip, walk.Found!);

        foreach (var child in node.Children)
            if (child.Active && !IsUnit(child))
                Visit(child, walk, opacity, clip);
    }

    /// <summary>A canvas inside another one is drawn and hit by itself.</summary>
    private static bool IsUnit(Node node)
    {
        foreach (var part in node.Parts)
            if (part is Canvas { Enabled: true })
                return true;
        return false;
    }

    private static void Paint(Graphic graphic, in Matrix4x4 pixels, in Walk walk, float opacity, Rect? clip)
    {
        if (opacity <= 0 || graphic.Color.A <= 0 && graphic is not Label)
            return;
        var brush = walk.Brush!;
        // What is said stays within its bubble.
        var grown = clip == null && graphic is Label { Style.Size: > 0 and var size } && walk.LeastText > size * walk.Factor
            ? walk.LeastText / (size * walk.Factor) : 1;
        if (grown == 1)
            brush.Place(pixels, walk.Factor, opacity, clip);
        else
        {
            var (box, scale) = (graphic.Node.Box!.Rect, Matrix4x4.CreateScale(grown, grown, 1));
            scale.Translation = new Vector3(box.X + box.Width / 2, box.Y + box.Height / 2, 0) * (1 - grown);
            brush.Place(scale * pixels, walk.Factor * grown, opacity, clip);
        }

        var first = brush.Quads.Count;
        graphic.TryPaint(brush);
        foreach (var part in graphic.Node.Parts)
            if (part is IVertexEdit editor && part.Enabled)
                brush.Edit(editor, first);
        if (walk.Lift.Light > 0 && graphic is not Label)
            walk.Lift.Raise(brush.Quads, first);
    }

    private static void Test(Graphic graphic, Vector2 point, in Matrix3x2 flat, Rect? clip, List<Node> found)
    {
        if (!graphic.HitTarget || clip is { } area && !area.Contains(point) || !Matrix3x2.Invert(flat, out var back))
            return;
        if (graphic.Node.Box!.Rect.Contains(Vector2.Transform(point, back)))
            found.Add(graphic.Node);
    }

    private static bool Empty(Rect box) => !(box.Width > 0 && box.Height > 0 && float.IsFinite(box.Width * box.Height));

    private static Rect Pixels(Rect box, in Matrix3x2 flat)
    {
        var (a, b) = (Vector2.Transform(new(box.X, box.Y), flat), Vector2.Transform(new(box.X + box.Width, box.Y + box.Height), flat));
        var (c, d) = (Vector2.Transform(new(box.X, box.Y + box.Height), flat), Vector2.Transform(new(box.X + box.Width, box.Y), flat));
        var (low, high) = (Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
        return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    private static Rect Cut(Rect? outer, Rect inner)
    {
        if (outer is not { } o)
            return inner;
        var (x, y) = (Math.Max(o.X, inner.X), Math.Max(o.Y, inner.Y));
        return new(x, y, Math.Min(o.X + o.Width, inner.X + inner.Width) - x, Math.Min(o.Y + o.Height, inner.Y + inner.Height) - y);
    }
}
