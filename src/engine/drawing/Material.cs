namespace Engine;

/// <summary>A shader with values of its own.</summary>
public sealed class Material(string shader)
{
    internal readonly string Shader = shader;
    internal readonly Dictionary<string, Vector4> Values = [];
    internal readonly Dictionary<string, Texture> Textures = [];

    /// <summary>To be made before a value is changed of a material that others use.</summary>
    public Material Copy()
    {
        var copy = new Material(Shader);
        foreach (var (name, value) in Values)
            copy.Values[name] = value;
        foreach (var (name, value) in Textures)
            copy.Textures[name] = value;
        return copy;
    }

    public void Set(string name, float value) => Values[name] = new(value, 0, 0, 0);
    public void Set(string name, Vector4 value) => Values[name] = value;
    public void Set(string name, Texture value) => Textures[name] = value;
    public float Get(string name) => Values.GetValueOrDefault(name).X;
}

public static class Shaders
{
    internal static readonly Dictionary<string, string> Fragments = [];
    internal static readonly Dictionary<string, Effect> Effects = [];

    internal sealed record Effect(int Rank, string Fragment, bool Additive, (string Field, float Start)[] Fields);

    public static void Define(string name, string fragment) => Fragments[name] = fragment;

    public static void DefineEffect(string kind, string fragment, bool additive, params (string Field, float Start)[] fields) =>
        Effects[kind] = new(Effects.TryGetValue(kind, out var old) ? old.Rank : Effects.Count, fragment, additive, fields);
}

/// <summary>A shader effect on the sprite of its node. Of several the one defined first is drawn.</summary>
public sealed class SpriteEffect : Component
{
    public string Kind = "";

    [Setting] private readonly Dictionary<string, float> _fields = [];

    public float this[string field]
    {
        get => _fields.TryGetValue(field, out var value) ? value
            : Shaders.Effects.TryGetValue(Kind, out var effect) ? Array.Find(effect.Fields, f => f.Field == field).Start : 0;
        set => _fields[field] = value;
    }
}
