namespace Engine;

/// <summary>A texture that is filled piece by piece.</summary>
internal sealed unsafe class TexturePage
{
    private const int Smallest = 6;

    /// <summary>Few steps: each takes the driver long.</summary>
    private static readonly (int Width, int Height)[] _sizes = [(2048, 1024), (2048, 2048), (4096, 2048), (4096, 4096), (8192, 4096)];

    public readonly uint Id;
    public readonly Vector2 Size;

    private readonly int _step;
    private readonly List<(int X, int Y, int Width, int Height)> _free;

    public TexturePage() : this(0, [(0, 0, _sizes[0].Width, _sizes[0].Height)]) { }

    private TexturePage(int step, List<(int, int, int, int)> free)
    {
        var (width, height) = _sizes[step];
        (Id, Size) = (Renderer.Load(null, width, height), new(width, height));
        (_step, _free) = (step, free);
    }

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
        Free((x + width, y, wide - width, isBesideLarger ? high : height));
        Free((x, y + height, isBesideLarger ? width : wide, high - height));
        return (x, y);
    }

    public void Clear()
    {
        _free.Clear();
        _free.Add((0, 0, (int)Size.X, (int)Size.Y));
    }

    public void Free((int X, int Y, int Width, int Height) room)
    {
        if (room is { Width: >= Smallest, Height: >= Smallest })
            _free.Add(room);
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
        Gl.FramebufferTexture2D(Gl.Framebuffer, Gl.FirstColor, Gl.Texture, Id, 0);
        Gl.BindTexture(Gl.Texture, larger.Id);
        Gl.CopyTexSubImage2D(Gl.Texture, 0, 0, 0, 0, 0, width, height);
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
        Gl.Free(Gl.DeleteFramebuffers, buffer);
        return larger;
    }
}
