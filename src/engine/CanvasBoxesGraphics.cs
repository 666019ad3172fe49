namespace Engine;

public sealed class Canvas : Component
{
    public Camera? Camera;                                                 // for hits and conversions
    public string SortLayer = ""; public int SortOrder; public bool Hits = true;             // Hits false: never under the pointer
    public Vector2 Reference = new(1366, 768); public bool Expand = true; public float PixelsPerUnit = 100;
    public extern float Factor { get; }                                    // window pixels per canvas unit
    public readonly Signal Resized = new();
}
public sealed class Box
{
    internal Box(Node node) { }
    internal Vector2 Local { get; set; }                                   // the node's local position
    internal void CopyFrom(Box other) { }
    public extern Vector2 AnchorMin { get; set; }
    public extern Vector2 AnchorMax { get; set; }
    public extern Vector2 Pivot { get; set; }   // setting one changes no other
    public extern Vector2 Position { get; set; }                           // pivot relative to the anchors
    public extern Vector2 SizeDelta { get; set; }                          // size minus the anchors' span
    public extern Vector2 OffsetMin { get; set; }
    public extern Vector2 OffsetMax { get; set; }
    public extern Rect Rect { get; }                                       // local, around the pivot
    public extern (Vector2 LowerLeft, Vector2 UpperRight) Corners { get; } // world
}
public abstract class Graphic : Drawable { public bool HitTarget = true; }
public interface IVertexEdit { void Edit(List<Vertex> vertices); }       // on the same node: gradients
public enum ImageMode { Simple, Sliced, FillX, FillY, FillRound }
public sealed class Image : Graphic
{
    public Sprite? Sprite; public ImageMode Mode; public float Fill = 1, StartAngle; public bool FromEnd;
    public extern void NativeSize();
}
public sealed class RawImage : Graphic { public Texture? Texture; public Rect Uv = new(0, 0, 1, 1); }
public sealed class Opacity : Component { public float Value = 1; }      // node and below; does not block input
public sealed class ClipArea : Component;                                // what lies below is drawn and hit only inside the box
