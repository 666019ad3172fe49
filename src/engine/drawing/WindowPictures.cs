namespace Engine;

/// <summary>Two pictures of the window, in turn the source and the target of full-screen passes.</summary>
internal sealed class WindowPictures
{
    private readonly List<Quad> _whole = [];
    private RenderTexture? _front, _back;

    public RenderTexture Front(Vector2 size)
    {
        if (_front == null || _front.Width != (int)size.X || _front.Height != (int)size.Y)
        {
            _front?.Return();
            _back?.Return();
            (_front, _back) = (RenderTexture.Take((int)size.X, (int)size.Y), RenderTexture.Take((int)size.X, (int)size.Y));
            _front.OfWindow = _back.OfWindow = true;
        }
        return _front;
    }

    public void Pass(Runtime run, Material material)
    {
        run.Backend.Draw(Whole(_front!, material), _back, default(Color));
        (_front, _back) = (_back, _front);
    }

    public void Show(Runtime run) => run.Backend.Draw(Whole(_front!, null), null, new Color(0, 0, 0));

    /// <summary>A picture over the whole of a target of its size.</summary>
    public List<Quad> Whole(Texture picture, Material? material)
    {
        var white = new Color(1, 1, 1);
        Vertex At(float x, float y) => new(new(x * picture.Width, y * picture.Height), new(x, y), white);
        _whole.Clear();
        _whole.Add(new(At(0, 0), At(0, 1), At(1, 1), At(1, 0), picture, material, null));
        return _whole;
    }
}
