/*
 * Builds shader programs and sets them up for a draw call. Use looks up the program through Find,
 * which compiles on first need and caches by shader name and by whether a mask is used. Compile
 * joins the source text, has Link build it and records where each uniform lies, so that Use only
 * has to send values. Texture slots are fixed at that time: 0 for the drawn picture, which the
 * caller binds after Use, 1 for the mask, and those from 2 on for the pictures of the material.
 */
using System.Runtime.InteropServices;
using System.Text;
using System.Text.RegularExpressions;
using SDL;

namespace Engine;

/// <summary>Compiled shaders, each made when first drawn. Values belong to materials and are sent before every draw call.</summary>
internal sealed unsafe partial class Programs
{
    /// <summary>
    /// Apart from Picture the names match the shader's type names, whatever their case, because
    /// Compile parses them from the source.
    /// </summary>
    private enum Kind { Float, Vec2, Vec3, Vec4, Picture = 8 }

    private sealed class Value
    {
        public required string Name;
        public required int Place;
        public required Kind Kind;
        /// <summary>
        /// Set only for pictures; other kinds leave it 0.
        /// </summary>
        public int Slot;
    }

    private sealed class Program
    {
        public uint Id;
        public int Pixels, Texel, Time, Cut, CutX, CutY, CutFrame, CutSide;
        public Value[] Values = [];
    }

    private const int CutSlot = 1, FirstSlot = 2;

    private readonly Dictionary<(string Shader, bool Masked), Program> _programs = [];

    public void Use(Material? material, Vector2 pixels, Vector2 texture, Renderer renderer)
    {
        var program = Find(material?.Shader ?? Shaders.Default, material?.Mask != null);
        Gl.UseProgram(program.Id);
        // Uniforms go to the program in use, so nothing may be sent before UseProgram.
        Send(program.Pixels, Kind.Vec2, new(pixels, 0, 0));
        Send(program.Texel, Kind.Vec2, new(1 / texture.X, 1 / texture.Y, 0, 0));
        // Starts again from 0 at 3600, as a float loses its fine steps when it grows.
        Send(program.Time, Kind.Float, new((float)(Clock.Time % 3600), 0, 0, 0));
        if (material == null)
            return;
        if (material.Mask is { } mask)
        {
            // The slot is chosen before Upload runs, because uploading binds textures to whichever
            // slot is active. The bind that follows then has the last word.
            Gl.ActiveTexture(Gl.Texture0 + CutSlot);
            Gl.BindTexture(Gl.Texture2D, renderer.Upload(mask.Sprite.Texture));
            // One column of the matrix for each resulting coordinate: M11, M21 and M31 make up x,
            // the second column y.
            Send(program.CutX, Kind.Vec3, new(mask.ToUv.M11, mask.ToUv.M21, mask.ToUv.M31, 0));
            Send(program.CutY, Kind.Vec3, new(mask.ToUv.M12, mask.ToUv.M22, mask.ToUv.M32, 0));
            var uv = mask.Sprite.Uv;
            // Sent as lowest and highest corner: an X of 0.25 with a width of 0.5 becomes 0.25 and
            // 0.75.
            Send(program.CutFrame, Kind.Vec4, new(uv.X, uv.Y, uv.X + uv.Width, uv.Y + uv.Height));
            Send(program.CutSide, Kind.Float, new(mask.Inside ? 1 : 0, 0, 0, 0));
        }
        // Programs are shared by materials and keep their uniforms, so a name the material lacks
        // is sent as a default too, or the last material's value would stay. A missing picture
        // becomes the white texture.
        foreach (var value in program.Values)
            if (value.Kind != Kind.Picture)
                Send(value.Place, value.Kind, material.Values.GetValueOrDefault(value.Name));
            else
            {
                Gl.ActiveTexture(Gl.Texture0 + (uint)value.Slot);
                Gl.BindTexture(Gl.Texture2D, renderer.Upload(material.Textures.GetValueOrDefault(value.Name)));
            }
    }

    /// <summary>The driver's compiler keeps megabytes ready for the next shader, which seldom comes.</summary>
    public static void ForgetCompiler()
    {
        // On desktop OpenGL the call comes with this extension, so it is asked for first.
        if (SDL3.SDL_GL_ExtensionSupported("GL_ARB_ES2_compatibility"u8))
            Gl.ReleaseShaderCompiler();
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
        // Stored under the failed name, so the shader is neither compiled nor reported again. The
        // recursion ends there, as the default either works or throws.
        return _programs[(shader, masked)] = Find(Shaders.Default, masked);
    }

    private static Program? Compile(string name, string fragment, bool masked)
    {
        // The line directive makes the compiler count from the fragment's own text, so that its
        // messages don't include the lines put before it.
        var text = $"{Shaders.Head}{(masked ? "#define MASKED\n" : "")}{Shaders.Common}#line 1\n{fragment}\n{Shaders.Foot}";
        if (Link(name, (Gl.VertexShader, Shaders.Vertex), (Gl.FragmentShader, text)) is not { } id)
            return null;

        // Gives -1 for a uniform that is absent or was optimised away; SetSlot and Send skip
        // those.
        int Place(string uniform)
        {
            fixed (byte* data = Text(uniform))
                return Gl.GetUniformLocation(id, data);
        }

        var slot = FirstSlot;
        // Values come from the fragment's own declarations: "uniform vec2 a, b;" yields two of
        // kind Vec2. Those without a place are dropped, so they cost neither a send nor a slot.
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
        Gl.UseProgram(id);
        SetSlot(Place("picture"), 0);
        SetSlot(program.Cut, CutSlot);
        foreach (var value in program.Values)
            if (value.Kind == Kind.Picture)
                SetSlot(value.Place, value.Slot = slot++);
        return program;
    }

    private static uint? Link(string name, params (uint Kind, string Text)[] parts)
    {
        // A part that fails to compile is logged and attached all the same; linking then fails,
        // and null tells Find to fall back.
        var (id, isWhole) = (Gl.CreateProgram(), 0);
        foreach (var (kind, text) in parts)
        {
            var part = Gl.CreateShader(kind);
            fixed (byte* data = Text(text))
                Gl.ShaderSource(part, 1, &data, null);
            Gl.CompileShader(part);
            Gl.GetShaderiv(part, Gl.CompileStatus, &isWhole);
            if (isWhole == 0)
                Log.Error($"shader {name}: {Fault(part)}");
            Gl.AttachShader(id, part);
            Gl.DeleteShader(part);                                         // goes with its program
        }

        Gl.LinkProgram(id);
        Gl.GetProgramiv(id, Gl.LinkStatus, &isWhole);
        if (isWhole != 0)
            return id;
        Gl.DeleteProgram(id);
        return null;
    }

    private static string Fault(uint part)
    {
        // Longer messages are cut off at 999 bytes and the closing zero.
        var text = stackalloc byte[1000];
        Gl.GetShaderInfoLog(part, 1000, null, text);
        return Encoding.UTF8.GetString(MemoryMarshal.CreateReadOnlySpanFromNullTerminated(text)).Trim();
    }

    private static void SetSlot(int place, int slot)
    {
        if (place >= 0)
            Gl.Uniform1i(place, slot);
    }

    private static void Send(int place, Kind kind, Vector4 value)
    {
        // The vector is always passed whole, and the chosen call reads only its first one to four
        // floats.
        if (place >= 0)
            (kind == Kind.Float ? Gl.Uniform1fv : kind == Kind.Vec2 ? Gl.Uniform2fv : kind == Kind.Vec3 ? Gl.Uniform3fv : Gl.Uniform4fv)
                (place, 1, &value);
    }

    /// <summary>
    /// ShaderSource is given no length and the other calls take none, so the text must end with a
    /// zero.
    /// </summary>
    private static byte[] Text(string text) => Encoding.UTF8.GetBytes(text + '\0');

    /// <summary>
    /// Only plain declarations at the start of a line match. Arrays and initial values don't, so a
    /// material could not set such uniforms.
    /// </summary>
    [GeneratedRegex(@"^\s*uniform\s+(float|vec2|vec3|vec4|sampler2D)\s+([\w\s,]+);", RegexOptions.Multiline)]
    private static partial Regex Uniform();
}
