namespace Engine;

internal static class Cameras
{
    /// <summary>Window pixels of the middle of a node, through the camera that shows it.</summary>
    public static Vector2 Middle(Node node)
    {
        var area = node.Box?.Rect ?? node.Get<Drawable>()?.LocalBounds ?? default;
        var world = Vector3.Transform(new Vector3(area.X + area.Width / 2, area.Y + area.Height / 2, 0), node.World);
        if (node.Up<Canvas>() is { } canvas)
        {
            var at = Vector3.Transform(world, Surface.View(canvas));
            return new(at.X, at.Y);
        }
        var camera = Runtime.Current.Cameras.Where(c => c.Target == null && Drawing.Sees(c, node)).MaxBy(c => c.Depth);
        return camera?.ToScreen(world) ?? throw new InvalidOperationException($"no camera sees {node}");
    }
}
