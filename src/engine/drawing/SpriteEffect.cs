namespace Engine;

/// <summary>A shader effect on the sprite of its node. Of several the kind that was defined first is drawn.</summary>
public sealed class SpriteEffect : Component
{
    public string Kind = "";

    [Setting] private readonly Dictionary<string, float> _fields = [];
    private Material? _material;

    public float this[string field]
    {
        get => _fields.TryGetValue(field, out var value) ? value : Start(field);
        set => _fields[field] = value;
    }

    /// <summary>What the node's picture is drawn with; an additive effect is a light over the picture.</summary>
    internal static (Material? Material, bool Additive) Of(Node node)
    {
        var (first, rank) = (default(SpriteEffect), int.MaxValue);
        foreach (var part in node.Parts)
            if (part is SpriteEffect { On: true } effect && Shaders.FindEffect(effect.Kind) is { } kind && kind.Rank < rank)
                (first, rank) = (effect, kind.Rank);
        return first == null ? default : (first.Material(), Shaders.FindEffect(first.Kind)!.Additive);
    }

    private Material Material()
    {
        var shader = Shaders.EffectShader(Kind);
        if (_material?.Shader != shader)
            _material = new(shader);
        foreach (var (field, _) in Shaders.FindEffect(Kind)!.Fields)
            _material.Set(field, this[field]);
        return _material;
    }

    private float Start(string field)
    {
        foreach (var (name, start) in Shaders.FindEffect(Kind)?.Fields ?? [])
            if (name == field)
                return start;
        return 0;
    }
}
