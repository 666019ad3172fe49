namespace Engine;

/// <summary>A part of a texture. Its pivot (0 to 1) stands where the node is.</summary>
public sealed class Sprite
{
    internal const float PixelsPerUnit = 100;

    private Action? _then;

    /// <summary>It was drawn <paramref name="fine"/> times as large as it is shown.</summary>
    public Sprite(string name, Texture texture, Rect area, Vector2 pivot, Vector4 border = default, float fine = 1)
    {
        var unit = PixelsPerUnit * fine;
        Name = name;
        Texture = texture;
        Area = area;
        Border = border;
        Bounds = new(-pivot.X * area.Width / unit, -pivot.Y * area.Height / unit, area.Width / unit, area.Height / unit);
        Uv = new(area.X / texture.Width, area.Y / texture.Height, area.Width / texture.Width, area.Height / texture.Height);
    }

    /// <summary>One whose bundle is still being made: there is nothing to see until it becomes what it stands for.</summary>
    internal Sprite(string name) : this(name, new(1, 1) { IsAwaited = true }, new(0, 0, 1, 1), default)
    {
        Texture.Put(0, 0, default);
        IsComing = true;
    }

    public string Name { get; }
    public Texture Texture { get; private set; }
    public Rect Area { get; private set; }                                 // pixels in the texture
    public Vector4 Border { get; private set; }                            // left, bottom, right, top of a stretchable frame
    public Rect Bounds { get; private set; }                               // world units around the pivot
    public bool IsComing { get; private set; }

    /// <summary>What of it moves where it is seen by itself, and not in a picture that is kept.</summary>
    public SpriteMotion? Moves { get; internal set; }

    internal Rect Uv { get; private set; }

    private (Texture, Rect, Rect) Cut => (Texture, Area, Uv);

    /// <summary>For what goes by its size: at once, or as soon as that is known.</summary>
    public void WhenHere(Action then)
    {
        if (IsComing)
            _then += then;
        else
            then();
    }

    internal void Become(Sprite? other)
    {
        if (other != null)
        {
            (Texture, Area, Uv) = other.Cut;
            (Border, Bounds) = (other.Border, other.Bounds);
            Moves = other.Moves;
        }

        IsComing = false;
        _then?.Invoke();
        _then = null;
    }
}
