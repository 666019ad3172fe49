/*
 * Offers smooth noise and a spring that follows a target. Perlin blends the Slope of the four grid
 * points around a place, drawn from a table that is shuffled once; SmoothDamp keeps its state in
 * the caller's speed, to be passed again next time.
 */
namespace Engine;

public static class Maths
{
    private static readonly byte[] _mixed = Shuffled();

    /// <summary>Gradient noise from 0 to 1; 0.5 at whole numbers.</summary>
    public static float Perlin(float x, float y)
    {
        // Floor, unlike a cast, keeps dx from 0 to 1 below zero too: -0.3 gives column -1 and dx
        // 0.7.
        var (column, row) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (dx, dy) = (x - column, y - row);
        var (u, v) = (Fade(dx), Fade(dy));
        var low = float.Lerp(Slope(column, row, dx, dy), Slope(column + 1, row, dx - 1, dy), u);
        var high = float.Lerp(Slope(column, row + 1, dx, dy - 1), Slope(column + 1, row + 1, dx - 1, dy - 1), u);
        return Math.Clamp(0.5f + float.Lerp(low, high, v) / 2, 0, 1);
    }

    /// <summary>A critically damped spring: reaches <paramref name="to"/> in about
    /// <paramref name="time"/> seconds and never passes it.</summary>
    public static float SmoothDamp(float now, float to, ref float speed, float time, float delta)
    {
        if (delta <= 0)
            return now;
        var omega = 2 / Math.Max(time, 0.0001f);
        var x = omega * delta;
        var decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var gap = now - to;
        var pull = (speed + omega * gap) * delta;
        var next = to + (gap + pull) * decay;
        speed = (speed - omega * pull) * decay;
        // True while next hasn't crossed to. From 5 toward 3, a next of 2.9 has, so the spring
        // stops at 3.
        if (gap > 0 != next < to)
            return next;
        speed = 0;
        return to;
    }

    private static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    /// <summary>
    /// The masks repeat the pattern every 256 cells and keep negative ones inside the table.
    /// </summary>
    private static float Slope(int column, int row, float dx, float dy) => (_mixed[(_mixed[column & 255] + row) & 255] & 7) switch
    {
        0 => dx + dy,
        1 => dx - dy,
        2 => dy - dx,
        3 => -dx - dy,
        4 => dx * 1.4142135f,
        5 => dx * -1.4142135f,
        6 => dy * 1.4142135f,
        _ => dy * -1.4142135f,
    };

    private static byte[] Shuffled()
    {
        var order = Enumerable.Range(0, 256).Select(i => (byte)i).ToArray();
        // The fixed seed gives the same noise in each run.
        new Random(1).Shuffle(order);
        return order;
    }
}
