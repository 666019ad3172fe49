/*
 * Pixels in two forms: Texture is what gets drawn, Bitmap is for reading, cutting and PNG
 * conversion, with Put and Read copying between them.
 */
namespace Engine;

public class Texture
{
    public extern Texture(int width, int height);                          // transparent
    public extern int Width { get; }
    public extern int Height { get; }
    public bool Smooth = true;                                             // false: point filter
    public extern void Put(int x, int y, Color color); public extern void Put(Bitmap pixels); public extern Bitmap Read();
}
public sealed class RenderTexture : Texture
{
    /// <summary>
    /// Private, so the pool behind Take is the way to get one.
    /// </summary>
    private extern RenderTexture();
    /// <summary>
    /// Pair each Take with one Return, and do not use the texture afterwards, as the pool may hand
    /// it out again.
    /// </summary>
    public static extern RenderTexture Take(int width, int height);        // from a pool; at least 1 x 1
    public extern void Return();
}
public sealed class Bitmap
{
    public extern Bitmap(int width, int height);
    public extern int Width { get; }
    public extern int Height { get; }
    public extern Color this[int x, int y] { get; set; }
    public extern Bitmap Cut(int x, int y, int width, int height);
    public extern byte[] ToPng(); public static extern Bitmap FromPng(ReadOnlySpan<byte> png);
    public static extern Bitmap Screen();                                  // only from a task in stage 14
}
