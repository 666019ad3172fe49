namespace Engine;

/// <summary>
/// Fragment shaders by name. A fragment defines <c>vec4 paint()</c> and gets <c>picture</c>, <c>uv</c>, <c>frame</c> (lower left and
/// upper right uv of what is drawn), <c>texel</c>, scaled <c>time</c> and
/// <c>color</c>; all colours are premultiplied. <c>pick(uv)</c> reads
/// the picture without touching its neighbours, <c>inside()</c> runs from 0 to 1 over the frame, <c>at(inside)</c> leads back. Values of
/// a material are uniforms that the fragment declares.
/// </summary>
public static partial class Shaders
{
    internal const string Default = "Sprites/Default", Outline = "Sprites/Outline", Lighter = "Sprites/Lighter";

    internal sealed record Effect(string Kind, int Rank, bool Additive, (string Field, float Start)[] Fields);

    private static readonly Dictionary<string, string> _fragments = new(BuiltIn);
    private static readonly Dictionary<string, Effect> Effects = [];

    public static void Define(string name, string fragment) => _fragments[name] = fragment;

    /// <summary>A kind of <see cref="SpriteEffect"/>; its fields are floats that the fragment uses by name.</summary>
    public static void DefineEffect(string kind, string fragment, bool additive, params (string Field, float Start)[] fields)
    {
        Effects[kind] = new(kind, Effects.TryGetValue(kind, out var old) ? old.Rank : Effects.Count, additive, fields);
        _fragments[EffectShader(kind)] =
            string.Concat(fields.Select(f => $"uniform float {f.Field};\n")) + (additive ? "#define ADDITIVE\n" : "") + fragment;
    }

    internal static IEnumerable<string> Names => _fragments.Keys;
    internal static bool IsPlain(string shader) => ReferenceEquals(Fragment(shader), Plain);
    internal static string EffectShader(string kind) => "Effects/" + kind;
    internal static Effect? FindEffect(string kind) => Effects.GetValueOrDefault(kind);
    internal static string? Fragment(string shader) => _fragments.GetValueOrDefault(shader);
}
