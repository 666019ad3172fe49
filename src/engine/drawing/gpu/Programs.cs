using System.Runtime.InteropServices;
using System.Text;
using System.Text.RegularExpressions;
using Raylib_cs;

namespace Engine;

/// <summary>Compiled shaders, each made when first drawn. Values belong to materials and are sent before every draw call.</summary>
internal sealed unsafe partial class Programs
{
    private enum Kind { Float, Vec2, Vec3, Vec4, Picture = 8 }

    private sealed class Value
    {
        public required string Name;
        public required int Place;
        public required Kind Kind;
        public int Slot;
    }

    private sealed class Program
    {
        public uint Id;
        public int Pixels, Texel, Time, Cut, CutX, CutY, CutFrame, CutSide;
        public Value[] Values = [];
    }

    private static readonly Lazy<nint> _library = new(() => NativeLibrary.Load("raylib", typeof(Raylib).Assembly, null));

    private const int CutSlot = 1, FirstSlot = 2;

    private readonly Dictionary<(string Shader, bool Masked), Program> _programs = [];

    public void Use(Material? material, Vector2 pixels, Vector2 texture, Renderer renderer)
    {
        var program = Find(material?.Shader ?? Shaders.Default, material?.Mask != null);
        Rlgl.EnableShader(program.Id);
        Send(program.Pixels, Kind.Vec2, new(pixels, 0, 0));
        Send(program.Texel, Kind.Vec2, new(1 / texture.X, 1 / texture.Y, 0, 0));
        Send(program.Time, Kind.Float, new((float)(Clock.Time % 3600), 0, 0, 0));
        if (material == null)
            return;
        if (material.Mask is { } mask)
        {
            Rlgl.ActiveTextureSlot(CutSlot);
            Rlgl.EnableTexture(renderer.Upload(mask.Sprite.Texture));
            Send(program.CutX, Kind.Vec3, new(mask.ToUv.M11, mask.ToUv.M21, mask.ToUv.M31, 0));
            Send(program.CutY, Kind.Vec3, new(mask.ToUv.M12, mask.ToUv.M22, mask.ToUv.M32, 0));
            var uv = mask.Sprite.Uv;
            Send(program.CutFrame, Kind.Vec4, new(uv.X, uv.Y, uv.X + uv.Width, uv.Y + uv.Height));
            Send(program.CutSide, Kind.Float, new(mask.Inside ? 1 : 0, 0, 0, 0));
        }
        foreach (var value in program.Values)
            if (value.Kind != Kind.Picture)
                Send(value.Place, value.Kind, material.Values.GetValueOrDefault(value.Name));
            else
            {
                Rlgl.ActiveTextureSlot(value.Slot);
                Rlgl.EnableTexture(renderer.Upload(material.Textures.GetValueOrDefault(value.Name)));
            }
    }

    public void Free()
    {
        foreach (var id in _programs.Values.Select(p => p.Id).Distinct())
            Rlgl.UnloadShaderProgram(id);
    }

    /// <summary>The driver's compiler keeps megabytes ready for the next shader, which seldom comes.</summary>
    public static void ForgetCompiler()
    {
        if (NativeLibrary.TryGetExport(_library.Value, "glad_glReleaseShaderCompiler", out var pointer)
            && (delegate* unmanaged<void>)*(nint*)pointer is not null and var release)
            release();
    }

    private Program Find(string shader, bool masked)
    {
        if (_programs.TryGetValue((shader, masked), out var known))
            return known;
        if (Shaders.Fragment(shader) is { } fragment && Compile(shader, fragment, masked) is { } program)
            return _programs[(shader, masked)] = program;
        if (shader == Shaders.Default)
            throw new InvalidOperationException("the graphics driver refuses the simplest shader");
        Log.Error($"shader {shader} can't be used; its pictures are drawn without it");
        return _programs[(shader, masked)] = Find(Shaders.Default, masked);
    }

    private static Program? Compile(string name, string fragment, bool masked)
    {
        var text = $"{Shaders.Head}{(masked ? "#define MASKED\n" : "")}{Shaders.Common}#line 1\n{fragment}\n{Shaders.Foot}";
        uint id;
        fixed (byte* vertex = Text(Shaders.Vertex), pixel = Text(text))
            id = Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)pixel);
        if (id == 0 || id == Rlgl.GetShaderIdDefault())
            return null;

        int Place(string uniform)
        {
            fixed (byte* data = Text(uniform))
                return Rlgl.GetLocationUniform(id, (sbyte*)data);
        }

        var slot = FirstSlot;
        var program = new Program
        {
            Id = id,
            Pixels = Place("pixels"),
            Texel = Place("texel"),
            Time = Place("time"),
            Cut = Place("cut"),
            CutX = Place("cutX"),
            CutY = Place("cutY"),
            CutFrame = Place("cutFrame"),
            CutSide = Place("cutSide"),
            Values = [.. Uniform().Matches(fragment)
                .SelectMany(m =>
                    m.Groups[2].Value.Split(',', StringSplitOptions.TrimEntries).Select(n => (Type: m.Groups[1].Value, Name: n)))
                .Select(u =>
                    new Value
                    {
                        Name = u.Name,
                        Place = Place(u.Name),
                        Kind = Enum.Parse<Kind>(u.Type == "sampler2D" ? "Picture" : u.Type, ignoreCase: true),
                    })
                .Where(v => v.Place >= 0)],
        };
        Rlgl.EnableShader(id);
        SetSlot(Place("picture"), 0);
        SetSlot(program.Cut, CutSlot);
        foreach (var value in program.Values)
            if (value.Kind == Kind.Picture)
                SetSlot(value.Place, value.Slot = slot++);
        return program;
    }

    private static void SetSlot(int place, int slot)
    {
        if (place >= 0)
            Rlgl.SetUniform(place, &slot, (int)ShaderUniformDataType.Sampler2D, 1);
    }

    private static void Send(int place, Kind kind, Vector4 value)
    {
        if (place >= 0)
            Rlgl.SetUniform(place, &value, (int)kind, 1);
    }

    private static byte[] Text(string text) => Encoding.UTF8.GetBytes(text + '\0');

    [GeneratedRegex(@"^\s*uniform\s+(float|vec2|vec3|vec4|sampler2D)\s+([\w\s,]+);", RegexOptions.Multiline)]
    private static partial Regex Uniform();
}
