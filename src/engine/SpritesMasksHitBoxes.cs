namespace Engine;

public sealed class Sprite
{
    public extern Sprite(string name, Texture texture, Rect area, Vector2 pivot, Vector4 border = default);
    public string Name { get; }
    public Texture Texture { get; }
    public Rect Area { get; }                                              // pixels in the texture
    public Vector4 Border { get; }                                         // left, bottom, right, top of a stretchable frame
    public extern Rect Bounds { get; }                                     // world units around the pivot
}
public enum MaskMode { None, Inside, Outside }
public sealed class SpriteView : Drawable
{
    public Sprite? Sprite; public Vector2? Size;                           // drawn size; none = the sprite's own
    public MaskMode Masked; public Color Glow; public float GlowWidth;     // outline; width 0 = off
}
public sealed class SpriteCut : Component { public Sprite? Sprite; }     // the shape that masked drawables test against
public sealed class HitBox : Component
{
    public Vector2 Size, Offset; public bool Moves;                        // Moves: takes part in contacts
    public readonly Signal<HitBox> Touched = new(), Parted = new();
}
public static class HitBoxes
{
    public static extern List<HitBox> At(Vector2 world);                   // front to back
    public static extern HitBox? Under(Camera camera, Vector2 screen);     // only layers the camera sees
}
