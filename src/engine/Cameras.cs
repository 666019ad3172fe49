namespace Engine;

public sealed class Camera : Component
{
    public float Size = 3.84f, Depth;                                      // half the view height in world units; lower depth draws first
    public int Mask;                                                       // one bit per layer
    public Color? Clear;                                                   // none: draw over what is there
    public RenderTexture? Target;
    public readonly List<Material> Passes = [];                            // full-screen passes after this camera
    public readonly Signal Rendered = new();
    public extern Vector3 ToWorld(Vector2 screen, float depth = 0);
    public extern Vector2 ToScreen(Vector3 world); public extern Vector2 ToViewport(Vector3 world);
    public extern Vector3 FromViewport(Vector2 viewport);                  // z 0
}
public sealed class Light : Component { public float Intensity = 1; }    // brightness of the map
