namespace Engine;

public sealed class Camera : Component
{
    public float Size = 3.84f;                                             // half the view height in world units
    public float Depth;                                                    // lower ones draw first
    public int Mask;                                                       // one bit per layer
    public float LeastText;                                                // in pixels: smaller signs in the world are drawn that high
    public bool IsLit = true;                                              // by the lights of the map
    public Color? Clear;                                                   // none: draw over what is there
    public RenderTexture? Target;
    // kept around a view that hardly changes, as ground does, in heights of the view; 0 = drawn anew each frame
    public float Margin;
    // layers of what moves in that view all the time, as light on water does: drawn over the rest, a strip in each frame
    public int Moving;
    public readonly List<Material> Passes = [];                            // full-screen passes after this camera
    public readonly Signal Rendered = new();

    internal readonly Painter Painter = new();
    internal readonly List<Quad> LastQuads = [];                           // into the target
    internal Color? LastClear;
    internal RenderTexture? LastTarget;
    internal StillView? Still;

    internal Vector2 Pixels => Target is { } target ? new(target.Width, target.Height) : Runtime.Current.Window;

    /// <summary>World to pixels; the whole of its turn counts, its node's scale does not.</summary>
    internal Matrix4x4 ToPixels
    {
        get
        {
            var (scale, middle) = (Pixels.Y / (2 * Size), Pixels / 2);
            return Matrix4x4.CreateTranslation(-Node.Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Node.WorldRotation))
                * Matrix4x4.CreateScale(scale, scale, 1) * Matrix4x4.CreateTranslation(middle.X, middle.Y, 0);
        }
    }

    /// <summary>A point at a distance in front of the camera.</summary>
    public Vector3 ToWorld(Vector2 screen, float depth = 0)
    {
        var at = (screen - Pixels / 2) * (2 * Size / Pixels.Y);
        return Node.Position + Vector3.Transform(new Vector3(at, depth), Node.WorldRotation);
    }

    public Vector2 ToScreen(Vector3 world)
    {
        var at = Vector3.Transform(world, ToPixels);
        return new(at.X, at.Y);
    }

    public Vector2 ToViewport(Vector3 world) => ToScreen(world) / Pixels;

    /// <summary>At z 0.</summary>
    public Vector3 FromViewport(Vector2 viewport) => ToWorld(viewport * Pixels) with { Z = 0 };

    internal override void Include() => Runtime.Current.Cameras.Add(this);
    internal override void Exclude() => Runtime.Current.Cameras.Remove(this);
}

/// <summary>Brightness of the map: of everything outside canvases.</summary>
public sealed class Light : Component
{
    public float Intensity = 1;

    /// <summary>How far the dark turns blue, from 0 to 1.</summary>
    public float Blue;

    /// <summary>What is left of white: the less, the bluer.</summary>
    public static Color Shade(float light, float blue)
    {
        var tint = blue * (1 - light);
        return new(light * (1 - 1.1f * tint), light * (1 - 0.3f * tint), light * (1 + 0.6f * tint));
    }

    internal override void Include() => Runtime.Current.Lights.Add(this);
    internal override void Exclude() => Runtime.Current.Lights.Remove(this);
}

internal sealed partial class Runtime
{
    public readonly List<Camera> Cameras = [];
    public readonly List<Light> Lights = [];

    public float Blue
    {
        get
        {
            var blue = 0f;
            foreach (var light in Lights)
                blue = Math.Max(blue, light.Blue);
            return blue;
        }
    }

    public float Brightness
    {
        get
        {
            var brightness = 1f;
            foreach (var light in Lights)
                brightness *= light.Intensity;
            return brightness;
        }
    }
}
