/*
 * Holds the GLSL that drawing programs are put together from, and the fragments known from the
 * start. Common declares what a fragment's paint() may use, and Foot's main() calls paint(), so
 * the fragment has to stand between them. MASKED and ADDITIVE switch parts on and have to be
 * defined before the lines that test them. BuiltIn fills the table of fragments, where Define can
 * replace an entry.
 */
namespace Engine;

public static partial class Shaders
{
    /// <summary>
    /// GLSL wants #version ahead of everything but blanks and comments, so defines can only follow
    /// it.
    /// </summary>
    internal const string Head = "#version 330 core\n";

    /// <summary>
    /// Corners come in pixels of the target and leave as -1 to 1: x = 480 of 1920 gives 0.25 * 2 -
    /// 1 = -0.5. The frame is flat, taken from one corner and not blended, so the corners of a
    /// picture need the same one.
    /// </summary>
    internal const string Vertex = Head + """
        layout(location = 0) in vec2 cornerAt;
        layout(location = 1) in vec2 cornerUv;
        layout(location = 2) in vec4 cornerColor;
        layout(location = 3) in vec4 cornerFrame;
        uniform vec2 pixels;
        out vec2 uv;
        out vec4 color;
        flat out vec4 frame;
        void main()
        {
            uv = cornerUv;
            color = cornerColor;
            frame = cornerFrame;
            gl_Position = vec4(cornerAt / pixels * 2.0 - 1.0, 0.0, 1.0);
        }
        """;

    /// <summary>
    /// pick() stays half a texel inside the frame, since filtering would otherwise mix in what lies
    /// beside it. inside() divides by at least 1e-6, for frames without width or height. random()
    /// depends on its seed alone, which keeps patterns still from frame to frame.
    /// </summary>
    internal const string Common = """
        uniform sampler2D picture;
        uniform vec2 texel;
        uniform float time;
        in vec2 uv;
        in vec4 color;
        flat in vec4 frame;
        out vec4 result;
        #ifdef MASKED
        uniform sampler2D cut;
        uniform vec3 cutX, cutY;
        uniform vec4 cutFrame;
        uniform float cutSide;
        #endif
        vec2 inside() { return (uv - frame.xy) / max(frame.zw - frame.xy, vec2(1e-6)); }
        vec2 at(vec2 share) { return mix(frame.xy, frame.zw, share); }
        vec4 pick(vec2 where) { return texture(picture, clamp(where, frame.xy + texel * 0.5, frame.zw - texel * 0.5)); }
        float random(vec2 seed) { return fract(sin(dot(seed, vec2(12.9898, 78.233))) * 43758.5453); }
        float noise(vec2 where)
        {
            vec2 cell = floor(where), part = fract(where);
            part = part * part * (3.0 - 2.0 * part);
            return mix(mix(random(cell), random(cell + vec2(1, 0)), part.x), mix(random(cell + vec2(0, 1)), random(cell + vec2(1, 1)), part.x), part.y);
        }

        """;

    /// <summary>
    /// With alpha 0 a premultiplied colour is added to what is behind it and covers nothing. The
    /// cut then scales colour and alpha alike. Beyond cutFrame covered is 0, so an inside cut hides
    /// the pixel and an outside cut leaves it whole.
    /// </summary>
    internal const string Foot = """
        void main()
        {
            result = paint();
        #ifdef ADDITIVE
            result.a = 0.0;
        #endif
        #ifdef MASKED
            vec3 spot = vec3(gl_FragCoord.xy, 1.0);
            vec2 hit = vec2(dot(cutX, spot), dot(cutY, spot));
            float covered = all(greaterThanEqual(hit, cutFrame.xy)) && all(lessThan(hit, cutFrame.zw)) ? texture(cut, hit).a : 0.0;
            result *= cutSide > 0.5 ? covered : 1.0 - covered;
        #endif
        }
        """;

    /// <summary>
    /// IsPlain compares by reference, so the names that share this constant count as plain until
    /// Define gives them a different text.
    /// </summary>
    private const string Plain = "vec4 paint() { return texture(picture, uv) * color; }";

    /// <summary>
    /// A property, so that _fragments can be filled from it whatever the order of static fields.
    /// UIGrey measures brightness from 0.6 * alpha because colours are premultiplied: opaque grey
    /// 0.8 with _Dim 0.5 becomes 0.7. Custom/Simple scales order by 0.999 so that a _Cutoff of 1
    /// reaches white too, while 0 hides nothing; what it hides turns black and keeps its alpha.
    /// </summary>
    private static Dictionary<string, string> BuiltIn => new()
    {
        [Default] = Plain,
        ["UI/Default"] = Plain,
        ["Custom/RenderTexture"] = Plain,
        [Outline] = "vec4 paint() { return texture(picture, uv).a * color; }",
        [Lighter] = "vec4 paint() { return vec4((texture(picture, uv) * color).rgb, 0.0); }",
        ["Custom/UIGrey"] = """
            uniform float _Dim, _Lift;
            vec4 paint()
            {
                vec4 c = texture(picture, uv) * color;
                float grey = dot(c.rgb, vec3(0.299, 0.587, 0.114));
                float above = grey - 0.6 * c.a;
                return vec4(vec3(grey - _Dim * max(above, 0.0) - _Lift * min(above, 0.0)), c.a);
            }
            """,
        ["Custom/RoundMask"] = """
            uniform float _Width, _Height, _RoundRadius;
            vec4 paint()
            {
                vec2 size = vec2(_Width, _Height);
                float radius = min(_RoundRadius, min(size.x, size.y) / 2.0);
                vec2 away = abs(inside() - 0.5) * size - size / 2.0 + radius;
                float edge = length(max(away, 0.0)) - radius;
                return texture(picture, uv) * color * clamp(0.5 - edge, 0.0, 1.0);
            }
            """,
        ["Custom/BlackScreenSpread"] = """
            uniform float _Center_X, _Center_Y, _Radius, _Sharp;
            vec4 paint()
            {
                vec4 c = texture(picture, uv) * color;
                vec2 size = 1.0 / texel;
                float away = length((inside() - 0.5 - vec2(_Center_X, _Center_Y)) * size) / length(size * 0.5); // 1 in the corners
                return vec4(c.rgb * clamp((_Radius - away) * _Sharp + 0.5, 0.0, 1.0), c.a);
            }
            """,
        ["Custom/PixelDesintegration"] = """
            uniform float Desintegration_Value;
            vec4 paint()
            {
                vec2 grid = vec2(64.0 * texel.y / texel.x, 64.0);
                vec2 cell = floor(inside() * grid);
                float gone = step(random(cell), Desintegration_Value);
                vec2 away = (vec2(random(cell + 1.0), random(cell + 2.0)) - 0.5) * Desintegration_Value * 0.2;
                return pick(at(inside() + away)) * color * (1.0 - gone);
            }
            """,
        ["Custom/Simple"] = """
            uniform sampler2D _TransitMap;
            uniform float _Cutoff, _Fade;
            vec4 paint()
            {
                vec4 c = texture(picture, uv) * color;
                float order = texture(_TransitMap, inside()).r;
                float shown = order * 0.999 < _Cutoff ? 0.0 : 1.0 - _Fade;
                return vec4(c.rgb * shown, c.a);
            }
            """,
    };
}
