namespace Engine;

/// <summary>A texture that is filled piece by piece.</summary>
internal sealed unsafe class TexturePage(int width, int height)
{
    private const int Smallest = 6;

    public readonly uint Id = Renderer.Load(null, width, height);
    public long Used;                                                      // the last frame that showed any of it

    private readonly (int, int, int, int) _whole = (0, 0, width, height);
    private readonly List<(int X, int Y, int Width, int Height)> _free = [(0, 0, width, height)];
    private int _taken;

    /// <summary>Takes the free space that is left smallest, and keeps the larger part of what remains of it whole.</summary>
    public (int X, int Y)? Fit(int width, int height)
    {
        var (best, least) = (-1, long.MaxValue);
        for (var i = 0; i < _free.Count; i++)
        {
            var left = (long)_free[i].Width * _free[i].Height;
            if (_free[i].Width >= width && _free[i].Height >= height && left < least)
                (best, least) = (i, left);
        }

        if (best < 0)
            return null;
        var (x, y, wide, high) = _free[best];
        _free[best] = _free[^1];
        _free.RemoveAt(_free.Count - 1);
        var isBesideLarger = wide - width > high - height;
        Keep(x + width, y, wide - width, isBesideLarger ? high : height);
        Keep(x, y + height, isBesideLarger ? width : wide, high - height);
        _taken++;
        return (x, y);
    }

    public void Free((int X, int Y, int Width, int Height) room)
    {
        if (--_taken == 0)
            _free.Clear();
        _free.Add(_taken == 0 ? _whole : room);
    }

    private void Keep(int x, int y, int width, int height)
    {
        if (width >= Smallest && height >= Smallest)
            _free.Add((x, y, width, height));
    }
}
