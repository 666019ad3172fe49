using Art;
using SkiaSharp;

namespace Content;

/// <summary>Skill effects and marks as frames that are laid over a figure.</summary>
internal static class EffectFrames
{
    private const int Side = 192, Foot = 152, Count = 8;

    /// <summary>One half of an aura: rings and motes that go round the figure without end.</summary>
    public static FrameSet Aura(string part, string color) => Frames(2500, (c, t) =>
    {
        if (part == "behind")
            Effects.AuraBehind(c, Side / 2, Foot, 56, t, color);
        else
            Effects.AuraBefore(c, Side / 2, Foot, 56, t, color);
    });

    public static FrameSet Draw(string effect) => Frames(1400, (c, t) => Paint(c, effect, Side / 2, Foot - 42, t));

    private static FrameSet Frames(int delay, Action<SKCanvas, float> paint)
    {
        var frames = new FrameSet();
        for (int i = 0; i < Count; i++)
        {
            var picture = new SKBitmap(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul));
            using (var c = new SKCanvas(picture))
                paint(c, (i + 0.5f) / Count);
            frames.Add(FrameSet.Id(0, 0, i), new Pic(picture, Side / 2, Foot));
        }
        frames.Line(0, 0, delay, Enumerable.Range(0, Count).Select(i => FrameSet.Id(0, 0, i)));
        return frames;
    }

    /// <summary>A blade's way through the picture, over before its sparks are.</summary>
    private static void Swing(SKCanvas c, float x, float y, float size, float t, string color)
    {
        if (t < 0.6f)
            Effects.Slash(c, x, y, size * (0.8f + 0.4f * t), -58 + 70 * t, color);
    }

    private static void Paint(SKCanvas c, string effect, float x, float y, float t)
    {
        switch (effect)
        {
            case "hit": Effects.Burst(c, x, y, 52, t, "#ffc23a"); Swing(c, x, y, 74, t, "#ffcf5a"); break;
            case "guard": Effects.Shield(c, x, y, 58 + 10 * t, t, "#7fb8ff"); Effects.Burst(c, x, y, 30, t, "#cfe6ff", 6); break;
            case "critical": Effects.Burst(c, x, y, 74, t, "#ff5a3a", 12); Swing(c, x, y, 88, t, "#ff9a4a"); break;
            case "cast": Effects.Cast(c, x, y + 42, 50, t, "#b88aff"); break;
            case "slash": Effects.Slash(c, x, y, 50 + 40 * t, -40 + 30 * t, "#ffcf5a"); break;
            case "fire": Effects.Fire(c, x, y, 42, t); break;
            case "ice": Effects.Ice(c, x, y, 44, t); break;
            case "lightning": Effects.Lightning(c, x, y, 46, t); break;
            case "wind": Effects.Whirl(c, x, y, 52, t, "#8fe0c0"); break;
            case "stone": Effects.Stones(c, x, y, 46, t); break;
            case "water": Effects.Bubbles(c, x, y, 50, t, "#4fb4f0"); break;
            case "poison": Effects.Bubbles(c, x, y, 50, t, "#a05ad0"); break;
            case "heal": Effects.Heal(c, x, y + 42); break;
            case "levelup": Effects.Rise(c, x, y + 42, 52, t, "#ffd45e"); break;
            case "blessing": Effects.Rise(c, x, y + 42, 52, t, "#8fd0ff"); break;
            case "shield": Effects.Shield(c, x, y, 62, t, "#ffd878"); break;
            case "invincible": Effects.Shield(c, x, y, 62, t, "#ffb84a"); break;
            case "absorb": Effects.Shield(c, x, y, 60, t, "#b48aff"); break;
            case "reflect": Effects.Shield(c, x, y, 60, t, "#7ff0e0"); Effects.Burst(c, x + 30, y, 26, t, "#ffffff", 6); break;
            case "puff": Effects.Puff(c, x, y, 46, t); break;
            default: throw new InvalidDataException($"figures.txt: no effect is called {effect}");
        }
    }
}
