namespace Engine;

/// <summary>Pixels that take less room until a part of them is drawn.</summary>
internal interface IKeptPixels
{
    /// <summary>Fills a bitmap with what lies from there on. All of that lies within them.</summary>
    void Fill(Bitmap to, int x, int y);

    Bitmap Cut(int x, int y, int width, int height)
    {
        var cut = new Bitmap(width, height);
        Fill(cut, x, y);
        return cut;
    }
}

/// <summary>White of which only the opacity is kept, from the lowest row on.</summary>
internal sealed class Coverage(int width, int height) : IKeptPixels
{
    private readonly byte[] _pixels = new byte[width * height];

    public Span<byte> Row(int y) => _pixels.AsSpan(y * width, width);

    public void Fill(Bitmap to, int x, int y)
    {
        for (var row = 0; row < to.Height; row++)
        {
            var from = Row(y + row).Slice(x, to.Width);
            var line = to.Row(row);
            line.Fill(byte.MaxValue);
            for (var i = 0; i < from.Length; i++)
                line[i * 4 + 3] = from[i];
        }
    }
}
