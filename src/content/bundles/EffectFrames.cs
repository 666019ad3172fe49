using Art;
using SkiaSharp;

namespace Content;

/// <summary>Skill effects and marks as frames that are laid over a figure.</summary>
internal static class EffectFrames
{
    private const int Side = 192, Foot = 152, Count = 8, Rest = 24, Rounds = 5;

    /// <summary>One half of an aura: rings and motes that go round the figure without end.</summary>
    public static FrameSet Aura(string part, string color) => Frames(2500, (c, t) =>
    {
        if (part == "behind")
            Effects.AuraBehind(c, Side / 2, Foot, 56, t, color);
        else
            Effects.AuraBefore(c, Side / 2, Foot, 56, t, color);
    });

    public static FrameSet Draw(string effect) =>
        Frames(1400, (c, t) => Effects.Paint(c, effect, Side / 2, Foot - 42, t), Effects.SoundOf(effect),
            rest: Effects.IsBlow(effect) ? Rest : 0, rounds: Effects.GoesOn(effect) ? Rounds : 0);

    /// <summary>Behind the frames nothing is seen for the time of so many more, or others go round so often.</summary>
    private static FrameSet Frames(int delay, Action<SKCanvas, float> paint, int sound = 0, int rest = 0, int rounds = 0)
    {
        var frames = new FrameSet();
        for (int i = 0; i < (rounds > 0 ? 2 : 1) * Count; i++)
        {
            var picture = new SKBitmap(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul));
            using (var c = new SKCanvas(picture))
                paint(c, (i + 0.5f) / Count);
            frames.Add(FrameSet.Id(0, 0, i), new(new Pic(picture, Side / 2, Foot)), i == 0 ? sound : 0);
        }
        if (rest > 0)
            frames.Add(FrameSet.Id(0, 0, Count), new(new Pic(new SKBitmap(new SKImageInfo(1, 1)), 0, 0)));
        frames.Line(0, 0, delay * (Count + rest + rounds * Count) / Count, Enumerable.Range(0, Count + rest + rounds * Count)
            .Select(i => FrameSet.Id(0, 0, i < Count ? i : Count + (rounds > 0 ? i % Count : 0))));
        return frames;
    }
}
