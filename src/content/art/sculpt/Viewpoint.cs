using System.Numerics;
using SkiaSharp;

namespace Art;

public sealed class Viewpoint
{
    public float Pitch = 30 * MathF.PI / 180, Scale = 50;
    public bool Ground = true;
    /// <summary>Radius of a soft round shadow under a figure; 0 = the true cast shadow.</summary>
    public float Blob;
    public float Line = 0.5f;
    public int SS = 3;
    public bool Apart;
    public Vector3 Light = Vector3.Normalize(new Vector3(-0.62f, -0.55f, 0.95f));
    public float ShadowAlpha = 0.36f;
    /// <summary>Foot point and size of a picture that doesn't show all.</summary>
    public (int FootX, int FootY, int Width, int Height)? Frame;

    /// <summary>Where a point of the model is seen, in pixels to the right of its foot point and above it.</summary>
    public Vector2 Seen(Vector3 at) =>
        Scale * new Vector2(at.X, at.Y * MathF.Sin(Pitch) + at.Z * MathF.Cos(Pitch));

    /// <summary>For models that change their shape: all pictures are as large as the first.</summary>
    public Viewpoint For(Model first)
    {
        var same = (Viewpoint)MemberwiseClone();
        same.Frame = Sculptor.Measure(first, this);
        return same;
    }
}

/// <summary>A finished picture with its foot point (the model's origin).</summary>
public sealed record Pic(SKBitmap Bitmap, int FootX, int FootY)
{
    /// <summary>The cast shadow, when it was asked for apart; same size and foot point.</summary>
    public SKBitmap? Shadow;

    /// <summary>Distance from the viewer per pixel, for pictures that cover each other.</summary>
    public float[] Depth = [];

    private SKImage? _image;
    public SKImage Image => _image ??= SKImage.FromBitmap(Bitmap);
}
