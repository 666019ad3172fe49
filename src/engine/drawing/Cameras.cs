namespace Engine;

internal static class Cameras
{
    /// <summary>Window pixels of the middle of a node, or so many parts of its size aside, through the camera that shows it.</summary>
    public static Vector2 Middle(Node node, Vector2 aside = default)
    {
        var area = node.Box?.Rect ?? node.Get<Drawable>()?.LocalBounds ?? default;
        var (across, up) = (aside.X + 0.5f, aside.Y + 0.5f);
        var world = Vector3.Transform(new Vector3(area.X + area.Width * across, area.Y + area.Height * up, 0), node.World);
        if (node.Up<Canvas>() is { } canvas)
        {
            var at = Vector3.Transform(world, Surface.View(canvas));
            return new(at.X, at.Y);
        }
        var camera = Runtime.Current.Cameras.Where(c => c.Target == null && Drawing.Sees(c, node)).MaxBy(c => c.Depth);
        return camera?.ToScreen(world) ?? throw new InvalidOperationException($"no camera sees {node}");
    }
}
