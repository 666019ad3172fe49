/*
 * Defines the shader effects that pictures can be drawn with. RegisterEffects passes each kind,
 * its GLSL body and the default values of its fields to the local function Effect, which puts the
 * Shared helpers in front, wraps the body in paint() and registers it with Shaders.DefineEffect.
 * Colours are handled as already multiplied by alpha: lit scales added light by c.a, and grey
 * divides by it, so a colour made from grey has to be multiplied by c.a again.
 */
namespace Client;

public static partial class Setup
{
    // What all effects share: the picture itself, and a light that stays within its outline.
    private const string Shared = """
        vec4 self() { return pick(uv) * color; }
        vec4 lit(vec4 c, vec3 light) { return vec4(c.rgb + light * c.a, c.a) * _Alpha; }
        float grey(vec4 c) { return dot(c.rgb, vec3(0.3, 0.6, 0.1)) / max(c.a, 0.01); }
        float flame(float speed) { vec2 p = inside() * vec2(5, 4) - vec2(0, time * speed); return noise(p) * 0.6 + noise(p * 2.3) * 0.4; }
        vec3 rainbow(float turn) { return clamp(abs(mod(turn * 6.0 + vec3(0, 4, 2), 6.0) - 3.0) - 1.0, 0.0, 1.0); }

        """;

    /// <summary>Makes the console of commands listen to its keys.</summary>
    internal static partial void StartConsole() => GMManager.CreateInstance();

    /// <summary>
    /// These three fields are shared by several effects. The names in the tuples must be spelled as
    /// in the GLSL bodies that read them.
    /// </summary>
    private static partial void RegisterEffects()
    {
        (string, float) alpha = ("_Alpha", 1), speed = ("_Value1", 64), strength = ("_Value2", 1);

        // Only FireAdd is added to what lies behind it.
        void Effect(string kind, string paint, params (string, float)[] fields) =>
            Shaders.DefineEffect(kind, $"{Shared}vec4 paint()\n{{\n{paint}\n}}", additive: kind == "FireAdd", fields);

        // At the default speed of 64 the noise drifts 1.28 units a second along x and jumps a
        // whole unit along y 6.4 times a second, which makes the veins flicker.
        Effect("Lightning", """
            vec2 p = inside() * 5.0 + vec2(time * _Value1 * 0.02, floor(time * _Value1 * 0.1));
            float vein = smoothstep(0.07, 0.0, abs(noise(p) - 0.5));
            return lit(self(), vec3(0.6, 0.8, 1.0) * vein * _Value2);
            """, speed, strength, alpha);
        // beat stays the same for about 0.16 seconds at speed 64, so the bolt stands still and
        // then leaps to a new place.
        Effect("LightningBolt", """
            float beat = floor(time * _Value1 * 0.1), y = inside().y;
            float x = 0.2 + 0.6 * random(vec2(beat, 1)) + (noise(vec2(y * 9.0, beat)) - 0.5) * 0.4;
            return lit(self(), vec3(0.8, 0.9, 1.0) * smoothstep(0.08, 0.0, abs(inside().x - x)) * 1.5 * _Value2);
            """, speed, strength, alpha);
        // The blend towards cold grey is 0.6 at strength 1 and is capped at 1, while the frost
        // light keeps growing with _Value2.
        Effect("Ice", """
            vec4 c = self();
            float frost = noise(inside() * 9.0 + sin(time * _Value1 * 0.01)) * _Value2;
            return lit(vec4(mix(c.rgb, vec3(grey(c)) * vec3(0.5, 0.8, 1.1) * c.a, min(1.0, _Value2 * 0.6)), c.a), vec3(0.2, 0.35, 0.45) * frost);
            """, speed, strength, alpha);
        // Iced runs to 128: the default 96 blends by 0.75. Sparks appear only where the noise
        // reaches 0.93.
        Effect("IcedFx", """
            vec4 c = self();
            return lit(vec4(mix(c.rgb, (vec3(grey(c)) * 0.6 + vec3(0.2, 0.4, 0.6)) * c.a, clamp(Iced / 128.0, 0.0, 1.0)), c.a), vec3(step(0.93, noise(inside() * 30.0))) * 0.4);
            """, ("Iced", 96), alpha);
        // The fourth power keeps the glow to bright parts: a grey of 0.5 gives only 0.06.
        Effect("GoldFx", """
            vec4 c = self();
            float g = grey(c);
            return lit(vec4(mix(c.rgb, vec3(1.0, 0.8, 0.3) * g * 1.5 * c.a, clamp(Gold, 0.0, 1.0)), c.a), vec3(0.5, 0.4, 0.1) * pow(g, 4.0) * Gold);
            """, ("Gold", 1), alpha);
        // Height shifts the heat from +0.3 at y = 0 to -0.2 at y = 1, so the fire thins out
        // towards y = 1.
        Effect("Fire", """
            float heat = smoothstep(0.35, 0.9, flame(_Value1 * 0.03) + 0.3 - inside().y * 0.5);
            return lit(self(), vec3(1.2, 0.5, 0.1) * heat * _Value2);
            """, speed, strength, alpha);
        // Returns the flame alone; the picture lends only its alpha as a mask.
        Effect("FireAdd", """
            float heat = smoothstep(0.3, 0.9, flame(2.0) + 0.3 - inside().y * 0.5);
            return vec4(vec3(1.3, 0.6, 0.15) * heat, 1.0) * pick(uv).a * color.a * _Alpha;
            """, alpha);
        // Whatever has an edge above 0 is gone. The factor 1.2 outweighs the noise term, so that
        // _Fade 1 clears even y = 1 for noise up to 1.
        Effect("NewTeleportation", """
            float edge = _Fade * 1.2 - inside().y - noise(inside() * vec2(30, 6)) * 0.2;
            return lit(self(), vec3(0.3, 0.8, 1.0) * smoothstep(-0.15, 0.0, edge) * (1.0 + _HDR_Intensity * 0.2)) * step(edge, 0.0);
            """, ("_HDR_Intensity", 4), ("_Fade", 0.3f), alpha);
        // A new choice of cells is torn 8 times a second. Parasite 64 gives torn 0.5: halfway to
        // the cell's corner, plus a shift of 0.04.
        Effect("Compression", """
            vec2 grid = floor(inside() * 24.0);
            float torn = step(0.75, random(grid + floor(time * 8.0))) * Parasite / 128.0;
            return pick(at(mix(inside(), grid / 24.0, torn) + vec2(torn * 0.08, 0))) * color * _Alpha;
            """, ("Parasite", 64), alpha);
        // Parts whose noise is below Destroyed vanish. Seed moves the noise, so equal pictures can
        // break differently.
        Effect("Destroyed", """
            float left = noise(inside() * 14.0 + Seed * 50.0) - Destroyed;
            return lit(self(), vec3(1.0, 0.4, 0.1) * smoothstep(0.1, 0.0, left)) * step(0.0, left);
            """, ("Destroyed", 0.4f), ("Seed", 0.5f), alpha);
        // The sixth power narrows the sine to thin diagonal bands, which return about every 2.1
        // seconds.
        Effect("GoldenFX", """
            vec4 c = self();
            float shine = pow(0.5 + 0.5 * sin((inside().x + inside().y) * 8.0 - time * 3.0), 6.0);
            return lit(vec4(mix(c.rgb, vec3(1.0, 0.75, 0.2) * (0.3 + grey(c)) * c.a, clamp(Golden * 0.6, 0.0, 1.0)), c.a), vec3(1.0, 0.9, 0.5) * shine * Golden * 0.5);
            """, ("Golden", 1), alpha);
        // _Offset 48 makes blocks of 6 texels, so a frame of 120 gets 20 blocks. Adding 0.5
        // samples the middle of each block.
        Effect("Pixel", """
            vec2 grid = max(vec2(2), (frame.zw - frame.xy) / texel / max(1.0, _Offset / 8.0));
            return pick(at((floor(inside() * grid) + 0.5) / grid)) * color * _Alpha;
            """, ("_Offset", 48), alpha);
        // EValue drives both the sideways sway, up to 0.03 for noise from 0 to 1, and the foam.
        Effect("Waterfall", """
            vec2 p = inside() * vec2(9, 3) + vec2(0, time * Speed);
            float water = noise(p + noise(p * 2.0) * Liquid);
            vec4 c = pick(at(inside() + vec2((water - 0.5) * 0.06 * EValue, 0))) * color;
            return lit(vec4(c.rgb * mix(1.0, 0.5 + water, min(1.0, TValue * 0.5)), c.a), vec3(0.3, 0.6, 0.9) * (water * Light + pow(water, 5.0) * EValue));
            """, ("Liquid", 1), ("Speed", 1), ("Light", 0.4f), ("EValue", 1), ("TValue", 1), alpha);

        // Three sines sum to between -3 and 3, so wave lies between 0 and 1. Each effect that
        // includes this text must declare Speed and _Offset.
        const string plasma = """
            vec2 p = inside() * 4.0;
            float wave = (sin(p.x + time * Speed) + sin(p.y * 1.3 - time * Speed) + sin(length(p - 2.0) * 2.0 + _Offset)) / 6.0 + 0.5;
            """;
        // With _Colors 4 the hues go round twice over the range of wave. The light is zero; lit is
        // called to apply _Alpha.
        Effect("PlasmaRainbowColor", $"{plasma}\nvec4 c = self();\nreturn lit(vec4(mix(c.rgb, rainbow(wave * _Colors * 0.5) * c.a, 0.5), c.a), vec3(0));",
            ("_Colors", 4), ("_Offset", 1), ("Speed", 1), alpha);
        // Adds the rainbow as light instead of mixing it in, so dark parts stay dark.
        Effect("PlasmaRainbow", $"{plasma}\nvec4 c = self();\nreturn lit(c, rainbow(wave * _Colors * 0.5) * grey(c) * 0.7);",
            ("_Colors", 4), ("_Offset", 1), ("Speed", 1), alpha);
        // The rim starts 0.2 from the centre and is full at 0.6, near the corners.
        Effect("PlasmaShield", $"{plasma}\nfloat rim = smoothstep(0.2, 0.6, length(inside() - 0.5));\nreturn lit(self(), vec3(0.2, 0.6, 1.0) * (pow(wave, 3.0) + rim * 0.6));",
            ("_Offset", 1), ("Speed", 1), alpha);
        // way runs from -1 to 2, beyond the picture's 0 to 1.5 at both ends, so the band enters
        // and leaves completely. The lower limit of 0.5 seconds prevents a division by zero.
        Effect("ShinyReflect", """
            vec4 c = self();
            float way = fract(time / max(0.5, AnimationSpeedReduction)) * 3.0 - 1.0;
            float band = smoothstep(LightSize * 0.5 + 0.02, 0.0, abs(inside().x + inside().y * 0.5 - way));
            return lit(vec4(c.rgb * (1.0 - OnlyLight), c.a), vec3(band * Intensity) * mix(1.0, grey(c), LightBump));
            """, ("AnimationSpeedReduction", 2), ("LightSize", 0.4f), ("Intensity", 1), ("OnlyLight", 0), ("LightBump", 0.5f), alpha);
    }
}
