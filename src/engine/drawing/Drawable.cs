namespace Engine;

public abstract class Drawable : Component
{
    public Color Color = new(1, 1, 1);
    public string SortLayer = "";                                          // "" = the first layer
    public int SortOrder;                                                  // higher is in front
    public Material? Material;
    public bool IsLit = true;                                              // false: as bright at night, as letters have to be

    internal Material? Cutting;                                            // the material with a mask, while one is in use

    private bool _failed;

    /// <summary>The drawn area in the world.</summary>
    public Rect Bounds
    {
        get
        {
            if (Node is not { } node)
                return default;
            var (area, world) = (LocalBounds, node.World);
            Span<Vector2> corners = [new(area.X, area.Y), new(area.X + area.Width, area.Y), new(area.X, area.Y + area.Height),
                new(area.X + area.Width, area.Y + area.Height)];
            var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
            foreach (var corner in corners)
            {
                var at = Vector2.Transform(corner, world);
                (low, high) = (Vector2.Min(low, at), Vector2.Max(high, at));
            }
            return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
        }
    }

    /// <summary>The drawn area in the node's own units.</summary>
    internal virtual Rect LocalBounds => Node.Box?.Rect ?? default;

    /// <summary>Adds its quads; the painter stands at the node.</summary>
    internal virtual void Paint(Painter to) { }

    /// <summary>One that fails is missing in the picture, and is logged once rather than in every frame.</summary>
    internal void TryPaint(Painter to)
    {
        try
        {
            Paint(to);
        }
        catch (Exception e)
        {
            if (!_failed)
                Log.Exception(e);
            _failed = true;
        }
    }
}

/// <summary>What lies below it is one unit towards the outside and sorted among itself.</summary>
public sealed class SortGroup : Component
{
    public string SortLayer = "";
    public int SortOrder;
    public float Through;                                                  // how much of it is seen through what hides it; one at a time

    internal readonly SortedList Inside;

    public SortGroup() => Inside = new(this);

    internal override void Include() => Node.RegroupParts();
    internal override void Exclude() => Node.RegroupParts();
}
