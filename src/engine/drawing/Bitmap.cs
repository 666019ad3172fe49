/*
 * Holds an RGBA image in one byte array and converts it from and to PNG. The array starts with the
 * lowest row and a PNG with the highest, so ToPng and FromPng both turn the order of rows round,
 * while Decode leaves it. Pixel access goes through Offset, which checks the bounds, and row
 * copies go through Row. Glimpse lays a bitmap over memory that its caller keeps, so such a bitmap
 * is good only until that memory is used again.
 */
using System.Buffers.Binary;
using SkiaSharp;

namespace Engine;

/// <summary>Pixels in memory, from the lower left; not premultiplied.</summary>
public sealed class Bitmap
{
    /// <summary>
    /// SizeOf reads the height from bytes 20 to 23, so it needs this many bytes of a PNG.
    /// </summary>
    internal const int HeadSize = 24;

    /// <summary>
    /// At four bytes each this makes 2^30 bytes, so the int arithmetic on offsets cannot overflow.
    /// </summary>
    private const int MostPixels = 1 << 28;

    public Bitmap(int width, int height)
    {
        // Multiplied as long: in int, 65536 x 65536 would wrap to 0 and pass.
        if (width < 1 || height < 1 || (long)width * height > MostPixels)
            throw new ArgumentException($"no bitmap can be {width} x {height}");
        Width = width;
        Height = height;
        Bytes = new byte[width * height * 4];
    }

    /// <summary>
    /// Takes the array as it is, without a check or a copy. It may be longer than the picture, so
    /// sizes must come from Width and Height, not from Bytes.Length.
    /// </summary>
    private Bitmap(int width, int height, byte[] bytes)
    {
        (Width, Height) = (width, height);
        Bytes = bytes;
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>A part of what is kept, until the next one is laid into the same memory.</summary>
    internal static Bitmap Glimpse(IKeptPixels kept, int x, int y, int width, int height, ref byte[] memory)
    {
        // The memory only grows. When it is reused, the old pixels are still in it, so Fill has to
        // write every pixel of the part.
        if (memory.Length < width * height * 4)
            memory = new byte[width * height * 4];
        var part = new Bitmap(width, height, memory);
        kept.Fill(part, x, y);
        return part;
    }

    /// <summary>Red, green, blue, alpha; the lowest row first.</summary>
    internal byte[] Bytes { get; }

    public Color this[int x, int y]
    {
        get
        {
            var at = Offset(x, y);
            return new(Bytes[at] / 255f, Bytes[at + 1] / 255f, Bytes[at + 2] / 255f, Bytes[at + 3] / 255f);
        }
        set
        {
            var at = Offset(x, y);
            Bytes[at] = Color.Byte(value.R);
            Bytes[at + 1] = Color.Byte(value.G);
            Bytes[at + 2] = Color.Byte(value.B);
            Bytes[at + 3] = Color.Byte(value.A);
        }
    }

    /// <summary>What lies outside is transparent.</summary>
    public Bitmap Cut(int x, int y, int width, int height)
    {
        var cut = new Bitmap(width, height);
        // The columns that both share, in this bitmap's terms. With Width 10, x -2 and width 5
        // they are 0 to 3, and land in the cut from column 2 on.
        var (left, right) = (Math.Max(0, x), Math.Min(Width, x + width));
        // Without an overlap the length of the slice would be negative and throw.
        if (left < right)
            for (var row = Math.Max(0, y); row < Math.Min(Height, y + height); row++)
                Row(row).Slice(left * 4, (right - left) * 4).CopyTo(cut.Row(row - y)[((left - x) * 4)..]);
        return cut;
    }

    public byte[] ToPng()
    {
        using var image = new SKBitmap(Info(Width, Height));
        for (var row = 0; row < Height; row++)
            Row(Height - 1 - row).CopyTo(image.GetPixelSpan().Slice(row * image.RowBytes));
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>What the first bytes of a file say; none for what is no picture.</summary>
    internal static (int Width, int Height)? SizeOf(ReadOnlySpan<byte> head)
    {
        // The first byte of a PNG is 0x89, which a u8 literal cannot hold as a single byte, so the
        // comparison starts at the second.
        if (!head[1..].StartsWith("PNG\r\n"u8))
            return null;
        var (width, height) = (BinaryPrimitives.ReadInt32BigEndian(head[16..]), BinaryPrimitives.ReadInt32BigEndian(head[20..]));
        return width < 1 || height < 1 || (long)width * height > MostPixels ? null : (width, height);
    }

    /// <summary>Throws InvalidDataException for what is no picture.</summary>
    public static Bitmap FromPng(ReadOnlySpan<byte> png)
    {
        using var image = Decode(png);
        var bitmap = new Bitmap(image.Width, image.Height);
        for (var row = 0; row < image.Height; row++)
            image.GetPixelSpan().Slice(row * image.RowBytes, image.Width * 4).CopyTo(bitmap.Row(image.Height - 1 - row));
        return bitmap;
    }

    /// <summary>As FromPng, in memory of the system's; the highest row first.</summary>
    internal static SKBitmap Decode(ReadOnlySpan<byte> png)
    {
        using var data = SKData.CreateCopy(png);
        using var codec = SKCodec.Create(data);
        // Skia gives no codec for data it does not recognise. The size is checked before any
        // memory is taken for the pixels.
        if (codec == null || (long)codec.Info.Width * codec.Info.Height is < 1 or > MostPixels)
            throw new InvalidDataException("no picture, or one that is too large");
        var image = new SKBitmap(Info(codec.Info.Width, codec.Info.Height));
        // Asks for the layout of Info, whatever the file holds. A picture that breaks off halfway
        // is not a Success either and is refused. The caller has to dispose of what is returned.
        if (codec.GetPixels(image.Info, image.GetPixels()) == SKCodecResult.Success)
            return image;
        image.Dispose();
        throw new InvalidDataException("a damaged picture");
    }

    /// <summary>The finished picture of this frame; only for a task that waited for <see cref="Wait.EndOfFrame"/>.</summary>
    public static Bitmap Screen() => Runtime.Current is { InFrame: true, EndOfFrame: true } run ? run.Backend.Capture()
        : throw new InvalidOperationException("the screen is complete only in a task that waited for Wait.EndOfFrame");

    /// <summary>
    /// A view into Bytes, not a copy: writing to it changes the bitmap.
    /// </summary>
    internal Span<byte> Row(int y) => Bytes.AsSpan(y * Width * 4, Width * 4);

    private static SKImageInfo Info(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    /// <summary>
    /// As uint a negative number becomes huge, so one comparison checks both ends. Unchecked, x =
    /// Width would hit the next row. In a bitmap 4 wide, (1, 2) lies at (2 * 4 + 1) * 4 = 36.
    /// </summary>
    private int Offset(int x, int y) => (uint)x < (uint)Width && (uint)y < (uint)Height ? (y * Width + x) * 4
        : throw new ArgumentOutOfRangeException(null, $"({x}, {y}) lies outside of {Width} x {Height}");
}
