namespace Engine;

/// <summary>A part of a texture. Its pivot (0 to 1) stands where the node is.</summary>
public sealed class Sprite(string name, Texture texture, Rect area, Vector2 pivot, Vector4 border = default, float fine = 1)
{
    internal const float PixelsPerUnit = 100;

    public string Name { get; } = name;
    public Texture Texture { get; } = texture;
    public Rect Area { get; } = area;                                      // pixels in the texture
    public Vector4 Border { get; } = border;                               // left, bottom, right, top of a stretchable frame
    public Rect Bounds { get; } = new(                                     // world units around the pivot
        -pivot.X * area.Width / PixelsPerUnit / fine, -pivot.Y * area.Height / PixelsPerUnit / fine, area.Width / PixelsPerUnit / fine,
        area.Height / PixelsPerUnit / fine);

    internal Rect Uv { get; } =
        new(area.X / texture.Width, area.Y / texture.Height, area.Width / texture.Width, area.Height / texture.Height);
}
