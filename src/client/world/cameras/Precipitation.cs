/*
 * Hangs a layer of falling sprites and one flash sprite under a camera's node, so that both follow
 * the camera and are measured in its local units. Over builds it and must come first, for it sets
 * the camera and the flash that the rest relies on. Fall fills the list of sprites when the
 * weather changes, OnFrame moves them and brings each back on top, and Flash lights the whole view
 * now and then. Falling holds the traits of each kind and paints its sprite.
 */
namespace Client;

/// <summary>What falls over all that a camera sees, wherever it goes, and the lightning above it.</summary>
public sealed class Precipitation : Component
{
    private const int Most = 300;
    private const float Glare = 0.5f, GlareSeconds = 0.4f, SecondsToLightning = 8;
    private const string Foremost = "Building";

    /// <summary>
    /// The flash isn't in here, so a change of weather destroys the drops only.
    /// </summary>
    private readonly List<(Node Node, Falling Kind)> _falling = [];
    private readonly Random _chance = new();
    private Camera _camera;
    private SpriteView _flash;
    private (WeatherType Kind, float Intensity) _shown;
    private double _nextFlash;

    public static Precipitation Over(Camera camera)
    {
        var sky = new Node(nameof(Precipitation), camera.Node).Add<Precipitation>();
        sky._camera = camera;
        sky._flash = sky.Show(Falling.Dot(1), default);
        return sky;
    }

    /// <summary>From 0 for none to 1 for a downpour.</summary>
    public void Fall(WeatherType kind, float intensity)
    {
        // Callers may ask at each frame: sprites are made anew only when kind or intensity
        // differs.
        if (_shown == (kind, intensity))
            return;
        _shown = (kind, intensity);
        _falling.ForEach(f => f.Node.Destroy());
        _falling.Clear();
        var kinds = Falling.Of(kind);
        // Rain at 0.3 gives about 90 drops. Sleet has densities 1 and 2, so about 270, dealt out
        // in turn as half drops and half flakes. A kind with nothing to fall sums to 0, so the
        // remainder by a length of 0 below is never reached.
        for (var i = 0; i < Most * intensity * kinds.Sum(k => k.Density); i++)
        {
            var next = kinds[i % kinds.Length];
            var node = Show(next.Sprite, new(0.85f, 0.93f, 1, next.Opacity * (0.4f + 0.6f * _chance.NextSingle()))).Node;
            // Wind is the sideways part of one unit of fall. For so small a slope, times 57 gives
            // about its angle in degrees: 0.12 leans a drop by 7, along its path.
            node.LocalAngles = new(0, 0, -next.Wind * 57);
            node.LocalPosition = Somewhere();
            _falling.Add((node, next));
        }
    }

    /// <summary>To be called at each frame of a thunderstorm.</summary>
    public void Flash()
    {
        if (Clock.Now < _nextFlash)
            return;
        // The next one comes after 4 to 12 seconds.
        _nextFlash = Clock.Now + SecondsToLightning * (0.5 + _chance.NextDouble());
        // Measured at each flash, since window and camera size may have changed.
        _flash.Size = 2 * _camera.Size * new Vector2(App.WindowSize.X / App.WindowSize.Y, 1);
        _flash.Color = new(1, 1, 1, Glare);
        Tween.Tint(_flash, () => _flash.Color, color => _flash.Color = color, new(1, 1, 1, 0), GlareSeconds);
    }

    /// <summary>All fall equally fast: whatever comes back on top keeps its distance to the others, however long the frame was.</summary>
    protected override void OnFrame()
    {
        var (low, height) = (-_camera.Size - 1, 2 * _camera.Size + 1.5f);
        foreach (var (node, kind) in _falling)
        {
            var (at, step) = (node.LocalPosition, kind.Speed * Clock.Delta);
            at = at with { X = at.X - kind.Wind * step, Y = at.Y - step };
            // Whole heights are added, so a long frame still ends within the band. With a camera
            // size of 5 the band runs from -6 to 5.5, and a drop at -6.5 comes back at 5. Only its
            // X is drawn by chance again.
            node.LocalPosition = at.Y >= low ? at : Somewhere() with { Y = at.Y + height * MathF.Ceiling((low - at.Y) / height) };
        }
    }

    private SpriteView Show(Sprite sprite, Color color)
    {
        var node = new Node(sprite.Name, Node) { Layer = Layers.Index(nameof(ERenderLayer.Role)), LocalPosition = new(0, 0, 10) };
        var view = node.Add<SpriteView>();
        view.Sprite = sprite;
        view.SortLayer = Foremost;
        view.SortOrder = short.MaxValue;
        view.Color = color;
        return view;
    }

    private Vector3 Somewhere()
    {
        var (high, wide) = (_camera.Size + 0.5f, _camera.Size * App.WindowSize.X / App.WindowSize.Y + 1);
        return new((2 * _chance.NextSingle() - 1) * wide, (2 * _chance.NextSingle() - 1) * high, 10);
    }
}

/// <summary>One drop, flake or stone. It falls so many units of the scene in a second, and for each the wind carries it aside.</summary>
internal sealed record Falling(Sprite Sprite, float Speed, float Wind, float Opacity, float Density = 1)
{
    public static Falling[] Of(WeatherType kind)
    {
        Falling Drop() => new(Painted(2, 26, (_, _) => 1), 9, 0.12f, 0.6f);
        Falling Flake() => new(Dot(9), 1.2f, 0.3f, 1, 2);
        return kind switch
        {
            WeatherType.Rain => [Drop()],
            WeatherType.Snow => [Flake()],
            WeatherType.Sleet => [Drop(), Flake()],
            WeatherType.Hail => [new(Dot(6), 11, 0.06f, 1)],
            _ => [],
        };
    }

    public static Sprite Dot(int wide)
    {
        var middle = (wide - 1) / 2f;
        // Full inside, fading over the last pixel of the rim. For a width of 9 the middle is 4: a
        // distance of 4 gives 1, 4.5 gives 0.5, a corner 0. A width of 1 gives one opaque pixel,
        // which the flash stretches.
        return Painted(wide, wide, (x, y) => Math.Clamp(wide / 2f + 0.5f - Vector2.Distance(new(x, y), new(middle)), 0, 1));
    }

    private static Sprite Painted(int wide, int high, Func<int, int, float> opacity)
    {
        var texture = new Texture(wide, high);
        for (var i = 0; i < wide * high; i++)
            texture.Put(i % wide, i / wide, new(1, 1, 1, opacity(i % wide, i / wide)));
        return new("falling", texture, new(0, 0, wide, high), new(0.5f, 0.5f));
    }
}
