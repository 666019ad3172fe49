namespace Engine;

/// <summary>A shader with values of its own.</summary>
public sealed class Material(string shader)
{
    internal readonly string Shader = shader;
    internal readonly Dictionary<string, Vector4> Values = [];
    internal readonly Dictionary<string, Texture> Textures = [];
    internal Mask? Mask;

    /// <summary>Draws as if there was no material.</summary>
    internal bool Plain => Mask == null && Shaders.IsPlain(Shader);

    /// <summary>Whether pictures with the one and the other can be drawn in one go.</summary>
    internal static bool Same(Material? a, Material? b) => ReferenceEquals(a, b)
        || a != null && b != null && a.Shader == b.Shader && a.Mask == null && b.Mask == null
            && a.Values.Count + a.Textures.Count + b.Values.Count + b.Textures.Count == 0;

    /// <summary>To be made before a value is changed of a material that others use.</summary>
    public Material Copy()
    {
        var copy = new Material(Shader);
        copy.Take(this);
        return copy;
    }

    public void Set(string name, float value) => Values[name] = new(value, 0, 0, 0);
    public void Set(string name, Vector4 value) => Values[name] = value;
    public void Set(string name, Texture value) => Textures[name] = value;
    public float Get(string name) => Values.GetValueOrDefault(name).X;

    internal void Take(Material other)
    {
        foreach (var (name, value) in other.Values)
            Values[name] = value;
        foreach (var (name, value) in other.Textures)
            Textures[name] = value;
    }
}

/// <summary>The shape that a picture is cut with; the matrix leads from pixels of the target to uv.</summary>
internal sealed record Mask(Sprite Sprite, Matrix3x2 ToUv, bool Inside);
