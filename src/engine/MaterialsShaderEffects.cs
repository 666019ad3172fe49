/*
 * Shaders are registered by name from fragment source, then used through a Material or, for
 * effects with named number fields, through a SpriteEffect on a node.
 */
namespace Engine;

public sealed class Material
{
    /// <summary>
    /// The shader is given by name, so define it before building the material.
    /// </summary>
    public extern Material(string shader);
    public extern Material Copy();
    public extern void Set(string name, float value); public extern void Set(string name, Vector4 value); public extern void Set(string name, Texture value);
    public extern float Get(string name);
}
public static class Shaders
{
    public static extern void Define(string name, string fragment);
    public static extern void DefineEffect(string kind, string fragment, bool additive, params (string Field, float Start)[] fields);
}
public sealed class SpriteEffect : Component { public string Kind = ""; public extern float this[string field] { get; set; } }
