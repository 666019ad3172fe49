namespace Engine;

/// <summary>A picture to draw with, from the lower left. It lives as long as anything refers to it.</summary>
public class Texture
{
    public bool Smooth = true;                                             // false: point filter

    internal Bitmap? Pixels;                                               // none: the backend holds them, or nothing was put yet
    internal bool Edited;                                                  // changed in place: the pixels stay in memory
    internal IDisposable? Held { get; set; }                                            // the backend's part
    internal (int Left, int Bottom, int Right, int Top) Changed;

    private IKeptPixels? _stored;
    private Task<StoredPicture>? _coming;

    public Texture(int width, int height)
    {
        if (width < 1 || height < 1)
            throw new ArgumentException($"no texture can be {width} x {height}");
        Runtime.OnMain();
        (Width, Height) = (width, height);
    }

    internal Texture(StoredPicture picture) : this(picture.Width, picture.Height) => Stored = picture;

    /// <summary>A picture that is still being decoded beside the main thread. Until then it isn't drawn.</summary>
    internal Texture(int width, int height, Task<StoredPicture> coming) : this(width, height) => _coming = coming;

    public int Width { get; }
    public int Height { get; }

    public bool IsComing => IsAwaited || _coming is { IsCompleted: false };

    /// <summary>Stands in for another one, and is never drawn.</summary>
    internal bool IsAwaited { get; init; }

    /// <summary>For what has to be there when it is first seen.</summary>
    public void Await() => _coming?.Wait();

    /// <summary>In place of pixels: as it came from its file. Waits for what is still coming.</summary>
    internal IKeptPixels? Stored
    {
        get
        {
            if (_coming != null)
                (_stored, _coming) = (_coming.Result, null);
            return _stored;
        }
        set => (_stored, _coming) = (value, null);
    }

    public void Put(int x, int y, Color color)
    {
        Own()[x, y] = color;
        Touch(x, y, 1, 1);
    }

    /// <summary>From the lower left corner on; what is too large is cut off.</summary>
    public void Put(Bitmap pixels)
    {
        if (Pixels == null && Stored == null && (pixels.Width, pixels.Height) == (Width, Height))
        {
            Pixels = pixels.Cut(0, 0, Width, Height);
            Touch(0, 0, Width, Height);
            return;
        }
        var own = Own();
        var (width, height) = (Math.Min(Width, pixels.Width), Math.Min(Height, pixels.Height));
        for (var row = 0; row < height; row++)
            pixels.Row(row)[..(width * 4)].CopyTo(own.Row(row));
        Touch(0, 0, width, height);
    }

    public Bitmap Read() => Read(0, 0, Width, Height);

    public Bitmap Read(int x, int y, int width, int height) =>
        Stored?.Cut(x, y, width, height) ?? (Pixels ?? Runtime.Current.Backend.Read(this)).Cut(x, y, width, height);

    /// <summary>White with the given coverage; rows from the top, the lower left corner at x, y.</summary>
    internal void PutCoverage(int x, int y, int width, int height, ReadOnlySpan<byte> coverage, int rowBytes)
    {
        Edited = true;
        if (Stored is not Coverage own)
            Stored = own = new(Width, Height);
        for (var row = 0; row < height; row++)
            coverage.Slice(row * rowBytes, width).CopyTo(own.Row(y + height - 1 - row)[x..]);
        Touch(x, y, width, height);
    }

    private Bitmap Own()
    {
        Edited = true;
        Pixels ??= Stored?.Cut(0, 0, Width, Height);
        Stored = null;
        return Pixels ??= Held == null ? new(Width, Height) : Runtime.Current.Backend.Read(this);
    }

    private void Touch(int x, int y, int width, int height) => Changed = Changed.Right == 0 ? (x, y, x + width, y + height)
        : (Math.Min(Changed.Left, x), Math.Min(Changed.Bottom, y), Math.Max(Changed.Right, x + width), Math.Max(Changed.Top, y + height));
}

/// <summary>A texture that cameras draw into, from a pool.</summary>
public sealed class RenderTexture : Texture
{
    private const int Spare = 8;

    internal long Seen = -1;                                               // the last frame that showed it
    internal int Cameras;                                                  // that drew into it last
    internal bool OfWindow;                                                // part of the window's own drawing

    private RenderTexture(int width, int height) : base(width, height) { }

    public static RenderTexture Take(int width, int height)
    {
        (width, height) = (Math.Max(1, width), Math.Max(1, height));
        var free = Runtime.Current.FreeTargets;
        if (free.FindLastIndex(t => t.Width == width && t.Height == height) is >= 0 and var index)
        {
            var target = free[index];
            free.RemoveAt(index);
            target.Seen = -1;
            target.Cameras = 0;
            target.OfWindow = false;
            target.Smooth = true;
            Runtime.Current.Backend.Draw([], target, default(Color));      // nothing of its last use
            return target;
        }
        return new(width, height);
    }

    public void Return()
    {
        var free = Runtime.Current.FreeTargets;
        if (free.Contains(this))
            return;
        free.Add(this);
        if (free.Count <= Spare)
            return;
        free[0].Held?.Dispose();                                           // a collector that sees nothing of its size would come late
        free[0].Held = null;
        free.RemoveAt(0);
    }
}

internal sealed partial class Runtime
{
    public readonly List<RenderTexture> FreeTargets = [];
}
