namespace Engine;

internal static class Drawing
{
    private const float Sight = 50;                                        // a node further away from the plane is out of sight

    private static readonly Comparison<Camera> ByDepth = static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Order.CompareTo(b.Order);

    public static void Draw()
    {
        var run = Runtime.Current;
        run.Sorted.Sort();
        run.Cameras.Sort(ByDepth);
        for (var i = 0; i < run.Cameras.Count; i++)
        {
            var camera = run.Cameras[i];
            camera.Painter.Quads.Clear();
            Draw(run.Sorted, camera, camera.ToPixels);
            run.Backend.Draw(camera.Painter.Quads, camera.Target, camera.Clear);
            camera.Rendered.Raise();
        }
    }

    private static void Draw(SortedList list, Camera camera, in Matrix4x4 toPixels)
    {
        foreach (var unit in list.Units)
            switch (unit.Part)
            {
                case SortGroup group:
                    Draw(group.Inside, camera, toPixels);
                    break;
                case Canvas canvas when Sees(camera, canvas.Node):
                    Interface.Draw(canvas, camera, camera.Painter.Quads);
                    break;
                case Drawable drawable when Sees(camera, drawable.Node):
                    camera.Painter.Place(drawable.Node.World * toPixels, 1, 1, null);
                    drawable.Paint(camera.Painter);
                    break;
            }
    }

    private static bool Sees(Camera camera, Node node) => (camera.Mask >> node.Layer & 1) != 0 && Math.Abs(node.World.M43) <= Sight;
}

internal static class Cameras
{
    /// <summary>Window pixels of the middle of a node, through the camera that shows it.</summary>
    public static Vector2 Middle(Node node)
    {
        var area = node.Box?.Rect ?? node.Get<Drawable>()?.LocalBounds ?? default;
        var world = Vector3.Transform(new Vector3(area.X + area.Width / 2, area.Y + area.Height / 2, 0), node.World);
        var camera = node.Up<Canvas>()?.Camera ?? Runtime.Current.Cameras.Where(c => c.Target == null && (c.Mask >> node.Layer & 1) != 0).MaxBy(c => c.Depth);
        if (camera.Alive())
            return camera.ToScreen(world);
        var window = Runtime.Current.Window;
        return new Vector2(world.X, world.Y) * 100 * Math.Min(window.X / 1366, window.Y / 768) + window / 2;
    }
}
