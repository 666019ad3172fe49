namespace Client;

/// <summary>Drops that fall over all that a camera sees, wherever it goes.</summary>
public sealed class Precipitation : Component
{
    private const int Most = 220, Thickness = 2, Length = 26;
    private const float Speed = 9, Wind = 0.12f;
    private const string Foremost = "Building";

    private readonly List<Node> _drops = [];
    private readonly Random _places = new();
    private Camera _camera;

    public static Precipitation Over(Camera camera)
    {
        var sky = new Node(nameof(Precipitation), camera.Node).Add<Precipitation>();
        sky._camera = camera;
        return sky;
    }

    /// <summary>From 0 for none to 1 for a downpour.</summary>
    public void Fall(float intensity)
    {
        var wanted = (int)(Most * intensity);
        if (_drops.Count == wanted)
            return;
        foreach (var gone in _drops.Skip(wanted))
            gone.Destroy();
        _drops.RemoveRange(Math.Min(wanted, _drops.Count), Math.Max(0, _drops.Count - wanted));
        if (wanted == 0)
            return;
        var drop = new Sprite("drop", White(), new(0, 0, Thickness, Length), new(0.5f, 0.5f));
        while (_drops.Count < wanted)
        {
            var node = new Node("drop", Node) { Layer = Layers.Index(nameof(ERenderLayer.Role)), LocalAngles = new(0, 0, -Wind * 57) };
            var view = node.Add<SpriteView>();
            view.Sprite = drop;
            view.SortLayer = Foremost;
            view.SortOrder = short.MaxValue;
            view.Color = new(0.8f, 0.9f, 1, 0.25f + 0.35f * _places.NextSingle());
            node.LocalPosition = Somewhere(top: false);
            _drops.Add(node);
        }
    }

    protected override void OnFrame()
    {
        var step = Speed * Clock.Delta;
        foreach (var drop in _drops)
        {
            var at = drop.LocalPosition;
            drop.LocalPosition = at.Y < -_camera.Size - 1 ? Somewhere(top: true) : at with { X = at.X - Wind * step, Y = at.Y - step };
        }
    }

    private Vector3 Somewhere(bool top)
    {
        var (high, wide) = (_camera.Size + 0.5f, _camera.Size * App.WindowSize.X / App.WindowSize.Y + 1);
        return new((2 * _places.NextSingle() - 1) * wide, top ? high : (2 * _places.NextSingle() - 1) * high, 10);
    }

    private static Texture White()
    {
        var texture = new Texture(Thickness, Length);
        for (var (x, y) = (0, 0); y < Length; (x, y) = x + 1 < Thickness ? (x + 1, y) : (0, y + 1))
            texture.Put(x, y, new(1, 1, 1));
        return texture;
    }
}
