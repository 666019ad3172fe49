namespace Engine;

/// <summary>Pixels that take less room until a part of them is drawn.</summary>
internal interface IKeptPixels
{
    /// <summary>A part that lies within them.</summary>
    Bitmap Cut(int x, int y, int width, int height);
}

/// <summary>White of which only the opacity is kept, from the lowest row on.</summary>
internal sealed class Coverage(int width, int height) : IKeptPixels
{
    private readonly byte[] _pixels = new byte[width * height];

    public Span<byte> Row(int y) => _pixels.AsSpan(y * width, width);

    public Bitmap Cut(int x, int y, int width, int height)
    {
        var cut = new Bitmap(width, height);
        cut.Bytes.AsSpan().Fill(byte.MaxValue);
        for (var row = 0; row < height; row++)
        {
            var from = Row(y + row).Slice(x, width);
            var to = cut.Row(row);
            for (var i = 0; i < width; i++)
                to[i * 4 + 3] = from[i];
        }

        return cut;
    }
}
