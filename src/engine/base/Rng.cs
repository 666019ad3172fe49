namespace Engine;

public static class Rng
{
    private const int Steps = 1 << 24;                                     // as many as a float tells apart

    private static Random Source => Runtime.Current.Random;

    public static void Seed(int seed) => Runtime.Current.Random = new(seed);

    /// <summary>Without the upper bound.</summary>
    public static int Int(int from, int below) => below > from ? Source.Next(from, below) : from;

    /// <summary>With both bounds.</summary>
    public static float Float(float from, float to) => from + (to - from) * (Source.Next(Steps + 1) / (float)Steps);
}
