namespace Engine;

/// <summary>A texture that is filled piece by piece.</summary>
internal sealed unsafe class TexturePage
{
    private const int Smallest = 6;

    /// <summary>Few steps: each takes the driver long.</summary>
    private static readonly (int Width, int Height)[] _sizes = [(2048, 2048), (4096, 2048), (4096, 4096), (8192, 4096)];

    public readonly uint Id;
    public readonly Vector2 Size;

    private readonly int _step;
    private readonly List<(int X, int Y, int Width, int Height)> _free;

    public TexturePage() : this(0) { }

    private TexturePage(int step) : this(step, [(0, 0, _sizes[step].Width, _sizes[step].Height)]) { }

    private TexturePage(int step, List<(int, int, int, int)> free)
    {
        var (width, height) = _sizes[step];
        (Id, Size) = (Renderer.Load(null, width, height), new(width, height));
        (_step, _free) = (step, free);
    }

    /// <summary>
    /// Takes the free space that is left smallest, and keeps the larger part of what remains of it whole. Strips that nothing would fit
    /// into belong to the room, or they would be lost when it is given back.
    /// </summary>
    public (int X, int Y, int Width, int Height)? Fit(int width, int height)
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
        var (x, y, wide, high) = Take(best);
        if (wide - width < Smallest)
            width = wide;
        if (high - height < Smallest)
            height = high;
        var isBesideLarger = wide - width > high - height;
        if (wide > width)
            _free.Add((x + width, y, wide - width, isBesideLarger ? high : height));
        if (high > height)
            _free.Add((x, y + height, isBesideLarger ? width : wide, high - height));
        return (x, y, width, height);
    }

    public void Clear()
    {
        _free.Clear();
        _free.Add((0, 0, (int)Size.X, (int)Size.Y));
    }

    /// <summary>Grows together with free neighbours: of small rooms alone none would hold a large picture again.</summary>
    public void Free((int X, int Y, int Width, int Height) room)
    {
        for (var i = 0; i < _free.Count; i++)
        {
            var (x, y, width, height) = _free[i];
            var isBeside = y == room.Y && height == room.Height && (x + width == room.X || room.X + room.Width == x);
            var isAbove = x == room.X && width == room.Width && (y + height == room.Y || room.Y + room.Height == y);
            if (!isBeside && !isAbove)
                continue;
            Take(i);
            room = (Math.Min(x, room.X), Math.Min(y, room.Y), isBeside ? width + room.Width : width,
                isAbove ? height + room.Height : height);
            i = -1;                                                        // what it has become may have other neighbours
        }

        _free.Add(room);
    }

    private (int X, int Y, int Width, int Height) Take(int index)
    {
        var room = _free[index];
        _free[index] = _free[^1];
        _free.RemoveAt(_free.Count - 1);
        return room;
    }

    /// <summary>With the same pictures at the same places; none after the largest.</summary>
    public TexturePage? Larger()
    {
        if (_step + 1 == _sizes.Length)
            return null;
        var ((width, height), (wide, high)) = (_sizes[_step], _sizes[_step + 1]);
        var free = _free.ToList();
        if (wide > width)
            free.Add((width, 0, wide - width, height));
        if (high > height)
            free.Add((0, height, wide, high - height));
        var larger = new TexturePage(_step + 1, free);
        var buffer = Gl.New(Gl.GenFramebuffers);
        Gl.BindFramebuffer(Gl.Framebuffer, buffer);
        Gl.FramebufferTexture2D(Gl.Framebuffer, Gl.ColorAttachment0, Gl.Texture2D, Id, 0);
        Gl.BindTexture(Gl.Texture2D, larger.Id);
        Gl.CopyTexSubImage2D(Gl.Texture2D, 0, 0, 0, 0, 0, width, height);
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
        Gl.Free(Gl.DeleteFramebuffers, buffer);
        return larger;
    }
}
