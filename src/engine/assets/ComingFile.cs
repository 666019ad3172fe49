namespace Engine;

/// <summary>Where an atlas gets its sprites from.</summary>
internal interface ISprites
{
    IEnumerable<string> SpriteNames { get; }
    Sprite? Sprite(string name);
}

/// <summary>In place of the file of a bundle that is still being made: its pictures are empty, and fill once it is there.
/// All else is missing until then.</summary>
internal sealed class ComingFile : ISprites
{
    private readonly Dictionary<string, Sprite> _awaited = new(StringComparer.OrdinalIgnoreCase);
    private readonly List<Action> _then = [];
    private BundleFile? _file;
    private bool _isHere;

    public IEnumerable<string> SpriteNames => _file?.SpriteNames ?? [];

    public Sprite? Sprite(string name)
    {
        if (_isHere)
            return _file?.Sprite(name);
        if (!_awaited.TryGetValue(name, out var sprite))
            _awaited[name] = sprite = new(name);
        return sprite;
    }

    public object? Load(Type type, string name) =>
        type == typeof(Sprite) ? Sprite(name) : type == typeof(Atlas) ? new Atlas(name, this) : null;

    public void WhenHere(Action then) => _then.Add(then);

    public void Arrive(BundleFile? file)
    {
        (_file, _isHere) = (file, true);
        foreach (var (name, sprite) in _awaited)
            sprite.Become(file?.Sprite(name));
        _awaited.Clear();
        _then.ForEach(then => then());
    }
}
