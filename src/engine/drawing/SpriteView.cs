namespace Engine;

public enum MaskMode { None, Inside, Outside }

public sealed class SpriteView : Drawable
{
    public Sprite? Sprite;
    public Vector2? Size;                                                  // drawn size; none = the sprite's own
    public MaskMode Masked;
    public Color Glow;
    public float GlowWidth;                                                // outline; 0 = off

    internal override Rect LocalBounds
    {
        get
        {
            if (Sprite is not { } sprite)
                return default;
            if (Size is not { } size)
                return sprite.Bounds;
            var own = sprite.Bounds;
            return new(own.X / own.Width * size.X, own.Y / own.Height * size.Y, size.X, size.Y);
        }
    }

    internal override void Paint(Painter to)
    {
        if (Sprite != null)
            to.Add(LocalBounds, Sprite.Uv, Color, Sprite.Texture, Material);
    }
}

/// <summary>The shape that masked drawables test against.</summary>
public sealed class SpriteCut : Component
{
    public Sprite? Sprite;
}
