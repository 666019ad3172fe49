using System.Numerics;
using SkiaSharp;

namespace Art;

public sealed class Camera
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

    /// <summary>The same picture without its empty rim.</summary>
    public unsafe Pic Trim()
    {
        int w = Bitmap.Width, h = Bitmap.Height, x0 = w, y0 = h, x1 = 0, y1 = 0;
        uint* pixels = (uint*)Bitmap.GetPixels();
        for (int y = 0; y < h; y++)
            for (int x = 0; x < w; x++)
                if (pixels[y * w + x] >> 24 > 3)
                {
                    x0 = Math.Min(x0, x);
                    y0 = Math.Min(y0, y);
                    x1 = Math.Max(x1, x + 1);
                    y1 = Math.Max(y1, y + 1);
                }
        if (x1 == 0)
            return this;
        var cut = new SKBitmap(new SKImageInfo(x1 - x0, y1 - y0, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(cut);
        c.DrawBitmap(Bitmap, -x0, -y0, SKSamplingOptions.Default);
        var depth = new float[(x1 - x0) * (y1 - y0)];
        for (int y = y0; y < y1; y++)
            Array.Copy(Depth, y * w + x0, depth, (y - y0) * (x1 - x0), x1 - x0);
        return new Pic(cut, FootX - x0, FootY - y0) { Depth = depth };
    }
}
